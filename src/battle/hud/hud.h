#pragma once
#include <array>

#include "battle/engine/enemy.h"
#include "core/labels.h"

// Parts of the HUD that the battle's menus, the prompts and the pause menu share.

// Draws a ring around a prompt that shows how much time the player has left. `step`: 0 (full) to 12 (no time left).
void draw_ring(Painter&, double step);
// Draws a bar that shows the share of time that is left, from 1 to 0. `with_words`: with "Press fast!" above it.
void draw_time_bar(Painter&, double left, double y = 152, bool with_words = true);
enum class Slider { photon, charge };
// A slider over seven numbers. `at`: place of the knob, 0 (left) to 70 (right); `knob`: frame of the knob's sprite.
void draw_slider(Painter&, const std::array<int, 7>& values, double at, int knob = 3, Slider = Slider::photon);

// The grid of a party member's skills, in battle and in the pause menu. `y`: px by which it is moved down.
void draw_skill_grid(Painter&, Who who, double y, bool cursor);
void move_skill_cursor(Who who);
// Number of the frame that shows a skill at its current level. It is the same in the sprite with the icons and in the
// one with the large pictures.
int skill_picture(Who who, int number);

// Support skills are shown as cards. For each level of a support skill there is a sprite with the large pictures of all
// cards, and one with their icons. The number of the card is the frame.
Sprite card_pictures(int level);
Sprite card_icons(int level);
Sprite card_picture(int card);                           // the large pictures of the level that this card has now
void draw_card(Painter&, int card, double x, double y);  // draws the large picture of a card at its current level

// The grid of items, in battle and in the pause menu. The cursor is at the cell battle.fight.menu.item.
void draw_item_icons(Painter&, double y);  // draws the items, but not the equipment below them
void draw_item_cursor(Painter&, double y);
void draw_item_words(Painter&, double y);   // name, stock and description of the item under the cursor
void draw_item_choice(Painter&, double y);  // asks the player who gets the item, or whether to use it; see ItemStep

// How an enemy's ability is shown: `name` and `words` (the description) are numbers of texts. Each is written on a
// plate, which is a frame of spr_database_abilities (`name_plate`) or spr_ability_menu (`words_plate`).
struct AbilityLook {
    int name_plate = 0, name = 0, words_plate = 0, words = 0;
};
const AbilityLook& look_of(Ability);

bool boss_look();  // whether the HUD has the colours of the last boss fights, see BossFight::late_look
