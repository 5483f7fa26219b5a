#pragma once
#include <algorithm>
#include <cmath>

#include "registry.h"
#include "runtime/maths.h"

// What the large drawings of the stages are made with.

// Dice for a place: from 0 up to sides - 1, always the same for the same a and b.
inline int lot(int a, int b, int sides) {
    return int((unsigned(a * 7919 + b * 104729 + 17) * 2654435761u >> 12) % unsigned(sides));
}

// What time has taken away: in patches, `much` from -1 (nearly all) to 3 (nothing).
inline bool gone(int x, int y, double much = 1.15) {
    return maths::sin(x * 0.19 + y * 0.07) + maths::sin(y * 0.23 - x * 0.05) + maths::sin(x * 0.043 + 1) > much;
}

// The first people's writing: signs of 5 x 5 strokes, each number has its own.
inline bool stroke(int sign, int i, int j) {
    return j == lot(sign, 1, 5) || i == lot(sign, 2, 5) || lot(sign, i * 5 + j, 6) == 0;
}

// Calls paint(x, y, out) for the inside of an ellipse that fills the picture; `out` is 0 in the middle, 1 at the rim.
template <class Do>
void oval(const Sprite& s, Do paint) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x)
            if (const double out = std::hypot((x + 0.5 - rx) / rx, (y + 0.5 - ry) / ry); out < 1) paint(x, y, out);
}

// Where round the middle of the picture a place lies: from 0.5 to 1.5, once round.
inline double turn_at(const Sprite& s, int x, int y) {
    return maths::atan2((y + 0.5) * 2 / s.height - 1, (x + 0.5) * 2 / s.width - 1) / (2 * pi) + 1;
}

// How far a place is from the nearest side of the picture.
inline int border(const Sprite& s, int x, int y) { return std::min({x, y, s.width - 1 - x, s.height - 1 - y}); }

// A picture each of whose pixels is what colour(x, y) says.
template <class Do>
Picture painted(const Sprite& s, Do colour) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) p.dot(x, y, colour(x, y));
    return p;
}

// The same, of an ellipse that fills the picture, by colour(x, y, out).
template <class Do>
Picture disc(const Sprite& s, Do colour) {
    Picture p(s.width, s.height);
    oval(s, [&](int x, int y, double out) { p.dot(x, y, colour(x, y, out)); });
    return p;
}

// The same drawing, worn by many feet: the ground shows through, by one third or by two.
std::function<Picture(const Sprite&)> worn(Picture (*draw)(const Sprite&));
std::function<Picture(const Sprite&)> faded(Picture (*draw)(const Sprite&));

// A line over the ground with round bends: rails, tracks, veins, paths.
class Way {
  public:
    explicit Way(std::vector<Point> turns);
    // Calls paint(x, y, off, along) for what is less than `wide` away: `off` is how far to its right (left: below 0),
    // `along` how far from its beginning.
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
    Place nearest(double x, double y, double wide) const;  // far off if nothing is less than `wide` away
    std::vector<Point> points;
    std::vector<double> lengths;  // from each to the next
};

// A line with sharp bends. Calls paint(x, y, off, along) as a Way does.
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

// Broken into flat pieces `wide` x `high` large: which piece a place belongs to, and how far it is from the next one.
struct Piece {
    int column, row;
    double edge;
};
Piece piece(double x, double y, double wide, double high);

// A star, a spark, a small flower: a cross that reaches so far.
void glint(Picture& p, int x, int y, int reach, Colour c);

// A line of chalk: it skips over rough stones, and feet have been on it.
void chalk(Picture& p, const std::vector<Point>& line, Colour c);
std::vector<Point> round_line(double x, double y, double rx, double ry);
std::vector<Point> box_line(double x, double y, double wide, double high);
