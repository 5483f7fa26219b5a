#include <benchmark/benchmark.h>

#include "core/chapters.h"
#include "core/state.h"
#include "driver/driver.h"
#include "overworld/movement.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "run/game.h"
#include "runtime/maths.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Kind walker = "camera_target_1";

// Walks until a wall stops it, then turns.
struct Walker : Instance {
    double way = 45 * rng.whole(0, 7);
    void step() override {
        if (move(*this, way, 1.75)) way = 45 * rng.whole(0, 7);
    }
};
const Types types{row<Walker>(walker)};

void set(benchmark::State& state, double limit) { state.counters["limit"] = limit; }

void walkers_among_walls(benchmark::State& state) {
    prepare_game(game_folder());
    Driver game;
    clear_world();
    enter_now("rm_vivizavaru_main");
    for (const Handle one : everything()) destroy(one);
    run_frame();
    const Vec size = room_size();
    const auto outer = [&](double x, double y, double width, double height) {  // keeps the walkers in the room
        Instance& wall = *create("obj_wall", x, y);
        wall.zone_width = width;
        wall.zone_height = height;
    };
    outer(0, size.y / 2, 32, size.y);
    outer(size.x, size.y / 2, 32, size.y);
    outer(size.x / 2, 0, size.x, 32);
    outer(size.x / 2, size.y, size.x, 32);
    for (int i = 0; i < 300; ++i) {
        Instance& wall = *create("obj_wall", rng.real(0, size.x), rng.real(0, size.y));
        wall.zone_width = 16 * rng.whole(1, 6);
        wall.zone_height = 16 * rng.whole(1, 3);
    }
    for (int i = 0; i < 400;) {
        const Handle one = create(walker, rng.real(100, size.x - 100), rng.real(100, size.y - 100));
        one->sprite = "spr_zorar_down";
        if (blocked(*one, one->x, one->y, "obj_wall_base"))
            destroy(one);
        else
            ++i;
    }
    for (int i = 0; i < 60; ++i) run_frame();
    for (auto _ : state) run_frame();
    set(state, 120);
}
BENCHMARK(walkers_among_walls)
    ->Name("a frame of 400 walkers among 300 walls")
    ->Unit(benchmark::kMicrosecond)
    ->Repetitions(9)
    ->MinTime(0.1);

void busy_picture(benchmark::State& state) {
    prepare_game(game_folder());
    Driver game;
    clear_world();
    constexpr Sprite looks[] = {"spr_zorar_down", "spr_zorar_left", "spr_zorar_up", "spr_viriv_down",
                                "spr_dereze_down"};
    for (int i = 0; i < 300; ++i)
        create(i % 2 ? Kind("prop_crate_stack") : Kind("prop_lamp_red"), rng.real(0, 320), rng.real(20, 200))->sprite =
            looks[i % 5];
    run_frame();
    Painter painter;
    for (auto _ : state) draw_frame(painter);
    set(state, 5);
}
BENCHMARK(busy_picture)->Name("a picture of 300 sprites")->Unit(benchmark::kMillisecond)->Repetitions(9)->MinTime(0.1);

// Times one frame, stepped and painted, in the places with the most to paint. A frame has 16.7 ms. No graphics card is
// used.
void painted(benchmark::State& state, const char* room, double x, double y, int story_point, double limit) {
    prepare_game(game_folder());
    Driver game;
    game.set("story", std::to_string(story_point));
    game.room(room, x, y);
    Painter painter;
    for (int i = 0; i < 60; ++i) {  // loads the room's pictures, which is not to be timed here
        run_frame();
        draw_frame(painter);
    }
    for (auto _ : state) {
        run_frame();
        draw_frame(painter);
    }
    set(state, limit);
}
BENCHMARK_CAPTURE(painted, room, "rm_4_barrier_facility", 160, 300, 0, 6)
    ->Name("the fullest room, stepped and painted")
    ->Unit(benchmark::kMillisecond)
    ->Repetitions(9)
    ->MinTime(0.4);
BENCHMARK_CAPTURE(painted, flight, "rm_world_map", 700, 600, story::missions_hang, 1.8)
    ->Name("a flight over the moon, stepped and painted")
    ->Unit(benchmark::kMillisecond)
    ->Repetitions(9)
    ->MinTime(0.4);
}
