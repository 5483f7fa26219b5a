#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// A piece of floor that carries the heroine along; she cannot steer until it has let her go.
struct Conveyor : Instance {
    static constexpr double speed = 2;
    int carried = 0;  // frames for which the belt has carried the heroine so far
    int behind = 0;   // frames for which the followers still move on, even if the heroine stands, to get off the belt

    void start() override;
    void step() override;
    void contact(Instance& her) override;
    Vec way() const;  // a step of 1 px in the direction of the belt; {} if it points nowhere
    virtual bool reversed() const { return false; }
    void draw(Painter& paint) const override;
};
Vec carried_off(const Conveyor& from);  // where the heroine gets off if she steps onto `from`
