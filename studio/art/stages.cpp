#include "stages.h"

#include <algorithm>

Way::Way(std::vector<Point> turns) : points(std::move(turns)) {
    for (int time = 0; time < 3; ++time) {  // each time cuts off every corner, so that the line gets round
        std::vector<Point> round{points.front()};
        for (std::size_t i = 0; i + 1 < points.size(); ++i) {
            const Point a = points[i], b = points[i + 1];
            round.push_back({a.x * 0.75 + b.x * 0.25, a.y * 0.75 + b.y * 0.25});
            round.push_back({a.x * 0.25 + b.x * 0.75, a.y * 0.25 + b.y * 0.75});
        }
        round.push_back(points.back());
        points = std::move(round);
    }
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        lengths.push_back(std::hypot(points[i + 1].x - points[i].x, points[i + 1].y - points[i].y));
}

Way::Place Way::nearest(double x, double y, double wide) const {
    Place best{1e9, 0};
    double least = wide, walked = 0;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const Point a = points[i], b = points[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, length = lengths[i], reach = least + 1;
        if (length == 0) continue;
        if (x < std::min(a.x, b.x) - reach || x > std::max(a.x, b.x) + reach || y < std::min(a.y, b.y) - reach ||
            y > std::max(a.y, b.y) + reach) {
            walked += length;
            continue;
        }
        const double part = std::fmin(1, std::fmax(0, ((x - a.x) * dx + (y - a.y) * dy) / (length * length)));
        const double far = std::hypot(x - a.x - part * dx, y - a.y - part * dy);
        if (far < least) {
            least = far;
            best = {(dx * (y - a.y) - dy * (x - a.x)) < 0 ? -far : far, walked + part * length};
        }
        walked += length;
    }
    return best;
}

namespace {
std::function<Picture(const Sprite&)> seen_through(Picture (*draw)(const Sprite&), Colour (*thin)(Colour)) {
    return [=](const Sprite& s) {
        Picture p = draw(s);
        for (Colour& c : p.pixels)
            if (c != clear && c <= teal5) c = thin(c);
        return p;
    };
}
}

std::function<Picture(const Sprite&)> rubbed(Picture (*draw)(const Sprite&)) { return seen_through(draw, glass); }
std::function<Picture(const Sprite&)> faded(Picture (*draw)(const Sprite&)) { return seen_through(draw, veil); }

namespace {
constexpr int thickest = 3;  // px: the outline of a round drawing

// The colour of a round drawing next to the pixel (x, y) of its outline; at a joint that is the outline's own.
Colour rim(const Picture& round, int x, int y) {
    const double rx = round.width / 2.0, ry = round.height / 2.0;
    Colour c = round.at(x, y);
    for (int in = 1; in <= thickest && c == round.at(x, y); ++in) {
        const double nearer = 1 - in / ry;
        c = round.at(int(rx + (x + 0.5 - rx) * nearer), int(ry + (y + 0.5 - ry) * nearer));
    }
    return c;
}
}

std::function<Picture(const Sprite&)> raised(std::function<Picture(const Sprite&)> draw, Colour stone) {
    return [draw = std::move(draw), stone](const Sprite& s) {
        constexpr int side = 4, shadow = 4;  // px; a shadow falls half as far down as to the right
        Sprite top = s;
        top.width -= shadow;
        top.height -= side + shadow / 2;
        const Picture round = draw(top);
        Picture p(s.width, s.height), platform = p;
        platform.paste(round, 0, 0);
        for (int x = 0; x < round.width; ++x) {
            int y = round.height - 1;
            while (y >= 0 && round.at(x, y) == clear) --y;
            if (y < 0) continue;
            const Colour c = stone ? stone : rim(round, x, y);
            for (int up = 0; up < (stone ? 1 : thickest) && round.at(x, y - up) == round.at(x, y); ++up)
                platform.dot(x, y - up, lighter(c));
            platform.rect(x, y + 1, 1, side - 1, dim(lighter(c, -1), 0.75));
            platform.dot(x, y + side, dim(c, 0.35));
            for (int i = 1; i <= shadow; ++i) p.rect(x + i, y + 1 + i / 2, 1, side, veil(night1));
        }
        p.paste(platform, 0, 0);
        return p;
    };
}
Family::Row raised(const Family::Row& drawing) { return {drawing.pattern, raised(drawing.draw)}; }

void glint(Picture& p, int x, int y, int reach, Colour c) {
    p.rect(x - reach, y, 2 * reach + 1, 1, c);
    p.rect(x, y - reach, 1, 2 * reach + 1, c);
}

void drive(Picture& p, const ToyTrain& train) {
    for (int i = int(train.wagons.size()) - 1; i >= 0; --i) {
        const double turn = 2 * pi * (train.place - i * train.apart);
        const int x = int(p.width / 2.0 + train.rx * maths::cos(turn)),
                  y = int(p.height / 2.0 + train.ry * maths::sin(turn)), left = x - train.wide / 2;
        const Colour c = train.wagons[std::size_t(i)];
        p.rect(left, y - 5, train.wide, train.high, night1);
        p.rect(left + 1, y - 4, train.wide - 2, train.high - 3, c);
        p.rect(left + 1, y - 4, train.wide - 2, 1, lighter(c));
        if (train.detailed)
            for (const int wheel : {x - 2, x + 1}) p.rect(wheel, y + 1, 2, 1, steel4);
        if (i > 0) continue;
        p.rect(x - 1, y - 7, 3, 3, night1);  // the funnel
        if (train.detailed) p.rect(x, y - 6, 1, 2, steel5);
    }
}

void chalk(Picture& p, const std::vector<Point>& line, Colour c) {
    for (std::size_t i = 1; i < line.size(); ++i) {
        const Point from = line[i - 1], to = line[i];
        const int steps = int(std::max(std::fabs(to.x - from.x), std::fabs(to.y - from.y))) + 1;
        for (int j = 0; j <= steps; ++j) {
            const int x = int(from.x + (to.x - from.x) * j / steps), y = int(from.y + (to.y - from.y) * j / steps);
            if (lot(x, y, 7) == 0 || gone(x, y, 2.2)) continue;
            p.dot(x, y, c);
            if (lot(y, x, 3)) p.dot(x + 1, y, c);
        }
    }
}

std::vector<Point> round_line(double x, double y, double rx, double ry) {
    std::vector<Point> points;
    for (int i = 0; i <= 16; ++i) points.push_back({x + rx * maths::cos(pi * i / 8), y + ry * maths::sin(pi * i / 8)});
    return points;
}

std::vector<Point> box_line(double x, double y, double wide, double high) {
    return {{x, y}, {x + wide, y}, {x + wide, y + high}, {x, y + high}, {x, y}};
}

Piece piece(double x, double y, double wide, double high) {
    Piece best{0, 0, 0};
    double least = 1e9, second = 1e9;
    const int i = int(std::floor(x / wide)), j = int(std::floor(y / high));
    for (int row = j - 1; row <= j + 1; ++row)
        for (int column = i - 1; column <= i + 1; ++column) {
            const double u = column + 0.15 + 0.07 * lot(column, row, 11), v = row + 0.15 + 0.07 * lot(row, column, 11);
            const double far = std::hypot(x / wide - u, y / high - v);
            if (far < least) {
                second = least;
                least = far;
                best.column = column;
                best.row = row;
            } else if (far < second) {
                second = far;
            }
        }
    best.edge = second - least;
    return best;
}
