#pragma once
#include <array>
#include <stdexcept>

#include "core/skills.h"

// What the card of each combo shows, in the order of the codex: the text with its name, and its three skills.
struct ComboCard {
    int name;
    std::array<hers::Skill, 3> skills;
};
// For a combo without a recipe of its own: any three skills make it, if they make no other combo.
constexpr std::array<hers::Skill, 3> no_recipe{hers::Skill(-1)};
constexpr auto combo_cards = [] {
    using enum hers::Skill;
    return std::to_array<ComboCard>({
        {10371, {gunsaber, gunsaber, gunsaber}},
        {10372, {echo_slash, echo_slash, echo_slash}},
        {10373, {holo_shield, holo_shield, holo_shield}},
        {10374, {photon_cannon, photon_cannon, photon_cannon}},
        {10375, {stun_grenade, stun_grenade, stun_grenade}},
        {10376, {holo_shield, holo_shield, gunsaber}},
        {10377, no_recipe},
        {10378, {laser_barrage, laser_barrage, laser_barrage}},
        {10379, {photon_cannon, stun_grenade, moonlight_dive}},
        {10380, {flame_grenade, flame_grenade, flame_grenade}},
        {10381, {drain_claw, holo_shield, holo_shield}},
        {10382, {mirror_blade, mirror_blade, echo_slash}},
        {10383, {boomerang, boomerang, stun_grenade}},
        {10384, {boomerang, boomerang, flame_grenade}},
        {10385, {aqua_grenade, aqua_grenade, aqua_grenade}},
        {10386, {gravity_knuckle, gravity_knuckle, blade_gauntlets}},
        {10387, {plasma_cage, plasma_cage, plasma_cage}},
        {10388, {blade_gauntlets, plasma_cage, levistone_piercer}},
        {10389, {aqua_grenade, flame_grenade, stun_grenade}},
        {10390, {gunsaber, echo_slash, mirror_blade}},
        {10391, {aqua_grenade, flame_grenade, flame_grenade}},
        {10392, {levistone_piercer, levistone_piercer, laser_barrage}},
        {10393, {soul_gun, soul_gun, holo_shield}},
        {10394, {soul_gun, photon_cannon, moonlight_dive}},
        {10395, {photon_cannon, photon_cannon, holo_shield}},
        {10396, {astro_kick, gunsaber, gravity_knuckle}},
        {10397, {drain_claw, drain_claw, gunsaber}},
        {10398, {cheesecake_bomb, cheesecake_bomb, cheesecake_bomb}},
        {10399, {relic_sword, relic_sword, relic_sword}},
        {10400, no_recipe},
    });
}();
inline const ComboCard& combo_card(int picture) {
    if (picture < int(combo_cards.size())) return combo_cards[picture];
    throw std::runtime_error("combo_cards.h: `combo_cards` ends before the last card");
}
