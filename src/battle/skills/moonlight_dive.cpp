#include "battle/skills/moves.h"
#include "core/depths.h"

// The heroine spins over the enemy. Each press while her head points down at the enemy is one more hit.
static Script<> moonlight_dive(Ally& a) {
    Blow blow;
    const auto spins = [](Ally& ally, void* sum, bool hit) {
        if (!hit) return;
        shake();
        ally.add(*static_cast<Blow*>(sum), ally.power);
        effect("flash1", ally.target().x, ally.target().y - 16, {.depth = depths::foremost_effects});
    };
    co_await dive(a, "spr_moonlight_dive_zorar", spins, &blow);
    a.take(blow);
    battle.turn.flash = {};
}
static const Skills rows{{.who = her,
                          .number = hers::moonlight_dive,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_stance"},
                          .voice = "bva_moonlight_dive",
                          .play = moonlight_dive}};
