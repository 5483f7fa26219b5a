#include "painting/light_map.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "painting/frame.h"
#include "painting/pictures.h"
#include "painting/room_light.h"
#include "runtime/instance.h"
#include "runtime/room.h"
#include "runtime/screen.h"

namespace {
constexpr int zoom = Screen::zoom;

// Darkens the floor; `strength`: from 0 to 1.
void shade(std::int16_t* to, const std::uint8_t* by, double strength) {
    for (int i = 0; i < Screen::columns; ++i) {
        if (by[i] == ShadeMap::unchanged) continue;
        const int share = static_cast<int>(128 + (by[i] - ShadeMap::unchanged) * strength);
        for (int part = 0; part < 3; ++part)
            to[i * 4 + part] = static_cast<std::int16_t>(to[i * 4 + part] * share >> 7);
    }
}
// These functions use 16-bit numbers, loops of fixed length and no aliases, so that compilers vectorise them.
void weaken(std::int16_t* __restrict to, const std::int16_t* __restrict from, int share) {
    for (int i = 0; i < Screen::columns * 4; ++i)
        to[i] = static_cast<std::int16_t>(128 + (static_cast<std::int16_t>((from[i] - 128) * share) >> 7));
}
void multiply(std::uint8_t* __restrict to, const std::int16_t* __restrict by) {
    for (int i = 0; i < Screen::width * 4; ++i) {
        const auto lit = static_cast<std::int16_t>(static_cast<std::uint16_t>(to[i] * by[i]) >> 7);
        to[i] = static_cast<std::uint8_t>(lit < 255 ? lit : 255);
    }
}
// Fire and flashes light only some parts of a row, each this many px of the screen wide.
constexpr int part_width = 64;
// The strongest part of each colour, in place of all its parts. Whole pixels are shifted so that bytes are compared.
void find_strongest(std::uint32_t* __restrict to, const std::uint32_t* __restrict colours) {
    std::uint32_t green[part_width], red[part_width];
    for (int i = 0; i < part_width; ++i) {
        green[i] = colours[i] >> 8;
        red[i] = colours[i] >> 16;
    }
    const auto bytes = [](const std::uint32_t* from) { return reinterpret_cast<const std::uint8_t*>(from); };
    const std::uint8_t *a = bytes(colours), *b = bytes(green), *c = bytes(red);
    auto* most = reinterpret_cast<std::uint8_t*>(to);
    for (int i = 0; i < part_width * 4; ++i) {
        const std::uint8_t more = a[i] > b[i] ? a[i] : b[i];
        most[i] = more > c[i] ? more : c[i];
    }
    for (int i = 0; i < part_width; ++i) {
        const std::uint32_t one = to[i] & 255;
        to[i] = 0xff000000 | one << 16 | one << 8 | one;
    }
}
// By the light of fire and flashes, see GlowMap. It brightens what the ground has of its colours, and adds a little of
// them where the ground has none, so that fire looks warm on a blue floor, and a blue fish beside it stays blue.
// Colours that the light lacks get weaker. What is black or white stays so.
void brighten(std::uint8_t* __restrict to, const std::uint8_t* __restrict light, const std::uint8_t* __restrict lacks,
              const std::uint8_t* __restrict strongest) {
    for (int i = 0; i < part_width * 4; ++i) {
        const auto own = static_cast<std::int16_t>(static_cast<std::uint16_t>(to[i] * (255 - to[i])) >> 8);
        const auto missing = static_cast<std::int16_t>(strongest[i] - to[i]);
        const auto has = static_cast<std::int16_t>(light[i] - lacks[i]);
        const auto by = static_cast<std::int16_t>(has - lacks[i]);
        const auto more = static_cast<std::int16_t>(static_cast<std::int16_t>(own * by) >> 7);
        const auto added = static_cast<std::int16_t>(static_cast<std::int16_t>(missing * has) >> 10);
        to[i] = static_cast<std::uint8_t>(to[i] + more + added);
    }
}
constexpr int brightest = 150;  // the strongest part of a light in which things look bright, but not pale
// The same for the light of the room. In full light of fire, its strongest part becomes `brightest`.
void brighten_light(std::int16_t* __restrict to, const std::int16_t* __restrict by) {
    static const auto shares = [] {  // by how many 128ths of itself a light gets brighter, by its strongest part
        std::array<int, brightest> all;
        for (int i = 0; i < brightest; ++i) all[i] = (brightest - i) * 128 / std::max(i, 1);
        return all;
    }();
    for (int i = 0; i < Screen::columns * 4; i += 4) {
        const int most = std::max(std::max(to[i], to[i + 1]), to[i + 2]);
        if (most >= brightest || by[i + 3] == 0) continue;
        for (int part = i; part < i + 3; ++part)
            to[part] = static_cast<std::int16_t>(to[part] + (to[part] * shares[most] * by[i + 3] >> 14));
    }
}
}

void LightMap::make(const Light& light, const Map& room, const std::vector<const Instance*>& there, double x,
                    double y) {
    left_ = static_cast<int>(std::floor(x));
    top_ = static_cast<int>(std::floor(y));
    Ink plain{{0, 0, 0, 128}};
    for (int i = 0; i < 3; ++i) plain.part[i] = static_cast<std::int16_t>(light.colour >> 8 * (2 - i) & 255);
    std::fill_n(at_[0], rows * columns, plain);
    glow_.begin(left_, top_);
    std::vector<ShadeMap::Source> sources;
    for (const Instance* it : there) {
        it->shine(glow_);
        const SpriteInfo& look = info(it->sprite);
        if (light.lamps <= 0 || look.reach <= 0) continue;
        if (look.reach > light.least && look.light != SpriteInfo::own_colours) shine(*it, light, room);
        const double reach = fall_in(*it, light.lamps, room) ? Doorlight::reach : look.reach;
        if (reach > light.least) sources.push_back({{it->x, it->y}, reach});
    }
    shade_.make(light, room, there, std::move(sources), left_, top_);
    if (light.rim > 0) darken_rim(light.rim);
    glow_.finish();
    for (int row = 0; row < rows; ++row)
        if (const std::int16_t* more = glow_.row(row)) brighten_light(at_[row]->part, more);
}

void LightMap::darken_rim(double most) {
    // Squared distances from the middle of the view: from `bright` to `dark` the view gets darker and darker. The
    // distance 1 is 160 px to the side, or 96 px up or down.
    constexpr double bright = 0.5, dark = 1.6;
    constexpr int middle = columns / 2, half = rows / 2;
    static const auto shares = [] {  // of the darkness at the edge, from the middle of the view to one of its corners
        std::array<std::array<double, middle + 1>, half + 1> all;
        for (int row = 0; row <= half; ++row)
            for (int i = 0; i <= middle; ++i) {
                const double down = row / 96.0, across = i / 160.0;
                all[row][i] = std::clamp((across * across + down * down - bright) / (dark - bright), 0.0, 1.0);
            }
        return all;
    }();
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i < columns; ++i) {
            const double share = shares[std::abs(row - half)][std::abs(i - middle)];
            if (share > 0)
                for (int part = 0; part < 3; ++part)
                    at_[row][i].part[part] = static_cast<std::int16_t>(at_[row][i].part[part] * (1 - most * share));
        }
}

// Lights the floor around the foot of a lamp: a bright pool that gets weaker and weaker towards the edge of its reach.
void LightMap::shine(const Instance& lamp, const Light& light, const Map& room) {
    constexpr int tones = 64;
    constexpr double flat = 0.7;  // height by width of the glow: a circle on the floor, seen at an angle
    const SpriteInfo& look = info(lamp.sprite);
    const double x = std::floor(lamp.x) - left_, y = std::floor(lamp.y) - top_,
                 across = look.reach * std::fabs(lamp.xscale), down = across * flat;
    // By how much of itself each part of the room's light gets brighter. A red lamp hardly brightens a blue floor, so
    // there all parts rise by at least `lift`. Lamps that have enough green are bright anyway and keep their colour.
    const auto rise = [&](int part) {
        return std::max(0.0, double(look.light >> part & 255) / std::max(1u, light.colour >> part & 255) - 1);
    };
    const double lift = std::max(0.0, 0.4 * std::max(rise(0), rise(16)) - rise(8));
    Ink on_walls[tones], on_floor[tones];  // the light by the squared distance from the lamp
    for (int tone = 0; tone < tones; ++tone) {
        const double near = 1 - tone / double(tones), left = light.lamps * lamp.alpha * near * std::sqrt(near);
        on_walls[tone].part[3] = on_floor[tone].part[3] = 128;
        for (int i = 0; i < 3; ++i) {
            const int from = light.colour >> 8 * (2 - i) & 255,
                      more = std::max(0, int(look.light >> 8 * (2 - i) & 255) - from);
            on_walls[tone].part[i] = static_cast<std::int16_t>(from + more * left);
            on_floor[tone].part[i] = static_cast<std::int16_t>(from + std::max<double>(more, lift * from) * left);
        }
    }
    for (int row = std::max(0, int(y - down)); row < std::min<double>(rows, y + down); ++row) {
        const double up = (row + 0.5 - y) / down, half = up * up < 1 ? across * std::sqrt(1 - up * up) : 0;
        const int first = static_cast<int>(std::clamp<double>(x - half, 0, columns)),
                  end = static_cast<int>(std::clamp<double>(x + half, 0, columns));
        const Ink* glow = on_floor;
        for (int i = first; i < end; ++i) {
            if (i == first || (i + left_) % room.tile == 0)
                glow = room.surface_at(i + left_, row + top_) <= Surface::third ? on_floor : on_walls;
            const double aside = (i + 0.5 - x) / across;
            const Ink& ink = glow[std::min(tones - 1, static_cast<int>((up * up + aside * aside) * tones))];
            for (int part = 0; part < 4; ++part)
                at_[row][i].part[part] = std::max(at_[row][i].part[part], ink.part[part]);
        }
    }
}

// The direction into the room from a doorway in a wall; {}: `it` is something else.
static Vec way_in(const Instance& it, const Map& room) {
    constexpr Vec ways[] = {{}, {0, 1}, {-1, 0}, {0, -1}, {1, 0}};
    constexpr int deepest = 48;  // px from the doorway to the wall behind it
    const Vec into = ways[std::clamp(static_cast<int>(it.setting("leads")), 0, 4)];
    for (int behind = 0; into != Vec{} && behind <= deepest; behind += room.tile)
        if (room.surface_at(it.x - into.x * behind, it.y - into.y * behind) >= Surface::wall_top) return into;
    return {};
}
Doorlight doorlight(const Instance& door, const Map& room) {
    constexpr std::uint32_t seen = 0x86;  // on average; a light that is less bright makes no difference
    const Vec into = painting_hooks.light_behind ? way_in(door, room) : Vec{};
    if (into == Vec{}) return {};
    const std::uint32_t colour = painting_hooks.light_behind(door);
    const bool brighter = (colour & 255) + (colour >> 8 & 255) + (colour >> 16 & 255) >= 3 * seen;
    return brighter ? Doorlight{into, colour} : Doorlight{};
}
// Through a doorway, the light of a brighter room crosses the floor at a slant, up to the next wall. It is half as
// strong at its end. False: none does.
bool LightMap::fall_in(const Instance& door, double strength, const Map& room) {
    constexpr double slant = 0.45, end = 0.7 * Doorlight::reach, most = 0.7;
    const auto [into, colour] = doorlight(door, room);
    if (into == Vec{}) return false;
    const double half = (into.x != 0 ? door.zone_height : door.zone_width) / 2;  // px from its middle to each side
    for (double aside = 0.5 - half; aside < half; ++aside)
        for (double along = 0; along < Doorlight::reach; ++along) {
            const double across = aside + along * slant;
            const double x = door.x + (into.x != 0 ? into.x * along : across),
                         y = door.y + (into.y != 0 ? into.y * along : across);
            if (room.surface_at(x, y) > Surface::third) break;
            const int column = static_cast<int>(std::floor(x)) - left_, row = static_cast<int>(std::floor(y)) - top_;
            if (column < 0 || row < 0 || column >= columns || row >= rows) continue;
            const double share = strength * most * (along < end ? 1 : 0.5);
            for (int part = 0; part < 3; ++part) {
                const double more = std::max(0.0, (colour >> 8 * (2 - part) & 255) / 128.0 - 1);
                std::int16_t& lit = at_[row][column].part[part];
                lit = static_cast<std::int16_t>(lit * (1 + more * share));
            }
        }
    return true;
}

void LightMap::lie_on(std::uint32_t* picture, double x, double y, double strength, double shades) const {
    const int aside = static_cast<int>((x - left_) * zoom + 0.5), lower = static_cast<int>((y - top_) * zoom + 0.5);
    Ink row[columns], line[columns * zoom];
    for (int i = 0; i < Screen::height; ++i, picture += Screen::width) {
        const int from = (i + lower) / zoom;
        if (i == 0 || (i + lower) % zoom == 0) {
            weaken(row->part, at_[from]->part, static_cast<int>(strength * 128));
            if (shades > 0) shade(row->part, shade_.row(from), shades);
            for (int column = 0; column < columns; ++column) std::fill_n(line + column * zoom, zoom, row[column]);
        }
        multiply(reinterpret_cast<std::uint8_t*>(picture), line[aside].part);
    }
}
void LightMap::glow_on(std::uint32_t* picture, double x, double y, double strength) const {
    const int aside = static_cast<int>((x - left_) * zoom + 0.5), lower = static_cast<int>((y - top_) * zoom + 0.5);
    const int share = static_cast<int>(strength * 128);
    std::uint32_t light[columns * zoom], lacks[columns * zoom], strongest[part_width];  // a byte for each part
    std::uint32_t unlit[Screen::width];  // the line above, as it was before this light
    bool lit[Screen::width / part_width];
    const auto bytes = [](std::uint32_t* from) { return reinterpret_cast<std::uint8_t*>(from); };
    const std::int16_t* last = nullptr;
    for (int i = 0; i < Screen::height; ++i, picture += Screen::width) {
        const std::int16_t* glow = glow_.row((i + lower) / zoom);
        if (!glow) continue;
        const bool other_light = std::exchange(last, glow) != glow;
        if (other_light) {
            std::ranges::fill(lit, false);
            for (int column = 0; column < columns; ++column, glow += 4) {
                const auto part = [&](int which) { return static_cast<std::uint32_t>(glow[which] * share >> 7); };
                std::fill_n(light + column * zoom, zoom, part(3) * 0x01010101);
                std::fill_n(lacks + column * zoom, zoom, part(0) | part(1) << 8 | part(2) << 16);
                // The view may begin within a px, so a part can begin with the end of the one before it.
                if (part(3) > 0)
                    for (const int near : {column - 1, column})
                        lit[std::clamp(near * zoom / part_width, 0, Screen::width / part_width - 1)] = true;
            }
        }
        for (int from = 0; from < Screen::width; from += part_width) {
            if (!lit[from / part_width]) continue;
            std::uint32_t* const part = picture + from;
            // A px of the game is several lines high, so most parts look like those above them, which are lit already.
            if (!other_light && std::equal(part, part + part_width, unlit + from)) {
                std::copy_n(part - Screen::width, part_width, part);
                continue;
            }
            std::copy_n(part, part_width, unlit + from);
            find_strongest(strongest, part);
            brighten(bytes(part), bytes(light + aside + from), bytes(lacks + aside + from), bytes(strongest));
        }
    }
}

// One part of a colour in this light, of which it gets `share` 128ths.
static std::uint8_t lit(int part, int light, int share, int opacity) {
    return static_cast<std::uint8_t>(std::min(part * (128 + (light - 128) * share / 128) / 128, opacity));
}
void LightMap::lie_on_tiles(std::uint32_t* from, int width, double strength) const {
    const int share = static_cast<int>(strength * 128);
    for (int row = 0; row < rows; ++row, from += width)
        for (int i = 0; i < columns; ++i) {
            auto* to = reinterpret_cast<std::uint8_t*>(from + i);
            for (int part = 0; part < 3; ++part) to[part] = lit(to[part], at_[row][i].part[part], share, to[3]);
        }
}
void LightMap::lie_on_thing(std::uint32_t* from, int width, int height, Vec corner, Vec scale, double strength) const {
    const int share = static_cast<int>(strength * 128);
    const auto place = [](double begins, double size, int pixel, int edge, int most) {
        return static_cast<int>(std::clamp(std::floor(begins + (pixel + 0.5) * size) - edge, 0.0, most - 1.0));
    };
    for (int y = 0; y < height; ++y) {
        const Ink* const row = at_[place(corner.y, scale.y, y, top_, rows)];
        for (int x = 0; x < width; ++x, ++from) {
            auto* to = reinterpret_cast<std::uint8_t*>(from);
            if (to[3] == 0 || to[3] == alight) continue;
            const std::int16_t* at = row[place(corner.x, scale.x, x, left_, columns)].part;
            const int blue = std::min<int>(at[0], at[2] * 4 / 3);  // at night, white things look white, not blue
            int light[] = {blue, at[1], at[2]};
            if (const int most = std::ranges::max(light); most > brightest)
                for (int& part : light) part = part * brightest / most;
            for (int part = 0; part < 3; ++part) to[part] = lit(to[part], light[part], share, to[3]);
        }
    }
}
void LightMap::dye(std::span<std::uint32_t> picture, Vec foot, double strength) const {
    constexpr int least = 96;  // of 128: no colour gets weaker than this
    const int column = std::clamp(static_cast<int>(std::floor(foot.x)) - left_, 0, columns - 1),
              row = std::clamp(static_cast<int>(std::floor(foot.y)) - top_, 0, rows - 1);
    const std::int16_t* at = at_[row][column].part;
    const int most = std::max({at[0], at[1], at[2], std::int16_t{1}});
    int left[3];
    for (int part = 0; part < 3; ++part)
        left[part] = static_cast<int>(128 - (128 - std::max(at[part] * 128 / most, least)) * strength);
    for (std::uint32_t& pixel : picture) {
        auto* to = reinterpret_cast<std::uint8_t*>(&pixel);
        for (int part = 0; part < 3; ++part) to[part] = static_cast<std::uint8_t>(to[part] * left[part] / 128);
    }
}
