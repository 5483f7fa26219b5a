#pragma once
#include <array>
#include <string_view>

#include "battle/engine/battle.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/texts.h"

// What the battle's screens, the prompts of skills and the pages of the pause menu draw alike.
// Places are those of the 320 x 180 layer.

namespace ink {  // the letters' colours, blue in the high byte
constexpr std::uint32_t white = 0xf4f9f8, steel = 0xe6e0d5, grey = 0x775c56, teal = 0xc5cc3a, pale_teal = 0xe8f3a3,
                        green = 0x4fb86c, lime = 0x73e2c8, violet = 0xcf70c2, pale_violet = 0xdeacec, gold = 0x30c5f3,
                        pale_gold = 0x9feef8, red = 0x3956ec, pale_red = 0x689dfa, blue = 0xe3a540;
}
void label(Painter&, std::string_view words, double x, double y, std::uint32_t colour = ink::white,
           Side across = Side::left);
inline void label(Painter& paint, int id, double x, double y, std::uint32_t colour = ink::white,
                  Side across = Side::left) {
    label(paint, text(id), x, y, colour, across);
}
// A row of a menu, such as "Skills".
void heading(Painter&, int id, double x, double y, std::uint32_t colour = ink::white);
// Of a page, on its striped band.
void page_title(Painter&, int id, std::uint32_t colour = ink::white);
// The outlined letters that stand over the field: paint.text(text(7791), 160 + sway(), 90, loud()).
TextLook loud(Letters which = Letters::battle_yellow, Side across = Side::centre, Side down = Side::left,
              double size = 0.75);
double kana_lift();  // kana reach lower than capitals: by how much they move up where a rim is near
double sway();  // one pixel to and fro

// Buttons as the player's device shows them.
void large_button(Painter&, Button, double x, double y, double size = 1);  // to be pressed now; arrows too
void prompt(Painter&, int plate, Button, int id, double x, double y, std::uint32_t colour = ink::white);

// Pieces for the small games of skills, in the middle of the field.
void draw_ring(Painter&, double step);                      // runs out in 12 steps
void draw_second_hit(Painter&, Button way, double step);    // the ring, "Press" and an arrow
void draw_time_bar(Painter&, double left, double y = 160);  // from 1 to 0, under "Press fast!"
enum class Slider { photon, charge };
void draw_slider(Painter&, const std::array<int, 7>& values, double at, int knob = 3,
                 Slider = Slider::photon);  // at: 0 to 70

// The grid of active skills; the pause menu shows it, too. y: 0 in place.
void draw_skill_grid(Painter&, Who who, double y, bool cursor);
void move_skill_cursor(Who who);

// The grid of items, the pause menu's as well; its cursor is battle.fight.menu.item.
void draw_item_icons(Painter&, double y);  // the first four rows
void draw_item_cursor(Painter&, double y);
void draw_item_words(Painter&, double y);   // name, stock, description of what is under the cursor
void draw_item_choice(Painter&, double y);  // whom for, or are you sure? See menu.step

bool boss_look();  // panels in the colours of the last bosses
