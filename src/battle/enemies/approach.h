#pragma once
#include "battle/start.h"
#include "core/tiers.h"
#include "runtime/instance.h"

class Scene;

// The steps from a room into a battle and back, for scenes and for the spots where enemies wait (spots.cpp). A function
// that returns bool does only a part of its work: call it in every frame until it returns true.

bool viriv_gone();  // Viriv, who follows the heroine, shrinks until she is out of sight
// Moves `spot` to the place where the enemies will appear: where the heroine is, or further up if she can't step back.
void mark_centre(Instance& spot);
bool stepped_back(const Instance& spot);  // the heroine steps back from the enemies' place and looks at it
Vec before_them(const Instance& spot);    // px from the heroine to the party's place below the enemies
// Creates a ghost for each enemy of the plan, where the enemy will stand. A ghost is a picture of the enemy, and it is
// invisible at first.
void announce(const BattlePlan& plan, double x, double y);
// Creates an opening, such as a portal, under each ghost, the picture of an enemy who is still to come.
void arrive(Kind opening);
bool appeared();                        // the ghosts fade in
void start_announced(BattlePlan plan);  // removes the ghosts and starts the battle
// Two rings appear `up` px above an enemy, who scans the heroine with them. `inner_ring` is the depth of the inner
// ring minus that of the enemy.
void scan(const Instance& murk, double up, double inner_ring = 15);
bool scan_closes();
// Like start_announced(), for battles of the story. The plan names the enemies for the normal difficulty; at a higher
// difficulty they get a higher tier. The codex shows them from now on.
//     challenge({.enemies = {foes::guardia, foes::lumiknight}, .centre = s.owner, .boss = Boss::guardia});
// `hardest`: upper limit for the difficulty that counts here, one of `tiers`.
void challenge(BattlePlan plan, int hardest = tiers::zx);
// In the ruins, knights of light rise from the floor before a battle: one for each enemy of the plan, or a single one.
void knights_rise(Scene& scene, const BattlePlan& plan);
Handle knight_rises(double x, double y);
bool risen(Handle knight);  // also true when the knight is gone

// Call this after a battle. It restores the view, the music, the layers and the followers.
void return_to_room();
