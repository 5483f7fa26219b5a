#include "core/state.h"

#include <algorithm>

Game game;

Game Game::fresh() {
    Game it;
    it.items[0] = 3;
    it.items[16] = 1;
    for (std::size_t skill = 0; skill < 5; ++skill) it.skill_level[0][skill] = 1;
    for (std::size_t skill = 0; skill < 8; ++skill) it.skill_level[1][skill] = 1;
    for (std::size_t skill = 0; skill < it.support.size(); ++skill) {
        const bool given = skill <= 6 || (skill >= 20 && skill <= 23);
        it.support[skill] = {given, given && skill != 22, 1};
    }
    return it;
}

void Game::rest() {
    for (Member& one : party) {
        one.hp = one.hp_max;
        one.sp = one.sp_max;
    }
}
void Game::give_shields(int who) {
    Member& one = party[who];
    one.shields_max = (who == 0 ? 4 : 7) + one.shield_boosters;
    one.shields = one.shields_start = (who == 0 ? 1 : 2) + one.shield_boosters;
}

int difficulty_tier() { return std::clamp(static_cast<int>(flag(flags::difficulty)), 0, 2); }
