#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// The spark where a weapon touches. Most skills bring an effect of their own, and few bits fly.
enum class Weapon { other, saber, blade, great_sword };

// How one sees that a fighter gives a blow or takes one, and loses HP. For the eyes only: nothing in the fight asks.
// A blow has three beats: it holds, it throws back, it settles.
struct Bearing {
    static constexpr int holds = 4, home = 10, settled = 150;
    int frames = settled;  // since it landed
    double thrown = 0;     // whoever took it, to the left: -1, to the right: 1; 0: he gave it
    Weapon weapon = Weapon::other;
    double dark = 0;                        // 1: he waits while an enemy acts
    double hp = 0, hp_shown = 0, step = 0;  // the HUD counts down

    void give(const Instance& by);
    void take(const Instance& from, const Instance& it, Weapon with = Weapon::other);
    void advance(double hp_now, bool waits);
    bool loses() const { return hp_shown > hp; }

    double lean() const;                             // an angle
    void bend(Instance& seen) const;                 // a copy of him, to be painted
    void draw_over(Painter& paint, Vec head) const;  // sparks and smoke

  private:
    Sprite look_;  // as he stood when he gave it
    double picture_ = 0;
    Vec at_;
};
