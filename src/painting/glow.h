#pragma once
#include <cstdint>

#include "runtime/catalogue.h"
#include "runtime/screen.h"

struct Look;

// The light that fire, flashes and beams throw on all around them. The bright pixels of their pictures shine in their
// own colours, so the light has the shape of the picture. It is there at once and dies away slowly, so that it does not
// flicker.
class GlowMap {
  public:
    static constexpr int columns = Screen::columns, rows = Screen::rows;
    struct Tone {
        float part[4];  // blue, green, red, and a factor that makes the edges of the light uneven
    };

    void begin(double left, double top);  // the upper left corner of the view
    // Adds a picture as it is painted. Only sprites shine that have a reach and no colour of light in the catalogue.
    void add(Sprite sprite, double frame, double x, double y, const Look& look);
    void finish();  // after the last picture
    static constexpr int full = 128;
    // Four numbers for each px of this row of the view, from 0 to `full`: how much light blue, green and red lack, and
    // how strong the light is. None if no light falls on the row.
    const std::int16_t* row(int y) const { return y >= first_ && y < end_ ? more_[y] : nullptr; }

  private:
    // Light is calculated for points this many px apart, between them it changes evenly.
    static constexpr int apart = 16, across = columns / apart + 2, down = rows / apart + 2;
    Tone at_[down][across] = {}, before_[down][across] = {};  // before_: what is left of the light of earlier frames
    std::uint64_t frame_ = 0;
    double left_ = 0, top_ = 0;
    // Each of several quick flashes is weaker, so that they do not flicker: the mean light, how much of it has died
    // away within about a second, and the share of new light that is left after that.
    float bright_ = 0, flashed_ = 0, dims_ = 1;
    int first_ = 0, end_ = 0;  // the rows on which light falls
    std::int16_t more_[rows][(across - 1) * apart * 4];

    void add_spot(double x, double y, const Tone& tone, double reach);
    void paint(int row);
};
