#pragma once

#include "runtime/names.h"

class Painter;

// The state of a battle, as far as the choice of music depends on it.
enum class BattleStage { none, commands, other };

// Functions that src/core calls but that other folders implement, so that src/core includes none of their headers. Each
// folder sets its own functions when the program starts.
struct Later {
    // battle
    void (*battle_frame)();   // one frame of the state machine
    void (*battle_panels)();  // moves the panels of the battle while a hint stops the rest
    BattleStage (*battle_stage)();
    SoundName (*boss_music)();  // the music of this boss fight; none: an ordinary battle
    void (*draw_battle)(Painter&);
    void (*weaken_enemies)();  // for testing: leaves each enemy 10 HP
    void (*new_cards)();
    // menus
    bool (*codex_frame)();         // one frame of the codex in a battle; true: the player has closed it
    void (*draw_codex)(Painter&);  // the open page of the codex
    void (*fresh_menus)();         // when a game begins: all menus as they are at first
    void (*open_pause)();
    void (*pause_frame)();  // while the pause menu is open
    void (*menu_panels)();
    void (*draw_menus)(Painter&);
    // scenes
    void (*ask_around)();  // every frame: lets the person answer whom the heroine addresses with A
    // px to move the view down from `top`, so that the text box hides no speaker.
    double (*hidden_by_talk)(double top);
    bool (*scene_due)();  // a scene will begin as soon as the heroine has arrived
    bool (*bars_hidden)();
    double (*seen_of_room)();  // how visible the room is under fades and covers: 0 (hidden) to 1
    // overworld
    void (*gather_party)();          // every frame while the heroine arrives in a room: puts her followers beside her
    void (*find_ground)();           // moves the heroine to the nearest ground from which she can leave the room
    bool (*can_begin)(double room);  // whether a saved game can continue in the room with this number
    // networks
    bool (*is_network)(RoomName);
    bool (*arena_sealed)();
    bool (*diver_held)();  // the diver in a network cannot move now, for example during a talk
};
extern Later later;
// Value of seen_of_room() below which the player sees no sudden change in the room.
constexpr double barely_seen = 0.3;
