#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <thread>

#include "recipes.h"
#include "score.h"
#include "sounds.h"

namespace fs = std::filesystem;

namespace {
struct Made {
    Entry entry;
    Signal signal;
};

// Everything the catalogue lists, made once for all tests.
const std::vector<Made>& all() {
    static const std::vector<Made> made = [] {
        std::vector<Made> list;
        for (const Entry& entry : read_catalogue(CATALOGUE)) list.push_back({entry, {}});
        std::atomic<std::size_t> next = 0;
        std::vector<std::thread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
            threads.emplace_back([&] {
                for (std::size_t k; (k = next++) < list.size();)
                    if (!recipe(list[k].entry).empty()) list[k].signal = make(list[k].entry);
            });
        for (auto& thread : threads) thread.join();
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
    for (const Effect& effect : effects) recipes += std::size_t(std::ranges::count(effect.names, ' ')) + 1;
    EXPECT_EQ(lines, recipes);
}

TEST(StudioSound, HasItsLengthAndNeitherClipsNorIsSilent) {
    for (const auto& [entry, signal] : all()) {
        SCOPED_TRACE(entry.name);
        ASSERT_NEAR(double(signal.size()), entry.seconds * sample_rate, 1);
        double peak = 0, sum = 0;
        for (const float value : signal) peak = std::max(peak, std::fabs(double(value))), sum += value;
        EXPECT_LT(peak, 0.6);
        EXPECT_GT(peak, 0.05);
        EXPECT_LT(std::fabs(sum / double(signal.size())), 0.002);
    }
}

// A click is a bend sharper than all those of the sound that leads up to it.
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

TEST(StudioSound, TracksAreEquallyLoud) {
    double softest = 0, loudest = -100;
    for (const Made& one : all())
        if (music(one)) {
            const double db = level(one.signal, 0, one.signal.size());
            softest = std::min(softest, db), loudest = std::max(loudest, db);
        }
    EXPECT_LT(loudest - softest, 3);
}

// Scenes and turns go on when these end, so they must be heard until then.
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
        EXPECT_GT(level(signal, signal.size() * 7 / 10, signal.size() * 9 / 10), -60) << name;
    }
    EXPECT_LT(the("snd_quenby_warning_alarm").entry.seconds, 55 / 60.0) << "it sounds again after 55 frames";
}

TEST(StudioSound, MelodiesRestOnTheirChords) {
    int resting = 0;
    for (const Made& one : all()) {
        if (!music(one)) continue;
        const Score score = arrange(*find_track(one.entry.name), one.entry.loop_end == 0);
        for (const Note& note : score.notes) {
            if (!note.melody || note.length < score.steps / 2) continue;
            const auto& chord = score.chords[std::size_t(score.lead + int(std::floor(note.start / score.steps)))];
            EXPECT_TRUE(std::ranges::count(chord, note.pitch % 12)) << one.entry.name << " step " << note.start;
            ++resting;
        }
    }
    EXPECT_GT(resting, 500);
}

// The same on every machine. After a change of these recipes or of the synthesiser, put the new numbers here.
TEST(StudioSound, SameSoundEverywhere) {
    const std::pair<const char*, std::uint64_t> known[] = {{"snd_explosion", 12511526103435623815u},
                                                           {"snd_silent_wind", 11542715515847949560u},
                                                           {"bva_nice", 8793875274560867915u},
                                                           {"mus_game_over", 3070325855720913091u},
                                                           {"mus_warriors_triumph", 8526756371421394814u}};
    for (const auto& [name, print] : known) {
        EXPECT_EQ(fingerprint(the(name).signal), print) << name;
        EXPECT_EQ(make(the(name).entry), the(name).signal) << name;
    }
}

TEST(Compose, MakesOnlyWhatIsMissingOrChanged) {
    const fs::path folder = fs::path(testing::TempDir()) / "compose_test", content = folder / "content",
                   made = folder / "made/sounds";
    fs::remove_all(folder);
    fs::create_directories(content / "sounds");
    const auto write = [](const fs::path& path, const std::string& text) { std::ofstream(path) << text; };
    const auto run = [&] {
        const std::string command =
            COMPOSE " " + content.string() + " " + (folder / "made").string() + " >" + (folder / "told").string();
        EXPECT_EQ(std::system(command.c_str()), 0);
        std::string told;
        std::getline(std::ifstream(folder / "told"), told);
        return told;
    };
    const std::string head = "name\tgroup\tseconds\tloop_start\tloop_end\n",
                      cursor = "snd_cursor\teffect\t0.07\t0\t0\n";
    write(content / "sounds/catalogue.tsv",
          head + cursor + "snd_hit\teffect\t0.2\t0\t0\nsnd_back\teffect\t0.15\t0\t0\n");
    write(content / "sounds/snd_hit.ogg", "a recording");
    EXPECT_EQ(run(), "2 sounds made, 0 as they were");
    EXPECT_FALSE(fs::exists(made / "snd_hit.wav"));
    EXPECT_EQ(fs::file_size(made / "snd_back.wav"), 44 + 2 * samples(0.15));
    EXPECT_EQ(run(), "0 sounds made, 2 as they were");

    write(content / "sounds/catalogue.tsv", head + cursor + "snd_back\teffect\t0.2\t0\t0\n");
    EXPECT_EQ(run(), "1 sounds made, 1 as they were");
    EXPECT_EQ(fs::file_size(made / "snd_back.wav"), 44 + 2 * samples(0.2));
    write(content / "sounds/snd_back.ogg", "a recording");
    run();
    EXPECT_FALSE(fs::exists(made / "snd_back.wav"));
    fs::remove_all(folder);
}
