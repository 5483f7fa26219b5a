#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// A machine that holds a small sun flares up four times. Each flare hurts all enemies.
static Script<> solar_flare(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    battle.turn.fire = gait::orange;  // a sun, whatever the colour of the card
    co_await frames(15);
    sound("snd_activate_new");
    const Prop machine("obj_solar_flare_machine", me.x + 64, me.y - 32, depths::in_the_air);
    effect("character_spawn_fg", machine->x, machine->y, {.depth = machine->depth - 1});
    me.pose("spr_zorar_item_shield", 0, me.rate);
    co_await rest_at(me, 8, 75);
    for (int flare = 0; flare < 4; ++flare) {
        sound("snd_photonfield");
        constexpr double burns = 1;  // without the flash before it, which would fill the view
        effect("explosion_great", machine->x, machine->y - 28, {.depth = depths::in_the_air - 1})->frame = burns;
        for (const Foe& foe : battle.foes)
            if (foe.up()) burst("fire2", *foe.it);
        blow.hit();
        // The damage panel shows a multiple of one rounded hit, so that each flare adds the same number.
        battle.fight.total.amount = blow.hits * whole(blow.combo.damage(blow.input, blow.hits));
        co_await frames(40);  // faster flashes could harm a player sensitive to light
    }
    effect("spr_cbar_explode_smoke", machine->x, machine->y, {.depth = machine->depth - 1});
    machine->visible = false;
    co_await frames(75);
}
static double damage(const ComboInput& c, int) {
    return (100 * c.skill[hers::soul_gun] + c.level + 15 * c.shields + 100 * c.combo_ring) / 4;
}
static const Combos rows{{.number = 22,
                          .name = 10393,
                          .uses = 133,
                          .recipes = {{hers::soul_gun, hers::soul_gun, hers::holo_shield}},
                          .words = {10059},
                          .hits = 4,
                          .damage = damage,
                          .look = {.to_all = true},
                          .aim = Aim::none,
                          .voice = "bva_solar_flare",
                          .play = solar_flare}};
