#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "battle/engine/enemy.h"
#include "battle/engine/form.h"
#include "core/flags.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/world.h"

// What the scripts of enemies' attacks can do to the party: mark floor panels, throw things, and hit the party members.

int Attacker::panel() const {
    const BattleActor& body = target();
    for (int c = 0; c < 3; ++c)
        for (int r = 0; r < 3; ++r)
            if (same(body.x, column(c)) && same(body.y, lane(r))) return panel_at(c, r);
    return 0;
}
Enemy& Attacker::self() const {
    Enemy* it = foe().it.as<Enemy>();
    return it ? *it : nobody<Enemy>();
}
Handle Attacker::danger(Instance& body, Hazard rule) const {
    rule.it = body;
    battle.turn.hazards.push_back(rule);
    const bool throws_himself = rule.it == foe().it && rule.live.any();
    if (!throws_himself) battle.turn.held.push_back({body, rule.live});
    return body;
}
Handle Attacker::flyer(Kind kind, double x, double y, Hazard rule, double hspeed) const {
    Instance& it = *create(kind, x, y, self().depth - 100);
    it.hspeed = hspeed;
    return danger(it, rule);
}
void Attacker::warn(unsigned panels) const { battle.turn.danger = panels; }
void Attacker::cue(double above) const {
    create("obj_shield_prompt", target().x, target().y - above, target().depth - sign_over_him);
}
void Attacker::calm() const {
    for (const Hazard& one : battle.turn.hazards)
        if (one.it != foe().it) destroy(one.it);
    battle.turn.hazards.clear();
}
Met Attacker::met(Handle hazard) const {
    const auto& all = battle.turn.hazards;
    const auto at = std::ranges::find(all, hazard, &Hazard::it);
    return at == all.end() ? Met::nobody : at->met;
}
static void tell_first_strike() {
    if (std::exchange(battle.round.reflex_logged, true)) return;
    const std::pair<const char*, int> facts[] = {
        {"Reflex", battle.round.reflex},
        {"Hit2", battle.round.reflex},  // the attack has hit although the reflex card was played
        {"Miss", battle.round.missed},
        {"Hit Counter", battle.fight.hits_taken}};
    for (const auto& [name, value] : facts) {
        log_for_owner(name);
        log_for_owner(std::to_string(value));
    }
}
bool Attacker::strike(double damage, bool clash) const {
    return strike(Loss{.damage = damage < 0 ? power() : damage}, clash);
}
bool Attacker::strike(const Loss& loss, bool clash) const {
    if (battle.round.evades) {
        miss();
        power() = 0;
        return false;
    }
    constexpr int felt_for = 15;  // frames after a hit in which no other hit counts
    const bool felt = frames_run() - battle.turn.struck >= felt_for && hurt(victim(), loss);
    if (loss.counts) tell_first_strike();
    if (!felt) return false;
    battle.turn.struck = frames_run();
    const BattleActor& body = target();
    if (clash)
        create("clash_damage_a0", body.x, body.y, body.depth - blow_over_him);
    else
        effect("hits_2", body.x, body.y - 16,
               {.depth = body.depth - blow_over_him, .scale = victim().bearing().burst()});
    return true;
}
void Attacker::miss() const { battle.round.missed = true; }
void Attacker::block() const {
    shake();
    sound("snd_clink");
    effect("spr_shield_block", target().x + 20, target().y - 20, {.depth = target().depth - 2000});
    victim().charge(5);
    // The shield holds, but the blow is felt behind it.
    victim().bearing().effort.start(1, self().x < target().x ? -1 : 1);
}
void Attacker::new_wave() const {
    ++battle.turn.waves;
    battle.turn.struck = long_ago;
    battle.turn.blocked = false;
    if (victim().up()) release();
}
void Attacker::release() const {
    target().hurt = false;
    battle.turn.hurt_frames = 0;
    if (victim().up() && target().sprite != victim().role().guard) target().pose(victim().role().guard, 0, 0.25);
}

// Shows a hit (see Bearing): the party member is thrown back. If the enemy is so near that he may have struck with his
// own body, he is drawn standing still for a moment.
static void feel(Fighter& member, double damage) {
    const BattleActor& body = member.body();
    const Member& stats = member.stats();
    const double share = damage < stats.hp ? damage / stats.hp_max : 1;
    if (battle.enemy() < 0) return member.bearing().take(body, body, damage, share, Weapon::of_an_enemy);
    const Fighter& other = battle.party[member.who == her ? him : her];
    other.bearing().effort.start(share, -other.role().side);
    constexpr double within_reach = 64;
    Foe& foe = battle.foes[battle.enemy()];
    member.bearing().take(*foe.it, body, damage, share, Weapon::of_an_enemy);
    if (std::fabs(foe.it->x - body.x) >= within_reach) return;
    foe.bearing.give(*foe.it);
    foe.bearing.recoil = member.bearing().recoil;
    foe.bearing.weight = member.bearing().weight;
}
bool hurt(Fighter& member, Loss loss) {
    BattleActor& body = member.body();
    const Role& role = member.role();
    OfFight& of = battle.fight.of[member.who];
    if (!member.up() || body.hurt || battle.round.of[member.who].untouchable) return false;
    if (loss.shield && body.shielding != 0) return false;
    const bool transformed = member.who == him && phase_form;
    if (transformed && !stronger_form() && battle.enemy() >= 0) {
        constexpr double weak = 50;  // HP; hits of up to this damage do not hurt Dereze in his weaker phase form
        const double power = battle.round.foe[battle.enemy()].power;
        if (std::max(power, loss.damage) <= weak) return false;
    }
    if (flag(flags::barrier_worn) == 1 && of.barrier != Barrier::spent) {
        if (of.barrier == Barrier::ready) sound("snd_quenby_laser_gun");
        of.barrier = Barrier::holding;
        return false;
    }
    loss.damage = std::max(0.0, loss.damage);
    body.hurt = true;
    body.damage = loss.damage;
    feel(member, loss.damage);
    jolt(5);  // px by which the view shakes
    body.pose(role.hurt);
    const auto voices = std::ranges::find(role.hurt_voices, 0) - role.hurt_voices.begin();
    voice(role.hurt_voices[rng.whole(0, static_cast<int>(voices) - 1)]);
    sound("snd_darkshot", thud(member.bearing().weight));
    if (loss.meter && !transformed) member.charge(-5);
    if (loss.counts) ++battle.fight.hits_taken;
    member.stats().hp = std::max(0.0, member.stats().hp - loss.damage);
    if (member.stats().hp == 0) {
        body.pose(role.dying, 0, 0.125);
        body.xscale = -role.side;
        of.lock_on = 0;
    }
    return true;
}
