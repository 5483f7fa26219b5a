#pragma once
#include <string_view>

// The player's input from keys, gamepads, fingers and the mouse wheel. The game's window, or a test without a window,
// reports it here, and the game samples it once a frame.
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
// Key codes. A letter has the ASCII code of its capital, a digit its own.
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
int key_named(std::string_view name);  // the code of a key such as "w" or "insert"; 0: no such key

// These functions report what the player does.
void key(int code, bool down);
void pad(Pad button, bool down);
void axis(Axis which, double value);         // -1 to 1
void touch(int finger, double x, double y);  // in px of a screen of 320 x 180
void untouch(int finger);
void wheel(int notches, double x, double y);  // of the mouse; above 0: turned forwards; x, y: the pointer's place
void let_go();                                // releases everything; called when the window loses the keyboard

// Called once a frame. It fixes what the functions below return until the next call.
void sample();

// The state in this frame.
bool held(int code);
bool pressed(int code);
bool released(int code);
bool held(Pad button);
bool pressed(Pad button);
bool released(Pad button);
double axis(Axis which);  // if a stick is pushed all the way, its stronger axis is exactly -1 or 1
struct Wheel {
    int notches = 0;
    double x = 0, y = 0;
};
Wheel wheel();

// Rectangles of the screen that hold a key down while they are touched.
int add_touch_key(int code, double x, double y, double width, double height);
void remove_touch_key(int handle);
bool by_finger();  // whether the last press came from a finger, not from a key or gamepad
void forget();
}
