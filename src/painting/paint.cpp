#include "painting/paint.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

#include "painting/ground.h"
#include "painting/life.h"
#include "painting/light_map.h"
#include "painting/pictures.h"
#include "painting/text.h"
#include "runtime/maths.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

void Instance::draw(Painter& painter) const { painter.instance(*this); }
Vec Instance::drawn_aside() const { return {}; }

Painter::Painter()
    : image_(pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0)), light_(new LightMap) {
    for (std::uint32_t i = 0; i < 256; ++i) {
        const pixman_color_t colour{0, 0, 0, static_cast<std::uint16_t>(i * 257)};
        veils_[i] = pixman_image_create_solid_fill(&colour);
    }
}
Painter::~Painter() {
    for (pixman_image_t* veil : veils_) pixman_image_unref(veil);
    pixman_image_unref(image_);
}

void Painter::begin(const View& seen) {
    somebody_looks();
    std::fill_n(pixman_image_get_data(image_), width * height, 0xff07060f);
    left_ = seen.x;
    top_ = seen.y;
    turn_ = seen.angle;
}
void Painter::push_aside(double pixels) {
    const int aside = static_cast<int>(std::clamp(pixels * zoom, -1.0 * width, 1.0 * width));
    if (aside == 0) return;
    for (int y = 0; y < height; ++y) {
        std::uint32_t* row = pixman_image_get_data(image_) + y * width;
        std::memmove(row + std::max(0, aside), row + std::max(0, -aside), std::size_t(width - std::abs(aside)) * 4);
    }
}
void Painter::begin_screen() { left_ = top_ = turn_ = 0; }

// A copy of a picture as it looks in the light of the room. `foot`: where in the room its origin lies.
pixman_image_t* Painter::in_light(pixman_image_t* picture, Vec origin, Vec foot, Vec scale) const {
    const int width = pixman_image_get_width(picture), height = pixman_image_get_height(picture);
    pixman_image_t* const copy = pixman_image_create_bits_no_clear(PIXMAN_a8r8g8b8, width, height, nullptr, 0);
    const std::span pixels(pixman_image_get_data(copy), std::size_t(width) * height);
    const std::uint32_t* const from = pixman_image_get_data(picture);
    for (int row = 0; row < height; ++row)
        std::copy_n(from + row * pixman_image_get_stride(picture) / 4, width, &pixels[std::size_t(row) * width]);
    const Vec corner{foot.x - origin.x * scale.x, foot.y - origin.y * scale.y};
    if (lit > 0) light_->lie_on_thing(pixels.data(), width, height, corner, scale, lit);
    if (dyed > 0) light_->dye(pixels, foot, dyed);
    return copy;
}
void Painter::place(pixman_image_t* picture, double origin_x, double origin_y, double x, double y, const Look& look) {
    const int veil = static_cast<int>(std::clamp(look.alpha, 0.0, 1.0) * 255 + 0.5);
    double across = look.xscale * zoom, down = look.yscale * zoom;
    if (!picture || veil == 0 || across == 0 || down == 0 || !std::isfinite(x + y + across + down)) return;
    const int picture_width = pixman_image_get_width(picture), picture_height = pixman_image_get_height(picture);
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
                low_x = std::min(low_x, px);
                high_x = std::max(high_x, px);
                low_y = std::min(low_y, py);
                high_y = std::max(high_y, py);
            }
        left = static_cast<int>(std::floor(std::clamp(low_x, 0.0, double(width))));
        top = static_cast<int>(std::floor(std::clamp(low_y, 0.0, double(height))));
        right = static_cast<int>(std::ceil(std::clamp(high_x, 0.0, double(width))));
        bottom = static_cast<int>(std::ceil(std::clamp(high_y, 0.0, double(height))));
        if (left >= right || top >= bottom) return;
        // the matrix leads from a pixel of the screen back to one of the picture
        const double dx = left - x, dy = top - y;
        const double m[3][3] = {{c / across, -s / across, (c * dx - s * dy) / across + origin_x},
                                {s / down, c / down, (s * dx + c * dy) / down + origin_y},
                                {0, 0, 1}};
        for (int i = 0; i < 3; ++i)
            for (int j = 0; j < 3; ++j)
                transform.matrix[i][j] = pixman_double_to_fixed(std::clamp(m[i][j], -32000.0, 32000.0));
    }
    const bool changed = lit > 0 || dyed > 0;
    if (changed)
        picture =
            in_light(picture, {origin_x, origin_y}, {x / zoom + left_, y / zoom + top_}, {look.xscale, look.yscale});
    pixman_image_set_transform(picture, &transform);
    pixman_image_set_filter(picture, PIXMAN_FILTER_NEAREST, nullptr, 0);
    pixman_image_composite32(how, picture, mask, image_, 0, 0, 0, 0, left, top, std::min(right, width) - left,
                             std::min(bottom, height) - top);
    if (changed) pixman_image_unref(picture);
}

void Painter::sprite(Sprite look, double frame, double x, double y, const Look& how) {
    if (!look || !std::isfinite(frame)) return;
    const SpriteInfo& about = info(look);
    const std::uint32_t tint = (how.tint & 0xffffff) | (how.flat ? 0x1000000u : 0u);
    place(picture(look, frame, tint, how.finer), about.x, about.y, x, y, how);
}
void Painter::instance(const Instance& it, double lower) {
    const Look look{.xscale = it.xscale,
                    .yscale = it.yscale,
                    .angle = it.angle,
                    .alpha = it.alpha,
                    .tint = it.tint,
                    .finer = finer_picture(it)};
    const Sprite shown = life(it).sprite(it.sprite);
    const SpriteInfo& about = info(shown);
    if (about.sways == 0 || wind.strength <= 0 || it.xscale != 1 || it.yscale != 1 || it.angle != 0)
        return sprite(shown, it.frame, it.x, it.y + lower, look);
    const double blows = wind.at(it.x, it.y);
    for (int top = 0, next = 0; top < about.height; top = next) {  // rows that move together are painted together
        const int aside = pushed(about, top, blows);
        while (next < about.height && pushed(about, next, blows) == aside) ++next;
        part(shown, it.frame, {0, double(top), double(about.width), double(next)}, it.x - about.x + aside,
             it.y + lower - about.y + top, look);
    }
}
void Painter::part(Sprite look, double frame, Box part, double x, double y, const Look& how) {
    if (!look || part.empty()) return;
    pixman_image_t* whole = picture(look, frame, how.tint & 0xffffff, how.finer);
    const int left = std::clamp(static_cast<int>(part.left), 0, pixman_image_get_width(whole));
    const int top = std::clamp(static_cast<int>(part.top), 0, pixman_image_get_height(whole));
    const int across = std::min(static_cast<int>(part.right), pixman_image_get_width(whole)) - left;
    const int down = std::min(static_cast<int>(part.bottom), pixman_image_get_height(whole)) - top;
    if (across < 1 || down < 1) return;
    const int stride = pixman_image_get_stride(whole);
    pixman_image_t* cut = pixman_image_create_bits(PIXMAN_a8r8g8b8, across, down,
                                                   pixman_image_get_data(whole) + top * stride / 4 + left, stride);
    place(cut, 0, 0, x, y, how);
    pixman_image_unref(cut);
}
pixman_box32_t Painter::pixels_of(const Box& part) const {
    const auto to = [](double place, int most) {
        return static_cast<int>(std::floor(std::clamp(place * zoom, 0.0, double(most)) + 0.5));
    };
    return {to(part.left - left_, width), to(part.top - top_, height), to(part.right - left_, width),
            to(part.bottom - top_, height)};
}
void Painter::within(const Box& part, const std::function<void()>& what) {
    const pixman_box32_t box = pixels_of(part);
    if (box.x1 == 0 && box.y1 == 0 && box.x2 == width && box.y2 == height) return what();
    pixman_region32_t region;
    pixman_region32_init_with_extents(&region, &box);
    pixman_image_set_clip_region32(image_, &region);
    pixman_region32_fini(&region);
    what();
    pixman_image_set_clip_region32(image_, nullptr);
}
void Painter::rectangle(double x, double y, double across, double down, std::uint32_t colour, double alpha) {
    const double a = std::clamp(alpha, 0.0, 1.0) * 65535;
    const auto part = [&](int shift) { return static_cast<std::uint16_t>((colour >> shift & 255) * a / 255); };
    const pixman_color_t ink{part(0), part(8), part(16), static_cast<std::uint16_t>(a)};
    const pixman_box32_t box = pixels_of({x, y, x + across, y + down});
    if (box.x1 < box.x2 && box.y1 < box.y2) pixman_image_fill_boxes(PIXMAN_OP_OVER, image_, &ink, 1, &box);
}

void Painter::text(std::string_view words, double x, double y, const TextLook& look) {
    if (!look.font || words.empty() || look.alpha <= 0) return;
    const Font& font = *look.font;
    const auto lines = font.wrap(words, look.width);
    const double step = (look.separation > 0 ? look.separation : font.line()) * look.yscale;
    if (look.down != Side::top) {
        const double height = step * static_cast<double>(lines.size() - 1) + font.line() * look.yscale;
        y -= look.down == Side::centre ? std::floor(height / 2) : height;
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
        if (look.across != Side::left) {
            const double wide = font.width(line) * look.xscale;
            at -= look.across == Side::centre ? std::floor(wide / 2) : wide;
        }
        Box written{1e9, 1e9, -1e9, -1e9};
        // each letter begins on a whole pixel of the screen, otherwise small letters look uneven
        for (const char32_t letter : letters_of(line)) {
            const Font::Glyph& glyph = font.glyph(letter);
            if (glyph.image && across > 0 && down > 0) {
                const int left = static_cast<int>(std::floor((at - left_) * zoom + glyph.left * across + 0.5));
                const int top = static_cast<int>(std::floor((y - top_) * zoom + glyph.top * down + 0.5));
                const double wide = across * glyph.pixel, high = down * glyph.pixel;
                written = {std::min<double>(written.left, left), std::min<double>(written.top, top),
                           std::max(written.right, left + glyph.width * wide),
                           std::max(written.bottom, top + glyph.height * high)};
                pixman_transform_t transform;
                pixman_transform_init_scale(&transform, pixman_double_to_fixed(1 / wide),
                                            pixman_double_to_fixed(1 / high));
                pixman_image_set_transform(glyph.image, &transform);
                pixman_image_set_filter(glyph.image, PIXMAN_FILTER_NEAREST, nullptr, 0);
                pixman_image_composite32(
                    PIXMAN_OP_OVER, font.coloured() ? glyph.image : colour,
                    font.coloured() ? veils_[static_cast<int>(std::min(look.alpha, 1.0) * 255)] : glyph.image, image_,
                    0, 0, 0, 0, left, top, static_cast<int>(glyph.width * wide + 0.5),
                    static_cast<int>(glyph.height * high + 0.5));
            }
            at += glyph.advance * look.xscale;
        }
        if (wrote && !written.empty() && !font.coloured() && look.alpha >= 1) wrote(line, written, files::turned(c));
        y += step;
    }
    pixman_image_unref(colour);
}

// A picture of these layers of tiles, which covers at least the view. `x`, `y`: the upper left corner of the view,
// relative to the layers.
Ground& Painter::ground(const Map& map, const std::vector<int>& layers, double x, double y) {
    if (std::exchange(room_, &map) != &map)
        for (Ground& one : grounds_) one.leave();
    auto ground =
        std::ranges::find_if(grounds_, [&](const Ground& one) { return one.map == &map && one.layers == layers; });
    if (ground == grounds_.end()) ground = grounds_.emplace(ground, map, layers);
    ground->cover(x, y, faded);
    return *ground;
}
static Box seen_from(double x, double y) {
    return {x, y, x + Painter::width / Painter::zoom, y + Painter::height / Painter::zoom};
}
Box Painter::behind(const Map& map, const std::vector<int>& layers, double scroll_x, double scroll_y) {
    const double x = left_ - scroll_x, y = top_ - scroll_y;
    const Box gaps = ground(map, layers, x, y).bounds(Ground::gap, seen_from(x, y));
    constexpr double edge = 1;  // px around the gaps, because the view may begin between two px
    return {gaps.left + scroll_x - edge, gaps.top + scroll_y - edge, gaps.right + scroll_x + edge,
            gaps.bottom + scroll_y + edge};
}
void Painter::tiles(const Map& map, const std::vector<int>& layers, double scroll_x, double scroll_y, double light) {
    const double x = left_ - scroll_x, y = top_ - scroll_y;
    Ground& from = ground(map, layers, x, y);
    const Box ink = from.bounds(Ground::ink, seen_from(x, y));
    if (ink.empty()) return;
    std::vector<std::uint32_t> pixels;
    if (light > 0) {
        pixels = from.pixels;
        const int aside = static_cast<int>(std::floor(x)) - from.left,
                  down = static_cast<int>(std::floor(y)) - from.top;
        light_->lie_on_tiles(&pixels[down * from.width + aside], from.width, light);
    }
    // Ground without gaps is painted faster if it has no opacity.
    const bool whole = from.bounds(Ground::gap, seen_from(x, y)).empty();
    pixman_image_t* picture =
        pixman_image_create_bits(whole ? PIXMAN_x8r8g8b8 : PIXMAN_a8r8g8b8, from.width, from.height,
                                 (light > 0 ? pixels : from.pixels).data(), from.width * 4);
    const double aside = std::floor((x - from.left) * zoom + 0.5), down = std::floor((y - from.top) * zoom + 0.5);
    pixman_transform_t transform;
    pixman_transform_init_scale(&transform, pixman_fixed_1 / zoom, pixman_fixed_1 / zoom);
    transform.matrix[0][2] = pixman_double_to_fixed(aside / zoom);
    transform.matrix[1][2] = pixman_double_to_fixed(down / zoom);
    pixman_image_set_transform(picture, &transform);
    pixman_image_set_filter(picture, PIXMAN_FILTER_NEAREST, nullptr, 0);
    const auto to = [](double place, double from_edge, int most) {
        return static_cast<int>(std::clamp(place * zoom - from_edge, 0.0, double(most)));
    };
    const int left = to(ink.left - from.left, aside, width), top = to(ink.top - from.top, down, height);
    pixman_image_composite32(PIXMAN_OP_OVER, picture, nullptr, image_, left, top, 0, 0, left, top,
                             to(ink.right - from.left, aside, width) - left,
                             to(ink.bottom - from.top, down, height) - top);
    pixman_image_unref(picture);
}

void Painter::light_room(const Light& light, const Map& room, const std::vector<const Instance*>& there) {
    light_->make(light, room, there, left_, top_);
}
void Painter::light(double strength, bool brightens, double shades) {
    std::uint32_t* picture = pixman_image_get_data(image_);
    if (brightens)
        light_->glow_on(picture, left_, top_, strength);
    else
        light_->lie_on(picture, left_, top_, strength, shades);
}
