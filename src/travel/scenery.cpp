#include "core/depths.h"
#include "core/step_order.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "travel/asteroids.h"
#include "travel/world_map.h"

const The<Asteroids> asteroids = "obj_asteroid_generator_world_map";

void Asteroids::step() {
    const bool moon = is("obj_asteroid_generator_world_map");
    if (!moon && heroine->y > 550) {  // the heroine is so far down in the room that the asteroids are out of view
        destroy_all("obj_asteroid");
        count = 0;
        return;
    }
    complete = count == 35;
    if (complete) return;
    ++count;
    create(moon ? Kind("obj_asteroid_world_map") : Kind("obj_asteroid"), 0, 0);
}

namespace {
struct Asteroid : Instance {
    double speed = 0;
    bool moon = false;

    void start() override {
        moon = is("obj_asteroid_world_map");
        rate = 0;
        depth = moon ? -3000 : 10999;  // on the world map in front of the sky; in other rooms behind the floor
        const double least = moon ? 0.5 : 0.25, most = moon ? 1 : 0.5;
        const bool north = !moon || rng.whole(1, 2) == 1;
        x = rng.real(0, moon ? 1280 : 1400);
        y = !moon ? rng.real(270, 300) : north ? rng.real(0, 240) : rng.real(1040, 1280);
        xscale = rng.real(least, most);
        yscale = rng.real(least, most);
        frame = rng.whole(0, 6);
        speed = moon ? rng.real(0.25, 1) : rng.real(0.1, 0.25);
    }
    void step() override {
        x += speed;
        angle += 0.1;
        if (x > (moon ? room_size().x + 400 : 1460)) x = moon ? -400 : -100;
    }
};

struct Scenery {
    Kind kind;
    double spin;
    double depth;  // 0: the depth is -y, so that what stands further down is in front
};
constexpr Scenery scenery[] = {{"obj_block", 1, 0},
                               {"obj_mountain_1", 0, 0},
                               {"obj_3d_vss", 1, -4000},
                               {"obj_3d_lz_green", 0.5, -4000},
                               {"obj_3d_phantom_matter_1", 0, depths::over_everybody}};
struct Stack : Instance {
    double spin = 0;

    void start() override {
        rate = 0;
        for (const Scenery& one : scenery)
            if (acts_as() == one.kind) {
                spin = one.spin;
                depth = one.depth == 0 ? -y : one.depth;
            }
        if (is("obj_3d_phantom_matter_1")) spin = rng.one_of({0.15, 0.2, 0.25});
    }
    void step() override { angle += spin; }
    void draw(Painter& paint) const override { draw_stack(paint, *this, {xscale, yscale, angle}); }
};

const Types types{row<Asteroids>("obj_asteroid_generator_world_map", step_order::asteroids),
                  row<Asteroids>("obj_asteroid_generator"), row<Asteroid>("obj_asteroid_world_map"),
                  row<Asteroid>("obj_asteroid")};
const Types stacks(scenery, &Scenery::kind, row<Stack>({}));
}
