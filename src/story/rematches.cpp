#include "story/rematches.h"

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "npcs/talker.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/ambush.h"
#include "story/scenes.h"

// The fights that can be repeated: against the three rivals at the beach, and against the Murk Slayer on the trail.

// clang-format off
constexpr Duel three_rivals{
    .enemies = {ex(foes::vavor), ex(foes::revaze), ex(foes::zivu)}, .boss = Boss::three_rivals,
    .centre = "camera_target_11",
    .figures = {"obj_vavor_beach_scene_6", "obj_melody_beach_scene_6", "obj_zivu_beach_scene_6",
                "obj_zorar_beach_scene_6", "obj_viriv_beach_scene_6", "obj_dereze_beach_scene_6"},
    .after = {.figures = {"obj_zorar_beach_scene_6", "obj_dereze_beach_scene_6", "obj_viriv_beach_scene_6"},
              .looks = {"spr_zorar_up_beach", "spr_dereze_up_beach"},
              .remains = {{.id = foes::vavor, .figure = "obj_vavor_beach_scene_6",
                           .looks = {Sprite(), "spr_vavor_defeated", "spr_vavor_defeated_zx"}, .lies_at = 386},
                          {.id = foes::revaze, .figure = "obj_melody_beach_scene_6",
                           .looks = {Sprite(), "spr_melody_defeated", "spr_melody_defeated_zx"}},
                          {.id = foes::zivu, .figure = "obj_zivu_beach_scene_6",
                           .looks = {Sprite(), "spr_zivu_defeated", "spr_zivu_defeated_zx"}, .lies_at = 370}},
              .goes_on = true, .view_stays = true}};
constexpr Duel murk_slayer{
    .enemies = {ex(foes::murk_slayer)}, .boss = Boss::murk_slayer_again, .centre = "obj_magnesia_1",
    .figures = {"obj_char_player", "obj_magnesia_1"},
    .after = {.figures = {"obj_char_player", "obj_viriv_follow"}, .looks = {"spr_zorar_up", "spr_viriv_up"},
              .remains = {{.id = foes::murk_slayer, .figure = "obj_magnesia_1",
                           .looks = {Sprite(), "spr_murkslayer_defeated_ex", "spr_murkslayer_defeated_zx"}}},
              .goes_on = true, .view_stays = true}};
// clang-format on

bool warned() {
    if (!exists("obj_warning")) silence();
    return warning_seen();
}
void take_on(const Duel& duel) {
    for (const Kind one : duel.figures) hide({one});
    challenge(
        {.enemies = duel.enemies, .centre = *duel.centre, .boss = duel.boss, .in_place = true, .after = &duel.after});
}

namespace {
constexpr The<> view_mark = "camera_target_11", vavor = "obj_vavor_beach_scene_6", zivu = "obj_zivu_beach_scene_6",
                slayer = "obj_magnesia_1";

Script<> begins(Scene&) {
    co_await beat(10);
    co_await fade(0, 0.05);
    fall_silent();
    co_await beat(6);
}
void back_to(RoomName room, double x, double y) {
    camera->follow("obj_char_player");
    warp({.room = room, .x = x, .y = y, .walk_layer = walk_layers::ground, .shown = true, .replaces = true});
}
Script<> match_again(Scene& s) {
    co_await begins(s);
    co_await hold([] { return walk_up(*view_mark, vavor->y, 0.5) && warned(); });
    co_await beat(6);
    take_on(three_rivals);
    co_await beat(40);
    co_await hold(battle_over);
    co_await beat(11);
    co_await fade(1, 0.01);
    back_to("rm_85_summers_cove", 658, 434);
    co_await beat(60);
    co_await fade(0, 0.01);
    s.end({.flag = beach, .value = beach_steps::over});
}
Script<> murk_slayer_again(Scene& s) {
    co_await begins(s);
    co_await hold(warned);
    co_await beat(10);
    sound("snd_phase_mode");
    constexpr Sprite normal = "spr_phase_mode_transform", higher = "spr_phase_mode_transform_zx";
    slayer->pose(difficulty_tier() == tiers::base ? normal : higher, 0, 1);
    shake();
    co_await beat(90);
    co_await hold(
        [] { return slayer->sprite == "spr_murkslayer_idle_ex" || slayer->sprite == "spr_murkslayer_idle_zx"; });
    take_on(murk_slayer);
    co_await beat(40);
    co_await hold(battle_over);
    co_await beat(11);
    co_await fade(1, 0.01);
    game.dereze_here = true;  // the Murk Slayer is Dereze again, and back in the party
    heroine->posing = false;
    regroup();
    back_to("rm_89_forsaken_trail_3", 634, 348);
    co_await beat(60);
    co_await fade(0, 0.01);
    s.end({.flag = trail, .value = trail_steps::over});
}

// Zivu asks whether the party wants to fight the three rivals again.
Script<> offer(Scene& s) {
    const int answer = co_await says(s, 3, 4);
    if (answer != 1) {
        co_await beat(3);
        co_return;
    }
    co_await fade(1, 0.05);
    heroine->x = 658;
    heroine->y = 434;
    hide(us);
    for (const Kind one : three_rivals.figures) show({one});
    zivu->x = 707;
    s.owner->visible = false;
    camera->follow(three_rivals.centre.kind);
    s.end({.flag = beach, .value = beach_steps::rematch, .frozen = true});
}
// clang-format off
constexpr Talker people[] = {{.kind = "zivu_beach_rematch", .script = offer,
                              .talks = {{{}, "130101-130102, 100001 | 100002"}}}};
// clang-format on
const Talkers talkers_here(people);

// Revaze stays at the beach after the fight.
constexpr double her_x = 611, her_y = 370;
constexpr Talker guests[] = {{.kind = "obj_melody_beach_scene_6",
                              .moved = {{{.flags = {{beach, from(beach_steps::match_won)}}}, her_x, her_y}},
                              .idle = looks_around,
                              .talks = "12349-12352 own, 12353 dereze_mug_beach, 12354-12356 zorar_happy_beach"}};
struct Guest : Townsperson {
    bool beaten() const { return sprite == "spr_melody_defeated" || sprite == "spr_melody_defeated_zx"; }
    void step() override {
        if (flag(beach) != beach_steps::over) looked = 0;  // Revaze looks around only when no match is due
        Townsperson::step();
        lie_aside(*this, beaten(), her_y, 0.2);
    }
    void draw(Painter& paint) const override { beaten() ? Instance::draw(paint) : Townsperson::draw(paint); }
};
const Talkers guests_here(guests, row<Guest>({}));
const KeepsHead both[] = {KeepsHead{guests[0].kind}, KeepsHead{people[0].kind}};
const Scenes here{{scenes::match_again, match_again}, {scenes::murk_slayer_again, murk_slayer_again}};
}
