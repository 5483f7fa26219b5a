#pragma once
#include "runtime/instance.h"
#include "scenes/sequence.h"

struct Beam : Instance {
    Scene scene;  // the scene in which a touched beam sends the heroine back to the beginning of the corridor

    virtual bool live() const { return true; }
    // True: the beam has just gone off, and there is time to run through.
    virtual bool goes_dark() const { return false; }
    void step() override;
    void contact(Instance&) override;
    void draw(Painter& paint) const override;
};
