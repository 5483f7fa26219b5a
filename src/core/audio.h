#pragma once
#include "runtime/sound.h"

// Plays sounds and music at the volumes that the player has chosen in the settings.
void sound(SoundName effect, double pitch = 1);
void sound_unless_playing(SoundName effect);
void sound_afresh(SoundName effect);     // if the effect still plays, it starts again
void jingle(SoundName track);            // ends all sound and plays this track once, at the volume of effects
void music(SoundName track);             // ends all sound and repeats this track
void keep_playing(SoundName track);      // like music(), but does nothing if the track already plays
void add_music(SoundName track);         // repeats this track beside all that plays
void update_music_volume();              // applies the settings to the music that plays
void music_steps_back(int frames = 90);  // fades the music out until music_comes_back() or the next room
void music_comes_back(int frames = 90);  // fades the music in again

void voice(int line);   // a spoken line by its number in voice.cpp; 0 to 80 the heroine's, 101 to 131 Dereze's
extern int voice_cast;  // 1: the heroine's shouts come from a second set of recordings

// Which part of the game chooses the music.
enum class MusicMode { room, battle, scene, assault, nobody };
extern MusicMode music_mode;
void fall_silent();   // ends all sound; from now on the scene chooses the music
void battle_nears();  // ends all sound; from now on the battle chooses the music
void stop_battle_tracks();
SoundName room_tune();  // the track of the current room; none: the room does not change the music
