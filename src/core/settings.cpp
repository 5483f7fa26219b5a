#include "core/settings.h"

#include <algorithm>

#include "core/input.h"
#include "runtime/log.h"
#include "runtime/storage.h"

Settings settings;
int button_family() { return touch_screen() ? 2 : settings.controls_guide; }
static constexpr auto file = "osettings.sav", section = "osettings";
static bool full_screen = false;
static bool unread = false;  // the file is there, but could not be read

std::string system_language = "en";
Settings start_settings() {
    Settings start;
    if (const auto at = std::ranges::find(language_codes, system_language); at != std::end(language_codes))
        start.language = static_cast<int>(at - language_codes);
    return start;
}

static void apply_display() {
    if (!touch_screen()) full_screen = settings.fullscreen == 1;
}
bool full_screen_wanted() { return full_screen; }

bool save_settings() {
    if (unread && settings == start_settings()) return true;  // nothing was chosen that could replace the player's own
    Ini ini;
    ini.section = section;
    ini.add("controls_guide", settings.controls_guide);
    ini.add("language", settings.language);
    ini.add("music_volume", settings.music_volume);
    ini.add("sfx_volume", settings.sfx_volume);
    ini.add("voice_volume", settings.voice_volume);
    ini.add("fullscreen", settings.fullscreen);
    ini.add("window_scale", settings.window_scale);
    ini.add("previous_controller", settings.previous_controller);
    const bool saved = storage::write(file, ini);
    if (!saved) return false;
    unread = false;
    log("Options Settings Saved!");
    return true;
}

void load_settings() {
    const Ini ini = storage::read(file, section);
    unread = ini.state == Ini::barred && settings == start_settings();
    if (ini.state == Ini::missing) return;
    if (ini.state != Ini::fine) return complain("cannot read " + std::string(file) + ": the settings stay as they are");
    const auto choice = [&](const char* key, int last, int otherwise = 0) {
        const double value = ini.get(key, otherwise);
        return value >= 0 && value <= last ? static_cast<int>(value) : otherwise;
    };
    const Settings start = start_settings();  // used where the file has no valid number
    const auto volume = [&](const char* key, double first) {
        return std::clamp(ini.get(key, ini.unreadable.contains(key) ? first : 0), 0.0, 1.0);
    };
    settings.controls_guide = choice("controls_guide", 2);
    settings.language = choice("language", japanese, ini.unreadable.contains("language") ? start.language : english);
    settings.music_volume = volume("music_volume", start.music_volume);
    settings.sfx_volume = volume("sfx_volume", start.sfx_volume);
    settings.voice_volume = volume("voice_volume", start.voice_volume);
    settings.fullscreen = choice("fullscreen", 1);
    settings.window_scale = ini.has("window_scale") ? 2 : 1;
    settings.previous_controller = choice("previous_controller", 100, 2);
    apply_display();
    log("Options Settings Loaded!");
}

void toggle_full_screen() {
    settings.fullscreen = settings.fullscreen == 0 ? 1 : 0;
    apply_display();
    save_settings();
}

static bool leaving = false;
bool quit_wanted() { return leaving; }
void quit_game() { leaving = true; }
