#pragma once
#include "battle/engine/battle.h"
#include "dialogue/pages.h"

class Painter;

// A page of the pause menu, drawn over the main list and the party's values. A new page is a MenuPage in a file of its
// own, declared in `pages` below. Another page must open it with open_page(), as the main list has no room for a fifth
// row.
struct MenuPage {
    const char* name;
    void (&step)();  // called in each frame; reads the buttons
    void (&draw)(Painter&);
    bool beside_list = false;  // the panel with the rows "Active" and "Support" stays in view
    bool clicks = true;        // a press of up or down makes a sound
};
namespace pages {
extern const MenuPage list, skills, active, support, items, codex, options, terminal;
}
void open_page(const MenuPage& page, SoundName with = "snd_select");

// The pause menu: its cursors, which stay where they are when it closes, and the y of its panels in px.
struct PauseMenu {
    const MenuPage* page = nullptr;  // null: the menu is closed
    Who shown = her;                 // the member of the party whose values and skills are shown
    int row = 0;                     // the cursor's row in the main list
    int card = 0;                    // the support skill under the cursor
    struct {
        bool music = false;  // shows the music player; false: the list of networks
        int row = 1, page = 1;
    } terminal;
    struct {
        double top = -80, bottom = 180 + 135, skills = -77, active = -116, support = -151, items = -100;
        int fall = 0;  // speed of the dropping support panel, px per frame
    } panel;
};
extern PauseMenu pause_menu;

void fresh_menus();  // resets all menus and their cursors when a game begins
void open_pause();
void pause_frame();
void menu_panels();  // slides the panels in and out; called in every frame

// These two draw panels that slide in and out, so they are also called while other pages are open.
void draw_skills(Painter&);
void draw_support_panel(Painter&);

bool support_skills_fit();  // enough support skills are equipped, and not too many red ones
void switch_member();       // if LT or RT is pressed, shows the other member of the party

void ask_viriv();           // call it in every frame: if the player presses Y in a room, Viriv says what to do next
void fresh_talks();         // called when a game begins: forgets what Viriv has already told
void draw_offer(Painter&);  // shows the buttons for asking Viriv and for the menu if the heroine stands still for long
