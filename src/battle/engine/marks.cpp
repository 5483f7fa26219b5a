#include "battle/engine/frame.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

// Effects that are drawn on the fighters: the bubble of the barrier ring, which stops one attack, and flames and marks
// on enemies who burn, are stunned or drenched.

namespace {
template <Who who>
struct BarrierBubble : Instance {
    double size = 0.85;
    bool grows = false;

    void step() override {
        const BattleActor& body = battle.party[who].body();
        const Barrier state = battle.fight.of[who].barrier;
        if (battle.state == State::over || game.mode != Mode::battle) return destroy(*this);
        x = body.x;
        y = body.y - 13;
        depth = body.depth + (battle.enemy() >= 0 ? 48 : 1);
        if (state == Barrier::spent) {
            size -= 0.025;
            if (size <= 0) destroy(*this);
        } else {
            size = step_to(size, grows ? 0.85 : 0.75, 0.005);
            if (size == (grows ? 0.85 : 0.75)) grows = !grows;
            if (state == Barrier::holding) sprite = "spr_barrier_upgrade4";
        }
        xscale = yscale = std::max(0.0, size);
    }
    void draw(Painter& paint) const override {
        const Vec aside = battle.party[who].bearing().aside();
        if (battle.party[who].body().visible)
            paint.sprite(sprite, frame, x + aside.x, y + aside.y,
                         {.xscale = xscale, .yscale = yscale, .alpha = 0.6, .tint = tint});
    }
};

constexpr Kind flames[] = {"obj_burn_murk0", "obj_burn_murk1", "obj_burn_murk2"};
// Flames that appear over an enemy and play once. If the enemy falls meanwhile, they stay where they are.
struct Flames : Instance {
    int slot = 0;
    void step() override {
        if (const Instance* it = battle.foes[slot].it.get()) {
            x = it->x;
            y = it->y;
        }
    }
    void animation_end() override { destroy(*this); }
};

bool stunned(std::size_t slot) { return battle.round.foe[slot].stunned; }
bool burns(std::size_t slot) {  // still true in the last round in which the enemy loses HP to fire
    return battle.foes[slot].burning > 0 || battle.round.foe[slot].burned;
}
// Draws the marks over all enemies who burn, are stunned or drenched.
struct Marks : Instance {
    void draw(Painter& paint) const override {
        for (std::size_t slot = 0; slot < 3; ++slot) {
            const Foe& foe = battle.foes[slot];
            if (!foe.it) continue;
            const int all = stunned(slot) + (foe.drenched > 0) + burns(slot);
            const double y = foe.it->y + foe.bearing.aside().y;
            double at = foe.it->x + foe.bearing.aside().x - 6 * (all - 1);
            constexpr int star = 2, drop = 3;
            if (stunned(slot)) {
                paint.sprite("spr_stat", star, at, y);
                at += 12;
            }
            if (foe.drenched > 0) {
                paint.sprite("spr_stat", drop, at, y);
                at += 12;
            }
            if (burns(slot)) paint.sprite("spr_burn_murk0", frame, at, y - 32, {.xscale = 0.25, .yscale = 0.25});
        }
    }
};
const Types types{row<BarrierBubble<her>>("Barrier"),
                  row<BarrierBubble<him>>("Barrier_Dereze"),
                  row<Flames>(flames[0]),
                  row<Flames>(flames[1]),
                  row<Flames>(flames[2]),
                  row<Marks>("obj_stat")};
}

void flare(int slot) {
    const Instance& it = *battle.foes[slot].it;
    sound("snd_fire");
    create_as<Flames>(flames[slot], it.x, it.y, depths::effects).slot = slot;
}
void marks_frame() {
    bool marked = false;
    for (std::size_t slot = 0; slot < 3; ++slot)
        marked |= battle.foes[slot].up() && (stunned(slot) || battle.foes[slot].drenched > 0 || burns(slot));
    if (marked && !exists("obj_stat")) create("obj_stat", battle.fight.centre.x, battle.fight.centre.y, -7000);
    if (battle.state == State::over) return;
    static constexpr Kind bubbles[] = {"Barrier", "Barrier_Dereze"};
    // If Dereze takes part, each member has two bubbles, one on top of the other. They look brighter than a single one.
    const int layers = battle.party[him].actor ? 2 : 1;
    for (const Fighter& one : battle.party)
        if (flag(flags::barrier_worn) == 1 && one.actor && battle.fight.of[one.who].barrier != Barrier::spent &&
            count(bubbles[one.who]) < layers)
            create(bubbles[one.who], one.body().x, one.body().y - 13, one.body().depth + 1);
}
