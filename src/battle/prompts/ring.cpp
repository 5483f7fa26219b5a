#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "painting/paint.h"
#include "runtime/random.h"

static constexpr Button ways[] = {Button::right, Button::up, Button::left, Button::down};

// ---- SecondHit: the player must press the shown arrow in time

SecondHit::SecondHit(Rule how) : rule(how), asked(rng.one_of(ways)) {}
bool SecondHit::step() {
    if (++frame == closes) return true;
    if (frame < opens) return false;
    const auto pressed = [](Button way) { return input.pressed(way); };
    const auto count = std::ranges::count_if(ways, pressed);
    if (count == 0 || (rule == single_press && count > 1)) return false;
    result = *std::ranges::find_if(ways, pressed) == asked;
    return true;
}
void SecondHit::draw(Painter& paint) const {
    constexpr int press = 9682;
    draw_ring(paint, frame < opens ? 0 : (frame - opens + 1) * 0.125);
    paint.text(text(press), 160 + 34, 90 - 7, loud(Letters::battle_yellow, Side::left, Side::centre));
    large_button(paint, asked, 160, 90);
}

// ---- ClosingRing: the player must hold A down while the rays meet the ring

bool ClosingRing::step() {
    ++frame;
    if (!decided) {
        if (size == 0) {
            decided = true;
            sound("snd_negative");
        } else
            --size;
        if (!decided && size >= inner && size <= outer && input.held(Button::a)) {
            result = 1;
            decided = true;
            sound("snd_confirm");
        }
    }
    return decided && ++rested == rest;
}
void ClosingRing::draw(Painter& paint) const {
    paint.sprite("spr_antisaber_bg", 0, 160, 90);
    const double wide = size / 100.0;
    paint.sprite("spr_radial", 0, 160, 90, {.xscale = wide, .yscale = wide, .tint = result ? 0x00ffffu : 0xffffffu});
    large_button(paint, Button::a, 160, 90, 0.75);
}

// ---- HoldPair: the player must hold a direction and a button down together

HoldPair::HoldPair() : way(rng.one_of(ways)), button(rng.one_of({Button::a, Button::b, Button::x, Button::y})) {}
bool HoldPair::step() {
    ++frame;
    result = input.held(way) && input.held(button);
    return result || frame == closes;
}
void HoldPair::draw(Painter& paint) const {
    draw_ring(paint, frame / 16.0);
    large_button(paint, way, 160 - 15, 90);
    large_button(paint, button, 160 + 15, 90);
}
