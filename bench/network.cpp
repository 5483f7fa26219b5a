#include <benchmark/benchmark.h>

#include "core/state.h"
#include "driver/driver.h"
#include "driver/player.h"
#include "network/avatar.h"
#include "network/run.h"
#include "run/game.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Times a frame of a dive with 12 enemies, 50 shots of Viriv's and 50 of the enemies'.
void dive_frame(benchmark::State& state) {
    prepare_game(game_folder());
    Driver driver;
    driver.room("rm_51_network_5", -100, -100);
    game.mode = Mode::dive;
    run->grip = Grip::free;
    for (int i = 0; i < 6; ++i) create("obj_virus6", 700 + 20 * i, 500);
    for (auto _ : state) {
        run->lives = 3;
        while (count("network_shot") < 50) {
            create("obj_bullet5", rng.real(300, 1200), rng.real(420, 900));
            ++viriv->shots;
        }
        while (count("obj_network_enemy_projectile") < 50)
            create("obj_network_enemy_projectile", rng.real(300, 1200), rng.real(420, 900))
                ->head_for(rng.real(0, 360), 1.5);
        run_frame();
        if (count("network_enemy") != 12) state.SkipWithError("somebody is missing");
        run->power = 0;
    }
    state.counters["limit"] = 55;
}
BENCHMARK(dive_frame)->Name("a frame of the fullest dive")->Unit(benchmark::kMicrosecond)->Repetitions(9)->MinTime(0.1);
}
