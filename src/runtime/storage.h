#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

// INI files with numbers, in the player's own folder. A write either replaces the whole file or leaves the old one.
struct Ini {
    enum State { missing, barred, damaged, fine } state = fine;  // barred: it is there, but cannot be read
    std::string section;
    std::vector<std::pair<std::string, double>> values;  // in the order in which they are written
    std::set<std::string, std::less<>> unreadable;       // keys whose value is no number

    void add(const std::string& key, double value) { values.emplace_back(key, value); }
    bool has(const std::string& key) const;
    double get(const std::string& key, double otherwise = 0) const;

  private:
    mutable std::map<std::string, double, std::less<>> index_;
    const std::map<std::string, double, std::less<>>& index() const;
};

namespace storage {
std::filesystem::path of_player(const std::string& game);  // where the saved games of this account lie
void use(const std::filesystem::path& folder);
bool exists(const std::string& name);                           // also true if the folder may not be read
Ini read(const std::string& name, const std::string& section);  // if the file has only one section, reads that one
// Says why a copy of the old file should be kept; empty: no copy is needed.
using Why = std::function<std::string(const Ini& old)>;
// Replaces a file. False if that fails: the log says why, and the old file is unchanged. Copies are kept as "name.why",
// "name.why2" and so on, up to twenty. If the old file is damaged, its copy is always kept, as "name.damaged".
bool write(const std::string& name, const Ini& ini, const Why& why = {});
std::int64_t stamp(const std::string& name);  // differs after each write, also by another program; 0: no file
bool erase(const std::string& name);

// If set, called before each system call that changes a file. Tests end the program there, as a power cut would.
extern void (*before_call)();
}
