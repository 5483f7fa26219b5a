#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "painting/paint.h"
#include "runtime/random.h"

static constexpr Button ways[] = {Button::right, Button::up, Button::left, Button::down};

// ---- ArrowRow: the player must press four arrows in their order

ArrowRow::ArrowRow() {
    for (Button& one : row) one = rng.one_of(ways);
}
bool ArrowRow::step() {
    if (++frame == closes || result == 4) return true;
    hit = input.pressed(row[result]);
    if (hit) {
        ++result;
        sound("snd_knock");
    }
    return false;
}
void ArrowRow::draw(Painter& paint) const {
    paint.sprite("spr_button_sequence", frame * 0.125, 160, 138, {0.75, 0.75});
    for (int i = 0; i < 4; ++i)
        large_button(paint, row[i], 160 + 30 * i - 45, 120, 1, i < result ? ink::in_time : 0xffffff);
}

// ---- ArrowMemory: the player must repeat three arrows from memory

ArrowMemory::ArrowMemory() {
    for (Button& one : shown) one = rng.one_of(ways);
}
bool ArrowMemory::step() {
    constexpr int ends[] = {20, 20, 20, 30}, tick = 12, last_tick = 10, closing = 60;
    ++frame;
    if (stage < 4) {
        if (frame < ends[stage]) return false;
        sound(stage < 3 ? SoundName("snd_reward2") : SoundName("snd_emphasis_effect"), 1 + 0.2 * (stage % 3));
        ++stage;
        frame = stage < 4 ? 1 : 0;  // this frame is already the first one of the next stage
        return stage == 4 && step();
    }
    if (entered == 3 || late) return frame >= (result == 3 || late ? closing : closing / 2);
    if (frame % tick == 0) ++clock;
    late = clock == last_tick;
    if (late) {
        sound("snd_negative");
        frame = 1;
        return false;
    }
    int count = 0;
    Button way{};
    for (const Button one : ways)
        if (input.pressed(one)) {
            ++count;
            way = one;
        }
    if (count == 1) enter(way);
    return false;
}
void ArrowMemory::enter(Button way) {
    input.rest_stick();
    const auto at = static_cast<std::size_t>(entered);
    pressed[at] = way;
    hit = way == shown[at];
    result += hit;
    if (!hit)
        sound("snd_negative");
    else if (result == 3)
        sound("snd_synth_1");
    else
        sound("snd_reward2", 1 + 0.2 * entered);
    if (++entered == 3) frame = 0;
}
unsigned ArrowMemory::wants() const { return stage == 4 && entered < 3 && !late ? bit(shown[entered]) : 0; }
void ArrowMemory::draw(Painter& paint) const {
    paint.sprite("spr_3button_timer", clock, 160, 90);
    for (int i = 0; i < 3; ++i) {
        const auto at = static_cast<std::size_t>(i);
        const double x = 160 + 30 * (i - 1), y = 90;
        if (stage < 4 && i < stage) paint.sprite(large_picture(shown[at]), 0, x, y);
        if (stage == 4 && i < entered)
            paint.sprite(large_picture(pressed[at]), 0, x, y,
                         {.tint = pressed[at] == shown[at] ? 0xffffffu : ink::mistimed});
    }
}
