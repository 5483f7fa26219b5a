#include "synth.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <span>
#include <stdexcept>

#include "beasts.h"
#include "players.h"
#include "runtime/maths.h"

namespace {
double number(std::string_view text) {
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size())
        throw std::runtime_error("not a number: " + std::string(text));
    return value;
}

// Splits a sound into tones below, around and above a frequency, which may change while the filter runs. It is the
// state-variable filter of Vadim Zavalishin's book "The Art of VA Filter Design".
class Filter {
  public:
    Filter(double hz, double quality) { tune(hz, quality); }
    void tune(double hz, double quality) {
        const double angle = pi * std::min(hz, 0.45 * sample_rate) / sample_rate;
        g_ = maths::sin(angle) / maths::cos(angle);
        damping_ = 1 / quality;
        a_ = 1 / (1 + g_ * (g_ + damping_));
        ag_ = a_ * g_;
    }
    void take(double in) {  // both states come straight from the old ones: to wait for band_ and low_ takes longer
        const double v = in - low_state_, old = band_state_;
        band_ = a_ * old + ag_ * v;
        low_ = low_state_ + g_ * band_;
        high_ = in - damping_ * band_ - low_;
        band_state_ = (2 * a_ - 1) * old + 2 * ag_ * v;
        low_state_ = (low_state_ + 2 * ag_ * old) + 2 * g_ * ag_ * v;
        if (std::fabs(band_state_) + std::fabs(low_state_) < 1e-15)
            band_state_ = low_state_ = 0;  // because processors are slow with tiny numbers
    }
    double low() const { return low_; }
    double band() const { return band_ * damping_; }
    double high() const { return high_; }

  private:
    double g_, damping_, a_, ag_;
    double band_state_ = 0, low_state_ = 0, low_ = 0, band_ = 0, high_ = 0;
};

// What to subtract from a saw wave around its jump, to round it: a sharp jump would add wrong tones to the note.
// `phase` is the place in the wave, from 0 to 1, and `step` how far it moves with each sample.
double corner(double phase, double step) {
    if (phase < step) {
        const double t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const double t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

// The waves of a single tone. tune() sets its frequency, next() gives its next sample.
struct Sine {  // the height of a hand that turns round
    double x = 1, y = 0, along = 1, across = 0;
    void tune(double hz) {
        along = maths::cos(2 * pi * hz / sample_rate);
        across = maths::sin(2 * pi * hz / sample_rate);
    }
    double next() {
        const double height = y;
        y = y * along + x * across;
        x = x * along - height * across;
        return height;
    }
};
struct Turn {  // moves from 0 to 1 and begins again
    double phase, step = 0;
    void tune(double hz) { step = hz / sample_rate; }
    double next() {
        const double now = phase;
        phase += step;
        if (phase >= 1) phase -= 1;
        return now;
    }
};
struct Triangle : Turn {
    Triangle() : Turn{0.25} {}
    double next() { return 4 * std::fabs(Turn::next() - 0.5) - 1; }
};
struct Saw : Turn {
    Saw() : Turn{0.5} {}
    double next() {
        const double now = Turn::next();
        return 2 * now - 1 - corner(now, step);
    }
};
struct Pulse : Turn {
    double width;
    explicit Pulse(double wide) : Turn{0}, width(wide) {}
    double next() {
        const double now = Turn::next(), back = now < width ? now - width + 1 : now - width;
        return (now < width ? 2 : 0) - 2 * width + corner(now, step) - corner(back, step);
    }
};
struct Noise {
    std::uint32_t chance;
    Filter band{1000, 1};
    explicit Noise(std::uint32_t which) : chance(which * 2654435761u | 1) {}
    void tune(double hz) { band.tune(hz, 1); }
    double next() {
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        band.take(chance / 2147483648.0 - 1);
        return 2.4 * band.band();
    }
};

constexpr int control = 16;  // samples for which one value of the pitch and of the filters is used
constexpr double vibrato_hz = 5.5;
constexpr double vibrato_onset = 0.25;  // seconds until the vibrato has its full depth
constexpr double low_end = 150;         // Hz; the ear hardly hears what is lower
constexpr double no_peak = 0.7071;      // the highest `quality` of a Filter that makes no tone louder
constexpr double cent = 0.00057762265;  // a hundredth of a semitone, as a share of the frequency
}

std::vector<std::string_view> split(std::string_view text, std::string_view by) {
    std::vector<std::string_view> parts;
    for (std::size_t to; (to = text.find(by)) != text.npos; text.remove_prefix(to + by.size()))
        parts.push_back(text.substr(0, to));
    parts.push_back(text);
    return parts;
}

Layer::Layer(std::string_view text) {
    const auto words = split(text, " ");
    const std::string_view name = words[0];
    if (name == "sin")
        wave = sine;
    else if (name == "tri")
        wave = triangle;
    else if (name == "saw")
        wave = saw;
    else if (name == "noi")
        wave = noise;
    else if (name.starts_with("sq")) {
        wave = pulse;
        width = number(name.substr(2)) / 100;
    } else if (name.starts_with("str")) {
        wave = string;
        width = number(name.substr(3)) / 100;
    } else if ((held = find_body(name)))
        wave = body;
    else if ((rings = find_struck(name)))
        wave = struck;
    else if ((growls = find_beast(name)))
        wave = beast;
    else
        throw std::runtime_error("no such wave: " + std::string(text));
    std::size_t next = 1;
    if (words.size() > 1 && words[1][0] <= '9') {
        for (const auto tone : split(words[1], ",")) {
            const auto ends = split(tone, ">");
            tones.push_back({number(ends.front()), number(ends.back())});
        }
        length = number(words.at(2)) / 1000;
        next = 3;
    }
    for (; next < words.size(); ++next) {
        const double value = number(words[next].substr(1));
        switch (words[next][0]) {
            case 'a': attack = value / 1000; break;
            case 'd': half_life = value / 1000; break;
            case 'r': release = value / 1000; break;
            case 'l': low_pass = value; break;
            case 'b': bright = low_pass = value; break;
            case 'v': vibrato = value; break;
            case 'u': unison = value; break;
            case 'e': echo = value / 100; break;
            case 'o': higher = semitones(value); break;
            case 'g': level = value / 100; break;
            case 'w': start = value / 1000; break;
            case 'x': times = int(value); break;
            case 'j': late = value / 1000; break;
            case 'n': players = int(value); break;
            default: throw std::runtime_error("unknown word in " + std::string(text));
        }
    }
}

void Layer::sound(Signal& into, double at, double seconds, Tone tone, double volume, int player) const {
    tone = {tone.from * higher, tone.to * higher};
    const Held note{at,      seconds,   tone.from, tone.to, volume, attack,
                    release, half_life, low_pass,  vibrato, unison, level};
    if (wave == string) return pluck(into, width, note, player);
    if (wave == struck) return strike(into, *rings, note, player);
    if (wave == beast) return growl(into, *growls, note);
    if (wave == body) return hold(into, *held, note, player * players, players);
    const double apart = semitones(unison / 200);
    for (const double factor : {apart, 1 / apart}) {
        const auto play = [&](auto shape) {
            single(into, at, seconds, {tone.from * factor, tone.to * factor}, volume * (unison == 0 ? 1 : 0.7071),
                   shape);
        };
        switch (wave) {
            case sine: play(Sine()); break;
            case triangle: play(Triangle()); break;
            case saw: play(Saw()); break;
            case pulse: play(Pulse(width)); break;
            case noise: play(Noise(std::uint32_t(samples(at)) + 40503u * std::uint32_t(player))); break;
            default: break;
        }
        if (unison == 0) break;
    }
}

template <class Shape>
void Layer::single(Signal& into, double at, double seconds, Tone tone, double volume, Shape shape) const {
    const std::size_t begin = samples(at), held = samples(seconds);
    const std::size_t end = std::min(held + samples(release), into.size() - std::min(begin, into.size()));
    const double rise = 1 / (attack * sample_rate + 1), fall = 1 / (release * sample_rate + 1);
    const double decay = half_life > 0 ? maths::pow(0.5, 1 / (half_life * sample_rate)) : 1;
    const double glide =
        tone.from == tone.to ? 1 : maths::pow(tone.to / tone.from, control / double(std::max<std::size_t>(held, 1)));
    double hz = tone.from, before = 0, open = 0, strength = volume, fade = 1;
    Filter soft(hz, no_peak), whole(low_pass, no_peak);
    for (std::size_t i = 0; i < end && (fade > 0 && strength > 1e-4 * volume); i += control) {
        double now = hz;
        if (vibrato > 0) {
            const double t = double(i) / sample_rate;
            now *= 1 + vibrato * cent * std::min(1.0, t / vibrato_onset) * maths::sin(2 * pi * vibrato_hz * t);
        }
        if (now != before) shape.tune(now);
        before = now;
        if (bright > 0) soft.tune(std::max(2.5 * now, bright * (0.2 * volume + 0.8 * strength)), no_peak);
        for (std::size_t k = i; k < std::min(i + control, end); ++k) {
            double value = shape.next();
            if (bright > 0) {
                soft.take(value);
                value = soft.low();
            }
            if (open < 1)
                open = std::min(1.0, open + rise);
            else
                strength *= decay;
            if (k >= held) fade = std::max(0.0, fade - fall);
            whole.take(value * open * strength * fade * fade);
            into[begin + k] += float(whole.low() * level);
        }
        if (i < held) hz *= glide;
    }
}

Signal sound(std::string_view recipe, double seconds, double pitch) {
    constexpr std::size_t back = samples(0.11);  // from one echo to the next
    Signal all(samples(seconds));
    for (const auto text : split(recipe, " + ")) {
        const Layer layer(text);
        Signal part(all.size());
        double at = layer.start;
        std::uint32_t dice = 1;  // the same throws on every machine
        const auto chance = [&] { return (dice = dice * 1664525u + 1013904223u) / 4294967296.0; };
        for (int n = 0; n < layer.times; ++n)
            for (const auto tone : layer.tones) {
                const double late = layer.late * chance(), force = layer.late > 0 ? 1 - 0.8 * chance() : 1;
                layer.sound(part, at + late, layer.length, {tone.from * pitch, tone.to * pitch}, force);
                at += layer.length;
            }
        for (std::size_t i = 0; i < all.size(); ++i) {
            if (layer.echo > 0 && i >= back) part[i] += float(layer.echo * part[i - back]);
            all[i] += part[i];
        }
    }
    return all;
}

void add(Signal& to, const Signal& from, float loud, std::size_t begin) {
    const std::size_t length = std::min(from.size(), to.size() - std::min(begin, to.size()));
    for (std::size_t i = 0; i < length; ++i) to[begin + i] += loud * from[i];
}

std::vector<double> energy(std::span<const float> signal, std::size_t window) {
    constexpr std::size_t apart = 8;       // every eighth sample tells enough
    Filter ear(apart * low_end, no_peak);  // because it sees a signal that is eight times as fast
    std::vector<double> energy;
    for (std::size_t from = 0; from < signal.size(); from += window) {
        double sum = 0;
        for (std::size_t i = from; i < std::min(from + window, signal.size()); i += apart) {
            ear.take(signal[i]);
            sum += ear.high() * ear.high();
        }
        energy.push_back(sum * apart / double(window));
    }
    return energy;
}

double loudness(std::span<const float> signal) {
    return signal.empty() ? 0 : std::sqrt(energy(signal, signal.size()).front());
}

double evened(double alone, const Signal& all) {
    const double now = loudness(all);
    return now > 0 ? std::sqrt(alone) / now : 1;
}

double loudest(const Signal& signal, double window_seconds) {
    const std::size_t window = std::max<std::size_t>(samples(window_seconds), 1);
    Filter ear(low_end, no_peak);
    std::vector<double> heard{0};
    heard.reserve(signal.size() + 1);
    double most = 0;
    for (const float value : signal) {
        ear.take(value);
        heard.push_back(heard.back() + ear.high() * ear.high());
        most = std::max(most, heard.back() - heard[heard.size() > window ? heard.size() - 1 - window : 0]);
    }
    return std::sqrt(most / double(window));
}

double loudness_where_it_sounds(const std::vector<double>& energy) {
    const double least = energy.empty() ? 0 : 0.01 * *std::max_element(energy.begin(), energy.end());
    double sum = 0;
    int count = 0;
    for (const double one : energy)
        if (one > least) {
            sum += one;
            ++count;
        }
    return count ? std::sqrt(sum / count) : 0;
}

double decibels(double db) { return maths::exp(db * 0.115129254649702284); }
double semitones(double count) { return maths::exp(count * 0.0577622650466621091); }
