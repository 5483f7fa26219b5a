#pragma once
#include <functional>
#include <string>
#include <vector>

// State by the game's own names, for run files and tests: "story", "bytes", "flag.510" ...
struct Watch {
    std::string name;  // one that ends in "." takes what follows as its argument
    std::function<std::string(const std::string& rest)> read;
    std::function<void(const std::string& rest, const std::string& value)> write = {};
};
struct Watches {
    Watches(std::vector<Watch> list);
};
bool read_state(const std::string& name, std::string& value);  // false: nobody knows the name
bool write_state(const std::string& name, const std::string& value);
std::string state_names();  // all of them

double given_number(const std::string& value);  // throws std::invalid_argument if it is none

// A number that lives as long as the program.
template <class T>
Watch watch(std::string name, T& place) {
    return {std::move(name), [&place](const std::string&) { return std::to_string(static_cast<long>(place)); },
            [&place](const std::string&, const std::string& value) { place = static_cast<T>(given_number(value)); }};
}
