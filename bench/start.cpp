#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "run/driver.h"
#include "runtime/files.h"
#include "runtime/paint.h"
#include "runtime/world.h"

namespace fs = std::filesystem;

namespace {
double seconds_of(const auto& act) {
    const auto start = std::chrono::steady_clock::now();
    act();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Starts the game as a process of its own and lets it play these lines of a run file. False: the run failed.
bool play(const std::string& lines) {
    const fs::path program = fs::relative(fs::read_symlink("/proc/self/exe")).parent_path() / "orbivane",
                   run = fs::temp_directory_path() / "orbivane-bench.run";
    std::ofstream(run) << lines;
    return std::system(('"' + program.string() + "\" --run " + run.string() + " 2>/dev/null").c_str()) == 0;
}

// Times how long it takes from the start of the program until the logo is shown. The player should see it after 0.8
// seconds. Half a second of that is a pause in the first room, which a run file skips, so the limit is 300 ms.
void logo(benchmark::State& state) {
    for (auto _ : state)
        if (!play("until room rm_splash 40\nshot /dev/null\n")) state.SkipWithError("the logo does not come");
    state.counters["limit"] = 300;
}
BENCHMARK(logo)
    ->Name("from the start to the logo")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Repetitions(5)
    ->Iterations(1);

// Enters each room and times the frame in which it is shown for the first time. The slowest room counts.
void rooms(benchmark::State& state) {
    prepare_game(game_folder());
    Driver game;
    game.room("rm_vivizavaru_main", 507, 436);
    Painter painter;
    for (auto _ : state) {
        double slowest = 0;
        for (const auto& file : fs::directory_iterator(files::content() / "rooms")) {
            const RoomName room = RoomName::find(file.path().stem().string());
            if (!room) continue;
            go_to(room);
            // Waits, as the game does between two frames. Meanwhile another thread reads the room's pictures.
            std::this_thread::sleep_for(std::chrono::milliseconds(12));
            const double seconds = seconds_of([&] {
                run_frame();
                draw_frame(painter);
            });
            if (seconds <= slowest) continue;
            slowest = seconds;
            state.SetLabel(room.text());
        }
        state.SetIterationTime(slowest);
    }
    state.counters["limit"] = 1000.0 / 60;
}
BENCHMARK(rooms)
    ->Name("the slowest room, entered and painted")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Repetitions(5)
    ->Iterations(1);

void memory(benchmark::State& state) {
    std::string walk = "until room titlescreen 700\nroom rm_vivizavaru_main 507 436\nset suit 1\n";
    for (const char* room : {"rm_vivizavaru_main", "rm_24_copernicus", "rm_44_silica", "rm_17_vss_floor_3_main",
                             "rm_34_wasteland_zone_1", "rm_32_tycho"})
        walk += std::string("room ") + room + " 400 400\nwait 60\nshot /dev/null\n";
    for (auto _ : state)
        if (!play(walk)) state.SkipWithError("the walk fails");
    rusage used{};
    ::getrusage(RUSAGE_CHILDREN, &used);
    state.counters["megabytes"] = static_cast<double>(used.ru_maxrss) / 1024;
    state.counters["most"] = 200;
}
BENCHMARK(memory)
    ->Name("a walk through six large rooms")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Repetitions(3)
    ->Iterations(1);
}
