#include "music.h"

#include <algorithm>
#include <cmath>
#include <iterator>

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

void add(Signal& to, const Signal& from, float share = 1) {
    if (share == 0) return;
    if (to.empty() && share == 1) {
        to = from;
        return;
    }
    to.resize(std::max(to.size(), from.size()));
    for (std::size_t i = 0; i < from.size(); ++i) to[i] += share * from[i];
}
// room: how much of it the room's echo gets.
void add(Part& to, const Part& from, double room) {
    add(to.dry, from.dry);
    add(to.side, from.side);
    add(to.wet, from.dry, float(room));
}
void multiply(Signal& signal, double factor) {
    for (float& value : signal) value *= float(factor);
}
void multiply(Part& part, double factor) {
    multiply(part.dry, factor);
    multiply(part.side, factor);
    multiply(part.wet, factor);
}

using Notes = std::vector<Note>;
Notes notes_of(const Score& score, Role role, char voice = 0) {
    Notes notes;
    std::copy_if(score.notes.begin(), score.notes.end(), std::back_inserter(notes),
                 [&](const Note& note) { return note.role == role && (!voice || note.voice == voice); });
    return notes;
}

// `one` is as long as the track. It is used again and again, because so much fresh memory takes the system its time.
Part play(const Notes& notes, const Instrument& instrument, double place, const Clock& clock, Signal& one) {
    constexpr float width = 0.6f;  // how far the seats of several players lie apart
    Part part;
    for (const auto text : split(instrument.layers, " + ")) {
        const Layer layer(text);
        const double touch = layer.held ? 1.02 : 0.95;  // bowed, blown and sung notes flow into each other
        for (int seat = 0; seat < (instrument.many ? 2 : 1); ++seat) {
            std::ranges::fill(one, 0.0f);
            for (const Note& note : notes) {
                const double at = clock(note.start), begin = std::max(at + note.late, 0.0);
                const double hz = 440 * semitones(note.pitch - 69);
                if (note.role == Role::drums)  // a drum's pitch and length are in its recipe, not in the note
                    layer.sound(one, begin, layer.length, layer.tones.front(), note.force);
                else
                    layer.sound(one, begin, clock(note.start + touch * note.length) - at, {hz, hz}, note.force, seat);
            }
            layer.finish(one, 0);
            add(part.dry, one);
            if (instrument.many) add(part.side, one, seat ? -width : width);
        }
    }
    add(part.side, part.dry, float(place));
    return part;
}

// Makes a part as loud as `db` says, compared with the tune. Notes that are played with less force stay softer, and
// rests do not count.
void balance(Part& part, const Notes& notes, double db) {
    double force = 0, time = 0;
    for (const Note& note : notes) {
        force += note.force * note.force * note.length;
        time += note.length;
    }
    multiply(part, decibels(db) * std::sqrt(force / time) / std::max(loudness_where_it_sounds(part.dry), 1e-9));
}

// Turns all other parts down if they are louder than the tune in any 15 seconds of the track.
void let_tune_lead(Parts& parts, const Entry& entry) {
    constexpr double lead = 0.5;  // dB by which the tune must be louder at least
    const std::size_t start = samples(entry.loop_start), end = samples(entry.seconds);
    const std::size_t window = std::min(samples(15), end - start);
    double loudest = 0;
    for (std::size_t from = start; from + window <= end; from += window) {
        const auto level = [&](const Part& part) {
            const auto at = part.dry.begin() + std::ptrdiff_t(from);
            return loudness(Signal(at, at + std::ptrdiff_t(window)));
        };
        loudest = std::max(loudest, level(parts.rest) / level(parts.tune));
    }
    multiply(parts.rest, std::min(decibels(-lead) / loudest, 1.0));
}

// Lets the tune come back softly after so many seconds, first from the left and then from the right.
void answer(Part& tune, double seconds) {
    const Signal once = tune.dry;
    tune.side.resize(once.size());
    const std::size_t later = samples(seconds);
    for (std::size_t i = later; i < once.size(); ++i) {
        const float left = 0.13f * once[i - later], right = i < 2 * later ? 0 : 0.08f * once[i - 2 * later];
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
    Parts parts;
    parts.tune.dry.resize(length);
    parts.rest.dry.resize(length);
    for (const Role role : {Role::tune, Role::bass, Role::second, Role::chords, Role::pad})
        for (const Instrument& instrument : instruments) {
            const Notes notes = notes_of(score, role, instrument.letter);
            if (notes.empty()) continue;
            const auto [db, place] = seats[int(role)];
            Part part = play(notes, instrument, place, clock, one);
            balance(part, notes, db);
            add(role == Role::tune ? parts.tune : parts.rest, part, instrument.room);
        }
    if (const Notes notes = notes_of(score, Role::drums); !notes.empty()) {
        Part kit;
        for (const Instrument& drum : drums)
            if (const Notes hits = notes_of(score, Role::drums, drum.letter); !hits.empty())
                add(kit, play(hits, drum, drum.place, clock, one), drum.room);
        balance(kit, notes, track.groove.drums);
        add(parts.rest, kit, 0);
        add(parts.rest.wet, kit.wet);
    }
    let_tune_lead(parts, entry);
    answer(parts.tune, 3 * clock.step);
    return parts;
}

Stereo make_track(const Entry& entry) {
    const Groove& groove = find_track(entry.name)->groove;
    auto [all, rest] = perform(entry);
    add(all, rest, 0);
    add(all.wet, rest.wet);
    const Stereo echo = room(all.wet, groove.room);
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
