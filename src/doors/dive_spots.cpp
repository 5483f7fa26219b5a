#include <algorithm>
#include <array>

#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "doors/dive.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"

// Rings on the floor through which Viriv dives into a network. Most rings are closed until the heroine accepts
// somebody's offer of a dive; then all of them are open.
namespace {
constexpr std::array<Kind, 4> relays{"obj_divewarp_copernicus_1", "obj_divewarp_copernicus_2",
                                     "obj_divewarp_copernicus_3", "obj_divewarp_copernicus_4"};

constexpr struct {
    RoomName network;
    int flag;
    double value;  // with this value of the flag, the rings to this network are open
} calling[] = {{"rm_12_network_1", flags::storage_cleared, 0},
               {"rm_42_network_3", flags::sewer_dry, 0},
               {"rm_53_network_7", flags::dunmores_network, offer_steps::told}};

struct DiveSpot : Instance {
    int relay = 0;           // number of the relay in Copernicus, from 1; 0: this ring is no relay
    bool back_here = false;  // the heroine was on the ring when the room began, as after a dive, and has not left it
    double prompt = 0;       // height of the bar at the bottom of the screen that names the button; 1: full height

    void start() override {
        for (std::size_t i = 0; i < relays.size(); ++i)
            if (acts_as() == relays[i]) relay = static_cast<int>(i) + 1;
        back_here = overlap(*this, *heroine);
        depth = depths::on_floor;
        if (is("divewarp_storage") && !calls()) destroy(*this);
    }
    void step() override {
        const bool stood_on = overlap(*this, *heroine);
        back_here = back_here && stood_on;
        sprite = open() ? Sprite("prop_floor_dive_ring") : Sprite("prop_floor_dive_ring_asleep");
        prompt =
            stood_on && game.mode == Mode::free && open() && needs_press() ? step_to(prompt, foot_bar_high, 0.05) : 0;
    }
    void contact(Instance&) override {
        if (game.mode != Mode::free || !open() || (needs_press() && !input.pressed(Button::a))) return;
        if (relay) flag(flags::entry_point) = relay;
        dive(warp_of(*this));
    }
    bool open() const { return game.dive.granted || calls(); }
    bool needs_press() const { return is("divewarp_storage") || (back_here && !game.dive.granted); }
    bool calls() const {  // whether the ring is open although nobody has just offered Viriv a dive
        if (relay) return story::blackout.has(game.story) && flag(flags::first_relay + relay - 1) != 1;
        const RoomName network = warp_of(*this).room;
        return std::ranges::any_of(
            calling, [&](const auto& one) { return one.network == network && flag(one.flag) == one.value; });
    }
    void draw(Painter& paint) const override { paint.instance(*this, 11); }
    void draw_screen(Painter& paint) const override {
        constexpr int dive_in = 910060;
        if (prompt > 0) foot_prompt(paint, prompt, Button::a, dive_in, ink::teal);
    }
};
const Types at_relays(relays, row<DiveSpot>({}));
const Types others{row<DiveSpot>("obj_divewarp_halvek"), row<DiveSpot>("divewarp_storage")};
}
