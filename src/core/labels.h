#pragma once
#include "core/fonts.h"
#include "core/input.h"
#include "core/texts.h"

// What menus, the battle's screens and the prompts of skills write alike. Places are those of the 320 x 180 layer.

namespace ink {  // the letters' colours, blue in the high byte
constexpr std::uint32_t white = 0xf4f9f8, grey = 0x775c56, teal = 0xc5cc3a, pale_teal = 0xe8f3a3, green = 0x4fb86c,
                        lime = 0x73e2c8, violet = 0xcf70c2, pale_violet = 0xdeacec, gold = 0x30c5f3,
                        pale_gold = 0x9feef8, red = 0x3956ec, pale_red = 0x689dfa, blue = 0xe3a540;
constexpr std::uint32_t in_time = 0x008000, mistimed = 0x0000ff;  // buttons once they are pressed
}
void label(Painter&, std::string_view words, double x, double y, std::uint32_t colour = ink::white,
           Side across = Side::left);
inline void label(Painter& paint, int id, double x, double y, std::uint32_t colour = ink::white,
                  Side across = Side::left) {
    label(paint, text(id), x, y, colour, across);
}
double label_width(int id);
// A row of a menu, such as "Skills".
void heading(Painter&, int id, double x, double y, std::uint32_t colour = ink::white);
// Of a page.
void page_title(Painter&, int id, std::uint32_t colour = ink::white);
// The outlined letters that stand over the field: paint.text(text(7791), 160 + sway(), 90, loud()).
TextLook loud(Letters which = Letters::battle_yellow, Side across = Side::centre, Side down = Side::top,
              double size = 0.75);
double kana_drop();       // Japanese lines stand a pixel higher than others
double accent_drop();     // a pixel, where a rule is next to words with accents
double below_rim();       // added where a rim is above a line: room for kana and accents
double in_row(double y);  // of letters that stand in the middle of a row at y
double sway();            // one pixel to and fro

// A picture with English words painted in, and its twin for all other languages. Says whether words must be written.
struct Lettered {
    Sprite english, blank;
    bool japanese_too = false;  // shows the English one
};
bool blank(Painter&, const Lettered&, double frame, double x, double y, const Look& look = {});

// Buttons as the player's device shows them.
Sprite large_picture(Button);
void large_button(Painter&, Button, double x, double y, double size = 1,
                  std::uint32_t tint = 0xffffff);  // to be pressed now; arrows too
void prompt(Painter&, int plate, Button, int id, double x, double y, std::uint32_t colour = ink::white);
void foot_prompt(Painter&, double high, Button, int id, std::uint32_t colour);  // in a bar at the foot
constexpr double foot_bar_high = 0.75;
void foot_bar(Painter&, double high, int id, std::uint32_t colour);  // one line at the foot of the picture
void lesson_card(Painter&, int picture, double middle, double alpha);
