#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// A piece of floor that carries the heroine along; she cannot steer until it has let her go.
struct Conveyor : Instance {
    static constexpr double speed = 2;
    int carried = 0;  // for how many frames now
    int behind = 0;   // steps that her followers are still carried after her

    void start() override;
    void step() override;
    void contact(Instance& her) override;
    Vec way() const;  // a step of length 1; none if it points nowhere
    virtual bool reversed() const { return false; }
    void draw(Painter& paint) const override;
};
Vec carried_off(const Conveyor& from);  // where she gets off who steps onto it
