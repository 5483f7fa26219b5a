#pragma once
#include <array>

#include "battle/engine/enemy.h"
#include "core/labels.h"

// What the battle's screens, the prompts of skills and the pages of the pause menu draw alike.

// Pieces for the small games of skills, in the middle of the field.
void draw_ring(Painter&, double step);  // runs out in 12 steps
// From 1 to 0, under "Press fast!" or alone.
void draw_time_bar(Painter&, double left, double y = 152, bool told = true);
enum class Slider { photon, charge };
void draw_slider(Painter&, const std::array<int, 7>& values, double at, int knob = 3,
                 Slider = Slider::photon);  // at: 0 to 70

// The grid of active skills; the pause menu shows it, too. y: 0 in place.
void draw_skill_grid(Painter&, Who who, double y, bool cursor);
void move_skill_cursor(Who who);
int skill_picture(Who who, int number);  // in the strips of icons and of large pictures, by the level it has

// Support skills: a strip of large pictures and one of icons for each level, by their numbers.
Sprite card_pictures(int level);
Sprite card_icons(int level);
void draw_card(Painter&, int card, double x, double y, Box part = {0, 0, 70, 38});  // large, at the level she has

// The grid of items, the pause menu's as well; its cursor is battle.fight.menu.item.
void draw_item_icons(Painter&, double y);  // the first four rows
void draw_item_cursor(Painter&, double y);
void draw_item_words(Painter&, double y);   // name, stock, description of what is under the cursor
void draw_item_choice(Painter&, double y);  // whom for, or are you sure? See menu.step

struct AbilityLook {
    int tag, name, section, words;
};
const AbilityLook& look_of(Ability);

bool boss_look();  // panels in the colours of the last bosses
