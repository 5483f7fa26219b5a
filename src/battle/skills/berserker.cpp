#include "battle/engine/form.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/depths.h"
#include "core/flags.h"
#include "runtime/world.h"

// The player presses left and right by turns, which causes up to four bursts of flames. In the end each enemy takes the
// damage of all bursts.
static void throw_flames(const BattleActor& me) {
    constexpr double ways[][3] = {{-3, -1, 60}, {-2, -2, 40}, {-1, -3, 20}, {0, -4, 0},
                                  {1, -3, -20}, {2, -2, -40}, {3, -1, -60}};
    for (const auto& [across, down, angle] : ways) {
        Instance& flame = *effect("berserkfire", me.x, me.y - 12, {.depth = depths::foremost_effects});
        flame.hspeed = across;
        flame.vspeed = down;
        flame.angle = angle;
    }
}
static Script<> berserker(Ally& a) {
    BattleActor& me = a.actor();
    Instance& panel = *battle.party[him].tile;
    panel.x = view.x + view.width / 2;
    co_await at_once([&] { return (me.x = glide(me.x, panel.x, 0.2)) <= panel.x + 1; });
    me.x = panel.x;
    voice("nva_berzerker");
    me.pose("spr_berserker_1", 0, 1);
    sound("snd_photonfield");
    Blow blow;
    constexpr int first = 5, apart = 14, most = first + 3 * apart;  // the presses 5, 19, 33 and 47 cause a burst
    co_await ask(ByTurns{}, [&](const ByTurns& now) {
        if (!now.hit || now.result < first || now.result > most || (now.result - first) % apart != 0) return;
        sound("snd_fire");
        shake();
        throw_flames(me);
        a.show_all(blow, a.power + (flag(form_turns) > 0 ? 50 : 0));
    });
    co_await frames(60);
    panel.x = panel.start_x;
    blow.splash = 0;
    a.take_all(blow);
    battle.fight.of[him].bonus = 0;  // the bonus of a support card is used up even if no flames burst out
    battle.party[him].stand();
    me.xscale = -1;
    Clock clock;
    co_await until([&] {
        me.x = glide(me.x, panel.x, 0.2);
        return ++clock.now == 45;
    });
    me.x = panel.x;
}
static const Skills rows{{.who = him, .number = his::berserker, .aim = Aim::none, .play = berserker, .flashes = false}};
