#include "score.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

namespace {
int wrap(int value, int size) { return (value % size + size) % size; }
int from(int lowest, int pitch) { return lowest + wrap(pitch - lowest, 12); }
int degree(char c) { return c >= 'a' ? c - 'a' + 10 : c - '0'; }

class Scale {
  public:
    explicit Scale(std::string_view key) {
        constexpr int letters[] = {9, 11, 0, 2, 4, 5, 7};
        tonic_ = letters[key[0] - 'A'];
        key.remove_prefix(1);
        if (key.starts_with('#'))
            ++tonic_, key.remove_prefix(1);
        else if (key.starts_with('b'))
            --tonic_, key.remove_prefix(1);
        if (key == "m")
            steps_ = {0, 2, 3, 5, 7, 8, 10};
        else if (key == " dor")
            steps_ = {0, 2, 3, 5, 7, 9, 10};
        else if (key == " phr")
            steps_ = {0, 1, 3, 5, 7, 8, 10};
        else if (key == " lyd")
            steps_ = {0, 2, 4, 6, 7, 9, 11};
        else if (key == " mix")
            steps_ = {0, 2, 4, 5, 7, 9, 10};
        else if (key == " har")
            steps_ = {0, 2, 3, 5, 7, 8, 11};
    }
    int pitch(int degree) const {
        const int place = degree + 6;  // the octave below counts too
        return 48 + tonic_ + steps_[std::size_t(wrap(place, 7))] + (place - wrap(place, 7)) / 7 * 12;
    }
    int next(int pitch, int way) const {
        do pitch += way;
        while (std::none_of(steps_.begin(), steps_.end(), [&](int s) { return wrap(pitch - tonic_ - s, 12) == 0; }));
        return pitch;
    }

  private:
    int tonic_;
    std::array<int, 7> steps_{0, 2, 4, 5, 7, 9, 11};
};

using Chord = std::array<int, 3>;
bool holds(const Chord& chord, int pitch) {
    return std::any_of(chord.begin(), chord.end(), [&](int c) { return wrap(c - pitch, 12) == 0; });
}

// Calls play(character, first, length) for each note of a pattern: - holds, . rests.
template <class Play>
void read(std::string_view pattern, Play play) {
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        if (pattern[i] == '.' || pattern[i] == '-') continue;
        play(pattern[i], int(i), int(std::min(pattern.find_first_not_of('-', i + 1), pattern.size()) - i));
    }
}

// Rounds of three blocks of eight bars: the tune, its answer, and a bridge that starts from almost nothing and
// takes two bars for each chord.
// The lead-in is the end of such a round.
class Arranger {
  public:
    Arranger(const Track& track, bool once) : track_(track), scale_(track.key), once_(once) {
        score_.steps = int(track.pattern.bass.size());
        score_.lead = track.lead;
        score_.bars = track.bars;
    }
    Score write() {
        for (int bar = -track_.lead; bar < track_.bars; ++bar) {
            const Chord chord = chord_of(bar);
            score_.chords.push_back({chord[0] % 12, chord[1] % 12, chord[2] % 12});
            last(bar) ? close(bar) : accompany(bar);
        }
        for (int block = -(track_.lead + 7) / 8; block * 8 < track_.bars; ++block) {
            sing(block);
            if (block > 0 || track_.lead > 0) pick_up(block * 8, block);
        }
        if (!once_) pick_up(track_.bars, 0);
        return std::move(score_);
    }

  private:
    enum Part { tune, answer, bridge };
    static Part part(int block) { return Part(wrap(block, 3)); }
    static bool second_round(int block) { return wrap(block, 6) >= 3; }
    bool last(int bar) const { return once_ && bar == track_.bars - 1; }
    bool calm() const { return track_.pattern.drums.find_first_not_of('.') == std::string_view::npos; }
    // The second voice takes the answer, if it is one that can sing.
    char singer(Part part) const {
        const char second = track_.voices[1];
        return part == tune || second == 'h' || second == 'p' ? track_.voices[0] : second;
    }

    int root_of(int bar) const {
        const int within = wrap(bar, 8), slow = once_                                ? 1
                                                : part((bar - within) / 8) == bridge ? 2
                                                                                     : track_.pattern.bars;
        return last(bar) ? 1 : degree(track_.chords[std::size_t(within / slow % 4)]);
    }
    Chord chord_of(int bar) const {  // in closest position, from the G below the middle C up
        Chord notes;
        for (int i = 0; i < 3; ++i) notes[std::size_t(i)] = from(55, scale_.pitch(root_of(bar) + 2 * i));
        std::sort(notes.begin(), notes.end());
        return notes;
    }

    void add(char voice, double start, double length, int pitch, double volume = 1) {
        score_.notes.push_back({voice, start, length, pitch, volume});
    }
    void add_melody(char voice, double start, double length, int pitch, double volume) {
        const int end = (track_.bars - once_) * score_.steps;
        if (start < -track_.lead * score_.steps || start >= end) return;
        add(voice, start, std::min(length, end - start), pitch, volume);
        score_.notes.back().melody = true;
    }

    void accompany(int bar) {
        const int start = bar * score_.steps, within = wrap(bar, 8), root = from(40, scale_.pitch(root_of(bar)));
        const Part now = part((bar - within) / 8);
        const Chord chord = chord_of(bar);
        const bool quiet = now == bridge && within < 4;

        read(quiet ? "1---------------" : track_.pattern.bass, [&](char c, int at, int length) {
            add('b', start + at, std::min(length, score_.steps), root + (c == '5' ? 7 : c == '8' ? 12 : 0));
        });
        if (track_.voices.back() == 'p')
            for (const int pitch : chord) add('p', start, score_.steps, pitch);
        if (track_.voices[1] != 'p') {
            const char voice = singer(now) == track_.voices[0] ? track_.voices[1] : track_.voices[0];
            read(now == tune && within == 7 ? "c-------" : track_.pattern.chords, [&](char c, int at, int length) {
                if (c == 'c') {
                    for (const int pitch : chord) add(voice, start + at, length, pitch, 0.4);
                    return;
                }
                if (bar % 2 && (c == '1' || c == '3')) c = c == '1' ? '3' : '1';
                add(voice, start + at, length, c == '4' ? chord[0] + 12 : chord[std::size_t(c - '1')], 0.6);
            });
        }
        read(track_.pattern.drums, [&](char c, int at, int) {
            if (quiet ? c == 'H' : within != 7 || at >= score_.steps / 2) add(c, start + at, 1, 0);
        });
        if (within == 7 && track_.pattern.drums.find('S') != std::string_view::npos)  // a roll into the next block
            for (const int at : {3, 2, 1}) add('S', start + score_.steps - at, 1, 0, 0.8 - 0.15 * at);
    }
    void close(int bar) {
        const int start = bar * score_.steps;
        add('b', start, score_.steps, from(40, scale_.pitch(1)));
        for (const int pitch : chord_of(bar)) add(track_.voices[0], start, score_.steps, pitch, 0.5);
        add(track_.voices[0], start, score_.steps, from(67, scale_.pitch(1)));
    }

    struct Tone {
        int start, length;  // in eighths from the block's first bar
        int degree;
        double volume;
        int pitch = 0;
        bool inside = false;  // the chord
    };
    std::vector<Tone> melody(int block) const { return part(block) == bridge ? climb(block) : song(block); }
    // The motif, its second half as an echo, the motif two degrees higher (in the second round: lower), a long note.
    std::vector<Tone> song(int block) const {
        const char letter = part(block) == tune ? track_.motifs.front() : track_.motifs.back();
        const std::string_view notes =
            std::find_if(motifs.begin(), motifs.end() - 1, [&](auto& m) { return m.letter == letter; })->notes;
        const int eighths = score_.steps / 2, up = second_round(block) ? -2 : 2;
        std::vector<Tone> motif, all;
        for (int bar = 0; bar < 2; ++bar)
            read(notes.substr(std::size_t(bar) * 8, std::size_t(eighths)), [&](char c, int at, int length) {
                motif.push_back({bar * eighths + at, length, degree(c), 1});
            });
        all = motif;
        for (Tone tone : motif)
            if (tone.start >= eighths) tone.start += eighths, tone.volume = 0.55, all.push_back(tone);
        for (Tone tone : motif) tone.start += 4 * eighths, tone.degree += up, all.push_back(tone);
        all.push_back({6 * eighths, 6, motif.back().degree + up, 1});

        double mean = 0;
        for (const Tone& tone : motif) mean += scale_.pitch(tone.degree) / double(motif.size());
        const int octave = int(std::floor(((letter == 'E' ? 64 : 70) - mean) / 12 + 0.5)) * 12;
        for (Tone& tone : all) tone.pitch = scale_.pitch(tone.degree) + octave;
        fit(all, block);
        return all;
    }
    // From the last note back: notes of the chord stay, a short one may pass if it steps to one inside, all others
    // move to the nearest inside. In a bar, what was repeated stays so, and nothing else comes to be.
    void fit(std::vector<Tone>& tones, int block) const {
        for (std::size_t i = tones.size(); i-- > 0;) {
            Tone& tone = tones[i];
            const int eighths = score_.steps / 2, bar = tone.start / eighths;
            const Chord chord = chord_of(block * 8 + bar);
            const bool leads = i + 1 < tones.size() && tones[i + 1].start <= tone.start + 2;
            const int next = leads ? tones[i + 1].pitch : 0, way = leads ? tones[i + 1].degree - tone.degree : 0;
            tone.inside = true;
            if (leads && way == 0 && holds(chord, next))
                tone.pitch = next;
            else if (holds(chord, tone.pitch) && (tone.pitch != next || tones[i + 1].start / eighths != bar))
                continue;
            else if (std::abs(way) == 1 && tones[i + 1].inside)
                tone.pitch = scale_.next(next, -way), tone.inside = holds(chord, tone.pitch);
            else {
                const auto good = [&](int pitch) { return pitch != next && holds(chord, pitch); };
                int distance = 1;
                while (!good(tone.pitch - distance) && !good(tone.pitch + distance)) ++distance;
                tone.pitch += good(tone.pitch - distance) ? -distance : distance;
            }
        }
    }
    void sing(int block) {
        const char voice = singer(part(block) == tune ? tune : answer);
        const int first = block * 8 * score_.steps;
        for (const Tone& tone : melody(block)) {
            add_melody(voice, first + tone.start * 2, tone.length * 2, tone.pitch, tone.volume);
            if (!second_round(block) || part(block) == bridge || tone.length < 2 || tone.volume < 1 || !tone.inside)
                continue;
            int under = tone.pitch - 3;  // the second time round it is a duet, in thirds and sixths
            while (under == tone.pitch - 5 || !holds(chord_of(block * 8 + tone.start * 2 / score_.steps), under))
                --under;
            if (under >= 55) add_melody(voice, first + tone.start * 2, tone.length * 2, under, 0.5);
        }
    }
    // A line of long notes that climbs back to the tune.
    std::vector<Tone> climb(int block) const {
        const int eighths = score_.steps / 2;
        std::vector<Tone> line;
        int pitch = 66;
        for (int bar = 4; bar < 8; ++bar) {
            do ++pitch;
            while (!holds(chord_of(block * 8 + bar), pitch));
            line.push_back({bar * eighths, bar == 7 ? eighths / 2 : eighths, 0, 0.7, pitch, true});
        }
        return line;
    }
    // Three eighths that run from where the last block ended to the first note of the next.
    void pick_up(int bar, int block) {
        const Tone first = melody(block).front();
        if (part(block) == bridge || calm() || first.start > 0) return;
        const bool from_above = melody(block - 1).back().pitch > first.pitch;
        int pitch = first.pitch;
        for (int n = 1; n <= (score_.steps == 12 ? 2 : 3); ++n) {
            pitch = scale_.next(pitch, from_above ? 1 : -1);
            add_melody(singer(part(block)), bar * score_.steps - 2 * n, 2, pitch, 0.75 - 0.1 * n);
        }
    }

    const Track& track_;
    Scale scale_;
    bool once_;
    Score score_;
};
}

const Track* find_track(std::string_view name) {
    const auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) { return t.name == name; });
    return found == tracks.end() ? nullptr : &*found;
}
Score arrange(const Track& track, bool once) { return Arranger(track, once).write(); }
