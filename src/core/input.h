#pragma once
#include <array>

// The ten buttons of the game, sampled once a frame from keyboard, gamepad and touch screen.
enum class Button { right, left, down, up, a, b, x, y, lt, rt };

// Turns full deflections of the stick into presses of the arrow keys, again and again while it is held.
class StickArrows {
  public:
    void step(bool keep_pressed);  // keep_pressed: the battle's panels are up and let the key go themselves
  private:
    enum { free, across, down } way_ = free;
    int timer_ = 0;
};

class Input {
  public:
    void sample();
    bool held(Button button) const { return held_[index(button)]; }
    bool pressed(Button button) const { return pressed_[index(button)]; }
    bool released(Button button) const { return released_[index(button)]; }  // directions only
    // Where the arrows pressed in this frame lead a cursor: -1, 0 or 1.
    int across() const { return pressed(Button::right) - pressed(Button::left); }
    int down() const { return pressed(Button::down) - pressed(Button::up); }
    bool any_direction_released() const { return released_[0] || released_[1] || released_[2] || released_[3]; }
    // Whoever acted on a press takes it away from all that step later in this frame.
    void use_up(Button button) { pressed_[index(button)] = false; }

  private:
    static std::size_t index(Button button) { return static_cast<std::size_t>(button); }
    std::array<bool, 10> held_{}, pressed_{}, released_{};
    StickArrows stick_;
};
extern Input input;
