#pragma once
#include <functional>
#include <string>

#include "battle/engine/battle.h"
#include "runtime/random.h"

// A simulated player of fights. It is called in every frame, looks at the game and returns the buttons that are down.
using Player = std::function<unsigned()>;

struct Fought {
    int frames = 0, rounds = 0;
    bool won = false, lost = false;
};
Fought fight(const Player& player, int most = 40000);

// Presses or releases a button until the next call. With the environment variable STICK=1 the arrow buttons push the
// stick of a gamepad instead.
void put(Button button, bool down);
void hold(unsigned buttons);                               // presses these buttons and releases all others
void step(unsigned buttons);                               // plays one frame with exactly these buttons down
unsigned arrows(Vec way);                                  // the arrow buttons for this direction
constexpr unsigned all_buttons = 0x3ff, all_arrows = 0xf;  // a bit for each Button, the four arrows first
unsigned tap(unsigned buttons);  // `buttons` in every other frame, 0 in between: a new press each time

// Four simple players. `commands` uses the first skill that it can, charges when the SP run out, and uses combos
// against an enemy whom only combos hurt. It does not react to attacks.
unsigned commands();
unsigned answers();      // like `commands`, but also steps off marked panels and raises the shield just before a blow
unsigned random_keys();  // presses random buttons
unsigned only_a();       // presses A every 8 frames

// Plays the minigame in a network until its room is left, or for `most` frames. The reaction time is in seconds.
struct Dived {
    int frames = 0, lives = 0;
    bool over = false, won = false;
};
Dived dive(double reaction, std::uint64_t seed = 1, int most = 36000);

// What to do against an enemy's attack (reflexes.cpp).
unsigned wanted();       // the buttons that would be right in this frame, also for an open prompt; 0: none is needed
unsigned fly_between();  // the arrow buttons that lead between the bullets of the dodge box
// The panels that look dangerous to a player: those marked red, and those that a visible hazard is about to strike.
unsigned marked_panels(const Attacker& by);

// How well a simulated player fights.
struct Thumbs {
    const char* name;
    double sure;         // the share of presses that come in time, 0 to 1
    double afraid;       // uses food when a member's HP are below this share of the maximum, 0 to 1
    bool strong_skills;  // always takes the strongest skill; false: sometimes any skill, and no combos
    // Uses each combo twice, after which the codex tells its power. Uses weak skills until the combo meter is full, so
    // that the enemy is still alive for the combo.
    bool tries_combos = false;
    bool stands_still = false;  // does not react to attacks
};
const Thumbs& thumbs(const std::string& name);
Player player(const Thumbs& of, std::uint64_t seed = 1);
