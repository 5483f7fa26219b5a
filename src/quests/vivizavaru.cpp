#include "core/flags.h"
#include "quests/giver.h"

// What the people of the red town ask for.
namespace {
constexpr int greeting_left = 593;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_191", .face = "mug_npc_98", .there = {.story = from(115)}}, .quest = 191,
     .met = {.flags = {{greeting_left, 1}}},
     .offer = "8008-8009, 8010 zorar_mug, 8011-8019 own, 8020 zorar_mug, 8021 zorar_happy, 8022-8023 own, "
              "8024 viriv_mad, 8025-8027 own, 8028-8029 zorar_mug, 8030 own",
     .reminder = "8023, 8024 viriv_mad, 8025-8027 own, 8028-8029 zorar_mug, 8030 own",
     .thanks = "8031, 8032 viriv_wink, 8033 viriv_mug, 8034-8036 own", .after = "8037",
     .gives = {{gift::item(gumdrop), gift::hearts(Heart::red, 10)}}},
};
// clang-format on
const Givers here(people);
}
