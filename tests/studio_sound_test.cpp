#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <thread>

#include "music.h"
#include "recipes.h"
#include "room.h"
#include "score.h"
#include "sounds.h"

namespace fs = std::filesystem;

namespace {
struct Made {
    Entry entry;
    Signal signal;  // what the left ear hears
};
Signal left(Stereo sound) {
    for (std::size_t i = 0; i < sound.side.size(); ++i) sound.middle[i] += sound.side[i];
    return std::move(sound.middle);
}

template <class Work>
void on_all_cores(std::size_t count, Work work) {
    std::atomic<std::size_t> next = 0;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            for (std::size_t k; (k = next++) < count;) work(k);
        });
    for (auto& thread : threads) thread.join();
}

double seconds_of_work = 0;  // processor time that all() has taken, on all cores together
// All sounds of the catalogue, made once for all tests.
const std::vector<Made>& all() {
    static const std::vector<Made> made = [] {
        std::vector<Made> list;
        for (const Entry& entry : read_catalogue(CATALOGUE)) list.push_back({entry, {}});
        const std::clock_t before = std::clock();  // counts the time of all threads together
        on_all_cores(list.size(), [&](std::size_t k) {
            if (!recipe(list[k].entry).empty()) list[k].signal = left(make(list[k].entry));
        });
        seconds_of_work = double(std::clock() - before) / CLOCKS_PER_SEC;
        return list;
    }();
    return made;
}
const Made& the(const std::string& name) {
    return *std::ranges::find_if(all(), [&](const Made& one) { return one.entry.name == name; });
}
bool music(const Made& one) { return one.entry.name.starts_with("mus_"); }

double level(const Signal& signal, std::size_t from, std::size_t to) {  // dB
    double sum = 1e-12;
    for (std::size_t i = from; i < to; ++i) sum += signal[i] * signal[i] / double(to - from);
    return 10 * std::log10(sum);
}

// What a small loudspeaker leaves of a signal: hardly anything below 300 Hz. There sound tunes.
Signal small(Signal signal) {
    constexpr float share = 0.057f;  // of each sample, for a filter at 300 Hz
    for (int pass = 0; pass < 3; ++pass) {
        float low = 0;
        for (float& value : signal) value -= low += share * (value - low);
    }
    return signal;
}

// How loud the signal is for the ear in each twentieth of a second, in dB.
std::vector<double> course(const Signal& signal) {
    std::vector<double> levels;
    const auto window = std::ptrdiff_t(samples(0.05));
    for (auto at = signal.begin(); signal.end() - at >= window; at += window)
        levels.push_back(20 * std::log10(loudness(Signal(at, at + window)) + 1e-9));
    return levels;
}

std::uint64_t fingerprint(const Signal& signal) {
    std::uint64_t hash = 0xcbf29ce484222325u;
    for (const float value : signal) hash = (hash ^ std::uint64_t(std::int64_t(value * 32767))) * 0x100000001b3u;
    return hash;
}
}

TEST(StudioSound, EveryLineHasARecipeAndEveryRecipeALine) {
    std::size_t lines = 0;
    for (const Made& one : all()) {
        EXPECT_FALSE(recipe(one.entry).empty()) << one.entry.name;
        lines += music(one) || one.entry.name.starts_with("snd_");
    }
    std::size_t recipes = tracks.size();
    for (const Effect& effect : effects)
        for (const auto word : split(effect.names, " ")) recipes += word.starts_with("snd_");
    EXPECT_EQ(lines, recipes);
}

TEST(StudioSound, HasItsLengthAndNeitherClipsNorIsSilent) {
    for (const auto& [entry, signal] : all()) {
        SCOPED_TRACE(entry.name);
        const bool room = !entry.name.starts_with("mus_") && entry.loop_end == 0 && entry.seconds >= 0.12;
        const double after = room ? 0.4 : 0;  // seconds in which one hears the echo of a sound
        ASSERT_NEAR(double(signal.size()), (entry.seconds + after) * sample_rate, 2);
        double peak = 0, sum = 0;
        for (const float value : signal) peak = std::max(peak, std::fabs(double(value))), sum += value;
        EXPECT_LT(peak, 0.6);
        EXPECT_GT(peak, 0.05);
        EXPECT_LT(std::fabs(sum / double(signal.size())), 0.002);
    }
}

TEST(StudioSound, MayEndBeforeItsLastNote) {
    Entry shorter = the("snd_quenby_quest_complete").entry;
    shorter.seconds = 1;
    EXPECT_GE(make(shorter).middle.size(), samples(1));
}
TEST(StudioSound, ATuneMayHaveNoBass) {
    Groove groove = tracks.front().groove;
    groove.bass = "................";
    const Track& like = tracks.front();
    const Track track{like.name, like.key, groove, like.voices, like.lead, like.form,
                      like.a,    like.b,   like.c, like.ending, like.d};
    EXPECT_FALSE(arrange(track, false).notes.empty());
}

// A player who comes in early already thinks of the next chord, and stresses the note as if it were on the beat.
TEST(StudioSound, ANoteThatComesEarlyBelongsToTheNextBeat) {
    const auto last_note = [](std::string_view a) {
        const Track track{"", "Am", tracks.front().groove, "fh..", 0, "A3", a, "", "", ""};
        Note last{};
        for (const Note& note : arrange(track, false).notes)
            if (note.role == Role::tune) last = note;
        return last;
    };
    const Note early = last_note("1D 1-2-3--7 -----..."), late = last_note("1D 1-2-3--. 7-----.."),
               brief = last_note("1D 1-2-3--7 ........");
    EXPECT_EQ(early.start, 14);
    EXPECT_EQ(early.pitch, late.pitch) << "the leading note of the second bar";
    EXPECT_EQ(brief.pitch, late.pitch - 1);
    EXPECT_GT(early.force, 1.1 * brief.force);
}

TEST(StudioSound, ALongNoteKeepsItsPitchUntilTheRest) {
    const Track track{"", "C", tracks.front().groove, "fh..", 0, "A3 A3", "11 y---.... 1-------", "", "", ""};
    int notes = 0;
    for (const Note& note : arrange(track, false).notes) notes += note.role == Role::tune;
    EXPECT_EQ(notes, 4) << "also when the section comes again";
}

// One hears a click where the wave bends more sharply than it does elsewhere. So at the seam of a loop it must not bend
// more sharply than in the 2000 samples before.
TEST(StudioSound, LoopsWithoutAClick) {
    int loops = 0;
    for (const auto& [entry, signal] : all()) {
        if (entry.loop_end == 0) continue;
        ++loops;
        const std::size_t end = signal.size(), start = samples(entry.loop_start);
        const auto bend = [](double a, double b, double c) { return std::fabs(a - 2 * b + c); };
        double usual = 0;
        for (std::size_t i = end - 2000; i < end - 1; ++i)
            usual = std::max(usual, bend(signal[i - 1], signal[i], signal[i + 1]));
        const double seam = std::max(bend(signal[end - 2], signal[end - 1], signal[start]),
                                     bend(signal[end - 1], signal[start], signal[start + 1]));
        EXPECT_LT(seam, usual + 0.001) << entry.name;
    }
    EXPECT_EQ(loops, 55);
}

TEST(StudioSound, NoEffectIsCutOffAtFullStrength) {
    for (const auto& [entry, signal] : all()) {
        if (entry.loop_end > 0 || entry.name.starts_with("mus_")) continue;
        const std::size_t last = signal.size() - samples(0.012), window = samples(0.02);
        double strongest = -100;
        for (std::size_t i = 0; i + window <= last; i += window)
            strongest = std::max(strongest, level(signal, i, i + window));
        EXPECT_LT(level(signal, last - window, last), strongest - 6) << entry.name;
    }
}

TEST(StudioSound, NoTrackIsMuchLouderThanAnother) {
    double softest = 0, loudest = -100;
    for (const Made& one : all())
        if (music(one)) {
            const double db = level(one.signal, 0, one.signal.size());
            softest = std::min(softest, db), loudest = std::max(loudest, db);
        }
    EXPECT_LT(loudest - softest, 6);
}

TEST(StudioSound, TheTuneIsHeardNearlyAlwaysAndLeadsWhereItSounds) {
    struct Heard {
        double share = 0, least_lead = 100;
    };
    std::vector<Heard> heard(tracks.size());
    on_all_cores(tracks.size(), [&](std::size_t k) {
        const Entry& entry = the(std::string(tracks[k].name)).entry;
        Part sung = perform(entry, Whom::tune);
        const double usual = 20 * std::log10(loudness_where_it_sounds(energy(sung.dry, samples(0.05))));
        const std::vector<double> rest = course(small(perform(entry, Whom::rest).dry)), tune = course(small(sung.dry));
        const Signal answer = room(sung.wet, tracks[k].groove.room).middle;
        add(sung.dry, answer);
        std::vector<double> levels = course(sung.dry);
        levels.resize(std::size_t(entry.seconds * 20));
        heard[k].share =
            double(std::ranges::count_if(levels, [&](double db) { return db > usual - 20; })) / double(levels.size());

        const auto power = [](double db) { return std::pow(10, db / 10); };
        const std::size_t part = std::min<std::size_t>(levels.size(), 20 * 15);  // 15 seconds
        for (std::size_t from = std::size_t(entry.loop_start * 20); from + part <= levels.size(); from += part) {
            double ours = 0, theirs = 0;
            for (std::size_t i = from; i < from + part; ++i) ours += power(tune[i]), theirs += power(rest[i]);
            heard[k].least_lead = std::min(heard[k].least_lead, 10 * std::log10(ours / theirs));
        }
    });
    for (std::size_t k = 0; k < tracks.size(); ++k) {
        EXPECT_GE(heard[k].share, tracks[k].name == "mus_kepler_ranch" ? 0.75 : 0.7) << tracks[k].name;
        EXPECT_GT(heard[k].least_lead, -1) << tracks[k].name;
    }
}

TEST(StudioSound, BassAndDrumsCarryAFightAndSmallLoudspeakersTheBass) {
    for (const Track& track : tracks) {
        if (!track.groove.fight()) continue;
        Signal ground = the(std::string(track.name)).signal;  // what lies below about 100 Hz
        const double all = level(ground, 0, ground.size());
        for (int pass = 0; pass < 3; ++pass) {
            float low = 0;
            for (float& value : ground) value = low += 0.03f * (value - low);
        }
        EXPECT_GT(level(ground, 0, ground.size()), all - 9.5) << track.name;
    }
    for (const Instrument& bass : instruments) {
        if (bass.letter != 'b' && bass.letter != 'd') continue;
        Signal note(samples(0.5));
        for (const auto text : split(bass.layers, " + ")) Layer(text).sound(note, 0, 0.4, {110, 110}, 1);
        EXPECT_GT(level(small(note), 0, note.size()), level(note, 0, note.size()) - 16) << bass.letter;
    }
}

TEST(StudioSound, HeldTonesLastAndPluckedStringsGrowDull) {
    for (const std::string wave : {"bow", "air", "reed", "ah"}) {
        const Signal tone = sound(wave + " 440 2000", 2);
        EXPECT_NEAR(level(tone, samples(0.3), samples(0.6)), level(tone, samples(1.5), samples(1.8)), 3) << wave;
    }
    const Signal string = sound("str20 440 2000 d500 b6000", 2);
    const auto brightness = [&](double from) {
        Signal edges = string;
        for (std::size_t i = edges.size() - 1; i > 0; --i) edges[i] -= edges[i - 1];
        return level(edges, samples(from), samples(from + 0.2)) - level(string, samples(from), samples(from + 0.2));
    };
    EXPECT_GT(brightness(0), brightness(1) + 4);
}

TEST(StudioSound, StringsAreHeardOnTheBeat) {
    for (const int hz : {220, 330, 440, 660, 880}) {
        const Signal tone = sound("bow " + std::to_string(hz) + " 1000 a70 u10 n4 w500", 1.5);  // begins after 0.5 s
        EXPECT_GT(level(tone, samples(0.5), samples(0.55)), level(tone, samples(0.8), samples(1.2)) - 6) << hz;
    }
}

TEST(StudioSound, WhatHappensOftenStandsOutFromTheMusic) {
    const char *town = "mus_vivizavaru", *battle = "mus_battle_astral_duel";
    std::map<std::string, double> median;
    for (const char* track : {town, battle}) {
        std::vector<double> levels = course(the(track).signal);
        std::ranges::nth_element(levels, levels.begin() + std::ptrdiff_t(levels.size() / 2));
        median[track] = levels[levels.size() / 2];
    }
    struct Place {
        const char* track;
        double db;
        std::vector<const char*> sounds;
    };
    const Place places[] = {
        // `db`: how much louder than the music these sounds must be at least
        {town, 2, {"snd_footstep", "snd_alt_cursor", "snd_cursor"}},
        {battle, 2, {"snd_cursor", "snd_cursor_2", "snd_alt_cursor"}},
        {town,
         6,
         {"snd_select", "snd_back", "snd_confirm", "snd_notice", "snd_buzzer", "snd_negative",
          "snd_quenby_item_obtained", "snd_reward", "snd_power_up_1", "snd_mission_control_comms", "snd_alt_appear",
          "snd_phase_mode", "snd_link", "snd_viriv", "snd_banner", "snd_quenby_quest_complete"}},
        {battle, 6, {"snd_select",        "snd_back",
                     "snd_confirm",       "snd_notice",
                     "snd_darkshot",      "snd_cut",
                     "snd_synth_laser_2", "snd_lasershot",
                     "snd_lasersword_1",  "snd_fire",
                     "snd_heal",          "snd_clink",
                     "snd_shield",        "snd_hit",
                     "snd_death",         "snd_sparks",
                     "snd_splash",        "snd_skill_select_complete",
                     "snd_buzzer",        "snd_quenby_level_up"}}};
    for (const auto& [track, db, sounds] : places)
        for (const char* name : sounds)
            EXPECT_GE(20 * std::log10(loudest(the(name).signal, 0.05)), median[track] + db)
                << name << " over " << track;
}

// One feels a blow in its first instant. A blow that is dull there is lost among the drums.
TEST(StudioSound, BlowsBeginMoreSharplyThanAnyDrum) {
    constexpr std::size_t instant = samples(0.02);
    const auto edge = [](const Signal& signal, std::size_t from) {  // how loud the high tones are, in dB
        Signal steps(instant);
        for (std::size_t i = 0; i < instant; ++i) steps[i] = signal[from + i + 1] - signal[from + i];
        return level(steps, 0, instant);
    };
    const Signal& music = the("mus_battle_astral_duel").signal;
    double drums = -100;
    for (std::size_t at = 0; at + instant < music.size(); at += instant) drums = std::max(drums, edge(music, at));
    for (const char* blow : {"snd_hit", "snd_hurt2", "snd_darkshot", "snd_synth_laser_2", "snd_clink", "snd_cut",
                             "snd_lasersword_1", "snd_explosion", "snd_drop"})
        EXPECT_GT(edge(the(blow).signal, 0), drums) << blow;
}

// One understands words by their consonants: the hiss of an s, and the silence before a t or a k.
TEST(StudioSound, VoicesHaveConsonants) {
    constexpr std::size_t instant = samples(0.01);
    for (const char* name :
         {"bva_echo_slash", "bva_electro_slash", "nva_cosmic_rift", "nva_one_step_closer_to_justice_1"}) {
        const auto& [entry, signal] = the(name);
        double vowel = -100, hiss = -100, gap = 0;
        for (std::size_t at = instant; at + instant < samples(entry.seconds + 0.25); at += instant / 2) {
            Signal steps(instant);
            for (std::size_t i = 0; i < instant; ++i) steps[i] = signal[at + i] - signal[at + i - 1];
            const double all = level(signal, at, at + instant), high = level(steps, 0, instant);
            vowel = std::max(vowel, all);
            gap = std::min(gap, all);
            if (high > all) hiss = std::max(hiss, all);  // most of it lies above 5000 Hz
        }
        EXPECT_GT(hiss, vowel - 20) << name;
        EXPECT_LT(gap, vowel - 18) << name;
    }
}

// What dies explodes, and one hears its cry out of the explosion: each beast has another.
TEST(StudioSound, OneHearsWhoDies) {
    constexpr std::size_t from = samples(0.12), to = samples(0.4);
    std::vector<const Made*> deaths;
    for (const Made& one : all())
        if (one.entry.name.starts_with("snd_death")) deaths.push_back(&one);
    EXPECT_GT(deaths.size(), 15u);
    for (const Made* one : deaths)
        for (const Made* other : deaths) {
            if (one == other) continue;
            Signal part(to - from), differs(to - from);
            for (std::size_t i = 0; i < part.size(); ++i) {
                part[i] = other->signal[from + i];
                differs[i] = one->signal[from + i] - part[i];
            }
            EXPECT_GT(loudness(differs), 0.4 * loudness(part)) << one->entry.name << " and " << other->entry.name;
        }
}

TEST(StudioSound, IsMadeInAMinute) {
    all();
    EXPECT_LT(seconds_of_work / 8, 60) << "on 8 cores";
}

// Scenes and turns in battles wait for the end of these sounds. So each must last long enough (in
// seconds) and be heard until its end.
TEST(StudioSound, WhatTheGameWaitsForLastsLongEnough) {
    const std::pair<const char*, double> awaited[] = {{"snd_quenby_quest_complete", 3.5},
                                                      {"snd_emphasis_effect", 1.2},
                                                      {"snd_banner", 1.2},
                                                      {"snd_quenby_charging_end_blip", 1.5},
                                                      {"snd_quenby_charging_no_blip", 2.2},
                                                      {"snd_anchor_action", 0.8},
                                                      {"snd_photonfield", 0.9},
                                                      {"snd_chaos", 3},
                                                      {"snd_activate_new", 1},
                                                      {"snd_airlock_up", 1.5},
                                                      {"snd_mad_voltage", 5},
                                                      {"snd_explosion", 0.9},
                                                      {"mus_dive_in", 5.5},
                                                      {"mus_credits", 217}};
    for (const auto& [name, seconds] : awaited) {
        const auto& [entry, signal] = the(name);
        EXPECT_GE(entry.seconds, seconds) << name;
        const std::size_t length = samples(entry.seconds);
        EXPECT_GT(level(signal, length * 7 / 10, length * 9 / 10), -60) << name;
    }
    EXPECT_LT(the("snd_quenby_warning_alarm").entry.seconds, 55 / 60.0) << "it sounds again after 55 frames";
}

// A note of the tune that lasts half a bar or longer must be a note of the chord, or its seventh.
TEST(StudioSound, MelodiesRestOnTheirChords) {
    int resting = 0;
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        for (const Note& note : score.notes) {
            if (note.role != Role::tune || note.length < score.steps / 2 || int(note.start) % 4) continue;
            const int bar = int(std::floor(note.start / score.steps));
            const bool later = note.start - bar * score.steps >= 8;
            const Chord& chord = score.chords[std::size_t(2 * (score.lead + bar) + later)];
            EXPECT_TRUE(std::ranges::any_of(chord,
                                            [&](int pitch) {
                                                const int above = (note.pitch - pitch + 120) % 12;
                                                return above == 0 || above == 3 || above == 4;
                                            }))
                << track.name << " bar " << note.start / score.steps;
            ++resting;
        }
    }
    EXPECT_GT(resting, 500);
}

TEST(StudioSound, NoChordRubsAgainstItsTune) {
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        for (const Note& note : score.notes) {
            if (note.role != Role::chords && note.role != Role::pad) continue;
            EXPECT_TRUE(std::ranges::none_of(score.notes,
                                             [&](const Note& tune) {
                                                 const int apart = std::abs(tune.pitch - note.pitch) % 12;
                                                 return tune.role == Role::tune && (apart == 1 || apart == 11) &&
                                                        std::min(tune.start + tune.length, note.start + note.length) -
                                                                std::max(tune.start, note.start) >=
                                                            std::min(note.length, 2.0);
                                             }))
                << track.name << " bar " << note.start / score.steps;
        }
    }
}

// In such a chord all three notes are four semitones apart. It belongs to no key and sounds like a mistake.
TEST(StudioSound, NoChordIsAugmented) {
    for (const Track& track : tracks)
        for (const Chord& chord : arrange(track, false).chords)
            EXPECT_FALSE((chord[1] - chord[0]) % 12 == 4 && (chord[2] - chord[1]) % 12 == 4) << track.name;
}

// The tune never leaps by more than a tenth. Whoever takes it over begins at most a ninth lower, and the second voice
// stays below it.
TEST(StudioSound, TheTuneNeverSinksIntoTheOtherVoices) {
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        std::map<double, Note> tune;  // by its beginning; of two notes the upper one
        for (const Note& note : score.notes)
            if (note.role == Role::tune && note.pitch > tune.try_emplace(note.start, note).first->second.pitch)
                tune[note.start] = note;
        const Note* before = nullptr;
        for (const auto& [start, note] : tune) {
            SCOPED_TRACE(std::string(track.name) + " bar " + std::to_string(start / score.steps));
            if (before) {
                EXPECT_LE(std::abs(note.pitch - before->pitch), 16);
                EXPECT_TRUE(before->voice == note.voice || note.pitch >= before->pitch - 13);
            }
            before = &note;
            for (const Note& other : score.notes)
                if (other.role == Role::second && other.start < start + note.length &&
                    start < other.start + other.length) {
                    EXPECT_LT(other.pitch, note.pitch);
                }
        }
    }
}

// Where drums roll, one expects them to go on.
TEST(StudioSound, AfterADrumFillComeDrums) {
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        std::map<int, int> blows, rolls;  // in each bar, and those of snare drum and toms in its second half
        for (const Note& note : score.notes) {
            if (note.role != Role::drums) continue;
            const int step = int(note.start) + score.lead * score.steps, bar = step / score.steps;
            ++blows[bar];
            rolls[bar] +=
                step % score.steps * 2 >= score.steps && (note.voice == 'S' || note.voice == 'T' || note.voice == 'U');
        }
        for (const auto& [bar, count] : rolls)
            if (count > 2) {
                EXPECT_GT(blows[bar + 1 < score.lead + score.bars ? bar + 1 : score.lead], 2)
                    << track.name << " bar " << bar - score.lead;
            }
    }
}

TEST(StudioSound, NobodyBangsOnADrumInAQuietTalk) {
    for (const Track& track : tracks) {
        if (!track.groove.gentle()) continue;
        for (const Note& note : arrange(track, false).notes)
            if (note.role == Role::drums && std::string_view("STUC").find(note.voice) != std::string_view::npos) {
                EXPECT_LT(note.force, 0.6) << track.name << " bar " << note.start / double(track.groove.bass.size());
            }
    }
}

TEST(StudioSound, TheKickDrumGoesWithTheBassWhichVaries) {
    int kicks = 0, together = 0;  // between the beats
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        std::map<int, std::set<int>> bass;  // for each bar, the steps on which the bass begins a note
        for (const Role role : {Role::bass, Role::drums})
            for (const Note& note : score.notes) {
                const auto [bar, step] = std::div(int(note.start) + score.lead * score.steps, score.steps);
                if (note.role == role && role == Role::bass) bass[bar].insert(step);
                if (note.role != role || note.voice != 'K' || step % 4 == 0) continue;
                ++kicks;
                together += int(bass[bar].count(step));
            }
        std::set<std::set<int>> patterns;
        for (const auto& [bar, steps] : bass) patterns.insert(steps);
        EXPECT_TRUE(patterns.size() > 1 || score.bars < 16) << track.name;
    }
    EXPECT_GT(together, 0.8 * kicks);
}

TEST(StudioSound, TheBassChangesWithTheChord) {
    for (const Track& track : tracks) {
        const Score score = arrange(track, false);
        for (int bar = 0; bar < score.lead + score.bars; ++bar)
            if (score.chords[std::size_t(2 * bar)] != score.chords[std::size_t(2 * bar + 1)]) {
                const int change = (bar - score.lead) * score.steps + 8;
                EXPECT_TRUE(std::ranges::any_of(
                    score.notes, [&](const Note& note) { return note.role == Role::bass && note.start == change; }))
                    << track.name << " bar " << bar - score.lead;
            }
    }
}

// In a quiet place one hears where it stops.
TEST(StudioSound, ABassThatHoldsItsNotesLeavesNoHoles) {
    for (const Track& track : tracks) {
        if (track.groove.bass.find('.') != std::string_view::npos) continue;
        std::map<double, double> bass;  // the length of each note, by its beginning
        for (const Note& note : arrange(track, false).notes)
            if (note.role == Role::bass) bass[note.start] = note.length;
        for (auto next = bass.begin(), note = next++; next != bass.end(); note = next++) {
            EXPECT_LT(next->first - (note->first + note->second), 5) << track.name << " step " << note->first;
        }
    }
}

// One knows a place by the voice that leads there: a capital letter, which no other track has. Nor does another place
// have the same instruments beside it.
TEST(StudioSound, EachPlaceHasAVoiceOfItsOwn) {
    std::map<std::set<char>, std::string_view> known;
    for (const Track& track : tracks) {
        std::set<char> voice, others;
        for (const char letter : track.voices) (letter >= 'A' && letter <= 'Z' ? voice : others).insert(letter);
        if (voice.empty()) continue;
        for (const auto& band : {voice, others}) {
            const auto [same, fresh] = known.try_emplace(band, track.name);
            EXPECT_TRUE(fresh) << track.name << " sounds like " << same->second;
        }
    }
}

TEST(StudioSound, APersonsMotifKeepsItsInstrument) {
    const std::string zorar = "13 " + std::string(motifs.front().notes) + "9 c--ba---";
    const Track track{"", "C", tracks.front().groove, "rhs.", 0, "A3 A3 A3 B3", zorar, "13 5---3--- 1-------", "", ""};
    for (const Note& note : arrange(track, false).notes)
        if (note.role == Role::tune) {
            EXPECT_EQ(note.voice, note.start < 6 * 16 ? motifs.front().voice : 's') << note.start;
        }
}

// The first eight notes of a tune, by which one knows it.
std::vector<Note> beginning(const Track& track) {
    std::vector<Note> notes;
    for (const Note& note : arrange(track, false).notes)
        if (note.role == Role::tune && note.start >= 0 && notes.size() < 8) notes.push_back(note);
    return notes;
}
TEST(StudioSound, NoTwoTunesBeginAlike) {
    std::map<std::string, std::string_view> known;
    for (const Track& track : tracks) {
        const std::vector<Note> notes = beginning(track);
        std::string begins;
        for (const Note& note : notes)
            begins += std::to_string(note.pitch - notes.front().pitch) + '/' + std::to_string(int(note.length)) + ' ';
        const auto [same, fresh] = known.try_emplace(begins, track.name);
        EXPECT_TRUE(fresh) << track.name << " begins like " << same->second;
    }
}
TEST(StudioSound, NoTuneBeginsLikeASongThatEverybodyKnows) {
    struct Song {
        const char* name;
        std::array<int, 5> moves;  // semitones from each note to the next one; repeated notes do not count
    };
    const Song songs[] = {
        {"Twinkle, twinkle", {7, 2, -2, -2, -1}},
        {"Frere Jacques", {2, 2, -4, 2, 2}},
        {"Ode to Joy", {1, 2, -2, -1, -2}},
        {"Happy Birthday", {2, -2, 5, -1, -4}},
        {"Silent Night", {2, -2, -3, 3, 2}},
        {"Jingle Bells", {9, -2, -2, -5, 9}},
        {"London Bridge", {2, -2, -2, -1, 1}},
        {"Row Your Boat", {2, 2, -2, 2, 1}},
        {"Amazing Grace", {5, 4, -4, 4, -2}},
        {"Auld Lang Syne", {5, 4, -2, -2, 2}},
        {"Greensleeves", {3, 2, 2, 1, -1}},
        {"Carol of the Bells", {-1, 1, -3, 3, -1}},
        {"Bella ciao", {5, 2, 1, -3, -5}},
        {"Home on the Range", {5, 2, 2, -4, -1}},
        {"Camptown Races", {-3, 3, 2, -2, -3}},
        {"Oh! Susanna", {2, 2, 3, 2, -2}},
        {"Yankee Doodle", {2, 2, -4, 4, -2}},
        {"When the Saints", {4, 1, 2, -7, 4}},
        {"Scarborough Fair", {7, -5, 1, -1, -2}},
        {"House of the Rising Sun", {2, 1, 4, -2, -5}},
        {"Joy to the World", {-1, -2, -2, -2, -1}},
        {"Deck the Halls", {-2, -1, -2, -2, 2}},
        {"We Wish You", {5, 2, -2, -1, -2}},
        {"Hark! The Herald", {5, -1, 1, 4, -2}},
        {"Adeste fideles", {-5, 5, 2, -7, 9}},
        {"Kalinka", {-2, -3, 1, 2, -3}},
        {"Korobeiniki", {-5, 1, 2, -2, -1}},
        {"Dark Eyes", {1, -1, -4, -1, 1}},
        {"Katyusha", {2, 1, -3, 3, -1}},
        {"La Marseillaise", {5, 2, 5, -3, -4}},
        {"The Internationale", {5, -1, 3, -2, -5}},
        {"Hava Nagila", {4, -3, -1, 4, 3}},
        {"Lullaby (Brahms)", {3, -3, 3, -3, 3}},
        {"Largo (Dvorak)", {3, -3, -2, -2, 2}},
        {"Swan Lake", {-7, 2, 1, 2, 2}},
        {"In the Hall of the Mountain King", {2, 1, 2, 2, -4}},
        {"Toreador", {2, -2, -3, -2, 2}},
        {"Canon in D", {-2, -2, 11, -2, -2}},
        {"My Bonnie", {9, -2, -2, 2, -2}},
        {"Sakura", {2, -2, 2, -2, 2}},
        {"The First Noel", {-2, -2, 2, 2, 1}},
        {"Emperor's Hymn", {2, 2, -2, 3, -1}},
        {"God Save the King", {2, -3, 1, 2, 2}},
        {"We Three Kings", {-2, -2, -3, 2, 1}},
    };
    for (const Track& track : tracks) {
        std::vector<int> moves;
        int last = 0;
        for (const Note& note : beginning(track)) {
            if (last && note.pitch != last) moves.push_back(note.pitch - last);
            last = note.pitch;
        }
        for (const Song& song : songs) {
            const auto parts = std::ranges::mismatch(moves, song.moves);
            EXPECT_LT(parts.in1 - moves.begin(), 4) << track.name << " begins like " << song.name;
        }
    }
}

// These sounds must have the same samples on every machine. If you change their recipes or the synthesiser on purpose,
// copy the new numbers from the test's output to this table.
TEST(StudioSound, SameSoundEverywhere) {
    const std::pair<const char*, std::uint64_t> known[] = {{"snd_explosion", 14306757762809255031u},
                                                           {"snd_silent_wind", 16505006980101660971u},
                                                           {"bva_nice", 10632028636387022923u},
                                                           {"mus_game_over", 5352863386644504928u},
                                                           {"mus_warriors_triumph", 12408146626988507109u}};
    for (const auto& [name, print] : known) {
        EXPECT_EQ(fingerprint(the(name).signal), print) << name;
        EXPECT_EQ(left(make(the(name).entry)), the(name).signal) << name;
    }
}

TEST(Compose, MakesOnlyWhatIsMissingOrChanged) {
    const fs::path folder = fs::path(testing::TempDir()) / "compose_test", content = folder / "content",
                   made = folder / "made/sounds";
    fs::remove_all(folder);
    fs::create_directories(content / "sounds");
    const auto write = [](const fs::path& path, const std::string& text) { std::ofstream(path) << text; };
    const std::string compose =
        "\"" COMPOSE "\" " + content.string() + " " + (folder / "made").string() + " >" + (folder / "told").string();
    const auto run = [&](const std::string& limit = "") {
        EXPECT_EQ(std::system((limit + compose).c_str()), 0);
        std::string told;
        std::getline(std::ifstream(folder / "told"), told);
        return told;
    };
    const std::string head = "name\tgroup\tseconds\tloop_start\tloop_end\n",
                      cursor = "snd_cursor\teffect\t0.07\t0\t0\n";
    write(content / "sounds/catalogue.tsv",
          head + cursor + "snd_hit\teffect\t0.2\t0\t0\nsnd_back\teffect\t0.15\t0\t0\n");
    const std::string recording(
        "RIFF\x26\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\2\0\0\0\1\0", 46);
    write(content / "sounds/snd_hit.WAV", recording);
    write(content / "sounds/snd_back.ogg", "of a kind that the game cannot read");
    EXPECT_EQ(run(), "2 sounds made, 0 as they were");
    EXPECT_FALSE(fs::exists(made / "snd_hit.ogg"));
    EXPECT_TRUE(fs::exists(made / "snd_back.ogg"));
    EXPECT_EQ(run("2>/dev/null prlimit --fsize=40 "), "0 sounds made, 2 as they were")
        << "a full disk has room for no list";

    write(content / "sounds/catalogue.tsv", head + cursor + "snd_back\teffect\t0.2\t0\t0\n");
    EXPECT_EQ(run(), "1 sounds made, 1 as they were");
    write(content / "sounds/snd_back.ogg", recording);
    write(made / "snd_cursor.wav", "an older composer's");
    run();
    EXPECT_FALSE(fs::exists(made / "snd_back.ogg"));
    EXPECT_FALSE(fs::exists(made / "snd_cursor.wav"));
    EXPECT_TRUE(fs::exists(made / "snd_cursor.ogg"));

    // compose is killed while it makes a long track: the sounds that it has finished before stay
    fs::remove_all(made);
    write(content / "sounds/catalogue.tsv", head + cursor + "mus_credits\tmusic\t60\t0\t0\n");
    const std::string done = (made / "composed.txt").string();
    std::system(
        (compose + " & for i in $(seq 100); do sleep 0.1; grep -qs snd_cursor " + done + " && break; done; kill -9 $!")
            .c_str());
    write(content / "sounds/catalogue.tsv", head + cursor);
    EXPECT_EQ(run(), "0 sounds made, 1 as they were");
    fs::remove_all(folder);
}
