#include "battle/engine/frame.h"

// What a hit looks like: the panel with its number, and a struck enemy blinks.

void show_total(double amount, unsigned slots) {
    battle.fight.total = {amount, 0};
    if (slots) battle.turn.flash.slots = slots;
    if (slots && battle.turn.flash.frames == 0) battle.turn.flash.frames = 1;
}
void total_frame() {
    if (battle.fight.total.shown()) ++battle.fight.total.frames;
    if (battle.turn.verdict_frames > 0) --battle.turn.verdict_frames;
}
void flash_frame() {  // three times red and white, 6 frames each
    Flash& flash = battle.turn.flash;
    const bool red = flash.frames > 0 && (flash.frames - 1) / 6 % 2 == 0 && flash.frames <= 36;
    for (std::size_t i = 0; i < 3; ++i)
        if (Instance* it = battle.foes[i].it.get()) it->tint = red && (flash.slots >> i & 1) ? 0x0000ff : 0xffffff;
    if (flash.frames > 0 && ++flash.frames > 37) flash = {};
}
