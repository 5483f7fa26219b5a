#include <algorithm>
#include <cmath>

#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/state.h"
#include "npcs/talker.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/chapter_1.h"
#include "story/together.h"

// At the pier a burning hovercraft flies past, with a murk behind it. Then three more murks appear in the street.
namespace {
constexpr double out_of_sight = 700, comes_from = 1400;
constexpr The<> smoke_in_the_west = "prop_smoke_far";
enum { craft, smoke, more_smoke, hit, other_hit, murk };

bool craft_passes(Scene& s) {
    static constexpr struct {
        int who;
        Kind kind;
        double x, y, frame;
    } effects[] = {{smoke, "obj_effect_smoke", -20, -20, 0},
                   {more_smoke, "obj_effect_smoke", 48, -40, 4},
                   {hit, "obj_effect_hit1", -17, 32, 0},
                   {other_hit, "obj_effect_hit1", 41, 24, 2}};
    if (!s[craft]) {
        s[craft] = create("obj_hovercraft_noshadow", comes_from, camera->y - 60, -9991);
        for (const auto& one : effects) {
            s[one.who] = create(one.kind, 0, 0, -9992);
            s[one.who]->frame = one.frame;
        }
        sound("snd_explosion");
        sound("snd_appear");
        music_steps_back();
    }
    if (s[craft]->x <= heroine->x) look(Facing::left, Facing::left);
    const bool gone = s[craft]->x <= out_of_sight;
    if (gone)
        s[craft]->visible = false;
    else {
        s[craft]->x -= 4;
        s[craft]->y += rng.real(-1, 1);
        if (const int x = static_cast<int>(s[craft]->x); x % 8 == 0)
            effect("spr_burning_trail", x + 38, s[craft]->y - 6 + x / 8 * 5 % 9, {.depth = -9990});
    }
    for (const auto& one : effects) {
        if (gone)
            destroy(s[one.who]);
        else {
            s[one.who]->x = s[craft]->x + one.x;
            s[one.who]->y = s[craft]->y + one.y;
        }
    }
    return gone;
}
bool murk_follows(Scene& s) {
    if (!s[murk]) {
        s[murk] = create("obj_murk_dash_left", comes_from, camera->y, -9991);
        sound("snd_murk_noise_1");
        dusk_falls();  // the room becomes darker whenever a murk appears
    }
    if (s[murk]->x <= out_of_sight) {
        dusk_ends();
        destroy(s[murk]);
        return true;
    }
    s[murk]->x -= 8;
    return false;
}
void it_comes_down() {
    sound("snd_explosion");
    shake();
    show({smoke_in_the_west.kind, "prop_hull_plate"});  // hull plates that the hovercraft has lost lie along the street
    if (!smoke_in_the_west) return;
    effect("spr_far_flash", smoke_in_the_west->x, smoke_in_the_west->y, {.depth = -9990});
    // px; the view moves towards the smoke, but the heroine and Viriv, who talk, must stay in the picture
    constexpr double beside_it = 136, furthest = 64;
    view_from(std::clamp(smoke_in_the_west->x + beside_it, heroine->x - furthest, heroine->x), heroine->y);
    game.camera_speed = 0.05;
}
// clang-format off
constexpr Row crash_rows[] = {
    passing(2, [] { look(Facing::right, Facing::right); both_exclaim(); }),
    hold(4, craft_passes),
    hold(7, murk_follows),
    say(9, "88 viriv_yell, 89 zorar_yell, 90 viriv_mad, 91 zorar_yell"),
    hold(14, [] { return !playing("snd_explosion"); }, it_comes_down),
    beat(15, 40),
    passing(19, both_exclaim),
    say(25, "92-93 viriv_shook, 94 zorar_gun"),
    passing(29, [] { sound_unless_playing("snd_banner"); }),
    say(34, "95 spr_dot"),
    passing(39, [](Scene& s) {
        heroine->posing = false;
        music_comes_back();
        camera->back_to_her();
        s.end({.objective = 5});
    }),
};
Script<> crash(Scene& s) {
    const int answer = co_await s.say(6, "87 viriv_mug, 100001 | 100002 spr_dot", 4);
    if (answer == 1) {
        game.story = story::crash_seen;
        heroine->posing = true;
        co_return s.play(crash_rows);
    }
    co_await next;
    co_await hold([] { return walk_down(*heroine, 618); });
}

// ---- the fight against three grimrocks

enum { soldier, other_soldier };
constexpr double mark_x = 962, mark_y = 924;

bool on_her_mark(Scene& s) {
    const bool there = heroine->y < mark_y ? walk_down(*heroine, mark_y)
                       : heroine->x > mark_x + 3 ? walk_left(*heroine, mark_x)
                                                 : walk_right(*heroine, mark_x - 3);
    s.owner->x = heroine->x; s.owner->y = heroine->y;
    return there && heroine->y >= mark_y && std::fabs(heroine->x - mark_x) < 4;
}
void they_come(Scene& s) {
    const int one = harder(foes::grimrock, difficulty_tier());
    announce({.enemies = {one, one, one}}, heroine->x, s.owner->y + 16);
    arrive("obj_wormhole");
}
void they_scan_her() {
    mark_view();  // the view moves so that all three murks stand above the text box
    runner->y -= 24;
    scan(*first("obj_murk"), 18);
}
bool soldiers_aim(Scene& s) {
    constexpr Sprite runs = "spr_soldier_red_right", aims = "spr_soldier_red_gunpose_right_strip3",
                     ready = "spr_soldier_red_gunpose_battle_strip4";
    scan_closes();
    if (!s[soldier]) {
        s[other_soldier] = create("obj_support_character2", heroine->x - 160, heroine->y - 20, -s.owner->y);
        s[soldier] = create("obj_support_character", heroine->x - 160, heroine->y - 44, -s.owner->y);
        for (const int who : {soldier, other_soldier}) s[who]->pose(runs, 0, 1);
    }
    bool all = true;
    for (const int who : {soldier, other_soldier}) {
        Instance& he = *s[who];
        if (he.x < heroine->x - 116) he.x += 2;
        else if (he.sprite == runs) he.pose(aims, 0, 1);
        else if (he.sprite == aims && he.frame >= 4) he.pose(ready, 0, 1);
        all &= he.sprite == ready;
    }
    return all;
}
void fight(Scene& s) {
    heroine->stop();
    viriv_follower->visible = false;
    battle_overlays(true);
    challenge({.enemies = {foes::grimrock, foes::grimrock, foes::grimrock}, .centre = s.owner, .in_place = true,
               .allies = true, .after = &scene_goes_on});
}
void after_the_fight(Scene& s) {
    game.mode = Mode::frozen;
    view_from_her(s);
    heroine->posing = true;
    viriv_follower->visible = true;
    look(Facing::up, Facing::up);
    create_on("Objects", "obj_npc_support_1", s[soldier]->x, s[soldier]->y);
    create_on("Objects", "obj_npc_support_2", s[other_soldier]->x, s[other_soldier]->y);
    destroy(s[soldier]); destroy(s[other_soldier]);
}
constexpr Row grimrocks[] = {
    passing(50, battle_nears),
    hold(55, [] { return viriv_narrows(0, 0.05); }),
    hold(60, warning_seen),
    hold(121, [](Scene& s) { return on_her_mark(s) && viriv_comes_beside(s); }),
    passing(161, both_exclaim),
    hold(162, [](Scene& s) { return drifts(s, -1 / 32.0, 2); }),
    once(163, they_come),
    hold(184, appeared),
    once(185, [] { add_music("mus_danger_zone"); }),
    hold(186, [](Scene& s) { return drifts(s, 1 / 32.0, 1); }),
    once(187, they_scan_her),
    say(198, "96 viriv_mad"),
    hold(199, soldiers_aim),
    say(210, "98 spr_mug_veltrix_soldier_red, 97 zorar_gun, 99 viriv_shook, 100 zorar_gun, 101 viriv_confident, "
             "102 zorar_mug, 103 zorar_gun"),
    passing(215, [] { set_gain("mus_danger_zone", 0, 60); }),
    once(275, fight),
    hold(276, [] { return !in_battle(); }, after_the_fight),
    say(288, "104 viriv_sad, 105 zorar_hurt, 106 viriv_shook, '@P.@P.@P.' zorar_hurt, 107, 108 zorar_gun, "
             "'@P.@P.@P.' viriv_sad, 109, 110 zorar_gun"),
    passing(290, [](Scene& s) {
        return_to_room();
        s.end();
    }),
};
constexpr Talker they_stay[] = {
    {.kind = "obj_npc_support_1", .talks = "921000"},
    {.kind = "obj_npc_support_2", .talks = "921001"},
};
// the story value 4 comes only from old saved games, in which the question at the pier was asked twice
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_4", .script = crash, .when = {.story = {story::cafe_visited, story::crash_seen - 1}},
     .begins = Begins::on_touch},
    {.kind = "obj_cutsc_ch1_5", .script = grimrocks, .when = {.story = story::crash_seen}, .begins = Begins::on_touch,
     .story = story::murks_in_town,
     .first = [](Scene& s) { view_from_her(s); stand(*heroine, Facing::down); }},
};
// clang-format on
const PlacedScenes here(scenes);
const Talkers soldiers(they_stay);
}
