#include <algorithm>

#include "battle/engine/frame.h"
#include "core/boot.h"
#include "core/depths.h"
#include "core/settings.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/glow.h"
#include "painting/life.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/world.h"

// What happens when an enemy or the whole party is defeated, and what stays in the room afterwards.

using WayBack = Battle::WayBack;

namespace {
void remains_lie_aside() {
    for (const Remains& one : aftermath().remains)
        if (Instance* it = one.lies_at > 0 ? first(one.figure) : nullptr)
            if (std::ranges::find(one.looks, it->sprite) != one.looks.end()) lie_aside(*it, true, one.lies_at, 0.1);
}
void explode(const Instance& it, const Species& kin, gait::Fire fire) {
    sound("snd_death", kin.dies);
    constexpr double usual = 48;  // px from the feet to the top of most enemies' pictures
    const double scale = std::max(1.0, info(it.sprite).y / usual);
    effect("explosion_47x57", it.x, it.y, {.depth = it.depth - far_over_him, .scale = scale}).as<Once>()->fire = fire;
}
// Shows a beaten enemy: the last hit throws him back, then he explodes. The battle continues meanwhile.
struct Felled : Instance {
    Bearing bearing;
    // The figure of the scene that shows the enemy from now on, if he stays in the room. He steps back to its place
    // from where he was struck.
    Handle figure;
    int id = 0;  // of his species
    int frames = 0;

    void step() override {
        bearing.advance(0, false);
        if (figure) return step_back();
        constexpr double slides = 0.1;
        x += slides * bearing.back();
        if (bearing.frames < Bearing::home) return;
        x += bearing.back();
        explode(*this, species(id), bearing.fire);
        destroy(*this);
    }
    void step_back() {
        constexpr int burns = 32;  // frames of the explosion around him
        if (++frames < burns || exists("obj_blaze")) return;
        x = glide(x, figure->x, 0.2);
        y = glide(y, figure->y, 0.2);
        if (std::max(std::fabs(x - figure->x), std::fabs(y - figure->y)) > 1) return;
        figure->visible = true;
        destroy(*this);
    }
    void draw(Painter& paint) const override { bearing.draw(paint, *this); }
    void draw_end(Painter& paint) const override { bearing.draw_over(paint, {x, y - info(sprite).y}); }
    void shine(GlowMap& glow) const override { bearing.shine(glow, {x, y - info(sprite).y}); }
};
// A beaten boss burns on where the last hit has struck him, and bursts once more before the rewards cover him.
struct Flame {
    int begins;         // frame
    double x, y, size;  // its place, from his feet, as shares of his height; its scale
    Sprite look = "spr_triple_explosion";
};
constexpr Flame flames[] = {{10, -0.3, 0.8, 0.7},
                            {18, 0.35, 0.4, 0.8},
                            {26, -0.3, 0.2, 0.9},
                            {34, 0.25, 0.9, 0.8},
                            {40, 0, 0.5, 1, "explosion_great"}};
struct Blaze : Instance {
    double tall = 0;  // px from his feet to the top of his picture
    int frames = 0;

    void step() override {
        constexpr int bursts = std::rbegin(flames)->begins, over = bursts + 60;
        if (++frames == bursts) jolt(7);
        if (frames == over) destroy(*this);
    }
    template <class Show>
    void burn(Show show) const {
        for (const Flame& one : flames) {
            const double picture = info(one.look).speed * (frames - one.begins);
            if (picture < 0 || picture >= info(one.look).frames) continue;
            show(one.look, picture, x + one.x * tall, y - one.y * tall, Look{.xscale = one.size, .yscale = one.size});
        }
    }
    void draw(Painter& paint) const override {
        burn([&](auto... what) { paint.sprite(what...); });
    }
    void shine(GlowMap& glow) const override {
        burn([&](auto... what) { glow.add(what...); });
    }
};
// The last hit plays to its end. If a skill subtracts the HP long after it has shown the hit, it comes once more.
void take_last_hit(Felled& it, const Foe& foe) {
    it.bearing = foe.bearing;
    if (it.bearing.thrown_now()) return;
    it.bearing.take(battle.actor().body(), it, 0, 1);
    it.bearing.fire = foe.bearing.fire;
}
// How far from his place the enemy is now, in px.
Vec away(const Foe& foe) { return {foe.it->x - foe.home.x, foe.it->y - foe.home.y}; }
void steps_home(const Foe& foe, Instance& figure) {
    constexpr double near = 8;
    const Vec from = away(foe);
    if (length(from) < near) return;
    Felled& it = create_as<Felled>("obj_felled", figure.x + from.x, figure.y + from.y);
    it.pose(figure.sprite, figure.frame, 0);
    it.depth = foe.it->depth + 1;  // behind whoever strikes him there
    it.xscale = figure.xscale;
    take_last_hit(it, foe);
    it.figure = figure;
    figure.visible = false;
}
// Shows the beaten enemy lying in the room if the scene that began the battle has a figure for this (see Remains).
// Returns whether he stays visible.
bool leaves_traces(const Foe& foe) {
    const Aftermath& after = aftermath();
    bool stays = after.falls && after.falls(foe.id, {foe.it->x, foe.it->y});
    for (const Remains& one : after.remains) {
        if (one.id > 0 && (foe.id < one.id || foe.id >= one.id + 3)) continue;
        const Sprite look = one.looks[foe.tier()];
        Instance* it = look ? first(one.figure) : nullptr;
        if (!it) continue;
        it->pose(look);
        it->visible = true;
        lies_beaten(*it, one.depth);
        steps_home(foe, *it);
        stays = true;
    }
    return stays;
}
void throw_back(const Foe& foe) {
    const Enemy* enemy = foe.it.as<Enemy>();
    Felled& it = create_as<Felled>("obj_felled", foe.it->x, foe.it->y);
    it.pose(enemy ? enemy->shown() : foe.it->sprite, foe.it->frame, 0);
    it.depth = foe.it->depth + 1;
    it.xscale = foe.it->xscale;
    it.tint = 0x0000ff;
    it.id = foe.id;
    take_last_hit(it, foe);
}
void blast(const Foe& foe, bool stays) {
    const Instance& it = *foe.it;
    const Boss boss = battle.fight.plan.boss;
    if (!boss_fight(boss).great_explosion) {
        const bool by_a_blow = battle.enemy() < 0 || foe.bearing.thrown_now();
        return by_a_blow && !stays && it.visible ? throw_back(foe) : explode(it, species(foe.id), foe.bearing.fire);
    }
    sound("snd_quenby_boss_defeat2", "snd_boss_falls");
    if (boss == Boss::chaos) shake();
    const auto burst = [&](Vec at, double depth, double up) {
        effect("spr_triple_explosion", at.x, at.y - up, {.depth = depth - far_over_him});
        create_as<Blaze>("obj_blaze", at.x, at.y, depth - far_over_him).tall = info(it.sprite).y;
    };
    bool shown = false;
    for (const Burst& one : aftermath().bursts)
        if (const Instance* at = first(one.figure)) {
            const Vec from = at->visible ? Vec{} : away(foe);  // who steps home later burns where he was struck
            burst(Vec{at->x, at->y} + from, at->depth, one.up);
            shown = true;
        }
    if (!shown) burst({it.x, it.y}, it.depth, 16);
}
}

void the_fallen() {
    if (battle.state == State::none || battle.state == State::intro) return;
    for (Foe& foe : battle.foes) {
        if (foe.hp > 0 || !foe.it) continue;
        battle.fight.exp += species(foe.id).exp[foe.tier()];
        blast(foe, leaves_traces(foe));
        destroy(foe.it);
        destroy(foe.tile);
        // Some values of the fallen enemy are still needed: `home` by a party member who is still striking there,
        // `drenched` for the combo meter, `bearing` for the HUD, where the enemy's HP run down to 0.
        foe = {.home = foe.home, .drenched = foe.drenched, .bearing = foe.bearing};
    }
    remains_lie_aside();
    if (won()) victory_frame();
}

// ---- the party falls

namespace {
constexpr Sprite titles[] = {"spr_gameover", "spr_gameover_es", "spr_gameover_bp", "spr_gameover_jp"};

// Draws the title "Game Over" on a dark cover. This instance survives the change to the room rm_game_over.
struct GameOver : Instance {
    double cover = 0, title = 0;
    int frames = 0;

    void start() override { depth = depths::curtain; }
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
        const Sprite scene = in_language(titles);
        paint.sprite(scene, frames * info(scene).speed, 160, 90, {.alpha = title});
    }
};
constexpr The<GameOver> overlay = "obj_gameover_text";
const Types types{row<GameOver>("obj_gameover_text", 100, true), row<Felled>("obj_felled"), row<Blaze>("obj_blaze")};
}

void game_over_frame() {
    if (!battle.lost() || battle.state == State::over || battle.way_back != WayBack::none) return;
    const int frames = ++battle.fight.frames_lost;
    constexpr int silence_falls = 60, fades = 201;
    if (frames == silence_falls) {
        music_mode = MusicMode::nobody;
        silence();
        sound("snd_death");
        create("obj_gameover_text", camera->x, camera->y);
        log("Game Over Phase 1");
    }
    if (frames < fades || !overlay) return;
    if (tracing()) log("Game Over Phase 2");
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

// ---- a battle that nobody wins: it ends after the heroine's first combo

void scripted_loss_frame() {
    constexpr int walks_back = 24;
    if (!battle.fight.plan.until_combo) return;
    if (battle.fight.combos_used > 0 && battle.way_back == WayBack::none) {
        silence();
        battle.go(State::over);
        for (Fighter& one : battle.party)
            if (one.here()) {
                one.body().x = one.tile->x;
                one.body().y = one.tile->y;
            }
        reset_battle();
        destroy_all("obj_battle_tile");
        battle.way_back = WayBack::walks;
        battle.walked = 0;
    }
    if (battle.way_back != WayBack::walks) return;
    heroine->pose("spr_zorar_up", 0, 0);
    camera->back_to_her();
    for (const Fighter& one : battle.party) {
        if (!one.actor) continue;
        one.actor->pose("spr_zorar_up", 0, 0);
        one.actor->x = glide(one.actor->x, heroine->x, 0.2);
        one.actor->y = glide(one.actor->y, heroine->y, 0.2);
    }
    if (++battle.walked < walks_back) return;
    game.mode = Mode::free;
    heroine->visible = true;
    for (Fighter& one : battle.party) destroy(one.actor);
    for (Foe& foe : battle.foes) {
        destroy(foe.it);
        foe = {};
    }
    battle.way_back = WayBack::none;
    battle.state = State::none;
}

// ---- beaten bosses who lie beside the battlefield, and move up out of the way while enemies act

void lie_aside(Instance& it, bool beaten, double rest, double back) {
    if (!beaten || game.mode != Mode::battle) return void(it.y = glide(it.y, rest, back));
    it.y = glide(it.y, battle.state < State::enemy_0 || battle.state == State::over ? rest : rest - 80, 0.1);
    const SpriteInfo& look = info(it.sprite);
    // The share of the figure's height that is inside the view, 0 to 1. The figure fades out as this falls, so that no
    // strip of it stays at the upper edge.
    const double seen = (it.y - look.y + look.height - view.y) / look.height;
    it.alpha = std::clamp(2 * seen - 0.5, 0.0, 1.0);
}
namespace {
struct Boss : Instance {
    bool revaze() const { return is("obj_npc_melody_cutscene_boss"); }
    bool one_of(Sprite a, Sprite b) const { return sprite == a || sprite == b; }
    void start() override {
        depth = revaze() ? -1110 : -1115;
        rate = 0;
    }
    void step() override {
        const bool lies = revaze() ? one_of("spr_melody_defeated", "spr_melody_defeated_zx")
                                   : one_of("spr_vavor_defeated", "spr_vavor_defeated_zx");
        lie_aside(*this, lies, revaze() ? 198 : 214, revaze() ? 0.2 : 0.1);
    }
    void animation_end() override {
        if (sprite == "spr_melody_enter_boss") pose("spr_melody_idle");
        if (sprite == "spr_vavor_enter_boss") pose("spr_vavor_battle_idle");
    }
    void draw(Painter& paint) const override {
        if (one_of("spr_melody_down", "spr_vavor_down")) paint.sprite("spr_npc_shadow", 0, x - 1, y);
        paint.sprite(sprite, frame, x, y, {.alpha = alpha, .finer = finer_picture(*this)});
    }
};
const Types bosses{row<Boss>("obj_npc_melody_cutscene_boss"), row<Boss>("obj_npc_vavor_cutscene_boss")};
}
