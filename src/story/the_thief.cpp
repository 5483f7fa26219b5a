#include "battle/engine/enemy.h"
#include "battle/start.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/ambush.h"
#include "story/chapter_1.h"
#include "story/together.h"

// In the west court a masked man takes the core of a dead moleculoid and turns it into light. Then a second moleculoid,
// which he had sealed, breaks free.
namespace {
constexpr The<> slayer = "obj_murk_slayer_cutscene", dead = "obj_bm_moleculoid_dead",
                sealed = "obj_bm_moleculoid_sealed", core = "obj_anticore_noshadow";
constexpr Kind seal = "obj_bm_moleculoid_orbs";
constexpr int in_the_court = 11;  // value of game.story while the scene in this file plays

void burst(const Instance& at, double up, Sprite picture) {
    create("obj_particle_on_npc", at.x, at.y + up, at.depth - 5)->pose(picture, 0, 1);
}
bool rises(Scene&) {
    if (slayer->y <= 532) {
        slayer->frame = slayer->rate = 0;
        return true;
    }
    slayer->y -= 0.25;
    slayer->rate = 0.5;
    return false;
}
// the heroine and Viriv walk up side by side; the view moves until all four figures stand above the text box
bool up_to_him(Scene& s) {
    constexpr double view = 538;
    s.owner->y = step_to(s.owner->y, view, 1);
    // Viriv stays on the side of the heroine on which she already is
    const double side = viriv_follower->x < heroine->x ? -24 : 24;
    turn(*viriv_follower, Facing::up);
    viriv_follower->x = step_to(viriv_follower->x, heroine->x + side, 1);
    viriv_follower->y = step_to(viriv_follower->y, heroine->y, 2);
    return walk_up(*heroine, 570) && s.owner->y == view;
}
bool dashes_off() {
    if (slayer->x > 450) {
        slayer->visible = false;
        return true;
    }
    slayer->x += 6;
    slayer->y -= 2;
    return false;
}
void breaks_free() {
    constexpr Tiers<Sprite> freed = "spr_moleculoid_battle_cutsc_ch1";
    sound("snd_clink");
    sound("snd_murk_noise_2");
    sealed->sprite = freed.now();
    destroy_all(seal);
    create("obj_dot5", 0, 0);
    effect("sparks_great", sealed->x, sealed->y - 8, {.depth = depths::over_everybody})->frame = 2;  // no flash
}
bool runs_off() {
    if (!sealed) return true;
    if (sealed->x > 400) {
        destroy(*sealed);
        return true;
    }
    sealed->x += 2.5;
    ++sealed->y;
    return false;
}
// clang-format off
constexpr Row court[] = {
    passing(55, fall_silent),
    hold(62, [](Scene& s) {
        keep_playing("snd_silent_wind");
        return drifts(s, -1 / 32.0, 3);
    }, [] { heroine->x = 145; }),
    once(124, [] {
        sound("snd_death");
        create("obj_dot4", 0, 0);
        burst(*dead, 8, "explosion_47x57");
        dead->visible = false;
        sealed->sprite = "spr_murk_moleculoid_tear";
    }),
    once(184, [] {
        slayer->sprite = "spr_murkslayer_hold_anticore";
        create_on("Objects", core.kind, slayer->x - 8, slayer->y - 21)->depth = slayer->depth - 1;
        light_up("spr_light_core", core->x, core->y, 0.4);
    }),
    once(244, [] { burst(*core, 0, "wisp"); light_grows(0.2); lights_out(); sound("snd_emphasis_effect"); }),
    passing(246, [] { destroy_all(core.kind); }),
    once(360, [] { slayer->sprite = "spr_murkslayer_up_powers"; }),
    hold(400, rises),
    say_unseen(404, "125 zorar_yell"),
    once(444, [] { exclaim_high(*slayer); slayer->sprite = "spr_murkslayer_down_powers"; heroine->posing = true; }),
    hold(448, up_to_him),
    once(460, [] { silence(); music("mus_murk_slayer"); }),
    say(464, "'. . .' murkslayer_mug, 126-127 zorar_yell"),
    once(470, [] { slayer->sprite = "spr_murkslayer_battle_stance"; }),
    say(474, "128-129 zorar_gun, '. . .' murkslayer_mug, 130, 131 zorar_gun, 132 murkslayer_mug"),
    once(480, [] { slayer->sprite = "spr_murkslayer_up_powers"; }),
    say(484, "133-137 murkslayer_mug"),
    once(490, [] { slayer->sprite = "spr_murkslayer_battle_stance"; }),
    say(494, "138 murkslayer_mug, 139-141 zorar_gun, 142-143 murkslayer_mug"),
    once(500, [] { slayer->sprite = "spr_murkslayer_down_powers"; }),
    once(515, [] { sound("snd_footstep"); slayer->pose("spr_murkslayer_dash_right", 0, 0); }),
    once(530, [] { sound("snd_exit"); slayer->frame = 1; }),
    hold(532, dashes_off),
    once(540, [] { silence(); }),
    say(544, "144 zorar_gun, 145 zorar_sad, 146 viriv_yell, '...?!' zorar_gun"),
    hold(550, [](Scene& s) { return drifts(s, -0.05, 2.1); }),  // no further, or the bar cuts the heroine in half
    passing(605, breaks_free),
    beat(700, 2, [] { music("mus_danger_zone"); }),
    hold(702, runs_off, [] { look(Facing::right, Facing::right); }),
    once(703, [] { camera->back_to_her(); }),
    say(730, "147 viriv_shook, 148 zorar_gun"),
    passing(750, [] { sound_unless_playing("snd_banner"); }),
    say(770, "149 spr_dot"),
    once(776, [](Scene& s) {
        show({"obj_murk_spot_ch1_12"});
        heroine->posing = false;
        back_to_her(); battle_overlays(false); dusk_ends(); regroup();
        s.end({.story = story::core_stolen, .objective = 8});
    }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_10_11", .script = court, .when = {.story = story::cry_heard}, .begins = Begins::on_touch,
     .story = in_the_court,
     .first = [](Scene& s) { view_from_her(s); stand(*heroine, Facing::up); },
     .always = dim_until<776>},
};
// clang-format on
const PlacedScenes here(scenes);

struct Sealed : Instance {
    void start() override {
        depth = 101;
        if (game.story == story::cry_heard) {
            x = 146;
            y = 494;
        }
        step();
    }
    void step() override {
        visible = game.story < story::core_stolen;
        const bool shut = sprite == "spr_bm_moleculoid_sealed" || sprite == "spr_murk_moleculoid_tear";
        if (!visible || !shut) return destroy(orbs);
        if (!orbs) orbs = create(seal, x, y, depth);
        orbs->x = x;
        orbs->y = y;
        orbs->angle += 5;
    }
    Handle orbs;
};
struct InCourt : Instance {  // the masked man, and the moleculoid that he has beaten
    void step() override {
        if (game.story == story::cry_heard) visible = true;
        if (game.story > in_the_court) visible = false;
    }
    void draw(Painter& paint) const override {
        if (is("obj_murk_slayer_cutscene") && sprite != "spr_murkslayer_dash_right")
            paint.sprite("spr_npc_shadow", 0, x - 1, y);
        Instance::draw(paint);
    }
};
const Types types{row<Sealed>("obj_bm_moleculoid_sealed"), row<InCourt>("obj_bm_moleculoid_dead"),
                  row<InCourt>("obj_murk_slayer_cutscene")};
}
