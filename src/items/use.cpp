#include <algorithm>

#include "battle/engine/ally.h"
#include "battle/engine/levels.h"
#include "battle/engine/parts.h"
#include "battle/skills/table.h"
#include "core/hints.h"
#include "items/items.h"
#include "runtime/random.h"

// What each item does, and why it may be refused.
namespace {
using Answer = Hint::Page;  // why it is refused
using enum Hint::Page;
constexpr Answer done = none;

struct Row;
struct Use {
    const Row& row;
    Who who;
    Member& one() const { return game.party[who]; }
    bool down() const { return one().hp <= 0; }
};
using Deed = Answer (*)(const Use&);
struct Row {
    double hp = 0, sp = 0;                                    // a share of the maximum; points
    Deed in_battle = nullptr, elsewhere = nullptr;            // none: not usable there
    bool chosen_in_battle = false, chosen_elsewhere = false;  // for one member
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
    const int skill = battle.fight.of[use.who].skill, sweets = use.who == her ? 400 : 420;
    if (cost_of(use.who, skill) <= 10) return cheap_enough;
    ++flag(sweets + skill);
    sound("snd_power_up_1");
    return done;
}
Answer stronger_skill(const Use& use) {
    int& level = game.skill_level[use.who][battle.fight.of[use.who].skill];
    if (level >= (flag(flags::fourth_level) == 1 ? 4 : 3)) return skill_at_top;
    ++level;
    sound("snd_power_up_1");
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
    effect("revive", who.body().x, who.body().y, {.depth = who.body().depth - 1});
    who.stand();
    use.one().hp = whole(use.one().hp_max * use.row.hp);
    if (use.who == her) battle.round.of[her].revived = true;
    sound("snd_heal");
    return done;
}
Answer revive_with_auras(const Use& use) {
    const Answer answer = revive(use);
    if (answer == done) battle.fight.vital += 3, battle.fight.crimson += 3;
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
    sound("snd_power_up_1");
    return done;
}
Answer more_shields(const Use& use) {
    ++use.one().shield_boosters;
    game.give_shields(use.who);
    sound("snd_power_up_1");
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

constexpr bool yes = true, no = false;
constexpr Row rows[] = {
    {0.2, 20, energ, energ, yes, yes},
    {0.4, 40, energ, energ, yes, yes},
    {0.6, 60, energ, energ, yes, yes},
    {0.8, 80, energ, energ, yes, yes},
    {1, 100, energ, energ, yes, yes},
    {0, 0, nullptr, level_up, yes, yes},
    {0, 0, [](const Use&) { return fill_meter(her); }, nullptr, yes, yes},
    {0, 0, [](const Use&) { return fill_meter(him); }, nullptr, yes, yes},
    {0, 0, nullptr, cheaper_skill},
    {0, 0, cheesecake, nullptr, yes, yes},
    {0.2, 0, revive, nullptr, yes, yes},
    {0, 35, elixir},
    {0, 0, shields, [](const Use&) { return shields_are_full; }, yes, no},
    {0, 0, nullptr, stronger_skill},
    {0, 0, nullptr, more_hp, no, yes},
    {0, 0, nullptr, more_shields, no, yes},
    {0, 0, [](const Use&) { return arm(6); }},
    {0, 0, [](const Use&) { return arm(7); }},
    {0, 0, both_meters},
    {1, 100, energ, energ, yes, yes},
    {0, 70, elixir},
    {1, 0, revive_with_auras, nullptr, yes, no},
};

// ---- equipment is put on and off, and works through its flag

constexpr int worn[] = {flags::barrier_worn, flags::thrift_worn, flags::tactics_worn, flags::spirit_worn,
                        flags::life_worn,    flags::thorn_worn,  flags::spark_worn,   flags::freedom_worn,
                        flags::combo_worn,   flags::crimson_worn};

void put_on_or_off(int cell) {
    double& on = flag(worn[cell - first_equipment]);
    on = on == 0;
    const int way = on == 1 ? 1 : -1;
    for (Member& one : game.party) {
        if (cell == items::spirit_ring) one.sp = one.sp_max += 100 * way;
        if (cell == items::life_ring) one.hp = std::min(one.hp, one.hp_max += 200 * way);
    }
    sound(on == 1 ? SoundName("snd_power_up_1") : SoundName("snd_cursor_2"));
}
const Row* row_of(int cell) { return cell >= 0 && cell < static_cast<int>(std::size(rows)) ? &rows[cell] : nullptr; }
}

bool is_worn(int cell) {
    return cell >= first_equipment && cell < item_cells && flag(worn[cell - first_equipment]) != 0;
}
bool for_one_member(int cell, bool in_battle) {
    const Row* row = row_of(cell);
    return row && (in_battle ? row->chosen_in_battle : row->chosen_elsewhere);
}

bool use_item(int cell, Who who) {
    const bool fights = game.mode == Mode::battle;
    if (!fights && cell >= first_equipment && cell < item_cells) return put_on_or_off(cell), true;
    const Row* row = row_of(cell);
    const Deed deed = !row ? nullptr : fights ? row->in_battle : row->elsewhere;
    const Answer answer = deed ? deed({*row, who}) : not_now;
    if (answer != done) return hint.show(answer), false;
    --stock(cell);
    return true;
}

static const bool ready = [] {
    battle_parts.stock = [](int cell) { return static_cast<int>(stock(cell)); };
    battle_parts.has_receiver = [](int cell) { return for_one_member(cell, true); };
    battle_parts.use_item = use_item;
    return true;
}();
