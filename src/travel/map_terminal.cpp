#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// "You are here": terminals that show a map of the moon and mark their own place on it.
namespace {
struct MapTerminal : Answerer {
    bool shown = false;
    double dim = 0;
    int frames = 0;

    void step() override;
    bool listens() const override { return setting("location", -1) >= 0; }
    void answer() override;
    void draw_screen(Painter& paint) const override {
        constexpr int blink = 30;
        constexpr double left = 96, half = 0.5;
        if (dim > 0) paint.rectangle(0, 0, 320, 180, 0, dim);
        if (!shown) return;
        paint.sprite("spr_mini_map", 0, left, 0, {.xscale = half, .yscale = half, .alpha = dim + 0.2});
        paint.sprite("spr_mini_map_locations", 0, left, 0, {.xscale = half, .yscale = half});
        if (frames / blink % 2 == 0)
            paint.sprite("spr_map_cursor", setting("location"), left, 0, {.xscale = half, .yscale = half});
    }
};
MapTerminal& me(Scene& scene) { return static_cast<MapTerminal&>(*scene.owner); }
constexpr Row course[] = {
    once(5, [](Scene& s) { me(s).shown = true; }),
    passing(10, [] { talk("606 spr_dot"); }),
    passing(11, [](Scene& s) { me(s).shown = false; }),
    ends(15),
};

void MapTerminal::step() {
    ++frames;
    dim = step_to(dim, shown ? 0.8 : 0, 0.05);
    Answerer::step();
}
void MapTerminal::answer() { play(course); }
const Types types{row<MapTerminal>("obj_mondra_map_ow")};
}
