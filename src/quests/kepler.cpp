#include <algorithm>

#include "battle/combos/list.h"
#include "core/flags.h"
#include "quests/giver.h"
#include "quests/records.h"
#include "scenes/moves.h"

// The quests that the people of the ranch give, and the three lost ducks of duck_quest.
namespace {
using namespace flags;
bool twenty_combos() {
    recount();
    return records.combos >= 20;
}
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_196", .rests = 3}, .quest = duck_quest,
     .met = {.flags = {{first_duck, 1}, {first_duck + 1, 1}, {first_duck + 2, 1}}},
     .offer = "8391 mug_unknown, 8392 zorar_mug, 8179-8180 mug_unknown, 8181 zorar_happy, 8182-8186 mug_unknown, "
              "8393 own, 8178, 8187-8188, 8206 zorar_curious, 8190-8191 own, 8189, 8192-8194, 8205, 8195 viriv_goof, "
              "8196-8202 own, 8203 zorar_mug, 8394, 8204 own, 8207 viriv_mug, "
              "8208-8216 own, 8217 viriv_goof, 8218 own, 8219 zorar_mug, 8225",
     .reminder = "8208-8216, 8217 viriv_goof, 8218 own, 8219 zorar_mug, 8225",
     .thanks = "8220-8224", .after = "8226-8231",
     .gives = {.gifts = {gift::item(items::gumdrop), gift::astrotech(200), gift::hearts(Heart::yellow, 10)},
               .words = "8176"}},
    {.who = {.kind = "obj_npc_sidequest_197"}, .quest = zivus_quest, .proven = twenty_combos,
     .offer = "8232 zorar_mug, 8233-8234 own, 8235-8236 zorar_curious, 8237-8238 own, 8239 zivu_shy, 8240 zorar_mug, "
              "8241-8242 zivu_shy, 8243-8246 own, 8247 zorar_happy",
     .reminder = "8243-8246, 8247 zorar_happy",
     .thanks = "8248, 8249 zivu_shy, 8250 own, 8251 zivu_shy, 8252 own, 8253 zivu_shy, 8254 own, 8255-8256 zivu_shy",
     .after = "8258 zivu_shy, 8259 zorar_happy",
     .gives = {.gifts = {gift::skill(hers::levistone_piercer), gift::hearts(Heart::yellow, 10)},
               .sound = "snd_quenby_item_obtained", .words = "8257, 7221"},
     .also = [] { learn_combo(combos::vavor_squad_deluxe); }},
};
// clang-format on
const Givers here(people);

// ---- the lost ducks: each goes home once the heroine has talked to it

constexpr Kind ducks[] = {"obj_npc_kepler_duck", "obj_npc_kepler_duck_2", "obj_npc_kepler_duck_3"};
// clang-format off
constexpr Row good_day[] = {
    say(5, "8173-8174 spr_dot, 8175 viriv_happy"),
    fade(10, 1, 0.05, [](Scene& s) { s.owner->visible = false; }),
    fade(15, 0, 0.05, [](Scene& s) {
        flag(first_duck + static_cast<int>(std::ranges::find(ducks, s.owner->acts_as()) - ducks)) = 1;
        s.owner.as<Townsperson>()->leave();
    }),
};
constexpr Talker birds[] = {
    {.kind = ducks[0], .idle = animated, .script = good_day, .flips = 1},
    {.kind = ducks[1], .idle = animated, .script = good_day, .flips = 1},
    {.kind = ducks[2], .idle = animated, .script = good_day, .flips = 1},
    {.kind = "obj_npc_kepler_duck_4", .idle = animated, .shadow = false, .flips = 1, .talks = "8173"},
    {.kind = "obj_npc_kepler_duck_5", .idle = animated, .shadow = false, .flips = 1, .talks = "8173"},
    {.kind = "obj_npc_kepler_duck_6", .idle = animated, .flips = 1, .talks = "8173"},
};
// clang-format on
const Talkers flock(birds);
}
