#include "painting/feet.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "painting/outline.h"
#include "painting/pictures.h"
#include "painting/uneven.h"
#include "painting/wear.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "runtime/tile_rows.h"

namespace rows = tile_rows;

namespace {
using namespace tile_rows::piece;
constexpr int furthest = 60;  // px from a thing to the next, if something runs between them

// The row of the tile set for the feet of this thing; -1: it stands on bare floor.
int row_for(const std::string& thing) {
    constexpr std::string_view kinds[] = {"post", "plant", "machine", "store", "stone", "water", "home"};
    static const auto table = files::table(files::content() / "tiles/feet.tsv");
    for (const auto& line : table) {
        const std::string& name = line[0];
        if (name.ends_with('*') ? !thing.starts_with(name.substr(0, name.size() - 1)) : thing != name) continue;
        const std::string kind = line.size() > 1 ? line[1] : "";
        const auto* const at = std::ranges::find(kinds, kind);
        if (at != std::end(kinds)) return rows::feet + static_cast<int>(at - kinds);
        if (kind != "bare") complain_once("tiles/feet.tsv: " + name + " cannot be " + kind);
        return -1;
    }
    return -1;
}

pixman_image_t* picture_of(const Placed& thing) {
    const Sprite sprite = info(thing.kind).sprite;
    return picture(sprite, 0, 0xffffff, (thing.sibling - 1) * info(sprite).frames);
}
// Where a thing touches the floor, in px from its origin. A tree is much wider above.
Box lowest_lines(const Placed& thing) {
    constexpr int lines = 3;
    pixman_image_t* const it = picture_of(thing);
    const std::uint32_t* const pixels = pixman_image_get_data(it);
    const int width = pixman_image_get_width(it), line = pixman_image_get_stride(it) / 4;
    int left = width, right = 0, bottom = 0;
    for (int y = pixman_image_get_height(it); y-- > 0 && (bottom == 0 || y >= bottom - lines);)
        for (int x = 0; x < width; ++x)
            if (pixels[y * line + x] >> 24 > 127) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                bottom = std::max(bottom, y + 1);
            }
    const SpriteInfo& its = info(info(thing.kind).sprite);
    return {left - its.x, bottom - lines - its.y, right - its.x, bottom - its.y};
}

// The rows of a tile set for the feet; no pixels if its picture ends before them.
struct Sheet {
    const std::uint32_t* pixels = nullptr;
    int line = 0, margin = 0;
    std::uint32_t clear = 0;

    // `end`: the first row that is not needed.
    explicit Sheet(const TileSet& set, int end = rows::worn_floor) : margin(set.margin), clear(set.clear) {
        if (!reaches(set, end)) return;
        pixman_image_t* const picture = tile_sheet(set.picture);
        pixels = pixman_image_get_data(picture);
        line = pixman_image_get_stride(picture) / 4;
    }
    std::uint32_t ink(int row, int x, int y) const {
        const std::uint32_t it = pixels[(margin + row * Outline::size + y) * line + margin + x];
        return it == clear ? 0 : it;
    }
    std::uint32_t ink(int row, const Foot::Heap& heap, int x, int y) const {
        return ink(row, heap.piece * wide + (heap.mirrored ? wide - 1 - x : x), y);
    }
};

// All drawings that lie on the floor.
std::vector<const Placed*> drawings_on(const Map& map) {
    std::vector<const Placed*> flat;
    for (const Placed& one : map.placed)
        if (one.depth > 0 && info(one.kind).sprite) flat.push_back(&one);
    return flat;
}

// Where there is room for what lies at the feet of a thing.
class Room {
  public:
    // `flat`: the drawings on all floors.
    Room(const Map& map, const std::vector<int>& floors, const std::vector<const Placed*>& flat, const Foot& foot)
        : map_(map),
          floors_(floors),
          layer_(foot.layer),
          own_(map.surface_at((foot.left + foot.right) / 2, foot.base - 4)) {
        for (const Placed* one : flat) {
            const SpriteInfo& its = info(info(one->kind).sprite);
            const int left = static_cast<int>(one->x - its.x), top = static_cast<int>(one->y - its.y);
            if (one->depth < map.layers[layer_].depth && left < foot.right + furthest &&
                left + its.width > foot.left - wide && top < foot.base + wide && top + its.height > foot.base - wide)
                drawings_.push_back({picture_of(*one), left, top});
        }
    }
    // Behind a wall there is room, too, because nobody sees how it ends there.
    bool free(int x, int y) const {
        const Surface there = map_.surface_at(x, y);
        if (there == Surface::wall_top || there == Surface::face) return true;
        return there != Surface::beyond && there == own_ &&
               floors_[y / map_.tile * map_.columns + x / map_.tile] == layer_ &&
               std::ranges::none_of(drawings_, [&](const Drawing& it) { return it.covers(x, y); });
    }
    bool fits(const Sheet& sheet, int row, const Foot::Heap& heap) const {
        for (int y = 0; y < high; ++y)
            for (int x = 0; x < wide; ++x)
                if (sheet.ink(row, heap, x, y) && !free(heap.x + x, heap.y + y)) return false;
        return true;
    }

  private:
    struct Drawing {
        pixman_image_t* it;
        int left, top;
        bool covers(int x, int y) const {
            x -= left;
            y -= top;
            return x >= 0 && y >= 0 && x < pixman_image_get_width(it) && y < pixman_image_get_height(it) &&
                   pixman_image_get_data(it)[y * pixman_image_get_stride(it) / 4 + x] >> 24 > 127;
        }
    };
    const Map& map_;
    const std::vector<int>& floors_;
    int layer_;
    Surface own_;
    std::vector<Drawing> drawings_;
};

// From 0 to 1, and one of `count` numbers: always the same for the same place.
double chance(int x, int y, int which) { return (uneven(x, y, which) + 1) / 2; }
int any(int count, int x, int y, int which) {
    return std::min(count - 1, static_cast<int>(count * chance(x, y, which)));
}

// The feet of a thing, on no floor yet; none: nothing lies there, or the thing is not always there.
std::optional<Foot> foot_of(const Placed& one) {
    const bool stays = one.visible && one.when.empty() && one.visible_when.empty() && !one.removed_with;
    const TypeInfo& type = info(one.kind);
    const int row = stays && type.solid && info(type.sprite).stands ? row_for(one.kind.text()) : -1;
    if (row < 0) return {};
    const Box stands_on = lowest_lines(one);
    return Foot{.left = static_cast<int>(one.x + stands_on.left),
                .right = static_cast<int>(one.x + stands_on.right),
                .base = static_cast<int>(one.y + stands_on.bottom),
                .layer = -1,
                .row = row,
                .of = &one};
}
// The cell of the map in which a thing stands; -1: outside.
int cell_of(const Foot& foot, const Map& map) {
    const int column = (foot.left + foot.right) / 2 / map.tile, line = (foot.base - 4) / map.tile;
    const bool inside = column >= 0 && line >= 0 && column < map.columns && line < map.rows;
    return inside ? line * map.columns + column : -1;
}

// False: there is no room for it.
bool lay(const Foot::Heap& heap, Foot& foot, const Sheet& sheet, const Room& room) {
    const bool fits = room.fits(sheet, foot.row, heap);
    if (fits) foot.heaps.push_back(heap);
    return fits;
}
// Much lies on one side, little on the other one. Shadows fall to the right, so there it is seen less.
void lay_beside(Foot& foot, const Sheet& sheet, const Room& room) {
    constexpr double right = 0.25;  // of all things, how many have much on that side
    const int side = chance(foot.left, foot.base, 2) < right ? 1 : 0, top = foot.base - stands - 1;
    for (const int where : {0, 1}) {
        const int x = where == 0 ? foot.left - corner : foot.right + corner - wide;
        const int more = any(much, foot.left, foot.base, 3), less = much + any(little, foot.left, foot.base, 4);
        if (where != side || !lay({more, x, top, where == 1}, foot, sheet, room))
            lay({less, x, top, where == 1}, foot, sheet, room);
    }
}
// Where the ground is natural, now and then a little grows in front, too.
void lay_in_front(Foot& foot, const Sheet& sheet, const Room& room) {
    constexpr int post = rows::feet, plant = post + 1, stone = post + 4;
    constexpr double bare = -0.4;  // up to this number of uneven() nothing grows
    if (foot.row != post && foot.row != plant && foot.row != stone) return;
    for (int x = foot.left + 5; x < foot.right; x += 11 + static_cast<int>(5 * uneven(x, foot.base, 7)))
        if (uneven(x, foot.base, 8) > bare)
            lay({much + (uneven(x, foot.base, 9) > 0), x - corner, foot.base - stands + 2, false}, foot, sheet, room);
}
// Makes the largest bed for which there is room.
void make_bed(Foot& foot, const Room& room) {
    const double usual = 0.85 + 0.5 * chance(foot.left, foot.base, 1);
    for (const double reach : {usual, 0.7, 0.5}) {
        foot.reach = reach;
        bool fits = true;
        for (int y = foot.base - high; y < foot.base + high && fits; y += 2)
            for (int x = foot.left - high; x < foot.right + high && fits; x += 2)
                fits = foot.marks(x + 0.5, y + 0.5) <= 0 || room.free(x, y);
        if (fits) return;
    }
    foot.reach = 0;
}

// Whether a place belongs to the ground that lies round feet. It ends unevenly.
bool bedded(const std::vector<const Foot*>& feet, int x, int y) {
    constexpr double least = 0.4, ragged = 0.3;
    double marks = 0;
    for (const Foot* it : feet) marks += std::max(0.0, it->marks(x + 0.5, y + 0.5));
    return marks > least - ragged && marks + ragged * uneven(x / 7.0, y / 3.0, 5) > least;
}
}

bool reaches(const TileSet& set, int end) {
    constexpr int size = Outline::size;
    pixman_image_t* const picture = tile_sheet(set.picture);
    return picture && set.columns == rows::across && set.count >= end * rows::across && set.step_x == size &&
           set.step_y == size && pixman_image_get_width(picture) >= set.margin + rows::across * size &&
           pixman_image_get_height(picture) >= set.margin + end * size;
}

std::vector<int> floors_of(const Map& map) {
    const int end = map.property("natural") == "1" ? rows::third_ground : rows::second_ground;
    std::vector<int> floors(std::size_t(map.columns) * map.rows, -1);
    for (int i = 0; i < static_cast<int>(map.layers.size()); ++i) {
        const MapLayer& layer = map.layers[i];
        if (layer.tiles.empty() || layer.depth < 0) continue;
        for (std::size_t cell = 0; cell < floors.size(); ++cell) {
            if (layer.tiles[cell] == 0) continue;
            const Tile tile = tile_of(map, layer.tiles[cell]);
            const int row = tile.index / rows::across;
            if (!tile.set || (row >= rows::top_edges && row != rows::lines && row != rows::stairs)) continue;
            floors[cell] = row < end && tile.set->count >= rows::worn_floor * rows::across ? i : -1;
        }
    }
    return floors;
}

Feet::Feet(const Map& map, const std::vector<int>& layers, const Wear* wear) : map_(&map) {
    if (!wear) return;
    floors_ = wear->floors();
    const bool natural = map.property("natural") == "1";
    const auto flat = drawings_on(map);
    for (const Placed& one : map.placed) {
        std::optional<Foot> foot = foot_of(one);
        const int cell = foot ? cell_of(*foot, map) : -1;
        if (cell < 0) continue;
        foot->layer = floors_[cell];
        if (std::ranges::find(layers, foot->layer) == layers.end()) continue;
        const Sheet sheet(*tile_of(map, map.layers[foot->layer].tiles[cell]).set);
        if (!sheet.pixels) continue;
        const Room room(map, floors_, flat, *foot);
        lay_beside(*foot, sheet, room);
        if (natural) lay_in_front(*foot, sheet, room);
        make_bed(*foot, room);
        all_.push_back(*foot);
    }
    join(flat);
    leave_lying(*wear, layers, flat);
}

// Finds the next thing of the same kind to the right, if something can run from here to there.
void Feet::join(const std::vector<const Placed*>& flat) {
    constexpr int nearest = 8, aside = 20;  // px
    for (Foot& it : all_) {
        for (const Foot& other : all_) {
            const int gap = other.left - it.right;
            if (other.row != it.row || other.layer != it.layer || gap < nearest || gap > furthest ||
                std::abs(other.base - it.base) > aside || (it.next_left && it.next_left < other.left))
                continue;
            it.next_left = other.left;
            it.next_base = other.base;
            it.next = other.of;
        }
        if (!it.next_left) continue;
        const Room room(*map_, floors_, flat, it);
        for (int x = it.right; x < it.next_left; ++x)
            if (!room.free(x, it.hangs(x)) || !room.free(x, it.hangs(x) + 2)) it.next_left = 0;
    }
}

// Things gather in corners, along walls and behind other things, where nobody goes.
void Feet::leave_lying(const Wear& wear, const std::vector<int>& layers, const std::vector<const Placed*>& flat) {
    constexpr int apart = 48, lines = 36;                                   // px
    constexpr double trodden = 0.1;                                         // see Wear::at
    constexpr double at_a_wall = 0.1, in_a_corner = 0.5, walled_in = 0.95;  // see Wear::shut
    constexpr double some = 0.6, most = 0.8;  // of such places, in how many something lies
    for (int j = 1; j * lines < map_->height - lines; ++j)
        for (int i = 1; i * apart < map_->width - apart; ++i) {
            const int x = i * apart + static_cast<int>(apart / 2 * uneven(i, j, 14)),
                      y = j * lines + static_cast<int>(lines / 2 * uneven(i, j, 15));
            const int cell = y / map_->tile * map_->columns + x / map_->tile, layer = floors_[cell];
            if (std::ranges::find(layers, layer) == layers.end() || wear.at(x, y) > trodden) continue;
            const double shut = wear.shut(x, y);
            const double share = shut > in_a_corner ? most : shut > at_a_wall ? some : 0;
            if (shut > walled_in || chance(i, j, 16) > share) continue;
            const Sheet sheet(*tile_of(*map_, map_->layers[layer].tiles[cell]).set, rows::end);
            if (!sheet.pixels) continue;
            const int piece = any(lying, i, j, 17);
            const Foot foot{.left = x,
                            .right = x,
                            .base = y,
                            .layer = layer,
                            .row = rows::left_lying + piece / in_a_row,
                            .heaps = {{piece % in_a_row, x - wide / 2, y - high / 2, chance(i, j, 18) < 0.5}}};
            if (std::ranges::any_of(all_, [&](const Foot& it) { return it.near(x - 8, y - 8, 16); })) continue;
            if (Room(*map_, floors_, flat, foot).fits(sheet, foot.row, foot.heaps[0])) all_.push_back(foot);
        }
}

int Foot::hangs(int x) const {
    const double gap = next_left - right, along = (x - right) / gap;
    const double down = std::min(9.0, 2 + gap / 8) * 4 * along * (1 - along) + 2 * uneven(x / 13.0, base, 6);
    return static_cast<int>(base - 2 + (next_base - base) * along + down);
}

bool Foot::near(int x, int y, int size) const {
    return x < std::max(next_left, right) + corner && x + size > left - corner && y < base + high &&
           y + size > base - high;
}
double Foot::marks(double x, double y) const {
    constexpr double aside = 9, along = 8.5;  // px
    if (reach == 0) return 0;
    const double u = std::max({left - x, x - right, 0.0}) / (aside * reach), v = (y - base + 1) / (along * reach);
    return 1 - u * u - v * v;
}

bool Feet::hide(const std::vector<const Placed*>& faded) {
    bool changes = false;
    const auto tell = [&](bool& gone, const Placed* thing) {
        const bool now = thing && std::ranges::find(faded, thing) != faded.end();
        changes |= std::exchange(gone, now) != now;
    };
    for (Foot& it : all_) {
        tell(it.hidden, it.of);
        tell(it.last, it.next);
    }
    return changes;
}

std::vector<const Foot*> Feet::near(int layer, int column, int row) const {
    const int size = map_->tile;
    std::vector<const Foot*> found;
    if (floors_.empty() || floors_[row * map_->columns + column] != layer) return found;
    for (const Foot& it : all_)
        if (!it.hidden && it.layer == layer && it.near(column * size, row * size, size)) found.push_back(&it);
    return found;
}

void Feet::paint(const std::vector<const Foot*>& feet, int column, int row, const std::uint32_t* bare,
                 std::uint32_t* to, int line) const {
    constexpr int size = Outline::size;
    const int left = column * size, top = row * size, right = left + size, bottom = top + size;
    // The cell may have another tile set than the one in which the thing stands, and that may end earlier.
    const TileSet& set = *tile_of(*map_, map_->layers[feet[0]->layer].tiles[row * map_->columns + column]).set;
    const Sheet sheet(set), whole(set, rows::end);
    if (!sheet.pixels) return;
    const auto lay = [&](int x, int y, std::uint32_t ink) {
        std::uint32_t& pixel = to[(y - top) * line + x - left];
        if (bare[(y - top) * size + x - left]) pixel = over(pixel, ink);
    };
    std::vector<const Foot*> beds;  // that reach as far as the cell
    std::ranges::copy_if(feet, std::back_inserter(beds), [&](const Foot* it) {
        return it->marks(std::clamp((it->left + it->right) / 2, left, right), std::clamp(it->base, top, bottom)) > 0;
    });
    for (int y = top; y < bottom && !beds.empty(); ++y)
        for (int x = left; x < right; ++x)
            if (bedded(beds, x, y)) lay(x, y, sheet.ink(rows::beds, x % (rows::across * size), y % size));
    for (const Foot* it : feet) {
        if (it->next_left && !it->last)
            for (int x = std::max(left, it->right - 2); x < std::min(right, it->next_left + 2); ++x) {
                const int hangs = it->hangs(x) - stands;
                for (int y = std::max(top, hangs); y < std::min(bottom, hangs + high); ++y)
                    lay(x, y, sheet.ink(it->row, linked * wide + (x - it->right + 2) % wide, y - hangs));
            }
        if (it->row >= rows::left_lying && !whole.pixels) continue;
        for (const Foot::Heap& heap : it->heaps)
            for (int y = std::max(top, heap.y); y < std::min(bottom, heap.y + high); ++y)
                for (int x = std::max(left, heap.x); x < std::min(right, heap.x + wide); ++x)
                    lay(x, y, sheet.ink(it->row, heap, x - heap.x, y - heap.y));
    }
}
