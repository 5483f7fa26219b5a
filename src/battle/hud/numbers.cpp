#include "battle/hud/screens.h"

#include <algorithm>
#include <string>

#include "battle/engine/ally.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The panel with the total damage of a hit, and the sparks on the target.

void draw_total(Painter& paint) {
    const Total& total = battle.fight.total;
    if (!total.shown()) return;
    const auto write = [&](const std::string& words, double x, double y, Letters letters = Letters::battle,
                           Side across = Side::left) {
        paint.text(words, x, y, {.font = &font(letters), .across = across});
    };
    const int opened = std::clamp(total.before + total.frames, 1, 9);
    paint.sprite("spr_damage_bg", 0, 320, 44, {.yscale = 0.1 * opened, .alpha = 0.9});
    write("TOTAL", 245, 29);
    const double amount = whole(total.amount);
    if (amount < 100000) {
        const double minus = amount < 100 ? 275 : amount < 1000 ? 260 : amount < 10000 ? 245 : 230;
        write("-", minus, 45);
        write(digits(amount), minus + 15, 45);
    }
    if (battle.round.splash <= 0) return;
    draw_lettered(paint, {"spr_crossfire", "spr_crossfire_2"}, 0, 318, 64);
    write(digits(whole(amount * battle.round.splash)), 296, 64, Letters::battle_yellow, Side::right);
}

namespace {
// Sparks on a fighter or vehicle that was hit. They move along with it.
struct Sparks : Instance {
    virtual const Instance* whom() const = 0;
    double up = 0;
    void step() override {
        if (const Instance* it = whom()) {
            x = it->x;
            y = it->y - up;
        }
    }
    void animation_end() override { destroy(*this); }
};
struct OnMember : Sparks {
    OnMember() { up = 12; }
    const Instance* whom() const override { return battle.victim().actor.get(); }
};
struct OnEnemy : Sparks {
    OnEnemy() { up = 12; }
    const Instance* whom() const override {
        return battle.enemy() < 0 ? nullptr : battle.foes[battle.enemy()].it.get();
    }
};
template <const Kind& vehicle>
struct OnVehicle : Sparks {
    const Instance* whom() const override { return first(vehicle); }
};
constexpr Kind pod = "obj_minipod", float_ring = "obj_floatie";

const Types types{row<OnMember>("clash_damage_a0"), row<OnEnemy>("clash_damage_boss"),
                  row<OnVehicle<pod>>("clash_damage_skybattle"),
                  row<OnVehicle<float_ring>>("clash_damage_wavy_waters")};
}
