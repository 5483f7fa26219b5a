#include "driver/persistent.h"

#include <cstdlib>
#include <iostream>
#include <stdexcept>

#include "core/flags.h"
#include "core/state.h"
#include "driver/driver.h"
#include "runtime/random.h"

void Persistent::save(Driver& game, std::size_t line) {
    save_ = game.storage() + "/meanwhile";
    game.keep(save_);
    saved_ = line;
}
std::uint64_t Persistent::come_back(Driver& game, std::uint64_t seed) const {
    rng.seed(seed);
    game.resume(save_);
    return game.hash();
}
std::size_t Persistent::lost(Driver& game, std::size_t line) {
    come_back(game, static_cast<std::uint64_t>(++tries_[line] + 1));
    return saved_;
}

static const int tier = [] {
    const char* const wanted = std::getenv("TIER");
    return wanted ? std::atoi(wanted) : 0;
}();
void Persistent::obeyed(Driver& game, const std::string& command, std::size_t line) {
    if (tier) flag(flags::difficulty) = tier;
    if (command == "resume") save_.clear();
    if ((command == "rest" || command == "resume") && game.is_free()) save(game, line);
}
std::size_t Persistent::fight(Driver& game, std::size_t line, const std::string& as) {
    // How often the fight may be tried. A good player hardly ever needs a second try.
    const int most = as == "good" && !tier ? 2 : patience;
    try {
        game.win(tier ? "good" : as);
        return line;
    } catch (const std::runtime_error& problem) {
        if (!::game.over || save_.empty() || tries_[line] >= most) throw;
        std::cout << problem.what() << ", and tries again\n";
    }
    return lost(game, line);
}
std::optional<std::size_t> Persistent::failed(Driver&, const std::string&, std::size_t) { return {}; }
