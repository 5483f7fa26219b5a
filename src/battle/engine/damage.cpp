#include <algorithm>

#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "runtime/world.h"

// What the party's hits take from the enemies.

static double whole(double value) { return std::floor(value + 0.5); }

double power_of(Who who, int number) {
    const Skill& row = skill(who, number);
    const int level = number >= 0 && number < 20 ? game.skill_level[who][static_cast<std::size_t>(number)] : 0;
    if (level < 1) return 0;
    return row.power[static_cast<std::size_t>(std::min(level, 4) - 1)] + (row.more ? row.more() : 0);
}
int cost_of(Who who, int number) {
    constexpr int discount = 258, sweets[] = {400, 420};  // one flag a skill: how many it was given
    return skill(who, number).sp - 5 * static_cast<int>(flag(discount) + flag(sweets[who] + number));
}

void show_total(double amount, unsigned slots) {
    battle.fight.total = {amount, 0};
    if (slots) battle.turn.flash.slots = slots;
    if (slots && battle.turn.flash.frames == 0) battle.turn.flash.frames = 1;
}
void total_frame() {
    if (battle.fight.total.shown()) ++battle.fight.total.frames;
}
void flash_frame() {  // three times red and white, 6 frames each
    Flash& flash = battle.turn.flash;
    const bool red = flash.frames > 0 && (flash.frames - 1) / 6 % 2 == 0 && flash.frames <= 36;
    for (std::size_t i = 0; i < 3; ++i)
        if (Instance* it = battle.foes[i].it.get()) it->tint = red && (flash.slots >> i & 1) ? 0x0000ff : 0xffffff;
    if (flash.frames > 0 && ++flash.frames > 37) flash = {};
}

namespace {
constexpr int great_hit = 472;

bool armoured(const Ally& ally, int slot) {  // plot armour: his phase form breaks through
    return battle.fight.plan.plot_armour && slot == 0 && !(ally.who == him && phase_form);
}
bool shrugs_off(const Ally& ally, int slot, double amount) {
    const int id = battle.foes[static_cast<std::size_t>(slot)].id;
    return ally.who == her && game.story >= 144 && (id == 77 || id == 78) && amount < 100;
}
void gain(const Ally& ally) {
    double much = 10;
    for (const Foe& foe : battle.foes)
        if (foe.drenched > 0) much += 5;
    battle.party[ally.who].charge(much);
}
void note(double amount) {
    if (amount >= 1000) flag(great_hit) = 1;
}
void splash(int but, double amount) {
    for (int slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[static_cast<std::size_t>(slot)];
        if (slot != but && foe.up()) foe.hp = std::max(0.0, foe.hp - whole(amount * battle.round.splash));
    }
}
double use_bonus(const Ally& ally) {
    double& bonus = battle.fight.of[ally.who].bonus;
    return ally.keeps_bonus ? bonus : std::exchange(bonus, 0);
}
}

void Ally::hit(double much) {
    sound("snd_darkshot");
    const bool held = armoured(*this, slot);
    const double all = held ? 0 : much + use_bonus(*this), amount = whole(all);
    const bool nothing = shrugs_off(*this, slot, amount);
    show_total(nothing ? 0 : amount, 1u << slot);
    gain(*this);
    note(all);
    if (!nothing) foe().hp -= amount;
    splash(slot, much);
}
void Ally::add(Blow& blow, double much) {
    sound("snd_darkshot");
    blow.sum = armoured(*this, slot) ? 0 : blow.sum + whole(much + use_bonus(*this));
    if (shrugs_off(*this, slot, blow.sum)) blow.sum = 0;
    show_total(blow.sum, 1u << slot);
}
void Ally::take(Blow& blow) {
    gain(*this);
    note(blow.sum);
    if (!armoured(*this, slot)) foe().hp -= whole(blow.sum);
    splash(slot, blow.sum);
    blow = {};
}
void Ally::hit_all(double much) {
    sound("snd_darkshot");
    unsigned struck = 0;
    for (int i = 0; i < 3; ++i)
        if (battle.foes[static_cast<std::size_t>(i)].up() && !armoured(*this, i) &&
            !shrugs_off(*this, i, much + battle.fight.of[who].bonus))
            struck |= 1u << i;
    const double amount = struck ? whole(much + use_bonus(*this)) : 0;
    show_total(amount, struck);
    gain(*this);
    note(amount + much * battle.round.splash);
    for (std::size_t i = 0; i < 3; ++i)
        if (struck >> i & 1)
            battle.foes[i].hp = std::max(0.0, battle.foes[i].hp - whole(much * battle.round.splash) - amount);
}
void Ally::shake() const { create("obj_battle_screenshake", actor().x, actor().y, 9999); }
void Ally::meet(double aside) const {
    actor().x = foe().home.x - aside;
    actor().y = foe().home.y + species(foe().id).size + 12;
}
