#include "menus/codex.h"

#include <algorithm>

#include "battle/combos/list.h"
#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/input.h"
#include "core/later.h"
#include "quests/records.h"

Codex codex;

static bool moved_up_or_down() { return input.pressed(Button::down) || input.pressed(Button::up); }
static bool moved_across() { return input.pressed(Button::right) || input.pressed(Button::left); }
static int turned(int number, int by, int last) { return (number - 1 + by + last) % last + 1; }

int Codex::entry() const { return battle.fight.menu.item; }

bool Codex::step(bool in_battle) {
    ++frames;
    if (moved_up_or_down() && (in_battle || open != records)) {
        frames = 0;
        sound("snd_cursor");
    }
    if (open != list) {
        step_section();
        return true;
    }
    row = std::clamp(row + input.down(), 0, 3);
    if (input.pressed(Button::a)) {
        open = static_cast<Section>(row + 1);
        if (in_battle && open == records) recount();
        sound("snd_select");
    }
    if (!input.pressed(Button::b)) return true;
    sound("snd_back");
    open = list;
    if (in_battle) page = 1;
    return false;
}
int Codex::combo_pages() { return (combo_count() + combo_rows - 1) / combo_rows; }
void Codex::step_section() {
    int& cursor = battle.fight.menu.item;
    const auto grid = [&](int columns) {
        cursor = std::clamp(cursor + input.across() + columns * input.down(), 0, cells() - 1);
    };
    if (moved_across()) sound("snd_cursor");
    switch (open) {
        case combos:
            combo = turned(combo, input.down(), combo_rows);
            page = turned(page, input.across(), combo_pages());
            break;
        case records: page = turned(page, input.across(), record_pages); break;
        case quests: grid(10); break;
        case enemies:
            if (moved_across() || moved_up_or_down()) form = frames = 0;
            grid(11);
            if (input.pressed(Button::a)) next_form();
            break;
        case list: break;
    }
    if (!input.pressed(Button::b)) return;
    sound("snd_back");
    open = list;
    page = 1;
    form = 0;
}

static const bool ready = [] {
    later.codex_frame = [] {
        const bool stays = codex.step(true);
        battle.fight.menu.codex = codex.row;
        return !stays;
    };
    later.draw_codex = [](Painter& paint) { codex.draw(paint); };
    return true;
}();
