#pragma once
#include <array>
#include <cstdint>

#include "battle/engine/effort.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// Selects the sparks that a hit shows. `other` shows only small ones, because most skills have an effect of their own,
// and so has the blow of an enemy.
enum class Weapon { other, saber, blade, great_sword, of_an_enemy };

// The HP that the HUD shows. After a loss, `shown` runs down to the real HP, `now`, by `pace` HP a frame.
struct ShownHp {
    double now = 0, shown = 0, pace = 0;
    double due = 0;  // damage that the hits so far have shown, and that is still to be subtracted

    void follow(double hp);
    // A hit shows this sum of damage. Returns how much of it is new; all of it, if a last hit shows the same sum again.
    double strike(double sum);
    bool falls() const { return shown > now; }
};

// How a fighter is drawn while he strikes or is struck. It changes only the picture, never the rules of the fight.
// Who strikes stands still for a moment. Who is struck is thrown back, see Recoil, and sways until he is at rest.
struct Bearing {
    // Frames after the hit: until `holds` the one who strikes stands still, at `home` he is back at his place, at
    // `settled` both are at rest. A hard blow holds him a little longer.
    static constexpr int holds = 4, home = 10, settled = 150;
    int frames = settled;  // frames since the hit
    double thrown = 0;     // a struck fighter is thrown to the left: -1, to the right: 1; 0: he is the one who hits
    Weapon weapon = Weapon::other;
    double weight = 0;               // of the blow, see weight_of()
    bool quick = false;              // so soon after another great one that a second flash would flicker
    gait::Fire fire = gait::orange;  // the colour of its sparks
    Recoil recoil;
    double dark = 0;  // how much darker the fighter is drawn because he waits while an enemy acts, 0 to 1
    // `size` and `room` must be set anew in each frame, else they return to normal.
    double size = 1;  // factor on the size of the fighter's picture
    Vec room;         // px by which the fighter and his panel are drawn aside to make room for another fighter
    // px that the picture still has to go after a script has put the fighter somewhere else at once. It halves in each
    // frame, so the fighter is seen to dash there.
    Vec way;
    ShownHp hp;
    Effort effort;                        // only enemies throw
    std::array<std::uint64_t, 3> reds{};  // the frames in which he has last turned deep red, the oldest one first
    int pale = 0;                         // frames for which he stays pale red after quick blows
    double stood = 0;                     // x of an enemy in the last frame

    void give(const Instance& seen);
    // `loss`: the HP that the blow costs; `share`: how much of all his HP that is, 0 to 1.
    void take(const Instance& from, const Instance& it, double loss = 0, double share = 0.25,
              Weapon with = Weapon::other);
    void advance(double hp_now, bool waits);
    bool thrown_now() const { return thrown != 0 && frames < home; }
    // Factor on the size of what the blow lets burst. For a member of the party it is the share of the HP that counts.
    double burst() const { return 0.65 + 0.8 * (weapon == Weapon::of_an_enemy ? recoil.force : weight); }

    Vec aside() const { return aside_; }
    double back() const;              // px from the fighter's place by which he is thrown back in this frame
    double lean() const;              // degrees by which the fighter is tilted in this frame
    void bend(Instance& seen) const;  // moves, tilts, scales and darkens `seen`, a copy of the fighter to be drawn
    // Which of the pictures after the frames of `look` is seen, see Look::finer. An enemy's face shows pain and effort.
    int face(const Instance& seen, Sprite look) const;
    void draw(Painter& paint, Instance seen) const;  // bends the copy `seen` and draws it
    void draw_over(Painter& paint, Vec head) const;  // draws sparks and smoke over the fighter
    void shine(GlowMap& glow, Vec head) const;       // the sparks throw light

  private:
    Vec aside_;
    double size_ = 1;
    // Sprite, frame, speed of the animation and place of the fighter at the moment when he hit somebody. hidden_: an
    // effect was shown in his place.
    Sprite look_;
    double picture_ = 0, pace_ = 0;
    Vec at_;
    bool hidden_ = false;

    void hold(Instance& seen) const;
    void finish(Instance& seen) const;
    struct Spark {
        Sprite look;
        double size, ray;  // size: scale of the spark; ray: scale of the cross of light over it, 0: no cross
        double force = 1;  // factor on the distance by which the struck fighter is thrown back
        int picture = 0;   // of `look`, in this frame; from its last one on, nothing is seen
        bool seen() const { return picture < info(look).frames; }
    };
    Spark spark() const;
    double greatness() const;
    void draw_spark(Painter& paint, Vec touch) const;
    Vec touch(Vec head) const { return {head.x - 8 * thrown, head.y + 28}; }  // where the sparks are
};
