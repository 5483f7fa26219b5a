#pragma once

class Painter;

// The state of the codex, which opens in battle and in the pause menu. Its grids and the item menu share one cursor.
struct Codex {
    static constexpr int combo_rows = 7;
    enum Section { list, combos, enemies, records, quests } open = list;
    int row = 0;     // the cursor's row in the list of sections, and on the skills page
    int page = 1;    // the open page of the combos or records, from 1
    int combo = 1;   // the cursor's row on a page of combos, from 1
    int form = 0;    // the form in which the enemy is shown: 0 base, 1 EX, 2 ZX
    int frames = 0;  // how long the enemy has been shown

    int entry() const;  // the enemy or quest under the cursor, from 0
    static int combo_pages();
    bool step(bool in_battle);        // false: the player has left the codex
    void draw(Painter& paint) const;  // draws the open section

  private:
    int cells() const;  // how many cells the open grid has
    void next_form();   // changes to the next form of the enemy that was met
    void step_section();
};
extern Codex codex;
