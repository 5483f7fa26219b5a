#include "core/audio.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"

// Two characters who offer Viriv a dive: Halvek Dunmore behind a wall, and a robot. Both have more to say once she has
// cleared the network that they offer.
namespace {
using namespace offer_steps;

Script<> course(Scene& s) {
    const bool is_robot = s.owner->is("obj_network_dive_robot");
    double& state = flag(is_robot ? flags::robots_network : flags::dunmores_network);
    const int answer = co_await says(s, 6, 4);
    if (state == offers && answer == 1) {
        co_await beat(3);
        co_await hold([] { return !playing("mus_dive_in"); });
        play("mus_dive_in", {.gain = settings.sfx_volume});
        co_await beat(9);
        game.dive.granted = true;
    } else if (state == cleared) {
        co_await beat();
        state = told;
        if (is_robot) {
            sound("snd_quenby_item_obtained");
            stock(items::freedom_ring) = 1;
            co_await s.say("4879 spr_dot");
        } else {
            co_await beat();
        }
    }
}
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_halvek_dunmore", .script = course,
     .solid = false, .turns = false, .shadow = false, .talks = {
        {{.flags = {{flags::dunmores_network, cleared}}}, "9194-9199"},
        {{.flags = {{flags::dunmores_network, offers}}},
         "9241 mug_unknown, 9242 zorar_curious, 9243 mug_unknown, 9244-9245 viriv_mug, 9246 mug_unknown, "
         "9247 zorar_yell, 9249-9250 zorar_yell, 9251 own, 9178 zorar_curious, 9252 zorar_curious, 9253-9256 own, "
         "9248 zorar_curious, 9180-9181 own, 9182 viriv_shook, 9183 zorar_yell, 9184 viriv_confident, 9186 spr_dot, "
         "100001 | 100002"},
        {{}, "9201 spr_dot"}}},
    {.kind = "obj_network_dive_robot", .idle = animated, .script = course, .floats = 1, .talks = {
        {{.flags = {{flags::robots_network, offers}}},
         "4803 zorar_curious, 4804 viriv_happy, 4805 zorar_happy, 4806 zorar_curious, 4807-4808 own, 4809 viriv_shook, "
         "4810 zorar_curious, 4811 viriv_shook, 4812 viriv_mad, 4813-4814 zorar_yell, 4815 viriv_mad, "
         "100001 | 100002 own"},
        {{.flags = {{flags::robots_network, cleared}}}, "4876-4878"},
        {{}, "4877, 4880-4881"}}},
};
// clang-format on
const Talkers here(people);

struct Eye : Instance {  // Dunmore's eye in the wall, which follows the heroine
    void step() override {
        if (flag(flags::dunmores_network) == told) return destroy(*this);
        x = heroine->x < 146 ? 152 : heroine->x > 172 ? 168 : 160;
    }
};
struct EyeWhite : Instance {  // the white and the lids of that eye, which close when it goes
    bool has_eye = false;     // on another map the owner may place the white alone, and it stays
    void start() override { has_eye = exists("obj_eye"); }  // the eye may go in its first step
    void step() override {
        constexpr double middle = 28;  // px from the foot of the picture up to the middle of the eye
        const bool looks = exists("obj_eye");
        has_eye |= looks;
        if (looks || !has_eye) return;
        yscale = step_to(yscale, 0, 0.1);
        y = start_y - middle * (1 - yscale);
        if (yscale == 0) destroy(*this);
    }
};
const Types types{row<Eye>("obj_eye"), row<EyeWhite>("prop_eye_huge")};
}
