#pragma once
#include <array>

#include "runtime/instance.h"
#include "runtime/maths.h"

struct Footprint {
    double x = 0, y = 0;
    Sprite sprite;
};

// Zorar on the overworld: one persistent instance, walking or flying in her suit.
struct Heroine : Instance {
    static constexpr double walking = 1.75, flying = 4;

    double max_speed = walking;
    Vec velocity;           // the suit's drift
    double heading = -1;    // where she moves, in degrees; -1: nowhere
    std::array<Footprint, 40> trail{};  // her past moving frames, the newest first; the followers walk along it

    void start() override;
    void step() override;
    void stop();            // stands still, on the first picture
    void gather_trail();    // the whole trail is where she stands

  private:
    void walk(Vec wish);
    void fly(Vec wish);
    void record();
};
extern const The<Heroine> heroine;

// The way that keys, d-pad or stick ask for; its length is at most 1.
Vec wished_way();
// The picture that shows her facing a direction, in what she wears now.
Sprite facing(double direction);
