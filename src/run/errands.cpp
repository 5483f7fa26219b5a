#include "run/errands.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "battle/engine/battle.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/answers.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "menus/pause.h"
#include "run/driver.h"
#include "run/player.h"
#include "runtime/random.h"
#include "runtime/world.h"

static constexpr Kind station = "obj_kyrogate_2";
void rest_at_station(Driver& run) {
    if (!exists(station)) throw std::runtime_error("there is no station in this room");
    run.go(station);
    run.listen("1");
    run.press("A");
    run.frames(30);
    run.press("B");
    if (!run.until("mode", "0", 60)) throw std::runtime_error("the station does not let her go");
}

void buy(Driver& run, int row, int times) {
    run.listen("1");
    for (int i = 0; i < 3; ++i) run.press("UP");  // where she left off last time
    for (int i = 1; i < row; ++i) run.press("DOWN");
    for (int i = 0; i < times; ++i) {
        const int purse = game.bytes + game.astrotech;
        run.press("A");
        if (game.bytes + game.astrotech == purse)
            throw std::runtime_error("row " + std::to_string(row) + " is not for sale to her: " + run.get("bytes") + " bytes, " +
                                     run.get("astrotech") + " astrotech");
    }
    run.press("B");
    if (!run.until("mode", "0", 60)) throw std::runtime_error("the shop does not close");
    run.frames(Answerer::rest);
}

static void open_menu(Driver& run, int row) {
    run.press("B");
    for (int tries = 0; pause_menu.row != row && tries < 8; ++tries) run.press(pause_menu.row < row ? "DOWN" : "UP");
    run.press("A");
}
static void close_menu(Driver& run) {
    for (int tries = 0; tries < 5 && run.get("mode") != "0"; ++tries) run.press("B"), run.frames(10);
}
static void move_to(Driver& run, const int& now, int cell) {  // in a grid, ten to a row
    for (int tries = 0; now != cell && tries < 20; ++tries)
        run.press(now / 10 < cell / 10 ? "DOWN" : now / 10 > cell / 10 ? "UP" : now < cell ? "RIGHT" : "LEFT");
}
void use_from_bag(Driver& run, int cell, int times) {
    constexpr int items = 1;
    open_menu(run, items);
    move_to(run, battle.fight.menu.item, cell);
    for (int i = 0; i < times; ++i) {
        const auto before = std::pair(stock(cell), is_worn(cell));
        run.press("A");
        if (battle.fight.menu.step == Item::target) run.press("A");
        for (const char* key : {"DOWN", "A"}) run.press(key);
        if (before == std::pair(stock(cell), is_worn(cell)))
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
    if (game.skill_level[her][static_cast<std::size_t>(skill)] != level) throw std::runtime_error("she cannot train that");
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
    run.until("mode", "0", 900);
}
void hunt(Driver& run, const std::string& value, double wanted, RoomName next_door, const std::string& as) {
    constexpr int patience = 200;
    const RoomName here = room();
    for (int visits = 0; run.number(value) < wanted; ++visits) {
        if (visits > patience) throw std::runtime_error(value + " has only come to " + run.get(value));
        while (const Instance* it = run.number(value) < wanted ? waiting_enemy() : nullptr) {
            if (weak() && exists(station)) rest_at_station(run);
            run.go(it->x, it->y);
            win(run, as);
        }
        run.through(next_door);
        if (weak() && exists(station)) rest_at_station(run);
        run.through(here);
    }
}

static bool is_find(const std::string& name) {  // most are numbered, like their flags
    constexpr const char* others[] = {"obj_cluster_", "obj_gravestone_", "lucky_spot"};
    return (name.starts_with("obj_") && std::isdigit(name[4]) && !name.ends_with("_Safe")) ||
           std::ranges::any_of(others, [&](const char* one) { return name.starts_with(one); });
}
void gather(Driver& run) {
    std::vector<Kind> finds;
    for (const Handle it : everything())
        if (it->visible && is_find(it->kind().text())) finds.push_back(it->kind());
    for (const Kind one : finds) {
        try {
            run.go(one);
            if (!in_battle()) run.listen();
        } catch (const std::runtime_error&) {  // there is no way yet
        }
        if (in_battle()) win(run, "good");
    }
}

void fool_about(std::uint64_t seed) {
    const Settings options = settings;  // those outlive a game
    Random own;
    own.seed(seed);
    unsigned buttons = 0;
    for (int i = 0; i < 1500; ++i) {
        if (i % 16 == 0) buttons = own.bits() & own.bits() & 0x3ff;
        step(buttons);
    }
    for (int i = 0; i < 300; ++i) step(tap(1U << static_cast<int>(Button::a)));
    hold(0);
    settings = options;
    save_settings();
}
bool lose_fight() {
    constexpr int longest_opening = 900;
    for (int i = 0; i < longest_opening && !in_battle(); ++i) step(text_box ? tap(1U << static_cast<int>(Button::a)) : 0);
    return fight([] { return 0U; }).lost;
}
