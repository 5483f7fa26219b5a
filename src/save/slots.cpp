#include "save/slots.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <string>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/storage.h"
#include "runtime/world.h"

namespace {
constexpr The<> heroine = "obj_char_player";

struct File {
    const char *name, *section;
};
const File& file_of(int slot) {
    static constexpr File files[save_slots] = {
        {"savedata.sav", "Save1"}, {"savedata2.sav", "Save2"}, {"savedata3.sav", "Save3"}};
    return files[std::clamp(slot, 1, save_slots) - 1];
}

// The lowest and the highest allowed value, and the value that counts if the file has none.
struct Bounds {
    double low = -1e9, high = 1e9, otherwise = 0;
};
constexpr Bounds yes_no{0, 1}, amount{0, 1e9};

// Calls `value` for every key of a saved game, in the order of the file, with the variable that belongs to it.
template <class Each>
void go_through(Game& it, Each value) {
    const auto list = [&](const std::string& key, int number, auto places, Bounds bounds) {
        for (auto& place : places) value(key + std::to_string(number++), place, bounds);
    };
    bool in_party = true;
    int music = static_cast<int>(music_mode);

    value("Room", it.room_number, amount);
    // A missing value becomes -1, outside of the room, and the game looks for a free place.
    value("Playerx", it.x, {.otherwise = -1});
    value("Playery", it.y, {.otherwise = -1});
    value("chapter", it.chapter, {1, 5, 1});
    value("story", it.story, {0, story::the_end});
    value("objective", it.objective, amount);
    value("tetrafollow", it.viriv_here, yes_no);
    value("collisiontoggle", it.walk_layer, {0, 1, 1});
    value("jetsuitobtained", it.suit_owned, yes_no);
    value("jetsuitactivate", it.suit_on, yes_no);
    value("mondralpanels", it.moon_panels, amount);
    value("generator", it.reserved[0], Bounds{});
    value("translator", it.reserved[1], Bounds{});
    value("rock_dialogue", it.rock_talks, amount);
    value("trash_dialogue", it.trash_talks, amount);
    value("music_controller_active", music, Bounds{});
    value("dogtalk", it.dog_talks, amount);
    value("lucky", it.reserved[2], Bounds{});
    value("reverse_tile_activate", it.tiles_reversed, yes_no);
    list("Event", 1, std::span(it.flag).subspan(1), amount);
    list("item", 1, std::span(it.pickup).subspan(1), amount);
    list("bbs", 1, std::span(it.posts_read).subspan(1), yes_no);
    value("stats_bytes", it.bytes, amount);
    value("stats_skill_points", it.skill_points, amount);
    value("stats_astrotech", it.astrotech, amount);
    for (Member& one : it.party) {
        const std::string who = &one == &it.heroine() ? "stats_zorar_" : "stats_dereze_";
        value(who + "exp", one.exp, amount);
        value(who + "exp_max", one.exp_max, amount);
        value(who + "level", one.level, {1, 9999});
        value(who + "hp_max", one.hp_max, {1, 1e6, 100});
        value(who + "sp_max", one.sp_max, {1, 1e6, 100});
        value(who + "shield_boosters", one.shield_boosters, {0, 99});
    }
    value("slot_zorar", in_party, yes_no);
    value("slot_dereze", it.dereze_here, yes_no);
    list("item_number", 0, std::span(it.items), amount);
    list("activeskill", 1, std::span(it.skill_level[0]), {0, 4});
    list("dereze_activeskill", 1, std::span(it.skill_level[1]), {0, 4});
    const auto support = [&](const std::string& key, auto SupportSkill::*part, Bounds bounds) {
        for (std::size_t i = 0; i < it.support.size(); ++i) value(key + std::to_string(i), it.support[i].*part, bounds);
    };
    support("global.support_skill_obtained", &SupportSkill::owned, yes_no);
    support("global.support_skill_level", &SupportSkill::level, {1, 5});
    support("global.support_skill", &SupportSkill::equipped, yes_no);
}

Ini read(int slot) { return storage::read(file_of(slot).name, file_of(slot).section); }
bool own(int slot) {
    const std::int64_t stamp = storage::stamp(file_of(slot).name);
    return stamp != 0 && game.own_slots[slot - 1] == stamp;
}

// True if the file is complete up to its last key, and the heroine has at least level 1 and 1 HP.
bool whole(const Ini& ini) {
    const auto at_least = [&](const char* key, double least) {
        return ini.unreadable.contains(key) || (ini.has(key) && ini.get(key) >= least);
    };
    const double point = ini.get("story", -1);
    return ini.state == Ini::fine && point >= 0 && point <= int{story::the_end} && point == std::floor(point) &&
           at_least("stats_zorar_level", 1) && at_least("stats_zorar_hp_max", 1) && at_least("slot_zorar", 1) &&
           at_least("global.support_skill29", -1e300);
}

// Copies all values of a file into `it`. False if one was missing or not allowed.
bool take_from(const Ini& ini, Game& it) {
    bool unharmed = later.can_begin(ini.get("Room"));
    go_through(it, [&](const std::string& key, auto& place, const Bounds& may) {
        place = static_cast<std::remove_reference_t<decltype(place)>>(
            std::clamp(ini.get(key, may.otherwise), may.low, may.high));
        unharmed &= ini.has(key) && static_cast<double>(place) == ini.get(key);
    });
    return flags::mend(it.flag) == 0 && unharmed;
}
}

Slot look_at(int slot) {
    const Ini ini = read(slot);
    if (ini.state == Ini::missing) return {};
    if (ini.state == Ini::barred) return {.state = Slot::barred};
    if (!whole(ini)) return {.state = Slot::damaged};
    const auto number = [&](const std::string& key, double most) {
        return static_cast<int>(std::clamp(ini.get(key), 0.0, most));
    };
    const auto flag = [&](int which, double most) { return number("Event" + std::to_string(which), most); };
    return {Slot::used,
            number("story", story::the_end),
            flag(flags::play_hours, 999),
            flag(flags::play_minutes, 59),
            flag(flags::difficulty, 2),
            own(slot),
            number("Room", 1e9)};
}

bool has_file(int slot) { return storage::exists(file_of(slot).name); }

bool save_game(int slot) {
    game.x = heroine->x;
    game.y = heroine->y;
    Ini ini;
    ini.section = file_of(slot).section;
    go_through(game, [&](const std::string& key, const auto& place, const Bounds&) {
        ini.add(key, static_cast<double>(place));
    });
    const char* const name = file_of(slot).name;
    const auto why = [slot](const Ini& old) {
        Game there;
        return !take_from(old, there) ? "damaged" : own(slot) ? "" : "replaced";
    };
    if (!storage::write(name, ini, why)) return false;
    game.own_slots[slot - 1] = storage::stamp(name);
    for (const std::string& line :
         {std::string("Game saved!"), std::string("Chapter"), std::to_string(game.chapter), std::string("Story"),
          std::to_string(game.story), std::string("Objective"), std::to_string(game.objective)})
        log(line);
    return true;
}

bool read_game(int slot) {
    const Ini ini = read(slot);
    if (!whole(ini)) return false;
    take_from(ini, game);
    game.own_slots = {};
    game.own_slots[slot - 1] = storage::stamp(file_of(slot).name);
    for (const std::string& line : {std::string("Game Loaded!"), std::to_string(game.room_number),
                                    std::string("Music Controller"), std::string("0")})
        log(line);
    return true;
}
