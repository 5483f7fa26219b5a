#include "core/audio.h"
#include "core/chapters.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/scenes.h"

// The way to the prison: a call on the radio that forbids it, the sewer pipe, the cells, and a switch at the
// headquarters.
namespace {
constexpr The<> sewer_pipe = "obj_pipewarp_sewer", arrow_switch = "obj_veltrixhq_arrow_switch";

// clang-format off
constexpr Row radio_call[] = {
    once(60, [] { sound("snd_mission_control_comms"); exclaim(*heroine); }),
    say(120, "4103 viriv_mug"),
    once(125, [] { sound("snd_notice"); }),
    say(130, "4104 viruzo_mug, 4105 viruzo_eyesclosed, 4106 zorar_curious, 4107 viruzo_mug, 4108 viruzo_worried2, "
             "4109 zorar_mug"),
    once(135, [] { sound("snd_buzzer"); ponder(*heroine); }),
    say(140, "4110 zorar_mug, 4111 viriv_mug"),
    ends(150, {.story = story::prison_forbidden, .objective = 26}),
};

constexpr Row the_pipe[] = {
    once(10, mark_view),
    say(60, "4207 zorar_yell, 4208 viriv_sad, 4209-4212 zorar_yell, 4213 zorar_sad, 4214 zorar_yell, "
            "4215-4216 viriv_shook, 4217 zorar_heh, "
            "4218 viriv_heh, 4219 zorar_mug, 4220 viriv_goof, 4221 zorar_mug, 4222 viriv_heh, 4223 viriv_shook, "
            "4224 zorar_mug, "
            "4225 viriv_wink, 4226 viriv_mug, 4227 zorar_curious"),
    hold(65, [] { return view_slid(*sewer_pipe); }),
    say_unseen(100, "4228-4229 viriv_mug"),
    hold(105, [] { return view_back(); }, [] { ponder(*heroine); }),
    say(110, "4230 zorar_cry, 4231 viriv_shook, 4232 zorar_cry, 4233 viriv_goof, 4234 zorar_cry, 4235 zorar_pout"),
    ends(120, {.story = story::pipe_found, .objective = 28}),
};
// clang-format on

void look_into_cell() {
    ponder(*heroine);
    turn(*heroine, Facing::up);
}
void come_closer() {
    heroine->loose = false;
    heroine->posing = true;
}
void walk_on(Scene& s, Ending how) {
    heroine->posing = false;
    s.end(how);
    regroup();
}
// clang-format off
constexpr Row cells_to_the_right[] = {
    once(10, [] { stand(*heroine, Facing::right); }),
    say(60, "4241-4242 zorar_mug"),
    hold(65, [] { heroine->loose = true; return walk_right(*heroine, 1464); }, look_into_cell),
    hold(150, [] { return walk_right(*heroine, 1551); }, look_into_cell),
    hold(240, [] { return walk_right(*heroine, 1638); }, [] { look_into_cell(); come_closer(); }),
    once(330, [] { turn(*heroine, Facing::left); }),
    say(335, "4243 zorar_curious, 4244 viriv_mug, 4245-4246 zorar_curious, 4247 zorar_yell"),
    once(350, [](Scene& s) { walk_on(s, {.story = 59, .objective = 29}); }),
};
constexpr Row cell_to_the_left[] = {
    once(10, [] { heroine->loose = true; heroine->stop(); }),
    hold(65, [] { return walk_left(*heroine, 1605); }, [] { look_into_cell(); come_closer(); }),
    say(70, "4249 zorar_curious, 4250 viriv_mug, 4251-4252 zorar_curious, 4253 viriv_mug, 4254 viriv_goof, "
            "4255 viriv_mug, 4256 zorar_mug"),
    once(75, [](Scene& s) { walk_on(s, {.story = story::cell_found, .objective = objectives::to_the_cell}); }),
};

constexpr Row the_switch[] = {
    once(10, [] { mark_view(); ponder(*heroine); }),
    hold(65, [] { return view_slid(*arrow_switch); }, [] { camera->cut(); }),
    say_unseen(100, "4330-4331 spr_mug_veltrix_soldier_red, 4332-4333 spr_mug_veltrix_soldier_green"),
    hold(105, [] { return view_back(); }),
    ends(120, {.story = 65}),
};
// clang-format on
const Scenes here{{scenes::radio_call, radio_call},
                  {scenes::the_pipe, the_pipe},
                  {scenes::cells_to_the_right, cells_to_the_right},
                  {scenes::cell_to_the_left, cell_to_the_left},
                  {scenes::the_switch, the_switch}};
}
