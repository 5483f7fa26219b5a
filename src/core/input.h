#pragma once
#include <array>

// The ten buttons of the game, sampled once a frame from keyboard, gamepad and touch screen.
enum class Button { right, left, down, up, a, b, x, y, lt, rt };

// The left stick as a cross: pushed all the way it holds arrows for as long as it leans. It presses one at once,
// then, after a longer wait, again and again.
class StickCross {
  public:
    void step();
    void rest();  // presses nothing more until it is let go or turned elsewhere
    bool held(std::size_t way) const { return held_[way]; }
    bool pressed(std::size_t way) const { return pressed_ == way; }
    bool released(std::size_t way) const { return released_[way]; }

  private:
    static constexpr std::size_t nowhere = 4;
    std::array<bool, 4> held_{}, released_{};  // right, left, down, up
    std::size_t leans_ = nowhere, way_ = nowhere, pressed_ = nowhere;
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
    bool released(Button button) const { return released_[index(button)]; }  // directions only
    // Where the arrows pressed in this frame lead a cursor: -1, 0 or 1.
    int across() const { return pressed(Button::right) - pressed(Button::left); }
    int down() const { return pressed(Button::down) - pressed(Button::up); }
    bool any_direction_released() const { return released_[0] || released_[1] || released_[2] || released_[3]; }
    // Whoever acted on a press takes it away from all that step later in this frame.
    void use_up(Button button) { pressed_[index(button)] = false; }
    // Something new asks for an arrow: a stick that leans from before does not answer it.
    void rest_stick() { stick_.rest(); }

  private:
    static std::size_t index(Button button) { return static_cast<std::size_t>(button); }
    std::array<bool, 10> held_{}, pressed_{}, released_{};
    StickCross stick_;
    mutable bool heard_ = false;  // somebody asked for the arrows of this frame
};
extern Input input;
