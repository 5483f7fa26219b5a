#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/state.h"
#include "core/tiers.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/ambush.h"
#include "story/chapter_1.h"
#include "story/endings.h"
#include "story/together.h"

// The end of chapter one. On an old clock in the floor the huge Murk Chronos attacks the heroine, and loses. When four
// more Murks shoot at the heroine, Chronos protects her.
namespace {
constexpr The<> hurt = "obj_cutscene_murk", red_core = "obj_anticore_red";
constexpr The<Cover> white = "obj_slowfade_white";
constexpr SoundName charging = "snd_quenby_charging_no_blip";
constexpr double battle_y = 212;
enum { chronos, streak, viriv, upper_left, upper_right, lower_left, lower_right, rim };
constexpr int murks[] = {upper_left, upper_right, lower_left, lower_right};

void light_on(const Instance& it, double up) {
    constexpr double clear = 0.6;  // alpha; the figure can be seen through its light
    effect("spr_tavi", it.x, it.y - up, {.depth = it.depth - 1, .alpha = clear});
}
void blast_on(const Instance& it, double up) {
    effect("spr_triple_explosion", it.x, it.y - up, {.depth = it.depth - 1, .scale = 0.75, .alpha = 0.9});
}

// The hands of the clock. They point up until Chronos lands. Then they swing to the heroine, and one of them ticks
// backwards.
struct Hands : Instance {
    static constexpr int at_her = 6, second = 60, on_the_floor = 9799;
    int ticks = 0;
    bool running = false;
    void start() override { rate = 0; }
    void step() override {
        if (!running) return;
        if (frame < at_her)
            frame += 0.5;
        else if (++ticks % second == 0)
            frame = frame + 1 < info(sprite).frames ? frame + 1 : at_her;
    }
};
constexpr The<Hands> hands = "obj_clock_hands";
constexpr double before_the_dark = 99;
void clock_wakes(Scene& s) {
    if (!hands) return;
    hands->running = true;
    hands->depth = before_the_dark;
    s[rim] = create("obj_cutscene_actor", hands->x, hands->y, before_the_dark);
    s[rim]->pose("spr_clock_rim", 0, 0);
}
void clock_lies_in_the_dark(Scene& s) {
    hands->depth = Hands::on_the_floor;
    destroy(s[rim]);
}

// ---- Chronos comes

void touched_the_clock(Scene& s) {
    s.owner->persistent = true;  // the scene goes on in another room, where the heroine wakes up
    view_from_her(s);
    stand(*heroine, Facing::up);
}
bool view_rises(Scene& s) {
    s.owner->vspeed -= 1 / 32.0;
    return s.owner->y <= battle_y;
}
bool murk_rises(Scene& s) {
    if (!s[streak]) {
        s[streak] = create("obj_murk_dash", heroine->x, 400, depths::foremost_effects);
        sound("snd_murk_noise_1");
        shake();
    }
    s[streak]->y -= 10;
    return s.waited(41);
}
bool it_falls(Scene& s) {
    if (!s[chronos]) {
        s[chronos] = create("obj_cutscene_actor", heroine->x, 100, heroine->depth + 100);
        s[chronos]->pose("spr_murk_chronos_idle", 0, 1);
    }
    if (s[chronos]->y < battle_y) {
        s[chronos]->y += 2;
        return false;
    }
    if (s.wait == 0) {
        sound("snd_darkshot");
        s[chronos]->sprite = "spr_murk_chronos_attack_pose";
        shake();
        clock_wakes(s);
    }
    if (s[rim]) s[rim]->frame = s.wait / 4;  // a golden light runs round the rim of the clock
    return s.waited(40);
}
bool it_has_seen_her(Scene& s) {
    s[chronos]->sprite = "spr_murk_chronos_idle";
    return scan_closes();
}
bool it_wakes(Scene& s) {
    if (s.wait == 0) {
        silence();
        sound("snd_murk_noise_1");
        if (hands) hands->running = true;
        s[chronos]->sprite = "spr_murk_chronos_attack_pose";
        shake();
    }
    return s.waited(40);
}
void fight(Scene& s) {
    heroine->posing = false;
    const int id = harder(foes::chronos, difficulty_tier());
    note_enemy(id);
    heroine->stop();
    heroine->loose = false;
    s.owner->y = battle_y;
    clock_lies_in_the_dark(s);
    if (difficulty_tier() > tiers::base) create("obj_zx_aura", s[chronos]->x, s[chronos]->y, depths::over_fighters);
    destroy(s[chronos]);
    each("obj_phantom_realm_parallax", [](Instance& it) { it.hspeed = 2; });
    start_battle({.enemies = {id},
                  .centre = s.owner,
                  .boss = Boss::chronos,
                  .in_place = true,
                  .own_music = true,
                  .after = &endings::chronos});
}
void it_lies_there(Scene& s) {
    destroy_all("obj_zx_aura");
    music_mode = MusicMode::scene;
    s.owner->y = heroine->y - 8;  // the camera looks 8 px above the heroine, so that the text box does not hide Chronos
    camera->follow(s.owner);
    heroine->posing = true;
    viriv_follower->visible = true;
    viriv_beside(20);
    look(Facing::up, Facing::up);
}

// ---- four more Murks, who shoot at the heroine, Viriv and the beaten Chronos

constexpr Tiers<Sprite> waits = "spr_moleculoid_attack_pose", charges = "spr_murk_moleculoid_vortex_charge";
bool is_left(int which) { return which == upper_left || which == lower_left; }
void close_in(Scene& s, double by) {
    for (const int which : murks) s[which]->x += is_left(which) ? by : -by;
}
bool surrounded(Scene& s) {
    if (!s[upper_left]) {
        exclaim_low(*heroine);
        exclaim_low(*viriv_follower);
        sound("snd_quenby_wormhole_open");
        for (const int which : murks) {
            const double side = is_left(which) ? -1 : 1, row = which == upper_left || which == upper_right ? -32 : 32;
            s[which] = create("obj_cutscene_actor", heroine->x + 244 * side, heroine->y + row, -777);
            s[which]->pose(waits.now(), 0, 1);
            s[which]->xscale = side;
        }
    }
    if (s[upper_left]->x >= heroine->x - 64) return true;
    close_in(s, 4);
    return false;
}
void they_charge(Scene& s) {
    for (const int which : murks) s[which]->pose(charges.now(), 0, 1);
    sound(charging);
}
void they_shoot(Scene& s) {
    sound("snd_explosion");
    for (const int which : murks) {
        s[which]->pose(waits.now(), 0, 1);
        for (const double fall : {0, -3, -2, -1, 1, 2, 3}) {
            const Handle ball = create("obj_burst_ball", s[which]->x, s[which]->y, s[which]->depth - 1);
            ball->hspeed = is_left(which) ? 6 : -6;
            ball->vspeed = fall;
        }
    }
}
void shield(const Instance& who, double side) {
    Instance& it = *create("obj_shield", who.x + 8 * side, who.y, who.depth - 1000);
    it.pose("spr_half_shield", 0, 0.15);
    it.xscale = side;
    it.alpha = 0.9;
}
bool she_shields_them(Scene& s) {
    if (++s.wait == 2) {
        heroine->pose("spr_zorar_charge", 4, 0);
        sound("snd_shield");
        shield(*heroine, 1);
        shield(*heroine, -1);
        if (viriv_follower) shield(*viriv_follower, 1);
        if (hurt) {
            shield(*hurt, 1);
            shield(*hurt, -1);
        }
        they_charge(s);
    }
    return s.wait > 2 && !playing(charging);
}
void first_salvo(Scene& s) {
    bubble(*hurt, "obj_exclamation", {0, -48});
    they_shoot(s);
    hide({viriv_follower.kind});
    s[viriv] = create("obj_cutscene_actor", heroine->x + 20, heroine->y, heroine->depth);
    s[viriv]->pose("spr_viriv_left", 0, 0.125);
}
void shields_break() {  // after the first shots of the four Murks
    blast_on(*heroine, 0);
    create("obj_dot5", 0, 0);
    shake();
    sound("snd_clink");
}
bool they_come_closer(Scene& s) {
    if (s.wait == 0) {
        s.wait = 1;
        s[viriv]->pose("spr_viriv_buster_side", 0, 1);
        sound("snd_murk_noise_2");
    }
    if (s[upper_left]->x >= heroine->x - 48) return true;
    close_in(s, 0.1);
    return false;
}
bool once_more(Scene& s) {
    if (++s.wait == 2) {
        silence();
        they_charge(s);
        create_on("Objects", white.kind, heroine->x, heroine->y);
        sound("snd_drop");
        sound("snd_murk_noise_1");
    }
    return s.wait > 2 && !playing(charging);
}
void it_shields_her(Scene& s) {
    hurt->pose("spr_murk_chronos_attack_pose", 0, 1);
    hurt->x = heroine->x;
    hurt->y = heroine->y + 12;
    hurt->depth = heroine->depth - 999;
    white->pace_in *= 2;
    sound("snd_clink");
    they_shoot(s);
}

// ---- the heroine wakes up in the caverns

void fall_out_of_it(Scene& s) {
    destroy(s[viriv]);
    sound("snd_death");
    camera->follow("obj_char_player");
    warp({.room = "rm_8_caverns2", .x = 386, .y = 8, .facing = Facing::down, .replaces = true});
}
bool she_lands() {
    heroine->y = step_to(heroine->y, 164, 2);
    return heroine->y == 164;
}
void she_lies_there() {
    keep_playing("mus_far_and_beyond");
    if (white) white->leaving = true;
    regroup();
    heroine->posing = true;
    show(us);
    heroine->pose("spr_zorar_getup", 0, 0);
    viriv_follower->x = heroine->x;
    viriv_follower->y = heroine->y - 18;
    turn(*viriv_follower, Facing::down);
}
// Viriv hovers right above the heroine, makes room for her head, and flies into her arms as soon as she sits.
constexpr Vec above_her{0, -36}, in_her_arms{16, 1};
void viriv_flies(Vec there) {
    constexpr double darts = 6;
    viriv_follower->x = step_to(viriv_follower->x, heroine->x + there.x, darts);
    viriv_follower->y = step_to(viriv_follower->y, heroine->y + there.y, darts);
}
bool she_gets_up() {
    constexpr double sits = 14;
    viriv_flies(heroine->frame < sits ? above_her : in_her_arms);
    return heroine->frame >= 20;
}
bool both_walk_down() {
    const bool there = !exists("obj_exclamation") && walk_down(*heroine, 286, 1.5);
    viriv_flies(above_her);
    return there;
}
void back_in_the_caverns(Scene& s) {
    stock(items::anticore) = 2;
    heroine->posing = heroine->loose = false;
    regroup();
    back_to_her();
    s.end({.story = story::chronos_beaten});
    destroy(s.owner);
}
template <Facing way>
void look_there() {
    turn(*heroine, way);
}

void the_clock_listens() {
    if (hands) hands->running = false;
}
// Over the core one sees how it stood before her, until it is small again.
constexpr Cue as_they_talk[] = {{1469, the_clock_listens},
                                {1504, [] { tells("spr_big_one", red_core->x, red_core->y, 0.12); }},
                                {1529, shows<7>},
                                {1530, shows<Tale::nothing>}};
// clang-format off
constexpr Row script[] = {
    hold(5, view_rises, [](Scene& s) { s.owner->vspeed = 0; heroine->loose = true; }),
    hold(10, [] { return walk_up(*heroine, 246); }),
    passing(55, battle_nears),
    hold(60, warning_seen),
    passing(161, both_exclaim),
    once(162, [] { sound("snd_ambience_2"); }),
    hold(163, murk_rises, [](Scene& s) { destroy(s[streak]); }),
    hold(184, it_falls),
    beat(185, 2, [] { add_music("mus_danger_zone"); }),
    once(187, [](Scene& s) { scan(*s[chronos], 32, -15); s.owner->y = battle_y + 14; camera->cut(); }),
    say(198, "1408-1409 zorar_yell, 1410 viriv_shook, 1411 viriv_mad, 1420"),
    hold(199, it_has_seen_her),
    say(210, "1421 zorar_pout, 1422 zorar_curious, 1423 viriv_shook, 1424-1426 zorar_yell, 1427-1428 viriv_sad, "
             "1429 zorar_sad, 1461-1462 viriv_shook, 1463-1466 zorar_curious, 1467 viriv_shook, 1468 viriv_cry, "
             "1469-1470 zorar_curious"),
    hold(215, it_wakes, [] { add_music("mus_hyper_zone"); }),
    say(220, "1438 viriv_yell, 1439 viriv_mad, 1440 zorar_heh, 1441-1442 zorar_mug, 1443 zorar_yell, 1444 viriv_shook, "
             "1445 zorar_mug, 1446 viriv_confident, 1447-1449 zorar_yell, 1450 viriv_confident, 1451-1452 zorar_yell"),
    passing(225, [] { stop("mus_hyper_zone"); add_music("mus_battle_cosmic_clash"); }),
    say(230, "1453-1458 zorar_gun"),
    once(275, fight),
    hold(276, [] { return !in_battle(); }, it_lies_there),

    beat(320, 1),
    say(325, "1459 zorar_gun"),
    passing(330, [] { light_on(*hurt, 16); sound("snd_tavi2"); }),
    say(350, "1460 zorar_curious"),
    once(380, [] { light_on(*hurt, 16); light_on(*heroine, 8); sound("snd_tavi2"); sound("snd_ambience_2"); }),
    say(400, "1473 zorar_yell, 1474-1475 mug_unknown, 1476 zorar_yell"),
    once(405, [] { exclaim_low(*heroine); }),
    say(410, "1477-1478 zorar_yell, 1479 zorar_curious"),
    hold(415, surrounded, [] { add_music("mus_code_blue"); }),
    say(420, "1480 viriv_hurt, 1481-1482 zorar_gun, 1483 viriv_hurt, 1484 zorar_curious, 1485 zorar_gun"),
    hold(425, she_shields_them, first_salvo),
    passing(429, shields_break),
    say(430, "1486 viriv_hurt, 1487-1491 zorar_hurt", [] {
        destroy_all("obj_shield");
        heroine->pose("spr_zorar_badly_hurt", 0, 1);
    }),
    hold(435, they_come_closer),
    say(440, "1492 viriv_hurt, 1493-1496 zorar_hurt"),
    hold(450, once_more, it_shields_her),
    once(455, [] { blast_on(*hurt, 16); }),

    once(680, fall_out_of_it),
    hold(800, she_lands, she_lies_there),
    once(900, [] { exclaim_high(*viriv_follower); heroine->rate = 1; }),
    hold(945, she_gets_up, [] {
        heroine->pose("spr_zorar_up", 0, 0);
        touch(*heroine, *viriv_follower, "spr_zorar_hugs_viriv");
    }),
    say(950, "1497 zorar_cry_viriv_cry, 1498 zorar_happy, 1499-1500 viriv_cry, 1501 zorar_cry, 1502 viriv_mad"),
    once(955, [] { turn(*heroine, Facing::down); bubble(*heroine, "obj_exclamation", {-16, -34}); }),  // not over Viriv
    hold(975, both_walk_down),
    say(1000, "1503 zorar_sad, 1504 zorar_cry, 1505 viriv_sad, 1506-1507 zorar_sad, 1508 viriv_sad"),
    once(1005, look_there<Facing::up>),
    say(1010, "1509 zorar_curious, 1510-1512 zorar_sad, 1513 viriv_mad, 1514 zorar_sad, 1515 viriv_mad, "
              "1516 viriv_yell, 1517 viriv_shook, 1518 zorar_yell, 1519 viriv_shook, 1520-1521 zorar_sad, "
              "1522-1524 zorar_mug, 1525 viriv_hmph, 1526 viriv_heh, 1527 viriv_sad, 1528 zorar_mug"),
    once(1015, look_there<Facing::down>),
    say(1020, "1529 zorar_sad, 1530 zorar_mug, 1531 viriv_happy, 1532 zorar_sad, 1533 zorar_cry, 1534 viriv_happy, "
              "1535 zorar_cry, 1536 zorar_yell"),
    once(1025, [] { destroy_all(red_core.kind); turn(*heroine, Facing::up); }),
    say(1030, "1537 zorar_yell, 1538 viriv_goof, 1539-1542 zorar_curious, 1543-1544 zorar_sad, 1545-1546 zorar_mug, "
              "1547 viriv_mug, 1548 zorar_curious, 1549 zorar_mug"),
    once(1035, look_there<Facing::down>),
    say(1040, "1550-1551 zorar_mug"),
    once(1045, look_there<Facing::up>),
    say(1050, "1552 zorar_happy, 1553 zorar_mug, 1554 viriv_happy, 1555 viriv_confident"),
    passing(1055, [] { sound_unless_playing("snd_banner"); }),
    say(1060, "1579-1580 spr_dot"),
    passing(1065, back_in_the_caverns),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_story26", .script = script, .when = {.story = story::murks_passed},
     .begins = Begins::on_touch, .story = 27,
     .first = [](Scene& s) { touched_the_clock(s); game.objective = 12; }, .always = dim_until<276>,
     .cues = as_they_talk},
};
// clang-format on
const PlacedScenes here(scenes);

struct RedCore : Instance {
    void step() override { depth = heroine->depth - 1; }
};
const Types types{row<RedCore>(red_core.kind), row<Hands>(hands.kind)};
}
