#include "battle/attacks/drain.h"

Script<> drain(Attacker& t, Sprite glow, void (*take)(Attacker&)) {
    Clock clock{1};
    effect(glow, t.self().x, t.self().y, {.depth = t.self().depth - 1});
    sound("snd_power_up_1");
    co_await clock.at(37);
    sound("snd_clink");
    co_await windup(clock, 90);
    conjure();
    sound("snd_descend");
    take(t);
    co_await clock.at(160);
}
namespace {
struct LossSign : Once {
    void start() override { xscale = yscale = 0.75; }
};
const Types types{row<LossSign>("obj_tavi_loss_prompt"), row<LossSign>("obj_anti_loss_prompt"),
                  row<LossSign>("obj_item_loss_prompt"), row<LossSign>("obj_shield_loss_prompt")};
}
