#include <vector>

#include "painting/frame.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "support.h"

// Instances do a million random things to each other and to the room, at any point of a frame. Under the sanitizers
// this finds faults of memory.
namespace {
constexpr int wanted_steps = 1'000'000;

struct Known {
    Handle handle;
    int id;
};
std::vector<Known> known;
Random dice;
int steps = 0;

constexpr Kind imp = "cutscene_continue", lasting_imp = "cutscene_wait";

struct Imp : Instance {
    int id = 0;
    void start() override;
    void begin_step() override { play(); }
    void ring() override { play(); }
    void step() override { play(); }
    void contact(Instance& other) override {
        if (dice.whole(0, 9) == 0) destroy(other);
        play();
    }
    void end_step() override { play(); }
    void animation_end() override { play(); }
    void late() override { play(); }
    void play();
};
const Types types{row<Imp>(imp, 100, false, imp), row<Imp>(lasting_imp, 20, true, "obj_wall_base")};

void Imp::start() {
    static int last = 0;
    id = ++last;
    known.push_back({*this, id});
    zone_width = dice.whole(0, 30);
    zone_height = 10;
    sprite = "spr_zorar_down";
    if (dice.whole(0, 20) == 0) play();  // sometimes already while it is created
}
void Imp::play() {
    ++steps;
    constexpr Kind kinds[] = {imp, imp, lasting_imp, "obj_wall", "prop_lamp_red"};
    constexpr RoomName rooms[] = {"rm_game_reset", "rm_start_transition", "rm_splash", "titlescreen",
                                  "rm_88_forsaken_trail_2"};
    constexpr const char* layers[] = {"Objects", "Overlay", "Ground_Collision", "Bridge_Collision", "no such layer"};
    const double px = dice.real(-50, 370), py = dice.real(-50, 230);
    const Known& one = known[static_cast<std::size_t>(dice.whole(0, static_cast<int>(known.size()) - 1))];
    const bool crowded = count(imp) + count(lasting_imp) + count("obj_wall_base") > 150;
    const int what = dice.whole(0, 99);
    if (what < 30) {
        x = px;
        y = py;
    } else if (what < 45) {
        if (!crowded) create(kinds[dice.whole(0, 4)], px, py);
    } else if (what < 50) {
        if (!crowded) create_on(layers[dice.whole(0, 4)], "obj_wall", px, py)->hspeed = dice.whole(-1, 1);
    } else if (what < 60) {
        ASSERT_TRUE(!one.handle || one.handle.as<Imp>()->id == one.id);
        destroy(one.handle);
    } else if (what < 64) {
        destroy(*this);
        ASSERT_FALSE(Handle(*this));
    } else if (what < 70) {
        if (Instance* other = touched(*this, px, py, "obj_wall_base")) {
            other->x = py;
            destroy(*other);
        }
    } else if (what < 80) {
        angle = dice.whole(0, 7) * 45;
        xscale = dice.real(-2, 2);
        hspeed = dice.real(-3, 3);
    } else if (what < 85) {
        frame = dice.real(-1e10, 1e10);
        rate = dice.real(-9, 9);
        alarm = dice.whole(-1, 3);
    } else if (what < 90) {
        one.handle->x = px;  // also allowed if the instance is gone
        each("obj_wall_base", [&](Instance& it) { it.y += 1; });
    } else if (what < 94) {
        activate_layer(layers[dice.whole(0, 4)], dice.whole(0, 1) == 1);
    } else if (what < 96) {
        show_layer(layers[dice.whole(0, 4)], dice.whole(0, 1) == 1);
    } else if (what == 96) {
        destroy_all(kinds[dice.whole(0, 4)]);
    } else if (what == 97 && dice.whole(0, 5) == 0) {
        go_to(rooms[dice.whole(0, 4)]);
    }
}
}

TEST(Fuzz, AMillionRandomStepsInHandlers) {
    Stage stage;
    Painter painter;
    dice.seed(2024);
    known.clear();
    int rooms_seen = 0;
    int frames = 0;
    for (; steps < wanted_steps && frames < wanted_steps; ++frames) {
        if (count(imp) < 5)
            for (int i = 0; i < 10; ++i) create(imp, i * 30, 50);
        const RoomName before = room();
        run_frame();
        rooms_seen += room() != before;
        if (frames % 500 == 0) draw_frame(painter);
        if (frames % 50 != 0) continue;
        ASSERT_FALSE(::testing::Test::HasFailure());
        std::erase_if(known, [](const Known& one) { return !one.handle; });
        int living = 0;
        for (const Handle one : everything()) living += one->is(imp);
        ASSERT_EQ(living, count(imp));
        if (known.empty()) create(imp, 0, 0);
    }
    EXPECT_GE(steps, wanted_steps) << "it died out";
    EXPECT_GT(rooms_seen, 100);
}
