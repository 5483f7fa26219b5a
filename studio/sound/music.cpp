#include "music.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "recipes.h"

namespace {

const Track* find(std::string_view name) {
    const auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) { return t.name == name; });
    return found == tracks.end() ? nullptr : &*found;
}
template <class List>
const auto& named(const List& list, char letter) {
    return *std::find_if(list.begin(), list.end() - 1, [&](const auto& row) { return row.letter == letter; });
}

class Scale {
  public:
    explicit Scale(std::string_view key) {
        constexpr int letters[] = {9, 11, 0, 2, 4, 5, 7};
        tonic_ = letters[key[0] - 'A'];
        key.remove_prefix(1);
        if (key.starts_with('#')) ++tonic_, key.remove_prefix(1);
        else if (key.starts_with('b')) --tonic_, key.remove_prefix(1);
        if (key == "m") steps_ = {0, 2, 3, 5, 7, 8, 10};
        else if (key == " dor") steps_ = {0, 2, 3, 5, 7, 9, 10};
        else if (key == " phr") steps_ = {0, 1, 3, 5, 7, 8, 10};
        else if (key == " lyd") steps_ = {0, 2, 4, 6, 7, 9, 11};
        else if (key == " mix") steps_ = {0, 2, 4, 5, 7, 9, 10};
        else if (key == " har") steps_ = {0, 2, 3, 5, 7, 8, 11};
    }
    int pitch(int degree) const { return 60 + tonic_ + steps_[std::size_t(degree + 6) % 7] + (degree + 6) / 7 * 12 - 12; }

  private:
    int tonic_;
    std::array<int, 7> steps_{0, 2, 4, 5, 7, 9, 11};
};

int wrap(int value, int size) { return (value % size + size) % size; }
int from(int lowest, int pitch) { return lowest + wrap(pitch - lowest, 12); }
int degree(char c) { return c >= '1' && c <= '9' ? c - '0' : c >= 'a' && c <= 'c' ? c - 'a' + 10 : 0; }
}

namespace {
class Arranger {
  public:
    Arranger(const Track& track, bool once) : track_(track), scale_(track.key), once_(once) {
        score_.steps = int(track.pattern.bass.size());
        score_.lead = track.lead;
        score_.bars = track.bars;
    }
    Score write() {
        for (int bar = -track_.lead; bar < track_.bars; ++bar) {
            const auto chord = chord_of(bar);
            score_.chords.push_back({chord[0] % 12, chord[1] % 12, chord[2] % 12});
            accompany(bar);
        }
        for (int block = -(track_.lead + 7) / 8; block * 8 < track_.bars; ++block) sing(block);
        return std::move(score_);
    }

  private:
    // Eight bars each: the first tune, the answer, a rest from both. The lead-in ends such a round.
    enum Part { tune, answer, rest };
    static Part part(int block) { return Part(wrap(block, 3)); }

    bool last(int bar) const { return once_ && bar == track_.bars - 1; }
    int root_degree(int bar) const {
        const int change = once_ ? bar : bar - wrap(bar, track_.pattern.bars);
        return last(bar) ? 1 : degree(track_.chords[std::size_t(wrap(change / (once_ ? 1 : track_.pattern.bars), 4))]);
    }
    // In closest position, from the G below the middle C up.
    std::array<int, 3> chord_of(int bar) const {
        std::array<int, 3> notes;
        for (int i = 0; i < 3; ++i) notes[std::size_t(i)] = from(55, scale_.pitch(root_degree(bar) + 2 * i));
        std::sort(notes.begin(), notes.end());
        return notes;
    }
    int root_of(int bar) const { return from(40, scale_.pitch(root_degree(bar))); }

    void add(char voice, double start, double length, int pitch, double volume = 1) {
        score_.notes.push_back({voice, start, length, pitch, volume});
    }
    // Calls play(character, first step, steps it lasts) for each note of a bar's pattern.
    template <class Play>
    static void read(std::string_view pattern, Play play) {
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            if (pattern[i] == '.' || pattern[i] == '-') continue;
            const std::size_t end = std::min(pattern.find_first_not_of('-', i + 1), pattern.size());
            play(pattern[i], int(i), int(end - i));
        }
    }

    void accompany(int bar) {
        const int start = bar * score_.steps, within = wrap(bar, 8);
        const Part now = part(bar >> 3);
        const auto chord = chord_of(bar);
        const int root = root_of(bar);
        const char second = track_.voices[1];
        if (last(bar)) {
            add('b', start, score_.steps, root);
            for (const int pitch : chord) add(track_.voices[0], start, score_.steps, pitch, 0.5);
            return;
        }
        const bool quiet = now == rest && within < 4;
        if (quiet) add('b', start, score_.steps, root);
        else read(track_.pattern.bass, [&](char c, int at, int length) {
            add('b', start + at, length, root + (c == '5' ? 7 : c == '8' ? 12 : 0));
        });
        if (track_.voices.ends_with('p'))
            for (const int pitch : chord) add('p', start, score_.steps, pitch);
        if (second != 'p' && !(now == tune && within == 7)) {
            const bool swapped = now == answer && second != 'h';
            read(track_.pattern.chords, [&](char c, int at, int length) {
                const char voice = swapped ? track_.voices[0] : second;
                if (c == 'c') {
                    for (const int pitch : chord) add(voice, start + at, length, pitch, 0.4);
                    return;
                }
                if (bar % 2 && (c == '1' || c == '3')) c = c == '1' ? '3' : '1';
                add(voice, start + at, length, c == '4' ? chord[0] + 12 : chord[std::size_t(c - '1')], 0.6);
            });
        }
        if (!quiet)
            read(track_.pattern.drums, [&](char c, int at, int) {
                if (within != 7 || at >= score_.steps / 2) add(c, start + at, 1, 0);
            });
    }

    struct Tone {
        int start, length, degree;  // in eighths
        double volume;
        int pitch = 0;
        bool inside = false;  // the chord
    };
    void sing(int block) {
        if (part(block) == rest) return;
        const std::string_view motif = named(motifs, part(block) == tune ? track_.motifs.front() : track_.motifs.back()).notes;
        const int eighths = score_.steps / 2;
        std::vector<Tone> once, all;
        for (int bar = 0; bar < 2; ++bar)
            read(motif.substr(std::size_t(bar) * 8, std::size_t(eighths)),
                 [&](char c, int at, int length) { once.push_back({bar * eighths + at, length, degree(c), 1}); });
        const auto repeat = [&](int bar, int from_eighth, int up, double volume) {
            for (Tone tone : once)
                if (tone.start >= from_eighth) {
                    tone.start += bar * eighths - from_eighth, tone.degree += up, tone.volume = volume;
                    all.push_back(tone);
                }
        };
        const int up = wrap(block / 3, 2) == 0 ? 2 : -2;
        repeat(0, 0, 0, 1);
        repeat(2, eighths, 0, 0.55);
        repeat(4, 0, up, 1);
        all.push_back({6 * eighths, 6, once.back().degree + up, 1});

        double mean = 0;
        for (const Tone& tone : once) mean += scale_.pitch(tone.degree) / double(once.size());
        const int middle = track_.motifs.front() == 'E' ? 64 : 72;
        const int octave = int(std::floor((middle - mean) / 12 + 0.5)) * 12;
        for (Tone& tone : all) tone.pitch = scale_.pitch(tone.degree) + octave;
        fit(all, block);

        const char voice = part(block) == tune || track_.voices[1] == 'h' || track_.voices[1] == 'p' ? track_.voices[0] : track_.voices[1];
        const int first = block * 8 * score_.steps;
        for (const Tone& tone : all) {
            const int start = first + tone.start * 2;
            if (start < -track_.lead * score_.steps || start >= track_.bars * score_.steps) continue;
            add(voice, start, tone.length * 2, tone.pitch, tone.volume);
            score_.notes.back().melody = true;
        }
    }
    // Notes outside the chord move into it, but a short one may pass if it steps to one inside.
    void fit(std::vector<Tone>& tones, int block) const {
        const int eighths = score_.steps / 2;
        for (std::size_t i = tones.size(); i-- > 0;) {
            Tone& tone = tones[i];
            const auto chord = chord_of(block * 8 + tone.start / eighths);
            const auto inside = [&](int pitch) {
                return std::any_of(chord.begin(), chord.end(), [&](int c) { return wrap(c - pitch, 12) == 0; });
            };
            const bool followed = i + 1 < tones.size() && tones[i + 1].start == tone.start + tone.length;
            tone.inside = inside(tone.pitch);
            if (tone.inside || (tone.length <= 2 && followed && tones[i + 1].inside && std::abs(tones[i + 1].pitch - tone.pitch) <= 2))
                continue;
            tone.inside = true;
            int distance = 1;
            while (!inside(tone.pitch - distance) && !inside(tone.pitch + distance)) ++distance;
            tone.pitch += inside(tone.pitch - distance) ? -distance : distance;
        }
    }

    const Track& track_;
    Scale scale_;
    bool once_;
    Score score_;
};

// The whole part of one instrument, with what rings on after the end.
Signal perform(const Score& score, char letter, double start, double step, std::size_t length) {
    Signal part(length);
    const Layer layer(named(instruments, letter).layers);
    for (const Note& note : score.notes) {
        if (note.voice != letter) continue;
        const double at = start + note.start * step, end = at + 0.95 * note.length * step;
        const double hz = 440 * semitones(note.pitch - 69);
        if (end > 0) layer.sound(part, std::max(at, 0.0), end - std::max(at, 0.0), {hz, hz}, note.volume);
    }
    layer.finish(part, 3 * step);
    return part;
}

void strike(Signal& mix, const Score& score, char letter, double start, double step) {
    const Signal hit = sound(named(drums, letter).layers, 0.2);
    for (const Note& note : score.notes) {
        if (note.voice != letter || note.pitch) continue;
        const std::size_t at = samples(std::max(start + note.start * step, 0.0));
        for (std::size_t i = 0; i < hit.size() && at + i < mix.size(); ++i) mix[at + i] += float(note.volume * hit[i]);
    }
}
}

std::string track_recipe(std::string_view name) {
    const Track* track = find(name);
    if (!track) return "";
    std::string text;
    for (const std::string_view part : {track->key, track->chords, track->pattern.bass, track->pattern.chords, track->pattern.drums,
                                        track->voices, track->motifs})
        text.append(part) += '|';
    text += std::to_string(track->lead) + "|" + std::to_string(track->bars);
    for (const char motif : track->motifs) text.append(named(motifs, motif).notes);
    for (const char voice : std::string("b").append(track->voices)) text.append(named(instruments, voice).layers);
    for (const Instrument& drum : drums) text.append(drum.layers);
    return text;
}

Score score(const Entry& entry) { return Arranger(*find(entry.name), entry.loop_end == 0).write(); }

Signal make_track(const Entry& entry) {
    constexpr double volume = -26, ring = 4, seam = 0.04, ending = 0.25;
    const Score notes = score(entry);
    const double time = (entry.loop_end > 0 ? entry.loop_end : entry.seconds) - entry.loop_start;
    const double step = time / (notes.bars * notes.steps);
    const std::size_t length = samples(entry.seconds);
    const bool whole = entry.loop_end > 0 && entry.loop_start == 0;

    Signal mix(length + samples(ring));
    for (const char voice : std::string("b").append(find(entry.name)->voices)) {
        const Signal part = perform(notes, voice, entry.loop_start, step, mix.size());
        for (std::size_t i = 0; i < mix.size(); ++i) mix[i] += part[i];
    }
    for (const Instrument& drum : drums) strike(mix, notes, drum.letter, entry.loop_start, step);

    if (whole)
        for (std::size_t i = length; i < mix.size(); ++i) mix[i - length] += mix[i];
    mix.resize(length);
    const std::size_t fade = samples(entry.loop_end > 0 ? seam : ending), start = samples(entry.loop_start);
    if (!whole)
        for (std::size_t i = 0; i < fade; ++i) {
            const double out = double(i + 1) / double(fade);
            float& value = mix[length - fade + i];
            value = float(value * (1 - out) + (entry.loop_end > 0 ? mix[start - fade + i] * out : 0));
        }
    scale(mix, decibels(volume) / std::max(loudness(mix), 1e-9));
    return mix;
}
