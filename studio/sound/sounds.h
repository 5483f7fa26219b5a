#pragma once
#include <string>
#include <string_view>

#include "synth.h"

// One line of the catalogue of sounds. Where it does not loop, both loop points are 0.
struct Entry {
    std::string name;
    double seconds = 0, loop_start = 0, loop_end = 0;
};

std::vector<Entry> read_catalogue(const std::string& path);

// Everything the sound is made from, as text; empty for a name that nobody has written.
std::string recipe(const Entry& entry);
Stereo make(const Entry& entry);
