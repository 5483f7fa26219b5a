#include "core/audio.h"

#include "core/settings.h"

void sound(SoundName effect, double pitch) { play(effect, {.gain = settings.sfx_volume, .pitch = pitch}); }
void sound(SoundName effect, SoundName heard) { play(effect, {.gain = settings.sfx_volume, .heard = heard}); }
void sound_unless_playing(SoundName effect, SoundName heard) {
    if (!playing(effect)) sound(effect, heard);
}
void sound_afresh(SoundName effect) {
    stop(effect);
    sound(effect);
}
void jingle(SoundName track) {
    silence();
    play(track, {.gain = settings.sfx_volume});
}
void add_music(SoundName track) { play(track, {.loop = true, .gain = settings.music_volume}); }
void music(SoundName track) {
    silence();
    add_music(track);
}
void fall_silent() {
    music_mode = MusicMode::scene;
    silence();
}
void battle_nears() {
    music_mode = MusicMode::battle;
    silence();
}
void keep_playing(SoundName track) {
    if (!playing(track)) music(track);
}
void update_music_volume() { set_music_gain(settings.music_volume); }
