#include "overworld/camera.h"

#include <algorithm>
#include <utility>

#include "core/later.h"
#include "core/state.h"
#include "core/step_order.h"
#include "dialogue/text_box.h"
#include "runtime/maths.h"
#include "runtime/world.h"

const The<Camera> camera = "obj_camera";
static const Types types{row<Camera>("obj_camera", step_order::camera, in_all_rooms)};

void Camera::start() { target = "obj_char_player"; }

void Camera::step() {
    if (held) followed_ = *this;
    if (room() == "rm_world_map" || held) return;
    Instance* const followed = whom();
    if (!followed) return;
    // Towards a new target, the camera moves `gently`: at most this share of the way per frame. Once it is less than
    // `near` px away, the share grows by `hurries` per frame.
    constexpr double near = 12, gently = 0.25, hurries = 0.05;
    if (const Handle before = std::exchange(followed_, *followed); before != followed_)
        slide_ = before == Handle() ? 1 : gently;
    if (slide_ < 1 && later.seen_of_room() < barely_seen) slide_ = 1;
    if (length({followed->x - x, followed->y - y}) <= near) slide_ = std::min(slide_ + hurries, 1.0);
    x = glide(x, followed->x, speed());
    y = glide(y, followed->y, speed());
}
double Camera::speed() const { return std::min(game.camera_speed, slide_); }
void Camera::come_along(const Instance& who, Vec step) {
    if (held || whom() != &who) return;
    x += speed() * step.x;
    y += speed() * step.y;
}
static Vec inside(Vec corner) {  // moves a corner of the view so that the view lies inside the room
    const Vec last = room_size() - Vec{view.width, view.height};
    return {std::min(std::max(corner.x, 0.0), last.x), std::min(std::max(corner.y, 0.0), last.y)};
}
// The view moved down by `by` px, for a talk. Below the room's lower edge there is nothing to see, so the view goes
// there only as far as the text box hides it.
static Vec lower(Vec corner, double by) {
    constexpr double box = 48;
    const double below = corner.y + by - (room_size().y - view.height);
    return inside(corner + Vec{0, by}) + Vec{0, std::clamp(below, 0.0, box)};
}
Vec view_on(Vec centre) { return inside(centre - Vec{view.width / 2, view.height / 2}); }
void Camera::end_step() {
    constexpr int rests = 20;
    if (++jolted > rests) jolt = 0;
    view.aside = jolt * (1 - double(jolted) / rests) * maths::cos(jolted * pi / 4);
    fight = step_to(fight, game.mode == Mode::battle, 0.05);
    hush = step_to(hush, hushed, 0.03);
    if (room() == "rm_world_map") return;
    view.angle = 0;
    const Vec high = view_on({x, y});
    const bool covered = later.seen_of_room() < barely_seen;  // what one sees next is another picture, not a pause
    if (talking())
        talked_at_ = high.y;
    else if (covered)
        talked_at_ = nowhere;
    const bool outside = high.y + lowered > room_size().y - view.height, fights = game.mode == Mode::battle;
    lowers = lowers_to(high.y);
    lowered = step_to(lowered, lowers, talking() || outside || covered || fights ? 1 : 0.25);
    const Vec corner = lower(high, lowered);
    view.x = corner.x;
    view.y = corner.y;
}
double Camera::lowers_to(double top) const {
    if (talking()) return later.hidden_by_talk(top);
    constexpr double shaken = 4;  // px
    const bool pauses = game.mode == Mode::frozen && !exists("obj_warning") && std::abs(top - talked_at_) <= shaken;
    return pauses ? std::min(later.hidden_by_talk(top), std::max(room_size().y - view.height - top, 0.0)) : 0;
}
Vec Camera::rest() const {
    const Instance* to = held ? this : whom();
    const Vec high = view_on(to ? Vec{to->x, to->y} : Vec{x, y});
    return lower(high, lowers_to(high.y));
}
void Camera::cut() { last_cut = frames_run(); }
void Camera::cut_to(Kind kind) {
    follow(kind);
    cut();
    if (const Instance* it = whom()) {
        x = it->x;
        y = it->y;
    }
}
void Camera::arrive() {
    lowered = lowers = 0;
    followed_ = {};
}
void Camera::follow(Kind kind) {
    target = kind;
    one = {};
}
void Camera::follow(Handle instance) { one = instance; }
void Camera::back_to_her() {
    follow("obj_char_player");
    game.camera_speed = 0.25;
}

namespace {
// Moves the camera to and fro for 40 frames. In the end it is where it was.
template <double Instance::*place>
struct Shake : Instance {
    int frames = 0;
    void step() override {
        static constexpr int pattern[] = {1, 1, -1, -1, -1, -1, 1, 1};
        if (frames == 5 * 8) return destroy(*this);
        if (camera) (*camera).*place += pattern[frames % 8];
        ++frames;
    }
};
const Types shakes{row<Shake<&Instance::x>>("obj_battle_screenshake"),
                   row<Shake<&Instance::y>>("obj_battle_screenshake_vertical")};
}
void shake() { create("obj_battle_screenshake", 0, 0); }
void jolt(double pixels) {
    if (pixels > 0) {
        camera->jolt = pixels;
        camera->jolted = 0;
    }
}
void shake_vertically() { create("obj_battle_screenshake_vertical", 0, 0); }
