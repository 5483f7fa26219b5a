#include "overworld/camera.h"

#include <algorithm>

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
    const Instance* followed = one ? one.get() : first(target);
    if (!followed) return;
    x = glide(x, followed->x, game.camera_speed);
    y = glide(y, followed->y, game.camera_speed);
}
void Camera::end_step() {
    constexpr int rests = 20;
    if (++jolted > rests) jolt = 0;
    view.aside = jolt * (1 - double(jolted) / rests) * maths::cos(jolted * pi / 4);
    fight = step_to(fight, game.mode == Mode::battle, 0.05);
    if (room() == "rm_world_map") return;
    const Vec size = room_size();
    view.angle = 0;
    view.x = std::min(std::max(x - view.width / 2, 0.0), size.x - view.width);
    const auto top = [&](double centre) {
        return std::min(std::max(centre - view.height / 2, 0.0), size.y - view.height);
    };
    lowered = talking() ? step_to(lowered, later.hidden_by_talk(top(y)), 1) : step_to(lowered, 0, 0.25);
    view.y = std::min(std::max(top(y) + lowered, 0.0), size.y - view.height);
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
