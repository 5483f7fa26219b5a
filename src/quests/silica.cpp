#include <algorithm>

#include "core/audio.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "quests/giver.h"

// The quests that the people of Silica give.
namespace {
using namespace flags;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_200", .rests = 0},
     .quest = keystone_quest, .wants = {gift::skill(his::excalibur)}, .takes = false,
     .offer = "8351-8352 dereze_mug, 8353-8354 own, 8355-8357 dereze_happy, 8358-8371 own, 8372 dereze_happy, "
              "8373 zorar_curious, 8374-8376 dereze_happy, 8377 viriv_goof, 8378 zorar_curious, 8379-8380 dereze_happy",
     .reminder = "8368-8371", .thanks = "8381-8385, 8386 dereze_happy, 8387 own", .after = "8389-8390",
     .gives = {.gifts = {gift::bytes(10000), gift::hearts(Heart::brown, 10)}, .sound = "snd_quenby_item_obtained",
               .words = "8388"}},
};
// clang-format on
const Givers here(people);

// ---- handshake_quest: the player enters how many handshakes there were

struct Quarreller : Townsperson {
    static constexpr int most = 99;
    int answer_so_far = 0;  // kept until the heroine leaves the room
    bool dials = false;

    bool dial() {
        if (const int change = input.across() * 10 - input.down(); change != 0) {
            sound("snd_cursor");
            answer_so_far = std::clamp(answer_so_far + change, 0, most);
        }
        if (!input.pressed(Button::a)) return false;
        sound("snd_select");
        return true;
    }
    void draw_screen(Painter& paint) const override {
        if (!dials) return;
        paint.sprite("spr_number_select", 0, 160, 90);
        paint.text(std::to_string(answer_so_far), 160, 84, loud(Letters::battle_yellow, Side::centre, Side::top, 1));
    }
};
constexpr int handshakes = 21;
constexpr Reward bet{.gifts = {gift::skill_points(50), gift::item(items::holo_fluid), gift::hearts(Heart::brown, 10)},
                     .sound = "snd_quenby_item_obtained",
                     .words = "4900"};
Script<> a_quarrel(Scene& s) {
    co_await says(s, 6, 4);
    if (flag(handshake_quest) != quest_open) {
        co_await beat(6);
        if (flag(handshake_quest) == 0) flag(handshake_quest) = quest_open;
        co_return leaves_off(s);
    }
    Quarreller& him = *s.owner.as<Quarreller>();
    him.dials = true;
    co_await hold([&] { return him.dial(); });
    him.dials = false;
    if (him.answer_so_far != handshakes) {
        co_await s.say(6, "4891 mug_npc_83");
        co_return leaves_off(s);
    }
    co_await s.say(6, "4892-4895 mug_npc_83");
    chime(bet);
    co_await told_of(bet);
    grant(bet);
    flag(handshake_quest) = quest_done;
    leaves_off(s);
}
// clang-format off
constexpr Talker old_man[] = {
    {.kind = "obj_npc_sidequest_190", .rests = as_he_is, .script = a_quarrel, .talks = {
        {{.flags = {{handshake_quest, 0}}}, "4882-4884, 4885 zorar_happy, 4886-4889 own"},
        {{.flags = {{handshake_quest, quest_open}}}, "4890"}, {{}, "4896-4899"}}}};
constexpr Row one_word[] = {passing(6, speaks), ends(12)};
constexpr Talker witness[] = {{.kind = "obj_npc_sidequest_9_Part2", .script = one_word, .talks = "4100 spr_dot"}};
// clang-format on
const Talkers at_the_table(old_man, row<Quarreller>({})), below_the_town(witness);
}
