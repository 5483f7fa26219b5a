#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/labels.h"
#include "runtime/world.h"

// Two boomerangs cross the battlefield and come back. Electric boomerangs stun all enemies, flaming ones burn them.
namespace {
struct Spinning : Instance {
    void step() override {
        angle -= 15;
        if (battle.state != State::act) destroy(*this);
    }
};
const Types types{row<Spinning>("obj_boomerang_electric"), row<Spinning>("obj_boomerang_flame")};

struct Element {
    Kind boomerang;
    SoundName sound;
    std::uint32_t light;
    Sprite effect;
};
Script<> cross(Ally& a, ComboBlow& blow, const Element& element) {
    BattleActor& me = a.actor();
    const double left = me.x - 200, right = me.x + 320;
    co_await frames(15);
    sound("snd_notice");
    const Prop high(element.boomerang, left, me.y - 64, depths::in_the_air),
        low(element.boomerang, right, me.y - 24, depths::in_the_air);
    {
        const Gathering light({me.x + 8, me.y - 44}, me.depth - 1, element.light);
        me.pose("spr_zorar_item_shield", 0, me.rate);
        co_await rest_at(me, 8, 75);
    }
    for (const double way : {1, -1}) {
        sound("snd_cut");
        bool struck = false;
        co_await until([&] {
            high->x += 5 * way;
            low->x -= 5 * way;
            const double past = (high->x - me.x - 20) * way;
            if (way > 0 && same(past, 0)) {
                sound(element.sound);
                for (const Foe& foe : battle.foes)
                    if (foe.up()) burst(element.effect, *foe.it);
            }
            if (!struck && past > 1) {
                struck = true;
                blow.hit();
            }
            return way > 0 ? high->x >= right : high->x <= left;
        });
    }
    co_await frames(75);
}
double boomerang_power(const ComboInput& c, int) {
    return 100 + c.level + 25 * c.skill[hers::boomerang] + 50 * c.combo_ring;
}
Script<> electric(Ally& a, ComboBlow& blow) {
    static constexpr Element lightning{"obj_boomerang_electric", "snd_sparks", ink::gold, "sparks_elecboomerang"};
    co_await cross(a, blow, lightning);
}
Script<> flame(Ally& a, ComboBlow& blow) {
    static constexpr Element fire{"obj_boomerang_flame", "snd_fire", ink::red, "fire2"};
    co_await cross(a, blow, fire);
}
const Combos rows{{.number = 12,
                   .name = 10383,
                   .uses = 123,
                   .recipes = {{hers::stun_grenade, hers::boomerang, hers::boomerang}},
                   .words = {10047, 10048},
                   .hits = 2,
                   .damage = boomerang_power,
                   .look = {.to_all = true, .stuns = true},
                   .aim = Aim::none,
                   .voice = "bva_electric_boomerang",
                   .play = electric},
                  {.number = 13,
                   .name = 10384,
                   .uses = 124,
                   .recipes = {{hers::flame_grenade, hers::boomerang, hers::boomerang}},
                   .words = {10047, 10049},
                   .hits = 2,
                   .damage = boomerang_power,
                   .look = {.to_all = true, .burns = 2},
                   .aim = Aim::none,
                   .voice = "bva_flame_boomerang",
                   .play = flame}};
}
