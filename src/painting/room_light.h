#pragma once
#include <cstdint>
#include <vector>

struct Instance;

// The light of a room. 0x808080 leaves a picture as it was painted, 0xffffff makes it twice as bright.
constexpr std::uint32_t as_painted = 0x808080;
struct Light {
    std::uint32_t colour = as_painted;
    double lamps = 1;    // how bright they are, from 0 (off) to 1
    double least = 0;    // px; lamps that reach no further than this are off
    double shadows = 0;  // in sunlight, their length for each px of a figure's height; 0: the sun does not shine
    double sun = 1;      // how much one sees of the shadows of clouds, from 0 (at night) to 1
    double rim = 0;      // how much darker the edge of the view is, 0 to 1
    double dyes = 0;     // how much of its hue those take on who stand in it, 0 to 1; they don't get darker
    std::uint32_t sky = as_painted;  // the colour of the sky, which lies over what is far away
    // Lays the light over everything that is further back than `depth`. `strength`: from 0 to 1. With several veils the
    // floor can get more of the light than the people on it.
    struct Veil {
        double depth, strength;
        bool brightens = false;  // only the light of fire and flashes, see GlowMap
        double shades = 0;       // how much of the ShadeMap lies here, from 0 to 1
    };
    std::vector<Veil> veils = {};
    std::vector<const Instance*> shadowless = {};  // they throw no shadow
};
