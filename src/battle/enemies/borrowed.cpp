#include "battle/engine/enemy.h"

// Attacks that have no script of their own yet: each plays like one that has, with its own power. Whoever writes
// one takes its row out.
// clang-format off
static const Attacks borrowed{
    // creatures
    {.name = "rock blast",         .power = {10, 40, 80},    .like = "hyperdash"},
    {.name = "meteor shower",      .power = {15, 75, 150},   .like = "hyperdash"},
    {.name = "vortex burst",       .power = {25, 80, 125},   .like = "rocket strike"},
    {.name = "firestrike",         .power = {10, 65, 110},   .like = "tackle"},
    {.name = "aqua jet",           .power = {60, 100, 240},  .like = "tackle"},
    {.name = "reflect orb",        .power = {40, 120, 160},  .like = "rocket strike"},
    {.name = "field orb",          .power = {25, 75, 125},   .like = "hyperdash"},
    {.name = "item eater",                                   .like = "pass"},
    {.name = "flamethrower",       .power = {100, 200, 300}, .like = "rocket strike"},
    {.name = "molten meteor",      .power = {85, 115, 155},  .like = "rocket strike"},
    {.name = "lava field",         .power = {120, 240, 360}, .like = "hyperdash"},
    {.name = "mythos spear",       .power = {150, 250, 350}, .like = "hyperdash"},
    {.name = "skill seal",                                   .like = "pass"},
    // bandits and machines
    {.name = "mecha madness",      .power = {65, 130, 195},  .like = "lockdown shot"},
    {.name = "heavy mecha madness", .power = {75, 140, 205}, .like = "rocket strike"},
    {.name = "cross katana",       .power = {90, 180, 270},  .like = "tackle"},
    // knights, named foes, bosses
    {.name = "photon blade",       .power = {130, 180, 230}, .like = "hyperdash"},
    {.name = "micro bomb",         .power = {150, 200, 250}, .like = "hyperdash"},
    {.name = "raid wing",          .power = {180, 230, 280}, .like = "hyperdash"},
    {.name = "sentry slash",       .power = {175, 225, 275}, .like = "hyperdash"},
    {.name = "feint dash",         .power = {30, 60, 120},   .like = "tackle"},
    {.name = "crystal anguish",    .power = {25, 50, 100},   .like = "hyperdash"},
    {.name = "lightning",          .power = {35, 70, 140},   .like = "rocket strike"},
    {.name = "laser beam",         .power = {50, 100, 200},  .like = "rocket strike"},
    {.name = "armor up",                                     .like = "pass"},
    {.name = "phantom spear",      .power = {100, 100, 275}, .like = "hyperdash"},
    {.name = "seal of Saros",                                .like = "pass"},
    {.name = "star beam",          .power = {50, 100, 230},  .like = "hyperdash"},
    {.name = "buzzsaw boomerang",  .power = {60, 120, 240},  .like = "hyperdash"},
    {.name = "rumble blast",       .power = {90, 180, 270},  .like = "rocket strike"},
    {.name = "resonance wave",     .power = {125, 150, 300}, .like = "rocket strike"},
    {.name = "ultimate chaos",     .power = {150, 225, 450}, .like = "hyperdash"},
    {.name = "seal of Chaos",                                .like = "pass"},
    {.name = "mind crush",         .power = {190, 250, 300}, .like = "tackle"},
    {.name = "necro blast",        .power = {300, 350, 400}, .like = "hyperdash"},
};
