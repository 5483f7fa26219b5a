#pragma once
#include <array>

#include "core/skills.h"
#include "runtime/names.h"

// Who has the game in hand.
enum class Mode { free, battle, frozen, dive, locked };

enum Who { her, him };  // the heroine, Dereze
struct Member {
    int level = 1, exp = 0, exp_max = 20;
    double hp_max = 100, hp = 100, sp_max = 100, sp = 100;
    int shield_boosters = 0, shields_max = 4, shields_start = 1, shields = 1;
};
struct SupportSkill {
    bool owned = false, equipped = false;
    int level = 1;
};

constexpr int last_flag = 1000;
constexpr int jet_suits = 8;  // looks of it; a ninth is painted, and nobody has it
enum Language { english, spanish, portuguese, japanese };

// The way into a network and back.
struct Dive {
    bool granted = false;  // somebody offered a dive and she accepted
    RoomName from;
    double x = 0, y = 0;  // where she stood
};

// Everything that a new game sets and a saved one brings back. Progress flags and pickup flags share their
// numbers, never their registers.
struct Game {
    Mode mode = Mode::free;
    int chapter = 1, story = 0, objective = 0;
    int slot = 0;                             // where the cursor of saved games stands; 0: nowhere yet
    std::array<std::int64_t, 3> own_slots{};  // when this play loaded or saved them, as the disk says; 0: never
    std::array<double, last_flag + 1> flag{};
    std::array<double, last_flag + 1> pickup{};

    std::array<Member, 2> party{
        Member{}, Member{.level = 10, .hp_max = 300, .hp = 300, .shields_max = 7, .shields_start = 2, .shields = 2}};
    bool viriv_here = false, dereze_here = false;          // who follows the heroine
    int room_number = 3;                                   // of the room that was entered last
    static constexpr double first_x = 507, first_y = 436;  // on her terrace in the first town
    double x = first_x, y = first_y;                       // where she stood when the game was saved
    int bytes = 0, skill_points = 0, astrotech = 0;
    std::array<double, 40> items{};  // by the order of their pictures; stock() knows the cells
    std::array<std::array<int, skills_each>, 2> skill_level{};  // of each member; 0: not learned
    std::array<SupportSkill, support_skills> support{};

    int rock_talks = 0, trash_talks = 0, dog_talks = 0;  // how often she spoke to them
    int moon_panels = 0;
    bool tiles_reversed = false;         // the conveyors that can run both ways run backwards
    std::array<bool, 100> posts_read{};  // of the bulletin boards, from 1
    std::array<double, 3> reserved{};    // kept in saved games for what may come
    bool suit_owned = false, suit_on = false;
    int walk_layer = 0;
    double camera_speed = 0.1;
    int combo_meter = 0, combo_meter_max = 100;
    Dive dive;
    bool taken_up = false;  // her place was only read, from a saved game: nobody has stood there yet
    int choice = 0;         // the answer of the last question, from 1
    bool over = false;

    Member& heroine() { return party[0]; }
    Member& dereze() { return party[1]; }
    void give_shields(Who who);  // as many as the boosters make of them
    void rest();                 // HP and SP are full again
    static Game fresh();
};
extern Game game;

inline double& flag(int number) {
    static double none;
    return number >= 1 && number <= last_flag ? game.flag[number] : none = 0;
}
int difficulty_tier();  // 0 normal, 1 EX, 2 ZX
