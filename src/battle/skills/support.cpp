#include "battle/skills/support.h"

#include <algorithm>

#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/hud/hud.h"
#include "battle/skills/table.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

// What each support skill does when the player picks its card.

namespace {
struct Pick {
    Who who;
    int level;  // 1 to 5
    Member& me = game.party[who];
    OfRound& round = battle.round.of[who];
    OfFight& fight = battle.fight.of[who];

    double by(const std::array<double, 5>& levels) const { return levels[std::clamp(level, 1, 5) - 1]; }
    void hp(double more) const { me.hp = std::clamp(me.hp + more, 0.0, me.hp_max); }
    void sp(double more) const { me.sp = std::clamp(me.sp + more, 0.0, me.sp_max); }
    void shields(int more) const { me.shields = std::clamp(me.shields + more, 0, me.shields_max); }
    void power(double factor) const { round.power = whole(round.power * factor); }
    // Arms a follow-up. If it was armed already, the next follow-up that uses strength() is twice as strong.
    void arm(int follow_up, int charges = 1) const {
        int& armed = fight.armed[follow_up];
        round.doubled |= armed > 0;
        armed = charges;
    }
    void arm_again(int follow_up, int charges = 1) const { fight.armed[follow_up] = charges; }
};
void boost(Fight::Boost& one, double amount, int most) { one = {amount, std::min(one.count + 1, most)}; }

int draw_wild_card(int level) {  // the number of a random prize, see prize_of(); 28: no prize
    switch (level) {
        case 1: return rng.one_of({1, 2, 3, 4, 5, 28});
        case 2: return rng.one_of({6, 7, 8, 9, 10, 28});
        case 3: return rng.one_of({11, 12, 13, 11, 12, 28});
        case 4: return rng.one_of({14, 15, 16, 14, 15, 28});
        default: return rng.one_of({17, 18, 19, 20, 21, 22, 28});
    }
}
bool one_in(std::initializer_list<int> draws) { return rng.one_of(draws) == 1; }
bool evades(int level) {
    switch (level) {
        case 1: return one_in({1, 0, 0, 0, 0, 0, 0, 0, 0, 0});
        case 2: return one_in({1, 0, 0, 0, 0});
        case 3: return one_in({1, 0, 0});
        case 4: return one_in({1, 1, 0, 0, 0});
        default: return one_in({1, 0});
    }
}
bool jackpot(int level) {
    switch (level) {
        case 1: return one_in({1, 0, 0, 0, 0});
        case 2: return one_in({1, 0, 0, 0});
        case 3: return one_in({1, 1, 1, 0, 0, 0, 0, 0, 0, 0});
        case 4: return one_in({1, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
        default: return one_in({1, 1, 0, 0, 0});
    }
}

using Effect = void (*)(const Pick&);
struct Deed {
    int card;
    Effect act;
};
constexpr Deed deeds[] = {
    {cards::healing, [](const Pick& p) { p.hp(10 * p.level); }},
    {cards::sp_refill, [](const Pick& p) { p.sp(10 * p.level); }},
    {cards::power_up, [](const Pick& p) { p.round.power += 5 * p.level; }},
    {cards::shield_up, [](const Pick& p) { p.shields(p.level); }},
    {cards::weaken,
     [](const Pick& p) {
         for (FoeOfRound& foe : battle.round.foe) foe.power -= 5 * p.level;
     }},
    {cards::shield_force,
     [](const Pick& p) {
         const int spent = std::min(p.level, p.me.shields);
         p.shields(-spent);
         p.round.power += 10 * spent;
     }},
    {cards::multiplier,
     [](const Pick& p) {
         p.power(p.by({1.5, 1.75, 2, 2.25, 2.5}));
     }},
    {cards::veltrix_force,
     [](const Pick& p) {
         if (p.who == her) p.arm(follow_ups::force_blast, p.level);
     }},
    {cards::saber_plus,
     [](const Pick& p) {
         if (p.who == her) p.arm(follow_ups::saber_plus);
     }},
    {cards::meter_charge, [](const Pick& p) { battle.party[p.who].charge(5 * p.level); }},
    {cards::reflex,
     [](const Pick& p) {
         battle.round.reflex = true;
         battle.round.evades = evades(p.level);
     }},
    {cards::byte_boost, [](const Pick& p) { boost(battle.fight.bytes, 50 * p.level, 4); }},
    {cards::astrotech_boost,
     [](const Pick& p) {
         boost(battle.fight.astrotech, p.by({1, 2, 4, 6, 10}), 3);
     }},
    {cards::experience_boost, [](const Pick& p) { boost(battle.fight.exp_boost, 2 * p.level, 3); }},
    {cards::sacrifice,
     [](const Pick& p) {
         const double cost = 15 + 10 * p.level, bonus = 25 + 25 * p.level;
         const bool second_card = battle.fight.menu.held >= 0;
         if (p.me.hp >= cost) {
             p.me.hp = std::max(1.0, p.me.hp - cost);
             p.fight.bonus = second_card ? 2 * bonus : bonus;
         }
         p.round.bonus = p.fight.bonus;  // also counts a bonus that is left from an earlier round
         log_for_owner(decimal(p.round.bonus));
     }},
    {cards::crossfire, [](const Pick& p) { battle.round.splash = 0.1 * p.level; }},
    {cards::buster_plus,
     [](const Pick& p) {
         if (p.who == her) p.arm(follow_ups::buster_plus, p.level);
     }},
    {cards::wild_card, [](const Pick& p) { p.round.wild_card = draw_wild_card(p.level); }},
    {cards::lock_on, [](const Pick& p) { battle.fight.menu.lock_rounds = p.level + 1; }},
    {cards::jackpot,
     [](const Pick& p) {
         const bool hit = jackpot(p.level);
         log_for_owner(decimal(hit));
         if (hit) p.power(4);
     }},
    {cards::viriv_burst, [](const Pick& p) { p.arm(follow_ups::viriv_burst); }},
    {cards::invisibility,
     [](const Pick& p) {
         p.round.untouchable = true;
         if (p.who == her || !phase_form) battle.party[p.who].body().alpha = 0.5;
     }},
    {cards::voltage_gate, [](const Pick& p) { p.arm_again(follow_ups::voltage_gate); }},
    {cards::sp_refund, [](const Pick& p) { p.sp(cost_of(p.who, p.fight.skill)); }},
    {cards::crimson_aura, [](const Pick&) { battle.fight.crimson += 3; }},
    {cards::vital_aura, [](const Pick&) { battle.fight.vital += 3; }},
    {cards::pyro_gate, [](const Pick& p) { p.arm_again(follow_ups::pyro_gate); }},
    {cards::reload, [](const Pick&) { battle.fight.menu.reload = true; }},
    {cards::dragons_call, [](const Pick& p) { p.arm(follow_ups::dragons_call); }},
    {cards::ancient_venom,
     [](const Pick& p) {
         const bool deadly = rng.whole(1, 20) == 1;
         p.arm_again(follow_ups::ancient_venom, deadly ? 2 : 1);
     }},
};

// ---- the wild card, which gives the party member a random prize before the chosen action

struct Prize {
    enum What { power, hp, sp, meter, shields, all, nothing } what;
    int size;  // the level of the wild card, 1 to 5, multiplies the prize; 0 for `nothing`
};
Prize prize_of(int outcome) {
    // draw_wild_card() numbers the prizes of all levels: 1 to 5 are those of level 1 in the order of Prize::What, 6 to
    // 10 those of level 2, and so on. `first`: the first number of each level, and the end of the last level.
    constexpr int first[] = {1, 6, 11, 14, 17, 23};
    for (int level = 5; level >= 1; --level)
        if (outcome >= first[level - 1] && outcome < first[level])
            return {static_cast<Prize::What>(outcome - first[level - 1]), level};
    return {Prize::nothing, 0};
}
// The wild card on the screen. It spins for 30 frames, then shows what the prize is.
struct WildCard : Instance {
    std::string words;
    int frames = 0;
    void step() override { ++frames; }
    void draw(Painter& paint) const override {
        constexpr int turning = 30, picture = cards::wild_card;
        const double width = frames < turning ? maths::cos(frames * 3 * pi / turning) : 1;
        const SpriteInfo& card = info(card_pictures(1));
        paint.sprite(card_pictures(support_level(picture)), picture, x - width * (card.width / 2.0 - card.x), y,
                     {.xscale = width});
        if (frames < turning) return;
        paint.text(words, x, y + card.height - card.y + 2, loud());
    }
};
const Types types{row<WildCard>("obj_wild_card"), row<WildCard>("obj_wild_card_dereze")};
}

Script<> open_wild_card(Ally& a, int outcome) {
    const Prize got = prize_of(outcome);
    const Pick member{a.who, got.size};
    const BattleActor& beside = battle.party[her].body();
    const Handle card = create(a.who == her ? Kind("obj_wild_card") : Kind("obj_wild_card_dereze"), beside.x + 66,
                               beside.y - 54, -99999);
    const auto is = [&](Prize::What one) { return got.what == one || got.what == Prize::all; };
    constexpr int names[] = {7730, 7726, 7728, 7745, 7732, 7765};  // numbers of texts, in the order of Prize::What
    card.as<WildCard>()->words = got.what == Prize::nothing ? "..." : text(names[got.what]);
    sound("snd_cut");
    co_await frames(30);
    if (is(Prize::power)) a.power += 15 * got.size;
    if (is(Prize::hp)) member.hp(20 * got.size);
    if (is(Prize::sp)) member.sp(15 * got.size);
    if (is(Prize::meter)) battle.party[a.who].charge(10 * got.size);
    if (is(Prize::shields)) member.shields(got.size);
    sound(got.what == Prize::nothing ? SoundName("snd_negative") : SoundName("snd_reward2"));
    co_await frames(60);
    destroy(card);
    co_await next;
}
void use_support(Who who, int card) {
    const auto* const deed = std::ranges::find(deeds, card, &Deed::card);
    if (deed != std::end(deeds)) deed->act({who, support_level(card)});
}
