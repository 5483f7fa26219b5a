#pragma once
#include <functional>

// With TRACE=1 the log has this number in every frame of the fight while it lives:
//   const Told told([&] { return a.power; });
class Told {
  public:
    explicit Told(std::function<double()> number);
    ~Told();
    Told(const Told&) = delete;
};
void told_frame();
