#include "save/slots.h"

#include <benchmark/benchmark.h>

#include "core/state.h"
#include "driver/driver.h"
#include "menus/start.h"
#include "run/game.h"
#include "runtime/world.h"

namespace {
// Times how long it takes to save a game, without the time in which the program waits for the disk.
void write_a_slot(benchmark::State& state) {
    prepare_game(game_folder());
    Driver run;
    run.room("rm_24_copernicus", 700, 650);
    for (auto _ : state)
        if (!save_game(1)) state.SkipWithError("not saved");
    state.counters["limit"] = 8;
}
BENCHMARK(write_a_slot)->Name("a game saved")->Unit(benchmark::kMillisecond)->Repetitions(9)->MinTime(0.1);

// Times how long a saved game takes from the choice of its slot until the heroine can walk. The fade and the second in
// which the party gathers are not included.
void go_on(benchmark::State& state) {
    prepare_game(game_folder());
    Driver run;
    run.room("rm_24_copernicus", 700, 650);
    save_game(1);
    for (auto _ : state) {
        state.PauseTiming();
        clear_world();
        enter_now("titlescreen");
        state.ResumeTiming();
        start_game(1);
        run.frames(2);
        if (run.get("room") != "rm_24_copernicus" || game.mode != Mode::free) state.SkipWithError("she is not there");
    }
    state.counters["limit"] = 9;
}
BENCHMARK(go_on)->Name("a game continued")->Unit(benchmark::kMillisecond)->Repetitions(9)->MinTime(0.1);
}
