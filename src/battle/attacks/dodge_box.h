#pragma once
#include "battle/attacks/common.h"

// The member is drawn into a box in the middle of the stage and flies there between what comes. However much gets
// through, it costs one hit, and soon after the first one the box closes. An attack is its row and what flies:
//     Script<> quills(Attacker& t) {
//         for (int i = 0; i < 20; ++i) {
//             dodge_box->shoot("obj_feather", {60, rng.real(-36, 36)}, fan(1.5));
//             co_await frames(12);
//         }
//     }
//     {.name = "quills", .power = {15, 60, 180}, .guard = Guard::off, .flows = true, .play = in_the_box<quills>}
// When that is over, what still flies goes. A bullet of its own: struct Quill : Bullet, with its step().
struct Bullet;
struct Orb;
struct DodgeBox : Instance {
    static constexpr double half = 42, room = half - 6;  // of its frame, and how far from the centre the member flies
    Vec centre;
    int hits = 0, unhurt = 0, shielding = 0;  // unhurt: frames in which nothing counts, shielding as on stage
    bool open = false, shows_keys = true;     // until it opens
    bool decided = false;                     // the hit is certain: the rest would cost nothing more

    // From a place in the box, counted from its centre; `half` is its right edge.
    Bullet& shoot(Kind what, Vec from, Vec speed) const;
    Orb& grow(Kind what, Vec from, double speed) const;  // there, then it flies left
    void meets(Bullet& it);
    void step() override;
    void draw(Painter& paint) const override;
};
constexpr The<DodgeBox> dodge_box = "obj_dodge_box";

struct Bullet : Instance {
    Sprite bursts = "explosion_18", breaks = "explosion_05";  // when it hits, on the shield
    bool harmless = false, lasts = false;                     // lasts: hits again and again to its own end
    double spin = 0;                                          // degrees a frame
    void step() override;
    void draw(Painter& paint) const override;  // faint until it is in the box, and only there
};
struct Orb : Bullet {  // see DodgeBox::grow
    double speed = 1;
    void start() override { xscale = yscale = 0; }
    void step() override;
};
Vec fan(double speed);  // leftwards, one of seven ways

using Barrage = Script<> (*)(Attacker&);
Script<> play_in_the_box(Attacker& t, Barrage what);
template <Barrage what>
Script<> in_the_box(Attacker& t) {
    return play_in_the_box(t, what);
}
