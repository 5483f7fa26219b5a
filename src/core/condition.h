#pragma once
#include <array>
#include <initializer_list>
#include <limits>
#include <stdexcept>
#include <string>
#include <vector>

#include "runtime/names.h"

// A condition on the state of the game: data, not code, so that tests can change the game until it holds. Example:
// {.story = 59, .rooms = {"rm_39_prison"}, .flags = {{flags::coil_bought, 1}}, .x = below(1647), .y = above(550)}
struct Range {
    double low = -std::numeric_limits<double>::infinity(), high = std::numeric_limits<double>::infinity();
    bool open = false;  // true: the values `low` and `high` themselves are outside the range

    constexpr Range() = default;
    constexpr Range(double only) : low(only), high(only) {}
    constexpr Range(double from, double to, bool without_ends = false) : low(from), high(to), open(without_ends) {}
    constexpr bool has(double value) const {
        return open ? low < value && value < high : low <= value && value <= high;
    }
    constexpr bool any() const { return low == -std::numeric_limits<double>::infinity() && high == -low; }
    double inside() const;  // some value that lies in the range
};
constexpr Range from(double low) { return {low, std::numeric_limits<double>::infinity()}; }
constexpr Range up_to(double high) { return {-std::numeric_limits<double>::infinity(), high}; }
constexpr Range above(double low) { return {low, std::numeric_limits<double>::infinity(), true}; }
constexpr Range below(double high) { return {-std::numeric_limits<double>::infinity(), high, true}; }
constexpr Range between(double low, double high) { return {low, high, true}; }

struct FlagIs {
    int number = 0;
    Range value;
};
template <class T, std::size_t most>
struct Few {  // a list of at most `most` items that can be constexpr
    std::array<T, most> items{};
    std::size_t count = 0;
    constexpr Few() = default;
    constexpr Few(std::initializer_list<T> list) {
        for (const T& item : list) add(item);
    }
    constexpr void add(const T& item) {
        if (count == most) throw std::length_error("a short list is full");
        items[count++] = item;
    }
    constexpr auto begin() const { return items.begin(); }
    constexpr auto end() const { return items.begin() + static_cast<std::ptrdiff_t>(count); }
    constexpr bool empty() const { return count == 0; }
    constexpr bool full() const { return count == most; }
};

struct Condition {
    Range story = {};
    Few<RoomName, 6> rooms = {};  // the current room must be one of these; empty: any room
    Few<FlagIs, 7> flags = {};    // each of these flags must have its value
    Range x = {}, y = {};         // where the heroine must stand, in px

    bool holds() const;
    void make_true() const;  // for tests: gives game.story and the flags values that the condition accepts
};
// Reads conditions as maps and types.tsv write them: "story 90-99, flag 465 0, flag 12 1-2, room rm_32_tycho", "always"
// or "never". "story 31-32/41-42" gives two conditions, of which one must hold. A text that cannot be read gives an
// empty list, which never holds.
const std::vector<Condition>& conditions(const std::string& words);
bool condition_holds(const std::string& words);
