#include "music.h"

#include <algorithm>
#include <cmath>
#include <iterator>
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

void add(Signal& to, const Signal& from) {
    for (std::size_t i = 0; i < from.size(); ++i) to[i] += from[i];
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

// `one` is silent and as long as the track. Each note sounds there first, and only where it sounds is any work done.
void play(Part& part, const Notes& notes, const Instrument& instrument, double place, const Clock& clock, Signal& one) {
    constexpr double width = 0.6;  // how far the seats of several players lie apart
    const float wet = float(instrument.room);
    for (const auto text : split(instrument.layers, " + ")) {
        const Layer layer(text);
        const double touch = layer.held ? 1.02 : 0.95;  // bowed, blown and sung notes flow into each other
        for (int seat = 0; seat < (instrument.many ? 2 : 1); ++seat) {
            const float side = float(place + (!instrument.many ? 0 : seat ? -width : width));
            for (const Note& note : notes) {
                const bool drum = note.role == Role::drums;  // its pitch and length are in its recipe, not in the note
                const double at = clock(note.start), begin = std::max(at + note.late, 0.0);
                const double seconds = drum ? layer.length : clock(note.start + touch * note.length) - at;
                const double hz = 440 * semitones(note.pitch - 69);
                layer.sound(one, begin, seconds, drum ? layer.tones.front() : Layer::Tone{hz, hz}, note.force, seat);
                const std::size_t end = std::min(samples(begin + seconds + layer.release) + 2, one.size());
                for (std::size_t i = samples(std::max(begin - layer.attack, 0.0)); i < end; ++i) {
                    part.dry[i] += one[i];
                    part.side[i] += side * one[i];
                    part.wet[i] += wet * one[i];
                    one[i] = 0;
                }
            }
        }
    }
}

// Moves a part into another one and makes it as loud as `db` says, compared with the tune. Notes that are played with
// less force stay softer, and rests do not count.
void move(Part& from, Part& to, const Notes& notes, double db) {
    double force = 0, time = 0;
    for (const Note& note : notes) {
        force += note.force * note.force * note.length;
        time += note.length;
    }
    const float factor =
        float(decibels(db) * std::sqrt(force / time) / std::max(loudness_where_it_sounds(from.dry), 1e-9));
    for (const auto signal : {&Part::dry, &Part::side, &Part::wet})
        for (std::size_t i = 0; i < from.dry.size(); ++i)
            (to.*signal)[i] += factor * std::exchange((from.*signal)[i], 0.0f);
}

// Turns all other parts down if they are louder than the tune in any 15 seconds of the track.
void let_tune_lead(Parts& parts, const Entry& entry) {
    constexpr double lead = 0.5;  // dB by which the tune must be louder at least
    const std::size_t start = samples(entry.loop_start), end = samples(entry.seconds);
    const std::size_t window = std::min(samples(15), end - start);
    double loudest = 0;
    for (std::size_t from = start; from + window <= end; from += window) {
        const auto level = [&](const Part& part) { return loudness(std::span(part.dry).subspan(from, window)); };
        loudest = std::max(loudest, level(parts.rest) / level(parts.tune));
    }
    for (const auto signal : {&Part::dry, &Part::side, &Part::wet})
        multiply(parts.rest.*signal, std::min(decibels(-lead) / loudest, 1.0));
}

// Lets the tune come back softly after so many seconds, first from the left and then from the right.
void answer(Part& tune, double seconds) {
    const std::size_t later = samples(seconds);
    for (std::size_t i = tune.dry.size(); i-- > later;) {  // backwards, so that the answer has no answer
        const float left = 0.13f * tune.dry[i - later], right = i < 2 * later ? 0 : 0.08f * tune.dry[i - 2 * later];
        tune.dry[i] += left + right;
        tune.side[i] += left - right;
    }
}

// A track's loudness in dB. Fights and alarms have the loudest music, towns and roads softer, calm places the softest.
double volume(const Groove& groove) {
    const bool fight = groove.drums >= -5;  // only the grooves of fights and alarms have such loud drums
    return groove.calm() ? -31.5 : fight ? -27.5 : -29;
}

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
    add_recipe(find(instruments, 'b'));
    for (const char voice : track->voices) add_recipe(find(instruments, voice));
    std::for_each(drums.begin(), drums.end(), add_recipe);
    return text;
}

Parts perform(const Entry& entry) {
    struct Seat {
        double db, place;  // loudness beside the tune; place as in Instrument
    };
    constexpr Seat seats[] = {{0, 0}, {-5, 0}, {-5, -0.4}, {-6.5, 0.38}, {-10, 0}};  // in the order of Role
    const Track& track = *find_track(entry.name);
    const Score score = arrange(track, entry.loop_end == 0);
    const Clock clock = clock_of(entry, track, score);
    const std::size_t length = samples(entry.seconds + ring);
    Signal one(length);
    Part part(length);
    Parts parts{Part(length), Part(length)};
    for (const Role role : {Role::tune, Role::bass, Role::second, Role::chords, Role::pad})
        for (const Instrument& instrument : instruments) {
            const Notes notes = notes_of(score, role, instrument.letter);
            if (notes.empty()) continue;
            const auto [db, place] = seats[int(role)];
            play(part, notes, instrument, place, clock, one);
            move(part, role == Role::tune ? parts.tune : parts.rest, notes, db);
        }
    if (const Notes notes = notes_of(score, Role::drums); !notes.empty()) {
        for (const Instrument& drum : drums)
            play(part, notes_of(score, Role::drums, drum.letter), drum, drum.place, clock, one);
        move(part, parts.rest, notes, track.groove.drums);
    }
    let_tune_lead(parts, entry);
    answer(parts.tune, 3 * clock.step);
    return parts;
}

Stereo make_track(const Entry& entry) {
    const Groove& groove = find_track(entry.name)->groove;
    auto [all, rest] = perform(entry);
    for (const auto signal : {&Part::dry, &Part::side, &Part::wet}) add(all.*signal, rest.*signal);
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
