#pragma once
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "run/driver.h"
#include "runtime/world.h"

// The whole game, from its first frame.
struct Playthrough : Driver {
    explicit Playthrough(std::uint64_t seed = 1) : Driver((prepare_game(game_folder()), seed)) {}
};
// An empty room: nobody there but whom the test creates.
struct Stage : Playthrough {
    Stage() { clear_world(); }
};
inline Instance& box(Kind kind, double x, double y, double width, double height) {
    Instance& it = *create(kind, x, y);
    it.zone_width = width;
    it.zone_height = height;
    return it;
}
// Runs it in a process of its own; the exit code, or -1 if it was killed.
template <class F>
int apart(F&& act) {
    const pid_t child = ::fork();
    if (child == 0) ::_exit(act() ? 0 : 1);
    int status = 0;
    ::waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
