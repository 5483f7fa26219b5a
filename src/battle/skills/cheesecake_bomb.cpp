#include <algorithm>

#include "battle/engine/bomb.h"
#include "battle/skills/moves.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The bomb stays on the field for several rounds. The engine counts it down once a round, see Bomb.

namespace {
struct Piece : Instance {  // fades while it flies: the whole picture would flicker if all pieces stayed bright
    void step() override {
        alpha -= 0.025;
        if (!in_battle() || alpha <= 0) destroy(*this);
    }
};
struct CheesecakeBomb : Bomb {
    double power = 0;
    int level = 1, frames = 0, burning = 0, after = 0;  // after: frames since the blast
    enum { settles, waits, burns, bursts } phase = settles;
    bool placed() const { return phase != settles; }

    void start() override {
        depth = depths::in_the_air;
        rest_y = y;
        level = std::max(1, game.skill_level[her][hers::cheesecake_bomb]);
        shake();
        effect("spr_cbar_explode_smoke", x, y, {.depth = -11111});
        sound("snd_wacky");
        sound("snd_splash");
    }
    void step() override {
        if (game.mode != Mode::battle) {
            // After a victory it has faded, and smoke would come out of nothing.
            if (visible && alpha > 0.1) effect("spr_cbar_explode_smoke", x, y, {.depth = depth - 10});
            return destroy(*this);
        }
        if (phase == settles) return settle();
        const bool up = !battle.round.bomb_ticked &&
                        (battle.state < State::act || battle.state == State::act || battle.state == State::act_2);
        y = glide(y, up ? rest_y : rest_y + 86, 0.1);
        // The bomb fades while it sinks behind the meters of the HUD, because its fuse would show above them.
        alpha = std::clamp(2 - (y - rest_y) / 43, 0.0, 1.0);
        if (countdown > 0) return;
        if (phase == waits && ++frames > 60) {
            phase = burns;
            sound("snd_quenby_charging_end_blip");
        } else if (phase == burns) {
            ++burning;
            if (playing("snd_quenby_charging_end_blip")) return;
            phase = bursts;
            blast();
        } else if (phase == bursts)
            burst_on();
    }
    void settle() {
        ++frames;
        if (frames == 90) {
            sound("snd_timer");
            countdown = 3;
            effect("spr_cbomb_timer_effect", x, y, {.depth = depth - 10});
        }
        if (frames == 180) {
            phase = waits;
            frames = 0;
        }
    }
    void blast() {
        visible = false;
        sound("snd_explosion_2");
        effect("explosion_15", x, y, {.depth = depth - 10});
        burst_beside_her({{66, 66}, {18, 82}, {114, 82}});
        shake();
        scatter_cake(*this);
    }
    // Explosions where the enemies stand and between them. `places`: px to the right of the heroine and above her.
    static void burst_beside_her(std::initializer_list<Vec> places) {
        const BattleActor& body = battle.party[her].body();
        for (const Vec at : places) effect("explosion_15", body.x + at.x, body.y - at.y, {.depth = -777});
    }
    void burst_on() {
        Member& me = game.heroine();
        const double amount = spared_alone() ? 0 : power;
        switch (++after) {
            case 27:
                show_total(amount, 0b111);
                burst_beside_her({{42, 36}, {90, 36}});
                shake();
                return scatter_cake(*this);
            case 57: {
                sound("snd_heal");
                const BattleActor& body = battle.party[her].body();
                effect("charge", body.x, body.y, {.depth = body.depth - 1, .tint = 0x00ffff});
                if (me.hp > 0) me.hp = std::min(me.hp + 60 + 40 * level, me.hp_max);
                return;
            }
            case 117:
                for (std::size_t slot = 0; slot < 3; ++slot) {
                    Foe& foe = battle.foes[slot];
                    const bool armoured = battle.fight.plan.plot_armour && slot == 0;
                    if (foe.up() && !armoured) foe.hp = std::max(0.0, foe.hp - whole(power));
                }
                spent = true;
        }
    }
    static bool spared_alone() { return battle.fight.plan.plot_armour && !battle.foes[1].up() && !battle.foes[2].up(); }
    void draw(Painter& paint) const override { draw_cake(paint, *this, countdown, burning); }
};
const Types types{row<CheesecakeBomb>("obj_cbomb"), row<Piece>("obj_cbomb_cheesecake")};

Script<> cheesecake_bomb(Ally& a) {
    BattleActor& me = a.actor();
    co_await frames(30);
    battle.round.bomb_ticked = true;
    co_await toss(a, "obj_grenade", {me.x + 64, me.y - 24}, -500);
    battle.party[her].stand();
    const Handle it = create("obj_cbomb", me.x + 64, me.y - 32);
    it.as<CheesecakeBomb>()->power = a.power + battle.round.of[her].bonus;
    co_await until([&] {
        const auto* cake = it.as<CheesecakeBomb>();
        return !cake || cake->placed();
    });
    co_await frames(30);
}
const Skills rows{{.who = her,
                   .number = hers::cheesecake_bomb,
                   .aim = Aim::none,
                   .voice = "bva_cheesecake_bomb",
                   .play = cheesecake_bomb,
                   .bonus = Bonus::never}};
}
