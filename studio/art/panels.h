#pragma once
#include <string>
#include <string_view>

#include "letters.h"
#include "registry.h"

// What the game's own layer is built from. Places are the picture's own pixels.

// A frame: dark edge with cut corners, a rim that says whose it is, a flat fill.
void panel(Picture&, int x, int y, int w, int h, Ramp rim, Colour fill = night2);
void chosen(Picture&, int x, int y, int w, int h);                      // in gold, which only a selection wears
void prompt_plate(Picture&, int w, Colour line, Colour fill = night1);  // for the word beside a button
// The band behind a page's title, slanting stripes in the owner's colour, closed by a line below.
void stripes(Picture&, int x, int y, int w, int h, Ramp);
void head_band(Picture&, int x, int y, int w, int h, Ramp);
void plate(Picture&, int x, int y, int w, int h, Colour fill = night2);  // pointed ends, for a title
void tray(Picture&, int x, int y, int w, int h);                         // sunken, for cells
void cells(Picture&, int x, int y, int columns, int rows, int step_x, int step_y, int size = 16);
void rule(Picture&, int x, int y, int w, Colour = night3);
Picture hanging_page(int width, int height, Ramp);  // of the pause menu, down to the status bar and the purse
void bar_slot(Picture&, int x, int y, int w);       // 5 high, for a bar of 3
void bar(Picture&, int x, int y, int w, Ramp, int notch = 10);
void arrow(Picture&, int x, int y, int wide, bool right = true, Ramp = Ramp::gold);  // twice as high as wide, less one
void chevrons(Picture&, int x, int y, int count, bool right, Ramp);

// Buttons: discs with a letter or a shape, or a key's cap; 11 x 11 with outline.
Picture disc(char letter, Ramp);
Picture key_cap(std::string_view letters);
Picture button(int frame);                 // as `spr_game_buttons` counts them
Picture shoulder(int family, bool right);  // Q and E; on the first pad L1 and R1, on the second LT and RT

// The face that leads a panel, as it looks in battle.
Picture head(bool dereze, bool right = true);
// Anything the catalogue knows, at this size, as its own family draws it.
Picture sprite_art(std::string_view name, int width, int height, int x, int y, int frame = 0, int frames = 4);

// Lettering with an outline, and with a shadow if asked for.
Picture lettering(std::u32string_view, Face, Colour top, Colour middle, Colour bottom, int times = 1);
int centred(Picture&, int x, int y, std::u32string_view, Face, Colour);
Picture cut(const Picture&, int x, int y, int w, int h);
bool lettered(std::string_view sprite);  // has words of the game's texts painted in
