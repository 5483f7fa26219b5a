#include <cmath>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "painting/paint.h"
#include "runtime/random.h"

// ---- FlyingButtons: the player must press A when each of three flying buttons is in a mark

bool FlyingButtons::on_the_mark(const Flyer& one) const {
    return one.dx == 0 ? one.y > 95 && one.y < 125 : one.x > 145 && one.x < 172;
}
void FlyingButtons::settle(State how) {
    flyers[next_].state = how;
    ++next_;
    wait_ = 1;
}
bool FlyingButtons::step() {
    constexpr int lead_in = 60, pause = 10, closing = 60;
    ++frame;
    if (frame == 20) sound("snd_emphasis_effect");
    for (Flyer& one : flyers)
        if (one.state != waits) {
            one.x += one.dx;
            one.y += one.dy;
        }
    if (next_ == 3) return ++wait_ == closing;
    Flyer& now = flyers[next_];
    if (now.state == waits) {
        if (++wait_ < (next_ == 0 ? lead_in : pause)) return false;
        now.state = flies;
        sound("snd_timer");
        if (next_ == 0) now.y += now.dy;
    }
    const bool gone = now.y >= 200 || now.x >= 340 || now.x <= -20;
    if (gone) sound("snd_timer");
    if (input.pressed(Button::a)) {
        hit = on_the_mark(now);
        result += hit;
        sound(hit ? SoundName("snd_confirm") : SoundName("snd_negative"));
        settle(hit ? caught : lost);
    } else if (gone) {
        settle(passed);
    }
    return false;
}
unsigned FlyingButtons::wants() const {
    if (next_ == 3) return 0;
    Flyer soon = flyers[next_];
    soon.x += soon.dx;
    soon.y += soon.dy;
    return soon.state == flies && on_the_mark(soon) ? bit(Button::a) : 0;
}
void FlyingButtons::draw(Painter& paint) const {
    paint.sprite("spr_nightingale_qte", 0, 159, 109);
    for (const Flyer& one : flyers) {
        const std::uint32_t tint = one.state == caught ? ink::in_time : one.state == lost ? ink::mistimed : 0xffffff;
        large_button(paint, Button::a, one.x, one.y, 1, tint);
    }
}

// ---- PassingLights: the player must press A when each of nine lights is in the middle of a gauge

PassingLights::PassingLights() {
    starts[0] = 14;
    for (int i = 1; i < count; ++i) starts[i] = 28 * i + rng.one_of({0, 14});
}
bool PassingLights::step() {
    constexpr double left = 138, right = 180, beyond = 360;
    ++frame;
    if (flash > 0) --flash;
    const bool pressed = input.pressed(Button::a);
    if (pressed) flash = 15;
    for (std::size_t i = 0; i < count; ++i) {
        if (frame == starts[i]) sound("snd_move");
        const double x = place(i);
        if (caught[i]) ++caught[i];
        if (!pressed || caught[i] || x < left || x > right) continue;
        sound("snd_reward2", 1 + 0.1 * static_cast<double>(i));
        hit = true;
        caught[i] = 1;
        ++result;
    }
    return place(count - 1) >= beyond;
}
unsigned PassingLights::wants() const {
    constexpr double middle = 159;
    for (std::size_t i = 0; i < count; ++i)
        if (!caught[i] && std::fabs(place(i) + 2.5 - middle) <= 8) return bit(Button::a);
    return 0;
}
void PassingLights::draw(Painter& paint) const {
    constexpr double row = 128;
    paint.sprite("spr_soulgun_ui_bottom", 0, 159, row);
    for (std::size_t i = 0; i < count; ++i) paint.sprite("spr_soulsun", 0, place(i), row);
    paint.sprite(flash > 0 ? Sprite("spr_soulgun_ui_top2") : Sprite("spr_soulgun_ui_top"), 0, 159, row);
    large_button(paint, Button::a, 159, 90);
    for (const int since : caught) {
        if (since == 0 || since > 20) continue;
        TextLook look = loud();
        look.alpha = 1 - 0.05 * since;
        paint.text("GOOD!", 159, 52 - 0.5 * since, look);
    }
}
