#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "painting/pictures.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "travel/world_map.h"

// A stack is a sprite whose frames are drawn as slices, one above the other, so that it looks solid. It is drawn into a
// picture of its own, at half the painter's resolution. This picture is kept until the stack turns, because turning two
// dozen slices at full size would take longer than one frame.
namespace {
constexpr int fine = 2, larger = Painter::zoom / fine;

struct Stack {
    double angle = 1e9;
    std::uint32_t tint = 0;
    pixman_image_t* image = nullptr;
    // `image` shows the sprite's frames as slices, one above the other. The origin of the lowest slice is at
    // x = `middle`, y = `foot` in `image`.
    int width = 0, height = 0, middle = 0, foot = 0;
    ~Stack() {
        if (image) pixman_image_unref(image);
    }
};

// The distance from a slice's origin to its farthest corner, so that the slice fits into the picture at every angle.
double reach_of(const SpriteInfo& about, const Look& look) {
    return fine * std::hypot(std::max(about.x, about.width - about.x) * look.xscale,
                             std::max(about.y, about.height - about.y) * look.yscale);
}

void turn(pixman_image_t* slice, const SpriteInfo& about, const Look& look, double angle, double from_x,
          double from_y) {
    const double radians = angle * pi / 180, c = maths::cos(radians), s = maths::sin(radians);
    const double across = look.xscale * fine, down = look.yscale * fine;
    const double m[3][3] = {{c / across, -s / across, (s * from_y - c * from_x) / across + about.x},
                            {s / down, c / down, (-s * from_x - c * from_y) / down + about.y},
                            {0, 0, 1}};
    pixman_transform_t transform;
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) transform.matrix[i][j] = pixman_double_to_fixed(m[i][j]);
    pixman_image_set_transform(slice, &transform);
    pixman_image_set_filter(slice, PIXMAN_FILTER_NEAREST, nullptr, 0);
}

void build(Stack& stack, Sprite sprite, const Look& look, double angle) {
    const SpriteInfo& about = info(sprite);
    const int reach = static_cast<int>(reach_of(about, look)) + 2;
    if (stack.image) pixman_image_unref(stack.image);
    stack.angle = angle;
    stack.tint = look.tint;
    stack.width = 2 * reach;
    stack.height = 2 * reach + about.frames * fine;
    stack.middle = reach;
    stack.foot = stack.height - reach;
    stack.image = pixman_image_create_bits(PIXMAN_a8r8g8b8, stack.width, stack.height, nullptr, 0);
    const pixman_color_t veil{0, 0, 0, static_cast<std::uint16_t>(look.alpha * 65535)};
    pixman_image_t* mask = look.alpha < 1 ? pixman_image_create_solid_fill(&veil) : nullptr;
    for (int slice = 0; slice < about.frames; ++slice) {
        pixman_image_t* image = picture(sprite, slice, look.tint);
        turn(image, about, look, angle, reach, reach);
        pixman_image_composite32(PIXMAN_OP_OVER, image, mask, stack.image, 0, 0, 0, 0, 0,
                                 stack.foot - reach - slice * fine, 2 * reach, 2 * reach);
    }
    if (mask) pixman_image_unref(mask);
}
}

void draw_stack(Painter& paint, const Instance& it, Look look) {
    static std::map<std::tuple<Sprite, Kind, double, double>, Stack> stacks;
    const Vec from{it.x - view.x - view.width / 2, it.y - view.y - view.height / 2};
    const Vec seen = along(length(from), direction(from) + view.angle);  // the view turns around its middle
    const double x = (view.width / 2 + (from == Vec{} ? 0 : seen.x)) * fine,
                 y = (view.height / 2 + (from == Vec{} ? 0 : seen.y)) * fine;
    const double reach = reach_of(info(it.sprite), look), high = info(it.sprite).frames * fine;
    if (x < -reach || y < -reach || x > view.width * fine + reach || y > view.height * fine + reach + high) return;
    Stack& stack = stacks[{it.sprite, it.kind(), look.xscale, look.yscale}];
    const double angle = snap(look.angle + view.angle, 0.25);
    if (stack.angle != angle || stack.tint != look.tint || !stack.image) build(stack, it.sprite, look, angle);
    pixman_transform_t transform;
    pixman_transform_init_scale(&transform, pixman_fixed_1 / larger, pixman_fixed_1 / larger);
    pixman_image_set_transform(stack.image, &transform);
    pixman_image_set_filter(stack.image, PIXMAN_FILTER_NEAREST, nullptr, 0);
    const int left = static_cast<int>(std::floor((x - stack.middle) * larger + 0.5)),
              top = static_cast<int>(std::floor((y - stack.foot) * larger + 0.5));
    pixman_image_composite32(PIXMAN_OP_OVER, stack.image, nullptr, paint.image(), 0, 0, 0, 0, left, top,
                             stack.width * larger, stack.height * larger);
}
