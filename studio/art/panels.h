#pragma once
#include <string>
#include <string_view>

#include "letters.h"
#include "registry.h"

// The parts that menus and the battle's HUD are made of. All places and sizes are the picture's own pixels.

// A filled box with cut corners and a dark edge. The colour of its rim tells whose it is, e.g. teal for the heroine.
void panel(Picture&, int x, int y, int w, int h, Ramp rim);
void panel(Picture&, int x, int y, int w, int h, Ramp rim, Ramp ground);
void panel(Picture&, int x, int y, int w, int h, Ramp rim, Colour fill);
// What panels and pages are made of: dark glass in the colour of their owner, on which light falls from above.
void sheet(Picture&, int x, int y, int w, int h, Ramp);
void headed_sheet(Picture&, int height, Ramp);      // as wide as the picture; light falls below its title, too
Colour face(Ramp, int x, int y, int height);        // its colour `y` px below its upper edge
void chosen(Picture&, int x, int y, int w, int h);  // a golden panel, for what is selected
// The black strip behind a button's word, with a line below it. Only what one can press stands on it: headings and units
// are coloured words without a ground of their own.
void prompt_plate(Picture&, int x, int y, int w, Colour line);
// Slanting stripes in the colour of the person whose page it is. head_band() adds a line below them, for a page title.
void stripes(Picture&, int x, int y, int w, int h, Ramp);
void head_band(Picture&, int x, int y, int w, int h, Ramp);
void plate(Picture&, int x, int y, int w, int h, Colour fill = night2);  // with pointed ends, behind a title
void tray(Picture&, int x, int y, int w, int h);                         // a sunken box that holds cells
void cells(Picture&, int x, int y, int columns, int rows, int step_x, int step_y, int size = 16);
void rule(Picture&, int x, int y, int w, Colour = night3);
void faint(Picture& onto, const Picture&, int x, int y, double light);  // a picture in little light, for behind words
// A page of the pause menu; it ends above the status bar and the money.
Picture hanging_page(int width, int height, Ramp);
void bar_slot(Picture&, int x, int y, int w);  // 5 px high; bar() fits inside
void bar(Picture&, int x, int y, int w, Ramp, int notch = 10);
void arrow(Picture&, int x, int y, int wide, bool right = true, Ramp = Ramp::gold);  // 2 * wide - 1 px high
void chevrons(Picture&, int x, int y, int count, bool right, Ramp);

// Buttons are 11 x 11 pixels with their outline: a disc with a letter or a shape, or a key's cap.
Picture disc(char letter, Ramp);
Picture key_cap(std::string_view letters);
// clang-format off
enum ButtonPicture {  // the frames of `spr_game_buttons`
    key_z, key_x, key_c, key_v, key_up, key_down, key_left, key_right, right_trigger,
    pad_cross, pad_circle, pad_square, pad_triangle, pad_x, pad_y, pad_a, pad_b
};
// clang-format on
Picture button(int frame);  // one of ButtonPicture
// The game's buttons A, B, X and Y on each family of controls: 0 keyboard, 1 pad with shapes, 2 pad with letters.
constexpr ButtonPicture button_a[] = {key_z, pad_cross, pad_a}, button_b[] = {key_x, pad_circle, pad_b};
constexpr ButtonPicture button_x[] = {key_v, pad_square, pad_x}, button_y[] = {key_c, pad_triangle, pad_y};
Picture shoulder(int family, bool right);  // the left or right shoulder button: Q and E, L1 and R1, LT and RT

// The head of the heroine or of Dereze, which stands at the beginning of a panel. `right`: the direction it looks.
Picture head(bool dereze, bool right = true);
// The picture of another sprite, as the catalogue has it; or with this size and origin.
Picture sprite_art(std::string_view name, int frame = 0);
Picture sprite_art(std::string_view name, int width, int height, int x, int y, int frame = 0, int frames = 4);

// Large words in three colours from top to bottom, `times` as large as the font. Without outline.
Picture lettering(std::u32string_view, Face, Colour top, Colour middle, Colour bottom, int times = 1);
int centred(Picture&, int x, int y, std::u32string_view, Face, Colour);
Picture cut(const Picture&, int x, int y, int w, int h);
void ringed_planet(Picture& p, double x, double y, double r);  // the one that the moon goes round
