#include <algorithm>
#include <array>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/input.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// Props of the rooms, such as crates, shelves, ships, drones and lamp posts.
namespace {
// ---- solid things

struct Blocks {
    Kind wall;
    double y = 0, xscale = 1, yscale = 1;
};
struct Solid {
    Kind kind;
    Blocks box = {};  // the wall that blocks the way; created again if something removes it
    double (*depth)(const Instance&) = [](const Instance& it) { return -it.y; };
    bool animated = false;
};
constexpr Solid solids[] = {
    {"obj_antimatter_container", {"obj_npc_collision"}},
    {.kind = "obj_lcd",
     .box = {"obj_npc_collision"},
     .depth = [](const Instance& it) { return game.story == story::invasion ? 0 : -it.y; }},
    {.kind = "obj_cargo_safe", .box = {"obj_wall_base", 0, 3, 3}, .animated = true},
    {"obj_crate_1", {"obj_wall_base", 0, 2.5, 1}},
    {"obj_crate_2", {"obj_wall_base", -12, 1.5, 2.5}},
    {"obj_base_bookshelf"},
    {"obj_base_prop"},
    {"obj_c_fence1"},
};
struct SolidThing : Answerer {
    const Solid* rules = nullptr;

    void start() override {
        rules = std::ranges::find(solids, acts_as(), &Solid::kind);
        if (!rules->animated) rate = 0;
    }
    void step() override {
        Answerer::step();
        depth = rules->depth(*this);
        if (is("obj_c_fence1")) alpha = !game.suit_on;
        if (!rules->box.wall || body) return;
        body = create_on("Objects", rules->box.wall, x, y + rules->box.y);
        body->rate = 0;
        body->xscale = rules->box.xscale;
        body->yscale = rules->box.yscale;
    }
    bool listens() const override { return is("obj_cargo_safe"); }
    void answer() override { say("1333-1334"); }
};
const Types solid_things(solids, &Solid::kind, row<SolidThing>({}));

// ---- things that float

struct Floating : Instance {
    int frames = 0;
    double step_size = 0.05;
    void start() override { rate = 0; }
    void step() override { ++frames; }
    void draw(Painter& paint) const override { paint.instance(*this, bob(frames) * step_size); }
};
struct MooredShip : Floating {
    void step() override {
        Floating::step();
        depth = -y;
    }
};
struct PassingShip : Floating {  // each time a ship has left the room, another one follows
    void start() override {
        Floating::start();
        hspeed = xscale == 1 ? 1.5 : xscale == -1 ? -1.5 : 0;
    }
    void step() override {
        Floating::step();
        const double beyond = room_size().x + 160;
        if ((xscale == 1 && x >= beyond) || (xscale == -1 && x <= -160)) {
            x = xscale == 1 ? -160 : beyond;
            frame = rng.whole(0, is("obj_civilian_ship_1") ? 7 : 3);
        }
        if (y > 800) depth = 555;
    }
};
struct MapArrow : Floating {
    void start() override {
        Floating::start();
        step_size = 0.025;
        if (is("obj_map_arrow")) depth = 100;
    }
    void step() override {
        Floating::step();
        static constexpr std::array<Kind, 3> arrows{"obj_map_arrow_magnesia_1", "obj_map_arrow_magnesia_2",
                                                    "obj_map_arrow_magnesia_3"},
            bridges{"obj_forsaken_trail_1_overlay_1", "obj_forsaken_trail_2_overlay_1",
                    "obj_forsaken_trail_3_overlay_1"};
        for (std::size_t i = 0; i < arrows.size(); ++i)
            if (const Instance* bridge = is(arrows[i]) ? first(bridges[i]) : nullptr) depth = bridge->depth - 1;
    }
};

struct Drone : Instance {
    enum Path { up_right = 1, down_right, up_left, down_left };
    int path = up_right;
    int flown = 0, leg = 800;

    void start() override {
        depth = -6995;
        path = rng.whole(up_right, down_left);
        leg = rng.one_of({800, 900, 1000});
    }
    void turn(int first, int second) {
        path = rng.one_of({first, second});
        flown = 0;
        leg = rng.one_of({800, 900, 1000});
    }
    void step() override {
        const bool right = path <= down_right, up = path == up_right || path == up_left;
        x += right ? 1 : -1;
        y += up ? -1 : 1;
        sprite = up ? Sprite("spr_drone_upleft") : Sprite("spr_drone_downleft_ow");
        xscale = right ? -1 : 1;
        if (++flown == leg) {
            path = rng.whole(up_right, down_left);
            flown = 0;
            leg = rng.one_of({800, 900, 1000});
        }
        if (x < 100) turn(up_right, down_right);
        if (x > 1484) turn(up_left, down_left);
        if (y < 100) turn(down_right, down_left);
        if (y > 844) turn(up_right, up_left);
    }
    void contact(Instance&) override {
        if (input.pressed(Button::a) && game.mode == Mode::free) sound_unless_playing("snd_drone");
    }
};

struct Dust : Instance {  // shows one puff of dust at a time while the heroine walks over it
    Handle puff;
    void start() override { depth = -10; }
    void contact(Instance&) override {
        if (puff || heroine->rate == 0) return;
        puff = effect("Crystal_Explosion64x60", x, y, {.depth = -10, .scale = 0.5, .alpha = 0.3, .tint = 0xff0000});
    }
    void draw(Painter&) const override {}
};

struct Circuit : Instance {
    int timer = 0;
    void step() override {
        alpha += timer < 150 ? -0.006 : 0.006;
        if (++timer >= 300) {
            alpha = 1;
            timer = 0;
        }
        frame = 0;
    }
};

// In the square of Copernicus, planets of stone go round the crystal tree. They pass below the wall in the south.
struct Planet : Instance {
    struct Orbit {
        Kind planet;
        double wide, seconds, begins;  // its radius, the time for a whole turn, and where it is when she comes
    };
    static constexpr Orbit orbits[] = {{"prop_planet_red", 115, 50, 0.55},
                                       {"prop_planet_blue", 163, 80, 0.8},
                                       {"prop_planet_teal", 214, 120, 0.6},
                                       {"prop_planet_gold", 267, 180, 0.72}};
    static constexpr double wall = 78;  // px south of the tree
    const Orbit* orbit = nullptr;
    double middle_x = 0, middle_y = 0, turn = 0;

    void start() override {
        orbit = std::ranges::find(orbits, acts_as(), &Orbit::planet);
        middle_x = x;
        middle_y = y;
        turn = orbit->begins;
        step();
    }
    void step() override {
        turn += 1 / (60 * orbit->seconds);
        x = middle_x + orbit->wide * maths::cos(2 * pi * turn);
        y = middle_y + 0.6 * orbit->wide * maths::sin(2 * pi * turn);
        alpha = std::clamp((middle_y + wall - y) / 6, 0.0, 1.0);
    }
};
const Types planets(Planet::orbits, &Planet::Orbit::planet, row<Planet>({}));

// ---- things that only set their look and depth

struct LandingZone : Instance {
    void start() override {
        depth = 1000;
        if (game.story < story::may_fly || game.story == story::out_of_the_ruins || game.story == story::station_saved)
            visible = false;
    }
};
struct FloorNumber : Instance {
    void start() override {
        constexpr RoomName first[] = {"rm_13_vss_east_dock", "rm_15_vss_floor_1"}, second = "rm_16_vss_floor_2";
        const double floor = room() == second ? 2 : std::ranges::find(first, room()) != std::end(first) ? 1 : 3;
        pose(sprite, setting("frame", floor), 0);
    }
};
struct LampPost : Instance {
    void start() override { depth = 200; }
    void step() override {
        if (y != heroine->y) depth = y < heroine->y ? 198 : -202;
    }
};
struct CraterRim : Instance {  // drawn behind people in a battle, but in front of them otherwise
    void start() override { rate = 0; }
    void step() override {
        if (game.mode == Mode::battle) depth = 500;
        if (game.mode == Mode::free || game.mode == Mode::frozen) depth = -3333;
        alpha = step_to(alpha, hides_her() ? 0.25 : 1, 0.05);
    }
    // Our picture is an arch with an elliptic opening: it hides the heroine where she is outside of the opening.
    bool hides_her() const {
        const double aside = (heroine->x - x) / 160, up = (y - heroine->y) / 90;
        return heroine->y < y && overlap(*this, *heroine) && aside * aside + up * up > 1;
    }
};

const Types types{row<PassingShip>("obj_civilian_ship_1"),
                  row<PassingShip>("obj_civilian_ship_4"),
                  row<MooredShip>("obj_civilian_ship_5"),
                  row<MapArrow>("obj_map_arrow"),
                  row<MapArrow>("obj_map_arrow_magnesia_1"),
                  row<MapArrow>("obj_map_arrow_magnesia_2"),
                  row<MapArrow>("obj_map_arrow_magnesia_3"),
                  row<Drone>("obj_drone_flying"),
                  row<Dust>("obj_dust_particle"),
                  row<Circuit>("obj_circuit_lines"),
                  row<LandingZone>("obj_landing_zone"),
                  row<FloorNumber>("combo_entity"),
                  row<LampPost>("obj_lightpost"),
                  row<CraterRim>("obj_loot_area_3_overlay")};
}
