#pragma once
#include <array>

#include "battle/engine/enemy.h"
#include "core/labels.h"

// HUD parts that are shared by the battle's screens, the prompts and the pause menu.

// Parts of prompts, in the middle of the field.
void draw_ring(Painter&, double step);  // shows how much time is left; step 0: all, 12: none
// Shows how much time is left, from 1 to 0. `with_words`: "Press fast!" stands above the bar.
void draw_time_bar(Painter&, double left, double y = 152, bool with_words = true);
enum class Slider { photon, charge };
// A slider over seven numbers. `at`: place of the knob, from 0 (left) to 70 (right); `knob`: frame of its picture.
void draw_slider(Painter&, const std::array<int, 7>& values, double at, int knob = 3, Slider = Slider::photon);

// The grid of active skills, in battle and in the pause menu. `y`: px from its usual place.
void draw_skill_grid(Painter&, Who who, double y, bool cursor);
void move_skill_cursor(Who who);
// The frame that shows a skill at its current level, the same in the sprites of icons and of large pictures.
int skill_picture(Who who, int number);

// The sprites with the large pictures and the icons of all support skills at a level. The frame is the card's number.
Sprite card_pictures(int level);
Sprite card_icons(int level);
// The large picture of a support skill at its current level, or a part of that picture.
void draw_card(Painter&, int card, double x, double y, Box part = {0, 0, 70, 38});

// The grid of items, in battle and in the pause menu. The cursor is at the cell battle.fight.menu.item.
void draw_item_icons(Painter&, double y);  // without the row of equipment
void draw_item_cursor(Painter&, double y);
void draw_item_words(Painter&, double y);   // name, stock and description of the item under the cursor
void draw_item_choice(Painter&, double y);  // asks who gets the item, or whether to use it; see ItemStep

struct AbilityLook {
    int tag, name, section, words;
};
const AbilityLook& look_of(Ability);

bool boss_look();  // whether the HUD has its colours for late boss fights
