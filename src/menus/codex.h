#pragma once

class Painter;

// Where the player is in the codex, in battle as in the pause menu. Its grids share their cursor with the items.
struct Codex {
    static constexpr int combo_rows = 7;
    enum Section { list, combos, enemies, records, quests } open = list;
    int row = 0;     // of the list, and of that of the skills
    int page = 1;    // of the combos or records
    int combo = 1;   // row of the page
    int form = 0;    // of the enemy that is shown: 0 base, 1 EX, 2 ZX
    int frames = 0;  // since it is shown

    int entry() const;  // enemy or quest, from 0
    static int combo_pages();
    bool step(bool in_battle);        // false: the player has left it
    void draw(Painter& paint) const;  // its open section

  private:
    int cells() const;  // of the open grid
    void next_form();   // that was met
    void step_section();
};
extern Codex codex;
