#include "core/texts.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <vector>

#include "core/settings.h"
#include "runtime/files.h"
#include "runtime/log.h"

namespace {
std::map<int, std::string> read(const std::string& language) {
    namespace fs = std::filesystem;
    std::map<int, std::string> texts;
    std::vector<fs::path> files;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(files::content() / "texts" / language, error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    std::ranges::sort(files);
    if (files.empty()) log("no texts in texts/" + language);
    for (const auto& file : files) {
        const std::string all = files::read(file);
        std::string faulty = all.empty() ? "nothing" : "";
        for (std::size_t from = 0, to; from < all.size(); from = to + 1) {
            to = std::min(all.find('\n', from), all.size());
            std::string line = all.substr(from, to - from);
            if (!line.empty() && line.back() == '\r') line.pop_back();
            if (line.empty() || line[0] == '#') continue;
            const auto tab = line.find('\t');
            const double id = tab == line.npos ? -1 : files::number(line.substr(0, tab), -1);
            if (!(id >= 0 && id < 1e9)) {
                if (faulty.empty()) faulty = "a line without a number: " + line.substr(0, 40);
                continue;
            }
            std::string words = line.substr(tab + 1);
            for (std::size_t at = 0; (at = words.find("\\n", at)) != words.npos; ++at) words.replace(at, 2, "\n");
            texts[static_cast<int>(id)] = std::move(words);
        }
        if (!faulty.empty()) log(file.string() + " has " + faulty);
    }
    return texts;
}
}

const std::map<int, std::string>& texts_of(int language) {
    static constexpr const char* folders[] = {"en", "es", "pt", "ja"};
    static std::array<std::map<int, std::string>, 4> all;
    static std::array<bool, 4> ready{};
    const auto index = static_cast<std::size_t>(std::clamp(language, 0, 3));
    if (!ready[index]) {
        all[index] = read(folders[index]);
        ready[index] = true;
    }
    return all[index];
}
const std::string& text(int id) {
    for (const int language : {settings.language, int{english}})
        if (const auto at = texts_of(language).find(id); at != texts_of(language).end()) return at->second;
    static std::map<int, std::string> missing;
    const auto [at, fresh] = missing.try_emplace(id, "(" + std::to_string(id) + ")");
    if (fresh) log("no text " + std::to_string(id));
    return at->second;
}
std::string digits(double number) { return std::to_string(static_cast<int>(number)); }
std::string two_digits(double number) { return (number < 10 ? "0" : "") + digits(number); }
