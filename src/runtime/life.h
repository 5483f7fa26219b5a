#pragma once
#include "runtime/acting.h"

struct Instance;

// Chooses the picture in which a person is painted, frame by frame: steps that fit the way, a blink, a glance at the
// heroine who passes by or at who speaks, a head that turns before the body, the gestures of a talk (acting.h). It is
// one of the pictures that follow the frames (gait.h). Only painting asks for it.
class Life {
  public:
    void follow(const Instance& it, const Instance* passer, const Spoken& said);
    int picture() const { return picture_; }  // the first one after the frames is 0; -1: the frame itself
    bool moved_lately() const;
    const Acting& acting() const { return acting_; }

  private:
    void go(double covered, double stride, bool animated);
    int turn(int frame);
    void rest(bool wish);
    int look(const Instance& it, const Instance* passer, double near);
    double way_ = 0, speed_ = 0;  // how much of two steps is done, from 0 to 1; px per frame
    int picture_ = -1;
    int body_ = -1;            // the frame that shows where the body looks; -1: not known yet
    int head_ = 0, wish_ = 0;  // gait::Head: how the head is turned, and how it will be if the wish lasts
    // For how many frames the person has not walked, has moved without an animation, has had this wish, has turned.
    int still_ = 1000, carried_ = 0, wished_ = 0, turning_ = 0;
    int rests_ = 2, rested_ = 0;  // how far his own stance has come, from 0 to 2, and for how many frames
    bool runs_ = false, walked_ = false;
    Acting acting_;
};

int finer_picture(const Instance& it);  // Life::picture() of somebody in the room
const Acting& acting(const Instance& it);
int own_number(const Instance& it);  // so that not all people blink and breathe at once
