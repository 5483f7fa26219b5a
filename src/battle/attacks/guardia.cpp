#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> appears = "spr_guardia_sword_spawn", throws = "spr_guardia_attack",
                        cuts = "spr_guardia_attack_2", leaves = "spr_guardia_sword_despawn",
                        stands = "spr_guardia_side_idle",
                        blades{"spr_relic_swing_yellow_guardia", "spr_relic_swing_green_guardia",
                               "spr_relic_swing_red_guardia"};

// Guardia throws a blade of light, which flies horizontally at the party member.
Script<> throw_blade(Attacker& t, Handle figure) {
    sound("snd_notice");
    figure->pose(t.by(throws), 0, 1);
    co_await reaches(figure, 7);
    shake();
    sound("snd_cut");
    const Handle blade =
        t.flyer("obj_guardia_relic_sword", figure->x - 80, figure->y - 21,
                {.touch = true, .pays = Hazard::each_hazard, .clash = true}, -t.by(std::array{4, 5, 6}));
    blade->pose(t.by(blades), 0, 1);
    co_await played(figure);
    figure->pose(t.by(stands), 0, 1);
    co_await until(blade, [](Instance& it) { return it.x + info(it.sprite).width < view.x; });
    destroy(blade);
}
// Guardia dashes up to the party member and strikes with the sword. Only a shield helps.
Script<> dash_and_cut(Attacker& t, Handle figure) {
    sound("snd_heavy_splash");
    figure->pose(t.by(cuts), 0, 1);
    t.danger(*figure, {.live = between(3.999, 6)});
    bool heard = false;
    double picture = 0;
    co_await until(figure, [&](Instance& he) {
        he.x = glide(he.x, t.tile().x + 64, 0.2);
        if (he.frame >= 4 && !heard) {
            sound("snd_synth_laser_2");
            heard = true;
        }
        return he.frame < std::exchange(picture, he.frame);
    });
    battle.turn.hazards.clear();
    figure->pose(t.by(leaves), 0, 1);
    picture = 0;
    co_await until(figure, [&](Instance& he) {
        he.x = glide(he.x, t.own_tile().x, 0.2);
        return he.frame < std::exchange(picture, he.frame);
    });
}
Script<> relic_sword(Attacker& t) {
    const bool dashes = rng.one_of({0, 1}) == 1;
    sound("snd_alt_appear");
    const Hidden away(t.self());
    const Handle figure =
        create("obj_guardia_relic_sword_attack", t.self().x, t.self().y, t.self().depth - far_over_him);
    figure->pose(t.by(appears), 0, 1);
    co_await played(figure);
    if (dashes)
        co_await dash_and_cut(t, figure);
    else
        co_await throw_blade(t, figure);
    t.new_wave();
    destroy(figure);
    t.self().visible = true;
    co_await frames(45);
}

// A rift opens over two of the grid's three columns, after the panels there have blinked.
Script<> cosmic_rift(Attacker& t) {
    static constexpr Tiers<Sprite> looks = "spr_cosmic_rift_attack";
    const int first = rng.one_of({0, 0, 0, 1});
    const unsigned panels = column(first) | column(first + 1);
    t.self().pose(t.by(stands));
    Clock clock;
    co_await windup(clock, 10);
    for (int panel = 1; panel <= 9; ++panel)
        if (panels & panel_bit(panel))
            sign(t,
                 effect("spr_1_panel_blink", t.column(column_of(panel)), t.lane(row_of(panel)),
                        {.depth = t.target().depth + 30}),
                 panel_bit(panel));
    co_await clock.at(60);
    Instance& rift = *create("obj_guardia_cosmic_rift", t.column(first) + 22, t.tile().y, t.target().depth + 29);
    rift.sprite = t.by(looks);
    sound("snd_comet");
    t.danger(rift,
             {.strikes = panels, .live = between(2, 21), .pays = Hazard::each_hazard, .clash = true, .once = true});
    co_await gone(rift);
    t.new_wave();
    co_await frames(30);
}

// Pebbles fly through the dodge box to the left, in different directions. Every fourth one flies fast and horizontally.
Script<> telekinesis(Attacker& t) {
    constexpr double edge = DodgeBox::half + 24;
    co_await windup(20);
    for (int i = 1; i <= t.by(std::array{24, 30, 36}); ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        if (i % 4 == 0) {
            dodge_box->shoot("obj_bullet_guardia_2", {edge, height}, {-t.by(std::array{3.0, 3.5, 4.0}), 0});
        } else {
            const Vec way = fan(t.by(std::array{1.2, 1.4, 1.6}));
            dodge_box->shoot("obj_bullet_guardia", {edge, height}, way);
        }
        co_await frames(t.by(std::array{14, 12, 10}));
    }
    co_await frames(60);
}
const Types types{row<Once>("obj_guardia_cosmic_rift"), row<Bullet>("obj_bullet_guardia"),
                  row<Bullet>("obj_bullet_guardia_2")};
const Attacks rows{
    {.name = "telekinesis",
     .power = {40, 100, 160},
     .guard = Guard::off,
     .flows = true,
     .side = stands,
     .play = in_the_box<telekinesis>},
    {.name = "relic sword", .power = {100, 150, 200}, .from_there = true, .side = stands, .play = relic_sword},
    {.name = "cosmic rift", .power = {90, 140, 280}, .field = Field::grid, .recovery = 45, .play = cosmic_rift}};
}
