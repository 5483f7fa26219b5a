#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <thread>

#include "core/state.h"
#include "driver/driver.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "run/game.h"
#include "runtime/files.h"
#include "runtime/world.h"

namespace fs = std::filesystem;

namespace {
// Processor time in seconds that this thread, and the processes that have been started here, have used so far.
double used_time() {
    double seconds = 0;
    for (const auto whose : {RUSAGE_THREAD, RUSAGE_CHILDREN}) {
        rusage used{};
        ::getrusage(whose, &used);
        for (const timeval& part : {used.ru_utime, used.ru_stime})
            seconds += static_cast<double>(part.tv_sec) + static_cast<double>(part.tv_usec) / 1e6;
    }
    return seconds;
}

// Starts the game as a process of its own and lets it play these lines of a run file. False: the run failed.
bool play(const std::string& lines) {
    const fs::path program = fs::relative(fs::read_symlink("/proc/self/exe")).parent_path() / "orbivane",
                   run = fs::temp_directory_path() / "orbivane-bench.run";
    std::ofstream(run) << lines;
    return std::system(('"' + program.string() + "\" --run " + run.string() + " 2>/dev/null").c_str()) == 0;
}

// Times the work from the start of the program until the logo is shown. The player should see it after 0.8 seconds.
// Half a second of that is a pause in the first room, which a run file skips.
void logo(benchmark::State& state) {
    for (auto _ : state) {
        const double before = used_time();
        if (!play("until room rm_splash 40\nshot /dev/null\n")) state.SkipWithError("the logo does not come");
        state.SetIterationTime(used_time() - before);
    }
    state.counters["limit"] = 250;
}
BENCHMARK(logo)
    ->Name("from the start to the logo")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Repetitions(5)
    ->Iterations(1);

// Enters each room five times and times the first frame. The best time of each room counts, and of these the slowest.
void rooms(benchmark::State& state) {
    prepare_game(game_folder());
    Driver game;
    game.room("rm_vivizavaru_main", 507, 436);
    Painter painter;
    std::map<std::string, double> best;
    for (auto _ : state) {
        for (int round = 0; round < 5; ++round)
            for (const auto& file : fs::directory_iterator(files::content() / "rooms")) {
                const RoomName room = RoomName::find(file.path().stem().string());
                if (!room) continue;
                go_to(room);
                // Waits, as the game does between two frames. Meanwhile another thread reads the room's pictures.
                std::this_thread::sleep_for(std::chrono::milliseconds(12));
                const double before = used_time();
                run_frame();
                draw_frame(painter);
                double& time = best.try_emplace(room.text(), 1).first->second;
                time = std::min(time, used_time() - before);
            }
        const auto& [room, time] = *std::ranges::max_element(best, {}, [](const auto& one) { return one.second; });
        state.SetLabel(room);
        state.SetIterationTime(time);
    }
    state.counters["limit"] = 12;
}
BENCHMARK(rooms)
    ->Name("the slowest room, entered and painted")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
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
