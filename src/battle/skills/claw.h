#pragma once
#include "battle/skills/moves.h"

// A claw on a line: it swings until A catches the enemy with it, then feeds her.
class ClawLine {
  public:
    ClawLine(Ally& ally, Kind claw, Kind line);
    Script<> swing();               // until it has him
    Handle drop(int number) const;  // one after another they run back; wait until each is gone
    void feed(double hp) const;     // she gets so much, and the claw says so
    const Instance& claw() const { return *claw_.operator->(); }

  private:
    Ally& ally_;
    Vec hand_;
    Prop line_, claw_;
};
