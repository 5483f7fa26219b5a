#include "battle/engine/enemy.h"

// Attacks that have no script of their own yet: each plays like one that has, with its own power. Whoever writes
// one takes its row out.
// clang-format off
static const Attacks borrowed{
    // creatures
    {.name = "vortex burst",       .power = {25, 80, 125},   .like = "rocket strike"},
    {.name = "firestrike",         .power = {10, 65, 110},   .like = "tackle"},
    {.name = "aqua jet",           .power = {60, 100, 240},  .like = "tackle"},
    {.name = "flamethrower",       .power = {100, 200, 300}, .like = "rocket strike"},
    // bandits and machines
    {.name = "mecha madness",      .power = {65, 130, 195},  .like = "lockdown shot"},
    {.name = "heavy mecha madness", .power = {75, 140, 205}, .like = "rocket strike"},
    // knights, named foes, bosses
    {.name = "photon blade",       .power = {130, 180, 230}, .like = "hyperdash"},
    {.name = "micro bomb",         .power = {150, 200, 250}, .like = "hyperdash"},
    {.name = "raid wing",          .power = {180, 230, 280}, .like = "hyperdash"},
    {.name = "sentry slash",       .power = {175, 225, 275}, .like = "hyperdash"},
    {.name = "armor up",                                     .like = "pass"},
    {.name = "phantom spear",      .power = {100, 100, 275}, .like = "hyperdash"},
    {.name = "seal of Saros",                                .like = "pass"},
    {.name = "rumble blast",       .power = {90, 180, 270},  .like = "rocket strike"},
    {.name = "mind crush",         .power = {190, 250, 300}, .like = "tackle"},
    {.name = "necro blast",        .power = {300, 350, 400}, .like = "hyperdash"},
};
