#pragma once
#include <sndfile.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

struct CloseSoundFile {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using SoundFile = std::unique_ptr<SNDFILE, CloseSoundFile>;
// None if it cannot be played; the log says why.
SoundFile open_sound(const std::filesystem::path& path, SF_INFO& format);

struct Recording {
    std::filesystem::path file;
    double seconds = 0;
};
std::map<std::string, Recording> recordings(const std::filesystem::path& folder);  // by file name without its ending
