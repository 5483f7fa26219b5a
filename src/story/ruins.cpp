#include <algorithm>

#include "battle/combos/list.h"
#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/tiers.h"
#include "items/items.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/chapter_5.h"
#include "story/scenes.h"
#include "story/together.h"

// Six friends with one torch explore the ruins of the first people, who wrote down every name.
namespace {
// ---- the General has a visitor, and the six friends enter the ruins

constexpr The<> rozir = "obj_npc_rozir_cutscene_up", saros = "obj_npc_saros_cutscene_up",
                viruzo = "obj_npc_viruzo_cutscene_up", view_mark = "camera_target_8",
                zorar = "obj_npc_zorar_cutscene_down";
constexpr std::initializer_list<Kind> six = {zorar.kind,
                                             "obj_npc_viriv_cutscene_down",
                                             "obj_npc_dereze_cutscene_down",
                                             "obj_npc_vavor_cutscene_up",
                                             "obj_npc_melody_cutscene_left",
                                             "obj_npc_zivu_cutscene_right"};
bool she_walks_up_to_him() {
    return rozir->y > saros->y ? walk_up(*rozir, saros->y) : walk_left(*rozir, saros->x + 32);
}
bool he_comes_in() {
    turn(*saros, Facing::down);
    turn(*rozir, Facing::down);
    const bool there = walk_up(*viruzo, 228);
    if (view_mark->y < 198) {
        view_mark->y += 0.25;
        return false;
    }
    return there;
}
// clang-format off
constexpr Row a_visitor[] = {
    once(5, [] { stand_in({}); camera->follow(view_mark.kind); banner->show_if_elsewhere(); }),
    hold(10, she_walks_up_to_him, [] { turn(*rozir, Facing::left); }),
    say(15, "5354 rozir_mug, 5355-5356 saros_think"),
    once(20, [] { viruzo->depth = -4444; turn(*saros, Facing::right); }),
    say(25, "5357 saros_mug, 5358 rozir_sad, 5359 rozir_mug, 5360 saros_mug, 5361 rozir_mug, 5362 saros_mug, "
            "5363-5365 rozir_sad, 5366 spr_dot"),
    once(30, [] { sound("snd_elevator"); exclaim(*saros); exclaim(*rozir); }),
    hold(35, he_comes_in),
    say(40, "5367 saros_mug, 5368 viruzo_yell, 5369 saros_mug, 5370-5371 viruzo_yell, 5372-5379 saros_mug, "
            "5380 viruzo_concerned, 5381-5384 saros_mug"),
    fade(45, 1, 0.01, [] { camera->follow("obj_char_player"); }),
    once(100, [] {
        warp({.room = "rm_54_tavi_ruins_1", .x = 232, .y = 270, .facing = Facing::down, .suit_off = true,
              .hidden = true});
    }),
    once(150, [] { show(six); }),
    hold(160, [](Scene& s) {
        if (!faded(0, 0.01)) return false;
        if (s.wait == 4) { banner->show_if_elsewhere(); exclaim(*zorar); }
        return s.waited(60);
    }),
    beat(200, 1),
    say(205, "5385 zorar_curious, 5386 viriv_goof, 5387 melody_mug, 5388 dereze_mug, 5389 vavor_mug, 5390 zorar_mug, "
             "5391 zorar_curious, 5392-5397 dereze_mug, 5398 vavor_smirk, 5399-5400 dereze_mug"),
    fade(210, 1, 0.01),
    once(220, [] { take_over_from(six); }),
    fade(230, 0, 0.01, [](Scene& s) { s.end({.story = 101, .objective = 39}); }),
};
// clang-format on

// ---- the fights against knights of light

constexpr The<> vavor = "obj_npc_vavor_cutscene_up_2", revaze = "obj_npc_melody_cutscene_up",
                zivu = "obj_npc_zivu_cutscene_up";
constexpr std::initializer_list<Kind> the_others = {vavor.kind, revaze.kind, zivu.kind},
                                      shut_out = {"prop_ruin_gate_south"};

// Vavor, Revaze and Zivu follow the party in a row, and line up behind the heroine.
bool the_others_catch_up() {
    constexpr double way_in = 490, middle = 600, speed = 2;
    // where Vavor, Revaze and Zivu line up, in this order
    constexpr Vec places[] = {{661, 632}, {636, 640}, {613, 632}};
    bool there = true;
    double behind = 110;  // the x at which the first one starts, out of view; the others start 24 px further left each
    const Vec* place = places;
    each(the_others, [&](Instance& it) {
        if (!it.visible) {
            it.visible = true;
            it.x = behind;
            it.y = middle;
        }
        behind -= 24;
        there &= it.x < way_in ? walk_right(it, way_in, speed) : walk_to(it, place->x, place->y, Facing::up, speed);
        if (place + 1 != std::end(places)) ++place;
    });
    return there;
}
void the_others_leave() {  // Vavor, Revaze and Zivu walk away through the gate in the south
    hide(shut_out);
    each(the_others, [](Instance& it) {
        const Vec way = with_length(Vec{592, 800} - Vec{it.x, it.y}, 2);
        turn(it, Facing::down);
        it.rate = 1;
        it.hspeed = way.x;
        it.vspeed = way.y;
    });
}
void they_are_gone() {
    each(the_others, [](Instance& it) { it.hspeed = it.vspeed = it.rate = 0; });
    hide(the_others);
    show(shut_out);
}

Script<> he_wants_names(Scene& s) {
    co_await knights_attack(s);
    music("mus_danger_zone");
    co_await s.say(
        "5402 mug_luminknight, 5403 vavor_mad, 5404-5405 dereze_mug, 5406 mug_luminknight, 5407 zorar_curious, "
        "5408-5411 dereze_mug");
    co_await beaten(s, [] {
        hide(the_others);
        camera->cut();
    });
    show(the_others);
    co_await beat(24);
    ponder(*heroine);
    co_await s.say(60,
                   "5413 zorar_cry, 5414 zivu_mug, 5415-5416 dereze_mug, 5417 zorar_pout, 5418 vavor_smirk, "
                   "5419-5420 melody_concerned, 5421 dereze_mug, 5422-5423 zorar_curious, 5489-5491, 5424 zorar_yell, "
                   "5425-5426 dereze_mug",
                   2);
    the_others_leave();
    co_await beat(4);
    co_await gather(s);
    co_await beat(3);
    they_are_gone();
    co_await beat(3);
    let_go(s);
}

template <int x, int y>
bool in_a_row() {
    return line_up(x, y, -24, 1);
}
// clang-format off
constexpr Row first_knight[] = {
    hold(10, [] {
        const bool in_place = in_a_row<586, 576>();
        return the_others_catch_up() && in_place;
    }),
    say(15, "5401 mug_unknown"),
    once(20, [](Scene& s) { s.end({.story = 102, .frozen = true}); call("cutscene_101_battle"); }),
};
constexpr Row three_knights[] = {
    hold(10, in_a_row<686, 576>),
    once(20, [](Scene& s) { s.end({.story = 106, .frozen = true}); call("cutscene_105_battle"); }),
};
constexpr Row last_knight[] = {
    hold(10, in_a_row<398, 504>),
    once(20, [](Scene& s) { s.end({.story = 108, .frozen = true}); call("cutscene_108_battle"); }),
};
constexpr Row guardian[] = {
    hold(10, in_a_row<586, 576>),
    say(15, "5442 mug_unknown"),
    once(20, [](Scene& s) { s.end({.story = 110, .frozen = true}); call("cutscene_110_battle_guardia"); }),
};
// clang-format on

// ---- the shaft and the mural, where Dereze explains what the walls tell

bool up_the_shaft() {
    if (heroine->y > 236) {
        if (heroine->x < 988) heroine->x += 0.5;
        if (heroine->x > 992) heroine->x -= 0.5;
    }
    return walk_up(*heroine, 236, 1.5);
}
void walk_on(Scene& s, Ending how) {
    heroine->loose = heroine->posing = false;
    s.end(how);
    regroup();
}
// clang-format off
constexpr Row the_shaft[] = {
    passing(5, close_behind),
    hold(10, up_the_shaft, [] { ponder(*heroine); }),
    say(75, "5427 dereze_mug, 5428-5429 viriv_mug, 5430 zorar_curious, 5431 dereze_mug, 5492 zorar_mug, "
            "5493-5495 zorar_curious, 5496 zorar_mug, 5497-5499 dereze_mug, 5500 zorar_heh, 5530-5533 dereze_mug"),
    once(80, [](Scene& s) { walk_on(s, {.story = story::pit_reached, .objective = 40}); }),
};
constexpr Row the_mural[] = {
    passing(5, close_behind),
    hold(10, [] { return walk_right(*heroine, 440, 1.5); }, [] {
        constexpr double shows_the_wall = 540;
        view_from(heroine->x, std::min(heroine->y, shows_the_wall));
        heroine->posing = true;
        all_look(Facing::up);
        ponder(*heroine);
    }),
    say(75, "5510-5513 spr_dot, 5514-5515 dereze_mug, 5516-5517 zorar_curious, 5518-5523 dereze_happy, 5524 viriv_heh, "
            "5525 zorar_happy, 5526 viriv_goof, 5527 dereze_shy, 5528 zorar_heh, 5529 viriv_heh"),
    once(80, [](Scene& s) {
        camera->follow("obj_char_player");
        walk_on(s, {.story = 105});
    }),
};
// clang-format on

// ---- Guardia, who keeps the book of names

constexpr Tiers<Sprite> spawning = "spr_guardia_spawn";

enum { keeper, left, right };
void keeper_appears(Scene& s) {
    s[keeper] = create("obj_particle_guardia", heroine->x, s.owner->y, -9000);
    s[keeper]->pose(spawning.now(), 0, 1);
    sound("snd_emphasis_effect");
}
void keeper_and_knights(Scene& s) {
    keeper_appears(s);
    for (const int side : {left, right})
        s[side] = knight_rises(heroine->x + (side == left ? -48 : 48), s.owner->y - 16);
}
bool stands_there(Scene& s) { return !s[keeper] || s[keeper]->sprite != spawning.now(); }
void she_is_the_heir() {
    sound("snd_tavi2");
    exclaim(*heroine);
    effect("spr_tavi", heroine->x, heroine->y - 8, {.depth = depths::glow});
}
bool the_others_come() {
    if (vavor->y <= heroine->y + 32) return true;
    for (Instance* one : {&*vavor, &*revaze, &*zivu}) {
        --one->y;
        one->rate = 1;
    }
    return false;
}
void together_in_front() {
    camera->follow("obj_char_player");
    turn(*heroine, Facing::down);
    turn({viriv_follower.kind, dereze_follower.kind}, Facing::right);
    hide(shut_out);
    show(the_others);
}
Script<> book_of_names(Scene& s) {
    co_await startled(s);
    view_from_her(s);
    heroine->posing = true;
    co_await beat(4);
    co_await step_back(s);
    keeper_and_knights(s);
    co_await beat();
    co_await hold([&] { return stands_there(s); });
    co_await s.say(
        "5443 vavor_mad, 5444 zorar_yell, 5445-5446 mug_guardia, 5447 melody_mad, 5448 zivu_mug, "
        "5449 mug_guardia, 5601 mug_guardia, 5602 zorar_yell, 5603-5604 mug_guardia, 5605 viriv_shook, "
        "5606 mug_guardia, 5627 viriv_goof, 5607 mug_guardia, 5608 zorar_yell, 5609-5612 mug_guardia, "
        "5613-5614 zorar_yell, 5628-5630 mug_guardia, 5616-5619 mug_guardia, 5620 zorar_yell, "
        "5621-5622 zorar_sad, 5623 zorar_mug, 5624-5626 mug_guardia, 5631-5632 mug_guardia");
    co_await beaten(s);
    music_mode = MusicMode::room;
    co_await beat(24);
    keeper_appears(s);
    camera->follow(s.owner);
    co_await beat();
    co_await hold([&] { return stands_there(s); });
    co_await s.say(55, "5461-5465 mug_guardia", 60);
    constexpr double sees_both = 28;  // px above her: the view shows her and Guardia from head to foot
    co_await hold([&] { return slid_to(s.owner->y, heroine->y - sees_both, 0.5); });
    she_is_the_heir();
    co_await beat();
    co_await hold([&] { return !s[keeper] || (s[keeper]->alpha = step_to(s[keeper]->alpha, 0, 0.01)) == 0; });
    together_in_front();
    co_await beat();
    co_await hold(the_others_come);
    each(the_others, [](Instance& it) { stand(it); });
    co_await beat(10);
    light_up("spr_light_core", heroine->x, heroine->y, 0.35);
    co_await s.say(61, "5466 viriv_sad, 5467-5468 zorar_mug");
    sound("snd_banner");
    learn_combo(combos::guardian_slash);
    learn_combo(combos::tavi_overdrive);
    stock(items::thorn_ring) = 1;
    co_await s.say(
        "5480-5481 spr_dot, 941107, 941113, 5634 zivu_mug, 5652 melody_concerned, 5635 vavor_mug, "
        "5636 vavor_firedup, 5637 melody_mug, 5638 zorar_pout, 5639 vavor_mug, 5640 zivu_mug, 5642 zorar_pout, "
        "5643-5645 vavor_mug, 5646 zorar_sad, 5647-5648 dereze_mug, 5649 dereze_sad, 5650-5651 dereze_mug",
        2);
    lights_out();
    co_await beat(4);
    co_await hold([] { return faded(1, 0.01) && party([](Instance& it) { return walk_right(it, heroine->x); }); });
    hide(the_others);
    show(shut_out);
    co_await beat(41);
    heroine->posing = false;
    regroup();
    co_await beat();
    co_await fade(0, 0.01);
    co_await beat();
    let_go(s);
}
// clang-format off
constexpr Ambush fights[] = {
    {.kind = "cutscene_101_battle", .plan = {.enemies = {foes::lumiknight}}, .ending = {.story = 103},
     .script = he_wants_names},
    {.kind = "cutscene_110_battle_guardia",
     .plan = {.enemies = {foes::guardia, foes::lumiknight, foes::lumiknight}, .boss = Boss::guardia},
     .ending = {.story = story::guardian_beaten, .objective = 41}, .script = book_of_names}};
// clang-format on
const Ambushes fights_here(fights);
const Scenes here{
    {scenes::a_visitor, a_visitor}, {scenes::first_knight, first_knight},   {scenes::the_shaft, the_shaft},
    {scenes::the_mural, the_mural}, {scenes::three_knights, three_knights}, {scenes::last_knight, last_knight},
    {scenes::guardian, guardian}};
}
