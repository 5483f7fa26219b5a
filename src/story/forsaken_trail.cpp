#include "core/audio.h"
#include "core/state.h"
#include "core/tiers.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/scenes.h"
#include "story/together.h"

// Dereze hears a call from the town that he lost, and the party follows it along the forsaken trail.
namespace {
constexpr std::initializer_list<Kind> three = {"obj_npc_zorar_cutscene_down", "obj_npc_dereze_cutscene_down",
                                               "obj_npc_viriv_cutscene_down"},
                                      ghosts = {"obj_magnesia_dummy_1", "obj_magnesia_dummy_2", "obj_magnesia_dummy_3"};

// clang-format off
constexpr Row he_hears_it[] = {
    once(60, [] { ponder(*dereze_follower); }),
    say(120, "10768 dereze_mug, 10769-10770 viriv_mad, 10771-10772 zorar_yell, 10773 zorar_curious, 10774 dereze_mug, "
             "10775-10777 zorar_curious, 10778-10779 dereze_mug, 10780-10781 zorar_curious, 10782 zorar_yell, "
             "10783-10784 dereze_mug, 10785 zorar_curious, 10786-10789 zorar_yell, 10790-10791 dereze_mug, "
             "10792-10794 zorar_mug, 10795 viriv_mug"),
    ends(150, {.flag = trail, .value = trail_steps::call_heard}),
};
constexpr Cue she_looks_up[] = {{10773, [] { turn_to(*heroine, *dereze_follower); }}};  // until then she reads to them
// clang-format on

// ---- three ghosts from the lost town walk ahead of the party

constexpr The<> her = "obj_npc_zorar_cutscene_down", him = "obj_npc_dereze_cutscene_down",
                viriv = "obj_npc_viriv_cutscene_down", second = "obj_magnesia_dummy_2";

bool view_over(double x, double y) {
    if (runner->x == x) return true;
    runner->x = step_to(runner->x, x, 4);
    runner->y = step_to(runner->y, y, 0.5);
    return false;
}
void dress_ghosts() {
    constexpr Tiers<Sprite> looks = "spr_corruptoid_back";
    each(ghosts, [&](Instance& it) { it.sprite = looks.now(); });
}
// clang-format off
constexpr Row three_ghosts[] = {
    once(10, [] {
        view_from(1046, 520);
        show(three);
        show(ghosts);
        dress_ghosts();
    }),
    hold(60, [] { return faded(0, 0.01) && walk_up(*runner, heroine->y); }, [] { ponder(*viriv); }),
    say(120, "12211 viriv_sad, 12212-12215 zorar_sad"),
    once(130, [] { turn(*viriv, Facing::left); exclaim(*viriv); }),
    say(190, "12216 viriv_shook"),
    once(200, [] { turn(*her, Facing::left); turn(*him, Facing::left); }),
    say(210, "12217 zorar_curious, 12218 viriv_shook"),
    once(220, [] { exclaim(*her); }),
    hold(280, [] { return view_over(310, 180); }),
    say_unseen(300, "12219 zorar_yell, 12220 viriv_shook, 12221-12223 zorar_yell"),
    hold(310, [] {
        if (second->y < 0) return true;
        each(ghosts, [](Instance& it) { --it.y; });
        return false;
    }),
    hold(320, [] { return view_over(1046, 108); }),
    say(330, "12224 zorar_yell, 12225 viriv_mad, 12226 dereze_mug"),
    fade(340, 1, 0.05, [] { camera->follow("obj_char_player"); take_over_from(three); hide(ghosts); }),
    fade(400, 0, 0.05, [](Scene& s) { s.end({.flag = trail, .value = trail_steps::ghosts_seen}); }),
};
// clang-format on

// ---- Dereze leaves the party

constexpr The<> zorar = "obj_npc_zorar_cutscene_right", dereze = "obj_npc_dereze_cutscene_right",
                other = "obj_npc_viriv_cutscene_right", mask = "obj_npc_dereze_cutscene_left";
constexpr SoundName wind = "snd_silent_wind";

// On the rock one sees the street that he speaks of.
enum { in_the_evening, called, shut, he_stays_out, a_light, only_he };  // the frames of its picture
constexpr Cue third_house[] = {{10731, [] { tells("spr_lost_street", 384, 320, 0.05); }},
                               {10737, shows<shut>},
                               {10738, shows<he_stays_out>},
                               {10740, shows<a_light>},
                               {10741, shows<only_he>}};

enum { cake };
void the_town_burns_again(Scene& s) {
    s[cake] = create("obj_actor", dereze->x, dereze->y, -dereze->y);
    s[cake]->pose("spr_980_cheesecake_bar", 0, 0);
    runner->x = 573;
    runner->y = 374;
    hide({"obj_forsaken_trail_2_object_2", "obj_npc_dereze_cutscene_right"});
    show({"obj_forsaken_trail_2_object_1"});
    turn(*zorar, Facing::right);
    turn(*other, Facing::right);
    silence();
    sound("snd_notice");
}
// clang-format off
constexpr Row he_leaves[] = {
    fade(10, 1, 0.01, [] {
        mask->sprite = "spr_murkslayer_left";
        show({"obj_npc_dereze_cutscene_left", "obj_npc_dereze_cutscene_right", "obj_npc_zorar_cutscene_right",
              "obj_npc_viriv_cutscene_right"});
        hide(us);
        destroy_all("obj_dereze_follow");
        game.dereze_here = false;
        camera->follow("obj_npc_zorar_cutscene_right");
    }),
    hold(60, [] {
        if (music_mode != MusicMode::scene) { music_mode = MusicMode::scene; music(wind); }
        return faded(0, 0.01);
    }, [] { ponder(*dereze); }),
    say(120, "10827-10828 dereze_mug"),
    once(130, [] { ponder(*zorar); turn(*zorar, Facing::left); turn(*other, Facing::left); }),
    say(190, "10829 zorar_curious, 10830-10831 viriv_mug, 10832-10833 dereze_mug, 10834 dereze_sad"),
    once(200, [] { ponder(*dereze); turn_away(*dereze, Facing::left); }),
    say(260, "10835 dereze_sad, 10845"),
    once(270, [] { ponder(*zorar); }),
    say(330, "10837 zorar_curious, 10836, 10838, 10725 dereze_sad, 10839-10840 zorar_mug"),
    once(340, [] { ponder(*dereze); turn(*dereze, Facing::right); }),
    say(400, "10841-10842 dereze_sad, 10843 zorar_mug, 10844 zorar_yell, 10726 viriv_shook, 10727-10728 dereze_mug, "
             "10729-10730 dereze_sad"),
    once(410, [] { view_from(zorar->x, zorar->y); }),
    hold(420, [] { return walk_left(*runner, dereze->x, 0.25); }, [] { ponder(*dereze); turn(*dereze, Facing::up); }),
    say(600, "10731-10742 dereze_mug"),
    once(610, [] { music("mus_revelation"); turn(*dereze, Facing::right); }),
    say(700, "10743-10745 dereze_mug, 10748-10749, 10746-10747, 10750-10762, 10763 zorar_sad"),
    once(710, [] { ponder(*dereze); turn_away(*dereze, Facing::left); }),
    say(770, "10764-10766 dereze_sad, 10846 zorar_yell"),
    fade(780, 1, 0.1, the_town_burns_again),
    hold(790, [](Scene& s) { return s.waited(45); }, [] { sound("snd_explosion"); }),
    fade(900, 0, 0.01, [] {
        music(wind);
        sound("snd_footstep");
        mask->pose("spr_murkslayer_dash_right", 1, 0);
        mask->hspeed = 5;
        sound("snd_exit");
    }),
    hold(910, [] { return walk_left(*runner, zorar->x, 0.5); }, [] {
        mask->hspeed = 0;
        hide({"obj_npc_dereze_cutscene_left"});
        ponder(*zorar);
    }),
    say(970, "10847-10848 zorar_sad, 10849-10851 viriv_sad"),
    once(980, [] {
        sound("snd_mission_control_comms");
        exclaim(*zorar);
        exclaim(*other);
        turn(*zorar, Facing::left);
    }),
    say(1050, "10852-10853 viriv_mad, 10854 zorar_yell, 10855 spr_dot, 10855, 10855, 10855"),
    once(1060, [] { exclaim(*zorar); exclaim(*other); }),
    say(1120, "10856 viriv_mad, 10857-10858 zorar_yell"),
    fade(1180, 1, 0.01, [](Scene& s) {
        destroy(s[cake]);
        hide({"obj_npc_zorar_cutscene_right", "obj_npc_viriv_cutscene_right"});
        show({"obj_char_player", "obj_viriv_follow"});
        camera->follow("obj_char_player");
        music_mode = MusicMode::room;
    }),
    fade(1240, 0, 0.01, [](Scene& s) { s.end({.flag = trail, .value = trail_steps::dereze_gone}); }),
};

constexpr Row far_side[] = {
    fade(60, 0, 0.05, [] { win_over(Heart::blue, 100); }),
    once(120, [] { sound("snd_quenby_item_obtained"); stock(items::crimson_ring) = 1; }),
    say(130, "941111 spr_dot"),
    ends(140, {.flag = trail, .value = trail_steps::over}),
};
// clang-format on
const Scenes here{{scenes::dereze_hears_the_town, he_hears_it, she_looks_up},
                  {scenes::three_ghosts, three_ghosts},
                  {scenes::after_first_trail_fight, comes_out<trail, trail_steps::first_over>},
                  {scenes::dereze_leaves, he_leaves, third_house},
                  {scenes::after_second_trail_fight, comes_out<trail, trail_steps::second_over>},
                  {scenes::end_of_the_trail, far_side}};
}
