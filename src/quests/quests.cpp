#include "quests/quests.h"

#include <algorithm>

#include "core/flags.h"
#include "core/state.h"
#include "core/texts.h"
#include "items/reward.h"
#include "quests/records.h"

namespace {
using namespace flags;
template <int number, int value = 1>
bool at_least() {
    return flag(number) >= value;
}
template <int pickup>
bool found() {
    return has(gift::find(pickup));
}
template <int cell, int quest = 0>
bool carries() {
    return has(gift::item(cell)) || flag(quest) == 2;
}
constexpr int vivizavaru = 9654, station = 9655, copernicus = 9657, kepler = 9658, tycho = 9659, magnesia = 9660,
              wasteland = 9661, silica = 9664, barrier = 9805, bandit_ship = 9849;
constexpr Quest::Line red{9824}, blue{9825}, green{9826}, brown{9827}, yellow{9828}, purple{9829}, gumdrop_{7835},
    a_combo{9812}, a_skill{9821}, support{9836}, unhurt_10{1187, 10}, unhurt_20{1187, 20};

// clang-format off
constexpr Quest all[] = {
    {badge_quest, 9892, 9804, "spr_soldier_red_down", barrier,
     {{{7863}, at_least<badge_found>}}, {red, {9806}}, {53, 70}},
    {lens_quest, 9901, 9807, "spr_npc_06", vivizavaru, {{{7861}, at_least<lens_bought>}}, {red, {9699, 60}}},
    {mountain_quest, 9990, 9809, "spr_npc_13", vivizavaru, {{{9808}, at_least<greeting_left>}}, {red, gumdrop_}},
    {combo_quest, 1176, 9810, "spr_haddon", station, {{{9811}, at_least<combos_shown, 7>}}, {blue, a_combo}},
    {nurse_quest, 9991, 9813, "spr_science_9", station,
     {{{7841}, carries<items::elixir, nurse_quest>}, {{7839}, carries<items::revival_fluid, nurse_quest>}},
     {blue, {7827}, {7843}}},
    {flower_quest, 9992, 9814, "spr_science_8", station,
     {{{10362}, found<867>}, {{10363}, found<868>}, {{10364}, found<869>}}, {blue, gumdrop_, {9698, 10000}}},
    {more_combos_quest, 1176, 9815, "spr_haddon", copernicus,
     {{{10415}, at_least<combos_used, 20>}}, {purple, a_combo}},
    {bet_quest, 9943, 9816, "spr_npc_10", copernicus, {{unhurt_10, at_least<unhurt_wins, 10>}}, {purple, {7845}}},
    {cake_quest, 9993, 9818, "spr_items_cheesecake_bar", copernicus,
     {{{4340}, at_least<cakes_found, 4>}}, {a_skill}, {54, 60}, 2, true},
    {plushie_quest, 9881, 9820, "spr_melody_down", copernicus, {}, {purple, a_skill}, {55, 70}},
    {duck_quest, 9996, 9822, "spr_ks_npc_zoltan", kepler,
     {{{9823, 0, 1}, at_least<first_duck>},
      {{9823, 0, 2}, at_least<first_duck + 1>},
      {{9823, 0, 3}, at_least<first_duck + 2>}},
     {yellow, gumdrop_, {9699, 200}}},
    {zivus_quest, 9882, 9830, "spr_zivu_down", kepler,
     {{{10219}, [] { return records.combos >= 20; }}}, {yellow, a_combo, a_skill}, {55, 69}},
    {viriv_quest, 9972, 9831, "spr_ks_npc_yarrow", tycho, {{{9832}, at_least<engineer_asked>}}, {green, {9833}}},
    {thirst_quest, 9966, 9834, "spr_ch3_npc_15", tycho,
     {{{3736}, carries<items::super_energ>},
      {{3737}, carries<items::hyper_energ>},
      {{3738}, carries<items::master_energ>}},
     {green, {9806}}},
    {teacher_quest, 9967, 9835, "spr_ch3_npc_14", tycho, {{unhurt_20, at_least<unhurt_wins, 20>}}, {green, a_skill}},
    {quiz_quest, 9968, 9837, "spr_famous", tycho, {}, {green, support}},
    {vavors_match, 9880, 9838, "spr_vavor_down", tycho, {}, {a_skill}, {55, 70}},
    {coach_quest, 9952, 9839, "spr_npc_battle_coach", station,
     {{{9840}, at_least<unhurt_wins, 50>}, {{9841}, at_least<coach_quest, 2>}}, {{9842}}, {54, 70}, 3},
    {handshake_quest, 9975, 9843, "spr_ch4_npc_1", silica, {}, {brown, {3745}, {7843}}},
    {keystone_quest, 9975, 9845, "spr_ch4_npc_1", silica,
     {{{9846, 0, 1}, at_least<first_keystone>},
      {{9846, 0, 2}, at_least<second_keystone>},
      {{9847}, [] { return has(gift::skill(his::excalibur)); }}},
     {brown, a_skill, {9698, 10000}}},
    {bandits, 9848, 9850, "spr_bandit_p", bandit_ship, {}, {blue}},
    {lost_crates, 9965, 9852, "spr_npc_engineer_f2", wasteland,
     {{{7869, 0, 1}, found<863>}, {{7869, 0, 2}, found<864>}, {{7869, 0, 3}, found<865>}}, {blue, {9853}}},
    {ranch_hunt, 9958, 9854, "spr_ch3_npc_1", kepler, {}, {yellow, a_skill}},
    {dragon_hunt, 10004, 9855, "spr_npc_12", wasteland, {}, {blue, support}},
    {miners, 9856, 9857, "spr_bandit_p_ex", bandit_ship, {}, {blue}},
    {tower, 12112, 12113, "spr_ravager_idle", tycho, {}, {green}, {55, 70}},
    {trail_quest, 12114, 12115, "spr_mystery_enemy", magnesia, {}, {blue}, {54, 73}},
};
// clang-format on
}
std::string Quest::Line::words() const {
    return (amount ? std::to_string(amount) + ' ' : "") + ::text(text) + (number ? ' ' + std::to_string(number) : "");
}
std::span<const Quest> quests() { return all; }
bool is_done(const Quest& quest) { return flag(quest.flag) == quest.done; }
int quests_done() { return static_cast<int>(std::ranges::count_if(all, is_done)); }
