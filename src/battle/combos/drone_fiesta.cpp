#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Seven drones line up above the heroine and fire three times. Each drone turns round before every shot, so it fires by
// turns down to the right and up to the left.
namespace {
struct PartyDrone : Instance {
    bool up_left = false;
    void start() override { depth = depths::over_fighters; }
    void step() override {
        sprite = up_left ? Sprite("spr_drone_upleft") : Sprite("spr_drone_downleft");
        xscale = up_left ? 1 : -1;
        if (battle.state == State::act) return;
        y -= 4;
        if (y <= view.y - 20) destroy(*this);
    }
    void fire() {
        up_left = !up_left;
        const int side = up_left ? -1 : 1;
        Instance& beam = *create("obj_laserbeam_drone", x + 7 * side, y + 4 * side, depth - 1);
        beam.angle = up_left ? 150 : -30;
        beam.yscale = 0.4;
        beam.alpha = 0.5;
        beam.rate = 1.25;
    }
};
const Types types{row<PartyDrone>("obj_drone_fiesta")};

Script<> drone_fiesta(Ally& a, ComboBlow& blow) {
    const BattleActor& me = a.actor();
    sound("snd_clink");
    co_await raise_arm(a);
    constexpr int count = 7;
    const double place = me.y - 45, above = me.y - 100;
    std::array<Handle, count> drones;
    for (int i = 0; i < count; ++i) {
        sound("snd_drone");
        const Handle one = drones[i] = create("obj_drone_fiesta", me.x + 38 * (i - 1), above);
        one.as<PartyDrone>()->up_left = i % 2;
        one->step();  // so that the drone looks the right way when it is first drawn
        co_await until(one, [&](Instance& it) { return (it.y += 2.5) >= place; });
    }
    for (int volley = 0; volley < 3; ++volley) {
        co_await frames(60);
        sound("snd_laserbeam2");
        for (const Handle one : drones) one.as<PartyDrone>()->fire();
        blow.hit();
    }
    co_await frames(20);
    co_await until([] { return !exists("obj_laserbeam_drone"); });
    blow.deal();
    sound("snd_drone");
    co_await until([&] {
        for (const Handle one : drones) one->y -= 4;
        return drones[0]->y <= above;
    });
    for (const Handle one : drones) destroy(one);
}
double damage(const ComboInput& c, int) { return 70 + 2 * c.level + 50 * c.combo_ring; }
const Combos rows{{.number = combos::drone_fiesta,
                   .name = 10378,
                   .uses = 118,
                   .recipes = {{hers::laser_barrage, hers::laser_barrage, hers::laser_barrage}},
                   .words = {10041},
                   .hits = 3,
                   .damage = damage,
                   .voice = "bva_drone_fiesta",
                   .play = drone_fiesta}};
}
