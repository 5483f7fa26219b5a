#include "battle/attacks/clash.h"

#include "battle/hud/hud.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/world.h"

namespace {
struct ClashBar final : Prompt {
    static constexpr int lasts = 300, lost = 1, won = 2;
    double gain, power = 0.5;
    explicit ClashBar(double a_press) : gain(a_press) {}
    bool step() override {
        power = std::max(0.0, power - 0.005);
        if (input.pressed(Button::a)) power = power >= 1 ? 1 : power + gain;
        if (++frame < lasts) return false;
        result = power > 0.5 && !same(power, 0.5) ? won : lost;
        sound(result == won ? SoundName("snd_rps_win") : SoundName("snd_emphasis_effect"));
        return true;
    }
    unsigned wants() const override { return bit(Button::a); }
    void draw(Painter& paint) const override {
        constexpr double y = 106;  // puts the whole bar below the fighters' feet
        paint.sprite("spr_clash_ui_bg", 0, 160, y);
        paint.sprite("spr_bolt_bar", 1, 110, y + 21, {.xscale = power});
        paint.sprite("spr_clash_ui", 0, 160, y);
        draw_time_bar(paint, 1 - double(frame) / lasts, 157);
        large_button(paint, Button::a, 160, 44);
    }
};
struct Burst : Instance {  // sparks where the two blades meet
    int frames = 0;
    void step() override {
        if (++frames < 60) return;
        frames = 0;
        shake();
    }
    void draw(Painter& paint) const override {
        paint.instance(*this);
        const double ring = frames / 30.0;
        paint.sprite("spr_radial", 0, x, y, {.xscale = ring, .yscale = ring, .alpha = 0.7, .tint = tint});
    }
};
const Types types{row<Burst>("obj_clash")};

struct Spark {
    Handle it;
    ~Spark() {
        destroy(it);
        stop("snd_mad_voltage");
    }
};
}

Script<bool> clash(Attacker& t, Vec where, double gain) {
    Instance& burst = *create("obj_clash", where.x, where.y, t.target().depth - blow_over_him);
    burst.xscale = burst.yscale = 0.6;
    const Spark spark{burst};
    shake();
    sound("snd_clink");
    sound("snd_mad_voltage");
    const int result = co_await ask(ClashBar(gain));
    co_return result == ClashBar::won;
}
