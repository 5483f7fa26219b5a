#include <algorithm>
#include <stdexcept>

#include "battle/start.h"
#include "core/audio.h"
#include "core/controller.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/lifts.h"
#include "driver/driver.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "puzzles/beams.h"
#include "run/path.h"
#include "runtime/space.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"
#include "scenes/runner.h"
#include "travel/world_map.h"

// Moves the heroine for run files and tests: on the shortest way (path.h), walking or flying, with the arrow keys.
namespace {
constexpr Kind wall = "obj_wall_base";

std::string here() { return "at " + at(heroine->x, heroine->y) + " in " + room().text(); }
std::string what_goes_on() {
    if (text_box) return "somebody says \"" + text_box->says() + "\"";
    if (in_battle()) return "a fight is on";
    if (runner && runner->active()) return "scene " + std::to_string(runner->event) + " plays";
    return "the game is in mode " + std::to_string(static_cast<int>(game.mode));
}
bool may_walk() {
    return heroine && game.mode == Mode::free && !text_box && !in_battle() && !requested_room() &&
           !(controller && controller->arriving);
}
bool free_soon(Driver& run, int most = 240) {
    for (int i = 0; i < most && !may_walk(); ++i) {
        if (text_box || in_battle()) return false;
        run.frames();
    }
    return may_walk();
}

// ---- arrow keys

constexpr const char* arrows[] = {"LEFT", "RIGHT", "UP", "DOWN"};
void let_go(Driver& run) {
    for (const char* key : arrows) run.release(key);
}
void push(Driver& run, Vec wish, double idle) {
    const bool wanted[] = {-wish.x > idle, wish.x > idle, -wish.y > idle, wish.y > idle};
    for (int i = 0; i < 4; ++i) wanted[i] ? run.hold(arrows[i]) : run.release(arrows[i]);
}
void head_for(Driver& run, Vec aim, bool last) {
    const Vec way = aim - Vec{heroine->x, heroine->y};
    if (!game.suit_on) return push(run, way, std::max(1.0, Heroine::walking * stride() / 2));
    // A flying heroine drifts on after the keys are released, so she has to slow down early.
    const Vec wish = cut({way.x * (last ? 0.12 : 0.3), way.y * (last ? 0.12 : 0.3)}, Heroine::flying);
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

// Moves the heroine along the planned way. Returns when she has arrived, when she is stuck, or when a scene, a fight or
// another room has begun.
void follow(Driver& run, std::vector<Vec> way, const Goal& goal, bool to_goal) {
    const RoomName start = room();
    const std::size_t ahead = game.suit_on ? 4 : 1;
    const double near = game.suit_on ? 8 : std::max(1.5, Heroine::walking * stride() * 0.6);
    for (int frames = 0, still = 0; still < 24 && frames < 20000; ++frames) {
        if (!may_walk() || room() != start || (to_goal && goal.is_here())) break;
        const Vec now{heroine->x, heroine->y};
        for (std::size_t i = 0; i < std::min<std::size_t>(6, way.size()); ++i) {  // removes the places she has reached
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
    for (int tries = 0; tries < 40 && may_walk() && Footing::now() == before; ++tries) {
        run.press("A");
        for (int i = 0; i < 12 && !text_box && may_walk(); ++i) run.frames();
    }
    for (int i = 0; i < 60 && !text_box && !may_walk(); ++i) run.frames();
    if (text_box) run.talk(link.answer ? std::to_string(link.answer) : "");
}

void face(Driver& run, const Goal& goal) {  // people only answer when the heroine looks at them
    if (!goal.find || !may_walk() || game.suit_on) return;
    push(run, goal.nearest({heroine->x, heroine->y}) - Vec{heroine->x, heroine->y}, 4);
    run.frames();
    let_go(run);
    run.frames();
}
// From where she touches the link, or a pixel before it.
void take(Driver& run, const Link& link) {
    if (!may_walk() && link.answer && overlap(*heroine, *link.it))
        use(run, link);  // a lift asks as soon as the heroine steps on it
    if (!may_walk()) return;
    if (!overlap(*heroine, *link.it)) follow(run, {}, {.point = {}, .things = {*link.it}}, true);
    if (may_walk() && overlap(*heroine, *link.it)) use(run, link);
}
std::string what_is_beside_her() {
    for (const Vec way : {Vec{-3, 0}, Vec{3, 0}, Vec{0, -3}, Vec{0, 3}})
        if (const Instance* it = touched(*heroine, heroine->x + way.x, heroine->y + way.y, wall))
            return ", beside " + it->kind().text() + " " + at(it->x, it->y);
    return {};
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
        const Plan plan = find_way(goal, ways);
        if (!plan.barred.empty())
            throw std::runtime_error("no way to " + what + " from " + at(heroine->x, heroine->y) + " in " +
                                     room().text() + ": " + plan.barred);
        follow(run, plan.way, goal, !plan.link);
        const bool near =
            goal.away(*heroine, {heroine->x, heroine->y}) <= (goal.find ? goal.thing_reach : Goal::point_reach);
        if (!plan.link && !may_walk() && (near || !goal.find)) {  // a scene or fight at the goal has begun
            free_soon(run);
            return;
        }
        if (!plan.link && near) return face(run, goal);  // the heroine cannot get any nearer
        if (plan.link) take(run, *plan.link);
        if (length(Vec{heroine->x, heroine->y} - last) >= 4) stuck = 0;
        last = {heroine->x, heroine->y};
        if (++stuck > 3)
            throw std::runtime_error("on the way to " + what + " she is stuck " + here() + what_is_beside_her());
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
                if (RoomName::find(it->words("targetRoom")) != to && !answer_for(*it, to)) continue;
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
        travel(*this, {.point = {}, .find = doors, .thing_reach = 0.9}, to.text());
        std::string said;
        for (int frames = 0; frames < 900 && ::room() == from; ++frames) {
            const auto ways = doors();
            const auto at_door = std::ranges::find_if(ways, [](Handle it) { return overlap(*heroine, *it); });
            if (text_box) {
                said = text_box->says();
                const int answer = at_door == ways.end() ? 0 : answer_for(**at_door, to);
                talk(answer ? std::to_string(answer) : "");
            } else if (!said.empty() && may_walk()) {
                throw std::runtime_error("nobody gets to " + to.text() + " " + here() + ": \"" + said + "\"");
            } else if (at_door != ways.end() && may_walk() && frames % 8 == 0) {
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

// Whether a list is shown, for instance by a notice board. Only the button B closes it.
static bool shows_a_list() {
    return std::ranges::any_of(everything(), [](Handle it) {
        const auto* board = it.as<ListTerminal>();
        return board && board->scene.running();
    });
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
        if (in_battle() || exists("obj_floatie")) return;  // a fight or the ride on the waves has begun
        if (playing("mus_credits")) silent = 0;
        const bool free = heroine && game.mode == Mode::free;
        calm = free ? calm + 1 : 0;
        if (spoke && calm > 12) return;
        if (spoke && !free && silent > a_second && !choices.empty() && left.empty()) return;  // a menu has opened
        if (!spoke && calm > 3) {
            press("A");
            if (may_walk()) frames(8);
            if (may_walk()) throw std::runtime_error("nobody answers " + here());
            spoke = true;
        } else if (!free && silent > 2 * a_second) {
            press(shows_a_list() ? "B" : "A");  // B closes a list; everything else goes on after A
        } else {
            frames();
        }
    }
    throw std::runtime_error("nobody says a word any more " + here() + ": " + what_goes_on());
}
