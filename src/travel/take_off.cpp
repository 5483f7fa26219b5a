#include <algorithm>
#include <cmath>
#include <utility>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "overworld/heroine.h"
#include "painting/glow.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "travel/world_map.h"

RoomName just_landed_in;

// The places in towns from which the pod takes off to the map of the moon.
namespace {
// No pod is parked in the towns before the heroine may fly, nor between the escape from the wasteland and the repair in
// Silica.
bool pod_waits() {
    return game.story >= story::may_fly && (game.story < story::fled || game.story >= story::pod_repaired);
}

struct ParkedPod : Instance {
    static constexpr double sill = 6;  // px from its foot up to where one steps in
    int burns = 0;                     // frames since its engine started; 0: it stands with its hatch open

    void start() override {
        if (!pod_waits()) destroy(*this);
    }
    void step() override {
        if (std::exchange(just_landed_in, {}) == room() && has_hatch()) {
            blow_dust();
            heroine->comes_from({x, y - sill});
        }
        if (burns > 0) ++burns;
    }
    bool has_hatch() const { return !info(sprite).own; }  // nobody knows where one enters an owner's pod
    void lift_off() {
        burns = 1;
        blow_dust();
        sound("snd_flyby");
    }
    void draw(Painter& paint) const override {
        if (burns == 0) return Instance::draw(paint);
        const double up = y - height();
        paint.sprite("spr_pod_jet", jet(), x, up - 3, flame());
        paint.sprite("prop_pod_shut", 0, x, up);
    }
    void shine(GlowMap& glow) const override {
        if (burns > 0) glow.add("spr_pod_jet", jet(), x, y - height() - 3, flame());
    }

  private:
    void blow_dust() { effect("spr_pod_dust", x, y + 2, {.depth = depth - 1}); }
    double jet() const { return burns / 3 % 4; }
    Look flame() const { return {.yscale = std::min(1.0, 0.3 + height() / 36)}; }  // the ground is in its way at first
    double height() const {
        constexpr int trembles = 12;
        return burns < trembles ? burns / 2 % 2 : 0.09 * (burns - trembles) * (burns - trembles);
    }
};
constexpr The<ParkedPod> pod_here = "prop_pod";

// One step of a member of the party into the pod; true: nobody sees him or her any more.
bool goes_aboard(Instance& who) {
    constexpr double doorway = 7, beside = 12;
    const double inside = pod_here->y - ParkedPod::sill, front = inside + doorway;
    if (std::fabs(who.x - pod_here->x) > beside || (who.alpha == 1 && who.y < front)) {  // first round to its front
        who.y = step_to(who.y, std::max(who.y, front), 1);
        who.x < pod_here->x ? walk_right(who, pod_here->x, 2) : walk_left(who, pod_here->x, 2);
        return false;
    }
    who.x = step_to(who.x, pod_here->x, 1);
    const bool there = walk_up(who, inside, 2);
    who.alpha = std::clamp((who.y - inside) / doorway, 0.0, 1.0);
    return there;
}
struct FallenPod : Instance {  // the wreck of the pod, which a parked pod replaces as soon as it is repaired
    void step() override {
        if (!pod_waits()) return;
        if (!exists("prop_pod")) create_on("Objects", "prop_pod", x, y);
        destroy(*this);
    }
};
struct WayUp : Entrance {
    void step() override {
        Entrance::step();
        visible = pod_waits();
    }
};

// clang-format off
constexpr Row no_pod[] = {passing(6, [] { talk("900102"); }), back_off(11)};
// clang-format on
Script<> take_off(Scene& s) {
    const int answer = co_await s.say(6, "900103, 100001 | 100002", 4);
    if (answer == 1 && pod_here && pod_here->has_hatch() && !game.suit_on) {
        pod_here->depth = -pod_here->y + 24;  // behind those who stand in its hatch
        heroine->posing = true;
        // Whoever is that far away is out of view.
        co_await hold([frames = 90]() mutable { return party(goes_aboard) || --frames == 0; });
        heroine->posing = false;
        hide(us);
        each(us, [](Instance& it) { it.alpha = 1; });
        pod_here->lift_off();
        co_await hold([] { return pod_here->burns > 24; });
    }
    if (answer == 1)
        co_await hold([&] {
            if (!covered(s, 1)) return false;
            turn(us, Facing::down);  // as they step out again
            if (game.story == story::heading_home) game.story = story::home_again;
            if (game.story == story::pod_repaired)  // an enemy ship waits for the party in the sky
                warp({.room = "rm_45_sky_battle", .x = 160, .y = 90, .hidden = true});
            else
                warp({.room = "rm_world_map",
                      .x = s.owner->setting("world_x", site_place(room()).x),
                      .y = s.owner->setting("world_y", site_place(room()).y),
                      .room_music = true,
                      .hidden = true});
            return false;
        });
    co_await backs_off(s);
}
constexpr GateRow exits[] = {{.kind = "world_map_exit",
                              .scene = no_pod,
                              .shut = [](const Instance&) { return !pod_waits(); },
                              .pass = [](Instance& way) { static_cast<Gate&>(way).begin(take_off); },
                              .type = row<WayUp>({})}};
const Gates here(exits);
const Types types{row<ParkedPod>("prop_pod"), row<FallenPod>("obj_minipod_cutscene_2")};
}
