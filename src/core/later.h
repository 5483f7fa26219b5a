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
    void (*credits)(Painter&, double y) = nullptr;          // the whole roll, its first line at y
    void (*networks)(Painter&, int row) = nullptr;          // the list on the terminal; rows from 1
    void (*tracks)(Painter&, int page, int row) = nullptr;  // the music on the terminal
    void (*play_track)(int page, int row) = nullptr;
    bool (*star)() = nullptr;  // the scene of the star trophy begins, and gives the heroine back
    // scenes
    void (*ask_around)() = nullptr;                  // every frame: whom the heroine asks with A answers
    double (*hidden_by_talk)(double top) = nullptr;  // how much lower a view from `top` has to look
    bool (*scene_due)() = nullptr;                   // somebody takes over when the heroine has arrived
    bool (*bars_hidden)() = nullptr;
    // overworld
    void (*gather_party)() = nullptr;  // every frame of an arrival
    // travel
    bool (*arena_sealed)() = nullptr;
};
extern Later later;
