#include <array>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/dive.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// Where Viriv can dive into a network: most work only once somebody has offered her a dive.
namespace {
constexpr std::array<Kind, 4> relays{"obj_divewarp_copernicus_1", "obj_divewarp_copernicus_2",
                                     "obj_divewarp_copernicus_3", "obj_divewarp_copernicus_4"};

struct DiveSpot : Instance {
    int relay = 0;           // of Copernicus, from 1
    bool back_here = false;  // she has just come up: until she has stepped off, it waits for a press
    double prompt = 0;       // height of the bar below

    void start() override {
        for (std::size_t i = 0; i < relays.size(); ++i)
            if (kind() == relays[i]) relay = static_cast<int>(i) + 1;
        zone_width += 20;  // all of the ring that one sees
        zone_height += 18;
        back_here = overlap(*this, *heroine);
        pose("prop_floor_dive_ring");
        depth = 9800;
    }
    void step() override {
        const bool stood_on = overlap(*this, *heroine);
        back_here = back_here && stood_on;
        rate = open();
        const bool asks = stood_on && game.mode == Mode::free && (open() ? waits() : sleeps());
        prompt = asks ? step_to(prompt, foot_bar_high, 0.05) : 0;
    }
    void contact(Instance&) override {
        if (game.mode != Mode::free) return;
        if (!open()) return wonder();
        if (waits() && !input.pressed(Button::a)) return;
        if (relay) flag(flags::entry_point) = relay;
        dive(warp_of(*this));
    }
    void wonder() const {
        if (!sleeps() || !viriv_follower || talking() || !input.pressed(Button::a)) return;
        heroine->stop();
        game.mode = Mode::frozen;
        talk("954025 viriv_mug", true);
    }
    bool waits() const { return back_here || is("divewarp_storage"); }          // for a press of A
    bool outbreak() const { return relay && story::blackout.has(game.story); }  // nobody is left to offer anything
    bool sleeps() const { return !open() && !back_here && !outbreak(); }        // not one that she has just mended
    bool open() const {
        if (is("divewarp_storage")) return true;
        if (outbreak()) return flag(flags::first_relay + relay - 1) != 1;
        return game.dive.granted ||
               (room() == "rm_38_sewer" && flag(flags::sewer_dry) == 0);  // that one waits for nobody
    }
    void draw(Painter& paint) const override {  // nearly dark while nobody can dive here
        paint.sprite(sprite, frame, x, y + 11, {.alpha = open() ? 1 : 0.3});
    }
    void draw_screen(Painter& paint) const override {
        if (prompt <= 0) return;
        constexpr int dive_in = 910060, asleep = 910067;
        foot_prompt(paint, prompt, Button::a, open() ? dive_in : asleep, open() ? ink::teal : ink::steel);
    }
};
const Types types = [] {
    for (const Kind relay : relays) Types{row<DiveSpot>(relay)};
    return Types{row<DiveSpot>("obj_divewarp_halvek"), row<DiveSpot>("divewarp_storage")};
}();
}
