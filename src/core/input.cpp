#include "core/input.h"

#include <algorithm>
#include <cmath>

#include "runtime/device.h"
#include "runtime/world.h"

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
constexpr int first_wait = 30, repeat_wait = 12;  // frames until a pushed stick presses its arrow again
}

void Input::sample() {
    // If nothing has read the arrows since the last frame, the stick is used for walking. It must not move the cursor
    // of a menu that opens now.
    if (!heard_) stick_.rest();
    heard_ = false;
    stick_.step();
    for (std::size_t i = 0; i < sources.size(); ++i) {
        const bool arrow = i < 4;
        held_[i] = arrow && stick_.held(i);
        pressed_[i] = arrow && stick_.pressed(i);
        released_[i] = arrow && stick_.released(i);
        for (const int key : sources[i].keys) {
            held_[i] |= device::held(key);
            pressed_[i] |= device::pressed(key);
            released_[i] |= arrow && device::released(key);
        }
        for (const Pad pad : sources[i].pads) {
            held_[i] |= device::held(pad);
            pressed_[i] |= device::pressed(pad);
            released_[i] |= arrow && device::released(pad);
        }
        if (!arrow && pressed_[i]) stick_.rest();  // the stick must not choose in a menu that this button opens
    }
}

void StickCross::rest() {
    silent_ = true;
    if (repeated_ == nowhere) repeated_ = leans_;
}
void StickCross::step() {
    const double x = device::axis(Axis::left_x), y = device::axis(Axis::left_y);
    const std::array<double, 4> towards{x, -x, y, -y};
    // slanted: the tangent of 22.5 degrees. If the stick points further than that away from an arrow's direction, it
    // holds two arrows.
    constexpr double let_go = 0.5, slanted = 0.4142;
    out_ = std::ranges::count(towards, 1.0) > 0 || (out_ && length({x, y}) >= let_go);
    for (std::size_t way = 0; way < towards.size(); ++way) {
        const double aside = way < 2 ? y : x;
        const bool leans = out_ && towards[way] > slanted * std::fabs(aside);
        released_[way] = held_[way] && !leans;
        held_[way] = leans;
    }

    const auto most = std::ranges::max_element(towards);
    leans_ = *most < let_go ? nowhere : static_cast<std::size_t>(most - towards.begin());
    pressed_ = nowhere;
    if (repeated_ != nowhere && towards[repeated_] < let_go) repeated_ = nowhere;
    if (repeated_ == nowhere) {
        repeated_ = static_cast<std::size_t>(std::ranges::find(towards, 1.0) - towards.begin());
        pressed_ = repeated_;
        wait_ = first_wait;
        silent_ = false;
    } else if (!silent_ && --wait_ == 0) {
        pressed_ = repeated_;
        wait_ = repeat_wait;
    }
}

Vec pushed_way() {
    const auto way = [](auto held) {
        return Vec{double(held(sources[0])) - held(sources[1]), double(held(sources[2])) - held(sources[3])};
    };
    const Vec arrows = way([](const Sources& of) { return device::held(of.keys[0]); });
    const Vec letters = way([](const Sources& of) { return device::held(of.keys[1]) || device::held(of.keys[2]); });
    const Vec pad = way([](const Sources& of) { return device::held(of.pads[0]); });
    const Vec stick{device::axis(Axis::left_x), device::axis(Axis::left_y)};
    return letters != Vec{} ? letters : pad != Vec{} ? pad : length(stick) > 0.1 ? stick : arrows;
}
Vec wished_way() { return cut(pushed_way(), 1); }
bool touch_screen() { return exists("obj_touch_controls"); }
