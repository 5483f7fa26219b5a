#include "puzzles/switches.h"

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "overworld/walls.h"
#include "runtime/world.h"
#include "scenes/answers.h"

namespace {
struct Switch : Answerer {
    const struct SwitchRow* it = nullptr;
    void start() override;
    void step() override;
    bool listens() const override;
    void answer() override;
};
struct SwitchRow {
    Kind kind;
    int flag;
    Pages words;
};
double& state(const Scene& scene) { return flag(scene.owner.as<Switch>()->it->flag); }

Script<> press(Scene& s) {
    co_await beat(6);
    sound("snd_switch");
    state(s) = pressed;
    co_await s.say(4, s.owner.as<Switch>()->it->words, 3);
    state(s) = explained;
}

constexpr SwitchRow switches[] = {
    {"obj_veltrixhq_arrow_switch", arrow_switch, "4054 spr_dot, 4056"},
    {"obj_veltrixhq_laser_switch", laser_switch, "4054 spr_dot, 4055"},
    {"obj_veltrixhq_dereze_cell_switch", flags::cell_switch, "4054 spr_dot, 4301 spr_mug_veltrix_soldier_red"}};
static_assert(all_differ(switches, &SwitchRow::flag));

void Switch::start() {
    it = std::ranges::find(switches, acts_as(), &SwitchRow::kind);
    depth = -y;
}
void Switch::step() {
    stand_solid(*this, body);
    Answerer::step();
    if (info(sprite).speed == 0) frame = flag(it->flag) > not_pressed;
}
bool Switch::listens() const { return flag(it->flag) < explained; }
void Switch::answer() { play(press); }

const Types types(switches, &SwitchRow::kind, row<Switch>({}));
}
