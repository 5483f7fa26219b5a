#include "doors/gate.h"

#include <algorithm>
#include <vector>

#include "core/depths.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/space.h"
#include "runtime/world.h"

static std::vector<const GateRow*>& gates() {
    static std::vector<const GateRow*> all;
    return all;
}
Gates::Gates(std::span<const GateRow> rows, const char* file) {
    for (const GateRow& one : rows) {
        gates().push_back(&one);
        TypeRow type = one.type;
        type.kind = one.kind;
        Types({type}, file);
    }
}

void Gate::start() {
    const auto at = std::ranges::find(gates(), acts_as(), &GateRow::kind);
    if (at != gates().end()) rules = *at;
    scene.owner = Handle(*this);
    if (setting("leads") != 0) {
        pose("prop_floor_way");
        depth = depths::on_floor - 100;
    }
    give_width(*this);
}
void Gate::draw(Painter& paint) const {
    const auto leads = Facing(static_cast<int>(setting("leads")));
    if (leads == Facing::as_before) return Instance::draw(paint);
    constexpr double deep = 12;
    const bool across = leads == Facing::up || leads == Facing::down;
    const double wide = across ? zone_width : zone_height, angle = degrees(leads) - degrees(Facing::down);
    const double middle_x = std::clamp(x, deep / 2, room_size().x - deep / 2),  // some gates lie outside the room
        middle_y = std::clamp(y, deep / 2, room_size().y - deep / 2);
    const auto along = [&](double aside, Sprite look, double picture, const Look& how) {
        paint.sprite(look, picture, middle_x + (across ? aside : 0), middle_y + (across ? 0 : aside), how);
    };
    enum { lit, beam, post };
    const bool shut = rules && rules->shut && rules->shut(*this);
    along(0, "prop_floor_sill", shut ? beam : lit, {.xscale = wide / deep, .angle = angle});
    if (shut) {
        for (const int side : {-1, 1}) along(side * (wide / 2 - 2), "prop_floor_sill", post, {});
        return;
    }
    const double each = std::clamp(wide / 3, 9.0, 16.0);
    const int count = static_cast<int>(wide / each + 0.01);
    for (int i = 0; i < count; ++i) along((i - (count - 1) / 2.0) * each, sprite, frame, {.angle = angle});
}
bool Gate::listens() const { return rules && rules->press; }

// On which side of the gate the heroine's feet are, as a direction; {}: they touch the gate.
static Vec side(const Box& gate, const Box& feet) {
    if (feet.top >= gate.bottom) return {0, 1};
    if (feet.bottom <= gate.top) return {0, -1};
    if (feet.right <= gate.left) return {-1, 0};
    return {feet.left >= gate.right ? 1.0 : 0.0, 0};
}
void Gate::contact(Instance& she) {
    if (const Vec from = side(box_of(*this), box_at(she, she.previous_x, she.previous_y)); from != Vec{})
        came_from_ = from;
    if (!rules || rules->press || scene.running() || game.mode != Mode::free || requested_room()) return;
    if (!takes_back(*this)) return answer();
    heroine->x = heroine->previous_x;
    heroine->y = heroine->previous_y;
}
Vec Gate::way_back() const {
    constexpr double far = 64, clear = 20;
    const Vec she{heroine->x, heroine->y};
    const Box gate = box_of(*this);
    const auto away = [&](Vec place) {
        const Box feet = box_at(*heroine, place.x, place.y);
        return std::max(
            {feet.top - gate.bottom, gate.top - feet.bottom, feet.left - gate.right, gate.left - feet.right});
    };
    const auto as_far_as = [&](Vec way, auto there) {
        Vec place = she;
        while (!there(place) && !blocked(*heroine, place.x + way.x, place.y + way.y, "obj_wall_base"))
            place = place + way;
        return place;
    };
    const double own = setting("special_y", she.y), down = own > she.y ? 1 : -1;
    if (own != she.y && std::fabs(own - she.y) <= far && down != -came_from_.y && away({she.x, own}) >= 0) {
        const auto near = [&](Vec place) { return std::fabs(own - place.y) < 1; };
        if (near(as_far_as({0, down}, near))) return {she.x, own};
    }
    for (const Vec way : {came_from_, Vec{0, 1}, Vec{0, -1}, Vec{-1, 0}, Vec{1, 0}}) {
        if (way == Vec{}) continue;
        const Vec place = as_far_as(way, [&](Vec one) { return away(one) >= clear; });
        if (away(place) >= 0) return place;
    }
    return she;
}
void Gate::answer() {
    if (rules->shut && !rules->shut(*this)) return rules->pass(*this);
    begin(rules->scene);
}
void Gate::begin(const Sequence& script) {
    if (const Vec from = side(box_of(*this), box_of(*heroine)); from != Vec{}) came_from_ = from;
    back = way_back();
    turn(rules->facing);
    play(script);
    scene.step();
}

bool walked_back(Scene& scene) {
    const Vec to = static_cast<Gate&>(*scene.owner).back,
              step{std::clamp(to.x - heroine->x, -1.0, 1.0), std::clamp(to.y - heroine->y, -1.0, 1.0)};
    if (step == Vec{}) return true;
    stride_off(step);
    return false;
}
void stride_off(Vec step) {
    heroine->x += step.x;
    heroine->y += step.y;
    heroine->sprite = facing(direction(step));
    heroine->rate = 1;
    heroine->tread();  // without this the heroine's followers would stay behind
}
void set_free(Scene& scene) {
    heroine->stop();
    camera->back_to_her();
    scene.end();
}

Script<> backs_off(Scene& scene) {
    co_await next;
    co_await hold([&] { return walked_back(scene); });
    set_free(scene);
}

void Entrance::draw_screen(Painter& paint) const {
    if (black > 0) paint.rectangle(0, 0, 320, 180, 0, black);
}
bool covered(Scene& scene, double black) {
    double& now = static_cast<Entrance&>(*scene.owner).black;
    if (now == black) return true;
    now = step_to(now, black, 0.05);
    return false;
}
