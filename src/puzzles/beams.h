#pragma once
#include "runtime/instance.h"
#include "scenes/sequence.h"

struct Beam : Instance {
    Scene scene;  // takes her back

    virtual bool live() const { return true; }
    virtual bool goes_dark() const { return false; }  // just now: whoever runs gets across
    void step() override;
    void contact(Instance&) override;
    void draw(Painter& paint) const override;
};
