#include "overworld/walls.h"

#include <algorithm>

#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/floor.h"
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

// ---- which walls are active: those that stop the heroine as she moves now. stops_her() has the same rules.

// In rooms with an obj_collision_toggle the walls of these layers stop only who walks on this level.
constexpr struct {
    std::string_view layer;
    int level;
} levels[] = {{"Collision_Zone_1", walk_layers::ground}, {"Collision_Zone_2", walk_layers::upper}};

struct TwoLevels : Instance {
    static constexpr int in_flight = 2;  // none of the two sets of walls stops the heroine
    int applied = -1;  // the walk layer, or in_flight, for which the walls are active now; -1: not set yet
    virtual bool follows() const { return true; }
    void step() override {
        const int wanted = game.suit_on ? in_flight : game.walk_layer;
        if (wanted == applied || (applied >= 0 && !follows())) return;
        applied = wanted;
        for (const auto& [layer, level] : levels) activate_layer(layer, wanted == level);
    }
};
struct LevelsOnEntry : TwoLevels {  // for the wasteland, whose cliffs are drawn in front of people who walk below
    bool follows() const override { return false; }
    void step() override {
        TwoLevels::step();
        depth = applied == walk_layers::ground ? depths::cliff_above : depths::cliff_below;
    }
};
struct WalkersOnly : Instance {
    void step() override { activate_layer("Collision", !game.suit_on); }
};
const Types types{row<Wall>("obj_wall_base"), row<TwoLevels>("obj_collision_toggle"),
                  row<LevelsOnEntry>("obj_collision_toggle_wastelands"),
                  row<WalkersOnly>("obj_collision_toggle_single_zone")};
}

bool stops_her(const Layered& wall, const Footing& footing) {
    if (wall.layer == "Collision" && exists("obj_collision_toggle_single_zone")) return !footing.flies;
    if (exists("obj_collision_toggle"))
        for (const auto& [layer, level] : levels)
            if (wall.layer == layer) return !footing.flies && footing.layer == level;
    if (wall.it->is("trail_wall_bridge")) return footing.on_bridges;
    if (wall.it->is("trail_wall_ground")) return !footing.on_bridges;
    return wall.it->active();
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
