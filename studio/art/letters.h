#pragma once
#include <string_view>

#include "picture.h"

// All alphabets of the game as pixels. Lines begin at the top of the capitals; accents stand above that.
enum class Face {
    small,    // capitals only, 5 high: HUD, names, numbers; Japanese 8 high
    text,     // running text: capitals 7 high, lines 11 apart
    heading,  // the same, bold
    battle,   // capitals of 14, 15 to the next letter, with a light of their own: words that shout
};
// One letter, cut to its ink in width; `above` rows lie over the top of the capitals. Empty if the face has none.
struct Letter {
    Picture ink;
    int above = 0;
};
Letter letter(Face, char32_t, Colour = steel5);
// Returns the width in pixels.
int write(Picture&, int x, int y, std::u32string_view, Face, Colour = steel5);
int width(std::u32string_view, Face);
// Twice as large, corners rounded.
Picture doubled(const Picture&);
