#include "battle/attacks/common.h"

#include "core/flags.h"
#include "runtime/random.h"
#include "runtime/world.h"

static bool past_the_grid(const Attacker& t, const Instance& it) {
    constexpr double turns_back = 56;  // what does so is nearer
    return it.hspeed < 0 && it.x < t.tile().x - turns_back;
}
void mark_what_comes(const Attacker& t) {
    unsigned panels = nowhere;
    for (const Hazard& one : battle.turn.hazards)
        if (one.it && one.it->frame <= one.live.high && !past_the_grid(t, *one.it)) panels |= one.strikes;
    t.warn(panels);
}
Script<> marked_until(Attacker& t, Clock& clock, int time) {
    co_await until([&] {
        mark_what_comes(t);
        return ++clock.now >= time;
    });
}
void too_late(const Attacker& t) {
    if (t.victim().up()) t.target().pose(t.victim().role().guard, 0, 0.25);
    battle.turn.guard = Guard::hidden;
}

namespace {
struct Glow : Instance {
    int panel = 0;
    double glows = 0;
    void step() override {
        constexpr double long_enough = 50;
        if ((glows += rate) < long_enough) return;
        if (battle.enemy() >= 0 && battle.turn.dodging) {
            const Attacker by = attacker_now();
            const Handle burst = effect("explosion_18", x, y, {.depth = -y - 1});
            by.danger(
                *burst,
                {.strikes = panel_bit(panel), .live = up_to(2), .pays = Hazard::each_hazard, .guard_first = true});
            sound("snd_hit");
        }
        destroy(*this);
    }
};
const Types types{row<Glow>("obj_tile_hazard_1")};
}
void plant(Attacker& t, int panel, double rate) {
    const Vec at = t.middle_of(panel);
    Glow& it = create_as<Glow>("obj_tile_hazard_1", at.x, at.y, 100);
    it.panel = panel;
    it.rate = rate;
    t.danger(it, {.strikes = panel_bit(panel), .live = above(99)});  // not yet
}

Script<> out_of_time(Attacker& t) {
    Clock clock{battle.turn.attack->flows};
    co_await clock.at(60);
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
        effect("spr_triple_explosion", t.target().x + 36 * i, view.y + view.height / 2 + heights[i],
               {.depth = over_everybody});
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
        if (one.here()) {
            one.stats().hp = 0;
            one.body().hurt = false;
        }
    destroy(screen);
    co_await until([] { return game.over; });
}

Script<> burn_lanes(Attacker& t, Kind kind, int safe, Range live, double until_picture) {
    std::array<Handle, 3> beams;
    for (int r = 0; r < 3; ++r) {
        const Handle beam = create(kind, t.tile().x, t.lane(r), t.self().depth - r);
        beam->rate = 0;
        beam->visible = r != safe;
        beams[r] = t.danger(*beam, {.strikes = r == safe ? nowhere : row(r), .live = live});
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
Script<> blast(Attacker& t, Kind what, int number, Range live, bool once) {
    const int c = (number - 1) % 2, r = number <= 2 ? 1 : 0;
    Instance& it = *create(what, t.column(c) + column_width / 2, t.lane(r) + lane_height / 2, t.tile().depth - 2);
    const Handle blast = t.danger(it, {.strikes = block(c, r), .live = live, .clash = once, .once = once});
    t.warn(block(c, r));
    co_await until(blast, [&](Instance& one) { return one.frame > live.low; });
    t.warn(nowhere);
    co_await gone(blast);
}
