#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"

namespace {
constexpr double edge = DodgeBox::half + 8;
void lift_seals() {
    for (OfFight& one : battle.fight.of) one.sealed = {-1, -1, -1};
}

// Orbs grow at the box's edge, two or three at a time, and leave a way between them.
Script<> quantum_flurry(Attacker& t) {
    co_await frames(20);
    for (int i = 0; i < t.by(std::array{9, 11, 13}); ++i) {
        const int free_row = rng.whole(0, 3);
        for (int r = 0; r < 4; ++r)
            if (r != free_row) dodge_box->grow("obj_bullet_saros2", {edge, -30.0 + 20 * r}, 1.5 * t.by(std::array{1.0, 1.2, 1.4}));
        co_await frames(t.by(std::array{50, 44, 38}));
    }
    co_await frames(90);
}

// A wall fades in at one side of the box and sweeps across it.
struct Wall : Bullet {
    enum Way { up, down, left, right } way = up;
    double gone = 0;
    Wall() { harmless = lasts = true, alpha = 0; }
    void start() override {
        way = rng.one_of({up, down, left, right});
        const double half = rng.one_of({-21, 21});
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
            if (alpha == 1) harmless = false, sound("snd_splash");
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
    lift_seals();
    co_await frames(20);
    for (int i = 1; i <= t.by(std::array{14, 14, 18}); ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        dodge_box->grow("obj_bullet_saros2", {edge, height}, t.by(std::array{1.2, 1.8, 1.8}));
        if (i % 3 == 1) create("obj_bullet_saros_wall", 0, 0, dodge_box->depth - 1);
        co_await frames(t.by(std::array{40, 34, 30}));
    }
    co_await frames(120);
}
Script<> quantum(Attacker& t) {
    lift_seals();
    co_await play_in_the_box(t, quantum_flurry);
}
const Types types{row<Orb>("obj_bullet_saros2"), row<Wall>("obj_bullet_saros_wall")};
const Attacks rows{
    {.name = "quantum flurry", .power = {100, 125, 250}, .guard = Guard::off, .flows = true, .play = quantum},
    {.name = "chemical flurry",
     .power = {75, 75, 200},
     .guard = Guard::off,
     .flows = true,
     .play = in_the_box<chemical_flurry>}};
}
