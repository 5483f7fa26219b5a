#pragma once

#include "runtime/names.h"

class Painter;

// How far a battle is, as much as the music must know.
enum class BattleStage { none, commands, other };

// What the core asks of the folders that stand on top of it; each fills in its own when the program starts.
struct Later {
    // battle
    void (*battle_frame)();   // one frame of the state machine
    void (*battle_panels)();  // the panels go on sliding behind a hint
    BattleStage (*battle_stage)();
    int (*boss_layout)();  // 0: an ordinary battle
    void (*draw_battle)(Painter&);
    void (*weaken_enemies)();  // for whoever tries something out: 10 HP are left
    void (*new_cards)();
    // menus
    bool (*codex_frame)();         // in battle; true when it closes
    void (*draw_codex)(Painter&);  // its open page
    void (*fresh_menus)();         // a game begins: nobody has touched them
    void (*open_pause)();
    void (*pause_frame)();  // while the pause menu is open
    void (*menu_panels)();
    void (*draw_menus)(Painter&);
    // scenes
    void (*ask_around)();                  // every frame: whom the heroine asks with A answers
    double (*hidden_by_talk)(double top);  // how much lower a view from `top` has to look
    bool (*scene_due)();                   // somebody takes over when the heroine has arrived
    bool (*bars_hidden)();
    double (*seen_of_room)();  // under all that covers it: 0 to 1
    // overworld
    void (*gather_party)();          // every frame of an arrival
    void (*find_ground)();           // she has landed somewhere: to the nearest ground from which a way leads on
    bool (*can_begin)(double room);  // a saved game can go on in the room of that number
    // networks
    bool (*is_network)(RoomName);
    bool (*arena_sealed)();
    bool (*diver_held)();  // by words, a beam or an ending
};
extern Later later;
constexpr double barely_seen = 0.3;  // less of the room, and nobody sees what happens there
