#include "effects.h"

#include <algorithm>
#include <cmath>

#include "recipes.h"
#include "room.h"

namespace {
constexpr double loudest_effect = -15;  // dB, for an effect whose `db` is 0
constexpr double window = 0.05;         // seconds: an effect is as loud as its loudest 50 ms

struct Found {
    const Effect* effect = nullptr;
    int lower = 0;  // how many semitones the recipe is lowered for this name
};
Found find(std::string_view name) {
    for (const Effect& effect : effects) {
        int lower = 0;
        for (const auto word : split(effect.names, " ")) {
            if (word == name) return {&effect, lower};
            lower = word.size() == 1 ? word[0] - '0' : lower + 1;
        }
    }
    return {};
}

void fade_out(Signal& signal, double seconds) {
    const std::size_t length = std::min(samples(seconds), signal.size());
    for (std::size_t i = 0; i < length; ++i) signal[signal.size() - 1 - i] *= float(i) / float(length);
}

// Cuts a signal to `length` samples that loop without a click: what comes after them fades out while the beginning
// fades in. The more alike these two stretches are, the louder is their sum, and `alike` makes up for that.
void close_loop(Signal& signal, std::size_t length) {
    const std::size_t over = signal.size() - length;
    double both = 0, first = 0, second = 0;
    for (std::size_t i = 0; i < over; ++i) {
        const double in = signal[i], out = signal[length + i];
        both += in * out;
        first += in * in;
        second += out * out;
    }
    const double alike = both / std::sqrt(first * second + 1e-30);
    for (std::size_t i = 0; i < over; ++i) {
        const double in = double(i) / double(over), out = 1 - in;
        signal[i] =
            float((signal[i] * in + signal[length + i] * out) / std::sqrt(in * in + out * out + 2 * alike * in * out));
    }
    signal.resize(length);
}

Signal levelled(Signal signal, double db) {
    scale(signal, decibels(loudest_effect + db) / std::max(loudest(signal, window), 1e-9));
    return signal;
}
}

std::string effect_recipe(std::string_view name) {
    const auto [effect, lower] = find(name);
    return effect ? std::string(effect->layers) + " " + std::to_string(effect->db) + " " + std::to_string(lower) : "";
}

Signal make_effect(const Entry& entry) {
    const auto [effect, lower] = find(entry.name);
    const double pitch = semitones(-lower);
    if (entry.loop_end > 0) {
        constexpr double over = 0.5;  // seconds that are faded into the loop's beginning
        Signal signal = sound(effect->layers, entry.seconds + over, pitch);
        close_loop(signal, samples(entry.seconds));
        return levelled(std::move(signal), effect->db);
    }
    Signal signal = sound(effect->layers, entry.seconds, pitch);
    fade_out(signal, 0.01);
    return levelled(std::move(signal), effect->db);
}

// The recipe of a voice line: the vowels of the line's name, with a hiss for consonants such as s and t; the last vowel
// falls. A cry of pain ("hurt" or "damage" in the name) is a single vowel that falls an octave.
std::string voice_recipe(std::string_view name) {
    const bool dereze = name.starts_with("nva_");
    std::string words;
    for (const std::string_view prefix : {"bva_", "nva_", "Zorar_VA_", "FCS1_"})
        if (name.starts_with(prefix)) words = name.substr(prefix.size());
    if (words.empty()) return "";
    for (char& letter : words) letter = letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter;

    const double base = dereze ? 131 : 330;  // Hz
    const auto hz = [&](double note) { return std::to_string(int(base * semitones(note) + 0.5)); };
    const std::string colour = " a12 r45 v10 l7000";
    const char last = words.back();
    const int variant = last >= '0' && last <= '9' ? last - '0' : 0;  // "hurt1" and "hurt2" differ a little in pitch
    if (words.find("hurt") != words.npos || words.find("damage") != words.npos)
        return "ah " + hz(variant % 5 + 4) + ">" + hz(variant % 5 - 8) + " 150" + colour;

    constexpr std::string_view vowels = "aeiyou", hisses = "sztckfxhpj";
    constexpr std::string_view sounds[] = {"ah ", "eh ", "ee ", "ee ", "oh ", "oo "};
    constexpr int notes[] = {0, 3, 5, 5, -2, -4};  // the tone of each vowel, in semitones above `base`
    constexpr int syllable = 75;                   // ms
    std::string recipe;
    int at = 0;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const auto vowel = vowels.find(words[i]);
        if (vowel == vowels.npos || (i > 0 && vowels.find(words[i - 1]) != vowels.npos)) continue;
        const std::string begins = " w" + std::to_string(at);
        const bool ends = words.find_first_of(vowels, words.find_first_not_of(vowels, i)) == words.npos;
        if (!recipe.empty()) recipe += " + ";
        recipe += std::string(sounds[vowel]) + hz(notes[vowel]) + ">" + hz(notes[vowel] - (ends ? 5 : 1)) + ' ' +
                  std::to_string(syllable) + colour + begins;
        if (i > 0 && hisses.find(words[i - 1]) != hisses.npos) recipe += " + noi 4800 22 a4 r12 l12000 g25" + begins;
        at += syllable;
    }
    return recipe;
}

Signal make_voice(const Entry& entry) {
    Signal signal = sound(voice_recipe(entry.name), entry.seconds);
    fade_out(signal, 0.01);
    return levelled(std::move(signal), -4);
}

Stereo in_a_room(Signal dry, const Entry& entry) {
    if (entry.loop_end > 0 || entry.seconds < 0.12) return {std::move(dry), {}};
    constexpr double lasts = 0.6, after = 0.4;  // seconds: until the echo is silent, and after the sound's end
    constexpr float echo = 0.2f;
    constexpr double stereo = 1.18;  // the game plays sounds that are stereo so much softer
    const double before = loudest(dry, window);
    dry.resize(dry.size() + samples(after));
    auto [middle, side] = room(dry, lasts);
    double peak = 0;  // of the louder ear
    for (std::size_t i = 0; i < dry.size(); ++i) {
        middle[i] = dry[i] + echo * middle[i];
        side[i] *= echo;
        peak = std::max(peak, double(std::fabs(middle[i]) + std::fabs(side[i])));
    }
    const double factor = std::min(stereo * before / loudest(middle, window), highest_peak / peak);
    for (Signal* const signal : {&middle, &side}) {
        for (float& value : *signal) value = float(value * factor);
        fade_out(*signal, after / 2);
    }
    return {std::move(middle), std::move(side)};
}
