#include "runtime/world.h"

namespace {
constexpr The<> camera = "obj_camera";

// Jolts the camera for 40 frames and leaves it where it was; several add up.
template <double Instance::*place>
struct Shake : Instance {
    int frames = 0;
    void step() override {
        static constexpr int pattern[] = {1, 1, -1, -1, -1, -1, 1, 1};
        if (frames == 5 * 8) return destroy(*this);
        if (camera) (*camera).*place += pattern[frames % 8];
        ++frames;
    }
};
const Types types{row<Shake<&Instance::x>>("obj_battle_screenshake"), row<Shake<&Instance::y>>("obj_battle_screenshake_vertical")};
}
