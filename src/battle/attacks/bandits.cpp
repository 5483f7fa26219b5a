#include "battle/attacks/common.h"
#include "runtime/world.h"

namespace {
bool against_time() { return room() == "rm_28_bandit_ship_1" || room() == "rm_83_bandit_ship_2"; }

struct Stab : Once {  // waits for `wait` frames, so that the party member has time to leave the lane
    int wait = 0;
    void step() override { rate = wait-- > 0 ? 0 : 1; }
};
// The bandit vanishes and stabs four times, each time on the lane where the party member stands.
Script<> thousand_dagger(Attacker& t) {
    static constexpr Tiers<Sprite> dash = "spr_bandit_p_stab_speedlines";
    const int rhythm = t.by(std::array{46, 42, 38});
    constexpr int flash = 11;  // frames from the start of a stab's animation to its hit
    constexpr int felt = 10;   // shortest time from a hit to the next stab, in frames
    if (against_time()) co_await out_of_time(t);
    Clock clock;
    co_await clock.at(10);
    {
        const Hidden away(t.self());
        effect(t.by(dash), t.self().x, t.self().y, {.depth = t.target().depth - 3});
        sound("snd_splash");
        sound("snd_footstep");
        for (int stab = 0; stab < 4; ++stab) {
            co_await clock.at(20 + stab * rhythm);
            if (stab > 0) t.release();
            Stab& dagger = create_as<Stab>("obj_stab", t.target().x, t.target().y, t.target().depth - 3);
            dagger.wait = std::min(notice(t), rhythm - felt) - flash;
            t.danger(dagger, {.strikes = row(t.target_lane()), .live = {3, 5}});
            sound("snd_footstep");
        }
        co_await clock.at(20 + 4 * rhythm);
    }
    sound("snd_footstep");
    t.release();
    co_await clock.at(20 + 5 * rhythm);
}

// The bandit fires three rockets. The party member cannot step aside, but one shield stops all three.
Script<> rocket_strike(Attacker& t) {
    constexpr int volley = 3, apart = 8;
    if (against_time()) co_await out_of_time(t);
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
        rockets[i] = t.flyer("obj_y_shoot", t.self().x - 20, t.self().y - 24 + 6 * i, {.touch = true},
                             -t.by(std::array{5, 6, 7}));
        rockets[i]->pose("spr_hyper_buster", i, 1);
        sound("snd_flyby");
        launcher->x = t.self().x + 4;  // each rocket throws the bandit back a little
        launcher->angle = -12;
        co_await until([&, left = apart]() mutable {
            launcher->x = glide(launcher->x, t.self().x, 0.2);
            launcher->angle = glide(launcher->angle, 0, 0.2);
            return --left <= 0;
        });
    }
    for (const Handle rocket : rockets) {
        co_await until(rocket, [&](Instance& it) { return it.x <= t.target().x + 8; });
        effect("explosion_15", t.target().x + (t.target().shielding > 0 ? 17 : 0), rocket->y,
               {.depth = t.target().depth - blow_over_him});
        sound("snd_explosion_2");
        destroy(rocket);
    }
    destroy(launcher);
    t.self().visible = true;
    co_await frames(60);
    t.new_wave();
    co_await frames(30);
}
const Types types{row<Stab>("obj_stab")};
const Attacks rows{{.name = "thousand dagger", .power = {40, 80, 160}, .field = Field::lanes, .play = thousand_dagger},
                   {.name = "rocket strike", .power = {80, 160, 240}, .play = rocket_strike}};
}
