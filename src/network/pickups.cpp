#include <algorithm>

#include "core/audio.h"
#include "core/settings.h"
#include "network/avatar.h"
#include "network/run.h"
#include "network/shots.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Things that Viriv can pick up in the networks: power for her shots, lives and ammunition. The next dive has them all
// again.
namespace {
struct Floats : Instance {
    int frames = 0;
    void start() override { depth = 100; }
    void step() override { ++frames; }
    void draw(Painter& paint) const override { paint.instance(*this, bob(frames) * 0.05); }
};

struct Pickup {
    Kind kind;
    int NetworkRun::*adds;
    Sprite with_accents = {};  // the picture for Spanish and Portuguese, if it shows words
};
constexpr auto power = &NetworkRun::power, lives = &NetworkRun::lives, ammunition = &NetworkRun::ammunition;
constexpr Pickup pickups[] = {{"obj_busterup", power, "spr_network_busterup_es"},
                              {"obj_busterup2", power, "spr_network_buster_pts2_es"},
                              {"obj_busterup3", power, "spr_network_buster_pts3_es"},
                              {"obj_busterup4", power, "spr_network_buster_pts4_es"},
                              {"obj_busterup5", power, "spr_network_buster_pts5_es"},
                              {"obj_busterup6", power, "spr_network_buster_pts6_es"},
                              {"obj_busterup7", power, "spr_network_buster_pts7_es"},
                              {"obj_extralife", lives},
                              {"obj_extralife2", lives},
                              {"obj_extralife3", lives},
                              {"obj_extralife4", lives},
                              {"obj_extralife5", lives},
                              {"obj_extralife6", lives},
                              {"obj_ammo", ammunition}};
struct Lying : Floats {
    const Pickup* rules = nullptr;

    void start() override {
        Floats::start();
        rules = std::ranges::find(pickups, acts_as(), &Pickup::kind);
        if (iberian() && rules->with_accents) sprite = rules->with_accents;
        if (rules->adds == ammunition) rate = 0;
    }
    void contact(Instance&) override {
        sound("snd_network_busterup");
        effect_before(*this, run->look.effect);
        (*run).*rules->adds += rules->adds == ammunition ? 3 + static_cast<int>(frame) : 1;
        destroy(*this);
    }
};

struct AmmunitionBox : Instance {  // a shot opens the box and uses 2 ammunition
    void start() override {
        depth = 100;
        rate = 0;
    }
    void contact(Instance&) override { open_for(*this, 2); }
    void animation_end() override {
        create("obj_ammo", x, y - 6)->frame = rng.one_of({0, 0, 0, 0, 0, 1, 1, 1, 2, 2});
        destroy(*this);
    }
};

struct ItemBox : Floats {  // four shots break the box
    int hits = 4;
    double spark_x = 0, spark_y = 0;
    void start() override {
        Floats::start();
        rate = 0;
        spark_x = x + rng.whole(-3, 3);
        spark_y = y + rng.whole(-3, 3);
    }
    void contact(Instance& shot) override {
        static_cast<Shot&>(shot).spend();
        sound("snd_hit");
        effect_before(*this, "spr_network_effect6_3", spark_x, spark_y);
        if (--hits > 0) return;
        effect_before(*this, run->look.effect, spark_x, spark_y);
        constexpr int power_up = 2;  // 1: a life
        create(setting("item_type", 1) == power_up ? Kind("obj_busterup6") : Kind("obj_extralife6"), x, y);
        destroy(*this);
    }
};

const Types lying(pickups, &Pickup::kind, meets<Lying>({}, avatar.kind));
const Types boxes{meets<AmmunitionBox>("obj_ammo2", "network_shot"), meets<ItemBox>("obj_item_box", "network_shot")};
}
