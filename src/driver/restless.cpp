#include "driver/restless.h"

#include <stdexcept>

#include "battle/start.h"
#include "core/state.h"
#include "driver/driver.h"
#include "driver/errands.h"

void Restless::obeyed(Driver& game, const std::string& command, std::size_t line) {
    Persistent::obeyed(game, command, line);
    if (command != "expect") return;
    if (!game.is_free() || game.get("text") != "" || game.get("room") == "titlescreen") return;
    save(game, line);
    const auto before = come_back(game);
    fool_about(before + std::stoul(language_));
    if (come_back(game) != before) throw std::runtime_error("something of a game that was ended lives on");
    game.set("language", language_);
    if (game.get("text") != "" || !game.is_free()) return;
    game.press("B");  // opens the pause menu once in the new language
    game.frames(20);
    if (game.get("page") == "list") game.press("B");
    if (game.until_free(60)) return;
    game.press("B");  // the first B has only closed a card with a hint from Viriv
    if (!game.until_free(60)) throw std::runtime_error("the menu does not close");
}
std::size_t Restless::fight(Driver& game, std::size_t line, const std::string& as) {
    if (!save_.empty() && tries_[line] == 0) {
        if (lose_fight()) return lost(game, line);
        if (!in_battle()) return line;
    }
    return Persistent::fight(game, line, as);
}
std::optional<std::size_t> Restless::failed(Driver& game, const std::string&, std::size_t line) try {
    if (save_.empty() || !in_battle()) return {};
    const std::size_t on = fight(game, line, "good");
    if (on != line) return on;
    game.until_free(900);
    return line - 1;
} catch (const std::runtime_error&) { return {}; }
