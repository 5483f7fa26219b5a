#pragma once
#include <algorithm>
#include <cmath>

#include "registry.h"
#include "runtime/maths.h"

// Helpers for the large drawings on floors and behind rooms.

// A random number from 0 to sides - 1, always the same for the same a and b, so that a picture never changes.
inline int lot(int a, int b, int sides) {
    return int((unsigned(a * 7919 + b * 104729 + 17) * 2654435761u >> 12) % unsigned(sides));
}

// Whether time has worn this pixel away. This happens in patches; `much`: -1 leaves hardly any pixel, 3 leaves all.
inline bool gone(int x, int y, double much = 1.15) {
    return maths::sin(x * 0.19 + y * 0.07) + maths::sin(y * 0.23 - x * 0.05) + maths::sin(x * 0.043 + 1) > much;
}

// The old writing of the ruins: each `sign` has 5 x 5 dots; tells whether the dot in column i, row j is cut.
inline bool stroke(int sign, int i, int j) {
    return j == lot(sign, 1, 5) || i == lot(sign, 2, 5) || lot(sign, i * 5 + j, 6) == 0;
}

// Calls paint(x, y, out) for each pixel of an ellipse that fills the picture; `out` is 0 in its middle, 1 at its rim.
template <class Do>
void oval(const Sprite& s, Do paint) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x)
            if (const double out = std::hypot((x + 0.5 - rx) / rx, (y + 0.5 - ry) / ry); out < 1) paint(x, y, out);
}

// The direction from the picture's middle to a pixel, counted clockwise in whole turns: 0.5 is left, 0.75 up, 1 right,
// 1.25 down, and 1.5 left again.
inline double turn_at(const Sprite& s, int x, int y) {
    return maths::atan2((y + 0.5) * 2 / s.height - 1, (x + 0.5) * 2 / s.width - 1) / (2 * pi) + 1;
}

// How many pixels a place is away from the nearest side of the picture.
inline int border(const Sprite& s, int x, int y) { return std::min({x, y, s.width - 1 - x, s.height - 1 - y}); }

// A picture in which colour(x, y) gives each pixel its colour.
template <class Do>
Picture painted(const Sprite& s, Do colour) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) p.dot(x, y, colour(x, y));
    return p;
}

// An ellipse that fills the picture, in which colour(x, y, out) gives each pixel its colour.
template <class Do>
Picture disc(const Sprite& s, Do colour) {
    Picture p(s.width, s.height);
    oval(s, [&](int x, int y, double out) { p.dot(x, y, colour(x, y, out)); });
    return p;
}

// The same drawing, but see-through, as if many feet had worn it away: of the ground below it, one third shines through
// rubbed() and two thirds through faded().
std::function<Picture(const Sprite&)> rubbed(Picture (*draw)(const Sprite&));
std::function<Picture(const Sprite&)> faded(Picture (*draw)(const Sprite&));

// The same drawing on a low platform, onto which one steps: its edge is lit, and below it one sees 4 px of its side, and
// its shadow. All of that fits into the sprite. The side is made of what the drawing's rim is made of, or of `stone` if
// the drawing is see-through.
// So is each round floor that somebody has built. What is painted on the ground, cut into it or worn is level, and so is
// what a carpet or rails run over.
std::function<Picture(const Sprite&)> raised(std::function<Picture(const Sprite&)> draw, Colour stone = clear);
Family::Row raised(const Family::Row& drawing);

// A curved line over the ground through some points: rails, tracks, roots, paths.
class Way {
  public:
    explicit Way(std::vector<Point> turns);
    // Calls paint(x, y, off, along) for each pixel that is less than `wide` away from the line: `off` is how far to its
    // right (left: below 0), `along` how far from its beginning.
    template <class Do>
    void on(const Picture& p, double wide, Do paint) const {
        for (int y = 0; y < p.height; ++y)
            for (int x = 0; x < p.width; ++x)
                if (const Place here = nearest(x + 0.5, y + 0.5, wide); std::fabs(here.off) < wide)
                    paint(x, y, here.off, here.along);
    }

  private:
    struct Place {
        double off, along;
    };
    Place nearest(double x, double y, double wide) const;  // off: 1e9 if the line is `wide` px away or more
    std::vector<Point> points;
    std::vector<double> lengths;  // from each point to the next
};

// Like Way::on(), but for a line with sharp corners.
template <class Do>
void jagged(const std::vector<Point>& turns, double wide, Do paint) {
    double walked = 0;
    for (std::size_t i = 0; i + 1 < turns.size(); ++i) {
        const Point a = turns[i], b = turns[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, length = std::hypot(dx, dy);
        for (int y = int(std::min(a.y, b.y) - wide); y <= std::max(a.y, b.y) + wide; ++y)
            for (int x = int(std::min(a.x, b.x) - wide); x <= std::max(a.x, b.x) + wide; ++x) {
                const double u = x + 0.5 - a.x, v = y + 0.5 - a.y, along = (u * dx + v * dy) / length;
                const double off = (dx * v - dy * u) / length;
                if (along > -1 && along < length + 1 && std::fabs(off) < wide) paint(x, y, off, walked + along);
            }
        walked += length;
    }
}

// A piece of ground that has broken into flat pieces of about `wide` x `high` pixels. piece() finds the piece to which
// the pixel (x, y) belongs. `edge`: 0 if this pixel lies at a crack, larger towards the middle of the piece.
struct Piece {
    int column, row;
    double edge;
};
Piece piece(double x, double y, double wide, double high);

// A cross of pixels, `reach` long to each side: a star, a spark, a small flower.
void glint(Picture& p, int x, int y, int reach, Colour c);

// A toy train that goes round the middle of the picture, engine first.
struct ToyTrain {
    double rx, ry;               // the track's radii
    std::vector<Colour> wagons;  // the first one is the engine
    double place, apart;         // where the engine is, and the way from wagon to wagon; 1 is once round
    int wide, high;              // a wagon, with its outline
    bool detailed;               // with wheels, and a light on the funnel
};
void drive(Picture& p, const ToyTrain& train);

// A line of chalk, with gaps, as if on rough stones.
void chalk(Picture& p, const std::vector<Point>& line, Colour c);
std::vector<Point> round_line(double x, double y, double rx, double ry);
std::vector<Point> box_line(double x, double y, double wide, double high);
