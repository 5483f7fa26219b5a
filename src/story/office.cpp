#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/chapter_2.h"
#include "story/together.h"

// The commander wants to see the heroine: a call at the dock, and two visits to his office.
namespace {
constexpr The<> viruzo = "obj_npc_viruzo_cutscene2", dizo = "obj_npc_dizo_cutscene2",
                ravodo = "obj_npc_ravodo_cutscene2";

// ---- the east dock

void side_by_side(Scene&) {
    heroine->posing = true;
    stand(*heroine, Facing::down);
    viriv_beside(24);
    turn(*viriv_follower, Facing::down);
}
// clang-format off
constexpr Row call_from_dizo[] = {
    passing(5, lift_curtain),
    say(60, "1774 viriv_mug, 1775 zorar_happy"),
    once(65, [] { sound("snd_mission_control_comms"); exclaim_high(*heroine); }),
    beat(95, 1),
    beat(125, 1),
    say(130, "1776 zorar_curious"),
    once(135, [] { sound("snd_notice"); }),
    say(140, "1557 dizo_concerned, 1558 dizo_mug, 1559 zorar_mug, 1560 zorar_sad, 1561 dizo_mug, "
             "1562 dizo_concerned, 1563-1565 dizo_mug, 1566 zorar_yell"),
    once(145, [] { sound("snd_buzzer"); }),
    say(150, "1707 viriv_shook, 1567 zorar_heh, 1568 viriv_confident, 1569 zorar_pout, 1710 viriv_heh"),
    once(155, [] { sound_unless_playing("snd_banner"); }),
    say(160, "1711 spr_dot"),
    passing(165, [](Scene& s) {
        stay_beside();
        s.end({.story = story::summoned, .objective = 15});
    }),
};
// clang-format on

// ---- the first visit to the commander's office

constexpr double desk_view = 187;
void before_the_desk(Scene& s) {
    s.owner->x = 184;
    s.owner->y = desk_view;
    camera->follow(s.owner);
    game.camera_speed = 1;
    stand(*heroine, Facing::up);
    heroine->posing = true;
    viriv_follower->x = heroine->x;
    viriv_follower->y = heroine->y;
    turn(*viriv_follower, Facing::up);
}
void they_look_up() {
    turn(*ravodo, Facing::down);
    turn(*dizo, Facing::down);
    exclaim_straight(*ravodo);
    exclaim_straight(*dizo);
    exclaim_straight(*viruzo);
}
// Viriv comes out from behind the heroine, where nobody would see her, and both walk up to the officers
bool up_to_them() {
    viriv_follower->x = step_to(viriv_follower->x, heroine->x + 24, 1);
    viriv_follower->y = heroine->y;
    return walk_up(*heroine, 226);
}
void bag_down() {
    create("obj_cutscene_actor", heroine->x + 46, heroine->y, -heroine->y)->pose("spr_ticking_bag", 0, 1);
}
// `who` leaves through the door at the upper left; the view moves up until the door can be seen
bool walks_out(Scene& s, Instance& who) {
    constexpr double below_the_wall = 135, door_x = 80, door_seen = 166;
    s.owner->y = glide(s.owner->y, door_seen, 0.05);
    if (who.y <= below_the_wall) return walk_left(who, door_x);
    walk_up(who, below_the_wall);
    return false;
}
bool view_returns(Scene& s) {
    s.owner->y = glide(s.owner->y, desk_view, 0.1);
    return s.owner->y > desk_view - 1;
}
void drinks_coffee() {
    viruzo->pose("Viruzo_Coffee", 0, 1);
    ponder(*heroine);
}
void they_ponder() {
    ponder(*viruzo);
    ponder(*dizo);
}
void viruzo_looks(Facing way) { viruzo->pose(turned("spr_viruzo_down", way), 0, 0); }
void leave_office(Scene& s, const Ending& how, const Warp& to) {
    heroine->posing = false;
    s.end(how);
    next_room(to);
}
// What is told lies on the rug between them.
constexpr double rug_x = 184, rug_y = 185;
void on_the_rug(Sprite what, double pace) {
    destroy_all(tale.kind);
    tells(what, rug_x, rug_y, pace).depth = depths::behind_people;
}
void six_towns() { on_the_rug("spr_six_towns", 0.05); }
void dizos_plans() {
    on_the_rug("spr_another_sheet", 0.04);
    tale->shows = 7;
}
constexpr Cue on_his_rug[] = {{2240, six_towns},
                              {2246, shows<Tale::nothing>},
                              {2259, six_towns},
                              {2260, shows<2>},
                              {2261, shows<4>},
                              {2262, shows<6>},
                              {2263, shows<Tale::nothing>},
                              {2300, dizos_plans},
                              {2304, shows<Tale::nothing>}};
constexpr int answered = 2;  // value of the flags office_calls and general_calls after the visit
// clang-format off
constexpr Row a_job[] = {
    once(5, they_look_up),
    hold(6, up_to_them, bag_down),
    say(10, "2223 zorar_mug, 2224-2225 viruzo_mug, 2226 viruzo_worried, 2227 viruzo_worried2, 2228 zorar_mug, "
            "2229 zorar_curious, 2230 viruzo_heh"),
    beat(15, 61, [] { turn(*ravodo, Facing::up); turn(*dizo, Facing::up); drinks_coffee(); }),
    say(20, "2231-2233 viruzo_yell, 2234 ravodo_mug, 2235 dizo_mug, 2236 ravodo_mug, 2237 viruzo_heh, 2238 viruzo_mug"),
    once(25, [] { viruzo_looks(Facing::up); }),
    say(30, "2239 viruzo_mug, 2324 viruzo_heh, 2240 viruzo_mug, 2241 zorar_happy, 2242 viriv_happy, 2243 zorar_heh, "
            "2244 viriv_hmph"),
    once(35, [] { viruzo_looks(Facing::down); }),
    say(40, "2245 viruzo_mug"),
    once(45, [] { viruzo_looks(Facing::right); }),
    say(50, "2246 viruzo_mug, 2247-2248 ravodo_mug, 2249 viruzo_mug, 2250 viruzo_heh, 2251 ravodo_mug"),
    once(55, [] { viruzo_looks(Facing::left); }),
    say(60, "2252 viruzo_mug, 2253-2254 dizo_mad, 2255 viruzo_eyesclosed"),
    once(65, drinks_coffee),
    say(70, "2256 viruzo_heh, 2257 viruzo_mug, 2258 dizo_concerned, 2259-2260 ravodo_mug"),
    once(75, [] { viruzo_looks(Facing::down); }),
    say(80, "2261-2262 viruzo_concerned, 2263-2264 viruzo_yell, 2325 spr_dot, 2325, 2325"),
    once(85, [] { exclaim_straight(*heroine); exclaim_straight(*viriv_follower); }),
    say(90, "2265-2269 zorar_yell, 2270 viriv_mad, 2271-2272 viruzo_yell, 2273-2274 viruzo_worried, "
            "2275-2276 viruzo_worried2, 2277 viruzo_worried, 2278 viruzo_eyesclosed, 2279 viriv_sad, 6012 ravodo_mug, "
            "6013-6015 viruzo_worried, 2280 viruzo_eyesclosed"),
    hold(95, [] { return acts(*viruzo, "Viruzo_Hope", 10); }),
    say(100, "2281-2282 viruzo_concerned, 2283 ravodo_mug, 2284 dizo_mug, 2285-2286 viruzo_yell, 2287 dizo_concerned, "
             "2288 dizo_mad, 2289 viruzo_concerned, 2290 viruzo_yell, 2291 dizo_mad, 2292 viruzo_worried2"),
    once(105, [] { viruzo_looks(Facing::down); turn(*ravodo, Facing::down); they_ponder(); }),
    say(110, "2293 ravodo_mug, 2294 zorar_curious, 2295-2296 ravodo_mug"),
    once(115, [] { turn(*ravodo, Facing::up); they_ponder(); }),
    say(120, "2297-2298 viruzo_worried2, 2299 zorar_curious, 2300-2301 viruzo_heh, 2302 dizo_mad, 2303 viruzo_mug, "
             "2304 dizo_mug, 2305 dizo_concerned, 2306 ravodo_mug, 2307 dizo_mad, 2308 ravodo_mug, 2309 dizo_mad, "
             "2310 dizo_concerned"),
    hold(125, [] { return acts(*viruzo, "Viruzo_Hope", 10); }),
    say(130, "2311 viruzo_heh"),
    once(135, [] { viruzo_looks(Facing::down); }),
    say(140, "2312 viruzo_yell"),
    hold(145, [](Scene& s) { return walks_out(s, *viruzo); }, [] { destroy_all(viruzo.kind); }),
    hold(150, [](Scene& s) { return walks_out(s, *dizo); }, [] { destroy_all(dizo.kind); }),
    hold(155, [](Scene& s) { return walks_out(s, *ravodo); }, [] { destroy_all(ravodo.kind); }),
    hold(157, view_returns),
    say(160, "2313 zorar_sad, 2314 viriv_mug, 2315 viriv_confident, 2316 zorar_yell, 2317 zorar_mug"),
    once(165, drop_curtain),
    hold(170, curtain_down, [](Scene& s) {
        leave_office(s, {.story = story::test_ahead, .objective = 16, .flag = flags::office_calls,
                         .value = answered, .frozen = true},
                     {.room = "rm_18_vss_nexus_lab", .x = 352, .y = 256, .walk_layer = walk_layers::ground});
    }),
};
// clang-format on

// ---- the second visit: the General calls on a screen

struct Black : Instance {  // a black cover over everybody, while only one voice is heard
    static constexpr double pace = 0.005;
    bool leaves = false;
    void start() override {
        depth = -9997;
        alpha = 0;
    }
    void step() override {
        alpha = step_to(alpha, leaves ? 0 : 1, pace);
        if (leaves && alpha == 0) destroy(*this);
    }
    void draw(Painter& paint) const override { paint.rectangle(view.x, view.y, view.width, view.height, 0, alpha); }
};
constexpr The<Black> black = "obj_black";
const Types types{row<Black>(black.kind)};

void monitor(double y, Sprite shows) { create("obj_facemonitor_saros", heroine->x, y, -7002)->pose(shows); }
void everybody_exclaims() {
    for (const Instance* one : {&*ravodo, &*dizo, &*viruzo}) exclaim_straight(*one);
    exclaim_straight(*heroine);
    exclaim_straight(*viriv_follower);
}
void alarm() { sound("snd_quenby_warning_alarm"); }
void a_town_goes_out() {
    constexpr The<> map = "prop_wall_screen_big";
    create("obj_cutscene_actor", map->x - 6, map->y - 11, map->depth - 1)->pose("spr_town_without_light", 0, 1);
}
constexpr Cue on_the_map[] = {{2657, a_town_goes_out}};
// clang-format off
constexpr Row the_general_calls[] = {
    once(5, they_look_up),
    hold(6, up_to_them),
    say(10, "2561-2562 viruzo_mug, 2563-2565 zorar_mug, 2566 zorar_sad, 2567 zorar_cry, 2568 viruzo_worried"),
    beat(15, 61, [] { ponder(*heroine); }),
    say(20, "2608 zorar_curious, 2569 viruzo_worried2"),
    once(25, [] { exclaim_straight(*heroine); }),
    say(30, "2570 zorar_pout, 2571 viruzo_eyesclosed"),
    once(35, [] {
        monitor(186, "spr_facemonitor_saros");
        sound("snd_mission_control_comms");
        night_falls(0x6a5052);  // the light is turned down for the screen
    }),
    say(40, "2572-2576 saros_mug, 2577 zorar_curious, 2578-2579 saros_mug, 2580 zorar_sad, 2581-2582 zorar_yell, "
            "2583-2587 saros_mug, 2588 zorar_sad, 2589 saros_mug, 2590-2592 zorar_sad, 2593-2594 saros_mug, "
            "2595-2597 dizo_concerned, 2598 saros_mug, "
            "2599 zorar_yell, 2600 viruzo_yell, 2682 viriv_yell, 2601 zorar_yell, 2625-2626 viruzo_worried2, "
            "2627 zorar_sad, 2602 saros_mug, 2609-2610, 2603, 2611-2614, "
            "2615-2617 saros_think, 2618 zorar_sad, 2619-2621 saros_mug, "
            "2622 zorar_cry, 2604 zorar_sad, 2623, 2624 ravodo_mug, 2628-2630, 2631-2632 zorar_yell"),
    once(45, fall_silent),
    say(50, "2633 saros_mug"),
    once(53, [] { music("mus_general_saros"); everybody_exclaims(); }),
    say(57, "2634-2635 saros_mug, 2636 dizo_mug, 2637 ravodo_mug, 2638-2642 saros_mug"),
    hold(60, [](Scene& s) {
        if (s.wait == 0) silence();
        if (s.wait == 59) { sound("snd_comet"); monitor(171, "spr_facemonitor_murkslayer"); }
        return s.waited(180);
    }),
    say(63, "2643 saros_mug"),
    beat(66, 240, [] { create(black.kind, heroine->x, heroine->y); }),
    say(70, "2676 spr_dot"),
    beat(75, 240, [] { black->leaves = true; }),
    say(80, "2644-2645 saros_mug, 2646 spr_dot, 2677 ravodo_mug, 2678 dizo_mad, 2679 viruzo_eyesclosed, "
            "2647 saros_mug, 2648-2649 zorar_mug, 2650 zorar_sad, 2651-2653 saros_mug"),
    once(86, [] { fall_silent(); alarm(); red_flash(); }),
    once(141, [] { everybody_exclaims(); alarm(); }),
    once(196, alarm),
    once(251, [] { music("mus_code_blue"); sound("snd_mission_control_comms"); }),
    say(256, "2654 saros_serious, 2655 spr_dot, 2656 saros_serious, 2657 spr_dot, 2681 viruzo_yell, "
             "2680 saros_serious, 2658, 2660, 2659 spr_dot, 2661 zorar_yell, 2662 zorar_gun, 2671-2672 saros_serious, "
             "2673 zorar_yell, 2663-2665, 2674 saros_think, 2666 saros_serious, 2667 viruzo_worried2, 2668 zorar_mug"),
    once(259, [] { sound_unless_playing("snd_banner"); }),
    say(261, "2669-2670 spr_dot"),
    once(266, drop_curtain),
    hold(271, curtain_down, [](Scene& s) {
        leave_office(s, {.story = story::copernicus_dark, .objective = 18, .flag = flags::general_calls,
                         .value = answered, .frozen = true},
                     {.room = "rm_13_vss_east_dock", .x = 665, .y = 205, .walk_layer = walk_layers::ground});
    }),
};

constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch2_2", .script = call_from_dizo, .when = {.story = story::at_the_dock},
     .begins = Begins::by_itself, .always = side_by_side},
    {.kind = "obj_cutsc_ch2_3", .script = a_job,
     .when = {.story = story::summoned, .flags = {{flags::office_calls, 1}}},
     .begins = Begins::by_itself, .story = 32, .first = before_the_desk, .cues = on_his_rug, .clock = -60},
    {.kind = "obj_cutsc_ch2_8", .script = the_general_calls,
     .when = {.story = story::core_buried, .flags = {{flags::general_calls, 1}}},
     .begins = Begins::by_itself, .story = story::sent_to_copernicus, .first = before_the_desk,
     .cues = on_the_map, .clock = -60},
};
// clang-format on
const PlacedScenes here(scenes);
}
