#include "registry.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <tuple>

#include "runtime/maths.h"
#include "runtime/numbers.h"
#include "runtime/tables.h"

namespace {
struct Entry {
    std::string file, pattern;
    std::function<Picture(const Sprite&)> draw;
};
std::vector<Entry>& registered() {
    static std::vector<Entry> all;
    return all;
}

// Exact names first, then patterns, those with the most letters first. The order of the files never matters.
const std::vector<Entry>& entries() {
    static const std::vector<Entry> sorted = [] {
        const auto place = [](const Entry& entry) {
            const long stars = std::count(entry.pattern.begin(), entry.pattern.end(), '*');
            return std::tuple(stars > 0, stars - long(entry.pattern.size()), entry.pattern + entry.file);
        };
        std::vector<Entry> all = registered();
        std::stable_sort(all.begin(), all.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
        return all;
    }();
    return sorted;
}
}

Family::Row::Row(const char* p, Picture (*d)(const Sprite&)) : pattern(p), draw(d) {}
Family::Row::Row(std::string p, std::function<Picture(const Sprite&)> d) : pattern(std::move(p)), draw(std::move(d)) {}
Family::Row::Row(const Row&) = default;
Family::Row::~Row() = default;

Family::Family(std::initializer_list<Row> rows, const char* file) : Family(std::vector(rows), file) {}
Family::Family(const std::vector<Row>& rows, const char* file) {
    const std::string name = std::filesystem::path(file).stem();
    for (const Row& row : rows) registered().push_back({name, row.pattern, row.draw});
}

bool fits(std::string_view name, std::string_view pattern) {
    const std::size_t star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    if (!name.starts_with(pattern.substr(0, star))) return false;
    for (std::size_t i = star; i <= name.size(); ++i)
        if (fits(name.substr(i), pattern.substr(star + 1))) return true;
    return false;
}

std::vector<std::string> patterns() {
    std::vector<std::string> all;
    for (const Entry& entry : entries()) all.push_back(entry.pattern);
    return all;
}

Drawn draw(const Sprite& sprite) {
    for (const Entry& entry : entries())
        if (fits(sprite.name, entry.pattern))
            if (Picture picture = entry.draw(sprite); picture.width) return {std::move(picture), entry.file};
    return {unclaimed(sprite), "unclaimed"};
}

Sprite catalogued(const std::vector<std::string>& row) {
    using Column = files::SpriteColumn;
    const auto whole = [&](std::size_t column) {
        return column < row.size() ? static_cast<int>(files::number(row[column])) : 0;
    };
    return {.name = row[Column::name],
            .frames = whole(Column::frames),
            .width = whole(Column::width),
            .height = whole(Column::height),
            .x = whole(Column::x),
            .y = whole(Column::y),
            .gait = gait::named(Column::gait < row.size() ? row[Column::gait] : "")};
}

Sprite catalogued(std::string_view name, int frame) {
    static const auto all = [] {
        std::map<std::string, Sprite, std::less<>> sprites;
        for (const auto& row : files::sprites()) sprites.emplace(row[0], catalogued(row));
        return sprites;
    }();
    const auto found = all.find(name);
    if (found == all.end()) throw std::runtime_error("not in the catalogue of sprites: " + std::string(name));
    Sprite sprite = found->second;
    sprite.frame = frame;
    return sprite;
}

void seat(Picture& onto, std::string_view sprite, int x, int y) {
    const Sprite one = catalogued(sprite);
    onto.paste(draw(one).picture, x - one.x, y - one.y);
}

double Sprite::wave(double ahead) const { return maths::sin(2 * pi * phase() + ahead); }

bool Sprite::says(std::string_view word) const {
    const std::string all = "_" + name + "_";
    return all.find("_" + std::string(word) + "_") != std::string::npos;
}

Tier Sprite::tier() const { return says("zx") ? zx : says("ex") ? ex : base; }

int Sprite::number() const {
    const auto digit = [&](std::size_t i) { return std::isdigit(static_cast<unsigned char>(name[i])) != 0; };
    std::size_t end = name.size();
    while (end > 0 && !digit(end - 1)) --end;
    std::size_t start = end;
    while (start > 0 && digit(start - 1) && end - start < 8) --start;
    return start < end ? std::stoi(name.substr(start, end - start)) : 0;
}

Sprite Sprite::picture(int which) const {
    Sprite one = *this;
    one.frame = which;
    if (gait != Gait::siblings && gait != Gait::bursts) return one;
    one.frame = which % frames;
    if (gait == Gait::siblings) one.sibling = which / frames;
    if (gait == Gait::bursts) one.fire = gait::Fire(which / frames);
    return one;
}

Drawing Sprite::drawing(double high, double wide) const {
    double scale = high > 0 ? (y > 2 ? y - 1 : height - 2) / high : 1;
    if (wide > 0) scale = std::min(scale, (width - 2) / wide);
    return Drawing(width, height, {double(x), double(y)}, scale);
}

Dice::Dice(std::string_view words) : state(0xcbf29ce484222325u) {
    for (char c : words) state = (state ^ std::uint8_t(c)) * 0x100000001b3u;
}
int Dice::pick(int sides) {
    state += 0x9e3779b97f4a7c15u;
    std::uint64_t z = state;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9u;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebu;
    return int((z ^ (z >> 31)) % std::uint64_t(sides));
}
double Dice::between(double low, double high) { return low + (high - low) * pick(1 << 20) / double((1 << 20) - 1); }
