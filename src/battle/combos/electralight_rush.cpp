#include "battle/combos/combo.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/depths.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"

// The heroine shoots and then dives at the enemy, spinning. Each press of the button while she points at the enemy is
// one more hit.
static Script<> electralight_rush(Ally& a, ComboBlow& blow) {
    co_await shoot(a, "vfx5", 0xffffff, while_heard);
    blow.hit();
    co_await dive(
        a, "spr_electrolight_rush",
        [](Ally& ally, void* sum, bool hit) {
            ComboBlow& blow = *static_cast<ComboBlow*>(sum);
            if (tracing()) log(decimal(blow.combo.damage(blow.input, 2)));
            if (!hit) return;
            sound("snd_sparks");
            const std::uint32_t tint = blow.hits % 2 ? 0xffffff : 0x800080;
            effect("spark3", ally.target().x, ally.target().y - 16, {.depth = depths::foremost_effects, .tint = tint});
            blow.hit();
        },
        &blow, 0.25);
    if (rng.one_of({0, 1})) {
        sound("snd_sparks");
        battle.round.foe[a.slot].stunned = battle.turn.words.stun = true;
    }
    blow.show();
    blow.deal();
}
static double damage(const ComboInput& c, int hit) {
    return c.power[hers::photon_cannon] + c.power[hers::stun_grenade] + c.power[hers::moonlight_dive] +
           (hit == 1 ? c.level + 100 * c.combo_ring : 0);
}
static const Combos rows{{.number = 8,
                          .name = 10379,
                          .uses = 119,
                          .recipes = {{hers::photon_cannon, hers::stun_grenade, hers::moonlight_dive}},
                          .words = {10042, 10043},
                          .hits = 6,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_shoot", .still = true},
                          .voice = "bva_electrolyte_rush",
                          .play = electralight_rush}};
