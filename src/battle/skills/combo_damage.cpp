#include "battle/skills/combo_damage.h"

#include <algorithm>

#include "runtime/random.h"

namespace {
constexpr int equipment = 321;

enum Odds { no_critical, even, three_in_five };
struct Combo {
    double (*damage)(const ComboInput&, int hit) = nullptr;
    Odds critical = no_critical;
    bool to_all = false;
    SoundName sound = {};
    int sound_of = 0;  // which hit; 0: each
};
using In = const ComboInput&;
double times(In in, double factor) { return in.critical ? factor : 1; }

constexpr std::array<Combo, combos> table{{
    // infinity slash
    {[](In c, int hit) {
        return hit == 1 ? 50 * c.skill[0] + 50 + 2 * c.level + 50 * c.worn : c.power[0] + 5 * c.worn;
    }},
    // echo barrage
    {[](In c, int hit) { return 30 * std::min(hit, 3) * c.skill[1] + (hit >= 3 ? c.level + 100 * c.worn : 0); }},
    // X armor
    {},
    // hyper buster
    {[](In c, int) { return c.power[3] * c.factor + c.level + 100 * c.worn; }},
    // electro slash
    {[](In c, int) { return (c.skill[4] - 1) * 80 + 160 + 2 * c.level + 100 * c.worn; }},
    // holo hurricane
    {[](In c, int) { return 45 + c.level + 10 * c.worn; }, no_critical, false, "snd_cut"},
    // tavi force
    {[](In c, int) { return (5 * c.level + 120) * times(c, 1.5) + 100 * c.worn; }, even},
    // drone fiesta
    {[](In c, int) { return 70 + 2 * c.level + 50 * c.worn; }},
    // electralight rush
    {[](In c, int hit) { return c.power[3] + c.power[4] + c.power[6] + (hit == 1 ? c.level + 100 * c.worn : 0); }},
    // molten meteor
    {[](In c, int) { return 50 + c.level + 25 * c.worn; }, no_critical, true},
    // holo drain
    {[](In c, int) { return c.level + 15 * c.shields + 40 * c.worn; }},
    // fluxwave
    {[](In c, int) { return c.sp + c.level + 40 * c.worn; }},
    // electric boomerang
    {[](In c, int) { return 100 + c.level + 25 * c.skill[10] + 50 * c.worn; }, no_critical, true},
    // flame boomerang
    {[](In c, int) { return 100 + c.level + 25 * c.skill[10] + 50 * c.worn; }, no_critical, true},
    // hydro blaster
    {[](In c, int) { return 250 * c.skill[12] + c.level + 100 * c.worn; }},
    // propulsion punch
    {[](In c, int hit) { return hit == 1 ? (60 + c.level + 100 * c.worn) * times(c, 1.5) : 70 * times(c, 1.5); }, even},
    // radiant chain
    {[](In c, int) { return (80 + c.level) * c.factor + 40 * c.worn; }, no_critical, false, "snd_explosion_3"},
    // vavor squad deluxe
    {[](In c, int hit) {
         return 190 + 25 * c.skill[static_cast<std::size_t>(12 + std::min(hit, 3))] + c.level + 40 * c.worn;
     },
     no_critical, false, "snd_synth_laser_2", 2},
    // elemental frenzy
    {[](In c, int hit) { return 90 * c.skill[hit == 1 ? 7 : 12] + c.level + 40 * c.worn; }},
    // starlight slash
    {[](In c, int) { return std::min(c.target_hp * 0.25, 1000.0) + 100 * c.worn; }, no_critical, false,
     "snd_synth_laser_2"},
    // steam grenade
    {[](In c, int) { return 300 * std::max(c.skill[7], c.skill[12]) + c.level + 100 * c.worn; }, no_critical, false,
     "snd_fire"},
    // cosmic impact
    {[](In c, int) { return 200 + c.level + c.hp * 0.5 + 100 * c.worn; }},
    // solar flare
    {[](In c, int) { return (100 * c.skill[16] + c.level + 15 * c.shields + 100 * c.worn) / 4; }, no_critical, true},
    // gun del mondra
    {[](In c, int hit) {
        return 80 * c.skill[hit == 1 ? 16 : hit == 2 ? 3 : 6] + (hit >= 3 ? c.level : 0) + 40 * c.worn;
    }},
    // double team cannon
    {[](In c, int) { return 100 * c.skill[3] + 100 * c.skill[2] + c.level + 100 * c.worn; }},
    // close combat
    {[](In c, int hit) {
         if (hit % 3 == 2) return c.power[0] * (c.critical ? 3 : 2);
         return whole((c.power[hit % 3 == 1 ? 11 : 17] + (hit >= 6 ? c.level + 100 * c.worn : 0)) * times(c, 1.5));
     },
     three_in_five},
    // revival rush
    {[](In c, int) { return 100 * c.skill[0] + 100 * c.skill[14] + c.level + 100 * c.worn; }},
    // snack time
    {[](In c, int) { return 180 * (c.skill[18] + 1) + c.level + 100 * c.worn; }, no_critical, true},
    // guardian slash
    {[](In c, int) { return (160 + c.level) * c.skill[19] + 100 * c.worn; }},
    // overdrive counts by itself
    {},
}};
const Combo& row(int combo) {
    static constexpr Combo none;
    return combo >= 0 && combo < combos ? table[static_cast<std::size_t>(combo)] : none;
}
}

ComboInput ComboInput::now(const Ally& ally) {
    const Member& me = game.heroine();
    ComboInput in{.level = static_cast<double>(me.level),
                  .hp = me.hp,
                  .sp = me.sp,
                  .shields = static_cast<double>(me.shields),
                  .target_hp = ally.foe().hp,
                  .worn = flag(equipment)};
    for (int i = 0; i < 20; ++i) {
        in.skill[static_cast<std::size_t>(i)] = game.skill_level[her][static_cast<std::size_t>(i)];
        in.power[static_cast<std::size_t>(i)] = power_of(her, i);
    }
    return in;
}
double combo_damage(int combo, int hit, const ComboInput& input) {
    return row(combo).damage ? row(combo).damage(input, std::max(1, hit)) : 0;
}

ComboBlow::ComboBlow(Ally& who, int number) : ally(who), combo(number), input(ComboInput::now(who)) {}
void ComboBlow::hit() {
    const Combo& how = row(combo);
    if (how.critical == even) input.critical = rng.one_of({1, 0});
    if (how.critical == three_in_five) input.critical = rng.one_of({1, 0, 1, 0, 1});
    battle.turn.words.critical = input.critical;
    sum += combo_damage(combo, ++hits, input);
    sound("snd_darkshot");
    if (how.sound && (how.sound_of == 0 || how.sound_of == hits)) sound(how.sound);
    show_total(whole(sum), how.to_all ? 7 : 1u << ally.slot);
}
void ComboBlow::deal() {
    constexpr int electric_boomerang = 12, flame_boomerang = 13, double_team_cannon = 24;
    const double amount = whole(sum);
    note_hit(amount);
    if (!row(combo).to_all) ally.foe().hp -= amount;
    for (std::size_t slot = 0; row(combo).to_all && slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (!foe.up()) continue;
        foe.hp = std::max(0.0, foe.hp - amount);
        if (combo == electric_boomerang) battle.round.foe[slot].stunned = true;
        if (combo == flame_boomerang) foe.burning += 2;
    }
    Member& me = game.heroine();
    if (combo == double_team_cannon) me.shields = std::min(me.shields + 4, me.shields_max);
}
