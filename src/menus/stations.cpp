#include <algorithm>

#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/walls.h"
#include "quests/records.h"
#include "runtime/world.h"
#include "save/slot_screen.h"
#include "scenes/answers.h"
#include "story/star_trophy.h"

// The save stations, where the party rests and the player saves the game.
namespace {
struct Model {
    Kind kind;
    Pages words;
};
constexpr Model models[] = {{"obj_kyrogate_2", "1030-1031 spr_dot, 120005, 100001 | 100002"},
                            {"obj_kyrogate_3", "1137 spr_dot, 120005, 100001 | 100002"},
                            {"obj_kyrogate_4", "7400 spr_dot, 120005, 100001 | 100002"}};

struct SaveStation : Answerer {
    const Model* model = models;
    SlotScreen screen;

    void start() override {
        model = std::ranges::find(models, acts_as(), &Model::kind);
        rate = 1;
    }
    void step() override;
    void answer() override;
    void draw_screen(Painter& paint) const override {
        if (screen.shown) screen.draw(paint);
    }
};
// If the heroine has met the ZX form of every species, begins the scene in which she gets a star, and returns true.
bool star_is_due() {
    recount();
    if (records.zx_enemies < records.species || flag(flags::star_awarded) != 0) return false;
    award_star();
    return true;
}
Script<> use(Scene& s) {
    SaveStation& it = static_cast<SaveStation&>(*s.owner);
    const int answer = co_await s.say(it.model->words);
    if (answer == 1) {
        SlotScreen& slots = it.screen;
        slots.open(SlotScreen::save);
        co_await beat();
        for (int saved = slots.saved; slots.step(); saved = slots.saved) co_await beat(slots.saved > saved ? 6 : 2);
    }
    co_await beat(6);
    s.end({.frozen = star_is_due()});
}

void SaveStation::step() {
    depth = -y;
    stand_solid(*this, body);
    Answerer::step();
}
void SaveStation::answer() {
    game.rest();
    game.walk_layer = static_cast<int>(setting("value"));
    play(use);
}
const Types types(models, &Model::kind, row<SaveStation>({}));
}
