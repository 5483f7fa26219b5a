#pragma once
#include <map>
#include <string>
#include <string_view>

// The settings of a type, an object or a map, by their names.
using Properties = std::map<std::string, std::string, std::less<>>;

// The value of a setting; empty if there is none.
inline const std::string& words_of(const Properties& settings, std::string_view name) {
    static const std::string none;
    const auto at = settings.find(name);
    return at == settings.end() ? none : at->second;
}
