#include <algorithm>

#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/step_order.h"
#include "network/run.h"
#include "runtime/room.h"
#include "runtime/world.h"

MusicMode music_mode = MusicMode::room;

namespace {
constexpr SoundName suit_track = "mus_phase_world", wind = "snd_silent_wind", dive_jingle = "mus_dive_in",
                    outbreak = "mus_outbreak";

enum class How {
    always,
    suit,        // the track of the jet suit while the heroine flies
    suit_alone,  // like suit, but all other sounds end first
    dive,        // in networks: the track begins after the jingle that plays when Viriv dives in
};
struct Tune {
    Few<RoomName, 11> rooms;
    SoundName track;
    How how = How::always;
    Condition when = {};             // if `tunes` has several rows for a room, the first whose condition holds plays
    Few<SoundName, 2> cut_off = {};  // tracks that stop when the jingle for a dive into a network plays
    bool battles = false;            // room_music() plays the music of battles, too, if music_mode is `room` in them
    bool free_only = false;          // the track does not start during a scene or a menu
    bool (*waits)() = nullptr;       // the track does not start while this is true: another one plays
};
// clang-format off
constexpr Few<RoomName, 11> station{
    "rm_13_vss_east_dock", "rm_14_vss_west_dock", "rm_15_vss_floor_1", "rm_16_vss_floor_2", "rm_17_vss_floor_3_main",
    "rm_19_vss_mission_control", "rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms"};
constexpr Few<RoomName, 11> laboratories{"rm_18_vss_nexus_lab", "rm_64_secret_lab", "rm_63_saros_room"};
constexpr Few<RoomName, 11> copernicus{"rm_24_copernicus", "rm_26_cafe_copernicus", "rm_76_copernicus_indoor"};
constexpr Few<RoomName, 11> corporation{"rm_90_energ_corp_1", "rm_91_energ_corp_2", "rm_92_energ_corp_3"};

constexpr Tune tunes[] = {
    {.rooms = {"rm_vivizavaru_main", "rm_5_vivizavaru_indoor"}, .track = "mus_vivizavaru", .how = How::suit,
     .battles = true, .free_only = true, .waits = [] { return playing("mus_the_journey_begins"); }},
    {.rooms = {"rm_4_barrier_facility"}, .track = wind, .how = How::suit, .when = {.story = below(story::wreck_seen)},
     .battles = true, .free_only = true},
    {.rooms = {"rm_4_barrier_facility"}, .track = "mus_le_mondra", .how = How::suit,
     .battles = true, .free_only = true},
    {.rooms = {"rm_10_phantom_realm_1", "rm_11_phantom_realm_2", "rm_49_phantom_realm_3", "rm_50_phantom_realm_4"},
     .track = "mus_phantom_realm", .battles = true},
    {{"rm_6_storage_area", "rm_38_sewer", "rm_80_secret_sewer", "rm_81_silica_mines_1", "rm_82_silica_mines_2"},
     "mus_storage_area"},
    {corporation, "mus_storage_area", How::always, {.flags = {{flags::tower_mission, below(flags::quest_done)}}}},
    {corporation, "mus_tycho", How::suit, {.flags = {{flags::tower_mission, flags::quest_done}}}},
    {.rooms = {"rm_7_caverns1", "rm_8_caverns2", "rm_46_cave_1"}, .track = "mus_far_and_beyond", .battles = true},
    {{"rm_9_cargohold", "rm_84_the_hollow"}, "snd_engine_ambience"},
    {{"rm_12_network_1"}, "mus_network_adventure", How::dive, {}, {"mus_vivizavaru", "mus_storage_area"}},
    {station, outbreak, How::always, {.story = story::invaded}},
    {station, outbreak, How::always, {.story = story::invasion}},
    {station, "mus_veltrix_space_station"},
    {laboratories, "mus_military_base", How::always, {.story = story::ruins_found}},
    {laboratories, "mus_nexus_lab"},
    {{"rm_world_map"}, "mus_world_map"},
    {{"rm_22_oceanus", "rm_48_oceanus_2", "rm_85_summers_cove"}, "mus_oceanus", How::suit},
    {{"rm_23_underwater"}, wind},
    {copernicus, outbreak, How::always, {.flags = {{flags::relays_back, 0}}}},
    {copernicus, "mus_copernicus", How::suit},
    {{"rm_25_network_2"}, "mus_network_adventure", How::dive, {}, {outbreak}},
    {{"rm_27_loot_area_1", "rm_28_bandit_ship_1", "rm_29_loot_area_2", "rm_30_loot_area_3", "rm_72_loot_area_4",
      "rm_73_loot_area_5", "rm_74_loot_area_6", "rm_75_loot_area_7", "rm_83_bandit_ship_2"}, "mus_loot_area"},
    {{"rm_31_kepler_ranch", "rm_78_kepler_indoor"}, "mus_kepler_ranch", How::suit},
    {{"rm_32_tycho", "rm_77_tycho_indoor"}, "mus_tycho", How::suit},
    {{"rm_34_wasteland_zone_1", "rm_40_wasteland_zone_2"}, "mus_wasteland_zone", How::suit},
    {{"rm_35_veltrix_hq_1", "rm_36_veltrix_hq_2", "rm_37_veltrix_hq_3", "rm_39_prison"}, "mus_military_base"},
    {{"rm_41_silica_rifts", "rm_33_magnesia"}, "mus_silica_rifts", How::suit},
    {{"rm_42_network_3"}, "mus_cyberscape", How::dive, {}, {"mus_storage_area"}},
    {{"rm_44_silica", "rm_79_silica_indoor"}, "mus_silica", How::suit_alone},
    {{"rm_45_sky_battle"}, wind, How::always, {.story = story::pod_repaired}},
    {{"rm_45_sky_battle"}, outbreak},
    {.rooms = {"rm_47_network_4"}, .track = "mus_cyberscape", .how = How::dive, .cut_off = {"mus_silica", suit_track},
     .waits = [] { return run && run->arenas[1] != Arena::open; }},  // the sealed arena has its own track
    {{"rm_51_network_5"}, "mus_cyberscape", How::dive, {}, {suit_track}},
    {{"rm_52_network_6"}, "mus_network_battle", How::dive, {}, {suit_track}},
    {{"rm_53_network_7"}, "mus_network_adventure", How::dive, {}, {suit_track}},
    {{"rm_54_tavi_ruins_1", "rm_55_tavi_ruins_2", "rm_56_tavi_ruins_3", "rm_57_tavi_ruins_4", "rm_58_tavi_ruins_5",
      "rm_59_tavi_ruins_6", "rm_60_tavi_ruins_7", "rm_61_tavi_ruins_8", "rm_65_tavi_ruins_9", "rm_93_sealed_chamber"},
     "mus_tavi_ruins"},
    {{"rm_62_mt_piton"}, "mus_mondral_snow"},
    {{"rm_67_sanctuary_1", "rm_68_sanctuary_2", "rm_69_sanctuary_3"}, "mus_your_fate_awaits"},
    {{"rm_70_sunset"}, wind},
    {{"rm_87_forsaken_trail_1", "rm_88_forsaken_trail_2", "rm_89_forsaken_trail_3"}, "mus_magnesia"},
    {{"rm_86_wavy_waters"}, "mus_save_the_world"},
};

constexpr SoundName battle_tracks[] = {
    "mus_battle_astral_duel", "mus_battle_cosmic_clash", "mus_battle_galactic_rush", "mus_battle_vs_general_saros",
    "mus_battle_vs_murk_slayer", "mus_battle_vs_vavor_squad", "mus_battle_vs_rozir", "mus_battle_vs_the_ancients",
    "mus_battle_vs_chaos_saros", "mus_battle_hyperspace_rumble"};
constexpr SoundName ordinary = battle_tracks[0], late_in_the_story = battle_tracks[2], fanfare = "mus_warriors_triumph";
// clang-format on

bool battle_track_playing() { return std::ranges::any_of(battle_tracks, playing); }

void battle_music() {
    if (game.mode != Mode::battle || game.over) return;  // a defeat has a jingle of its own
    if (battle.state == State::command) {
        if (playing(fanfare)) return;
        const SoundName of_boss = boss_fight(battle.fight.plan.boss).music;
        if (of_boss) stop(ordinary);
        keep_playing(of_boss ? of_boss : game.story >= story::escape ? late_in_the_story : ordinary);
    } else if (battle.state == State::none) {
        if (battle_track_playing())
            stop(ordinary);
        else
            silence();
    }
}

void suit_music() {
    if (playing(suit_track)) return;
    for (const SoundName track : tunes_playing()) stop(track);
    stop("snd_engine_ambience");
    add_music(suit_track);
}

bool plays_in(const Tune& tune, RoomName room) { return std::ranges::count(tune.rooms, room) > 0; }
const Tune* tune_of(RoomName room) {
    const auto tune =
        std::ranges::find_if(tunes, [&](const Tune& one) { return plays_in(one, room) && one.when.holds(); });
    return tune == std::end(tunes) ? nullptr : tune;
}
// The tune of the current room. A room without a row, which somebody has added to the game, gets the tune of the first
// room to which one of its doors leads.
const Tune* tune_here() {
    if (std::ranges::any_of(tunes, [](const Tune& one) { return plays_in(one, room()); })) return tune_of(room());
    for (const Placed& way : map_of(room()).placed)
        if (const Tune* there = tune_of(RoomName::find(words_of(way.settings, "targetRoom")))) return there;
    return nullptr;
}
bool for_flying(const Tune& tune) { return game.suit_on && (tune.how == How::suit || tune.how == How::suit_alone); }

void room_music(int& title_frames) {
    if (requested_room()) return;  // the room changes after this frame: a track that starts now would stop at once
    if (room() == "titlescreen" && !playing("mus_orbivane") && ++title_frames > 10) music("mus_orbivane");
    const Tune* const tune = tune_here();
    if (!tune) return;
    if (!tune->free_only || game.mode == Mode::free) {
        if (for_flying(*tune)) {
            if (tune->how == How::suit_alone && !playing(suit_track)) silence();
            suit_music();
        } else if (tune->how == How::dive && playing(dive_jingle)) {
            for (const SoundName track : tune->cut_off) stop(track);
        } else if (!tune->waits || !tune->waits()) {
            keep_playing(tune->track);
        }
    }
    if (tune->battles) battle_music();
}

struct Hush : Instance {  // fades the music out; once `leaving` is true, fades it in again
    double heard = 1, pace = 1;
    bool leaving = false;
    void step() override {
        heard = step_to(heard, leaving ? 1 : 0, pace);
        if (leaving && heard == 1) destroy(*this);
    }
    void turn(bool back, int frames) {
        leaving = back;
        pace = 1.0 / frames;
    }
};
constexpr The<Hush> hush = "obj_music_hush";

struct MusicController : Instance {
    int title_frames = 0;

    void start() override {
        for (const SoundGroup group : {SoundGroup::music, SoundGroup::effect, SoundGroup::voice}) load(group);
        music_mode = MusicMode::room;
        voice_cast = 0;
    }
    void step() override {
        switch (music_mode) {
            case MusicMode::room: return room_music(title_frames);
            case MusicMode::battle: return battle_music();
            case MusicMode::scene:
                if (playing(fanfare)) stop_battle_tracks();
                return;
            case MusicMode::assault:
                if (room() == "rm_45_sky_battle" || room() == "rm_40_wasteland_zone_2") keep_playing(outbreak);
                return;
            case MusicMode::nobody: return;
        }
    }
    void end_step() override {
        set_gain(SoundGroup::music, settings.music_volume * (hush ? hush->heard : 1));
        set_gain(SoundGroup::effect, settings.sfx_volume);
        set_gain(SoundGroup::voice, settings.voice_volume);
        // Scenes change the volume of their music themselves.
        if (music_mode == MusicMode::room) update_music_volume();
    }
};
struct MusicReset : Instance {  // when the heroine touches it, the room chooses the music again
    void contact(Instance&) override { music_mode = MusicMode::room; }
};
const Types types{row<MusicController>("obj_music_controller", step_order::music, in_all_rooms),
                  row<MusicReset>("obj_music_control_reset_vss"), row<Hush>(hush.kind)};
}

SoundName room_tune() {
    const Tune* const tune = tune_here();
    return !tune ? SoundName{} : for_flying(*tune) ? suit_track : tune->track;
}

void music_steps_back(int frames) {
    if (!hush) create(hush.kind, 0, 0);
    hush->turn(false, frames);
}
void music_comes_back(int frames) {
    if (hush) hush->turn(true, frames);
}

void stop_battle_tracks() {
    for (const SoundName track : battle_tracks) stop(track);
}
