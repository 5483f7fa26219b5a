#include <cmath>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/tiers.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "story/ambush.h"
#include "story/endings.h"

// Two battles against bandits in a ship that has come down: the first mission of the mission board, and later a battle
// for the key of the mines.
namespace {
using namespace foes;
using flags::bandits_beaten;
constexpr double in_range = 216;
struct Gang {
    Kind leader, others[2];
    int stronger = 0;  // tiers by which these bandits are stronger than usual on this difficulty
};
constexpr Gang first_gang{"obj_bandit_y_cutscene", {"obj_bandit_p_cutscene", "obj_bandit_p_cutscene_2"}},
    second_gang{"obj_bandit_y_cutscene_2", {"obj_bandit_p_cutscene_3", "obj_bandit_p_cutscene_4"}, 1};
const Gang& gang(const Scene& s) { return s.owner->is("obj_murk_spot_bandits_2") ? second_gang : first_gang; }

void pose(const Gang& who, const Tiers<Sprite>& leader, const Tiers<Sprite>& others, double rate) {
    each(who.leader, [&](Instance& it) { it.pose(leader.now(who.stronger), 0, rate); });
    each(who.others, [&](Instance& it) { it.pose(others.now(who.stronger), 0, rate); });
}
void dress(Scene& s) {
    pose(gang(s), "spr_bandit_y", "spr_bandit_p", 0);
    camera->follow(gang(s).leader);
}
void aim(Scene& s) {
    heroine->pose("spr_zorar_gunpose_up", 0, 0);
    camera->follow(gang(s).leader);
}
bool before_the_leader(Scene& s) {  // true once the heroine stands before the leader; she may come from any entrance
    constexpr double speed = 2;
    const Instance* leader = first(gang(s).leader);
    if (!leader) return true;
    if (heroine->y <= in_range) return walk_to(*heroine, leader->x, in_range, Facing::up, speed);
    if (std::fabs(leader->x - heroine->x) <= speed) return true;
    heroine->x < leader->x ? walk_right(*heroine, leader->x, speed) : walk_left(*heroine, leader->x, speed);
    return false;
}
bool up_to_them(Scene& s) {
    if (heroine->y > in_range) each(gang(s).leader, [](const Instance& it) { heroine->x = it.x; });
    return walk_up(*heroine, in_range);
}
void draw_weapons(Scene& s) {
    pose(gang(s), "spr_bandit_y_idle", "spr_bandit_p_idle", 1);
    if (&gang(s) == &first_gang)
        flag(flags::bandits_mission) = flags::quest_done;
    else
        flag(flags::mine_key) = 1;
}

template <class F>
void each_of(const Gang& who, F act) {
    each({who.leader, who.others[0], who.others[1]}, act);
}
void fall_over(Scene& s) {
    music_mode = MusicMode::room;
    pose(gang(s), {Sprite(), "spr_bandit_y_ex_ded", "spr_bandit_y_zx_ded"},
         {Sprite(), "spr_bandit_p_ex_ded", "spr_bandit_p_zx_ded"}, 0);
    each_of(gang(s), [](Instance& it) {
        it.visible = true;
        it.xscale = 0;
    });
}
bool lie_there(Scene& s) {
    bool all = true;
    each_of(gang(s), [&](Instance& it) {
        it.xscale = step_to(it.xscale, 1, 0.05);
        all &= it.xscale == 1;
    });
    return all;
}

Script<> they_fight(Scene& s, Pages words) {
    aim(s);
    co_await beat(6);
    each_of(gang(s), [](Instance& it) {
        it.frame = 0;
        exclaim_high(it);
    });
    co_await s.say(words);
    draw_weapons(s);
    battle_nears();
    co_await beat();
    co_await fought(s);
}
Script<> first_mission(Scene& s) {
    co_await beat(10);
    co_await hold(viriv_gone);
    co_await beat();
    co_await hold([&] { return before_the_leader(s); });
    co_await beat();
    co_await hold([&] { return up_to_them(s); });
    co_await they_fight(s,
                        "3633-3635 zorar_gun, 3636-3637 mug_npc_67, 3638 zorar_gun, 3639-3641 mug_npc_67, "
                        "3642-3643 zorar_gun, 3644 viriv_yell, 3645-3647 mug_npc_67");
    co_await beat(4);
    co_await hold(mission_told);
    win_over(Heart::blue, 100, above_her_head);
    co_await beat();
    co_await hold(mission_gone);
    music_mode = MusicMode::room;
    co_await s.say(15, "3648 viriv_mad, 3649 viriv_mug, 3650 viriv_wink, 3651 viriv_happy");
    regroup();
    co_await beat();
    let_go_of_spot(s);
}
Script<> the_key(Scene& s) {
    co_await beat(10);
    co_await hold([] { return lined_up(288, in_range); });
    co_await they_fight(s,
                        "8661 zorar_gun, 8662-8667 dereze_mug, 8668-8669 zorar_yell, 8670-8672 dereze_mug, "
                        "8673-8677 mug_npc_67, 8678 dereze_mug, 8679-8680 murkslayer_mug, 8681-8683 mug_npc_67, "
                        "8684 murkslayer_mug, 8685 zorar_pout, 8686 dereze_mug, 8687-8690 mug_npc_67, 8691 dereze_mug, "
                        "8692-8693 mug_npc_67, 8694 zorar_yell, 8695 dereze_mug, 8696-8697 zorar_yell, 8698 zorar_gun, "
                        "8699-8700 dereze_mug, 8701-8703 zorar_gun, 8704 viriv_mad, 8705 zorar_gun");
    co_await beat(4);
    fall_over(s);
    co_await beat();
    co_await hold([&] { return lie_there(s); });
    ponder(*viriv_follower);
    co_await s.say(15,
                   "8706 viriv_wink, 8707 mug_npc_67, 8708 dereze_mug, 8709 mug_npc_67, 8710 zorar_yell, "
                   "8711-8712 viriv_mad");
    sound("snd_quenby_item_obtained");
    stock(items::mine_key) = 1;
    co_await s.say("7225 spr_dot, 8713 viriv_mad, 8714 dereze_mug, 8715 zorar_yell");
    co_await fade(1, 0.05);
    each_of(gang(s), [](Instance& it) { it.visible = false; });
    co_await beat();
    flag(flags::rounds_left) = 0;
    heroine->posing = false;
    camera->follow("obj_char_player");
    regroup();
    co_await beat();
    co_await fade(0, 0.05);
    return_to_room();
}
// Dereze puts his old mask on to play the Murk Slayer.
constexpr Cue murk_slayer[] = {{8679, [] { dereze_follower->sprite = "spr_murkslayer_left"; }},
                               {8686, [] { dereze_follower->sprite = "spr_dereze_up"; }}};
// clang-format off
constexpr Ambush fights[] = {
    {.kind = "obj_murk_spot_bandits",
     .plan = {.enemies = {bandit_leader, bandit, bandit}, .rounds = 10, .after = &endings::only_her},
     .ending = {.flag = bandits_beaten}, .script = first_mission,
     .figures = {first_gang.leader, first_gang.others[0], first_gang.others[1]},
     .begins = Begins::on_touch, .first = dress},
    {.kind = "obj_murk_spot_bandits_2",
     .plan = {.enemies = {ex(bandit_leader), ex(bandit), ex(bandit)}, .rounds = 5}, .script = the_key,
     .figures = {second_gang.leader, second_gang.others[0], second_gang.others[1]},
     .begins = Begins::on_touch, .first = dress, .cues = murk_slayer},
};
// clang-format on
const Ambushes here(fights);
constexpr ActorRow cast[] = {{first_gang.leader},  {first_gang.others[0]},  {first_gang.others[1]},
                             {second_gang.leader}, {second_gang.others[0]}, {second_gang.others[1]}};
const Actors actors(cast);
}
