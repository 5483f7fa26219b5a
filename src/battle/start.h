#pragma once
#include <array>

#include "core/condition.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// How every battle begins: encounter spots, scenes, scripted fights, the training dummy. Who is who: enemies/names.h
//     start_battle({.enemies = {foes::necromia, ex(foes::corruptoid)}, .centre = *this});
// Begin it once, with game mode frozen or free; from the next frame the battle has the game. It gives it back by
// itself: mode free, or still frozen for the scene that goes on.

// What a battle leaves behind. It stands beside the scene that begins the battle:
//     constexpr Aftermath beaten{.figures = {"obj_vavor_beach_scene_6"}, .goes_on = true};
//     start_battle({.enemies = {foes::vavor, foes::melody, foes::zivu}, .centre = *mark, .after = &beaten});
struct Remains {  // a figure of the scene shows how an enemy ended
    int id = 0;   // the first one of his species; 0: anybody
    Kind figure = {};
    std::array<Sprite, 3> looks{};  // by his tier; none: the figure stays as it is
    double depth = 0;               // 0: as before
    double rest = 0;                // there it lies, see lie_aside; 0: where it is
};
struct Burst {  // a boss explodes over this figure
    Kind figure = {};
    double up = 16;
};
enum class Wind { none, at_once, when_they_stand };  // as the rewards go, or with the way back behind them
struct Aftermath {
    Few<Kind, 4> figures = {};    // unfold where the party stood, the first is waited for; none: Zorar and Viriv
    Few<Sprite, 3> looks = {};    // and show this
    void (*unfolds)() = nullptr;  // just before
    Few<Remains, 3> remains = {};
    Few<Burst, 2> bursts = {};
    bool (*falls)(int id, Vec where) = nullptr;  // each enemy; true: a figure of him stays
    bool goes_on = false;                        // the scene: nobody gets the game back in between
    bool view_stays = false;                     // the scene leads it
    Wind wind = Wind::none;                      // in place of the room's music
};

struct BattlePlan {
    std::array<int, 3> enemies{};  // ids; the first stands in the middle, then left and right
    Handle centre = {};            // what the camera follows meanwhile; none: the heroine's place
    int boss = 0;                  // layout: 0 an ordinary fight
    bool in_place = false;         // the party steps out from where the heroine stands, not from the centre
    std::array<Kind, 2> from{};    // or from these figures: Zorar's, Dereze's
    Vec run = {};                  // so much further
    bool plot_armour = false;      // no direct hit hurts the first enemy
    bool until_combo = false;      // nobody wins it: her first combo ends it
    bool own_music = false;        // plays already
    int turns = 0;                 // within which it must be won; 0: any, rest: what the fight before has left
    static constexpr int rest = -1;
    int reward = 0;       // 1 to 3: special rewards
    bool allies = false;  // soldiers fight along
    const Aftermath* after = nullptr;
};
void start_battle(const BattlePlan& plan);
// Before it, while the game is frozen: the word "warning" slams down; true once everybody has seen it.
bool warning_seen();
void battle_overlays(bool shown);  // they take the place of the room's own
bool in_battle();
// On every frame: whom the party has beaten lies where he stood, and out of the way while the others act.
void lie_aside(Instance& it, bool beaten, double rest, double back);

extern const Aftermath scene_goes_on;  // after it, as usual
extern const Aftermath alone;          // only the heroine unfolds: whoever begins it brings the others back himself

constexpr Vec enemy_places[] = {{0, 0}, {-48, -16}, {48, -16}};  // from the centre
