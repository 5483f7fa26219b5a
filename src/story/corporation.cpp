#include "core/audio.h"
#include "core/flags.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/scenes.h"
#include "story/together.h"

// The scenes of the quest in which a drinks company is robbed by its own guards.
namespace {
constexpr The<> clerk = "obj_dummy_npc_33_civilian", her = "obj_npc_zorar_cutscene_up", him = "obj_team_dereze";
bool view_at(double y, Facing three_look) {
    turn(three, three_look);
    return view_moved(runner->x, y);
}

// clang-format off
constexpr Row the_clerk[] = {
    fade(5, 1, 0.01, [] {
        game.suit_on = false;
        heroine->velocity = {};
        heroine->sprite = "spr_zorar_down";
        show(three);
        hide(us);
        view_from(her->x, 672);
    }),
    fade(60, 0, 0.01, [] { ponder(*her); }),
    say(120, "11085 zorar_yell, 11086-11092 spr_mug_veltrix_soldier_red, 11093-11094 dereze_mug, 11095 mug_unknown"),
    hold(130, [] { return view_at(720, Facing::down); }, [] { ponder(*clerk); }),
    say(190, "11096-11099 mug_npc_142, 12000-12006 mug_npc_142, 12007 zorar_mug, 12008 zorar_yell, 12009 zorar_gun"),
    once(200, [] { sound("snd_quenby_item_obtained"); stock(items::energ_cup) = 1; }),
    say(210, "12089 spr_dot"),
    hold(220, [] { return view_at(612, Facing::up); }),
    fade(230, 1, 0.05, [] {
        flag(corporation) = corporation_steps::clerk_met;
        camera->follow("obj_char_player");
        warp({.room = "rm_90_energ_corp_1", .x = 515, .y = 545, .walk_layer = walk_layers::ground, .shown = true,
              .replaces = true});
    }),
    fade(290, 0, 0.05, [](Scene& s) { s.end(); }),
};

constexpr Row one_at_a_time[] = {
    fade(60, 0, 0.01, [] { ponder(*him); }),
    say(120, "12076-12077 dereze_mug, 12170 dereze_mug, 12078 viriv_shook, 12079 viriv_goof"),
    once(130, [] { ponder(*him); }),
    fade(190, 1, 0.05, [] { flag(corporation) = corporation_steps::halfway_up; }),
    fade(250, 0, 0.05, [](Scene& s) { s.end(); }),
};
// clang-format on
const Scenes here{{scenes::the_clerk, the_clerk},
                  {scenes::one_at_a_time, one_at_a_time},
                  {scenes::after_first_ravagers, comes_out<corporation, corporation_steps::first_over>},
                  {scenes::after_second_ravagers, comes_out<corporation, corporation_steps::second_over>},
                  {scenes::after_third_ravagers, comes_out<corporation, corporation_steps::over>}};
}
