#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

// INI files with numbers, in the player's own folder. A write either replaces the whole file or leaves the old one.
struct Ini {
    enum State { missing, barred, damaged, fine } state = fine;  // barred: one may not read it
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
bool exists(const std::string& name);                           // also if nobody may look whether it does
Ini read(const std::string& name, const std::string& section);  // or of the only section that there is
// False: told in the log, the old file still stands. With a `why` it is kept beside the new one as "name.why",
// "name.why2" ..., the last twenty of them; what cannot be read whole is always kept, as damaged.
bool write(const std::string& name, const Ini& ini, std::string why = {});
std::int64_t stamp(const std::string& name);  // another one after each write, by whomever; 0: no file
bool erase(const std::string& name);

// Called before each call that changes a file; tests end the program there.
extern void (*before_call)();
}
