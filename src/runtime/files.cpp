#include "runtime/files.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <sstream>

#include "runtime/log.h"

namespace fs = std::filesystem;

static fs::path content_folder = "content", made_folder = "made";

void files::look_in(const fs::path& content, const fs::path& made) {
    content_folder = content;
    made_folder = made;
}
fs::path files::content() { return content_folder; }
fs::path files::find(const std::string& name) {
    std::error_code error;
    for (const fs::path& folder : {content_folder, made_folder})
        if (fs::is_regular_file(folder / name, error)) return folder / name;
    return {};
}
std::string files::read(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream all;
    if (in) all << in.rdbuf();
    return std::move(all).str();
}
bool files::write(const fs::path& file, const std::string& bytes) {
    const fs::path beside = file.string() + ".new";
    std::ofstream out(beside, std::ios::binary);
    out << bytes;
    out.close();
    std::error_code error;
    if (out) fs::rename(beside, file, error);
    return out && !error;
}
std::vector<std::vector<std::string>> files::table(const fs::path& file) {
    std::vector<std::vector<std::string>> rows;
    std::istringstream in(read(file));
    std::string line;
    if (!std::getline(in, line)) log("cannot read " + file.string());
    while (std::getline(in, line)) {
        if (!line.empty() && line.back() == '\r') line.pop_back();
        if (line.empty() || line[0] == '#') continue;
        auto& row = rows.emplace_back();
        for (std::size_t from = 0, to; from <= line.size(); from = to + 1) {
            to = std::min(line.find('\t', from), line.size());
            row.push_back(line.substr(from, to - from));
        }
    }
    return rows;
}
std::map<int, std::string> files::texts(const std::string& language) {
    std::map<int, std::string> texts;
    std::vector<fs::path> files;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(content() / "texts" / language, error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    if (files.empty()) log("no texts in texts/" + language);
    for (const auto& file : files) {
        const std::string all = read(file);
        std::string faulty = all.empty() ? "nothing" : "";
        for (std::size_t from = 0, to; from < all.size(); from = to + 1) {
            to = std::min(all.find('\n', from), all.size());
            std::string line = all.substr(from, to - from);
            if (!line.empty() && line.back() == '\r') line.pop_back();
            if (line.empty() || line[0] == '#') continue;
            const auto tab = line.find('\t');
            const double id = tab == line.npos ? -1 : number(line.substr(0, tab), -1);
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
double files::number(const std::string& text, double otherwise) {
    double value = 0;
    const char* end = text.data() + text.size();
    const auto [at, error] = std::from_chars(text.data(), end, value);
    return error == std::errc{} && at == end && std::isfinite(value) ? value : otherwise;
}
std::uint32_t files::colour(const std::string& text, std::uint32_t otherwise) {
    std::uint32_t value = 0;
    const char* end = text.data() + text.size();
    if (!text.starts_with('#')) return otherwise;
    const auto [at, error] = std::from_chars(text.data() + 1, end, value, 16);
    return error == std::errc{} && at == end ? value & 0xffffff : otherwise;
}
std::string files::text(double number) {
    char buffer[32];
    const auto [end, error] = std::to_chars(buffer, buffer + sizeof buffer, number);
    return error == std::errc{} ? std::string(buffer, end) : "0";
}
