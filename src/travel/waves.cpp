#include "travel/waves.h"

#include <string>

#include "core/audio.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/watch.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/movement.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/runner.h"

const The<Floatie> floatie = "obj_floatie";

namespace {
constexpr int ridden = 675;  // flag: 1 after the first ride
constexpr int most_points = 999999;
constexpr double first_speed = 2, most_drift = 4;

void tick() { sound("snd_timer"); }
void water_runs(double speed) {
    for (const char* layer : {"Wavy_Waters", "Fence_Bottom"}) scroll_layer(layer, speed, 0);
}
void splash() { create("obj_particle_splash", floatie->x, floatie->y, floatie->depth - 5); }

constexpr Pages first_time = "10611 spr_dot, 200039", better = "10611 spr_dot";
// clang-format off
constexpr Row the_ride[] = {
    once(60, tick),
    once(120, tick),
    once(180, tick),
    once(240, [] { sound("snd_banner"); }),
    once(300, [] {
        scroll_layer("Black_Mountain", 0.5, 0);
        scroll_layer("White_Mountain", 0.75, 0);
        scroll_layer("Fence_Top", 0.9, 0);
        water_runs(first_speed);
        floatie->riding = true;
        music_mode = MusicMode::room;
    }),
    hold(310, [] { return floatie->run(); }),
    hold(320, [] { return floatie->glided_to({160, 140}); }, [] {
        const bool best = floatie->score > flag(flags::best_ride), first = flag(ridden) == 0;
        if (best) flag(flags::best_ride) = floatie->score;
        if (first) game.skill_points += 100;
        sound(first ? SoundName("snd_quenby_skill_obtained") : SoundName("snd_alt_menu_2"));
        floatie->beat_the_best = best;
    }),
    once(330, [] {
        if (flag(ridden) == 0)
            talk(first_time);
        else if (floatie->beat_the_best)
            talk(better);
    }),
    hold(350, [] { return floatie->gone(); }, go_on),
};
// clang-format on

const Types types{row<Floatie>("obj_floatie")};
const Watches watches{{{"score", [](const std::string&) { return std::to_string(floatie ? floatie->score : 0); }}}};
}

void Floatie::start() {
    camera->follow(kind());
    game.mode = Mode::frozen;
}
void Floatie::step() {
    game.mode = Mode::frozen;
    depth = -y;
    if (!scene.running() && scene.clock == 0 && runner->scene.awaits(kind())) scene.play(the_ride);
    if (riding && hp > 0) steer();
    recover();
    scene.step();
    // the view rises with the jump, so that the bar at the top does not cover the heroine
    if (height > 0) camera->lowered = -height / 2;
}
void Floatie::steer() {
    const Vec wish = wished_way();
    move(*this, direction(wish), length(wish) * (jumping ? 1 / 3.0 : 1));
    x = std::clamp(x, 20.0, 300.0);
    y = std::clamp(y, 130.0, 275.0);
}
void Floatie::hit() {
    if (blink == 0 && riding && height < low) lose_hp("clash_damage_wavy_waters");
}
void Floatie::collect(int points) { score = std::min(score + points, most_points); }

bool Floatie::run() {
    if (tracing()) log(decimal(first_speed + drift));
    ++since_rocks_;
    if (++since_drift_ == 60) {
        since_drift_ = 0;
        drift = std::min(drift + 0.025, most_drift);
        water_runs(first_speed + drift);
    }
    if (since_rocks_ == pause_ / 2) send_cakes();
    if (since_rocks_ == pause_) {
        since_rocks_ = 0;
        send_rocks();
        pause_ = rng.one_of({90, 94, 98, 102, 106});
    }
    if (input.pressed(Button::a) && !jumping) {
        sound("snd_splash");
        splash();
        jumping = true;
    }
    if (jumping) jump();
    return hp == 0 && !jumping;
}
void Floatie::jump() {
    constexpr double speed = 3, brake = 0.075, top = 60;
    if (!falling && height > top) {
        falling = true;
        angle = 0;
    }
    if (!falling) {
        angle = -10;
        height += speed - braking;
        braking += brake;
    } else if (height <= 0) {
        splash();
        angle = height = braking = 0;
        jumping = falling = false;
    } else {
        height -= speed - braking;
        if (braking > 0) braking -= brake;
    }
}
bool Floatie::gone() {
    x -= 2;
    if (x >= 0) return false;
    const bool over = faded_out();
    riding = black < 1;
    if (music_mode == MusicMode::nobody) flag(ridden) = 1;
    return over;
}

void Floatie::draw(Painter& paint) const {
    if (riding && height <= 0 && !info(sprite).own)
        paint.sprite("spr_floatie_wake", frames_run() / 2, x, y, {.alpha = alpha});
    paint.sprite("spr_zorar_floatie_shadow", frame, x, y, {.alpha = alpha});
    paint.sprite(sprite, frame, x, y - height, {.angle = angle, .alpha = alpha});
}
void Floatie::draw_screen(Painter& paint) const {
    constexpr double line = 5;
    paint.sprite("spr_wavy_ui", 0, 0, 0);
    if (riding) {
        const auto count = [&](int words, double number, double x, std::uint32_t colour) {
            label(paint, words, x, line, colour);
            label(paint, digits(number), x + label_width(words) + 3, line, colour);
        };
        constexpr int points = 12370, record = 10612, jump = 11067;
        count(points, score, 6, ink::white);
        count(record, flag(flags::best_ride), 84, ink::gold);
        label(paint, jump, 300, line, ink::white, Side::right);
        glyph(paint, Button::a, 303, 2);
        paint.sprite("spr_wave_spd", std::min(4, static_cast<int>(drift)), 0, 0);
        paint.sprite(iberian() ? Sprite("spr_minipod_hp_es_bp") : Sprite("spr_minipod_hp"), hp, 196, 3 + 34);
    }
    if (scene.clock >= 60 && scene.clock < 300) paint.sprite("spr_321", scene.clock / 60 - 1, 160, 90);
    if (black > 0) paint.rectangle(0, 0, 320, 180, 0, black);
}
