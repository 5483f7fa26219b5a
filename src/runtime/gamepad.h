#pragma once
#include <SDL_events.h>
#include <SDL_gamecontroller.h>

// Whichever gamepad was there first; when it is plugged out, another one takes over.
// While another window has the keyboard it is not meant for the game.
class Gamepad {
  public:
    void event(const SDL_Event& event);  // of any device or the window; SDL closes the pad when it quits

  private:
    void take(int device);
    void read() const;  // all of it, as it is now
    SDL_GameController* it_ = nullptr;
    bool away_ = false;
};
