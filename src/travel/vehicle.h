#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"
#include "scenes/sequence.h"

// Carries the heroine through a small game: the player steers it between things that hit it, as long as its HP last.
struct Vehicle : Instance {
    Scene scene;
    int hp = 5;
    int blink = 0;     // frames since the last hit; 0: it can be hit
    double black = 0;  // over the screen at the end, from 0 to 1

    void recover();  // called in every frame
    void lose_hp(Kind flash);
    // Called in every frame until they return true:
    bool glided_to(Vec place);
    bool faded_out();
};
