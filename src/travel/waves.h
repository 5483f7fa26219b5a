#pragma once
#include "travel/vehicle.h"

// A ride on a floating ring: the player steers the heroine between rocks that the sea carries past, as long as her HP
// last.
struct Floatie : Vehicle {
    static constexpr double low = 24;  // px; below this height the ring touches things on the water
    bool riding = false;               // the player steers, and the ring can be hit and collect things
    int score = 0;
    double drift = 0;  // px a frame by which things on the water now drift faster than at the start
    double height = 0, braking = 0;
    bool jumping = false, falling = false;
    bool beat_the_best = false;  // whether this ride has beaten the best score

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    void draw_screen(Painter& paint) const override;

    void hit();
    void collect(int points);
    bool run();  // called in every frame; true when the last HP is lost and the ring is back on the water
    bool gone();

  private:
    void steer();
    void jump();
    int since_rocks_ = 0, since_drift_ = 0, pause_ = 100;
};
extern const The<Floatie> floatie;

void send_cakes();  // creates a group of cakes beyond the left edge of the view
void send_rocks();
