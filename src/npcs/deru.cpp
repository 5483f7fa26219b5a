#include <algorithm>

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"
#include "runtime/random.h"

// Deru has a gift for the heroine in each of five places. On the station Deru is always there; in the other places only
// on one visit in four.
namespace {
constexpr int met = 489;                                   // flag
constexpr int an_engine = 351, wings = 361, a_tail = 383;  // ship parts that no trader sells
struct Place {
    Kind kind;
    int given;  // number of a flag, which is 1 once Deru has given the gift
    Reward gives;
};
// clang-format off
constexpr Place places[] = {
    {"obj_echo_barrier_facility", 26, {.gifts = {gift::bytes(10000)}, .words = "904"}},
    {"obj_echo_copernicus", 207,
     {.gifts = {gift::item(items::hp_booster), gift::item(items::shield_booster)}, .words = "3452"}},
    {"obj_echo_vss", 208, {.gifts = {gift::astrotech(300)}, .words = "8468"}},
    {"obj_echo_silica", 209,
     {.gifts = {gift::ship_part(an_engine), gift::ship_part(wings), gift::ship_part(a_tail)}, .words = "8469-8470"}},
    {"obj_echo_tycho", 210, {.gifts = {gift::suit(suit_looks::apricot)}, .words = "8471"}},
};
static_assert(all_differ(places, &Place::given));
const Place& place(Scene& s) { return *std::ranges::find(places, s.owner->acts_as(), &Place::kind); }
// clang-format on
Script<> gifts(Scene& s) {
    const Place& it = place(s);
    if (flag(it.given) == 0) {
        co_await s.say("900 mug_npc_12, 901 zorar_happy, 902 viriv_happy, 903 mug_npc_12");
        chime({.sound = "snd_quenby_item_obtained"});
        grant(it.gives);
        co_await s.say(it.gives.words);
    } else {
        co_await s.say("1806 spr_dot", 7);
    }
    if (flag(met) == 0) talk("905-908 spr_dot");
    co_await heard();
    flag(met) = flag(it.given) = 1;
}
// clang-format off
constexpr Talker everywhere[] = {
    {.kind = "obj_echo_barrier_facility", .idle = animated, .script = gifts, .hovers = true, .flips = -1},
    {.kind = "obj_echo_copernicus", .idle = animated, .script = gifts, .hovers = true, .flips = -1},
    {.kind = "obj_echo_vss", .leaves = true, .idle = animated, .script = gifts, .hovers = true, .flips = -1},
    {.kind = "obj_echo_silica", .idle = animated, .script = gifts, .hovers = true, .flips = -1},
    {.kind = "obj_echo_tycho", .idle = animated, .script = gifts, .hovers = true, .flips = -1},
};
// clang-format on
struct Deru : Townsperson {
    void start() override {
        Townsperson::start();
        if (!is("obj_echo_vss") && rng.whole(1, 4) != 4) destroy(*this);
    }
};
const Talkers here(everywhere, row<Deru>({}));
const bool listed = [] {
    for (const Place& one : places) OtherRewards{one.gives};
    return true;
}();
}
