#pragma once
#include "battle/engine/ally.h"

enum class Aim {
    none,    // no target
    chosen,  // the player picks an enemy, the party member acts from the home place
    staged,  // the player picks an enemy, then party member and enemy step to the middle
};
// How a party member and the chosen enemy step to the middle of the view.
struct Staging {
    Sprite pose = {};          // sprite of the party member on the way to the middle; none: unchanged
    bool still = false;        // `pose` stays at its first frame
    double column = 320 / 4.;  // where the party member stands, px from the left edge of the view
    bool turns = true;         // the enemy turns towards the party member
};
// The party member and the chosen enemy step to the middle of the view, face to face, and later back.
class Meeting {
  public:
    Meeting(Ally& ally, const Staging& stage) : ally_(ally), stage_(stage) {}
    Script<> forward();  // ends one frame after both have arrived
    Script<> back();

  private:
    bool gather();
    Ally& ally_;
    Staging stage_;
};
