#include "core/audio.h"
#include "core/state.h"
#include "dialogue/moves.h"
#include "npcs/affinity.h"
#include "overworld/heroine.h"
#include "story/ambush.h"

// The first mission of the board: three bandits in a ship that has come down, and ten turns until they strike home.
namespace {
constexpr int mission = 283, beaten = 291;
constexpr double in_range = 216;
constexpr The<> leader = "obj_bandit_y_cutscene";

void dress(Scene&) {  // as strong as the difficulty asks
    constexpr Sprite leaders[] = {"spr_bandit_y", "spr_bandit_y_ex", "spr_bandit_y_zx"},
                     others[] = {"spr_bandit_p", "spr_bandit_p_ex", "spr_bandit_p_zx"};
    leader->pose(leaders[difficulty_tier()], 0, 0);
    for (const Kind one : {Kind("obj_bandit_p_cutscene"), Kind("obj_bandit_p_cutscene_2")})
        if (Instance* it = first(one)) it->pose(others[difficulty_tier()], 0, 0);
}
void draw_weapons() {
    constexpr Sprite leaders[] = {"spr_bandit_y_idle", "spr_bandit_y_idle_ex", "spr_bandit_y_idle_zx"},
                     others[] = {"spr_bandit_p_idle", "spr_bandit_p_idle_ex", "spr_bandit_p_idle_zx"};
    leader->pose(leaders[difficulty_tier()], 0, 1);
    for (const Kind one : {Kind("obj_bandit_p_cutscene"), Kind("obj_bandit_p_cutscene_2")})
        if (Instance* it = first(one)) it->pose(others[difficulty_tier()], 0, 1);
    flag(mission) = 2;
    music_mode = MusicMode::battle;
    silence();
}

// clang-format off
constexpr Row first_mission[] = {
    hold(20, [] { heroine->x = leader->x; return walk_up(*heroine, in_range); }, [](Scene& s) {
        heroine->pose("spr_zorar_gunpose_up", 0, 0);
        s.jump(110);
    }),
    say(120, "3633-3635 zorar_gun, 3636-3637 mug_npc_67, 3638 zorar_gun, 3639-3641 mug_npc_67, 3642-3643 zorar_gun, "
             "3644 viriv_yell, 3645-3647 mug_npc_67"),
    once(125, draw_weapons),
    hold(280, mission_told, [] { win_over(Heart::blue, 100, 36); }),
    hold(285, mission_gone),
    say(300, "3648 viriv_mad, 3649 viriv_mug, 3650 viriv_wink, 3651 viriv_happy"),
};
constexpr Aftermath afterwards{.figures = {"obj_char_player"}, .goes_on = true};
constexpr Ambush fights[] = {
    {.kind = "obj_murk_spot_bandits", .plan = {.enemies = {46, 43, 43}, .turns = 10, .after = &afterwards},
     .ending = {.flag = beaten}, .script = {first_mission, &spot_course},
     .figures = {"obj_bandit_y_cutscene", "obj_bandit_p_cutscene", "obj_bandit_p_cutscene_2"},
     .begins = Begins::on_touch, .when = {.flags = {{beaten, 0}}}, .first = dress}};
// clang-format on
const Ambushes here(fights);
}
