#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/state.h"
#include "core/tiers.h"
#include "doors/gate.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// The heroine and Viriv enter the headquarters in borrowed uniforms, free the prisoner without a name, and flee with
// him.
namespace {

// ---- two guards, whose uniforms the heroine and Viriv take

constexpr double hall = 760;
enum { red_guard, green_guard };
void guards_come(Scene& s) {
    s[red_guard] = create_on("Objects", "obj_soldier_02", hall + 10, 704);
    s[green_guard] = create_on("Objects", "obj_soldier_01", hall - 16, 714);
    s[red_guard]->sprite = "spr_soldier_red_right";
    s[green_guard]->sprite = "spr_soldier_green_right";
}
// The guards stop where they do not hide the heroine: to the left of her or, if she is up at the cells, below her.
bool guards_run(Scene& s) {
    constexpr double end_of_cells = 640, furthest_right = 902, apart = 24;
    const bool at_the_cells = heroine->y < end_of_cells;
    const double x = at_the_cells ? furthest_right : std::min(furthest_right, heroine->x - apart);
    return together({walk_to(*s[red_guard], x - apart, 662, Facing::right, 2),
                     walk_to(*s[green_guard], x, 674, at_the_cells ? Facing::up : Facing::right, 2)});
}
bool into_the_hall(Scene& s) {
    heroine->posing = true;
    // Both take the same corner, so Viriv lets her go first.
    const bool near_her = length(Vec{viriv_follower->x - heroine->x, viriv_follower->y - heroine->y}) < 36;
    return together({walk_to(*s[red_guard], hall - 20, 722, Facing::down, 2),
                     walk_to(*s[green_guard], hall + 20, 722, Facing::down, 2),
                     walk_to(*heroine, hall, 770, Facing::up, 1.5),
                     walk_to(*viriv_follower, hall + 24, 772, Facing::up, near_her ? 0.75 : 1.5)});
}
void fight_guards(Scene& s) {
    runner->x = hall;
    runner->y = 722;
    destroy(s[red_guard]);
    destroy(s[green_guard]);
    challenge({.enemies = {foes::vessel, foes::vessel}, .centre = s.owner, .in_place = true, .after = &scene_goes_on},
              tiers::ex);  // at ZX difficulty, too, these enemies are only EX
}
// The value of game.story decides which clothes the party wears.
void dress(int story) {
    game.story = story;
    turn(Facing::down);
    regroup();
}
// Moves the heroine's trail, which Viriv follows, to her right: Viriv then stands beside her until they walk.
void viriv_beside_her() {
    for (std::size_t i = 0; i < heroine->trail.size(); ++i)
        heroine->trail[i].x = heroine->x + 1.5 * static_cast<double>(i);
}
// clang-format off
constexpr Row two_guards[] = {
    once(10, [] { game.story = 61; sound("snd_notice"); exclaim(*heroine); }),
    hold(25, comes_beside),
    once(30, guards_come),
    hold(35, guards_run, [](Scene& s) { each(us, [&](Instance& it) { turn_to(it, *s[green_guard]); }); }),
    say(60, "923010 spr_mug_veltrix_soldier_red, 923011 spr_mug_veltrix_soldier_green, 923012 zorar_gun, "
            "923013 spr_mug_veltrix_soldier_red"),
    hold(65, into_the_hall),
    hold(70, warning_seen),
    once(120, fight_guards),
    hold(125, battle_over, return_to_room),
    fade(130, 1, 0.05, [] {
        show({"obj_interact_prison_soldiers", "obj_npc_prison_1"});
        dress(story::in_uniform);
        viriv_beside_her();
    }),
    say(190, "923014 spr_dot"),
    fade(200, 0, 0.05),
    say(230, "923015 spr_mug_veltrix_soldier_red, 923016 spr_mug_veltrix_soldier_green, "
             "923017 spr_mug_veltrix_soldier_red, 923018 spr_mug_veltrix_soldier_green"),
    ends(240, {.story = story::in_uniform, .objective = 31}),
};
// clang-format on

// ---- the cell of the prisoner, Dereze

constexpr The<> prisoner = "obj_prison_dereze";
void he_gets_up() {
    hide({prisoner.kind});
    game.dereze_here = true;
    dress(story::dereze_free);
    heroine->posing = true;
    const auto place = [](Instance& who, double x, double y, Facing way) {
        who.x = x;
        who.y = y;
        stand(who, way);
    };
    place(*heroine, prisoner->x - 22, prisoner->y + 24, Facing::right);
    place(*viriv_follower, prisoner->x - 48, prisoner->y + 18, Facing::right);
    place(*dereze_follower, prisoner->x + 12, prisoner->y + 24, Facing::left);
}
// clang-format off
constexpr Row the_cell[] = {
    hold(5, comes_beside, [] {
        all_look(Facing::up);
        dusk_falls();
        // the same light as in the heroine's dream of this cell
        light_up("spr_light_cell", prisoner->x, prisoner->y + 4, 0.2);
    }),
    once(60, [] { ponder(*prisoner); }),
    say(120, "923030 dereze_mug_noname, 923031 spr_mug_veltrix_soldier_green, 923032 dereze_mug_noname, "
             "923033 spr_mug_veltrix_soldier_green"),
    fade(130, 1, 0.05, he_gets_up),
    fade(190, 0, 0.05),
    say(220, "923034 zorar_mug, 923035 dereze_mug_noname, 923036 dereze_mug_noname, 923037 zorar_sad"),
    once(230, [] { ponder(*dereze_follower); }),
    say(300, "923038 dereze_mug, 923039 viriv_happy, 923040 dereze_mug"),
    // the party recovers here, since there is no save station on the way from the sewer to the next fight
    once(303, [] {
        game.rest();
        sound("snd_quenby_item_obtained");
    }),
    say(306, "952121 spr_dot"),
    once(310, drop_curtain),
    hold(311, curtain_down, [](Scene& s) {
        heroine->posing = false;
        s.end({.story = story::alarm, .objective = 32, .frozen = true});
        warp({.room = "rm_36_veltrix_hq_2", .x = 1138, .y = 288, .walk_layer = walk_layers::ground, .hidden = true});
    }),
};
// clang-format on

// ---- the escape from the headquarters

constexpr The<> her = "obj_npc_zorar_cutscene", him = "obj_npc_dereze_cutscene", viriv = "obj_npc_viriv_cutscene",
                her2 = "obj_npc_zorar_cutscene_2", him2 = "obj_npc_dereze_cutscene_2",
                viriv2 = "obj_npc_viriv_cutscene_2", him3 = "obj_npc_dereze_cutscene_3",
                viriv3 = "obj_npc_viriv_cutscene_3", south = "camera_target_1", west = "camera_target_2";
enum { machine, running };

constexpr int outside = 73;  // value of game.story: this scene goes on in the hall below, outside the lift shaft
bool three_alarms(Scene& s) {
    constexpr int apart = 55;
    if (s.wait == 0) fall_silent();
    if (s.wait % apart == 0 && s.wait < 3 * apart) sound("snd_quenby_warning_alarm");
    runner->red = step_to(runner->red, 1, 0.1);
    return s.wait++ == 3 * apart;
}
bool red_fades() {
    if (same(runner->red, 0)) {
        runner->red = 0;
        return true;
    }
    runner->red = step_to(runner->red, 0, 0.1);
    return false;
}
void machine_comes(Scene& s) {
    constexpr Tiers<Sprite> looks = "spr_vessel2_idle_shields";
    s[machine] = create("obj_murk", heroine->x, heroine->y - 148, depths::behind_people);
    s[machine]->pose(looks.now(), 0, 1);
    sound("snd_drone");
}
void machine_lands(Scene& s) {
    shake();
    sound("snd_appear_another");
    sound("snd_footstep");
    turn(*her2, Facing::up);
    turn(*him2, Facing::up);
    view_from(s[machine]->x, s[machine]->y);
}
void fight_machine(Scene& s) {
    game.story = story::escape;
    heroine->stop();
    hide({her2.kind, him2.kind, viriv_follower.kind});
    challenge({.enemies = {foes::heavy_vessel},
               .centre = s.owner,
               .in_place = true,
               .from = {her2.kind, him2.kind},
               .after = &endings::soldiers});
}
void after_the_machine() {
    battle_overlays(false);
    back_to_her();
    stand_in({});
}
void turn_to_run(Scene& s) {
    s[running] = create("obj_cutscene_actor_story60", her2->x, her2->y, her2->depth - 1);
    s[running]->pose("spr_zorar_down", 0, 0);
    hide({her2.kind});
    him2->sprite = "spr_dereze_down";
}
bool run(Scene& s) {
    if (viriv2->y >= 1280) return true;
    for (Instance* one : {&*viriv2, &*s[running], &*him2}) one->y += 2;
    s[running]->rate = him2->rate = 1;
    viriv2->sprite = "spr_viriv_down";
    return false;
}
// clang-format off
constexpr Row flight[] = {
    fade(1, 0, 0.01, [] { her2->rate = 1; }),
    say(61, "4513 zorar_hurt, 4464 dereze_mug, 4465 viriv_yell, 4466 spr_dot"),
    once(66, [] { exclaim(*her2); exclaim(*him2); }),
    once(71, machine_comes),
    hold(76, [](Scene& s) { return !s[machine] || (s[machine]->y += 4) >= heroine->y - 48; }, machine_lands),
    say(81, "4467 dereze_mug, 4468 zorar_yell, 4514 zorar_yell, 4515 viriv_yell"),
    hold(86, [] { return walk_down(*viriv2, 1168); }, [] { ponder(*her2); }),
    say(91, "4469 dereze_mug, 4516 zorar_sad, 4470 dereze_mug"),
    once(96, [] { turn(*her2, Facing::right); turn(*him2, Facing::left); }),
    say(101, "4471-4475 dereze_mug"),
    say(201, "4476 zorar_yell"),
    once(206, [] { her2->pose("spr_zorar_gunpose_up", 0, 0); turn(*him2, Facing::up); }),
    say(211, "4477 zorar_gun, 4478 dereze_mug"),
    once(246, fight_machine),
    hold(302, battle_over, after_the_machine),
    hold(311, [] { return walk_up(*viriv2, 1088, 2); }, turn_to_run),
    say(316, "4479 viriv_yell"),
    hold(321, run),
    fade(326, 1, 0.05),
    once(401, [] {
        game.story = 75;
        warp({.room = "rm_34_wasteland_zone_1", .x = 150, .y = 488, .facing = Facing::down,
              .walk_layer = walk_layers::ground, .hidden = true});
    }),
    fade(461, 0, 0.01),
    say(466, "4480 viriv_cry, 4481 zorar_yell, 4482 dereze_mug, 4483 zorar_yell, 4484 dereze_mug, 4485 zorar_pout, "
             "4486-4489 dereze_mug, 4490 zorar_yell"),
    hold(471, [] { walk_left(*him3, heroine->x); return walk_right(*viriv3, heroine->x); },
         [] { take_over_from({"obj_npc_zorar_cutscene_3", him3.kind, viriv3.kind}); }),
    ends(481, {.story = 76, .objective = 33}),
};
constexpr Row alarm_rings[] = {
    hold(4, three_alarms),
    hold(9, red_fades, [] { music("mus_outbreak"); }),
    say(14, "4457-4458 spr_dot"),
    hold(19, [](Scene& s) {
        if (s.wait == 0) { exclaim(*her); exclaim(*him); exclaim(*viriv); }
        return s.wait++ == 60;
    }),
    hold(54, [] { return view_slid(*south); }),
    hold(59, [](Scene& s) { return ++s.wait > 60 && view_slid(*west, true); }),
    hold(94, [](Scene& s) { return ++s.wait > 60 && view_back(); }, [] { ponder(*her); }),
    say(99, "4459-4460 zorar_yell, 4461 dereze_mug, 4462 zorar_yell, 4463 dereze_mug"),
    fade(104, 1, 0.05, [] { sound("snd_appear_another"); }),
    once(149, [] {
        game.story = outside;
        warp({.room = "rm_35_veltrix_hq_1", .x = 831, .y = 1059, .walk_layer = walk_layers::ground, .hidden = true});
    }),
    once(188, [](Scene& s) { s.play(flight); }),
};
Script<> the_alarm(Scene& s) {
    co_await beat(10);
    lift_curtain();
    mark_view();
    // A saved game may lie in the middle of the flight.
    game.story == outside ? s.play(flight) : s.play(alarm_rings);
}
// clang-format on

// ---- Rozir bars the way through the wasteland

constexpr The<> zorar = "obj_npc_zorar_cutscene_4", dereze = "obj_npc_dereze_cutscene_4",
                third = "obj_npc_viriv_cutscene_4", rozir = "obj_npc_rozir_cutscene_4";
constexpr std::initializer_list<Kind> on_the_road = {zorar.kind, dereze.kind, third.kind, rozir.kind};
enum { sparks = 0, last_spark = 4 };

void stop_them(Scene&) {
    banner->leave();  // it would lie over their signs
    heroine->posing = true;
    each(us, exclaim);
}
void she_comes(Scene& s) {
    s.owner->x = rozir->x;
    s.owner->y = rozir->y + 24;
    camera->follow(s.owner);
    rozir->y -= 140;
    stand(*rozir, Facing::down);
    show({rozir.kind});
    sound("snd_flyby");
}
bool in_front_of_her() {
    return together({walk_to(*heroine, zorar->x, zorar->y, Facing::up, 1.5),
                     walk_to(*viriv_follower, third->x, third->y, Facing::up, 1.5),
                     walk_to(*dereze_follower, dereze->x, dereze->y, Facing::up, 1.5)});
}
void fight_rozir(Scene&) {
    game.camera_speed = 0.25;
    hide(on_the_road);
    challenge({.enemies = {foes::rozir},
               .centre = *rozir,
               .boss = Boss::rozir,
               .in_place = true,
               .from = {zorar.kind, dereze.kind},
               .after = &endings::rozir},
              tiers::ex);  // at ZX difficulty, too, Rozir is only EX
}
void she_rises(Scene& s) {
    battle_overlays(false);
    s.owner->y = rozir->y + 44;
    camera->follow(s.owner);
    fall_silent();
    rozir->pose("spr_rozir_idle", 0, 1);
    sound("snd_mad_voltage");
    shake();
    constexpr Vec around[] = {{-72, -8}, {-40, 20}, {0, 28}, {40, 20}, {72, -8}};
    for (int i = sparks; i <= last_spark; ++i) {
        s[i] = create("obj_cutscene_actor", dereze->x + around[i].x, dereze->y + around[i].y, -8000);
        s[i]->pose("spr_electric_purple", i, 1);
    }
}
void he_shows_it(Scene&) {
    sound("snd_phase_mode");
    dereze->pose("spr_phase_mode_transform", 0, 1);
}
// clang-format off
constexpr Row the_road[] = {
    once(5, stop_them),
    once(40, she_comes),
    hold(45, [] { return (rozir->y += 5) >= rozir->start_y; }, [] { shake(); sound("snd_appear_another"); }),
    hold(70, in_front_of_her, [] { stand_in(on_the_road); stand(*zorar, Facing::up); stand(*dereze, Facing::up); }),
    say(90, "923050 rozir_mug, 923051 dereze_mug, 923052 rozir_mad, 923053 zorar_curious, 923054 rozir_sad"),
    passing(95, battle_nears),
    hold(100, warning_seen),
    once(150, fight_rozir),
    hold(200, battle_over, she_rises),
    say(240, "923055 rozir_mad, 923056 viriv_shook, 923057 dereze_mug"),
    once(245, he_shows_it),
    hold(250, [] { return dereze->sprite != "spr_phase_mode_transform" || dereze->frame >= 8; }, [](Scene& s) {
        for (int i = sparks; i <= last_spark; ++i) destroy(s[i]);
    }),
    hold(255, [] { return dereze->sprite != "spr_phase_mode_transform"; }),
    say(320, "923058 zorar_yell"),
    once(325, [] { destroy_all("obj_radial_saros"); dereze->pose("spr_dereze_up", 0, 0); ponder(*dereze); }),
    say(390, "923059 dereze_mug, 923060-923061 rozir_sad"),
    fade(400, 1, 0.05, [] {
        heroine->x = zorar->x; heroine->y = zorar->y;
        turn(Facing::left);
        take_over_from(on_the_road);
        return_to_room();
    }),
    fade(460, 0, 0.05, [](Scene& s) { s.end({.story = story::rozir_beaten, .objective = 34}); }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_roadblock_story76", .script = the_road, .when = {.story = 76}, .begins = Begins::on_touch,
     .story = 77}};
// clang-format on
const PlacedScenes placed_here(scenes);

// ---- the two small pods in which the party escapes

struct Pod : Entrance {
    static bool flies_ahead() { return room() == "rm_45_sky_battle"; }
    void start() override {
        Entrance::start();
        if (flies_ahead())
            tint = 0xa06070;  // paler, in the haze: this pod flies ahead, and the player steers the brighter one
        else
            sprite = "spr_minipod_cutscene_2";  // a picture without fire from the engine
    }
    void step() override {
        Entrance::step();
        if (game.story > story::rozir_beaten) return;
        stand_solid(*this, body);
        body->xscale = 2.4;
        body->yscale = 3;  // high enough that nobody can walk through the pod
    }
    bool listens() const override { return game.story == story::rozir_beaten; }
    void draw(Painter& paint) const override {
        if (!flies_ahead()) return Instance::draw(paint);
        const double sways = std::round(2 * maths::sin(frames_run() * 0.09));
        for (const double picture : {frame, 5.0}) paint.sprite(sprite, picture, x, y + sways, {.tint = tint});
    }
};
// clang-format off
constexpr Row can_you_fly[] = {
    say(6, "923070 zorar_curious, 923071 dereze_mug"),
    hold(10, [](Scene& s) { return covered(s, 1); }, [](Scene& s) {
        s.end({.story = story::fled, .frozen = true});
        warp({.room = "rm_45_sky_battle", .x = 160, .y = 90, .walk_layer = walk_layers::ground, .hidden = true});
    }),
};
// clang-format on
constexpr GateRow pods[] = {
    {.kind = "obj_minipod_cutscene", .scene = can_you_fly, .press = true, .type = row<Pod>({})}};
const Gates gates_here(pods);

// The front door of the prison is in sight, but shut: the party gets the objective to find another way in.
constexpr Row front_door_in_sight[] = {ends(5, {.story = story::prison_found, .objective = 27, .frozen = true})};

const Scenes here{{scenes::front_door_in_sight, front_door_in_sight},
                  {scenes::two_guards, two_guards},
                  {scenes::the_cell, the_cell},
                  {scenes::alarm_at_headquarters, the_alarm}};
}
