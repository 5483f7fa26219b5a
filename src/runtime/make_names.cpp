// Writes the header of all names that the code may use, from the catalogues:
//   make_names SOURCE_FOLDER HEADER
// Everything is compiled anew when that header changes, so it stays as it is until the code uses a name that it
// lacks, or one of its names is gone.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

#include "runtime/name_hash.h"

namespace fs = std::filesystem;

static std::set<std::string> first_column(const fs::path& file) {
    std::set<std::string> names;
    std::ifstream in(file);
    std::string line;
    std::getline(in, line);
    while (std::getline(in, line))
        if (!line.empty() && line[0] != '#') names.insert(line.substr(0, line.find('\t')));
    return names;
}

// Every word in quotation marks in the code.
static std::set<std::string> quoted(const fs::path& folder) {
    std::set<std::string> words;
    if (!fs::exists(folder)) return words;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
        std::ifstream in(entry.path());
        for (std::string line; std::getline(in, line);)
            for (std::size_t from = line.find('"'), to; from != line.npos; from = line.find('"', to + 1)) {
                to = line.find('"', from + 1);
                if (to == line.npos) break;
                words.insert(line.substr(from + 1, to - from - 1));
            }
    }
    return words;
}

int main(int count, char** arguments) {
    if (count != 3) return std::cerr << "make_names SOURCE_FOLDER HEADER\n", 2;
    const fs::path source = arguments[1], content = source / "content";
    std::set<std::string> rooms;
    for (const auto& entry : fs::directory_iterator(content / "rooms"))
        if (entry.path().extension() == ".tmx") rooms.insert(entry.path().stem().string());

    std::set<std::string> used;
    for (const char* folder : {"src", "tests", "bench"}) used.merge(quoted(source / folder));
    std::ifstream old(arguments[2]);
    std::set<std::string> before;  // hashes of the header as it is, by list
    std::string list;
    for (std::string line; std::getline(old, line);) {
        if (line.starts_with("struct ")) list = line.substr(7, line.find(' ', 7) - 7);
        if (line.empty() || line[0] < '0' || line[0] > '9') continue;
        std::istringstream numbers(line);
        for (std::string number; std::getline(numbers, number, 'u') && number != "};"; numbers.get())
            before.insert(list + number);
    }

    std::ostringstream out;
    out << "#pragma once\n#include <cstdint>\nnamespace names {\n";
    bool good = true, keep = !before.empty();
    std::size_t found = 0;
    const auto write = [&](const char* list, const std::set<std::string>& names) {
        std::map<std::uint32_t, std::string> hashes;
        for (const auto& name : names) {
            const auto [at, fresh] = hashes.emplace(name_hash(name), name);
            if (!fresh) good = false, std::cerr << name << " and " << at->second << " share a hash: rename one\n";
        }
        out << "struct " << list << " {\n    static constexpr std::uint32_t hashes[] = {";
        for (const auto& [hash, name] : hashes) {
            if (before.contains(list + std::to_string(hash)))
                ++found;
            else if (used.contains(name))
                keep = false;
        }
        int column = 0;
        for (const auto& [hash, name] : hashes) out << (column++ % 12 ? "" : "\n") << hash << "u,";
        if (hashes.empty()) out << "0u";
        out << "};\n};\n";
    };
    write("Types", first_column(content / "types.tsv"));
    write("Sprites", first_column(content / "sprites" / "catalogue.tsv"));
    write("Sounds", first_column(content / "sounds" / "catalogue.tsv"));
    write("Rooms", rooms);
    out << "}\n";
    if (!good) return 1;

    if (!keep || found != before.size()) {
        fs::create_directories(fs::path(arguments[2]).parent_path());
        std::ofstream(arguments[2]) << out.str();
    }
}
