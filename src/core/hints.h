#pragma once
#include <string>

#include "runtime/names.h"

class Painter;

// Viriv's card: a page slides in over everything and waits for A or B.
struct Hint {
    // What a page is about; its words stand in hints.cpp.
    enum Page {
        none = -1,
        sp_is_full = 0,
        sp_is_short = 2,
        too_many_red = 3,
        hp_and_sp_are_full = 5,
        one_item_a_round = 6,
        too_few_support = 7,
        armour_on = 8,
        not_now = 11,
        meter_is_short = 18,
        his_meter_is_short = 22,
        wrong_one = 23,
        cheap_enough = 24,
        shields_are_full = 25,
        skill_at_top = 26,
        too_few_support_with_ring = 27,
        too_many_red_with_ring = 28,
        hp_is_short = 29,
        one_bomb_at_a_time = 30,
        skill_is_sealed = 31,
        // the lessons of the first battle, in their order; that of the shield with each device's button
        choose_skill = 12,
        pick_card = 21,
        leave_red_panels = 13,
        raise_shield = 14,
        raise_shield_1 = 15,
        raise_shield_2 = 17,
        save_shields = 16,
    };
    int page = 0;
    bool shown = false, sounded = false;
    double y = 180 + 128;

    void show(int new_page);
    void step(double share);  // sounds, slides and looks for the closing press
    void rest(double share);  // slides out of sight
    void draw(Painter& paint) const;

  private:
    void close();
    bool about_shield() const;
};
extern Hint hint;

int hint_text(int page);  // 0: a page without words
