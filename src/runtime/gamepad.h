#pragma once
#include <SDL_events.h>
#include <SDL_gamecontroller.h>

// The gamepad that was connected first. When it is unplugged, another one takes over.
// While another window has the keyboard, the game ignores the gamepad.
class Gamepad {
  public:
    void event(const SDL_Event& event);  // takes every SDL event and ignores those that are not about gamepads or focus

  private:
    void take(int device);
    void read() const;                  // reports the present state of all buttons and axes
    SDL_GameController* it_ = nullptr;  // null: none is connected; SDL closes it when the program ends
    bool away_ = false;                 // another window has the keyboard
};
