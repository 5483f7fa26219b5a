#pragma once
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>
#include <filesystem>

#include "driver/driver.h"
#include "run/game.h"
#include "runtime/world.h"

// A new game, as it is when the program starts.
struct Playthrough : Driver {
    explicit Playthrough(std::uint64_t seed = 1) : Driver((prepare_game(game_folder()), seed)) {}
    std::filesystem::path storage() const { return Driver::storage(); }
};
// A room that has only what the test creates.
struct Stage : Playthrough {
    Stage() { clear_world(); }
};
// Creates an instance whose area, for touching and as a wall, has this size in px. Its centre is at x, y.
inline Instance& box(Kind kind, double x, double y, double width, double height) {
    Instance& it = *create(kind, x, y);
    it.zone_width = width;
    it.zone_height = height;
    return it;
}
// Calls act() in a process of its own. Returns 0 if act() has returned true, 1 if false,
// and -1 if the process was killed.
template <class F>
int apart(F&& act) {
    const pid_t child = ::fork();
    if (child == 0) ::_exit(act() ? 0 : 1);
    int status = 0;
    ::waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
