#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/scenes.h"
#include "story/together.h"

// In the deepest room of the ruins the party learns what a core is. Then the heroine tells everybody on the station.
namespace {
using Figures = std::initializer_list<Kind>;

// ---- the torch, the only one for six people

struct Torch : Instance {  // Vavor carries the torch through the ruins, until she gives it to somebody else
    Kind holder = {};
    void start() override { visible = false; }
    void step() override {
        visible = false;
        if (holder) return follow(holder, 9, 0.36);  // she throws it, so it does not get there at once
        follow("obj_npc_vavor_cutscene_up", 13, 1);  // her arms are longer
        follow("obj_npc_vavor_cutscene_up_2", 13, 1);
    }

  private:
    void follow(Kind who, double aside, double share) {
        constexpr double hand = 15;
        const Instance* it = first(who);
        if (!it || !it->visible) return;
        visible = true;
        x = glide(x, it->x + aside, share);
        y = glide(y, it->y - hand, share);
        depth = depths::signs;
    }
};
constexpr The<Torch> torch = "obj_torch";
const Types carried{row<Torch>("obj_torch")};

// ---- a core turns white

constexpr The<> view_mark = "camera_target_5", core = "obj_anticore_ruins_cutscene", her = "obj_npc_zorar_cutscene_up",
                dereze = "obj_npc_dereze_cutscene_down", vavor = "obj_npc_vavor_cutscene_up",
                revaze = "obj_npc_melody_cutscene_up", zivu = "obj_npc_zivu_cutscene_up",
                viriv = "obj_npc_viriv_cutscene_up";
constexpr Figures friends = {vavor.kind, revaze.kind, zivu.kind, viriv.kind},
                  listeners = {her.kind, revaze.kind, vavor.kind, zivu.kind, viriv.kind};

constexpr ActorRow cast[] = {{.kind = core.kind, .shadow = false, .rate = 1}};
constexpr Habit habits[] = {{core.kind, "spr_anticore_soul", "spr_anticore_noshadow", 1}};
const Actors actors_here(cast, habits);

// The only light in this room comes from the core.
constexpr double dark = 0.56, as_wide_as_they_stand = 1.75;
void core_shines() {
    light_up("spr_light_core", core->x, core->y, dark);
    light_grows(as_wide_as_they_stand);
}
void core_alone_shines() {
    lights_out();
    core_shines();
}
void light_of_the_core() {
    // hides the core that the heroine can take later; the scene has a core of its own at the same place
    hide({"obj_anticore_ruins"});
    core_shines();
}
bool looks_up_at_the_map(Scene& s) {
    if (s.wait == 4) {
        turn(*dereze, Facing::up);
        ponder(*dereze);
    }
    return s.waited(180);
}
bool goes_to_the_core(Scene& s) {
    if (s.wait == 0 && !walk_left(*her, core->x + 24)) return false;
    if (s.wait == 0) {
        dereze->sprite = "spr_dereze_downleft";
        turn(friends, Facing::left);
    }
    return s.waited(60);
}
void core_turns_white() {
    light_grows(4);
    core->sprite = "spr_anticore_white";
    sound("snd_tavi2");
    effect("spr_tavi", core->x, core->y, {.depth = depths::glow});
}
bool listens(Scene& s) {
    ++s.wait;
    if (s.wait == 5) {
        her->pose("spr_zorar_soul_sense", 0, 1);
        sound("snd_notice");
    }
    if (s.wait == 90) {
        sound("snd_comet");
        core->pose("spr_anticore_soul", 0, 1);
    }
    if (s.wait == 150) exclaim(*her);
    if (core->sprite == "spr_anticore_soul")
        // frames 5 to 8, in which the soul is seen, are shown three times as long as the others
        core->rate = core->frame >= 5 && core->frame < 9 ? 1 / 3.0 : 1;
    if (s.wait <= 220) return false;
    if (her->x >= dereze->x) return true;
    her->x += 0.5;  // the heroine walks backwards and keeps her eyes on the core
    her->sprite = "spr_zorar_left";
    her->rate = 0.5;
    return false;
}
bool looks_up(Scene& s) {
    if (s.wait == 0) core_alone_shines();
    if (s.wait == 4) {
        turn(*dereze, Facing::up);
        silence();
    }
    return s.waited(120);
}
void he_is_home() {  // the soul has gone home: the core is only a stone now, and light falls from where the soul went
    goes_home(core->x, core->y - 28);
    core->tint = 0xa08c80;
    lights_out();
    light_up("spr_light_home", core->x, core->y, dark);
    light_grows(as_wide_as_they_stand);
    turn(*dereze, Facing::down);
}
void light_on_him() {
    turn(*dereze, Facing::up);
    lights_out();
    light_up("spr_light_dereze", core->x, core->y, dark);
}
void they_understand() {
    each(listeners, exclaim);
    turn(*dereze, Facing::down);
}
// Over the core one sees what has become of a child.
enum { a_child, forgotten, with_claws, shot };  // the frames of its picture
constexpr Cue they_listen[] = {
    {5724, light_on_him},     {5725, [] { tells("spr_told_by_core", core->x, core->y - 18); }},
    {5801, shows<forgotten>}, {5805, shows<with_claws>},
    {5807, shows<shot>},      {5808, shows<Tale::nothing>},
    {5822, they_understand},  {5860, [] { torch->holder = dereze.kind; }}};
// clang-format off
constexpr Row a_name[] = {
    passing(1, light_of_the_core),
    fade(5, 0, 0.005),
    hold(10, [] { return slid_to(view_mark->y, her->y, 0.5); },
         [] { camera->follow(her.kind); }),
    say(15, "5673-5674 dereze_mug, 5675 melody_mug, 5676 zorar_curious, 5677 dereze_mug, 5678 zivu_mug, "
            "5679-5680 dereze_mug, 5681-5682 vavor_mug, 5683 zorar_curious"),
    once(20, [] { ponder(*her); }),
    say(25, "5747 zorar_sad, 5794-5796 zorar_sad, 5746 zorar_sad, 5748 zorar_sad, 5749 vavor_smirk, 5797 melody_mug, "
            "5798 zivu_mug, 5750 viriv_wink, 5686 zorar_mug, 5745 zorar_mug"),
    hold(30, looks_up_at_the_map, [] { turn(*dereze, Facing::down); }),
    say(35, "5687 dereze_mug, 5688 zorar_curious, 5689-5691 dereze_mug, 5692 zorar_mug"),
    hold(40, goes_to_the_core, core_turns_white),
    say(45, "5695 viriv_shook, 5696 vavor_mug, 5697 zorar_mug, 5698-5699 zorar_curious, 5700 dereze_mug, "
            "5701 zorar_sad, 5702 zorar_curious, 5703-5705 zorar_sad, 5799 zorar_yell"),
    hold(50, listens, [] {
        light_grows(as_wide_as_they_stand);
        ponder(*her);
        stand(*her);
        turn(*dereze, Facing::down);
        turn(friends, Facing::up);
    }),
    say(55, "5706 zorar_yell, 5708 zorar_yell, 5710 zorar_yell, 5709 zorar_yell, 5712-5713 dereze_sad"),
    once(60, [] { music("mus_revelation"); each(listeners, exclaim); turn(*her, Facing::up); }),
    say(65, "5715 spr_dot, 5711 vavor_mug, 5716 viriv_sad, 5717 zivu_mug, 5718 dereze_mug, 5719 vavor_mug, "
            "5720 dereze_mug"),
    once(70, [] { each(listeners, exclaim); }),
    say(75, "5721-5722 zorar_yell, 5723 melody_mad, 5724-5726 dereze_mug, 5728 dereze_mug, 5800-5803 dereze_mug, "
            "5805-5808 dereze_mug, 5814 dereze_sad, 5809 dereze_sad, 5813 dereze_sad, 5815-5818 dereze_mug, "
            "5755 dereze_mug, 5821 zorar_yell, 5822 zorar_sad, 5823 vavor_mug, 5824 melody_concerned, 5825 zivu_mug, "
            "5826-5827 zorar_yell, 5828 dereze_mug, 5735-5737 dereze_mug, 5739 dereze_mug, 5829 dereze_mug, "
            "5752-5753 dereze_mug, 5754 dereze_sad, 5830 vavor_mug, 5831 dereze_mug, 5841 melody_concerned, "
            "5842 zorar_yell, 5832 zorar_yell"),
    hold(80, looks_up, [] { music("mus_latent_tavi"); }),
    say(85, "5834-5839 dereze_sad, 5844-5849 dereze_sad"),
    once(90, he_is_home),
    say(95, "5850-5851 dereze_sad, 5852 zorar_sad, 5853 zorar_cry, 5854 vavor_mug, 5855 melody_concerned, "
            "5856 zivu_mug, 5857 dereze_heartfelt, 5858 dereze_sad, 5864 dereze_sad, 5865 dereze_mug, "
            "5859 vavor_mug, 5860 dereze_heartfelt, 5866 dereze_heartfelt, 5867 vavor_firedup, 5869 zorar_happy"),
    once(160, [] { silence(); music_mode = MusicMode::room; lights_out(); turn(*dereze, Facing::right); }),
    say(240, "5870 vavor_smirk, 5871 dereze_shy, 5872-5873 vavor_mad, 5874-5876 dereze_mug, 5763 dereze_mug, "
             "5761 dereze_mug, 5762 vavor_mug, 5877 zorar_curious"),
    once(245, [] { ponder(*her); }),
    once(320, [] { exclaim(*her); }),
    say(325, "5878 zorar_happy, 5879-5880 zorar_mug, 5881 zivu_mug, 5882 zorar_mug, 5883 viriv_sad, "
             "5884-5885 zorar_yell, 5886 zorar_sad, 5887 zorar_yell, 5891 zorar_yell, 5892-5893 dereze_mug, "
             "5894-5895 zorar_mug, 5896 zorar_yell, 5888 dereze_sad, 5898 zorar_mug, 5899 dereze_mug, "
             "5778 dereze_happy, 5779 viriv_wink"),
    fade(360, 1, 0.01, [] {
        game.camera_speed = 1;
        camera->follow("obj_char_player");
        warp({.room = "rm_54_tavi_ruins_1", .x = 1006, .y = 170, .shown = true});
    }),
    fade(400, 0, 0.01, [](Scene& s) { s.end({.story = story::truth_told, .objective = 42}); }),
};
// clang-format on

// ---- a drone has overheard the talk about the core

constexpr The<> drone = "obj_npc_drone_cutscene";
// clang-format off
constexpr Row overheard[] = {
    hold(60, [] { return runner->y > 524 || (runner->y += 0.5, false); }, [] {
        if (drone) create("obj_dotdotdot", drone->x + 2, drone->y - 24, depths::over_everybody);
    }),
    fade(150, 1, 0.01, [] {
        camera->follow("obj_char_player");
        warp({.room = "rm_48_oceanus_2", .x = 342, .y = 220, .facing = Facing::down, .suit_off = true,
              .room_music = true, .banner = Warp::again});
    }),
    fade(155, 0, 0.05, [](Scene& s) { s.end({.story = story::out_of_the_ruins}); }),
};
// clang-format on

// ---- on the station: the office, the hall, the corridor

constexpr The<> office_view = "camera_target_8", dizo = "obj_npc_dizo_cutscene2", ravodo = "obj_npc_ravodo_cutscene2",
                speaker = "obj_npc_zorar_cutscene_down", at_the_door = "obj_npc_dereze_cutscene_right",
                dereze_up = "obj_npc_dereze_cutscene_up";
constexpr Figures three = {her.kind, dereze_up.kind, viriv.kind}, rivals = {vavor.kind, revaze.kind, zivu.kind},
                  on_stage = {speaker.kind,
                              "obj_npc_viriv_cutscene_down",
                              "obj_npc_dereze_cutscene_down",
                              "obj_npc_vavor_cutscene_down",
                              "obj_npc_melody_cutscene_down",
                              "obj_npc_zivu_cutscene_down",
                              "obj_npc_ravodo_cutscene_down",
                              "obj_npc_dizo_cutscene_down"},
                  crowd = {"obj_dummy_npc_1", "obj_dummy_npc_2", "obj_dummy_npc_3",
                           "obj_dummy_npc_4", "obj_dummy_npc_5", "obj_dummy_npc_6",
                           "obj_dummy_npc_7", "obj_dummy_npc_8", "obj_dummy_npc_9"},
                  in_the_corridor = {speaker.kind, "obj_npc_viriv_cutscene_left", at_the_door.kind},
                  opposite = {revaze.kind, zivu.kind, "obj_npc_ravodo_cutscene_up", "obj_npc_dizo_cutscene_up"};

void through_the_door(Figures who) {
    constexpr double below_the_picture = 34;
    show(who);
    each(who, [](Instance& it) { it.y += below_the_picture; });
}
bool they_step_in() {
    constexpr double in_the_room = 270;
    if (her->y <= 224) return true;
    for (Instance* one : {&*her, &*dereze_up, &*viriv}) --one->y;
    her->rate = dereze_up->rate = 1;
    if (her->y < in_the_room) office_view->y += 0.6;
    return false;
}
bool rivals_step_in() {
    if (vavor->y <= 256) return true;
    for (Instance* one : {&*vavor, &*revaze, &*zivu}) {
        --one->y;
        one->rate = 1;
    }
    return false;
}
enum { big_switch };
void a_stage_for_her(Scene& s) {
    create("obj_cutscene_actor", speaker->x, speaker->y + 8, -speaker->y + 20)->pose("prop_stage_small", 0, 0);
    constexpr The<> beside = "obj_npc_dizo_cutscene_down";
    s[big_switch] = create("obj_cutscene_actor", beside->x + 22, beside->y, -beside->y);
    s[big_switch]->pose("spr_veltrixhq_laser_switch", 0, 0);
}
struct Candles : Instance {  // lights a candle for one listener after the other, 16 frames apart
    int frames = 0;
    void step() override {
        constexpr int apart = 16, before_the_dark = -4500;
        const int who = frames++ / apart;
        if (frames % apart != 1 || who >= static_cast<int>(crowd.size())) return;
        if (const Instance* it = first(crowd.begin()[who]))
            create("obj_candle", it->x + 8, it->y - 12, before_the_dark);
    }
    void draw(Painter&) const override {}
};
const Types types{row<Candles>("obj_candles")};
constexpr Figures behind_the_soldiers = {"obj_dummy_npc_4", "obj_dummy_npc_5", "obj_dummy_npc_6", "obj_dummy_npc_7",
                                         "obj_dummy_npc_8"};
constexpr Cue in_the_hall[] = {{6165, [] { each(behind_the_soldiers, exclaim); }},
                               {6173, [](Scene& s) { s[big_switch]->xscale = -1; }},
                               {6174, [] { night_falls(0x5c3e3a); }},
                               {6184, [] { create("obj_candles", 0, 0); }}};
void to_the_next(RoomName room, double x, double y) {
    silence();
    camera->follow("obj_char_player");
    warp({.room = room, .x = x, .y = y, .hidden = true});
}
bool vavor_turns_away() {
    turn(in_the_corridor, Facing::left);
    turn(opposite, Facing::left);
    return walk_left(*vavor, 1300, 1.5);
}
// clang-format off
constexpr Row say_it_aloud[] = {
    passing(5, [] { stand_in({}); camera->cut_to(office_view.kind); }),
    fade(60, 0, 0.01),
    once(65, [] { sound("snd_elevator"); through_the_door(three); }),
    hold(70, they_step_in, [] {
        exclaim(*dizo); exclaim(*ravodo);
        turn(*dizo, Facing::down); turn(*ravodo, Facing::down);
        stand(*her); stand(*dereze_up);
        through_the_door(rivals);
    }),
    hold(75, rivals_step_in, [] { stand(*vavor); stand(*revaze); stand(*zivu); }),
    say(80, "6081 ravodo_mug, 6082 dizo_concerned, 6083 ravodo_mug"),
    once(85, [] { ponder(*dereze_up); }),
    say(90, "6084 dereze_happy, 6085 ravodo_mug, 6722 dereze_happy, 6723 ravodo_mug, 6724 dizo_mug, "
            "6086 zorar_curious, 6087 dizo_concerned, 6088 vavor_mug"),
    once(95, [] { turn(three, Facing::down); fall_silent(); }),
    say(100, "6089-6091 vavor_mug, 6092-6093 zorar_yell, 7125 spr_dot, 7125, 6094 zorar_sad, 6095 ravodo_mug, "
             "6096 dizo_mad"),
    once(105, [] {
        ponder(*her);
        turn(*her, Facing::right); turn(*dereze_up, Facing::left); turn(*viriv, Facing::left);
    }),
    say(110, "6097 zorar_sad, 6098 dereze_mug"),
    fade(115, 1, 0.05, [] { turn(three, Facing::up); }),
    fade(200, 0, 0.05, [] { music("mus_revelation"); exclaim(*dizo); exclaim(*ravodo); }),
    say(205, "6099-6100 dizo_mad, 6101 ravodo_mug, 6102 zorar_yell, 6103 zorar_sad, 6104-6106 dizo_mad, "
             "6107-6108 dereze_mug, 6109-6110 ravodo_mug, 6111-6114 dizo_mad, 7125 zorar_yell, 6116-6118 zorar_yell, "
             "6119 dizo_mad"),
    fade(210, 1, 0.05, [] { music_mode = MusicMode::scene; to_the_next("rm_17_vss_floor_3_main", 450, 387); }),
    once(215, [](Scene& s) {
        show(crowd); show(on_stage);
        a_stage_for_her(s);
        turn(crowd, Facing::up);
    }),
    fade(300, 0, 0.01),
    say(305, "6125-6128 zorar_sad, 6120-6122 zorar_yell, 6129-6130 zorar_yell, 6131 spr_mug_veltrix_soldier_red, "
             "6132 spr_mug_veltrix_soldier_blue, 6133-6134 spr_mug_veltrix_soldier_green, 6135-6138 zorar_yell, "
             "6139-6144 zorar_sad, 6145-6146 zorar_yell, 6147-6148 zorar_sad"),
    once(310, [] { music("mus_seize_the_future"); }),
    say(315, "6149-6150 spr_mug_veltrix_soldier_red, 6151 zorar_mug, 6152-6153 spr_mug_veltrix_soldier_blue, "
             "6154-6155 spr_mug_veltrix_soldier_green, 6156-6157 spr_mug_veltrix_soldier_red, "
             "6158-6160 spr_mug_veltrix_soldier_blue, 6161 spr_mug_veltrix_soldier_green, 6162-6163 zorar_cry, "
             "6164 vavor_firedup, 6165 spr_dot, 6166-6167 zorar_yell, 6168-6172 dizo_mad, 6173-6175 spr_dot, "
             "6176-6183 zorar_yell, 6184 spr_dot"),
    beat(320, 1),
    fade(330, 1, 0.01, [] {
        night_ends();
        to_the_next("rm_20_vss_floor_3_corridors", 1479, 311);
        music_mode = MusicMode::room;
    }),
    once(335, [] { show(in_the_corridor); show(opposite); show({vavor.kind}); }),
    fade(340, 0, 0.01, [] { exclaim(*at_the_door); }),
    say(345, "6185-6186 dereze_happy, 6187 zorar_mug, 6188-6190 zorar_cry, 6191 dizo_mug, 6192 ravodo_mug, "
             "6193-6195 vavor_smirk, 6196 zorar_pout, 6197-6198 dereze_happy, 6199 vavor_mug, 6200 vavor_firedup"),
    hold(350, vavor_turns_away, [] {
        turn(in_the_corridor, Facing::down); turn(opposite, Facing::up);
        ponder(*at_the_door);
    }),
    say(355, "6201 dereze_mug, 6202 melody_mug, 6203-6205 zivu_mug, 6206-6207 zorar_sad, 6208 zorar_mug"),
    once(360, [] { sound("snd_banner"); }),
    say(365, "8539 spr_dot"),
    fade(370, 1, 0.05, [] {
        hide(opposite); hide({vavor.kind});
        take_over_from(in_the_corridor);
    }),
    fade(420, 0, 0.05, [](Scene& s) { s.end({.story = story::core_switched_off, .objective = 43}); }),
};
// clang-format on
const Scenes here{{scenes::the_truth, a_name, they_listen},
                  {scenes::drone_overhears, overheard},
                  {scenes::heroine_tells_everybody, say_it_aloud, in_the_hall}};
}
