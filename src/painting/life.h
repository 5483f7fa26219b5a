#pragma once
#include <optional>

#include "painting/acting.h"
#include "runtime/instance.h"

struct SpriteInfo;

// Two people who touch each other are painted as one picture, until the game gives one of them another one.
struct Touch {
    Handle other;
    Sprite own, others;  // how the game shows both
    Sprite as_one;       // none: the picture that shows both belongs to the other
    double share = 0;    // how much of it one sees, from 0 to 1
};

// Chooses the picture in which a person is painted, frame by frame: steps that fit the way, a blink, a glance at the
// heroine who passes by or at who speaks, a head that turns before the body, the gestures of a talk (acting.h). It is
// one of the pictures that follow the frames (gait.h). Only painting asks for it.
class Life {
  public:
    void follow(const Instance& it, const Instance* passer, const Spoken& said);
    int picture() const { return picture_; }  // the first one after the frames is 0; -1: the frame itself
    // The picture() is one of this sprite: in a long talk people are seen from another side than the game's `own`.
    Sprite sprite(Sprite own) const { return seen_ && own == own_ ? seen_ : own; }
    bool moved_lately() const;
    void looks_away(const Instance& it);
    void touches(const Touch& how) { touch_ = how; }
    const Touch& touch() const { return touch_; }
    bool in_arms() const;  // somebody who floats is in another's arms, and has no shadow of her own
    const Acting& acting() const { return acting_; }

  private:
    void go(double covered, double stride, bool animated);
    int turn_body(const Instance& it, const SpriteInfo& about, const Spoken& said);
    int turn(int to, int late);
    int listens_to(const Instance& it, const Spoken& said) const;
    bool shifts(const Instance& it) const;
    void rest(bool wish);
    std::optional<Vec> looks_at(const Instance& it, const Instance* passer, const Spoken& said) const;
    int look(const Instance& it, const Instance* passer, const Spoken& said);
    int work(const Instance& it, const SpriteInfo& about, const Instance* passer, const Spoken& said);
    int picture_ = -1;
    // Steps.
    double way_ = 0, speed_ = 0;      // how much of two steps is done, from 0 to 1; px per frame
    int still_ = 1000, carried_ = 0;  // for how many frames he has not walked, and moved without an animation
    bool runs_ = false, walked_ = false;
    // The body: each number is a side (sides.h) to which it looks; -1: none.
    Sprite own_, seen_;             // the game's sprite, and the one that is seen in its place; none: the same
    int own_side_ = -1;             // that of the game's sprite
    int body_ = -1;                 // where it looks now
    int told_ = -1, heeds_ = 1000;  // what the game says, and for how many frames it has said so
    int listens_ = -1;              // to somebody who speaks
    int away_ = -1;                 // from everybody who speaks, see looks_away()
    int turning_ = 0;               // for how many frames it has turned
    // The head (gait::Head): how it is turned, how it will be if the wish lasts, and for how many frames it has.
    int head_ = 0, wish_ = 0, wished_ = 0;
    // Stance and work.
    int rests_ = 2, rested_ = 0;        // how far his own stance has come, from 0 to 2, and for how many frames
    int undisturbed_ = 0, stroke_ = 0;  // for how many frames nobody has kept him from work; gait::Shown::stroke
    Touch touch_;
    Acting acting_;
};

const Life& life(const Instance& it);  // of somebody in the room
void people_live();                    // all of them, in each frame
void touches(const Instance& it, const Touch& how);
void looks_away(const Instance& it);  // until the game turns `it` to another side, it looks at nobody who speaks
// The picture after the frames that shows a person, or a thing that has siblings; below 0: the frame itself.
int finer_picture(const Instance& it);
inline const Acting& acting(const Instance& it) { return life(it).acting(); }
