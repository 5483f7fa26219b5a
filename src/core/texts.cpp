#include "core/texts.h"

#include <algorithm>
#include <array>
#include <optional>

#include "core/settings.h"
#include "runtime/log.h"
#include "runtime/tables.h"

const std::map<int, std::string>& texts_of(int language) {
    static std::array<std::optional<std::map<int, std::string>>, language_count> all;
    const int index = std::clamp(language, 0, language_count - 1);
    if (!all[index]) all[index] = files::texts(language_codes[index]);
    return *all[index];
}
const std::string& text(int id) {
    for (const int language : {settings.language, int{english}})
        if (const auto at = texts_of(language).find(id); at != texts_of(language).end()) return at->second;
    static std::map<int, std::string> missing;
    const auto [at, fresh] = missing.try_emplace(id, "(" + std::to_string(id) + ")");
    if (fresh) complain("no text " + std::to_string(id));
    return at->second;
}
std::string digits(double number) { return std::to_string(static_cast<int>(number)); }
std::string hp_digits(double hp) { return digits(hp > 0 ? std::max(hp, 1.0) : 0); }
std::string two_digits(double number) { return (number < 10 ? "0" : "") + digits(number); }
