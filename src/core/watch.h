#pragma once
#include <functional>
#include <string>
#include <vector>

// A value of the game that run files and tests can read and set by name: "story", "bytes", "flag.510".
struct Watch {
    std::string name;  // "flag." stands for all names that begin with it; `rest` is what follows, such as "510"
    std::function<std::string(const std::string& rest)> read;
    std::function<void(const std::string& rest, const std::string& value)> write = {};
};
struct Watches {
    Watches(std::vector<Watch> list);
};
bool read_state(const std::string& name, std::string& value);  // false: there is no such name
bool write_state(const std::string& name, const std::string& value);
std::string state_names();  // all names, each after a space

double given_number(const std::string& value);  // throws std::invalid_argument if the value is no number

// Watches a variable, which must live as long as the program.
template <class T>
Watch watch(std::string name, T& place) {
    return {std::move(name), [&place](const std::string&) { return std::to_string(static_cast<long>(place)); },
            [&place](const std::string&, const std::string& value) { place = static_cast<T>(given_number(value)); }};
}
