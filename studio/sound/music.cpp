#include "music.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <map>
#include <numeric>
#include <utility>

#include "room.h"
#include "score.h"

namespace {
constexpr double ring = 4;  // seconds that the last notes may sound on after the track's end

// The instrument or drum with this letter. For '.' (no instrument plays) it is the last of the band, so
// that there is always a result.
const Instrument& find(std::span<const Instrument> band, char letter) {
    return *std::find_if(band.begin(), band.end() - 1, [&](const Instrument& row) { return row.letter == letter; });
}

// Converts steps of a score (sixteenths, counted from the loop start) to seconds from the beginning of the sound file.
struct Clock {
    double start, step;  // seconds: the loop start, and the length of a step
    int swing;           // percent, see Groove::swing
    double operator()(double steps) const {
        const double beat = std::floor(steps / 4) * 4, within = steps - beat, half = swing / 50.0;
        return start + step * (beat + (within < 2 ? within * half : 2 * half + (within - 2) * (2 - half)));
    }
};
Clock clock_of(const Entry& entry, const Track& track, const Score& score) {
    const double end = entry.loop_end == 0 ? entry.seconds : entry.loop_end;
    return {entry.loop_start, (end - entry.loop_start) / (score.bars * score.steps), track.groove.swing};
}

void multiply(Signal& signal, double factor) {
    for (float& value : signal) value *= float(factor);
}

using Notes = std::vector<Note>;
Notes notes_of(const Score& score, Role role, char voice = 0) {
    Notes notes;
    std::copy_if(score.notes.begin(), score.notes.end(), std::back_inserter(notes),
                 [&](const Note& note) { return note.role == role && (!voice || note.voice == voice); });
    return notes;
}

constexpr std::size_t moment = samples(0.05), instant = moment / 10;

struct Sound : Stereo {
    std::vector<double> energy;  // in each instant

    Sound() = default;
    // The second signal is empty if not many play.
    Sound(Signal left, const Signal& right) : Stereo{std::move(left), Signal(right.size())} {
        constexpr float width = 0.6f;  // how far the seats of several players lie apart
        if (!right.empty()) {
            const double one = loudness(middle), other = loudness(right);
            for (std::size_t i = 0; i < right.size(); ++i) {
                side[i] = width * (middle[i] - right[i]);
                middle[i] += right[i];
            }
            const double factor = evened(one * one + other * other, middle);
            multiply(middle, factor);
            multiply(side, factor);
        }
        energy = ::energy(middle, instant);
    }
};
using Sounds = std::map<std::array<std::size_t, 7>, Sound>;
// A note in a track: its sound begins at this sample. `place` and `wet` are the place and the room of its Instrument.
struct Heard {
    const Sound* sound;
    std::size_t begin;
    double loud, place, wet;
};
using Mix = std::vector<Heard>;

// A single note that begins after `at` seconds.
Signal play(const std::vector<Layer>& layers, const Note& note, double at, double seconds, int player) {
    const double hz = 440 * semitones(note.pitch - 69);
    Signal signal;
    for (const Layer& layer : layers) {
        const bool drum = note.role == Role::drums;     // its pitch and length are in its recipe, not in the note
        const double touch = layer.held ? 1.02 : 0.95;  // bowed, blown and sung notes flow into each other
        const double lasts = drum ? layer.length : touch * seconds;
        signal.resize(std::max(signal.size(), samples(at + lasts + layer.release) + 2));
        layer.sound(signal, at, lasts, drum ? layer.tones.front() : Layer::Tone{hz, hz}, note.force, player);
    }
    return signal;
}

// Adds an instrument's notes. Those that are as high, as long and about as loud as each other are played only once, but
// a drum has seven strokes, or else it would rattle like a machine.
void play(Mix& mix, Sounds& played, const Notes& notes, const Instrument& instrument, double place,
          const Clock& clock) {
    constexpr double step = 0.2;  // from one force to the next that sounds different
    std::vector<Layer> layers;
    double attack = 0;
    for (const auto text : split(instrument.layers, " + ")) attack = std::max(attack, layers.emplace_back(text).attack);
    for (Note note : notes) {
        const double at = clock(note.start), seconds = clock(note.start + note.length) - at;
        const std::size_t begin = samples(std::max(at + note.late, 0.0));
        const std::size_t early = std::min(begin, samples(attack));  // some players begin before the beat
        const std::size_t steps = std::max<std::size_t>(std::size_t(note.force / step + 0.5), 1);
        const double loud = note.force / (step * double(steps));
        const std::size_t stroke = note.role == Role::drums ? mix.size() % 7 : 0;
        Sound& sound = played[{std::size_t(note.role), std::size_t(note.voice), std::size_t(note.pitch),
                               samples(seconds), steps, early, stroke}];
        if (sound.middle.empty()) {
            note.force = step * double(steps);
            const auto one = [&](int seat) {
                return play(layers, note, double(early) / sample_rate, seconds, 2 * int(played.size()) + seat);
            };
            sound = Sound(one(0), instrument.many ? one(1) : Signal());
        }
        mix.push_back({&sound, begin - early, loud, place, instrument.room});
    }
}

// How loud the notes are in each moment of the track, compared with other moments.
std::vector<double> energy_of(const Mix& mix) {
    std::vector<double> all;
    for (const Heard& note : mix)
        for (std::size_t at = note.begin; const double one : note.sound->energy) {
            all.resize(std::max(all.size(), at / moment + 1));
            all[at / moment] += note.loud * note.loud * one;
            at += instant;
        }
    return all;
}

// Adds notes to others and makes them as loud as `db` says, compared with the tune. Notes that are played with less
// force stay softer, and rests do not count.
void join(Mix& all, Mix mix, const Notes& notes, double db) {
    double force = 0, time = 0;
    for (const Note& note : notes) {
        force += note.force * note.force * note.length;
        time += note.length;
    }
    const double factor =
        decibels(db) * std::sqrt(force / time) / std::max(loudness_where_it_sounds(energy_of(mix)), 1e-9);
    for (Heard& note : mix) note.loud *= factor;
    all.insert(all.end(), mix.begin(), mix.end());
}

// Turns the other voices down if they are louder than the tune in any 15 seconds of the track. Bass and drums lie below
// it: they carry the track, and stay as loud as they are.
void let_tune_lead(const Mix& tune, Mix& others, const Entry& entry) {
    constexpr double lead = 3;  // dB by which the tune must be louder at least
    const std::size_t start = samples(entry.loop_start) / moment, end = samples(entry.seconds) / moment;
    const std::size_t window = std::clamp<std::size_t>(end - start, 1, samples(15) / moment);
    std::vector<double> ours = energy_of(tune), theirs = energy_of(others);
    ours.resize(end);
    theirs.resize(end);
    double loudest = 0;
    for (std::size_t from = start; from + window <= end; from += window) {
        const auto sum = [&](const auto& energy) {
            return std::accumulate(&energy[from], &energy[from] + window, 0.0);
        };
        loudest = std::max(loudest, std::sqrt(sum(theirs) / sum(ours)));
    }
    for (Heard& note : others) note.loud *= std::min(decibels(-lead) / loudest, 1.0);
}

// Lets the tune come back softly after so many seconds, first from the left and then from the right.
void answer(Mix& tune, double seconds) {
    const std::size_t later = samples(seconds);
    for (std::size_t i = 0, count = tune.size(); i < count; ++i) {
        const Heard note = tune[i];
        tune.push_back({note.sound, note.begin + later, 0.13 * note.loud, 1, 0});
        tune.push_back({note.sound, note.begin + 2 * later, 0.08 * note.loud, -1, 0});
    }
}

void add(Part& part, const Mix& mix) {
    for (const Heard& note : mix) {
        const auto add = [&](Signal& to, const Signal& from, double share) {
            if (share != 0) ::add(to, from, float(share * note.loud), note.begin);
        };
        add(part.dry, note.sound->middle, 1);
        add(part.side, note.sound->middle, note.place);
        add(part.side, note.sound->side, 1);
        add(part.wet, note.sound->middle, note.wet);
    }
}

// A track's loudness in dB. Fights and alarms have the loudest music, towns and roads softer, calm places the softest.
double volume(const Groove& groove) { return groove.calm() ? -31.5 : groove.fight() ? -27.5 : -29; }

// Cuts a track to its length and closes its loop:
// - the whole track loops: the notes that still sound at the end are added to the beginning;
// - only its later part loops: the end of the track fades over into the sound just before the loop start;
// - it plays only once: the end fades into silence.
void close(Signal& signal, const Entry& entry) {
    constexpr double seam = 0.04, ending = 0.25;  // seconds of a fade: into the loop start, into silence
    const bool once = entry.loop_end == 0, whole = !once && entry.loop_start == 0;
    const std::size_t length = samples(entry.seconds);
    if (whole)
        for (std::size_t i = length; i < signal.size(); ++i) signal[i - length] += signal[i];
    signal.resize(length);
    if (whole) return;
    const std::size_t fade = samples(once ? ending : seam), start = samples(entry.loop_start);
    for (std::size_t i = 0; i < fade; ++i) {
        const float in = float(i + 1) / float(fade);
        float& value = signal[length - fade + i];
        value = value * (1 - in) + (once ? 0 : signal[start - fade + i] * in);
    }
}
}

std::string track_recipe(std::string_view name) {
    const Track* track = find_track(name);
    if (!track) return "";
    const Groove& groove = track->groove;
    std::string text = std::to_string(track->lead);
    for (const double number : {double(groove.swing), groove.drums, groove.room}) text += ' ' + std::to_string(number);
    for (const auto part : {track->key, track->voices, track->form, track->a, track->b, track->c, track->d,
                            track->ending, groove.bass, groove.chords, groove.light, groove.full})
        text.append("|").append(part);
    const auto add_recipe = [&](const Instrument& row) {
        text.append("|").append(row.layers) += row.many ? " many" : "";
        for (const double number : {row.room, row.place}) text += ' ' + std::to_string(number);
    };
    add_recipe(find(instruments, groove.bassist()));
    for (const char voice : track->voices) add_recipe(find(instruments, voice));
    for (const Motif& motif : motifs) {
        text.append("|").append(motif.notes);
        add_recipe(find(instruments, motif.voice));
    }
    std::for_each(drums.begin(), drums.end(), add_recipe);
    return text;
}

Part perform(const Entry& entry, Whom whom) {
    struct Seat {
        double db, place;  // loudness beside the tune; place as in Instrument
    };
    constexpr Seat seats[] = {{0, 0}, {-1.5, 0}, {-5, -0.4}, {-6.5, 0.38}, {-10, 0}};  // in the order of Role
    const Track& track = *find_track(entry.name);
    const Score score = arrange(track, entry.loop_end == 0);
    const Clock clock = clock_of(entry, track, score);
    Sounds played;
    Mix tune, others, ground, beat;
    for (const Role role : {Role::tune, Role::bass, Role::second, Role::chords, Role::pad})
        for (const Instrument& instrument : instruments) {
            const Notes notes = notes_of(score, role, instrument.letter);
            if (notes.empty()) continue;
            const auto [db, place] = seats[int(role)];
            Mix mix;
            play(mix, played, notes, instrument, place, clock);
            join(role == Role::tune ? tune : role == Role::bass ? ground : others, std::move(mix), notes, db);
        }
    for (const Instrument& drum : drums)
        play(beat, played, notes_of(score, Role::drums, drum.letter), drum, drum.place, clock);
    if (!beat.empty()) join(ground, std::move(beat), notes_of(score, Role::drums), track.groove.drums);
    let_tune_lead(tune, others, entry);
    answer(tune, 3 * clock.step);
    Part part(samples(entry.seconds + ring));
    if (whom != Whom::rest) add(part, tune);
    if (whom != Whom::tune) add(part, others), add(part, ground);
    return part;
}

Stereo make_track(const Entry& entry) {
    const Groove& groove = find_track(entry.name)->groove;
    Part all = perform(entry);
    const Stereo echo = room(std::move(all.wet), groove.room);
    add(all.dry, echo.middle);
    add(all.side, echo.side);
    Stereo track{std::move(all.dry), std::move(all.side)};
    brighten(track);
    close(track.middle, entry);
    close(track.side, entry);
    const double middle = loudness(track.middle), side = loudness(track.side);
    const double factor = decibels(volume(groove)) / std::max(std::sqrt(middle * middle + side * side), 1e-9);
    multiply(track.middle, factor);
    multiply(track.side, factor);
    bend_peaks(track);
    return track;
}
