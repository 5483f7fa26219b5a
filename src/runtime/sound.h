#pragma once
#include <cstdint>
#include <vector>

#include "runtime/catalogue.h"

// Sounds live on the frame clock: one is playing for its length, muted or not, with a device or without.
struct Play {
    bool loop = false;
    double gain = 1, pitch = 1;
    double higher = 1;  // one more factor on the pitch, for the ears only: it lasts as long as without
};
void play(SoundName sound, Play how = {});
bool playing(SoundName sound);
std::vector<SoundName> tunes_playing();  // over and over
void stop(SoundName sound);
void silence();
void set_gain(SoundName sound, double gain, int frames = 0);  // of all that plays of it; in steps over some frames
void set_gain(SoundGroup group, double gain);
void set_music_gain(double gain);  // of every track that plays

// The groups are loaded in the background and count as loaded one frame later.
void load(SoundGroup group);
void unload(SoundGroup group);
bool loaded(SoundGroup group);

void advance_sounds();
std::uint64_t sounds_hash();

// The speaker is for the ears only; nothing in the game depends on it.
void open_speaker();
void close_speaker();
