#pragma once
#include "runtime/instance.h"

// Viriv's shots. They fly the way she faced; far up and down, half as far to all other sides.
struct Shot : Instance {
    bool fades = false;  // on a firewall

    void step() override;
    void contact(Instance& enemy) override;
    void spend();  // once, whatever it met

  private:
    int way_ = -1, frames_ = 0;
};
