#include <algorithm>

#include "props.h"
#include "stages.h"

void front(Drawing& d, double x, double y, int width, int height, Colour c) {
    d.bar(x, y, width, height, c);
    if (width < 3 || height < 3) return;
    d.bar(x + width - 1, y, 1, height, lighter(c, -1));
    d.bar(x, y + height - 1, width, 1, lighter(c, -1));
    d.bar(x, y, 1, height - 1, lighter(c));
    d.bar(x, y, width - 1, 1, lighter(c));
}
void boxed(Drawing& d, double x, double y, int width, int height, Colour c) {
    d.bar(x, y, width, height, night1);
    front(d, x + 1, y + 1, width - 2, height - 2, c);
}
void tavi_signs(Drawing& d, int x, int y, int width, Dice& dice, Colour c) {
    for (int at = x; at + 3 < x + width; at += 4) {
        const int sign = dice.pick(5);
        if (sign == 0) continue;
        d.bar(at, y, sign == 1 ? 1 : 3, 1, c);
        d.bar(at + sign % 3, y, 1, 3, c);
        if (sign > 2) d.dot(at + 2, y + 2, c);
    }
}
void boards(Drawing& d, double x, double y, int width, int height, int every, Colour joint) {
    for (int i = every; i < width - 2; i += every) d.bar(x + i, y, 1, height, joint);
}
// A dark rectangle, but only on top of what is painted already, as round the parts of a Drawing.
static void dark(Drawing& d, double x, double y, int width, int height) {
    d.part(inside(flat(night1)), box(x, y, x + width, y + height));
}
void awning(Drawing& d, double x, double y, int width, int height, Colour c, Colour second) {
    const int stripe = width > 50 ? 8 : 5;
    dark(d, x - 1, y - 1, width + 2, height - 2);
    for (int i = 0; i < width; ++i) {
        const bool odd = i / stripe % 2;
        const Colour here = odd ? second : c, fold = lighter(here, -1);
        const int place = i % stripe, last = std::min(stripe, width - i + place) - 1;
        const int drop = place == 0 || place == last ? height - 2 : height;
        dark(d, x + i, y, 1, drop + 1);
        d.bar(x + i, y, 1, drop, here);
        d.bar(x + i, y + height * 3 / 5, 1, drop - height * 3 / 5, fold);
        d.bar(x + i, y, 1, 1, lighter(here));
    }
}
void goods(Drawing& d, double x, double y, int width, Dice& dice, int highest) {
    constexpr Colour colours[] = {teal4, gold4, red4, green4, blue4, violet4, steel5};
    int last = -1;
    for (int at = 0; at + 4 <= width;) {
        int colour = dice.pick(7);
        if (colour == last) colour = (colour + 1) % 7;
        last = colour;
        const bool wide = dice.pick(3) == 0;
        const int w = std::min(wide ? 6 : 4, width - at), h = wide ? std::max(3, highest - 3) : highest - dice.pick(2);
        const Colour c = colours[colour];
        dark(d, x + at - 1, y - h - 1, w + 1, h + 1);
        d.bar(x + at, y - h, w - 1, h, c);
        d.bar(x + at + w - 2, y - h, 1, h, lighter(c, -1));
        d.bar(x + at, y - h, w - 1, 1, lighter(c));
        at += w + (dice.pick(3) ? 0 : 2);
    }
}
void window(Drawing& d, double x, double y, int width, int height, Colour frame, Colour light) {
    if (ramp(light) != Ramp::night) light = alight(light);
    d.bar(x, y, width, height, frame);
    d.bar(x + 1, y + 1, width - 2, height - 2, light);
    d.bar(x + 1, y + 1, width - 2, 2, lighter(light, -1));
    d.bar(x + 1, y + 3, (width - 2) / 3, (height - 4) / 2, lighter(light));
    if (width > 7) d.bar(x + width / 2, y, 1, height, frame);
    if (height > 7) d.bar(x, y + height / 2, width, 1, frame);
    d.bar(x - 1, y + height, width + 2, 1, lighter(frame));
}
void dome_tiles(Drawing& d, Ramp r) {
    constexpr double ring = 8, bend = 9;  // px: how high a ring of tiles is, and how far its middle hangs down
    constexpr int round = 15;             // tiles in the half of a ring that one sees
    Picture& p = d.picture;
    for (int y = 0; y < p.height; ++y) {
        int left = 0, right = p.width - 1;
        while (left < right && ramp(p.at(left, y)) != r) ++left;
        while (left < right && ramp(p.at(right, y)) != r) --right;
        const double middle = (left + right) / 2.0, half = (right - left) / 2.0 + 1;
        for (int x = left; x <= right; ++x) {
            const Colour here = p.at(x, y);
            if (here == clear || ramp(here) != r) continue;
            const double side = (x - middle) / half, down = y - bend * std::sqrt(1 - side * side) + 99 * ring;
            const int row = int(down / ring), in = int(down - row * ring);
            const double place = (maths::atan2(side, std::sqrt(1 - side * side)) / pi + 0.5) * round + row % 2 * 0.5;
            const int which = lot(row, int(place), 12);
            const bool joint = in == 0 || (place - int(place)) * half * pi / round * std::sqrt(1 - side * side) < 1;
            p.dot(x, y,
                  joint                  ? lighter(here, -1)
                  : in == 1 && which > 5 ? lighter(here)
                  : which < 4            ? sunny(here)
                  : which == 5           ? shady(here)
                                         : here);
        }
    }
}
void tank_number(Drawing& d) {
    d.bar(-5, -5, 10, 3, gold5);
    for (const int digit : {-4, -1, 2}) d.bar(digit, -4, 2, 1, night1);
}
void glint(Drawing& d, double x, double y) {
    d.bar(x, y - 2, 1, 5, steel5);
    d.bar(x - 1, y, 3, 1, steel5);
}

Picture grounded(Drawing& d, int high, int reach) {
    outline(d.picture);
    const Picture solid = d.picture;
    int bottom = 0;
    for (int y = 0; y < solid.height; ++y)
        for (int x = 0; x < solid.width; ++x)
            if (solid.at(x, y) != clear) bottom = y;
    for (int y = bottom - high; y < solid.height; ++y)
        for (int x = 0; x < solid.width; ++x) {
            if (solid.at(x, y) != clear) continue;
            bool dark = false;
            for (int i = 1; i <= reach && !dark; ++i) {
                const Colour c = solid.at(x - i, y - (i + 1) / 2);
                dark = c != clear && c <= teal5 && y - (i + 1) / 2 > bottom - high;
            }
            if (dark) d.picture.dot(x, y, veil(night1));
        }
    return d.picture;
}
void under(Picture& p, const Sprite& s, double x, int width) {
    const int rows = width > 24 ? 5 : width > 12 ? 3 : 2, middle = s.x + int(x);
    for (int row = 0; row < rows; ++row) {
        const int half = width / 2 - (rows == 2 ? row : 3 * (row - rows / 2) * (row - rows / 2) / 2);
        for (int i = middle - half; i < middle + half; ++i)
            if (const int y = s.y + row - rows / 2; p.at(i, y) == clear) p.dot(i, y, veil(night1));
    }
}

Ramp town(const Sprite& s, Ramp otherwise) {
    struct Row {
        const char* word;
        Ramp ramp;
    };
    static constexpr Row rows[] = {
        {"red", Ramp::red},           {"blue", Ramp::blue},      {"purple", Ramp::violet},
        {"violet", Ramp::violet},     {"gold", Ramp::gold},      {"yellow", Ramp::gold},
        {"green", Ramp::green},       {"brown", Ramp::earth},    {"earth", Ramp::earth},
        {"white", Ramp::steel},       {"steel", Ramp::steel},    {"teal", Ramp::teal},
        {"black", Ramp::night},       {"vivizavaru", Ramp::red}, {"vss", Ramp::blue},
        {"station", Ramp::blue},      {"veltrix", Ramp::blue},   {"veltrixhq", Ramp::violet},
        {"copernicus", Ramp::violet}, {"kepler", Ramp::gold},    {"ranch", Ramp::gold},
        {"tycho", Ramp::green},       {"silica", Ramp::earth},   {"Copernicus", Ramp::violet},
        {"Tycho", Ramp::green},       {"Silica", Ramp::earth},   {"VSS", Ramp::blue},
        {"Vivizavaru", Ramp::red},    {"summers", Ramp::teal},   {"beach", Ramp::teal},
        {"magnesia", Ramp::violet},   {"piton", Ramp::teal},     {"ruins", Ramp::teal},
        {"phantom", Ramp::violet},
    };
    for (const Row& row : rows)
        if (s.says(row.word)) return row.ramp;
    return otherwise;
}

Family::Row prop(const char* pattern, void (*draw)(Prop&), int shadow, Ramp otherwise, void (*light)(Prop&)) {
    return {std::string("prop_") + pattern, [=](const Sprite& s) {
                // The sprite is larger than the thing: 3 pixels left and above, 7 right, for outline and shadow.
                Drawing d = s.drawing();
                const int wide = std::max(4, s.width - 10), high = std::max(2, s.y - 2);
                const Dice dice(s.sibling ? s.name + std::to_string(s.sibling) : s.name);
                Prop p{d, s, wide, high, -wide / 2, ::town(s, otherwise), dice};
                draw(p);
                if (shadow > 0)
                    grounded(d, shadow, std::min(4, 1 + wide / 8));
                else if (shadow == 0)
                    d.finish();
                if (light) light(p);
                return d.picture;
            }};
}
