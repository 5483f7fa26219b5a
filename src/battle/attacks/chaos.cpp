#include "battle/attacks/dodge_box.h"
#include "battle/attacks/pulses.h"
#include "battle/attacks/seals.h"
#include "core/depths.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr double edge = DodgeBox::half + 8;
constexpr Tiers<Sprite> sideways = "spr_chaos_side_idle", raises = "spr_chaos_attack";

// Orbs grow at the right edge of the dodge box, four at a time, and leave only one gap between them.
Script<> quantum_flurry(Attacker& t) {
    co_await windup(20);
    for (int i = 0; i < t.by(std::array{9, 11, 13}); ++i) {
        const int way = rng.whole(0, 4);
        for (int r = 0; r < 6; ++r)
            if (r != way && r != way + 1)
                dodge_box->grow("obj_bullet_saros2", {edge, -35.0 + 14 * r}, 1.5 * t.by(std::array{1.0, 1.2, 1.4}));
        co_await frames(t.by(std::array{50, 44, 38}));
    }
    co_await frames(90);
}

// A wall that fades in at one side of the dodge box and then sweeps through the box.
struct Wall : Bullet {
    enum Way { up, down, left, right } way = up;
    double gone = 0;
    Wall() {
        harmless = true;
        alpha = 0;
    }
    void start() override {
        way = rng.one_of({up, down, left, right});
        const int chance = rng.whole(0, 3);  // decides which half of the box the wall covers and if it is mirrored
        const double half = chance % 2 ? 21 : -21;
        if (way == up || way == down) xscale = chance < 2 ? 1 : -1;
        constexpr Sprite looks[] = {"spr_bullet_wall_up", "spr_bullet_wall_down", "spr_bullet_wall_left",
                                    "spr_bullet_wall_right"};
        sprite = looks[way];
        const Vec& centre = dodge_box->centre;
        x = centre.x + (way == left ? 83 : way == right ? -82 : half);
        y = centre.y + (way == up ? 45 : way == down ? -42 : 0);
    }
    void step() override {
        constexpr Sprite fades[] = {"spr_bullet_wall_up_fade", "spr_bullet_wall_down_fade", "spr_bullet_wall_left_fade",
                                    "spr_bullet_wall_right_fade"};
        const double length = way == up || way == down ? 96 : 80;
        if (gone >= length) {
            harmless = true;
            alpha = step_to(alpha, 0, 0.05);
            if (alpha == 0) destroy(*this);
        } else if (harmless) {
            alpha = step_to(alpha, 1, 0.01);
            if (alpha == 1) {
                harmless = false;
                sound("snd_splash");
            }
        } else {
            const double speed = 2.5;
            x += way == left ? -speed : way == right ? speed : 0;
            y += way == up ? -speed : way == down ? speed : 0;
            if ((gone += speed) >= length) sprite = fades[way];
        }
        Bullet::step();
    }
};
Script<> chemical_flurry(Attacker& t) {
    battle.turn.acting_pose = 2;  // Saros shows his idle sprite, seen from the side
    lift_seals();
    co_await windup(20);
    for (int i = 1; i <= t.by(std::array{14, 14, 18}); ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        dodge_box->grow("obj_bullet_saros2", {edge, height}, t.by(std::array{1.8, 1.8, 2.7}));
        if (i % 3 == 1) create("obj_bullet_saros_wall", 0, 0, dodge_box->depth - 1);
        co_await frames(t.by(std::array{40, 34, 30}));
    }
    co_await frames(120);
}
Script<> quantum(Attacker& t) {
    lift_seals();
    co_await play_in_the_box(t, quantum_flurry);
}

struct ChaosOrb : Instance {
    int pattern = 0;
    void draw_screen(Painter& paint) const override {
        draw_lettered(paint, {"spr_rw_viriv", "spr_rw_viriv_blank", true}, pattern, 160, 120);
    }
};
struct Pulse : Once {  // a ring that grows from the orb until it has passed the party member
    static constexpr int pictures = 12;
    static constexpr double reaches_him = 9.4;
    void draw(Painter& paint) const override {
        constexpr double widest = 2.7, fades = 11.2;
        const double scale = widest * frame / pictures, veil = std::min(1.0, (pictures - frame) / (pictures - fades));
        paint.sprite(sprite, pictures - 1, x, y, {.xscale = scale, .yscale = scale, .alpha = veil});
    }
};
Script<> resonance_wave(Attacker& t) {
    lift_seals();
    const int rhythm = t.by(std::array{50, 40, 30});
    ChaosOrb& orb = create_as<ChaosOrb>("obj_chaos_orb", t.self().x - 42, t.self().y - 16, -6666);
    const Handle source = orb;
    const int pattern = orb.pattern = rng.one_of({0, 1, 2, 3});
    co_await next;
    sound("snd_photonfield");
    co_await silent("snd_photonfield");
    Clock clock{1};
    for (int i = 0; i < 6; ++i) {
        co_await windup(clock, i == 0 ? 2 : i * rhythm);
        t.new_wave();
        const bool real = real_pulses[pattern][i];
        const Kind look = real ? Kind("obj_radial_chaos_2") : Kind("obj_radial_chaos");
        Instance& pulse = *create(look, source->x, source->y, depths::effects);
        pulse.rate = 54.0 / rhythm;  // so that each pulse is gone before the next one comes
        if (!real) continue;
        t.danger(pulse, {.live = from(Pulse::reaches_him), .guard_first = true});
        sound("snd_synth_laser_2");
        shake();
    }
    co_await clock.at(6 * rhythm);
    t.new_wave();
    destroy(source);
    co_await next;
    battle.turn.guard = Guard::off;
}

// First a mark on the floor. From animation frame `burns` on it shows flames, which stand in front of the fighters.
struct Blast : Once {
    static constexpr double burns = 7;
    void late() override {
        if (frame >= burns) depth = -444;
    }
};
// In each wave whole columns of the grid explode. The last wave strikes the whole grid, and only a shield helps.
Script<> ultimate_chaos(Attacker& t) {
    lift_seals();
    constexpr unsigned left = column(0), middle = column(1), right = column(2);
    constexpr unsigned patterns[] = {left,         middle,     right,         left | middle,  middle | right,
                                     left | right, everywhere, left | middle, middle | right, left | right};
    constexpr int whole_grid = 10;
    int pattern = -1;
    for (int waves = rng.one_of({5, 6, 6, 7, 8}); waves > 0; --waves) {
        co_await until([&, before = pattern] {
            pattern = waves == 1 ? whole_grid : rng.whole(0, whole_grid);
            return waves == 1 || pattern != before;
        });
        const unsigned panels = pattern == whole_grid ? everywhere : patterns[pattern];
        Handle blast;
        const auto burst = [&](Kind what, int c, Hazard rule) {
            blast = t.danger(*create(what, t.column(c), t.tile().y, t.tile().depth - 2), rule);
            blast->rate = t.by(std::array{0.7, 0.8, 1.0});
        };
        if (pattern == whole_grid) {
            burst("obj_ultimate_chaos", 1, {.live = {Blast::burns, 9.999}, .guard_first = true});
            sound("snd_comet");
        } else {
            for (int c = 0; c < 3; ++c)
                if (panels & column(c))
                    burst("obj_ultimate_chaos_2", c,
                          {.strikes = column(c), .live = from(Blast::burns), .guard_first = true});
        }
        co_await until(blast, [](Instance& it) { return it.frame >= Blast::burns; });
        sound("snd_explosion_2");
        co_await gone(blast);
        t.new_wave();
    }
}
Script<> seal_of_chaos(Attacker& t) {
    battle.turn.shows_pose = true;
    t.self().pose(t.by(raises), 0, 1);
    co_await seal_skills(t);
}
const Types types{row<Orb>("obj_bullet_saros2"),     row<Wall>("obj_bullet_saros_wall"),
                  row<ChaosOrb>("obj_chaos_orb"),    row<Pulse>("obj_radial_chaos"),
                  row<Pulse>("obj_radial_chaos_2"),  row<Blast>("obj_ultimate_chaos"),
                  row<Blast>("obj_ultimate_chaos_2")};
const Attacks rows{
    {.name = "quantum flurry",
     .power = {100, 125, 250},
     .guard = Guard::off,
     .flows = true,
     .side = sideways,
     .play = quantum},
    {.name = "resonance wave", .power = {125, 150, 300}, .flows = true, .side = sideways, .play = resonance_wave},
    {.name = "ultimate chaos",
     .power = {150, 225, 450},
     .field = Field::grid,
     .floor = {.tile = "obj_poison_tile", .chances = 1},
     .side = sideways,
     .play = ultimate_chaos},
    {.name = "seal of Chaos",
     .guard = Guard::hidden,
     .staged = false,
     .rest = 0,
     .acting_pose = 3,
     .play = seal_of_chaos},
    {.name = "chemical flurry",
     .power = {75, 75, 200},
     .guard = Guard::off,
     .flows = true,
     .side = {"spr_saros_side_idle", "spr_chaos_saros_side_attack", "spr_chaos_saros_side_attack_zx"},
     .play = in_the_box<chemical_flurry>}};
}
