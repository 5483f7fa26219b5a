#pragma once
#include <string_view>

// What the player's hands do. Windows, run files and tests feed it; the game samples it once a frame.
enum class Pad {
    up,
    down,
    left,
    right,
    south,
    east,
    west,
    north,
    start,
    left_shoulder,
    right_shoulder,
    left_trigger,
    right_trigger,
    count
};
enum class Axis { left_x, left_y, right_x, right_y, count };

namespace device {
// key codes: letters and digits are their capital's code
enum Key {
    backspace = 8,
    enter = 13,
    shift = 16,
    control = 17,
    alt = 18,
    escape = 27,
    space = 32,
    arrow_left = 37,
    arrow_up = 38,
    arrow_right = 39,
    arrow_down = 40,
    insert = 45,
    f1 = 112,
    f4 = 115,
    f12 = 123,
};
int key_named(std::string_view name);  // "w", "insert"; 0 if there is none

// from outside
void key(int code, bool down);
void pad(Pad button, bool down);
void axis(Axis which, double value);         // -1 to 1
void touch(int finger, double x, double y);  // on the 320 x 180 layer
void untouch(int finger);
void wheel(int notches, double x, double y);  // of the mouse, away from the player, and where its pointer is
void let_go();                                // of everything: the window lost the keyboard

// once a frame
void sample();

// of this frame
bool held(int code);
bool pressed(int code);
bool released(int code);
bool held(Pad button);
bool pressed(Pad button);
bool released(Pad button);
double axis(Axis which);  // of a stick pushed all the way the stronger one is exactly -1 or 1
struct Wheel {
    int notches = 0;
    double x = 0, y = 0;
};
Wheel wheel();

// Rectangles of the screen that hold a key down while they are touched.
int add_touch_key(int code, double x, double y, double width, double height);
void remove_touch_key(int handle);
bool by_finger();  // it pressed last, not a key or a pad
void forget();
}
