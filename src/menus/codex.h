#pragma once

class Painter;

// The codex, which the player can open in battle and in the pause menu. Its grids share one cursor with the item menu.
struct Codex {
    static constexpr int combo_rows = 7, record_pages = 3;
    enum Section { list, combos, enemies, records, quests } open = list;
    int row = 0;     // the cursor's row in the list of sections; the skills page of the pause menu uses it, too
    int page = 1;    // the open page of the combos or records, from 1
    int combo = 1;   // the cursor's row on a page of combos, from 1
    int form = 0;    // the form in which the enemy is shown: 0 base, 1 EX, 2 ZX
    int frames = 0;  // for how many frames the enemy has been shown

    int entry() const;  // the enemy or quest under the cursor, from 0
    static int combo_pages();
    bool step(bool in_battle);        // false: the player has left the codex
    void draw(Painter& paint) const;  // draws the open section

  private:
    int cells() const;  // how many cells the open grid has
    void next_form();   // shows the enemy's next form that the heroine has met, or the base form after the last
    void step_section();
};
extern Codex codex;
