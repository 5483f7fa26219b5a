#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/effects.h"
#include "runtime/world.h"

// Two drones fire at the enemy. Each arrow that the player presses in the right order adds 10 to the power.

namespace {
struct Drone : Instance {  // flies off upwards by itself if the battle is won before the skill has ended
    void step() override {
        if (battle.state == State::act) return;
        y -= 4;
        if (y <= view.y - 20) destroy(*this);
    }
};
const Types types{row<Drone>("obj_drone"), row<Once>("obj_laserbeam_drone")};

void fire(const Instance& drone) {
    Instance& beam = *create("obj_laserbeam_drone", drone.x + 16, drone.y, drone.depth - 1);
    beam.yscale = 0.2;
    beam.alpha = 0.95;
}
Script<> laser_barrage(Ally& a) {
    BattleActor& me = a.actor();
    const double in_front = a.target().depth - far_over_him;
    const auto call = [&](double aside) {
        sound("snd_drone");
        return create("obj_drone", me.x + aside, me.y - 100, in_front);
    };
    const Handle one = call(32);
    co_await until(one, [&](Instance& it) { return (it.y += 2.5) >= me.y - 16; });
    const Handle two = call(20);
    co_await until(two, [&](Instance& it) { return (it.y += 2.5) >= me.y; });
    a.power += 10 * co_await ask(ArrowRow{});
    voice("bva_laser_barrage");
    sound("snd_drone_alert");
    co_await next;
    sound("snd_laserbeam");
    fire(*one);
    fire(*two);
    Clock clock;
    co_await clock.at(15);
    shake();
    burst("explosion_15", a.target());
    a.hit(a.power);
    co_await clock.at(120);
    sound("snd_drone");
    co_await clock.at(130);
    co_await until(one, [&](Instance& it) {
        two->y -= 4;
        return (it.y -= 4) <= me.y - 100;
    });
    destroy(one);
    destroy(two);
}
const Skills rows{{.who = her,
                   .number = hers::laser_barrage,
                   .aim = Aim::staged,
                   .stage = {"spr_zorar_stance"},
                   .play = laser_barrage}};
}
