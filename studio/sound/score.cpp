#include "score.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

#include "synth.h"

namespace {
int wrap(int value, int size) { return (value % size + size) % size; }
int from(int lowest, int pitch) { return lowest + wrap(pitch - lowest, 12); }
int degree(char c) { return c >= 'x' ? c - 'x' - 2 : c >= 'a' ? c - 'a' + 10 : c - '0'; }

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
    Scale with_leading_note() const {
        Scale scale = *this;
        scale.steps_[6] = 11;
        return scale;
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

bool holds(const Chord& chord, int pitch) {
    return std::any_of(chord.begin(), chord.end(), [&](int c) { return wrap(c - pitch, 12) == 0; });
}

// Calls play(character, first, length) for each note of a line: - holds, . rests.
template <class Play>
void read(std::string_view line, Play play) {
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '.' || line[i] == '-') continue;
        play(line[i], int(i), int(std::min(line.find_first_not_of('-', i + 1), line.size()) - i));
    }
}

// Nobody plays like a machine: from -1 to 1, always the same for the same note.
double whim(char voice, int step, int pitch) {
    std::uint32_t hash = std::uint32_t(step) * 2654435761u ^ std::uint32_t(pitch * 977 + voice) * 2246822519u;
    hash = (hash ^ hash >> 15) * 2246822519u, hash ^= hash >> 13;
    return hash / 2147483648.0 - 1;
}

struct Bar {
    char section;
    int strength, place, last;  // the place in its section, from 0
    char root;
    std::string_view notes;
    bool opens;
};

class Arranger {
  public:
    Arranger(const Track& track, bool once)
        : track_(track), groove_(track.groove), once_(once), scale_(track.key), leading_(scale_.with_leading_note()) {
        const auto parts = split(track.form, " | ");
        if (parts.size() > 1) lay_out(parts.front());
        bars_.erase(bars_.begin(), bars_.end() - track.lead);
        lay_out(parts.back());
        score_.steps = 2 * int(bars_.front().notes.size());
        score_.lead = track.lead;
        score_.bars = int(bars_.size()) - track.lead;
        for (const Bar& bar : bars_) {
            line_ += bar.notes;
            Chord chord;  // in closest position, from the G below the middle C up
            for (int i = 0; i < 3; ++i) chord[std::size_t(i)] = from(55, scale(bar).pitch(root(bar) + 2 * i));
            std::sort(chord.begin(), chord.end());
            score_.chords.push_back(chord);
        }
    }
    Score write() {
        sing();
        int sections = 0;
        for (int i = 0; i < int(bars_.size()); ++i) {
            play_bass(i);
            play_chords(i);
            if (last(i)) break;
            if (bars_[std::size_t(i)].strength >= 3) answer(i);
            drum(i, sections);
            sections += bars_[std::size_t(i)].place == bars_[std::size_t(i)].last;
        }
        return std::move(score_);
    }

  private:
    void lay_out(std::string_view form) {
        for (const auto word : split(form, " ")) {  // such as A3'
            const char letter = word[0] >= 'a' ? char(word[0] - 32) : word[0];
            const auto text = split(letter == 'A' ? track_.a : letter == 'B' ? track_.b : track_.c, " ");
            const int length = int(text[0].size());
            if (int(text.size()) != length + 1)
                throw std::runtime_error("bars and chords differ: " + std::string(track_.name));
            const int first = word[0] >= 'a' ? length / 2 : 0;
            for (int i = first; i < length; ++i)
                bars_.push_back({letter, word[1] - '0', i, length - 1, text[0][std::size_t(i)],
                                 text[std::size_t(i) + 1], i == first});
            if (!word.ends_with('\'')) continue;
            const auto end = split(track_.ending, " ");
            for (std::size_t i = 0; i < end[0].size(); ++i) {
                Bar& bar = bars_[bars_.size() - end[0].size() + i];
                bar.root = end[0][i], bar.notes = end[i + 1];
            }
        }
    }
    const Scale& scale(const Bar& bar) const { return bar.root == 'D' ? leading_ : scale_; }
    static int root(const Bar& bar) { return bar.root == 'D' ? 5 : degree(bar.root); }
    const Bar& after(int i) const {
        return bars_[std::size_t(i) + 1 < bars_.size() ? std::size_t(i) + 1 : std::size_t(track_.lead)];
    }
    bool last(int i) const { return once_ && i + 1 == int(bars_.size()); }
    bool calm() const { return groove_.full.find('K') == std::string_view::npos; }

    // B belongs to the second voice; meanwhile the first accompanies.
    char singer(const Bar& bar) const { return track_.voices[bar.section == 'B' && track_.voices[2] != '.' ? 2 : 0]; }
    char other(const Bar& bar) const { return track_.voices[singer(bar) == track_.voices[0] ? 2 : 0]; }

    // `step` counts from the start of bar i.
    void add(Role role, char voice, int i, int step, int length, int pitch, double force = 1) {
        constexpr double strengths[] = {0, 0.75, 0.85, 1, 1.06}, phrase[] = {0.88, 0.95, 1, 0.9},
                         beats[] = {1, 0.9, 0.95, 0.9};
        const Bar& bar = bars_[std::size_t(i)];
        const int start = (i - track_.lead) * score_.steps + step;
        force *= strengths[bar.strength] * (step % 4 ? 0.82 : beats[step / 4]) * (1 + 0.08 * whim(voice, start, pitch));
        if (role != Role::drums) force *= phrase[bar.place % 4];
        score_.notes.push_back(
            {role, voice, double(start), double(length), pitch, force, 0.006 * whim(voice, pitch, start)});
    }

    // The octave in which the whole tune lies nearest to where the voice sounds best.
    int octave(char voice) const {
        double sum = 0;
        int count = 0;
        for (const auto section : {track_.a, track_.b, track_.c})
            for (const char c : section.substr(section.find(' ') + 1))
                if (c != ' ' && c != '.' && c != '-') sum += scale_.pitch(degree(c)), ++count;
        return 12 * int(std::floor(((voice == 's' ? 68 : 73) - sum / count) / 12 + 0.5));
    }
    void sing() {
        const int eighths = score_.steps / 2;
        lowest_.assign(bars_.size(), 127);
        read(line_, [&](char c, int at, int length) {
            const int i = at / eighths;
            const Bar& bar = bars_[std::size_t(i)];
            const int phrase_end = (i + 4 - bar.place % 4) * eighths;
            if (length > 1 && at + length == phrase_end) --length;  // a breath
            const char voice = singer(bar);
            const int up = octave(voice), pitch = scale(bar).pitch(degree(c)) + up, step = at % eighths * 2;
            add(Role::tune, voice, i, step, length * 2, pitch);
            for (int k = i; k <= (at + length - 1) / eighths; ++k)
                lowest_[std::size_t(k)] = std::min(lowest_[std::size_t(k)], pitch);
            if (bar.strength < 4 || length < 3) return;
            for (const int below : {2, 5}) {  // a third or a sixth
                const int under = scale(bar).pitch(degree(c) - below) + up;
                if (!holds(score_.chords[std::size_t(i)], under)) continue;
                add(Role::tune, voice, i, step, length * 2, under, 0.45);
                break;
            }
        });
    }

    void play_bass(int i) {
        const Bar& bar = bars_[std::size_t(i)];
        const int low = from(40, scale(bar).pitch(root(bar))),
                  fifth = scale(bar).pitch(root(bar) + 4) - scale(bar).pitch(root(bar));
        const bool plain = bar.strength == 1 || last(i), steps_on = !plain && bar.place % 2;
        const int turn = score_.steps - 2;
        read(plain ? "1" + std::string(std::size_t(score_.steps - 1), '-') : std::string(groove_.bass),
             [&](char c, int at, int length) {
                 if (steps_on && at >= turn) return;
                 if (steps_on) length = std::min(length, turn - at);
                 add(Role::bass, 'b', i, at, length, low + (c == '5' ? fifth : c == '8' ? 12 : 0));
             });
        if (!steps_on) return;
        const Bar& next = after(i);
        const int goal = from(40, scale(next).pitch(root(next)));
        add(Role::bass, 'b', i, turn, 2, scale(next).next(goal, goal < low ? 1 : -1));
    }
    // Notes that reach the tune drop an octave.
    int under_tune(int i, int pitch) const { return pitch >= lowest_[std::size_t(i)] ? pitch - 12 : pitch; }
    void play_chords(int i) {
        const Bar& bar = bars_[std::size_t(i)];
        const Chord& chord = score_.chords[std::size_t(i)];
        const auto all = [&](Role role, char voice, int at, int length) {
            for (const int pitch : chord) add(role, voice, i, at, length, under_tune(i, pitch));
        };
        if (track_.voices[3] != '.' && (bar.strength <= 2 || calm())) all(Role::pad, track_.voices[3], 0, score_.steps);
        if (last(i)) return all(Role::chords, track_.voices[1], 0, score_.steps);
        if (bar.strength == 1 && !calm()) return;
        read(groove_.chords, [&](char c, int at, int length) {
            if (c == 'c') return all(Role::chords, track_.voices[1], at, length);
            if (i % 2 && (c == '1' || c == '3')) c = c == '1' ? '3' : '1';
            add(Role::chords, track_.voices[1], i, at, length,
                under_tune(i, c == '4' ? chord[0] + 12 : chord[std::size_t(c - '1')]));
        });
    }
    // One note of the chord; where the tune holds still, a turn around the next.
    void answer(int i) {
        const char voice = other(bars_[std::size_t(i)]);
        if (voice == '.') return;
        constexpr int lowest = 52, highest = 69;
        const Chord& chord = score_.chords[std::size_t(i)];
        const auto nearest = [&](int pitch) {  // but not itself
            for (int distance = 1;; ++distance)
                for (const int other : {pitch - distance, pitch + distance})
                    if (other >= lowest && other <= highest && holds(chord, other)) return other;
        };
        const int half = score_.steps / 4 * 2, eighths = score_.steps / 2;
        const std::string_view rest =
            std::string_view(line_).substr(std::size_t(i * eighths + half / 2), std::size_t(eighths - half / 2));
        const bool free = rest.find_first_not_of("-.") == rest.npos;
        answered_ = nearest(answered_);
        add(Role::second, voice, i, 0, free ? half : half + 4, answered_);
        if (!free) return;
        const int first = answered_;
        answered_ = nearest(answered_);
        add(Role::second, voice, i, half, 2, answered_);
        add(Role::second, voice, i, half + 2, 2,
            scale(bars_[std::size_t(i)]).next(answered_, first < answered_ ? -1 : 1));
        add(Role::second, voice, i, half + 4, score_.steps - half - 4, answered_);
    }

    void drum(int i, int section) {
        const Bar& bar = bars_[std::size_t(i)];
        constexpr std::string_view fills[] = {"S..sS.sS", "T.TtU.UU", "s.S.T.UU"};
        std::string line(bar.strength == 1 ? "" : bar.strength == 2 ? groove_.light : groove_.full);
        line.resize(std::size_t(score_.steps), '.');
        if (!calm() && bar.place == bar.last) line.replace(std::size_t(score_.steps - 8), 8, fills[section % 3]);
        for (int at = 0; at < score_.steps; ++at) {
            const char c = line[std::size_t(at)];
            if (c != '.') add(Role::drums, c >= 'a' ? char(c - 32) : c, i, at, 1, 0, c >= 'a' ? 0.4 : 1);
        }
        if (!calm() && bar.strength >= 3 && bar.opens) add(Role::drums, 'C', i, 0, 1, 0);
    }

    const Track& track_;
    const Groove& groove_;
    bool once_;
    Scale scale_, leading_;
    std::vector<Bar> bars_;
    std::string line_;         // the tune from the lead-in on
    std::vector<int> lowest_;  // note of the tune in each bar
    int answered_ = 60;
    Score score_;
};
}

const Track* find_track(std::string_view name) {
    const auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) { return t.name == name; });
    return found == tracks.end() ? nullptr : &*found;
}
Score arrange(const Track& track, bool once) { return Arranger(track, once).write(); }
