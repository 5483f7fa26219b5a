#include <algorithm>

#include "battle/engine/frame.h"
#include "runtime/world.h"

// What a hit looks like: the panel with its number, a struck enemy blinks, and everybody bears it, see Bearing.

void show_total(double amount, unsigned struck, bool flashes) {
    Turn& turn = battle.turn;
    battle.fight.total = {amount, 0};
    ++turn.hits;
    const Fighter& by = battle.enemy() < 0 ? battle.actor() : battle.victim();  // who strikes back
    by.bearing().give(by.figure());
    for (std::size_t slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (amount > 0 && foe.it && (struck >> slot & 1)) foe.bearing.take(by.body(), *foe.it, turn.weapon);
    }
    if (!struck || !flashes) return;
    turn.flash.slots = struck;
    if (turn.flash.frames == 0) turn.flash.frames = 1;
}
void rim_frame() {
    constexpr int read = 40;
    constexpr double faint = 0.15, pace = 0.085;
    bool waits = false;
    for (int slot = 0; slot < 3; ++slot) waits |= slot != battle.enemy() && battle.foes[slot].up();
    const bool gives_way = waits && battle.enemy() >= 0 && battle.round.enemies_for > read;
    battle.fight.rim = step_to(battle.fight.rim, gives_way ? faint : 1, pace);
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
// Whoever looks on leaves those who meet in the middle their room, and nobody's head goes behind an open menu.
static void make_room() {
    constexpr States hers{State::codex, State::skills, State::items, State::use, State::support},
        his{State::codex_2, State::skills_2, State::items_2, State::use_2, State::support_2};
    constexpr double beside_the_stage = 130, between_the_meters = 58, below_the_menu = 156;
    const bool menu = among(battle.state, hers) || among(battle.state, his);
    for (const Fighter& one : battle.party) {
        if (!one.here()) continue;
        const int side = one.role().side;
        const double out = side * (one.body().x - view.x - view.width / 2), down = one.body().y - view.y;
        Vec& room = one.bearing().room;
        if (battle.turn.meets && one.who != battle.actor().who) room.x = side * std::max(0.0, beside_the_stage - out);
        if (menu) room = {side * std::min(0.0, between_the_meters - out), std::max(0.0, below_the_menu - down)};
    }
}
void bearings_frame() {
    make_room();
    const bool enemies = battle.enemy() >= 0;
    for (int slot = 0; slot < 3; ++slot)
        battle.foes[slot].bearing.advance(battle.foes[slot].hp, enemies && slot != battle.enemy());
    for (const Fighter& one : battle.party) one.bearing().advance(one.stats().hp, enemies && one.who != battle.target);
}
