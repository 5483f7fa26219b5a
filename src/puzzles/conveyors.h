#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// A conveyor belt. It carries the heroine along, and the player cannot steer her until she is off the belt.
struct Conveyor : Instance {
    static constexpr double speed = 2;
    int carried = 0;  // frames for which the belt has carried the heroine so far
    // Frames for which the followers still walk after the heroine has left the belt, so that they leave it, too.
    int behind = 0;

    void start() override;
    void step() override;
    void contact(Instance& her) override;
    Vec way() const;  // a vector of 1 px in the direction of the belt; {}: the belt has no direction
    virtual bool reversed() const { return false; }
    void draw(Painter& paint) const override;
};
Vec carried_off(const Conveyor& from);  // the point at which the heroine leaves the belts if she steps onto `from`
