#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Rozir's holo stars fly horizontally through the dodge box. Every other star starts at the party member's height.
Script<> holo_flurry(Attacker& t) {
    static constexpr Tiers<Sprite> stars = "spr_holostar";
    co_await windup(20);
    for (int i = 0; i < t.by(std::array{16, 20, 24}); ++i) {
        const double aimed = dodge_box->y - dodge_box->centre.y;
        const double height = i % 2 ? rng.real(-DodgeBox::room, DodgeBox::room) : aimed;
        Bullet& star = dodge_box->shoot("obj_bullet_guardia_2", {DodgeBox::half + 24, height},
                                        {-t.by(std::array{2.0, 2.4, 2.8}), 0});
        star.sprite = t.by(stars);
        star.xscale = star.yscale = 0.5;
        co_await frames(t.by(std::array{24, 20, 17}));
    }
    co_await frames(60);
}

// The orders in which buzzsaw() strikes the rows of the grid, and star_beam() its columns. One is chosen at random.
constexpr std::array<std::array<int, 5>, 3> orders{{{0, 2, 1, 2, 0}, {2, 1, 0, 2, 1}, {1, 0, 2, 0, 1}}};
constexpr std::array beats{60, 50, 40};  // frames between two strikes, by tier
constexpr Tiers<Sprite> swings{"spr_rozir_attack", "spr_rozir_attack", "spr_rozir_attack_zx"};

// A saw that spins up on the right of the grid, flies past the party member and back, and disappears when its animation
// ends.
struct Saw : Instance {
    enum Phase { waits, leaves, returns, rests } phase = waits;
    double speed = 6;
    bool spun = false;
    void start() override {
        speed = 6 + static_cast<double>(tier_now());
        sound("snd_notice");
    }
    void animation_end() override {
        if (sprite != "spr_holostar_buzzsaw") return pose("spr_holostar_buzzsaw", 0, 1);
        spun = true;
    }
    void step() override {
        if (battle.enemy() < 0) return destroy(*this);
        const double left = battle.victim().tile->x - column_width, right = start_x;
        if (phase == waits && sprite == "spr_holostar_buzzsaw" && frame >= 3)
            fly(leaves, -speed);
        else if (phase == leaves && x <= left)
            fly(returns, speed);
        else if (phase == returns && x >= right) {
            phase = rests;
            hspeed = 0;
            for (Hazard& one : battle.turn.hazards)
                if (one.it == Handle(*this)) one.strikes = nowhere;
        }
        if (phase == rests && spun) destroy(*this);
    }
    void fly(Phase next, double way) {
        phase = next;
        hspeed = way;
        sound("snd_heavy_splash");
    }
};
Script<> buzzsaw(Attacker& t) {
    t.self().pose(t.by(swings), 0, 1);
    const auto& order = rng.one_of(orders);
    Clock clock;
    for (int wave = 1; wave <= 5; ++wave) {
        co_await windup(clock, wave * t.by(beats));
        t.new_wave();
        const int r = order[wave - 1];
        Instance& saw = *create("obj_buzzsaw", t.tile().x + 3 * column_width, t.lane(r), -t.lane(r));
        t.danger(saw, {.strikes = row(r), .touch = true, .pays = Hazard::each_hazard, .clash = true, .once = true});
    }
    co_await clock.at(7 * t.by(beats));
    t.new_wave();
    co_await frames(30);
    t.new_wave();
}

// A beam that is a thin, harmless line for `wait` frames and then burns from top to bottom.
struct Beam : Once {
    int wait = 0;
    void step() override {
        constexpr double thin = 1, quick = 2;
        if (wait > 0) {
            --wait;
            frame = std::min(frame, thin);
        }
        rate = wait > 0 ? 1 : quick;
    }
};
Script<> star_beam(Attacker& t) {
    t.self().pose(t.by(swings), 0, 1);
    const auto& order = rng.one_of(orders);
    Clock clock;
    for (int wave = 0; wave <= 5; ++wave) {
        co_await windup(clock, (wave + 1) * t.by(beats));
        t.new_wave();
        const bool wide = wave == 5;
        const int c = wide ? rng.one_of({0, 1}) : order[wave];
        const unsigned panels = wide ? column(c) | column(c + 1) : column(c);
        Beam& beam = create_as<Beam>(wide ? Kind("obj_rozir_starbeam2") : Kind("obj_rozir_starbeam"),
                                     t.column(c) + (wide ? 22 : 0), t.tile().y - 64, -1111);
        beam.wait = notice(t) - 4;
        const Handle burns = t.danger(beam, {.strikes = panels, .live = {3, 11.999}, .once = true});
        co_await until(burns, [&](Instance& it) {
            ++clock.now;  // the script counts the frames itself, because it does not wait with Clock::at() here
            return it.frame >= 3;
        });
        sound("snd_laserbeam");
    }
    co_await clock.at(6 * t.by(beats) + 160);
    t.new_wave();
    co_await frames(30);
    t.new_wave();
}
const Types types{row<Saw>("obj_buzzsaw"), row<Beam>("obj_rozir_starbeam"), row<Beam>("obj_rozir_starbeam2")};
const Attacks rows{
    {.name = "buzzsaw boomerang", .power = {60, 120, 240}, .field = Field::grid, .recovery = 45, .play = buzzsaw},
    {.name = "star beam", .power = {50, 100, 230}, .field = Field::grid, .recovery = 45, .play = star_beam},
    {.name = "holo flurry",
     .power = {40, 90, 220},
     .guard = Guard::off,
     .flows = true,
     .play = in_the_box<holo_flurry>}};
}
