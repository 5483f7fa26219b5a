#include <algorithm>

#include "core/chapters.h"
#include "core/labels.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "scenes/moves.h"
#include "scenes/placed.h"

// The heroine spends her first wages on the last slice of cake.
namespace {
constexpr The<> cashier = "obj_cafe_cashier";
constexpr double counter = 926, kitchen = 860;
enum { plate };

// The cashier carries the plate before her, and puts it on the counter.
bool brings_the_cake(Scene& s) {
    constexpr double in_front = -953, lowered_from = counter - 16;
    if (!s[plate]) {
        s[plate] = create("obj_actor", cashier->x, cashier->y, in_front);
        s[plate]->pose("spr_cake_on_plate", 0, 0);
    }
    const bool there = walk_down(*cashier, counter);
    s[plate]->y = cashier->y - 7 + std::max(cashier->y - lowered_from, 0.0);
    return there;
}

void at_the_counter(Scene& s) {
    s.owner->alpha = 0;  // alpha with which friends_card() draws the card about friendship
    stand(*heroine, Facing::up);
}
void friends_card(Painter& paint, const Instance& mark) {
    if (mark.alpha > 0) lesson_card(paint, friendship_card, 90, mark.alpha);
}
bool card(Scene& s, double to) {
    s.owner->alpha = step_to(s.owner->alpha, to, 0.05);
    return same(s.owner->alpha, to);
}
// clang-format off
constexpr Row cake[] = {
    passing(9, [] { ponder(*heroine); }),
    say(69, "71 mug_npc_16, 72 zorar_happy, 73 mug_npc_16"),
    hold(72, [] { return walk_up(*cashier, kitchen); }),
    say(80, "74 viriv_mug, 75-76 zorar_happy, 77 viriv_heh, 78 zorar_yum"),
    hold(82, brings_the_cake),
    say(90, "79-80 mug_npc_16, 81 zorar_yum, 82-85 mug_npc_16, 86 zorar_yum"),
    once(95, [] { win_over(Heart::red, 10, above_her_head); }),
    hold(100, [](Scene& s) { return card(s, 1); }),
    say(110, "5331-5332 spr_dot, 10183, 5335"),
    hold(115, [](Scene& s) { return card(s, 0); }, [](Scene& s) { s.end({.objective = objectives::find_the_pier}); }),
};
constexpr Cue she_eats[] = {{81, [](Scene& s) { s[plate]->frame = 1; }}};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_3", .script = cake, .when = {.story = story::up_and_about}, .begins = Begins::on_touch,
     .story = story::cafe_visited,
     .first = at_the_counter, .cues = she_eats, .over_all = friends_card},
};
// clang-format on
const PlacedScenes here(scenes);
}
