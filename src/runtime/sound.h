#pragma once
#include <cstdint>
#include <vector>

#include "runtime/catalogue.h"

// Sounds are timed in frames: a sound counts as playing for its whole length, even if it is muted or there is no sound
// device.
struct Play {
    bool loop = false;
    double gain = 1, pitch = 1;
    // Another factor on the pitch of `heard`, for the melody of a voice. `playing` ignores it: the sound counts as
    // playing for as long as with `pitch` alone.
    double higher = 1;
    // What one hears in place of the sound's own recording, such as the growl of this beast. `playing` ignores it, too.
    // If the game's owner has recorded only the sound itself, one hears that.
    SoundName heard = {};
};
void play(SoundName sound, Play how = {});
bool playing(SoundName sound);
std::vector<SoundName> tunes_playing();  // all music that plays in a loop
std::vector<SoundName> sounds_begun();   // all that began in the last frame
void stop(SoundName sound);
void silence();        // stops all music and all sounds, but an effect that has only just begun rings out
void forget_sounds();  // stops everything, as before the first frame
void set_gain(SoundName sound, double gain, int frames = 0);  // reaches `gain` after `frames` frames
void set_gain(SoundGroup group, double gain);
void set_music_gain(double gain);  // of all music that is not fading

// A group of sounds counts as loaded one frame after `load`.
void load(SoundGroup group);
void unload(SoundGroup group);
bool loaded(SoundGroup group);

void advance_sounds();
std::uint64_t sounds_hash();

// The speaker makes the sounds audible. Nothing else in the game depends on it.
void open_speaker();
void rest_speaker(bool on);  // while on, one hears nothing; then the music goes on where it was
void close_speaker();
