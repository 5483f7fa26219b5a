#include "battle/attacks/clash.h"
#include "battle/attacks/turning.h"
#include "runtime/world.h"

namespace {
constexpr int dashing = 3, swinging = 4;  // of his pictures

// Both dash at each other, and their blades lock.
Script<> murk_buster(Attacker& t) {
    Enemy& slayer = t.self();
    BattleActor& body = t.target();
    const Sprite sword = t.victim().who == her ? Sprite("spr_zorar_sword") : Sprite("spr_dereze_sword");
    constexpr double way = 66;
    const double home = t.own_tile().x, her_home = t.tile().x;
    co_await frames(59);
    battle.turn.pose = dashing;
    body.pose(sword, 0, 0);
    sound("snd_splash");
    for (const Instance* one : {static_cast<const Instance*>(&slayer), static_cast<const Instance*>(&body)})
        effect("dust_effect2", one->x, one->y, {.depth = body.depth - 999, .alpha = 0.8})->xscale = one == &body ? -1 : 1;
    co_await until([&] {
        slayer.x = glide(slayer.x, home - way, 0.1), body.x = glide(body.x, her_home + way, 0.1);
        return slayer.x <= home - way + 1;
    });
    slayer.x = home - way, body.x = her_home + way;
    const int result = co_await clash(t, {slayer.x - 12, slayer.y - 12}, t.by(std::array{0.05, 0.0465, 0.0425}));
    create("obj_battle_screenshake", slayer.x, slayer.y, 9999);
    if (result == 2) {  // she strikes back, and spares him
        constexpr double blow = 45;
        battle.turn.pose = 0;
        body.pose(sword, 0, 0.25);
        create("clash_damage_boss", slayer.x, slayer.y, slayer.depth - 999);
        sound("snd_darkshot");
        show_total(blow, 1u << t.slot);
        t.foe().hp = std::max(1.0, t.foe().hp - blow);
        Ally{.who = t.victim().who}.gain();
    } else {
        battle.turn.pose = swinging;
        t.strike(-1, true);
    }
    co_await until([&] {
        if (body.sprite == sword && body.frame >= 6) body.frame = 6, body.rate = 0;
        slayer.x = glide(slayer.x, home, 0.1), body.x = glide(body.x, her_home, 0.1);
        return slayer.x >= home - 1;
    });
    slayer.x = home, body.x = her_home;
    t.release();
    if (t.victim().up()) body.pose(t.victim().role().guard, 0, 0.25);
    co_await frames(59);
}

void ki(Attacker& t, int, int side) { come(t, "obj_ki", {160, -16}, side, {t.by(std::array{4.0, 5.0, 6.0}), 0}); }
Script<> samurai_ki(Attacker& t) {
    battle.turn.swings = true;  // he holds his stance where he is
    co_await play_turning(t, ki);
    battle.turn.swings = false;
}
const Attacks rows{
    {.name = "murk buster", .power = {75, 250, 350}, .guard = Guard::hidden, .play = murk_buster},
    {.name = "samurai ki", .power = {30, 160, 210}, .guard = Guard::down, .staged = false, .pose = 2, .play = samurai_ki}};
}
