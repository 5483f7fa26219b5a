#include "run/errands.h"

#include <stdexcept>

#include "battle/engine/battle.h"
#include "core/settings.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "menus/pause.h"
#include "run/driver.h"
#include "run/player.h"
#include "runtime/random.h"
#include "runtime/world.h"

void rest_at_station(Driver& game) {
    constexpr Kind station = "obj_kyrogate_2";
    if (!exists(station)) throw std::runtime_error("there is no station in this room");
    game.go(station);
    game.listen("1");
    game.press("A");
    game.frames(30);
    game.press("B");
    if (!game.until("mode", "0", 60)) throw std::runtime_error("the station does not let her go");
}

void use_from_bag(Driver& game, int cell) {
    constexpr int items = 1;
    game.press("B");
    for (int tries = 0; pause_menu.row != items && tries < 8; ++tries) game.press(pause_menu.row < items ? "DOWN" : "UP");
    game.press("A");
    const int& now = battle.fight.menu.item;
    for (int tries = 0; now != cell && tries < 20; ++tries)
        game.press(now / 10 < cell / 10 ? "DOWN" : now / 10 > cell / 10 ? "UP" : now < cell ? "RIGHT" : "LEFT");
    const double had = stock(cell);
    for (const char* key : {"A", "A", "DOWN", "A"}) game.press(key);
    if (stock(cell) >= had) throw std::runtime_error("she cannot use " + std::to_string(cell));
    for (int tries = 0; tries < 4 && game.get("mode") != "0"; ++tries) game.press("B"), game.frames(10);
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
