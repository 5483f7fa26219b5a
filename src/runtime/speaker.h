#pragma once
#include <chrono>
#include <cstdint>
#include <memory>
#include <thread>

#include "runtime/names.h"

// Plays the sounds on the sound device. It works on a thread of its own, and the game never waits for it.
class Speaker {
  public:
    using Clock = std::chrono::steady_clock;
    struct Order {
        enum { start, stop, gain, silence } what;
        std::uint32_t id = 0;  // of the playing sound that the order is about
        SoundName sound = {};
        bool loops = false;
        double volume = 1, pitch = 1;
        SoundName counts_as = {};  // the sound that plays for the game; `sound` is what one hears
        Clock::time_point given = Clock::now();
    };
    Speaker();
    ~Speaker();
    void tell(const Order& order);
    void rest(bool on);  // while on, no sound device is open, and music waits

  private:
    class Stream;
    struct Work;
    std::shared_ptr<Work> work_;
    std::thread thread_;
};
