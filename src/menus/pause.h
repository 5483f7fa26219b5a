#pragma once
#include "battle/engine/battle.h"
#include "dialogue/pages.h"

class Painter;

// A page of the pause menu lies over the list and the party's values. A new one is a file with such a row, its name
// below, and whoever calls open_page(pages::...): the list has no room for a fifth row.
struct MenuPage {
    const char* name;
    void (&step)();  // one frame of input
    void (&draw)(Painter&);
    bool beside_list = false;  // the panel with the skills' rows stays there, too
    bool clicks = true;        // up and down are heard
};
namespace pages {
extern const MenuPage list, skills, active, support, items, codex, options, terminal;
}
void open_page(const MenuPage& page, SoundName with = "snd_select");

// The pause menu: what it remembers from one visit to the next, and where its panels stand.
struct PauseMenu {
    const MenuPage* page = nullptr;  // closed
    Who shown = her;                 // whose pages
    int row = 0;                     // of the list
    int card = 0;                    // the support skill under the cursor
    struct {
        bool music = false;  // or the list of networks
        int row = 1, page = 1;
    } terminal;
    struct {
        double top = -80, bottom = 180 + 135, skills = -77, active = -116, support = -151, items = -100;
        int fall = 0;  // how fast the support panel drops
    } panel;
};
extern PauseMenu pause_menu;

// These panels slide in and out while other pages are open.
void draw_skills(Painter&);
void draw_support_panel(Painter&);

bool support_skills_fit();  // enough of them, and not too many red ones
void switch_member();       // LT or RT shows the other one

void ask_viriv();           // every frame: Y on the overworld asks her what to do next
void fresh_talks();         // a game begins: she has answered nothing
void draw_offer(Painter&);  // who stands about for long is told so
