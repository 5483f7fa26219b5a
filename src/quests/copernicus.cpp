#include "battle/combos/list.h"
#include "core/audio.h"
#include "core/flags.h"
#include "overworld/hearts.h"
#include "quests/giver.h"

// The quests that the people of Copernicus give.
namespace {
using namespace flags;
constexpr SoundName thanks = "snd_quenby_item_obtained";
Script<> pays_at_once(Scene& s) {
    const bool content = co_await is_content(s, 6, 1);
    if (!content) co_return;
    sound(thanks);
    pays(s);
    co_await tells_the_reward(s);
}
Script<> wins_her_heart(Scene& s) {
    const bool content = co_await is_content(s);
    if (!content) co_return;
    sound(thanks);
    win_over(Heart::purple, 10, above_her_head, false);
    co_await tells_the_reward(s);
    pays(s);
    leaves_off(s);
}
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_184",
             .script = pays_at_once, .turns = false, .shadow = false},
     .quest = more_combos_quest,
     .met = {.flags = {{combos_used, from(20)}}},
     .offer = "3309-3310, 3315-3318", .reminder = "3309-3310, 3315-3318", .thanks = "3311-3312", .after = "3313-3314",
     .gives = {.gifts = {gift::hearts(Heart::purple, 10)}, .words = "3308"},
     .also = [] { learn_combo(combos::holo_drain); }},
    {.who = {.kind = "obj_npc_sidequest_185", .script = wins_her_heart},
     .quest = bet_quest,
     .met = {.flags = {{unhurt_wins, from(10)}}},
     .offer = "3431, 3432 zorar_curious, 3433 own, 3434 zorar_heh, 3435-3437 own, 3438 zorar_heh, 3439-3440 own",
     .reminder = "3439-3440",
     .thanks = "3441, 3443 zorar_curious, 3444-3447 own, 3448 zorar_curious, 3442 own, 3451", .after = "3442",
     .gives = {{gift::item(items::skill_booster)}}},
    {.who = {.kind = "obj_npc_sidequest_194"}, .quest = cake_quest,
     .thanks = "8107 zorar_curious, 8108-8112 own, 8130 zorar_mug, 8131 zorar_happy, 8113-8114 own, "
               "8115-8117 zorar_yum, 8118-8120 own, 8121-8122 zorar_mug, 8123 zorar_happy, 8124-8125 own",
     .after = "8126, 8127 zorar_happy, 8128 own, 8129 zorar_yum",
     .gives = {.gifts = {gift::skill(hers::cheesecake_bomb), gift::hearts(Heart::purple, 10)}, .sound = thanks,
               .words = "7222"}},
};
// clang-format on
const Givers here(people);
}
