#pragma once
#include <cstdint>
#include <vector>

struct Instance;
struct Map;

// The light of a room. 0x808080 leaves a picture as it was painted, 0xffffff makes it twice as bright.
constexpr std::uint32_t as_painted = 0x808080;
struct Light {
    std::uint32_t colour = as_painted;
    double lamps = 1;    // how much of their glow is seen
    double least = 0;    // lamps that reach no further are out
    double shadows = 0;  // how long they are, for one pixel of height
    double rim = 0;      // how much darker it is at the edge of the view
    struct Veil {
        double depth, strength;  // it lies over all that is further back
    };
    std::vector<Veil> veils = {};
};

// The light on each pixel of the view: the room's, and round each lamp and behind whoever stands in the sun.
class LightMap {
  public:
    void make(const Light& light, const Map& room, const std::vector<const Instance*>& there, double x, double y);
    void lie_on(std::uint32_t* picture, double x, double y, double strength) const;
    void lie_on_tiles(std::uint32_t* from, int width, double strength) const;  // a pixel for each of the game

  private:
    static constexpr int columns = 321, rows = 181;  // the view may begin within a pixel
    struct Ink {
        std::int16_t part[4];  // blue, green, red, opaque; 128 changes nothing
    };
    Ink at_[rows][columns];
    int left_ = 0, top_ = 0;

    void darken_rim(double most);
    void shine(const Instance& lamp, const Light& light);
    void throw_shadow(const Instance& it, const Ink& shade, double length, const Map& room);
};
