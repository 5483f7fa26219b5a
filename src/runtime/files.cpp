#include "runtime/files.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <fstream>
#include <iterator>
#include <set>
#include <sstream>
#include <string_view>
#include <utility>

#include "runtime/log.h"
#include "runtime/numbers.h"

namespace fs = std::filesystem;

static fs::path content_folder = "content", made_folder = "made";

void files::look_in(const fs::path& content, const fs::path& made) {
    content_folder = content;
    made_folder = made;
}
fs::path files::content() { return content_folder; }
fs::path files::made() { return made_folder; }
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
std::vector<fs::path> files::inside(const fs::path& folder) {
    std::vector<fs::path> all;
    std::error_code error;
    for (fs::directory_iterator at(folder, error); !error && at != fs::directory_iterator(); at.increment(error))
        all.push_back(at->path());
    return all;
}
bool files::write(const fs::path& file, const std::string& bytes) {
    std::error_code error;
    if (fs::exists(file, error) && read(file) == bytes) return true;  // nothing to write, so a full disk is no problem
    const fs::path beside = file.string() + ".new";
    std::ofstream out(beside, std::ios::binary);
    out << bytes;
    out.close();
    if (out) fs::rename(beside, file, error);
    return out && !error;
}

namespace {
// Collects the faults of one file and complains about all of them in a single line.
class Faults {
  public:
    explicit Faults(fs::path file) : file_(std::move(file)) {}
    ~Faults() {
        const std::string others = count_ > 1 ? "; and " + std::to_string(count_ - 1) + " more" : "";
        if (count_) complain_once(file_.string() + " has " + first_ + others);
    }
    Faults(const Faults&) = delete;
    void add(const std::string& what) {
        if (count_++ == 0) first_ = what;
    }

  private:
    fs::path file_;
    std::string first_;
    int count_ = 0;
};
// The position of the first byte that is not valid UTF-8; npos: all of the text is valid.
std::size_t other_letters(std::string_view text) {
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto lead = static_cast<unsigned char>(text[i]);
        if (lead < 0x80) continue;
        const int length = std::countl_one(lead);
        if (length == 1 || length > 4) return i;
        for (int more = length - 1; more > 0; --more)
            if (++i == text.size() || (text[i] & 0xc0) != 0x80) return i - 1;
    }
    return text.npos;
}
void replace(std::string& text, std::string_view from, std::string_view to) {
    std::string replaced;
    std::size_t done = 0;
    for (std::size_t at; (at = text.find(from, done)) != text.npos; done = at + from.size())
        replaced.append(text, done, at - done).append(to);
    if (done > 0) text = replaced.append(text, done);
}
std::vector<std::string> read_lines(const fs::path& file, Faults& faults) {
    std::vector<std::string> lines;
    std::string all = files::read(file);
    if (all.empty()) faults.add("nothing to read");
    const char end = all.find('\n') == all.npos ? '\r' : '\n';
    if (const auto at = other_letters(all); at != all.npos)
        faults.add("letters that are not UTF-8, first in line " +
                   std::to_string(1 + std::count(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(at), end)));
    replace(all, "\u00a0", " ");
    for (std::size_t from = all.starts_with("\ufeff") ? 3 : 0, to; from < all.size(); from = to + 1) {
        to = std::min(all.find(end, from), all.size());
        std::string& line = lines.emplace_back(all, from, to - from);
        if (line.ends_with('\r')) line.pop_back();
    }
    return lines;
}
fs::path first_with(int text, const std::vector<fs::path>& files) {
    const std::string begins = '\n' + std::to_string(text) + '\t';
    const auto there = [&](const fs::path& file) { return ('\n' + files::read(file)).find(begins) != begins.npos; };
    const auto at = std::ranges::find_if(files, there);
    return at == files.end() ? fs::path("another") : *at;
}
// Whether a cell holds a number with a decimal comma, such as 0,25.
bool has_decimal_comma(const std::string& cell) {
    const auto comma = cell.find(',');
    return comma != cell.npos && std::isfinite(files::number(cell.substr(0, comma), NAN)) &&
           std::isfinite(files::number(cell.substr(comma + 1), NAN));
}
}

std::vector<std::string> files::lines(const fs::path& file) {
    Faults faults(file);
    return read_lines(file, faults);
}
std::vector<std::vector<std::string>> files::table(const fs::path& file) {
    std::vector<std::vector<std::string>> rows;
    Faults faults(file);
    bool head = true;
    for (const std::string& line : read_lines(file, faults)) {
        if (std::exchange(head, false)) continue;
        std::vector<std::string> row;
        for (std::size_t from = 0, to; from <= line.size(); from = to + 1) {
            to = std::min(line.find('\t', from), line.size());
            std::string& cell = row.emplace_back(without_blanks(std::string_view(line).substr(from, to - from)));
            if (cell.size() > 1 && cell.starts_with('"') && cell.ends_with('"')) {  // quotes come from a spreadsheet
                cell = cell.substr(1, cell.size() - 2);
                replace(cell, "\"\"", "\"");
            }
            if (has_decimal_comma(cell)) faults.add("a comma instead of a point in " + cell + " of " + row[0]);
        }
        if (row[0].empty() || row[0][0] == '#') continue;
        if (row.size() == 1 && row[0].find_first_of(",; ") != line.npos) faults.add("no tabs in " + line.substr(0, 40));
        rows.push_back(std::move(row));
    }
    return rows;
}
static std::vector<std::vector<std::string>> rows_of(const std::string& name, std::size_t least = 1) {
    const fs::path file = files::find(name);
    auto rows = file.empty() ? std::vector<std::vector<std::string>>{} : files::table(file);
    for (auto& row : rows) row.resize(std::max(row.size(), least));
    return rows;
}
std::vector<std::vector<std::string>> files::people() { return rows_of("people.tsv", PeopleColumn::portrait + 1); }
std::vector<std::vector<std::string>> files::sounds() { return rows_of("sounds/catalogue.tsv"); }
std::vector<std::vector<std::string>> files::types() {
    auto rows = rows_of("types.tsv", TypeColumn::sprite + 1);
    std::set<std::string> known;
    for (const auto& row : rows) known.insert(row[0]);
    for (const auto& one : people())
        if (const std::string& type = one[PeopleColumn::type]; type != "-" && known.insert(type).second)
            rows.push_back({type, "", one[PeopleColumn::sprite], "0"});
    return rows;
}
std::vector<std::vector<std::string>> files::sprites() {
    auto rows = rows_of("sprites/catalogue.tsv");
    std::set<std::string> known;
    const auto starred = [](const auto& row) { return row[0].ends_with('*'); };
    std::vector<std::vector<std::string>> patterns;
    std::ranges::copy_if(rows, std::back_inserter(patterns), starred);
    std::erase_if(rows, starred);
    for (const auto& row : rows) known.insert(row[0]);
    for (const auto& one : people())
        for (const std::string& name : {one[PeopleColumn::sprite], one[PeopleColumn::portrait]})
            for (const auto& pattern : patterns)
                if (name.starts_with(pattern[0].substr(0, pattern[0].size() - 1)) && known.insert(name).second)
                    rows.emplace_back(pattern)[0] = name;
    return rows;
}
std::map<int, std::string> files::texts(const std::string& language) {
    std::map<int, std::string> texts;
    std::vector<fs::path> files;
    for (const fs::path& file : inside(content() / "texts" / language))
        if (file.extension() == ".txt")
            files.push_back(file);
        else if (!file.filename().string().starts_with('.'))
            complain_once(file.string() + " is not read: texts end in .txt");
    std::istringstream names(read(content() / "texts/game.txt"));
    const std::set<std::string> own{std::istream_iterator<std::string>(names), {}};
    std::ranges::sort(files, {}, [&](const fs::path& file) { return std::pair(!own.contains(file.stem()), file); });
    if (files.empty()) complain("no texts in texts/" + language);
    for (const auto& file : files) {
        Faults faults(file);
        for (std::string& line : read_lines(file, faults)) {
            if (line.empty() || line[0] == '#') continue;
            const auto tab = line.find('\t');
            const double id = tab == line.npos ? -1 : number(line.substr(0, tab), -1);
            if (!(id >= 0 && id < 1e9)) {
                faults.add("a line that does not begin with a number and a tab: " + line.substr(0, 40));
                continue;
            }
            if (line.find("\"\"") != line.npos) faults.add("quotes doubled by a spreadsheet in " + line.substr(0, tab));
            line.erase(0, tab + 1);
            replace(line, "\\n", "\n");
            const auto [at, fresh] = texts.try_emplace(static_cast<int>(id));
            if (!fresh)
                faults.add("a number for the second time: " + std::to_string(at->first) + ", first in " +
                           first_with(at->first, files).filename().string());
            at->second = std::move(line);
        }
    }
    return texts;
}
