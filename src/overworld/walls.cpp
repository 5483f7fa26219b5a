#include "overworld/walls.h"

#include <algorithm>

#include "core/state.h"
#include "runtime/world.h"

// Walls. Some belong to one of two levels of a room, some stop the heroine only while she walks, not in flight.
namespace {
// Invisible walls. All other types of wall, such as gates and fences, can be seen.
constexpr Kind shapes[] = {
    "obj_wall_base",           "obj_wall", "obj_wall_diagonal_smol", "obj_npc_collision", "obj_npc_diamond_collision",
    "obj_npc_prison_collision"};
struct Wall : Instance {
    void start() override {
        if (std::ranges::find(shapes, kind()) != std::end(shapes)) visible = false;
    }
};

// ---- which walls are active

struct TwoLevels : Instance {
    static constexpr int in_flight = 2;  // none of the two sets of walls stops the heroine
    int applied = -1;  // the walk layer, or in_flight, for which the walls are active now; -1: not set yet
    virtual bool follows() const { return true; }
    void step() override {
        const int wanted = game.suit_on ? in_flight : game.walk_layer;
        if (wanted == applied || (applied >= 0 && !follows())) return;
        applied = wanted;
        activate_layer("Collision_Zone_1", wanted == walk_layers::ground);
        activate_layer("Collision_Zone_2", wanted == walk_layers::upper);
    }
};
struct LevelsOnEntry : TwoLevels {  // for the wasteland, whose cliffs are drawn in front of people who walk below
    bool follows() const override { return false; }
    void step() override {
        TwoLevels::step();
        depth = applied == walk_layers::ground ? -1111 : 115;
    }
};
struct WalkersOnly : Instance {
    void step() override { activate_layer("Collision", !game.suit_on); }
};
const Types types{row<Wall>("obj_wall_base"), row<TwoLevels>("obj_collision_toggle"),
                  row<LevelsOnEntry>("obj_collision_toggle_wastelands"),
                  row<WalkersOnly>("obj_collision_toggle_single_zone")};
}

void stand_solid(const Instance& who, Handle& body) {
    if (!body) {
        body = create_on("Objects", "obj_npc_collision", who.x, who.y);
        body->rate = 0;
    }
}

static constexpr int trail_level = 670;  // flag: 1 while the heroine walks on bridges
bool on_bridges() { return flag(trail_level) == 1; }
void walk_on_bridges(bool bridges) {
    flag(trail_level) = bridges;
    activate_all("trail_wall_bridge", bridges);
    activate_all("trail_wall_ground", !bridges);
}
