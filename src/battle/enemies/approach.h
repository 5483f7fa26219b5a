#pragma once
#include "battle/start.h"
#include "runtime/instance.h"

class Scene;

// The steps from a room into a battle and back, for scenes and encounter spots. A function that returns bool does one
// step of its work: call it in every frame until it returns true.

bool viriv_gone();  // Viriv, who follows the heroine, shrinks until she is out of sight
// Moves `spot` to the place where the enemies will appear: the heroine's, or further up if she cannot step back.
void mark_centre(Instance& spot);
bool stepped_back(const Instance& spot);  // the heroine steps back from the enemies' place and looks at it
Vec before_them(const Instance& spot);    // px from the heroine to the party's place below the enemies
void arrive(Kind opening);  // creates an instance of this kind, such as a portal, under each ghost of announce()
bool appeared();            // the ghosts of announce() fade in
// Two rings appear `up` px above an enemy, who scans the heroine with them. `inner_ring` is the depth of the inner
// ring, counted from the enemy's.
void scan(const Instance& murk, double up, double inner_ring = 15);
bool scan_closes();
void announce(const BattlePlan& plan, double x, double y);  // creates ghosts where the enemies of the plan will stand
void start_announced(BattlePlan plan);                      // removes the ghosts and starts the battle
// Starts a battle of the story in place of start_announced(). The plan names the enemies of the normal difficulty: they
// get the tier that fits the difficulty of the settings, and the codex notes them.
//     challenge({.enemies = {foes::guardia, foes::lumiknight}, .centre = s.owner, .boss = 6, .after = &beaten});
// `hardest` is the highest tier that they can get: 1 is EX, 2 is ZX.
void challenge(BattlePlan plan, int hardest = 2);
// In the ruins, knights of light rise from the floor in place of the ghosts: one for each enemy, or a single one.
void knights_rise(Scene& scene, const BattlePlan& plan);
Handle knight_rises(double x, double y);
bool risen(Handle knight);  // also true when the knight is gone

// After the battle: view, music, layers and followers are as before. The heroine can move when the scene ends.
void return_to_room();
