#include "battle/attacks/common.h"

#include "runtime/random.h"
#include "runtime/world.h"

Script<> out_of_time(Attacker& t) {
    co_await frames(60);
    if (battle.fight.plan.turns == 0 || flag(flags::turns_left) > 0) co_return;
    Instance& red = *create("obj_red_screen", view.x + view.width / 2, view.y + view.height / 2, -9998);
    red.rate = 0;
    red.alpha = 0.5;
    const Handle screen = red;
    sound("snd_photonfield");
    co_await frames(60);
    sound("snd_death");
    constexpr double heights[] = {0, -52, -16, 20, -16, -52};
    for (int i = 0; i < 6; ++i)
        effect("spr_triple_explosion", t.target().x + 36 * i, view.y + view.height / 2 + heights[i], {.depth = -7777});
    voice(rng.whole(21, 27));
    sound("snd_darkshot");
    for (const Fighter& one : battle.party) {
        if (!one.here()) continue;
        one.body().pose(one.role().dying, 0, 0.125);
        one.body().hurt = true;
        one.body().damage = 9999;
    }
    co_await frames(40);
    for (const Fighter& one : battle.party)
        if (one.here()) one.stats().hp = 0, one.body().hurt = false;
    destroy(screen);
    co_await until([] { return game.over; });
}

Script<> marked_until(Attacker& t, Clock& clock, int time) {
    co_await until([&] {
        unsigned panels = nowhere;
        for (const Hazard& one : battle.turn.hazards)
            if (one.it) panels |= one.strikes;
        t.warn(panels);
        return ++clock.now >= time;
    });
}

Script<> burn_lanes(Attacker& t, Kind kind, int safe, Range live, double until_picture) {
    std::array<Handle, 3> beams;
    for (int r = 0; r < 3; ++r) {
        const Handle beam = create(kind, t.tile().x, t.lane(r), t.self().depth - r);
        beam->rate = 0;
        beam->visible = r != safe;
        beams[static_cast<std::size_t>(r)] = t.danger(*beam, {.strikes = r == safe ? nowhere : row(r), .live = live});
    }
    t.warn(safe < 0 ? everywhere : everywhere & ~row(safe));
    co_await frames(30);
    sound("snd_appear");
    co_await next;
    t.warn(nowhere);
    for (const Handle beam : beams) beam->rate = 1;
    co_await reaches(beams[0], until_picture);
    t.calm();
}
Script<> blast(Attacker& t, Kind what, int number, Range live, bool clash) {
    const int c = (number - 1) % 2, r = number <= 2 ? 1 : 0;
    Instance& it = *create(what, t.column(c) + column_width / 2, t.lane(r) + lane_height / 2, t.tile().depth - 2);
    const Handle blast = t.danger(it, {.strikes = block(c, r), .live = live, .clash = clash});
    t.warn(block(c, r));
    co_await until(blast, [&](Instance& one) { return one.frame > live.low; });
    t.warn(nowhere);
    co_await gone(blast);
}
