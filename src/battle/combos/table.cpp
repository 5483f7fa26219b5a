#include "battle/combos/table.h"

#include <algorithm>
#include <functional>

#include "battle/skills/table.h"
#include "core/texts.h"
#include "runtime/random.h"

namespace {
using enum hers::Skill;
using enum combos::Combo;
using In = const ComboInput&;
struct ComboRow {
    combos::Combo combo;
    int name, uses;                      // a text; a flag: 1 it is known, then how often it was used
    Few<std::array<int, 3>, 4> recipes;  // the first is the one that the codex tells
    Few<int, 2> words;                   // texts of the codex
    int hits;                            // at most
    double (*damage)(In, int hit) = nullptr;
    ComboHit look = {};
};
double times(In in, double factor) { return in.critical ? factor : 1; }
constexpr auto even = ComboHit::even, three_in_five = ComboHit::three_in_five;

// clang-format off
constexpr ComboRow table[] = {
    {infinity_slash, 10371, 111, {{gunsaber, gunsaber, gunsaber}}, {10031}, 11,
     [](In c, int hit) {
         return hit == 1 ? 50 * c.skill[gunsaber] + 50 + 2 * c.level + 50 * c.worn : c.power[gunsaber] + 5 * c.worn;
     }},
    {echo_barrage, 10372, 112, {{echo_slash, echo_slash, echo_slash}}, {10032, 10033}, 3,
     [](In c, int hit) { return 30 * std::min(hit,
      3) * c.skill[echo_slash] + (hit >= 3 ? c.level + 100 * c.worn : 0); }},
    {x_armor, 10373, 113, {{holo_shield, holo_shield, holo_shield}}, {10034}, 0},
    {hyper_buster, 10374, 114, {{photon_cannon, photon_cannon, photon_cannon}}, {10035}, 1,
     [](In c, int) { return c.power[photon_cannon] * c.factor + c.level + 100 * c.worn; }},
    {electro_slash, 10375, 115, {{stun_grenade, stun_grenade, stun_grenade}}, {10036}, 1,
     [](In c, int) { return (c.skill[stun_grenade] - 1) * 80 + 160 + 2 * c.level + 100 * c.worn; }},
    // two shields and any blade
    {holo_hurricane, 10376, 116, {{holo_shield, holo_shield, gunsaber}, {holo_shield, holo_shield, echo_slash},
      {holo_shield, holo_shield, mirror_blade}, {holo_shield, holo_shield, relic_sword}}, {10037}, 4,
     [](In c, int) { return 45 + c.level + 10 * c.worn; }, {.sound = "snd_cut"}},
    // whatever makes nothing else
    {tavi_force, 10377, 117, {}, {10039, 10040}, 1,
     [](In c, int) { return (5 * c.level + 120) * times(c, 1.5) + 100 * c.worn; }, {.critical = even}},
    {drone_fiesta, 10378, 118, {{laser_barrage, laser_barrage, laser_barrage}}, {10041}, 3,
     [](In c, int) { return 70 + 2 * c.level + 50 * c.worn; }},
    {electralight_rush, 10379, 119, {{photon_cannon, stun_grenade, moonlight_dive}}, {10042, 10043}, 6,
     [](In c, int hit) { return c.power[photon_cannon] + c.power[stun_grenade] + c.power[moonlight_dive]
      + (hit == 1 ? c.level + 100 * c.worn : 0); }},
    {molten_meteor, 10380, 120, {{flame_grenade, flame_grenade, flame_grenade}}, {10044}, 4,
     [](In c, int) { return 50 + c.level + 25 * c.worn; }, {.to_all = true}},
    {holo_drain, 10381, 121, {{holo_shield, holo_shield, drain_claw}}, {10045}, 3,
     [](In c, int) { return c.level + 15 * c.shields + 40 * c.worn; }},
    {fluxwave, 10382, 122, {{echo_slash, mirror_blade, mirror_blade}}, {10046}, 3,
     [](In c, int) { return c.sp + c.level + 40 * c.worn; }},
    {electric_boomerang, 10383, 123, {{stun_grenade, boomerang, boomerang}}, {10047, 10048}, 2,
     [](In c, int) { return 100 + c.level + 25 * c.skill[boomerang] + 50 * c.worn; }, {.to_all = true, .stuns = true}},
    {flame_boomerang, 10384, 124, {{flame_grenade, boomerang, boomerang}}, {10047, 10049}, 2,
     [](In c, int) { return 100 + c.level + 25 * c.skill[boomerang] + 50 * c.worn; }, {.to_all = true, .burns = 2}},
    {hydro_blaster, 10385, 125, {{aqua_grenade, aqua_grenade, aqua_grenade}}, {10050}, 1,
     [](In c, int) { return 250 * c.skill[aqua_grenade] + c.level + 100 * c.worn; }},
    {propulsion_punch, 10386, 126, {{gravity_knuckle, gravity_knuckle, blade_gauntlets}}, {10051, 10052}, 4,
     [](In c, int hit) { return (hit < 4 ? 70 : 60 + c.level + 100 * c.worn) * times(c, 1.5); }, {.critical = even}},
    {radiant_chain, 10387, 127, {{plasma_cage, plasma_cage, plasma_cage}}, {10053}, 1,
     [](In c, int) { return (80 + c.level) * c.factor + 40 * c.worn; }, {.sound = "snd_explosion_3"}},
    {vavor_squad_deluxe, 10388, 128, {{blade_gauntlets, plasma_cage, levistone_piercer}}, {10054}, 3,
     [](In c, int hit) {
         return 190 + 25 * c.skill[aqua_grenade + std::min(hit, 3)] + c.level + 40 * c.worn;
     }, {.sound = "snd_synth_laser_2", .sound_of = 2}},
    {elemental_frenzy, 10389, 129, {{stun_grenade, flame_grenade, aqua_grenade}}, {10055}, 3,
     [](In c, int hit) { return 90 * c.skill[hit == 1 ? flame_grenade : aqua_grenade] + c.level + 40 * c.worn; }},
    {starlight_slash, 10390, 130, {{gunsaber, mirror_blade, echo_slash}}, {10056}, 1,
     [](In c, int) { return std::min(c.target_hp * 0.25, 1000.0) + 100 * c.worn; }, {.sound = "snd_synth_laser_2"}},
    {steam_grenade, 10391, 131, {{aqua_grenade, flame_grenade, flame_grenade}, {aqua_grenade, aqua_grenade,
     flame_grenade}}, {10057},
     1,
     [](In c, int) { return 300 * std::max(c.skill[flame_grenade], c.skill[aqua_grenade]) + c.level + 100 * c.worn; },
      {.sound = "snd_fire"}},
    {cosmic_impact, 10392, 132, {{levistone_piercer, levistone_piercer, laser_barrage}}, {10058}, 1,
     [](In c, int) { return 200 + c.level + c.hp * 0.5 + 100 * c.worn; }},
    {solar_flare, 10393, 133, {{soul_gun, soul_gun, holo_shield}}, {10059}, 4,
     [](In c, int) { return (100 * c.skill[soul_gun] + c.level + 15 * c.shields + 100 * c.worn) / 4; },
      {.to_all = true}},
    {gun_del_mondra, 10394, 134, {{photon_cannon, soul_gun, moonlight_dive}}, {10061}, 3,
     [](In c, int hit) {
         return 80 * c.skill[hit == 1 ? soul_gun : hit == 2 ? photon_cannon : moonlight_dive] + (hit >= 3 ? c.level
         : 0) + 40 * c.worn;
     }},
    {double_team_cannon, 10395, 135, {{photon_cannon, photon_cannon, holo_shield}}, {10062}, 1,
     [](In c, int) { return 100 * c.skill[photon_cannon] + 100 * c.skill[holo_shield] + c.level + 100 * c.worn; },
      {.shields = 4}},
    {close_combat, 10396, 136, {{astro_kick, gunsaber, gravity_knuckle}}, {10063}, 6,
     [](In c, int hit) {
         if (hit % 3 == 2) return c.power[gunsaber] * (c.critical ? 3 : 2);
         const double power = c.power[hit % 3 == 1 ? gravity_knuckle : astro_kick] + (hit >= 6 ? c.level
         + 100 * c.worn : 0);
         return std::floor(power * times(c, 1.5) + 0.5);
     }, {.critical = three_in_five}},
    {revival_rush, 10397, 137, {{drain_claw, drain_claw, gunsaber}}, {10064, 10065}, 1,
     [](In c, int) { return 100 * c.skill[gunsaber] + 100 * c.skill[plasma_cage] + c.level + 100 * c.worn; }},
    {snack_time, 10398, 138, {{cheesecake_bomb, cheesecake_bomb, cheesecake_bomb}}, {10066}, 1,
     [](In c, int) { return 180 * (c.skill[cheesecake_bomb] + 1) + c.level + 100 * c.worn; }, {.to_all = true}},
    {guardian_slash, 10399, 139, {{relic_sword, relic_sword, relic_sword}}, {10067}, 1,
     [](In c, int) { return (160 + c.level) * c.skill[relic_sword] + 100 * c.worn; }},
    // the same as tavi force, later
    {tavi_overdrive, 10400, 140, {}, {10068, 10069}, 1,
     [](In c, int) { return 12 * (c.level + 25 * c.worn); }},
};
// clang-format on
static_assert(std::size(table) == combos::count &&
              std::ranges::adjacent_find(table, std::greater_equal{}, &ComboRow::combo) == std::end(table));

const ComboRow& row(int combo) { return table[std::clamp(combo, 0, combos::count - 1)]; }
}

int combo_of(std::array<int, 3> picks) {
    std::ranges::sort(picks);
    for (int combo = 0; combo < combos::count; ++combo)
        for (std::array<int, 3> recipe : row(combo).recipes) {
            std::ranges::sort(recipe);
            if (recipe == picks) return combo;
        }
    constexpr int overdrive_known = 111;
    return game.story < overdrive_known ? tavi_force
                                        : rng.one_of({tavi_overdrive, tavi_overdrive, tavi_overdrive, tavi_force});
}
std::array<int, 3> combo_skills(int combo) {
    constexpr std::array<int, 3> nothing_else{gunsaber, echo_slash, photon_cannon};
    return row(combo).recipes.empty() ? nothing_else : *row(combo).recipes.begin();
}
std::string combo_name(int combo) { return text(row(combo).name); }
std::string combo_text(int combo) {
    std::string all;
    for (const int words : row(combo).words) all += (all.empty() ? "" : " ") + text(words);
    return all;
}
std::vector<std::string> combo_recipe(int combo) {
    constexpr int any_blade = 10038;
    std::vector<std::string> lines;
    if (row(combo).recipes.empty()) return lines;
    for (const int skill : *row(combo).recipes.begin()) lines.push_back(skill_name(her, skill));
    if (combo == holo_hurricane) lines.back() = text(any_blade);
    return lines;
}
int combo_uses(int combo) { return static_cast<int>(flag(row(combo).uses)); }
void learn_combo(int combo) {
    if (combo_uses(combo) == 0) flag(row(combo).uses) = 1;
}
void count_combo(int combo) {
    constexpr int enough = 7;
    ++flag(row(combo).uses);
    ++flag(flags::combos_used);
    if (flag(flags::combo_quest) == 1 && flag(flags::combos_shown) < enough) ++flag(flags::combos_shown);
}

ComboInput combo_input(const Foe& target) {
    const Member& me = game.heroine();
    ComboInput in{.level = static_cast<double>(me.level),
                  .hp = me.hp,
                  .sp = me.sp,
                  .shields = static_cast<double>(me.shields),
                  .target_hp = target.hp,
                  .worn = flag(flags::combo_worn)};
    for (int i = 0; i < skills; ++i) {
        in.skill[i] = game.skill_level[her][i];
        in.power[i] = power_of(her, i);
    }
    return in;
}
double combo_damage(int combo, int hit, const ComboInput& input) {
    const bool known = combo >= 0 && combo < combos::count && row(combo).damage;
    return known ? row(combo).damage(input, std::max(1, hit)) : 0;
}
double combo_power(int combo) {
    const Member& me = game.heroine();
    ComboInput best = combo_input({.hp = 4000});
    best.hp = me.hp_max;
    best.sp = 100;
    best.shields = me.shields_max;
    best.critical = true;
    best.factor = combo == hyper_buster ? 25 : 6;
    double sum = 0;
    for (int hit = 1; hit <= row(combo).hits; ++hit) sum += combo_damage(combo, hit, best);
    return std::floor(sum + 0.5);
}
const ComboHit& combo_hit(int combo) { return row(combo).look; }
