#pragma once
#include "core/input.h"
#include "runtime/paint.h"
#include "runtime/text.h"

// How texts are laid out in the language of the settings.
struct Layout {
    double xs = 1, ys = 1, yy = 0;  // scale of small letters, and how far they are moved down
    double items_width = 75;
};
const Layout& layout();

// small: menus, HUD, names. running: what people say. heading: titles. tall: the same where words have accents.
enum class Letters { small, running, heading, tall, battle, battle_yellow };
const Font& font(Letters which);

// Small letters as the language lays them out, the usual look of a menu's text.
TextLook small(std::uint32_t colour = 0xffffff, Side across = Side::left, Side down = Side::left);

// The same, centred, in a size of their own for languages with accents and for Japanese.
TextLook sized(double accents, double kana, std::uint32_t colour = 0xffffff, Side down = Side::left);

// A button as the player's device shows it, beside a word.
void glyph(Painter&, Button, double x, double y, double size = 1);

// With a dark edge, over pictures.
void outlined(Painter&, std::string_view words, double x, double y, TextLook look);

// Small letters over as many lines as they need.
void paragraph(Painter&, std::string_view words, double x, double y, double width, Side down = Side::left,
               double pitch = 0);
double line_height();
double paragraph_height(std::string_view words, double width);
