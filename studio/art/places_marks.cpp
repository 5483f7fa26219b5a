// The tiles that are laid over surfaces: edges, shadows, lines, rails and stairs. content/tiles/README.md says in which
// rows of the tile set they lie.
#include <algorithm>
#include <cstdlib>

#include "places_kit.h"

namespace {
constexpr int size = 16;

void put(Picture& set, const Picture& tile, int row, int column) {
    for (int y = 0; y < tile.height; ++y)
        for (int x = 0; x < tile.width; ++x) set.dot(column * size + x, row * size + y, tile.at(x, y));
}

int depth(Side side, int x, int y) {
    return side == north ? y : side == west ? x : side == south ? size - 1 - y : size - 1 - x;
}

Colour at_edge(const Edge& edge, int open, int x, int y) {
    Side nearest = north;
    int first = size, second = size;
    for (Side side : {north, west, south, east})
        if (open & side) {
            const int d = depth(side, x, y);
            if (d < first) {
                second = first;
                first = d;
                nearest = side;
            } else {
                second = std::min(second, d);
            }
        }
    if (first == size) return clear;
    first = std::max(0, first - std::max(0, 2 - second));  // rounds the corners
    return edge(nearest, nearest == north || nearest == south ? x : y, first);
}

Colour at_corner(const Edge& edge, int open, int x, int y) {
    constexpr int corners[][2] = {{north, west}, {north, east}, {south, east}, {south, west}};
    Colour found = clear;
    int best = size;
    for (int i = 0; i < 4; ++i)
        if (open & (1 << i)) {
            const Side upright = Side(corners[i][1]), level = Side(corners[i][0]);
            const int across = depth(upright, x, y), down = depth(level, x, y), d = std::max(across, down);
            if (d < best) {
                best = d;
                found = edge(across > down ? upright : level, 0, d);
            }
        }
    return found;
}

void edges(Picture& set, int row, const Edge& edge) {
    for (int open = 1; open < 16; ++open) {
        Picture sides(size, size), corners(size, size);
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                sides.dot(x, y, at_edge(edge, open, x, y));
                corners.dot(x, y, at_corner(edge, open, x, y));
            }
        put(set, sides, row, open);
        put(set, corners, row + 1, open);
    }
}

// The see-through colour that turns `from` into something as near to `to` as possible.
Colour wash(Colour from, Colour to) {
    Colour best = clear;
    int least = 1 << 30;
    for (int c = night1; c <= teal5; ++c)
        for (const Colour over : {veil(Colour(c)), glass(Colour(c))}) {
            const Rgba a = rgba(from), b = rgba(over), want = rgba(to);
            const auto off = [&](int below, int above, int wanted) {
                const int d = (below * (255 - b.alpha) + above * b.alpha) / 255 - wanted;
                return d * d;
            };
            const int error = off(a.red, b.red, want.red) + off(a.green, b.green, want.green) +
                              off(a.blue, b.blue, want.blue) +
                              // Prefers colours that hide less, so that the joints between the stones stay visible.
                              (b.alpha > 100 ? 900 : 0);
            if (error < least) {
                least = error;
                best = over;
            }
        }
    return best;
}

void shadows(Picture& set, Colour shade) {
    const auto tile = [&](int column, auto way) {  // way(x, y): the distance from what throws the shadow
        Picture p(size, size);
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x)
                if (way(x, y) < 8) p.dot(x, y, shade);
        put(set, p, tile_rows::shades, column);
    };
    tile(0, [](int, int y) { return y; });
    tile(1, [](int x, int) { return x + 1; });
    tile(2, [](int x, int y) { return std::min(x + 1, y); });
    tile(3, [](int x, int y) { return std::max(x + 1, y); });
    tile(4, [](int, int) { return 0; });
    tile(5, [](int x, int y) { return x < 8 || (x < 12 && (x + y) % 2 == 0) ? 0 : size; });
    tile(6, [](int x, int y) { return x >= 8 || (x >= 4 && (x + y) % 2 == 0) ? 0 : size; });
}

void lines(Picture& set, const Line& bands, bool winding) {
    constexpr int wind[size] = {0, 1, 1, 2, 2, 1, 1, 0, 0, -1, -2, -2, -1, -1, 0, 0};
    for (int way = 0; way < 16; ++way) {
        Picture p(size, size);
        for (const Band& band : bands)
            for (int y = 0; y < size; ++y)
                for (int x = 0; x < size; ++x) {
                    // The distance from the middle of the tile.
                    const auto off = [](int i) { return i < 8 ? 7 - i : i - 8; };
                    const int across = off(winding ? x - wind[y] : x), down = off(winding ? y - wind[x] : y);
                    const bool node = across <= band.half && down <= band.half;
                    const auto on = [&](int along) { return !band.every || along % band.every < band.on; };
                    const bool upright =
                        across <= band.half && ((y < 8 && way & north) || (y >= 8 && way & south)) && on(y);
                    const bool level = down <= band.half && ((x < 8 && way & west) || (x >= 8 && way & east)) && on(x);
                    if (upright || level || (node && (!band.every || !way))) p.dot(x, y, band.colour);
                }
        for (const Band& band : bands)
            for (int y = size; band.side != clear && y-- > 0;)
                for (int x = size; x-- > 0;)
                    if (p.at(x, y) == band.colour) {
                        if (p.at(x, y + 1) != band.colour) p.dot(x, y + 1, band.side);
                        if (p.at(x + 1, y) != band.colour) p.dot(x + 1, y, band.side);
                    }
        put(set, p, tile_rows::lines, way);
    }
}

void rails(Picture& set, const Rail& r) {
    for (int way = 0; way < 16; ++way) {
        Picture p(size, size), rope(size, size);
        const int foot = 14, left = 8 - r.wide / 2;
        if (r.bar != clear) {
            if (way & north) {
                p.rect(7, 0, 2, foot - 4, r.bar);
                p.rect(8, 0, 1, foot - 4, lighter(r.bar, -1));
            }
            if (way & south) {
                p.rect(7, 4, 2, size - 4, r.bar);
                p.rect(8, 4, 1, size - 4, lighter(r.bar, -1));
            }
            for (int high : r.bars)
                for (int x = 0; x < size; ++x)
                    if ((x < 8 && way & west) || (x >= 8 && way & east)) {
                        const int from_post = std::abs(2 * x - 15) / 2, low = r.sag * from_post * (15 - from_post) / 50;
                        for (int i = 0; i < r.thick; ++i)
                            (r.sag ? rope : p).dot(x, foot - high + low + i, i ? lighter(r.bar, -1) : r.bar);
                        if (r.sag) rope.dot(x, foot - high + low + r.thick, night1);
                    }
        }
        int top = foot - r.high + 1;
        if (r.head == Rail::broken) top += 3;
        p.rect(left, top, r.wide, foot - top + 1, r.post);
        p.rect(left, top, 1, foot - top + 1, lighter(r.post));
        if (r.wide > 2) p.rect(left + r.wide - 1, top, 1, foot - top + 1, lighter(r.post, -1));
        const Colour head = r.top == clear ? lighter(r.post) : r.top;
        if (r.head == Rail::globe) {
            p.rect(6, top, 4, 4, head);
            p.rect(7, top - 1, 2, 1, head);
            p.dot(6, top, lighter(head));
            p.dot(7, top, lighter(head));
            p.rect(8, top + 3, 2, 1, lighter(head, -1));
        } else if (r.head == Rail::cap) {
            p.rect(left - 1, top, r.wide + 2, 2, head);
            p.rect(left - 1, top + 1, r.wide + 2, 1, lighter(head, -1));
        } else if (r.head == Rail::broken) {
            p.dot(left, top - 1, lighter(r.post));
            if (r.wide > 3) p.dot(left + 1, top - 1, r.post);
        }
        outline(p);
        rope.paste(p, 0, 0);
        put(set, rope, tile_rows::rails, way);
    }
}

// Masonry that hangs down below the edge of a floor, and a second, darker row of stones under it.
void rims(Picture& set, const Place& place) {
    const auto piece = [&](Dice& dice, Tones t, int high, bool left_end, bool right_end) {
        Picture p(size, size);
        p.rect(0, 0, size, high, t.base);
        p.rect(0, 0, size, 1, t.light);
        p.rect(0, high / 2 + 1, size, high, t.dark);
        const int joint = 3 + dice.pick(10);
        for (int x : {0, joint}) {
            p.rect(x, 1, 1, high, lighter(t.dark, -1));
            p.rect(x + 1, 1, 1, high / 2, t.light);
        }
        for (int x = 0; x < size; ++x) {  // a slightly uneven lower edge, with shade below it
            const int short_by = x == 0 || x == joint || (x > joint && dice.pick(8) == 0);
            p.rect(x, high - 1 - short_by, 1, size, night1);
            if (high < size) p.rect(x, high, 1, size, lighter(t.dark, -1));
        }
        if (left_end) {
            p.rect(0, 0, 1, high, night1);
            p.rect(1, 1, 1, high - 2, t.light);
        }
        if (right_end) {
            p.rect(15, 0, 1, high, night1);
            p.rect(13, 1, 2, high - 2, lighter(t.dark, -1));
        }
        return p;
    };
    Dice dice(place.name + " rim");
    const Tones below{place.face.dark, lighter(place.face.dark, -1), place.face.dark};
    for (int i = 0; i < 8; ++i) put(set, piece(dice, place.face, 13, false, false), tile_rows::rims, i);
    for (int i = 0; i < 3; ++i) put(set, piece(dice, place.face, 13, i != 1, i != 0), tile_rows::rims, 8 + i);
    for (int i = 0; i < 5; ++i) put(set, piece(dice, below, 16, i == 2 || i == 4, i >= 3), tile_rows::rims, 11 + i);
}

void face_ends(Picture& set, const Place& place) {
    const Tones t = place.face;
    const Colour deep = lighter(t.dark, -1);
    Picture left(size, 32), right(size, 32), column(size, 32), gap(size, 32);
    left.rect(0, 0, 1, 32, night1);
    left.rect(1, 1, 1, 29, t.light);
    right.rect(15, 0, 1, 32, night1);
    right.rect(13, 1, 2, 29, t.dark);
    Picture two = left;
    two.paste(right, 0, 0);
    column.rect(2, 0, 12, 32, night1);
    column.rect(3, 0, 10, 31, t.base);
    column.rect(3, 0, 2, 31, t.light);
    column.rect(10, 0, 3, 31, t.dark);
    column.rect(1, 0, 14, 5, night1);
    column.rect(2, 0, 12, 4, t.base);
    column.rect(2, 0, 12, 1, t.light);
    column.rect(2, 3, 12, 1, t.dark);
    column.rect(1, 25, 14, 7, night1);
    column.rect(2, 26, 12, 5, t.base);
    column.rect(2, 26, 12, 1, t.light);
    column.rect(11, 27, 3, 4, t.dark);
    gap.rect(0, 0, size, 32, night1);
    gap.rect(0, 0, size, 2, t.dark);
    gap.rect(0, 2, 2, 30, deep);
    gap.rect(14, 2, 2, 30, t.dark);
    gap.rect(2, 28, 12, 4, night2);
    // In the tile set the upper and the lower half of each picture stand side by side.
    int at = 0;
    for (const Picture& p : {left, right, two, column, gap})
        for (int half = 0; half < 2; ++half, ++at)
            for (int y = 0; y < size; ++y)
                for (int x = 0; x < size; ++x)
                    set.dot(at * size + x, tile_rows::face_ends * size + y, p.at(x, half * size + y));
}

void stairs(Picture& set, Colour c) {
    const Colour light = lighter(c), dark = lighter(c, -1);
    const bool darkest = lighter(c, -2) == dark;  // the colour has no darker tone: use greys below the step
    const Colour riser = darkest ? night5 : lighter(c, -2), below = darkest ? night3 : lighter(c, -3);
    // Where two stones of a step meet, and where its edge has a chip, for each step of the four tiles.
    constexpr int none = -9, joints[][2] = {{none, 11}, {5, none}, {none, 9}, {none, none}},
                  chips[][2] = {{none, none}, {none, 4}, {11, none}, {4, none}};
    for (int column = 0; column < 8; ++column) {
        Picture p(size, size);
        const bool north_up = column < 4;
        for (int step = 0; step < 2; ++step)
            for (int i = 0; i < size; ++i)
                for (int j = 0; j < 8; ++j) {
                    const int joint = i - joints[column % 4][step], chip = i - chips[column % 4][step];
                    const Colour tread = step ? c : sunny(c);
                    const Colour tone = j > 6                              ? below
                                        : j > 4                            ? riser
                                        : joint == 0                       ? dark
                                        : j == 0 && (chip < 0 || chip > 2) ? light
                                        : j == 1 && chip == 1              ? dark
                                        : j > 0 && joint == 1              ? light
                                                                           : tread;
                    if (north_up)
                        p.dot(i, step * 8 + j, tone);
                    else
                        p.dot(step * 8 + j, i, tone);
                }
        // The stairs' side walls.
        if (column == 0) {
            p.rect(0, 0, 6, size, night1);
            p.rect(1, 0, 4, size, c);
            p.rect(1, 0, 1, size, light);
            p.rect(4, 0, 1, size, dark);
        } else if (column == 3) {
            p.rect(10, 0, 6, size, night1);
            p.rect(11, 0, 4, size, c);
            p.rect(11, 0, 1, size, light);
            p.rect(14, 0, 1, size, dark);
        } else if (column == 4) {
            p.rect(0, 0, size, 5, night1);
            p.rect(0, 1, size, 3, c);
            p.rect(0, 1, size, 1, light);
        } else if (column == 7) {
            p.rect(0, 9, size, 7, night1);
            p.rect(0, 10, size, 5, c);
            p.rect(0, 10, size, 1, light);
            p.rect(0, 13, size, 2, dark);
        }
        put(set, p, tile_rows::stairs, column);
    }
}
}

Edge outlined(Tones t, Colour line) {
    return [=](Side side, int, int depth) {
        return depth == 0 ? line : depth == 1 ? (side == north || side == west ? t.light : t.dark) : clear;
    };
}

// The border of a wall's top: a row of cover stones.
Edge rimmed(Tones t) {
    return [=](Side side, int along, int depth) {
        if (depth < 2) return outlined(t)(side, along, depth);
        return depth < 4 ? (along % 8 ? lighter(t.base) : t.dark) : depth == 4 ? t.dark : clear;
    };
}

// An uneven border, for grass or broken stone: the colour `outside` comes in by up to 1.5 * `reach` pixels, then a rim
// of one pixel follows.
Edge ragged(Colour outside, Colour rim, Colour lit, int reach) {
    return [=](Side side, int along, int depth) {
        constexpr int wave[][size] = {{1, 1, 2, 3, 3, 3, 2, 1, 0, 0, 1, 2, 2, 2, 1, 1},
                                      {1, 1, 0, 0, 1, 1, 2, 2, 1, 1, 1, 2, 3, 3, 2, 1}};
        // The curve ends as it begins, so that any two tiles fit together.
        const int edge = wave[side == north || side == east][along] * reach / 2;
        if (depth < edge) return outside;
        if (depth == edge) return rim;
        return depth == edge + 1 && (side == north || side == west) ? lit : clear;
    };
}

// A border of cut stones.
Edge kerb(Tones t, Colour inner) {
    return [=](Side side, int along, int depth) {
        const bool lit = side == north || side == west;
        if (depth == 0) return night1;
        if (depth < 4 && (along == 0 || along == 8)) return t.dark;
        if (depth == 1) return t.light;
        if (depth < 4) return lit || depth < 3 ? t.base : t.dark;
        return depth == 4 || (depth == 5 && lit) ? inner : clear;
    };
}

Edge hem(Colour outer, Colour line, Colour inner) {
    return [=](Side, int, int depth) { return depth == 0 ? outer : depth == 1 ? line : depth == 2 ? inner : clear; };
}

Edge braid(Colour outer, Colour line, Colour inner, Colour second) {
    return [=](Side, int, int depth) {
        return depth == 0 ? outer : depth < 3 ? line : depth == 3 ? inner : depth == 6 ? second : clear;
    };
}

Edge inlay(Colour line, Colour beside) {
    return [=](Side, int, int depth) {
        return depth == 7 || depth == 8 ? line : depth == 6 || depth == 9 ? beside : clear;
    };
}

Edge foam(Colour outside, Colour water) {
    return [=](Side side, int along, int depth) {
        // how far up the wave has run, for each pixel along the shore
        constexpr int wave[] = {1, 1, 1, 2, 2, 3, 3, 3, 2, 2, 1, 0, 0, 0, 1, 1};
        const int edge = wave[side == north || side == south ? along : 15 - along];
        if (depth < edge) return outside;
        if (depth < edge + 2) return steel5;
        if (depth == edge + 2) return water;
        return depth == edge + 5 && (along < 5 || along > 10) ? water : clear;
    };
}

void draw_marks(Picture& set, const Place& place) {
    edges(set, tile_rows::top_edges, place.roof ? outlined(place.top) : rimmed(place.top));
    edges(set, tile_rows::second_edges, place.second_edge);
    edges(set, tile_rows::third_edges, place.third_edge);
    if (place.border) edges(set, tile_rows::borders, place.border);
    edges(set, tile_rows::floor_edges, outlined({place.floor.base, place.floor.light, lighter(place.floor.light)}));
    rims(set, place);
    face_ends(set, place);
    const Colour base = place.floor.base;
    shadows(set, wash(base, tone(base) > 1 ? lighter(base, -1) : place.floor.dark));
    lines(set, place.line, place.winding);
    rails(set, place.rail);
    stairs(set, place.steps);
}
