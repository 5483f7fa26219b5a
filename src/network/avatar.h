#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Viriv in a network: the one who moves, and her picture, which also shoots.
struct Avatar : Instance {
    enum Facing { down, down_left, left, up_left, up, up_right, right, down_right };  // its pictures
    double pace = 1;  // the mouse wheel changes it while the pointer is on her

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
};
inline constexpr The<Avatar> avatar = "obj_network_viriv";

struct Diver : Instance {
    bool here = false;  // the beam has set her down
    bool hurt = false;  // blinks, and nothing can hurt her
    bool gone = false;  // up the last beam
    int shots = 0;      // in flight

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

void dive_in();  // the room of a network begins
bool intro_over();

// Down or up the light: she is there, or gone, once it has grown.
Handle beam(Kind kind, Sprite look);
bool grown(Handle beam, double picture);
