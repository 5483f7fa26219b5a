#include "runtime/sound.h"
#include "battle/enemies/names.h"
#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/later.h"
#include "core/state.h"
#include "examine/music_player.h"
#include "overworld/suit.h"
#include "recorded.h"
#include "support.h"

TEST(Sounds, LastTheirLengthInFramesWithoutAnyDevice) {
    Stage stage;
    constexpr SoundName effect = "snd_confirm", track = "mus_tycho";
    const int length = static_cast<int>(std::ceil(info(effect).seconds * 60));
    sound(effect);
    play(track, {.loop = true, .gain = 0});
    stage.frames(length - 1);
    EXPECT_TRUE(playing(effect));
    stage.frames(1);
    EXPECT_FALSE(playing(effect));
    stage.frames(static_cast<int>(info(track).seconds * 60) + 10);
    EXPECT_TRUE(playing(track)) << "a loop never ends, muted or not";
    sound(effect, 2);
    stage.frames(length / 2 + 1);
    EXPECT_FALSE(playing(effect)) << "higher is shorter";
    stop(track);
    EXPECT_FALSE(playing(track));
}

// Scenes wait for the sound that they play, whoever growls it.
TEST(Sounds, CountByTheirOwnNameWhateverOneHears) {
    Stage stage;
    constexpr SoundName effect = "snd_confirm", heard = "snd_growl_riptide";
    sound(effect, heard);
    stage.frames(1);
    EXPECT_EQ(sounds_begun(), std::vector{effect});
    EXPECT_FALSE(playing(heard));
    stage.frames(static_cast<int>(std::ceil(info(effect).seconds * 60)));
    EXPECT_FALSE(playing(effect));
}

// A scene or a new room often changes the music in the frame in which something happens that has a sound.
TEST(Sounds, ThatHaveJustBegunAreHeardWhenAllFallsSilent) {
    Stage stage;
    constexpr SoundName older = "snd_explosion", young = "snd_drop", loop = "snd_engine_ambience", track = "mus_tycho";
    play(older);
    stage.frames(30);
    play(young);
    play(loop, {.loop = true});
    play(track);
    silence();
    EXPECT_TRUE(playing(young));
    for (const SoundName ended : {older, loop, track}) EXPECT_FALSE(playing(ended)) << ended.text();
}

TEST(Sounds, JinglesThatScenesWaitForHaveAnEnd) {
    Stage stage;
    for (const SoundName jingle_sound :
         {SoundName("mus_dive_in"), SoundName("snd_quenby_quest_complete"), SoundName("mus_credits")}) {
        jingle(jingle_sound);
        int frames = 0;
        for (; playing(jingle_sound) && frames < 60 * 600; ++frames) stage.frames(1);
        EXPECT_FALSE(playing(jingle_sound)) << jingle_sound.text();
    }
}

TEST(Music, FollowsTheRoom) {
    Playthrough driver;
    const auto in = [&](const char* room) {
        driver.room(room, 100, 100);
        driver.frames(1);
        destroy_all("obj_cutscene_control");  // so that no scene begins and changes the music
        driver.frames(1);
    };
    struct Case {
        const char *room, *track;
        int story = 0;
        std::vector<std::pair<int, double>> flags = {};
        bool flying = false;
    };
    const Case cases[] = {
        {"rm_vivizavaru_main", "mus_vivizavaru", 5},
        {"rm_vivizavaru_main", "mus_phase_world", 5, {}, true},
        {"rm_4_barrier_facility", "snd_silent_wind", 7},
        {"rm_4_barrier_facility", "mus_le_mondra", 8},
        {"rm_15_vss_floor_1", "mus_veltrix_space_station", 60},
        {"rm_15_vss_floor_1", "mus_outbreak", 118},
        {"rm_15_vss_floor_1", "mus_outbreak", 120},
        {"rm_24_copernicus", "mus_outbreak", 60, {{flags::relays_back, 0}}},
        {"rm_24_copernicus", "mus_copernicus", 60, {{flags::relays_back, 1}}},
        {"rm_90_energ_corp_1", "mus_storage_area", 150, {{flags::tower_mission, 1}}},
        {"rm_90_energ_corp_1", "mus_tycho", 150, {{flags::tower_mission, 2}}},
        {"rm_44_silica", "mus_silica", 150},
        {"rm_44_silica", "mus_phase_world", 150, {}, true},
        {"rm_39_prison", "mus_military_base", 150, {}, true},
    };
    for (const Case& c : cases) {
        driver.room("rm_66_vss_space", 100, 100);  // a room for which run/music.cpp has no track
        silence();
        game.story = c.story;
        game.suit_on = c.flying;
        for (const auto& [number, value] : c.flags) flag(number) = value;
        in(c.room);
        if (game.mode != Mode::free) {
            game.mode = Mode::free;
            driver.frames(1);
        }
        EXPECT_TRUE(playing(SoundName::find(c.track)))
            << c.room << " at story " << c.story << " should play " << c.track;
    }
}

TEST(Music, OfOrdinaryFightsChangesLateInTheStory) {
    Playthrough driver;
    driver.room("rm_10_phantom_realm_1", 400, 300);
    flag(flags::first_fight) = first_lessons::over;
    flag(flags::realm_talk) = 1;  // the party has already talked about this place
    start_battle({.enemies = {foes::hyperbee}});
    while (battle.state != State::command) driver.frames();
    for (const auto& [story, track] :
         {std::pair(20, SoundName("mus_battle_astral_duel")), std::pair(130, SoundName("mus_battle_galactic_rush"))}) {
        game.story = story;
        silence();
        driver.frames(2);
        EXPECT_TRUE(playing(track)) << "story " << story;
    }
}

TEST(Music, GoesOnThroughRoomsThatShareItAndCutsEverythingElse) {
    Playthrough driver;
    driver.room("rm_35_veltrix_hq_1", 300, 300);
    game.story = 150;
    driver.frames(5);
    ASSERT_TRUE(playing("mus_military_base"));
    play("snd_engine_ambience", {.loop = true});
    driver.room("rm_36_veltrix_hq_2", 300, 300);
    driver.frames(3);
    EXPECT_TRUE(playing("snd_engine_ambience")) << "the same track: nothing is started, nothing stopped";
    driver.room("rm_54_tavi_ruins_1", 300, 300);
    driver.frames(2);
    EXPECT_TRUE(playing("mus_tavi_ruins"));
    EXPECT_FALSE(playing("snd_engine_ambience"));
}

TEST(Music, ChangesWithTheJetSuitAndLetsItBeHeard) {
    Playthrough driver;
    driver.room("rm_44_silica", 300, 300);
    game.story = 150;
    game.suit_owned = true;
    driver.frames(3);
    for (const auto& [change, track] : {std::pair(SoundName("snd_activate_new"), SoundName("mus_phase_world")),
                                        std::pair(SoundName("snd_laser_bounce"), SoundName("mus_silica"))}) {
        toggle_suit(walk_layers::ground);
        driver.frames(3);
        EXPECT_TRUE(playing(change) && playing(track)) << track.text();
    }
}

TEST(Music, BeginsNothingInTheLastFrameOfARoom) {
    Playthrough driver;
    driver.room("rm_35_veltrix_hq_1", 300, 300);
    driver.frames(3);
    silence();
    const auto sample = hooks.sample_input;
    hooks.sample_input = [] { go_to("rm_54_tavi_ruins_1"); };
    driver.frames(1);
    EXPECT_FALSE(playing("mus_military_base"));
    hooks.sample_input = sample;
    driver.frames(1);
    EXPECT_TRUE(playing("mus_tavi_ruins"));
}

TEST(Music, LeavesTheRoomToWhoeverTookIt) {
    Playthrough driver;
    driver.room("rm_35_veltrix_hq_1", 300, 300);
    game.story = 150;
    driver.frames(3);
    music_mode = MusicMode::scene;
    music("mus_revelation");
    driver.frames(3);
    EXPECT_TRUE(playing("mus_revelation"));
    EXPECT_FALSE(playing("mus_military_base"));
    play("mus_warriors_triumph", {.loop = true});
    play("mus_battle_vs_rozir", {.loop = true});
    driver.frames(1);
    EXPECT_FALSE(playing("mus_battle_vs_rozir")) << "the fanfare silences the battle";
    EXPECT_TRUE(playing("mus_revelation"));
    music_mode = MusicMode::room;
    driver.frames(1);
    EXPECT_TRUE(playing("mus_military_base"));
}

TEST(Voices, ComeFromTwoCastsAndMayOverlap) {
    Stage stage;
    voice_cast = 0;
    voice(15);
    voice(40);
    voice(9999);
    EXPECT_FALSE(playing("FCS1_001_Start1"));
    voice(115);
    EXPECT_TRUE(playing("nva_dereze_hurt_3"));
    voice_cast = 1;
    voice(15);
    EXPECT_TRUE(playing("FCS1_001_Start1"));
    voice("bva_gunsaber");
    EXPECT_FALSE(playing("bva_gunsaber")) << "the second cast has shouts only";
    voice_cast = 0;
}

TEST(Recorded, Tracks) {
    Playthrough run;
    RecordedFile all("tracks");
    for (const int pack : std::initializer_list<int>{0, flags::first_music, flags::second_music, flags::third_music,
                                                     flags::fourth_music, flags::fifth_music}) {
        game.flag = {};
        flag(pack) = 1;
        std::string open;
        for (int page = 1; page <= pages_of_tracks; ++page)
            for (int row = 1; row <= tracks_a_page; ++row) {
                music_mode = MusicMode::room;
                play_track(page, row);
                if (chosen_track()) open += chosen_track().text() + '\n';
            }
        all.add("with flag " + std::to_string(pack), open);
    }
}
