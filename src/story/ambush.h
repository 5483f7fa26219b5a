#pragma once
#include "battle/start.h"
#include "scenes/placed.h"

// A battle with a scene around it: a row, and the usual course, of which it replaces single rows by their time.
//   constexpr Row first_rows[] = {say(175, "5402 mug_luminknight, 5403 vavor_mad")};
//   constexpr Ambush fights[] = {
//       {.kind = "cutscene_101_battle", .plan = {.enemies = {foes::lumiknight}}, .ending = {.story = 103},
//        .script = {first_rows, &ambush_course}}};
//   const Ambushes here(fights);
// Called by the story: alarm, WARNING, three steps back, the enemies appear, battle, everybody is together again.
extern const Sequence ambush_course;
// The same, but the enemies come through portals.
extern const Sequence portal_course;
// A spot in the room, on touch: Viriv hides, the enemies who stand there call out, talk, WARNING, battle, talk.
extern const Sequence spot_course;
extern const Sequence spot_fight;  // the same up to the battle's end
// Called by the story when they have met already: WARNING at once, up to the battle's end.
extern const Sequence warning_course;

struct Ambush {
    Kind kind;
    BattlePlan plan{};  // with the enemies of the normal difficulty
    Ending ending{};
    Sequence script = {};       // none: the usual course
    Few<Kind, 6> figures = {};  // the enemies, who stand in the room already, and all who make room for the fighters
    Begins begins = Begins::when_called;
    Condition when = {};
    Act first = {};  // as it begins
    Gestures gestures = {};
};
struct Ambushes {
    Ambushes(std::span<const Ambush> list);
};

void dim_until(Scene& scene, int battle_runs);  // dark behind the figures
void dim_for_battle(Scene& scene);              // the same, in the usual course
bool lined_up(double x, double y);              // the heroine walks there, Viriv to her left, Dereze to her right
bool battle_over();                             // true once it is won: frozen again
