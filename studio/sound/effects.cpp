#include "effects.h"

#include <algorithm>
#include <cmath>

#include "recipes.h"
#include "room.h"
#include "speech.h"

namespace {
constexpr double loudest_effect = -15;  // dB, for an effect whose `db` is 0
constexpr double window = 0.05;         // seconds: an effect is as loud as its loudest 50 ms
constexpr double word = 0.2;            // and a voice as its loudest 200 ms, or short cries would be the loudest
constexpr double after = 0.4;           // seconds in which one hears a sound after its end in the catalogue
constexpr double over = 0.3;            // of these, the seconds in which a voice may finish its words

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

// A recipe may begin with the name of another sound, whose layers it then has, too.
std::string layers_of(const Effect& effect) {
    const std::string_view first = split(effect.layers, " + ").front();
    const Effect* other = find(first).effect;
    return other ? std::string(other->layers).append(effect.layers.substr(first.size())) : std::string(effect.layers);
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

// Softens the highest peaks. A blow has them in its first milliseconds, and would else have to be softer as a whole.
Signal bent(Signal signal) {
    constexpr float straight = 0.36f, highest = 0.5f, rest = highest - straight;  // of full scale
    for (float& value : signal) {
        const float over = (std::fabs(value) - straight) / rest;
        if (over > 0) value = std::copysign(straight + rest * over / (1 + over), value);
    }
    return signal;
}

Signal levelled(Signal signal, double db, double seconds = window) {
    const double factor = decibels(loudest_effect + db) / std::max(loudest(signal, seconds), 1e-9);
    for (float& value : signal) value = float(value * factor);
    return signal;
}

// A word as it sounds. One that is not in the table sounds as it is written.
std::string spoken(std::string_view word) {
    const auto known = std::ranges::find(words, word, &Word::written);
    return std::string(known == words.end() ? word : known->sounds);
}
}

std::string effect_recipe(std::string_view name) {
    const auto [effect, lower] = find(name);
    return effect ? layers_of(*effect) + " " + std::to_string(effect->db) + " " + std::to_string(lower) : "";
}

Signal make_effect(const Entry& entry) {
    const auto [effect, lower] = find(entry.name);
    const double pitch = semitones(-lower);
    if (entry.loop_end > 0) {
        constexpr double over = 0.5;  // seconds that are faded into the loop's beginning
        Signal signal = sound(layers_of(*effect), entry.seconds + over, pitch);
        close_loop(signal, samples(entry.seconds));
        return levelled(std::move(signal), effect->db);
    }
    Signal signal = sound(layers_of(*effect), entry.seconds, pitch);
    fade_out(signal, 0.01);
    return bent(levelled(std::move(signal), effect->db));
}

// What a voice line says: the words of its name. A cry of pain ("hurt" or "damage" in the name) has no words.
std::string voice_recipe(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> casts[] = {{"bva_", "zorar "},
                                                                       {"Zorar_VA_", "zorar "},
                                                                       {"FCS1_", "another "},
                                                                       {"nva_dereze_", "dereze "},
                                                                       {"nva_", "dereze "}};
    const auto cast = std::ranges::find_if(casts, [&](const auto& one) { return name.starts_with(one.first); });
    if (cast == std::end(casts)) return "";
    std::string text;  // the name without its numbers: "healthy_turn"
    int number = 0;    // its last two digits: "hurt_1" and "hurt_2" differ
    for (char letter : name.substr(cast->first.size())) {
        if (letter >= 'A' && letter <= 'Z') letter = char(letter + 32);
        if (letter >= '0' && letter <= '9') number = number % 10 * 10 + letter - '0';
        if ((letter >= 'a' && letter <= 'z') || (letter == '_' && !text.empty() && text.back() != '_')) text += letter;
    }
    if (text.ends_with('_')) text.pop_back();
    if (text.empty()) return "";
    const std::string who(cast->second);
    if (text.find("hurt") != text.npos || text.find("damage") != text.npos) {
        constexpr std::string_view cries[] = {"ah", "ow", "uh", "a"};
        return who + std::to_string(number % 5) + " !" + std::string(cries[number % 4]);
    }
    std::string recipe = who + std::to_string(number % 3);
    if (const std::string line = spoken(text); line != text) return recipe + ' ' + line;
    for (const auto word : split(text, "_")) recipe += ' ' + spoken(word);
    return recipe;
}

Signal make_voice(const Entry& entry) {
    Signal signal = speak(voice_recipe(entry.name), entry.seconds + over);
    fade_out(signal, 0.01);
    return levelled(std::move(signal), -8.5, word);
}

Stereo in_a_room(Signal dry, const Entry& entry, float echo) {
    if (entry.loop_end > 0 || entry.seconds < 0.12) return {std::move(dry), {}};
    constexpr double lasts = 0.6;          // seconds until the echo is silent
    constexpr double stereo = 1.18;        // the game plays sounds that are stereo so much softer
    constexpr double highest_peak = 0.59;  // of full scale
    const double before = loudest(dry, window);
    const std::size_t whole = samples(entry.seconds) + samples(after);
    const double rest = double(whole - dry.size()) / sample_rate;  // seconds of nothing but echo
    dry.resize(whole);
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
        fade_out(*signal, rest / 2);
    }
    return {std::move(middle), std::move(side)};
}
