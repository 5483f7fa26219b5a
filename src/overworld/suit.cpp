#include "overworld/suit.h"

#include <algorithm>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

namespace {
// The values of each row: flag, name (a text), colour.
constexpr SuitStyle styles[jet_suits] = {{0, 10201, 0x4036ce},   {217, 10202, 0xff991f}, {218, 10203, 0xffecd5},
                                         {219, 10204, 0xcccc00}, {220, 10205, 0xff66b2}, {221, 10206, 0x29f1c4},
                                         {222, 10207, 0x16c0ed}, {223, 10208, 0x3399ff}};
static_assert(all_differ(styles, &SuitStyle::flag, &SuitStyle::name));
}
std::span<const SuitStyle> suit_styles() { return styles; }
bool has_more_styles() {
    return std::ranges::any_of(styles, [](const SuitStyle& style) { return style.flag && flag(style.flag) == 1; });
}
void next_suit_style() {
    double& worn = flag(flags::suit_style);
    int next = std::max(0, static_cast<int>(worn)) + 1;
    while (next < jet_suits && flag(styles[next].flag) != 1) ++next;
    if (worn < jet_suits) worn = next < jet_suits ? next : 0;
    if (game.suit_on) heroine->sprite = facing(45 * seen(heroine->sprite).side);
}

void toggle_suit(int walk_layer) {
    if (!game.suit_owned) return;
    create("obj_particle_on_player", heroine->x, heroine->y, -500);
    game.suit_on = !game.suit_on;
    heroine->stop();
    heroine->sprite = facing(270);
    if (game.suit_on) {
        destroy_all("obj_shadow");
        sound("snd_activate_new");
    } else {
        sound("snd_laser_bounce");
        game.walk_layer = walk_layer;
        // In this frame they have already stepped, high above the roofs. She stays in front of her followers.
        const double lower = -heroine->y - heroine->depth;
        each({"obj_char_player", "obj_viriv_follow", "obj_dereze_follow"}, [=](Instance& it) { it.depth += lower; });
    }
    if (!game.dereze_here) return;  // with Dereze, the whole party takes off and lands together
    const Footprint pad = heroine->trail.back();
    const double way = direction({heroine->x - pad.x, heroine->y - pad.y});
    for (Footprint& print : heroine->trail)  // her followers show these pictures on their way from the pad to her
        print.sprite = print.x == pad.x && print.y == pad.y ? heroine->sprite : facing(way);
}

void land() {
    if (!game.suit_on) return;
    toggle_suit(game.walk_layer);
    later.find_ground();
    // Viriv, who has carried him, puts him down below her. If a wall is then between him and the heroine, he stands on
    // the way that she has flown.
    if (viriv_follower && dereze_follower) {
        constexpr double above_him = 30;
        const Floor ground;  // the walls themselves still let everybody pass, as in flight
        const auto wall = [&](Vec there) { return ground.marks(ground.place(there.x, there.y)) & Floor::wall; };
        const Vec her{heroine->x, heroine->y}, below{viriv_follower->x, viriv_follower->y};
        const auto reaches_her = [&](Vec there) { return !wall(there) && clear_between(there, her, wall); };
        Vec down = reaches_her(below) ? below : her;
        for (std::size_t i = 0; down != below && i < heroine->trail.size(); ++i) {
            const Vec flown{heroine->trail[i].x, heroine->trail[i].y};
            if (!reaches_her(flown)) break;
            down = flown;
        }
        dereze_follower->x = down.x;
        dereze_follower->y = down.y;
        viriv_follower->y -= above_him;
    }
    regroup();
}

namespace {
constexpr int party_talk_done = 475;  // flag
constexpr int on_the_mountain = 575;  // flag: the pad on Mount Piton is switched on, but no code ever sets it

struct PadRow {
    Kind kind;
    int opened_by;  // flag that opens the pad; 0: it opens when the heroine owns the suit
    Pages locked;
    bool always_looks = false;  // the pad updates its picture even while nobody stands on it
};
constexpr PadRow pads[] = {
    {"obj_Jetpad", 0, {}},
    {"obj_Jetpad_Copernicus", flags::relays_back, "2560 zorar_yell"},
    {"obj_Jetpad_piton", on_the_mountain,
     "5657 viriv_mad, 5658 zorar_curious, 5659 viriv_mad, 5660 viriv_wink, 5661-5662 zorar_cry", true},
};
static_assert(all_differ(pads, &PadRow::opened_by));
constexpr Pages first_flight_together =
    "8792 dereze_mug, 8793 zorar_curious, 8794 dereze_mug, 8795 viriv_hmph, 8796 viriv_mug, 8797-8798 dereze_shy, 8799 "
    "zorar_mug, 8800 zorar_heh, "
    "8801 viriv_happy, 8802 viriv_wink, 8803 dereze_shy, 8804 viriv_confident, 8805 dereze_shy, 8806 viriv_yell, 8807 "
    "viriv_goof, 8808 dereze_shy, "
    "8809 dereze_mug, 8810 viriv_heh";

// A pad on which the heroine puts the jet suit on or takes it off. With Dereze in the party, all gather on it first.
struct SuitPad : Instance {
    const PadRow* row = pads;
    double prompt = 0;  // height of the text bar at the bottom of the screen; 0: the heroine is not on the pad
    enum { idle, shrinking, growing } gathering = idle;

    bool open() const { return row->opened_by ? flag(row->opened_by) == 1 : game.suit_owned; }
    // At this point of the story the heroine must go to the rift before she may fly.
    bool rift_first() const { return !row->opened_by && game.story == story::rift_open; }
    bool stood_on() const { return prompt > 0; }

    void start() override {
        row = std::ranges::find(pads, acts_as(), &PadRow::kind);
        depth = 9999;
        rate = 0;
        frame = !open();
    }
    void step() override {
        prompt = overlap(*this, *heroine) ? step_to(prompt, foot_bar_high, 0.05) : 0;
        if (stood_on() || row->always_looks) frame = !open();
        if (gathering == idle) return;
        if (gathering == shrinking && !scaled(0)) return;
        if (gathering == shrinking) {
            // Moves the heroine's trail onto the pad, except for a few footprints that lead to her. So the followers
            // leave the pad without a jump.
            for (std::size_t i = 0; i < heroine->trail.size(); ++i) {
                const double far = std::min(double(i) / 12, 1.0);
                heroine->trail[i] = {glide(heroine->x, x, far), glide(heroine->y, y, far), heroine->sprite};
            }
            each({"obj_viriv_follow", "obj_dereze_follow"}, [this](Instance& it) {
                it.x = x;
                it.y = y;
            });
            back_on_trail();
            gathering = growing;
        }
        if (!scaled(1)) return;
        gathering = idle;
        game.mode = Mode::free;
        toggle();
    }
    // Changes the followers' width towards `to`. True: the width is reached, or there are no followers.
    static bool scaled(double to) {
        if (!viriv_follower || viriv_follower->xscale == to) return true;
        viriv_narrows(to);
        dereze_follower->xscale = viriv_follower->xscale;
        return false;
    }
    void toggle() { toggle_suit(static_cast<int>(setting("collision_zone", walk_layers::ground))); }

    void contact(Instance&) override {
        if (!input.pressed(Button::a) || game.mode != Mode::free || gathering != idle || requested_room()) return;
        const auto say = [](Pages pages) {
            heroine->stop();
            game.mode = Mode::frozen;
            talk(pages, true);
        };
        if (row->opened_by && flag(row->opened_by) == 0) return say(row->locked);
        if (rift_first()) return say("1365 zorar_mug");
        if (!row->opened_by && game.dereze_here && flag(party_talk_done) == 0) {
            flag(party_talk_done) = 1;
            face_each_other();
            return say(first_flight_together);
        }
        if (game.suit_owned) input.use_up(Button::a);  // else a person next to her would answer the same press
        sound("snd_alt_cursor");
        if (!game.dereze_here) return toggle();
        heroine->stop();
        game.mode = Mode::frozen;  // at once, because the player may press another button in the next frame
        gathering = shrinking;
    }

    void draw_screen(Painter& paint) const override {
        if (!stood_on() || talking()) return;
        constexpr std::uint32_t yellow = 0x00ffff, green = 0x00ff00, red = 0x0000ff;
        constexpr int trader_has_one = 120003, not_yet = 910061, take_off = 120001, put_on = 120002;
        const bool sold = !game.suit_owned && game.story > story::moleculoid_beaten;
        if (!game.suit_owned || !open()) return foot_bar(paint, prompt, sold ? trader_has_one : not_yet, red);
        foot_prompt(paint, prompt, Button::a, game.suit_on ? take_off : put_on, game.suit_on ? yellow : green);
    }
};

struct Burst : Instance {
    void start() override { pose("hits_2", 0, 1); }
    void step() override {
        x = heroine->x;
        y = heroine->y;
    }
    void animation_end() override { destroy(*this); }
};
const Types all_pads(pads, &PadRow::kind, row<SuitPad>({}));
const Types burst{row<Burst>("obj_particle_on_player")};
}
bool works_as_pad(const Instance& it) {
    const auto* pad = dynamic_cast<const SuitPad*>(&it);
    return pad && pad->open() && game.suit_owned && !pad->rift_first();
}
