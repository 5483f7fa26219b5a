#pragma once
#include <array>

#include "core/skills.h"

// The three skills that the card of each combo shows, in the order of the codex.
using ComboCard = std::array<hers::Skill, 3>;
// For a combo without a recipe of its own: any three skills make it, if they make no other combo.
constexpr ComboCard no_recipe{hers::Skill(-1)};
constexpr auto combo_cards = [] {
    using enum hers::Skill;
    return std::to_array<ComboCard>({
        {gunsaber, gunsaber, gunsaber},
        {echo_slash, echo_slash, echo_slash},
        {holo_shield, holo_shield, holo_shield},
        {photon_cannon, photon_cannon, photon_cannon},
        {stun_grenade, stun_grenade, stun_grenade},
        {holo_shield, holo_shield, gunsaber},
        no_recipe,
        {laser_barrage, laser_barrage, laser_barrage},
        {photon_cannon, stun_grenade, moonlight_dive},
        {flame_grenade, flame_grenade, flame_grenade},
        {drain_claw, holo_shield, holo_shield},
        {mirror_blade, mirror_blade, echo_slash},
        {boomerang, boomerang, stun_grenade},
        {boomerang, boomerang, flame_grenade},
        {aqua_grenade, aqua_grenade, aqua_grenade},
        {gravity_knuckle, gravity_knuckle, blade_gauntlets},
        {plasma_cage, plasma_cage, plasma_cage},
        {blade_gauntlets, plasma_cage, levistone_piercer},
        {aqua_grenade, flame_grenade, stun_grenade},
        {gunsaber, echo_slash, mirror_blade},
        {aqua_grenade, flame_grenade, flame_grenade},
        {levistone_piercer, levistone_piercer, laser_barrage},
        {soul_gun, soul_gun, holo_shield},
        {soul_gun, photon_cannon, moonlight_dive},
        {photon_cannon, photon_cannon, holo_shield},
        {astro_kick, gunsaber, gravity_knuckle},
        {drain_claw, drain_claw, gunsaber},
        {cheesecake_bomb, cheesecake_bomb, cheesecake_bomb},
        {relic_sword, relic_sword, relic_sword},
        no_recipe,
    });
}();
