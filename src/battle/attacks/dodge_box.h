#pragma once
#include "battle/attacks/common.h"

// For attacks in which the player steers the party member through a box and dodges bullets. The member takes the damage
// of the attack only once, and the box closes soon after the first hit. Such an attack needs a script that shoots the
// bullets, and a row in a table of type Attacks:
//     Script<> quills(Attacker& t) {
//         for (int i = 0; i < 20; ++i) {
//             dodge_box->shoot("obj_feather", {60, rng.real(-36, 36)}, fan(1.5));
//             co_await frames(12);
//         }
//     }
//     {.name = "quills", .power = {15, 60, 180}, .guard = Guard::off, .flows = true, .play = in_the_box<quills>}
// When the script ends, the bullets that still fly are destroyed. For a bullet that moves in a way of its own, derive a
// struct from Bullet with its own step().
struct Bullet;
struct Orb;
struct DodgeBox : Instance {
    static constexpr double half = 42;        // px from the centre to the edge of the box
    static constexpr double room = half - 6;  // px that the party member can fly from the centre
    Vec centre;
    int hits = 0;
    int unhurt = 0;          // frames left in which no hit counts
    int shielding = 0;       // frames since the shield was raised; below 0: frames until it can be raised again
    bool open = false;       // the party member can fly
    bool shows_keys = true;  // the direction keys are shown until the box opens
    bool decided = false;    // a bullet has hit, so the box closes soon: more hits would do no damage

    // Creates a bullet at `from`, counted in px from the centre of the box. `speed` is in px a frame.
    Bullet& shoot(Kind what, Vec from, Vec speed) const;
    Orb& grow(Kind what, Vec from, double speed) const;  // an orb grows at `from`, then flies to the left
    void meets(Bullet& it);
    void step() override;
    void draw(Painter& paint) const override;
};
constexpr The<DodgeBox> dodge_box = "obj_dodge_box";

struct Bullet : Instance {
    Sprite bursts = "explosion_18";  // effect when the bullet hits the party member
    Sprite breaks = "explosion_05";  // effect when it hits the shield
    bool harmless = false;
    bool lasts = false;  // a hit does not destroy the bullet, so it can hit again
    double spin = 0;     // degrees a frame
    void step() override;
    void draw(Painter& paint) const override;  // faint on the way to the box, bright inside it, then invisible
};
struct Orb : Bullet {  // grows where it was created, then flies to the left
    double speed = 1;
    void start() override { xscale = yscale = 0; }
    void step() override;
};
Vec fan(double speed);  // returns a speed to the left, in one of seven random directions

using Barrage = Script<> (*)(Attacker&);
Script<> play_in_the_box(Attacker& t, Barrage what);
template <Barrage what>
Script<> in_the_box(Attacker& t) {
    return play_in_the_box(t, what);
}
