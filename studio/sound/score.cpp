#include "score.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <string>

#include "synth.h"

namespace {
int wrap(int value, int size) { return (value % size + size) % size; }
// Moves a note by whole octaves into the octave that begins with `lowest`.
int from(int lowest, int pitch) { return lowest + wrap(pitch - lowest, 12); }
// The degree of the scale that a character of a tune stands for: 1 to 9, a to e for 10 to 14, x y z for -2 to 0. The
// chords D, M and N stand on degrees, too.
int degree(char c) {
    if (c == 'D' || c == 'M' || c == 'N') return c == 'D' ? 5 : c == 'M' ? 4 : 2;
    return c >= 'x' ? c - 'x' - 2 : c >= 'a' ? c - 'a' + 10 : c - '0';
}

class Scale {
  public:
    explicit Scale(std::string_view key) {
        constexpr int letters[] = {9, 11, 0, 2, 4, 5, 7};  // the notes A to G, in semitones above C
        tonic_ = letters[key[0] - 'A'];
        key.remove_prefix(1);
        if (key.starts_with('#')) {
            ++tonic_;
            key.remove_prefix(1);
        } else if (key.starts_with('b')) {
            --tonic_;
            key.remove_prefix(1);
        }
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
    // The scale in a bar with this chord: D needs a leading note, M a minor sixth, N a minor second and sixth.
    Scale under(char chord) const {
        Scale scale = *this;
        if (chord == 'D') scale.steps_[6] = 11;
        if (chord == 'M') scale.steps_[5] = 8;
        if (chord == 'N') scale.steps_[1] = 1, scale.steps_[5] = 8;
        return scale;
    }
    // The scale of a run through the leading note of D. The sixth is raised, too: the step between them would be wide.
    Scale run(char chord) const {
        Scale scale = under(chord);
        if (chord == 'D') scale.steps_[5] = 9;
        return scale;
    }
    int pitch(int degree) const {
        const int place = degree + 6;  // in steps of the scale, counted from its first note one octave lower
        return 48 + tonic_ + steps_[std::size_t(wrap(place, 7))] + (place - wrap(place, 7)) / 7 * 12;
    }
    int next(int pitch, int direction) const {  // the next note of the scale above (1) or below (-1)
        do pitch += direction;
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

// In a line of notes, "-" holds the note before it and "." is a rest. All other characters begin a note.
bool begins(char c) { return c != '-' && c != '.'; }
// Calls play(character, first step, length in steps) for each note of a line.
template <class Play>
void read(std::string_view line, Play play) {
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (!begins(line[i])) continue;
        play(line[i], int(i), int(std::min(line.find_first_not_of('-', i + 1), line.size()) - i));
    }
}

// A number from -1 to 1 that looks random but is always the same for the same note. With it each note is played a
// little early or late, loud or soft, as people play.
double variation(char voice, int step, int pitch) {
    std::uint32_t hash = std::uint32_t(step) * 2654435761u ^ std::uint32_t(pitch * 977 + voice) * 2246822519u;
    hash = (hash ^ hash >> 15) * 2246822519u;
    hash ^= hash >> 13;
    return hash / 2147483648.0 - 1;
}

constexpr std::string_view deep = "tW";  // trumpet and horn: their letters in Track::voices
constexpr int second_chord = 8;          // in a bar with two chords: the step on which the second chord begins

struct Harmony {
    Scale scale, run;
    int root;
    Chord chord = {};  // its three notes, all in the octave from the G below the middle C

    Harmony(Scale key, char letter) : scale(key.under(letter)), run(key.run(letter)), root(degree(letter)) {
        for (int i = 0; i < 3; ++i) chord[std::size_t(i)] = from(55, scale.pitch(root + 2 * i));
        std::sort(chord.begin(), chord.end());
    }
};
struct Bar {
    char section;
    int strength;       // 1 the tune nearly alone, 2 light drums, 3 all instruments, 4 the tune in two parts
    int place, last;    // number of this bar, and of the last one, in the section; the first bar has 0
    bool opens;         // true: the section begins here
    int repeats;        // how often the section was heard before
    char person;        // the instrument of the person whose motif begins the section, or 0
    std::string notes;  // the tune, one character for each step
    std::vector<Harmony> harmonies;
    int lowest = 127;  // the lowest note of the tune in this bar

    bool two_chords() const { return harmonies.size() > 1; }
    // A section has phrases of four bars. The first one asks, the second one answers, and so on.
    bool answers() const { return place / 4 % 2; }
    bool ends_phrase() const { return place % 4 == 3 || place == last; }
    // How many notes the tune begins in the half bar that begins with this step.
    int busy(std::size_t step) const {
        const auto half = std::string_view(notes).substr(step, second_chord);
        return int(std::count_if(half.begin(), half.end(), begins));
    }
    const Harmony& at(int step) const { return step < second_chord ? harmonies.front() : harmonies.back(); }
};

// A bar of a tune with one character for each step. Most bars are written with one for each
// eighth note, which is two steps.
std::string in_steps(std::string_view notes, std::size_t steps) {
    if (notes.size() == steps) return std::string(notes);
    std::string line;
    for (const char c : notes) line += {c, c == '.' ? '.' : '-'};
    if (line.size() != steps) throw std::runtime_error("not a whole bar: " + std::string(notes));
    return line;
}
std::vector<Harmony> harmonies(const Scale& key, std::string_view letters) {
    std::vector<Harmony> list;
    for (const char c : letters)
        if (c != '+') list.emplace_back(key, c);
    return list;
}
// The bars of a section without its chords.
std::string_view tune_of(std::string_view section) {
    return section.substr(std::min(section.find(' '), section.size()));
}
// Splits the chords of a section by bars: "142+51" becomes 1, 4, 2+5 and 1.
std::vector<std::string_view> bars_of(std::string_view chords) {
    std::vector<std::string_view> bars;
    for (std::size_t i = 0, size; i < chords.size(); i += size) {
        size = chords.substr(i + 1).starts_with('+') ? 3 : 1;
        bars.push_back(chords.substr(i, size));
    }
    return bars;
}

std::vector<Bar> lay_out(const Track& track, std::string_view form) {
    const Scale scale(track.key);
    const std::size_t steps = track.groove.bass.size();
    std::vector<Bar> bars;
    for (const auto word : split(form, " ")) {  // a section with its strength, such as A3', or c2 for half of section C
        const bool half = word[0] >= 'a';
        const char letter = half ? char(word[0] - 'a' + 'A') : word[0];
        const std::string_view sections[] = {track.a, track.b, track.c, track.d};
        const auto text = split(sections[letter - 'A'], " ");
        const auto chords = bars_of(text[0]);
        const int length = int(chords.size()), first = half ? length / 2 : 0;
        const auto before = [&](const Bar& bar) { return bar.section == letter && bar.opens; };
        const int repeats = int(std::count_if(bars.begin(), bars.end(), before));
        const auto motif = std::ranges::find_if(
            motifs, [&](const Motif& one) { return tune_of(sections[letter - 'A']).find(one.notes) == 1; });
        const char person = motif == motifs.end() ? 0 : motif->voice;
        if (int(text.size()) != length + 1)
            throw std::runtime_error("not a chord for each bar: " + std::string(track.name) + ' ' + letter);
        for (int i = first; i < length; ++i)
            bars.push_back({letter, word[1] - '0', i, length - 1, i == first, repeats, person,
                            in_steps(text[std::size_t(i + 1)], steps), harmonies(scale, chords[std::size_t(i)])});
        if (!word.ends_with('\'')) continue;
        const auto ending = split(track.ending, " ");
        const auto last_chords = bars_of(ending[0]);
        auto bar = bars.end() - std::ptrdiff_t(last_chords.size());
        for (std::size_t i = 0; i < last_chords.size(); ++i, ++bar) {
            bar->notes = in_steps(ending[i + 1], steps);
            bar->harmonies = harmonies(scale, last_chords[i]);
        }
    }
    return bars;
}

// Writes the notes of all instruments, bar after bar.
class Arranger {
  public:
    Arranger(const Track& track, bool once) : track_(track), groove_(track.groove), once_(once) {
        const auto forms = split(track.form, " | ");
        bars_ = lay_out(track, forms.front());
        if (forms.size() > 1) {
            bars_.erase(bars_.begin(), bars_.end() - track.lead);
            for (const Bar& bar : lay_out(track, forms.back())) bars_.push_back(bar);
        }
        score_.steps = int(track.groove.bass.size());
        score_.lead = track.lead;
        score_.bars = int(bars_.size()) - track.lead;
        for (const Bar& bar : bars_)
            for (const int step : {0, second_chord}) score_.chords.push_back(bar.at(step).chord);
    }
    Score write() {
        sing();
        for (at_ = 0; at_ < int(bars_.size()); ++at_) {
            const Bar& bar = now();
            play_bass(bar);
            play_chords(bar);
            if (final()) break;
            if (bar.strength == 4 || (bar.strength == 3 && !waits(bar))) play_second(bar);
            drum(bar);
        }
        return std::move(score_);
    }

  private:
    const Bar& now() const { return bars_[std::size_t(at_)]; }
    const Bar& next() const { return bars_[std::size_t(at_ + 1 < int(bars_.size()) ? at_ + 1 : track_.lead)]; }
    bool final() const { return once_ && at_ + 1 == int(bars_.size()); }
    bool drives() const { return !groove_.calm() && score_.steps == 16; }  // neither calm nor a waltz

    // The instrument that plays the tune: that of the person whose motif begins the section. If there is none, it is
    // the second voice in section B, if the track has one, else the first. From the third time on, the other one begins
    // a section, and this one answers.
    char singer(const Bar& bar) const {
        if (bar.person) return bar.person;
        const bool second = (bar.section == 'B') != (bar.repeats > 1 && !bar.answers());
        return track_.voices[second && track_.voices[Track::second] != '.' ? Track::second : Track::tune];
    }
    // The instrument that accompanies the tune: the track's second voice, or the first while that one plays it.
    char other(const Bar& bar) const {
        return track_.voices[singer(bar) == track_.voices[Track::second] ? Track::tune : Track::second];
    }

    // The step to which a note belongs. A note that begins just before a beat and is held through it belongs to that
    // beat: it is as loud, and it is a note of the chord that begins there. In a new bar its step is then below 0.
    static int beat_of(int step, int length) { return step % 4 && length > 2 ? step + 2 : step; }

    // Adds a note to the bar that is being written. How loud it is depends on the bar's strength and place in a phrase
    // of four bars, on the beat, and a little on chance.
    void add(Role role, char voice, int step, int length, int pitch, double force = 1) {
        constexpr double strengths[] = {0, 0.65, 0.8, 1, 1.08}, phrase[] = {0.84, 0.94, 1.04, 0.88};
        constexpr double beats[] = {1, 0.87, 0.94, 0.87}, between = 0.79;
        const Bar& bar = now();
        const int start = (at_ - track_.lead) * score_.steps + step;
        const int later = bar.place == bar.last ? next().strength : bar.strength;  // the last bar leads over
        const int beat = beat_of(step, length);
        force *= (strengths[bar.strength] + strengths[later]) / 2 * (beat % 4 ? between : beats[beat / 4]);
        if (role != Role::drums) force *= phrase[bar.place % 4];
        force *= 1 + 0.08 * variation(voice, start, pitch);
        const double late = 0.006 * variation(voice, pitch, start);
        score_.notes.push_back({role, voice, double(start), double(length), pitch, force, late});
    }

    // In the track that they lead, trumpet and horn play an octave lower than the others. Elsewhere the tune would sink
    // when they take it over.
    bool low(char voice) const { return voice == track_.voices[Track::tune] && deep.find(voice) != deep.npos; }
    int best(char voice) const { return low(voice) ? 62 : 74; }  // the pitch around which it plays a tune
    // By how many semitones the tune is moved so that it lies around that pitch. Always whole octaves.
    int octave(char voice) const {
        const Scale scale(track_.key);
        double sum = 0;
        int count = 0;
        for (const auto section : {track_.a, track_.b, track_.c, track_.d})
            read(tune_of(section), [&](char c, int, int) {
                if (c != ' ') {
                    sum += scale.pitch(degree(c));
                    ++count;
                }
            });
        return 12 * int(std::floor((best(voice) - sum / count) / 12 + 0.5));
    }
    // Varies the tune where a section comes again, as players do who know it by now. A long note that begins a bar comes
    // an eighth note early, unless a section opens with it, and a long note leads to one that is a third away by the
    // note between, unless that is a quick one.
    void vary(std::string& line) const {
        constexpr std::string_view degrees = "xyz123456789abcde";
        read(std::string(line), [&](char c, int start, int length) {
            const auto at = std::size_t(start), end = at + std::size_t(length);
            const Bar& bar = bars_[at / std::size_t(score_.steps)];
            if (length < 6 || bar.repeats == 0) return;
            if (drives() && length >= 8 && !bar.opens && start % score_.steps == 0 && line.substr(at - 3, 3) == "---")
                std::swap(line[at - 2], line[at]);
            const std::size_t from = degrees.find(c), to = end < line.size() ? degrees.find(line[end]) : from;
            if (to == degrees.npos) return;  // a rest
            if ((to == from + 2 || from == to + 2) && line[end + 1] == '-') line[end - 2] = degrees[(from + to) / 2];
        });
    }
    void sing() {
        std::string line;
        for (const Bar& bar : bars_) line += bar.notes;
        vary(line);
        read(line, [&](char c, int start, int length) {
            at_ = beat_of(start, length) / score_.steps;
            const Bar& bar = now();
            const int phrase_end = (at_ + 4 - bar.place % 4) * score_.steps;
            if (length > 2 && start + length == phrase_end) length -= 2;  // a short rest between two phrases
            const int step = start - at_ * score_.steps, up = octave(singer(bar));
            const Harmony& harmony = bar.at(beat_of(step, length));
            const int pitch = harmony.scale.pitch(degree(c)) + up;
            const double rising = 1 + 0.015 * (pitch - best(singer(bar)));  // as one sings: the higher, the louder
            add(Role::tune, singer(bar), step, length, pitch, rising);
            for (int i = start / score_.steps; i * score_.steps < start + length && !low(singer(bar)); ++i)
                bars_[std::size_t(i)].lowest = std::min(bars_[std::size_t(i)].lowest, pitch);
            if (bar.strength < 4 || length < 6) return;
            for (const int below : {2, 5}) {  // a third below the tune or, if that is not in the chord, a sixth
                const int under = harmony.scale.pitch(degree(c) - below) + up;
                if (!holds(harmony.chord, under)) continue;
                add(Role::tune, singer(bar), step, length, under, 0.45);
                break;
            }
        });
        tune_ = score_.notes;
    }

    // True if a note clashes with the tune: the two are a semitone apart, in any octave, for more than a step or as long
    // as the note sounds. For a bass the tune may be the seventh of its chord, a semitone below the root.
    bool rubs(int pitch, int step, int length, bool bass = false) const {
        const double start = (at_ - track_.lead) * score_.steps + step;
        return std::any_of(tune_.begin(), tune_.end(), [&](const Note& note) {
            const int apart = wrap(note.pitch - pitch, 12);
            return (apart == 1 || (apart == 11 && !bass)) &&
                   std::min(note.start + note.length, start + length) - std::max(note.start, start) >=
                       std::min(length, 2);
        });
    }

    // The pattern of a groove for this bar. An answer begins with the pattern's second half. A note that would be held
    // into that half, or into the second chord of a bar, is played again there.
    std::string line_of(const Bar& bar, std::string_view groove) const {
        std::string line(groove);
        const auto half = std::size_t(second_chord);
        if ((bar.two_chords() || bar.answers()) && line[half] == '-')
            line[half] = line[line.find_last_not_of('-', half)];
        if (bar.answers()) std::rotate(line.begin(), line.begin() + second_chord, line.end());
        return line;
    }

    // In the first phrase of section B, a band that drives plays its groove in half time if that is a calm section: it is
    // not stronger than the one before, and its tune has fewer notes than that of section A.
    bool broad(const Bar& bar) const {
        if (bar.section != 'B' || bar.answers() || bar.strength != 3 || !drives()) return false;
        const auto notes = [](std::string_view section) {
            const std::string_view tune = tune_of(section);
            return std::count_if(tune.begin(), tune.end(), [](char c) { return c != ' ' && begins(c); });
        };
        const Bar& before = bars_[std::size_t(std::max(0, at_ - bar.place - 1))];
        return before.strength >= bar.strength && notes(track_.b) < notes(track_.a);
    }
    static std::string half_time(std::string_view line) {  // its first half lasts the whole bar
        std::string slow(line.size(), '-');
        for (std::size_t i = 0; i < line.size(); i += 2) slow[i] = line[i / 2];
        return slow;
    }

    // The groove's bass pattern for this bar, beginning with the chord's root. The bass joins the kick drum, and holds
    // still where the tune runs.
    std::string bass_line(const Bar& bar) const {
        std::string line = line_of(bar, groove_.bass);
        if (const auto root = line.find('1'); root != line.npos) std::swap(line.front(), line[root]);
        for (std::size_t i = 0; i < line.size(); ++i)
            if (bar.strength > 2 && groove_.full[i] == 'K' && !begins(line[i]) && begins(line[0])) line[i] = '1';
        if (broad(bar)) line = half_time(line);
        for (std::size_t i = 0; i < line.size(); ++i)
            if ((i % 4 || !begins(line[i])) && bar.busy(i / second_chord * second_chord) > 2) line[i] = '-';
        return line;
    }

    // With how many notes the bass leads to the next chord: one in every second bar. Where the tune rests, the bass
    // answers: at the end of a phrase with two notes, or four if a strong section follows, and with one in the other
    // bars once the section is known.
    int leading(const Bar& bar) const {
        const bool rests = bar.busy(second_chord) < 2;
        if (bar.strength == 1 || final() || (bar.place % 2 == 0 && !(rests && bar.repeats && drives()))) return 0;
        if (!bar.ends_phrase() || !rests) return 1;
        return bar.place == bar.last && !groove_.calm() && next().strength > 2 ? 4 : 2;
    }
    void play_bass(const Bar& bar) {
        const auto low = [](const Harmony& harmony) { return from(40, harmony.scale.pitch(harmony.root)); };
        const bool alone = bar.strength == 1 || final();
        std::string line = alone ? '1' + std::string(groove_.bass.size() - 1, '-') : bass_line(bar);
        if (bar.two_chords()) line[second_chord] = '1';
        const int leads = leading(bar), end = score_.steps - 2 * leads;
        read(std::string_view(line).substr(0, std::size_t(end)), [&](char c, int step, int length) {
            const Harmony& harmony = bar.at(step);
            const int above = harmony.scale.pitch(harmony.root + c - '1') - harmony.scale.pitch(harmony.root);
            const int pitch = rubs(low(harmony) + above, step, length) ? low(harmony) : low(harmony) + above;
            while (length > 2 && length <= 8 && rubs(pitch, step, length, true)) length -= 2;  // ends before it clashes
            add(Role::bass, groove_.bassist(), step, length, pitch);
        });
        const Harmony &harmony = bar.harmonies.back(), &coming = next().harmonies.front();
        const int goal = low(coming), side = goal > low(harmony) ? -1 : 1;
        // If the roots are neighbours, no note lies between them. Then a single note is the fifth of the next chord.
        const int fifth = from(40, coming.scale.pitch(coming.root + 4));
        if (leads == 1 && std::abs(goal - low(harmony)) < 3 && !rubs(fifth, end, 2))
            return add(Role::bass, groove_.bassist(), end, 2, fifth);
        const bool through_leading_note = leads > (side < 0 ? 1 : 2);
        const Scale& scale = through_leading_note ? harmony.run : harmony.scale;
        for (int step = score_.steps - 2, pitch = goal; step >= end; step -= 2) {  // backwards from the goal
            do pitch = scale.next(pitch, side);
            while (rubs(pitch, step, 2));
            add(Role::bass, groove_.bassist(), step, 2, pitch);
        }
    }

    // True while an instrument still rests because a section is new: it comes in with the answer.
    static bool waits(const Bar& bar) { return bar.repeats == 0 && bar.place < 4 && bar.last >= 4; }

    // The notes of a chord from below. From phrase to phrase, and when a section comes again, its lowest note changes.
    static Chord voicing(const Bar& bar, int step) {
        const Chord& chord = bar.at(step).chord;
        if ((bar.repeats + bar.answers()) % 2 == 0) return chord;
        return {chord[1], chord[2], chord[0] + 12};
    }

    // The groove's chord pattern for this bar; in section B the chords ring instead. At the end of a phrase they pause,
    // and a full band strikes the next chord (n) early.
    std::string chord_line(const Bar& bar) const {
        std::string line = bar.section == 'B' && drives() ? "c---..c---..c---" : line_of(bar, groove_.chords);
        if (!bar.ends_phrase() || bar.two_chords()) return line;
        std::fill(line.begin() + second_chord, line.end(), '-');
        if (std::min(bar.strength, next().strength) >= 3 && !groove_.calm()) line[line.size() - 2] = 'n';
        return line;
    }

    // Plays the chords and the pad. A note that would be as high as the tune is played an octave lower, unless it would
    // then be lower than the C3 and mingle with the bass. A note that would clash with the tune is left out, or in a
    // broken chord replaced by the one beside it.
    void play_chords(const Bar& bar) {
        const auto play = [&](Role role, char voice, int step, int length, int pitch) {
            const bool lower = pitch >= std::max(bar.lowest, 60);
            if (!rubs(pitch, step, length)) add(role, voice, step, length, lower ? pitch - 12 : pitch);
        };
        const auto play_all = [&](Role role, char voice, int step, int length, const Chord& chord) {
            constexpr double roll = 0.01;  // seconds from note to note: a hand plays a chord from below
            for (std::size_t i = 0; i < 3; ++i) {
                const std::size_t before = score_.notes.size();
                play(role, voice, step, length, chord[i]);
                if (score_.notes.size() > before) score_.notes.back().late += roll * double(i);
            }
        };
        const auto hold_all = [&](Role role, char voice) {
            const int change = bar.two_chords() ? second_chord : score_.steps;
            play_all(role, voice, 0, change, voicing(bar, 0));
            if (bar.two_chords()) play_all(role, voice, change, score_.steps - change, voicing(bar, change));
        };
        const char voice = track_.voices[Track::chords], pad = track_.voices[Track::pad];
        if (pad != '.' && (bar.strength <= 2 || groove_.calm())) hold_all(Role::pad, pad);
        if (final()) return hold_all(Role::chords, voice);
        if ((bar.strength == 1 && !groove_.calm()) || (pad != '.' && bar.strength <= 2 && waits(bar))) return;
        read(chord_line(bar), [&](char c, int step, int length) {
            const Chord chord = c == 'n' ? voicing(next(), 0) : voicing(bar, beat_of(step, length));
            if (c == 'c' || c == 'n') return play_all(Role::chords, voice, step, length, chord);
            if (at_ % 2 && (c == '1' || c == '3')) c = c == '1' ? '3' : '1';
            const std::array<int, 4> notes{chord[0], chord[1], chord[2], chord[0] + 12};
            const int place = c - '1', inwards = place < 2 ? 1 : -1;
            const int pitch = notes[std::size_t(place)], beside = notes[std::size_t(place + inwards)];
            play(Role::chords, voice, step, length, rubs(pitch, step, length) ? beside : pitch);
        });
    }

    // Plays the second voice: one long note of each chord, and another one in the second half of a bar if the tune
    // begins no note there. It stays below the tune, so it rests while that is low.
    void play_second(const Bar& bar) {
        const char voice = other(bar);
        if (voice == '.' || low(singer(bar))) return;
        const auto doubles = [&](int pitch, int step) {  // the tune begins the same note there, in another octave
            const double start = (at_ - track_.lead) * score_.steps + step;
            return std::any_of(tune_.begin(), tune_.end(), [&](const Note& note) {
                return note.start == start && wrap(note.pitch - pitch, 12) == 0;
            });
        };
        // Plays a note of the chord: the one nearest to the note that this voice played before, but not the same one,
        // and not one that would go along with the tune in octaves. `lasts`: for how many steps it must not clash with
        // the tune. If there is no such note between the bass and the tune, it rests and returns false.
        const auto hold = [&](int step, int length, int lasts) {
            constexpr int lowest = 52, highest = 69;
            const auto nearest = [&](bool alone) {
                for (int distance = 1; distance <= highest - lowest; ++distance)
                    for (const int pitch : {second_ - distance, second_ + distance})
                        if (pitch >= lowest && pitch <= highest && pitch < bar.lowest &&
                            holds(bar.at(step).chord, pitch) && !rubs(pitch, step, lasts) &&
                            !(alone && doubles(pitch, step)))
                            return pitch;
                return 0;
            };
            int pitch = nearest(doubled_);
            if (!pitch) pitch = nearest(false);
            if (!pitch) return false;
            second_ = pitch;
            doubled_ = doubles(pitch, step);
            add(Role::second, voice, step, length, pitch);
            return true;
        };
        const int half = score_.steps / 8 * 4, rest = score_.steps - half;
        const bool free = bar.notes.find_first_not_of("-.", std::size_t(half)) == std::string::npos;
        if (bar.two_chords()) {
            hold(0, second_chord, second_chord);
            hold(second_chord, score_.steps - second_chord, score_.steps - second_chord);
            return;
        }
        if (!free) {
            hold(0, half + 4, half + 4);
            return;
        }
        hold(0, half, half);
        const int before = second_;
        // It must not clash until the end of the bar, where this note comes again.
        if (!hold(half, 2, rest)) return;
        int turn = second_;
        for (const int direction : {before < second_ ? 1 : -1, before < second_ ? -1 : 1}) {
            const int beside = bar.at(half).scale.next(second_, direction);
            const bool near = std::abs(beside - second_) < 3;
            if (near && !rubs(beside, half + 2, 2)) turn = beside;  // the last of them is the best: it turns back
        }
        add(Role::second, voice, half + 2, 2, turn);
        add(Role::second, voice, half + 4, rest - 4, second_);
    }

    // Plays the groove's drums. The kick drum goes with the bass: a loud blow between the beats is left out where the
    // bass rests, and a soft one is added where the bass begins to lead to the next chord. When a section comes again,
    // other soft blows are added, too. Towards the section's end the hi-hat opens between the beats. A phrase ends with
    // a short fill and a section with a long one that fits the next section, or with a rest if that is soft. A gentle
    // band plays all this on the snare drum's rim and softly on the toms, and so does a soft one in its soft sections.
    void drum(const Bar& bar) {
        // Three of each, for the first, the second and the third time that a section is heard.
        constexpr std::string_view added[] = {"................", ".........s......", ".......s.s...s.."},
                                   turns[] = {"..sS", "S.ss", "..TU"},
                                   fills[][3] = {{"S..sS.SS", "s.S.T.UU", "S.TTS.UU"},   // before strength 3
                                                 {"T.TtU.UU", "K.SsSsTU", "SsTtTtUU"}};  // before strength 4
        const int heard = std::min(bar.repeats, 2), later = next().strength;
        const bool full = bar.strength >= 3;
        std::string line(bar.strength == 1 ? "" : full ? groove_.full : groove_.light);
        if (broad(bar)) line = half_time(line);
        line.resize(std::size_t(score_.steps), '.');
        const std::string bass = bass_line(bar);
        const auto end_with = [&](std::string_view fill) {
            line.replace(line.size() - fill.size(), fill.size(), fill);
        };
        if (!groove_.calm()) {
            for (std::size_t i = 0; i < line.size() && full; ++i) {
                if (line[i] == 'K' && i % 4 && !begins(bass[i])) line[i] = '.';
                if (bar.place % 2 && line[i] == '.') line[i] = added[heard][i];
                if (bar.last - bar.place < (bar.strength == 4 ? 4 : 2) && i % 4 == 2 && line[i] == 'H') line[i] = 'O';
            }
            if (bar.place == bar.last && later > 2)
                end_with(groove_.gentle() && bar.strength == 1 ? turns[heard] : fills[later - 3][heard]);
            else if (bar.place == bar.last && bar.strength > 1)
                end_with("S.......");
            else if (bar.ends_phrase() && full)
                end_with(turns[(heard + bar.place / 4) % 3]);
            if (bar.opens && full) add(Role::drums, 'C', 0, 1, 0, groove_.gentle() ? 0.4 : 1);
            const std::size_t lead = line.size() - 2 * std::size_t(leading(bar));
            if (later > 1 && lead < line.size() && line.find('K') != line.npos && line[lead] != 'K' &&
                line[lead] != 'k' && (full || drives()))
                add(Role::drums, 'K', int(lead), 1, 0, 0.4);
            const bool soft = groove_.gentle() || (groove_.soft() && !full);
            for (char& c : line) {
                if (!soft) break;
                if (c == 'S' || c == 's') c = c == 'S' ? 'R' : 'r';
                if ((groove_.gentle() || later < 4) && (c == 'T' || c == 'U')) c = c == 'T' ? 't' : 'u';
            }
        }
        for (int step = 0; step < score_.steps; ++step) {
            const char c = line[std::size_t(step)];
            if (c >= 'a')
                add(Role::drums, char(c - 'a' + 'A'), step, 1, 0, 0.4);
            else if (begins(c))
                add(Role::drums, c, step, 1, 0);
        }
    }

    const Track& track_;
    const Groove& groove_;
    bool once_;
    std::vector<Bar> bars_;
    int at_ = 0;            // the bar that is being written
    int second_ = 60;       // the last note of the second voice
    bool doubled_ = false;  // the tune began the same note with it
    std::vector<Note> tune_;
    Score score_;
};
}

const Track* find_track(std::string_view name) {
    const auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) { return t.name == name; });
    return found == tracks.end() ? nullptr : &*found;
}
Score arrange(const Track& track, bool once) { return Arranger(track, once).write(); }
