#pragma once
#include "battle/start.h"
#include "scenes/placed.h"

// A battle with a scene around it. Its script is one of the common courses below; rows of its own replace those that
// the course has at the same time.
//   constexpr Row first_rows[] = {say(175, "5402 mug_luminknight, 5403 vavor_mad")};
//   constexpr Ambush fights[] = {
//       {.kind = "cutscene_101_battle", .plan = {.enemies = {foes::lumiknight}}, .ending = {.story = 103},
//        .script = {first_rows, &ambush_course}}};
//   const Ambushes here(fights);
// Begins when the story calls it: alarm, WARNING, the party steps back, the enemies appear, battle, the party is
// together again.
extern const Sequence ambush_course;
// Like ambush_course, but the enemies come through portals.
extern const Sequence portal_course;
// Begins when the heroine touches a spot in the room: Viriv hides, the enemies who stand there notice the heroine,
// talk, WARNING, battle, talk.
extern const Sequence spot_course;
extern const Sequence spot_fight;  // spot_course up to the end of the battle
// Begins when the story calls it, for enemies whom the party has met already: WARNING at once, then the battle.
extern const Sequence warning_course;

struct Ambush {
    Kind kind;
    BattlePlan plan{};  // with enemies of normal difficulty; on a higher one, stronger forms replace them
    Ending ending{};
    Sequence script = {};       // none: ambush_course
    Few<Kind, 6> figures = {};  // figures of the room, the leader of the enemies first; hidden when the battle begins
    Begins begins = Begins::when_called;
    Condition when = {};
    Act first = {};  // done once, when the scene begins
    Gestures gestures = {};
};
struct Ambushes {
    Ambushes(std::span<const Ambush> list);
};

void dim_until(Scene& scene, int battle_runs);  // on every frame: darkens the room up to this time of the scene's clock
void dim_for_battle(Scene& scene);              // dim_until, up to the battle in ambush_course
// Walks the heroine to x, y, Viriv to her left, Dereze to her right; true when all are there.
bool lined_up(double x, double y);
bool battle_over();  // true once the battle is won; the game is then frozen again for the scene
