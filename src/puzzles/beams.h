#pragma once
#include "runtime/instance.h"
#include "scenes/sequence.h"

struct Beam : Instance {
    Scene scene;  // takes the heroine back to the beginning of the corridor

    virtual bool live() const { return true; }
    virtual bool goes_dark() const { return false; }  // the beam has just gone off: there is time to run across
    void step() override;
    void contact(Instance&) override;
    void draw(Painter& paint) const override;
};
