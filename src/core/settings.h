#pragma once
#include <cstddef>
#include <iterator>
#include <string>

enum Language { english, spanish, portuguese, japanese, language_count };
constexpr const char* language_codes[] = {"en", "es", "pt", "ja"};  // also the folders of content/texts
static_assert(std::size(language_codes) == language_count);

// The player's options. They are kept in their own file, apart from saved games.
struct Settings {
    int controls_guide = 0;  // buttons in prompts: 0 keyboard, 1 gamepad with shapes, 2 gamepad with letters
    int language = english;
    double music_volume = 1, sfx_volume = 1, voice_volume = 1;
    int fullscreen = 0;
    int window_scale = 2, previous_controller = 2;  // kept in the file, but not used
    bool operator==(const Settings&) const = default;
};
extern Settings settings;
// The row for the player's language, of a table that has one for each.
template <class T, std::size_t rows>
const T& in_language(const T (&table)[rows]) {
    static_assert(rows == language_count);
    return table[settings.language];
}
// Which buttons the prompts show now: the value of controls_guide, but always 2 (letters) on a touch screen.
int button_family();
// Spanish and Portuguese share pictures, accents, long words and the comma in numbers.
inline bool iberian() { return settings.language == spanish || settings.language == portuguese; }

extern std::string system_language;  // one of language_codes; any other counts as English
Settings start_settings();
bool save_settings();
void load_settings();  // without a file the settings stay as they are; invalid values are replaced
void toggle_full_screen();
// Whether the window should fill the screen. load_settings() and toggle_full_screen() change it.
bool full_screen_wanted();
bool quit_wanted();  // true once quit_game() was called
void quit_game();
