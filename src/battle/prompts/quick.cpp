#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "painting/paint.h"
#include "runtime/random.h"

static constexpr Button buttons[] = {Button::right, Button::left, Button::down, Button::up,
                                     Button::a,     Button::b,    Button::x,    Button::y};

QuickButton::QuickButton() : asked(rng.one_of(buttons)) {}
bool QuickButton::step() {
    ++frame;
    if (decided) return frame == decided + rest;
    if (frame == opens) sound("snd_notice");
    if (frame <= opens) return false;
    bool wrong = false;
    for (const Button one : buttons) {
        if (!input.pressed(one)) continue;
        if (one == asked)
            result = 1;
        else
            wrong = true;
    }
    if (!result && !wrong && frame < closes) return false;
    sound(result ? SoundName("snd_confirm") : SoundName("snd_negative"));
    decided = frame;
    return false;
}
void QuickButton::draw(Painter& paint) const {
    constexpr int press = 9682;
    const int now = decided ? decided : frame;
    draw_ring(paint, now <= opens ? 0 : 12.0 * (now - opens) / (closes - opens));
    if (now <= opens) return;
    paint.text(text(press), 160, 118, loud());
    large_button(paint, asked, 160, 90, decided && result ? 1.25 : 1);
}
