#include "battle/engine/levels.h"

#include <algorithm>

#include "battle/engine/ally.h"
#include "core/state.h"

constexpr int top_level = 100;

void fit_exp_to_levels() {
    constexpr int need[] = {20, 35, 50, 65, 80, 100, 200, 300, 400, 500};  // EXP; one entry for each ten levels
    for (Member& one : game.party) {
        if (one.level >= 1 && one.level < top_level) one.exp_max = need[one.level / 10];
        if (one.exp >= one.exp_max) one.exp = 0;
    }
}
static int pace(const Member& one) { return one.level < 70 ? 1 : 2; }

void gain_exp() {
    for (const Fighter& who : battle.party) {
        Member& one = who.stats();
        if (!who.here() || one.level >= top_level) continue;
        one.exp += pace(one);
        if (one.exp < one.exp_max) continue;
        sound_unless_playing("snd_quenby_level_up");
        const Vec aside = who.bearing().aside();  // after a victory the party is drawn below the rewards
        effect("spr_levelup", who.body().x + aside.x, who.body().y + aside.y, {.depth = who.body().depth - 1});
        ++one.level;
        one.hp_max += 10;
        one.hp += 10;
    }
    fit_exp_to_levels();
    const bool done = std::ranges::all_of(game.party, [](const Member& one) { return one.level >= top_level; });
    battle.fight.exp = done ? 0 : battle.fight.exp - pace(game.heroine());
}
