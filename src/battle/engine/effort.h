#pragma once
#include "core/condition.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// Something that an attacking enemy has made to hurt the party. He holds it back until it flies or strikes.
struct Held {
    Handle it;
    Range live = {};  // the frames of its animation in which it strikes, see Hazard
    Vec at = {};      // its place in the last frame
    int frames = 0;   // since it was made

    bool leaves();      // true in the frame in which it flies off or strikes
    bool over() const;  // it is gone, or has long been a thing of its own
};

// How heavy a blow looks and sounds, from 0, a tap, to 1: by the HP that it costs, and by their share of all he has.
double weight_of(double loss, double share);
SoundName thud(double weight);  // what one hears of such a blow; none: the usual sound

// How the body of a fighter takes a blow. It leans away and flattens at once, then springs back past its resting
// height. This changes only the picture.
struct Recoil {
    double force = 0;  // of the blow: from 0, a tap, to 1, which fells him

    // `since`: frames after the blow.
    double bent(int since) const;  // 1: as far as the blow drives him; 0: at rest; below 0: sprung back past his rest
    double back(int since) const;  // px by which he is thrown back
    double lean(int since) const;  // degrees by which he leans away
    void bend(Instance& seen, int since) const;  // flattens or stretches `seen`, a copy of the fighter to be drawn

  private:
    double lasts() const { return 4 + 8 * force; }  // frames for which he stays bent
};

// How the body of an enemy goes with what he throws. It gathers itself, goes along with the throw, and sways back to
// rest. This changes only the picture, never the rules of the fight.
class Effort {
  public:
    // Call it once a frame. `weight`: see Species. `side`: -1 if he throws to the left, 1 to the right. `moves`: px by
    // which he has moved to the right in this frame.
    void advance(bool gathers, bool throws, double weight, int side, double moves = 0);
    // He flinches, because a blow of this force (see Recoil) has struck somebody beside him.
    void start(double force, int side);
    void bend(Instance& seen) const;    // moves, tilts and stretches `seen`, a copy of the enemy to be drawn
    bool exerts() const { return drawn_ < -0.3 || drawn_ > 0.3; }
    static double lead(double weight);  // frames before the throw in which he gathers himself

  private:
    double drawn_ = 0, speed_ = 0;  // drawn_: from -1, drawn back, to 1, stretched out towards the party
    double weight_ = 1;
    double rushes_ = 0;  // speed to the right in px a frame, smoothed; he leans into his way
    int pushes_ = 0, side_ = -1;  // pushes_: frames for which he still goes along
};
