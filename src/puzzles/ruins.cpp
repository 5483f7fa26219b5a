#include "puzzles/ruins.h"

#include <algorithm>

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "items/reward.h"
#include "overworld/camera.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/answers.h"
#include "scenes/moves.h"

// The Tavi ruins: four gems, each on a pedestal, and a gate. The heroine wakes each gem at its pedestal. The gate opens
// when all four are awake.
namespace {
constexpr Reward sword{.gifts = {gift::skill(hers::relic_sword)}};
const OtherRewards paid{sword};
struct GemRow {
    // `kind` is the pedestal where the heroine wakes the gem, `stone` the gem that shines once it is awake.
    Kind kind, stone;
};
constexpr GemRow gems[] = {{"obj_tavi_ruins_yellow_gem_571", "prop_awake_gem_yellow"},
                           {"obj_tavi_ruins_blue_gem_572", "prop_awake_gem_blue"},
                           {"obj_tavi_ruins_red_gem_573", "prop_awake_gem_red"},
                           {"obj_tavi_ruins_white_gem_574", "prop_awake_gem_white"}};
static_assert(all_differ(gems, &GemRow::stone));
constexpr double over_the_pedestal = 34;
const GemRow& row_of(const Instance& gem) { return *std::ranges::find(gems, gem.acts_as(), &GemRow::kind); }
double& awake(const GemRow& gem) { return flag(flags::first_gem + static_cast<int>(&gem - gems)); }
int awake_gems() {
    return static_cast<int>(std::ranges::count_if(gems, [](const GemRow& gem) { return awake(gem) == 1; }));
}
bool all_awake() { return awake_gems() == 4; }

constexpr Pages count[] = {"5595 spr_dot, 5596 mug_unknown", "5595 spr_dot, 5597 mug_unknown",
                           "5595 spr_dot, 5598 mug_unknown", "5595 spr_dot, 5599-5600 mug_unknown"};
void wakes(const Instance& gem) {
    sound("snd_quenby_phantom_sound");
    goes_home(gem.x, gem.y - over_the_pedestal);
    awake(row_of(gem)) = 1;
}
// clang-format off
constexpr Row call_it[] = {
    say(5, "5592-5594 spr_dot"),
    once(10, [](Scene& s) { wakes(*s.owner); }),
    passing(15, [] { talk(count[awake_gems() - 1]); }),
    once(20, set_free),
};
// clang-format on

struct Gem : Answerer {
    bool listens() const override { return awake(row_of(*this)) == 0; }
    void answer() override { play(call_it); }
};

constexpr Kind gate_picture = "obj_ruins_gate2";
bool faded_away() {
    Instance* gate = first(gate_picture);
    if (!gate || same(gate->alpha, 0)) return true;
    gate->alpha = step_to(gate->alpha, 0, 0.01);
    return false;
}
Script<> try_it(Scene& s) {
    co_await s.say(6, all_awake() ? Pages("5548-5549 spr_dot") : Pages("5429 spr_dot"), 4);
    if (!all_awake()) co_return set_free(s);
    co_await beat(6);
    sound("snd_quenby_phantom_sound");
    co_await s.say("5550 spr_dot");
    sound("snd_emphasis_effect");
    co_await beat();
    co_await hold(faded_away);
    destroy_all(gate_picture);
    co_await beat();
    grant(sword);
    flag(flags::ruins_open) = 1;
    set_free(s);
}

struct GemGate : Answerer {
    void step() override {
        Answerer::step();
        if (flag(flags::ruins_open) != 1) return;
        destroy_all(gate_picture);
        destroy(*this);
    }
    void answer() override { play(try_it); }
};

// A gem that is visible once it is awake. Each gem appears twice: over its pedestal and in a hollow of the gate.
struct Stone : Instance {
    void draw(Painter& paint) const override {
        if (awake(*std::ranges::find(gems, acts_as(), &GemRow::stone)) != 1) return;
        const Instance* gate = first(gate_picture);
        paint.sprite(sprite, gate ? 0 : frame, x, y, {.alpha = gate ? gate->alpha : 1});
    }
};
const KeepsHead are_seen[] = {KeepsHead{gems[0].stone}, KeepsHead{gems[1].stone}, KeepsHead{gems[2].stone},
                              KeepsHead{gems[3].stone}};
const Types types{row<GemGate>("obj_tavi_ruins_gemgate")};
const Types all_gems(gems, &GemRow::kind, row<Gem>({})), stones(gems, &GemRow::stone, row<Stone>({}));
}
