#include "players.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <span>
#include <vector>

#include "runtime/maths.h"

// A body makes the partials near its resonances louder, whatever the note. By this one knows an instrument or a vowel.
struct Resonance {
    double hz, width, gain;
};
struct Body {
    std::string_view name;
    double slope;  // how much softer each higher partial is: 1 as in a saw wave, 2 as in a triangle
    double even;   // how loud the even partials are beside the others; a clarinet has nearly none
    double dulls;  // by how much the slope grows if one plays softly: hardly with an organ, much with a trumpet
    std::array<Resonance, 4> resonances;
};

// A struck thing vibrates in several ways at once. `pitch`, `gain` and `life` of each stand beside those of the lowest.
struct Struck {
    struct Mode {
        double pitch, gain, life;
    };
    std::string_view name;
    std::array<Mode, 4> modes;
};

namespace {
constexpr Body bodies[] = {
    {"bow", 1.1, 1, 0.9, {{{280, 70, 1}, {470, 110, 1.6}, {1150, 350, 0.5}, {2700, 1100, 3.2}}}},
    {"fiddle", 1.15, 1, 0.9, {{{280, 60, 1.5}, {470, 90, 2}, {1000, 250, 1.2}, {2800, 700, 9}}}},
    {"air", 1.9, 0.8, 0.9, {{{900, 500, 1.2}}}},
    {"clay", 3.5, 1, 0.5, {}},   // a hollow thing with a small mouth
    {"pipe", 2, 0.25, 0.9, {}},  // closed at one end
    {"flue", 2, 0.7, 0.1, {}},   // of an organ
    {"tongue", 0.95, 0.8, 0.4, {{{700, 500, 0.6}, {1700, 700, 1}, {3200, 900, 1}}}},  // of metal, in the wind
    {"reed", 0.95, 0.5, 0.9, {{{600, 400, 0.8}, {1350, 450, 2}, {3000, 700, 1.5}}}},
    {"clarinet", 1.25, 0.13, 1.1, {{{1600, 600, 0.8}, {3900, 900, 1}}}},
    {"oboe", 0.6, 1.3, 0.6, {{{1200, 500, 6}, {2900, 500, 3}}}},
    {"horn", 1.35, 1, 1.3, {{{450, 300, 0.8}, {900, 400, 0.8}}}},
    {"trumpet", 1, 1, 1.7, {{{1300, 700, 1.6}, {2600, 900, 1.5}}}},
    {"blade", 2.7, 1, 0.9, {}},  // a saw that one bows, or a wet glass that one rubs
    {"hum", 2, 1, 0.6, {{{1050, 500, 1}, {2350, 500, 6}}}},
    {"song", 1.6, 1, 0.7, {{{1000, 500, 2.2}, {2900, 500, 6}}}},
    {"ah", 1.4, 1, 0.9, {{{800, 120, 5}, {1250, 160, 4}, {2900, 350, 5}}}},
    {"eh", 1.4, 1, 0.9, {{{560, 100, 5}, {2000, 220, 6}, {2800, 350, 5}}}},
    {"ee", 1.4, 1, 0.9, {{{330, 80, 5}, {2500, 260, 9}, {3300, 400, 7}}}},
    {"oh", 1.4, 1, 0.9, {{{480, 90, 6}, {900, 130, 4}, {2700, 350, 3}}}},
    {"oo", 1.4, 1, 0.9, {{{340, 80, 6}, {750, 120, 3}, {2500, 350, 2}}}},
};
constexpr Struck struck[] = {
    {"wood", {{{1, 1, 1}, {3, 0.9, 0.5}, {6.4, 0.9, 0.2}}}},
    {"metal", {{{1, 1, 1}, {2.67, 0.4, 0.25}, {5.04, 0.6, 0.2}, {8, 0.8, 0.12}}}},
    {"glass", {{{1, 1, 1}, {2.245, 0.36, 0.5}, {4, 0.5, 0.3}, {6, 0.5, 0.15}}}},
    {"bowl", {{{1, 1, 1}, {2.67, 0.3, 0.4}, {5.34, 0.3, 0.25}}}},
    {"barrel", {{{1, 1, 1}, {2, 0.9, 0.8}, {3, 0.7, 0.5}, {4.2, 0.8, 0.3}}}},
    {"comb", {{{1, 1, 1}, {6.27, 0.8, 0.25}, {17.5, 0.8, 0.1}}}},       // of a music box
    {"wheels", {{{1, 1, 1}, {2, 0.6, 1}, {3, 0.36, 1}, {4, 0.2, 1}}}},  // of an electric organ: they never stop
};

constexpr double cent = 0.00057762265;          // a hundredth of a semitone, as a share of the frequency
constexpr std::size_t control = 64;             // samples for which one value of the pitch is used
constexpr double highest = 0.42 * sample_rate;  // Hz; no partial is higher

// A number from -1 to 1 that looks random but is always the same for the same player, note and purpose.
double own(int player, std::size_t note, std::uint32_t purpose) {
    std::uint32_t hash =
        std::uint32_t(player) * 2654435761u ^ std::uint32_t(note) * 2246822519u ^ purpose * 3266489917u;
    hash = (hash ^ hash >> 15) * 2246822519u;
    hash = (hash ^ hash >> 13) * 3266489917u;
    return (hash ^ hash >> 16) / 2147483648.0 - 1;
}

// One turn of the wave that a body gives to a note, played softly and with full force. Between the two lie all others,
// because an instrument that is played louder sounds brighter, too.
struct Waves {
    static constexpr std::uint32_t bits = 10, size = 1 << bits;
    std::array<float, size + 1> soft{}, loud{};

    Waves(const Body& body, double hz, double low_pass) {
        static const std::array<float, size> sines = [] {
            std::array<float, size> turn;
            for (std::uint32_t i = 0; i < size; ++i) turn[i] = float(maths::sin(2 * pi * i / size));
            return turn;
        }();
        const std::uint32_t partials = std::uint32_t(std::clamp(highest / hz, 1.0, 64.0));
        for (std::uint32_t n = 1; n <= partials; ++n) {
            double strength = maths::pow(n, -body.slope) * (n % 2 ? 1 : body.even), resonance = 1;
            for (const auto& [at, width, gain] : body.resonances)
                if (gain > 0) resonance += gain / (1 + (n * hz - at) * (n * hz - at) / (width * width));
            const double dull = n * hz / low_pass;
            strength *= resonance / std::sqrt(1 + dull * dull * dull * dull);
            const float full = float(strength), little = float(strength * maths::pow(n, -body.dulls));
            const std::uint32_t phase = size / 2 * n * n / partials;  // spread, so that the wave has no sharp peak
            for (std::uint32_t i = 0; i < size; ++i) {
                const float sine = sines[(n * i + phase) % size];
                loud[i] += full * sine;
                soft[i] += little * sine;
            }
        }
        loud[size] = loud[0];
        soft[size] = soft[0];
    }
};

void hold(Signal& into, const Waves& waves, const Held& note, int player) {
    const double rises = std::min(note.attack, 0.25 * note.seconds);
    const double early = std::min(note.at, 0.4 * rises);  // so that one hears the tone on the beat
    const std::size_t begin = samples(note.at - early), held = samples(note.seconds);
    const std::size_t end = std::min(held + samples(note.release), into.size() - std::min(begin, into.size()));
    const auto mine = [&](std::uint32_t purpose) { return own(player, begin, purpose); };
    const double attack = rises * (1 + 0.3 * mine(1));
    const double apart = note.apart * mine(2), sways = 5.5 + 0.6 * mine(3), depth = note.vibrato * (1 + 0.3 * mine(4));
    const double swell = 0.3 * std::min(1.0, note.seconds / 1.5);  // a long note grows, then it fades a little
    const double glide = maths::pow(note.to / note.from, 1 / std::max(note.seconds, 1e-3));
    // All players begin within half a turn of the wave, or some would silence each other just when the note begins.
    std::uint32_t phase = std::uint32_t((1 + 0.5 * mine(5)) * 2147483647.0);
    const double settles = maths::exp(-double(control) / sample_rate / 0.05);
    double hz = note.from, low = 18;  // it begins so many cents too low, as with players who look for their note
    float level = 0, bright = 0;
    for (std::size_t i = 0; i < end; i += control) {
        const double t = double(i + control) / sample_rate, left = 1 - std::max(0.0, t - note.seconds) / note.release;
        const double sway = maths::sin(2 * pi * (sways * t + mine(6))) * std::clamp((t - 0.15) / 0.35, 0.0, 1.0);
        const double rise = std::min(1.0, t / attack), open = rise * rise * (3 - 2 * rise);
        const double done = std::min(1.0, t / note.seconds), arch = 1 + swell * (4 * done * (1 - done) - 0.5);
        const double strength = open * arch * (1 + 0.004 * depth * sway) * std::max(left, 0.0) * std::max(left, 0.0);
        const double now = hz * (1 + cent * (apart + depth * sway - low));
        low *= settles;
        const std::uint32_t step = std::uint32_t(now / sample_rate * 4294967296.0);
        const float next = float(note.level * note.force * strength);
        const float brighter = float(std::min(1.0, note.force * strength));
        const float grows = (next - level) / control, opens = (brighter - bright) / control;
        for (std::size_t k = i; k < std::min(i + control, end); ++k) {
            const std::uint32_t at = phase >> (32 - Waves::bits);
            const float part = float(phase << Waves::bits) / 4294967296.0f;
            const float soft = waves.soft[at] + part * (waves.soft[at + 1] - waves.soft[at]);
            const float loud = waves.loud[at] + part * (waves.loud[at + 1] - waves.loud[at]);
            into[begin + k] += level * (soft + bright * (loud - soft));
            level += grows;
            bright += opens;
            phase += step;
        }
        if (t < note.seconds && note.from != note.to) hz = note.from * maths::pow(glide, t);
    }
}

// Each mode is a hand that turns round and grows shorter; one hears its height.
void ring(Signal& into, std::span<const Struck::Mode> modes, const Held& note, int player) {
    constexpr std::size_t together = 32;  // samples that are made at once, because this is faster
    using Some = std::array<float, together>;
    const std::size_t begin = std::min(samples(note.at), into.size()), held = samples(note.seconds);
    const std::size_t end = std::min(held + samples(note.release), into.size() - begin);
    const double hz = note.from * (1 + cent * note.apart * own(player, begin, 1));
    const double longest = note.half_life * std::sqrt(440 / hz), soft = note.low_pass * (0.4 + 0.6 * note.force);
    const double damp = maths::pow(0.002, 1 / (note.release * sample_rate));
    std::vector<Some> tone(end / together + 1);
    for (const Struck::Mode& mode : modes) {
        const double at = mode.pitch * hz, dull = at / soft, loud = mode.gain / (1 + dull * dull);
        if (at > highest || std::fabs(loud) < 0.0005) continue;
        const double turn = 2 * pi * at / sample_rate, life = longest * mode.life;
        const double strength = note.level * note.force * loud, along = maths::cos(turn), across = maths::sin(turn);
        Some x, y;
        double height = 0, width = 1;
        for (std::size_t i = 0; i < together; ++i) {
            x[i] = float(strength * height);
            y[i] = float(strength * width);
            const double before = height;
            height = height * along + width * across;
            width = width * along - before * across;
        }
        const auto go_on = [&](std::size_t from, std::size_t to, double shorter) {
            const float c = float(shorter * width), s = float(shorter * height);
            for (std::size_t k = from / together; k < to / together; ++k) {
                Some turned;
                for (std::size_t i = 0; i < together; ++i) tone[k][i] += x[i];
                for (std::size_t i = 0; i < together; ++i) turned[i] = x[i] * c + y[i] * s;
                for (std::size_t i = 0; i < together; ++i) y[i] = y[i] * c - x[i] * s;
                x = turned;
            }
        };
        // It fades fast until it is 18 dB softer, then a third as fast until it is silent.
        const std::size_t bend = std::min({held, end, samples(3 * life)}), silent = std::min(end, samples(18 * life));
        const double fade = together / (life * sample_rate);
        go_on(0, bend, maths::pow(0.5, fade));
        go_on(bend, std::min(held, silent), maths::pow(0.5, fade / 3));
        go_on(held, silent, maths::pow(0.5, fade / 3));
    }
    const double rise = 1 / (note.attack * sample_rate + 1);
    double left = 1;
    for (std::size_t i = 0; i < end; ++i) {
        if (i >= held) left *= damp;
        into[begin + i] += float(std::min(1.0, rise * double(i)) * left) * tone[i / together][i % together];
    }
}
}

const Body* find_body(std::string_view name) {
    const auto found = std::ranges::find(bodies, name, &Body::name);
    return found == std::end(bodies) ? nullptr : found;
}

void hold(Signal& into, const Body& body, const Held& note, int first, int players) {
    const Waves waves(body, note.from, note.low_pass);
    if (players == 1) return hold(into, waves, note, first);
    Signal all(into.size());
    double alone = 0;
    for (int player = first; player < first + players; ++player) {
        Signal one(into.size());
        hold(one, waves, note, player);
        const double loud = loudness(one);
        alone += loud * loud;
        add(all, one);
    }
    add(into, all, float(evened(alone, all)));
}

const Struck* find_struck(std::string_view name) {
    const auto found = std::ranges::find(struck, name, &Struck::name);
    return found == std::end(struck) ? nullptr : found;
}

void strike(Signal& into, const Struck& what, const Held& note, int player) { ring(into, what.modes, note, player); }

void pluck(Signal& into, double place, const Held& note, int player) {
    std::vector<Struck::Mode> modes;
    for (int n = 1; n * note.from < highest; ++n)  // a stiff string's high partials are too high
        modes.push_back({n * std::sqrt(1 + 0.0001 * n * n), maths::sin(pi * n * place) / n, 1.0 / n});
    ring(into, modes, note, player);
}
