#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Three swords of light turn round the enemy, faster and faster.
namespace {
struct HoloSword : Instance {
    double turn = 4;
    bool shrinks = false;
    void step() override {
        angle += turn;
        if (!shrinks && battle.state == State::act) return;
        xscale = yscale = step_to(xscale, 0, 0.01);
        if (xscale == 0) destroy(*this);
    }
};
const Types types{row<HoloSword>("obj_holo_sword")};

Script<> holo_hurricane(Ally& a, ComboBlow& blow) {
    const Instance& at = a.target();
    for (int i = 0; i < 3; ++i) {
        HoloSword& sword = create_as<HoloSword>("obj_holo_sword", at.x, at.y - 15 * i, at.depth - over_him);
        sword.turn = 2 + 2 * i;
        sword.alpha = 0.4 + 0.2 * i;
        sword.xscale = sword.yscale = 0.5 - 0.1 * i;
    }
    effect("explosion_radial_long", at.x, at.y - 12, {.depth = at.depth - 777});
    sound("snd_clink");
    co_await raise_arm(a);
    Clock clock;
    for (const int time : {2, 30, 60, 90}) {
        co_await clock.at(time);
        blow.hit();
    }
    co_await clock.at(120);
    for (const Handle one : all("obj_holo_sword")) one.as<HoloSword>()->shrinks = true;
    co_await clock.at(210);
}
double damage(const ComboInput& c, int) { return 45 + c.level + 10 * c.combo_ring; }
const Combos rows{{.number = 5,
                   .name = 10376,
                   .uses = 116,
                   .recipes = {{hers::holo_shield, hers::holo_shield, hers::gunsaber},
                               {hers::holo_shield, hers::holo_shield, hers::echo_slash},
                               {hers::holo_shield, hers::holo_shield, hers::mirror_blade},
                               {hers::holo_shield, hers::holo_shield, hers::relic_sword}},
                   .third = 10038,  // the text "Any blade"
                   .words = {10037},
                   .hits = 4,
                   .damage = damage,
                   .look = {.sound = "snd_cut"},
                   .voice = "bva_holo_hurricane",
                   .play = holo_hurricane}};
}
