#include "runtime/paint.h"
#include "runtime/world.h"

// Labels that fly at the party and what comes off a meter.

namespace {
struct LaneBlock : Instance {  // its sprite says what it does
    double flame = 0;
    void start() override { xscale = 0, yscale = 0.5; }
    void step() override {
        xscale = step_to(xscale, 0.5, 0.01);
        flame += 0.5;
    }
    void draw(Painter& paint) const override {
        const bool gives = sprite == Sprite("spr_10tavi");
        paint.sprite("spr_hyper_buster", flame, x, y - 8, {xscale, yscale, 0, 1, gives ? 0x00ffffu : 0xffffffu});
        paint.sprite(sprite, frame, x, y, {xscale, yscale});
    }
};
struct MeterLoss : Instance {
    void start() override { xscale = yscale = 0.75; }
    void animation_end() override { destroy(*this); }
};
const Types types{row<LaneBlock>("obj_bot_damage"), row<MeterLoss>("obj_anti_loss_prompt")};
}
