#pragma once
#include "battle/start.h"
#include "scenes/placed.h"

// A battle with a scene before and after it. Its script is one of the sequences below, such as ambush_course. In
// this example first_rows replaces the rows that ambush_course has at the same times:
//   constexpr Row first_rows[] = {say(175, "5402 mug_luminknight, 5403 vavor_mad")};
//   constexpr Ambush fights[] = {
//       {.kind = "cutscene_101_battle", .plan = {.enemies = {foes::lumiknight}}, .ending = {.story = 103},
//        .script = {first_rows, &ambush_course}}};
//   const Ambushes here(fights);
// For a battle that another scene begins by call(). The party is startled, the word WARNING appears, the party steps
// back, the enemies appear, the battle runs, and the party gathers again.
extern const Sequence ambush_course;
// Like ambush_course, but the enemies come through portals.
extern const Sequence portal_course;
// For a battle that another scene begins by call(), when the party and the enemies already face each other. The word
// WARNING appears at once, then the battle runs.
extern const Sequence warning_course;
// In all these sequences: the time of the row that waits for the end of the battle.
constexpr int battle_runs = 276;

struct Ambush {
    Kind kind;
    BattlePlan plan{};  // enemies for normal difficulty; on higher ones stronger forms replace them
    Ending ending{};
    Sequence script = {};       // none: ambush_course
    Few<Kind, 6> figures = {};  // figures of the room, the leader of the enemies first; hidden when the battle begins
    Begins begins = Begins::when_called;
    Condition when = {};
    Act first = {};  // called once, when the scene begins
    Gestures gestures = {};
};
struct Ambushes {
    Ambushes(std::span<const Ambush> list);
};

void let_go(Scene& scene);  // the end of ambush_course
// For the script of a battle that begins when the heroine touches a spot in the room: the word WARNING appears, and the
// battle runs until it is won.
Script<> fought(Scene& scene);
void let_go_of_spot(Scene& scene);  // the end of such a scene

// Keeps the room dark until the scene's clock reaches `end`. Call it in every frame.
void dim_until(Scene& scene, int end);
void dim_for_battle(Scene& scene);  // the same, until the battle of ambush_course runs
// Walks the heroine to x, y, Viriv to her left, Dereze to her right; true when all are there.
bool lined_up(double x, double y);
bool battle_over();  // true once the battle is won; the game is then frozen again for the scene
