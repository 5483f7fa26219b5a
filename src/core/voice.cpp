#include <algorithm>

#include "core/audio.h"
#include "core/differ.h"
#include "core/settings.h"

namespace {
struct Line {
    int number;
    SoundName sound;
};
// clang-format off
// 0 to 32 are lines of the heroine, 112 to 131 lines of Dereze.
constexpr Line lines[] = {
    {0, "Zorar_VA_Thanks_for_Playing_2"}, {8, "bva_nice"}, {9, "bva_never_underestimate_2"},
    {10, "bva_never_underestimate_1"}, {11, "bva_we_did_it_1"}, {12, "Zorar_VA_Alright_1"}, {13, "Zorar_VA_Alright_2"},
    {14, "Zorar_VA_I_lost_1"}, {18, "bva_take_this_2"}, {19, "Zorar_VA_Hyah_01"}, {20, "Zorar_VA_Hyah_01"},
    {21, "Zorar_VA_Hurt_06"}, {22, "Zorar_VA_Hurt_07"}, {23, "Zorar_VA_Hurt_08"}, {24, "Zorar_VA_Hurt_09"},
    {25, "Zorar_VA_Hurt_16"}, {26, "Zorar_VA_Hurt_17"}, {27, "Zorar_VA_Hurt_18"}, {28, "bva_never_underestimate_1"},
    {112, "nva_dereze_hurt_1"}, {113, "nva_dereze_hurt_2"}, {114, "nva_dereze_hurt_3"}, {115, "nva_dereze_hurt_3"},
    {116, "nva_dereze_hurt_3"}, {128, "nva_one_step_closer_to_justice_1"}, {129, "nva_one_step_closer_to_justice_2"},
    {130, "nva_dereze_alright"}, {131, "nva_dereze_nice_work"},
};
static_assert(all_differ(lines, &Line::number));
// The second set of recordings. It has only the heroine's shouts, and is played while voice_cast is 1.
constexpr Line other_cast[] = {
    {0, "FCS1_123_Good_bye2"}, {8, "FCS1_003_Victory1"}, {9, "FCS1_004_Victory2"}, {10, "FCS1_074_Joy2"},
    {11, "FCS1_082_Satisfaction1"}, {12, "FCS1_126_growth_Level_up1"}, {13, "FCS1_127_growth_Level_up2"},
    {14, "FCS1_016_Dying_turn2"}, {15, "FCS1_001_Start1"}, {16, "FCS1_002_Start2"}, {17, "FCS1_001_Start1"},
    {18, "FCS1_047_Strong_attack5"}, {19, "FCS1_046_Strong_attack4"}, {20, "FCS1_045_Strong_attack3"},
    {21, "FCS1_021_Damage1"}, {22, "FCS1_022_Damage2"}, {23, "FCS1_023_Damage3"}, {24, "FCS1_024_Damage4"},
    {25, "FCS1_025_Damage5"}, {26, "FCS1_026_Large_damage1"}, {27, "FCS1_027_Large_damage2"}, {28, "FCS1_002_Start2"},
    {29, "FCS1_007_Choice1"}, {30, "FCS1_008_Choice2"}, {31, "FCS1_013_Healthy_turn1"},
    {32, "FCS1_014_Healthy_turn2"},
};
// clang-format on
static_assert(all_differ(other_cast, &Line::number));
}

int voice_cast = 0;

void voice(int line) {
    const auto speak = [&](const auto& list) {
        const auto at = std::ranges::find(list, line, &Line::number);
        if (at == std::end(list)) return;
        constexpr int never_twice = 28;
        if (line != never_twice || !playing(at->sound)) play(at->sound, {.gain = settings.voice_volume});
    };
    if (voice_cast == 1)
        speak(other_cast);
    else
        speak(lines);
}
void voice(SoundName line) {
    if (voice_cast != 1) play(line, {.gain = settings.voice_volume});
}
