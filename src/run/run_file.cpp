#include "run/run_file.h"

#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>

#include "run/driver.h"
#include "runtime/device.h"
#include "runtime/files.h"

namespace {
using Words = std::istringstream;

std::string word(Words& line, const char* what) {
    std::string one;
    if (!(line >> std::quoted(one))) throw std::invalid_argument(std::string("missing: ") + what);
    return one;
}
double number(Words& line, const char* what) {
    const std::string one = word(line, what);
    const double value = files::number(one, 1e300);
    if (value == 1e300) throw std::invalid_argument(one + " is no number");
    return value;
}
std::string rest(Words& line) {
    std::string all;
    std::getline(line >> std::ws, all);
    return all.substr(0, all.find_last_not_of(" \t\r") + 1);
}
std::string hex(std::uint64_t value) {
    std::ostringstream out;
    out << std::hex << value;
    return out.str();
}
Axis axis_named(const std::string& name) {
    static const std::map<std::string, Axis> names{
        {"left_x", Axis::left_x}, {"left_y", Axis::left_y}, {"right_x", Axis::right_x}, {"right_y", Axis::right_y}};
    const auto at = names.find(name);
    if (at == names.end()) throw std::invalid_argument("no such axis: " + name);
    return at->second;
}

void obey(std::unique_ptr<Driver>& driver, const std::string& command, Words& line) {
    Driver& game = *driver;
    if (command == "seed") {
        const auto seed = static_cast<std::uint64_t>(number(line, "the seed"));
        driver.reset();
        driver = std::make_unique<Driver>(seed);
    } else if (command == "room") {
        const std::string name = word(line, "the room");
        const double x = number(line, "x"), y = number(line, "y");
        game.room(name, x, y);
    } else if (command == "set") {
        const std::string name = word(line, "the name");
        game.set(name, word(line, "the value"));
    } else if (command == "press") {
        const std::string key = word(line, "the key");
        int frames = 2;
        line >> frames;
        game.press(key, frames);
    } else if (command == "hold") {
        game.hold(word(line, "the key"));
    } else if (command == "release") {
        game.release(word(line, "the key"));
    } else if (command == "wait") {
        game.frames(static_cast<int>(number(line, "the frames")));
    } else if (command == "axis") {
        const Axis axis = axis_named(word(line, "the axis"));
        device::axis(axis, number(line, "the value"));
    } else if (command == "touch") {
        const double x = number(line, "x"), y = number(line, "y");
        device::touch(0, x, y);
    } else if (command == "untouch") {
        device::untouch(0);
    } else if (command == "until") {
        const std::string name = word(line, "the name"), value = word(line, "the value");
        const int most = static_cast<int>(number(line, "the longest wait"));
        if (!game.until(name, value, most))
            throw std::runtime_error(name + " did not become " + value + " in " + std::to_string(most) +
                                     " frames: it is " + game.get(name));
    } else if (command == "talk") {
        game.talk(rest(line));
    } else if (command == "expect") {
        const std::string name = word(line, "the name"), value = rest(line), now = game.get(name);
        if (now != value &&
            !(files::number(value, 1e300) != 1e300 && files::number(now, 1e301) == files::number(value)))
            throw std::runtime_error("expected " + name + " " + value + ", it is " + now);
    } else if (command == "print") {
        for (std::string name; line >> name;) std::cout << name << ' ' << game.get(name) << '\n';
    } else if (command == "hash") {
        const std::string value = rest(line), now = hex(game.hash());
        if (value.empty())
            std::cout << "hash " << now << '\n';
        else if (value != now)
            throw std::runtime_error("expected hash " + value + ", it is " + now);
    } else if (command == "shot") {
        const std::string file = rest(line);
        if (!game.shot(file)) throw std::runtime_error("cannot write " + file);
    } else {
        throw std::invalid_argument("no such command: " + command);
    }
}
}

std::string play_run_file(const std::string& file) {
    std::ifstream in(file);
    if (!in) return file + ": cannot be read";
    auto driver = std::make_unique<Driver>();
    std::string text;
    for (int count = 1; std::getline(in, text); ++count) {
        Words line(text.substr(0, text.find('#')));
        std::string command;
        if (!(line >> command)) continue;
        try {
            obey(driver, command, line);
        } catch (const std::exception& problem) { return file + ":" + std::to_string(count) + ": " + problem.what(); }
    }
    return {};
}
