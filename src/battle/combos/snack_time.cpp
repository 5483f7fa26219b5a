#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The heroine eats and regains HP. Then three cheesecake bombs explode and hurt all enemies.
namespace {
struct Portrait : Instance {  // a picture of the heroine that crosses the screen
    double place = 470;
    void draw_screen(Painter& paint) const override { paint.sprite("zorar_yum", 0, place, 180, {0.25, 0.25}); }
};
struct Cake : Instance {
    int countdown = 4, burning = 0;
    bool burns = false;
    void step() override { burning += burns; }
    void draw(Painter& paint) const override { draw_cake(paint, *this, countdown, burning); }
};
const Types types{row<Portrait>("obj_zorar_yum_snack_time"), row<Cake>("obj_cbomb_2")};

Script<> snack_time(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    Member& stats = game.heroine();
    Clock clock;
    co_await clock.at(45);
    me.pose("spr_zorar_nom", 0, 1);
    sound("snd_notice");
    co_await clock.at(160);
    sound("snd_heal");
    effect("revive", me.x, me.y, {.depth = me.depth - over_him});
    stats.hp = std::min(stats.hp + 200, stats.hp_max);
    battle.fight.vital += 3;
    co_await clock.at(200);
    {
        const Prop banner("obj_zorar_yum_snack_time", 0, 0, 0);
        Portrait& yum = *Handle(banner).as<Portrait>();
        co_await until([&] { return (yum.place -= 10) <= 220; });
        sound("snd_synth1");
        co_await frames(60);
        co_await until([&] { return (yum.place -= 10) <= -150; });
    }
    const Prop one("obj_cbomb_2", me.x + 66, me.y - 32, -9999), two("obj_cbomb_2", me.x + 18, me.y - 48, -9999),
        three("obj_cbomb_2", me.x + 114, me.y - 48, -9999);
    const std::array<Handle, 3> cakes{one, two, three};
    sound("snd_wacky");
    sound("snd_splash");
    for (const Handle cake : cakes) effect("spr_cbar_explode_smoke", cake->x, cake->y, {.depth = -11111});
    for (int count = 3; count >= 0; --count) {
        co_await frames(60);
        sound(count > 0 ? SoundName("snd_timer") : SoundName("snd_timer_done"));
        for (const Handle cake : cakes) {
            cake.as<Cake>()->countdown = count;
            effect("spr_cbomb_timer_effect", cake->x, cake->y, {.depth = -10009});
        }
    }
    co_await frames(30);
    sound("snd_quenby_charging_end_blip");
    for (const Handle cake : cakes) cake.as<Cake>()->burns = true;
    co_await silent("snd_quenby_charging_end_blip");
    sound("snd_explosion_2");
    shake();
    for (const Handle cake : cakes) {
        cake->visible = false;
        effect("explosion_15", cake->x, cake->y, {.depth = -10009});
        effect("explosion_15", cake->x, cake->y - 34, {.depth = -777});
        scatter_cake(*cake);
    }
    co_await frames(27);
    for (const Handle cake : cakes) scatter_cake(*cake);
    for (const double between : {42, 90}) effect("explosion_15", me.x + between, me.y - 36, {.depth = -777});
    blow.hit();
    co_await frames(60);
}
double damage(const ComboInput& c, int) {
    return 180 * (c.skill[hers::cheesecake_bomb] + 1) + c.level + 100 * c.combo_ring;
}
const Combos rows{{.number = combos::snack_time,
                   .name = 10398,
                   .uses = 138,
                   .recipes = {{hers::cheesecake_bomb, hers::cheesecake_bomb, hers::cheesecake_bomb}},
                   .words = {10066},
                   .hits = 1,
                   .damage = damage,
                   .look = {.to_all = true},
                   .aim = Aim::none,
                   .voice = "bva_snack_time",
                   .play = snack_time}};
}
