#include "battle/use_item.h"

#include <algorithm>

#include "battle/engine/ally.h"
#include "battle/engine/levels.h"
#include "battle/skills/table.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/state.h"
#include "runtime/random.h"

// What each item does, and the hint that is shown when an item cannot be used.
namespace {
using Answer = Hint::Page;  // the hint that tells why the item cannot be used; `done`: it was used
using enum Hint::Page;
constexpr Answer done = none;

struct Effect;
struct Use {
    const Effect& row;
    Who who;
    Member& one() const { return game.party[who]; }
    bool down() const { return one().hp <= 0; }
};
using Deed = Answer (*)(const Use&);
enum Where : unsigned { nowhere = 0, fighting = 1, roaming = 2, anywhere = 3 };
struct Effect {
    double hp = 0, sp = 0;                          // the HP (as a share of all, 0 to 1) and the SP that it restores
    Deed in_battle = nullptr, elsewhere = nullptr;  // what the item does in or outside a battle; nullptr: nothing
    // Where the player must choose who gets the item: in battle (fighting), outside (roaming), or in both (anywhere).
    Where for_one = nowhere;
};
struct ItemUse {
    int item;
    Effect effect;
};

void feed(Member& one, double hp, double sp) {
    one.hp = std::min(one.hp + hp, one.hp_max);
    one.sp = std::clamp(one.sp + sp, 0.0, one.sp_max);
}
Answer energ(const Use& use) {
    Member& one = use.one();
    if (use.down()) return wrong_one;
    if (one.hp >= one.hp_max && one.sp >= one.sp_max) return hp_and_sp_are_full;
    feed(one, whole(one.hp_max * use.row.hp), use.row.sp);
    sound("snd_heal");
    return done;
}
Answer level_up(const Use& use) {
    Member& one = use.one();
    ++one.level;
    one.exp = 0;
    fit_exp_to_levels();
    one.hp_max += 10;
    one.hp += 10;
    sound("snd_quenby_level_up");
    return done;
}
Answer fill_meter(Who who) {
    if (!battle.party[who].up()) return wrong_one;
    battle.party[who].charge(10);
    sound("snd_reward");
    return done;
}
Answer cheaper_skill(const Use& use) {
    const int skill = battle.fight.of[use.who].skill;
    if (cost_of(use.who, skill) <= 10) return cheap_enough;
    ++gumdrops_of(use.who, skill);
    sound_afresh("snd_power_up_1");
    return done;
}
Answer stronger_skill(const Use& use) {
    int& level = game.skill_level[use.who][battle.fight.of[use.who].skill];
    if (level >= (flag(flags::fourth_level) == 1 ? 4 : 3)) return skill_at_top;
    ++level;
    sound_afresh("snd_power_up_1");
    return done;
}
Answer cheesecake(const Use& use) {
    Member& one = use.one();
    if (use.down()) return wrong_one;
    if (one.hp >= one.hp_max && one.sp >= one.sp_max) return hp_and_sp_are_full;
    battle.party[her].charge(rng.one_of({10, 10, 15, 15, 20, 20, 50, 100}));
    sound("snd_heal");
    const int hp = 5 * rng.whole(5, 20), sp = rng.one_of({20, 25, 30, 35, 40, 45, 50, 100});
    feed(one, hp, sp);
    return done;
}
Answer revive(const Use& use) {
    if (!game.dereze_here || !use.down()) return wrong_one;
    const Fighter& who = battle.party[use.who];
    const Vec aside = who.bearing().aside();  // below the page with the items
    effect("revive", who.body().x + aside.x, who.body().y + aside.y, {.depth = who.body().depth - 1});
    who.stand();
    use.one().hp = whole(use.one().hp_max * use.row.hp);
    if (use.who == her) battle.round.of[her].revived = true;
    sound("snd_heal");
    return done;
}
Answer revive_with_auras(const Use& use) {
    const Answer answer = revive(use);
    if (answer == done) {
        battle.fight.vital += 3;
        battle.fight.crimson += 3;
    }
    return answer;
}
Answer elixir(const Use& use) {
    if (std::ranges::all_of(game.party, [](const Member& one) { return one.sp >= one.sp_max; })) return sp_is_full;
    for (Member& one : game.party)
        if (one.hp > 0) feed(one, 0, use.row.sp);
    return done;
}
Answer shields(const Use& use) {
    Member& one = use.one();
    if (use.down()) return wrong_one;
    if (one.shields >= one.shields_max) return shields_are_full;
    one.shields = std::min(one.shields + 2, one.shields_max);
    sound("snd_heal");
    return done;
}
Answer more_hp(const Use& use) {
    use.one().hp_max += 20;
    use.one().hp += 20;
    sound_afresh("snd_power_up_1");
    return done;
}
Answer more_shields(const Use& use) {
    ++use.one().shield_boosters;
    game.give_shields(use.who);
    sound_afresh("snd_power_up_1");
    return done;
}
Answer arm(int follow_up) {
    const Who who = !game.dereze_here || battle.party[her].up() ? her : him;
    battle.fight.of[who].armed[follow_up] = 1;
    sound("snd_reward");
    return done;
}
Answer both_meters(const Use&) {
    for (const Who who : {him, her})
        if (battle.party[who].here()) battle.party[who].charge(50);
    sound("snd_reward");
    sound("snd_reward");
    return done;
}

// clang-format off
constexpr ItemUse rows[] = {
    {items::energ,          {.hp = 0.2, .sp = 20, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::super_energ,    {.hp = 0.4, .sp = 40, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::hyper_energ,    {.hp = 0.6, .sp = 60, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::master_energ,   {.hp = 0.8, .sp = 80, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::legend_energ,   {.hp = 1, .sp = 100, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::soul_saver,     {.elsewhere = level_up, .for_one = anywhere}},
    {items::battle_mint,    {.in_battle = [](const Use&) { return fill_meter(her); }, .for_one = anywhere}},
    {items::sour_candy,     {.in_battle = [](const Use&) { return fill_meter(him); }, .for_one = anywhere}},
    {items::gumdrop,        {.elsewhere = cheaper_skill}},
    {items::cheesecake_bar, {.in_battle = cheesecake, .for_one = anywhere}},
    {items::revival_fluid,  {.hp = 0.2, .in_battle = revive, .for_one = anywhere}},
    {items::elixir,         {.sp = 35, .in_battle = elixir}},
    {items::holo_fluid,     {.in_battle = shields, .elsewhere = [](const Use&) { return shields_are_full; },
                             .for_one = fighting}},
    {items::skill_booster,  {.elsewhere = stronger_skill}},
    {items::hp_booster,     {.elsewhere = more_hp, .for_one = roaming}},
    {items::shield_booster, {.elsewhere = more_shields, .for_one = roaming}},
    {items::ez_stun,        {.in_battle = [](const Use&) { return arm(follow_ups::voltage_gate); }}},
    {items::ez_burn,        {.in_battle = [](const Use&) { return arm(follow_ups::pyro_gate); }}},
    {items::ez_meter,       {.in_battle = both_meters}},
    {items::panacea,        {.hp = 1, .sp = 100, .in_battle = energ, .elsewhere = energ, .for_one = anywhere}},
    {items::super_elixir,   {.sp = 70, .in_battle = elixir}},
    {items::second_wind,    {.hp = 1, .in_battle = revive_with_auras, .for_one = fighting}},
};
// clang-format on
static_assert(all_differ(rows, &ItemUse::item));

// ---- equipment: an item that is put on sets its flag to 1; the code for its effect reads that flag

struct Equipment {
    int item, worn;  // worn: number of the flag that is 1 while the item is on
};
constexpr int spirit_worn = 260, life_worn = 261;
constexpr Equipment equipment[] = {{items::barrier_ring, flags::barrier_worn},
                                   {items::thrift_ring, flags::thrift_worn},
                                   {items::tactics_ring, flags::tactics_worn},
                                   {items::spirit_ring, spirit_worn},
                                   {items::life_ring, life_worn},
                                   {items::thorn_ring, flags::thorn_worn},
                                   {items::spark_ring, flags::spark_worn},
                                   {items::freedom_ring, flags::freedom_worn},
                                   {items::combo_ring, flags::combo_worn},
                                   {items::crimson_ring, flags::crimson_worn}};
static_assert(all_differ(equipment, &Equipment::item, &Equipment::worn));
const Equipment* equipment_of(int cell) {
    const auto* const at = std::ranges::find(equipment, cell, &Equipment::item);
    return at == std::end(equipment) ? nullptr : at;
}

void put_on_or_off(int cell) {
    double& on = flag(equipment_of(cell)->worn);
    on = on == 0;
    const double spirit = on == 1 ? 100 : -100, life = on == 1 ? 200 : -200;
    for (Member& one : game.party) {
        // These lower limits only matter if a damaged save file has loaded too low values.
        const double least_hp = Member{}.hp_max + 10 * (one.level - 1), least_sp = Member{}.sp_max;
        if (cell == items::spirit_ring) one.sp = one.sp_max = std::max(least_sp, one.sp_max + spirit);
        if (cell == items::life_ring) one.hp = std::min(one.hp, one.hp_max = std::max(least_hp, one.hp_max + life));
    }
    sound(on == 1 ? SoundName("snd_power_up_1") : SoundName("snd_cursor_2"));
}
const Effect* effect_of(int cell) {
    const auto* const at = std::ranges::find(rows, cell, &ItemUse::item);
    return at == std::end(rows) ? nullptr : &at->effect;
}
}

bool is_worn(int cell) {
    const Equipment* it = equipment_of(cell);
    return it && flag(it->worn) != 0;
}
bool for_one_member(int cell, bool fights) {
    const Effect* effect = effect_of(cell);
    return effect && (effect->for_one & (fights ? fighting : roaming));
}

bool use_item(int cell, Who who) {
    const bool fights = game.mode == Mode::battle;
    if (!fights && equipment_of(cell)) {
        put_on_or_off(cell);
        return true;
    }
    const Effect* effect = effect_of(cell);
    const Deed deed = !effect ? nullptr : fights ? effect->in_battle : effect->elsewhere;
    const Answer answer = deed ? deed({*effect, who}) : not_now;
    if (answer != done) {
        hint.show(answer);
        return false;
    }
    --stock(cell);
    return true;
}
