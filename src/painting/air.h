#pragma once
#include <cstdint>
#include <vector>

#include "runtime/catalogue.h"

struct Map;
struct View;

// The moving air of a room. All of it follows from the place and the number of the frame, so painting stores nothing.

// The wind: gusts pass through the room from left to right.
struct Gusts {
    double strength = 0;  // 0: still air, 1: a fresh wind
    std::uint64_t frame = 0;

    double at(double x, double y) const;  // how hard it blows there now; 1: as hard as a fresh wind
};
// How many px to the right a wind pushes a row of a picture, see SpriteInfo::sways. Row 0 is the top.
int pushed(const SpriteInfo& look, int row, double wind);

// A small picture that drifts in the air, such as a leaf or a spark. content/tiles/air.tsv has all kinds of them.
struct Speck {
    Sprite picture;
    double frame, x, y, depth, alpha;
    bool in_sun;  // only the sun shows it, see Light::sun
};
// Those in the view, as the room's property `air` names them.
std::vector<Speck> specks(const Map& room, const View& view, const Gusts& wind);
