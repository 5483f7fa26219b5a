#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"
#include "runtime/world.h"

// What the heroine throws: grenades and the boomerang.

namespace {
constexpr int throw_call = 18;

Script<> stun_grenade(Ally& a) {
    const int won = co_await ask_at_once(Hands{});
    if (won) a.power += std::array{10, 20, 40, 60}[static_cast<std::size_t>(std::clamp(a.level, 1, 4) - 1)];
    voice(throw_call);
    co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
    burst("sparks", a.target());
    effect("dust_effect1", a.target().x, a.target().y, {.depth = a.target().depth - 666});
    if (chance(std::min(20 + 10 * a.level, 50)))
        battle.round.foe[static_cast<std::size_t>(a.slot)].stunned = battle.turn.words.stun = true;
    a.hit(a.power);
    co_await frames(60);
}

Script<> aqua_grenade(Ally& a) {
    Clock clock{1};
    co_await clock.at(30);
    co_await toss(a, "obj_aquagrenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
    effect("spr_drench_effect", a.target().x, a.target().y, {.depth = a.target().depth - 666});
    if (chance(30 + 10 * a.level)) {
        a.foe().drenched += 3;
        battle.turn.words.drench = true;
    }
    sound("snd_splash");
    a.hit(a.power);
    co_await frames(120);
}

// ---- the boomerang: out to the left, back over the enemies, home along the floor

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
    voice(throw_call);
    me.pose("spr_zorar_boomerang", 0, me.rate);
    co_await reaches(me, 3);
    sound("snd_notice");
    co_await reaches(me, 10);
    const Handle it = create("obj_boomerang", me.x - 20, me.y - 19, -999);
    sound("snd_cut");
    const auto fly = [&me](Instance& b, double way) {
        b.x += way;
        if (me.sprite == Sprite("spr_zorar_boomerang") && me.frame >= 14)
            me.pose("spr_zorar_battle_stance", 0, me.rate);
        return false;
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
        if (!shown && b.x >= me.x + 20) shown = true, a.shake(), a.show_all(blow, a.power);
        if (!taken && b.x >= me.x + 180) taken = true, a.take_all(blow);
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
    {.who = her, .number = 4, .voice = 7, .play = stun_grenade},
    {.who = her, .number = 10, .aim = Aim::none, .voice = 50, .play = boomerang},
    {.who = her, .number = 12, .voice = 52, .play = aqua_grenade},
};
}
