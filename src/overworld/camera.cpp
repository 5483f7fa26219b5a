#include "overworld/camera.h"

#include <algorithm>
#include <utility>

#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "runtime/maths.h"
#include "runtime/world.h"

const The<Camera> camera = "obj_camera";
static const Types types{row<Camera>("obj_camera", 7, true)};

void Camera::start() { target = "obj_char_player"; }

void Camera::step() {
    if (room() == "rm_world_map" || held) return;
    Instance* const followed = whom();
    if (!followed) return;
    constexpr double near = 12, gently = 0.25;
    if (const Handle before = std::exchange(followed_, *followed); before != followed_) slides_ = before != Handle();
    slides_ = slides_ && length({followed->x - x, followed->y - y}) > near && later.seen_of_room() >= barely_seen;
    const double speed = slides_ ? std::min(game.camera_speed, gently) : game.camera_speed;
    x = glide(x, followed->x, speed);
    y = glide(y, followed->y, speed);
}
static double edge(double centre, double seen, double all) {
    return std::min(std::max(centre - seen / 2, 0.0), all - seen);
}
void Camera::end_step() {
    constexpr int rests = 20;
    if (++jolted > rests) jolt = 0;
    view.aside = jolt * (1 - double(jolted) / rests) * maths::cos(jolted * pi / 4);
    fight = step_to(fight, game.mode == Mode::battle, 0.05);
    if (room() == "rm_world_map") return;
    view.angle = 0;
    const Vec size = room_size();
    view.x = edge(x, view.width, size.x);
    const double top = edge(y, view.height, size.y);
    lowered = talking() ? step_to(lowered, later.hidden_by_talk(top), 1) : step_to(lowered, 0, 0.25);
    view.y = std::min(std::max(top + lowered, 0.0), size.y - view.height);
}
Vec Camera::rest() const {
    const Instance* to = held ? this : whom();
    const Vec size = room_size(), centre = to ? Vec{to->x, to->y} : Vec{x, y};
    const double top = edge(centre.y, view.height, size.y);
    const double low = talking() ? later.hidden_by_talk(top) : 0;
    return {edge(centre.x, view.width, size.x), std::clamp(top + low, 0.0, std::max(size.y - view.height, 0.0))};
}
void Camera::arrive() {
    lowered = 0;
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
// Leaves the camera where it was.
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
void shake_down() { create("obj_battle_screenshake_vertical", 0, 0); }
