#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/answers.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/scenes.h"
#include "story/together.h"

// Scenes in the Silica Rifts: Dereze collapses, the party spends a night in a cave, climbs a mountain and reaches the
// place where a town was lost. Meanwhile Vavor, Revaze and Zivu are ordered to follow the party.
namespace {
bool in_the_dark(Scene& s) { return faded(1, 0.005) && s.waited(120); }
void unseen_in(RoomName room, double x, double y) {
    camera->follow("obj_char_player");
    warp({.room = room,
          .x = x,
          .y = y,
          .facing = Facing::down,
          .walk_layer = walk_layers::ground,
          .room_music = true,
          .hidden = true});
}

// ---- the night in the cave

constexpr The<> her = "obj_npc_zorar_cutscene_down", he = "obj_npc_dereze_cutscene_sleep";
void stomach() {
    ponder(*he);
    sound("snd_hungry");
}
// The fire throws shadows on the rock. While Dereze tells of his town, they show what he tells.
enum { friends, two_friends, town, left_alone, somebody_comes, carried, taught };  // the frames of their picture
constexpr The<> cake = "obj_last_slice";
constexpr Cue by_the_fire[] = {{4681, [] { create(cake.kind, 160, 104, -104); }},
                               {4684, shows<friends>},
                               {4702, [] { cake->frame = 1; }},
                               {4704, [] { destroy_all(cake.kind); }},
                               {4718, shows<town>},
                               {4719, shows<left_alone>},
                               {4732, shows<somebody_comes>},
                               {4740, shows<carried>},
                               {4742, shows<left_alone>},
                               {4744, shows<taught>},
                               {4750, shows<left_alone>},
                               {4753, shows<friends>}};
// clang-format off
constexpr Row in_the_cave[] = {
    hold(10, in_the_dark, [] { unseen_in("rm_46_cave_1", 160, 90); }),
    passing(12, shows<two_friends>),
    fade(15, 0, 0.005),
    say(20, "4672 zorar_sad, 4673 viriv_sad, 4674-4679 zorar_sad, 4680 viriv_mug, 4681 viriv_happy, 4682 zorar_sad, "
             "4683 spr_dot"),
    once(25, [] {
        he->pose("spr_dereze_getup_sleep", 0, 1);
        turn(*her, Facing::right);
        sound("snd_footstep");
    }),
    say(60, "4684 zorar_mug, 4685 dereze_mug, 4686 zorar_mug, 4687 viriv_hmph"),
    once(65, stomach),
    say(160, "4690 zorar_heh, 4691 dereze_shy, 4692 zorar_mug, 4693 zorar_happy, 4694 dereze_mug, "
             "4695-4696 zorar_curious, 4697 dereze_shy, 4698 zorar_pout"),
    once(165, stomach),
    say(200, "4699 dereze_shy, 4700 spr_dot, 4701-4703 zorar_mug, 4704 dereze_shy, 4705 zorar_heh, 4706 zorar_happy, "
             "4707 dereze_shy, 4708 zorar_mug, 4709 zorar_happy, 4710 dereze_mug"),
    once(205, [] { ponder(*her); }),
    say(210, "4711 zorar_pout, 4712-4713 dereze_mug, 4714 zorar_pout, 4715-4716 zorar_sad"),
    once(215, [] { turn(*he, Facing::right); }),
    say(220, "4717 dereze_mug, 4718-4722 dereze_sad, 4723-4724 zorar_mug"),
    once(225, [] { turn(*he, Facing::left); }),
    say(230, "4725 dereze_mug, 4726-4727 zorar_curious, 4728 dereze_mug, 4729-4731 zorar_curious, 4732 dereze_shy, "
             "4733-4735 zorar_curious"),
    hold(235, [](Scene& s) {
        if (s.wait == 4) turn(*he, Facing::right);
        return s.waited(120);
    }),
    say(240, "4736-4752 dereze_mug"),
    once(245, [] { turn(*he, Facing::left); }),
    say(250, "4753-4754 dereze_mug, 4755-4756 zorar_yell, 4757 dereze_mug"),
    hold(255, [] { turn(*her, Facing::down); return walk_down(*he, 116); }),
    say(260, "4758 zorar_cry, 4759-4760 dereze_mug, 4761 zorar_sad, 4762-4763 zorar_yell"),
    once(265, [] { turn(*he, Facing::up); }),
    say(270, "4764-4766 dereze_mug, 4767-4769 zorar_pout, 4770-4778 zorar_sad, 4779 zorar_yell, 4780-4781 dereze_mug, "
             "4782 zorar_mug, 4783 dereze_mug"),
    hold(275, in_the_dark, [] {
        game.story = 82;
        game.objective = 35;
        warp({.room = "rm_41_silica_rifts", .x = 800, .y = 1320, .facing = Facing::down,
              .walk_layer = walk_layers::ground, .room_music = true, .shown = true});
    }),
    fade(280, 0, 0.01),
    ends(285, {.story = 83}),
};
// clang-format on

// ---- in the station: Vavor, Revaze and Zivu are ordered to follow the party

constexpr The<> revaze = "obj_npc_melody_cutscene_left", zivu = "obj_npc_zivu_cutscene_right",
                vavor = "obj_npc_vavor_cutscene_down", soldier = "obj_npc_soldier_cutscene_left",
                viruzo = "obj_npc_viruzo_cutscene_up", dizo = "obj_npc_dizo_cutscene_up",
                ravodo = "obj_npc_ravodo_cutscene_up";
constexpr double corner = 670;

void all_three_turn(Facing way) {
    turn(*revaze, way);
    turn(*zivu, way);
    turn(*vavor, way);
}
void towards_each_other() {
    turn(*revaze, Facing::up);
    turn(*zivu, Facing::up);
    turn(*vavor, Facing::down);
}
void startled() {
    exclaim(*vavor);
    exclaim(*revaze);
    exclaim(*zivu);
}
void machine_is_shot() {
    each("prop_vending_blue", [](Instance& it) {
        if (it.x > corner) return;
        it.sprite = "prop_vending_blue_off";
        effect("spr_triple_explosion", it.x, it.y - 20, {.depth = -it.y - 1});
    });
}
void others_go() {  // removes the second Dizo and Ravodo, who stand further down the corridor for another scene
    each({dizo.kind, ravodo.kind}, [](Instance& it) {
        if (it.x > corner) destroy(it);
    });
}
bool he_runs_past_them(Scene& s) {
    if (viruzo->y > 128) {
        viruzo->y -= 2.5;
        viruzo->rate = 1;
        return false;
    }
    if (s.wait == 0 && viruzo->x >= revaze->x) {
        s.wait = 1;
        all_three_turn(Facing::right);
    }
    if (dizo->y <= 118) return true;
    for (Instance* one : {&*dizo, &*ravodo}) {
        --one->y;
        one->rate = 1;
    }
    if (viruzo->x < corner) {
        turn(*viruzo, Facing::right);
        viruzo->x += 2.5;
        viruzo->rate = 1;
    }
    return false;
}
bool they_follow_him() {
    all_three_turn(Facing::right);
    for (Instance* one : {&*vavor, &*revaze, &*zivu}) one->hspeed = one->rate = 1;
    return vavor->x >= corner;
}
// clang-format off
constexpr Row on_the_station[] = {
    passing(1, others_go),
    fade(5, 0, 0.005),
    say(50, "4614 spr_dot, 4615-4616 melody_concerned, 4617 zivu_mug, 4618 melody_mug, 4670 melody_mug, 4619 zivu_shy, "
            "4633 melody_mug, 4620 melody_mug, 4621 zivu_shy"),
    once(55, [] { ponder(*revaze); turn(*revaze, Facing::up); turn(*zivu, Facing::up); }),
    say(110, "4622-4623 melody_mug"),
    once(115, [] {
        shake();
        sound("snd_darkshot"); sound("snd_sparks");
        exclaim(*revaze);
        machine_is_shot();
    }),
    say(150, "4624 melody_mug"),
    once(155, [] { sound("snd_elevator"); sound("snd_footstep"); show({vavor.kind}); }),
    say(190, "4625 vavor_confident, 4635 vavor_firedup"),
    hold(195, [] { return walk_left(*soldier, 525); }, [] { all_three_turn(Facing::right); }),
    say(200, "4628 spr_mug_veltrix_soldier_red, 4629-4631 vavor_mug, 4632 spr_mug_veltrix_soldier_red"),
    hold(205, [] { return walk_right(*soldier, corner); }, [] { ponder(*vavor); towards_each_other(); }),
    say(210, "4636 vavor_smirk, 4637 melody_mug, 4638 zivu_mug, 4639 vavor_smirk, 4640-4641 vavor_firedup, "
             "4642 melody_mug"),
    once(215, [] { startled(); sound("snd_mission_control_comms"); }),
    say(220, "4643 vavor_smirk, 4644 spr_dot, 4644, 4644, 4645-4646 vavor_mug, 4647 zivu_mug, 4648 vavor_mug, "
             "4649-4651 zivu_mug"),
    once(225, [] { music_mode = MusicMode::nobody; music("mus_code_blue"); startled(); }),
    say(230, "4652-4653 vavor_mug, 4654-4656 melody_concerned, 4671 spr_dot"),
    hold(235, he_runs_past_them, [] {
        stand(*dizo, Facing::right); stand(*ravodo, Facing::right);
        all_three_turn(Facing::left);
    }),
    say(240, "4657 vavor_mug, 4659 dizo_concerned, 4660 melody_concerned, 4661 ravodo_mug, 4662-4663 dizo_concerned, "
             "4664 ravodo_mug, 4665 melody_concerned"),
    once(245, towards_each_other),
    say(250, "4666 melody_mad, 4667 vavor_mug, 4668 zivu_mug, 4669 vavor_mug"),
    hold(255, they_follow_him),
    fade(260, 1, 0.05, [] { music_mode = MusicMode::scene; set_gain("mus_code_blue", 0, 120); }),
    once(370, [] { chapter_banner->chapter = 4; }),
    hold(375, [] { return chapter_banner->chapter == 0; },
         [](Scene& s) { s.play(in_the_cave); }),
};
// clang-format on

// ---- Dereze collapses

constexpr The<> zorar = "obj_npc_zorar_cutscene_right", viriv = "obj_npc_viriv_cutscene_right",
                dereze = "obj_npc_dereze_cutscene_right";
bool collapses(Scene& s) {
    constexpr Sprite dying = "spr_dereze_dying_beta";
    if (s.wait++ == 0) {
        sound("snd_footstep");
        music_steps_back();
        dereze->pose(dying, 0, 0.25);
        turn(*zorar, Facing::up);
        turn(*viriv, Facing::up);
    }
    return dereze->sprite != dying || dereze->frame >= 6;
}
void lies_in_the_dust() {
    sound("snd_drop");
    dereze->frame = 7;
    dereze->rate = 0;
    for (const double aside : {-14, 12})
        effect("dust_effect1", dereze->x + aside, dereze->y - 2, {.depth = -4000, .tint = 0x7caacf});
}
void only_his_shoulder() {
    lights_out();
    light_up("spr_light_shoulder", dereze->x - 3, dereze->y - 6, 1);
}
// clang-format off
constexpr Row landed[] = {
    once(5, [] {
        dusk_falls();
        light_up("spr_light_fissure", 862, 1400, 0.12);
        stand_in({});
    }),
    fade(8, 0, 0.01),
    say(68, "4603 zorar_yell, 4604 viriv_mad, 4605-4606 dereze_hurt, 4607 zorar_curious, 4608 dereze_hurt"),
    hold(73, collapses, lies_in_the_dust),
    say(78, "4609-4611 zorar_yell"),
    passing(83, only_his_shoulder),
    hold(88, in_the_dark, [](Scene& s) { unseen_in("rm_20_vss_floor_3_corridors", 487, 136); s.play(on_the_station); }),
};
// clang-format on

// ---- a ship flies over the party

enum { ship, first_drones, more_drones = 5 };
constexpr double far_up = 250;
void ship_comes(Scene& s) {
    mark_view();
    s[ship] = create("obj_skybattle_ship_2", heroine->x + far_up, heroine->y - far_up, -100);
    s[ship]->sprite = "spr_veltrix_ship_down";
}
template <int from>
void drones_leave(Scene& s) {
    constexpr struct {
        Sprite look;
        double right, down;
    } four[] = {{"spr_drone_upleft", -1, -1},
                {"spr_drone_upleft", 1, -1},
                {"spr_drone_right_ow", 1.5, 0},
                {"spr_drone_right_ow", -1.5, 0}};
    sound("snd_drone");
    for (int i = 0; i < 4; ++i) {
        const Handle drone = s[from + i] = create("obj_cutscene_actor", runner->x, runner->y, -80);
        drone->pose(four[i].look, 0, 1);
        drone->xscale = i % 2 ? -1 : 1;
        drone->hspeed = four[i].right;
        drone->vspeed = four[i].down;
    }
}
bool view_up(double step) {
    if (step > 0 ? runner->x >= heroine->x + far_up : runner->x <= heroine->x) return true;
    runner->x += step;
    runner->y -= step;
    return false;
}
// clang-format off
constexpr Row the_ship[] = {
    once(5, ship_comes),
    say(15, "5000 dereze_mug"),
    hold(20, [] { return view_up(2.5); }),
    once(80, drones_leave<first_drones>),
    once(140, drones_leave<more_drones>),
    hold(200, [](Scene& s) {
        if (s.wait == 4) { sound("snd_flyby"); s[ship]->vspeed = 2; }
        return s.waited(45);
    }),
    hold(205, [] { return view_up(-2.5); }, [] { camera->follow("obj_char_player"); }),
    say(210, "5001 viriv_shook, 5002 zorar_yell, 5003-5004 dereze_mug"),
    once(215, [](Scene& s) {
        for (const Handle one : s.made) destroy(one);
        s.end({.story = 84});
    }),
};
// clang-format on

// ---- the heroine glows, and hears the voice of a lost person

void it_shows() {
    sound("snd_tavi2");
    effect("spr_tavi", heroine->x, heroine->y - 8, {.depth = depths::glow});
}
// clang-format off
constexpr Row the_gift[] = {
    hold(4, comes_beside),
    once(5, [] {
        music_mode = MusicMode::scene;
        turn(*dereze_follower, Facing::right);
        heroine->sprite = "spr_zorar_left";
    }),
    fade(11, 0.5, 0.01, [] { silence(); it_shows(); }),
    fade(71, 0, 0.01, [] { exclaim(*heroine); light_up("spr_light_core", heroine->x, heroine->y, 0.35); }),
    say(76, "4968-4969 zorar_yell, 4970-4971 dereze_mug, 4972 zorar_sad, 4973-4976 dereze_mug"),
    once(81, [] { heroine->sprite = "spr_zorar_left_eyesclosed"; }),
    fade(131, 0.5, 0.01, it_shows),
    say(181, "4977-4979 spr_dot"),
    fade(186, 0, 0.01, [] { exclaim(*heroine); heroine->sprite = "spr_zorar_left"; }),
    say(191, "4980 zorar_yell, 4981 zorar_sad, 4982 dereze_mug, 4960 dereze_mug, 4983 dereze_mug, 4961 zorar_yell, "
             "4962 viriv_shook, 4963-4964 dereze_mug, 4984-4985 dereze_mug, 4986 zorar_sad, 4987-4988 dereze_mug, "
             "4989 zorar_yell, 4990-4991 dereze_mug, 4992-4993 zorar_pout, 4994-4995 dereze_mug, "
             "4996-4997 zorar_curious, 4998-4999 dereze_mug"),
    once(196, [](Scene& s) {
        music_mode = MusicMode::room;
        lights_out();
        stay_beside();
        s.end({.story = story::replia_appears});
    }),
};
// clang-format on

// ---- the summit, from where the lost town should be seen

enum { small_core };
// clang-format off
constexpr Row on_the_summit[] = {
    hold(4, [] {
        heroine->posing = true;
        return together({walk_to(*viriv_follower, heroine->x, heroine->y + 32, Facing::up, 1.5),
                         walk_to(*dereze_follower, heroine->x - 24, heroine->y, Facing::up, 1.5)});
    }),
    once(5, [](Scene& s) {
        all_look(Facing::right);
        exclaim(*dereze_follower);
        s[small_core] = create("obj_actor", heroine->x + 22, heroine->y - 2, -heroine->y);
        s[small_core]->pose("spr_anticore_noshadow", 0, 0.1);
    }),
    say(15, "4846 dereze_mug, 4847-4848 zorar_curious"),
    once(20, [] {
        sound("snd_notice");
        turn(*heroine, Facing::left);
        exclaim(*viriv_follower);
    }),
    say(25, "4849 viriv_mug, 4850 dereze_mug, 4851 zorar_curious, 4852-4855 dereze_mug, 4856 zorar_mug, "
            "4857 zorar_happy, 4858 dereze_shy, 4859-4860 dereze_mug, 4861-4862 zorar_curious, 4863-4864 zorar_mug, "
            "4865 dereze_mug, 4866 zorar_heh, 4867 dereze_mug, 4868 zorar_heh, 4869-4870 dereze_shy, "
            "4871-4872 dereze_mug"),
    once(30, [](Scene& s) {
        destroy(s[small_core]);
        heroine->posing = false;
        s.end({.story = 89});
    }),
};

constexpr Row magnesia[] = {
    once(5, [] { heroine->posing = true; all_look(Facing::up); exclaim(*viriv_follower); mark_view(); }),
    say(15, "3528 viriv_mug"),
    hold(20, [] { return slid_to(runner->y, 285, -2.5) && slid_to(runner->x, 480, 2.5); }),
    say_unseen(80, "3529 zorar_mug, 3530-3531 zorar_sad, 5107 zorar_sad, 3540 dereze_mug"),
    hold(85, [] { return slid_to(runner->y, heroine->y, 2.5) && slid_to(runner->x, heroine->x, -2.5); }, [] {
        turn(*dereze_follower, Facing::right);
        turn(*heroine, Facing::left);
        turn(*viriv_follower, Facing::right);
        camera->follow("obj_char_player");
    }),
    say(90, "3532-3533 zorar_mug, 3534 viriv_sad, 3535-3536 zorar_sad, 3537-3538 viriv_goof, 3539 zorar_sad"),
    once(95, [] { turn(*heroine, Facing::up); }),
    say(120, "3540 spr_dot, 3540, 3540, 3541 viriv_sad"),
    once(125, [] { turn(*heroine, Facing::left); }),
    say(130, "3542-3543 zorar_mug"),
    once(135, [] { turn(*viriv_follower, Facing::up); }),
    say(140, "3540 spr_dot, 3540, 3540, 3544 zorar_curious"),
    once(145, [] { turn(*viriv_follower, Facing::right); }),
    say(150, "3545 viriv_happy"),
    once(155, [] { turn(*viriv_follower, Facing::left); exclaim(*heroine); }),
    say(180, "5108-5109 zorar_curious"),
    once(185, [] { turn(*dereze_follower, Facing::left); ponder(*dereze_follower); }),
    say(190, "3540 spr_dot, 3540, 3540, 5111 dereze_sad"),
    once(195, [] { turn(*dereze_follower, Facing::right); }),
    say(200, "5112-5113 dereze_mug, 5114 viriv_shook, 5115 viriv_goof, 5116 zorar_curious"),
    once(205, [](Scene& s) {
        heroine->posing = false;
        // the party takes along the sock that hung on this lantern
        each("prop_lantern_sock", [](Instance& it) { it.sprite = "prop_lantern_dead"; });
        s.end({.story = story::silica_open});
    }),
};
// clang-format on
const Scenes here{{scenes::landed, landed, by_the_fire},
                  {scenes::the_ship, the_ship},
                  {scenes::the_gift, the_gift},
                  {scenes::on_the_summit, on_the_summit},
                  {scenes::magnesia, magnesia}};
}
