#include "core/flags.h"
#include "quests/giver.h"

// What the people of the brown town ask for.
namespace {
constexpr int numbers_dialled = 190;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_200", .face = "mug_npc_83",
             .there = {.flags = {{numbers_dialled, 2}}}, .rests = 0},
     .quest = 200, .wants = {gift::skill(him, 19)}, .takes = false,
     .offer = "8351-8352 dereze_mug, 8353-8354 own, 8355-8357 dereze_happy, 8358-8371 own, 8372 dereze_happy, "
              "8373 zorar_curious, 8374-8376 dereze_happy, 8377 viriv_goof, 8378 zorar_curious, 8379-8380 dereze_happy",
     .reminder = "8368-8371", .thanks = "8381-8385, 8386 dereze_happy, 8387 own", .after = "8389-8390",
     .gives = {.gifts = {gift::bytes(10000), gift::hearts(Heart::brown, 10)}, .sound = "snd_quenby_item_obtained",
               .words = "8388"}},
};
// clang-format on
const Givers here(people);
}
