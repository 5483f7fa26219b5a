#include "battle/attacks/clash.h"
#include "battle/attacks/turning.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"

namespace {
constexpr int dashing = 3, swinging = 4;  // values of Turn::pose

// The Murk Slayer and the party member dash at each other, and their blades lock.
Script<> murk_buster(Attacker& t) {
    Enemy& slayer = t.self();
    BattleActor& body = t.target();
    const bool hers = t.victim().who == her;
    const Sprite sword = hers ? Sprite("spr_zorar_sword") : Sprite("spr_dereze_antisaber");
    constexpr double way = 66;
    const double home = t.own_tile().x, member_home = t.tile().x;
    co_await frames(59);
    battle.turn.acting_pose = dashing;
    if (hers) body.pose(sword, 0, 0);  // Dereze already holds up his blade in his guard pose
    sound("snd_splash");
    const auto dust = [&](const Instance& one, double way) {
        effect("dust_effect2", one.x, one.y, {.depth = body.depth - blow_over_him, .alpha = 0.8})->xscale = way;
    };
    dust(slayer, 1);
    dust(body, -1);
    co_await until([&] {
        slayer.x = glide(slayer.x, home - way, 0.1);
        body.x = glide(body.x, member_home + way, 0.1);
        return slayer.x <= home - way + 1;
    });
    slayer.x = home - way;
    body.x = member_home + way;
    const bool won = co_await clash(t, {slayer.x - 12, slayer.y - 12}, t.by(std::array{0.05, 0.0465, 0.0425}));
    shake();
    if (won) {
        constexpr double blow = 45;
        battle.turn.acting_pose = 0;
        body.pose(sword, 0, 0.25);
        create("clash_damage_boss", slayer.x, slayer.y, slayer.depth - blow_over_him);
        strike_back(t.slot, blow);
        Ally{.who = t.victim().who}.gain();
    } else {
        battle.turn.acting_pose = swinging;
        t.strike(-1, true);
    }
    co_await until([&] {
        if (body.sprite == sword && body.frame >= 6) {
            body.frame = 6;
            body.rate = 0;
        }
        slayer.x = glide(slayer.x, home, 0.1);
        body.x = glide(body.x, member_home, 0.1);
        return slayer.x >= home - 1;
    });
    slayer.x = home;
    body.x = member_home;
    t.new_wave();
    co_await frames(59);
}

// Giant fists fall three times, each time on two of the three lanes. In the tiers EX and ZX they fall on all lanes the
// first and the third time.
Script<> phase_punch(Attacker& t) {
    constexpr int holds[] = {30, 19, 19};
    co_await windup(29);
    for (int wave = 0; wave < 3; ++wave) {
        const int spared = t.tier == tiers::base || wave == 1 ? rng.whole(0, 2) : -1;
        std::array<Handle, 3> fists;
        for (int r = 0; r < 3; ++r) {
            const Handle fist = create("obj_phase_punch_boss", t.target().x, t.lane(r), depths::over_fighters - r);
            fist->pose("spr_phase_punch_boss", 0, 0);
            fist->alpha = r == spared ? 0 : 1;
            fist->xscale = wave == 1 ? -0.75 : 0.75;
            fist->yscale = 0.75;
            fists[r] = t.danger(*fist, {.strikes = r == spared ? nowhere : row(r), .live = {12, 20}});
        }
        t.warn(spared < 0 ? everywhere : everywhere & ~row(spared));
        if (wave == 0) sound("snd_emphasis_effect");
        co_await frames(holds[wave]);
        for (const Handle fist : fists) fist->rate = t.by(std::array{1.0, 1.25, 1.5});
        t.warn(nowhere);
        sound("snd_quenby_wormhole_open");
        co_await reaches(fists[0], 31);
        t.calm();
        t.new_wave();
        t.release();  // also hides the damage shown over a fallen party member, which new_wave() does not do
        if (wave < 2) co_await next;
    }
}

// Fields of energy strike some panels of the grid, three times. Which panels: one of three patterns, chosen at random.
Script<> photon_field(Attacker& t) {
    static constexpr unsigned patterns[3][3] = {
        {panels_of({2, 3, 4, 6, 7, 8}), panels_of({1, 3, 5, 7, 9}), panels_of({2, 4, 6, 8})},
        {panels_of({2, 3, 7, 9}), panels_of({1, 2, 4, 8}), panels_of({3, 6, 7, 9})},
        {panels_of({1, 2, 3, 7, 8, 9}), panels_of({2, 3, 5, 8, 9}), panels_of({1, 4, 6, 7})}};
    co_await windup(59);
    const int pattern = rng.whole(0, 2), rhythm = t.by(std::array{65, 55, 45});
    log_for_owner(decimal(pattern + 1));
    Clock clock{1};
    for (int wave = 0; wave < 3; ++wave) {
        if (wave > 0) co_await windup(clock, wave * rhythm);
        sound("snd_photonfield");
        const unsigned panels = patterns[pattern][wave];
        for (int panel = 1; panel <= 9; ++panel) {
            if (!(panels & panel_bit(panel))) continue;
            const Vec at = t.middle_of(panel);
            Instance& field = *create("obj_photonfield", at.x, at.y, -at.y);
            t.danger(field, {.strikes = panel_bit(panel), .live = {10, 31}, .once = true});
        }
    }
    co_await clock.at(3 * rhythm + 16);
    co_await until([] { return !exists("obj_photonfield"); });
    t.new_wave();
}

void ki(Attacker& t, int, int side) { come(t, "obj_ki", {160, -16}, side, {t.by(std::array{4.0, 5.0, 6.0}), 0}); }
Script<> samurai_ki(Attacker& t) {
    battle.turn.shows_pose = true;  // shows the enemy in his acting pose, though he stays at his place
    co_await play_turning(t, ki);
    battle.turn.shows_pose = false;
}
const Types types{row<Marked<10, 2>>("obj_photonfield"), row<Instance>("obj_phase_punch_boss")};
const Attacks rows{
    {.name = "phase punch", .power = {40, 180, 230}, .field = Field::lanes, .rest = 0, .play = phase_punch},
    {.name = "photon field",
     .power = {45, 190, 240},
     .field = Field::grid,
     .guard = Guard::useless,
     .recovery = 45,
     .play = photon_field},
    {.name = "murk buster", .power = {75, 250, 350}, .guard = Guard::hidden, .play = murk_buster},
    {.name = "samurai ki",
     .power = {30, 160, 210},
     .guard = Guard::down,
     .staged = false,
     .acting_pose = 2,
     .play = samurai_ki}};
}
