#include "core/condition.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <set>
#include <sstream>

#include "core/flags.h"
#include "core/state.h"
#include "runtime/instance.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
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

// Reads a range such as "3", "90-99", "115-" (at least 115) or "-60" (at most 60). Returns nothing if it is no range.
static std::optional<Range> range(const std::string& words) {
    const auto dash = words.find('-');
    const std::string low = words.substr(0, dash), high = dash == words.npos ? low : words.substr(dash + 1);
    if (low.empty() && high.empty()) return {};
    Range read;
    if (!low.empty()) read.low = files::number(low, NAN);
    if (!high.empty()) read.high = files::number(high, NAN);
    return std::isnan(read.low) || std::isnan(read.high) ? std::nullopt : std::optional(read);
}
static std::vector<Condition> read(const std::string& words) {
    if (words == "never") return {};
    std::vector<Condition> all(1);
    if (words == "always") return all;
    const auto slip = [&] {
        complain_once(room().text() + ": a condition that nobody understands: " + words);
        return std::vector<Condition>{};
    };
    std::istringstream parts(words);
    std::set<std::string> said;
    for (std::string part; std::getline(parts, part, ',');) {
        std::istringstream in(part);
        std::string what, values, more;
        int number = 0;
        in >> what;
        if (what == "flag") in >> number;
        if ((what != "story" && what != "flag" && what != "room") || !(in >> values) || in >> more) return slip();
        if (what != "flag" && !said.insert(what).second) return slip();
        std::vector<Condition> next;
        std::istringstream options(values);
        for (std::string one; std::getline(options, one, '/');) {
            const RoomName there = RoomName::find(one);
            const std::optional<Range> in_range = range(one);
            if (what == "room" ? !there : !in_range) return slip();
            for (Condition so : all) {
                if (what == "flag" && so.flags.full()) return slip();
                if (what == "story")
                    so.story = *in_range;
                else if (what == "room")
                    so.rooms.add(there);
                else
                    so.flags.add({number, *in_range});
                next.push_back(so);
            }
        }
        all = std::move(next);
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
