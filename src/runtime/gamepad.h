#pragma once
#include <SDL_events.h>
#include <SDL_gamecontroller.h>

// Whichever gamepad was there first; when it is plugged out, another one takes over.
class Gamepad {
  public:
    void event(const SDL_Event& event);  // of any device; SDL closes the pad when it quits

  private:
    void take(int device);
    SDL_GameController* it_ = nullptr;
};
