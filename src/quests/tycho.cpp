#include "core/flags.h"
#include "quests/giver.h"

// What the people of the green town ask for.
namespace {
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_187", .face = "mug_npc_75"}, .quest = 187,
     .met = {.flags = {{flags::unhurt_wins, from(20)}}},
     .offer = "3688-3692", .reminder = "3690-3692", .thanks = "3694-3695",
     .after = "3696-3697 own, 3698 zorar_curious, 3699-3700 own",
     .gives = {.gifts = {gift::skill(her, 12), gift::hearts(Heart::green, 10)}, .sound = "snd_quenby_item_obtained"}},
};
// clang-format on
const Givers here(people);
}
