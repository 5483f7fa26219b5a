#include "../tests/battle_player.h"

#include <benchmark/benchmark.h>

namespace {
// Three against two, perfect answers: every frame of it, and the whole.
void whole_battle(benchmark::State& state) {
    int frames = 0;
    for (auto _ : state) {
        state.PauseTiming();
        Battlefield field;
        game.dereze_here = true;
        field.frames(2);
        state.ResumeTiming();
        const Fought how = field.play({.enemies = {1, 4, 10}}, answers);
        frames = how.frames;
        if (!how.won) state.SkipWithError("the battle is lost");
    }
    state.counters["frames"] = frames;
    state.counters["limit"] = 50;
}
BENCHMARK(whole_battle)->Name("a whole battle")->Unit(benchmark::kMillisecond)->Repetitions(9)->MinTime(0.1);

void battle_frame(benchmark::State& state) {
    Battlefield field;
    game.dereze_here = true;
    start_battle({.enemies = {1, 1, 1}});
    fight(answers, 300);
    for (Member& one : game.party) one.hp = one.hp_max = 1e9;
    for (Foe& foe : battle.foes) foe.hp = 1e9;
    for (auto _ : state) fight(answers, 1);
    state.counters["limit"] = 50;
}
BENCHMARK(battle_frame)->Name("a frame of battle")->Unit(benchmark::kMicrosecond)->Repetitions(9)->MinTime(0.1);
}
