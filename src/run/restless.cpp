#include "run/restless.h"

#include <stdexcept>

#include "run/driver.h"
#include "run/errands.h"
#include "runtime/random.h"

static constexpr int patience = 12;

void Restless::rest(Driver& game, std::size_t line) {
    if (game.get("mode") != "0" || game.get("text") != "" || game.get("room") == "titlescreen") return;
    save_ = (game.storage() / "meanwhile").string();
    game.keep(save_);
    saved_ = line;
    const auto before = come_back(game);
    fool_about(before + std::stoul(language_));
    if (come_back(game) != before) throw std::runtime_error("something of a game that was ended lives on");
    game.set("language", language_);
    if (game.get("text") != "" || game.get("mode") != "0") return;
    game.press("B");  // a look into the bag
    game.frames(20);
    if (game.get("page") == "list") game.press("B");
    if (game.until("mode", "0", 60)) return;
    game.press("B");  // the first one has only put Viriv's card away
    if (!game.until("mode", "0", 60)) throw std::runtime_error("the menu does not close");
}
std::size_t Restless::fight(Driver& game, std::size_t line, const std::string& as) {
    if (save_.empty()) {
        game.win(as);
        return line;
    }
    const int tries = tries_[line]++;
    bool lost = tries == 0 && lose_fight();
    if (tries > 0 || (!lost && game.get("mode") == "1")) try {
            game.win(as);
        } catch (const std::runtime_error&) {
            if (tries >= patience) throw;
            lost = true;
        }
    if (!lost) return line;
    come_back(game, static_cast<std::uint64_t>(tries + 1));
    return saved_;
}
std::optional<std::size_t> Restless::met(Driver& game, std::size_t line) {
    if (save_.empty() || game.get("mode") != "1" || tries_[line] > patience) return {};
    const std::size_t on = fight(game, line, "good");
    if (on != line) return on;
    game.until("mode", "0", 900);
    return line - 1;
}
std::uint64_t Restless::come_back(Driver& game, std::uint64_t seed) const {
    rng.seed(seed);
    game.resume(save_);
    return game.hash();
}
