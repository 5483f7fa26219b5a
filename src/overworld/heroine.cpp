#include "overworld/heroine.h"

#include <algorithm>
#include <cmath>

#include "core/chapters.h"
#include "core/controller.h"
#include "core/input.h"
#include "core/later.h"
#include "core/state.h"
#include "core/step_order.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/movement.h"
#include "overworld/suit.h"
#include "overworld/titles.h"
#include "overworld/warp.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/gestures.h"
#include "runtime/world.h"

const The<Heroine> heroine = "obj_char_player";

void turn(Facing way) {
    if (way == Facing::as_before) return;
    heroine->arrival_facing = way;
    if (!game.suit_on) heroine->pose(facing(degrees(way)), 0, 0);
}

void Heroine::start() {
    stay_here();
    pose(facing(270), 0, 0);
    gather_trail();
}
void Heroine::stop() {
    velocity = {};
    frame = 0;
    rate = 0;
}
void Heroine::rest() {  // if the player steers Viriv, her hovering animation goes on
    frame = 0;
    rate = shown_member() == steers_viriv ? 0.125 : 0;
}

void Heroine::step() {
    if (loose) land();
    constexpr double above_roofs = 200;
    depth = -y - (game.suit_on && game.mode != Mode::battle ? above_roofs : 0);
    std::erase_if(caught_by_, [this](Handle place) { return !place || !overlap(*this, *place); });
    hold_at_spot();
    walk_on();
    cast_shadow();
    if (game.mode == Mode::frozen && game.suit_on && !game.over) velocity = {};
    if (game.mode == Mode::free && !game.over) {
        obey();
        award_titles();
    }
    record();
}
void Heroine::cast_shadow() {
    const bool walks = !game.suit_on && (game.mode == Mode::free ||
                                         (game.mode == Mode::frozen && (visible || game.story < story::up_and_about)));
    if (walks && !game.over && !exists("obj_shadow")) create_on("Objects", "obj_shadow", x, y);
    if (game.mode == Mode::battle) destroy_all("obj_shadow");
}
void Heroine::obey() {
    get_out_of_walls();
    const bool moved = heading >= 0, stick = length({device::axis(Axis::left_x), device::axis(Axis::left_y)}) > 0.1;
    if (game.suit_on)
        fly(pushed_way());
    else
        walk(wished_way());
    // When a stick turns, `input` reports released directions, too, but the heroine must not stop then.
    if (!stick && (input.any_direction_released() || (moved && heading < 0))) rest();
    stay_inside({previous_x, previous_y});
}

// A scene, a belt or a new wall may leave the heroine inside a wall. When the player tries to walk, she is moved out.
void Heroine::get_out_of_walls() {
    constexpr int sure = 4;  // frames; some walls disappear right after the heroine has arrived
    in_wall_ = wished_way() != Vec{} && blocked(*this, x, y, "obj_wall_base") ? in_wall_ + 1 : 0;
    if (in_wall_ > sure) later.find_ground();
}
void Heroine::stay_inside(Vec before) {
    const auto within = [](Vec at) {
        const Vec size = room_size();
        return Vec{std::clamp(at.x, 0.0, size.x), std::clamp(at.y, 0.0, size.y)};
    };
    Vec inside = within({x, y});
    if (inside == Vec{x, y}) return;
    // If a wall stands at the edge of the room, the heroine stays where she was.
    if (blocked(*this, inside.x, inside.y, "obj_wall_base")) inside = within(before);
    x = inside.x;
    y = inside.y;
}

void Heroine::look(double way) {
    constexpr double clearly = 27;  // degrees; at 22.5 an unsteady stick would turn the heroine to and fro
    if (std::fabs(std::remainder(way - side_, 360)) > clearly) side_ = snap(way, 45);
    sprite = facing(side_);
}
void Heroine::walk(Vec wish) {
    heading = direction(wish);
    if (heading < 0) return;
    look(heading);
    rate = length(wish);
    move(*this, heading, walking * rate);
}

void Heroine::fly(Vec push) {
    constexpr double braking = 0.2, thrust = 0.4;
    const auto drift = [](double now, double asked) {
        const bool with_it = (asked > 0 && now > 0) || (asked < 0 && now < 0);
        return (with_it ? now : step_to(now, 0, braking)) + thrust * asked;
    };
    velocity = cut({drift(velocity.x, push.x), drift(velocity.y, push.y)}, flying);
    heading = direction(velocity);
    if (heading < 0) return;
    rate = 1;
    const Vec before{x, y};
    const bool stopped = move(*this, heading, length(velocity));
    const Vec went = Vec{x, y} - before;
    const bool slides = dot(went, velocity) <= 0.99 * length(went) * length(velocity);
    // Along a wall the direction of flight is unsteady, so the heroine looks where the player pushes her.
    look(slides && dot(push, velocity) > 0 ? direction(push) : heading);
    if (!stopped) return;
    constexpr Kind wall = "obj_wall_base";
    if (blocked(*this, x + velocity.x, y, wall)) velocity.x = 0;
    if (blocked(*this, x, y + velocity.y, wall)) velocity.y = 0;
}

bool Heroine::caught_by(Instance& place) {
    if (std::ranges::count(caught_by_, Handle(place))) return false;
    caught_by_.emplace_back(place);
    return true;
}
void Heroine::gather_trail() {
    trail.fill({x, y, sprite});
    back_on_trail();
}
void Heroine::record() {
    const bool x_moved = x != previous_x, y_moved = y != previous_y, arrives = controller->arriving;
    // While the heroine arrives in a room she stands still, and every frame adds this place to the trail.
    if (arrives ? !x_moved || !y_moved : x_moved || y_moved) tread();
}
void Heroine::tread() {
    std::copy_backward(trail.begin(), trail.end() - 1, trail.end());
    trail[0] = {x, y, sprite, game.mode == Mode::locked};
}

// On foot, the heroine is drawn in front of followers who stand higher in the room. In flight she is always in front.
void Heroine::end_step() {
    constexpr double same_height = 0.5;
    if (!game.suit_on)
        for (const Kind kind :
             {Kind("obj_viriv_follow"), Kind("obj_dereze_follow"), Kind("obj_team_dereze"), Kind("obj_team_viriv")})
            if (const Instance* other = touched(*this, x, y, kind); other && std::fabs(other->y - y) > same_height)
                depth = y < other->y ? std::max(depth, other->depth + 1) : std::min(depth, other->depth - 1);
    later.ask_around();
}
void Heroine::comes_from(Vec door) {
    came_to_ = {x, y};
    door_ = door - came_to_;
    came_in_ = frames_run();
}
Vec Heroine::drawn_aside() const {
    const std::uint64_t since = frames_run() - came_in_;
    if (door_ == Vec{} || since >= out || came_to_ != Vec{x, y} || game.suit_on) return {};
    const double left = 1 - double(since) / out;
    return {std::round(door_.x * left), std::round(door_.y * left)};
}
void Heroine::draw(Painter& paint) const {
    if (const Vec aside = drawn_aside(); aside != Vec{}) {  // she stands, so Life would keep her legs still
        const double way = length(door_), covered = way - length(aside);
        const bool runs = way > 1.3 * out;
        const Sprite look = facing(direction({-aside.x, -aside.y}));
        const SpriteInfo& about = info(look);
        const int step = static_cast<int>(covered / (runs ? gait::running : gait::walking) * gait::steps) % gait::steps;
        const int finer =
            about.gait == Gait::walks ? gait::picture(about.gait, about.frames, {.step = step, .runs = runs}) : -1;
        return paint.sprite(look, step * about.frames / gait::steps, x + aside.x, y + aside.y, {.finer = finer});
    }
    draw_person(paint, *this);
    if (!game.suit_on) ankle_deep(paint, x, y);
}
void Heroine::animation_end() {
    if (sprite == "spr_zorar_taviform_magnesia_spawn") pose("spr_zorar_taviform_magnesia", 0, rate);
}

namespace {
struct Shadow : Instance {
    void start() override { end_step(); }
    void end_step() override {  // runs after Heroine::end_step(), which sets the heroine's depth
        x = heroine->x;
        y = heroine->y;
        depth = heroine->depth + 0.5;
    }
    void draw(Painter& paint) const override {
        if (!heroine->visible) return;
        const Vec aside = heroine->drawn_aside();
        paint.sprite(sprite, frame, x + aside.x, y + aside.y);
    }
};
const Types types{row<Heroine>("obj_char_player", step_order::heroine, in_all_rooms),
                  row<Shadow>("obj_shadow", step_order::shadow)};
}
