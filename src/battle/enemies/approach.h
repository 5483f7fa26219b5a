#pragma once
#include "battle/start.h"
#include "runtime/instance.h"

class Scene;

// What happens on the way into a battle, for whoever begins one. Each asks "there already?" first.

bool viriv_gone();                        // she shrinks out of sight
void mark_centre(Instance& spot);         // where they come: to the heroine, further up if no floor lies behind her
bool stepped_back(const Instance& spot);  // then she makes room, looking at them
Vec before_them(const Instance& spot);    // how far the party has to run yet
void arrive(Kind opening);                // a way opens under each ghost
bool appeared();                          // the ghosts fade in
void scan(const Instance& murk, double up, double inner_ring = 15);  // it looks at her, through two rings
bool scan_closes();
void announce(const BattlePlan& plan, double x, double y);  // ghosts of the enemies, where they will stand
void start_announced(BattlePlan plan);                      // the ghosts make place for the enemies
// The same for a fight with a story: its enemies are those of the normal difficulty, and the codex notes them.
//     challenge({.enemies = {foes::guardia, foes::lumiknight}, .centre = s.owner, .boss = 6, .after = &beaten});
// A second number is the highest tier they come in: 1 is EX.
void challenge(BattlePlan plan, int hardest = 2);
// In the ruins they are of light and come out of the floor: one for each enemy, or a single one.
void knights_rise(Scene& scene, const BattlePlan& plan);
Handle knight_rises(double x, double y);
bool risen(Handle knight);  // or gone

void return_to_room();  // after it: view, music, layers and followers as before; she moves when the scene ends
