#pragma once
#include <array>

#include "runtime/catalogue.h"

struct Look;

// The light that fire, flashes and beams throw on all around them. The bright pixels of their pictures shine in their
// own colours, so the light has the shape of the picture, and it flares up and dies with the animation.
class GlowMap {
  public:
    // Light is calculated for points this many px apart, between them it changes evenly.
    static constexpr int apart = 16, columns = 22, rows = 13, width = (columns - 1) * apart;
    struct Tone {
        float part[3];  // blue, green, red
    };

    void begin(double left, double top);  // the upper left corner of the view
    // Adds a picture as it is painted. Only sprites shine that have a reach and no colour of light in the catalogue.
    void add(Sprite sprite, double frame, double x, double y, const Look& look);
    bool any() const { return any_; }
    std::array<Tone, width> row(int y) const;  // for each px of this row of the view, from 0 (no light) to 1

  private:
    Tone at_[rows][columns];
    double left_ = 0, top_ = 0;
    bool any_ = false;

    void add_spot(double x, double y, const Tone& tone, double reach);
};
