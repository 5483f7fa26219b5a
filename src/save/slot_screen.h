#pragma once
#include <array>

#include "save/slots.h"

class Painter;

// The three saved games side by side: to save into, or to go on with.
struct SlotScreen {
    enum Purpose { save, load } purpose = save;
    int cursor = 1;  // the slot
    bool shown = false;
    int saved = 0;   // how often, since it opened
    int chosen = 0;  // the slot to go on with

    void open(Purpose why);
    bool step();  // false: the player has left it, or chosen
    bool asks() const { return told_ == overwrite; }
    void draw(Painter& paint) const;

  private:
    int cheapest() const;
    void choose();
    void write();
    std::array<Slot, save_slots> slots_;
    enum { nothing, overwrite, failed, locked } told_ = nothing;
    int deaf_ = 0;  // frames: whoever reads on with quick presses has not answered yet
};
