#include "battle/attacks/dodge_box.h"
#include "painting/paint.h"
#include "runtime/random.h"

namespace {
struct Vine : Once {
    bool next = false;  // the vine trembles, because it is among the next to lash out
    void draw(Painter& paint) const override {
        if (!next || frame >= 1) return paint.instance(*this);
        paint.sprite(sprite, 1, x + static_cast<double>(frames_run() / 2 % 2), y, {.xscale = xscale});
    }
};
// Each of the three lanes has a vine on the left and one on the right. The six vines lash out in three pairs.
Script<> vine_slash(Attacker& t) {
    constexpr int orders[5][3][2] = {{{0, 5}, {1, 2}, {3, 4}},
                                     {{3, 4}, {0, 2}, {1, 5}},
                                     {{1, 2}, {0, 4}, {3, 5}},
                                     {{2, 3}, {0, 5}, {1, 4}},
                                     {{1, 5}, {2, 3}, {0, 4}}};
    const int rhythm = t.by(std::array{75, 60, 40});
    co_await frames(20);
    const int order = rng.whole(0, 4);
    std::array<Handle, 6> vines;
    for (int i = 0; i < 6; ++i) {
        const double aside = i % 3 != 1 ? 0 : i < 3 ? -6 : 6;
        Vine& vine = create_as<Vine>("obj_vine_slash", t.tile().x + aside, t.lane(i % 3), t.target().depth - 3 - i % 3);
        vine.rate = 0;
        vine.xscale = i < 3 ? -1 : 1;
        vines[i] = vine;
    }
    sound("snd_splash");
    Clock clock;
    for (int wave = 0; wave < 3; ++wave) {
        const auto& both = orders[order][wave];
        constexpr int strikes = 10;   // frames from the lash to the hit
        constexpr double blink = 64;  // frames that the blink of a panel lasts at rate 1
        const int trembles = std::max(20, notice(t) - strikes);
        co_await windup(clock, (wave + 1) * rhythm - trembles);
        for (const int i : both) {
            effect("spr_1_panel_blink", t.tile().x, t.lane(i % 3),
                   {.depth = t.target().depth + 30, .rate = blink / (trembles + strikes)});
            vines[i].as<Vine>()->next = true;
            t.danger(*vines[i], {.strikes = row(i % 3), .live = {9, 10}});
        }
        co_await clock.at((wave + 1) * rhythm);
        for (const int i : both) vines[i]->rate = 1;
        sound("snd_cut");
        co_await clock.at((wave + 1) * rhythm + 20);
        t.release();
    }
    co_await clock.at(4 * rhythm + 20);
}

// Thorns fly through the dodge box from the right. Every fifth time, two more come from above and below.
Script<> thorn_storm(Attacker& t) {
    constexpr double edge = DodgeBox::half + 10;
    const double speed = t.by(std::array{1.3, 1.6, 1.9});
    const int thorns = t.by(std::array{24, 30, 36}), pause = t.by(std::array{15, 13, 11});
    co_await windup(20);
    for (int i = 1; i <= thorns; ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        const Vec way = fan(speed);
        dodge_box->shoot("obj_bullet_hydravine", {edge, height}, way);
        if (i % 5 == 0) {
            const double where = dodge_box->x - dodge_box->centre.x;
            dodge_box->shoot("obj_bullet_hydravine", {where, -edge}, {0, speed});
            dodge_box->shoot("obj_bullet_hydravine", {where, edge}, {0, -speed});
        }
        co_await frames(pause);
    }
    co_await frames(70);
}
const Types types{row<Vine>("obj_vine_slash"), row<Bullet>("obj_bullet_hydravine")};
const Attacks rows{{.name = "vine slash", .power = {60, 120, 180}, .field = Field::lanes, .play = vine_slash},
                   {.name = "thorn storm",
                    .power = {75, 150, 225},
                    .guard = Guard::off,
                    .flows = true,
                    .play = in_the_box<thorn_storm>}};
}
