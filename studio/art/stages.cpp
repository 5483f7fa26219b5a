#include "stages.h"

Way::Way(std::vector<Point> turns) : points(std::move(turns)) {
    for (int time = 0; time < 3; ++time) {  // every corner is cut off, three times
        std::vector<Point> round{points.front()};
        for (std::size_t i = 0; i + 1 < points.size(); ++i) {
            const Point a = points[i], b = points[i + 1];
            round.push_back({a.x * 0.75 + b.x * 0.25, a.y * 0.75 + b.y * 0.25});
            round.push_back({a.x * 0.25 + b.x * 0.75, a.y * 0.25 + b.y * 0.75});
        }
        round.push_back(points.back());
        points = std::move(round);
    }
}

Way::Place Way::nearest(double x, double y) const {
    Place best{1e9, 0};
    double least = 1e18, walked = 0;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const Point a = points[i], b = points[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, length = std::hypot(dx, dy);
        if (length == 0) continue;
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
