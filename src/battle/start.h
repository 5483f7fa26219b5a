#pragma once
#include <array>

#include "battle/bosses.h"
#include "core/condition.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// Every battle begins with start_battle(). The names of the enemies are in enemies/names.h.
//     start_battle({.enemies = {foes::necromia, ex(foes::corruptoid)}, .centre = *this});
// Call it once, while game.mode is frozen or free. The battle runs from the next frame on. After it game.mode is free
// again, or frozen if a scene goes on (Aftermath::goes_on).

// An Aftermath tells how the room looks and what happens after a won battle. The scene that begins the battle
// defines it:
//     constexpr Aftermath beaten{.figures = {"obj_vavor_beach_scene_6"}, .goes_on = true};
//     start_battle({.enemies = {foes::vavor, foes::melody, foes::zivu}, .centre = *mark, .after = &beaten});
struct Remains {  // a figure of the scene that lies there in place of a beaten enemy
    int id = 0;   // the enemy's id in the base tier; 0: any enemy
    Kind figure = {};
    std::array<Sprite, 3> looks{};  // the figure's new sprite, by the enemy's tier; none: the figure does not change
    double depth = 0;               // the figure's depth after the battle; 0: unchanged
    double lies_at = 0;             // y at which the figure lies, see lie_aside(); 0: it stays where it is
};
struct Burst {  // when a boss falls, the explosion appears over this figure
    Kind figure = {};
    double up = 16;  // px above the figure's position
};
// When the sound of wind begins: never, when the panel with the rewards closes, or when all figures have unfolded.
enum class Wind { none, at_once, when_they_stand };
struct Aftermath {
    // The figures of the room that unfold after the battle. If there are none, or the first is not in the room, the
    // heroine and Viriv unfold.
    Few<Kind, 4> figures = {};
    Few<Sprite, 3> looks = {};    // the sprites that `figures` show from then on
    void (*unfolds)() = nullptr;  // called just before `figures` unfold
    Few<Remains, 3> remains = {};
    Few<Burst, 2> bursts = {};
    bool (*falls)(int id, Vec where) = nullptr;  // called for each beaten enemy; true: a figure of the enemy stays
    bool goes_on = false;                        // a scene goes on: game.mode is frozen after the battle, not free
    bool view_stays = false;                     // the camera does not return to the heroine, because a scene moves it
    Wind wind = Wind::none;                      // wind instead of the room's music
};

struct BattlePlan {
    std::array<int, 3> enemies{};  // ids; the first stands in the middle, then left and right
    Handle centre = {};            // the middle of the field, which the camera follows; none: the heroine's place
    Boss boss = Boss::none;        // decides on music, HUD and rewards
    bool in_place = false;         // the party runs to its places from where the heroine stands, not from `centre`
    std::array<Kind, 2> from{};    // the party starts from these figures instead: the heroine's, Dereze's
    Vec run = {};                  // px by which the party's places are moved
    bool plot_armour = false;      // no direct hit hurts the first enemy
    bool until_combo = false;      // nobody wins this battle: the heroine's first combo ends it
    bool own_music = false;        // the battle's music plays already
    // Rounds in which the battle must be won. 0: no limit; turns_left: those left from the battle before.
    int turns = 0;
    static constexpr int turns_left = -1;
    bool practice = false;  // against the training dummy: 1000 bytes, however many hits the party took
    bool allies = false;    // soldiers fight on the party's side
    const Aftermath* after = nullptr;
};
void start_battle(const BattlePlan& plan);
// Shows the word "WARNING" before a battle, while the game is frozen. Call it in each frame until it returns true.
bool warning_seen();
void battle_overlays(bool shown);  // shows the battle's overlay layer instead of the room's, or the other way round
bool in_battle();
// Call it in each frame for a boss beside the field. A beaten boss lies at y = `lies_at`, and 80 px higher while
// enemies act. `back`: the share of the way there that the boss moves in a frame, before the defeat and after the
// battle.
void lie_aside(Instance& it, bool beaten, double lies_at, double back);

extern const Aftermath scene_goes_on;  // as usual, but a scene goes on after the battle
extern const Aftermath alone;          // only the heroine unfolds; the scene itself must show Viriv again

constexpr Vec enemy_places[] = {{0, 0}, {-48, -16}, {48, -16}};  // px from the middle of the field
