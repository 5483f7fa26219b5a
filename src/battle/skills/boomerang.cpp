#include "battle/skills/moves.h"
#include "runtime/world.h"

// The boomerang flies out to the left, comes back over all enemies, and returns to the heroine along the floor.

namespace {
struct Boomerang : Instance {
    void step() override {
        angle -= 20;
        if (battle.state != State::act) destroy(*this);
    }
};

Script<> boomerang(Ally& a) {
    BattleActor& me = a.actor();
    Clock clock{1};
    co_await clock.at(30);
    voice(spoken::take_this);
    me.pose("spr_zorar_boomerang", 0, me.rate);
    co_await reaches(me, 3);
    sound("snd_notice");
    co_await reaches(me, 10);
    const Handle it = create("obj_boomerang", me.x - 20, me.y - 19, depths::over_fighters);
    sound("snd_cut");
    const auto fly = [&me](Instance& b, double way) {
        b.x += way;
        if (me.sprite == Sprite("spr_zorar_boomerang") && me.frame >= 14)
            me.pose("spr_zorar_battle_stance", 0, me.rate);
        return false;  // until() goes on waiting
    };
    co_await until(it, [&](Instance& b) { return b.x <= me.x - 200 || fly(b, -5); });
    it->y = me.y - 64;
    co_await next;
    sound("snd_cut");
    Blow blow;
    bool shown = false, taken = false;
    co_await until(it, [&](Instance& b) {
        if (b.x >= me.x + 320) return true;
        fly(b, 5);
        if (!shown && b.x >= me.x + 20) {
            shown = true;
            shake();
            a.show_all(blow, a.power);
        }
        if (!taken && b.x >= me.x + 180) {
            taken = true;
            a.take_all(blow);
        }
        return false;
    });
    it->y = me.y - 16;
    co_await next;
    sound("snd_cut");
    co_await until(it, [&](Instance& b) { return b.x <= me.x + 24 || fly(b, -5); });
    destroy(it);
    co_await frames(30);
}

const Types types{row<Boomerang>("obj_boomerang")};
const Skills rows{
    {.who = her, .number = hers::boomerang, .aim = Aim::none, .voice = "bva_boomerang", .play = boomerang}};
}
