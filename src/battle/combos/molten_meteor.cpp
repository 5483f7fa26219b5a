#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Four waves of meteors fall on all enemies.
static Script<> molten_meteor(Ally& a, ComboBlow& blow) {
    std::array<Vec, 3> places;
    for (std::size_t i = 0; i < 3; ++i) places[i] = {battle.foes[i].home.x, battle.foes[i].home.y};
    BattleActor& me = a.actor();
    constexpr int beat = 45;
    co_await frames(beat);
    me.pose("spr_zorar_item_shield", 0, me.rate);
    for (const Vec& at : places) {
        sound("snd_timer");
        create("meteor_marker", at.x, at.y, 10);
        co_await rest_at(me, 8, beat);
    }
    for (int wave = 0; wave < 4; ++wave) {
        sound("snd_fire");
        for (const Vec& at : places) create("meteor", at.x, at.y - 120, depths::in_the_air);
        co_await until([&] {
            bool landed = false;
            for (const Handle one : all("meteor")) landed |= (one->y += 4) >= places[0].y;
            return landed;
        });
        destroy_all("meteor");
        for (const Vec& at : places)
            effect("spr_meteor_impact", at.x, at.y, {.depth = depths::in_the_air - 1, .alpha = 0.8});
        blow.hit();
    }
    destroy_all("meteor_marker");
    co_await frames(90);
}
static double damage(const ComboInput& c, int) { return 50 + c.level + 25 * c.combo_ring; }
static const Combos rows{{.number = 9,
                          .name = 10380,
                          .uses = 120,
                          .recipes = {{hers::flame_grenade, hers::flame_grenade, hers::flame_grenade}},
                          .words = {10044},
                          .hits = 4,
                          .damage = damage,
                          .look = {.to_all = true},
                          .aim = Aim::none,
                          .voice = "bva_molten_meteor",
                          .play = molten_meteor}};
