#pragma once
#include <cstdint>

class Font;

// How a picture is painted.
struct Look {
    double xscale = 1, yscale = 1, angle = 0, alpha = 1;
    std::uint32_t tint = 0xffffff;  // as 0xBBGGRR, like all colours of the game
    bool add = false;               // brightens what is below
    bool flat = false;              // only the shape, in the tint's colour
    int finer = -1;                 // finer_picture() of a person
};
// How words are.
enum class Side { left, centre, right, top = left, bottom = right };
struct TextLook {
    const Font* font = nullptr;
    Side across = Side::left, down = Side::top;
    std::uint32_t colour = 0xffffff;
    double alpha = 1, xscale = 1, yscale = 1;
    double width = 0;       // lines are wrapped at this width, measured before scaling; 0: never
    double separation = 0;  // px from line to line, measured before scaling; 0: the font's own
};
