#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// An evening in Silica, and the fight against Vavor, Revaze and Zivu, who were sent after the party.
namespace {
// ---- the evening at the table

constexpr The<> her = "obj_npc_zorar_cutscene_down", viriv = "obj_npc_viriv_cutscene_left", evening = "camera_target_6";
constexpr std::initializer_list<Kind> at_the_table = {her.kind, viriv.kind, "obj_npc_dereze_cutscene_right"};
constexpr The<> free_chair = "prop_chair_gold";
enum { bowl, guests };
void guests_sit_down(Scene& s) {
    constexpr struct {
        Sprite look;
        double x, y;  // px from the heroine
        Facing way;
    } all[] = {{"spr_npc_silica_15", -92, -6, Facing::right},
               {"spr_npc_silica_9", 92, -2, Facing::left},
               {"spr_npc_silica_6", 86, 32, Facing::up}};
    int who = guests;
    for (const auto& one : all) {
        const Handle guest = s[who++] = create("obj_cutscene_actor", her->x + one.x, her->y + one.y, -her->y - one.y);
        guest->pose(one.look, 0, 0);
        turn(*guest, one.way);
    }
}
void they_wave_at_the_wall(Scene& s) {
    for (int who = guests; who < guests + 3; ++who) {
        turn(*s[who], Facing::up);
        smile(*s[who]);
    }
}
void he_gets_a_bowl(Scene& s) {
    if (!free_chair) return;
    s[bowl] = create("obj_cutscene_actor", free_chair->x + 2, free_chair->y - 37, -free_chair->y);
    s[bowl]->pose("prop_bowl_cracked", 0, 0);
}
// clang-format off
constexpr Row an_evening[] = {
    once(5, [] { all_look(Facing::right); close_behind(); }),
    hold(10, [] { return walk_right(*heroine, 662, 1.5); }, [] {
        heroine->posing = true;
        mark_view();
        all_look(Facing::right);
        turn(*heroine, Facing::left);
    }),
    say(15, "5117 zorar_happy, 5118 dereze_mug, 5119 zorar_mug"),
    once(20, [] { exclaim(*heroine); turn(*heroine, Facing::up); }),
    say(25, "5120 zorar_mug"),
    hold(30, [] { return slid_to(runner->y, 400, -2.5); }),
    say_unseen(35, "5121 zorar_curious, 5122 zorar_happy, 5123 viriv_hmph, 5124-5125 dereze_mug, 5126 viriv_hmph, "
                   "5155 zorar_curious"),
    fade(40, 1, 0.01, [] {
        music_mode = MusicMode::scene;
        camera->cut_to(evening.kind);
        silence();
    }),
    say(160, "5156 spr_dot"),
    once(280, [](Scene& s) {
        stand_in(at_the_table);
        guests_sit_down(s);
        music("mus_heartfelt_calm");
    }),
    fade(290, 0, 0.01),
    say(350, "5127 zorar_yum, 5128 zorar_heh, 5129 dereze_shy, 5130-5131 zorar_yum, 5132 viriv_heh, 5133 zorar_mug, "
             "5134-5135 dereze_mug, 5136 zorar_happy, 5137 dereze_shy, 5138-5141 dereze_happy, 5142-5145 dereze_sad, "
             "5146 dereze_heartfelt, 5147 dereze_happy"),
    once(355, [] { silence(); music_mode = MusicMode::room; exclaim(*her); exclaim(*viriv); }),
    say(360, "5148 zorar_happy, 5149 viriv_happy, 5150 viriv_hmph, 5151 dereze_mug, 5152 viriv_heh, 5154 viriv_yell"),
    once(365, [] { ponder(*her); }),
    say(370, "5017 zorar_curious, 5153 dereze_mug, 5005-5006 dereze_shy, 5007 zorar_curious, 5008 dereze_shy"),
    once(375, [] { exclaim(*her); exclaim(*viriv); }),
    say(420, "5009-5010 zorar_yell, 5011 dereze_shy, 5012 zorar_yell, 5013 dereze_mug, 5014 zorar_yell, "
             "5015-5016 dereze_mug, 5021-5022 zorar_yell, 5023-5028 dereze_mug, 5029 zorar_curious, 5030 viriv_goof, "
             "5031 zorar_mug, 5032-5033 viriv_hmph, 5034 dereze_shy, 5035 zorar_curious, 5036-5038 viriv_hmph, "
             "5039 dereze_shy, 5040 viriv_hmph, 5041 zorar_curious, 5042 viriv_hmph, 5043 dereze_shy"),
    fade(425, 1, 0.01, [] { camera->cut_to("obj_char_player"); }),
    once(430, [](Scene& s) {
        take_over_from(at_the_table);
        for (const Handle one : s.made) destroy(one);
    }),
    fade(435, 0, 0.01, [] {
        heroine->loose = heroine->posing = false;
        regroup();
    }),
    ends(440, {.story = story::pod_to_repair, .objective = 36}),
};
const KeepsHead the_pot{"prop_soup_pot"};
constexpr Cue at_supper[] = {{5149, he_gets_a_bowl}, {5152, they_wave_at_the_wall}};
// clang-format on

// ---- the shore, where Dereze comes each year, alone

enum { viriv_there, he_there };
bool to_the_spot(Scene& s) {
    close_behind();
    view_from_her(s);
    return to_the_shore(1.5);
}
void he_stays() {
    ponder(*heroine);
    turn(*heroine, Facing::left);
}
void leave_him(Scene& s) {
    s[viriv_there] = create("obj_npc_viriv_cutscene_right", viriv_follower->x, viriv_follower->y);
    s[he_there] = create("obj_npc_dereze_cutscene_right", dereze_follower->x, dereze_follower->y);
    s[viriv_there]->sprite = "spr_viriv_downright";
    s[viriv_there]->visible = s[he_there]->visible = true;
    viriv_follower->visible = false;
}
bool strolls_down(Instance& who, Sprite look) {
    if (who.y > 800) {
        stand(who);
        return true;
    }
    ++who.y;
    who.x += 0.75;
    who.sprite = look;
    who.rate = 1;
    return false;
}
bool she_walks_ahead(Scene& s) {
    if (!s[he_there]) leave_him(s);
    if (!strolls_down(*heroine, "spr_zorar_downright")) {
        s[viriv_there]->x = viriv_follower->x;
        s[viriv_there]->y = viriv_follower->y;
        return false;
    }
    return slid_to(s.owner->x, s[he_there]->x, -0.5);
}
bool he_comes_along(Scene& s) { return strolls_down(*s[he_there], "spr_dereze_downright") && faded(1, 0.01); }
// clang-format off
constexpr Row the_shore[] = {
    hold(5, to_the_spot),
    once(10, he_stays),
    say(15, "5097 zorar_mug, 5098 zorar_curious, 5103-5104 dereze_mug, 5105 zorar_mug"),
    hold(20, she_walks_ahead),
    say(80, "5106 dereze_mug"),
    once(100, [](Scene& s) { s[he_there]->sprite = "spr_dereze_left"; }),
    say_unseen(105, "5157-5164 dereze_mug, 5165 zorar_mug"),
    once(110, [](Scene& s) { s[he_there]->sprite = "spr_dereze_downright"; }),
    say(115, "5166-5168 dereze_mug"),
    hold(140, he_comes_along, [](Scene& s) {
        camera->follow("obj_char_player");
        destroy(s[viriv_there]); destroy(s[he_there]);
        heroine->loose = false;
        regroup();
    }),
    fade(240, 0, 0.01, [](Scene& s) { s.end({.story = story::low_tide, .objective = 38}); }),
};
constexpr PlacedScene shore[] = {
    {.kind = "obj_cutsc_ch2_7", .script = the_shore, .when = {.story = story::second_battle_over},
     .begins = Begins::on_touch, .story = 97}};
// clang-format on

// ---- Vavor, Revaze and Zivu have orders to stop the party

constexpr The<> vavor = "obj_npc_vavor_cutscene_boss", revaze = "obj_npc_melody_cutscene_boss",
                zivu = "obj_npc_zivu_cutscene_boss", zorar = "obj_npc_zorar_cutscene_right", flying_in = "obj_melody",
                dereze = "obj_npc_dereze_cutscene_4", third = "obj_npc_viriv_cutscene_right";
constexpr double without_gems = 48;  // px; gems and a staff rise above their heads
const KeepsHead they_talk[] = {KeepsHead{vavor.kind, without_gems}, KeepsHead{revaze.kind, without_gems},
                               KeepsHead{zivu.kind, without_gems}};
constexpr std::initializer_list<Kind> rivals = {vavor.kind, revaze.kind, zivu.kind},
                                      ours = {zorar.kind, dereze.kind, third.kind};

bool up_to_them() {
    heroine->posing = true;
    return together({view_moved(vavor->x, vavor->y + 8, 1.5), walk_to(*heroine, zorar->x, zorar->y, Facing::up, 1.5),
                     walk_to(*viriv_follower, third->x, third->y, Facing::up, 1.5),
                     walk_to(*dereze_follower, dereze->x, dereze->y, Facing::up, 1.5)});
}
void trade_places() {
    zorar->pose("spr_zorar_up", 0, 0);
    dereze->pose("spr_dereze_up", 0, 0);
    third->pose("spr_viriv_up", 0, 0.125);
    stand_in(ours);
}
void fight_rivals() {
    hide(rivals);
    hide(ours);
    hide({flying_in.kind});
    game.camera_speed = 0.25;
    challenge({.enemies = {foes::vavor, foes::revaze, foes::zivu},
               .centre = *runner,
               .boss = Boss::three_rivals,
               .in_place = true,
               .after = &endings::squad});
}
void before_the_gate() {
    for (Instance* one : {&*vavor, &*revaze, &*zivu}) one->depth = -one->y;
}
void get_up() {
    vavor->pose("spr_vavor_down", 0, 0);
    revaze->pose("spr_melody_down", 0, 0);
    zivu->pose("spr_zivu_down", 0, 0);
    sound("snd_footstep");
}
// clang-format off
constexpr Row orders[] = {
    once(5, [] {
        game.story = story::rivals_at_the_ruins;
        show({vavor.kind, flying_in.kind, zivu.kind});
        vavor->rate = 1;
        each(us, exclaim);
        mark_view();
    }),
    hold(45, up_to_them, trade_places),
    say(60, "924001 vavor_firedup, 924002 zorar_curious, 924003 zivu_shy, 924004 vavor_mad"),
    passing(65, battle_nears),
    hold(70, warning_seen),
    once(120, [] { runner->x = vavor->x; runner->y = vavor->y; fight_rivals(); }),
    hold(200, battle_over, [] {
        battle_overlays(false);
        music_mode = MusicMode::room;
        before_the_gate();
    }),
    say(260, "924005 vavor_mad, 924006 zivu_shy"),
    once(265, get_up),
    say(320, "924007 melody_concerned, 924008 zorar_sad"),
    once(325, [] { ponder(*revaze); ponder(*vavor); ponder(*zivu); }),
    say(390, "924009 melody_concerned, 924010 vavor_mug, 924011 dereze_mug, 924012 vavor_smirk"),
    fade(400, 1, 0.05, [] {
        heroine->x = zorar->x; heroine->y = zorar->y;
        turn(Facing::up);
        hide(rivals); hide({"prop_ruin_gate"});
        show({"prop_ruin_gate_open"});
        take_over_from(ours);
        return_to_room();
    }),
    fade(460, 0, 0.05, [](Scene& s) { s.end({.story = story::ruins_found, .objective = 39}); }),
};

// ---- the heroine's speech on the way to the ship

constexpr Row a_speech[] = {
    hold(5, comes_beside),
    once(60, [] { turn(*heroine, Facing::down); ponder(*heroine); }),
    say(120, "924020 zorar_mug, 924021 viriv_mug, 924022 zorar_yell"),
    once(125, [] { exclaim(*viriv_follower); exclaim(*dereze_follower); }),
    say(180, "924023 viriv_sad, 924024 zorar_sad, 924025 dereze_mug"),
    once(190, [](Scene& s) { stay_beside(); s.end({.story = story::heading_home}); }),
};
// clang-format on
const Scenes here{
    {scenes::evening_in_silica, an_evening, at_supper}, {scenes::orders, orders}, {scenes::a_speech, a_speech}};
const PlacedScenes by_the_sea(shore);
}
