#pragma once
#include "runtime/instance.h"
#include "scenes/sequence.h"

// The heroine on a floating ring, between rocks that the sea carries past, for as long as she can.
struct Floatie : Instance {
    static constexpr double low = 24;  // below this height it touches what lies on the water
    Scene scene;
    bool riding = false;  // steers, is hit, collects
    int hp = 5, score = 0, blink = 0;
    double drift = 0;  // of everything on the water, beyond its first speed
    double height = 0, braking = 0;
    bool jumping = false, falling = false;
    bool beat_the_best = false;  // on this ride

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    void draw_screen(Painter& paint) const override;

    void hit();
    void collect(int points);
    bool run();  // until the last HP is lost, and she has come down
    bool centred();
    bool gone();

  private:
    void steer();
    void jump();
    int since_rocks_ = 0, since_drift_ = 0, pause_ = 100;
    double black_ = 0;
};
extern const The<Floatie> floatie;

void send_cakes();  // from beyond the left edge
void send_rocks();
