#include "core/condition.h"

#include <algorithm>
#include <cmath>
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
    for (const FlagIs& one : flags) flag(one.number) = one.value.inside();
}

// "3", "90-99", "115-" (at least), "-60" (at most), several with "/" between them
static bool among(const std::string& ranges, double value) {
    std::istringstream parts(ranges);
    for (std::string part; std::getline(parts, part, '/');) {
        const auto dash = part.find('-');
        const double low = files::number(part.substr(0, dash), -1e9);
        const double high = dash == part.npos ? low : files::number(part.substr(dash + 1), 1e9);
        if (low <= value && value <= high) return true;
    }
    return false;
}
bool condition_holds(const std::string& words) {
    std::istringstream parts(words);
    for (std::string part; std::getline(parts, part, ',');) {
        std::istringstream in(part);
        std::string what, value;
        int number = 0;
        in >> what;
        if (what == "flag") in >> number;
        in >> value;
        if ((what != "story" && what != "flag") || value.empty()) log_once("a map has a condition that nobody understands: " + words);
        if (!among(value, what == "flag" ? flag(number) : game.story)) return false;
    }
    return true;
}
