#include <chrono>

#include "battle_player.h"

TEST(Battle, FirstTouchToVictoryAndBack) {
    Battlefield field;
    const double x = game.party[0].exp;
    const Fought how = field.play({.enemies = {1}}, answers);
    EXPECT_TRUE(how.won) << "state " << field.get("battle_state") << " after " << how.frames;
    EXPECT_EQ(game.mode, Mode::free);
    EXPECT_GT(game.bytes, 0);
    (void)x;
}
