#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <stdexcept>
#include <vector>

#include "core/input.h"
#include "driver/driver.h"
#include "driver/late_sight.h"
#include "driver/player.h"
#include "network/avatar.h"
#include "network/run.h"
#include "network/viruses.h"
#include "runtime/random.h"
#include "runtime/world.h"

// The Pilot is a simulated player who steers Viriv through a network with the buttons. It sees viruses and shots late,
// after its reaction time, and works out from their speed where they are now.
namespace {
constexpr int cell = 8, nowhere = 1 << 20;
constexpr Kind wall = "obj_wall_base";
// The directions in the order of Avatar::Facing. The last one means that Viriv stays where she is.
constexpr std::array<Vec, 9> ways{{{0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 0}}};
constexpr int stays = 8;

struct Seen : Sighting {
    Handle who;
    bool guard;
    const Virus* virus() const { return guard ? static_cast<const Virus*>(who.get()) : nullptr; }
};
Seen seen(Instance& it, bool guard) { return {Sighting(it), it, guard}; }
struct Target {
    Vec at, speed, half;
    double close = 40;  // px; Viriv does not shoot from places nearer than this
};

class Pilot {
  public:
    Pilot(double reaction, std::uint64_t seed) : sight_(reaction) { dice_.seed(seed); }

    unsigned play() {
        look();
        if (frames_++ % 10 == 0) plan();
        return act(caught() ? last_ : steer());
    }

  private:
    // If Viriv has not moved for long (caught at a corner, or shooting without effect), she goes in random directions
    // for a moment. Returns true during that moment.
    bool caught() {
        // In frames. One frame of pushing against a wall counts as 12 frames of standing still.
        constexpr int patience = 180, detour = 10, pushes = 12;
        still_ = length(here_ - before_) < 0.1 ? still_ + (last_ == stays ? 1 : pushes) : 0;
        before_ = here_;
        if (still_ >= patience) {
            away_ = detour;
            still_ = 0;
        }
        if (away_ == 0) return false;
        if (away_-- % 5 == 0) last_ = dice_.whole(0, stays - 1);
        return true;
    }

    // ---- what the simulated player sees

    void look() {
        std::vector<Seen> now;
        each("network_enemy", [&](Instance& it) { now.push_back(seen(it, true)); });
        each("network_attack", [&](Instance& it) { now.push_back(seen(it, false)); });
        sight_.note(std::move(now), dice_);
        here_ = {avatar->x, avatar->y + 2};
    }

    // ---- where the simulated player wants Viriv to be

    int columns() const { return static_cast<int>(room_size().x) / cell + 1; }
    int rows() const { return static_cast<int>(room_size().y) / cell + 1; }
    int place(Vec at) const {
        const int column = std::clamp(static_cast<int>(std::lround(at.x / cell)), 0, columns() - 1),
                  row = std::clamp(static_cast<int>(std::lround(at.y / cell)), 0, rows() - 1);
        return row * columns() + column;
    }
    Vec at(int place) const { return {double(place % columns() * cell), double(place / columns() * cell)}; }
    static std::size_t index(int place) { return static_cast<std::size_t>(place); }

    void map_walls() {
        const int walls = count(wall);
        if (walls == walls_ && !solid_.empty()) return;
        walls_ = walls;
        solid_.assign(index(columns() * rows()), false);
        for (int i = 0; i < columns() * rows(); ++i) solid_[index(i)] = blocked(*avatar, at(i).x, at(i).y - 2, wall);
    }
    std::vector<int> flood(const std::vector<int>& from) const {
        std::vector<int> far(solid_.size(), nowhere), queue = from;
        for (const int one : from) far[index(one)] = 0;
        for (std::size_t i = 0; i < queue.size(); ++i) {
            const int row = columns();
            for (const int step : {-1, 1, -row, row}) {
                const int next = queue[i] + step;
                if (next < 0 || next >= static_cast<int>(far.size()) || solid_[index(next)] || barred_[index(next)])
                    continue;
                if (far[index(next)] <= far[index(queue[i])] + 1) continue;
                far[index(next)] = far[index(queue[i])] + 1;
                queue.push_back(next);
            }
        }
        return far;
    }
    // The place nearest to `where` that Viriv can get to; -1: there is none within `reach` px.
    int near(Vec where, double reach = 14) const {
        int best = -1;
        double gap = reach;
        for (double y = where.y - reach; y <= where.y + reach; y += cell)
            for (double x = where.x - reach; x <= where.x + reach; x += cell)
                if (const int one = place({x, y}); reach_[index(one)] < nowhere && length(at(one) - where) <= gap) {
                    gap = length(at(one) - where);
                    best = one;
                }
        return best;
    }
    void plan() {
        map_walls();
        barred_.assign(solid_.size(), false);
        each("network_trap", [&](Instance& it) {
            const Seen trap = seen(it, false);
            for (double y = -40; y <= 40; y += cell)
                for (double x = -40; x <= 40; x += cell)
                    if (std::fabs(x) < trap.half.x + 9 && std::fabs(y) < trap.half.y + 12)
                        barred_[index(place({trap.at.x + x, trap.at.y + y}))] = true;
        });
        reach_ = flood({place(here_)});
        target_ = {};
        std::vector<int> goals = choose();
        if (goals.empty()) goals = {place(here_)};
        far_ = flood(goals);
    }

    // The places from which one of Viriv's shots can hit the target.
    std::vector<int> stands(const Target& it) const {
        std::vector<int> all;
        for (double y = -144; y <= 144; y += cell)
            for (double x = -144; x <= 144; x += cell) {
                const int one = place({it.at.x + x, it.at.y + y});
                if (reach_[index(one)] < nowhere && meets(at(one), it) >= 0) all.push_back(one);
            }
        return all;
    }
    // The direction (an index of `ways`) in which a shot from this place hits the target; -1: none. Shots fly 125 px up
    // and down and 60 px sideways. While Viriv stands still without shooting, these distances shrink, so that she goes
    // nearer to the target.
    int meets(Vec from, const Target& it) const {
        const Vec gap = it.at - from + Vec{0, 8};  // shots start above Viriv's centre
        const double across = std::fabs(gap.x), down = std::fabs(gap.y), slack = 5, nearer = std::min(idle_ / 3, 50);
        if (std::max(across - it.half.x, down - it.half.y) < it.close - 13) return -1;
        if (across < it.half.x - slack && down < 125 - nearer + it.half.y) return gap.y > 0 ? Avatar::down : Avatar::up;
        if (down < it.half.y - slack && across < 60 - nearer / 2 + it.half.x)
            return gap.x > 0 ? Avatar::right : Avatar::left;
        if (std::fabs(across - down) < std::min(it.half.x, it.half.y) - slack && across < 60 - nearer / 2 + it.half.x)
            return gap.x > 0 ? (gap.y > 0 ? Avatar::down_right : Avatar::up_right)
                             : (gap.y > 0 ? Avatar::down_left : Avatar::up_left);
        return -1;
    }

    std::vector<int> choose() {
        std::vector<int> best;
        int best_cost = nowhere;
        const Handle before = after_;
        // The goal with the lowest cost wins: the way to it in cells, and `extra`, which is high if it can wait.
        const auto offer = [&](Handle what, std::vector<int> places, int extra, const Target* target = nullptr) {
            int cost = nowhere;
            constexpr int stubborn = 30;
            for (const int one : places)
                cost = std::min(cost, reach_[index(one)] + extra - (what == before ? stubborn : 0));
            if (cost >= best_cost) return;
            best_cost = cost;
            after_ = what;
            best = std::move(places);
            target_ = target ? std::optional(*target) : std::nullopt;
        };
        const auto touch = [&](Instance& it, int extra) {
            const Seen one = seen(it, false);
            if (const int there = near(one.at, std::max(one.half.x, one.half.y) + 6); there >= 0)
                offer(it, {there}, extra);
        };
        const auto shoot = [&](Instance& it, int extra, double close) {
            const Seen one = seen(it, false);
            const Target target{one.at, {}, one.half, close};
            offer(it, stands(target), extra, &target);
        };
        const bool islands = exists("obj_network_warp4");
        for (const Seen& it : sight_.known()) {
            const Virus* guard = it.virus();
            if (!guard || guard->sleeps()) continue;
            const int hits = (guard->hp + run->power - 1) / run->power;
            if ((islands && !guard->wins()) || exists("obj_network_warp")) continue;  // Viriv need not beat this virus
            const Target target{sight_.expected(it, 20), it.speed, it.half, 52};
            if (near(target.at, 24) >= 0) offer(it.who, stands(target), 3 * hits, &target);
        }
        for (const Handle one : everything()) {
            Instance& it = *one;
            const auto called = [&](std::string_view part) { return it.kind().text().find(part) != std::string::npos; };
            if (called("busterup") || called("extralife") || it.is("obj_ammo"))
                touch(it, 10);
            else if (it.is("obj_item_box"))
                shoot(it, 10, 20);
            else if (called("_n2_switch") && it.frame == 0)
                touch(it, 20);
            else if (called("_network_interact"))
                touch(it, 400);
            else if (it.is("obj_network_door") && it.frame < run->power)
                shoot(it, 300, 20);
            else if (const int cost = it.is("obj_firewall1")   ? 1
                                      : it.is("obj_firewall2") ? 2
                                      : it.is("obj_firewall3") ? 3
                                                               : 0;
                     cost && cost <= run->ammunition && it.rate == 0)
                shoot(it, 500 + 20 * cost, 20);
            else if (it.is("obj_ammo2") && run->ammunition >= 2 && it.rate == 0)
                shoot(it, 900, 20);
            else if (it.is("obj_network_warp"))
                touch(it, 40);
        }
        if (best.empty() && islands) best = pad();
        return best;
    }
    // The warp pad that leads towards the end of the network. The search goes backwards, from the island where the
    // network ends to the first pad that Viriv can get to.
    std::vector<int> pad() const {
        Vec end{};
        each("network_enemy", [&](Instance& it) {
            if (static_cast<Virus&>(it).wins()) end = {it.x, it.y};
        });
        each("obj_network_interact_5", [&](Instance& it) { end = {it.x, it.y + 20}; });
        const auto pads = all("obj_network_warp4");
        std::vector<int> from = flood({place(end)});
        std::vector<bool> good(pads.size());
        for (std::size_t round = 0; round < pads.size(); ++round)
            for (std::size_t i = 0; i < pads.size(); ++i) {
                const Vec target{pads[i]->setting("target_x"), pads[i]->setting("target_y")};
                if (good[i] || from[index(place(target))] >= nowhere) continue;
                good[i] = true;
                if (const int one = near({pads[i]->x, pads[i]->y}); one >= 0) return {one};
                const auto more = flood({place({pads[i]->x, pads[i]->y})});
                for (std::size_t k = 0; k < from.size(); ++k) from[k] = std::min(from[k], more[k]);
                round = 0;
            }
        return {};
    }

    // ---- which buttons the simulated player presses

    bool free(Vec where) const { return !solid_[index(place(where))]; }
    // How many cells away the goal is. Close to a wall, where Viriv has no room, the nearest cell with room counts.
    double way_left(Vec where) const {
        const int one = place(where), row = columns();
        int best = far_[index(one)];
        if (best < nowhere) return best;
        for (const int step : {-1, 1, -row, row, -row - 1, -row + 1, row - 1, row + 1})
            if (one + step >= 0 && one + step < static_cast<int>(far_.size()))
                best = std::min(best, far_[index(one + step)] + 1);
        return std::min(best, 500);
    }
    int steer() {
        constexpr int ahead = 32, committed = 18, every = 4;
        int best = stays;
        double least = 1e9;
        for (int way = 0; way <= stays; ++way) {
            const Vec step = with_length(ways[index(way)], way == stays ? 0 : 2);
            Vec now = here_;
            double cost = way == last_ ? -1 : 0;
            if (way_left(here_) == 0) cost = way == stays ? -2 : 0;  // Viriv is at the goal
            double left = 2.5 * way_left(now);
            for (int t = 1; t <= ahead; ++t) {
                if (t <= committed) {
                    if (free({now.x + step.x, now.y})) now.x += step.x;
                    if (free({now.x, now.y + step.y})) now.y += step.y;
                }
                if (t % every) continue;
                left = std::min(left, 2.5 * way_left(now) + 0.1 * t);
                for (const Seen& it : sight_.known()) {
                    if (!it.who && it.guard) continue;
                    const Vec gap = sight_.expected(it, t) - now;
                    const double across = std::fabs(gap.x) - it.half.x - 8, down = std::fabs(gap.y) - it.half.y - 11,
                                 apart = std::max(across, down);
                    if (apart < 3)
                        cost += 600.0 / (t + 6);
                    else if (apart < 16)
                        cost += (16 - apart) * (it.guard ? 0.5 : 0.2);
                }
                if (barred_[index(place(now))]) cost += 100.0 / (t + 6);
            }
            cost += left;
            if (cost < least) {
                least = cost;
                best = way;
            }
        }
        return last_ = best;
    }

    static unsigned arrows(int way) { return ::arrows(ways[index(way)]); }
    // Whether a shot fired now in this direction would hit a virus or the target.
    bool worth(int way) const {
        const auto met = [&](Vec middle, Vec speed, Vec half) {
            const int flight = ways[index(way)].x == 0 ? 46 : 23;
            for (int t = 2; t <= flight; t += 2) {
                const Vec shot{here_.x + 3 * t * ways[index(way)].x, here_.y - 8 + 3 * t * ways[index(way)].y};
                if (std::fabs(middle.x + speed.x * t - shot.x) < half.x + 2 &&
                    std::fabs(middle.y + speed.y * t - shot.y) < half.y + 2)
                    return true;
            }
            return false;
        };
        for (const Seen& it : sight_.known()) {
            const Virus* guard = it.virus();
            if (guard && !guard->sleeps() && met(sight_.expected(it, 0), it.speed, it.half)) return true;
        }
        return target_ && target_->speed == Vec{} && met(target_->at, {}, target_->half);
    }
    unsigned act(int way) {
        ++since_;
        if (way == stays) ++idle_;
        const int faces = static_cast<int>(avatar->frame);
        const bool loaded = viriv->shots <= run->power && since_ >= pace_;
        unsigned keys = arrows(way);
        if (way == stays && loaded && !worth(faces))
            for (int turn = 0; turn < stays; ++turn)
                if (worth(turn)) return arrows(turn) | bit(Button::rt);
        if (loaded && worth(way == stays ? faces : way)) {
            keys |= bit(Button::a);
            since_ = idle_ = 0;
            pace_ = dice_.whole(7, 12);
        }
        return keys;
    }

    LateSight<Seen> sight_;
    Random dice_;
    int pace_ = 8, frames_ = 0, walls_ = -1, last_ = stays, since_ = 0, idle_ = 0, still_ = 0, away_ = 0;
    Vec here_, before_;
    Handle after_;  // the thing that Viriv is on her way to
    std::vector<bool> solid_, barred_;
    std::vector<int> reach_, far_;
    std::optional<Target> target_;  // what Viriv wants to shoot; empty: she goes to touch something
};
}

Dived dive(double reaction, std::uint64_t seed, int most) {
    Dived how;
    Pilot pilot(reaction, seed);
    const RoomName where = room();
    for (; how.frames < most && room() == where; ++how.frames) {
        if (run->ending != Outcome::none) how.won = run->ending != Outcome::failed;
        step(run->playing() ? pilot.play() : tap(bit(Button::a)));
        if (run && room() == where) how.lives = run->lives;
    }
    hold(0);
    how.over = room() != where;
    return how;
}
void Driver::dive(double reaction) {
    if (!run) throw std::runtime_error("nobody dives in " + ::room().text());
    const std::string where = ::room().text();
    constexpr int ten_minutes = 36000;
    const Dived how = ::dive(reaction, seed_, ten_minutes);
    if (!how.over)
        throw std::runtime_error("no end of " + where + ": Viriv is at " + std::to_string(std::lround(avatar->x)) +
                                 " " + std::to_string(std::lround(avatar->y)));
    if (!how.won) throw std::runtime_error("all lives lost in " + where);
    until_free(300);
}
