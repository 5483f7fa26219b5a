#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// The spark where a weapon touches. Most skills bring an effect of their own, and few bits fly.
enum class Weapon { other, saber, blade, great_sword };

struct ShownHp {  // what the HUD says: a loss runs down
    double now = 0, shown = 0, pace = 0;

    void follow(double hp);
    bool falls() const { return shown > now; }
};

// How one sees that a fighter gives a blow or takes one. It is only painted: nothing in the fight asks for it.
// A blow has three beats: it holds, it throws back, it settles.
struct Bearing {
    static constexpr int holds = 4, home = 10, settled = 150;
    int frames = settled;  // since the blow landed
    double thrown = 0;     // by the blow he took, to the left: -1, to the right: 1; 0: he gave it
    Weapon weapon = Weapon::other;
    double dark = 0;  // 1: he waits while an enemy acts
    double size = 1;  // as long as one asks for it
    Vec room;         // that he makes for somebody: he stands so far aside, panel and all, as long as one asks for it
    ShownHp hp;

    void give(const Instance& seen);
    void take(const Instance& from, const Instance& it, Weapon with = Weapon::other);
    void advance(double hp_now, bool waits);
    bool thrown_now() const { return thrown != 0 && frames < home; }

    Vec aside() const { return aside_; }
    double back() const;                             // how far he is thrown, in pixels
    double lean() const;                             // an angle
    void bend(Instance& seen) const;                 // a copy of him, to be painted
    void draw(Painter& paint, Instance seen) const;  // that, at once
    void draw_over(Painter& paint, Vec head) const;  // sparks and smoke

  private:
    Vec aside_;
    double size_ = 1;
    Sprite look_;  // as he stood when he gave it
    double picture_ = 0;
    Vec at_;

    void hold(Instance& seen) const;
    void draw_spark(Painter& paint, Vec touch) const;
};
