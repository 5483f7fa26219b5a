#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <utility>
#include <vector>

// INI files with numbers, in the player's own folder. A write either replaces the whole file or leaves the old one.
struct Ini {
    enum State { missing, damaged, fine } state = fine;
    std::string section;
    std::vector<std::pair<std::string, double>> values;  // in the order in which they are written
    int unreadable = 0;                                  // keys whose value is no number

    void add(const std::string& key, double value) { values.emplace_back(key, value); }
    bool has(const std::string& key) const;
    double get(const std::string& key, double otherwise = 0) const;

  private:
    mutable std::map<std::string, double, std::less<>> index_;
    const std::map<std::string, double, std::less<>>& index() const;
};

namespace storage {
void use(const std::filesystem::path& folder);
bool exists(const std::string& name);
Ini read(const std::string& name, const std::string& section);
bool write(const std::string& name, const Ini& ini);  // false: told in the log, the old file still stands
bool erase(const std::string& name);

// Called before each call that changes a file; tests end the program there.
extern void (*before_call)();
}
