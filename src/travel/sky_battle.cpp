#include <algorithm>
#include <cmath>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "scenes/moves.h"
#include "scenes/placed.h"
#include "travel/vehicle.h"

// Twice in the story the party flees in a small pod, while a ship of Veltrix shoots at it for forty seconds.
namespace {
constexpr double start_line = 58, finish = 258;

struct Minipod : Vehicle {
    bool second = false;
    int ticks = 0, since_volley = 0;
    double leans = 0;       // degrees, as it is painted: its nose points where the player steers
    int nears_its_end = 0;  // frames since one has seen where the flight leads: into the clouds, or over the sea
    double progress = start_line;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    void draw_screen(Painter& paint) const override;

    bool flying() const { return story::in_sky_battle(game.story); }
    double& hp_left() const { return flag(second ? flags::second_flight : flags::first_flight); }
    void hit();
    bool shot_at();  // called in every frame; true when the forty seconds are over or the pod has no HP left
    bool gone();

  private:
    void steer();
    void volley();
    void falls();
    Handle smoke;
};
constexpr The<Minipod> minipod = "obj_minipod";
constexpr The<> ship = "obj_skybattle_ship";
constexpr Kind warning = "obj_cutscene_actor";

// ---- the scenes before and after the flight

void warning_shots() {
    sound("snd_laser");
    for (const double side : {32.0, -32.0}) {
        const Handle shot = create(warning, minipod->x - 170, minipod->y + side, minipod->depth + 1);
        shot->pose(minipod->second ? Sprite("spr_skybattle_effect_3") : Sprite("spr_skybattle_effect_2"), 0, 1);
        shot->hspeed = 4;
    }
}
bool ship_comes() {
    if (ship->x >= 28) return true;
    ++ship->x;
    if (game.story == story::pod_repaired) game.story = story::second_sky_battle - 1;
    return false;
}
bool ship_goes() {
    if (ship->x <= -44) return true;
    --ship->x;
    return false;
}
void out_of_sight() {
    sound("snd_banner");
    destroy_all(warning);
}
bool under_fire() { return minipod->shot_at(); }
bool in_the_middle() { return minipod->glided_to({160, 90}); }
void pay_winner() {
    if (minipod->hp_left() == 0) return;
    sound("snd_quenby_skill_obtained");
    game.skill_points += 100;
}
bool flown_off() { return minipod->gone(); }

constexpr Pages hit_too_often = "4598-4599 viriv_yell",
                well_flown =
                    "200039 spr_dot, 4590 viriv_heh, 4591 zorar_heh, 4592-4594 dereze_mug, 4595 viriv_heh, "
                    "4600 dereze_mug, 4601 viriv_hmph, 4602 zorar_mug",
                hit_again = "5095-5096 dereze_mug, 5092-5093 zorar_pout",
                flown_again = "200039 spr_dot, 5090 viriv_happy, 5091 zorar_heh, 5093 zorar_mug";

// clang-format off
constexpr Row first_flight[] = {
    say(60, "4585 zorar_pout, 4586 viriv_shook, 4587 viriv_goof"),
    once(65, warning_shots),
    say(120, "4582 viriv_yell"),
    hold(125, ship_comes),
    say(130, "4553 rozir_battle, 4554 spr_mug_veltrix_soldier_red, 4555-4557 rozir_battle, "
             "4558 spr_mug_veltrix_soldier_red"),
    hold(135, ship_goes, out_of_sight),
    say(140, "4589 spr_dot"),
    once(150, [] { game.story = story::first_sky_battle; }),
    hold(155, under_fire, [] { if (minipod->hp > 0) sound("snd_alt_menu_2"); game.story = story::shot_down; }),
    hold(170, in_the_middle, pay_winner),
    once(240, [] { talk(flag(flags::first_flight) == 0 ? hit_too_often : well_flown); }),
    hold(250, flown_off, [] {
        camera->follow("obj_char_player");
        warp({.room = "rm_41_silica_rifts", .x = 865, .y = 1385, .walk_layer = walk_layers::ground,
              .room_music = true, .hidden = true});
    }),
};
constexpr Row second_flight[] = {
    hold(65, [](Scene& s) { return s.waited(120); }, warning_shots),
    say(120, "5081 zorar_yell, 5082 viriv_yell"),
    hold(125, ship_comes),
    say(130, "5083-5084 spr_mug_veltrix_soldier_red, 5085 dereze_mug, 5086 viriv_shook, 5087-5089 zorar_yell"),
    hold(135, ship_goes, out_of_sight),
    say(140, "4589 spr_dot"),
    once(150, [] { game.story = story::second_sky_battle; }),
    hold(155, under_fire),
    hold(170, [](Scene& s) { return s.waited(235); },  // shots still in the air can hit the pod during this row
         [] { if (minipod->hp > 0) sound("snd_alt_menu_2"); game.story = story::second_battle_over; }),
    hold(176, in_the_middle, pay_winner),
    once(187, [] { talk(flag(flags::second_flight) == 0 ? hit_again : flown_again); }),
    hold(197, flown_off, [] {
        camera->follow("obj_char_player");
        warp({.room = "rm_22_oceanus", .x = 130, .y = 945, .walk_layer = walk_layers::ground,
              .room_music = true, .shown = true});
    }),
};
// clang-format on
constexpr Sequence flights[] = {first_flight, second_flight};
const TakesOver here{{.story = story::fled, .rooms = {"rm_45_sky_battle"}},
                     {.story = story::pod_repaired, .rooms = {"rm_45_sky_battle"}}};

struct Passing : Instance {  // layers of stars, clouds and ground; the nearer a layer, the faster it passes
    void draw(Painter& paint) const override {
        const auto pass = [&](Sprite look, int layer, double pace, double lower = 0) {
            const double wide = room_size().x, left = -std::fmod(frames_run() * pace, wide);
            paint.sprite(look, layer, left, y + lower);
            if (left < 0) paint.sprite(look, layer, left + wide, y + lower);
        };
        enum { stars, peaks, towns, hills, ground };
        enum { far_clouds, clouds, bank, sea, wind };
        const Sprite air = "spr_sky_battle_air";
        const bool ours = !info(sprite).own;
        pass(sprite, stars, 0);
        if (ours) pass(air, far_clouds, 0.07);
        pass(sprite, peaks, 0.1);
        if (ours) pass(air, clouds, 0.18);
        pass(sprite, towns, 0.25);
        pass(sprite, hills, 0.6);
        pass(sprite, ground, 1.5);
        if (!ours) return;
        constexpr double deep = 74, rises = 0.15;
        if (minipod->second)
            reach_the_sea(paint, air, sea);
        else if (minipod->nears_its_end > 0)
            pass(air, bank, 2, std::max(0.0, deep - rises * minipod->nears_its_end));
        pass(air, wind, 7);
    }

  private:
    void reach_the_sea(Painter& paint, Sprite air, int sea) const {  // the nearer a wave, the faster it passes
        constexpr double horizon = 142, farthest = 0.3, nearest = 1.6;
        const double wide = room_size().x, high = room_size().y;
        const auto pace = [&](double row) {
            return farthest + (nearest - farthest) * (row - horizon) / (high - horizon);
        };
        const auto shore = [&](double row) { return wide - pace(row) * minipod->nears_its_end; };
        for (double row = horizon; row < high && shore(row) < wide; ++row) {
            const double left = -std::fmod(frames_run() * pace(row), wide), surf = shore(row) - shore(row + 1);
            for (const double from : {left, left + wide})
                if (const double cut = std::max(0.0, shore(row) - from); cut < wide)
                    paint.part(air, sea, {cut, row, wide, row + 1}, from + cut, row);
            paint.rectangle(shore(row) - surf, row, surf + 1, 1, 0xe8c8b0);
        }
    }
};

// ---- the pod, which the player steers

void Minipod::start() {
    second = game.story >= story::pod_repaired;
    camera->follow(kind());
    game.mode = Mode::frozen;
    scene.owner = *this;
    scene.play(flights[second]);
}
void Minipod::step() {
    game.mode = Mode::frozen;
    hide(us);
    depth = -y;
    recover();
    if (flying() && hp > 0) steer();
    leans = step_to(leans, std::clamp(3 * (previous_y - y), -9.0, 9.0), 1);
    constexpr double in_sight = 160;
    if (progress > in_sight || hp == 0) ++nears_its_end;
    scene.step();
    // `hp_left` is the pod's HP at the end of the forty seconds. Shots that hit later do not make the pod fall.
    if (hp == 0 && hp_left() == 0) falls();
}
void Minipod::falls() {  // the pod sinks with its nose down, but not as far as the text box
    constexpr double steepest = -14, lowest = 104;
    constexpr int in_the_middle_until = 176;
    if (!smoke) smoke = create("obj_effect_smoke", x, y, depth + 1);
    angle = step_to(angle, steepest, 0.1);
    if (scene.clock > in_the_middle_until && y < lowest) y += 0.1;
    smoke->x = x - 18;
    smoke->y = y - 10;
}
void Minipod::steer() {
    const Vec wish = wished_way();
    move(*this, direction(wish), Heroine::walking * length(wish));
    x = std::clamp(x, 20.0, 300.0);
    y = std::clamp(y, 20.0, 150.0);
}
void Minipod::hit() {
    if (flying() && blink == 0) lose_hp("clash_damage_skybattle");
}

bool Minipod::shot_at() {
    constexpr int tick = 12, pause = 75;
    if (++ticks == tick) {
        ticks = 0;
        ++progress;
    }
    if (++since_volley == pause) {
        since_volley = 0;
        volley();
    }
    if (progress < finish && hp > 0) return false;
    hp_left() = hp;
    return true;
}
void Minipod::volley() {
    const auto fire = [&](double height) {
        create(second ? Kind("obj_skybattle_effect_3") : Kind("obj_skybattle_effect_2"), -8, height, depth - 1);
    };
    constexpr double top = 20, middle = 85, bottom = 150;
    fire(y + rng.one_of({-4, -2, 0, 0, 0, 2, 4}));
    fire(rng.real(top, second ? middle : bottom));
    if (second) fire(rng.real(middle, bottom));
    sound("snd_laser");
}

bool Minipod::gone() {
    hspeed = 2;
    vspeed = 0.5;
    return x > 320 && faded_out();
}

void Minipod::draw(Painter& paint) const {
    paint.sprite(sprite, frame, x, y, {.angle = angle + leans, .alpha = alpha});
    constexpr double highest = 36;  // px; further up, the HP bar would leave the screen
    if (flying())
        paint.sprite(iberian() ? Sprite("spr_minipod_hp_es_bp") : Sprite("spr_minipod_hp"), hp, x,
                     std::max(y, highest));
}
void Minipod::draw_screen(Painter& paint) const {
    if (black > 0) paint.rectangle(0, 0, 320, 180, 0, black);
    if (!flying()) return;
    draw_lettered(paint, {"spr_skybattle_timeline", "spr_skybattle_timeline_2"}, 0, 0, 180);
    paint.sprite("spr_zorar_head_icon", 0, progress, 180);
}

// ---- the ship and its shots

struct Shot : Instance {
    void start() override { hspeed = is("obj_skybattle_effect_3") ? 4 : 3; }
    void step() override {
        if (x > 340) destroy(*this);
    }
    void contact(Instance& other) override { static_cast<Minipod&>(other).hit(); }
};
struct Ship : Instance {
    int age = 0;
    void start() override {
        if (game.story >= story::pod_repaired) sprite = "spr_skybattle_ship_2";
    }
    void step() override {
        constexpr double bob = 40;
        y = start_y + 2 * maths::sin(2 * pi * ++age / bob);
    }
};
const Types types{row<Minipod>("obj_minipod"), row<Passing>("prop_sky_battle"), row<Ship>("obj_skybattle_ship"),
                  meets<Shot>("obj_skybattle_effect_2", "obj_minipod"),
                  meets<Shot>("obj_skybattle_effect_3", "obj_minipod")};
}
