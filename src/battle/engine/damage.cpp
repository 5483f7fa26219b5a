#include <algorithm>

#include "battle/engine/frame.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// What a hit looks like: the panel with its number, a struck enemy blinks, and everybody bears it in three beats.

void show_total(double amount, unsigned struck, bool flashes) {
    Turn& turn = battle.turn;
    battle.fight.total = {amount, 0};
    ++turn.hits;
    const Fighter& by = battle.enemy() < 0 ? battle.actor() : battle.victim();  // who strikes back
    by.bearing().give(by.body());
    for (std::size_t slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (amount > 0 && foe.it && (struck >> slot & 1)) foe.bearing.take(by.body(), *foe.it, turn.weapon);
    }
    if (!struck || !flashes) return;
    turn.flash.slots = struck;
    if (turn.flash.frames == 0) turn.flash.frames = 1;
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

// ---- how a fighter bears it

void bearings_frame() {
    const bool enemies = battle.enemy() >= 0;
    for (int slot = 0; slot < 3; ++slot)
        battle.foes[slot].bearing.advance(battle.foes[slot].hp, enemies && slot != battle.enemy());
    for (const Fighter& one : battle.party) one.bearing().advance(one.stats().hp, enemies && one.who != battle.target);
}

namespace {
struct Spark {
    Sprite look;
    double size, ray, jolt;  // a ray crosses it; so far the view swings
};
constexpr Spark sparks[] = {{"spark3", 1, 0, 0}, {"sparks", 0.8, 1, 0}, {"sparks", 1, 1.5, 0}, {"sparks", 1.5, 4, 6}};
const Spark& spark(Weapon weapon) { return sparks[static_cast<std::size_t>(weapon)]; }
}

void Bearing::give(const Instance& by) {
    frames = 0, thrown = 0;
    look_ = by.sprite, picture_ = by.frame, at_ = {by.x, by.y};
}
void Bearing::take(const Instance& from, const Instance& it, Weapon with) {
    frames = 0, thrown = it.x < from.x ? -1 : 1;
    weapon = with;
    jolt(spark(with).jolt);
}
void Bearing::advance(double hp_now, bool waits) {
    constexpr int counts_for = 30;
    frames = std::min(frames + 1, settled);
    dark = step_to(dark, waits, 0.125);
    if (hp_now < hp) step = (hp_shown - hp_now) / counts_for;
    hp = hp_now;
    hp_shown = std::max(hp, hp_shown - step);
}

static double back(int frames) {  // how far he is thrown
    constexpr int pixels[] = {0, 0, 0, 0, 4, 6, 5, 3, 2, 1};
    return frames < Bearing::home ? pixels[frames] : 0;
}
double Bearing::lean() const {
    if (thrown == 0 || frames >= settled) return 0;
    if (frames < home) return -thrown * back(frames);
    constexpr double widest = 4, sways = 100, rhythm = 7;
    const int since = frames - home;
    return thrown * widest * std::max(0.0, 1 - since / sways) * maths::sin(since / rhythm);
}
void Bearing::bend(Instance& seen) const {
    const int shade = 255 - static_cast<int>(112 * dark);
    if (shade < 255 && seen.tint == 0xffffff) seen.tint = static_cast<std::uint32_t>(shade * 0x010101);
    if (frames >= settled) return;
    seen.x += thrown * back(frames);
    seen.angle += lean();
    if (thrown != 0) return;
    if (frames < holds) {
        seen.x = at_.x, seen.y = at_.y;
        if (seen.sprite == look_) seen.frame = picture_;
        return;
    }
    constexpr double deep = 0.03, breath = 8;
    const double calm = std::min({1.0, (frames - holds) / 20.0, (settled - frames) / 20.0});
    seen.yscale *= 1 + deep * calm * maths::sin(frames / breath);
}
void Bearing::draw_over(Painter& paint, Vec head) const {
    if (thrown == 0 || frames >= settled) return;
    constexpr int picture = 4, smokes = 16, puff = 44;  // frames
    const Vec touch{head.x - 8 * thrown, head.y + 28};
    const Spark& how = spark(weapon);
    if (frames < 4 * picture) paint.sprite(how.look, frames / picture, touch.x, touch.y, {how.size, how.size});
    if (how.ray > 0 && frames < 2 * picture) {
        const double thin = 0.2 * (1 - frames / (2.0 * picture));
        paint.sprite(how.look, 0, touch.x, touch.y, {.xscale = how.ray, .yscale = thin, .add = true});
        paint.sprite(how.look, 0, touch.x, touch.y, {.xscale = thin, .yscale = how.ray, .add = true});
    }
    if (frames >= smokes && frames < smokes + 2 * puff) {
        const int since = (frames - smokes) % puff;
        paint.sprite("spr_effect_smoke", 8 * since / puff, head.x + 4 * thrown, head.y + 6 - since / 4.0,
                     {0.5, 0.5, 0, 0.7});
    }
}
