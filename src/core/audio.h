#pragma once
#include "runtime/sound.h"

// How the game plays everything: at the volumes of the settings.
void sound(SoundName effect, double pitch = 1);
void sound_unless_playing(SoundName effect);
void sound_afresh(SoundName effect);     // what still plays of it ends
void jingle(SoundName track);            // silence, then this once, at the effects' volume
void music(SoundName track);             // silence, then this track over and over
void keep_playing(SoundName track);      // the same, unless it already plays
void add_music(SoundName track);         // over and over, without the silence
void update_music_volume();              // of all music that plays
void music_steps_back(int frames = 90);  // it goes on unheard, until it comes back or the room is left
void music_comes_back(int frames = 90);

void voice(int line);  // a spoken line by its number; 0 to 80 the heroine's, 101 to 131 Dereze's
extern int voice_cast;

// Who chooses the music.
enum class MusicMode { room, battle, scene, assault, nobody };
extern MusicMode music_mode;
void fall_silent();   // what comes next, the scene chooses
void battle_nears();  // or the battle
void stop_battle_tracks();
SoundName room_tune();  // what belongs here while she is free; none: whatever plays goes on
