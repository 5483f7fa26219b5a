#pragma once
#include "battle/engine/ally.h"

// What the engine asks of the folders that stand on top of it; each fills in its own when the program starts.
struct BattleParts {
    void (*support)(Who who, int card) = nullptr;         // a support skill takes effect
    Script<> (*wild_card)(Ally&, int outcome) = nullptr;  // before the action
    bool (*pick_combo)() = nullptr;  // every frame from X on; true when it is over, see Round::combo
    Script<> (*combo)(Ally&, int number) = nullptr;
    int (*stock)(int cell) = nullptr;                    // of the item grid
    bool (*has_receiver)(int cell) = nullptr;            // for one member, not for all
    bool (*use_item)(int cell, Who receiver) = nullptr;  // false: refused, with its own hint
    bool (*codex)() = nullptr;                           // every frame; true when it closes
    void (*draw_codex)(Painter&) = nullptr;              // its open page
    void (*seen_enemies)() = nullptr;                    // after a victory
};
extern BattleParts battle_parts;
