#include "core/watch.h"

#include <cmath>
#include <stdexcept>

#include "core/audio.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

static std::vector<Watch>& watches() {
    static std::vector<Watch> all;
    return all;
}
Watches::Watches(std::vector<Watch> list) {
    for (Watch& one : list) watches().push_back(std::move(one));
}
static const Watch* find(const std::string& name, std::string& rest) {
    for (const Watch& one : watches()) {
        const bool whole = one.name.back() != '.';
        if (whole ? name != one.name : !name.starts_with(one.name)) continue;
        rest = whole ? "" : name.substr(one.name.size());
        return &one;
    }
    return nullptr;
}
bool read_state(const std::string& name, std::string& value) {
    std::string rest;
    const Watch* one = find(name, rest);
    if (one) value = one->read(rest);
    return one != nullptr;
}
bool write_state(const std::string& name, const std::string& value) {
    std::string rest;
    const Watch* one = find(name, rest);
    if (one && one->write) one->write(rest, value);
    return one && one->write;
}
std::string state_names() {
    std::string all;
    for (const Watch& one : watches()) all += ' ' + one.name;
    return all;
}

double given_number(const std::string& value) {
    const double number = files::number(value, NAN);
    if (std::isnan(number)) throw std::invalid_argument(value + " is no number");
    return number;
}

namespace {
constexpr The<> heroine = "obj_char_player";

template <class Read>
Watch numbered(std::string name, Read place) {  // place(number) returns a reference to the value
    return {std::move(name),
            [place](const std::string& rest) { return decimal(place(static_cast<int>(files::number(rest)))); },
            [place](const std::string& rest, const std::string& value) {
                place(static_cast<int>(files::number(rest))) = given_number(value);
            }};
}
double& pickup(int number) {
    return game.pickup[number >= 1 && number <= last_flag ? static_cast<std::size_t>(number) : 0];
}

Watch real(std::string name, double Instance::*place) {
    return {std::move(name), [place](const std::string&) { return decimal((*heroine).*place); },
            [place](const std::string&, const std::string& value) { (*heroine).*place = given_number(value); }};
}
const Watches here{{
    {"room", [](const std::string&) { return room().text(); }},
    real("x", &Instance::x),
    real("y", &Instance::y),
    {"facing", [](const std::string&) { return heroine->sprite.text(); }},
    {"mode", [](const std::string&) { return std::to_string(static_cast<int>(game.mode)); },
     [](const std::string&, const std::string& value) {
         game.mode = static_cast<Mode>(static_cast<int>(given_number(value)) % modes);
     }},
    watch("story", game.story),
    watch("chapter", game.chapter),
    watch("objective", game.objective),
    watch("bytes", game.bytes),
    watch("skill_points", game.skill_points),
    watch("astrotech", game.astrotech),
    watch("slot", game.slot),
    watch("dereze", game.dereze_here),
    watch("moon_panels", game.moon_panels),
    watch("suit_owned", game.suit_owned),
    watch("suit", game.suit_on),
    watch("walk_layer", game.walk_layer),
    watch("choice", game.choice),
    watch("level", game.party[her].level),
    watch("exp", game.party[her].exp),
    watch("hp", game.party[her].hp),
    watch("hp_max", game.party[her].hp_max),
    watch("sp", game.party[her].sp),
    watch("shields", game.party[her].shields),
    watch("meter", game.combo_meter),
    watch("language", settings.language),
    numbered("flag.", [](int number) -> double& { return flag(number); }),
    numbered("pickup.", [](int number) -> double& { return pickup(number); }),
    numbered("difficulty", [](int) -> double& { return flag(flags::difficulty); }),
    {"exists.", [](const std::string& rest) { return std::string(exists(Kind::find(rest)) ? "1" : "0"); }},
    {"count.", [](const std::string& rest) { return std::to_string(count(Kind::find(rest))); }},
    {"playing.", [](const std::string& rest) { return std::string(playing(SoundName::find(rest)) ? "1" : "0"); }},
}};
}
