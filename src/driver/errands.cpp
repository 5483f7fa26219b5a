#include "driver/errands.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "battle/engine/battle.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "driver/driver.h"
#include "driver/player.h"
#include "menus/pause.h"
#include "npcs/talker.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/answers.h"

static constexpr Kind station = "obj_kyrogate_2";
void rest_at_station(Driver& run) {
    if (!exists(station)) throw std::runtime_error("there is no station in this room");
    run.go(station);
    run.listen("1");
    run.press("A");
    run.frames(30);
    run.press("B");
    if (!run.until_free(60)) throw std::runtime_error("the station does not let her go");
}

static void open_shop(Driver& run) {  // answer 1 to the trader's question opens the shop
    run.press("A");
    for (int silent = 0; silent < 60; ++silent)
        if (text_box) {
            run.talk("1");
            silent = 0;
        } else
            run.frames();
    for (int i = 0; i < 3; ++i) run.press("UP");  // up to the first row: the cursor is where the last visit left it
}
static void close_shop(Driver& run) {
    run.press("B");
    if (!run.until_free(60)) throw std::runtime_error("the shop does not close");
    run.frames(Answerer::rest);
}
void buy_all(Driver& run) {
    open_shop(run);
    for (int row = 0; row < 4; ++row)
        for (const char* key : {"A", "DOWN"}) run.press(key);
    close_shop(run);
}
void buy(Driver& run, int row, int times) {
    open_shop(run);
    for (int i = 1; i < row; ++i) run.press("DOWN");
    for (int i = 0; i < times; ++i) {
        const int purse = game.bytes + game.astrotech;
        run.press("A");
        if (game.bytes + game.astrotech != purse) continue;
        close_shop(run);
        throw std::runtime_error("row " + std::to_string(row) + " is not for sale to her: " + run.get("bytes") +
                                 " bytes, " + run.get("astrotech") + " astrotech");
    }
    close_shop(run);
}

static void open_menu(Driver& run, int row) {
    if (!run.is_free()) throw std::runtime_error("her menu stays shut: she is busy with something else");
    run.press("B");
    if (hint.shown) run.press("A");
    for (int tries = 0; pause_menu.row != row && tries < 8; ++tries) run.press(pause_menu.row < row ? "DOWN" : "UP");
    run.press("A");
}
static void close_menu(Driver& run) {
    for (int tries = 0; tries < 5 && !run.is_free(); ++tries) {
        run.press("B");
        run.frames(10);
    }
}
static void move_to(Driver& run, const int& now, int cell) {  // moves a menu's cursor in a grid with ten cells in a row
    for (int tries = 0; now != cell && tries < 20; ++tries)
        run.press(now / 10 < cell / 10 ? "DOWN" : now / 10 > cell / 10 ? "UP" : now < cell ? "RIGHT" : "LEFT");
}
void use_from_bag(Driver& run, int cell, int times) {
    constexpr int items = 1;  // the row of the pause menu that opens the bag
    open_menu(run, items);
    move_to(run, battle.fight.menu.item, cell);
    for (int i = 0; i < times; ++i) {
        const auto before = std::pair(stock(cell), is_worn(cell));
        run.press("A");
        if (battle.fight.menu.step == ItemStep::target) run.press("A");
        for (const char* key : {"DOWN", "A"}) run.press(key);
        if (before != std::pair(stock(cell), is_worn(cell))) continue;
        close_menu(run);
        throw std::runtime_error("she cannot use " + std::to_string(cell));
    }
    close_menu(run);
}
void train(Driver& run, int skill, int times) {
    open_menu(run, 0);
    for (const char* key : {"UP", "A"}) run.press(key);
    move_to(run, battle.fight.of[her].skill, skill);
    const int level = game.skill_level[her].at(static_cast<std::size_t>(skill)) + times;
    for (int i = 0; i < times; ++i) run.press("Y");
    close_menu(run);
    if (game.skill_level[her][skill] != level) throw std::runtime_error("she cannot train that");
}

static void raise(Driver& run, const int& level) {
    const int before = level;
    run.press("Y");
    if (level == before) throw std::runtime_error("she cannot train any further than " + std::to_string(level));
}
void study(Driver& run) {
    open_menu(run, 0);
    const int top = flag(flags::fourth_level) == 1 ? 4 : 3;
    for (const Who who : {her, him}) {
        for (const char* key : {"UP", "A"}) run.press(key);
        for (int skill = 0; skill < skills_each; ++skill) {
            const int& level = game.skill_level[who][skill];
            if (level == 0) continue;
            move_to(run, battle.fight.of[who].skill, skill);
            while (level < top && stock(items::skill_booster) > 0) raise(run, level);
        }
        for (const char* key : {"B", "RT"}) run.press(key);
    }
    for (const char* key : {"DOWN", "A"}) run.press(key);
    for (int card = 0; card < first_red; ++card) {
        const SupportSkill& one = game.support[card];
        const auto price = [&] { return one.owned ? support_price(card, one.level) : 0; };
        if (price() == 0) continue;
        move_to(run, pause_menu.card, card);
        while (price() > 0 && game.skill_points >= price()) raise(run, one.level);
    }
    close_menu(run);
}

static Instance* waiting_enemy() {
    constexpr Kind spots[] = {"obj_murk_spot", "obj_non_murk_spot"};
    for (const Kind kind : spots)
        for (const Handle one : all(kind))
            if (one->visible) return one.get();
    return nullptr;
}
static bool weak() {
    constexpr double enough = 0.7;
    return std::ranges::any_of(game.party, [](const Member& one) { return one.hp < enough * one.hp_max; });
}
static void win(Driver& run, const std::string& as) {
    run.win(as);
    run.until_free(900);
}
void hunt(Driver& run, const std::string& value, double wanted, RoomName next_door, const std::string& as) {
    constexpr int patience = 200, courage = 10;
    const RoomName here = room();
    const std::string before = run.storage() + "/before";
    for (int visits = 0, lost = 0; run.number(value) < wanted; ++visits) {
        if (visits > patience) throw std::runtime_error(value + " has only come to " + run.get(value));
        while (const Instance* it = run.number(value) < wanted ? waiting_enemy() : nullptr) {
            if (weak() && exists(station)) rest_at_station(run);
            run.keep(before);
            run.go(it->x, it->y);
            try {
                win(run, as);
            } catch (const std::runtime_error&) {  // lost: fight again from the save, with other random numbers
                if (++lost > courage) throw;
                rng.seed(static_cast<std::uint64_t>(lost));
                run.resume(before);
            }
        }
        run.through(next_door);
        if (weak() && exists(station)) rest_at_station(run);
        run.through(here);
    }
}

// Whether this type is a thing that the heroine can pick up. Most such types have a number in their name:
// obj_12_byte_350.
static bool is_find(const std::string& name) {
    constexpr const char* others[] = {"obj_cluster_", "obj_gravestone_", "lucky_spot"};
    return (name.starts_with("obj_") && std::isdigit(name[4]) && !name.ends_with("_Safe")) ||
           std::ranges::any_of(others, [&](const char* one) { return name.starts_with(one); });
}
static void go_to_all(Driver& run, bool (*wanted)(const Instance& it), void (*ask)(Driver& run)) {
    std::vector<Kind> kinds;
    for (const Handle it : everything())
        if (it->visible && wanted(*it)) kinds.push_back(it->kind());
    const auto asked = [&](Kind one) {
        try {
            run.go(one);
            if (text_box) {  // a scene has begun on the way
                run.listen();
                run.go(one);
            }
            if (!in_battle()) ask(run);
            return true;
        } catch (const std::runtime_error&) {  // the heroine cannot get there yet
            return false;
        }
    };
    for (const Kind one : kinds) {
        // If an enemy has stopped the heroine on the way, she beats it and then tries once more.
        const bool stopped = !asked(one) && in_battle();
        if (in_battle()) win(run, "good");
        if (stopped) asked(one);
        if (in_battle()) win(run, "good");
    }
}
void gather(Driver& run) {
    go_to_all(
        run, [](const Instance& it) { return is_find(it.kind().text()); }, [](Driver& me) { me.listen(); });
}
static void chat(Driver& run) {  // answers no to every question and leaves every shop
    run.press("A");
    for (int calm = 0, frames = 0; calm < Answerer::rest && frames < 3600; ++frames) {
        if (text_box) run.talk("2 2 2 2");
        const bool free = run.is_free();
        calm = free ? calm + 1 : 0;
        if (!free && frames % 60 == 59)
            run.press("B");
        else
            run.frames();
    }
}
void greet(Driver& run) {
    go_to_all(
        run, [](const Instance& it) { return dynamic_cast<const Townsperson*>(&it) != nullptr; }, chat);
}
void wait_for(Driver& run, Kind whom, RoomName next_door) {
    const RoomName here = room();
    constexpr int patience = 100;
    for (int visits = 0; !exists(whom); ++visits) {
        if (visits > patience) throw std::runtime_error(whom.text() + " never comes to " + here.text());
        run.through(next_door);
        run.through(here);
    }
    run.go(whom);
}
void visit(Driver& run, RoomName houses) {
    const RoomName street = room();
    // Where the heroine stands in front of a door, in px from it, for each value of the door's setting directionface.
    constexpr Vec before[] = {{0, 20}, {0, 20}, {-20, 0}, {0, -20}, {20, 0}};
    std::vector<Vec> doors;
    for (const Handle it : everything())
        if (RoomName::find(it->words("targetRoom")) == houses)
            doors.push_back(Vec{it->x, it->y} + before[static_cast<int>(it->setting("directionface"))]);
    for (const Vec door : doors) {
        try {
            run.go(door.x, door.y);
            if (room() == street) run.through(houses);
        } catch (const std::runtime_error&) {  // the door is shut or out of reach
            continue;
        }
        run.until_free(240);
        gather(run);
        greet(run);
        run.through(street);
    }
}

void fool_about(std::uint64_t seed) {
    const Settings options = settings;  // random buttons may change the settings, which outlive the game
    Random own;
    own.seed(seed);
    unsigned buttons = 0;
    for (int i = 0; i < 1500; ++i) {
        if (i % 16 == 0) buttons = own.bits() & own.bits() & all_buttons;
        step(buttons);
    }
    for (int i = 0; i < 300; ++i) step(tap(bit(Button::a)));
    hold(0);
    settings = options;
    save_settings();
}
bool lose_fight() {
    constexpr int longest_opening = 900;
    for (int i = 0; i < longest_opening && !in_battle(); ++i) step(text_box ? tap(bit(Button::a)) : 0);
    return fight([] { return 0U; }).lost;
}
