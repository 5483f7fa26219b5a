#include "core/audio.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/walls.h"
#include "overworld/warp.h"
#include "runtime/world.h"

// Things on the forsaken trail: portals, and bridges over and under which the heroine can walk.
namespace {
struct Portal : Instance {  // works only on foot, and if its touch_type is 1 only from a bridge
    void start() override { give_width(*this); }
    void contact(Instance&) override {
        if (game.suit_on || (setting("touch_type") == 1 && !on_bridges())) return;
        if (game.mode != Mode::free && !exists("obj_fade")) return;
        sound_unless_playing("snd_portal");
        enum { down, up };  // values of the map's property warp_type; any other keeps the heroine on her level
        const int leads = static_cast<int>(setting("warp_type"));
        const Warp way = warp_of(*this);
        teleport({.x = way.x,
                  .y = way.y,
                  .walk_layer = way.walk_layer,
                  .there = leads == down ? [] { walk_on_bridges(false); }
                           : leads == up ? [] { walk_on_bridges(true); }
                                         : static_cast<void (*)()>(nullptr)});
    }
    void draw(Painter&) const override {}
};

struct Ramp : Instance {
    void start() override {
        give_width(*this);
        if (game.suit_on && on_bridges()) walk_on_bridges(false);
    }
    void contact(Instance&) override {
        if (!game.suit_on) walk_on_bridges(is("obj_magnesia_bridge_on"));
    }
    void draw(Painter&) const override {}
};

// Bridges, some painted as one picture, some made of map tiles. They are drawn in front of a heroine who walks below.
struct Bridges : Instance {
    void step() override {
        const bool below = !game.suit_on && !on_bridges(), first = is("obj_forsaken_trail_1_overlay_1");
        if (is("obj_forsaken_trail_3_overlay_3")) visible = below;
        depth = below ? (first ? -2000 : -1000) : first ? 3 : 10;  // in front of all people, or behind them
        layer_depth("Bridge", below ? -1999 : 3);
        layer_depth("Bridge_Edges", below ? -1999.5 : 2.5);
    }
};
struct Fence : Instance {
    void step() override {
        if (is("obj_forsaken_trail_2_fence_1")) {
            visible = !game.suit_on && !on_bridges();
            depth = -y;
        } else {
            visible = visible && !game.suit_on;
            depth = -2000;
        }
    }
};
struct Seal : Instance {  // two pictures of one seal: object_2 shows it closed, object_1 open
    void start() override {
        const bool open = flag(flags::trail) >= trail_steps::dereze_gone;
        if (is("obj_forsaken_trail_2_object_1")) {
            depth = 555;
            visible = open;
        } else {
            depth = depths::over_everybody;
            visible = visible && !open;
        }
    }
};

const Types types{row<Portal>("obj_forsaken_trail_warp"),         row<Ramp>("obj_magnesia_bridge_on"),
                  row<Ramp>("obj_magnesia_bridge_off"),           row<Bridges>("obj_forsaken_trail_1_overlay_1"),
                  row<Bridges>("obj_forsaken_trail_2_overlay_2"), row<Bridges>("obj_forsaken_trail_3_overlay_3"),
                  row<Fence>("obj_forsaken_trail_2_fence_1"),     row<Fence>("obj_forsaken_trail_2_fence_8"),
                  row<Seal>("obj_forsaken_trail_2_object_1"),     row<Seal>("obj_forsaken_trail_2_object_2")};
}
