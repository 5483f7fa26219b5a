#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"
#include "runtime/world.h"

// The player presses A as often as possible to fire blasts, one every 15 frames at most. The enemy loses the sum of
// their damage at the end.

namespace {
struct Ki : Instance {
    void step() override {
        if (battle.state != State::act_2) destroy(*this);
    }
};
const Types types{row<Ki>("obj_ki_active_skill")};

void land(Ally& a, Blow& blow, const Instance& ki) {
    const double aside = 4 * rng.whole(0, 5), down = 4 * rng.whole(-3, 3);
    effect("explosion_15", ki.x + aside, ki.y + down, {.depth = ki.depth + 1});
    shake();
    a.add(blow, a.power);
}
Script<> ki_barrage(Ally& a) {
    BattleActor& me = a.actor();
    constexpr int pause = 15;
    Clock clock{1};
    co_await clock.at(3);
    const Handle charge = effect("spr_charging", me.x + 16, me.y - 14, {.depth = me.depth - far_over_him});
    co_await until([&] {
        charge->xscale = charge->yscale = step_to(charge->xscale, 0, 1 / 90.);
        if (++clock.now == 10) {
            voice("nva_ki_barrage");
            sound("snd_charging2");
        }
        return clock.now >= 106;
    });
    sound("snd_clink");
    me.pose("spr_dereze_side_pose", 0, 1);
    Blow blow;
    int since = 0;
    const auto fly = [&] {
        for (const Handle one : all("obj_ki_active_skill")) {
            one->x += 4;
            if (one->x < a.target().x) continue;
            land(a, blow, *one);
            destroy(one);
        }
    };
    co_await ask(Flurry(Button::a, 1, false), [&](const Flurry& now) {
        fly();
        if (++since < pause || !now.hit) return;
        since = 0;
        const double height = rng.one_of({-4, 0, 4});
        create("obj_ki_active_skill", me.x + 9, me.y - 14 + height, me.depth - far_over_him);
    });
    co_await at_once([&] {
        fly();
        return !exists("obj_ki_active_skill");
    });
    a.take(blow);
}
const Skills rows{{.who = him,
                   .number = his::ki_barrage,
                   .aim = Aim::staged,
                   .stage = {.pose = "spr_dereze_side_pose", .still = true},
                   .play = ki_barrage,
                   .bonus = Bonus::never}};
}
