#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/scenes.h"
#include "story/together.h"

// Two later missions: a fight against dragons in the wasteland, and one against Kerberos in the mine of Silica.
namespace {
using namespace flags;
constexpr The<> dragon = "obj_mission_murk_1", kerberos = "obj_mission_murk_4";
constexpr std::initializer_list<Kind> hostages = {"obj_mission_hostage_1", "obj_mission_hostage_2",
                                                  "obj_mission_hostage_3", "obj_mission_hostage_4",
                                                  "obj_mission_hostage_5", "obj_mission_hostage_6"},
                                      sitting = {"obj_mission_hostage_1", "obj_mission_hostage_2",
                                                 "obj_mission_hostage_3", "obj_mission_hostage_4"},
                                      standing = {"obj_mission_hostage_5", "obj_mission_hostage_6"},
                                      dragons = {"obj_mission_murk_1", "obj_mission_murk_2", "obj_mission_murk_3"};
void look_at(Kind whom) {
    heroine->pose("spr_zorar_gunpose_up", 0, 0);
    camera->follow(whom);
}
void light_on(const Instance& it) { effect("spr_tavi", it.x, it.y - 16, {.depth = depths::foremost_effects}); }
void into_battle(Scene& s, Kind scene, Ending how) {
    call(scene);
    how.frozen = exists(scene);
    if (!how.frozen) return_to_room();
    s.end(how);
}

// clang-format off
constexpr Row to_the_dragons[] = {
    hold(10, [] { return lined_up(657, 654); }, [] { look_at(dragon.kind); }),
    say(15, "8639 zorar_gun"),
    fade(20, 1, 0.05, [] { hide({"obj_mission_soldier_1", "obj_mission_soldier_2"}); }),
    fade(80, 0, 0.05),
    say(85, "8640 zorar_yell"),
    once(90, [] { light_on(*heroine); light_on(*dragon); sound("snd_tavi2"); }),
    say(150, "8641 zorar_yell, 8643 mug_npc_113, 8644-8645 zorar_yell, 8646-8651 mug_npc_113, 8652 zorar_sad, "
             "8653-8655 dereze_mug, 8656 zorar_yell"),
    once(155, [](Scene& s) {
        into_battle(s, "cutscene_m4_battle", {.flag = dragons_met, .value = dragon_steps::beaten});
    }),
};
constexpr Row into_the_mine[] = {
    passing(5, close_behind),
    hold(10, [] { return walk_down(*heroine, 320.5, 1.5); }, [] { exclaim(*heroine); }),
    say(15, "8716 zorar_yell, 8717 viriv_sad, 8718 zorar_yell, 8719-8721 viriv_mad, 8722 zorar_curious, "
            "8723 viriv_shook, 8724 zorar_yell"),
    once(20, [](Scene& s) {
        heroine->loose = false;
        regroup();
        s.end({.flag = knots_seen});
    }),
};
constexpr Row to_the_shift[] = {
    hold(10, [] { return lined_up(299, 376); }, [] {
        look_at(kerberos.kind);
        each(hostages, [](Instance& it) { it.frame = 0; });
        each(sitting, [](const Instance& it) { bubble(it, "obj_exclamation", {2, -24}); });
        each(standing, exclaim);
    }),
    say(15, "8725 zorar_gun, 8726 mug_npc_135, 8727-8728 mug_npc_136, 8729 zorar_yell, 8730-8733 mug_npc_135, "
            "8734-8736 zorar_mug, 8737-8739 mug_npc_136, 8740 zorar_curious, 8741 mug_unknown"),
    fade(20, 1, 0.05, [] {
        fall_silent();
        each(hostages, [](Instance& it) { it.y = 260; });
        kerberos->visible = true;
        sound("snd_quenby_wormhole_open");
    }),
    fade(80, 0, 0.05, [] { music("mus_danger_zone"); each(us, exclaim); }),
    say(85, "8742-8744 mug_npc_114, 8745-8746 zorar_yell, 8747-8748 mug_npc_114, 8749 dereze_mug, "
            "8750-8751 mug_npc_114, 8752 dereze_mug, 8753-8762 mug_npc_114, 8763 dereze_mug, 8764-8767 mug_npc_114, "
            "8768-8769 dereze_mug, 8770-8771 mug_npc_114, 8772-8773 zorar_yell, 8774-8778 mug_npc_114, "
            "8779 viriv_mad, 8780 viriv_yell, 8781 zorar_gun"),
    once(90, [](Scene& s) { into_battle(s, "cutscene_m5_battle", {.flag = hostages_met}); }),
};
// clang-format on
const Scenes here{{scenes::to_the_dragons, to_the_dragons},
                  {scenes::into_the_mine, into_the_mine},
                  {scenes::to_the_shift, to_the_shift}};

// ---- the battles of both missions

void leave_anticores(Scene& s) {
    int number = 0;
    each(dragons, [&](const Instance& it) {
        s[number] = create("obj_anticore_pyrowyrm", it.x, it.y, -it.y);
        s[number++]->xscale = 0;
    });
}
bool grown(Scene& s) {
    bool all = true;
    for (const Handle one : s.made)
        if (one) {
            one->xscale = step_to(one->xscale, 1, 0.05);
            all &= one->xscale == 1;
        }
    return all;
}
void together_again() {
    heroine->posing = false;
    camera->back_to_her();
    regroup();
}
void go_on_playing(Scene& s) {
    return_to_room();
    s.end(s.owner->is("cutscene_m5_battle") ? Ending{.flag = miners_mission, .value = quest_done} : Ending{});
}
Script<> go_home(Scene& s) {
    together_again();
    co_await beat();
    co_await fade(0, 0.05);
    go_on_playing(s);
}
Script<> dragons_fall(Scene& s) {
    co_await fought_at_once(s);
    leave_anticores(s);
    co_await beat(6);
    co_await hold([&] { return grown(s); });
    ponder(*heroine);
    co_await s.say("8657-8659 zorar_sad");
    ponder(*heroine);
    co_await s.say(85, "8660 dereze_mug");
    co_await fade(1, 0.05);
    for (const Handle one : s.made) destroy(one);
    co_await beat(9);
    co_await go_home(s);
}
Script<> end_of_shift(Scene& s) {
    co_await fought_at_once(s);
    co_await beat(4);
    co_await fade(1, 0.01);
    hide(hostages);
    hide({"obj_bandit_ded_1", "obj_bandit_ded_2", "obj_bandit_ded_4"});
    co_await beat(70);
    co_await fade(0, 0.01);
    ponder(*heroine);
    turn({heroine.kind, viriv_follower.kind}, Facing::right);
    turn(*dereze_follower, Facing::left);
    co_await s.say("8782 zorar_sad, 8783-8786 dereze_mug, 8787 dereze_happy, 8788 zorar_curious, 8789-8790 zorar_mug");
    co_await hold(mission_told);
    win_over(Heart::blue, 100, above_her_head);
    co_await beat();
    co_await hold(mission_gone);
    music_mode = MusicMode::room;
    co_await beat(10);
    co_await go_home(s);
}
// clang-format off
constexpr Ambush fights[] = {
    {.kind = "cutscene_m4_battle",
     .plan = {.enemies = {ex(foes::pyrowyrm), foes::pyrowyrm, foes::pyrowyrm}}, .script = dragons_fall,
     .figures = {"obj_mission_murk_1", "obj_mission_murk_2", "obj_mission_murk_3"}},
    {.kind = "cutscene_m5_battle", .plan = {.enemies = {foes::kerberos}, .boss = Boss::side_boss},
     .script = end_of_shift, .figures = {"obj_mission_murk_4"}},
};
// clang-format on
const Ambushes battles(fights);
const KeepsHead cores{"obj_anticore_pyrowyrm"};
}
