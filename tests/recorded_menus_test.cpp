#include <fstream>

#include "battle/combos/list.h"
#include "battle/engine/enemy.h"
#include "battle/skills/table.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "recorded_keys.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "save/slots.h"
#include "scenes/answers.h"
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
                  Member{.level = 21, .exp = 22, .hp_max = 323, .hp = 0.4, .sp_max = 125, .sp = 26, .shields_max = 8}};
    for (int i = 0; i < item_cells; ++i) stock(i) = i < items::rangers_pass ? i + 2 : 1;
    for (const int look : {1, 3, 4}) flag(flags::suits_owned + look) = 1;
    flag(flags::suits_owned) = 3;
    for (const Who who : {her, him})
        for (int i = 0; i < skills_each; ++i) game.skill_level[who][i] = std::min((i + who) % 6, 4);
    for (int i = 0; i < support_skills; ++i) game.support[i] = {i % 7 != 6, i % 2 == 0, i < 20 ? 1 + i % 5 : 1};
}

// Each way through the menu begins with the same game and fresh cursors.
struct Menu : Playthrough {
    RecordedFile all;
    Keys keys{*this, all};

    explicit Menu(const std::string& file) : all(file) {
        room("rm_13_vss_east_dock", 392, 252);
        frames(70);
    }
    // `opened_by`: the keys that open the page.
    void begin(const std::string& name, bool full = true, const std::string& opened_by = "", bool tells = true) {
        full ? fill_game() : void(game = Game::fresh());
        fresh_menus();
        hint = {};
        controller->clock_frames = 0;
        rng.seed(1);
        game.mode = Mode::free;
        frames(1);
        press("B");
        frames(50);
        const std::string before = opened_by.empty() ? "" : screen();
        std::istringstream in(opened_by);
        for (std::string key; in >> key; frames(50)) press(key);
        keys.begin(name, tells ? before : screen());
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
        {"active", "A A", "UP LEFT RIGHT DOWN A Y A RT A Y A LEFT RIGHT RIGHT DOWN DOWN RIGHT A Y B"},
        {"support", "A DOWN A", "UP LEFT A A Y RIGHT A Y DOWN DOWN DOWN RIGHT A Y A RIGHT A RIGHT A B A B"},
        {"items", "DOWN A", "UP LEFT A DOWN DOWN UP A A UP A B B RIGHT A A DOWN A DOWN DOWN DOWN DOWN DOWN A DOWN A B"},
        {"network pass", "DOWN A DOWN DOWN DOWN RIGHT RIGHT RIGHT RIGHT RIGHT A",
         "UP DOWN DOWN A Y UP LEFT RIGHT A X Y B"},
        {"codex", "DOWN DOWN A", "UP DOWN DOWN DOWN DOWN A B UP B"},
        {"combos", "DOWN DOWN A A", "UP DOWN DOWN RIGHT LEFT LEFT A B"},
        {"enemies", "DOWN DOWN A DOWN A", "UP LEFT RIGHT A A A A DOWN A LEFT DOWN DOWN RIGHT B"},
        {"records", "DOWN DOWN A DOWN DOWN A", "UP RIGHT RIGHT RIGHT LEFT A B"},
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
    menu.begin("items", true, "DOWN A", false);
    for (int cell = 0; cell < item_cells; ++cell) {
        battle.fight.menu.item = cell;
        menu.keys.show(' ' + std::to_string(cell));
    }
}

TEST(Recorded, MenusSkills) {
    Menu menu("menus_skills");
    for (const Who who : {her, him}) {
        menu.begin(who == her ? "hers" : "his", true, who == her ? "A A" : "RT A A", false);
        for (int& skill = battle.fight.of[who].skill = 0; skill < skills_each; ++skill)
            menu.keys.show(' ' + std::to_string(skill));
    }
    menu.begin("support", true, "A DOWN A", false);
    for (int& card = pause_menu.card = 0; card < support_skills; ++card) {
        game.support[card].owned = true;
        menu.keys.show(' ' + std::to_string(card));
    }
}

TEST(Recorded, MenusSupportFits) {
    Menu menu("menus_support_fits");
    for (const bool ring : {false, true}) {
        menu.begin(ring ? "with rings" : "without rings", true, "A DOWN A", false);
        flag(flags::freedom_worn) = flag(flags::crimson_worn) = ring;
        menu.keys.show(", as shown");
        for (int red = 0; red <= 7; ++red) {
            std::string fit;
            for (int others = 0; others <= 12; ++others) {
                for (int card = 0; card < support_skills; ++card)
                    game.support[card] = {true, card < first_red ? card < others : card < first_red + red, 1};
                if (support_skills_fit()) fit += ' ' + std::to_string(others);
            }
            menu.all.add((ring ? "with rings, " : "") + std::to_string(red) + " red ones fit with so many others", fit);
        }
    }
}

TEST(Recorded, MenusSupportPrices) {
    Menu menu("menus_support_prices");
    menu.begin("prices", true, "A DOWN A", false);
    SupportSkill& one = game.support[0];
    for (int level = 1; level <= 5; ++level) {
        const int price = support_price(0, level);
        for (const int points : {price - 1, price}) {
            one.level = level;
            game.skill_points = points;
            menu.press("Y");
            menu.all.add("level " + std::to_string(level) + " with " + std::to_string(points) + " points",
                         "level " + std::to_string(one.level) + ", " + std::to_string(game.skill_points) + " left");
        }
    }
}

// How panels come and go: their places after so many frames.
TEST(Recorded, MenusSlide) {
    Menu menu("menus_slide");
    menu.begin("slides", true, "B", false);
    for (int card = first_red; card < support_skills; ++card) game.support[card].equipped = false;
    for (const char* key : {"B", "A", "A", "B", "DOWN", "A", "B", "A", "B", "B", "DOWN", "A", "B", "B"}) {
        menu.press(key, 1);
        std::string places;
        for (int i = 0; i < 5; ++i) {
            const auto& at = pause_menu.panel;
            for (const double y : {at.top, at.bottom, at.skills, at.active, at.support, at.items, controller->bars})
                places += ' ' + brief(y);
            places += " |";
            menu.frames(4);
        }
        menu.frames(40);
        menu.all.add(std::string(key) + ", " + (pause_menu.page ? pause_menu.page->name : "closed"), places);
    }
}

TEST(Recorded, MenusOpenedByItems) {
    Menu menu("menus_opened_by_items");
    for (const int cell :
         {int{items::energ}, int{items::gumdrop}, int{items::skill_booster}, int{items::network_pass}}) {
        menu.begin(std::to_string(cell), true, "DOWN A", false);
        battle.fight.menu.item = cell;
        menu.press("A");
        menu.all.add("item " + std::to_string(cell), pause_menu.page->name);
    }
}

TEST(Recorded, MenusEnemies) {
    Menu menu("menus_enemies");
    for (const int seen : sightings()) flag(seen) = 3;
    const Game met = game;
    menu.begin("enemies", true, "DOWN DOWN A DOWN A", false);
    game.flag = met.flag;
    for (int i = 0; i < records.species; ++i)
        for (codex.form = 0; codex.form < 3; ++codex.form) {
            battle.fight.menu.item = i;
            menu.keys.show(' ' + std::to_string(i) + ", form " + std::to_string(codex.form));
        }
}

TEST(Recorded, MenusCombos) {
    Menu menu("menus_combos");
    menu.begin("combos", true, "DOWN DOWN A A", false);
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
    menu.begin("quests", true, "DOWN DOWN A DOWN DOWN DOWN A", false);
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

// ---- options, the title and the stations

namespace {
// The options, as the next evening finds them.
std::string options_in_file() {
    settings = {};
    load_settings();
    const std::string all = "buttons " + std::to_string(settings.controls_guide) + ", language " +
                            std::to_string(settings.language) + ", music " + brief(settings.music_volume) +
                            ", effects " + brief(settings.sfx_volume) + ", voices " + brief(settings.voice_volume) +
                            ", full screen " + std::to_string(settings.fullscreen);
    settings = {};
    return all;
}
void tap(Driver& run, double x, double y) {
    device::touch(0, x, y);
    run.frames(2);
    device::untouch(0);
    run.frames(2);
}
}

TEST(Recorded, MenusOptions) {
    Menu menu("menus_options");
    menu.begin("options", true, "DOWN DOWN DOWN A");
    Keys& keys = menu.keys;
    keys.press("UP LEFT LEFT RIGHT DOWN LEFT LEFT LEFT DOWN LEFT LEFT DOWN");
    for (const char* key : {"RIGHT", "RIGHT", "RIGHT", "RIGHT", "LEFT"}) {
        keys.press(key);
        menu.frames(80);
        if (settings.language != portuguese) keys.show(", and later");
    }
    for (int i = 0; i < 2; ++i) {
        menu.press("LEFT");
        menu.frames(80);
    }
    keys.press("DOWN RIGHT LEFT DOWN RIGHT RIGHT RIGHT RIGHT A B DOWN LEFT RIGHT RIGHT RIGHT LEFT DOWN A UP");
    menu.hold("DOWN");
    menu.frames(60);
    keys.show(", 60 frames down");
    menu.release("DOWN");
    menu.frames(2);
    std::string arrows;
    for (int i = 0; i < 200; ++i) {
        menu.press("UP", 1);
        const std::string now = screen();
        std::string seen;
        for (std::size_t at = 0; (at = now.find("spr_credits_arrow", at)) != now.npos; ++at)
            seen += now.compare(at, 30, "spr_credits_arrow 0 at 0 180 x", 30) ? " up" : " down";
        if (seen != arrows) menu.all.add("arrows of the credits after " + std::to_string(i) + " steps up", seen);
        arrows = seen;
    }
    keys.press("B DOWN DOWN DOWN B");
    menu.all.add("saved by B", options_in_file());

    menu.begin("touched", true, "DOWN DOWN DOWN A", false);
    tap(menu, 160, 90);
    menu.keys.show(" options");
    for (int row = 0; row < 5; ++row) tap(menu, 35, 160);
    menu.keys.show(", five down");
    tap(menu, 283, 139);
    menu.keys.show(", A");
    tap(menu, 309, 119);
    tap(menu, 309, 119);
    menu.frames(50);
    menu.keys.show(", B, B");
    tap(menu, 269, 119);
    menu.keys.show(", X");
    menu.press("B");
    menu.frames(5);

    menu.begin("window shut", true, "DOWN DOWN DOWN A DOWN DOWN DOWN DOWN DOWN RIGHT", false);
    menu.all.add("saved before the window is shut", options_in_file());
    for (const char* way : {"to title", "insert"}) {
        menu.begin(way, true, "DOWN DOWN DOWN A", false);
        for (const char* key : {"LEFT", "DOWN", "LEFT", "LEFT"}) menu.press(key);
        if (*way == 'i') {
            menu.press("insert", 61);
        } else {
            for (int row = 0; row < 7; ++row) menu.press("DOWN");
            menu.press("A");
        }
        menu.all.add(std::string("saved by ") + way, options_in_file());
        menu.frames(2);
        menu.all.add("then", room().text());
        clear_world();
        menu.room("rm_13_vss_east_dock", 392, 252);
        menu.frames(70);
    }
    const auto quits = [&] {
        settings.music_volume = 0.5;
        menu.begin("quit", true, "DOWN DOWN DOWN A LEFT");
        for (int row = 0; row < 10; ++row) menu.press("DOWN");
        menu.press("A");
        return quit_wanted() && options_in_file().find("music 0.4") != std::string::npos;
    };
    EXPECT_EQ(apart(quits), 0);
    if (full_screen_wanted()) toggle_full_screen();
}

TEST(Recorded, MenusTitle) {
    RecordedFile all("menus_title");
    for (const bool saved : {false, true}) {
        Playthrough run;
        Keys keys(run, all);
        if (saved) {
            fill_game();
            flag(flags::play_hours) = 12;
            flag(flags::play_minutes) = 5;
            ASSERT_TRUE(save_game(2));
            std::ofstream(run.storage() / "savedata3.sav") << "[Save3]\nstory=9\n";
        }
        run.press("A");
        ASSERT_TRUE(run.until("menu", "title", 1200));
        keys.begin(saved ? "title with a saved game" : "title");
        keys.press("UP UP UP DOWN DOWN DOWN DOWN");
        if (!saved) {
            keys.press("A LEFT DOWN DOWN DOWN DOWN DOWN RIGHT DOWN A B DOWN DOWN DOWN UP B");
            all.add("title, saved by B", options_in_file());
            continue;
        }
        keys.press("UP A LEFT LEFT A RIGHT RIGHT A RIGHT B A A");
        all.add("title, after it", run.get("menu"));
        run.frames(60);
        all.add("title, a second later", room().text() + ", slot " + run.get("slot"));
    }
}

TEST(Recorded, MenusTitleOfADamagedGame) {
    RecordedFile all("menus_title_damaged");
    Playthrough run;
    std::ofstream(run.storage() / "savedata2.sav") << "[Save2]\nstory=9\n";
    run.press("A");
    ASSERT_TRUE(run.until("menu", "title", 1200));
    Keys keys(run, all);
    keys.begin("title");
    keys.press("A RIGHT A B");
}

TEST(Recorded, MenusSlots) {
    RecordedFile all("menus_slots");
    Playthrough run;
    ASSERT_TRUE(save_game(1));
    run.press("A");
    ASSERT_TRUE(run.until("menu", "title", 1200));
    std::string before;
    for (const int story : {0, 27, 28, 29, 52, 53, 66, 67, 78, 79, 99, 100, 119, 120, 143, 144}) {
        game.story = story;
        flag(flags::difficulty) = story % 3;
        flag(flags::play_hours) = story;
        flag(flags::play_minutes) = story % 60;
        ASSERT_TRUE(save_game(1));
        run.press("A");
        all.add("story " + std::to_string(story), Sketch::update(before, screen()));
        run.press("B");
    }
    for (settings.language = spanish; settings.language <= japanese; ++settings.language)
        for (const int difficulty : {1, 2}) {
            flag(flags::difficulty) = difficulty;
            ASSERT_TRUE(save_game(1));
            run.press("A");
            all.add("language " + std::to_string(settings.language) + ", difficulty " + std::to_string(difficulty),
                    Sketch::update(before, screen()));
            run.press("B");
        }
    settings.language = english;
}

TEST(Recorded, MenusStations) {
    RecordedFile all("menus_stations");
    for (const Kind kind : {Kind("obj_kyrogate_2"), Kind("obj_kyrogate_3"), Kind("obj_kyrogate_4")}) {
        Stage run;
        Keys keys(run, all);
        create("obj_char_player", 100, 116);
        create(kind, 100, 100);
        std::ofstream(run.storage() / "savedata3.sav") << "[Save3]\nstory=9\n";
        run.frames(2);
        for (const char* answer : {"2", "1"}) {
            game.mode = Mode::free;
            game.slot = 0;
            game.party[her].hp = game.party[him].sp = 5;
            run.frames(Answerer::rest + 1);
            keys.begin(kind.text() + ", answer " + answer);
            run.press("A");
            run.frames(6);
            run.talk(answer);
            run.frames(15);
            keys.show(", answered");
        }
        if (kind != "obj_kyrogate_2") continue;
        run.press("A");
        run.frames(5);
        keys.show(", saved five frames ago");
        keys.waits = 35;
        keys.press("LEFT A A RIGHT A RIGHT A B A A LEFT A B");
        all.add("then", game.mode == Mode::free ? "free" : "still there");
    }
}
