#pragma once
#include <array>

#include "runtime/maths.h"

// The ten buttons of the game, sampled once a frame from keyboard, gamepad and touch screen.
enum class Button { right, left, down, up, a, b, x, y, lt, rt };

// The left stick, read as four arrow keys. While the stick is pushed all the way, its arrow counts as held down, and
// its press is repeated, as with a key in a text editor.
class StickCross {
  public:
    void step();
    void rest();  // the stick presses no arrow until the player lets go of it or pushes it another way
    bool held(std::size_t way) const { return held_[way]; }
    bool pressed(std::size_t way) const { return pressed_ == way; }
    bool released(std::size_t way) const { return released_[way]; }

  private:
    static constexpr std::size_t nowhere = 4;
    std::array<bool, 4> held_{}, released_{};  // right, left, down, up
    std::size_t leans_ = nowhere;              // the arrow to which the stick points now
    std::size_t repeated_ = nowhere;           // the arrow that is pressed again and again while the stick stays there
    std::size_t pressed_ = nowhere;            // the arrow whose press begins in this frame
    int wait_ = 0;
    bool out_ = false, silent_ = false;
};

class Input {
  public:
    void sample();
    bool held(Button button) const { return held_[index(button)]; }
    bool pressed(Button button) const {
        heard_ |= index(button) < 4;
        return pressed_[index(button)];
    }
    bool released(Button button) const { return released_[index(button)]; }  // works only for the four arrows
    // Where the arrows that were pressed in this frame move a cursor: -1 (left, up), 0 or 1 (right, down).
    int across() const { return pressed(Button::right) - pressed(Button::left); }
    int down() const { return pressed(Button::down) - pressed(Button::up); }
    bool any_direction_released() const { return released_[0] || released_[1] || released_[2] || released_[3]; }
    // Hides a press from all instances that step later in this frame, so that only one of them reacts to it.
    void use_up(Button button) { pressed_[index(button)] = false; }
    // Call it when a menu or question opens: a stick that is already pushed must not move its cursor.
    void rest_stick() { stick_.rest(); }

  private:
    static std::size_t index(Button button) { return static_cast<std::size_t>(button); }
    std::array<bool, 10> held_{}, pressed_{}, released_{};
    StickCross stick_;
    // Whether some instance, such as a menu, has read the arrows in this frame. If none has, the stick is only used for
    // walking.
    mutable bool heard_ = false;
};
extern Input input;
// The direction that the player pushes with keys, d-pad or stick, each axis from -1 to 1. For two keys at once, both
// axes are 1 or -1.
Vec pushed_way();
Vec wished_way();  // the same as a vector of length 0 to 1
// True while the on-screen controls exist. Nothing else tells the game that it runs on a touch device.
bool touch_screen();
