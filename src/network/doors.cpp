#include <algorithm>

#include "core/audio.h"
#include "core/settings.h"
#include "network/avatar.h"
#include "network/run.h"
#include "network/shots.h"
#include "painting/paint.h"
#include "runtime/world.h"

// Doors and walls that block Viriv's way until something opens them. Each closes a corridor from wall to wall.
namespace {
struct Barred : Instance {
    void start() override {
        rate = 0;
        depth = 100;
    }
    void burst() {
        if (run->playing()) effect_before(*this, run->look.effect);  // not for those that were open before the dive
        destroy(*this);
    }
    // If the map places the door as a rectangle, the sprite is repeated to fill its width. If the rectangle is higher
    // than the sprite, strips of the sprite's upper edge fill the space above.
    void draw(Painter& paint) const override {
        if (zone_width == 0 || angle != 0) return Instance::draw(paint);
        constexpr double edge = 3, strip = 6;
        const SpriteInfo& look = info(sprite);
        const double pieces = std::max(1.0, std::round(zone_width / look.width)), wide = zone_width / pieces;
        const double left = x - zone_width / 2, foot = y + zone_height / 2;
        const double top = y - zone_height / 2 - look.height + look.box.bottom - look.box.top;
        const Look how{.xscale = wide / look.width, .alpha = alpha};
        for (int i = 0; i < pieces; ++i) {
            const auto band = [&](double from, double to, double down) {
                paint.part(sprite, frame, {0, from, double(look.width), to}, left + i * wide, down, how);
            };
            band(0, edge, top);
            for (double down = top + edge; down < foot - look.height; down += strip) band(edge, edge + strip, down);
            band(0, look.height, foot - look.height);
        }
    }
};

struct PowerDoor : Barred {  // opened by a shot with enough power
    void start() override {
        Barred::start();
        if (iberian()) sprite = "spr_network_door_es_bp";
    }
    void contact(Instance&) override {
        if (run->power < frame + 1) return sound_unless_playing("snd_error");
        sound("snd_network_jingle");
        burst();
    }
};

constexpr Kind relay_doors[] = {"obj_network2_door1", "obj_network2_door2", "obj_network2_door3", "obj_network2_door4"};
struct RelayDoor : Barred {
    int number = 0;
    void start() override {
        Barred::start();
        number = 1 + static_cast<int>(std::ranges::find(relay_doors, acts_as()) - relay_doors);
        depth = 96 + number;
    }
    void step() override {
        if (run->switched(number)) burst();
    }
};

constexpr Kind firewalls[] = {"obj_firewall1", "obj_firewall2", "obj_firewall3"};
struct Firewall : Barred {
    int cost = 0;
    void start() override {
        Barred::start();
        cost = 1 + static_cast<int>(std::ranges::find(firewalls, acts_as()) - firewalls);
    }
    void contact(Instance& shot) override {
        static_cast<Shot&>(shot).fades = true;
        open_for(*this, cost);
    }
    void animation_end() override { destroy(*this); }
};

struct VaultWall : Barred {  // disappears when the six guards of the vault have fallen
    void start() override {
        Barred::start();
        depth = 50;
    }
    void step() override {
        if (run->fallen >= 6) burst();
    }
};

// ---- arenas, which close behind Viriv until their enemy is defeated

struct Gate {
    Kind kind;
    std::size_t arena;
};
constexpr Gate gates[] = {
    {"obj_firewall_x1", 1}, {"obj_firewall_x2", 2}, {"obj_firewall_x3", 3}, {"obj_firewall_x4", 1}};
struct Barrier : Barred {
    std::size_t arena = 0;
    Handle wall;

    void start() override {
        Barred::start();
        visible = false;
        arena = std::ranges::find(gates, acts_as(), &Gate::kind)->arena;
    }
    void step() override {
        const Arena now = run->arenas[arena];
        if (now == Arena::closing && !wall) {
            visible = true;
            rate = 1;
            wall = create("obj_wall_base", x, y);
            wall->sprite = sprite;
            wall->angle = angle;
            wall->zone_width = zone_width;
            wall->zone_height = zone_height;
        }
        if (now == Arena::open && wall) rate = -1;
    }
    void animation_end() override {
        constexpr double up = 4;
        if (rate < 0) {
            visible = false;
            destroy(wall);
            frame = 0;
        } else {
            run->arenas[arena] = Arena::closed;
            frame = up;
        }
        rate = 0;
    }
};

struct Trap {
    Kind kind;
    double x, y;  // where the trap puts Viriv; 0: this coordinate stays as it is
    std::size_t arena;
    Kind boss = {};  // the boss who waits in the arena, with music of his own; none: no boss
};
constexpr Trap traps[] = {{"obj_network_interact_1", 468, 0, 1},
                          {"obj_network_interact_2", 605, 0, 2},
                          {"obj_network_interact_3", 0, 722, 2},
                          {"obj_network_interact_4", 950, 0, 3},
                          {"obj_network_interact_5", 0, 536, 1, "network4_boss"}};
struct ArenaTrigger : Instance {
    const Trap* trap = nullptr;
    void start() override {
        trap = std::ranges::find(traps, acts_as(), &Trap::kind);
        if (trap->boss) create(trap->boss, x + 56, y - 136);
        if (zone_width == 0) zone_width = zone_height = 64;  // the map gives no size: 64 px are as wide as the corridor
    }
    void step() override {
        if (run->arenas[trap->arena] != Arena::open) destroy(*this);
    }
    void contact(Instance& her) override {
        if (trap->x != 0) her.x = trap->x;
        if (trap->y != 0) her.y = trap->y;
        if (trap->boss) music("mus_network_battle");
        sound_unless_playing("snd_appear_another");
        const bool shuts =
            std::ranges::any_of(gates, [&](const Gate& one) { return one.arena == trap->arena && exists(one.kind); });
        run->arenas[trap->arena] = shuts ? Arena::closing : Arena::closed;
        destroy(*this);
    }
    void draw(Painter&) const override {}
};

constexpr Kind shot = "network_shot";
const Types shot_open{meets<PowerDoor>("obj_network_door", shot), row<VaultWall>("obj_firewall_5")};
const Types relays(relay_doors, row<RelayDoor>({})), paid(firewalls, meets<Firewall>({}, shot));
const Types barriers(gates, &Gate::kind, row<Barrier>({}));
const Types triggers(traps, &Trap::kind, meets<ArenaTrigger>({}, avatar.kind));
}

bool trap_waits(std::size_t arena) {
    return std::ranges::any_of(traps, [&](const Trap& one) { return one.arena == arena && exists(one.kind); });
}
