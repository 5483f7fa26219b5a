#pragma once
#include <string>

#include "core/state.h"

// The player's options; they outlive the save slots in a file of their own.
struct Settings {
    int controls_guide = 0;  // whose buttons the prompts show: 0 the keys, 1 a pad with shapes, 2 one with letters
    int language = english;
    double music_volume = 1, sfx_volume = 1, voice_volume = 1;
    int fullscreen = 0, window_scale = 2, previous_controller = 2;
};
extern Settings settings;
// Whose buttons the prompts show now: on a touch screen the letters that stand on it, whatever the player chose.
int button_family();
// Spanish and Portuguese share pictures, accents, long words and the comma in numbers.
inline bool iberian() { return settings.language == spanish || settings.language == portuguese; }

extern std::string system_language;  // two letters, such as "es"
Settings start_settings();
bool save_settings();
void load_settings();  // keeps what stands when there is no file; numbers beyond their list are mended
void toggle_full_screen();
// The window follows this; it changes when the file is read and at each toggle.
bool full_screen_wanted();
bool quit_wanted();  // the player chose to leave
void quit_game();
