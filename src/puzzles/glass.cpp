#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// Glass walls that sink into the floor when the heroine uses their control, and FixedGlass, which never sinks.
namespace {
struct GlassWall {
    Kind control, pane;
    int flag;
    bool open() const { return ::flag(flag) == 1; }
};
constexpr GlassWall walls[] = {{"obj_glass_wall_wall1", "obj_glass_wall1", flags::first_glass},
                               {"obj_glass_wall_wall2", "obj_glass_wall2", flags::first_glass + 1},
                               {"obj_glass_wall_wall3", "obj_glass_wall3", flags::first_glass + 2}};
static_assert(all_differ(walls, &GlassWall::pane, &GlassWall::flag));
bool forbidden_ways_open() { return game.story >= story::prison_found; }

struct Control : Answerer {
    const GlassWall* wall = nullptr;
    void start() override {
        depth = depths::lying;
        wall = std::ranges::find(walls, acts_as(), &GlassWall::control);
        if (forbidden_ways_open() && wall->open()) destroy(*this);
    }
    void step() override {
        Answerer::step();
        if (wall->open()) return leave();
        if (body || overlap(*this, *heroine)) return;  // no wall while the heroine stands here: it would trap her
        body = create_on("Objects", "obj_wall", x, y);
        body->zone_width = zone_width;
        body->zone_height = zone_height;
        // If the map sets no size, the wall is as large as the picture of the glass.
        if (zone_width == 0) body->sprite = info(wall->pane).sprite;
    }
    bool listens() const override { return forbidden_ways_open() && !wall->open(); }
    void answer() override {
        sound("snd_alt_menu_2");
        each(wall->pane, [](Instance& pane) { pane.rate = 1; });
        flag(wall->flag) = 1;
        say("4206 spr_dot");
    }
    void draw(Painter&) const override {}
};
struct Pane : Instance {
    static constexpr double sunk = 6;
    void start() override {
        const GlassWall& wall = *std::ranges::find(walls, acts_as(), &GlassWall::pane);
        pose(sprite, forbidden_ways_open() && wall.open() ? sunk : 0, 0);
    }
    void step() override {
        if (frame >= sunk) pose(sprite, sunk, 0);
    }
};
struct FixedGlass : Instance {
    void start() override { rate = 0; }
    void step() override { depth = -y; }
};
const Types types{row<FixedGlass>("obj_glass_barrier")};
const Types controls(walls, &GlassWall::control, row<Control>({}));
const Types panes(walls, &GlassWall::pane, row<Pane>({}));
}
