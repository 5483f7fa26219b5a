#include <algorithm>
#include <cmath>

#include "battle/engine/frame.h"
#include "core/depths.h"
#include "overworld/scenery.h"
#include "runtime/world.h"

// How the room is drawn during a battle: behind the fighters, but so that the player can still recognise it.

// Whether a thing stands where the fighters stand, so that it must fade out. Large things never fade out: without its
// houses and ships the room could not be recognised.
static bool in_the_way(const Instance& it) {
    constexpr double small = 76, behind = 24;
    if (info(it.sprite).width > small) return false;
    const auto near = [&](Vec place, double far, double before) {
        const double across = it.x - place.x, down = it.y - place.y;
        return std::fabs(across) < far && down > -behind && down < before;
    };
    return near(battle.fight.centre, 110, 130) || std::ranges::any_of(battle.party, [&](Fighter& one) {
               constexpr double aside = 25;  // px by which a member may be drawn farther out, see clear_the_stage()
               return one.here() && near(one.body().home + Vec{aside * one.role().side, 0}, 48 + aside, 56);
           });
}

// Moves the things and people of the room to depths behind the battlefield until the fight is over, so that they hide
// no fighter and no panel. They still cover each other as before. Drawings on the floor become faint and stand still.
void lower_ground() {
    constexpr double faint = 0.35;
    constexpr std::uint32_t dim = 0xd0d0d0;
    for (const Handle it : everything()) {
        const std::string_view kind = it->kind().text();
        const bool drawn = kind.starts_with("prop_floor_"), scenery = kind.starts_with("prop_");
        const bool fights =
            it->is("obj_actor") || it->is("obj_bm_parent") || it->is("obj_battle_tile") || it->is("obj_zx_aura");
        const bool stands = !fights && (scenery || it->depth > depths::overhead) && it->depth < depths::battlefield;
        if (!drawn && !stands) continue;
        const double lies = drawn ? it->depth : depths::battlefield + 2 - it->y / room_size().y;
        const bool goes = !drawn && (scenery || !battle.fight.plan.allies) && in_the_way(*it);
        battle.fight.sunk.push_back({it, it->depth, lies, it->alpha, it->rate, scenery, goes});
        if (!drawn) continue;
        it->tint = in_its_colour(*it, dim);
        it->alpha *= faint;
        it->rate = 0;
    }
    hold_ground();
}
void hold_ground() {
    for (const Sunk& one : battle.fight.sunk)
        if (Instance* it = one.it.get()) {
            it->depth = one.lies;
            if (one.in_the_way) it->alpha = step_to(it->alpha, 0, 0.1);
        }
}
void lies_beaten(Instance& figure, double depth) {
    for (Sunk& one : battle.fight.sunk) {
        if (one.it != Handle(figure)) continue;
        one.lies = depths::battlefield + 0.25;  // behind the battlefield, in front of all other things of the room
        one.in_the_way = false;
        figure.alpha = one.alpha;
        if (depth > 0) one.depth = depth;
    }
}
void raise_ground() {
    for (const Sunk& one : battle.fight.sunk)
        if (Instance* it = one.it.get()) {
            it->depth = one.depth;
            if (one.scenery || one.in_the_way) it->alpha = one.alpha;
            if (!one.scenery) continue;
            it->rate = one.rate;
            it->tint = in_its_colour(*it, 0xffffff);
        }
    battle.fight.sunk.clear();
}
