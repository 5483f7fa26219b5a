#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/labels.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// Seven drones line up over the field, and three times all their beams meet in one enemy.
namespace {
struct PartyDrone : Instance {
    Handle target;
    int aims = 0;  // frames, since it has its place
    void start() override { depth = -999; }
    void step() override {
        if (aims > 0) ++aims;
        if (target) xscale = target->x < x ? 1 : -1;
        if (battle.state == State::act) return;
        y -= 4;
        if (y <= view.y - 20) destroy(*this);
    }
    void fire() {
        if (!target) return;
        aims = 1;
        const Vec from = muzzle(), way = aim();
        Instance& beam = *create("obj_laserbeam_drone", from.x, from.y, depth - 1);
        beam.angle = direction(way) + 90;  // its picture hangs down
        beam.yscale = length(way) / info(beam.sprite).height;
        beam.alpha = 0.8;
    }
    void draw(Painter& paint) const override {  // a thin line finds the enemy, and brightens until it fires
        Instance::draw(paint);
        constexpr int apart = 6;
        constexpr double finds = 12, ready = 60;
        if (aims == 0 || !target) return;
        const Vec from = muzzle(), way = aim();
        const double far = length(way) * std::min(1.0, aims / finds), light = 0.3 + 0.7 * std::min(1.0, aims / ready);
        for (double at = aims % apart; at < far; at += apart)
            paint.rectangle(from.x + way.x * at / length(way), from.y + way.y * at / length(way), 2, 2, ink::red,
                            light);
    }

  private:
    Vec muzzle() const { return {x - 7 * xscale, y + 4}; }
    Vec aim() const { return Vec{target->x, target->y - 16} - muzzle(); }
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
        one.as<PartyDrone>()->aims = 1;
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
double damage(const ComboInput& c, int) { return 70 + 2 * c.level + 50 * c.combo_ring; }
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
