#include "driver/run_file.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "core/flags.h"
#include "core/state.h"
#include "driver/driver.h"
#include "driver/errands.h"
#include "driver/laws.h"
#include "driver/restless.h"
#include "driver/rides.h"
#include "runtime/device.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"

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
RoomName room_named(const std::string& name) {
    const RoomName room = RoomName::find(name);
    if (!room) throw std::invalid_argument("no such room: " + name);
    return room;
}
Kind kind_named(const std::string& name) {
    const Kind kind = Kind::find(name);
    if (!kind) throw std::invalid_argument("no such type: " + name);
    return kind;
}
int times(Words& line) {
    const std::string all = rest(line);
    return all.empty() ? 1 : static_cast<int>(files::number(all));
}
Axis axis_named(const std::string& name) {
    static const std::map<std::string, Axis> names{
        {"left_x", Axis::left_x}, {"left_y", Axis::left_y}, {"right_x", Axis::right_x}, {"right_y", Axis::right_y}};
    const auto at = names.find(name);
    if (at == names.end()) throw std::invalid_argument("no such axis: " + name);
    return at->second;
}

std::map<std::string, double> noted;
struct Command {
    const char* name;
    void (*obey)(Driver& game, Words& line);
};
constexpr Command commands[] = {
    // commands that set up the game
    {"room",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the room");
         const double x = number(line, "x"), y = number(line, "y");
         game.room(name, x, y);
     }},
    {"set",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the name");
         game.set(name, word(line, "the value"));
     }},
    {"resume", [](Driver& game, Words& line) { game.resume(rest(line)); }},
    {"keep", [](Driver& game, Words& line) { game.keep(rest(line)); }},

    // commands for single keys
    {"press",
     [](Driver& game, Words& line) {
         const std::string key = word(line, "the key");
         int frames = 2;
         line >> frames;
         game.press(key, frames);
     }},
    {"hold", [](Driver& game, Words& line) { game.hold(word(line, "the key")); }},
    {"release", [](Driver& game, Words& line) { game.release(word(line, "the key")); }},
    {"axis",
     [](Driver&, Words& line) {
         const Axis axis = axis_named(word(line, "the axis"));
         device::axis(axis, number(line, "the value"));
     }},
    {"touch",
     [](Driver&, Words& line) {
         const double x = number(line, "x"), y = number(line, "y");
         device::touch(0, x, y);
     }},
    {"untouch", [](Driver&, Words&) { device::untouch(0); }},
    {"wait", [](Driver& game, Words& line) { game.frames(static_cast<int>(number(line, "the frames"))); }},
    {"until",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the name"), value = word(line, "the value");
         const int most = static_cast<int>(number(line, "the longest wait"));
         if (!game.until(name, value, most))
             throw std::runtime_error(name + " did not become " + value + " in " + std::to_string(most) +
                                      " frames: it is " + game.get(name));
     }},

    // Commands that choose the keys themselves. A minigame (a dive, a flight, a ride) has a command for its simulated
    // player here.
    {"go",
     [](Driver& game, Words& line) {
         const std::string what = word(line, "the place");
         if (const double x = files::number(what, NAN); !std::isnan(x)) return game.go(x, number(line, "y"));
         game.go(kind_named(what));
     }},
    {"through", [](Driver& game, Words& line) { game.through(room_named(word(line, "the room"))); }},
    {"talk", [](Driver& game, Words& line) { game.listen(rest(line)); }},
    {"ask",  // "ask 3": talks three times to the person whom the heroine touches
     [](Driver& game, Words& line) {
         for (int left = times(line); left > 0; --left) game.listen();
     }},
    // Unlike "talk", "read" stops when the text box closes, even if the scene goes on.
    {"read", [](Driver& game, Words& line) { game.talk(rest(line)); }},
    {"rest", [](Driver& game, Words&) { rest_at_station(game); }},
    {"buy",
     [](Driver& game, Words& line) {
         const std::string row = word(line, "the row");
         row == "all" ? buy_all(game) : buy(game, static_cast<int>(files::number(row)), times(line));
     }},
    {"use",
     [](Driver& game, Words& line) {
         const int cell = static_cast<int>(number(line, "the cell"));
         use_from_bag(game, cell, times(line));
     }},
    {"train",
     [](Driver& game, Words& line) {
         const int skill = static_cast<int>(number(line, "the skill"));
         train(game, skill, static_cast<int>(number(line, "how often")));
     }},
    {"hunt",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the value");
         const double wanted = number(line, "how much");
         const RoomName room = room_named(word(line, "a room next door"));
         const std::string who = rest(line);
         hunt(game, name, wanted, room, who.empty() ? "good" : who);
     }},
    {"gather", [](Driver& game, Words&) { gather(game); }},
    {"greet", [](Driver& game, Words&) { greet(game); }},
    {"wait_for",
     [](Driver& game, Words& line) {
         const Kind whom = kind_named(word(line, "whom"));
         wait_for(game, whom, room_named(word(line, "a room next door")));
     }},
    {"study", [](Driver& game, Words&) { study(game); }},
    {"visit", [](Driver& game, Words& line) { visit(game, room_named(word(line, "the houses"))); }},
    {"mash",
     [](Driver& game, Words& line) {
         for (int presses = static_cast<int>(number(line, "how often")); presses > 0; --presses) game.press("A", 3);
     }},
    {"fight", [](Driver& game, Words& line) { game.win(rest(line)); }},
    {"dive",
     [](Driver& game, Words& line) {
         const std::string seconds = rest(line);
         seconds.empty() ? game.dive() : game.dive(files::number(seconds, 0.25));
     }},
    {"fly",
     [](Driver&, Words& line) {
         if (fly(files::number(rest(line), 0.25)) < 0) throw std::runtime_error("nobody flies here");
     }},
    {"ride",
     [](Driver&, Words& line) {
         const double reaction = number(line, "the reaction time");
         const std::string points = rest(line);
         const int score = points.empty() ? ride(reaction) : ride(reaction, 1, static_cast<int>(files::number(points)));
         if (score < 0) throw std::runtime_error("nobody rides the waves here");
     }},

    // commands that check or show the state of the game
    {"expect",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the name"), value = rest(line), now = game.get(name);
         if (now != value &&
             !(files::number(value, 1e300) != 1e300 && files::number(now, 1e301) == files::number(value)))
             throw std::runtime_error("expected " + name + " " + value + ", it is " + now);
     }},
    {"note",  // stores values, for a later "gained NAME AMOUNT"
     [](Driver& game, Words& line) {
         for (std::string name; line >> name;) noted[name] = game.number(name);
     }},
    {"gained",
     [](Driver& game, Words& line) {
         const std::string name = word(line, "the name");
         const double wanted = number(line, "how much"), now = game.number(name) - noted.at(name);
         if (now != wanted)
             throw std::runtime_error("expected " + decimal(wanted) + " " + name + " more, it is " + decimal(now));
     }},
    {"print",
     [](Driver& game, Words& line) {
         std::string all;
         for (std::string name; line >> name;) all += (all.empty() ? "" : "  ") + name + ' ' + game.get(name);
         std::cout << all << std::endl;
     }},
    {"hash", [](Driver& game, Words&) { std::cout << "hash " << std::hex << game.hash() << std::dec << std::endl; }},
    {"shot",
     [](Driver& game, Words& line) {
         const std::string file = rest(line);
         if (!game.shot(file)) throw std::runtime_error("cannot write " + file);
     }},
};
void obey(std::unique_ptr<Driver>& driver, const std::string& name, Words& line) {
    if (name == "seed") {
        const auto seed = static_cast<std::uint64_t>(number(line, "the seed"));
        driver.reset();
        driver = std::make_unique<Driver>(seed);
        return;
    }
    const auto at = std::ranges::find(commands, name, [](const Command& one) { return std::string_view(one.name); });
    if (at == std::end(commands)) throw std::invalid_argument("no such command: " + name);
    at->obey(*driver, line);
}
}

std::string play_run_file(const std::string& file, Persistent& who) {
    const bool live = file == "-";  // the lines are typed in a terminal: a mistake does not end the run
    std::ifstream stored;
    if (!live) stored.open(file);
    std::istream& in = live ? std::cin : stored;
    if (!in) return file + ": cannot be read";

    const Onlooker somebody;
    std::unique_ptr<Driver> driver;
    try {
        driver = std::make_unique<Driver>();
    } catch (const std::exception& problem) { return file + ": " + problem.what(); }
    std::vector<std::string> lines;
    const std::size_t complaints = complaints_made();
    for (std::size_t i = 0;; ++i) {
        for (std::string text; lines.size() <= i; lines.push_back(text.substr(0, text.find('#'))))
            if (!std::getline(in, text)) return {};
        Words line(lines[i]);
        std::string command;
        if (!(line >> command)) continue;
        try {
            if (!live && command == "fight")
                i = who.fight(*driver, i, rest(line));
            else
                obey(driver, command, line);
            if (const int lost = flags::mend(game.flag))
                throw std::logic_error("no saved game would keep flag " + std::to_string(lost) + ": core/flags.cpp");
            if (!live) {
                watch_story(complaints);
                who.obeyed(*driver, command, i);
            }
        } catch (const BrokenLaw& law) {
            return file + ":" + std::to_string(i + 1) + ": " + law.what();
        } catch (const std::exception& problem) {
            if (live) {
                std::cout << problem.what() << std::endl;
                continue;
            }
            const auto on = who.failed(*driver, command, i);
            if (!on) return file + ":" + std::to_string(i + 1) + ": " + problem.what();
            i = *on;
        }
    }
}
std::string play_run_file(const std::string& file) {
    if (const char* language = std::getenv("RESTLESS")) {
        Restless player(language);
        return play_run_file(file, player);
    }
    Persistent player;
    return play_run_file(file, player);
}
