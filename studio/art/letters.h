#pragma once
#include <string_view>

#include "picture.h"

// The alphabets for words in pictures. Sizes are pixels; y is the top of the capitals, accents lie above it.
enum class Face {
    small,    // capitals 6 high, 7 from line to line; Japanese 8 high: menus and names on the screen
    number,   // bold digits as high as small capitals, each 4 wide: values on the screen
    text,     // running text: capitals 7 high, 11 from line to line
    tall,     // the same, but some letters are narrower: headings in languages with long words
    heading,  // the same in bold
    battle,   // capitals 14 high, 15 from letter to letter, in two tones with an outline: shouts in a battle
};
// The picture of one letter, as wide as its ink. `above`: how many of its rows lie above the top of the capitals.
struct Letter {
    Picture ink;
    int above = 0;
};
Letter letter(Face, char32_t, Colour = steel5);
// Returns the width of the text in pixels.
int write(Picture&, int x, int y, std::u32string_view, Face, Colour = steel5);
int width(std::u32string_view, Face);
// The picture at twice its size, with rounded corners.
Picture doubled(const Picture&);
