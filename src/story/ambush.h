#pragma once
#include "battle/start.h"
#include "overworld/warp.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"

// A battle with a scene before and after it:
//   Script<> first_knight(Scene& s) {
//       co_await knights_attack(s);
//       co_await s.say("5402 mug_luminknight, 5403 vavor_mad");
//       co_await beaten(s);
//       co_await beat();
//       let_go(s);
//   }
//   constexpr Ambush fights[] = {
//       {.kind = "cutscene_101_battle", .plan = {.enemies = {foes::lumiknight}}, .ending = {.story = 103},
//        .script = first_knight}};
//   const Ambushes here(fights);
struct Ambush {
    Kind kind;
    BattlePlan plan{};  // enemies for normal difficulty; on higher ones stronger forms replace them
    Ending ending{};
    Sequence script = {};       // none: knights of light attack, and nobody speaks
    Few<Kind, 6> figures = {};  // figures of the room, the leader of the enemies first; hidden when the battle begins
    Begins begins = Begins::when_called;
    Condition when = {};
    Act first = {};  // called once, when the scene begins
    Cues cues = {};
};
struct Ambushes {
    Ambushes(std::span<const Ambush> list);
};

// What the scripts of such battles await or call, in this order. For a battle that another scene begins by call():
Script<> startled(Scene& s);                 // the room darkens, and the party is startled
Script<> step_back(Scene& s);                // the party makes way for the enemies
Script<> knights_attack(Scene& s);           // startled(), WARNING, step_back(), knights of light rise from the floor
Script<> murks_attack(Scene& s);             // the same, but the enemies of the plan come through portals
Script<> beaten(Scene& s, Act before = {});  // `before` is called, and the battle runs until it is won
Script<> gather(Scene& s, Facing way = Facing::right);  // the others walk this way until they are with the heroine
void let_go(Scene& s);                                  // the end: the player can move the heroine
// In place of all these, when the party and the enemies already face each other: WARNING and the battle.
Script<> fought_at_once(Scene& s);
// For a battle that begins when the heroine touches a spot in the room: WARNING and the battle, then the end.
Script<> fought(Scene& s);
void let_go_of_spot(Scene& s);

void room_darkens();  // until dusk_ends()
// For scenes that are tables: keeps the room dark until the scene's clock reaches `end`. Call it in every frame.
template <int end>
void dim_until(Scene& s) {
    s.clock < end ? room_darkens() : dusk_ends();
}
// Walks the heroine to x, y, Viriv to her left, Dereze to her right; true when all are there.
bool lined_up(double x, double y);
bool battle_over();  // true once the battle is won; the game is then frozen again for the scene
