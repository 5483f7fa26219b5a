#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/chapter_2.h"
#include "story/scenes.h"

// Talks that the party has once at places off its way: in the phantom realm, at a shut vault, in the cafe. Also a
// second, stronger Chronos.
namespace {
constexpr The<> dizo = "obj_npc_loot_dizo", ravodo = "obj_npc_loot_ravodo";

template <int x, int y>
bool side_by_side() {
    heroine->posing = true;
    return together({walk_to(*heroine, x, y, Facing::up), walk_to(*viriv_follower, x + 24, y, Facing::up),
                     !dereze_follower || walk_to(*dereze_follower, x + 48, y, Facing::up)});
}
bool steps_in() { return walk_left(*viriv_follower, heroine->x); }
bool trail_gathers(Scene& s) {
    heroine->gather_trail();
    return s.waited(37);
}
void over(Scene& s, int seen) {
    heroine->posing = false;
    music_mode = MusicMode::room;
    viriv_follower->visible = true;
    viriv_follower->xscale = 1;
    s.end({.flag = seen});
}
void officers(Facing way) {
    turn(*dizo, way);
    turn(*ravodo, way);
}
Handle the_house() {
    const std::vector<Handle> houses = all("prop_house_remembered");
    const auto away = [](Handle it) { return length({it->x - heroine->x, it->y - heroine->y}); };
    const auto one = std::ranges::min_element(houses, {}, away);
    return one == houses.end() ? Handle{} : *one;
}
void looks_at_the_house() {
    if (const Handle house = the_house()) turn_to(*heroine, *house);
}
void light_in_the_window() {
    if (const Handle house = the_house(); house && !info(house->sprite).own)
        tells("spr_lit_window", house->x, house->y);
}
// clang-format off
constexpr Cue over_there[] = {{8475, looks_at_the_house}, {8485, light_in_the_window}},
              from_inside[] = {
                  {8517, [] { appears("spr_note_under_door", 162, 192, depths::lying, 0.1).shows = 4; }}};
constexpr Row nobody_home[] = {
    once(5, [] { ponder(*heroine); }),
    say(60, "8472 zorar_mug, 8473-8474 viriv_sad, 8475 zorar_mug, 8476-8482 zorar_curious, 8487, 8483 zorar_mug, "
            "8484 viriv_goof, 8485 viriv_yell, 8486 zorar_mug"),
    ends(65, {.flag = flags::realm_talk}),
};
constexpr Row a_doorbell[] = {
    hold(10, side_by_side<160, 284>),
    once(15, [] { exclaim(*heroine); officers(Facing::down); }),
    say(60, "8491 zorar_mug, 8492 ravodo_mug, 8493 dizo_mug, 8494 viriv_mug, 8531 ravodo_mug"),
    once(65, [] { officers(Facing::up); view_from(heroine->x, ravodo->y - 14); }),  // now one sees the door
    say(70, "8495 ravodo_mug, 8496-8497 dizo_mug"),
    once(75, [] { officers(Facing::down); }),
    say(80, "8498 zorar_curious, 8499-8500 dizo_mug, 8501 viriv_mug, 8502 viriv_goof, 8503 zorar_mug, "
            "8504-8505 zorar_curious, 8506 ravodo_mug, 8507-8509 dizo_mug, 8510 zorar_mug, 8511-8512 ravodo_mug, "
            "8513-8516 zorar_mug, 8517 viriv_shook, 8518 ravodo_mug, 8519 dizo_mug, 8520 zorar_happy, 8521 ravodo_mug, "
            "8522 dizo_mug"),
    once(85, [] { officers(Facing::up); camera->follow("obj_char_player"); }),
    hold(90, steps_in),
    hold(95, trail_gathers),
    once(100, [](Scene& s) { over(s, flags::vault_talk); }),
};
constexpr Row the_tip_jar[] = {
    hold(10, side_by_side<84, 120>),
    once(15, [] { ponder(*heroine); }),
    say(60, "7985 viriv_mug, 7986-7989 zorar_yell, 7990 viriv_sad, 7999, 7991-7993 zorar_sad, 8001, 8000, "
            "8002 viriv_sad, 8003 viriv_happy, 7994-7995 viriv_confident, 7996 viriv_happy, 7997 zorar_mug"),
    hold(65, steps_in),
    hold(70, trail_gathers),
    once(75, [](Scene& s) { over(s, flags::medal_talk); }),
};
// clang-format on
const Scenes here{{scenes::nobody_home, nobody_home, over_there},
                  {scenes::a_doorbell, a_doorbell, from_inside},
                  {scenes::the_tip_jar, the_tip_jar}};

// ---- Chronos again, in a stronger form

constexpr int met_again = 37;
enum { chronos, streak };
constexpr Sprite idle[] = {"spr_murk_chronos_idle_ex", "spr_murk_chronos_idle_zx"},
                 strikes[] = {"spr_murk_chronos_attack_pose_ex", "spr_murk_chronos_attack_pose_zx"},
                 dash[] = {"spr_murk_dash_ex", "spr_murk_dash_zx"};
int form() { return difficulty_tier() > tiers::base; }

void it_ticks(Scene& s) {
    flag(met_again) = 1;
    view_from_her(s);
    stand(*heroine, Facing::up);
    heroine->posing = true;
    turn(*viriv_follower, Facing::up);
    dusk_falls();
}
bool shaken(Scene& s) {  // shakes the view; true after 40 frames
    if (s.wait == 0) shake();
    return s.wait++ >= 40;
}
// The follower `one` walks round the heroine to a place below her, `beside` px to her right. Without
// this way round, followers who come from above would walk through her.
bool comes_behind(Instance& one, double beside) {
    constexpr double aside = 20, speed = 1.5, scarf = 48;
    // in flight Viriv carries Dereze beside the heroine, and keeps the sprite that shows them both
    const bool carried = game.suit_on && game.dereze_here;
    if (carried) beside = one.x < heroine->x ? -scarf : scarf;
    const Vec spot{heroine->x + beside, heroine->y + 18}, before{one.x, one.y};
    const double past = one.y >= spot.y ? 0 : one.x < heroine->x ? -aside : aside;
    one.x = step_to(one.x, past ? heroine->x + past : spot.x, speed);
    if (std::fabs(one.x - heroine->x) >= std::fabs(past)) one.y = step_to(one.y, spot.y, speed);
    const Vec step = Vec{one.x, one.y} - before;
    const Sprite hers = facing(step == Vec{} ? 90 : direction(step));
    const bool walks = one.is("obj_dereze_follow");
    if (!carried) one.sprite = walks ? as_dereze(hers) : as_viriv(hers);
    if (walks) one.rate = step != Vec{};
    return step == Vec{};
}
bool close_up(Scene& s) {
    bool behind = !viriv_follower || comes_behind(*viriv_follower, 0);
    if (game.dereze_here) behind &= comes_behind(*dereze_follower, 20);
    return pan(s, -1 / 32.0, 212) && behind;
}
bool all_walk_up() {
    const bool there = walk_up(*heroine, 246);
    if (!there) --viriv_follower->y;
    if (game.dereze_here) {
        dereze_follower->y -= !there;
        dereze_follower->rate = !there;
    }
    return there;
}
bool something_passes(Scene& s) {
    if (s.wait == 0) {
        s[streak] = create("obj_murk_dash_ex", heroine->x, 400, depths::foremost_effects);
        s[streak]->pose(dash[form()], 0, 1);
        sound("snd_murk_noise_1");
    }
    s[streak]->y -= 10;
    return shaken(s) && s[streak]->y <= 0;
}
bool it_drops(Scene& s) {
    if (!s[chronos]) {
        s[chronos] = create("obj_murk", heroine->x, 100, heroine->depth + 100);
        s[chronos]->pose(idle[form()], 0, 1);
    }
    if (s[chronos]->y < 212) {
        s[chronos]->y += 2;
        return false;
    }
    if (s.wait == 0) {
        sound("snd_darkshot");
        s[chronos]->pose(strikes[form()], 0, 1);
    }
    return shaken(s);
}
bool it_has_seen_her(Scene& s) {
    s[chronos]->sprite = idle[form()];
    return scan_closes();
}
bool it_roars(Scene& s) {
    if (s.wait == 0) {
        sound("snd_murk_noise_1");
        s[chronos]->pose(strikes[form()], 0, 1);
    }
    return shaken(s);
}
void fight(Scene& s) {
    heroine->stop();
    hide({viriv_follower.kind});
    each("obj_phantom_realm_parallax", [](Instance& it) { it.hspeed = 2; });
    destroy(s[chronos]);
    const int it = ex(foes::chronos) + form();
    note_enemy(it);
    // no music is started here, because the battle keeps the music that plays
    start_battle(
        {.enemies = {it}, .centre = s.owner, .boss = Boss::chronos_again, .in_place = true, .after = &only_her});
}
// clang-format off
constexpr Row rematch[] = {
    hold(5, close_up),
    hold(10, all_walk_up),
    passing(55, battle_nears),
    hold(60, warning_seen),
    passing(161, [] { exclaim_high(*heroine); exclaim_high(*viriv_follower); }),
    once(162, [] { sound("snd_ambience_2"); }),
    hold(163, something_passes, [](Scene& s) { destroy(s[streak]); }),
    hold(184, it_drops),
    beat(185, 2, [] { music("mus_hyper_zone"); }),
    once(187, [](Scene& s) { scan(*s[chronos], 32, -15); }),
    say(198, "1583 zorar_gun, 1584 viriv_wink, 1585-1586 viriv_mug, 1593, 1587, 1588 viriv_shook, "
             "1589 zorar_curious, 1590 viriv_wink, 1591 viriv_heh"),
    hold(199, it_has_seen_her),
    hold(215, it_roars),
    say(220, "1592 viriv_mad, 1594 viriv_confident"),
    passing(225, [] { music("mus_battle_cosmic_clash"); }),
    once(230, fight),
    passing(275, dusk_ends),
    hold(276, battle_over),
    once(280, [](Scene& s) { return_to_room(); s.end(); }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_ex_fight_1", .script = rematch,
     .when = {.story = from(story::chronos_beaten), .flags = {{met_again, 0}}},
     .begins = Begins::on_touch, .first = it_ticks}};
// clang-format on
const PlacedScenes placed_here(scenes);
}
