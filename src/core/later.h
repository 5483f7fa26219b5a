#pragma once

#include "runtime/gait.h"
#include "runtime/names.h"

class Painter;

// Functions that stand in a later folder than those who call them. They are pointers, so that no folder includes
// headers of later ones. Each folder sets its own pointers when the program starts.
struct Later {
    // battle
    void (*draw_battle)(Painter&);  // a pointer so that tests can draw less; so is draw_menus
    gait::Fire (*fire)();           // the colour of what bursts now
    // menus
    bool (*codex_frame)();         // runs one frame of the codex in a battle; true: the player has closed it
    void (*draw_codex)(Painter&);  // draws the open page of the codex
    void (*draw_menus)(Painter&);
    // scenes
    void (*ask_around)();  // every frame: if the player presses A beside a person or thing, it answers
    // By how many px the view must move down, so that the text box hides no speaker. top: y of the view's upper edge
    // without that move.
    double (*hidden_by_talk)(double top);
    bool (*scene_due)();       // a scene will begin as soon as the heroine has arrived
    double (*seen_of_room)();  // how much of the room's picture shows through fades: 0 (nothing) to 1 (all)
    // overworld
    void (*find_ground)();           // moves the heroine to the nearest spot from which she can leave the room
    bool (*can_begin)(double room);  // whether a saved game can continue in the room with this number
    // networks
    bool (*is_network)(RoomName);
};
extern Later later;
// If seen_of_room() is below this value, the player does not notice a sudden change in the room.
constexpr double barely_seen = 0.3;
