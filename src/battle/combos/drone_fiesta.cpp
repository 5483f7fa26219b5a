#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Seven drones line up over the field, and three times all their beams meet in one enemy.
namespace {
struct PartyDrone : Instance {
    Handle target;
    void start() override { depth = -999; }
    void step() override {
        if (target) xscale = target->x < x ? 1 : -1;
        if (battle.state == State::act) return;
        y -= 4;
        if (y <= view.y - 20) destroy(*this);
    }
    void fire() {
        if (!target) return;
        Instance& beam = *create("obj_laserbeam_drone", x - 7 * xscale, y + 4, depth - 1);
        const Vec way{target->x - beam.x, target->y - 16 - beam.y};
        beam.angle = direction(way) + 90;  // its picture hangs down
        beam.yscale = length(way) / info(beam.sprite).height;
        beam.alpha = 0.8;
    }
};
const Types types{row<PartyDrone>("obj_drone_fiesta")};

Script<> drone_fiesta(Ally& a, ComboBlow& blow) {
    const BattleActor& me = a.actor();
    sound("snd_clink");
    co_await raise_arm(a);
    constexpr int count = 7;
    const double over = a.target().y - 44;
    std::array<Handle, count> drones;
    for (int i = 0; i < count; ++i) {
        sound("snd_drone");
        const Handle one = create("obj_drone_fiesta", me.x + 38 * (i - 1), over - 60);
        one->pose("spr_drone_downleft");
        one.as<PartyDrone>()->target = a.target();
        drones[i] = one;
        co_await until(one, [&](Instance& it) { return (it.y += 2.5) >= over; });
    }
    for (int volley = 0; volley < 3; ++volley) {
        co_await frames(60);
        sound("snd_laserbeam2");
        for (const Handle one : drones) {
            PartyDrone& drone = *one.as<PartyDrone>();
            drone.target = a.target();
            drone.fire();
        }
        burst("explosion_15", a.target());
        blow.hit();
    }
    co_await until([] { return !exists("obj_laserbeam_drone"); });
    blow.deal();
    sound("snd_drone");
    co_await until([&] {
        for (const Handle one : drones) one->y -= 4;
        return drones[0]->y <= over - 60;
    });
    for (const Handle one : drones) destroy(one);
}
double damage(const ComboInput& c, int) { return 70 + 2 * c.level + 50 * c.worn; }
const Combos rows{{.number = combos::drone_fiesta,
                   .name = 10378,
                   .uses = 118,
                   .recipes = {{hers::laser_barrage, hers::laser_barrage, hers::laser_barrage}},
                   .words = {10041},
                   .hits = 3,
                   .damage = damage,
                   .voice = 42,
                   .play = drone_fiesta}};
}
