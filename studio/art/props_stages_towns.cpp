// The one large thing of a stage, where people live: the station, the towns, and what is left of one.
#include <algorithm>

#include "stages.h"

namespace {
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
Piece piece(double x, double y, double wide, double high) {
    Piece best{0, 0, 0};
    double least = 1e9, second = 1e9;
    const int i = int(std::floor(x / wide)), j = int(std::floor(y / high));
    for (int row = j - 1; row <= j + 1; ++row)
        for (int column = i - 1; column <= i + 1; ++column) {
            const double u = column + 0.15 + 0.07 * lot(column, row, 11), v = row + 0.15 + 0.07 * lot(row, column, 11);
            const double far = std::hypot(x / wide - u, y / high - v);
            if (far < least)
                second = least, least = far, best.column = column, best.row = row;
            else if (far < second)
                second = far;
        }
    best.edge = second - least;
    return best;
}

// The stones round the crystal tree have turned to crystal, and its roots carry light to every lamp of the square.
Picture crystal_roots(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr double x0 = 288, y0 = 268;
    const bool dark = s.says("off");
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const Piece here = piece(x, y, 30, 15);
            const double far =
                std::hypot((here.column + 0.5) * 30 - x0, ((here.row + 0.5) * 15 - y0) * 1.7) + 9 * lot(here.row, here.column, 7);
            if (far > 216) continue;
            const int shade = lot(here.column, here.row, 5);
            if (far > 120 && shade > 2) continue;  // not every stone, further out
            p.dot(x, y, here.edge < 0.06 ? violet1 : here.edge < 0.13 ? violet3 : dark || shade > 1 ? violet2 : lighter(violet2));
        }
    const std::vector<Point> roots[] = {{{x0, y0}, {262, 214}, {206, 170}, {196, 92}, {144, 60}, {144, 20}},
                                        {{206, 170}, {214, 120}, {192, 84}, {192, 20}},
                                        {{196, 92}, {104, 84}, {60, 48}, {16, 42}, {16, 20}},
                                        {{x0, y0}, {318, 208}, {366, 160}, {362, 84}, {384, 52}, {384, 20}},
                                        {{366, 160}, {418, 110}, {432, 60}, {432, 20}},
                                        {{x0, y0}, {360, 236}, {452, 214}, {508, 178}, {560, 172}},
                                        {{x0, y0}, {214, 258}, {130, 226}, {78, 196}, {0, 186}},
                                        {{x0, y0}, {232, 300}, {158, 306}, {104, 330}, {80, 366}}};
    for (const auto& root : roots)
        jagged(root, 4, [&](int x, int y, double off, double along) {
            const double thick = std::max(1.6, 3.8 - std::hypot(x - x0, y - y0) / 90);
            if (std::fabs(off) > thick) return;
            const double pulse = std::fmod(std::hypot(x - x0, (y - y0) * 1.4) / 130 - s.phase() + 4, 1);
            const bool rim = std::fabs(off) > thick - 1;
            p.dot(x, y,
                  dark           ? (rim ? night2 : violet1)
                  : rim          ? violet1
                  : pulse < 0.12 ? violet5
                  : pulse < 0.3 || std::fmod(along, 17) < 2 ? violet4
                                                            : violet3);
        });
    return p;
}

const Family towns("stages of towns", {{"prop_floor_crystal_roots*", crystal_roots}});
}
