#pragma once
#include <vector>

#include "runtime/names.h"

struct Map;

// Colours of light are 0xRRGGBB: 0x808080 leaves a picture as it was painted, 0xffffff makes it twice as bright.
constexpr std::uint32_t as_painted = 0x808080;

// The light of a room.
struct Light {
    std::uint32_t colour = as_painted;
    double lamps = 1;    // how much of their glow is seen
    double shadows = 0;  // how long they are, for one pixel of height
    struct Veil {
        double depth, strength;  // over all that is further back
    };
    std::vector<Veil> veils = {};
};

struct Glow {  // a lamp: so far to both sides, less up and down
    double x = 0, y = 0, reach = 0;
    std::uint32_t colour = as_painted;
};
struct Standing {  // what throws a shadow
    Sprite look;
    double frame = 0, x = 0, y = 0;
};
struct Lighting {
    const Light& light;
    const Map& map;
    std::vector<Glow> glows = {};
    std::vector<Standing> standing = {};
};
