#pragma once
#include "runtime/instance.h"

// One of Viriv's shots. It flies in the direction that she faced: 48 frames up or down, 24 frames to any other side.
struct Shot : Instance {
    bool fades = false;  // the shot has hit a firewall and shrinks until it is gone

    void step() override;
    void draw(Painter&) const override;
    void contact(Instance& enemy) override;
    void spend();  // removes the shot, so that Viriv can fire another

  private:
    int way_ = -1, left_ = 48;  // left_: frames until the shot ends
};
