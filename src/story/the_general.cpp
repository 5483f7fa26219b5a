#include <algorithm>

#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/labels.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/ambush.h"
#include "story/chapter_2.h"

// General Saros comes to the laboratory. He is polite, and makes the heroine fight him in a test that nobody can win.
namespace {
constexpr The<> viruzo = "obj_npc_viruzo_cutscene3", dizo = "obj_npc_dizo_cutscene3",
                ravodo = "obj_npc_ravodo_cutscene3", rozir = "obj_npc_rozir_cutscene", saros = "obj_npc_saros_cutscene";
constexpr The<> viruzo4 = "obj_npc_viruzo_cutscene4", dizo4 = "obj_npc_dizo_cutscene4",
                ravodo4 = "obj_npc_ravodo_cutscene4";
constexpr double her_place = 386, his_place = 342, middle = 352;

void officers(Facing way) {
    turn(*viruzo, way);
    turn(*ravodo, way);
    turn(*dizo, way);
}
void two_look(Facing way) {
    turn(*heroine, way);
    turn(*viriv_follower, way);
}
void officers_exclaim() {
    exclaim_straight(*viruzo);
    exclaim_straight(*ravodo);
    exclaim_straight(*dizo);
}

void look_into_the_lab(Scene& s) {
    s.owner->x = 354;
    s.owner->y = 90;
    s.owner->alpha = 0;  // alpha with which draw_card() draws the lesson card about combos
    camera->follow(s.owner);
    game.camera_speed = 1;
    heroine->posing = false;
}
void she_comes_in(Scene& s) {  // the heroine walks to her place while the view still shows the lift
    if (s.clock <= 5 || s.clock > 60 || heroine->posing || !walk_down(*heroine, 295)) return;
    heroine->posing = true;
    viriv_follower->x = heroine->x + 22;
    viriv_follower->y = 314;
    stand(*heroine, Facing::left);
    turn(*viriv_follower, Facing::left);
}
// The only light comes from the open lift. The General throws a long shadow when he steps out of it.
constexpr The<> lift = "prop_lift_door_steel";
enum { shadow };
void lift_opens() {
    if (!lift) return;
    constexpr double one_tone = 0.25;
    lift->frame = 1;
    dusk_falls();
    light_up("spr_light_doorway", lift->x, lift->y, one_tone);
}
void comes_out_of_the_light(Scene& s) {
    if (!lift) return;
    saros->tint = 0x483038;
    s[shadow] = create("obj_particle", saros->x, saros->y, 101.2);
    s[shadow]->pose("spr_saros_long_shadow", 0, 0);
    s[shadow]->yscale = 0;
}
void goes_with_him(Scene& s) {
    if (!s[shadow]) return;
    s[shadow]->x = saros->x;
    s[shadow]->y = saros->y;
    s[shadow]->yscale = step_to(s[shadow]->yscale, 1, 0.02);
}
void lift_closes(Scene& s) {
    lift->frame = 0;
    lights_out();
    dusk_ends();
    destroy(s[shadow]);
}
bool the_lift(Scene& s) {
    if (s.wait == 0) {
        sound("snd_elevator");
        lift_opens();
        officers(Facing::up);
        two_look(Facing::up);
        officers_exclaim();
        exclaim_straight(*viriv_follower);
        exclaim_straight(*heroine);
    }
    if (s.wait == 60) {
        silence();
        sound("snd_footstep");
        show({rozir.kind});
    }
    return s.waited(121);
}
void saros_appears(Scene& s) {
    stand(*rozir, Facing::left);
    comes_out_of_the_light(s);
    show({saros.kind});
    music("mus_general_saros");
    sound("snd_footstep");
}
bool saros_takes_his_place() {  // the heroine moves to the right, to make room for the General
    saros->tint = 0xffffff;
    if (heroine->x < her_place) {
        walk_right(*heroine, her_place);
        ++viriv_follower->x;
        turn(*viriv_follower, Facing::right);
        return false;
    }
    stand(*heroine, Facing::left);
    turn(*viriv_follower, Facing::left);
    if (saros->y < heroine->y) {
        walk_down(*saros, heroine->y);
        return false;
    }
    turn(*viruzo, Facing::right);
    turn(*ravodo, Facing::up);
    turn(*dizo, Facing::down);
    return walk_left(*saros, his_place);
}
bool all_step_back() {
    viriv_narrows(0);
    if (heroine->y < 404) {
        for (Instance* one : {&*ravodo, &*dizo, &*viruzo}) walk_up(*one, 0);
        walk_down(*heroine, 404);
        turn(*saros, Facing::right);
        return false;
    }
    turn(*saros, Facing::down);
    return walk_left(*heroine, middle);
}
void draw_card(Painter& paint, const Instance& mark) {
    if (mark.alpha > 0) lesson_card(paint, combos_card, 90, mark.alpha);
}
bool card(Scene& s, double alpha) {
    if (s.owner->alpha == alpha) return true;
    s.owner->alpha = step_to(s.owner->alpha, alpha, 0.05);
    return false;
}
void draw_swords(Scene& s) {
    lift_closes(s);
    saros->pose("spr_saros_idle");
    game.camera_speed = 0.25;
    camera->follow(saros.kind);
    create("obj_cutsc_ch2_5", heroine->x, heroine->y);
    s.end({.story = 35, .frozen = true});
    call("obj_cutsc_ch2_5");
}
void light_falls(Sprite what, double x, double y, double pace) {  // on the wall and the floor, behind everybody
    Tale& it = tells(what, x, y, pace);
    it.depth = depths::behind_people;
    it.shows = 8;
}
void light_in_the_crack() {
    if (!info(lift->sprite).own) light_falls("spr_lift_comes", lift->x, lift->y, 0.1);
}
// The barrier closes round them while he speaks of it; then one sees what it is fed with.
constexpr Cue they_wait[] = {{2351, light_in_the_crack},
                             {2354, shows<Tale::nothing>},  // the lift has gone past
                             {2363, light_in_the_crack},
                             {2392, [] { light_falls("spr_barrier_closes", 344, 354, 0.06); }},
                             {2401, shows<9>},
                             {2404, shows<Tale::nothing>},
                             {2407, [] { turn(*saros, Facing::left); }},
                             {2415, [] { turn(*saros, Facing::right); }}};
// clang-format off
constexpr Row a_visit[] = {
    passing(5, lift_curtain),
    hold(60, [](Scene& s) { return pan(s, 1 / 600.0, heroine->y); }),
    once(65, [] { ponder(*heroine); }),
    say(70, "2326 zorar_mug, 2327 ravodo_mug, 2328 viruzo_eyesclosed, 2329 viruzo_yell"),
    once(75, [] { turn(*viruzo, Facing::left); exclaim_straight(*ravodo); exclaim_straight(*heroine); }),
    say(80, "2330 ravodo_mug, 2331 viruzo_heh, 2332 viruzo_mug, 2333-2335 ravodo_mug"),
    once(85, [] { turn(*viruzo, Facing::right); }),
    say(90, "2336 viruzo_yell, 2337 viruzo_heh, 2338 ravodo_mug, 2339-2341 dizo_concerned, 2342 viruzo_worried, "
            "2343 ravodo_mug, 2344 viruzo_eyesclosed, 2345 viruzo_concerned, 2346 dizo_mug, 2347 zorar_heh, "
            "2348 zorar_mug, 2349-2350 viruzo_concerned, 2351-2353 viruzo_yell, 2354 viruzo_worried2, "
            "2355 dizo_concerned, 2356 viruzo_eyesclosed"),
    once(95, [] { music_mode = MusicMode::scene; exclaim_straight(*heroine); }),
    say(100, "2357 zorar_yell, 2358-2359 zorar_sad, 2360-2361 viruzo_worried2, 2362 zorar_sad, 2363-2364 zorar_yell"),
    hold(105, the_lift),
    hold(110, [](Scene& s) { return pan(s, -0.04, rozir->y + 33); }),
    hold(115, [](Scene& s) {  // the view moves down along with Rozir, until Ravodo stands above the text box
        s.owner->y += 0.3;
        return walk_down(*rozir, 264);
    }),
    say(120, "2365 viruzo_mug, 2366 rozir_mug, 2481 viruzo_mug, 2367 rozir_mug, 2368 dizo_mug, 2369-2370 ravodo_mug"),
    hold(125, [] { return walk_right(*rozir, her_place); }, saros_appears),
    hold(130, [](Scene& s) { return pan(s, -0.005, saros->y); }),
    hold(135, [](Scene& s) {  // the view goes with him, or he would leave it
        s.owner->y = std::max(s.owner->y, saros->y);
        return walk_down(*saros, 264, 0.5);
    }),
    hold(140, [](Scene& s) { return pan(s, 0.02, heroine->y); }),
    say(145, "2371-2375 saros_mug, 2376 viruzo_yell, 2377 saros_mug"),
    once(150, [] { ponder(*heroine); ponder(*viruzo); }),
    say(155, "2378 viruzo_worried2, 2379-2380 saros_mug, 2381 zorar_sad, 2382-2383 saros_mug, 2384 zorar_mug, "
             "2385-2389 saros_mug"),
    hold(160, saros_takes_his_place, [] { turn(*saros, Facing::left); }),
    say(165, "2390 saros_think, 2391-2393 saros_serious, 2394-2397 saros_think"),
    hold(170, [] { officers(Facing::right); return walk_right(*saros, middle); }),
    say(175, "2398-2399 saros_serious, 2400 zorar_sad, 2401-2403 saros_serious, 2404-2406 saros_think, "
             "2407-2408 saros_mug, 2409 ravodo_mug, 2410 dizo_mug, 2411 viruzo_eyesclosed, 2412 viruzo_worried2, "
             "2413 saros_mug, 2414 zorar_mug, 2415-2417 saros_mug"),
    hold(180, [] { officers(Facing::down); two_look(Facing::down); return walk_down(*saros, 360); },
         [] { stand(*saros, Facing::up); }),
    hold(185, [](Scene& s) { return pan(s, 0.005, saros->y); }),
    say(190, "2418 saros_mug, 2419-2420 zorar_yell, 2421-2424 saros_mug, 2425 zorar_curious, 2426-2427 saros_mug"),
    hold(195, all_step_back, [] {
        stand(*heroine, Facing::up);
        hide({viruzo.kind, dizo.kind, ravodo.kind});
        show({viruzo4.kind, dizo4.kind, ravodo4.kind});
    }),
    say_unseen(200, "2428 dizo_concerned, 2429 zorar_gun, 2430 saros_mug"),
    passing(201, [] { music("mus_battle_vs_general_saros"); }),
    once(205, [] { sound("snd_banner"); }),
    hold(210, [](Scene& s) { return card(s, 1); }),
    say(215, "9554-9557 spr_dot"),
    hold(220, [](Scene& s) { return card(s, 0); }),
    hold(225, [] { return acts(*saros, "spr_saros_battle_start", 26); }, [] { saros->pose("spr_saros_idle", 0, 1); }),
    once(230, draw_swords),
};
// clang-format on

// ---- the duel with the General

void fight(Scene& s) {
    constexpr int general = foes::saros;  // the same enemy on all difficulties
    heroine->stop();
    hide({viriv_follower.kind, saros.kind});
    battle_overlays(true);
    note_enemy(general);
    start_battle({.enemies = {general},
                  .centre = *saros,
                  .in_place = true,
                  .plot_armour = true,
                  .until_combo = true,
                  .own_music = true,
                  .after = &scene_goes_on});
    s.owner->x = heroine->x;
    s.owner->y = heroine->y;
}
void it_is_over(Scene& s) {
    battle_overlays(false);
    music_mode = MusicMode::room;
    show({saros.kind});
    stand(*saros, Facing::down);
    saros->sprite = "spr_saros_down";
    hide({viriv_follower.kind});
    viriv_follower->xscale = 1;
    log_for_owner("Viriv");
    game.camera_speed = 0.25;
    camera->follow(s.owner);
    stand(*heroine, Facing::up);
    heroine->posing = true;
}
bool they_come_down() {
    for (Instance* one : {&*ravodo4, &*dizo4, &*viruzo4, &*rozir}) {
        one->visible = true;
        walk_down(*one, 1000);
    }
    return ravodo4->y >= saros->y - 8;
}
bool general_leaves() {
    for (Instance* one : {&*saros, &*rozir}) walk_up(*one, 0);
    return curtain_down();
}
constexpr The<> core = "obj_core_under_coat";
void core_under_his_coat() {
    if (!info(saros->sprite).own) create(core.kind, saros->x, saros->y, saros->depth - 1);
}
constexpr Cue she_hears_it[] = {{2435, core_under_his_coat}, {2448, [] { destroy_all(core.kind); }}};
// clang-format off
constexpr Row a_test[] = {
    once(275, fight),
    hold(276, battle_over, it_is_over),
    say(350, "2431 saros_mug"),
    hold(355, they_come_down, [] { for (Instance* one : {&*ravodo4, &*dizo4, &*viruzo4, &*rozir}) stand(*one); }),
    say(360, "2432 viruzo_worried2, 2433 zorar_hurt, 2434-2436 saros_mug, 2437 zorar_hurt, 2438-2439 zorar_sad, "
             "2448 saros_mug"),
    once(365, [] { exclaim_straight(*heroine); }),
    say(370, "2449 zorar_curious, 2450-2454 saros_mug"),
    once(375, [] { turn(*saros, Facing::up); }),
    say(380, "2457 saros_mug, 2458 rozir_mug, 2459-2462 saros_mug, 2463 spr_dot, 2464 saros_mug, 2465 viruzo_heh, "
             "2466-2472 saros_mug, 2463 spr_dot, 2473 saros_mug"),
    once(385, drop_curtain),
    hold(390, general_leaves, [](Scene& s) {
        s.end({.story = story::may_fly, .objective = 16, .frozen = true});
        next_room({.room = "rm_13_vss_east_dock", .x = 665, .y = 205, .walk_layer = walk_layers::ground});
    }),
};
// clang-format on

// ---- back at the dock

enum { viriv };
void space_tells_the_clock(Scene& s) {  // for testers: the space key logs the scene's clock
    if (device::pressed(device::space)) log(decimal(s.clock));
}
void sit_down(Scene& s) {
    stand(*heroine, Facing::down);
    heroine->posing = true;
    hide({viriv_follower.kind});
    s[viriv] = create_on("Objects", "obj_viriv_cutscene", heroine->x + 24, heroine->y);
    s[viriv]->pose("spr_viriv_left", 0, 0.125);
}
// clang-format off
constexpr Row so_polite[] = {
    passing(5, lift_curtain),
    say(60, "2474 viriv_sad, 2475 zorar_sad"),
    once(65, [] { ponder(*heroine); }),
    say(130, "2476 zorar_sad"),
    once(170, [] { ponder(*heroine); }),
    say(245, "2477 zorar_sad, 2478 zorar_mug, 2479 viriv_mug, 2480 zorar_mug, 2483 viriv_happy"),
    hold(250, [](Scene& s) { return --s[viriv]->x <= heroine->x; }, [](Scene& s) { destroy(s[viriv]); }),
    once(255, [](Scene& s) {
        heroine->posing = false;
        show({viriv_follower.kind});
        s.end({.story = story::off_to_the_sea});
    }),
};

constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch2_4", .script = a_visit, .when = {.story = story::test_ahead},
     .begins = Begins::by_itself, .story = 34,
     .first = look_into_the_lab, .always = [](Scene& s) { she_comes_in(s); goes_with_him(s); }, .cues = they_wait,
     .over_all = draw_card},
    {.kind = "obj_cutsc_ch2_5", .script = a_test, .when = {.story = 35}, .story = 36,
     .cues = she_hears_it, .clock = 275},
    {.kind = "obj_cutsc_ch2_6", .script = so_polite, .when = {.story = story::may_fly}, .begins = Begins::by_itself,
     .first = sit_down, .always = space_tells_the_clock},
};
// clang-format on
const PlacedScenes here(scenes);
}
