// Checks that every type, sprite, sound and room that the code names exists. Then it writes two headers: HEADER, with
// which the compiler checks names, and beside it settings_list.h, which lists the map properties that the code reads.
//   make_names SOURCE_FOLDER HEADER
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "runtime/files.h"
#include "runtime/name_hash.h"

namespace fs = std::filesystem;

namespace {
struct List {
    const char* name;
    std::vector<std::string> beginnings;  // a word in the code that begins like this must be a name of this list
    std::set<std::string> names;
};

std::set<std::string> first_column(const std::vector<std::vector<std::string>>& rows) {
    std::set<std::string> names;
    for (const auto& row : rows) names.insert(row[0]);
    return names;
}
std::set<std::string> maps(const fs::path& folder) {
    std::set<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".tmx") names.insert(entry.path().stem().string());
    return names;
}
bool begins(const List& list, std::string_view word) {
    return std::ranges::any_of(list.beginnings, [&](const std::string& how) { return word.starts_with(how); });
}
bool part_of_a_word(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// Returns the text of HEADER. For each list it has the beginnings of names, such as "spr_", and hashes of the
// few names that begin otherwise.
std::string header(const std::vector<List>& lists, bool& good) {
    std::ostringstream out;
    out << "#pragma once\n#include <cstdint>\n#include <string_view>\nnamespace names {\n";
    for (const List& list : lists) {
        std::map<std::uint32_t, std::string> hashes;
        out << "struct " << list.name << " {\n    static constexpr std::string_view beginnings[] = {";
        for (const auto& how : list.beginnings) out << '"' << how << "\", ";
        out << "};\n    static constexpr std::uint32_t others[] = {";
        for (const auto& name : list.names) {
            const auto [at, fresh] = hashes.emplace(name_hash(name), name);
            if (!fresh) {
                good = false;
                std::cerr << name << " and " << at->second << " share a hash: rename one\n";
            }
        }
        int column = 0;
        for (const auto& [hash, name] : hashes)
            if (!begins(list, name)) out << (column++ % 12 ? "" : "\n") << hash << "u,";
        out << (column ? "" : "0u") << "};\n};\n";
    }
    out << "}\n";
    return out.str();
}

// All names that the code passes to one of these functions, such as event in setting("event").
std::set<std::string> asked_for(const fs::path& source, const std::vector<std::string>& ways) {
    std::set<std::string> names;
    for (const auto& entry : fs::recursive_directory_iterator(source)) {
        if (entry.path().extension() != ".cpp") continue;
        const std::string code = files::read(entry.path());
        for (const std::string& way : ways)
            for (std::size_t at = code.find(way); at != code.npos; at = code.find(way, at)) {
                at += way.size();
                names.insert(code.substr(at, code.find('"', at) - at));
            }
    }
    return names;
}
std::string settings_header(const fs::path& source) {
    std::ostringstream out;
    out << "#pragma once\n#include <string_view>\nnamespace names {\n";
    const auto list = [&](const char* name, const std::set<std::string>& settings) {
        out << "constexpr std::string_view " << name << "[] = {";
        for (const auto& one : settings) out << '"' << one << "\", ";
        out << "};\n";
    };
    list("settings_of_objects", asked_for(source, {"setting(\"", "words(\""}));
    list("numbers_of_objects", asked_for(source, {"setting(\""}));
    list("settings_of_maps", asked_for(source, {"property(\"", "properties(\""}));
    out << "}\n";
    return out.str();
}
void write_if_new(const fs::path& target, const std::string& text) {
    if (files::read(target) == text) return;
    fs::create_directories(target.parent_path());
    std::ofstream(target) << text;
}

// Checks one source file: every word in quotation marks that begins like a name must be one. Words that end with "_"
// are left out, because they are only the first part of a name.
bool check(const fs::path& file, const std::vector<List>& lists) {
    bool good = true;
    std::ifstream in(file);
    int number = 0;
    for (std::string line; ++number, std::getline(in, line);)
        for (std::size_t from = line.find('"'), to; from != line.npos; from = line.find('"', to + 1)) {
            to = line.find('"', from + 1);
            if (to == line.npos) break;
            for (std::size_t at = from + 1, end; at < to; at = end + 1) {
                for (end = at; end < to && part_of_a_word(line[end]); ++end) {}
                const std::string word = line.substr(at, end - at);
                if (word.empty() || word.back() == '_') continue;
                const bool looks = std::ranges::any_of(lists, [&](const List& one) { return begins(one, word); });
                if (!looks || std::ranges::any_of(lists, [&](const List& one) { return one.names.contains(word); }))
                    continue;
                std::cerr << file.string() << ':' << number << ": error: no catalogue has the name " << word << '\n';
                good = false;
            }
        }
    return good;
}
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "make_names SOURCE_FOLDER HEADER\n";
        return 2;
    }
    const fs::path source = arguments[1], content = source / "content", target = arguments[2];
    files::look_in(content, content);
    const std::vector<List> lists{{"Types", {"obj_", "prop_", "cutscene_"}, first_column(files::types())},
                                  {"Sprites", {"spr_", "prop_", "mug_"}, first_column(files::sprites())},
                                  {"Sounds", {"snd_", "mus_", "bva_", "nva_"}, first_column(files::sounds())},
                                  {"Rooms", {"rm_"}, maps(content / "rooms")}};
    bool good = true;
    write_if_new(target, header(lists, good));
    write_if_new(target.parent_path() / "settings_list.h", settings_header(source / "src"));
    for (const char* folder : {"src", "tests", "bench"})
        for (const auto& entry : fs::recursive_directory_iterator(source / folder))
            if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h")
                good = check(entry.path(), lists) && good;
    return good ? 0 : 1;
}
