#pragma once
#include <array>

#include "core/party.h"
#include "core/skills.h"
#include "runtime/names.h"

// What the game does now. free: the heroine walks. frozen: a scene, a talk or the pause menu runs. dive: Viriv is in a
// network. locked: a conveyor belt carries the heroine, or the player moves the camera instead of her.
enum class Mode { free, battle, frozen, dive, locked };
constexpr int modes = 5;

struct SupportSkill {
    bool owned = false, equipped = false;
    int level = 1;
};

constexpr int last_flag = 1000;
// The looks of the jet suit, which have these names in the game too. The heroine owns the first from the start.
namespace suit_looks {
enum { ember, tide, frost, lagoon, nebula, lime, gold, apricot };
}
constexpr int jet_suits = suit_looks::apricot + 1;  // a ninth look has pictures, but is not in the game

// The heroine's level in rooms like rm_34_wasteland_zone_1, where people walk on the ground and on cliffs above it, and
// each of the two levels has its own walls. In all other rooms the same walls stop her on both levels.
namespace walk_layers {
constexpr int upper = 0, ground = 1;
}

// A dive into a network, and where the heroine stood before it.
struct Dive {
    bool granted = false;  // the heroine has accepted the offer of a dive
    RoomName from;
    double x = 0, y = 0;
};

// The state of a game, most of which saved games keep. flag and pickup are separate lists: flag[5] and pickup[5] have
// nothing to do with each other.
struct Game {
    Mode mode = Mode::free;
    int chapter = 1, story = 0;
    int objective = 0;  // number of the current aim; menus/objectives.cpp has what Viriv says about it
    int slot = 0;       // the save slot that the cursor points at, from 1; 0: none yet
    // Time stamp of each slot's file when this game last saved or loaded it; 0: never.
    std::array<std::int64_t, 3> own_slots{};
    std::array<double, last_flag + 1> flag{};
    std::array<double, last_flag + 1> pickup{};

    std::array<Member, 2> party{
        Member{}, Member{.level = 10, .hp_max = 300, .hp = 300, .shields_max = 7, .shields_start = 2, .shields = 2}};
    bool viriv_here = false, dereze_here = false;          // who follows the heroine
    int room_number = 3;                                   // number of the current room, see number_of()
    static constexpr double first_x = 507, first_y = 436;  // the heroine's terrace in Vivizavaru
    double x = first_x, y = first_y;                       // where the heroine stood when the game was saved
    int bytes = 0, skill_points = 0, astrotech = 0;
    std::array<double, 40> items{};                             // how many of each item; items/items.cpp has the order
    std::array<std::array<int, skills_each>, 2> skill_level{};  // for the heroine and Dereze; 0: not learned
    std::array<SupportSkill, support_skills> support{};

    int rock_talks = 0, trash_talks = 0, dog_talks = 0;  // how often the heroine has talked to rock, trash can and dog
    int moon_panels = 0;
    bool tiles_reversed = false;         // conveyors that can change their direction run backwards now
    std::array<bool, 100> posts_read{};  // posts on bulletin boards, by number from 1
    std::array<double, 3> reserved{};    // unused values in saved games, for later versions
    bool suit_owned = false, suit_on = false;
    int walk_layer = walk_layers::upper;
    double camera_speed = 0.1;
    int combo_meter = 0, combo_meter_max = 100;
    Dive dive;
    bool taken_up = false;  // the game was just loaded: the heroine may stand in a wall, which is checked next
    int choice = 0;         // the option that the player has chosen last in a talk, from 1
    bool over = false;

    Member& heroine() { return party[0]; }
    Member& dereze() { return party[1]; }
    // Gives a member the shields of a new battle. Their number grows with each shield booster.
    void give_shields(Who who);
    void rest();  // refills HP and SP of the whole party
    static Game fresh();
};
extern Game game;
