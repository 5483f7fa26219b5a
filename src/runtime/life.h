#pragma once
struct Instance;

// How one of the people is seen, frame by frame: walks as fast as the ground, blinks, looks at who passes by, and turns
// the head before the body. It chooses among the pictures that follow the frames (gait.h). The game knows nothing of
// it.
class Life {
  public:
    void follow(const Instance& it, const Instance* passer);
    int picture() const { return picture_; }  // the first one after the frames is 0; -1: the frame itself
    bool moved_lately() const;

  private:
    void go(double covered, double stride, bool animated);
    int turn(int frame);
    int look(const Instance& it, const Instance* passer);
    double way_ = 0, speed_ = 0;  // the part of two steps, from 0 to 1; px per frame
    int picture_ = -1, body_ = -1, head_ = 0, wish_ = 0;
    int still_ = 1000, carried_ = 0, wished_ = 0, turning_ = 0;  // for so many frames
    bool runs_ = false, walked_ = false;
};

int finer_picture(const Instance& it);  // Life::picture() of somebody in the room
int own_number(const Instance& it);     // so that not all people blink and breathe at once
