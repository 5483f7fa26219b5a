#include "overworld/layers.h"

#include "core/state.h"
#include "runtime/world.h"

// Some walls stand on one of two levels, and some only in the way of those who walk. These switches keep the
// walls that count.
namespace {
struct TwoLevels : Instance {
    int applied = -1;
    virtual bool follows() const { return true; }
    void step() override {
        const int wanted = game.suit_on ? 2 : game.walk_layer;
        if (wanted == applied || (applied >= 0 && !follows())) return;
        applied = wanted;
        activate_layer("Collision_Zone_1", wanted == 1);
        activate_layer("Collision_Zone_2", wanted == 0);
    }
};
struct LevelsOnEntry : TwoLevels {  // the cliffs of the wasteland; they also hide who walks below them
    bool follows() const override { return false; }
    void step() override {
        TwoLevels::step();
        depth = applied == 1 ? -1111 : 115;
    }
};
struct WalkersOnly : Instance {
    void step() override { activate_layer("Collision", !game.suit_on); }
};
const Types types{row<TwoLevels>("obj_collision_toggle"), row<LevelsOnEntry>("obj_collision_toggle_wastelands"),
                  row<WalkersOnly>("obj_collision_toggle_single_zone")};
}

static constexpr int trail_level = 670;
bool on_bridges() { return flag(trail_level) == 1; }
void walk_on_bridges(bool bridges) {
    flag(trail_level) = bridges;
    activate_layer("Bridge_Collision", bridges);
    activate_layer("Ground_Collision", !bridges);
}
