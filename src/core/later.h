#pragma once

class Painter;

// How far a battle is, as much as the music and the hints must know.
enum class BattleStage { none, commands, skills, support, other };

// What the core asks of the folders that stand on top of it; each fills in its own when the program starts.
struct Later {
    // battle
    void (*battle_frame)() = nullptr;   // one frame of the state machine
    void (*battle_panels)() = nullptr;  // the panels go on sliding behind a hint
    BattleStage (*battle_stage)() = nullptr;
    int (*boss_layout)() = nullptr;     // 0: an ordinary battle
    bool (*panel_grid_up)() = nullptr;  // an enemy attacks
    void (*draw_battle)(Painter&) = nullptr;
    void (*weaken_enemies)() = nullptr;  // for whoever tries something out: 10 HP are left
    void (*new_cards)() = nullptr;
    // menus
    void (*fresh_menus)() = nullptr;  // a game begins: nobody has touched them
    void (*open_pause)() = nullptr;
    void (*pause_frame)() = nullptr;  // while the pause menu is open
    void (*menu_panels)() = nullptr;
    void (*draw_menus)(Painter&) = nullptr;
    // dialogue
    bool (*scene_due)() = nullptr;  // somebody takes over when the heroine has arrived
    bool (*bars_hidden)() = nullptr;
    // overworld
    void (*gather_party)() = nullptr;  // every frame of an arrival
    void (*arrived)() = nullptr;
    // travel
    bool (*arena_sealed)() = nullptr;
};
extern Later later;
