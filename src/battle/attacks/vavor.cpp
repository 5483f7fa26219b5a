#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> side{"spr_vavor_side_idle", "spr_vavor_side_idle", "spr_vavor_side_idle_zx"},
    exits{"spr_vavor_speedlines_exit", "spr_vavor_speedlines_exit", "spr_vavor_speedlines_exit_zx"},
    blows{"spr_vavor_bullet_punch", "spr_vavor_bullet_punch", "spr_vavor_bullet_punch_zx"},
    fists{"spr_bullet_punch", "spr_bullet_punch", "spr_bullet_punch_zx"};

struct Puncher : Instance {  // winds up first
    int wait = 0;
    void step() override { rate = wait-- > 0 ? 0 : 1; }
    void animation_end() override { destroy(*this); }
};
// Beside the member, on the lane where he stands; there is time to leave it.
void punch(Attacker& t, int rhythm) {
    const int lane = t.aimed();
    constexpr int blow = 17, rest = 10;
    Puncher& it = create_as<Puncher>("obj_vavor_bullet_punch", t.tile().x + 24, t.lane(lane), t.target().depth - 3);
    it.pose(t.by(blows));
    it.wait = rhythm - blow - rest;
    t.danger(it, {.strikes = row(lane), .live = {5, 6}});
    t.warn(row(lane));
    sound("snd_footstep");
}

void explode(Attacker& t, Instance& fist, Met whom) {
    if (whom == Met::member) shake();
    sound("snd_explosion_2");
    effect("explosion_15", t.target().x + (whom == Met::shield ? 17 : 0), t.target().y - 12, {.depth = -9888});
    destroy(fist);
}
// Each fills two lanes and flies until it meets the member or has passed him.
Script<> giant_fists(Attacker& t, int first) {
    const int count = t.tier == 2 && first == 1 ? 3 + rng.one_of({0, 1, 1}) : t.tier + 1;
    std::array<Handle, 4> flying;
    std::array<unsigned, 4> lanes{};
    for (int i = 0; i < count; ++i) {
        const int top = (first + i) % 2;
        const auto n = static_cast<std::size_t>(i);
        lanes[n] = row(top) | row(top + 1);
        flying[n] = t.flyer("obj_giant_fist", t.tile().x + 240 + 196 * i, t.lane(top) + lane_height / 2,
                            {.strikes = lanes[n], .touch = true, .meets = explode}, -t.by(std::array{6, 7, 8}));
        flying[n]->pose(t.by(fists), 0, 1);
        flying[n]->xscale = -1;
        flying[n]->depth = -t.lane(top + 1);
    }
    sound("snd_flyby");
    co_await until([&] {
        unsigned next_lanes = nowhere;
        bool any = false;
        for (std::size_t i = 0; i < flying.size(); ++i) {
            const Instance* fist = flying[i].get();
            if (fist && fist->x <= t.target().x - 240) destroy(flying[i]);
            if (!flying[i]) continue;
            if (next_lanes == nowhere && fist->x > t.target().x) next_lanes = lanes[i];
            any = true;
        }
        t.warn(next_lanes);
        return !any;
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
            if (blow > 0) {
                t.calm();
                t.release();
            }
            punch(t, rhythm);
        }
        co_await clock.at(20 + 6 * rhythm);
    }
    sound("snd_footstep");
    t.calm();
    t.release();
    t.warn(nowhere);
    co_await clock.at(20 + 7 * rhythm);
    const int first = rng.one_of({0, 1});  // the upper of its two lanes
    t.warn(row(first) | row(first + 1));
    co_await frames(notice(t));
    co_await giant_fists(t, first);
    co_await frames(45);
}

// A drone hangs in the air, dashes up to the member and blows itself up.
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
        effect("smoke_02", x, y, {.depth = -9888});
        sound("snd_hit");
        destroy(*this);
    }
};
Script<> drone_flurry(Attacker& t) {
    co_await frames(20);
    for (int i = 0; i < t.by(std::array{12, 16, 20}); ++i) {
        const double height = i % 2 ? rng.real(-DodgeBox::room, DodgeBox::room) : dodge_box->y - dodge_box->centre.y;
        dodge_box->shoot("obj_drone_flurry", {DodgeBox::half + 14, height}, {0, 0});
        co_await frames(t.by(std::array{34, 28, 24}));
    }
    co_await frames(100);
}
const Types types{row<Puncher>("obj_vavor_bullet_punch"), row<Drone>("obj_drone_flurry")};
const Attacks rows{
    {.name = "drone flurry",
     .power = {75, 150, 225},
     .guard = Guard::off,
     .flows = true,
     .side = side,
     .play = in_the_box<drone_flurry>},
    {.name = "bullet punch", .power = {80, 160, 240}, .field = Field::lanes, .side = side, .play = bullet_punch}};
}
