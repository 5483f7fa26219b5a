#include "core/condition.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

#include "core/state.h"
#include "runtime/files.h"
#include "runtime/instance.h"
#include "runtime/log.h"
#include "runtime/world.h"

static constexpr The<> heroine = "obj_char_player";

double Range::inside() const {
    if (has(0)) return 0;
    const bool from_below = std::isfinite(low);
    const double near = from_below ? low : high;
    return open ? (from_below ? near + 1 : near - 1) : near;
}

bool Condition::holds() const {
    if (!story.has(game.story)) return false;
    if (!rooms.empty() && std::find(rooms.begin(), rooms.end(), room()) == rooms.end()) return false;
    for (const FlagIs& one : flags)
        if (!one.value.has(flag(one.number))) return false;
    if (x.any() && y.any()) return true;
    return heroine && x.has(heroine->x) && y.has(heroine->y);
}
void Condition::make_true() const {
    if (!story.has(game.story)) game.story = static_cast<int>(story.inside());
    for (const FlagIs& one : flags)
        if (!one.value.has(flag(one.number))) flag(one.number) = one.value.inside();
}

// "3", "90-99", "115-" (at least), "-60" (at most)
static Range range(const std::string& words) {
    const auto dash = words.find('-');
    Range read;
    if (dash != 0) read.low = files::number(words.substr(0, dash));
    if (dash == words.npos) read.high = read.low;
    if (dash != words.npos && dash + 1 < words.size()) read.high = files::number(words.substr(dash + 1));
    return read;
}
static std::vector<Condition> read(const std::string& words) {
    if (words == "never") return {};
    std::vector<Condition> all(1);
    if (words == "always") return all;
    std::istringstream parts(words);
    for (std::string part; std::getline(parts, part, ',');) {
        std::istringstream in(part);
        std::string what, values;
        int number = 0;
        in >> what;
        if (what == "flag") in >> number;
        in >> values;
        if ((what != "story" && what != "flag" && what != "room") || values.empty()) {
            log_once("a condition that nobody understands: " + words);
            return {};
        }
        std::vector<Condition> more;
        std::istringstream options(values);
        for (std::string one; std::getline(options, one, '/');)
            for (Condition next : all) {
                if (what == "story")
                    next.story = range(one);
                else if (what == "room")
                    next.rooms.add(RoomName::find(one));
                else
                    next.flags.add({number, range(one)});
                more.push_back(next);
            }
        all = std::move(more);
    }
    return all;
}
const std::vector<Condition>& conditions(const std::string& words) {
    static std::map<std::string, std::vector<Condition>> known;
    const auto [at, fresh] = known.try_emplace(words);
    if (fresh) at->second = read(words);
    return at->second;
}
bool condition_holds(const std::string& words) { return std::ranges::any_of(conditions(words), &Condition::holds); }
