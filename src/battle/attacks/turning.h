#pragma once
#include "battle/attacks/common.h"

// For attacks in which the party member steps forward and 20 things fly at the member from the left and the right. The
// member repels those in front, but is hit by those from behind, so the player must turn the member in time. Such an
// attack needs a function that creates one thing, and a row in a table of type Attacks:
//     void spark(Attacker& t, int number, int side) {
//         come(t, "obj_ki", {160, -16}, side, {t.by(std::array{4, 5, 6}), 0});
//     }
//     {.name = "sparks", .power = {30, 160, 210}, .guard = Guard::down, .staged = false, .play = turn_to<spark>}
struct Comer : Instance {
    SoundName turned = "snd_clink";  // played when the party member repels the thing
    double pitch = 1;
    bool hard = false;  // the thing also breaks when it reaches a fallen party member
    void step() override;
};
// Creates a thing that flies towards the party member. It starts `from` px beside and below the member; `side` is 1 for
// the right, -1 for the left.
Comer& come(Attacker& t, Kind what, Vec from, int side, Vec speed);

using Launch = void (*)(Attacker&, int number, int side);
Script<> play_turning(Attacker& t, Launch next);
template <Launch next>
Script<> turn_to(Attacker& t) {
    return play_turning(t, next);
}
