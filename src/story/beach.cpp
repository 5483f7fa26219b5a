#include "core/audio.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/ambush.h"
#include "story/rematches.h"
#include "story/scenes.h"

// The beach quest, after the end of the story: a call, a day at the beach in five short scenes, a ride on the
// waves, and a battle against three rivals.
namespace {

// clang-format off
constexpr Row call_from_the_beach[] = {
    once(60, [] { sound("snd_mission_control_comms"); exclaim(*heroine); stand(*heroine, Facing::down); }),
    once(90, [] {
        sound("snd_notice");
        create("obj_facemonitor_ravodo", heroine->x, heroine->y + 34);
    }),
    say_unseen(120, "10503 zorar_happy, 10504 vavor_smirk, 10505 zorar_curious, 10506 zorar_mug, 10507 zorar_curious, "
                    "10508 vavor_firedup, 10509 vavor_smirk, 10510 zorar_happy, 10511 zorar_mug, 10512 viriv_happy, "
                    "10513 viriv_mug_beach, 10514-10515 dereze_mug, 10516 vavor_firedup2, 10517 dereze_happy, "
                    "10518 vavor_smirk, 10519 vavor_mug, 10520 vavor_smirk"),
    once(150, [](Scene& s) {
        sound("snd_notice");
        destroy_all("obj_facemonitor_ravodo");
        s.end({.flag = beach, .value = beach_steps::invited});
        stock(items::spark_ring) = stock(items::combo_ring) = 1;
        game.mode = Mode::frozen;
        tell(941108);  // the rings came with a note from Vavor
    }),
};
// clang-format on

// ---- the day at the beach

constexpr The<> mark = "camera_target_10", top = "obj_beach_bar_top", bottom = "obj_beach_bar_bottom",
                ball = "obj_beach_ball", vavor = "obj_vavor_beach_right", castle_viriv = "obj_viriv_beach_scene_1",
                ring = "obj_viriv_beach_scene_2", sleeper = "obj_dereze_beach_scene_2",
                swimmer = "obj_dereze_beach_scene_3", marshmallow = "obj_marshmallow_scene",
                zorar_standing = "obj_zorar_beach_up";

constexpr std::initializer_list<Kind>
    all_six = {"obj_zorar_beach_up",   "obj_dereze_beach_up",   "obj_viriv_beach_up",
               "obj_vavor_beach_down", "obj_melody_beach_down", "obj_zivu_beach_down"},
    castle = {"obj_sand_castle_1",        "obj_zorar_beach_scene_1", "obj_viriv_beach_scene_1",
              "obj_dereze_beach_scene_1", "obj_vavor_beach_scene_1", "obj_zivu_beach_scene_1"},
    onlookers = {"obj_dereze_beach_scene_1", "obj_zivu_beach_scene_1", "obj_vavor_beach_scene_1"},
    sunshades = {"obj_zorar_beach_scene_2", "obj_viriv_beach_scene_2",  "obj_dereze_beach_scene_2",
                 "obj_vavor_beach_scene_2", "obj_melody_beach_scene_2", "obj_zivu_beach_scene_2"},
    volleyball = {"obj_zorar_beach_scene_3", "obj_viriv_beach_scene_3",  "obj_dereze_beach_scene_3",
                  "obj_vavor_beach_scene_3", "obj_melody_beach_scene_3", "obj_zivu_beach_scene_3",
                  "obj_volleyball_net"},
    campfire = {"obj_bonfire", "obj_fire_beach", "obj_marshmallow_scene"},
    next_day = {"obj_zorar_beach_scene_5", "obj_viriv_beach_scene_5",  "obj_dereze_beach_scene_5",
                "obj_vavor_beach_scene_5", "obj_melody_beach_scene_5", "obj_zivu_beach_scene_5"};

void move(std::initializer_list<Kind> whom, double rate = 1) {
    each(whom, [&](Instance& it) { it.rate = rate; });
}

// Two bars close over the view from above and below while the figures behind them change. True: the bars have closed.
bool closed() {
    if (top->y <= 230) top->y += 4;
    if (bottom->y >= 410) bottom->y -= 4;
    const bool shut = top->y > 230 && bottom->y < 410;
    if (shut) camera->cut();
    return shut;
}
bool opened() {
    if (top->y >= 140) top->y -= 4;
    if (bottom->y <= 500) bottom->y += 4;
    return top->y < 140 && bottom->y > 500;
}
// A function that played() calls when the scene's `wait` reaches `frame`. `wait` grows by 1 per frame, and by 1 more
// with each call. So the second function is called one frame earlier than its `frame` says, the third two frames.
struct Cue {
    int frame;
    void (*act)();
};
bool played(Scene& s, std::initializer_list<Cue> cues, int end) {
    ++s.wait;
    for (const Cue& one : cues)
        if (s.wait == one.frame) {
            one.act();
            ++s.wait;
        }
    return s.wait >= end;
}
void viriv_spins() {
    smile(*castle_viriv);
    sound("snd_viriv");
    castle_viriv->pose("spr_viriv_spin", 0, 1);
}
void he_runs_off() {
    sound("snd_splash");
    turn(*swimmer, Facing::left);
    swimmer->rate = 1;
    swimmer->hspeed = -3;
}
void dress_for_the_beach() {  // also takes off the jet suit, as the party may have come flying
    game.suit_on = false;
    heroine->pose("spr_zorar_left_beach", 0, 1);
    viriv_follower->pose("spr_viriv_left", 0, 1);
    dereze_follower->pose("spr_dereze_left_beach", 0, 1);
    dereze_follower->visible = true;
}

// clang-format off
constexpr Row day_at_the_beach[] = {
    hold(10, [](Scene& s) -> bool {
        if (s.wait++ == 0) dress_for_the_beach();
        heroine->posing = true;
        const auto comes = [](Instance& who, double x) { return walk_to(who, x, 310, Facing::up); };
        const bool her = comes(*heroine, 1044), viriv = comes(*viriv_follower, 1020);
        return comes(*dereze_follower, 996) && her && viriv;  // all three must walk, so && may not skip a call
    }, [] { show(all_six); show({"obj_vavor_beach_right", "obj_beach_ball"}); }),
    once(40, [] { ponder(*dereze_follower); }),
    say(120, "10522 dereze_mug_beach, 10523 mug_unknown"),
    hold(130, [](Scene& s) {
        if (s.wait++ == 0) {
            exclaim(*dereze_follower);
            turn(us, Facing::left);
            ball->hspeed = 4;
            sound("snd_notice");
        }
        return walk_right(*vavor, dereze_follower->x - 32, 1.5);
    }),
    say(140, "10525-10526 vavor_mug_beach"),
    once(150, [] { turn(*vavor, Facing::left); ponder(*heroine); }),
    hold(160, [] { return walk_left(*vavor, 820, 1.5); }, [] { hide({"obj_vavor_beach_right"}); }),
    fade(170, 1, 0.01, [] {
        hide(us);
        heroine->posing = false;
        camera->follow("camera_target_10");
        show({"obj_beach_bar_top", "obj_beach_bar_bottom"});
    }),
    hold(230, [] { return faded(0, 0.01) && walk_right(*mark, 650, 0.5); },
         [] { each({"obj_zorar_beach_up", "obj_melody_beach_down", "obj_zivu_beach_down"}, smile); }),
    say(300, "10527 zorar_happy_beach, 10528 zorar_cry_beach, 10529 melody_mug_beach, 10530 zivu_mug_beach, "
             "10531 zorar_cry_beach, 10532 zorar_happy_beach"),
    once(310, [] { smile(*zorar_standing); }),

    hold(370, closed, [] {
        hide(all_six);
        show(castle);
        move({"obj_zorar_beach_scene_1"});
        move({"obj_viriv_beach_scene_1"}, 0.125);
    }),
    hold(430, opened),
    hold(440, [](Scene& s) {
        return played(s, {{120, [] { each(onlookers, ponder); }}, {180, viriv_spins}}, 360);
    }),

    hold(450, closed, [] {
        hide(castle);
        show(sunshades);
        move({"obj_zorar_beach_scene_2", "obj_melody_beach_scene_2", "obj_viriv_beach_scene_2"});
    }),
    hold(510, opened),
    hold(520, [](Scene& s) {
        return played(s, {{60, [] { ring->hspeed = -1.5; }},
                          {120, [] { sleeper->rate = 1; }},
                          {300, [] { ring->xscale = 1; ring->hspeed = 1.5; }}}, 540);
    }, [] { ring->hspeed = 0; }),

    hold(530, closed, [] {
        hide(sunshades);
        show(volleyball);
        move({"obj_zivu_beach_scene_3", "obj_zorar_beach_scene_3"});
    }),
    hold(590, opened),
    hold(600, [](Scene& s) {
        return played(s, {{5, [] { move({"obj_vavor_beach_scene_3"}); }},
                          {60, [] { swimmer->rate = 1; swimmer->hspeed = -0.5; swimmer->vspeed = 0.5; }},
                          {194, [] { swimmer->rate = swimmer->hspeed = swimmer->vspeed = 0; }},
                          {260, he_runs_off}}, 440);
    }, [] { swimmer->hspeed = 0; move({"obj_volleyball"}, 0); }),

    hold(610, closed, [] { hide(volleyball); show(campfire); night_falls(0x685058); }),
    hold(670, opened, [] { hide({"obj_beach_bar_top", "obj_beach_bar_bottom"}); }),
    say(770, "12140 viriv_happy_beach, 12141 dereze_mug_beach, 12153 dereze_mug_beach, 12142 vavor_mug_beach, "
             "12143 viriv_goof_beach, 12149-12150 vavor_mug_beach, 12144-12146 vavor_mug_beach, "
             "12147-12148 vavor_heartfelt_beach, 12151-12152 dereze_mug_beach, 12154 viriv_happy_beach, "
             "12155 zorar_happy_beach, 12156 vavor_heartfelt_beach, 12157 melody_zivu_mug_beach, "
             "12158 vavor_smirk_beach, 12159 melody_mug_beach, 12160-12161 vavor_firedup2_beach, "
             "12162 zivu_mug_beach, 12163 zorar_happy_beach"),
    hold(780, [](Scene& s) {
        if (s.wait == 0) { sound("snd_fire"); marshmallow->pose("spr_marshmallow_burn", 0, 1); }
        return s.waited(120);
    }),
    fade(1000, 1, 0.01, [] { hide(campfire); night_ends(); show(all_six); }),
    fade(1120, 0, 0.01, [] { each("obj_vavor_beach_down", smile); }),
    say(1130, "10533 vavor_mug_beach, 10534 zorar_curious_beach, 10535 vavor_mug_beach"),
    once(1135, [] { sound("snd_quenby_item_obtained"); stock(items::beach_cup) = 1; }),
    say(1140, "12090 spr_dot"),

    fade(1150, 1, 0.01, [] { hide(all_six); show(next_day); mark->x = 200; }),
    fade(1250, 0, 0.01, [] {
        each({"obj_zorar_beach_scene_5", "obj_viriv_beach_scene_5", "obj_dereze_beach_scene_5"}, exclaim);
    }),
    say(1310, "10536 vavor_mug_beach, 10537 melody_mug_beach, 10538 zivu_mug_beach, 10539 vavor_mug_beach, "
              "10540 viriv_happy_beach, 10541 zorar_happy_beach, 10542 melody_mug_beach, 10543 zivu_mug_beach, "
              "10544-10545 vavor_mug_beach, 10546 vavor_firedup_beach, 10547 zivu_mug_beach, 10548 viriv_goof_beach, "
              "10549 vavor_mug_beach, 10550-10551 melody_mug_beach, 10552 zorar_happy_beach"),
    once(1320, [] {
        turn({"obj_melody_beach_scene_5", "obj_zivu_beach_scene_5", "obj_vavor_beach_scene_5"}, Facing::left);
        turn({"obj_zorar_beach_scene_5", "obj_dereze_beach_scene_5"}, Facing::right);
        each("obj_viriv_beach_scene_5", [](Instance& it) { it.sprite = "spr_viriv_right"; });
    }),
    say(1380, "10553 zorar_happy_beach, 10554 vavor_firedup_beach, 10555-10557 dereze_mug_beach, "
              "10558 vavor_firedup2_beach, 10559 dereze_mug_beach, 10560 zorar_curious_beach, 10561 dereze_mug_beach, "
              "10562 melody_mug_beach, 10563 zivu_mug_beach, 10564 vavor_firedup_beach"),
    fade(1400, 1, 0.05, [](Scene& s) {
        fall_silent();
        camera->follow("obj_char_player");
        warp({.room = "rm_86_wavy_waters", .x = 260, .y = 140, .walk_layer = walk_layers::ground, .replaces = true});
        s.end({.flag = beach, .value = beach_steps::day_over, .frozen = true});
    }),
};

constexpr Row ride_on_the_waves[] = {
    fade(60, 0, 0.05),
    await(61, "obj_floatie"),
    once(121, [](Scene& s) {
        const bool match_follows = flag(beach) == beach_steps::day_over;
        if (match_follows) { flag(beach) = beach_steps::ride_over; runner->black = 1; }
        music_mode = MusicMode::room;
        camera->follow("obj_char_player");
        const bool visit = flag(beach) > beach_steps::ride_over;
        warp({.room = "rm_85_summers_cove", .x = visit ? 170.0 : 658, .y = visit ? 298.0 : 434,
              .walk_layer = walk_layers::ground, .shown = !match_follows, .replaces = true});
        s.end({.frozen = true});
    }),
};
// clang-format on

// ---- the battle against the three rivals: Vavor, Revaze and Zivu

constexpr The<> view_mark = "camera_target_11", her = "obj_zorar_beach_scene_6", him = "obj_dereze_beach_scene_6",
                rival = "obj_vavor_beach_scene_6", revaze = "obj_melody_beach_scene_6", zivu = "obj_zivu_beach_scene_6";

void pose_rivals(std::array<Sprite, 3> normal, std::array<Sprite, 3> higher, double rate) {
    const auto& looks = difficulty_tier() == tiers::base ? normal : higher;
    rival->pose(looks[0], 0, rate);
    revaze->pose(looks[1], 0, rate);
    zivu->pose(looks[2], 0, rate);
}

constexpr The<> full = "obj_viriv_beach_scene_6";
constexpr ::Cue home[] = {{10607, [] { touch(*her, *full, "spr_zorar_carries_viriv"); }}};
// clang-format off
constexpr Row the_match[] = {
    once(10, [] {
        camera->follow("camera_target_11");
        for (const Kind one : three_rivals.figures) show({one});
    }),
    fade(60, 0, 0.01, [] { ponder(*rival); }),
    say(120, "10569-10570 vavor_firedup2_beach, 10571 zorar_happy_beach, 10572 viriv_happy_beach, "
             "10573 melody_mug_beach, 10574 dereze_mug_beach, 10575 vavor_mug_beach, 10576 vavor_firedup2_beach, "
             "10577 vavor_firedup_beach, 10578 dereze_mug_beach, 10579 vavor_smirk_beach"),
    hold(130, []() -> bool {
        const bool there = walk_right(*zivu, 707);
        return walk_left(*revaze, 611) && there;
    }, [] {
        stand(*zivu, Facing::down);
        stand(*revaze, Facing::down);
        fall_silent();
        sound("snd_anchor_action");
    }),
    hold(150, [] { return whitened(1, 0.05); }, [] {
        pose_rivals({"spr_vavor_idle", "spr_melody_idle", "spr_zivu_idle"},
                    {"spr_vavor_idle_zx", "spr_melody_idle_zx", "spr_zivu_idle_zx"}, 1);
    }),
    hold(160, [] { return whitened(0, 0.05); }, [] { music("mus_vavor_squad"); }),
    say(170, "10580 vavor_firedup_beach"),
    once(180, [] { ponder(*him); }),
    say(240, "10581 dereze_mug_beach"),
    once(250, [] { smile(*him); }),
    say(310, "10582-10583 dereze_confident_beach, 10584-10585 viriv_confident_beach, "
             "10586-10587 melody_confident_beach, 10588 zorar_confident_beach, 10589-10591 zivu_mug_beach, "
             "10592 zorar_cry_beach, 10593 zorar_confident_beach"),
    once(320, [] { sound("snd_anchor_action"); }),
    hold(330, [] { return whitened(1, 0.05); }, [] { her->sprite = "spr_zorar_up"; him->sprite = "spr_dereze_up"; }),
    hold(340, [] { return whitened(0, 0.05); }),
    say(350, "10594 zorar_happy"),
    hold(360, [] { return walk_up(*view_mark, rival->y, 0.5) && warned(); },
         [] { take_on(three_rivals); }),
    hold(400, battle_over),
    hold(460, [] { return walk_down(*view_mark, 410, 0.5); }, [] { ponder(*rival); }),
    say(520, "10595 vavor_firedup, 10596 vavor_firedup2, 10597 vavor_smirk, 10598 zivu_shy, 10599 melody_concerned"),
    once(530, [] {
        smile(*rival);
        pose_rivals({"spr_vavor_down", "spr_melody_down", "spr_zivu_down"},
                    {"spr_vavor_down_zx", "spr_melody_down_zx", "spr_zivu_down_zx"}, 0);
    }),
    say(590, "12116 vavor_mug, 12118 zorar_curious_beach, 12119 vavor_smirk, 12122 vavor_smirk"),
    once(600, [] { sound("snd_quenby_item_obtained"); flag(flags::fourth_level) = stock(items::tactics_ring) = 1; }),
    say(610, "12091 spr_dot, 12357 spr_dot, 941109, 12117 zorar_happy_beach"),
    once(620, [] { smile(*her); }),
    say(680, "10600-10601 zorar_happy_beach, 10602 vavor_smirk, 10603-10605 melody_mug, 10606 zorar_confident_beach, "
             "10607 zorar_happy_beach"),
    hold(700, mission_told, [] { win_over(Heart::blue, 100); }),
    hold(705, mission_gone, [] { music_mode = MusicMode::room; }),
    fade(720, 1, 0.01, [] {
        flag(beach) = beach_steps::match_won;
        camera->follow("obj_char_player");
        warp({.room = "rm_85_summers_cove", .x = 658, .y = 434, .walk_layer = walk_layers::ground, .shown = true,
              .replaces = true});
    }),
    fade(800, 0, 0.05, [] { sound("snd_banner"); }),
    say(810, "8539 spr_dot"),
    ends(820, {.flag = beach, .value = beach_steps::over}),
};
// clang-format on
const Scenes here{{scenes::call_from_the_beach, call_from_the_beach},
                  {scenes::day_at_the_beach, day_at_the_beach},
                  {scenes::ride_on_the_waves, ride_on_the_waves},
                  {scenes::the_match, the_match, home}};

struct WipeBar : Instance {
    void start() override {
        visible = false;
        depth = -9000;
    }
};
struct Volleyball : Instance {  // flies over the net and back while the figures play
    double flight = 0;
    void step() override {
        visible = first("obj_volleyball_net") && first("obj_volleyball_net")->visible;
        if (!visible || rate == 0) return;
        flight += pi / 45;
        x = start_x - 44 * maths::cos(flight);
        y = start_y + 26 - 44 * std::fabs(maths::sin(flight));
        depth = -400;
    }
};
const Types types{row<WipeBar>("obj_beach_bar_top"), row<WipeBar>("obj_beach_bar_bottom"),
                  row<Volleyball>("obj_volleyball")};
}

bool bars_hidden() {
    return runner->event == scenes::day_at_the_beach && runner->scene.clock > 170 && runner->scene.clock < 1160;
}
