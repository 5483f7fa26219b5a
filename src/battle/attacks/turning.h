#pragma once
#include "battle/attacks/common.h"

// The member steps out of line, and twenty things come from left and right. Whoever faces them turns them away; what
// meets his back strikes. An attack is its row and what comes:
//     void spark(Attacker& t, int number, int side) {
//         come(t, "obj_ki", {160, -16}, side, {t.by(std::array{4, 5, 6}), 0});
//     }
//     {.name = "sparks", .power = {30, 160, 210}, .guard = Guard::down, .staged = false, .play = turn_to<spark>}
struct Comer : Instance {
    SoundName turned = "snd_clink";
    double pitch = 1;
    bool hard = false;  // it breaks on whoever lies there
    void step() override;
};
// From so far to the side (1 right, -1 left) and so much below him, towards him.
Comer& come(Attacker& t, Kind what, Vec from, int side, Vec speed);

using Launch = void (*)(Attacker&, int number, int side);
Script<> play_turning(Attacker& t, Launch next);
template <Launch next>
Script<> turn_to(Attacker& t) {
    return play_turning(t, next);
}
