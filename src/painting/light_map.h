#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "painting/glow.h"
#include "painting/shade.h"

struct Instance;
struct Light;
struct Map;

// Light that falls into the room through a doorway in a wall.
struct Doorlight {
    static constexpr double reach = 80;  // px
    Vec into = {};             // the direction into the room; {}: none falls, as the room behind is not brighter
    std::uint32_t colour = 0;  // see PaintingHooks::light_behind
};
Doorlight doorlight(const Instance& door, const Map& room);

// The light on each pixel of the view: that of the room, with the glow of lamps and the shadows of figures.
class LightMap {
  public:
    void make(const Light& light, const Map& room, const std::vector<const Instance*>& there, double x, double y);
    void lie_on(std::uint32_t* picture, double x, double y, double strength, double shades = 0) const;
    void glow_on(std::uint32_t* picture, double x, double y, double strength) const;  // only fire and flashes
    void lie_on_tiles(std::uint32_t* from, int width, double strength) const;         // on a picture without zoom
    // On a thing, also without zoom. `corner`: where in the room the first pixel of its picture begins; `scale`: how
    // large it is there, below 0 mirrored. Pixels with the opacity `alight` shine by themselves, such as lit windows.
    void lie_on_thing(std::uint32_t* from, int width, int height, Vec corner, Vec scale, double strength) const;
    static constexpr int alight = 254;
    // On somebody who stands at `foot`: only the hue, so that faces stay bright.
    void dye(std::span<std::uint32_t> picture, Vec foot, double strength) const;

  private:
    static constexpr int columns = Screen::columns, rows = Screen::rows;
    struct Ink {
        std::int16_t part[4];  // factors for blue, green, red and opacity; 128 changes nothing
    };
    Ink at_[rows][columns];
    int left_ = 0, top_ = 0;
    GlowMap glow_;
    ShadeMap shade_;

    void darken_rim(double most);
    void shine(const Instance& lamp, const Light& light, const Map& room);
    bool fall_in(const Instance& door, double strength, const Map& room);
};
