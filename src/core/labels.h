#pragma once
#include "core/fonts.h"
#include "core/input.h"
#include "core/texts.h"

// Text and buttons for menus, the screens of a battle and the prompts of skills. Coordinates are px on the 320 x 180
// screen.

void label(Painter&, std::string_view words, double x, double y, std::uint32_t colour = ink::white,
           Side across = Side::left);
inline void label(Painter& paint, int id, double x, double y, std::uint32_t colour = ink::white,
                  Side across = Side::left) {
    label(paint, text(id), x, y, colour, across);
}
double label_width(int id);
// Draws the text narrower if it is wider than `room`, in px.
void label_within(Painter&, int id, double x, double y, double room, std::uint32_t colour = ink::white);
// Draws the name of a menu entry, such as "Skills", in a column of them that begins at `y`. The chosen one stands on
// gold.
void menu_row(Painter&, int id, int row, int chosen, double y);
// Draws the title at the top of a menu page.
void page_title(Painter&, int id, std::uint32_t colour = ink::white);
// Large outlined letters over the battlefield: paint.text(text(7791), 160 + sway(), 90, loud()).
TextLook loud(Letters which = Letters::battle_yellow, Side across = Side::centre, Side down = Side::top,
              double size = 0.75);
double kana_drop();       // px to move a line down: 1 in Japanese, whose letters sit higher, else 0
double below_rim();       // px to move a line of text down if it stands right below a border
double in_row(double y);  // y for a line of text in a table row; `y` is the middle of the row
double sway();            // moves slowly between -1 and 1 px, for text that sways

// A picture that contains English words, and the same picture without words for other languages.
struct Lettered {
    Sprite english, blank;
    bool japanese_too = false;  // Japanese uses the English picture
};
// Draws the picture for the current language. True: the picture has no words, and the caller must write them.
bool draw_lettered(Painter&, const Lettered&, double frame, double x, double y, const Look& look = {});

// These draw buttons as they look on the player's keyboard, gamepad or touch screen.
Sprite large_picture(Button);
void large_button(Painter&, Button, double x, double y, double size = 1,
                  std::uint32_t tint = 0xffffff);  // a button or arrow that the player must press now
// What one can press: the button, and a word on a black strip, a frame of spr_prompts.
void prompt(Painter&, int plate, Button, std::string_view words, double x, double y, std::uint32_t colour = ink::white);
inline void prompt(Painter& paint, int plate, Button button, int id, double x, double y,
                   std::uint32_t colour = ink::white) {
    prompt(paint, plate, button, text(id), x, y, colour);
}
void foot_prompt(Painter&, double high, Button, int id, std::uint32_t colour);  // in a bar at the bottom of the screen
constexpr double foot_bar_high = 0.75;
void foot_bar(Painter&, double high, int id, std::uint32_t colour);  // one line of text in a bar at the bottom
// Cards that explain a rule of the game. Each number is a frame of spr_tutorials.
enum LessonCard { friendship_card = 0, combos_card = 1, phase_rage_card = 3 };
void lesson_card(Painter&, int picture, double middle, double alpha);
