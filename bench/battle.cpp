#include "../tests/battle_player.h"

#include <benchmark/benchmark.h>

#include "battle/enemies/names.h"
#include "core/depths.h"
#include "core/state.h"
#include "painting/frame.h"
#include "painting/paint.h"

namespace {
// Times a whole battle of two members against three enemies. The player answers every prompt perfectly.
void whole_battle(benchmark::State& state) {
    int frames = 0;
    for (auto _ : state) {
        state.PauseTiming();
        Battlefield field;
        game.dereze_here = true;
        field.frames(2);
        state.ResumeTiming();
        const Fought how = field.play({.enemies = {foes::hyperbee, foes::grimrock, foes::riptide}}, answers);
        frames = how.frames;
        if (!how.won) state.SkipWithError("the battle is lost");
    }
    state.counters["frames"] = frames;
    state.counters["limit"] = 40;
}
BENCHMARK(whole_battle)->Name("a whole battle")->Unit(benchmark::kMillisecond)->Repetitions(9)->MinTime(0.1);

// Times a single frame of a battle that never ends, because all fighters have a billion HP.
void battle_frame(benchmark::State& state) {
    Battlefield field;
    game.dereze_here = true;
    start_battle({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}});
    fight(answers, 300);
    for (Member& one : game.party) one.hp = one.hp_max = 1e9;
    for (Foe& foe : battle.foes) foe.hp = 1e9;
    for (auto _ : state) fight(answers, 1);
    state.counters["limit"] = 10;
}
BENCHMARK(battle_frame)->Name("a frame of battle")->Unit(benchmark::kMicrosecond)->Repetitions(9)->MinTime(0.1);

struct Forever final : Prompt {  // a prompt that never ends, so that the enemy's turn does not end either
    bool step() override { return false; }
};
// An attack that fills the battlefield as much as possible: poison on 8 of the 9 panels, lava on the
// corners and 20 bubbles in the air.
Script<> everything_at_once(Attacker& t) {
    for (const int panel : {1, 3, 7, 9})
        create("obj_lava_tile", t.column((panel - 1) / 3), t.lane((panel - 1) % 3), depths::battlefield - 1);
    for (int i = 0; i < 20; ++i)
        t.danger(*create("obj_bubble", view.x + 140 + 8 * i, view.y + 20, depths::over_fighters), {.touch = true});
    t.warn(everywhere);
    co_await ask(Forever{});
}
const Attacks busy{{.name = "everything at once",
                    .field = Field::grid,
                    .floor = {.tile = "obj_poison_tile", .chances = 3},
                    .play = everything_at_once}};
void busy_frame(benchmark::State& state) {
    Battlefield field;
    game.dereze_here = true;
    field.set("attack", "everything at once");
    start_battle({.enemies = {zx(foes::chaos), zx(foes::chaos), zx(foes::chaos)}});
    while (!battle.turn.prompt || battle.enemy() < 0) step(battle.enemy() < 0 ? answers() : 0);
    for (Member& one : game.party) one.hp = one.hp_max = 1e9;
    if (count("obj_bubble") != 20 || count("obj_poison_tile") != 8) state.SkipWithError("the field is not full");
    Painter painter;
    for (auto _ : state) {
        step(bit(Button::right));
        draw_frame(painter);
    }
    battle.asked = {};
    state.counters["limit"] = 6;
}
BENCHMARK(busy_frame)
    ->Name("a frame of battle, full field, stepped and painted")
    ->Unit(benchmark::kMillisecond)
    ->Repetitions(9)
    ->MinTime(0.1);
}
