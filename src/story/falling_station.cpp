#include <algorithm>
#include <cmath>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "items/reward.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/chapter_5.h"
#include "story/scenes.h"
#include "story/together.h"

// The General has broken the station, and it falls. Dereze pushes against it until it stops. Then the heroine gets a
// new suit, and the party goes to the headquarters.
namespace {

// ---- mission control

constexpr The<> dizo = "obj_npc_dizo_cutscene_up", ravodo = "obj_npc_ravodo_cutscene_up",
                zorar_there = "obj_npc_zorar_cutscene_up", viriv_there = "obj_npc_viriv_cutscene_up";
constexpr std::initializer_list<Kind> who_wait = {"obj_npc_zorar_cutscene_up",  "obj_npc_viriv_cutscene_up",
                                                  "obj_npc_dereze_cutscene_up", "obj_npc_vavor_cutscene_up",
                                                  "obj_npc_melody_cutscene_up", "obj_npc_zivu_cutscene_up"};
bool both_come_up() {
    const bool she = walk_right(*dizo, viriv_there->x), he = walk_left(*ravodo, zorar_there->x);
    if (she)
        stand(*dizo, Facing::up);
    else
        turn(who_wait, Facing::down);
    if (he) stand(*ravodo, Facing::up);
    return she && he;
}

// ---- the laboratory: Dereze says farewell

constexpr The<> zorar = "obj_npc_zorar_cutscene_left", dereze = "obj_npc_dereze_cutscene_left";
constexpr std::initializer_list<Kind> in_the_lab = {"obj_npc_zorar_cutscene_left",  "obj_npc_viriv_cutscene_left",
                                                    "obj_npc_dereze_cutscene_left", "obj_npc_vavor_cutscene_left",
                                                    "obj_npc_melody_cutscene_left", "obj_npc_zivu_cutscene_left",
                                                    "obj_npc_ravodo_cutscene_left", "obj_npc_dizo_cutscene_left"};
constexpr std::initializer_list<Kind> both = {"obj_npc_zorar_cutscene_left", "obj_npc_dereze_cutscene_left"};

// While Dereze and Zorar say farewell, the red alarm lights are off and everybody else stands in the half dark.
constexpr Kind red_light = "prop_floor_alarm";
void only_the_two() {
    music("mus_latent_tavi");
    hide({red_light});
    light_up("spr_light_two", (dereze->x + zorar->x) / 2, zorar->y, 0.5);
}
void kiss() {
    create("obj_kiss", dereze->x, dereze->y, -5555);
    exclaim(*zorar);
    hide(both);
}
void gears_up() {
    silence();
    lights_out();
    show({red_light});
    dereze->pose("spr_dereze_gear_up", 0, 1);
    sound("snd_comet");
}

// ---- outside the station: Dereze pushes it

struct Pusher : Instance {
    Strength strength;
    int frames = 0;
    bool burns = false;

    void step() override;
    void draw(Painter& paint) const override {  // the hull of the station glows where Dereze holds it
        if (burns && strength.since_full < 60) paint.sprite("spr_push_glow", frames / 8 % 2, x, y - 32, {.add = true});
        paint.instance(*this);
    }
    void draw_screen(Painter& paint) const override {
        if (runner->scene.awaits(kind())) strength.draw(paint, 48);
    }
};
constexpr The<Pusher> pusher = "obj_dereze_pushback";
struct Rush : Instance {  // stars that fly up past the falling station
    double speed = 0, way = 0;
    void step() override { way += speed; }
    void draw(Painter& paint) const override {
        constexpr int stars = 40, apart = 83, high = 220;
        constexpr std::uint32_t near = 0xe6e0d5, far = 0x9a7a70;
        for (int i = 0; i < stars; ++i) {
            const double pace = 1 + i % 3, up = std::fmod(way * pace + i * 47, high), length = 3 * speed * pace;
            paint.rectangle(i * apart % 320, view.height - up, 1, length, pace > 2 ? near : far, 0.8);
        }
    }
};
constexpr The<Rush> rush = "obj_star_rush";
void stars_rush(double speed) {
    scroll_layer("Background", 0, -speed);
    rush->speed = speed;
}
constexpr The<> station = "obj_vss_outside";

void both_move(double down) {
    pusher->y += down;
    station->y += down;
}
void Pusher::step() {
    constexpr int between_rings = 90;
    if (burns && ++frames % between_rings == 5) create("obj_radial_saros", x, y, depth + 1);
    if (!runner->scene.awaits(kind())) return;
    if (strength.step()) {
        for (const double side : {-1.0, 1.0})
            effect("spr_effect_hit1", x + 24 * side, y - 24, {.depth = depth - 1, .scale = 0.5, .rate = 2})->frame = 3;
        if (y > 80) both_move(-0.5);
    }
    // the fire on the station goes out: its animation moves on by one picture every 30 frames
    station->frame = std::min(info(station->sprite).frames - 1.0, strength.since_full / 30.0);
    switch (strength.since_full) {
        case 2:
            camera->follow(kind());
            sound("snd_synth_1");
            return stars_rush(1.5);
        case 60: return stars_rush(1);
        case 120: return stars_rush(0.5);
        case 180: {
            sound("snd_airlock_up");
            stars_rush(0);
        }
    }
    if (strength.since_full <= 180) return;
    if (y < 150) both_move(0.5);
    if (!whitened(1, 1 / 300.0)) return;
    silence();
    go_on();
}
void it_hits_him() {
    sound("snd_darkshot");
    pusher->sprite = "spr_dereze_pushback_noenergy";
    shake_vertically();
    create(rush.kind, 0, 0, 10580);
    stars_rush(2);
}

// ---- the dock of the station

constexpr The<> he = "obj_npc_dereze_cutscene_left", she = "obj_npc_zorar_cutscene_right",
                viriv = "obj_npc_viriv_cutscene_down";
constexpr std::initializer_list<Kind> on_the_dock = {
    "obj_npc_soldier_1_right",      "obj_npc_soldier_2_right",      "obj_npc_soldier_3_right",
    "obj_npc_zorar_cutscene_right", "obj_npc_viriv_cutscene_down",  "obj_npc_dereze_cutscene_left",
    "obj_npc_vavor_cutscene_left",  "obj_npc_melody_cutscene_left", "obj_npc_zivu_cutscene_left",
    "obj_npc_dizo_cutscene_left",   "obj_npc_ravodo_cutscene_left"};
constexpr std::initializer_list<Kind> guards = {"obj_npc_soldier_1_right", "obj_npc_soldier_2_right",
                                                "obj_npc_soldier_3_right"},
                                      crew = {"obj_npc_vavor_cutscene_left", "obj_npc_melody_cutscene_left",
                                              "obj_npc_zivu_cutscene_left", "obj_npc_dizo_cutscene_left",
                                              "obj_npc_ravodo_cutscene_left"};
void all_look_at_a_screw() {
    turn(guards, Facing::down);
    turn(crew, Facing::down);
}
void all_look_at_them() {
    turn(guards, Facing::right);
    turn(crew, Facing::left);
}
// What he has written on his napkin, as he reads it out; last, what he has crossed out.
template <int lines>
void napkin() {
    Tale& it = appears("spr_napkin", dereze->x - 42, dereze->y + 14, depths::glow, 1);
    it.frame = it.shows = lines;
}
constexpr Cue on_deck[] = {{6404, napkin<0>},
                           {6405, shows<1>},
                           {6406, shows<2>},
                           {6407, shows<3>},
                           {6408, shows<4>},
                           {6409, shows<5>},
                           {6410, shows<6>},
                           {6411, shows<7>},
                           {6413, shows<8>},
                           {6414, shows<9>},
                           {6417, shows<Tale::nothing>},
                           {6429, napkin<10>},
                           {6430, shows<Tale::nothing>},
                           {6440, [] { lets_go(*dereze, *zorar); }},
                           {6468, all_look_at_a_screw},
                           {6469, all_look_at_them}};
bool card(double shown) {
    if (same(runner->tutorial, shown)) {
        runner->tutorial = shown;
        return true;
    }
    runner->tutorial = step_to(runner->tutorial, shown, 0.05);
    return false;
}

// clang-format off
constexpr Row in_the_station[] = {
    once(5, [] {
        hide(us);
        view_from(220, 118);
    }),
    fade(10, 0, 0.01, [] { ponder(*dizo); ponder(*ravodo); }),
    hold(90, both_come_up),
    say(95, "6366-6367 dizo_mad, 6368-6369 ravodo_mug"),
    once(100, [] { music("mus_code_blue"); each(who_wait, exclaim); }),
    say(160, "6370 zorar_yell, 6371-6372 dizo_mad, 6373 ravodo_mug, 6374 viriv_shook"),
    fade(165, 1, 0.01, [] { runner->still_picture = true; }),
    fade(220, 0, 0.01),
    say(225, "6375-6376 viriv_shook, 6377-6378 dereze_mug, 6379-6380 vavor_mug, 6381-6382 dereze_mug, "
             "6383 dizo_concerned, 6384 dereze_happy"),
    fade(230, 1, 0.01, [] {
        runner->still_picture = false;
        silence();
        elsewhere("rm_18_vss_nexus_lab", 350, 305);
    }),
    once(260, [] { show(in_the_lab); }),
    fade(265, 0, 0.01),
    say(270, "6385-6386 dereze_mug, 6387 ravodo_mug, 6388 dizo_concerned, 6389 dereze_mug"),
    once(275, [] {
        ponder(*zorar);
        turn(*dereze, Facing::right);
        turn({"obj_npc_ravodo_cutscene_left", "obj_npc_dizo_cutscene_left"}, Facing::up);
    }),
    say(280, "6390-6392 dereze_mug, 6434, 6393-6394 zorar_yell, 6395-6399 dereze_mug, 6400-6401 zorar_sad, "
             "6402 dereze_sad"),
    once(285, only_the_two),
    say(400, "6403-6415 dereze_sad, 6416 zorar_sad"),
    once(405, [] { turn(*dereze, Facing::left); }),
    say(520, "6417-6422 dereze_sad"),
    once(600, [] { turn(*dereze, Facing::right); }),
    say(605, "6423-6424 dereze_heartfelt, 6425-6426 zorar_sad"),
    hold(610, [] { return walk_right(*dereze, zorar->x - 12); }, kiss),
    await(615, "obj_kiss"),
    say(620, "6427 zorar_mug, 6428-6429 dereze_shy, 6430 dizo_mug, 6431 vavor_smirk, 6432-6433 zorar_pout, "
             "6435 dereze_sad, 6436 zorar_pout, 6437 zorar_yell, 6438 zorar_sad, 6439 dereze_happy, "
             "6440 dereze_mug"),
    hold(625, [] { return walk_left(*dereze, 292); }, gears_up),
    await(630, "obj_npc_dereze_cutscene_left"),
    fade(725, 1, 0.01, [] { music("snd_electro_drone"); elsewhere("rm_66_vss_space", 160, 90); }),
    fade(730, 0, 0.01, [] {
        effect("summon", 160, 90, {.depth = -3000});
        show({"obj_dereze_pushback"});
        sound("snd_quenby_wormhole_open");
    }),
    say(735, "7140 dereze_phase"),
    once(740, [] { sound("snd_appear"); }),
    hold(745, [] { return slid_to(station->y, pusher->y, 2); }, it_hits_him),
    once(840, [] { sound("snd_mission_control_comms"); }),
    say(845, "7141 zorar_happy, 7142 dizo_mug, 7143 dereze_phase, 7144 zorar_sad, 7145 dereze_phase, "
             "7146 ravodo_mug, 7168 dereze_phase, 7169 dizo_concerned"),
    hold(850, [] { return station->y >= 124 || (both_move(0.5), false); },
         [] { bubble(*pusher, "obj_dotdotdot", {1, -24}); }),
    say(855, "7147-7148 dereze_phase, 7162-7163 zorar_yell, 7164-7167 dereze_phase, "
             "7149 spr_dot, 7150 dereze_phase"),
    once(860, [] { music("mus_save_the_world"); }),
    say(865, "7151 zorar_happy, 7152 melody_mug, 7153-7154 viriv_happy, 7155-7161 dereze_phase"),
    once(870, [] { sound("snd_photonfield"); pusher->sprite = "spr_dereze_pushback"; pusher->burns = true; }),
    await(875, "obj_dereze_pushback"),
    fade(880, 1, 0.01, [] {
        elsewhere("rm_14_vss_west_dock", 504, 187);
        music_mode = MusicMode::room;
        runner->white = 0;
    }),
    once(940, [] { show(on_the_dock); camera->follow(he.kind); sound("snd_hit"); }),
    say(945, "6442 spr_dot"),
    fade(950, 0, 0.01, [] { ponder(*he); }),
    say(955, "6443 dereze_mug, 6444 zorar_pout, 6445 zorar_cry"),
    once(960, [] { turn(*he, Facing::right); }),
    say(965, "6446 dizo_concerned, 7172-7173"),
    once(970, [] { turn(*he, Facing::left); }),
    say(975, "6449 zorar_cry, 6450-6451 spr_mug_veltrix_soldier_red, 6452 spr_mug_veltrix_soldier_blue, "
             "6453 spr_mug_veltrix_soldier_green"),
    once(980, [] { turn(*he, Facing::right); }),
    say(985, "6454 ravodo_mug, 6455 dizo_mug, 7177, 6456 dereze_heartfelt, 7178 dereze_mug"),
    once(990, [] { sound("snd_footstep"); he->sprite = "spr_dereze_hurt_cutscene"; exclaim(*she); }),
    say(995, "6458 zorar_yell, 7136 dereze_mug, 7137 dereze_happy, 7171 zorar_mug, 7176 dereze_happy"),
    once(1000, [] { he->sprite = "spr_dereze_left"; turn(*she, Facing::left); }),
    say(1060, "7175 zorar_yell, 6465-6467, 6468 spr_dot"),
    once(1065, [] { turn(*she, Facing::right); }),
    say(1070, "6469-6470 vavor_mug, 6471 zorar_mug, 6472 zorar_heh, 6473 dereze_shy, 6474 zorar_heh, "
              "6475 dereze_happy"),
    once(1075, [] { turn(*she, Facing::left); }),
    say(1080, "6476 zorar_yell, 7181, 7182 spr_dot"),
    once(1085, [] { turn(*she, Facing::up); }),
    say(1090, "6248 zorar_mug"),
    once(1095, [] { exclaim(*viriv); }),
    say(1100, "6249 viriv_goof, 6251 viriv_wink"),
    once(1105, [] { turn(*she, Facing::right); }),
    say(1115, "7183 ravodo_mug, 7184-7185 zorar_mug, 7186 dizo_mug, 7187 ravodo_mug"),
    fade(1120, 1, 0.05, [] { hide(on_the_dock); show(us); camera->follow("obj_char_player"); }),
    once(1180, [] { sound("snd_quenby_phantom_sound"); }),
    hold(1185, [] { return card(1); }),
    say(1190, "7560-7564 spr_dot"),
    hold(1195, [] { return card(0); }),
    fade(1200, 0, 0.05, [](Scene& s) {
        heroine->posing = false;
        music_mode = MusicMode::room;
        s.end({.story = story::station_saved, .objective = 45});
    }),
};
// clang-format on

// ---- a parcel with a new suit for the heroine

constexpr Reward her_suit{.gifts = {gift::suit(suit_looks::nebula)}};
const OtherRewards paid{her_suit};
bool beside_the_parcel(Scene& s) {
    const double x = s.owner->x + 26, y = s.owner->y + 4;
    return walk_right(*heroine, x) && walk_to(*heroine, x, y, Facing::left) && comes_beside();
}
// clang-format off
constexpr Row new_suit[] = {
    hold(3, beside_the_parcel, [] { turn(*heroine, Facing::left); }),
    say(5, "7195 viriv_wink, 6252 zorar_mug, 6253 zorar_heh, 6254 viriv_heh, 6255-6259 zorar_mug, 6260 zorar_sad, "
           "6261-6262 viriv_happy, 6263 zorar_cry, 6264 viriv_heh"),
    once(10, [] {
        sound("snd_quenby_item_obtained");
        destroy_all("obj_indicator_story_125");
        show({"obj_nebula_suit"});
    }),
    say(15, "3224 spr_dot, 7193-7194 viriv_mug"),
    once(20, [](Scene& s) { stay_beside(); grant(her_suit); s.end({.objective = 46}); }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_story_125", .script = new_suit,
     .when = {.story = story::station_saved, .flags = {{flags::nebula_suit, 0}}}, .begins = Begins::on_touch}};
// clang-format on
const PlacedScenes suit_here(scenes);
struct Suit : Actor {  // an Actor, because during a talk the followers avoid places in front of Actors
    void start() override {
        Actor::start();
        depth = -y;
        visible = flag(flags::nebula_suit) == 1;
    }
    void draw(Painter& paint) const override { Instance::draw(paint); }
};

// ---- at the headquarters

enum { vavor };
constexpr The<> her = "obj_npc_zorar_cutscene_up", him = "obj_npc_dereze_cutscene_up",
                third = "obj_npc_viriv_cutscene_up", vessel = "obj_npc_vessel_tank",
                other_vessel = "obj_npc_vessel_tank_2", revaze = "obj_npc_melody_cutscene_up",
                zivu = "obj_npc_zivu_cutscene_up", entrance = "obj_particle_vavor_cutscene";

void arrive(std::initializer_list<Vec> where, std::initializer_list<Kind> who) {
    for (const Vec at : where) effect("summon", at.x, at.y, {.depth = depths::glow});
    show(who);
    sound("snd_quenby_wormhole_open");
}
constexpr double no_end = -1e4;  // a y that nobody reaches
bool three_go_up(double y, double speed) {
    const bool there = walk_up(*her, y, speed);
    if (there) {
        stand(*him);
        return true;
    }
    for (Instance* it : {him.get(), third.get()})
        if (it) walk_up(*it, no_end, speed);
    return false;
}
bool vessels_fall() {
    if (camera->target != "camera_target_7") camera->follow("camera_target_7");
    if (other_vessel->y >= 993) return true;
    vessel->y += 4;
    other_vessel->y += 4;
    return false;
}
void vessels_land() {
    constexpr Tiers<Sprite> looks = "spr_vessel2_idle";
    sound("snd_darkshot");
    shake_vertically();
    her->sprite = "spr_zorar_gunpose_up";
    vessel->pose(looks.now(), 0, 1);
}
bool both_come_to_her() {
    show({revaze.kind, zivu.kind});
    // Revaze stops in front of the two machines that have fallen through the roof
    const bool there = walk_up(*revaze, entrance->y + 32, 1.5);
    if (there) {
        stand(*zivu);
        return true;
    }
    if (zivu) walk_up(*zivu, no_end, 1.5);
    return false;
}
// clang-format off
constexpr Row through_the_roof[] = {
    once(5, [] { hide(us); show({"obj_npc_vessel_tank_2"}); }),
    fade(10, 0, 0.01, [] { show({"obj_npc_vessel_tank"}); }),
    once(30, [] { camera->follow(third.kind); arrive({{725, 1240}, {940, 1240}}, {"obj_npc_blue_cutscene_up"}); }),
    once(120, [] { arrive({{780, 1240}, {883, 1240}}, {"obj_npc_red_cutscene_up"}); }),
    once(210, [] { arrive({{832, 1232}}, three); }),
    say(300, "6477-6478 zorar_gun"),
    hold(305, [] { return three_go_up(1024, 1); }),
    say(310, "6479 spr_dot"),
    once(315, [] { exclaim(*her); exclaim(*him); }),
    hold(320, vessels_fall, vessels_land),
    say(325, "6480-6481 zorar_yell, 6482 zorar_sad, 6483 vavor_mug"),
    once(330, [] {
        sound("snd_footstep");
        create("obj_particle_vavor_cutscene", other_vessel->x + 32, other_vessel->y - 8, -555);
    }),
    await(335, "obj_particle_vavor_cutscene"),
    say(340, "6484 zorar_happy"),
    hold(345, both_come_to_her),
    say(350, "6485 melody_mad, 6486 zivu_mug"),
    hold(355, [] { return three_go_up(900, 1.5); }),
    fade(360, 1, 0.01, [] {
        camera->follow("obj_char_player");
        silence();
        game.story = story::laboratory_open;
        warp({.room = "rm_63_saros_room", .x = 264, .y = 320, .walk_layer = walk_layers::ground, .room_music = true,
              .shown = true, .replaces = true});
    }),
    fade(400, 0, 0.05, [](Scene& s) { s.end({.objective = 47}); }),
};
// clang-format on
const Scenes here{{scenes::in_the_station, in_the_station, on_deck}, {scenes::through_the_roof, through_the_roof}};

constexpr ActorRow cast[] = {{.kind = "obj_kiss", .shadow = false, .rate = 1}};
constexpr Habit habits[] = {{"obj_kiss", "spr_kiss", {}, 0, [](Instance& it) {
                                 show(both);
                                 touch(*dereze, *zorar, "spr_dereze_holds_zorar");
                                 go_on();
                                 destroy(it);
                             }}};
const Actors actors(cast, habits);
const Types types{row<Pusher>("obj_dereze_pushback"), row<Rush>("obj_star_rush"), row<Suit>("obj_nebula_suit")};
}
