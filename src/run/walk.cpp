#include <algorithm>
#include <queue>
#include <stdexcept>

#include "battle/start.h"
#include "core/audio.h"
#include "core/controller.h"
#include "core/state.h"
#include "dialogue/runner.h"
#include "dialogue/text_box.h"
#include "overworld/gate.h"
#include "overworld/heroine.h"
#include "overworld/lifts.h"
#include "overworld/movement.h"
#include "overworld/suit.h"
#include "puzzles/beams.h"
#include "puzzles/conveyors.h"
#include "run/driver.h"
#include "run/floor.h"
#include "runtime/space.h"
#include "runtime/world.h"
#include "travel/world_map.h"

// How run files and tests get about: the shortest way is searched, then walked or flown with the arrow keys.
namespace {
constexpr int never = 1 << 30, nowhere = -1;
constexpr Kind wall = "obj_wall_base";

std::string at(double x, double y) { return std::to_string(std::lround(x)) + " " + std::to_string(std::lround(y)); }
std::string here() { return "at " + at(heroine->x, heroine->y) + " in " + room().text(); }
std::string what_goes_on() {
    if (text_box) return "somebody says \"" + text_box->says() + "\"";
    if (in_battle()) return "a fight is on";
    if (runner && runner->active()) return "scene " + std::to_string(runner->event) + " plays";
    return "the game is in mode " + std::to_string(static_cast<int>(game.mode));
}
bool hers() {  // the player may walk
    return heroine && game.mode == Mode::free && !text_box && !in_battle() && !requested_room() &&
           !(controller && controller->arriving);
}
bool free_soon(Driver& run, int most = 240) {
    for (int i = 0; i < most && !hers(); ++i) {
        if (text_box || in_battle()) return false;
        run.frames();
    }
    return hers();
}

// ---- ways within the room

struct Link {
    Instance* it = nullptr;
    double x = 0, y = 0;  // where she comes out; a ramp or pad leaves her there
    bool stays = false, pad = false, press = false;
    int flies = nowhere, on_bridges = nowhere, layer = nowhere;  // what becomes of her footing
    bool only_on_foot = false, only_from_bridges = false;
    int answer = 0;

    bool open_to(const Footing& now) const {
        return !(only_on_foot && now.flies) && !(only_from_bridges && !now.on_bridges);
    }
    Footing after(Footing now) const {
        if (pad) now.flies = !now.flies;
        if (on_bridges != nowhere) now.on_bridges = on_bridges != 0;
        if (layer != nowhere && !now.flies) now.layer = layer;
        return now;
    }
};
const Gate* gate(const Instance& it) { return dynamic_cast<const Gate*>(&it); }
bool shut(Gate& it) { return it.rules && it.rules->shut && it.rules->shut(it); }
bool asks(const Gate& it) { return it.rules && !it.rules->shut; }

std::vector<Link> links() {
    std::vector<Link> all;
    for (const Handle one : everything()) {
        Instance& it = *one;
        const int layer = static_cast<int>(it.setting("value", nowhere));
        if (const auto stops = stops_of(it.kind()); !stops.empty()) {
            for (std::size_t i = 0; i < stops.size(); ++i)
                if (stops[i].room == room())
                    all.push_back({.it = &it,
                                   .x = stops[i].x,
                                   .y = stops[i].y,
                                   .press = it.is("obj_vss_elevator"),
                                   .answer = static_cast<int>(i) + 1});
        } else if (it.is("obj_forsaken_trail_warp")) {
            const int up = static_cast<int>(it.setting("warp_type"));
            all.push_back({.it = &it,
                           .x = it.setting("x"),
                           .y = it.setting("y"),
                           .on_bridges = up <= 1 ? up : nowhere,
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
                           .layer = static_cast<int>(it.setting("collision_zone", 1))});
        } else if (gate(it) && RoomName::find(it.words("room")) == room() && !asks(*gate(it)) &&
                   !shut(static_cast<Gate&>(it))) {
            all.push_back({.it = &it, .x = it.setting("x"), .y = it.setting("y"), .layer = layer});
        }
    }
    return all;
}

// ---- the search

struct Goal {
    static constexpr double close = 12;  // no floor at that very point: beside it will do
    Vec point;
    std::function<std::vector<Handle>()> find = {};  // the things that will do; none: the point
    double reach = 24;                               // who stands behind a counter is spoken to over it
    std::vector<Handle> things = {};
    double away(const Instance& she, Vec from) const {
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
    bool is_here() const {
        if (things.empty()) return length(point - Vec{heroine->x, heroine->y}) < 2.5;
        return std::ranges::any_of(things, [](Handle it) { return it && overlap(*heroine, *it); });
    }
    Vec nearest(Vec from) const {
        if (things.empty()) return point;
        Vec best{1e9, 1e9};
        for (const Handle it : things)
            if (const Vec one{it->x, it->y}; it && length(one - from) < length(best - from)) best = one;
        return best;
    }
    bool wants(const Instance& it) const {
        return std::ranges::any_of(things, [&](Handle one) { return one.get() == &it; });
    }
};
struct Plan {
    std::vector<Vec> way;        // the next place last
    const Link* link = nullptr;  // at its end
    std::string barred;          // why there is none
};

class Search {
  public:
    Search(const Goal& goal, const std::vector<Link>& links) : goal_(goal), links_(links) {}

    Plan run() {
        const Instance& she = *heroine;
        open(Footing::now());
        const int start = floor(0).place(she.x, she.y);
        for (const int dx : {0, -1, 1})  // her own place may be just beside the grid's
            for (const int dy : {0, -1, 1})
                if (const int one = start + dy * floor(0).columns + dx;
                    one >= 0 && one < cells() && (!(floor(0).marks(one) & Floor::wall) || (dx == 0 && dy == 0)))
                    reach(one, 5 * (std::abs(dx) + std::abs(dy)), nowhere);
        while (!open_.empty()) {
            const auto [cost, node] = open_.top();
            open_.pop();
            if (node == nowhere) return trace(goal_from_);
            if (cost > cost_[index(node)]) continue;
            visit(node, cost);
        }
        return {.way = {}, .barred = obstacle()};
    }

  private:
    struct Step {
        int cost, node;
        bool operator<(const Step& other) const { return cost > other.cost; }
    };
    static std::size_t index(int node) { return static_cast<std::size_t>(node); }
    int cells() const { return floor(0).columns * floor(0).rows; }
    const Floor& floor(int level) const { return levels_[index(level)].second; }

    int open(const Footing& footing) {  // another level of the room
        for (std::size_t i = 0; i < levels_.size(); ++i)
            if (levels_[i].first == footing) return static_cast<int>(i);
        Floor next(footing);
        for (const Handle one : everything()) {
            const Instance& it = *one;
            if (goal_.wants(it) || std::ranges::find(links_, &it, &Link::it) != links_.end()) continue;
            const std::string& name = it.kind().text();
            if ((gate(it) && gate(it)->rules && !gate(it)->rules->press) || name.find("divewarp") != name.npos)
                next.mark(it, Floor::door, footing.flies ? 10 : 2);  // she drifts
            else if (it.visible && name.find("murk_spot") != name.npos)
                next.mark(it, Floor::fight, 2);
            else if (it.is("obj_laser_block_top"))
                next.mark(it, Floor::wall);
        }
        for (const Link& one : links_) next.mark(*one.it, Floor::way);
        for (const Handle it : goal_.things)
            if (it) next.mark(*it, Floor::goal, goal_.reach);
        levels_.emplace_back(footing, std::move(next));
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
        const int level = node / cells(), place = node % cells();
        const Vec here = floor(level).at(place);
        const int marks = floor(level).marks(place);
        if (marks & Floor::goal || (goal_.things.empty() && length(goal_.point - here) <= Goal::close)) {
            const double away = goal_.away(*heroine, here);
            const int all = cost + static_cast<int>(away * (goal_.things.empty() ? 20 : 200));
            if ((goal_.things.empty() || away <= goal_.reach) && all < goal_cost_)
                goal_cost_ = all, goal_from_ = node, open_.push({all, nowhere});
        }
        bool caught = false;  // doors and ramps take whom they touch
        if (marks & Floor::way) {
            for (const Link& one : links_) {
                if (!one.open_to(levels_[index(level)].first) || !meet(*heroine, here.x, here.y, *one.it)) continue;
                const Footing after = one.after(levels_[index(level)].first);
                if (after == levels_[index(level)].first && one.stays) continue;
                caught = caught || !one.press;
                const int there = open(after);
                const int out = one.stays ? place : floor(there).place(one.x, one.y);
                constexpr int trouble = 1500;
                reach(there * cells() + out, cost + (one.press ? trouble : 300), node);
            }
        }
        if (caught || (marks & Floor::door && cost > 20)) return;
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
                if (there & Floor::door && !(marks & Floor::door)) continue;
                const int more = (there & Floor::narrow ? 15 : 0) + (there & Floor::fight ? 5000 : 0);
                reach(level * cells() + next, cost + (dx && dy ? 14 : 10) + more, node);
            }
    }
    Plan trace(int node) const {  // as far as the first way that leads elsewhere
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
            const Footing from = levels_[index(before / cells())].first, to = levels_[index(level)].first;
            for (const Link& one : links_)
                if (one.open_to(from) && one.after(from) == to && meet(*heroine, a.x, a.y, *one.it) &&
                    (one.stays || floor(level).place(one.x, one.y) == node % cells()))
                    plan.link = &one;
        }
        return plan;
    }
    // The wall or door between the goal and the nearest place that she can get to.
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
            const Instance* other = touched(*heroine, next.x, next.y, wall);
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
    std::vector<std::pair<Footing, Floor>> levels_;
    std::vector<int> cost_, from_;
    std::priority_queue<Step> open_;
    int goal_cost_ = never, goal_from_ = nowhere;
};

// ---- the keys

constexpr const char* arrows[] = {"LEFT", "RIGHT", "UP", "DOWN"};
void let_go(Driver& run) {
    for (const char* key : arrows) run.release(key);
}
void push(Driver& run, Vec wish, double idle) {
    const bool wanted[] = {(wish.x < -idle), (wish.x > idle), (wish.y < -idle), (wish.y > idle)};
    for (int i = 0; i < 4; ++i) wanted[i] ? run.hold(arrows[i]) : run.release(arrows[i]);
}
void head_for(Driver& run, Vec aim, bool last) {
    const Vec way = aim - Vec{heroine->x, heroine->y};
    if (!game.suit_on) return push(run, way, std::max(1.0, Heroine::walking * stride() / 2));
    const Vec wish = cut({way.x * (last ? 0.12 : 0.3), way.y * (last ? 0.12 : 0.3)}, Heroine::flying);  // she drifts
    push(run, wish - heroine->velocity, 0.3);
}

bool waits_for_beam(Vec aim) {
    const Vec way = aim - Vec{heroine->x, heroine->y}, next = with_length(way, way == Vec{} ? 0 : 4);
    for (const Handle one : all("obj_laser_block_animation"))
        if (!overlap(*heroine, *one) && meet(*heroine, heroine->x + next.x, heroine->y + next.y, *one) &&
            !one.as<Beam>()->goes_dark())
            return true;
    return false;
}

// Along the plan; returns when she is there, when somebody else has the game, or when she is stuck.
void follow(Driver& run, std::vector<Vec> way, const Goal& goal, bool to_goal) {
    const RoomName start = room();
    const std::size_t ahead = game.suit_on ? 4 : 1;
    const double near = game.suit_on ? 8 : std::max(1.5, Heroine::walking * stride() * 0.6);
    for (int frames = 0, still = 0; still < 24 && frames < 20000; ++frames) {
        if (!hers() || room() != start || (to_goal && goal.is_here())) break;
        const Vec now{heroine->x, heroine->y};
        for (std::size_t i = 0; i < std::min<std::size_t>(6, way.size()); ++i) {
            const std::size_t left = way.size() - 1 - i;
            const double gap = std::max(std::fabs(way[left].x - now.x), std::fabs(way[left].y - now.y));
            if (gap >= (game.suit_on && left < 4 ? 3 : near)) continue;
            way.resize(left);
            break;
        }
        if (way.empty() && !to_goal) break;
        const Vec aim = way.empty() ? goal.nearest(now) : way[way.size() - std::min(ahead, way.size())];
        if (waits_for_beam(aim)) {
            let_go(run);
            run.frames();
            continue;
        }
        head_for(run, aim, way.size() < 8);
        run.frames();
        still = length(Vec{heroine->x, heroine->y} - now) < 0.1 ? still + 1 : 0;
    }
    let_go(run);
}

void use(Driver& run, const Link& link) {
    const Footing before = Footing::now();
    if (!link.press && !link.answer) return;
    for (int tries = 0; tries < 40 && hers() && Footing::now() == before; ++tries) {
        run.press("A");
        for (int i = 0; i < 12 && !text_box && hers(); ++i) run.frames();
    }
    for (int i = 0; i < 60 && !text_box && !hers(); ++i) run.frames();
    if (text_box) run.talk(link.answer ? std::to_string(link.answer) : "");
}

void face(Driver& run, const Goal& goal) {  // whom she looks at will answer
    if (!goal.find || !hers() || game.suit_on) return;
    push(run, goal.nearest({heroine->x, heroine->y}) - Vec{heroine->x, heroine->y}, 4);
    run.frames();
    let_go(run);
    run.frames();
}
void travel(Driver& run, Goal goal, const std::string& what) {
    const RoomName start = room();
    if (!free_soon(run)) throw std::runtime_error("she cannot walk " + here() + ": " + what_goes_on());
    if (const Instance* in = touched(*heroine, heroine->x, heroine->y, wall))
        throw std::runtime_error("she stands in " + in->kind().text() + " " + here());
    Vec last;
    for (int legs = 0, stuck = 0; legs < 60; ++legs) {
        if (legs > 0 && !free_soon(run)) return;
        if (room() != start) return;
        if (goal.find) goal.things = goal.find();
        if (goal.find && goal.things.empty()) return;
        if (goal.is_here()) return face(run, goal);
        const std::vector<Link> ways = links();
        const Plan plan = Search(goal, ways).run();
        if (!plan.barred.empty())
            throw std::runtime_error("no way to " + what + " from " + at(heroine->x, heroine->y) + " in " +
                                     room().text() + ": " + plan.barred);
        follow(run, plan.way, goal, !plan.link);
        if (!plan.link && hers() &&
            goal.away(*heroine, {heroine->x, heroine->y}) <= (goal.find ? goal.reach : Goal::close))
            return face(run, goal);  // nearer she cannot get
        if (plan.link && !hers() && plan.link->answer && overlap(*heroine, *plan.link->it))
            use(run, *plan.link);  // it asks whoever steps on it
        if (plan.link && hers()) {
            Instance* link = plan.link->it;
            if (!overlap(*heroine, *link)) follow(run, {}, {.point = {}, .things = {*link}}, true);  // a pixel is left
            if (hers() && overlap(*heroine, *link)) use(run, *plan.link);
        }
        if (length(Vec{heroine->x, heroine->y} - last) >= 4) stuck = 0;
        last = {heroine->x, heroine->y};
        if (++stuck > 3) {
            const Instance* other = nullptr;
            for (const Vec way : {Vec{-3, 0}, Vec{3, 0}, Vec{0, -3}, Vec{0, 3}})
                if (!other) other = touched(*heroine, last.x + way.x, last.y + way.y, wall);
            throw std::runtime_error("on the way to " + what + " she is stuck " + here() +
                                     (other ? ", beside " + other->kind().text() + " " + at(other->x, other->y) : ""));
        }
    }
    throw std::runtime_error("on the way to " + what + " she walks in circles " + here());
}

// ---- from room to room

void land(Driver& run, RoomName to) {
    const Kind site = site_of(to);
    if (!site) throw std::runtime_error("nobody lands in " + to.text() + " now");
    for (int frames = 0; frames < 3000 && room() == "rm_world_map"; ++frames) {
        const Instance* it = first(site);
        const Vec way = it && pod ? Vec{it->x - pod->x, it->y - pod->y} : Vec{};
        push(run, world_map->open() ? way - Vec{pod->across * 8, pod->down * 8} : Vec{}, 4);
        if (it && pod && overlap(*pod, *it) && frames % 8 == 0)
            run.press("A");
        else
            run.frames();
    }
    let_go(run);
}
int answer_for(const Instance& it, RoomName to) {
    const auto stops = stops_of(it.kind());
    for (std::size_t i = 0; i < stops.size(); ++i)
        if (stops[i].room == to) return static_cast<int>(i) + 1;
    return 0;
}
}

void Driver::go(double x, double y) { travel(*this, {.point = {x, y}}, at(x, y)); }
void Driver::go(Kind what) {
    if (!exists(what)) throw std::runtime_error("no " + what.text() + " in " + ::room().text());
    travel(*this, {.point = {}, .find = [what] { return all(what); }}, what.text());
}

void Driver::through(RoomName to) {
    free_soon(*this);
    const RoomName from = ::room();
    if (from == "rm_world_map") {
        land(*this, to);
    } else {
        std::string closed;
        const auto doors = [&] {
            std::vector<Handle> open;
            for (const Handle it : everything()) {
                const bool leads = it->is("world_map_exit")
                                       ? to == "rm_world_map"
                                       : RoomName::find(it->words("room")) == to && stops_of(it->kind()).empty();
                if (!leads && !answer_for(*it, to)) continue;
                if (gate(*it) && gate(*it)->rules && shut(static_cast<Gate&>(*it)) &&
                    gate(*it)->rules->pass == GateRow().pass)
                    closed = ": " + it->kind().text() + " " + at(it->x, it->y) + " is shut";
                else
                    open.push_back(it);
            }
            return open;
        };
        if (doors().empty() && closed.empty() && site_of(to) && exists("world_map_exit")) {
            through("rm_world_map");
            return through(to);
        }
        if (doors().empty()) throw std::runtime_error("from " + from.text() + " no way leads to " + to.text() + closed);
        travel(*this, {.point = {}, .find = doors, .reach = 0.9}, to.text());
        std::string said;
        for (int frames = 0; frames < 900 && ::room() == from; ++frames) {
            const auto ways = doors();
            const auto at_door = std::ranges::find_if(ways, [](Handle it) { return overlap(*heroine, *it); });
            if (text_box) {
                said = text_box->says();
                const int answer = at_door == ways.end() ? 0 : answer_for(**at_door, to);
                talk(answer ? std::to_string(answer) : "");
            } else if (!said.empty() && hers()) {
                throw std::runtime_error("nobody gets to " + to.text() + " " + here() + ": \"" + said + "\"");
            } else if (at_door != ways.end() && hers() && frames % 8 == 0) {
                press("A");
            } else {
                this->frames();
            }
        }
    }
    if (::room() != to)
        throw std::runtime_error("on the way to " + to.text() + " she stopped " + here() + ": " + what_goes_on());
    free_soon(*this);
}

void Driver::listen(const std::string& choices) {
    std::string left = choices;
    constexpr int longest_silence = 3600, a_second = 60;
    bool spoke = false;
    for (int silent = 0, calm = 0; silent < longest_silence; ++silent) {
        if (text_box) {
            left = talk(left);
            spoke = true;
            silent = calm = 0;
        }
        if (in_battle()) return;
        if (playing("mus_credits")) silent = 0;
        const bool free = heroine && game.mode == Mode::free;
        calm = free ? calm + 1 : 0;
        if (spoke && calm > 12) return;
        if (spoke && !free && silent > a_second && !choices.empty() && left.empty()) return;  // a menu has opened
        if (!spoke && calm > 3) {
            press("A");
            if (hers()) frames(8);
            if (hers()) throw std::runtime_error("nobody answers " + here());
            spoke = true;
        } else if (!free && silent > 2 * a_second) {
            press("A");  // somebody may need her strength
        } else {
            frames();
        }
    }
    throw std::runtime_error("nobody says a word any more " + here() + ": " + what_goes_on());
}
