#pragma once
#include "battle/skills/moves.h"

// A claw on a line. It runs out and back until the player presses A while it is above the enemy. Then it drains the
// enemy and gives the heroine HP.
class ClawLine {
  public:
    ClawLine(Ally& ally, Kind claw, Kind line);
    Script<> swing();  // ends when the claw has caught the enemy
    // Shows drained HP on the line. number: 0 at the claw, 3 next to the heroine.
    Handle show_drain(int number) const;
    void feed(double hp) const;  // gives the heroine HP and shows the number
    const Instance& claw() const { return *claw_.operator->(); }

  private:
    Ally& ally_;
    Vec hand_;
    Prop line_, claw_;
};
