#pragma once
#include "registry.h"

// The party in battle: one skeleton, looking right. Places are pixels, x forward, y UP, as in a pose table.
struct Stand {
    Point hip;
    double lean;                  // degrees forward
    Point back_hand, front_hand;  // from the neck
    Point back_foot, front_foot;  // from the ground below the figure
    double blade;                 // degrees, 0 forward, 90 up
    double wind;                  // hair, scarf and coat: 0 hang, 1 stream back, -1 rise
    double turn = 0;              // the whole body, clockwise, about the hip
    double lift = 0;              // off the ground
    bool shut = false;            // eyes closed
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
    int form = 0;  // 1 and 2: the stronger forms, they float in a ring of light
    bool rear = false;
    double scale = 1;  // 0.9 stands beside the figures of the world
    bool masked = false;
};

struct Puppet : Drawing {
    using Drawing::Drawing;
    Fighter who;
    Tool tool = Tool::none;
    double power = 0;  // how far the tool glows or an orb has grown, 0 to 1
    double t = 0;      // goes round
    Point muzzle;      // where the tool ends, filled in by draw()
    void draw(const Stand&);

  private:
    void hold(Point hand, double angle, bool front);
};
