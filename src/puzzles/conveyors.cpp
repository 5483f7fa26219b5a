#include "puzzles/conveyors.h"

#include <algorithm>
#include <array>

#include "core/flags.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "painting/paint.h"
#include "puzzles/switches.h"
#include "runtime/space.h"
#include "runtime/world.h"

namespace {
// The direction of a belt that is turned by 0, 90, 180 or 270 degrees.
constexpr std::array<Vec, 4> ways{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
// If a ride lasts this many frames longer than the belt needs to carry the heroine from end to end, she is stuck
// between two belts, and the player can steer her again.
constexpr int patience = 60;

struct Reversible : Conveyor {
    bool reversed() const override { return flag(arrow_switch) > 0; }
};
struct FreightSlide : Conveyor {
    bool reversed() const override { return game.tiles_reversed; }
};
constexpr Kind kinds[] = {"obj_movetile", "obj_movetile_energ_corp", "obj_movetile_reverse_veltrixhq",
                          "obj_movetile_reverse"};
const Types types{row<Conveyor>(kinds[0]), row<Conveyor>(kinds[1]), row<Reversible>(kinds[2]),
                  row<FreightSlide>(kinds[3])};
}

void Conveyor::start() {
    depth = 50;
    if (is("obj_movetile_energ_corp")) rate = 0;  // the animation frames of this belt are its four directions
}
Vec Conveyor::way() const {
    const double quarter = is("obj_movetile_energ_corp") ? frame : angle / 90;
    for (std::size_t i = 0; i < ways.size(); ++i)
        if (quarter == static_cast<double>(i)) return reversed() ? ways[(i + 2) % 4] : ways[i];
    return {};
}
void Conveyor::step() {
    const bool stands = heroine->x == heroine->previous_x && heroine->y == heroine->previous_y;
    if (game.mode == Mode::locked) behind = 0;  // another belt already carries the heroine
    if (behind > 0 && game.mode == Mode::free) {
        --behind;
        if (stands) heroine->tread();
    }
    if (carried == 0 || overlap(*this, *heroine)) return;
    carried = 0;
    behind = static_cast<int>(heroine->trail.size());
    if (game.mode == Mode::locked) game.mode = Mode::free;
}
void Conveyor::contact(Instance& her) {
    if (game.mode != Mode::free && game.mode != Mode::locked) return;
    const Vec step = way();
    if (step == Vec{}) return;
    if (game.mode == Mode::free && hold_off(her, *this, step, Heroine::flying)) {
        (step.x == 0 ? heroine->velocity.y : heroine->velocity.x) = 0;
        auto& trail = heroine->trail;
        trail[0] = {her.x, her.y, her.sprite};
        // If the belt has kept the heroine where she was, her trail must not grow, else followers walk into her.
        if (her.x == trail[1].x && her.y == trail[1].y) std::copy(trail.begin() + 1, trail.end(), trail.begin());
        return;
    }
    const Box belt = box_of(*this);
    const int longest = patience + static_cast<int>((belt.right - belt.left + belt.bottom - belt.top) / speed);
    if (++carried > longest) {
        if (carried == longest + 1) game.mode = Mode::free;
        return;
    }
    game.mode = Mode::locked;
    her.x += speed * step.x;
    her.y += speed * step.y;
    heroine->stop();
    heroine->tread();
}
void Conveyor::draw(Painter& paint) const {  // the arrows on a reversed belt point the other way
    paint.sprite(sprite, frame, x, y, {xscale, yscale, reversed() ? angle + 180 : angle, alpha, tint});
}

Vec carried_off(const Conveyor& from) {
    Vec at{from.x, from.y}, last;
    constexpr int longest = 1000, clear_of_it = 2;
    for (int i = 0; i < longest; ++i) {
        const Vec before = at;
        each(kinds, [&](Instance& it) {
            if (!meet(*heroine, at.x, at.y, it)) return;
            const Vec step = static_cast<Conveyor&>(it).way();
            at = {at.x + Conveyor::speed * step.x, at.y + Conveyor::speed * step.y};
        });
        if (at == before) break;
        last = at - before;
    }
    return {at.x + clear_of_it * last.x, at.y + clear_of_it * last.y};
}
