#pragma once
#include <string>
#include <string_view>

#include "synth.h"

// One line of content/sounds/catalogue.tsv. All times are seconds. Both loop points are 0 if the sound is played once.
struct Entry {
    std::string name;
    double seconds = 0, loop_start = 0, loop_end = 0;
};

std::vector<Entry> read_catalogue(const std::string& path);

// All that shapes this sound, as text: if the text changes, the sound is made anew. Empty if there is no recipe for it.
std::string recipe(const Entry& entry);
Stereo make(const Entry& entry);
