#include <algorithm>
#include <bit>

#include "battle/engine/enemy.h"
#include "battle/engine/form.h"
#include "core/flags.h"
#include "core/state.h"
#include "runtime/world.h"

// Subtracts the damage of the party's hits from the enemies' HP. Enemies have no defence: they lose what the damage
// panel shows. There are two exceptions: plot armour protects the enemy in the middle, and enemies with
// Ability::iron_will ignore weak hits of the heroine.

namespace {

Foe& foe_at(int slot) { return battle.foes[slot]; }
unsigned standing() {
    unsigned slots = 0;
    for (int slot = 0; slot < 3; ++slot) slots |= foe_at(slot).up() ? 1u << slot : 0;
    return slots;
}
bool armoured(const Ally& ally, int slot) {  // plot armour does not stop Dereze's phase form
    return battle.fight.plan.plot_armour && slot == 0 && !(ally.who == him && phase_form);
}
bool shrugs_off(const Ally& ally, int slot, double amount) {
    return ally.who == her && amount < 100 && ability_of(foe_at(slot).id) == Ability::iron_will;
}
double use_bonus(const Ally& ally) {
    double& bonus = battle.fight.of[ally.who].bonus;
    return ally.bonus == Bonus::never ? 0 : ally.bonus == Bonus::each_hit ? bonus : std::exchange(bonus, 0);
}
void splash(int but, double amount) {
    for (int slot = 0; slot < 3; ++slot)
        if (Foe& foe = foe_at(slot); slot != but && foe.up())
            foe.hp = std::max(0.0, foe.hp - whole(amount * battle.round.splash));
}
}

void note_hit(double amount) {
    if (amount >= 1000) flag(flags::great_hit) = 1;
}
int Ally::level_of(int which) const { return game.skill_level[who][which]; }
void Ally::gain() const {
    const auto drenched = std::ranges::count_if(battle.foes, [](const Foe& foe) { return foe.drenched > 0; });
    battle.party[who].charge(10 + 5 * static_cast<double>(drenched));
}
bool Ally::spared() const { return armoured(*this, slot); }

void Ally::show(Blow& blow, double much) {
    const bool held = armoured(*this, slot);
    blow.sum = held ? 0 : blow.sum + whole(much + use_bonus(*this));
    if (shrugs_off(*this, slot, blow.sum)) blow.sum = 0;
    blow.splash = bonus == Bonus::once ? blow.splash + much : blow.sum;
    show_total(blow.sum, 1u << slot, flashes);
}
void Ally::add(Blow& blow, double much) {
    show(blow, much);
    blow.splash = blow.sum;
}
void Ally::take(Blow& blow) {
    gain();
    if (who == her) tell_power(power, blow.sum);
    if (!armoured(*this, slot)) {
        note_hit(blow.sum);
        foe().hp -= blow.sum;
    }
    splash(slot, blow.splash);
    blow = {};
}
void Ally::hit(double much) {
    Blow blow;
    show(blow, much);
    take(blow);
}

void Ally::show_all(Blow& blow, double much) {
    const unsigned struck = standing();
    const bool held = armoured(*this, 0) && struck == 1;
    blow.sum = held ? 0 : blow.sum + whole(much + use_bonus(*this));
    blow.splash += much;
    // Only one enemy's Ability::iron_will is checked: that of the enemy in the middle, or of the one on the right if he
    // alone still stands.
    const int asked = struck == 0b100 ? 2 : 0;
    show_total(shrugs_off(*this, asked, blow.sum) ? 0 : blow.sum, struck, flashes);
}
void Ally::take_all(Blow& blow) {
    gain();
    note_hit(blow.sum + blow.splash * battle.round.splash);
    for (int slot_now = 0; slot_now < 3; ++slot_now) {
        Foe& one = foe_at(slot_now);
        if (!one.up() || armoured(*this, slot_now) || shrugs_off(*this, slot_now, blow.sum)) continue;
        one.hp = std::max(0.0, one.hp - whole(blow.splash * battle.round.splash) - blow.sum);
    }
    blow = {};
}
void Ally::show_shared(Blow& blow, double much) {
    const unsigned struck = standing();
    blow = {much + use_bonus(*this), much};
    show_total(armoured(*this, 0) && struck == 1 ? 0 : whole(blow.sum), struck);
}
void Ally::take_shared(Blow& blow) {
    const double more = blow.sum - blow.splash, share = blow.splash * battle.round.splash;
    gain();
    note_hit(blow.sum + share);
    const int count = std::max(1, std::popcount(standing()));
    for (int slot_now = 0; slot_now < 3; ++slot_now)
        if (Foe& one = foe_at(slot_now); one.up() && !armoured(*this, slot_now))
            one.hp = std::max(0.0, one.hp - whole(share) - whole(blow.splash / count + more));
    blow = {};
}
void Ally::share(double amount) const { splash(slot, amount); }
void Ally::fell() {
    show_total(spared() ? 0 : foe().hp, 1u << slot, false);
    gain();
    if (!spared()) foe().hp = 0;
}
void Ally::wound(double amount) {
    if (spared()) amount = 0;
    show_total(amount, 1u << slot);
    foe().hp -= amount;
}

static void put(const Fighter& member, Vec place) {
    BattleActor& body = member.body();
    member.bearing().way = Vec{body.x, body.y} - place;
    body.x = place.x;
    body.y = place.y;
}
void Ally::meet(double aside) const {
    put(battle.party[who], {foe().home.x - aside, foe().home.y + species(foe().id).size + 12});
}
void Ally::go_home() const { put(battle.party[who], actor().home); }
