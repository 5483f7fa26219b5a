#pragma once
#include <array>

#include "battle/bosses.h"
#include "core/condition.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// Every battle begins with start_battle(). The names of the enemies are in enemies/names.h.
//     start_battle({.enemies = {foes::necromia, ex(foes::corruptoid)}, .centre = *this});
// Call it once, while game.mode is frozen or free. The battle runs from the next frame on. After the battle game.mode
// is free again, or frozen if a scene continues (Aftermath::goes_on).

// An Aftermath tells how the room looks and what happens after a won battle. The scene that begins the battle
// defines it:
//     constexpr Aftermath beaten{.figures = {"obj_vavor_beach_scene_6"}, .goes_on = true};
//     start_battle({.enemies = {foes::vavor, foes::revaze, foes::zivu}, .centre = *mark, .after = &beaten});
struct Remains {  // a figure of the scene that shows a beaten enemy, who lies in the room
    int id = 0;   // the enemy's id in the base tier; 0: any enemy
    Kind figure = {};
    std::array<Sprite, 3> looks{};  // the figure's new sprite for each tier of the enemy; none: it does not change
    double depth = 0;               // the figure's depth after the battle; 0: unchanged
    double lies_at = 0;             // y at which the figure lies, see lie_aside(); 0: it stays where it is
};
struct Burst {  // the explosion of a beaten boss appears over this figure of the scene
    Kind figure = {};
    double up = 16;  // px above the figure's position
};
// When the sound of wind replaces the room's music. none: never. at_once: when the panel with the rewards closes.
// when_they_stand: when the figures of the room are visible again.
enum class Wind { none, at_once, when_they_stand };
struct Aftermath {
    // The figures of the room that appear after the battle, while their width grows from 0. If the list is empty or its
    // first figure is not in the room, the heroine and Viriv appear.
    Few<Kind, 4> figures = {};
    Few<Sprite, 3> looks = {};    // the sprites that `figures` show from then on
    void (*unfolds)() = nullptr;  // called just before `figures` appear
    Few<Remains, 3> remains = {};
    Few<Burst, 2> bursts = {};
    bool (*falls)(int id, Vec where) = nullptr;  // called for each beaten enemy; true: he stays visible in the room
    bool goes_on = false;                        // a scene continues, so game.mode is frozen after the battle, not free
    bool view_stays = false;                     // the camera does not return to the heroine, because a scene moves it
    Wind wind = Wind::none;
};

struct BattlePlan {
    std::array<int, 3> enemies{};  // ids of the enemies in the middle, on the left and on the right; 0: nobody
    Handle centre = {};            // the middle of the field, which the camera follows; none: the heroine's place
    Boss boss = Boss::none;        // selects the music, the HUD's colours and the rewards
    bool in_place = false;         // the party runs to its places from where the heroine stands, not from `centre`
    // The heroine and Dereze run to their places from these figures; none: as `in_place` says.
    std::array<Kind, 2> from{};
    Vec run = {};              // px by which the party's places on the field are shifted
    bool plot_armour = false;  // hits on the enemy in the middle do not lower his HP
    bool until_combo = false;  // nobody wins this battle: the heroine's first combo ends it
    bool own_music = false;    // the scene has already started the music of the battle
    // The party must win within this number of rounds. 0: no limit; rounds_left: as many as the last battle has left.
    int rounds = 0;
    static constexpr int rounds_left = -1;
    bool practice = false;  // against the training dummy: wins 1000 bytes of money, however many hits the party took
    bool allies = false;    // soldiers fight on the party's side
    const Aftermath* after = nullptr;
};
void start_battle(const BattlePlan& plan);
// Shows the word "WARNING" before a battle, while the game is frozen. Call it in each frame until it returns true.
bool warning_seen();
void battle_overlays(bool shown);  // true: the map's layer Overlay_Battle is shown instead of its layer Overlay
bool in_battle();
// Moves a boss who is beside the battlefield to his place, y = `lies_at`. Call it in each frame. While enemies act, a
// beaten boss moves 80 px up, out of their way. `back`: the share of the remaining way that he moves in a
// frame, such as 0.1. A beaten boss always moves 0.1 of it during the battle.
void lie_aside(Instance& it, bool beaten, double lies_at, double back);

extern const Aftermath scene_goes_on;  // the heroine and Viriv appear after the battle, then a scene continues
extern const Aftermath only_her;       // only the heroine appears after the battle. The scene must bring Viriv back.

constexpr Vec enemy_places[] = {{0, 0}, {-48, -16}, {48, -16}};  // px from the middle of the field
