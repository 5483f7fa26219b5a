#include "battle/combos/list.h"
#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "recorded_keys.h"
#include "runtime/random.h"
#include "support.h"

// What the menus show and do, in files of tests/recorded that begin with "menus".
namespace {
// A game whose values differ, so that each can be told from the others where it is shown.
void fill_game() {
    game = Game::fresh();
    game.story = 95;
    game.viriv_here = game.dereze_here = game.suit_owned = true;
    game.bytes = 4321;
    game.skill_points = 765;
    game.astrotech = 98;
    game.party = {Member{.level = 11, .exp = 12, .hp_max = 130, .hp = 104, .sp_max = 115, .sp = 36, .shields_max = 7},
                  Member{.level = 21, .exp = 22, .hp_max = 323, .hp = 24, .sp_max = 125, .sp = 26, .shields_max = 8}};
    for (int i = 0; i < item_cells; ++i) stock(i) = i < items::rangers_pass ? i + 2 : 1;
    for (const int look : {1, 3, 4}) flag(flags::suits_owned + look) = 1;
    flag(flags::suits_owned) = 3;
    for (const Who who : {her, him})
        for (int i = 0; i < skills_each; ++i) game.skill_level[who][i] = (i + who) % 5;
    for (int i = 0; i < support_skills; ++i) game.support[i] = {i % 7 != 6, i % 2 == 0, i < 20 ? 1 + i % 5 : 1};
}

// Each way through the menu begins with the same game and fresh cursors.
struct Menu : Playthrough {
    Recording all;
    Keys keys{*this, all};

    explicit Menu(const std::string& file) : all(file) {
        room("rm_13_vss_east_dock", 392, 252);
        frames(70);
    }
    // `opened_by`: the keys that open the page.
    void begin(const std::string& name, bool full = true, const std::string& opened_by = "") {
        full ? fill_game() : void(game = Game::fresh());
        later.fresh_menus();
        hint = {};
        rng.seed(1);
        game.mode = Mode::free;
        frames(1);
        press("B");
        frames(50);
        const std::string before = opened_by.empty() ? "" : screen();
        std::istringstream in(opened_by);
        for (std::string key; in >> key; frames(50)) press(key);
        keys.begin(name, before);
    }
};
}

TEST(Recorded, MenusPause) {
    Menu menu("menus_pause");
    constexpr struct {
        const char *name, *opened_by, *keys;
        bool also_new = false;  // also in a new game, which has hardly anything to show
    } ways[] = {
        {"list", "", "DOWN DOWN DOWN DOWN UP UP UP UP LEFT RT LT RT X Y Y Y Y A RT B B", true},
        {"skills", "A", "DOWN DOWN UP UP B"},
        {"active", "A A", "UP LEFT RIGHT DOWN A Y A RT A Y A LEFT RIGHT RIGHT DOWN DOWN RIGHT A Y B", true},
        {"support", "A DOWN A", "UP LEFT A A Y RIGHT A Y DOWN DOWN DOWN RIGHT A Y A RIGHT A RIGHT A B A B", true},
        {"items", "DOWN A", "UP LEFT A DOWN DOWN UP A A UP A B B RIGHT A A DOWN A DOWN DOWN DOWN DOWN DOWN A DOWN A B"},
        {"gumdrop", "DOWN A RIGHT RIGHT RIGHT RIGHT RIGHT RIGHT RIGHT RIGHT", "A B"},
        {"codex", "DOWN DOWN A", "UP DOWN DOWN DOWN DOWN A B UP B"},
        {"combos", "DOWN DOWN A A", "UP DOWN DOWN RIGHT LEFT LEFT A B"},
        {"enemies", "DOWN DOWN A DOWN A", "UP LEFT RIGHT A A A A DOWN A LEFT DOWN DOWN RIGHT B"},
        {"records", "DOWN DOWN A DOWN DOWN A", "UP RIGHT RIGHT RIGHT LEFT A B", true},
        {"quests", "DOWN DOWN A DOWN DOWN DOWN A", "UP LEFT RIGHT DOWN LEFT DOWN DOWN RIGHT A B"}};
    for (const bool full : {true, false})
        for (const auto& way : ways) {
            if (!full && !way.also_new) continue;
            menu.begin(way.name + std::string(full ? "" : " of a new game"), full, way.opened_by);
            menu.keys.press(way.keys);
        }
}

// ---- all that the grids of the menu can show

TEST(Recorded, MenusItems) {
    Menu menu("menus_items");
    menu.begin("items", true, "DOWN A");
    for (int cell = 0; cell < item_cells; ++cell) {
        battle.fight.menu.item = cell;
        menu.keys.show(' ' + std::to_string(cell));
    }
}

TEST(Recorded, MenusEnemies) {
    Menu menu("menus_enemies");
    for (const int seen : sightings()) flag(seen) = 3;
    const Game met = game;
    menu.begin("enemies", true, "DOWN DOWN A DOWN A");
    game.flag = met.flag;
    for (int i = 0; i < records.species; ++i)
        for (codex.form = 0; codex.form < 3; ++codex.form) {
            battle.fight.menu.item = i;
            menu.keys.show(' ' + std::to_string(i) + ", form " + std::to_string(codex.form));
        }
}

TEST(Recorded, MenusCombos) {
    Menu menu("menus_combos");
    menu.begin("combos", true, "DOWN DOWN A A");
    for (int uses = 0; uses < 3; ++uses)
        for (codex.page = 1; codex.page <= Codex::combo_pages(); ++codex.page)
            for (codex.combo = 1; codex.combo <= Codex::combo_rows; ++codex.combo) {
                const int number = Codex::combo_rows * (codex.page - 1) + codex.combo - 1;
                if (number < combo_count() && uses) count_combo(number);
                if (uses != 1) menu.keys.show(' ' + std::to_string(number) + ", used " + std::to_string(uses));
            }
}

TEST(Recorded, MenusQuests) {
    Menu menu("menus_quests");
    menu.begin("quests", true, "DOWN DOWN A DOWN DOWN DOWN A");
    int number = 0;
    for (const Quest& one : quests()) {
        battle.fight.menu.item = number;
        for (const int step : {0, 1, one.done}) {
            flag(one.flag) = step;
            menu.keys.show(' ' + std::to_string(number) + ", step " + std::to_string(step));
        }
        ++number;
    }
}
