#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> side{"spr_vavor_side_idle", "spr_vavor_side_idle", "spr_vavor_side_idle_zx"},
    exits{"spr_vavor_speedlines_exit", "spr_vavor_speedlines_exit", "spr_vavor_speedlines_exit_zx"},
    blows{"spr_vavor_bullet_punch", "spr_vavor_bullet_punch", "spr_vavor_bullet_punch_zx"},
    fists{"spr_bullet_punch", "spr_bullet_punch", "spr_bullet_punch_zx"};

struct Puncher : Instance {  // stands still for `wait` frames before it punches
    int wait = 0;
    void step() override { rate = wait-- > 0 ? 0 : 1; }
    void animation_end() override { destroy(*this); }
};
// Punches on the lane where the party member stands now. The member has time to leave the lane.
void punch(Attacker& t, int rhythm) {
    constexpr int blow = 17, rest = 10;
    Puncher& it = create_as<Puncher>("obj_vavor_bullet_punch", t.target().x, t.target().y, t.target().depth - 3);
    it.pose(t.by(blows));
    it.wait = rhythm - blow - rest;
    t.danger(it, {.strikes = row(t.target_lane()), .live = {5, 6}});
    sound("snd_footstep");
}

void explode(Attacker& t, Instance& fist, Met whom) {
    if (whom == Met::member) shake();
    sound("snd_explosion_2");
    effect("explosion_15", t.target().x + (whom == Met::shield ? 17 : 0), t.target().y - 12,
           {.depth = depths::over_effects});
    destroy(fist);
}
// Giant fists fly at the party member, one after the other. Each fills two lanes. `first`: the upper lane of the first
// fist.
Script<> giant_fists(Attacker& t, int first) {
    const int count = t.tier == tiers::zx && first == 1 ? 3 + rng.one_of({0, 1, 1}) : t.tier + 1;
    std::array<Handle, 4> flying;
    for (int i = 0; i < count; ++i) {
        const int top = (first + i) % 2;
        const Handle fist =
            t.flyer("obj_giant_fist", t.tile().x + 240 + 196 * i, t.lane(top),
                    {.strikes = row(top) | row(top + 1), .touch = true, .meets = explode}, -t.by(std::array{6, 7, 8}));
        fist->pose(t.by(fists), 0, 1);
        fist->depth = -t.lane(top + 1);
        flying[static_cast<std::size_t>(i)] = fist;
    }
    sound("snd_flyby");
    co_await until([&] {
        for (const Handle fist : flying)
            if (fist && fist->x <= t.target().x - 240) destroy(fist);
        return std::ranges::none_of(flying, [](Handle fist) { return bool(fist); });
    });
}

Script<> bullet_punch(Attacker& t) {
    Enemy& vavor = t.self();
    const int rhythm = t.by(std::array{46, 42, 38});
    Clock clock;
    co_await clock.at(10);
    {
        const Hidden away(vavor);
        effect(t.by(exits), vavor.x, vavor.y, {.depth = t.target().depth - 3});
        sound("snd_splash");
        sound("snd_footstep");
        for (int blow = 0; blow < 6; ++blow) {
            co_await clock.at(20 + blow * rhythm);
            if (blow > 0) t.release();
            punch(t, rhythm);
        }
        co_await clock.at(20 + 6 * rhythm);
    }
    sound("snd_footstep");
    t.release();
    co_await windup(clock, 20 + 7 * rhythm);
    const int first = rng.one_of({0, 1});  // the upper one of the two lanes that the first giant fist fills
    Handle blinks;
    for (const int r : {first, first + 1})
        blinks = sign(t, create("obj_panel_blink", t.tile().x, t.lane(r), 10), row(r));
    co_await gone(blinks);
    co_await giant_fists(t, first);
    co_await frames(45);
}

// A drone hangs in the air, dashes up to the party member and blows itself up.
struct Drone : Bullet {
    int frames = 0;
    double dash = 2;
    Drone() { bursts = breaks = "smoke_02"; }
    void start() override {
        rate = 0;
        dash = 2 + 2 * static_cast<double>(tier_now()) + 0.5 * rng.whole(0, 4);
        sound_unless_playing("snd_drone");
        effect("drone_smoke", x, y, {.depth = depth - 1});
    }
    void step() override {
        if (++frames > 45 && rate == 0) {
            if (x <= dodge_box->x)
                rate = 1;
            else
                x -= dash;
        }
        Bullet::step();
    }
    void animation_end() override {
        effect("smoke_02", x, y, {.depth = depths::over_effects});
        sound("snd_hit");
        destroy(*this);
    }
};
Script<> drone_flurry(Attacker& t) {
    co_await windup(20);
    for (int i = 0; i < t.by(std::array{12, 16, 20}); ++i) {
        const double height = i % 2 ? rng.real(-DodgeBox::room, DodgeBox::room) : dodge_box->y - dodge_box->centre.y;
        dodge_box->shoot("obj_drone_flurry", {DodgeBox::half + 14, height}, {0, 0});
        co_await frames(t.by(std::array{34, 28, 24}));
    }
    co_await frames(100);
}
const Types types{row<Once>("obj_panel_blink"), row<Puncher>("obj_vavor_bullet_punch"), row<Drone>("obj_drone_flurry")};
const Attacks rows{
    {.name = "drone flurry",
     .power = {75, 150, 225},
     .guard = Guard::off,
     .flows = true,
     .side = side,
     .play = in_the_box<drone_flurry>},
    {.name = "bullet punch", .power = {80, 160, 240}, .field = Field::lanes, .side = side, .play = bullet_punch}};
}
