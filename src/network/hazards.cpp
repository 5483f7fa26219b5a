#include <algorithm>

#include "core/audio.h"
#include "network/avatar.h"
#include "network/run.h"
#include "network/viruses.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Things in a network that hurt Viriv. Each disappears once it has hurt her. Those with the parent type `network_trap`
// are placed in the map, those with `network_attack` appear during a dive. A new one needs a struct, a row among the
// `types` below and a line with one of these parents in content/types.tsv.
namespace {
struct Hazard : Instance {
    Sprite bursts = "spr_network_effect_1";
    void start() override { depth = 100; }
    virtual bool harms() const { return true; }
    void contact(Instance&) override {
        if (harms() && hurt(*this, bursts)) vanish();
    }
    virtual void vanish() { destroy(*this); }
};

struct Pulsing : Hazard {  // shrinks and grows; harmless while it is small
    static constexpr double full = 0.8, step_size = 0.1;
    int rest = 45, rested = 0;
    bool grows = false;

    void start() override {
        Hazard::start();
        xscale = yscale = full;
        rest = rng.one_of({45, 54, 63, 81, 99});
    }
    void step() override {
        if (rested < rest) {
            ++rested;
            return;
        }
        if (same(xscale, grows ? full : 0)) {
            rested = 0;
            grows = !grows;
            if (!grows) return;
        }
        xscale = yscale = xscale + (grows ? step_size : -step_size);
    }
    bool harms() const override { return xscale > 0.15; }
};

struct Spikes : Hazard {
    Spikes() { bursts = "spr_network_effect2_1"; }
    bool harms() const override { return frame >= 6 && frame < 15; }
};

struct Turning : Hazard {
    Turning() { bursts = "spr_network_effect4_1"; }
    double speed = 1;
    void start() override {
        Hazard::start();
        speed = setting("rotation_speed", 1);
    }
    void step() override { angle += speed; }
};
struct SlowTurning : Turning {
    SlowTurning() { bursts = "spr_network_effect5_1"; }
    void start() override {
        Hazard::start();
        speed = rng.one_of({0.4, 0.6, 0.8, 1.0});
    }
};

struct EnemyShot : Hazard {
    EnemyShot() { bursts = "spr_network_effect3_1"; }
    void start() override { depth = 95; }
    void step() override {
        const Vec size = room_size();
        if (x < 0 || x > size.x || y < 0 || y > size.y) destroy(*this);
    }
};

struct Splash : Hazard {  // an attack of the boss: it appears on the ground at or beside Viriv
    Splash() { bursts = "spr_network_effect4_1"; }
    bool heard = false;
    void start() override { depth = 95; }
    bool harms() const override { return frame >= 6 && frame < 10; }
    void step() override {
        if (frame < 6 || heard) return;
        heard = true;
        sound_unless_playing("snd_splash");
    }
    void animation_end() override { destroy(*this); }
};

struct Spark : Hazard {  // comes out of a portal and drifts until it leaves the middle of the room
    Spark() { bursts = "spr_network_effect5_1"; }
    bool shrinks = false;
    void start() override {
        static constexpr Vec ways[] = {{0, -0.4}, {0.2, -0.2}, {0.4, 0},  {0.2, 0.2},
                                       {0, 0.4},  {-0.2, 0.2}, {-0.4, 0}, {-0.2, -0.2}};
        const Vec way = rng.one_of(ways);
        hspeed = way.x;
        vspeed = way.y;
        depth = 10;
    }
    void step() override {
        ++angle;
        if (!shrinks) {
            if (x >= 275 && x <= 1275 && y >= 385 && y <= 915) return;
            hspeed = vspeed = 0;
            shrinks = true;
        }
        if (same(xscale, 0)) return vanish();
        xscale = yscale = xscale - 0.05;
    }
    void vanish() override {
        --run->sparks;
        destroy(*this);
    }
};

struct Portal : Instance {
    static constexpr int most = 24;
    int interval = 90, frames = 0;
    void start() override {
        depth = 200;
        interval = rng.one_of({90, 120, 150, 180});
    }
    void step() override {
        if (++frames < interval) return;
        frames = 0;
        if (run->sparks >= most) return;
        create("obj_network5_enemy_projectile", x, y);
        ++run->sparks;
    }
    void draw(Painter& paint) const override {
        constexpr double warning = 60;
        paint.instance(*this);
        const double grown = 1 - (interval - frames) / warning;
        if (grown <= 0 || run->sparks >= most) return;
        paint.sprite("spr_network5_enemy_projectile", frames / 5, x, y,
                     {.xscale = grown, .yscale = grown, .alpha = std::min(1.0, 2 * grown), .add = true});
    }
};

template <class T>
constexpr TypeRow harmful(Kind kind) {
    return meets<T>(kind, avatar.kind);
}
const Types types{harmful<Pulsing>("obj_hazard"),
                  harmful<Spikes>("obj_hazard2"),
                  harmful<Turning>("obj_network4_hazard_1"),
                  harmful<SlowTurning>("obj_network5_hazard_1"),
                  harmful<EnemyShot>("obj_network_enemy_projectile"),
                  harmful<Splash>("obj_network4_boss_hazard"),
                  harmful<Spark>("obj_network5_enemy_projectile"),
                  row<Portal>("obj_hazard_portal")};
}

void clear_hazards() { destroy_all("network_hazard"); }
