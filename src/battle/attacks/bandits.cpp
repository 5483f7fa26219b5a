#include "battle/attacks/common.h"
#include "runtime/world.h"

namespace {
// One volley of rockets. Nobody can step aside; a shield holds them all.
Script<> rocket_strike(Attacker& t) {
    constexpr int volley = 3, apart = 8;
    if (room() == "rm_28_bandit_ship_1" || room() == "rm_83_bandit_ship_2") co_await out_of_time(t);
    co_await next;
    static constexpr Tiers<Sprite> aims = "spr_bandit_y_side";
    const Hidden away(t.self());
    const Handle launcher = create("obj_y_shoot", t.self().x, t.self().y, t.target().depth - 3);
    launcher->pose(t.by(aims), 0, 0);
    sound("snd_footstep");
    sound("snd_notice");
    t.cue();
    co_await frames(12);
    std::array<Handle, volley> rockets;
    for (int i = 0; i < volley; ++i) {
        rockets[static_cast<std::size_t>(i)] = t.flyer("obj_y_shoot", t.self().x - 20, t.self().y - 24 + 6 * i,
                                                       {.touch = true}, -t.by(std::array{5, 6, 7}));
        rockets[static_cast<std::size_t>(i)]->pose("spr_hyper_buster", i, 1);
        sound("snd_flyby");
        launcher->x = t.self().x + 4;  // each throws him back a little
        co_await until([&, left = apart]() mutable {
            launcher->x = glide(launcher->x, t.self().x, 0.2);
            return --left <= 0;
        });
    }
    for (const Handle rocket : rockets) {
        co_await until(rocket, [&](Instance& it) { return it.x <= t.target().x + 8; });
        effect("explosion_15", t.target().x + (t.target().shielding > 0 ? 17 : 0), rocket->y,
               {.depth = t.target().depth - 999});
        sound("snd_explosion_2");
        destroy(rocket);
    }
    destroy(launcher);
    t.self().visible = true;
    co_await frames(60);
    t.new_wave();
    co_await frames(30);
}
const Attacks rows{{.name = "rocket strike", .power = {80, 160, 240}, .play = rocket_strike}};
}
