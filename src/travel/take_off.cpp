#include "core/chapters.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "runtime/world.h"
#include "travel/world_map.h"

// The places in towns from which the pod takes off to the map of the moon.
namespace {
// No pod is parked in the towns before the heroine may fly, nor between the escape from the wasteland and the repair in
// Silica.
bool pod_waits() {
    return game.story >= story::may_fly && (game.story < story::fled || game.story >= story::pod_repaired);
}

struct ParkedPod : Instance {
    void start() override {
        if (!pod_waits()) destroy(*this);
    }
};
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
    if (answer == 1)
        co_await hold([&] {
            if (!covered(s, 1)) return false;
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
