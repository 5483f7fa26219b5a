#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/scenery.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/answers.h"
#include "scenes/light.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/chapter_5.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// Chapter five begins: in the ruins the soul in a red core warns Guardia, and murks invade the station. The General
// comes for Zorar.
namespace {
bool invaded() { return game.story == story::asleep || game.story == story::invaded || game.story == story::invasion; }

// ---- the heroine's bed, on the last quiet evening

Script<> the_bed(Scene& s) {
    const int answer = co_await s.say("3501 viriv_mug, 100001 | 100002 spr_dot");
    if (answer == 1) {
        co_await beat();
        co_await fade(1, 0.01);
        fall_silent();
        hide(us);
        co_await beat(75);
        s.end({.frozen = true});
        warp({.room = "rm_65_tavi_ruins_9", .x = 160, .y = 90, .room_music = true, .hidden = true});
    } else {
        co_await next;
        co_await hold([] { return walk_left(*heroine, 1024); });
        s.end({.story = story::core_switched_off});
    }
}
// clang-format off
constexpr PlacedScene bed[] = {
    {.kind = "obj_cutsc_ch5_1", .script = the_bed, .begins = Begins::on_touch, .story = story::asleep}};
// clang-format on
const PlacedScenes bed_here(bed);

// ---- the ruins, the title of chapter five, the alarm in the station

enum { guardia, monitor };
constexpr The<> red_core = "obj_anticore_red_ch2", zorar = "obj_npc_zorar_cutscene_down",
                dereze = "obj_npc_dereze_cutscene_right", viriv = "obj_npc_viriv_cutscene_left";
constexpr std::initializer_list<Kind> in_the_corridor = {"obj_npc_zorar_cutscene_down", "obj_npc_dereze_cutscene_right",
                                                         "obj_npc_viriv_cutscene_left"};

void guardia_appears(Scene& s) {
    constexpr Tiers<Sprite> looks = "spr_guardia_spawn";
    s[guardia] = create("obj_particle_guardia", 160, 80, depths::effects);
    s[guardia]->pose(looks.now(), 0, 1);
    sound("snd_emphasis_effect");
}
void the_core_shines() {
    sound("snd_tavi2");
    effect("spr_tavi", red_core->x, red_core->y - 8, {.depth = depths::glow});
}
bool alarm_three_times(Scene& s) {
    constexpr int dark = 100, clears = 20, pulse = 50, peak = 25;
    if (++s.wait > dark) faded(0, 0.05);
    const int now = s.wait - dark - clears - 1;
    if (now < 0) return false;
    if (now == 3 * pulse) return true;
    if (now % pulse == peak) sound("snd_quenby_warning_alarm");
    runner->red = 0.02 * (now % pulse < peak ? now % pulse + 1 : pulse - 1 - now % pulse);
    return false;
}
void call_from_vavor(Scene& s) {
    turn(*dereze, Facing::down);
    turn(*viriv, Facing::down);
    sound("snd_mission_control_comms");
    s[monitor] = create("obj_particle_facemonitor", zorar->x + 1, zorar->y, depths::foremost_effects);
}
// clang-format off
constexpr Row the_alarm[] = {
    fade(5, 0, 0.01),
    once(90, guardia_appears),
    say(240, "6050-6052 mug_guardia"),
    fade(245, 0.5, 0.01, the_core_shines),
    fade(250, 0, 0.01),
    say(255, "6053 mug_guardia, 6054-6058 mug_unknown, 6059-6060 mug_guardia"),
    fade(260, 0.5, 0.01, the_core_shines),
    fade(265, 0, 0.01),
    say(270, "6061-6068 mug_guardia"),
    beat(275, 1),
    fade(280, 1, 0.05, [] { fall_silent(); sound("snd_comet"); }),
    say(400, "6069 mug_guardia"),
    once(460, [] { sound("snd_murk_noise_1"); }),
    once(560, [] { chapter_banner->chapter = 5; }),
    hold(565, [] { return chapter_banner->chapter == 0; }, [] {
        warp({.room = "rm_20_vss_floor_3_corridors", .x = 1479, .y = 311, .hidden = true, .replaces = true});
    }),
    once(570, [] { sound("snd_explosion"); show(in_the_corridor); }),
    hold(575, alarm_three_times),
    once(580, [] { exclaim(*zorar); exclaim(*dereze); exclaim(*viriv); }),
    once(585, [] { game.story = story::invaded; music_mode = MusicMode::room; }),
    once(590, call_from_vavor),
    say(650, "6230 zorar_gun, 6231 vavor_mug, 6232 zorar_gun"),
    once(655, [] { shake(); sound("snd_explosion"); }),
    say(700, "6233-6234 vavor_mad, 6235 zorar_gun, 6236 melody_mad, 6237-6238 zivu_mug, 6239 zorar_gun"),
    once(705, [](Scene& s) { s[monitor]->pose("spr_facemonitor_2", 0, 1); sound("snd_banner"); }),
    say(710, "6240 spr_dot"),
    fade(715, 1, 0.05, [] {
        take_over_from(in_the_corridor);
        hide({"obj_npc_veltrix_17", "obj_npc_veltrix_18"});  // these two people have fled from the murks
    }),
    fade(800, 0, 0.05, [](Scene& s) { s.end({.story = story::invasion, .objective = 44}); }),
};
// clang-format on

// ---- two groups of murks in the main hall of the station

struct Group {
    double x, y, apart;  // where the party lines up, and the px between its members
    Few<Kind, 3> bystanders;
    Kind first, battle;
    int beaten;  // the flag that is set when the battle begins
    Pages words;
};
constexpr Group groups[] = {{450,
                             815,
                             24,
                             {"obj_dummy_npc_10", "obj_dummy_npc_11", "obj_dummy_npc_12"},
                             "obj_invasion_murk_1",
                             "cutscene_120_battle_1",
                             flags::lower_group_beaten,
                             "6241 zorar_gun, 6242-6243 spr_mug_veltrix_soldier_blue, 6246 zorar_heh"},
                            {450,
                             424,
                             -24,
                             {"obj_dummy_npc_13", "obj_dummy_npc_14", "obj_dummy_npc_15"},
                             "obj_invasion_murk_4",
                             "cutscene_120_battle_2",
                             flags::upper_group_beaten,
                             "7138 viriv_wink, 7139 spr_mug_veltrix_soldier_blue"}};
static_assert(all_differ(groups, &Group::first, &Group::battle, &Group::beaten));
const Group& these() { return groups[runner->event == scenes::upper_group]; }
Script<> up_to_them(Scene& s) {
    const Group& they = these();
    co_await beat(10);
    co_await hold([&] { return line_up(they.x, they.y, they.apart, 2, "spr_zorar_gunpose_up"); });
    co_await s.say(they.words);
    co_await fade(1, 0.05);
    for (const Kind one : they.bystanders) hide({one});
    camera->follow(they.first);
    co_await beat(60);
    co_await fade(0, 0.05);
    call(they.battle);
    s.end({.flag = they.beaten, .frozen = true});
}
const KeepsHead are_looked_at[] = {KeepsHead{red_core.kind},         KeepsHead{"obj_invasion_murk_1"},
                                   KeepsHead{"obj_invasion_murk_2"}, KeepsHead{"obj_invasion_murk_3"},
                                   KeepsHead{"obj_invasion_murk_4"}, KeepsHead{"obj_invasion_murk_5"},
                                   KeepsHead{"obj_invasion_murk_6"}};
const Scenes here{
    {scenes::alarm_on_the_station, the_alarm}, {scenes::lower_group, up_to_them}, {scenes::upper_group, up_to_them}};
Script<> first_fight(Scene& s) {
    co_await fought_at_once(s);
    co_await beat(6);
    destroy_all("obj_invasion_murk_1");  // the map removes the walls that bar the way up as soon as this murk is gone
    co_await beat();
    return_to_room();
    co_await beat();
}

// ---- the General appears in the main hall

enum { saros };
constexpr The<> her = "obj_npc_zorar_cutscene_down_2", him = "obj_npc_dereze_cutscene_down_2",
                third = "obj_npc_viriv_cutscene_down_2", general = "obj_particle_saros",
                dizo = "obj_npc_dizo_cutscene_up", ravodo = "obj_npc_ravodo_cutscene_up";
constexpr std::initializer_list<Kind> everybody = {"obj_npc_zorar_cutscene_down_2",  "obj_npc_viriv_cutscene_down_2",
                                                   "obj_npc_dereze_cutscene_down_2", "obj_npc_dizo_cutscene_up",
                                                   "obj_npc_ravodo_cutscene_up",     "obj_npc_vavor_cutscene_up",
                                                   "obj_npc_melody_cutscene_up",     "obj_npc_zivu_cutscene_up"},
                                      who_turn = {"obj_npc_vavor_cutscene_up", "obj_npc_melody_cutscene_up",
                                                  "obj_npc_zivu_cutscene_up"};
// gate_x, gate_y: the place of the gate in the room; the others: y to which the view moves. `on_everybody`: it shows
// her friends and Dereze, who has stayed at the gate.
constexpr double gate_x = 451, gate_y = 315, at_the_gate = 345, at_her_friends = 380, on_everybody = 360;

void candles_burn() {  // candles around the heroine, since the lamps of the station are off
    for (const auto& [x, y] : {Vec{-64, -4}, Vec{66, -2}, Vec{-116, 22}, Vec{122, 20}})
        create("obj_candle", her->x + x, her->y + y, -her->y - y);
}
void three_look(Facing way) {
    if (way == Facing::up)
        her->sprite = "spr_zorar_gunpose_up";
    else
        turn(*her, way);
    turn(*him, way);
    turn(*third, way);
}
void at_each_other(const Instance& who_thinks) {
    her->sprite = "spr_zorar_left";
    turn(*third, Facing::left);
    turn(*him, Facing::right);
    ponder_low(who_thinks);
}
void open_gate() {
    create("obj_wormhole", gate_x, gate_y, depths::behind_people);
    sound("snd_quenby_wormhole_open");
}
// His hungry friend lies on the floor in place of a shadow. It comes nearer as the light goes, but not to the candles.
constexpr Cue it_gets_dark[] = {{6275, [] { appears("spr_hunger", gate_x, gate_y, depths::on_floor, 0.06).shows = 6; }},
                                {6277, shows<10>},
                                {6305, shows<15>},
                                {6328, shows<20>},
                                {6339, shows<14>},
                                {6353, shows<24>}};
bool general_calm() { return general->sprite == "spr_chaos_saros_idle"; }
void general_strikes() {
    general->pose("spr_chaos_saros_attack", 0, 1);
    sound("snd_comet");
}
bool pan(Scene& s, double y, double speed = 1) {
    if (s.owner->y == y) return true;
    s.owner->y = step_to(s.owner->y, y, speed);
    return false;
}
constexpr The<struct Filter> filter = "obj_invasion_filter";
bool alarm_ends();

// clang-format off
constexpr Row the_general[] = {
    hold(3, [] { return alarm_ends() && faded(1, 0.01); }, [] {
        fall_silent();
        camera->follow(her.kind);
        game.story = story::station_falls;
        show(everybody);
        hide(us);
        power_fails();
        destroy_all("obj_lighting_red");  // the light of the alarm, on the lamps that are off now
        candles_burn();
    }),
    fade(123, 0, 0.01),
    say(128, "6268 vavor_smirk, 6269 dizo_concerned, 6270 zorar_mug, 6271 mug_unknown"),
    once(133, [](Scene& s) {
        exclaim(*her); exclaim(*third); exclaim(*him);
        s.owner->x = her->x; s.owner->y = her->y;
        camera->follow(s.owner);
        three_look(Facing::up);
    }),
    hold(138, [](Scene& s) { return pan(s, at_the_gate); }, open_gate),
    hold(143, [] {
        if (!general) create(general.kind, gate_x, gate_y, -500);
        return general_calm();
    }, [] { music("mus_mad_scientist"); }),
    say(148, "6272 zorar_gun, 6273 dereze_mug, 6274-6280 saros_chaos"),
    once(153, general_strikes),
    hold(158, [](Scene& s) {
        if (!general_calm()) return false;
        three_look(Facing::down);
        return pan(s, at_her_friends);
    }),
    say(163, "6281 vavor_mug"),
    hold(168, [](Scene& s) { three_look(Facing::up); return pan(s, at_the_gate); }),
    say(173, "6282 zorar_gun, 7125 saros_chaos"),
    once(178, general_strikes),
    hold(183, general_calm),
    say(188, "6283-6287 saros_chaos, 6288-6289 zorar_yell, 6290-6292 saros_chaos, 6293-6295 dereze_mug, "
             "6296-6298 saros_chaos, 6299 zorar_yell, 6300-6301 saros_chaos, 6302 zorar_gun, 6303-6304 saros_chaos"),
    once(193, [] { exclaim_low(*her); exclaim_low(*him); exclaim_low(*third); night_falls(0x685054); }),
    say(253, "6305-6306 zorar_yell, 6307-6308 saros_chaos, 6309-6310 zorar_sad"),
    once(258, [] { at_each_other(*her); }),
    say(263, "7125 zorar_sad, 6312 saros_chaos, 6313 zorar_sad, 6314-6315 saros_chaos, 7125 dereze_mug"),
    once(268, [] { at_each_other(*him); }),
    say(383, "6317 dereze_mug"),
    once(388, [] { turn(*her, Facing::up); turn(*third, Facing::up); turn(*him, Facing::up); }),
    say(393, "6318 dereze_mug"),
    once(398, [] { general->sprite = "spr_chaos_saros_laugh"; }),
    say(403, "6319-6321 saros_chaos"),
    once(408, [] { general->sprite = "spr_chaos_saros_idle"; }),
    say(413, "6322-6326 saros_chaos"),
    once(418, [] { exclaim_low(*him); exclaim_low(*her); night_falls(0x604448); }),  // only the candles are left
    say(478, "6327 dereze_mug, 6328-6332 saros_chaos, 6333-6334 dereze_mug, 6335-6337 saros_chaos, "
             "6338-6339 dereze_mug, 6340-6346 saros_chaos, 6347-6348 dereze_mug"),
    once(483, [] { him->pose("spr_dereze_gear_up", 0, 1); sound("snd_emphasis_effect"); }),
    await(488, "obj_npc_dereze_cutscene_down_2"),
    hold(493, [] { return whitened(0, 0.01); }),
    once(498, [] { exclaim_low(*her); }),
    say(503, "6349 zorar_yell, 6350 dereze_hurt, 6351-6352 saros_chaos"),
    once(508, [] { general->sprite = "spr_chaos_saros_idle"; }),
    say(513, "6353-6354 saros_chaos, 6355-6356 zorar_yell, 6357-6362 saros_chaos, 6363 dereze_hurt",
        lamps_flicker),
    once(518, [] {
        silence();
        open_gate();
        shows<Tale::nothing>();
        general->pose("spr_saros_despawn", 0, 1);
        destroy_all("obj_electric_purple_saros_2");
        her->sprite = "spr_zorar_up";
    }),
    hold(523, [](Scene& s) { return pan(s, on_everybody, 15 / 139.5); }),
    once(623, [] {
        sound("snd_breach");
        shake();
        exclaim(*dizo); exclaim(*ravodo);
        turn(*her, Facing::down); turn(*third, Facing::down);
        turn(who_turn, Facing::down);
    }),
    hold(703, [](Scene& s) { return pan(s, at_her_friends); }),
    say(723, "6364 viriv_yell, 6365 dizo_mad"),
    fade(728, 1, 0.05, [](Scene& s) {
        s.end({.story = story::station_falls, .frozen = true});
        elsewhere("rm_71_vss_mission_control_cutscene", 220, 90);
    }),
};
// clang-format on
Script<> second_fight(Scene& s) {
    co_await fought_at_once(s);
    s.play(the_general);
}
// clang-format off
constexpr Ambush fights[] = {
    {.kind = "cutscene_120_battle_1",
     .plan = {.enemies = {ex(foes::hyperbee), ex(foes::grimrock), ex(foes::moleculoid)}, .after = &endings::only_her},
     .script = first_fight,
     .figures = {"obj_invasion_murk_1", "obj_invasion_murk_2", "obj_invasion_murk_3"}},
    {.kind = "cutscene_120_battle_2",
     .plan = {.enemies = {ex(foes::specter), ex(foes::avirell), ex(foes::avirell)}},
     .script = second_fight,
     .figures = {"obj_invasion_murk_4", "obj_invasion_murk_5", "obj_invasion_murk_6"}, .cues = it_gets_dark}};
// clang-format on
const Ambushes fights_here(fights);

// ---- the red light over the invaded station, and the murks there

// The pulsing red light. It covers the whole view, or only the ground during a battle, and shakes the view at times.
struct Filter : Instance {
    static constexpr double over_all = depths::overhead - 1;
    bool rises = false, leaves = false;
    int frames = 0, next_shake = 0;

    void start() override {
        depth = over_all;
        visible = false;
        next_shake = rng.one_of({180, 240, 300, 360});
    }
    void step() override {
        depth = in_battle() ? depths::battlefield + 0.25 : over_all;
        if (invaded())
            visible = true;
        else if (!leaves)
            visible = false;
        if (!visible) return;
        alpha = step_to(alpha, leaves ? 0 : rises ? 1 : 0.5, 0.005);
        if (!leaves && alpha == (rises ? 1 : 0.5)) rises = !rises;
        if (game.mode != Mode::free || ++frames < next_shake) return;
        shake();
        frames = 0;
        next_shake = rng.one_of({180, 240, 300, 360, 420, 480});
    }
    void draw(Painter& paint) const override {
        paint.sprite(sprite, 0, view.x, view.y,
                     {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha, .tint = tint});
    }
};
bool alarm_ends() {
    filter->leaves = true;
    return !filter || !filter->visible || filter->alpha == 0;
}
struct Barricade : Answerer {
    void answer() override { say("6265 spr_dot"); }
    void draw(Painter&) const override {}
};
struct Invader : Instance {  // a murk on the station, one tier stronger than usual on this difficulty
    struct Form {
        Kind kind;
        Sprite looks[2];
    };
    static constexpr Form rows[] = {{"obj_invasion_murk_1", {"spr_murk_hyperbee_idle_ex", "spr_murk_hyperbee_idle_zx"}},
                                    {"obj_invasion_murk_2", {"spr_murk_grimrock_idle_ex", "spr_murk_grimrock_idle_zx"}},
                                    {"obj_invasion_murk_3", {"spr_moleculoid_ex", "spr_moleculoid_zx"}},
                                    {"obj_invasion_murk_4", {"spr_specter_idle_ex", "spr_specter_idle_zx"}},
                                    {"obj_invasion_murk_5", {"spr_avirell_idle_ex", "spr_avirell_idle_zx"}},
                                    {"obj_invasion_murk_6", {"spr_avirell_idle_ex", "spr_avirell_idle_zx"}}};
    void step() override {
        sprite = std::ranges::find(rows, acts_as(), &Form::kind)->looks[difficulty_tier() > tiers::base];
    }
};
const Types types{row<Filter>("obj_invasion_filter"), row<Barricade>("obj_invasion_interact")};
const Types invaders(Invader::rows, &Invader::Form::kind, row<Invader>({}));

// clang-format off
constexpr ActorRow cast[] = {
    {.kind = "obj_particle_saros", .shadow = false, .rate = 1},
    {.kind = "obj_particle_guardia", .shadow = false, .rate = 1},
    {.kind = "obj_particle_facemonitor", .shadow = false, .rate = 1}};
constexpr Habit habits[] = {
    {"obj_particle_saros", "spr_saros_spawn_sanctuary", "spr_chaos_saros_idle", 1},
    {"obj_particle_saros", "spr_chaos_saros_attack", "spr_chaos_saros_idle", 1},
    {"obj_particle_saros", "spr_saros_despawn", {}, 0, [](Instance& it) { destroy(it); }},
    {"obj_particle_guardia", "spr_guardia_spawn", "spr_guardia_idle", 1},
    {"obj_particle_guardia", "spr_guardia_spawn_ex", "spr_guardia_idle_ex", 1},
    {"obj_particle_guardia", "spr_guardia_spawn_zx", "spr_guardia_idle_zx", 1},
    {"obj_particle_facemonitor", "spr_facemonitor_1", "spr_facemonitor_0", 1},
    {"obj_particle_facemonitor", "spr_facemonitor_2", {}, 0, [](Instance& it) { destroy(it); }}};
// clang-format on
const Actors actors(cast, habits);
}
