#pragma once
#include "runtime/sound.h"

// Plays sounds and music at the volumes that the player has chosen in the settings.
void sound(SoundName effect, double pitch = 1);
void sound(SoundName effect, SoundName heard);  // one hears another recording; for the game it is `effect` that plays
void sound_unless_playing(SoundName effect, SoundName heard = {});
void sound_afresh(SoundName effect);     // if the sound still plays, it stops and starts again
void jingle(SoundName track);            // stops all sounds and plays this track once, at the volume of sound effects
void music(SoundName track);             // stops all sounds and plays this track in a loop
void keep_playing(SoundName track);      // like music(), but does nothing if the track already plays
void add_music(SoundName track);         // plays this track in a loop and stops nothing else
void update_music_volume();              // gives the music that plays now the volume of the settings
void music_steps_back(int frames = 90);  // fades the music out until music_comes_back() or the next room
void music_comes_back(int frames = 90);  // fades the music in again

// A spoken line. By its number in voice.cpp: 0 to 32 the heroine, 112 to 131 Dereze. By its sound, as when somebody
// shouts the name of an attack: silent while voice_cast is 1.
void voice(int line);
void voice(SoundName line);
extern int voice_cast;  // 1: the heroine's shouts come from a second set of recordings
namespace spoken {      // numbers of lines
constexpr int thanks_for_playing = 0, take_this = 18, hyah = 19, other_hyah = 20;
}

// Which part of the game chooses the music.
enum class MusicMode { room, battle, scene, assault, nobody };
extern MusicMode music_mode;
void fall_silent();   // stops all sounds; from now on the scene chooses the music
void battle_nears();  // stops all sounds; from now on the battle chooses the music
void stop_battle_tracks();
SoundName room_tune();  // the track of the current room; none: the room leaves the music as it is
