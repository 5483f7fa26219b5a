// Draws the animated tiles. content/tiles/*.tsx says which tiles are animated, and which spare tiles of the set hold
// their further frames.
#include "places_kit.h"

namespace {
constexpr int size = 16;

Picture cut(const Picture& set, int x, int y) {
    Picture tile(size, size);
    tile.paste(set, -x, -y);
    return tile;
}
}

Moment glint(Colour c) {
    return [=](Picture&, Picture& then) {
        then.rect(2, 7, 11, 1, c);
        then.rect(6, 9, 7, 1, c);
    };
}

Moment blades(Colour c) {
    return [=](Picture& tile, Picture& then) {
        for (const int blade : {3, 6, 9}) {
            tile.line(blade, 11, blade, 6 + blade % 2, c);
            then.line(blade, 11, blade + 2, 6 + blade % 2, c);
        }
    };
}

Moment star(Colour c) {
    return [=](Picture&, Picture& then) {
        then.rect(7, 8, 3, 1, lighter(c, -3));
        then.rect(8, 7, 1, 3, lighter(c, -3));
        then.dot(8, 8, c);
    };
}

Moment motes(Colour c) {
    return [=](Picture&, Picture& then) {
        then.dot(4, 10, c);
        then.dot(11, 5, lighter(c, -1));
    };
}

Moment wisp(Colour c) {
    return [=](Picture&, Picture& then) {
        then.rect(5, 6, 7, 1, c);
        then.rect(1, 7, 14, 1, c);
    };
}

Moment lit(Colour from, Colour to) {
    return [=](Picture&, Picture& then) {
        for (Colour& c : then.pixels)
            if (c == from) c = to;
    };
}

Moment arrow(Colour c) {
    return [=](Picture&, Picture& then) {
        for (int i = 0; i < 9; ++i) then.rect(3 + (i < 5 ? i : 8 - i), 3 + i, 3, 1, c);
    };
}

Moment sway() {
    return [](Picture& tile, Picture& then) {
        then = Picture(size, size);
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) then.dot(x + (y < size / 2), y, tile.at(x, y));
    };
}

void draw_life(Picture& set, const Place& place, const Moving& moving) {
    const auto moment_of = [&](int tile) {
        const int row = tile / 16;  // content/tiles/README.md says what lies in which row
        return row < 16    ? place.floor_moves
               : row < 24  ? place.second_moves
               : row < 32  ? place.third_moves
               : row < 40  ? place.far_moves
               : row == 65 ? place.litter_moves
                           : Moment{};
    };
    const auto at = [](int tile) { return std::pair{tile % 16 * size, tile / 16 * size}; };
    for (const auto& [from, to] : moving) {
        const auto [x, y] = at(from);
        Picture tile = cut(set, x, y), then = tile;
        if (const Moment moment = moment_of(from)) moment(tile, then);
        set.paste(tile, x, y);
        set.paste(then, at(to).first, at(to).second);
    }
}
