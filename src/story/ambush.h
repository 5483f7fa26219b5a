#pragma once
#include "dialogue/placed.h"

// A staged fight: alarm, WARNING, three steps back, the enemies appear, battle, and everybody is together again.
// `ambush_rows` is the usual course; a fight of its own replaces single rows by their time.
//   constexpr Row first_rows[] = {say(175, "5402 mug_luminknight, 5403 vavor_mad")};
//   constexpr Ambush fights[] = {
//       {.kind = "cutscene_101_battle", .story = 103, .script = {first_rows, &ambush_course}},
//       {.kind = "cutscene_105_battle", .story = 107, .enemies = {58, 58, 58}}};
//   const Ambushes here(fights);
extern const Sequence ambush_course;

struct Ambush {
    Kind kind;
    int story = -1;                           // what it leads to
    std::array<int, 3> enemies{58, 0, 0};     // the first species' ids of each place: middle, left, right
    Sequence script = {};                     // none: the usual course
    Kind figure = "obj_particle_lumiknight";  // who appears
    Sprite appears[3] = {"spr_lumiknight_spawn", "spr_lumiknight_spawn_ex", "spr_lumiknight_spawn_zx"};
    int boss = 0;
    Begins begins = Begins::when_called;
    Condition when = {};
};
struct Ambushes {
    Ambushes(std::span<const Ambush> list);
};

void dim_for_battle(Scene& scene);  // dark behind the figures until the battle runs
bool battle_over();                 // true once it is won: frozen again
