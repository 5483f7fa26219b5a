#pragma once
#include <functional>
#include <string>

#include "battle/engine/battle.h"
#include "runtime/random.h"

// Plays what wants answers in time: a player looks at the game in every frame and says which buttons are down.
using Player = std::function<unsigned()>;

struct Fought {
    int frames = 0, rounds = 0;
    bool won = false, lost = false;
};
Fought fight(const Player& player, int most = 40000);

void put(Button button, bool down);  // and leaves it so; with STICK=1 arrows are a stick pushed all the way
void hold(unsigned buttons);         // these and no others
void step(unsigned buttons);         // one frame with these down
unsigned arrows(Vec way);            // held to go there
unsigned tap(unsigned buttons);      // down in every other frame, as a thumb does it

unsigned commands();     // the first thing that is offered, SP when it runs out, combos at plot armour; no answers
unsigned answers();      // and at once away from the marked panels, the shield up when something is about to arrive
unsigned random_keys();  // no plan at all
unsigned only_a();       // whoever hopes that it will do

// A network, to its end and back up. The reaction time is in seconds.
struct Dived {
    int frames = 0, lives = 0;
    bool over = false, won = false;
};
Dived dive(double reaction, std::uint64_t seed = 1, int most = 36000);

// What right answers would be now: to the open prompt, or to the enemy's attack. 0: nothing to do.
unsigned wanted();

// Players as there are many. They differ in how often they are in time, and in what they choose.
struct Thumbs {
    const char* name;
    double sure;                // how often they press in time, of 1
    double afraid;              // at this share of their HP they eat something
    bool strong_skills;         // or any, now and then; and no combos
    bool tries_combos = false;  // all that she can, each twice, and spares the enemy until then
    bool stands_still = false;  // whatever comes
};
const Thumbs& thumbs(const std::string& name);
Player player(const Thumbs& of, std::uint64_t seed = 1);
