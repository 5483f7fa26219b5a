#pragma once
#include <array>

#include "runtime/instance.h"
#include "runtime/maths.h"

// How every battle begins: encounter spots, scenes, scripted fights, the training dummy.
//     start_battle({.enemies = {23, 8, 8}, .centre = *this});
// Begin it once, with game mode frozen or free; from the next frame the battle has the game. It gives it back by
// itself: to the player (mode free), or to the scene that waits for it (mode frozen and runner->battle_won).
struct BattlePlan {
    std::array<int, 3> enemies{};  // ids; the first stands in the middle, then left and right
    Handle centre = {};            // what the camera follows meanwhile; none: the heroine's place
    int boss = 0;                  // layout: 0 an ordinary fight
    bool in_place = false;         // the party steps out from where the heroine stands, not from the centre
    bool plot_armour = false;      // no direct hit hurts the first enemy
    int turns = 0;                 // within which it must be won; 0: any
    int reward = 0;                // 1 to 3: special rewards
    bool allies = false;           // soldiers fight along
    bool own_follower = false;     // whoever starts it brings Viriv's follower back himself
};
void start_battle(const BattlePlan& plan);
// Before it, while the game is frozen: the word "warning" slams down; true once everybody has seen it.
bool warning_seen();
void battle_overlays(bool shown);  // they take the place of the room's own
bool in_battle();

constexpr Vec enemy_places[] = {{0, 0}, {-48, -16}, {48, -16}};  // from the centre
