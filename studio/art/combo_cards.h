#pragma once
#include <array>
#include <string_view>

#include "core/skills.h"

// What the cards of the combos say, in the order of the codex. Who makes the combo from anything has no recipe.
struct ComboCard {
    static constexpr auto none = hers::Skill(-1);
    std::u32string_view name;
    std::array<hers::Skill, 3> recipe{none};
};
constexpr auto combo_cards = [] {
    using enum hers::Skill;
    return std::to_array<ComboCard>({
        {U"Infinity Slash", {gunsaber, gunsaber, gunsaber}},
        {U"Echo Barrage", {echo_slash, echo_slash, echo_slash}},
        {U"X Armour", {holo_shield, holo_shield, holo_shield}},
        {U"Hyper Buster", {photon_cannon, photon_cannon, photon_cannon}},
        {U"Electro Slash", {stun_grenade, stun_grenade, stun_grenade}},
        {U"Holo Hurricane", {holo_shield, holo_shield, gunsaber}},
        {U"Tavi Force"},
        {U"Drone Fiesta", {laser_barrage, laser_barrage, laser_barrage}},
        {U"Electralight Rush", {photon_cannon, stun_grenade, moonlight_dive}},
        {U"Molten Meteor", {flame_grenade, flame_grenade, flame_grenade}},
        {U"Holo Drain", {drain_claw, holo_shield, holo_shield}},
        {U"Fluxwave", {mirror_blade, mirror_blade, echo_slash}},
        {U"Electric Boomerang", {boomerang, boomerang, stun_grenade}},
        {U"Flame Boomerang", {boomerang, boomerang, flame_grenade}},
        {U"Hydro Blaster", {aqua_grenade, aqua_grenade, aqua_grenade}},
        {U"Propulsion Punch", {gravity_knuckle, gravity_knuckle, blade_gauntlets}},
        {U"Radiant Chain", {plasma_cage, plasma_cage, plasma_cage}},
        {U"Vavor Squad Deluxe", {blade_gauntlets, plasma_cage, levistone_piercer}},
        {U"Elemental Frenzy", {aqua_grenade, flame_grenade, stun_grenade}},
        {U"Starlight Slash", {gunsaber, echo_slash, mirror_blade}},
        {U"Steam Grenade", {aqua_grenade, flame_grenade, flame_grenade}},
        {U"Cosmic Impact", {levistone_piercer, levistone_piercer, laser_barrage}},
        {U"Solar Flare", {soul_gun, soul_gun, holo_shield}},
        {U"Gun del Mondra", {soul_gun, photon_cannon, moonlight_dive}},
        {U"Double Team Cannon", {photon_cannon, photon_cannon, holo_shield}},
        {U"Close Combat", {astro_kick, gunsaber, gravity_knuckle}},
        {U"Revival Rush", {drain_claw, drain_claw, gunsaber}},
        {U"Snack Time", {cheesecake_bomb, cheesecake_bomb, cheesecake_bomb}},
        {U"Guardian Slash", {relic_sword, relic_sword, relic_sword}},
        {U"Tavi Overdrive"},
    });
}();
