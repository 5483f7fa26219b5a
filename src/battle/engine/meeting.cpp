#include "battle/engine/meeting.h"

#include "battle/engine/enemy.h"
#include "runtime/world.h"

namespace {
Vec place(const Instance& it) { return {it.x, it.y}; }
Vec home(const Instance& tile) { return {tile.start_x, tile.start_y}; }
void put(Instance& who, Vec where) {
    who.x = where.x;
    who.y = where.y;
}
void slide(Instance& who, Vec where) { put(who, {glide(who.x, where.x, 0.2), glide(who.y, where.y, 0.2)}); }
}

bool Meeting::gather() {
    Fighter& me = battle.party[ally_.who];
    Foe& foe = ally_.foe();
    me.tile->x = view.x + stage_.column;
    foe.tile->x = view.x + view.width * 3 / 4;
    me.tile->y = foe.tile->y = view.y + view.height / 2 + 16;
    if (stage_.pose && me.body().sprite != stage_.pose) me.body().pose(stage_.pose);
    if (Enemy* enemy = foe.it.as<Enemy>()) enemy->targeted = stage_.turns;
    battle.turn.shows_pose = stage_.turns;
    battle.turn.meets = ally_.slot;
    slide(me.body(), place(*me.tile));
    slide(*foe.it, place(*foe.tile));
    const Vec way = place(*foe.it) - place(*foe.tile);
    if (foe.it && std::max(std::fabs(way.x), std::fabs(way.y)) > 1) return false;
    put(*foe.it, place(*foe.tile));
    put(me.body(), place(*me.tile));
    ally_.staged = ally_.slot;
    return true;
}
Script<> Meeting::forward() {
    if (stage_.still) ally_.actor().pose(stage_.pose, 0, 0);
    co_await at_once([this] { return gather(); });
    co_await next;
}
Script<> Meeting::back() {
    Fighter& me = battle.party[ally_.who];
    put(*me.tile, home(*me.tile));
    battle.turn.flash = {};
    battle.turn.shows_pose = false;
    battle.turn.meets = -1;
    for (const Foe& foe : battle.foes)
        if (Enemy* enemy = foe.it.as<Enemy>()) enemy->targeted = false;
    me.stand();
    me.body().xscale = -me.role().side;
    const Foe& foe = battle.foes[ally_.staged];
    Clock clock;
    co_await until([&] {
        slide(*foe.it, foe.home);
        slide(*foe.tile, home(*foe.tile));
        slide(me.body(), home(*me.tile));
        return ++clock.now >= 45;
    });
    put(*foe.it, foe.home);
    put(*foe.tile, home(*foe.tile));
    put(me.body(), home(*me.tile));
}
