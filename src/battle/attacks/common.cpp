#include "battle/attacks/common.h"

#include "core/flags.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

void on_the_grid(Painter& paint, const Instance& it) {
    const Instance& first = attacker_now().tile();
    const double across = column_width / 2, down = 1.5 * lane_height;
    paint.within({first.x - across, first.y - down, first.x + 5 * across, first.y + down}, [&] { paint.instance(it); });
}
Under::Under(const Attacker& t, Sprite look, Sprite above)
    : himself(t.self()),
      shape{create("obj_dummy_murk", t.self().x, t.self().y, -t.tile().y)},
      wake{create("obj_wake", t.self().x, t.self().y, t.target().depth + 1)} {
    shape.it->pose(look);
    shape.it->alpha = 0.4;
    wake.it->pose(above);
}
void too_late(const Attacker& t) {
    if (t.victim().up()) t.target().pose(t.victim().role().guard, 0, 0.25);
    battle.turn.guard = Guard::off;
}
void strike_surely(const Attacker& t) {
    battle.round.reflex = battle.round.evades = battle.round.missed = battle.round.reflex_logged = false;
    t.strike();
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
struct Wake : Instance {
    void step() override {
        const double before = std::exchange(x, attacker_now().self().x);
        if (x != before) xscale = x < before ? 1 : -1;
    }
};
const Types types{row<Glow>("obj_tile_hazard_1"), row<Wake>("obj_wake")};
}
void plant(Attacker& t, int panel, double rate) {
    const Vec at = t.middle_of(panel);
    Glow& it = create_as<Glow>("obj_tile_hazard_1", at.x, at.y, 100);
    it.panel = panel;
    it.rate = rate;
    sign(t, it, panel_bit(panel));
}

Script<> out_of_time(Attacker& t) {
    Clock clock{battle.turn.attack->flows};
    co_await clock.at(60);
    if (battle.fight.plan.rounds == 0 || flag(flags::rounds_left) > 0) co_return;
    create("obj_red_screen", t.target().x, t.target().y, -9998)->rate = 0;  // stays red until the game is over
    sound("snd_photonfield");
    co_await frames(60);
    sound("snd_death");
    constexpr double heights[] = {0, -52, -16, 20, -16, -52};
    constexpr The<> mark = "camera_target_5";
    const double middle = mark ? mark->y : view.y + view.height / 2;
    for (int i = 0; i < 6; ++i)
        effect("spr_triple_explosion", t.target().x + 36 * i, middle + heights[i], {.depth = over_everybody});
    voice(rng.whole(21, 27));  // cries of the heroine
    sound("snd_darkshot");
    for (const Fighter& one : battle.party) {
        if (!one.here()) continue;
        one.body().pose(one.role().dying, 0, 0.125);
        one.body().hurt = true;
        one.body().damage = out_of_rounds;
    }
    co_await frames(40);
    for (const Fighter& one : battle.party)
        if (one.here()) {
            one.stats().hp = 0;
            one.body().hurt = false;
        }
    co_await until([] { return false; });  // no attack follows: the game is over
}

Script<> burn_lanes(Attacker& t, Kind kind, int safe, Range live, double last_frame) {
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
    co_await reaches(beams[0], last_frame);
    t.calm();
}
unsigned block(int number) { return block((number - 1) % 2, number <= 2 ? 1 : 0); }
Handle over_block(const Attacker& t, Kind what, int number) {
    return create(what, t.column((number - 1) % 2) + 21, t.lane(number <= 2 ? 2 : 1), t.tile().depth - 2);
}
Script<> blast(Attacker& t, Kind what, int number, Range live, bool once) {
    const Handle it = over_block(t, what, number);
    t.danger(*it, {.strikes = block(number), .live = live, .clash = once, .once = once});
    co_await gone(it);
}
