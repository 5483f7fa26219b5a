#include "runtime/recordings.h"

#include <algorithm>

#include "runtime/files.h"
#include "runtime/log.h"

namespace fs = std::filesystem;

SoundFile open_sound(const fs::path& path, SF_INFO& format) {
    SoundFile file(sf_open(path.c_str(), SFM_READ, &format));
    std::string fault;
    if (!file)
        fault = sf_strerror(nullptr);
    else if (format.channels > 2)
        fault = std::to_string(format.channels) + " channels";
    else if (format.samplerate < 4000 || format.samplerate > 384'000)
        fault = std::to_string(format.samplerate) + " Hz";
    else if (format.frames <= 0)
        fault = "it is empty";
    else if (format.frames == SF_COUNT_MAX)
        fault = "it does not say how long it is; save it anew";
    if (fault.empty()) return file;
    complain_once("cannot read the sound " + path.string() + ": " + fault);
    return nullptr;
}
std::map<std::string, Recording> recordings(const fs::path& folder) {
    std::vector<fs::path> all = files::inside(folder);
    std::ranges::sort(all);  // a folder gives its files in any order
    std::map<std::string, Recording> found;
    for (const fs::path& file : all) {
        const std::string name = file.stem().string(), ending = file.extension().string();
        if (name.starts_with('.') || ending == ".tsv" || ending == ".md" || ending == ".txt") continue;
        SF_INFO format{};
        const SoundFile sound = open_sound(file, format);
        if (!sound) continue;
        const auto [at, first] = found.emplace(name, Recording{file, double(format.frames) / format.samplerate});
        if (!first) complain_once(file.string() + " is not played: " + at->second.file.filename().string() + " is");
        SF_INSTRUMENT marks{};
        if (sf_command(sound.get(), SFC_GET_INSTRUMENT, &marks, sizeof marks) && marks.loop_count > 0)
            complain_once(file.string() + " has loop points of its own, which do not count: those of the catalogue do");
    }
    return found;
}
