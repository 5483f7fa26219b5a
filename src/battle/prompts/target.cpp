#include "battle/engine/ally.h"
#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/controller.h"
#include "core/texts.h"
#include "painting/paint.h"
#include "runtime/world.h"

namespace {
// The player chooses one of the enemies who still stand. From left to right their slots are 1, 0, 2.
struct ChooseTarget final : Prompt {
    int& slot;
    bool begun = false;
    explicit ChooseTarget(int& target) : slot(target) {}

    bool step() override {
        const auto there = [](int i) { return bool(battle.foes[i].it); };
        const int count = there(0) + there(1) + there(2);
        if (!begun && count) slot = there(0) ? 0 : there(1) ? 1 : 2;
        begun = true;
        const int from = slot;
        const auto move = [&](int steps) {  // 1: to the next enemy on the left, 2: on the right
            if (count < 2) return;
            slot = from;
            do slot = (slot + steps) % 3;
            while (!there(slot));
            sound("snd_cursor");
        };
        if (input.pressed(Button::left)) move(1);
        if (input.pressed(Button::right)) move(2);
        if (!input.pressed(Button::a)) return false;
        sound("snd_confirm");
        return true;
    }
    // The button that tests press. They avoid the enemy with plot armour while others stand, because hits do not hurt
    // him.
    unsigned wants() const override {
        const bool wasted = battle.fight.plan.plot_armour && slot == 0 && battle.round.combo == no_combo &&
                            (battle.foes[1].up() || battle.foes[2].up());
        return bit(wasted ? Button::left : Button::a);
    }
    void draw(Painter& paint) const override {
        const Instance& it = *battle.foes[slot].it;
        paint.sprite("spr_murk_scanner", controller->sway * pi / 180 * 8, it.x - view.x, it.y - view.y);
        // Numbers of the texts that tell the player what to choose. The first one is for skills, the others are for the
        // follow-ups 1 to 8; 0: no text.
        constexpr int whom[follow_ups::count] = {10300, 0, 0, 0, 0, 0, 7787, 7788, 0};
        const int words = whom[battle.turn.follow_up];
        if (words) paint.text(text(words), 160, 150, loud(Letters::battle_yellow, Side::centre, Side::top, 0.75));
    }
};
}

Script<> choose_target(Ally& ally) { co_await ask_at_once(ChooseTarget(ally.slot)); }
