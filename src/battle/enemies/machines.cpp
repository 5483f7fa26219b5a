#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "painting/paint.h"

// The species of the bandits, the vessels and the battle bot.

// Draws the battle bot. It turns to the side whenever a party member strikes, even if another enemy is the target.
static void battle_bot(const Enemy& bot, Painter& paint) {
    constexpr Tiers<Sprite> idle = "spr_dummy_idle", side = "spr_dummy_side_idle",
                            struck{"spr_dummy_side_idle_player_phase", "spr_dummy_side_idle_ex",
                                   "spr_dummy_side_idle_zx"};
    const Turn& now = battle.turn;
    const auto& look = !now.shows_pose || now.acting_pose != 1 ? idle : battle.enemy() < 0 ? struck : side;
    bot.draw_as(paint, look[bot.tier()]);
}

// clang-format off
static const Bestiary machines{
    {.id = foes::bandit, .name = 9873, .type = "obj_bm_bandit_p", .hp = {60, 75, 85}, .exp = {18, 26, 35}, .seen = 162,
     .dies = "snd_death_man", .attacks = "thousand dagger",
     .idle = "spr_bandit_p_idle", .targeted = "spr_bandit_p_side",
     .acting = {"spr_bandit_p_side", "spr_bandit_p_side"}},
    {.id = foes::bandit_leader, .name = 130001, .type = "obj_bm_bandit_y", .hp = {60, 75, 85}, .exp = {18, 26, 35},
     .seen = 162, .dies = "snd_death_man", .attacks = "rocket strike",
     .idle = "spr_bandit_y_idle", .targeted = "spr_bandit_y_side",
     .acting = {"spr_bandit_y_side", "spr_bandit_y_side"}},
    {.id = foes::vessel, .name = 9874, .type = "obj_bm_vessel_w", .hp = {170, 180, 190}, .exp = {50, 75, 100},
     .seen = 163, .dies = "snd_death_machine", .weight = 1.3, .attacks = "lockdown shot, mecha madness",
     .idle = "spr_vessel_battle_idle", .targeted = "spr_vessel_side",
     .acting = {"spr_vessel_side", "spr_vessel_side"}},
    {.id = foes::heavy_vessel, .name = 9874, .mark = " 2", .type = "obj_bm_vessel_t", .hp = {620, 680, 860},
     .exp = {50, 75, 100}, .seen = 164,
     .dies = "snd_death_machine", .weight = 1.6, .attacks = "shield thrust, heavy mecha madness, cross katana",
     .idle = "spr_vessel2_idle_shields", .targeted = "spr_vessel2_side",
     .acting = {"spr_vessel2_side", "spr_vessel2_side"}},
    {.id = foes::battle_bot, .name = 9872, .type = "obj_bm_dummy", .hp = {145, 185, 205}, .exp = {7, 10, 14},
     .seen = 161, .dies = "snd_death_machine", .attacks = "bit wave",
     .idle = "spr_dummy_idle", .targeted = "spr_dummy_side_idle", .acting = {"spr_dummy_side_idle"},
     .paint = battle_bot},
};
