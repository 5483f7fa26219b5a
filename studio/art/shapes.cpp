#include "shapes.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "runtime/maths.h"

namespace {
constexpr int fine = 3;  // each pixel is cut into 3 x 3 small squares, to see how much of it a shape covers

double radians(double degrees) { return degrees * pi / 180; }

// Puts the points in clockwise order. The other way round, rounding could make the same shape cover other pixels.
void make_clockwise(std::vector<Point>& points) {
    double area = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Point a = points[i], b = points[(i + 1) % points.size()];
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::reverse(points.begin(), points.end());
}

template <class Move>
Shape each(const Shape& shape, Move move) {
    Shape result = shape;
    for (auto& piece : result.pieces)
        for (Point& p : piece.points) p = move(p);
    return result;
}

struct Mask {
    int left, top, width, height;  // in thirds of a pixel, see `fine`
    std::vector<std::int32_t> cells;
    std::int32_t* row(int y) { return &cells[std::size_t(y) * width]; }
};

void fill(Mask& mask, std::vector<Point> points, bool cut) {
    make_clockwise(points);
    struct Crossing {
        double x;
        int way;
    };
    std::vector<Crossing> crossings;
    double low = 1e9, high = -1e9;
    for (Point p : points) {
        low = std::min(low, p.y);
        high = std::max(high, p.y);
    }
    const int first = std::max(0, int(std::floor(low)) - mask.top),
              last = std::min(mask.height - 1, int(high + 1) - mask.top);
    for (int y = first; y <= last; ++y) {
        const double middle = y + mask.top + 0.5;
        crossings.clear();
        for (std::size_t i = 0; i < points.size(); ++i) {
            const Point a = points[i], b = points[i + 1 == points.size() ? 0 : i + 1];
            if ((a.y <= middle) == (b.y <= middle)) continue;
            crossings.push_back({a.x + (middle - a.y) * (b.x - a.x) / (b.y - a.y), a.y <= middle ? 1 : -1});
        }
        std::sort(crossings.begin(), crossings.end(), [](auto& a, auto& b) { return a.x < b.x; });
        int depth = 0;
        for (std::size_t i = 0; i + 1 < crossings.size(); ++i) {
            depth += crossings[i].way;
            if (!depth) continue;
            const int from = std::clamp(int(std::ceil(crossings[i].x - 0.5)) - mask.left, 0, mask.width);
            const int to = std::clamp(int(std::ceil(crossings[i + 1].x - 0.5)) - mask.left, 0, mask.width);
            if (from < to) std::fill(mask.row(y) + from, mask.row(y) + to, cut ? 0 : 1);
        }
    }
}

// Blurs each row with three box blurs of radius r and makes it a column: two calls blur the whole mask. It counts in
// whole numbers, so that all machines get the same result.
Mask blurred_and_turned(Mask mask, int r) {
    Mask result{mask.top, mask.left, mask.height, mask.width, std::vector<std::int32_t>(mask.cells.size())};
    const int side = 2 * r + 1;
    std::vector<std::int32_t> line(std::size_t(mask.width + side));  // a row with room at both ends
    for (int y = 0; y < mask.height; ++y) {
        std::int32_t* row = mask.row(y);
        for (int pass = 0; pass < 3; ++pass) {
            std::copy(row, row + mask.width, &line[r + 1]);
            std::int32_t total = std::accumulate(&line[0], &line[side], 0);
            for (int x = 0; x < mask.width; ++x) row[x] = total += line[x + side] - line[x];
        }
        for (int x = 0; x < mask.width; ++x) result.row(x)[y] = row[x];
    }
    return result;
}

// The radius of the blur for a part that covers so many of the small squares.
int softness(double area) {
    const double spread = std::clamp(0.16 * std::sqrt(area), 0.6 * fine, 3.7 * fine);
    return std::max(1, int((std::sqrt(4 * spread * spread + 1) - 1) / 2 + 0.5));
}

constexpr signed char none = 99;  // in a list of tone steps: the pixel is outside the part
}

Shape::Shape(std::vector<Piece> p) : pieces(std::move(p)) {}
Shape::Shape(const Shape&) = default;
Shape::Shape(Shape&&) noexcept = default;
Shape& Shape::operator=(Shape other) noexcept {
    pieces.swap(other.pieces);
    return *this;
}
Shape::~Shape() = default;

Shape Shape::moved(double dx, double dy) const {
    return each(*this, [=](Point p) { return Point{p.x + dx, p.y + dy}; });
}
Shape Shape::turned(double degrees, Point about) const {
    const double c = maths::cos(radians(degrees)), s = maths::sin(radians(degrees));
    return each(*this, [=](Point p) {
        const double x = p.x - about.x, y = p.y - about.y;
        return Point{about.x + x * c - y * s, about.y + x * s + y * c};
    });
}
Shape Shape::scaled(double x, double y, Point about) const {
    return each(*this, [=](Point p) { return Point{about.x + (p.x - about.x) * x, about.y + (p.y - about.y) * y}; });
}

Shape operator+(Shape a, const Shape& b) {
    a.pieces.insert(a.pieces.end(), b.pieces.begin(), b.pieces.end());
    return a;
}
Shape operator-(Shape a, const Shape& b) {
    for (auto piece : b.pieces) {
        piece.cut = true;
        a.pieces.push_back(piece);
    }
    return a;
}

Shape ellipse(double x, double y, double rx, double ry, double degrees) {
    const int corners = std::max(12, int(3 * std::max(rx, ry)));
    std::vector<Point> points;
    for (int i = 0; i < corners; ++i) {
        const double a = 2 * pi * i / corners;
        points.push_back({x + rx * maths::cos(a), y + ry * maths::sin(a)});
    }
    const Shape shape = polygon(points);
    return degrees ? shape.turned(degrees, {x, y}) : shape;
}

Shape box(double left, double top, double right, double bottom) {
    return polygon({{left, top}, {right, top}, {right, bottom}, {left, bottom}});
}

Shape polygon(const std::vector<Point>& points) { return {{{points, false}}}; }
Shape polygon(std::initializer_list<Point> points) { return polygon(std::vector(points)); }

Shape smooth(std::initializer_list<Point> points) { return smooth(std::vector(points)); }
Shape smooth(const std::vector<Point>& points) {
    const std::size_t n = points.size();
    std::vector<Point> round;
    for (std::size_t i = 0; i < n; ++i) {
        const Point a = points[(i + n - 1) % n], b = points[i], c = points[(i + 1) % n], d = points[(i + 2) % n];
        for (int step = 0; step < 6; ++step) {
            const double t = step / 6.0, t2 = t * t, t3 = t2 * t;
            const auto mix = [&](double p, double q, double r, double s) {
                return 0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t2 + (3 * q - p - 3 * r + s) * t3);
            };
            round.push_back({mix(a.x, b.x, c.x, d.x), mix(a.y, b.y, c.y, d.y)});
        }
    }
    return polygon(round);
}

Shape limb(std::initializer_list<Joint> joints) { return limb(std::vector(joints)); }
Shape limb(const std::vector<Joint>& joints) {
    Shape shape;
    for (std::size_t i = 0; i < joints.size(); ++i) {
        const Joint a = joints[i];
        shape = shape + ellipse(a.x, a.y, a.radius, a.radius);
        if (i + 1 == joints.size()) break;
        const Joint b = joints[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, length = std::sqrt(dx * dx + dy * dy);
        if (length < 1e-6) continue;
        const double nx = -dy / length, ny = dx / length;
        shape = shape + polygon({{a.x + nx * a.radius, a.y + ny * a.radius},
                                 {b.x + nx * b.radius, b.y + ny * b.radius},
                                 {b.x - nx * b.radius, b.y - ny * b.radius},
                                 {a.x - nx * a.radius, a.y - ny * a.radius}});
    }
    return shape;
}

Shape star(double x, double y, double outer, double inner, int tips, double degrees) {
    std::vector<Point> points;
    for (int i = 0; i < 2 * tips; ++i) {
        const double a = radians(degrees - 90 + 180.0 * i / tips), r = i % 2 ? inner : outer;
        points.push_back({x + r * maths::cos(a), y + r * maths::sin(a)});
    }
    return polygon(points);
}

Paint::Paint(Colour c) : middle(c) {}
Paint flat(Colour c) {
    Paint paint = c;
    paint.darkest = paint.lightest = 0;
    return paint;
}
Paint edgeless(Colour c) {
    Paint paint = flat(c);
    paint.edge = false;
    return paint;
}
Paint inside(Paint paint) {
    paint.inside = true;
    paint.edge = false;
    return paint;
}
Paint bright(Colour c) {
    Paint paint = c;
    paint.darkest = 0;
    return paint;
}

Drawing::Drawing(int width, int height, Point o, double s)
    : picture(width, height), origin(o), scale(s), lights(picture.pixels.size(), 0) {}
Drawing::Drawing(const Drawing&) = default;
Drawing::Drawing(Drawing&&) noexcept = default;
Drawing& Drawing::operator=(Drawing&&) noexcept = default;
Drawing::~Drawing() = default;

Point Drawing::place(Point p) const {
    if (bend) p = bend(p);
    return {origin.x + p.x * scale, origin.y + p.y * scale};
}

void Drawing::part(const Paint& paint, const Shape& shape) {
    std::vector<Shape::Piece> pieces = shape.pieces;
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    for (auto& piece : pieces) {
        if (bend) {  // adds points on long edges, so that they can bend
            std::vector<Point> more;
            for (std::size_t i = 0; i < piece.points.size(); ++i) {
                const Point a = piece.points[i], b = piece.points[(i + 1) % piece.points.size()];
                const int steps = 1 + int(std::max(std::fabs(b.x - a.x), std::fabs(b.y - a.y)) / 3);
                for (int k = 0; k < steps; ++k)
                    more.push_back({a.x + (b.x - a.x) * k / steps, a.y + (b.y - a.y) * k / steps});
            }
            piece.points = more;
        }
        for (Point& p : piece.points) {
            p = place(p);
            p = {p.x * fine, p.y * fine};
            if (piece.cut) continue;
            left = std::min(left, p.x);
            right = std::max(right, p.x);
            top = std::min(top, p.y);
            bottom = std::max(bottom, p.y);
        }
    }
    // The pixels that the part covers, with room round them for its edge and the blur. What is far outside the picture
    // is left out.
    left = std::floor(left / fine);
    top = std::floor(top / fine);
    right = std::floor(right / fine) + 1;
    bottom = std::floor(bottom / fine) + 1;
    const int room = softness((right - left) * (bottom - top) * fine * fine) / fine + 2;
    constexpr int margin = 24;
    const int x0 = int(std::max<double>(left - room, -margin)) * fine;
    const int y0 = int(std::max<double>(top - room, -margin)) * fine;
    const int x1 = int(std::min<double>(right + room, picture.width + margin)) * fine;
    const int y1 = int(std::min<double>(bottom + room, picture.height + margin)) * fine;
    if (x0 >= x1 || y0 >= y1) return;
    Mask mask{x0, y0, x1 - x0, y1 - y0, {}};
    mask.cells.assign(std::size_t(mask.width) * mask.height, 0);
    for (const auto& piece : pieces) fill(mask, piece.points, piece.cut);

    const int area = std::accumulate(mask.cells.begin(), mask.cells.end(), 0);
    if (area == 0) return;
    // A part is lit like a cushion: its blurred shape has slopes, and those that face the upper left are light.
    const bool lit = paint.darkest != 0 || paint.lightest != 0;
    Mask soft;
    double strength = 0;
    if (lit) {
        const int r = softness(area);
        soft = blurred_and_turned(blurred_and_turned(mask, r), r);
        const double side = 2 * r + 1, whole = side * side * side * side * side * side;
        strength = paint.light * std::sqrt((side * side - 1) / 4) / whole;
    }

    // The tone step of each pixel of this part: -2, dark, to 2, light; `none` outside.
    const int wide = mask.width / fine, high = mask.height / fine;
    std::vector<signed char> steps(std::size_t(wide) * high, none);
    const auto step = [&](int x, int y) -> signed char& { return steps[std::size_t(y) * wide + x]; };
    for (int y = 1; y < high - 1; ++y)
        for (int x = 1; x < wide - 1; ++x) {
            int covered = 0;
            double light = 0;
            for (int j = y * fine; j < (y + 1) * fine; ++j)
                for (int i = x * fine; i < (x + 1) * fine; ++i) {
                    if (!mask.row(j)[i]) continue;
                    ++covered;
                    if (!lit) continue;
                    const auto* here = soft.row(j) + i;
                    light += 0.75 * (double(here[1]) - here[-1]) + (double(here[mask.width]) - here[-mask.width]);
                }
            if (covered < (fine * fine + 1) / 2) continue;
            light *= strength / covered;
            const int tone = light > 0.66 ? 2 : light > 0.30 ? 1 : light < -0.62 ? -2 : light < -0.24 ? -1 : 0;
            step(x, y) = static_cast<signed char>(std::clamp(tone, paint.darkest, paint.lightest));
        }

    // A single pixel with a tone of its own takes the tone of its neighbours.
    const auto rough = steps;
    for (int y = 1; lit && y < high - 1; ++y)
        for (int x = 1; x < wide - 1; ++x) {
            const std::size_t at = std::size_t(y) * wide + x;
            if (rough[at] == none) continue;
            const signed char round[] = {rough[at - 1], rough[at - std::size_t(wide)], rough[at + 1],
                                         rough[at + std::size_t(wide)]};
            int alike = 0, best = 0;
            signed char most = rough[at];
            for (signed char a : round) {
                if (a == rough[at]) ++alike;
                const int votes = a == none ? 0 : int(std::count(std::begin(round), std::end(round), a));
                if (votes > best) {
                    best = votes;
                    most = a;
                }
            }
            if (!alike && best > 0) steps[at] = most;
        }

    const int dx = mask.left / fine, dy = mask.top / fine;
    const Colour edge = of(ramp(paint.middle), 1);
    if (paint.edge)
        for (int y = 1; y < high - 1; ++y)
            for (int x = 1; x < wide - 1; ++x)
                if (step(x, y) == none && picture.at(x + dx, y + dy) != clear &&
                    (step(x - 1, y) != none || step(x + 1, y) != none || step(x, y - 1) != none ||
                     step(x, y + 1) != none))
                    picture.dot(x + dx, y + dy, edge);
    for (int y = 1; y < high - 1; ++y)
        for (int x = 1; x < wide - 1; ++x) {
            const int px = x + dx, py = y + dy;
            if (step(x, y) == none || !picture.has(px, py) || (paint.inside && picture.at(px, py) == clear)) continue;
            picture.dot(px, py, lighter(paint.middle, step(x, y)));
            lights[std::size_t(py) * picture.width + px] = step(x, y);
        }
}

void Drawing::pair(const Paint& paint, const Shape& shape) {
    part(paint, shape);
    part(paint, shape.mirrored());
}

void Drawing::band(Colour middle, const Shape& shape) {
    const Picture before = picture;
    const auto kept = lights;
    Paint paint = inside(flat(middle));
    part(paint, shape);
    for (std::size_t i = 0; i < kept.size(); ++i)
        if (picture.pixels[i] == middle && before.pixels[i] != middle) picture.pixels[i] = lighter(middle, kept[i]);
    lights = kept;
}

void Drawing::dot(double x, double y, Colour c) { bar(x, y, 1, 1, c); }
void Drawing::bar(double x, double y, int width, int height, Colour c) {
    const Point p = place({x, y});
    picture.rect(int(std::floor(p.x + 0.01)), int(std::floor(p.y + 0.01)), width, height, c);
}
void Drawing::line(Point from, Point to, Colour c) {
    const Point a = place(from), b = place(to);
    picture.line(int(std::floor(a.x)), int(std::floor(a.y)), int(std::floor(b.x)), int(std::floor(b.y)), c);
}
void Drawing::rows(double x, double y, std::string_view text, const std::vector<Picture::Key>& key) {
    const Point p = place({x, y});
    picture.rows(int(std::floor(p.x + 0.01)), int(std::floor(p.y + 0.01)), text, key);
}
void Drawing::rows(double x, double y, std::string_view text, std::initializer_list<Picture::Key> key) {
    rows(x, y, text, std::vector(key));
}

Picture Drawing::finish(Colour line) {
    if (line != clear) outline(picture, line);
    return picture;
}
