// Makes every sound and track of the game's catalogue for which content/sounds has no recording.
#include <malloc.h>

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <thread>

#include "../progress.h"
#include "runtime/files.h"
#include "runtime/numbers.h"
#include "runtime/recordings.h"
#include "sounds.h"

namespace fs = std::filesystem;

namespace {
// Writes FILE.new first and then renames it, so that a run that is cut short leaves no half of a sound.
bool write(const fs::path& file, const Stereo& sound) {
    const bool two = !sound.side.empty();
    SF_INFO format{};
    format.samplerate = sample_rate;
    format.channels = two ? 2 : 1;
    format.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    const fs::path beside = file.string() + ".new";
    SNDFILE* const out = sf_open(beside.c_str(), SFM_WRITE, &format);
    if (!out) return false;
    double quality = 0.4;  // from here on the encoder works less
    sf_command(out, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    constexpr std::size_t most = 4096;  // samples for each call; libsndfile cannot take a whole track at once
    for (std::size_t i = 0; i < sound.middle.size();) {
        Signal part;
        for (const std::size_t end = std::min(i + most, sound.middle.size()); i < end; ++i) {
            part.push_back(sound.middle[i] + (two ? sound.side[i] : 0));
            if (two) part.push_back(sound.middle[i] - sound.side[i]);
        }
        sf_write_float(out, part.data(), sf_count_t(part.size()));
    }
    std::error_code error;
    const bool whole = sf_error(out) == 0;
    if (sf_close(out) != 0 || !whole) return false;
    fs::rename(beside, file, error);
    return !error;
}

// A hash of everything that shapes a sound. If it is the same as in the run before, the sound is not made again.
std::string stamp(const Entry& entry) {
    std::string text = SYNTHESISER + recipe(entry);
    for (const double number : {entry.seconds, entry.loop_start, entry.loop_end}) text += ' ' + decimal(number);
    std::uint64_t hash = 0xcbf29ce484222325u;
    for (const char c : text) hash = (hash ^ std::uint8_t(c)) * 0x100000001b3u;
    return std::to_string(hash);
}

// One thread for each core, or fewer if the free memory does not suffice for so many long tracks at once.
int thread_count() {
    constexpr double track = 250'000;  // kB of memory that the longest track needs while it is made
    double free = 1e9;
    std::ifstream in("/proc/meminfo");
    for (std::string word; in >> word;)
        if (word == "MemAvailable:") in >> free;
    return int(std::clamp(free / track, 1.0, std::max(1.0, double(std::thread::hardware_concurrency()))));
}
}

int main(int count, char** words) try {
    if (count != 3) {
        std::cerr << "compose CONTENT_DIR OUT_DIR   makes every sound of the catalogue that has no file of its own\n";
        return 2;
    }
    const fs::path content = words[1], out = fs::path(words[2]) / "sounds";
    fs::create_directories(out);
    const fs::path note = out / "composed.txt";
    std::map<std::string, std::string> before, after;
    {
        std::ifstream in(note);
        for (std::string name, made; in >> name >> made;) before[name] = made;
    }
    std::vector<Entry> wanted;
    int faults = 0;
    const auto recorded = recordings(content / "sounds");
    for (const Entry& entry : read_catalogue(content / "sounds" / "catalogue.tsv")) {
        if (recorded.contains(entry.name)) continue;
        if (recipe(entry).empty()) {
            std::cerr << entry.name << " has neither a file nor a recipe\n";
            ++faults;
            continue;
        }
        after[entry.name] = stamp(entry);
        if (before[entry.name] != after[entry.name] || !fs::exists(out / (entry.name + ".ogg")))
            wanted.push_back(entry);
    }
    std::ranges::sort(wanted, std::greater{}, &Entry::seconds);  // the longest first, so that no core works on alone

    // Every sound is made in the memory of those before it, because fresh memory takes the system much time.
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);

    double seconds = 0;
    for (const Entry& entry : wanted) seconds += entry.seconds;
    Progress progress("Composing its music", seconds);
    std::ofstream done(note, std::ios::app);  // lists each finished sound: after an interruption only the rest is made
    std::atomic<std::size_t> next = 0;
    std::mutex lock;
    std::vector<std::thread> threads;
    for (int i = thread_count(); i > 0; --i)
        threads.emplace_back([&] {
            for (std::size_t k; (k = next++) < wanted.size();) {
                const bool written = write(out / (wanted[k].name + ".ogg"), make(wanted[k]));
                progress.add(wanted[k].seconds);
                std::lock_guard guard(lock);
                if (written) {
                    done << wanted[k].name << ' ' << after[wanted[k].name] << std::endl;
                } else {
                    std::cerr << "cannot write " << wanted[k].name << ".ogg\n";
                    after.erase(wanted[k].name);
                    ++faults;
                }
            }
        });
    for (auto& thread : threads) thread.join();

    std::string list;
    for (const auto& [name, made] : after) list += name + ' ' + made + '\n';
    for (const auto& file : fs::directory_iterator(out))  // deletes sounds that are no longer in the catalogue
        if (file.path() != note && (file.path().extension() != ".ogg" || !after.contains(file.path().stem().string())))
            fs::remove(file.path());
    if (!files::write(note, list)) ++faults;
    std::cout << wanted.size() << " sounds made, " << after.size() - wanted.size() << " as they were\n";
    return faults ? 1 : 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
