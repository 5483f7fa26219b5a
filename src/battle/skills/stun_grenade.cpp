#include <algorithm>

#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Before the throw the player plays rock, paper, scissors. A win makes the grenade stronger.
static Script<> stun_grenade(Ally& a) {
    const int won = co_await ask_at_once(Hands{});
    if (won) a.power += std::array{10, 20, 40, 60}[std::clamp(a.level, 1, 4) - 1];
    voice(spoken::take_this);
    co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    burst("sparks", a.target());
    effect("dust_effect1", a.target().x, a.target().y, {.depth = a.target().depth - over_him});
    if (chance(std::min(20 + 10 * a.level, 50))) battle.round.foe[a.slot].stunned = battle.turn.words.stun = true;
    a.hit(a.power);
    co_await frames(60);
}
static const Skills rows{{.who = her, .number = hers::stun_grenade, .voice = "bva_stun_grenade", .play = stun_grenade}};
