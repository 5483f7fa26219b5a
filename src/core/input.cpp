#include "core/input.h"

#include <cmath>

#include "core/later.h"
#include "runtime/device.h"

Input input;

namespace {
struct Sources {
    std::array<int, 3> keys;
    std::array<Pad, 2> pads;
};
constexpr std::array<Sources, 10> sources{{
    {{device::arrow_right, 'D'}, {Pad::right, Pad::right}},
    {{device::arrow_left, 'A'}, {Pad::left, Pad::left}},
    {{device::arrow_down, 'S'}, {Pad::down, Pad::down}},
    {{device::arrow_up, 'W'}, {Pad::up, Pad::up}},
    {{'Z', device::space, device::enter}, {Pad::south, Pad::south}},
    {{'X', device::backspace, device::escape}, {Pad::east, Pad::start}},
    {{'V'}, {Pad::west, Pad::west}},
    {{'C'}, {Pad::north, Pad::north}},
    {{'Q'}, {Pad::left_shoulder, Pad::left_trigger}},
    {{'E'}, {Pad::right_shoulder, Pad::right_trigger}},
}};
constexpr int arrows[] = {device::arrow_right, device::arrow_left, device::arrow_down, device::arrow_up};
constexpr int repeat_frames = 12;
}

void Input::sample() {
    for (std::size_t i = 0; i < sources.size(); ++i) {
        held_[i] = pressed_[i] = released_[i] = false;
        for (const int key : sources[i].keys) {
            held_[i] |= device::held(key);
            pressed_[i] |= device::pressed(key);
            released_[i] |= i < 4 && device::released(key);
        }
        for (const Pad pad : sources[i].pads) {
            held_[i] |= device::held(pad);
            pressed_[i] |= device::pressed(pad);
            released_[i] |= i < 4 && device::released(pad);
        }
    }
    stick_.step(later.panel_grid_up());
}

void StickArrows::step(bool keep_pressed) {
    const double x = device::axis(Axis::left_x), y = device::axis(Axis::left_y);
    if (way_ != free) {
        if (timer_ == 0 && !keep_pressed) {
            for (const int key : arrows) device::release_for_player(key);
            ++timer_;
        }
        ++timer_;
        if (timer_ >= repeat_frames || std::fabs(way_ == across ? x : y) < 0.5) {
            way_ = free;
            timer_ = 0;
        }
    }
    if (way_ != free) return;
    const int key = x == 1    ? device::arrow_right
                    : x == -1 ? device::arrow_left
                    : y == 1  ? device::arrow_down
                    : y == -1 ? device::arrow_up
                              : 0;
    if (key == 0) return;
    for (const int other : arrows)
        if (other != key) device::release_for_player(other);
    device::press_for_player(key);
    way_ = std::fabs(x) == 1 ? across : down;
}
