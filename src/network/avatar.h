#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// In a network Viriv consists of two instances: the invisible Avatar moves, the Diver draws her there and shoots.
struct Avatar : Instance {
    // The animation frames of Avatar, in this order.
    enum Facing { down, down_left, left, up_left, up, up_right, right, down_right };
    double pace = 1;  // multiplies Viriv's speed; the mouse wheel changes it while the pointer is on her

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
};
inline constexpr The<Avatar> avatar = "obj_network_viriv";

struct Diver : Instance {
    bool here = false;  // the beam of light has set Viriv down
    bool hurt = false;  // for 60 frames after a hit Viriv blinks and cannot be hurt
    bool gone = false;  // the beam of light has taken Viriv away at the end of the dive
    int shots = 0;      // how many of Viriv's shots are in flight

    void step() override;
    void draw(Painter&) const override;

  private:
    void blink();
    void arrive();
    void shoot();
    bool beamed_ = false, landed_ = false;
    int blinked_ = 0, frames_ = 0;
};
extern const The<Diver> viriv;

void dive_in();  // begins a dive; called when the room of a network begins
bool intro_over();

// Creates the beam of light that sets Viriv down or takes her away.
Handle beam(Kind kind, Sprite look);
bool grown(Handle beam, double frame);  // true once the beam's animation is past this frame or has ended
