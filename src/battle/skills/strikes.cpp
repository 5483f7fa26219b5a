#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Single strikes, and shields.

namespace {
// Each slash in a row is stronger than the last, up to a limit.
Script<> echo_slash(Ally& a) {
    int& echo = battle.fight.echo;
    echo = std::min(echo, 2 + a.level);
    BattleActor& me = a.actor();
    sound("snd_lasersword_1");
    me.pose("Zorar_EchoSlash_Blue", 0, me.rate);
    co_await reaches(me, 5);
    effect("spr_echo_slash_effect", a.target().x, a.target().y - 12, {.depth = a.target().depth - 666, .scale = 0.75});
    a.hit(a.power);
    co_await reaches(me, 8);
    me.frame = 8, me.rate = 0;
    co_await frames(60);
    ++echo;
}

Script<> raise_shields(Ally& a) {
    static constexpr Sprite poses[] = {"spr_zorar_item_shield", "spr_dereze_item_shield"},
                            glows[] = {"spr_zorar_shield2", "spr_dereze_shield2"};
    const Fighter& member = battle.party[a.who];
    BattleActor& me = a.actor();
    a.gain();
    battle.fight.of[a.who].bonus = 0;
    me.pose(poses[a.who], 0, me.rate);
    effect(glows[a.who], me.x - 16 * member.role().side, me.y - 24, {.depth = me.depth + 1, .alpha = 0.8});
    co_await reaches(me, 8);
    me.frame = 8, me.rate = 0;
    sound("snd_shield");
    Member& stats = member.stats();
    stats.shields = std::min(stats.shields + 1 + a.level, stats.shields_max);
    co_await frames(59);
}

// ---- three fists hang over the enemy until a switch is pulled

Script<> gravity_knuckle(Ally& a) {
    const Vec at{a.target().x, a.target().y};
    sound("snd_notice");
    const std::array<Handle, 3> fists{create("obj_knuckle", at.x - 24, at.y - 56, -999),
                                      create("obj_knuckle", at.x, at.y - 72, -999),
                                      create("obj_knuckle", at.x + 24, at.y - 56, -999)};
    for (const Handle fist : fists) fist->xscale = 0, fist->rate = 0;
    for (std::size_t i = 0; i < 3; ++i) {
        const Handle fist = fists[i];
        co_await at_once([fist] {
            if (fist->xscale == 1) return true;
            fist->xscale = step_to(fist->xscale, 1, 0.05);
            return !fist;
        });
        sound(i == 2 ? SoundName("snd_synth1") : SoundName("snd_notice"));
    }
    co_await ask(Switch{});
    sound("snd_drop");
    co_await until([&] {
        if (!fists[0] || fists[0]->y >= at.y) return true;
        for (const Handle fist : fists) fist->y += 4;
        return false;
    });
    for (const Handle fist : fists) destroy(fist);
    a.shake();
    burst("spr_triple_explosion", a.target());
    const bool critical = a.level == 1   ? rng.one_of({1, 0})
                          : a.level == 2 ? rng.one_of({1, 1, 1, 0, 0})
                                         : rng.one_of({1, 1, 1, 1, 1, 1, 1, 0, 0, 0});
    if (critical) {
        a.power = whole(a.power * 1.5);
        battle.turn.words.critical = true;
        sound("snd_emphasis_effect");
    }
    a.hit(a.power);
}

// ---- up on her jets, through the enemy, and down from above

struct KickImage : Instance {  // she kicks in front of everybody
    void step() override {
        const BattleActor& me = battle.party[her].body();
        depth = -7777;
        sprite = me.sprite, frame = me.frame, x = me.x, y = me.y;
        if (battle.state != State::act) destroy(*this);
    }
};

Script<> astro_kick(Ally& a) {
    BattleActor& me = a.actor();
    const Vec at{a.target().x, a.target().y};
    burst("explosion_radial2", me);
    sound("snd_activate_new");
    me.pose("spr_zorar_jet_1_right", 0, 1);
    co_await at_once([&] {
        me.x = glide(me.x, at.x - 128, 0.1), me.y = glide(me.y, at.y - 32, 0.1);
        return me.y < at.y - 31;
    });
    me.pose("spr_zorar_astro_kick");
    me.x = at.x - 128, me.y = at.y - 32;
    const Handle image = create("obj_zorar_astro_kick", me.x, me.y, -7777);
    burst("explosion_radial2", me);
    sound("snd_synth_laser_2");
    int trail = 0;
    co_await until([&] {
        if (++trail % 3 == 0) create("obj_particle_astro_kick", me.x, me.y, image->depth + 99);
        if (me.y >= at.y) return true;
        me.x += 4, me.y += 1;
        return false;
    });
    me.pose("spr_zorar_jet_1_right", 0, 0.25);
    a.shake();
    burst("explosion_15", a.target());
    Blow blow;
    a.show(blow, a.power);
    co_await at_once([&] {
        me.x += 4, me.y -= 1;
        return me.x >= at.x + 128;
    });
    const Vec floor{battle.party[her].tile->x, battle.party[her].tile->y};
    me.x = floor.x, me.y = floor.y - 196;
    co_await until([&] {
        if (me.y > floor.y) return true;
        me.y += 4;
        return false;
    });
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_stance", 0, 0.25);
    a.take(blow);
    battle.turn.flash = {};
}

// ---- a slider sweeps over seven numbers; the one under it multiplies the power

void deal(NumberSlider& slider) {
    if (slider.sweeps == 0) {
        for (const std::size_t i : {0, 1, 5, 6}) slider.values[i] = rng.one_of({1, 2});
        slider.values[2] = slider.values[4] = 1;
        slider.values[3] = 3;
    } else {
        for (int& value : slider.values) value = rng.one_of({1, 1, 1, 2, 2, 3});
    }
}
Script<> photon_cannon(Ally& a) {
    const int factor = co_await ask(NumberSlider(deal, -1));
    battle.turn.words.factor = factor;
    sound("snd_synth3");
    co_await shoot(a, factor == 3 ? Sprite("spr_charging_yellow") : Sprite("spr_charging"));
    a.hit(a.power * factor);
}

// ---- what has no play of its own yet

Script<> strike(Ally& a) {
    static constexpr Sprite blows[] = {"spr_zorar_gunsaber_slash_2", "spr_dereze_phase_punch"};
    BattleActor& me = a.actor();
    const Instance& target = a.target();
    me.xscale = 1;
    co_await until([&] { return (me.x = glide(me.x, target.x - 32, 0.25)) >= target.x - 33; });
    me.pose(blows[a.who], 0, 1);
    sound("snd_cut");
    co_await reaches(me, 4);
    a.shake();
    burst("explosion_15", target);
    a.hit(a.power);
    co_await reaches(me, info(blows[a.who]).frames - 1);
    me.rate = 0;
}

const Types types{row<KickImage>("obj_zorar_astro_kick")};
const Skills rows{
    {.who = her, .number = 1, .voice = 5, .play = echo_slash},
    {.who = her, .number = 2, .aim = Aim::none, .voice = 1, .play = raise_shields},
    {.who = him, .number = 2, .aim = Aim::none, .voice = 103, .play = raise_shields},
    {.who = her,
     .number = 3,
     .aim = Aim::staged,
     .stage = {.pose = "spr_zorar_shoot", .still = true},
     .voice = 4,
     .play = photon_cannon},
    {.who = her,
     .number = 11,
     .aim = Aim::staged,
     .stage = {"spr_zorar_arm_out"},
     .voice = 51,
     .play = gravity_knuckle},
    {.who = her, .number = 17, .aim = Aim::staged, .stage = {"spr_zorar_stance"}, .voice = 72, .play = astro_kick},
};
}
const Skill plain_strikes[] = {{.who = her, .aim = Aim::staged, .stage = {"spr_zorar_stance"}, .play = strike},
                               {.who = him, .aim = Aim::staged, .stage = {"spr_dereze_stance"}, .play = strike}};
