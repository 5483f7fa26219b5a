#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "painting/paint.h"
#include "scenes/actors.h"
#include "scenes/answers.h"
#include "scenes/moves.h"
#include "scenes/placed.h"
#include "story/afterwards.h"
#include "story/together.h"

// On the forsaken trail Dereze offers the heroine a fight in which he is the Murk Slayer again. This file also has the
// ring of light that turns on the ground of the lost town, and the sign there.
namespace {
constexpr int offered_once = 676;  // flag: Dereze has made his offer before
constexpr The<> slayer = "obj_magnesia_1";

void put_on_the_mask(Scene& s) {
    look_up_from(634, 348);
    game.dereze_here = false;
    destroy_all("obj_dereze_follow");
    slayer->pose("spr_murkslayer_down", 0, 1);
    slayer->visible = true;
    camera->follow(slayer.kind);
    destroy(s.owner);
    s.end({.flag = trail, .value = trail_steps::rematch, .frozen = true});
}
Script<> offer(Scene& s) {
    co_await beat();
    const bool again = flag(offered_once) == 1;
    talk(again ? Pages("11050 spr_dot, 100001 | 100002")
               : Pages("11030 dereze_mug, 11031 zorar_mug, 11032 dereze_mug, 11033 zorar_curious, 11034 dereze_mug, "
                       "11035 dereze_shy, 11036-11038 dereze_mug, 11039 dereze_happy, 11040 dereze_shy, "
                       "11041 zorar_heh, 11042 dereze_shy, 11047, 11043-11045 zorar_heh, 11046 dereze_happy, 11048, "
                       "11049 zorar_happy, 11050 spr_dot, 100001 | 100002"));
    if (!again) face_each_other();
    const int answer = co_await heard(10);
    flag(offered_once) = 1;
    if (answer != 1) co_return;
    co_await fade(1, 0.05);
    put_on_the_mask(s);
}

struct Offer : Answerer {
    void start() override { depth = -y; }
    void answer() override { play(offer); }
    void draw(Painter& paint) const override {
        if (scene.running()) return;  // she stands under the arrow
        paint.sprite("spr_npc_shadow", 0, x - 1, y);
        paint.sprite("spr_notif5_strip4", frames_run() / 8 % 4, x, y);
    }
};
struct Ring : Instance {
    bool rises = false;
    void step() override {
        angle += 0.02;
        alpha = step_to(alpha, rises ? 1 : 0.5, 0.005);
        if (alpha == (rises ? 1 : 0.5)) rises = !rises;
    }
};
struct Indicator : Instance {
    void start() override { depth = depths::lying; }
    void step() override {
        constexpr int mourning_over = 282;  // flag: 1 removes the sign, but no code ever sets it
        if (flag(mourning_over) == 1) destroy(*this);
    }
    void draw(Painter& paint) const override {  // hidden during scenes, in which somebody may stand at this place
        if (game.mode == Mode::free) Instance::draw(paint);
    }
};
// Dereze as the Murk Slayer. He stands on the trail for the last fight there, and after it, so that the heroine can ask
// him for another one.
struct Slayer : Actor {
    void start() override {
        Actor::start();
        if (flag(trail) >= trail_steps::last_won) create("obj_npc_interact_boundary", x, y);
    }
};
void or_himself_at_last(Instance& dereze) {
    constexpr The<SceneHere> last_fight = "obj_murk_spot_magnesia_3";
    constexpr int beside_her = 1310;
    if (last_fight->scene.clock == beside_her) dereze.pose("spr_phase_mode_idle_back", 0, 1);
}
// clang-format off
constexpr ActorRow cast[] = {{.kind = slayer.kind, .scaled = false, .rate = 1}};
constexpr Habit habits[] = {{slayer.kind, "spr_phase_mode_transform", "spr_murkslayer_idle_ex", 1, or_himself_at_last},
                            {slayer.kind, "spr_phase_mode_transform_zx", "spr_murkslayer_idle_zx", 1}};
// clang-format on
const Actors actors(cast, habits, row<Slayer>({}));

const Types types{row<Offer>("obj_npc_interact_boundary"), row<Ring>("obj_magnesia_ring"),
                  row<Indicator>("obj_magnesia_indicator")};
}
