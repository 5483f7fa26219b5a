#include "core/state.h"

Game game;

Game Game::fresh() {
    Game it;
    constexpr int drinks = 0, rangers_pass = 16;
    it.items[drinks] = 3;
    it.items[rangers_pass] = 1;
    for (int skill = hers::gunsaber; skill <= hers::stun_grenade; ++skill) it.skill_level[her][skill] = 1;
    for (int skill = his::phase_punch; skill <= his::antisaber; ++skill) it.skill_level[him][skill] = 1;
    for (int card = 0; card < support_skills; ++card) {
        const bool given = card <= cards::multiplier || (card >= cards::viriv_burst && card <= cards::sp_refund);
        it.support[card] = {given, given && card != cards::voltage_gate, 1};
    }
    return it;
}

void Game::rest() {
    for (Member& one : party) {
        one.hp = one.hp_max;
        one.sp = one.sp_max;
    }
}
void Game::give_shields(Who who) {
    Member& one = party[who];
    one.shields_max = (who == her ? 4 : 7) + one.shield_boosters;
    one.shields = one.shields_start = (who == her ? 1 : 2) + one.shield_boosters;
}
