#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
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
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// The masked man waits at the observatory. After the fight the heroine learns who he is, the General takes him away,
// and she gets a medal.
namespace {
constexpr The<Cover> dark = "obj_dot8";
constexpr The<> rock = "obj_zrock_cutscene", vavor = "obj_vavor_jet_cutscene", zivu = "obj_zivu_jet_cutscene",
                revaze = "obj_melody_jet_cutscene", saros = "obj_npc_saros_cutscene_2",
                rozir = "obj_npc_rozir_cutscene_2";
constexpr std::initializer_list<Kind> rivals = {"obj_vavor_jet_cutscene", "obj_zivu_jet_cutscene",
                                                "obj_melody_jet_cutscene"},
                                      the_general = {"obj_npc_saros_cutscene_2", "obj_npc_rozir_cutscene_2",
                                                     "obj_soldier_jet_cutscene", "obj_soldier_jet_cutscene_2"},
                                      chains = {"obj_holo_tech", "obj_chain_prison"},
                                      ceremony = {"obj_ceremony_saros",         "obj_ceremony_rozir",
                                                  "obj_ceremony_vavor",         "obj_ceremony_melody",
                                                  "obj_ceremony_zivu",          "obj_ceremony_zorar",
                                                  "obj_ceremony_viriv",         "obj_ceremony_soldier_blue",
                                                  "obj_ceremony_soldier_green", "obj_ceremony_soldier_red",
                                                  "obj_ceremony_npc_1",         "obj_ceremony_npc_2",
                                                  "obj_ceremony_npc_3",         "obj_ceremony_npc_4",
                                                  "obj_ceremony_npc_5",         "obj_ceremony_npc_6",
                                                  "obj_ceremony_npc_7",         "obj_ceremony_npc_8",
                                                  "obj_ceremony_npc_9",         "obj_ceremony_npc_10"};
enum { slayer, shield };

void over_him(const Scene& s, Kind bubble, double up = 40) {
    create(bubble, s.owner->x, s.owner->y - up, depths::bubbles);
}
// Shows a bubble to the left of the heroine. Above her it would cover the masked man.
void beside_her(Kind what) { bubble(*heroine, what, {-20, -22}); }
void only_wind() {
    fall_silent();
    music("snd_silent_wind");
}

// ---- before the fight against the masked man

void face_to_face(Scene& s) {
    game.story = 49;
    only_wind();
    camera->follow("camera_target_5");
    look_up_from(s.owner->x - 2, s.owner->y + 48);
    viriv_follower->xscale = 0;
    s.owner->pose("spr_dereze_stance_idle", 0, 1);
}
bool rock_falls(Scene& s) {
    if (rock->y < rock->start_y) {
        rock->vspeed += 0.25;
        ++s.wait;
        return false;
    }
    if (rock->vspeed > 0) {
        rock->vspeed = 0;
        rock->y = rock->start_y;
        rock->rate = 0;
        shake();
        sound("snd_explosion");
        s.wait = 1;
        turn(*heroine, Facing::right);
    }
    return s.waited(60);
}
bool clash(Scene& s) {
    const Instance& him = *s.owner;
    if (s.wait == 0) {
        silence();
        s[slayer] = create("obj_murkslayer_cutscene", him.x, him.y, -999);
        create("obj_clash_cutscene", him.x, him.y, him.depth - 999);
        s.owner->visible = false;
    }
    if (++s.wait == 15)
        s[shield] = effect("spr_zorar_shield2", heroine->x, heroine->y - 16, {.depth = heroine->depth + 10});
    return s.wait > 100 && !s[shield] && s[slayer]->sprite == "spr_murkslayer_idle";
}
void fight(Scene& s) {
    heroine->stop();
    viriv_follower->xscale = 0;
    destroy(s[slayer]);
    for (const Kind one : rivals) destroy_all(one);
    battle_overlays(true);
    challenge({.enemies = {foes::murk_slayer},
               .centre = s.owner,
               .boss = Boss::murk_slayer,
               .in_place = true,
               .after = &endings::murk_slayer});
    fall_silent();
    music("mus_battle_vs_murk_slayer");
}
void after_the_fight(Scene& s) {
    battle_overlays(false);
    only_wind();
    camera->follow(s.owner);
    hide({viriv_follower.kind});
}

// ---- the ceremony, three days later

bool under_black(Scene& s, void (*then)(Scene&)) {
    if (!curtain_down()) return false;
    if (++s.wait == 5) silence();
    if (s.wait == 20) then(s);
    return s.wait >= 240;
}
void three_days_later(Scene& s) {
    camera->follow("obj_ceremony_saros");
    show(ceremony);
    hide(the_general);
    hide(chains);
    hide({"obj_npc_copernicus_12"});
    s.owner->visible = false;
}
void to_the_cafe(Scene& s) {
    hide(ceremony);
    heroine->posing = false;
    viriv_follower->xscale = 1;
    s.end({.story = story::slayer_beaten, .objective = 22, .frozen = true});
    next_room({.room = "rm_26_cafe_copernicus", .x = 427, .y = 124, .walk_layer = walk_layers::ground, .hidden = true});
}
void power_bursts(Scene& s) {  // called in every frame, so that the bursts go on while people talk
    Instance& him = *s.owner;
    constexpr int begins = 561, ends = 641, apart = 160;
    if (s.clock <= begins || s.clock > ends || ++s.wait % apart != 2) return;
    create("obj_radial_saros", him.x, him.y, depths::effects);
    sound("snd_appear");
    shake();
}
void stands_transformed(Scene& s) {
    if (s.owner->sprite == "spr_phase_mode_transform") s.owner->pose("spr_phase_mode_idle", 0, 1);
}
// The small core from behind the dome. It comes when it has heard her hum, and hides in her bag when the rock falls.
struct LittleCore : Instance {
    bool hides = false;
    void step() override {
        constexpr double shy = 0.02;
        x = glide(x, heroine->x - (hides ? 0 : 28), shy);
        y = glide(y, heroine->y, shy);
        depth = -y;
        if (hides && (xscale = yscale = step_to(xscale, 0, 0.04)) == 0) destroy(*this);
    }
};
constexpr The<LittleCore> little_one = "obj_little_core";
const Types heard{row<LittleCore>(little_one.kind)};
constexpr Cue they_talk[] = {
    {3016, [](Scene& s) { over_him(s, "obj_dotdotdot", 27); }},
    {3025, [] { beside_her("obj_exclamation"); }},
    {3033, [] { create(little_one.kind, heroine->x - 70, heroine->y - 130); }},
    {3037, [] { beside_her("obj_exclamation"); }},
    {3046, [] { beside_her("obj_exclamation"); }},
    {3063, [] { beside_her("obj_dotdotdot"); }},
    {3069, [] { beside_her("obj_exclamation"); }},
};
// clang-format off
constexpr Row the_masked_man[] = {
    fade(10, 1, 0.01, face_to_face),
    hold(120, [](Scene& s) { return ++s.wait > 120 && faded(0, 0.01); }),
    say(145, "3000-3010 murkslayer_mug, 3011 zorar_curious, 3012 murkslayer_mug, 3013 zorar_curious, "
             "3014 murkslayer_mug, 3015-3016 zorar_curious, 3017-3021 murkslayer_mug, 3022-3024 zorar_sad, "
             "3025-3026 zorar_yell"),
    once(155, [](Scene& s) { over_him(s, "obj_exclamation"); }),
    once(165, [] { if (!dark) create(dark.kind, 0, 0); }),
    once(285, [] { dark->leaving = true; }),
    say(300, "3027-3029 murkslayer_mug, 3030 zorar_sad, 3031-3033 murkslayer_mug, 3034 zorar_sad"),
    once(305, [](Scene& s) { over_him(s, "obj_dotdotdot"); }),
    say(365, "3035-3036 murkslayer_mug, 3037 zorar_yell, 3038 murkslayer_mug, 3039-3040 zorar_yell, "
             "3041 murkslayer_mug, 3042 zorar_sad, 3043-3044 zorar_yell, 3045 murkslayer_mug, 3046-3049 zorar_sad"),
    once(370, [](Scene& s) { over_him(s, "obj_exclamation"); }),
    say(375, "3050 murkslayer_mug, 3051 zorar_sad"),
    once(380, [](Scene& s) { over_him(s, "obj_dotdotdot"); }),
    say(440, "3052-3055 murkslayer_mug"),
    once(445, [](Scene& s) { over_him(s, "obj_dotdotdot"); }),
    say(450, "3056-3057 murkslayer_mug, 3058 zorar_mug, 3059-3062 murkslayer_mug, 3063 zorar_curious, "
             "3064-3065 murkslayer_mug, 3066 zorar_yell"),
    once(455, [](Scene& s) {
        over_him(s, "obj_exclamation");
        beside_her("obj_exclamation");
        little_one->hides = true;
        silence();
        sound("snd_anchor_action"); sound("snd_cut");
        rock->y = rock->start_y - 200;
        show({rock.kind});
    }),
    hold(460, rock_falls),
    once(461, [](Scene& s) {
        camera->follow(s.owner);
        music("mus_vavor_squad");
        show(rivals);
        turn(*heroine, Facing::up);
    }),
    say(546, "3075 vavor_mug, 3067-3068 murkslayer_mug, 3069-3072 zorar_yell, 3073 vavor_mug, 3074 zivu_mug, "
             "3076 melody_mad, 3077 murkslayer_mug, 3078 zorar_gun, 3079 murkslayer_mug"),
    hold(551, clash, fight),
    hold(556, battle_over, after_the_fight),
    once(561, [](Scene& s) {
        shake();
        sound("snd_phase_mode");
        s.owner->pose("spr_phase_mode_transform", 0, 1);
        beside_her("obj_exclamation");
    }),
    say(636, "6004 dereze_phase_noname, 7566 zorar_yell, 6005-6007 dereze_phase_noname"),
    once(641, [] { sound("snd_emphasis_effect"); }),
    hold(646, [] { return whitened(1, 0.05); }, [](Scene& s) { s.owner->pose("spr_dereze_stance_idle", 0, 1); }),
    hold(651, [] { return whitened(0, 0.01); }),
    say(656, "6008-6009 zorar_yell, 3080 murkslayer_mug, 6010-6011, 3081-3082, 3083-3084 zorar_yell, "
             "3085 mug_unknown"),
    once(661, [](Scene& s) {
        silence();
        over_him(s, "obj_exclamation");
        sound("snd_anchor_action");
        show({"obj_holo_tech"});
    }),
    once(706, [] { show({"obj_chain_prison"}); }),
    once(866, [] {
        music("mus_general_saros");
        show(the_general);
        saros->rate = rozir->rate = 1;
        turn(*heroine, Facing::down);
    }),
    hold(871, [] {
        if (saros->y <= heroine->y) return true;
        each(the_general, [](Instance& it) { --it.y; });
        return false;
    }, [] {
        stand(*saros); stand(*rozir);
        turn(*heroine, Facing::up);
        camera->follow("camera_target_5");
    }),
    say(876, "3086 saros_serious, 3087 zorar_mug, 3088-3089 saros_serious, 3090-3092 rozir_mug, "
             "3098 saros_serious, 3093-3094 murkslayer_mug, 3095-3097 saros_mug, 3099 murkslayer_mug"),
    once(881, [] {
        camera->follow("obj_char_player");
        turn(*saros, Facing::right); turn(*heroine, Facing::left);
    }),
    say(886, "3100 saros_mug, 3101 zorar_sad"),
    once(891, [] {
        camera->follow("camera_target_5");
        turn(*saros, Facing::up); turn(*heroine, Facing::up);
    }),
    say(896, "3102 saros_serious, 3103 saros_mug, 3104 murkslayer_mug, 3105-3111 saros_serious, "
             "3112-3114 murkslayer_mug, 3115-3117 saros_serious, 3118-3119 murkslayer_mug, 3120-3121 saros_mug, "
             "3124, 3122-3123, 3125 spr_dot"),
    once(901, drop_curtain),
    hold(906, [](Scene& s) { return under_black(s, three_days_later); }),
    say(911, "3145 spr_dot"),
    once(1126, [] { lift_curtain(); fall_silent(); music("mus_copernicus"); }),
    say(1266, "3146-3151 saros_mug, 3152 spr_dot, 3153-3155 saros_mug, 3161"),
    once(1271, drop_curtain),
    hold(1276, [](Scene& s) { return under_black(s, to_the_cafe); }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_murk_spot_vs_boss_copernicus", .script = the_masked_man,
     .begins = Begins::on_touch, .first = fall_silent,
     .always = power_bursts,
     .cues = they_talk, .figure = "spr_murkslayer_down",
     .picture_ends = stands_transformed}};
// clang-format on
const PlacedScenes here(scenes);
const KeepsHead he_does{scenes[0].kind};

// ---- the moving parts of the fight scene: the Murk Slayer, a flash, the rivals' jets, chains

struct Slayer : Instance {  // draws his saber; the blow destroys the rock and throws the three rivals back
    bool struck = false;
    void start() override { sound("snd_photonfield"); }
    void step() override {
        if (struck || sprite != "spr_murkslayer_cutscene" || frame < 9) return;
        struck = true;
        sound("snd_synth_laser_2");
        shake();
        effect("spr_triple_explosion", rock->x, rock->y - 12, {.depth = depths::in_the_air});
        destroy_all(rock.kind);
        vavor->hspeed = 4;
        zivu->hspeed = -4;
        revaze->vspeed = -4;
    }
    void animation_end() override {
        if (sprite == "spr_murkslayer_cutscene") pose("spr_murkslayer_idle", 0, 1);
    }
};
struct Flash : Instance {
    double size = 0;
    void start() override { shake(); }
    void step() override {
        if ((size += 0.05) >= 4) destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.sprite("spr_radial", 0, x, y, {.xscale = size, .yscale = size, .alpha = 0.7});
    }
};
struct Jet : Instance {
    int frames = 0;
    double sinks = 0;
    void start() override { sinks = is(revaze.kind) ? 160 : 0; }
    void step() override {
        if (!visible) return;
        ++frames;
        if (sinks > 0) {
            sinks -= 2;
            y += 2;
        }
    }
    void animation_end() override {
        if (sprite == "spr_melody_enter") pose("spr_melody_battle_idle");
    }
    void draw(Painter& paint) const override { paint.instance(*this, bob(frames) / 20.0); }
};
struct Growing : Instance {
    double pace = 0.05, turns = 3;
    void start() override {
        xscale = yscale = 0;
        depth = 100;
        if (is("obj_chain_prison")) {
            pace = 1 / 130.0;
            turns = 0;
            alpha = 0.85;
            depth = -6666;
        }
    }
    void step() override {
        angle += turns;
        if (!visible || xscale >= 1) return;
        if (turns == 0 && xscale == 0) sound_unless_playing("snd_charging2");
        xscale = yscale = step_to(xscale, 1, pace);
    }
};
const Types types{row<Slayer>("obj_murkslayer_cutscene"),
                  row<Flash>("obj_clash_cutscene"),
                  row<Jet>(vavor.kind),
                  row<Jet>(zivu.kind),
                  row<Jet>(revaze.kind),
                  row<Jet>("obj_melody"),  // Revaze, when she flies in to stop the party later in the story
                  row<Growing>("obj_holo_tech"),
                  row<Growing>("obj_chain_prison")};
constexpr ActorRow cast[] = {{"obj_ceremony_saros"},
                             {"obj_ceremony_rozir"},
                             {"obj_ceremony_vavor"},
                             {"obj_ceremony_melody"},
                             {"obj_ceremony_zivu"},
                             {"obj_ceremony_zorar"},
                             {.kind = "obj_ceremony_viriv", .shadow = false, .rate = 0.125, .floats = true},
                             {"obj_ceremony_soldier_blue"},
                             {"obj_ceremony_soldier_green"},
                             {"obj_ceremony_soldier_red"}};
const Actors actors(cast);

// ---- the three rivals and the medal at a table in the cafe

constexpr The<> table = "obj_gals_sitting";
void sit_at_the_table() {
    view_from(table->x - 24, table->y);
    game.camera_speed = 1;
    heroine->posing = true;
    hide(us);
    hide({"obj_shadow"});
    viriv_follower->visible = true;
    viriv_follower->x = table->x - 62;
    viriv_follower->y = table->y - 4;
    turn(*viriv_follower, Facing::right);
}
void get_up() {
    table->sprite = "spr_gals_sitting_nozorar";
    camera->follow("obj_char_player");
    show(us);
    show({"obj_shadow", "obj_npc_copernicus_1", "obj_npc_copernicus_14"});
    stand(*heroine, Facing::down);
    viriv_beside(24);
    turn(*viriv_follower, Facing::down);
}
// clang-format off
constexpr Row one_chair_wobbles[] = {
    once(5, sit_at_the_table),
    fade(60, 0, 0.05),
    say(90, "922030 vavor_smirk, 922031 zorar_pout, 922032 zivu_shy, 922033 melody_mug"),
    once(95, [] { exclaim(*viriv_follower); }),
    say(120, "922034 viriv_hmph, 922035 vavor_mug, 922036 zorar_heh, 922037 vavor_smirk, 922038 zorar_sad, "
             "922039 viriv_mug"),
    fade(130, 1, 0.05, get_up),
    fade(160, 0, 0.05, [](Scene& s) {
        stay_beside();
        s.end({.story = story::copernicus_safe});
    }),
};
constexpr Row it_is_late[] = {
    hold(65, comes_beside, [] { ponder(*heroine); }),
    say(120, "922040 viriv_mug, 922041 zorar_sad, 922042 viriv_happy"),
    once(125, [] { sound("snd_banner"); }),
    say(130, "922043 spr_dot"),
    once(135, [](Scene& s) {
        stay_beside();
        s.end({.story = story::bedtime});
    }),
};
// clang-format on
const Scenes scenes_here{{scenes::in_the_cafe, one_chair_wobbles}, {scenes::evening_in_copernicus, it_is_late}};
}
