#include <algorithm>

#include "core/audio.h"
#include "core/flags.h"
#include "network/avatar.h"
#include "network/run.h"
#include "overworld/movement.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

// Things that move Viriv: teleport pads, conveyors and the exit of network 2; also that network's relay switches.
namespace {
constexpr Kind switches[] = {"obj_n2_switch1", "obj_n2_switch2", "obj_n2_switch3", "obj_n2_switch4"};

struct RelaySwitch : Instance {
    int number = 0;
    void start() override {
        depth = 100;
        rate = 0;
        number = 1 + static_cast<int>(std::ranges::find(switches, acts_as()) - switches);
    }
    void step() override { frame = run->switched(number); }
    void contact(Instance&) override {
        if (run->switched(number)) return;
        sound("snd_switch");
        sound("snd_network_jingle");
        if (flag(flags::relays_back) > 0)
            run->switches[number] = true;
        else
            flag(flags::first_relay + number - 1) = 1;
        frame = 1;
    }
};

struct WayOut : Instance {
    void start() override {
        depth = 100;
        rate = 0;
    }
    void step() override {
        if (flag(flags::relays_back) > 0) destroy(*this);
    }
    void contact(Instance&) override {
        if (!run->playing()) return;
        avatar->frame = Avatar::down;
        run->end(Outcome::left);
        effect_before(*this, "spr_network_effect2_1");
        flag(flags::warp_found) = 1;
        destroy(*this);
    }
};

struct TeleportPad : Instance {
    enum { idle, leaving, away, settling } phase = idle;
    int waited = 0;
    Handle light;

    void start() override { depth = 100; }
    void contact(Instance&) override {
        if (phase != idle || !run->playing()) return;
        if (words("target_x").empty() || words("target_y").empty())
            return complain_once(room().text() + ".tmx: " + kind().text() + " at " + decimal(x) + ", " + decimal(y) +
                                 " leads nowhere");
        run->grip = Grip::held;
        light = beam("obj_divebeam_warpout", look);
        phase = leaving;
    }
    void step() override {
        constexpr int pause = 60;
        if (phase == leaving && grown(light, 3)) {
            phase = away;
            waited = 0;
            light = {};
        } else if (phase == away && ++waited > pause) {
            avatar->x = setting("target_x");
            avatar->y = setting("target_y");
            if (!light)
                light = beam("obj_divebeam", look);
            else if (grown(light, 3)) {
                phase = settling;
                waited = 0;
            }
        } else if (phase == settling && ++waited == pause) {
            phase = idle;
            run->grip = Grip::free;
        }
    }
    static constexpr Sprite look = "spr_network_divebeam4";
};

struct Landing : Instance {  // marks a place where Viriv lands; faint, so that it does not look like a pad
    void start() override {
        rate = 0;
        frame = 1;
        alpha = 0.3;
    }
};

struct Conveyor : Instance {
    void start() override {
        depth = 50;
        rate = 0;
    }
    void step() override {
        if (flag(flags::relays_back) > 0) destroy(*this);
    }
    void contact(Instance& her) override {
        constexpr int speed = 3;
        static constexpr Vec ways[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
        const Vec way = ways[static_cast<int>(frame) % 4];
        if (hold_off(her, *this, way, speed)) return;
        for (int i = 0; i < speed && !blocked(her, her.x + way.x, her.y + way.y, "obj_wall_base"); ++i) {
            her.x += way.x;
            her.y += way.y;
        }
    }
};

const Types relays(switches, meets<RelaySwitch>({}, avatar.kind));
const Types pads{meets<WayOut>("obj_network_warp", avatar.kind), meets<TeleportPad>("obj_network_warp4", avatar.kind),
                 meets<Conveyor>("obj_movetile_network", avatar.kind), row<Landing>("prop_floor_target")};
}
