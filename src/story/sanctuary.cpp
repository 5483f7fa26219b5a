#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/state.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/chapter_5.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// Scenes in the sanctuary behind the gate: the party parts on three paths, the General explains what he has done, and
// the party fights him and then Chaos.
namespace {
constexpr The<> zorar = "obj_npc_zorar_cutscene_up", dereze = "obj_npc_dereze_cutscene_up",
                viriv = "obj_npc_viriv_cutscene_up", saros = "obj_sanctuary_saros", viruzo = "obj_sanctuary_viruzo";

// loads the room anew without the party, which the scene's own figures replace
void again_unseen(RoomName room, double x, double y) {
    hide(us);
    warp({.room = room, .x = x, .y = y, .walk_layer = walk_layers::ground, .hidden = true, .replaces = true});
}
bool goes_dark(double pace) {
    heroine->stop();
    return faded(1, pace);
}

// ---- the first hall of the sanctuary

void joins_her(Instance& figure, Follower& follower) {
    figure.visible = false;
    follower.visible = true;
    follower.x = heroine->x;
    follower.y = heroine->y;
}
bool both_join_her() {
    const bool she = walk_right(*viriv, zorar->x), he = walk_left(*dereze, zorar->x);
    if (she) joins_her(*viriv, *viriv_follower);
    if (he) joins_her(*dereze, *dereze_follower);
    return she && he;
}
// clang-format off
constexpr Row strokes_on_the_wall[] = {
    hold(5, [] { game.story = 136; return goes_dark(0.01); }, [] {
        camera->follow("obj_char_player");
        again_unseen("rm_67_sanctuary_1", 812, 665);
    }),
    hold(10, [] { show(three); return faded(0, 0.01); }),
    say(15, "7402-7403 viriv_mug, 7398-7399 spr_dot"),
    once(20, [] { turn(*zorar, Facing::right); turn(*dereze, Facing::left); turn(*viriv, Facing::right); }),
    say(25, "7404-7406 dereze_mug, 7407-7408 zorar_mug, 7412-7413 dereze_shy, 7414 zorar_mug, 7415-7416 zorar_happy, "
            "7417 zorar_heh, 7418 dereze_happy"),
    hold(30, both_join_her, [](Scene& s) {
        hide({zorar.kind});
        show({"obj_char_player"});
        music_mode = MusicMode::room;
        s.end({.story = 137});
    }),
};
// clang-format on

// ---- three paths: the heroine, Viriv and Dereze part

constexpr The<> on_the_left = "obj_team_viriv", on_the_right = "obj_team_dereze";

void apart() {
    hide({"obj_viriv_follow", "obj_dereze_follow"});
    heroine->x = 1289;
    heroine->y = 640;
    heroine->pose("spr_zorar_up", 0, 0);
    create(on_the_left.kind, 1265, 655, -5)->pose("spr_viriv_up", 0, 0);
    create(on_the_right.kind, 1313, 655, -5)->pose("spr_dereze_up", 0, 0);
}
void both_look(Facing hers, Facing his) {
    turn(*on_the_left, hers);
    turn(*on_the_right, his);
}
constexpr struct {
    Kind barrier, sign;
} barriers[] = {{"obj_obstacle_viriv_1", "obj_obstacle_viriv_interact_1"},
                {"obj_obstacle_dereze_1", "obj_obstacle_dereze_interact_1"}};
bool barriers_fade() {
    bool gone = true;
    for (const auto& one : barriers)
        each(one.barrier, [&](Instance& it) {
            it.alpha = step_to(it.alpha, 0, 0.01);
            if (it.alpha > 0)
                gone = false;
            else {
                destroy(it);
                destroy_all(one.sign);
            }
        });
    return gone;
}
void view_goes_to(Kind whom) {
    camera->follow(whom);
    game.camera_speed = 0.2;
}
// clang-format off
constexpr Row three_paths[] = {
    hold(5, [] { game.objective = objectives::on_the_bridges; return goes_dark(0.01); }, apart),
    hold(10, [] { return camera->y <= heroine->y + 1 && faded(0, 0.01); }, [] { ponder(*heroine); }),
    say(15, "7419-7420 zorar_yell"),
    once(20, [] {
        both_look(Facing::left, Facing::right);
        turn(*heroine, Facing::down);
        ponder(*on_the_right); ponder(*on_the_left);
    }),
    say(25, "7421 dereze_mug"),
    once(30, [] { both_look(Facing::right, Facing::left); }),
    say(35, "7422 dereze_happy, 7423 viriv_heh"),
    once(40, [] { both_look(Facing::left, Facing::right); sound("snd_get"); }),
    hold(45, barriers_fade),
    once(50, [] { both_look(Facing::right, Facing::left); turn(*heroine, Facing::down); exclaim(*heroine); }),
    say(55, "7424 zorar_mug, 7425 viriv_mug, 7426 viriv_wink, 7427-7429 dereze_mug, 7430 zorar_curious, "
            "7431-7433 dereze_happy"),
    once(60, [] { view_goes_to(on_the_left.kind); turn(*on_the_left, Facing::left); }),
    hold(65, [] { return walk_left(*on_the_left, 1133, 1.5); }, [] { turn(*on_the_left, Facing::down); }),
    once(70, [] { view_goes_to(on_the_right.kind); turn(*on_the_right, Facing::right); }),
    hold(120, [] { return walk_right(*on_the_right, 1445, 1.5); }, [] { stand(*on_the_right, Facing::down); }),
    once(125, [] { view_goes_to("obj_char_player"); turn(*heroine, Facing::up); }),
    say(200, "7434 zorar_happy, 7435-7436 dereze_happy, 7437 viriv_happy"),
    once(205, [](Scene& s) { music_mode = MusicMode::room; s.end({.story = story::parted}); }),
};
// clang-format on

// ---- the General talks to Viruzo

constexpr The<> here_they_fight = "cutscene_141_chaos_saros";
constexpr The<> gold_disc = "prop_floor_plate_gold";
// The y at which the view shows the General and Viruzo, and the y at which it also shows the party behind them
constexpr double two_men = 240, three_behind = 310;

bool view_at(double y, double speed = 0.5) { return view_moved(runner->x, y, speed); }
// The gold disc under Viruzo is the only light here. Each time the General vanishes he leaves a scar on the ground, and
// the disc loses a ring of its gold.
constexpr Sprite scar = "spr_violet_scar";
void light_of_the_gold() {
    if (!gold_disc) return;
    night_falls(0x603040);
    light_up("spr_light_disc", gold_disc->x, gold_disc->y - 24, 0);
}
void he_goes() {
    create("obj_actor", saros->x, saros->y, 90)->pose(scar, 0, 0);
    ++gold_disc->frame;
    light_grows(1 - 0.2 * gold_disc->frame);
    saros->pose("spr_saros_despawn", 0, 1);
    sound("snd_comet");
}
bool gone() { return saros->sprite == "spr_blank"; }
void he_comes(double x, double y, int viruzo_looks) {
    saros->x = x;
    saros->y = y;
    saros->depth = std::max(-y, viruzo->depth + 1);  // Viruzo is always seen whole
    saros->pose("spr_saros_spawn_sanctuary", 0, 1);
    viruzo->frame = viruzo_looks;
}
void he_strikes() {
    saros->pose("spr_chaos_saros_attack", 0, 1);
    sound("snd_photonfield");
}
void ponders() { create("obj_dotdotdot", saros->x + 2, saros->y - 42, depths::bubbles); }

// Two fists hit Viruzo from both sides. When their animation ends, the screen turns white.
struct Fist : Instance {
    double side = 1;
    void start() override {
        side = is("obj_phase_punch_sanctuary_2") ? 1 : -1;
        depth = -500;
        rate = 1;
    }
    void step() override {
        x = glide(x, viruzo->x + 26 * side, 0.1);
        y = glide(y, viruzo->y - 8, 0.1);
    }
    void animation_end() override {
        if (side > 0) {
            runner->white = 1;
            gold_disc->frame = info(gold_disc->sprite).frames - 1;
            lights_out();
            night_ends();
            sound("snd_darkshot");
            shake();
            go_on();
        }
        destroy(*this);
    }
};
bool he_still_stands() {  // after the blow the gold disc becomes whole again, and the scars on the ground fade
    const bool seen = whitened(0, 0.05);
    if (gold_disc) gold_disc->frame = step_to(gold_disc->frame, 0, 1 / 5.0);
    const double open = gold_disc ? gold_disc->frame / 2 : runner->white;
    each("obj_actor", [&](Instance& it) {
        if (it.sprite == scar) it.alpha = std::min(it.alpha, open);
    });
    return seen;
}
void two_fists() {
    sound("snd_quenby_wormhole_open");
    create("obj_phase_punch_sanctuary", saros->x, saros->y, -500);
    create("obj_phase_punch_sanctuary_2", saros->x, saros->y, -500);
}

// The watch that he had in his hand at the gate. Each frame of its picture is a minute; in the fifth it is shut, like
// the gate.
void watch_in_his_hand() {
    if (!info(saros->sprite).own) appears("spr_watch", saros->x + 10, saros->y - 11, depths::glow, 0.05);
}
constexpr Cue ten_minutes[] = {{6659, watch_in_his_hand}, {6660, shows<2>}, {6855, shows<4>},
                               {6662, shows<5>},          {6683, shows<9>}, {6684, shows<Tale::nothing>}};
// clang-format off
constexpr Row his_account[] = {
    hold(5, [] { return goes_dark(0.005); }, [] {
        fall_silent();
        view_from(saros->x, two_men);
        again_unseen("rm_69_sanctuary_3", 207, 296);
    }),
    hold(10, [] { show(three); return faded(0, 0.005); }, [] { music("mus_mad_scientist"); }),
    say(15, "6594 saros_chaos"),
    once(60, [] { saros->sprite = "spr_chaos_saros_back_idle"; }),
    hold(65, [] { return view_at(155); }),
    say(70, "6595 saros_chaos"),
    hold(75, [] { return view_at(two_men); }, [] { saros->sprite = "spr_chaos_saros_idle"; }),
    say(80, "6596-6597 viruzo_yell"),
    once(85, [] { saros->sprite = "spr_chaos_saros_back_idle"; }),
    say(90, "6598-6600 saros_chaos"),
    once(95, [] { ponders(); light_of_the_gold(); }),
    once(180, [] { saros->sprite = "spr_chaos_saros_idle"; }),
    say(185, "6601 saros_chaos, 6602 viruzo_eyesclosed, 6603 viruzo_concerned, 6604-6608 saros_chaos"),
    once(190, he_goes),
    hold(195, gone, [] { he_comes(182, 282, 1); camera->follow(saros.kind); }),
    await(200, "obj_sanctuary_saros"),
    say(205, "6609-6613 saros_chaos, 6614 viruzo_concerned"),
    once(210, he_goes),
    hold(215, gone, [] { he_comes(232, 282, 2); camera->cut(); }),
    await(220, "obj_sanctuary_saros"),
    say(225, "6615-6616 saros_chaos, 6617-6619 viruzo_yell, 6620-6624 saros_chaos, 6625 viruzo_concerned, "
             "6626 viruzo_yell, 6627 saros_chaos"),
    once(230, he_goes),
    hold(235, gone, [] { he_comes(208, 245, 0); camera->follow(runner.kind); }),
    await(240, "obj_sanctuary_saros"),
    say(245, "6628-6632 saros_chaos, 6656"),
    once(250, he_strikes),
    await(255, "obj_sanctuary_saros"),
    say(260, "6633-6636 saros_chaos"),
    once(265, [] { saros->sprite = "spr_chaos_saros_back_idle"; ponders(); }),
    say(370, "6637-6640 saros_chaos"),
    once(375, [] { saros->sprite = "spr_chaos_saros_idle"; }),
    say(435, "6641 saros_chaos, 6642 viruzo_yell, 6643-6644 saros_chaos, 6645-6647 viruzo_yell, 6682, "
             "6667 viruzo_concerned, 6668-6670 saros_chaos, 6648, 6657, 6671-6677 viruzo_yell, 6678 saros_chaos, "
             "6659-6661, 6854-6858, 6662, 6688, 6679 viruzo_eyesclosed, 6680-6681 viruzo_concerned, "
             "6683 saros_chaos"),
    once(440, silence),
    say(500, "6684-6687 viruzo_yell, 6663-6665 saros_chaos, 6689, 6666, 6692"),
    once(505, two_fists),
    await(510, "obj_phase_punch_sanctuary_2"),
    hold(580, he_still_stands, [] { music("mus_save_the_world"); }),
    say(585, "6697 viruzo_proud, 6694-6696 saros_chaos"),
    once(590, [] { turn(three, Facing::down); viruzo->sprite = "spr_viruzo_down"; }),
    hold(595, [] { return view_at(three_behind); }),
    say(630, "6698-6701 viruzo_worried, 6702 zorar_sad, 6703-6704 viruzo_worried, 6705 zorar_mug, 6706 zorar_yell"),
    once(635, [] { silence(); turn(three, Facing::up); viruzo->sprite = "spr_viruzo_up"; }),
    hold(640, [] { return view_at(here_they_fight->y); }, [] { ponders(); saros->sprite = "spr_chaos_saros_idle"; }),
    say(700, "6707-6708 saros_chaos, 6709 zorar_yell, 7439, 7441-7444, 7440 saros_chaos, 6710-6711, "
             "6712-6713 zorar_yell, 6714-6716 saros_chaos"),
    once(705, [] { each(three, exclaim); music("mus_revelation"); }),
    say(765, "6717 zorar_yell, 6718-6719 viruzo_yell, 6720-6721 saros_chaos, 6725-6734, 6735 viruzo_yell, "
             "6736-6746 saros_chaos"),
    once(770, [] { ponder(*zorar); silence(); }),
    say(830, "6747-6748 zorar_sad"),
    once(835, [] { zorar->sprite = "spr_zorar_gunpose_up"; sound("snd_footstep"); }),
    say(840, "6749-6750 zorar_gun"),
    once(845, [] { saros->sprite = "spr_chaos_saros_laugh"; }),
    say(850, "6751 saros_chaos"),
    once(900, he_strikes),
    await(905, "obj_sanctuary_saros"),
    once(910, [] { music("mus_hyper_zone"); }),
    say(915, "6752-6757 saros_chaos, 6758 zorar_gun, 6759-6761 saros_chaos, 7445"),
    hold(920, [] { return view_at(saros->y); }, [](Scene& s) {
        camera->follow(saros.kind);
        call(here_they_fight.kind);
        s.end({.story = story::saros_fights, .frozen = true});
    }),
};
// clang-format on
const Scenes here{{scenes::strokes_on_the_wall, strokes_on_the_wall},
                  {scenes::three_paths, three_paths},
                  {scenes::saros_tells, his_account, ten_minutes}};

// ---- the fight against the General, and Chaos, which appears behind him

constexpr std::initializer_list<Kind> friends = {"obj_npc_ravodo_cutscene_up", "obj_npc_dizo_cutscene_up",
                                                 "obj_npc_vavor_cutscene_up", "obj_npc_melody_cutscene_up",
                                                 "obj_npc_zivu_cutscene_up"};
constexpr The<> high_mark = "camera_target_8", low_mark = "camera_target_9";
constexpr The<> ravodo = "obj_npc_ravodo_cutscene_up", vavor = "obj_npc_vavor_cutscene_up",
                revaze = "obj_npc_melody_cutscene_up", zivu = "obj_npc_zivu_cutscene_up";
constexpr Tiers<Sprite> chaos_stands = "spr_chaos_idle", chaos_attacks = "spr_chaos_attack",
                        chaos_goes_on = {"spr_chaos_attack_loop", "spr_chaos_attack_ex", "spr_chaos_attack_zx"};

bool small(std::initializer_list<Kind> whom) {
    bool all = true;
    each(whom, [&](Instance& it) { all &= (it.xscale = step_to(it.xscale, 0, 0.1)) == 0; });
    return all;
}
template <int waves>
bool warned() {
    scroll_layer("Waves", waves, 0);
    return warning_seen();
}
void take_on(int enemy, Boss boss, const Aftermath& after) {
    hide(three);
    hide({saros.kind});
    heroine->stop();
    if (boss == Boss::chaos_saros && difficulty_tier() > tiers::base)
        create("obj_zx_aura", saros->x, saros->y, depths::over_fighters);
    BattlePlan plan{.enemies = {enemy}, .boss = boss, .in_place = true, .after = &after};
    if (saros) plan.centre = *saros;
    challenge(plan);
}
void attacks(const Tiers<Sprite>& looks) {
    saros->pose(looks.now(), 0, 1);
    rings(*saros, Rings::spread);
    sound("snd_photonfield");
    shake();
}
bool has_attacked() { return played_out(*saros); }
void stands_again() { saros->pose(chaos_stands.now(), 0, 1); }

void it_eats_him() {
    silence();
    sound("snd_darkshot");
    saros->pose("chaos_saros_implode", 0, 1);
    rings(*saros, Rings::close_in);
    each(three, exclaim);
}
void it_is_there() {
    each("obj_sanctuary_3_1", [](Instance& it) { it.frame = 1; });
    hide({"obj_fb_anim"});
    show({"obj_fb"});
    stands_again();
    view_from(high_mark->x, high_mark->y);
    viruzo->y += 6;  // so far down that Viruzo and the friends have left the view when their walk ends
    show(friends);
}
void friends_walk(Facing way, double speed) {
    each(friends, [&](Instance& it) {
        turn(it, way);
        it.rate = 1;
        it.vspeed = speed;
    });
}
void friends_stand() {
    each(friends, [](Instance& it) {
        it.vspeed = 0;
        stand(it);
    });
}
void viruzo_goes(Facing way, double speed) {
    viruzo->pose(way == Facing::up ? Sprite("spr_viruzo_up") : "spr_viruzo_down", 0, speed != 0);
    viruzo->vspeed = speed;
}
// The lost soldiers come for their names and look at the General. When he has said one name, the hole takes them along.
struct LostSoldier : Instance {
    void start() override { alpha = 0; }
    void step() override {
        constexpr double most = 0.7;
        const bool taken = saros->sprite == "chaos_saros_implode";
        alpha = step_to(alpha, taken ? 0 : most, 0.01);
        if (!taken) return;
        x = glide(x, saros->x, 0.03);
        y = glide(y, saros->y, 0.03);
        if (alpha == 0) destroy(*this);
    }
};
const Types lost{row<LostSoldier>("obj_lost_soldier")};
// It gets dark round the General, until he says the first name.
void they_come_for_the_list() {
    music("mus_revelation");
    night_falls(0x58323e);
    light_up("spr_light_disc", gold_disc->x, gold_disc->y - 24, 0);
    constexpr Vec beside_him[] = {{48, 26}, {60, 6}, {68, 36}, {77, 16}, {86, 46}, {92, 27}, {72, 60}};
    for (int number = 0; const Vec at : beside_him)
        for (const int side : {-1, 1}) {
            const Handle one = create("obj_lost_soldier", saros->x + side * at.x, saros->y + at.y, -saros->y - at.y);
            one->frame = number++ % info(one->sprite).frames;
            one->xscale = -side;
        }
}
void she_reaches_for_him() {
    constexpr Sprite reaches = "spr_zorar_reaches_up";
    if (!info(zorar->sprite).own || info(reaches).own) zorar->sprite = reaches;
}
constexpr Cue one_name[] = {{6808,
                             [] {
                                 lights_out();
                                 night_ends();
                             }},
                            {6810, she_reaches_for_him},
                            {6811, [] { zorar->sprite = "spr_zorar_gunpose_up"; }}};
// clang-format off
constexpr Row the_general_falls[] = {
    once(5, fall_silent),
    hold(10, [] { return small({viriv.kind, viruzo.kind}); }),
    hold(60, warned<1>),
    once(66, [] { take_on(ex(foes::saros), Boss::chaos_saros, endings::chaos_saros); }),
    hold(72, battle_over, [](Scene& s) { destroy_all("obj_zx_aura"); camera->follow(s.owner); }),
    once(161, ponders),
    say(236, "6822 saros_chaos, 6762-6763, 6764 dereze_mug, 6765 viriv_mad, 6766 zorar_yell, "
             "6767-6772 saros_chaos, 6773 zorar_curious"),
    once(241, [] { ponder(*dereze); }),
    say(246, "6774-6776 dereze_mug, 6777-6778 saros_chaos, 6779 zorar_curious, 6780 saros_chaos"),
    once(251, they_come_for_the_list),
    say(326, "6782-6785 saros_chaos, 6786 dereze_mug, 6787-6788 zorar_sad, 6789-6794 saros_chaos"),
    once(331, silence),
    say(336, "6795 zorar_yell, 6796 saros_chaos"),
    once(341, [] { music("mus_latent_tavi"); }),
    say(351, "6797-6806 zorar_yell, 6859, 6861, 6860, 6807, 6808 saros_chaos"),
    once(356, it_eats_him),
    say(416, "6809 saros_chaos, 6810 zorar_yell, 6811 dereze_mug, 6840, 6812 viriv_yell, 6814-6818 saros_chaos, "
             "6841-6847, 6850-6851"),
    once(421, [] { rings(*saros, Rings::none); sound("snd_phase_mode"); }),
    hold(426, [] { return whitened(1, 0.01); }, it_is_there),
    hold(601, [] { return whitened(0, 0.01); }, [] { music("mus_mad_scientist"); }),
    say(661, "6828 spr_dot"),
    hold(666, [] { return view_at(viruzo->y, 1); }, [] {
        viruzo_goes(Facing::down, 0);
        turn(three, Facing::down);
        each(three, exclaim);
        friends_walk(Facing::up, -1.5);
    }),
    hold(671, [] { return ravodo->y <= viruzo->y + 16; }, friends_stand),
    say(676, "6829-6830 vavor_mug"),
    hold(681, [] { return view_at(high_mark->y, 1); }, [] { viruzo_goes(Facing::up, 0); turn(three, Facing::up); }),
    say(686, "6833 dereze_mug, 6834 vavor_mug, 6835 dereze_mug, 6823"),
    hold(691, [] { return view_at(here_they_fight->y, 1); }, [] { sound("snd_chaos"); }),
    say(696, "6821 viriv_yell"),
    once(701, [] { attacks(chaos_attacks); }),
    hold(706, has_attacked),
    hold(711, [] { return view_at(viruzo->y, 1); }, [] { viruzo_goes(Facing::down, 0); turn(three, Facing::down); }),
    say(716, "7450 ravodo_mug, 7451-7452 zorar_yell, 7453 viruzo_concerned, 7454 zorar_yell, "
             "6838-6839 dereze_mug, 6852 viriv_mad, 7456 viruzo_eyesclosed, 7457-7458 viruzo_proud, "
             "7459 zorar_mug, 7461, 7462 vavor_smirk, 7463-7465 vavor_mug, 7466 zorar_mug, 7467 zorar_happy, "
             "7468 nt_warriors"),
    once(721, [] {
        viruzo_goes(Facing::down, 1);
        friends_walk(Facing::down, 1);
        turn(three, Facing::up);
        zorar->sprite = "spr_zorar_gunpose_up";
    }),
    hold(726, [] {
        viruzo->x = step_to(viruzo->x, zorar->x - 24, 1.5);  // Viruzo walks round Zorar
        return view_at(saros->y);
    }, [] { camera->follow(saros.kind); friends_stand(); viruzo_goes(Facing::down, 0); }),
    once(731, [] { silence(); sound("snd_chaos"); shake(); }),
    say(736, "6870 spr_dot"),
    hold(741, [] { return !playing("snd_chaos"); }, [] { music("mus_hyper_zone"); }),
    say(746, "6853 zorar_yell, 6862-6863, 6864 dereze_mug, 6865 zorar_yell, 6866 viriv_mad, 6867 zorar_gun",
        [] {  // Viruzo and the friends are out of view, and must stay so: from here on the view is a little lower
            viruzo->y += 12;
            each(friends, [](Instance& it) { it.y += 12; });
        }),
    once(751, [](Scene& s) {
        silence();
        camera->follow(saros.kind);
        call("cutscene_142_final_boss");
        s.end({.story = story::chaos_wakes, .frozen = true});
    }),
};
// clang-format on

// ---- the fight against Chaos

constexpr The<> shield = "obj_bshield";

template <class Look>
void shield_is(Look look, SoundName heard) {
    shield->sprite = look;
    sound(heard);
    shake();
}
void it_comes_closer() {
    shake();
    sound("snd_chaos");
    each(three, exclaim);
}
void a_light() {
    attacks(chaos_attacks);
    show({shield.kind});
    shield->pose("spr_bshield_1_spawn", 0, 1);
}
void again() {
    sound("snd_chaos");
    attacks(chaos_goes_on);
    exclaim(*zorar);
}
void jets_behind_them() {
    shield_is(Sprite("spr_bshield_2"), "snd_clink");
    each(three, exclaim);
    show({vavor.kind, revaze.kind, zivu.kind});
    vavor->y = 457;
    revaze->y = zivu->y = 469;
    for (Instance* it : {vavor.get(), revaze.get(), zivu.get()})
        if (it) turn(*it, Facing::up);
    view_from(low_mark->x, camera->y);
}
bool three_more() {
    if (!view_at(zorar->y, 1)) return false;
    const bool there = walk_up(*vavor, zorar->y + 16, 1.5);
    for (Instance* it : {revaze.get(), zivu.get()})
        if (it) walk_up(*it, zorar->y + 28, 1.5);
    return there;
}
// clang-format off
constexpr Row the_hunger[] = {
    once(5, fall_silent),
    hold(10, [] { return small({viriv.kind}); }),
    hold(60, warned<2>),
    once(66, [] {
        hide(friends); hide({viruzo.kind});
        take_on(foes::chaos, Boss::chaos, endings::chaos);
    }),
    hold(72, battle_over, [] { camera->follow(low_mark.kind); }),
    once(161, [] { ponder(*zorar); }),
    say(236, "6868-6869 zorar_hurt"),
    hold(241, [] { return slid_to(saros->y, low_mark->y, 2); }, it_comes_closer),
    say(246, "6870 spr_dot"),
    once(251, a_light),
    hold(256, has_attacked, stands_again),
    once(261, [] { turn(*zorar, Facing::up); }),
    say(336, "6871-6872 dereze_hurt, 6873-6877 zorar_hurt, 6878 viriv_sad, 6879 zorar_hurt, 6880 viriv_yell, "
             "6881 viriv_sad, 6882 dereze_hurt, 6883 zorar_hurt"),
    once(341, again),
    say(351, "6884 dereze_hurt, 6885 zorar_hurt"),
    once(356, [] { silence(); rings(*saros, Rings::burst); }),
    beat(361, 90),
    say(416, "6886 zorar_hurt"),
    once(421, [] { shield_is(Sprite("spr_bshield_1_cracked"), "snd_synth_laser_2"); }),
    say(422, "6887 dereze_hurt, 6888 spr_dot"),
    once(427, jets_behind_them),
    hold(432, three_more, [] {
        music("mus_vavor_squad");
        turn(*viriv, Facing::down);
        vavor->pose("spr_vavor_shield_up", 0, 0);
    }),
    say(442, "6889 viriv_mug, 6890 vavor_confident, 6891 vavor_mug, 6893 zivu_mug"),
    once(447, [] {
        shield_is(Sprite("spr_bshield_3"), "snd_clink");
        turn(*viriv, Facing::up);
        zivu->pose("spr_zivu_shield_up", 0, 0);
    }),
    say(452, "6894 melody_mad"),
    once(457, [] { shield_is(Sprite("spr_bshield_4"), "snd_clink"); revaze->pose("spr_melody_shield_up", 0, 0); }),
    hold(502, [] { return view_at(low_mark->y, 1); }, [] {
        ponder(*vavor);
        shield_is(Sprite("spr_bshield_4_cracked"), "snd_synth_laser_2");
    }),
    say(562, "6895-6896 vavor_mad, 6897-6898 melody_mad, 7471 zorar_yell"),
    once(567, [] { rings(*saros, Rings::none); silence(); sound("snd_airlock_up"); }),
    hold(572, [] { return whitened(1, 1 / 300.0); }),
    hold(577, [] { return !playing("snd_airlock_up"); }, [] { sound("snd_quenby_wormhole_open"); }),
    fade(762, 1, 0.01),
    say(942, "6902-6903 spr_dot"),
    once(947, [](Scene& s) {
        runner->white = 0;
        music("snd_silent_wind");
        s.end({.story = story::sunset, .frozen = true});
        elsewhere("rm_70_sunset", 438, 90);
    }),
};
constexpr PlacedScene fights[] = {
    {.kind = "cutscene_141_chaos_saros", .script = the_general_falls, .always = dim_until<72>,
     .cues = one_name},
    {.kind = "cutscene_142_final_boss", .script = the_hunger, .always = dim_until<72>}};

constexpr ActorRow cast[] = {{.kind = "obj_bshield", .shadow = false, .rate = 1}};
constexpr Habit habits[] = {
    {"obj_bshield", "spr_bshield_1_spawn", "spr_bshield_1", 1},
    {"obj_sanctuary_saros", "chaos_saros_implode", {}, 0, [](Instance& it) {
         it.pose(it.sprite, info(it.sprite).frames - 1, 0);
     }}};
// clang-format on
const PlacedScenes fights_here(fights);
const Actors actors(cast, habits);
const Types types{row<Fist>("obj_phase_punch_sanctuary"), row<Fist>("obj_phase_punch_sanctuary_2")};
}
