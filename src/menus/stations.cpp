#include <algorithm>

#include "core/audio.h"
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
SaveStation& me(Scene& scene) { return static_cast<SaveStation&>(*scene.owner); }
// Times of the scene `course`, in frames: it goes on at `saved` after the player has saved, and at `left` after the
// player has left the screen without saving.
constexpr int saved = 16, left = 25;
bool at_the_slots(Scene& scene) {
    SlotScreen& slots = me(scene).screen;
    const int before = slots.saved;
    if (!slots.step())
        scene.cut(left);
    else if (slots.saved > before)
        scene.cut(saved);
    return false;
}

// clang-format off
constexpr Row course[] = {
    passing(5, [](Scene& s) { talk(me(s).model->words); }),
    once(10, [](Scene& s) { agreed() ? me(s).screen.open(SlotScreen::save) : s.cut(left); }),
    hold(15, at_the_slots),
    once(20, [](Scene& s) { s.cut(14); }),
    once(30, [](Scene& s) { s.end({.frozen = star_is_due()}); }),
};
// clang-format on
constexpr Sequence use{course};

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
