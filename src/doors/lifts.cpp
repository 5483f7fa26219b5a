#include "doors/lifts.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/settings.h"
#include "doors/gate.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
constexpr std::array<Stop, 3> express{{{"rm_20_vss_floor_3_corridors", 342, 320},
                                       {"rm_20_vss_floor_3_corridors", 1356, 320},
                                       {"rm_13_vss_east_dock", 330, 180}}};
constexpr std::array<Stop, 3> floors{
    {{"rm_15_vss_floor_1", 1332, 238}, {"rm_16_vss_floor_2", 656, 242}, {"rm_17_vss_floor_3_main", 448, 256}}};

Script<> express_ride(Scene& s) {
    const int answer = co_await s.say(6, "3513, 3514 | 3515 | 3516", 4);
    const Stop& to = express[answer - 1];
    s.end({.frozen = true});
    warp({.room = to.room, .x = to.x, .y = to.y, .facing = Facing::down, .regroup = true});
}
Script<> elevator_ride(Scene& s) {
    const int answer = co_await s.say(6, "1701, 1702 | 1703 | 1704", 4);
    const Stop& to = floors[answer - 1];
    if (to.room != room()) {
        s.end({.frozen = true});
        warp({.room = to.room, .x = to.x, .y = to.y, .facing = Facing::down});
        co_return;
    }
    co_await next;
    co_await hold([steps = 24]() mutable {  // the heroine steps off
        if (steps-- == 0) return true;
        stride_off({0, 1});
        return false;
    });
    set_free(s);
}
// How near the heroine is to a place where she can travel, or where she has just arrived.
bool near(const Instance& way, double most) {
    return std::fabs(heroine->x - way.x) < most / 2 && std::fabs(heroine->y - way.y) < most;
}
struct Elevator : Gate {  // its doors open before the heroine, and are open behind her when she arrives
    double open = 0;
    void start() override {
        Gate::start();
        open = near(*this, doorway);
    }
    void step() override {
        Gate::step();
        open = step_to(open, near(*this, doorway), 0.08);
    }
    void draw(Painter& paint) const override {
        Gate::draw(paint);
        const Sprite inside = "spr_vss_elevator_inside";
        if (open > 0 && !info(sprite).own) paint.sprite(inside, std::floor(open * (info(inside).frames - 1)), x, y);
    }

  private:
    static constexpr double doorway = 48;
};
struct ExpressPad : Gate {  // an express pad, whose sign is in the player's language
    double light = 0;       // of what rises from it when somebody uses it, from 0 to 1; above 1 it stays for a while
    void start() override {
        Gate::start();
        depth = 6666;
        if (near(*this, 60)) light = 2;
    }
    void step() override {
        static constexpr Sprite signs[][2] = {{"spr_exwarp_1", "spr_exwarp_1_1"}, {"spr_exwarp_2", "spr_exwarp_2_2"}};
        sprite = signs[is("obj_exwarp_2")][settings.language != english];
        light = scene.running() ? std::max(light, step_to(light, 1, 0.1)) : step_to(light, 0, 0.02);
        Gate::step();
    }
    void draw(Painter& paint) const override {
        Gate::draw(paint);
        rise(paint, 0);
    }
    void draw_end(Painter& paint) const override {
        if (scene.running()) rise(paint, turn);
    }

  private:
    static constexpr int turn = 8;  // frames
    void rise(Painter& paint, int from) const {
        const double picture = from + frames_run() / 4 % turn;
        if (light > 0 && !info(sprite).own)
            paint.sprite("spr_exwarp_light", picture, x, y, {.alpha = std::min(light, 1.0)});
    }
};
constexpr GateRow lifts[] = {
    {.kind = "obj_exwarp_1", .scene = express_ride, .type = row<ExpressPad>({})},
    {.kind = "obj_exwarp_2", .scene = express_ride, .type = row<ExpressPad>({})},
    {.kind = "obj_vss_elevator", .scene = elevator_ride, .press = true, .type = row<Elevator>({})}};
const Gates gates(lifts);
}

std::span<const Stop> stops_of(Kind lift) {
    lift = acts_as(lift);
    if (lift == "obj_vss_elevator") return floors;
    if (lift == "obj_exwarp_1" || lift == "obj_exwarp_2") return express;
    return {};
}
