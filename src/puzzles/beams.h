#pragma once
#include "runtime/instance.h"
#include "scenes/sequence.h"

struct Beam : Instance {
    Scene scene;  // the scene in which a touched beam sends the heroine back to the beginning of the corridor

    virtual bool live() const { return true; }
    // True: the beam was switched off a moment ago, and there is time to run through.
    virtual bool goes_dark() const { return false; }
    void step() override;
    void contact(Instance&) override;
    void draw(Painter& paint) const override;
};
