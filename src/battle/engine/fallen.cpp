#include <algorithm>

#include "battle/engine/frame.h"
#include "core/boot.h"
#include "core/settings.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// Who falls, enemy or party, and what remains of it in the room.

namespace {
// A figure that the scene after the battle goes on with.
void leave_figure(Sprite look) {
    Instance& figure = *create("obj_cutscene_murk", camera->x, camera->y, 100);
    figure.pose(look, 0, 1);
}
void drop(Kind thing, Kind spot = "obj_murk_spot") {
    const Handle& began = battle.fight.plan.centre;  // a room may have several
    const Instance* at = began && began->is(spot) ? began.get() : first(spot);
    if (at)
        create(thing, at->x, at->y, 500);
    else
        create(thing, battle.fight.centre.x, battle.fight.centre.y, 500);
}
using Looks = Tiers<Sprite>;
constexpr Looks kaprosaur{"spr_kaprosaur_idle"},
    moleculoid{"spr_moleculoid_battle", "spr_moleculoid_ex", "spr_moleculoid_zx"}, chaos{"spr_chaos_idle"},
    necromia{"spr_necromia_defeated"}, murkslayer{{}, "spr_murkslayer_defeated_ex", "spr_murkslayer_defeated_zx"},
    vavor{"spr_vavor_defeated", "spr_vavor_defeated", "spr_vavor_defeated_zx"},
    revaze{"spr_melody_defeated", "spr_melody_defeated", "spr_melody_defeated_zx"},
    zivu{"spr_zivu_defeated", "spr_zivu_defeated", "spr_zivu_defeated_zx"};
constexpr Looks always(Sprite look) { return {look, look, look}; }
constexpr Looks higher(const Looks& all) { return {{}, all[1], all[2]}; }
Sprite by_difficulty(const Looks& looks) { return looks[static_cast<std::size_t>(difficulty_tier())]; }

constexpr int first_crate = 297, second_crate = 298, town_brawl = 199;
struct Trace {
    Condition when;
    int id = 0;  // of the species; 0: anybody
    void (*leave)(int tier) = nullptr;
    Kind figure = {};  // of the scene around the battle: shows how he ended
    Looks looks = {};  // by his tier, or by the difficulty after anybody's fall
    double depth = 0;  // 0: as before
};
const Trace traces[] = {
    {{.story = below(28)},
     70,
     [](int) {
         leave_figure("spr_murk_chronos_hurt");
         create("obj_zx_aura", camera->x, camera->y, -999);
     }},
    {{.story = 13, .rooms = {"rm_4_barrier_facility"}}, 7, [](int) { leave_figure(by_difficulty(moleculoid)); }},
    {{.rooms = {"rm_27_loot_area_1"}, .flags = {{first_crate, 0}}},
     0,
     [](int) {
         drop("obj_863_cargo");
         flag(first_crate) = 1;
     }},
    {{.rooms = {"rm_30_loot_area_3"}, .flags = {{second_crate, 0}}},
     0,
     [](int) {
         drop("obj_864_cargo");
         flag(second_crate) = 1;
     }},
    {{.rooms = {"rm_72_loot_area_4"}, .flags = {{flags::keystone, 1}}},
     0,
     [](int) {
         drop("obj_496_keystone_1");
         flag(flags::keystone) = 2;
     }},
    {{.rooms = {"rm_31_kepler_ranch"}, .flags = {{flags::ranch_hunt, 1}}},
     19,
     [](int tier) { leave_figure(kaprosaur[static_cast<std::size_t>(tier)]); }},
    {{.rooms = {"rm_38_sewer"}},
     0,
     [](int) {
         if (!exists("obj_npc_sidequest_9_Part2")) create("obj_npc_sidequest_9_Part2", 275, 125);
     }},
    {.when = {.story = 77}, .figure = "obj_npc_rozir_cutscene_4", .looks = always("spr_rozir_defeated")},
    {.when = {.story = 133}, .figure = "obj_npc_rozir_cutscene_up", .looks = always("spr_rozir_defeated")},
    {.when = {.story = 141}, .figure = "obj_sanctuary_saros", .looks = always("spr_chaos_saros_hurt")},
    {.when = {.story = 142}, .figure = "obj_sanctuary_saros", .looks = chaos},
    {{.story = 86, .rooms = {"rm_41_silica_rifts"}},
     0,
     [](int) {
         drop("obj_anticore_replia", "obj_murk_spot_silica");
         game.story = 87;
     }},
    {{.rooms = {"rm_vivizavaru_main"}, .flags = {{town_brawl, 1}}},
     0,
     [](int) {
         constexpr The<> him = "obj_npc_vavor_sidequest_battle";
         him->pose(by_difficulty(vavor), 0, 0);
         him->visible = true;
     }},
    {.when = {.story = 99}, .id = 82, .figure = "obj_npc_vavor_cutscene_boss", .looks = vavor, .depth = 10},
    {.when = {.story = 99}, .id = 85, .figure = "obj_npc_melody_cutscene_boss", .looks = revaze, .depth = 10},
    {.when = {.story = 99}, .id = 88, .figure = "obj_npc_zivu_cutscene_boss", .looks = zivu, .depth = 10},
    {.when = {.rooms = {"rm_85_summers_cove"}}, .id = 82, .figure = "obj_vavor_beach_scene_6", .looks = higher(vavor)},
    {.when = {.rooms = {"rm_85_summers_cove"}},
     .id = 85,
     .figure = "obj_melody_beach_scene_6",
     .looks = higher(revaze)},
    {.when = {.rooms = {"rm_85_summers_cove"}}, .id = 88, .figure = "obj_zivu_beach_scene_6", .looks = higher(zivu)},
    {.when = {.rooms = {"rm_89_forsaken_trail_3"}}, .id = 76, .figure = "obj_magnesia_1", .looks = murkslayer},
    {.when = {.rooms = {"rm_89_forsaken_trail_3"}}, .id = 97, .figure = "obj_magnesia_3", .looks = necromia},
};
void leave_traces(const Foe& foe) {
    for (const Trace& one : traces) {
        if (!one.when.holds() || (one.id > 0 && (foe.id < one.id || foe.id >= one.id + 3))) continue;
        if (one.leave) one.leave(foe.tier());
        const Sprite look = one.looks[static_cast<std::size_t>(one.id > 0 ? foe.tier() : difficulty_tier())];
        Instance* it = look ? first(one.figure) : nullptr;
        if (!it) continue;
        it->pose(look);
        it->visible = true;
        if (one.depth > 0) it->depth = one.depth;
    }
}

void great_blast(const Instance* at, double up) {
    if (at) effect("spr_triple_explosion", at->x, at->y - up, {.depth = at->depth - 9999});
}
void blast(const Foe& foe) {
    const Instance& it = *foe.it;
    const int boss = battle.fight.plan.boss;
    if (boss != 1 && boss != 3 && boss != 9) {
        sound("snd_death");
        effect("explosion_47x57", it.x, it.y, {.depth = it.depth - 9999});
        if (game.story != 74) return;
        Instance& soldier = *create("obj_cutscene_actor", it.x, it.y, it.depth - 8888);
        soldier.pose("spr_soldier_red_jet_up");
        soldier.vspeed = -2;
        return;
    }
    sound("snd_quenby_boss_defeat2");
    if (boss == 1) {
        great_blast(first("obj_cutscene_murk"), 16);
    } else if (boss == 9) {
        create("obj_battle_screenshake", it.x, it.y, 9999);
        great_blast(first("obj_sanctuary_saros"), 36);
    } else if (room() == "rm_89_forsaken_trail_3" && (flag(flags::trail) == 8 || flag(flags::trail_quest) == 2)) {
        great_blast(first("obj_magnesia_1"), 16);
        if (flag(flags::trail) == 8) great_blast(first("obj_magnesia_3"), 16);
    } else if (Instance* spot = first("obj_murk_spot_vs_boss_copernicus")) {
        spot->pose("spr_dereze_stance_idle");
        spot->visible = true;
        great_blast(spot, 16);
    }
}
}

void the_fallen() {
    if (battle.state == State::none || battle.state == State::intro) return;
    for (Foe& foe : battle.foes) {
        if (foe.hp > 0 || !foe.it) continue;
        battle.fight.exp += species(foe.id).exp[static_cast<std::size_t>(foe.tier())];
        leave_traces(foe);
        blast(foe);
        destroy(foe.it);
        destroy(foe.tile);
        foe = {.home = foe.home, .drenched = foe.drenched};  // somebody may still be on the way; the puddle stays
    }
    if (won()) victory_frame();
}

// ---- the party falls

namespace {
constexpr Sprite titles[] = {"spr_gameover", "spr_gameover_es", "spr_gameover_bp", "spr_gameover_jp"};

struct GameOver : Instance {  // comes along into the room of that name
    double cover = 0, title = 0;
    int frames = 0;

    void start() override { depth = -99999; }
    void step() override {
        if (same(cover, 1) && title < 1) title = std::min(1.0, title + 0.05);
        if (room() != "rm_game_over" || ++frames != 600) return;
        save_settings();
        battle = {};
        reset_to_title();
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        paint.rectangle(0, 0, 320, 180, 0, cover);
        paint.sprite(titles[settings.language], 0, 160, 90, {.alpha = title});
    }
};
constexpr The<GameOver> overlay = "obj_gameover_text";
const Types types{row<GameOver>("obj_gameover_text", 100, true)};
}

void game_over_frame() {
    if (!battle.lost() || battle.state == State::over || battle.leaving) return;
    const int frames = ++battle.fight.frames_lost;
    constexpr int silence_falls = 60, fades = 201;
    if (frames == silence_falls) {
        music_mode = MusicMode::nobody;
        silence();
        sound("snd_death");
        create("obj_gameover_text", camera->x, camera->y);
    }
    if (frames < fades || !overlay) return;
    for (const Fighter& one : battle.party) one.body().hurt = false;
    if (!same(overlay->cover, 1)) {
        overlay->cover = std::min(1.0, overlay->cover + 0.05);
        return;
    }
    camera->follow("obj_char_player");
    jingle("mus_game_over");
    game.over = true;
    go_to("rm_game_over");
}

// ---- a fight that nobody wins: her first combo ends it

void scripted_loss_frame() {
    constexpr int walks_back = 24;
    if (game.story != 36 && game.story != 37) return;
    if (battle.fight.combos_used > 0 && !battle.leaving) {
        silence();
        battle.go(State::over);
        for (Fighter& one : battle.party)
            if (one.here()) one.body().x = one.tile->x, one.body().y = one.tile->y;
        reset_battle();
        destroy_all("obj_battle_tile");
        battle.leaving = -1;
    }
    if (battle.leaving >= 0) return;
    heroine->pose("spr_zorar_up", 0, 0);
    game.camera_speed = 0.25;
    camera->follow("obj_char_player");
    for (const Fighter& one : battle.party) {
        if (!one.actor) continue;
        one.actor->pose("spr_zorar_up", 0, 0);
        one.actor->x = glide(one.actor->x, heroine->x, 0.2), one.actor->y = glide(one.actor->y, heroine->y, 0.2);
    }
    if (--battle.leaving > -1 - walks_back) return;
    game.mode = Mode::free;
    heroine->visible = true;
    for (Fighter& one : battle.party) destroy(one.actor);
    for (Foe& foe : battle.foes) destroy(foe.it), foe = {};
    battle.leaving = 0;
    battle.state = State::none;
}

// ---- bosses who lie beside the battle of three, and move aside while others act

namespace {
struct Boss : Instance {
    bool revaze() const { return kind() == "obj_npc_melody_cutscene_boss"; }
    bool one_of(Sprite a, Sprite b) const { return sprite == a || sprite == b; }
    void start() override { depth = revaze() ? -1110 : -1115, rate = 0; }
    void step() override {
        const double rest = revaze() ? 198 : 214, aside = rest - 80;
        const bool lies = revaze() ? one_of("spr_melody_defeated", "spr_melody_defeated_zx")
                                   : one_of("spr_vavor_defeated", "spr_vavor_defeated_zx");
        if (lies && game.mode == Mode::battle)
            y = glide(y, battle.state < State::enemy_0 || battle.state == State::over ? rest : aside, 0.1);
        else
            y = glide(y, rest, revaze() ? 0.2 : 0.1);
    }
    void animation_end() override {
        if (sprite == "spr_melody_enter_boss") pose("spr_melody_idle");
        if (sprite == "spr_vavor_enter_boss") pose("spr_vavor_battle_idle");
    }
    void draw(Painter& paint) const override {
        if (one_of("spr_melody_down", "spr_vavor_down")) paint.sprite("spr_npc_shadow", 0, x - 1, y);
        paint.sprite(sprite, frame, x, y, {.alpha = alpha});
    }
};
const Types bosses{row<Boss>("obj_npc_melody_cutscene_boss"), row<Boss>("obj_npc_vavor_cutscene_boss")};
}
