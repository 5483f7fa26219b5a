#pragma once
#include "core/input.h"
#include "painting/paint.h"
#include "painting/text.h"

// How texts are laid out in the language of the settings.
struct Layout {
    double xscale = 1, yscale = 1, drop = 0;  // drop: how far the letters are moved down, in px
    double items_width = 75;
};
const Layout& layout();

// Fonts. small: for menus, HUD and names. running: for what people say. heading: for English titles. tall: for Spanish
// and Portuguese titles, whose accents need room. number: bold digits as high as small letters, for values.
enum class Letters { small, running, heading, tall, battle, battle_yellow, number };
const Font& font(Letters which);

namespace ink {  // colours of letters, as 0xBBGGRR
constexpr std::uint32_t white = 0xf4f9f8, grey = 0x775c56, teal = 0xc5cc3a, pale_teal = 0xe8f3a3, green = 0x4fb86c,
                        lime = 0x73e2c8, violet = 0xcf70c2, pale_violet = 0xdeacec, gold = 0x30c5f3,
                        pale_gold = 0x9feef8, red = 0x3956ec, pale_red = 0x689dfa, blue = 0xe3a540;
constexpr std::uint32_t in_time = 0x008000, mistimed = 0x0000ff;  // tints of a pressed button
}

// Small letters in the layout of the current language: the usual look of text in menus.
TextLook small(std::uint32_t colour = 0xffffff, Side across = Side::left, Side down = Side::top);
// The same for a value, such as "630", "+5" or "65.97%". Anything else gets small letters.
TextLook small_or_number(std::string_view words, std::uint32_t colour = 0xffffff, Side across = Side::left,
                         Side down = Side::top);

// Small letters, centred, at the scale `kana` in Japanese and `accents` in all other languages.
TextLook sized(double accents, double kana, std::uint32_t colour = 0xffffff, Side down = Side::top);

// A small picture of a button as it looks on the player's device, to stand beside a word.
void glyph(Painter&, Button, double x, double y, double size = 1);

// Text with a dark edge, so that it can be read on top of a picture.
void outlined(Painter&, std::string_view words, double x, double y, TextLook look);

// Draws small letters in lines of at most `width` px. pitch: distance from line to line in px; 0: line_height().
void paragraph(Painter&, std::string_view words, double x, double y, double width, Side down = Side::top,
               double pitch = 0);
double line_height();
double paragraph_height(std::string_view words, double width);
