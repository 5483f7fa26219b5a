#pragma once
#include "registry.h"

// A pose of the heroine or Dereze in battle, who look to the right. Places are in pixels, x forward, y UP.
struct Stand {
    Point hip;
    double lean;                  // how far the trunk leans forward, in degrees
    Point back_hand, front_hand;  // px from the neck
    Point back_foot, front_foot;  // px from the point on the ground below the figure
    double blade;                 // direction of the weapon in degrees: 0 forward, 90 up
    double wind;                  // hair, scarf and coat: 0 hang down, 1 blow back, -1 rise
    double turn = 0;              // turns the whole body round the hip, in degrees clockwise
    double lift = 0;              // px above the ground
    bool shut = false;            // eyes closed
    bool cries = false;           // mouth open, in pain or in joy
};
Stand mix(const Stand&, const Stand&, double share);

enum class Tool {
    none,
    saber,
    orb,
    gun,
    cannon,
    big_cannon,
    claws,
    boomerang,
    cake,
    star,
    great_sword,
    axe,
    launcher,
    fist,
    moon,
};

struct Fighter {
    bool dereze = false;
    int form = 0;  // 1 and 2: the stronger forms, which float and shine
    bool rear = false;
    double scale = 1;     // 0.9 in scenes, beside figures that walk through rooms
    bool masked = false;  // Dereze with the horned mask
};

struct Puppet : Drawing {
    using Drawing::Drawing;
    Fighter who;
    Tool tool = Tool::none;
    double power = 0;  // how far the tool glows or its orb has grown, 0 to 1
    double t = 0;      // how far the animation is, 0 up to 1
    Point muzzle;      // where the tool ends, filled in by draw()
    void draw(const Stand&);

  private:
    void hold(Point hand, double angle, bool front);
};
