#include "painting/wear.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <utility>

#include "painting/pictures.h"
#include "painting/uneven.h"
#include "runtime/room.h"

namespace {
constexpr int off_the_road = 11, on_a_road = 7, varies = 4, beside_a_wall = 18;  // what a step costs
constexpr int drawn_path = 96;   // px: smaller drawings on the floor lead nowhere
constexpr double many = 0.43;    // from which wear on one sees it
constexpr double ragged = 0.15;  // how much the edges of ways vary

Box solid_box(const Placed& one) {
    const Box box = one.width > 0 ? Box{-one.width / 2, -one.height / 2, one.width / 2, one.height / 2}
                                  : info(info(one.kind).sprite).box;
    return {one.x + box.left, one.y + box.top, one.x + box.right, one.y + box.bottom};
}
}

Wear::Wear(const Map& map, std::vector<int> floors)
    : floors_(std::move(floors)),
      columns_(map.width / step + 1),
      rows_(map.height / step + 1),
      costs_(std::size_t(columns_) * rows_),
      worn_(costs_.size()) {
    find_roads(map);
    find_walls(map);
    std::vector<Goal> goals;
    for (const Placed& one : map.placed) {
        const TypeInfo& type = info(one.kind);
        const auto words = [&](const char* name) { return words_of(one.settings, name); };
        const bool door = !words("targetRoom").empty(), busy = words("busy") == "1",
                   person = !type.solid && type.sprite && gait::shows_people(info(type.sprite).gait);
        const int place = door || busy || person ? nearest(one.x, one.y) : -1;
        if (place >= 0 && std::ranges::find(goals, place, &Goal::place) == goals.end())
            goals.push_back({place, door || busy ? 1 : 0.25f, door});
    }
    // Everybody comes through a door.
    std::stable_partition(goals.begin(), goals.end(), [](const Goal& one) { return one.door; });
    std::vector<Way> ways;
    for (std::size_t i = 0; i < goals.size() && goals[i].door; ++i) {
        const std::span from = std::span(goals).subspan(i + 1);
        find_ways(ways, goals[i].place, from);
        for (const Goal& one : from)
            for (int place = one.place; place >= 0; place = ways[place].next) worn_[place] += one.people;
    }
    soften();
}

void Wear::find_roads(const Map& map) {
    // All prefer the same ground, so that their ways join.
    const auto go = [&](int column, int row, int usually) {
        const double cost = usually + varies * uneven(column / 2.5, row / 2.5, 11);
        costs_[row * columns_ + column] = static_cast<std::uint8_t>(cost);
    };
    const auto road = [&](int column, int row) {
        return floors_[std::min(row, map.rows - 1) * map.columns + std::min(column, map.columns - 1)] < 0;
    };
    for (int row = 1; row + 1 < rows_; ++row)
        for (int column = 1; column + 1 < columns_; ++column) {
            const bool wide =
                road(column - 1, row) && road(column + 1, row) && road(column, row - 1) && road(column, row + 1);
            go(column, row, wide ? on_a_road : off_the_road);
        }
    for (const Placed& one : map.placed) {
        const Sprite sprite = info(one.kind).sprite;
        if (one.depth <= 0 || !sprite || info(sprite).width < drawn_path || info(sprite).height < drawn_path) continue;
        pixman_image_t* const drawing = picture(sprite, 0);
        const int left = int(one.x - info(sprite).x), top = int(one.y - info(sprite).y),
                  width = pixman_image_get_width(drawing), height = pixman_image_get_height(drawing);
        for (int row = 1; row + 1 < rows_; ++row)
            for (int column = 1; column + 1 < columns_; ++column) {
                const int x = column * step - left, y = row * step - top;
                if (x >= 0 && y >= 0 && x < width && y < height &&
                    pixman_image_get_data(drawing)[y * pixman_image_get_stride(drawing) / 4 + x] >> 24 > 127)
                    go(column, row, on_a_road);
            }
    }
}

void Wear::find_walls(const Map& map) {
    const auto each_place = [&](const Placed& wall, int aside, int down, const auto& change) {
        const Box box = solid_box(wall);
        const int left = std::max(1, int(std::floor((box.left - aside) / step)) + 1),
                  right = std::min(columns_ - 2, int(std::ceil((box.right + aside) / step)) - 1),
                  lowest = std::min(rows_ - 2, int(std::ceil((box.bottom + down) / step)) - 1);
        for (int row = std::max(1, int(std::floor((box.top - down) / step)) + 1); row <= lowest; ++row)
            for (int column = left; column <= right; ++column) change(row * columns_ + column);
    };
    // Layers whose walls stop only those who are on one level, such as a bridge. Things stop everybody.
    std::map<int, std::vector<const Placed*>> levels;
    std::vector<const Placed*> walls;
    for (const Placed& one : map.placed) {
        const TypeInfo& type = info(one.kind);
        if (!type.solid || !one.when.empty() || one.removed_with) continue;
        const std::string& layer = map.layers[one.layer].name;
        const bool level = one.width > 0 && layer != "Collision" && layer.find("Collision") != layer.npos;
        (level ? levels[one.layer] : walls).push_back(&one);
        each_place(one, 16, 12,
                   [&](int place) { costs_[place] = std::max<std::uint8_t>(costs_[place], beside_a_wall); });
    }
    for (const Placed* one : walls) each_place(*one, 6, 6, [&](int place) { costs_[place] = 0; });
    std::vector<std::uint8_t> shut(costs_.size());  // on so many levels
    for (const auto& [layer, its_walls] : levels) {
        const std::vector<std::uint8_t> before = shut;
        for (const Placed* one : its_walls) each_place(*one, 6, 6, [&](int place) { shut[place] = before[place] + 1; });
    }
    for (std::size_t place = 0; place < costs_.size(); ++place)
        if (!levels.empty() && shut[place] == levels.size()) costs_[place] = 0;
}

int Wear::nearest(double x, double y) const {
    constexpr int reach = 3;  // places to each side: who stands behind a counter is met in front of it
    const int column = int(x) / step, row = int(y) / step;
    int found = -1;
    double least = reach * step;
    for (int j = std::max(0, row - reach); j <= std::min(rows_ - 1, row + reach); ++j)
        for (int i = std::max(0, column - reach); i <= std::min(columns_ - 1, column + reach); ++i) {
            const double away = std::hypot(i * step - x, j * step - y);
            if (away >= least || !costs_[j * columns_ + i]) continue;
            least = away;
            found = j * columns_ + i;
        }
    return found;
}

// Finds the shortest ways from these goals to a place.
void Wear::find_ways(std::vector<Way>& ways, int to, std::span<const Goal> from) const {
    constexpr int rounds = 32;      // more than any step costs
    constexpr int furthest = 3000;  // some 300 steps: nobody walks on
    ways.assign(costs_.size(), {});
    std::array<std::vector<int>, rounds> open;  // by how far away they are
    const std::array straight{-columns_, -1, 1, columns_},
        aslant{-columns_ - 1, -columns_ + 1, columns_ - 1, columns_ + 1};
    ways[to].away = 0;
    open[0].push_back(to);
    for (int now = 0, idle = 0; idle < rounds && now < furthest && !from.empty(); ++now, ++idle) {
        std::vector<int>& here = open[now % rounds];
        for (const int at : here) {
            if (ways[at].away != now) continue;
            idle = 0;
            const auto go = [&](int back, int far) {
                if (far >= ways[back].away) return;
                ways[back] = {at, far};
                open[far % rounds].push_back(back);
            };
            for (const int way : straight)
                if (const int cost = costs_[at + way]) go(at + way, now + cost);
            for (const int way : aslant)
                if (const int cost = costs_[at + way]) go(at + way, now + cost * 7 / 5);
        }
        here.clear();
        while (!from.empty() && ways[from.back().place].away <= now) from = from.first(from.size() - 1);
    }
}

// Nobody walks exactly where the others do.
void Wear::soften() {
    std::vector<float> before;
    for (const int way : {1, columns_}) {
        before = worn_;
        for (std::size_t i = way; i + way < worn_.size(); ++i)
            worn_[i] = (before[i - way] + 4 * before[i] + before[i + way]) / 6;
    }
    const float half = std::clamp(std::ranges::max(worn_) / 5, 0.2f, 3.0f);
    for (float& it : worn_) it /= it + half;
}

double Wear::at(double x, double y) const {
    const int column = std::clamp(int(x) / step, 0, columns_ - 2), row = std::clamp(int(y) / step, 0, rows_ - 2);
    const double u = x / step - column, v = y / step - row;
    const float* it = &worn_[row * columns_ + column];
    return (it[0] * (1 - u) + it[1] * u) * (1 - v) + (it[columns_] * (1 - u) + it[columns_ + 1] * u) * v;
}

bool Wear::worn(int x, int y) const {
    const double here = at(x, y);
    if (std::fabs(here - many) > ragged) return here > many;
    return here + 0.6 * ragged * uneven(x / 13.0, y / 8.0, 12) + 0.4 * ragged * uneven(x / 5.0, y / 2.5, 13) > many;
}

bool Wear::touches(int x, int y, int size) const {
    return std::max({at(x, y), at(x + size, y), at(x, y + size), at(x + size, y + size)}) > many - ragged;
}

double Wear::shut(double x, double y) const {
    constexpr int reach = 1;
    int walls = 0;
    for (int j = -reach; j <= reach; ++j)
        for (int i = -reach; i <= reach; ++i) {
            const int column = int(x) / step + i, row = int(y) / step + j;
            walls += column < 0 || row < 0 || column >= columns_ || row >= rows_ || !costs_[row * columns_ + column];
        }
    return walls / double((2 * reach + 1) * (2 * reach + 1));
}
