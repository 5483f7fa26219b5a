#pragma once
#include <array>

#include "runtime/gait.h"

// clang-format off
// All skills. Saved games keep them by these numbers, so the order must stay. The menus have no room for more: a new
// skill must replace an old one.
constexpr int skills_each = 20, support_skills = 30;
namespace hers {
enum Skill : int {
    gunsaber, echo_slash, holo_shield, photon_cannon, stun_grenade,
    laser_barrage, moonlight_dive, flame_grenade, drain_claw, mirror_blade,
    boomerang, gravity_knuckle, aqua_grenade, blade_gauntlets, plasma_cage,
    levistone_piercer, soul_gun, astro_kick, cheesecake_bomb, relic_sword
};
}
namespace his {
enum Skill : int {
    phase_punch, vortex, energy_shield, bolt_blast, geyser,
    ki_barrage, photon_field, antisaber, shuriken, phantom_strike,
    nebula_grenade, cosmic_rift, spirit_axe, astral_aura, nightingale,
    judgement, monster_essence, berserker, atomic_blaster, excalibur
};
}
// The colour of each skill's card, hers and then his. What bursts where the skill strikes has it, too.
constexpr auto card_colours = [] {
    using enum gait::Fire;
    return std::to_array<gait::Fire>({
        teal, teal, blue, violet, gold,
        orange, blue, orange, green, steel,
        gold, violet, blue, steel, violet,
        earth, teal, gold, earth, gold,
        violet, violet, violet, gold, blue,
        gold, teal, orange, steel, violet,
        blue, violet, green, gold, steel,
        gold, earth, orange, green, steel,
    });
}();
static_assert(card_colours.size() == 2 * skills_each);
// Support skills: the cards that a member of the party adds to an action in battle. The last ten cards are red: they
// have only one level, and only a few of them can be equipped at the same time.
namespace cards {
enum Card {
    healing, sp_refill, power_up, shield_up, weaken,
    shield_force, multiplier, veltrix_force, saber_plus, meter_charge,
    reflex, byte_boost, astrotech_boost, experience_boost, sacrifice,
    crossfire, buster_plus, wild_card, lock_on, jackpot,
    viriv_burst, invisibility, voltage_gate, sp_refund, crimson_aura,
    vital_aura, pyro_gate, reload, dragons_call, ancient_venom
};
}
// Extra attacks that support skills and items add. They come after the member's own action, in this order.
namespace follow_ups {
enum FollowUp {
    force_blast = 1, ancient_venom, saber_plus, buster_plus, viriv_burst, voltage_gate, pyro_gate, dragons_call,
    count
};
}
// clang-format on
