#include "runtime/paint.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "runtime/light.h"
#include "runtime/maths.h"
#include "runtime/pictures.h"
#include "runtime/room.h"
#include "runtime/text.h"
#include "runtime/world.h"

// What lies round the view, at one picture pixel a game pixel; painted anew when the view leaves it.
struct Painter::TileCache {
    static constexpr int width = 448, height = 320, margin = 64;
    struct Ground {
        std::vector<int> layers;
        pixman_image_t* image = pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0);
        int left = 1 << 30, top = 0;
    };
    const Map* map = nullptr;
    std::vector<Ground> grounds;

    ~TileCache() { forget(); }
    void forget() {
        for (const Ground& ground : grounds) pixman_image_unref(ground.image);
        grounds.clear();
    }
    void fill(Ground& ground) const;
};

// A value for each pixel of the game and colour: 128 changes nothing. Sixteen bits, fixed lengths and no aliases let
// compilers take many at once.
struct Painter::LightMap {
    static constexpr int columns = width / zoom + 1, rows = height / zoom + 1, parts = 4, rings = 5;
    struct Ink {
        std::int16_t part[parts] = {128, 128, 128, 128};  // blue, green, red, and what is opaque stays so
    };
    Ink at[rows][columns], line[columns * zoom];
    int left = 0, top = 0;

    void throw_shadow(const Standing& one, double length, const Ink& shade, const Map& room);
    void glow(const Glow& lamp, std::uint32_t around, double share);
};

Painter::Painter()
    : image_(pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0)),
      tiles_(new TileCache),
      light_(new LightMap) {
    for (std::uint32_t i = 0; i < 256; ++i) {
        const pixman_color_t colour{0, 0, 0, static_cast<std::uint16_t>(i * 257)};
        veils_[i] = pixman_image_create_solid_fill(&colour);
    }
}
Painter::~Painter() {
    for (pixman_image_t* veil : veils_) pixman_image_unref(veil);
    pixman_image_unref(image_);
    delete tiles_;
    delete light_;
}

void Painter::begin(const View& seen) {
    std::fill_n(pixman_image_get_data(image_), width * height, 0xff07060f);
    left_ = seen.x + seen.aside;
    top_ = seen.y;
    turn_ = seen.angle;
}
void Painter::begin_screen() { left_ = top_ = turn_ = 0; }

void Painter::place(pixman_image_t* picture, int picture_width, int picture_height, double origin_x, double origin_y,
                    double x, double y, const Look& look) {
    const int veil = static_cast<int>(std::clamp(look.alpha, 0.0, 1.0) * 255 + 0.5);
    double across = look.xscale * zoom, down = look.yscale * zoom;
    if (!picture || veil == 0 || across == 0 || down == 0 || !std::isfinite(x + y + across + down)) return;
    x = (x - left_) * zoom;
    y = (y - top_) * zoom;
    double angle = look.angle;
    if (turn_ != 0) {  // the view turns round its middle
        const Vec from{x - width / 2.0, y - height / 2.0};
        const double radians = turn_ * pi / 180, c = maths::cos(radians), s = maths::sin(radians);
        x = width / 2.0 + from.x * c + from.y * s;
        y = height / 2.0 - from.x * s + from.y * c;
        angle += turn_;
    }
    const pixman_op_t how = look.add ? PIXMAN_OP_ADD : PIXMAN_OP_OVER;
    pixman_image_t* mask = veil == 255 ? nullptr : veils_[veil];
    pixman_transform_t transform;
    int left, top, right, bottom;
    if (angle == 0 && across > 0 && down > 0) {
        left = static_cast<int>(std::floor(std::clamp(x - origin_x * across, -1e6, 1e6) + 0.5));
        top = static_cast<int>(std::floor(std::clamp(y - origin_y * down, -1e6, 1e6) + 0.5));
        right = left + std::max(1, static_cast<int>(std::min(1e6, picture_width * across) + 0.5));
        bottom = top + std::max(1, static_cast<int>(std::min(1e6, picture_height * down) + 0.5));
        if (right <= 0 || bottom <= 0 || left >= width || top >= height) return;
        const int from_x = std::max(0, -left), from_y = std::max(0, -top);
        pixman_transform_init_scale(&transform, pixman_double_to_fixed(1 / across), pixman_double_to_fixed(1 / down));
        transform.matrix[0][2] = pixman_double_to_fixed(from_x / across);
        transform.matrix[1][2] = pixman_double_to_fixed(from_y / down);
        left += from_x;
        top += from_y;
    } else {
        const double radians = angle * (pi / 180), c = angle == 0 ? 1 : maths::cos(radians),
                     s = angle == 0 ? 0 : maths::sin(radians);
        double low_x = 1e9, low_y = 1e9, high_x = -1e9, high_y = -1e9;
        for (const double u : {-origin_x * across, (picture_width - origin_x) * across})
            for (const double v : {-origin_y * down, (picture_height - origin_y) * down}) {
                const double px = x + u * c + v * s, py = y - u * s + v * c;
                low_x = std::min(low_x, px), high_x = std::max(high_x, px);
                low_y = std::min(low_y, py), high_y = std::max(high_y, py);
            }
        left = static_cast<int>(std::floor(std::clamp(low_x, 0.0, double(width))));
        top = static_cast<int>(std::floor(std::clamp(low_y, 0.0, double(height))));
        right = static_cast<int>(std::ceil(std::clamp(high_x, 0.0, double(width))));
        bottom = static_cast<int>(std::ceil(std::clamp(high_y, 0.0, double(height))));
        if (left >= right || top >= bottom) return;
        const double dx = left - x, dy = top - y;  // back from the screen to the picture
        const double m[3][3] = {{c / across, -s / across, (c * dx - s * dy) / across + origin_x},
                                {s / down, c / down, (s * dx + c * dy) / down + origin_y},
                                {0, 0, 1}};
        for (int i = 0; i < 3; ++i)
            for (int j = 0; j < 3; ++j)
                transform.matrix[i][j] = pixman_double_to_fixed(std::clamp(m[i][j], -32000.0, 32000.0));
    }
    pixman_image_set_transform(picture, &transform);
    pixman_image_set_filter(picture, PIXMAN_FILTER_NEAREST, nullptr, 0);
    pixman_image_composite32(how, picture, mask, image_, 0, 0, 0, 0, left, top, std::min(right, width) - left,
                             std::min(bottom, height) - top);
}

void Painter::sprite(Sprite look, double frame, double x, double y, const Look& how) {
    if (!look || !std::isfinite(frame)) return;
    const SpriteInfo& about = info(look);
    const std::uint32_t tint = (how.tint & 0xffffff) | (how.flat ? 0x1000000u : 0u);
    pixman_image_t* image = picture(look, static_cast<int>(std::floor(std::clamp(frame, -1e8, 1e8))), tint);
    place(image, pixman_image_get_width(image), pixman_image_get_height(image), about.x, about.y, x, y, how);
}
void Painter::instance(const Instance& it) {
    sprite(it.sprite, it.frame, it.x, it.y, {it.xscale, it.yscale, it.angle, it.alpha, it.tint});
}
void Painter::part(Sprite look, double frame, Box part, double x, double y, const Look& how) {
    if (!look || part.empty()) return;
    pixman_image_t* whole = picture(look, static_cast<int>(frame), how.tint & 0xffffff);
    const int left = std::clamp(static_cast<int>(part.left), 0, pixman_image_get_width(whole));
    const int top = std::clamp(static_cast<int>(part.top), 0, pixman_image_get_height(whole));
    const int across = std::min(static_cast<int>(part.right), pixman_image_get_width(whole)) - left;
    const int down = std::min(static_cast<int>(part.bottom), pixman_image_get_height(whole)) - top;
    if (across < 1 || down < 1) return;
    const int stride = pixman_image_get_stride(whole);
    pixman_image_t* cut = pixman_image_create_bits(PIXMAN_a8r8g8b8, across, down,
                                                   pixman_image_get_data(whole) + top * stride / 4 + left, stride);
    place(cut, across, down, 0, 0, x, y, how);
    pixman_image_unref(cut);
}
void Painter::rectangle(double x, double y, double across, double down, std::uint32_t colour, double alpha) {
    const double a = std::clamp(alpha, 0.0, 1.0) * 65535;
    const auto part = [&](int shift) { return static_cast<std::uint16_t>((colour >> shift & 255) * a / 255); };
    const pixman_color_t ink{part(0), part(8), part(16), static_cast<std::uint16_t>(a)};
    const auto to = [](double place, int most) {
        return static_cast<int>(std::floor(std::clamp(place * zoom, 0.0, double(most)) + 0.5));
    };
    const pixman_box32_t box{to(x - left_, width), to(y - top_, height), to(x - left_ + across, width),
                             to(y - top_ + down, height)};
    if (box.x1 < box.x2 && box.y1 < box.y2) pixman_image_fill_boxes(PIXMAN_OP_OVER, image_, &ink, 1, &box);
}

void Painter::text(std::string_view words, double x, double y, const TextLook& look) {
    if (!look.font || words.empty() || look.alpha <= 0) return;
    const Font& font = *look.font;
    const auto lines = font.wrap(words, look.width);
    const double step = (look.separation > 0 ? look.separation : font.line()) * look.yscale;
    if (look.down != Side::left) {
        const double height = step * static_cast<double>(lines.size() - 1) + font.line() * look.yscale;
        y -= look.down == Side::centre ? height / 2 : height;
    }
    const std::uint32_t c = look.colour;
    const auto times = [&](int shift) {
        return static_cast<std::uint16_t>((c >> shift & 255) * 257 * std::min(look.alpha, 1.0));
    };
    const pixman_color_t ink{times(0), times(8), times(16),
                             static_cast<std::uint16_t>(65535 * std::min(look.alpha, 1.0))};
    pixman_image_t* colour = pixman_image_create_solid_fill(&ink);
    const double across = look.xscale * font.unit() * zoom, down = look.yscale * font.unit() * zoom;
    for (const std::string& line : lines) {
        double at = x;
        if (look.across != Side::left) at -= font.width(line) * look.xscale / (look.across == Side::centre ? 2 : 1);
        // whole pixels of the line's start and each letter's place keep small letters even
        for (const char32_t letter : letters_of(line)) {
            const Font::Glyph& glyph = font.glyph(letter);
            if (glyph.image && across > 0 && down > 0) {
                const int left = static_cast<int>(std::floor((at - left_) * zoom + glyph.left * across + 0.5));
                const int top = static_cast<int>(std::floor((y - top_) * zoom + glyph.top * down + 0.5));
                pixman_transform_t transform;
                pixman_transform_init_scale(&transform, pixman_double_to_fixed(1 / across),
                                            pixman_double_to_fixed(1 / down));
                pixman_image_set_transform(glyph.image, &transform);
                pixman_image_set_filter(glyph.image, PIXMAN_FILTER_NEAREST, nullptr, 0);
                pixman_image_composite32(
                    PIXMAN_OP_OVER, font.coloured() ? glyph.image : colour,
                    font.coloured() ? veils_[static_cast<int>(std::min(look.alpha, 1.0) * 255)] : glyph.image, image_,
                    0, 0, 0, 0, left, top, static_cast<int>(glyph.width * across + 0.5),
                    static_cast<int>(glyph.height * down + 0.5));
            }
            at += glyph.advance * look.xscale;
        }
        y += step;
    }
    pixman_image_unref(colour);
}

void Painter::TileCache::fill(Ground& ground) const {
    const int tile = map->tile;
    std::uint32_t* pixels = pixman_image_get_data(ground.image);
    std::memset(pixels, 0, std::size_t(width) * height * 4);
    const auto put = [&](std::uint32_t raw, int left, int top) {
        const std::uint32_t id = raw & 0x1fffffff;
        const TileSet* set = nullptr;
        for (const TileSet& one : map->sets)
            if (one.first <= id) set = &one;
        pixman_image_t* sheet = set ? tile_sheet(set->picture) : nullptr;
        const int index = set ? static_cast<int>(id - set->first) : 0;
        const int from_x = set ? index % set->columns * tile : 0, from_y = set ? index / set->columns * tile : 0;
        const bool there =
            sheet && from_x + tile <= pixman_image_get_width(sheet) && from_y + tile <= pixman_image_get_height(sheet);
        const bool mirrored = raw & 0x80000000u, upside_down = raw & 0x40000000u, turned = raw & 0x20000000u;
        for (int v = std::max(0, -top); v < tile && top + v < height; ++v)
            for (int u = std::max(0, -left); u < tile && left + u < width; ++u) {
                int x = mirrored ? tile - 1 - u : u, y = upside_down ? tile - 1 - v : v;
                if (turned) std::swap(x, y);
                const std::uint32_t ink =
                    there ? pixman_image_get_data(sheet)[(from_y + y) * pixman_image_get_stride(sheet) / 4 + from_x + x]
                          : 0xff26263e;
                std::uint32_t& below = pixels[(top + v) * width + left + u];
                const std::uint32_t through = 255 - (ink >> 24);
                if (through == 0 || below == 0)
                    below = ink;
                else if (ink != 0)
                    for (const int part : {0, 8, 16, 24})
                        below = (below & ~(255u << part)) |
                                ((ink >> part & 255) + ((below >> part & 255) * through + 127) / 255) << part;
            }
    };
    // Opposite sides of a room meet, so that a layer can scroll on and on. In a small one that would be seen.
    const bool round = map->columns * tile >= Painter::width / zoom, over = map->rows * tile >= Painter::height / zoom;
    const auto inside = [](int place, int count) { return (place % count + count) % count; };
    const auto first = [&](int from) { return static_cast<int>(std::floor(double(from) / tile)); };
    for (const int layer : ground.layers)
        for (int row = first(ground.top); row * tile < ground.top + height; ++row)
            for (int column = first(ground.left); column * tile < ground.left + width; ++column) {
                const int x = inside(column, map->columns), y = inside(row, map->rows);
                if ((x != column && !round) || (y != row && !over)) continue;
                if (const auto raw = map->layers[layer].tiles[y * map->columns + x])
                    put(raw, column * tile - ground.left, row * tile - ground.top);
            }
}

// What glints or leans is painted over the ground while it shows another picture than its own; each cell at its own
// time, and none on which something lies.
void Painter::moving_tiles(const Map& map, const std::vector<int>& layers, double x, double y) {
    const auto inside = [](int place, int count) { return (place % count + count) % count; };
    const int tile = map.tile, left = static_cast<int>(std::floor(x / tile)),
              top = static_cast<int>(std::floor(y / tile));
    for (int row = top; row * tile < y + height / zoom; ++row)
        for (int column = left; column * tile < x + width / zoom; ++column) {
            const int cell = inside(row, map.rows) * map.columns + inside(column, map.columns);
            std::uint32_t id = 0;
            int lying = 0;
            for (const int layer : layers)
                if (const std::uint32_t raw = map.layers[layer].tiles[cell]) id = raw, ++lying;
            for (const TileSet& set : map.sets) {
                const auto moves =
                    lying == 1 && id >= set.first ? set.moving.find(int(id - set.first)) : set.moving.end();
                if (moves == set.moving.end()) continue;
                int all = 0;
                for (const auto& step : moves->second) all += step.frames;
                int now = static_cast<int>((frames_run() + std::uint64_t(cell) * 89) % std::uint64_t(all)), shown = 0;
                while ((now -= moves->second[shown].frames) >= 0) ++shown;
                pixman_image_t* sheet = shown ? tile_sheet(set.picture) : nullptr;
                const int index = moves->second[shown].tile, from_x = index % set.columns * tile,
                          from_y = index / set.columns * tile;
                if (!sheet || from_x + tile > pixman_image_get_width(sheet) ||
                    from_y + tile > pixman_image_get_height(sheet))
                    continue;
                const int stride = pixman_image_get_stride(sheet);
                pixman_image_t* one = pixman_image_create_bits(
                    PIXMAN_a8r8g8b8, tile, tile, pixman_image_get_data(sheet) + from_y * stride / 4 + from_x, stride);
                place(one, tile, tile, 0, 0, column * tile - x + left_, row * tile - y + top_, {});
                pixman_image_unref(one);
            }
        }
}

void Painter::tiles(const Map& map, const std::vector<int>& layers, double scroll_x, double scroll_y) {
    if (tiles_->map != &map) tiles_->forget(), tiles_->map = &map;
    auto ground = std::ranges::find(tiles_->grounds, layers, &TileCache::Ground::layers);
    if (ground == tiles_->grounds.end()) ground = tiles_->grounds.insert(ground, {layers});
    const double x = left_ - scroll_x, y = top_ - scroll_y;
    const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
    if (left < ground->left || top < ground->top || left + 322 > ground->left + TileCache::width ||
        top + 182 > ground->top + TileCache::height) {
        ground->left = left - TileCache::margin;
        ground->top = top - TileCache::margin;
        tiles_->fill(*ground);
    }
    pixman_transform_t transform;
    pixman_transform_init_scale(&transform, pixman_fixed_1 / zoom, pixman_fixed_1 / zoom);
    transform.matrix[0][2] = pixman_double_to_fixed(std::floor((x - ground->left) * zoom + 0.5) / zoom);
    transform.matrix[1][2] = pixman_double_to_fixed(std::floor((y - ground->top) * zoom + 0.5) / zoom);
    pixman_image_set_transform(ground->image, &transform);
    pixman_image_set_filter(ground->image, PIXMAN_FILTER_NEAREST, nullptr, 0);
    pixman_image_composite32(PIXMAN_OP_OVER, ground->image, nullptr, image_, 0, 0, 0, 0, 0, 0, width, height);
    moving_tiles(map, layers, x, y);
}

void Painter::LightMap::throw_shadow(const Standing& one, double length, const Ink& shade, const Map& room) {
    constexpr double aside = 0.55, longest = 32;
    const SpriteInfo& look = info(one.look);
    pixman_image_t* image = picture(one.look, int(one.frame));
    const int wide = pixman_image_get_width(image), high = pixman_image_get_height(image);
    const auto is_floor = [&](int x, int y) {
        const int column = x / room.tile, row = y / room.tile;
        return x >= 0 && y >= 0 && column < room.columns && row < room.rows &&
               room.floor[std::size_t(row * room.columns + column)];
    };
    for (int down = 0; down < std::min(look.y * length, longest); ++down) {
        const int up = int(down / length), from = int(look.y) - 1 - up, y = int(std::floor(one.y)) + down;
        if (from < 0 || from >= high || y < top || y >= top + rows) continue;
        const std::uint32_t* pixels = pixman_image_get_data(image) + from * pixman_image_get_stride(image) / 4;
        const int start = int(std::floor(one.x) - look.x + up * aside);
        for (int i = std::max(0, left - start); i < std::min(wide, left + columns - start); ++i)
            if (pixels[i] >> 24 && is_floor(start + i, y)) at[y - top][start + i - left] = shade;
    }
}
void Painter::LightMap::glow(const Glow& lamp, std::uint32_t around, double share) {
    constexpr double flat = 0.7;  // an ellipse, as one sees a round light on the floor
    const double x = std::floor(lamp.x) - left, y = std::floor(lamp.y) - top;
    for (int ring = 1; ring <= rings; ++ring) {
        Ink ink;
        for (int i = 0; i < 3; ++i) {
            const int from = around >> 8 * i & 255, to = lamp.colour >> 8 * i & 255;
            ink.part[i] = static_cast<std::int16_t>(from + std::max(0, to - from) * share * ring / rings);
        }
        const double across = lamp.reach * (rings + 1 - ring) / rings, down = across * flat;
        for (int row = std::max(0, int(y - down)); row < std::min<double>(rows, y + down); ++row) {
            const double up = (row + 0.5 - y) / down, wide = up * up < 1 ? across * std::sqrt(1 - up * up) : 0;
            const int to = int(std::clamp<double>(x + wide, 0, columns));
            for (int i = int(std::clamp<double>(x - wide, 0, columns)); i < to; ++i)
                for (int part = 0; part < parts; ++part)
                    at[row][i].part[part] = std::max(at[row][i].part[part], ink.part[part]);
        }
    }
}
void Painter::light_room(const Lighting& lighting) {
    constexpr double dark = 0.78;
    LightMap& map = *light_;
    const Light& light = lighting.light;
    LightMap::Ink plain, shade;
    for (int i = 0; i < 3; ++i) {
        plain.part[i] = static_cast<std::int16_t>(light.colour >> 8 * i & 255);
        shade.part[i] = static_cast<std::int16_t>(plain.part[i] * dark);
    }
    std::fill_n(map.at[0], LightMap::rows * LightMap::columns, plain);
    map.left = int(std::floor(left_)), map.top = int(std::floor(top_));
    for (const Standing& one : lighting.standing) map.throw_shadow(one, light.shadows, shade, lighting.map);
    for (const Glow& lamp : lighting.glows) map.glow(lamp, light.colour, light.lamps);
}

static void weaken(std::int16_t* __restrict to, const std::int16_t* __restrict from, int share) {
    for (int i = 0; i < (Painter::width / Painter::zoom) * 4; ++i)
        to[i] = static_cast<std::int16_t>(128 + (static_cast<std::int16_t>((from[i] - 128) * share) >> 7));
}
static void shine_on(std::uint8_t* __restrict to, const std::int16_t* __restrict by) {
    for (int i = 0; i < Painter::width * 4; ++i) {
        const auto lit = static_cast<std::int16_t>(static_cast<std::uint16_t>(to[i] * by[i]) >> 7);
        to[i] = static_cast<std::uint8_t>(lit < 255 ? lit : 255);
    }
}
void Painter::light(double strength) {
    LightMap& map = *light_;
    const int aside = int((left_ - map.left) * zoom + 0.5), lower = int((top_ - map.top) * zoom + 0.5);
    LightMap::Ink row[LightMap::columns];
    auto* to = reinterpret_cast<std::uint8_t*>(pixman_image_get_data(image_));
    for (int y = 0; y < height; ++y, to += width * LightMap::parts) {
        if (y == 0 || (y + lower) % zoom == 0) {
            const LightMap::Ink* from = map.at[(y + lower) / zoom];
            row[LightMap::columns - 1] = from[LightMap::columns - 1];
            weaken(row->part, from->part, int(strength * 128));
            for (int x = 0; x < LightMap::columns; ++x) std::fill_n(map.line + x * zoom, zoom, row[x]);
        }
        shine_on(to, map.line[aside].part);
    }
}
