#include "painting/outline.h"

#include <algorithm>
#include <cmath>

#include "painting/pictures.h"
#include "painting/uneven.h"
#include "runtime/tile_rows.h"

namespace rows = tile_rows;
using rows::across;

namespace {
enum Side { north = 1, east = 2, south = 4, west = 8 };
constexpr int face_high = 32, widest_edge = 5, longest_shade = 5, narrowest_rock = 6;  // px
constexpr std::uint32_t dark = 0x50000000;  // lies over rock that no light reaches
}

bool Outline::wanted(const Map& map, int layer) {
    return map.property("natural") == "1" && map.tile == size &&
           std::ranges::any_of(map.layers[layer].tiles, [&](std::uint32_t number) {
               const Tile tile = tile_of(map, number);
               const int row = tile.index / across;
               return tile.set && tile.set->columns == across &&
                      (row < rows::beyond || (row >= rows::tops && row < rows::faces));
           });
}

Outline::Outline(const Map& map, int layer) : map_(map), layer_(map.layers[layer]), cells_(layer_.tiles.size()) {
    for (const std::uint32_t number : layer_.tiles)
        if (const Tile tile = tile_of(map, number); !set_ && tile.set && tile.set->columns == across) set_ = tile.set;
    for (int kind = none; kind < kinds; ++kind) shapes_.emplace_back().fill(Kind(kind));
    read_cells();
    keep_straight(layer);
    read_faces();
    for (int row = 0; row < map.rows; ++row)
        for (int column = 0; column < map.columns; ++column) {
            std::array<int, kinds> around{};
            for (int v = -1; v <= 1; ++v)
                for (int u = -1; u <= 1; ++u) ++around[at(column + u, row + v).kind];
            Cell& cell = cells_[number(column, row)];
            cell.inner = cell.kind != straight && around[cell.kind] + around[straight] == 9;
            cell.corner = around[top] >= 5;
            cell.changed = !cell.inner && cell.kind != straight;
            for (int up = 1; up <= 3 && cell.inner && cell.kind != top; ++up)  // a face or rock may hang down into it
                for (int aside = -1; aside <= 1; ++aside) {
                    const Kind above = at(column + aside, row - up).kind;
                    cell.changed =
                        cell.changed || above == top || (cell.kind == none && (above == floor || above == second));
                }
            cell.calm = around[straight] > 0;
            if (cell.beside != straight) continue;
            const auto most = std::max_element(around.begin() + floor, around.begin() + straight);
            cell.beside = *most ? Kind(most - around.begin()) : none;
        }
}

// In which row of the tile set this tile lies; -1: none, or a tile of another set, or turned.
int Outline::row_of(std::uint32_t number) const {
    if (number == 0) return -1;
    const Tile tile = tile_of(map_, number);
    return tile.set != set_ || tile.mirrored || tile.upside_down || tile.turned ? -1 : tile.index / across;
}

void Outline::read_cells() {
    constexpr Kind surfaces[] = {floor, floor, second, third, none, top};  // 8 rows each
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        const std::uint32_t number = layer_.tiles[i];
        const int row = row_of(number);
        cells_[i].kind = number == 0 ? none : row >= 0 && row < rows::faces ? surfaces[row / 8] : straight;
        cells_[i].beside = cells_[i].kind;
        if (row >= rows::faces && row < rows::second_faces) cells_[i].face = size;
    }
}

// Where the map itself draws edges or stairs, they shall fit.
void Outline::keep_straight(int layer) {
    for (std::size_t above = layer + 1; above < map_.layers.size(); ++above) {
        const std::vector<std::uint32_t>& tiles = map_.layers[above].tiles;
        const auto ground = [&](std::uint32_t number) {
            const int row = row_of(number);
            return row >= 0 && row < rows::top_edges;
        };
        if (std::ranges::any_of(tiles, ground)) return;  // the edges from here on belong to this ground
        for (std::size_t i = 0; i < tiles.size(); ++i)
            if (const int row = row_of(tiles[i]);
                (row >= rows::top_edges && row < rows::shades) || row == rows::stairs) {
                cells_[i].kind = straight;
                cells_[i].face = 0;
            }
    }
}

// A face is as the wall above it: straight, or the game paints it, and then the ground goes on behind it.
void Outline::read_faces() {
    const int count = static_cast<int>(cells_.size()), line = map_.columns;
    for (int i = 0; i < count; ++i) {
        if (!cells_[i].face) continue;
        const Cell* above = i < line ? nullptr : &cells_[i - line];
        cells_[i].face = !above ? 0 : above->face ? face_high : above->kind == top ? size : 0;
    }
    for (int i = count; i-- > 0;) {
        if (!cells_[i].face) continue;
        const Cell* below = i + line < count ? &cells_[i + line] : nullptr;
        if (below) cells_[i].face = std::max(cells_[i].face, below->face);
        cells_[i].kind = cells_[i].beside = !below ? none : below->kind == top ? floor : below->kind;
    }
}

// How far beside itself a pixel asks what lies there. This makes the outline uneven.
Vec Outline::shift(int x, int y) const {
    const int left = (x + size / 2) / size - 1, above = (y + size / 2) / size - 1;  // the nearest four cells
    const double u = (x + size / 2.0) / size - left - 1, v = (y + size / 2.0) / size - above - 1;
    const auto wild = [&](int column, int row) { return at(column, row).calm ? 0.0 : 1.0; };
    const double most = (wild(left, above) * (1 - u) + wild(left + 1, above) * u) * (1 - v) +
                        (wild(left, above + 1) * (1 - u) + wild(left + 1, above + 1) * u) * v;
    return {most * (7 * uneven(x / 30.0, y / 27.0, 1) + 2.5 * uneven(x / 9.0, y / 9.0, 2)),
            most * (5 * uneven(x / 21.0, y / 21.0, 3) + 2.5 * uneven(x / 7.0, y / 7.0, 4))};
}

// What lies at each pixel of a cell: the nine cells around the place where it asks decide, the nearer the more. That
// rounds corners and makes slopes of steps.
const Outline::Kinds& Outline::shape(int column, int row) {
    Cell& cell = cells_[number(column, row)];
    if (cell.shape >= 0) return shapes_[cell.shape];
    if (cell.inner || cell.kind == straight) return shapes_[cell.shape = cell.kind];
    cell.shape = static_cast<int>(shapes_.size());
    Kinds& shape = shapes_.emplace_back();

    constexpr int step = 4, steps = size / step + 1, reach = 2;
    std::array<std::array<Vec, steps>, steps> shifts;
    for (int j = 0; j < steps; ++j)
        for (int i = 0; i < steps; ++i) shifts[j][i] = shift(column * size + i * step, row * size + j * step);
    std::array<std::array<Kind, 2 * reach + 1>, 2 * reach + 1> near;
    std::array<bool, kinds> natural{};  // what is straight stays in its own cells
    for (int j = -reach; j <= reach; ++j)
        for (int i = -reach; i <= reach; ++i) {
            const Cell& one = at(column + i, row + j);
            near[j + reach][i + reach] = one.beside;
            if (std::abs(i) < reach && std::abs(j) < reach) natural[one.kind] = true;
        }
    // Nobody shall walk on air, so the ground goes on a little beyond its cells.
    const double air = 0.16 + 0.2 * std::max(0.0, uneven(column / 2.5, row / 2.5, 5));
    constexpr double corner = 0.17;  // corners of rooms are filled up with rock
    const auto shares = [](double in) { return std::array{(1 - in) * (1 - in) / 2, 0.5 + in - in * in, in * in / 2}; };
    const auto vote = [&](int x, int y) {
        const int i = std::min(x / step, steps - 2), j = std::min(y / step, steps - 2);
        const double u = double(x) / step - i, v = double(y) / step - j;
        const auto mixed = [&](double Vec::*way) {
            return (shifts[j][i].*way * (1 - u) + shifts[j][i + 1].*way * u) * (1 - v) +
                   (shifts[j + 1][i].*way * (1 - u) + shifts[j + 1][i + 1].*way * u) * v;
        };
        const double aside = (x + 0.5 + mixed(&Vec::x)) / size + 1, down = (y + 0.5 + mixed(&Vec::y)) / size + 1;
        const int left = int(aside), above = int(down);  // the first of the nine cells in `near`
        const auto columns = shares(aside - left), rows = shares(down - above);
        std::array<double, kinds> votes{};
        for (int k = 0; k < 9; ++k) votes[near[above + k / 3][left + k % 3]] += columns[k % 3] * rows[k / 3];
        if (cell.corner) votes[top] += corner;
        votes[none] -= air;
        Kind most = cell.kind;
        for (const Kind what : {none, floor, second, third, top})
            if (natural[what] && votes[what] > votes[most]) most = what;
        return most;
    };
    // Where the corners of a small square agree, its other pixels need not vote.
    std::array<std::array<Kind, steps>, steps> corners;
    for (int j = 0; j < steps; ++j)
        for (int i = 0; i < steps; ++i) corners[j][i] = vote(i * step, j * step);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const Kind *upper = &corners[y / step][x / step], *lower = &corners[y / step + 1][x / step];
            const bool agreed = upper[0] == upper[1] && upper[0] == lower[0] && upper[0] == lower[1];
            shape[y * size + x] = agreed ? upper[0] : vote(x, y);
        }
    return shape;
}

// What lies at the pixels of a cell and around it. `x`, `y`: px from the cell's upper left corner.
struct Outline::View {
    static constexpr int aside = 8, up = 3 * size, down = 8, wide = size + 2 * aside;
    std::array<Kind, std::size_t(wide) * (up + size + down)> all;

    View(Outline& outline, int column, int row) {
        const int last_column = outline.map_.columns - 1, last_row = outline.map_.rows - 1;
        const Kinds *left = nullptr, *own = nullptr, *right = nullptr;
        auto next = all.begin();
        int known = -1;  // the row of the three cells
        for (int y = row * size - up; y < (row + 1) * size + down; ++y) {
            const int inside = std::clamp(y, 0, last_row * size + size - 1), line = inside % size * size;
            if (inside / size != known) {
                known = inside / size;
                left = &outline.shape(std::max(0, column - 1), known);
                own = &outline.shape(column, known);
                right = &outline.shape(std::min(column + 1, last_column), known);
            }
            next = column == 0 ? std::fill_n(next, aside, (*own)[line])
                               : std::copy_n(&(*left)[line + size - aside], aside, next);
            next = std::copy_n(&(*own)[line], size, next);
            next = column == last_column ? std::fill_n(next, aside, (*own)[line + size - 1])
                                         : std::copy_n(&(*right)[line], aside, next);
        }
    }
    // Which pixels of the cell's lines lie so near to another ground that they may show its edge: a bit for each of a
    // line's `wide` pixels.
    std::array<std::uint32_t, size> near_borders() const {
        std::array<std::uint32_t, size> near{};
        for (int y = -widest_edge; y < size + widest_edge; ++y) {
            const Kind *own = line(y), *next = line(y + 1);
            std::uint32_t ends = 0, reach = 0;
            for (int i = 0; i + 1 < wide; ++i) ends |= std::uint32_t(own[i] != own[i + 1] || own[i] != next[i]) << i;
            if (ends == 0) continue;
            for (int i = 0; i <= widest_edge; ++i) reach |= ends << i | ends >> i;
            for (int other = std::max(0, y - widest_edge); other <= std::min(size - 1, y + widest_edge); ++other)
                near[other] |= other == y ? reach : ends;
        }
        return near;
    }
    const Kind* line(int y) const { return &all[(y + up) * wide]; }
    Kind at(int x, int y) const { return line(y)[x + aside]; }
};

// For each pixel of a View's line: how far above it a wall ends, and any ground from which rock hangs.
struct Outline::Above {
    static constexpr std::uint8_t far = face_high + size / 2 + 1;
    using Heights = std::array<std::uint8_t, View::wide>;
    Heights wall, land;

    Above() {
        wall.fill(far);
        land.fill(far);
    }
    // The compiler makes short work of such plain loops, and they run for each line above a cell.
    void go_down(const Kind* kinds) {
        Heights now, below_wall = wall, below_land = land;
        std::copy_n(kinds, View::wide, now.begin());
        for (int i = 0; i < View::wide; ++i) {
            const std::uint8_t next = below_wall[i] + 1, then = now[i] == straight ? far : next;
            below_wall[i] = now[i] == top ? std::uint8_t(0) : then;
        }
        for (int i = 0; i < View::wide; ++i) {
            const std::uint8_t next = below_land[i] + 1, then = now[i] == none ? next : std::uint8_t(0);
            below_land[i] = now[i] == third || now[i] == straight ? far : then;
        }
        wall = below_wall;
        land = below_land;
    }
    static bool broad(const Heights& above, int i) {
        int from = i, to = i;
        while (from > 0 && above[from - 1] <= face_high) --from;
        while (to + 1 < View::wide && above[to + 1] <= face_high) ++to;
        return to - from + 1 >= narrowest_rock;
    }
};

// The picture of a tile set. `pixels`: none if it lacks some of the rows that an outline needs.
struct Outline::Sheet {
    const TileSet& set;
    const std::uint32_t* pixels = nullptr;
    int line = 0, height = 0;

    explicit Sheet(const TileSet& of) : set(of) {
        pixman_image_t* picture = tile_sheet(of.picture);
        const int last = std::min((of.count - 1) / across, rows::feet - 1);  // a picture may end before the feet
        if (!picture || last < rows::wall_foot ||
            pixman_image_get_width(picture) < of.margin + (across - 1) * of.step_x + size ||
            pixman_image_get_height(picture) < of.margin + last * of.step_y + size)
            return;
        pixels = pixman_image_get_data(picture);
        line = pixman_image_get_stride(picture) / 4;
        height = pixman_image_get_height(picture);
    }
    bool has(int index) const { return set.margin + index / across * set.step_y + size <= height; }
    const std::uint32_t* tile(int index) const {
        return pixels + (set.margin + index / across * set.step_y) * line + set.margin + index % across * set.step_x;
    }
    std::uint32_t ink(const std::uint32_t* tile, int x, int y) const {
        const std::uint32_t it = tile[y * line + x];
        return it == set.clear ? 0 : it;
    }
    std::uint32_t ink(int index, int x, int y) const { return ink(tile(index), x, y); }
};

// The tile that shows this ground in this cell: its drawing goes on beyond its own cells.
int Outline::tile(const Sheet& sheet, Kind what, int column, int row) const {
    struct Drawing {
        int row, rows;
    };
    constexpr Drawing drawings[] = {
        {0, 1}, {rows::floor, 16}, {rows::second_ground, 8}, {rows::third_ground, 8}, {rows::tops, 4}};
    const Drawing& drawing = drawings[what];
    const std::uint32_t own = layer_.tiles[number(column, row)];
    if (const int there = row_of(own); there >= drawing.row && there < drawing.row + drawing.rows) {
        const Tile it = tile_of(map_, own);
        const int now = picture_of(it, number(column, row));  // an animation may lead beyond the end of the picture
        return sheet.has(now) ? now : it.index;
    }
    return (drawing.row + row % drawing.rows) * across + column % across;
}

// The line along the border to a lower ground.
std::uint32_t Outline::edge(const Sheet& sheet, const View& view, int x, int y) {
    struct Way {
        int x, y;
        Side open;
    };
    constexpr Way ways[] = {{0, -1, north}, {-1, 0, west}, {0, 1, south}, {1, 0, east}};
    const Kind what = view.at(x, y);
    for (int depth = 0; depth < widest_edge; ++depth)
        for (const Way& way : ways) {
            const Kind there = view.at(x + way.x * (depth + 1), y + way.y * (depth + 1));
            if (there >= what) continue;
            if (what == third && there == none) return 0;  // shallow water goes over into the sea
            const int row = what == top      ? rows::top_edges
                            : there == none  ? rows::floor_edges
                            : what == second ? rows::second_edges
                                             : rows::third_edges;
            const int left = way.open == west ? depth : way.open == east ? size - 1 - depth : x;
            const int up = way.open == north ? depth : way.open == south ? size - 1 - depth : y;
            return sheet.ink(row * across + way.open, left, up);
        }
    return 0;
}

bool Outline::paint(int column, int row, std::uint32_t* to, int line) {
    if (!at(column, row).changed) return false;
    const Sheet sheet(*set_);
    if (!sheet.pixels) return false;
    const View view(*this, column, row);
    std::array<const std::uint32_t*, straight> tiles;
    for (int what = none; what < straight; ++what) tiles[what] = sheet.tile(tile(sheet, Kind(what), column, row));
    const auto near_borders = view.near_borders();
    Above above;
    const auto& [wall, land] = above;
    for (int y = -View::up; y < size; ++y) {
        above.go_down(view.line(y));
        for (int x = 0; x < size && y >= 0; ++x) {
            const int i = x + View::aside;
            const Kind what = view.at(x, y);
            std::uint32_t& pixel = to[y * line + x];
            // A line of the face, as it hangs here. Where the rock looks to the right it lies in the shade.
            const auto rock = [&](int part, const Above::Heights& ends, Kind least) {
                constexpr int outline = face_high - 1;
                if (ends[i - 1] > face_high || ends[i + 1] > face_high) part = outline;
                const int index = (rows::faces + part / size) * across + column % across;
                const std::uint32_t plain = sheet.ink(index, x, part % size);
                const int rim = y - ends[i] + 4;
                return view.at(x - 3, rim) >= least && view.at(x + 3, rim) < least ? over(plain, dark) : plain;
            };
            if (what == none) {
                constexpr int foot = 3;  // px of a face that stand on a floor
                if (land[i] >= face_high) continue;
                const int lowest = face_high - 6 + int(5 * uneven((column * size + x) / 6.0, 0, 6));
                if (land[i] > lowest || !Above::broad(land, i)) continue;
                pixel =
                    rock(land[i] == lowest ? face_high - 1 : std::min(land[i] - 1, face_high - foot - 1), land, floor);
                if (land[i] > lowest / 2) pixel = over(pixel, dark);
                continue;
            }
            // The face that the map has here, if any. Its wall may end some pixels beside its cells.
            int face = 0;
            if (what != top && wall[i] < Above::far) {
                constexpr int moved = 7;
                const int hangs = (row * size + y - wall[i] + size - 4) / size;
                face = std::max(at((column * size + x - moved) / size, hangs).face,
                                at((column * size + x + moved) / size, hangs).face);
            }
            if (face > 0 && wall[i] <= face && Above::broad(wall, i)) {
                pixel = rock(face_high - face + wall[i] - 1, wall, top);
            } else {
                pixel = over(pixel, sheet.ink(tiles[what], x, y));
                if (near_borders[y] >> i & 1) pixel = over(pixel, edge(sheet, view, x, y));
                const bool shaded =
                    wall[i] <= face + longest_shade || view.at(x - 2, y) == top || view.at(x - 4, y) == top;
                if (what != top && shaded) pixel = over(pixel, sheet.ink(rows::shades * across, 0, 0));
            }
            const int foot = wall[i] - face + size / 2 - 1;  // the tile's upper half lies on the face
            if (face > 0 && what != third && foot >= 0 && foot < size)
                pixel = over(pixel, sheet.ink(rows::wall_foot * across + column % across, x, foot));
        }
    }
    return true;
}
