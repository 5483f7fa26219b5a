#pragma once
#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <vector>

#include "runtime/names.h"

// The sound device, for the ears only. It works on a thread of its own, and the game never waits for it.
class Speaker {
  public:
    struct Order {
        enum { start, stop, gain, silence } what;
        std::uint32_t id = 0;  // the same for all orders about one sound that plays
        SoundName sound = {};
        bool loops = false;
        double volume = 1, pitch = 1;
    };
    Speaker();
    ~Speaker();
    void tell(const Order& order);

  private:
    class Stream;
    void work();
    void obey(const Order& order);

    std::mutex mutex_;
    std::condition_variable wake_;
    std::vector<Order> orders_;
    bool quit_ = false;
    std::unordered_map<std::uint32_t, std::unique_ptr<Stream>> streams_;
    std::unordered_map<std::uint32_t, unsigned> played_;  // how often, of what varies
    std::thread thread_;
};
