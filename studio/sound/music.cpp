#include "music.h"

#include <algorithm>

#include "score.h"

namespace {
std::string_view layers(std::span<const Instrument> band, char letter) {
    return std::find_if(band.begin(), band.end() - 1, [&](const Instrument& row) { return row.letter == letter; })
        ->layers;
}
std::string voices(const Track& track) { return std::string("b").append(track.voices); }

// Where the steps of a score fall in its file, in seconds.
struct Clock {
    double start, step;
    double operator()(double steps) const { return std::max(start + steps * step, 0.0); }
};

Signal perform(const Score& score, char voice, Clock clock, std::size_t length) {
    Signal part(length);
    const Layer layer(layers(instruments, voice));
    for (const Note& note : score.notes) {
        if (note.voice != voice) continue;
        const double at = clock(note.start), hz = 440 * semitones(note.pitch - 69);
        const double accent = int(note.start) % (score.steps == 12 ? 12 : 8) == 0 ? 1 : 0.88;
        layer.sound(part, at, clock(note.start + 0.95 * note.length) - at, {hz, hz}, note.volume * accent);
    }
    layer.finish(part, 3 * clock.step);
    return part;
}

void strike(Signal& mix, const Score& score, const Instrument& drum, Clock clock) {
    const Signal hit = sound(drum.layers, 0.2);
    for (const Note& note : score.notes) {
        if (note.voice != drum.letter) continue;
        const std::size_t at = samples(clock(note.start));
        for (std::size_t i = 0; i < hit.size() && at + i < mix.size(); ++i) mix[at + i] += float(note.volume * hit[i]);
    }
}
}

std::string track_recipe(std::string_view name) {
    const Track* track = find_track(name);
    if (!track) return "";
    const Pattern& pattern = track->pattern;
    std::string text =
        std::to_string(track->lead) + " " + std::to_string(track->bars) + " " + std::to_string(pattern.bars);
    for (const auto part : {track->key, track->chords, track->voices, pattern.bass, pattern.chords, pattern.drums})
        text.append("|").append(part);
    for (const Motif& motif : motifs)
        if (track->motifs.find(motif.letter) != track->motifs.npos) text.append("|").append(motif.notes);
    for (const char voice : voices(*track)) text.append("|").append(layers(instruments, voice));
    for (const Instrument& drum : drums) text.append("|").append(drum.layers);
    return text;
}

Signal make_track(const Entry& entry) {
    constexpr double volume = -24, ring = 4, seam = 0.04, ending = 0.25;
    const Track& track = *find_track(entry.name);
    const bool once = entry.loop_end == 0, whole = !once && entry.loop_start == 0;
    const Score score = arrange(track, once);
    const double end = once ? entry.seconds : entry.loop_end;
    const Clock clock{entry.loop_start, (end - entry.loop_start) / (score.bars * score.steps)};
    const std::size_t length = samples(end);

    Signal mix(length + samples(ring));
    for (const char voice : voices(track)) {
        const Signal part = perform(score, voice, clock, mix.size());
        for (std::size_t i = 0; i < mix.size(); ++i) mix[i] += part[i];
    }
    for (const Instrument& drum : drums) strike(mix, score, drum, clock);

    if (whole)  // what rings on is heard at the start
        for (std::size_t i = length; i < mix.size(); ++i) mix[i - length] += mix[i];
    mix.resize(length);
    if (!whole) {  // the end fades into what stands before the loop start, or into silence
        const std::size_t fade = samples(once ? ending : seam), start = samples(entry.loop_start);
        for (std::size_t i = 0; i < fade; ++i) {
            const float in = float(i + 1) / float(fade);
            float& value = mix[length - fade + i];
            value = value * (1 - in) + (once ? 0 : mix[start - fade + i] * in);
        }
    }
    scale(mix, decibels(volume) / std::max(loudness(mix), 1e-9));
    mix.resize(samples(entry.seconds));
    return mix;
}
