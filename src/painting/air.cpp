#include "painting/air.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <iterator>
#include <map>
#include <optional>
#include <sstream>
#include <string>
#include <string_view>

#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "runtime/world.h"

namespace {
constexpr double gust_speed = 1.5;  // px per frame

// From 0 up to 1, always the same for the same numbers. Painting must not use the game's `rng`.
double chance_of(std::initializer_list<std::int64_t> numbers) {
    std::uint64_t h = 0;
    for (const std::int64_t one : numbers) {
        h = (h ^ static_cast<std::uint64_t>(one)) * 0xd6e8feb86659fd93u;
        h ^= h >> 32;
    }
    return static_cast<double>(h & 0xffffff) / (1 << 24);
}

// A row of content/tiles/air.tsv. content/tiles/README.md says what the columns mean.
struct Drift {
    Sprite picture;
    double apart = 16;
    int lives = 1, rests = 0;
    double right = 0, down = 0, sways = 0;
    int on = 0;  // a bit for each Surface
    bool in_gusts = false;
    double depth = 0;
    bool in_sun = false;
};
std::vector<std::string> words_in(const std::string& text) {
    std::istringstream in(text);
    return {std::istream_iterator<std::string>(in), {}};
}
int surfaces_in(const std::string& text) {
    constexpr std::string_view names[] = {"floor", "second", "third", "beyond", "wall_top", "face"};
    int all = 0;
    for (const std::string& word : words_in(text)) {
        const auto* const at = std::ranges::find(names, word);
        if (at == std::end(names))
            complain_once("tiles/air.tsv: there is no surface " + word);
        else
            all |= 1 << (at - names);
    }
    return all ? all : ~0;
}
const std::map<std::string, Drift>& drifts() {
    enum { name, picture, apart, lives, rests, right, down, sways, on, gusts, depth, sun, count };
    static const auto all = [] {
        std::map<std::string, Drift> rows;
        for (auto& row : files::table(files::content() / "tiles/air.tsv")) {
            row.resize(count);
            const auto real = [&](int column) { return files::number(row[column]); };
            const auto whole = [&](int column, int least) { return std::max(least, static_cast<int>(real(column))); };
            rows[row[name]] = {.picture = Sprite::find(row[picture]),
                               .apart = double(whole(apart, 8)),
                               .lives = whole(lives, 1),
                               .rests = whole(rests, 0),
                               .right = real(right),
                               .down = real(down),
                               .sways = real(sways),
                               .on = surfaces_in(row[on]),
                               .in_gusts = row[gusts] == "1",
                               .depth = real(depth),
                               .in_sun = row[sun] == "1"};
        }
        return rows;
    }();
    return all;
}

// The room is cut into squares, `apart` px wide. Each has one speck, which drifts for `lives` frames, is away for
// `rests` frames, and comes back at another place of the square. None: it is away, or may not be at that place.
std::optional<Speck> speck_of(int column, int row, const Drift& it, const Map& room, const Gusts& wind) {
    const SpriteInfo& look = info(it.picture);
    const std::int64_t kind = it.picture.hash;  // not its index, which changes with each new sprite
    const int round = it.lives + it.rests;
    const auto now = wind.frame + static_cast<std::uint64_t>(round * chance_of({column, row, kind}));
    const int age = static_cast<int>(now % round), life = static_cast<int>(now / round);
    if (age >= it.lives) return {};
    const auto chance = [&](int which) { return chance_of({column, row, kind, life, which}); };
    const double x = (column + chance(0)) * it.apart, y = (row + chance(1)) * it.apart;

    // All that it covers in its life must lie on the right ground, which may end `uneven` px beside its cells.
    constexpr double uneven = 8;
    const double wide = it.right * it.lives + look.width + 2 * uneven, left = x - look.width / 2.0 - uneven;
    const double high = it.down * it.lives + look.height + 2 * uneven, top = y - look.height / 2.0 - uneven;
    for (const double across : {0.0, 0.5, 1.0})
        for (const double down : {0.0, 1.0}) {
            const Surface ground = room.surface_at(left + across * wide, top + down * high);
            if (!(it.on >> static_cast<int>(ground) & 1)) return {};
        }
    if (it.in_gusts && Gusts{1, wind.frame - age}.at(x, y) < 0.3 + 0.3 * chance(2)) return {};

    constexpr double flies = 20;  // px above the ground, so that it is in front of whoever stands right behind it
    const double aside = it.sways * maths::sin(age * 0.04 + 2 * pi * chance(3));
    return Speck{.picture = it.picture,
                 .frame = age * look.speed,
                 .x = std::floor(x + it.right * age + aside),
                 .y = std::floor(y + it.down * age),
                 .depth = it.depth != 0 ? it.depth : -(y + flies),
                 .alpha = std::min(1.0, 4.0 * std::min(age, it.lives - age) / it.lives),
                 .in_sun = it.in_sun};
}
}

double Gusts::at(double x, double y) const {
    constexpr double apart = 480, slant = 0.4;   // px from one gust to the next; a gust is further left in the south
    constexpr double rises = 0.15, falls = 0.4;  // parts of the time from one gust to the next
    const double gusts = (gust_speed * static_cast<double>(frame) - x - y * slant) / apart, number = std::floor(gusts),
                 since = gusts - number;
    const double hard = 0.4 + 0.6 * chance_of({static_cast<std::int64_t>(number)});
    const double gust = hard * std::min(since / rises, 1 - (since - rises) / falls);
    const double breeze = 0.12 + 0.12 * maths::sin(gusts * 12 * pi);
    const double flutter = 1 + 0.3 * maths::sin(static_cast<double>(frame) * 0.11 + x);
    return strength * std::max(breeze, gust) * flutter;
}

int pushed(const SpriteInfo& look, int row, double wind) {
    const double loose =
        look.sways > 0 ? 1 - row / std::max(1.0, look.y) : row / double(look.height);  // 0 where it is fixed, to 1
    return loose <= 0 ? 0 : static_cast<int>(std::fabs(look.sways) * wind * loose * std::sqrt(loose) + 0.5);
}

std::vector<Speck> specks(const Map& room, const View& view, const Gusts& wind) {
    std::vector<Speck> all;
    for (const std::string& name : words_in(room.property("air"))) {
        const auto found = drifts().find(name);
        if (found == drifts().end() || !found->second.picture) {
            complain_once("tiles/air.tsv has no picture for " + name);
            continue;
        }
        const Drift& it = found->second;
        const SpriteInfo& look = info(it.picture);
        // px by which a speck may be seen outside its square
        const double far_x = std::fabs(it.right) * it.lives + it.sways + look.width,
                     far_y = std::fabs(it.down) * it.lives + look.height;
        const auto square = [&](double place) { return static_cast<int>(std::floor(place / it.apart)); };
        for (int row = square(view.y - far_y); row <= square(view.y + view.height + far_y); ++row)
            for (int column = square(view.x - far_x); column <= square(view.x + view.width + far_x); ++column)
                if (const auto one = speck_of(column, row, it, room, wind)) all.push_back(*one);
    }
    return all;
}
