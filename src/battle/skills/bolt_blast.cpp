#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/settings.h"
#include "runtime/random.h"

// Lightning strikes the enemy. Fast presses of A double the damage, and even faster ones can also stun the enemy.
static Script<> bolt_blast(Ally& a) {
    static constexpr Sprite panels[] = {"spr_bolt_ui", "spr_bolt_ui_es", "spr_bolt_ui_bp", "spr_bolt_ui"};
    BattleActor& me = a.actor();
    sound("snd_charging2");
    me.pose("spr_dereze_bb_charge", 0, 1);
    me.xscale = 1;
    const bool may_stun = rng.one_of({0, 1});
    const int fill = co_await ask(Mash(in_language(panels)));
    const bool stuns = may_stun && fill >= 0.75 * Mash::full, doubled = fill >= 0.4 * Mash::full;
    if (stuns) battle.round.foe[a.slot].stunned = battle.turn.words.stun = true;
    Clock clock;
    co_await clock.at(45);
    sound("snd_sparks");
    burst("spr_boltblast", me);
    co_await clock.at(60);
    shake();
    a.hit(a.power * (doubled ? 2 : 1));
    co_await clock.at(150);
    battle.turn.words.stun = false;
}
static const Skills rows{{.who = him,
                          .number = his::bolt_blast,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_murkslayer_left", .still = true},
                          .voice = "nva_boltblast",
                          .play = bolt_blast}};
