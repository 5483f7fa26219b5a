#include "runtime/device.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cmath>
#include <map>
#include <string>
#include <utility>

#include "runtime/maths.h"

namespace {
struct Button {
    bool down = false, touched = false;                    // held by a key or gamepad; held by a finger
    bool went_down = false, went_up = false;               // since the last sample()
    bool held = false, pressed = false, released = false;  // what the game sees in this frame

    bool any() const { return down || touched; }
    void change(bool& side, bool to) {
        const bool before = any();
        side = to;
        if (!before && any()) went_down = true;
        if (before && !any()) went_up = true;
    }
    void sample() {
        pressed = std::exchange(went_down, false);
        held = pressed || any();  // a tap between two frames is held for one frame
        released = (any() || !pressed) && std::exchange(went_up, false);
    }
};
struct TouchKey {
    int code;
    double x, y, width, height;
};
struct Finger {
    double x, y;
    int newest;  // handle of the newest touch key when the finger came down: the finger cannot press later ones
};
std::array<Button, 256> keys;
std::array<Button, static_cast<std::size_t>(Pad::count)> buttons;
std::array<double, static_cast<std::size_t>(Axis::count)> axes_now, axes_frame;
std::map<int, TouchKey> touch_keys;
std::map<int, Finger> fingers;
int last_handle = 0;
bool finger_last = false;
device::Wheel wheel_now, wheel_frame;

Button& button(int code) {
    static Button none;
    return code > 0 && code < 256 ? keys[code] : none = {};
}
// Corrects a stick that is pushed all the way. It moves in a circle, and many sticks do not quite reach the rim. If
// it is pushed by at least 95 %, the stronger axis becomes 1, and the other axis grows in proportion.
void all_the_way(Axis across, Axis down) {
    constexpr double rim = 0.95;
    double &x = axes_frame[static_cast<std::size_t>(across)], &y = axes_frame[static_cast<std::size_t>(down)];
    if (length({x, y}) < rim) return;
    const double most = std::max(std::fabs(x), std::fabs(y));
    x /= most;
    y /= most;
}
void follow_fingers() {
    std::bitset<256> covered;
    for (const auto& [handle, key] : touch_keys)
        for (const auto& [id, f] : fingers)
            if (handle <= f.newest && f.x >= key.x && f.x < key.x + key.width && f.y >= key.y &&
                f.y < key.y + key.height)
                covered.set(static_cast<std::size_t>(key.code));
    for (std::size_t code = 0; code < keys.size(); ++code)
        if (keys[code].touched != covered[code]) keys[code].change(keys[code].touched, covered[code]);
}
}

int device::key_named(std::string_view name) {
    static const std::map<std::string, int, std::less<>> names{
        {"backspace", backspace}, {"enter", enter},  {"shift", shift},     {"control", control}, {"alt", alt},
        {"escape", escape},       {"space", space},  {"left", arrow_left}, {"up", arrow_up},     {"right", arrow_right},
        {"down", arrow_down},     {"insert", insert}};
    std::string low(name);
    std::ranges::transform(low, low.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
    if (const auto at = names.find(low); at != names.end()) return at->second;
    if (low.size() == 1 && low[0] >= 'a' && low[0] <= 'z') return low[0] - 32;
    if (low.size() == 1 && low[0] >= '0' && low[0] <= '9') return low[0];
    if (low.size() >= 2 && low[0] == 'f') {
        const int number = std::atoi(low.c_str() + 1);
        if (number >= 1 && number <= 12) return f1 + number - 1;
    }
    return 0;
}

void device::key(int code, bool down) {
    Button& it = button(code);
    if (it.down == down) return;
    it.change(it.down, down);
    if (down && code > 0) finger_last = false;  // code 0: a key that the game does not know, such as volume
}
void device::pad(Pad which, bool down) {
    Button& it = buttons[static_cast<std::size_t>(which)];
    if (it.down == down) return;
    it.change(it.down, down);
    if (down) finger_last = false;
}
void device::axis(Axis which, double value) {
    constexpr double dead = 0.05;
    axes_now[static_cast<std::size_t>(which)] = std::fabs(value) > dead ? std::clamp(value, -1.0, 1.0) : 0;
}
void device::touch(int finger, double x, double y) {
    const auto [at, comes] = fingers.try_emplace(finger, Finger{x, y, last_handle});
    at->second.x = x;
    at->second.y = y;
    if (comes) finger_last = true;
    follow_fingers();
}
void device::untouch(int finger) {
    fingers.erase(finger);
    follow_fingers();
}
void device::wheel(int notches, double x, double y) { wheel_now = {wheel_now.notches + notches, x, y}; }
void device::let_go() {
    for (Button& it : keys)
        if (it.down) it.change(it.down, false);
    for (Button& it : buttons)
        if (it.down) it.change(it.down, false);
    axes_now = {};
    fingers.clear();
    follow_fingers();
}
void device::sample() {
    for (Button& it : keys) it.sample();
    for (Button& it : buttons) it.sample();
    for (std::size_t i = 0; i < axes_now.size(); ++i)
        if (std::fabs(axes_frame[i]) < 0.5 && std::fabs(axes_now[i]) >= 0.5) finger_last = false;
    axes_frame = axes_now;
    all_the_way(Axis::left_x, Axis::left_y);
    all_the_way(Axis::right_x, Axis::right_y);
    wheel_frame = std::exchange(wheel_now, {});
}
bool device::held(int code) { return button(code).held; }
bool device::pressed(int code) { return button(code).pressed; }
bool device::released(int code) { return button(code).released; }
bool device::held(Pad which) { return buttons[static_cast<std::size_t>(which)].held; }
bool device::pressed(Pad which) { return buttons[static_cast<std::size_t>(which)].pressed; }
bool device::released(Pad which) { return buttons[static_cast<std::size_t>(which)].released; }
device::Wheel device::wheel() { return wheel_frame; }
double device::axis(Axis which) { return axes_frame[static_cast<std::size_t>(which)]; }

int device::add_touch_key(int code, double x, double y, double width, double height) {
    touch_keys[++last_handle] = {std::clamp(code, 0, 255), x, y, width, height};
    follow_fingers();
    return last_handle;
}
void device::remove_touch_key(int handle) {
    touch_keys.erase(handle);
    follow_fingers();
}
bool device::by_finger() { return finger_last; }
void device::forget() {
    finger_last = false;
    keys = {};
    buttons = {};
    axes_now = axes_frame = {};
    wheel_now = wheel_frame = {};
    touch_keys.clear();
    fingers.clear();
}
