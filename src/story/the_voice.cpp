#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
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

// The moleculoid is beaten, and Zorar faints. In her dream she hears a voice that has forgotten a name.
namespace {
constexpr The<Cover> dark = "obj_dot6", darker = "obj_dot7";
constexpr The<> ghost = "obj_cutscene_murk", portal = "obj_wormhole";
enum { enemy, backdrop, figure, way_home };

bool drops(Scene& s) {
    constexpr Tiers<Sprite> looks{"spr_moleculoid_battle", "spr_moleculoid_ex", "spr_moleculoid_zx"};
    if (!s[enemy]) {
        s[enemy] = create_on("Special_Effects", "obj_actor", heroine->x, 532);
        s[enemy]->pose(looks.now(), 0, 1);
        sound("snd_murk_noise_2");
    }
    if (walk_down(*heroine, s.owner->y + 48, 2)) stand(*heroine, Facing::up);
    s[enemy]->y += 2;
    if (s[enemy]->y < 680) return false;
    sound("snd_drop");
    return true;
}
void fight(Scene& s) {
    destroy(s[enemy]);
    heroine->stop();
    viriv_follower->visible = false;
    battle_overlays(true);
    challenge({.enemies = {foes::moleculoid}, .centre = s.owner, .in_place = true, .after = &endings::moleculoid});
}
void won(Scene& s) {
    silence();
    music("mus_le_mondra");
    s[way_home] =
        create(portal.kind, ghost ? ghost->x : s.owner->x, ghost ? ghost->y : s.owner->y, depths::behind_people);
    sound("snd_murk_noise_2");
    view_from_her(s);
    heroine->posing = true;
    viriv_beside(24);
    viriv_follower->visible = true;
    look(Facing::right, Facing::left);
}
bool ghost_leaves(Scene& s) {
    if (ghost && (!s[way_home] || s[way_home]->frame > 4)) ghost->alpha = step_to(ghost->alpha, 0, 0.05);
    viriv_narrows(1);
    return !s[way_home] && viriv_follower->xscale == 1 && (!ghost || ghost->alpha == 0);
}
void vision(Scene& s) {
    sound("snd_tavi2");
    effect("spr_tavi", heroine->x, heroine->y, {.depth = depths::foremost_effects});
    s[backdrop] = create("obj_vision_bg", heroine->x, heroine->y, -9997);
    s[figure] = create("obj_actor", heroine->x - 1, heroine->y, -9998);
    s[figure]->pose("spr_zorar_vision", 0, 1);
    s[backdrop]->alpha = s[figure]->alpha = 0;
}
bool vision_comes(Scene& s) {
    if (s[figure]->alpha < 1) sound_unless_playing("snd_appear");
    s[backdrop]->alpha = s[figure]->alpha = step_to(s[figure]->alpha, 1, 0.002);
    return same(s[figure]->alpha, 1);
}
template <int which>
void lamp_burns(Scene& s) {
    if (info(s[backdrop]->sprite).own) return;  // in an owner's picture they stand elsewhere, if at all
    Tale& light = appears("spr_vision_lamps", s[backdrop]->x, s[backdrop]->y, s[backdrop]->depth - 0.5);
    light.frame = light.shows = which;
}
constexpr int wakes = 1105;
void gets_up(const Scene& s) {  // called in every frame, so that Zorar gets up also while Viriv talks to her
    if (heroine->sprite != "spr_zorar_getup") return;
    if (s.clock == wakes) heroine->rate = 1;
    if (heroine->frame >= 20) heroine->pose("spr_zorar_right", 0, 0);
}
// clang-format off
constexpr Row vision_rows[] = {
    passing(55, fall_silent),
    hold(58, viriv_gone),
    hold(60, warning_seen),
    hold(163, drops),
    say(190, "150 zorar_yell, 151 zorar_gun, 152 viriv_confident"),
    once(220, fight),
    hold(276, battle_over, won),
    hold(277, ghost_leaves),
    say(288, "153 viriv_mad, 154-157 zorar_hurt, 158 viriv_mug, 159-160 viriv_sad, 161 viriv_shook, "
             "'.@P .@P .@P .@P .@P .' zorar_hurt"),
    passing(290, fall_silent),
    once(323, [] {
        sound("snd_footstep");
        hide({"obj_shadow"});
        heroine->pose("spr_zorar_dying", 0, 0.25);
    }),
    hold(324, [] { return heroine->frame >= 7; }, [] { heroine->frame = 7; heroine->rate = 0; sound("snd_drop"); }),
    passing(339, [] { exclaim_high(*viriv_follower); }),
    say(344, "162 viriv_yell"),
    once(394, [] { create("obj_dot6", 0, 0); battle_overlays(true); }),
    once(694, vision),
    hold(794, vision_comes, [] { sound_unless_playing("snd_ambience_1"); }),
    say(854, "163-180 spr_dot"),
    passing(874, [] { sound("snd_tavi2"); }),
    once(994, [] { create("obj_dot7", 0, 0); }),
    hold(1004, [] { return !darker || same(darker->alpha, 1); },
         [](Scene& s) { destroy(s[backdrop]); destroy(s[figure]); destroy_all(tale.kind); }),
    once(1014, [] {
        music("mus_le_mondra");
        dark->leaving = darker->leaving = true;
        night_falls(0x705e56);
        heroine->pose("spr_zorar_getup", 0, 0);
        show({"obj_shadow"});
    }),
    passing(wakes, [] { exclaim_high(*viriv_follower); }),
    say(1109, "181 viriv_yell"),
    say(1124, "182 viriv_cry, 183 zorar_sad, 184 viriv_hmph, 185-186 viriv_sad, 187-188 zorar_curious, 189 viriv_mad, "
              "190 viriv_sad, 191 zorar_sad, 192 zorar_curious, 193 zorar_sad, 194 viriv_sad, 195 zorar_yell, "
              "196 zorar_sad, 197 zorar_mug, 198 viriv_hmph, 199-201 viriv_heh, 202 viriv_wink, 203 zorar_pout, "
              "204 zorar_curious, 205 viriv_sad, 206 zorar_curious, 207 viriv_shook, 208-209 zorar_yell, "
              "210 viriv_confident, 211 zorar_mug, 212 viriv_heh, 212 zorar_heh"),
    once(1134, [] { sound_unless_playing("snd_banner"); }),
    say(1139, "213-214 spr_dot"),
    once(1144, regroup),
    passing(1154, [](Scene& s) {
        destroy_all(ghost.kind);
        night_ends();
        return_to_room();
        s.end({.objective = objectives::to_dizo});
    }),
};
constexpr Cue while_they_talk[] = {
    {157, [] { night_falls(0x7c7068); }},  // the day gets pale before her eyes, and then dark
    {159, [] { night_falls(0x604c48); }},
    {178, lamp_burns<0>}, {179, lamp_burns<1>},
    {199, night_ends},  // Viriv makes her laugh
    {205, [] { tells("spr_lamp_robot", heroine->x + 72, heroine->y + 2); }},
    {207, shows<1>}, {208, shows<Tale::nothing>}};  // 1: a normal lamp
constexpr PlacedScene scenes[] = {
    {.kind = "obj_murk_spot_ch1_12", .script = vision_rows, .when = {.story = story::core_stolen},
     .begins = Begins::on_touch,
     .story = story::moleculoid_beaten, .first = [](Scene& s) { view_from_her(s); heroine->posing = true; },
     .always = [](Scene& s) { dim_until<276>(s); gets_up(s); }, .cues = while_they_talk},
};
// clang-format on
const PlacedScenes here(scenes);
}
