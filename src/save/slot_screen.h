#pragma once
#include <array>

#include "save/slots.h"

class Painter;

// The screen with the three saved games side by side, where the player saves or loads a game.
struct SlotScreen {
    enum Purpose { save, load } purpose = save;
    int cursor = 1;  // the marked slot, from 1
    bool shown = false;
    int saved = 0;   // how often the player has saved since the screen opened
    int chosen = 0;  // the slot that the player wants to load; 0: none yet

    void open(Purpose why);
    bool step();  // false when the player has left the screen or chosen a game to load
    bool asks() const { return told_ == overwrite; }
    void draw(Painter& paint) const;

  private:
    int cheapest() const;
    void choose();
    void write();
    std::array<Slot, save_slots> slots_;
    enum { nothing, done, overwrite, failed, locked } told_ = nothing;
    int deaf_ = 0;  // frames without input after a question, so that quick presses do not answer it
};
