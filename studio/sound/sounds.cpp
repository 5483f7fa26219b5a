#include "sounds.h"

#include <stdexcept>

#include "effects.h"
#include "music.h"
#include "runtime/files.h"
#include "runtime/numbers.h"

std::vector<Entry> read_catalogue(const std::string& path) {
    std::vector<Entry> entries;
    using Column = files::SoundColumn;
    for (auto& row : files::table(path)) {
        row.resize(Column::count);
        const Entry entry{.name = row[Column::name],
                          .seconds = files::number(row[Column::seconds]),
                          .loop_start = files::number(row[Column::loop_start]),
                          .loop_end = files::number(row[Column::loop_end])};
        if (entry.name.empty() || entry.name.find('/') != std::string::npos || entry.seconds < 0.01 ||
            entry.seconds > 1000 || entry.loop_start < 0 || entry.loop_end < entry.loop_start ||
            entry.loop_end > entry.seconds)
            throw std::runtime_error(path + ": not a sound: " + entry.name);
        entries.push_back(entry);
    }
    return entries;
}

std::string recipe(const Entry& entry) {
    for (const auto written : {track_recipe, effect_recipe, voice_recipe})
        if (const std::string text = written(entry.name); !text.empty()) return text;
    return "";
}
Stereo make(const Entry& entry) {
    if (!track_recipe(entry.name).empty()) return make_track(entry);
    // Voices are nearer, or the echo would fill the gaps by which one knows a t or a k.
    if (effect_recipe(entry.name).empty()) return in_a_room(make_voice(entry), entry, 0.06f);
    return in_a_room(make_effect(entry), entry, 0.2f);
}
