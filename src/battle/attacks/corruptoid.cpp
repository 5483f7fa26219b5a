#include "battle/attacks/common.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> falling = "spr_sentry_slash_top", straight = "spr_sentry_slash_mid",
                        rising = "spr_sentry_slash_bottom";

constexpr int strikes = 4;
struct Slash : Marked<strikes> {
    void step() override {
        Marked::step();
        if (passed(strikes)) sound("snd_cut");
    }
    void draw(Painter& paint) const override {  // until it strikes, the slash is only a mark on the panels
        frame < strikes ? on_the_grid(paint, *this) : paint.instance(*this);
    }
};
// Creates a slash over three panels. `number` 1 to 3: diagonally down, 4 to 6: along a row, 7 to 9: diagonally up. The
// part of a slash that lies outside the grid hurts nobody.
void slash(Attacker& t, int number) {
    const int place = (number - 1) % 3, group = (number - 1) / 3;
    const int c = group == 1 ? 1 : place, r = group == 1 ? place : 1, slope = group == 0 ? 1 : group == 2 ? -1 : 0;
    unsigned panels = nowhere;
    for (int i = -1; i <= 1; ++i)
        if (c + i >= 0 && c + i < 3) panels |= column(c + i) & row(r + slope * i);
    const double left = group == 1 ? 0 : column_width;  // px from the middle panel to the left end of the sprite
    Slash& it = create_as<Slash>("obj_sentry_slash", t.column(c) - left, t.lane(r), -t.lane(r));
    it.sprite = t.by(group == 0 ? falling : group == 1 ? straight : rising);
    it.time = t.by(std::array{38, 32, 26});
    t.danger(it, {.strikes = panels, .live = {4, 6}, .guard_first = true});
}
Script<> sentry_slash(Attacker& t) {
    constexpr int quiet = 45;
    constexpr int first[] = {1, 4, 7, 1, 7, 4, 1}, last[] = {3, 6, 9, 6, 9, 6, 3};
    static constexpr Tiers<Sprite> sideways{"spr_corruptoid_side_idle", "spr_corruptoid_ex_side_idle",
                                            "spr_corruptoid_zx_side_idle"};
    const int rhythm = t.by(std::array{50, 40, 30}), cuts = rng.whole(4, 7);
    t.self().pose(t.by(sideways));
    Clock clock;
    for (int i = 0; i < cuts; ++i) {
        co_await windup(clock, (i + 1) * rhythm);
        slash(t, rng.whole(first[i], last[i]));
        if (i % 3 == 2) plant(t, rng.whole(1, 9));
    }
    co_await clock.at((cuts + 1) * rhythm);
    t.new_wave();
    co_await until([frames = 0]() mutable {
        return !exists("obj_sentry_slash") && !exists("obj_tile_hazard_1") && ++frames >= quiet;
    });
    battle.turn.guard = Guard::off;
}
const Types types{row<Slash>("obj_sentry_slash")};
const Attacks rows{
    {.name = "sentry slash", .power = {175, 225, 275}, .field = Field::grid, .recovery = 15, .play = sentry_slash}};
}
