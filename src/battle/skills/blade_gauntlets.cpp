#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// A flurry of blows. Each of three buttons that the player presses in time adds a quarter to the damage.
static Script<> blade_gauntlets(Ally& a) {
    BattleActor& me = a.actor();
    double factor = 1;
    for (int round = 0; round < 3; ++round) {
        if (round > 0) co_await frames(15);
        const bool in_time = co_await ask(QuickButton{});
        if (in_time) factor += 0.25;
    }
    voice("bva_bullet_punch");  // no recording says "Blade Gauntlets"
    const double beside = a.target().x - 48;
    co_await at_once([&] { return (me.x = glide(me.x, beside, 0.2)) >= beside - 1; });
    me.x = beside;
    me.y = a.target().y;
    me.visible = false;
    const Handle flurry = effect("spr_zorar_blade_gauntlets", me.x, me.y, {.depth = depths::under_effects});
    sound("snd_splash");
    co_await reaches(flurry, 4);
    sound("snd_synth_laser_2");
    co_await reaches(flurry, 7);
    shake();
    effect("explosion_15", a.target().x, a.target().y - 12);
    a.hit(a.power * factor);
    co_await reaches(flurry, 19);
    me.visible = true;
}
static const Skills rows{{.who = her,
                          .number = hers::blade_gauntlets,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_blade_gauntlets", .still = true},
                          .recovery = 30,
                          .play = blade_gauntlets}};
