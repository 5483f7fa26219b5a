#include "run/path.h"

#include <algorithm>
#include <queue>

#include "core/state.h"
#include "doors/lifts.h"
#include "overworld/heroine.h"
#include "overworld/suit.h"
#include "puzzles/conveyors.h"
#include "runtime/space.h"
#include "runtime/world.h"

std::string at(double x, double y) { return std::to_string(std::lround(x)) + " " + std::to_string(std::lround(y)); }

const Gate* gate(const Instance& it) { return dynamic_cast<const Gate*>(&it); }
bool shut(Gate& it) { return it.rules && it.rules->shut && it.rules->shut(it); }
static bool asks(const Gate& it) { return it.rules && !it.rules->shut; }

std::vector<Link> links() {
    std::vector<Link> all;
    for (const Handle one : everything()) {
        Instance& it = *one;
        const int layer = static_cast<int>(it.setting("value", Link::as_before));
        if (const auto stops = stops_of(it.kind()); !stops.empty()) {
            for (std::size_t i = 0; i < stops.size(); ++i)
                if (stops[i].room == room())
                    all.push_back({.it = &it,
                                   .x = stops[i].x,
                                   .y = stops[i].y,
                                   .press = it.is("obj_vss_elevator"),
                                   .answer = static_cast<int>(i) + 1});
        } else if (it.is("obj_forsaken_trail_warp")) {
            const int up = static_cast<int>(it.setting("warp_type"));  // 1: up to the bridges, 0: down from them
            all.push_back({.it = &it,
                           .x = it.setting("targetX"),
                           .y = it.setting("targetY"),
                           .on_bridges = up <= 1 ? up : Link::as_before,
                           .layer = layer,
                           .only_on_foot = true,
                           .only_from_bridges = it.setting("touch_type") == 1});
        } else if (it.is("obj_magnesia_bridge_on") || it.is("obj_magnesia_bridge_off")) {
            all.push_back(
                {.it = &it, .stays = true, .on_bridges = it.is("obj_magnesia_bridge_on"), .only_on_foot = true});
        } else if (const auto* belt = one.as<Conveyor>(); belt && belt->way() != Vec{}) {
            const Vec end = carried_off(*belt);
            all.push_back({.it = &it, .x = end.x, .y = end.y});
        } else if (works_as_pad(it)) {
            all.push_back({.it = &it,
                           .stays = true,
                           .pad = true,
                           .press = true,
                           .layer = static_cast<int>(it.setting("collision_zone", walk_layers::ground))});
        } else if (gate(it) && RoomName::find(it.words("targetRoom")) == room() && !asks(*gate(it)) &&
                   !shut(static_cast<Gate&>(it))) {
            all.push_back({.it = &it, .x = it.setting("targetX"), .y = it.setting("targetY"), .layer = layer});
        }
    }
    return all;
}

double Goal::away(const Instance& she, Vec from) const {
    if (things.empty()) return length(point - from);
    double best = 1e9;
    const Box own = box_at(she, from.x, from.y);
    for (const Handle it : things) {
        const Box box = it ? box_of(*it) : Box{};
        const double across = std::max(box.left - own.right, own.left - box.right),
                     down = std::max(box.top - own.bottom, own.top - box.bottom);
        best = std::min(best, std::max(across, down) + 1);
    }
    return std::max(0.0, best);
}
bool Goal::is_here() const {
    if (things.empty()) return length(point - Vec{heroine->x, heroine->y}) < 2.5;
    return std::ranges::any_of(things, [](Handle it) { return it && overlap(*heroine, *it); });
}
Vec Goal::nearest(Vec from) const {
    if (things.empty()) return point;
    Vec best{1e9, 1e9};
    for (const Handle it : things)
        if (const Vec one{it->x, it->y}; it && length(one - from) < length(best - from)) best = one;
    return best;
}
bool Goal::wants(const Instance& it) const {
    return std::ranges::any_of(things, [&](Handle one) { return one.get() == &it; });
}

namespace {
constexpr int never = 1 << 30, nowhere = -1;

class Search {
  public:
    Search(const Goal& goal, const std::vector<Link>& links) : goal_(goal), links_(links) {}

    Plan run() {
        begin(Footing::now(), {heroine->x, heroine->y});
        return spread() ? trace(goal_from_) : Plan{.way = {}, .barred = obstacle()};
    }
    std::vector<Reached> run(const std::vector<std::pair<Footing, Vec>>& from) {
        for (const auto& [footing, place] : from) begin(footing, place);
        spread();
        for (std::size_t node = 0; node < cost_.size(); ++node)
            if (const int place = static_cast<int>(node) % cells(); cost_[node] < never)
                levels_[node / index(cells())].floor.reach(place);
        return std::move(levels_);
    }

  private:
    // What a way costs besides its steps. What a player would rather avoid costs more.
    static constexpr int link = 300, pressed_link = 1500, close_to_a_wall = 15, past_enemies = 5000;
    static constexpr int short_of_point = 20, short_of_thing = 200;  // each px between the end of the way and the goal
    struct Step {
        int cost, node;
        bool operator<(const Step& other) const { return cost > other.cost; }
    };
    static std::size_t index(int node) { return static_cast<std::size_t>(node); }
    int cells() const { return floor(0).columns * floor(0).rows; }
    const Floor& floor(int level) const { return levels_[index(level)].floor; }

    void begin(const Footing& footing, Vec from) {
        const int level = open(footing), start = floor(level).place(from.x, from.y);
        for (const int dx : {0, -1, 1})  // the heroine may stand between two places of the grid
            for (const int dy : {0, -1, 1})
                if (const int one = start + dy * floor(level).columns + dx;
                    one >= 0 && one < cells() && (!(floor(level).marks(one) & Floor::wall) || (dx == 0 && dy == 0)))
                    reach(level * cells() + one, Floor::straight_on / 2 * (std::abs(dx) + std::abs(dy)), nowhere);
    }
    bool spread() {  // searches until the goal is reached; false: there is no way to it
        while (!open_.empty()) {
            const auto [cost, node] = open_.top();
            open_.pop();
            if (node == nowhere) return true;
            if (cost <= cost_[index(node)]) visit(node, cost);
        }
        return false;
    }
    // The index in `levels_` of the grid with the walls for this footing (on the ground, on a bridge, in flight). A
    // grid is made when it is first needed.
    int open(const Footing& footing) {
        for (std::size_t i = 0; i < levels_.size(); ++i)
            if (levels_[i].footing == footing) return static_cast<int>(i);
        Floor next(footing);
        for (const Handle one : everything()) {
            const Instance& it = *one;
            if (goal_.wants(it) || std::ranges::find(links_, &it, &Link::it) != links_.end()) continue;
            const std::string& name = it.kind().text();
            if ((gate(it) && gate(it)->rules && !gate(it)->rules->press) || name.find("divewarp") != name.npos)
                next.mark(it, Floor::door, footing.flies ? Floor::from_doors_in_flight : Floor::from_doors);
            else if (it.visible && name.find("murk_spot") != name.npos)
                next.mark(it, Floor::fight, 2);
            else if (it.is("obj_laser_block_top"))
                next.mark(it, Floor::wall);
        }
        for (const Link& one : links_) next.mark(*one.it, Floor::way);
        for (const Handle it : goal_.things)
            if (it) next.mark(*it, Floor::goal, goal_.thing_reach);
        levels_.push_back({footing, std::move(next)});
        cost_.resize(levels_.size() * index(cells()), never);
        from_.resize(cost_.size(), nowhere);
        return static_cast<int>(levels_.size()) - 1;
    }
    void reach(int node, int cost, int before) {
        if (cost >= cost_[index(node)]) return;
        cost_[index(node)] = cost;
        from_[index(node)] = before;
        open_.push({cost, node});
    }
    void visit(int node, int cost) {
        const int marks = floor(node / cells()).marks(node % cells());
        if (marks & Floor::goal || goal_.things.empty()) end_here(node, cost);
        const bool caught = marks & Floor::way && take_links(node, cost);
        // No way leads on from a door, because a door takes the heroine away or stops her. But if she stands in a door
        // at the start, she can walk out of it.
        if (!caught && (!(marks & Floor::door) || cost <= 2 * Floor::straight_on)) walk_on(node, cost);
    }
    void end_here(int node, int cost) {  // if this is near enough to the goal
        const bool to_point = goal_.things.empty();
        const Vec here = floor(node / cells()).at(node % cells());
        const double away = goal_.away(*heroine, here);
        if (away > (to_point ? Goal::point_reach : goal_.thing_reach)) return;
        const int all = cost + static_cast<int>(away * (to_point ? short_of_point : short_of_thing));
        if (all >= goal_cost_) return;
        goal_cost_ = all;
        goal_from_ = node;
        open_.push({all, nowhere});
    }
    // True if the heroine touches a lift or pad here that takes her away without a press of A.
    bool take_links(int node, int cost) {
        const int level = node / cells(), place = node % cells();
        const Footing now = levels_[index(level)].footing;
        const Vec here = floor(level).at(place);
        bool caught = false;
        for (const Link& one : links_) {
            if (!one.open_to(now) || !meet(*heroine, here.x, here.y, *one.it)) continue;
            const Footing after = one.after(now);
            if (after == now && one.stays) continue;
            caught = caught || !one.press;
            const int there = open(after);
            const int out = one.stays ? place : floor(there).place(one.x, one.y);
            reach(there * cells() + out, cost + (one.press ? pressed_link : link), node);
        }
        return caught;
    }
    void walk_on(int node, int cost) {
        const int level = node / cells(), place = node % cells();
        const Floor& ground = floor(level);
        const int column = place % ground.columns, row = place / ground.columns;
        const auto free = [&](int c, int r) {
            return ground.fits(c, r) && !(ground.marks(r * ground.columns + c) & Floor::wall);
        };
        for (const int dx : {-1, 0, 1})
            for (const int dy : {-1, 0, 1}) {
                if ((dx == 0 && dy == 0) || !free(column + dx, row + dy) || !free(column + dx, row) ||
                    !free(column, row + dy))
                    continue;
                const int next = (row + dy) * ground.columns + column + dx, there = ground.marks(next);
                if (there & Floor::door && !(ground.marks(place) & Floor::door)) continue;
                const int more =
                    (there & Floor::narrow ? close_to_a_wall : 0) + (there & Floor::fight ? past_enemies : 0);
                reach(level * cells() + next, cost + (dx && dy ? Floor::aslant : Floor::straight_on) + more, node);
            }
    }
    // The way to this node. If a lift or another Link is on it, the plan ends there, and the rest of the way is planned
    // again once the heroine has taken the link.
    Plan trace(int node) const {
        Plan plan;
        for (; node != nowhere; node = from_[index(node)]) {
            const int level = node / cells(), before = from_[index(node)];
            plan.way.push_back(floor(level).at(node % cells()));
            if (before == nowhere) continue;
            const Vec a = floor(before / cells()).at(before % cells()), b = plan.way.back();
            if (before / cells() == level && std::max(std::fabs(a.x - b.x), std::fabs(a.y - b.y)) <= Floor::step)
                continue;
            plan.way.clear();
            plan.link = nullptr;
            const Footing from = levels_[index(before / cells())].footing, to = levels_[index(level)].footing;
            for (const Link& one : links_)
                if (one.open_to(from) && one.after(from) == to && meet(*heroine, a.x, a.y, *one.it) &&
                    (one.stays || floor(level).place(one.x, one.y) == node % cells()))
                    plan.link = &one;
        }
        return plan;
    }
    // Names the wall or door between the goal and the nearest place that the heroine can get to.
    std::string obstacle() const {
        const Vec to = goal_.things.empty() ? goal_.point
                       : goal_.things[0]    ? Vec{goal_.things[0]->x, goal_.things[0]->y}
                                            : Vec{};
        const Floor& ground = floor(0);
        Vec best{heroine->x, heroine->y};
        for (int place = 0; place < cells(); ++place)
            if (cost_[index(place)] < never && length(ground.at(place) - to) < length(best - to))
                best = ground.at(place);
        std::string what = "nothing that could be seen";
        for (double gone = 1; gone < length(to - best); ++gone) {
            const Vec next = best + with_length(to - best, gone);
            const Instance* other = touched(*heroine, next.x, next.y, "obj_wall_base");
            if (!other && ground.marks(ground.place(next.x, next.y)) & Floor::door)
                for (const Handle one : everything())
                    if (gate(*one) && meet(*heroine, next.x, next.y, *one)) other = one.get();
            if (!other) continue;
            what = other->kind().text() + " " + at(other->x, other->y);
            break;
        }
        return "she gets as far as " + at(best.x, best.y) + ", there " + what + " bars the way";
    }

    const Goal& goal_;
    const std::vector<Link>& links_;
    std::vector<Reached> levels_;
    std::vector<int> cost_, from_;
    std::priority_queue<Step> open_;
    int goal_cost_ = never, goal_from_ = nowhere;
};
}
Plan find_way(const Goal& goal, const std::vector<Link>& links) { return Search(goal, links).run(); }
std::vector<Reached> all_ways(const std::vector<std::pair<Footing, Vec>>& from) {
    return Search({.point = {-1e9, -1e9}}, links()).run(from);
}
