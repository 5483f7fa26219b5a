// The last two rows: ten tiles of the third ground, ten from beyond, twelve of the second ground or the floor, each
// once more as it is for a moment. The animations in content/tiles/*.tsx name the same tiles: change both.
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

void draw_life(Picture& set, const Place& place) {
    constexpr int cells[][2] = {{1, 1}, {6, 6}, {11, 2}, {4, 4},  {14, 5}, {8, 0},
                                {2, 7}, {9, 4}, {13, 7}, {15, 1}, {5, 2},  {11, 6}};
    int at = 68 * 16;
    const auto moments = [&](int row, int count, const Moment& moment) {
        for (int i = 0; i < count; ++i, ++at) {
            const int x = cells[i][0] * size, y = (row + cells[i][1]) * size;
            Picture tile = cut(set, x, y), then = tile;
            if (moment) moment(tile, then);
            set.paste(tile, x, y);
            set.paste(then, at % 16 * size, at / 16 * size);
        }
    };
    moments(24, 10, place.third_moves);
    moments(32, 10, place.far_moves);
    if (place.floor_moves)
        moments(0, 12, place.floor_moves);
    else
        moments(16, 12, place.second_moves);
}
