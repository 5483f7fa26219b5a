// Makes what the game's catalogue of sounds names and nobody has recorded yet.
#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <thread>

#include "runtime/files.h"
#include "sounds.h"

namespace fs = std::filesystem;

namespace {
std::string wav(const Signal& signal) {
    std::string bytes;
    const auto put = [&](std::size_t value, int size) {
        for (; size > 0; --size, value >>= 8) bytes += char(value & 255);
    };
    const std::size_t data = signal.size() * 2;
    bytes += "RIFF", put(36 + data, 4), bytes += "WAVEfmt ", put(16, 4), put(1, 2), put(1, 2);
    put(sample_rate, 4), put(sample_rate * 2, 4), put(2, 2), put(16, 2), bytes += "data", put(data, 4);
    for (const float value : signal) put(std::size_t(int(value * 32767 + 32768.5f) - 32768), 2);
    return bytes;
}

std::string stamp(const Entry& entry) {
    std::string text = SYNTHESISER + recipe(entry);
    for (const double number : {entry.seconds, entry.loop_start, entry.loop_end}) text += ' ' + files::text(number);
    std::uint64_t hash = 0xcbf29ce484222325u;
    for (const char c : text) hash = (hash ^ std::uint8_t(c)) * 0x100000001b3u;
    return std::to_string(hash);
}
bool recorded(const fs::path& content, const std::string& name) {
    return std::ranges::any_of(std::initializer_list<const char*>{".ogg", ".wav", ".flac"},
                               [&](const char* type) { return fs::exists(content / "sounds" / (name + type)); });
}
}

int main(int count, char** words) try {
    if (count != 3) {
        std::cerr << "compose CONTENT_DIR OUT_DIR   makes every sound of the catalogue that has no file of its own\n";
        return 2;
    }
    const fs::path content = words[1], out = fs::path(words[2]) / "sounds";
    fs::create_directories(out);
    std::map<std::string, std::string> before, after;
    {
        std::ifstream in(out / "composed.txt");
        for (std::string name, made; in >> name >> made;) before[name] = made;
    }
    std::vector<Entry> wanted;
    int faults = 0;
    for (const Entry& entry : read_catalogue(content / "sounds" / "catalogue.tsv")) {
        if (recorded(content, entry.name)) continue;
        if (recipe(entry).empty()) {
            std::cerr << entry.name << " has neither a file nor a recipe\n";
            ++faults;
            continue;
        }
        after[entry.name] = stamp(entry);
        if (before[entry.name] != after[entry.name] || !fs::exists(out / (entry.name + ".wav")))
            wanted.push_back(entry);
    }
    std::ranges::sort(wanted, std::greater{}, &Entry::seconds);  // the longest first: all cores end together

    std::atomic<std::size_t> next = 0;
    std::mutex lock;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            for (std::size_t k; (k = next++) < wanted.size();) {
                if (files::write(out / (wanted[k].name + ".wav"), wav(make(wanted[k])))) continue;
                std::lock_guard guard(lock);
                std::cerr << "cannot write " << wanted[k].name << ".wav\n";
                after.erase(wanted[k].name);
                ++faults;
            }
        });
    for (auto& thread : threads) thread.join();

    std::string list;
    for (const auto& [name, made] : after) list += name + ' ' + made + '\n';
    for (const auto& [name, made] : before) {
        std::error_code gone;
        if (!after.contains(name)) fs::remove(out / (name + ".wav"), gone);
    }
    if (!files::write(out / "composed.txt", list)) ++faults;
    std::cout << wanted.size() << " sounds made, " << after.size() - wanted.size() << " as they were\n";
    return faults ? 1 : 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
