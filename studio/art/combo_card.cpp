// Two of these cross the screen when a combo begins, the second turned half round: weapons and signs may stand on
// their heads. The signs below are the skills that make it, so the card teaches the recipe.
#include <array>

#include "core/skills.h"
#include "icons.h"
#include "letters.h"
#include "panels.h"
#include "registry.h"

namespace {
using enum hers::Skill;
constexpr auto none = hers::Skill(-1);
struct Card {
    std::u32string_view name;
    std::array<hers::Skill, 3> recipe{none};
};
constexpr Card cards[] = {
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
};

// How far a place lies above or below the slanting edge, along a row.
double from_edge(int x, int y) { return 158 - y * 0.74 - x; }

Picture weapon(const Sprite& s, Sign sign, Ramp ramp, bool great) {
    Drawing d(s.width, s.height, {60, 40});
    if (great) {
        const auto slant = [](const Shape& shape) { return shape.turned(36.5); };  // parallel to the edge
        d.part(gold4, slant(polygon({{-6, 14}, {-6.5, -34}, {0, -44}, {6.5, -34}, {6, 14}})));
        d.part(inside(flat(steel5)), slant(polygon({{-3.4, 13}, {-3.4, -33}, {0, -40}, {0.4, -33}, {0.4, 13}})));
        d.part(gold3, slant(limb({{-15, 12, 2.4}, {-8, 16, 3}, {8, 16, 3}, {15, 12, 2.4}})));
        d.part(red3, slant(limb({{0, 19, 2.6}, {0, 29, 2.4}})));
        d.part(teal4, slant(ellipse(0, 16, 3.6, 3.6) + ellipse(0, 32, 3.6, 3.6)));
    } else {
        draw_thing(d, 0, 0, sign, of(ramp, ramp == Ramp::steel ? 4 : 3), 2);
    }
    return d.finish();
}

Picture draw_card(const Sprite& s) {
    const std::array<hers::Skill, 3>& recipe = cards[s.frame % std::size(cards)].recipe;
    const bool great = recipe[0] == none || recipe[0] == relic_sword;
    const Emblem first = emblem(recipe[0]);
    const Ramp ramp = great ? Ramp::gold : first.ramp == Ramp::steel ? Ramp::blue : first.ramp;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double far = from_edge(x, y);
            if (far > 0) p.dot(x, y, far > 104 ? night2 : far > 46 ? of(ramp, 1) : of(ramp, 2));
        }
    Dice dice("card " + std::to_string(s.frame));
    for (int i = 0; i < 60; ++i) {  // streaks, parallel to the edge
        const int length = 14 + dice.pick(71), y0 = dice.pick(s.height + 40) - 40;
        const double aside = dice.between(8, 158);
        const Colour ground = aside > 104 ? night2 : aside > 46 ? of(ramp, 1) : of(ramp, 2);
        for (int y = y0; y < y0 + length; ++y)
            if (const int x = int(158 - y * 0.74 - aside); p.at(x, y))
                p.dot(x, y, ground == night2 ? of(ramp, 1) : lighter(ground));
    }
    const Picture thing = weapon(s, first.sign, first.ramp, great);
    constexpr int tones[] = {4, 3, 2, 2};
    for (int echo = 4; echo > 0; --echo)
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x)
                if (thing.at(x, y) && p.at(x - 7 * echo, y + 10 * echo))
                    p.dot(x - 7 * echo, y + 10 * echo, of(ramp, tones[echo - 1]));
    Picture bright = thing;
    outline(bright, steel5);
    outline(bright, of(ramp, 5));
    for (int y = 0; y < s.height; ++y)  // the edge cuts off whatever reaches it
        for (int x = 0; x < s.width; ++x) {
            const double far = from_edge(x, y);
            if (far > 0 && bright.at(x, y)) p.dot(x, y, bright.at(x, y));
            if (far > 0 && far <= 5) p.dot(x, y, far <= 1 ? night1 : far > 2 && far <= 4 ? steel5 : of(ramp, 4));
        }
    for (int i = 0; i < 3 && recipe[0] != none; ++i) {
        const Emblem skill = emblem(recipe[i]);
        const int y = 124 + 18 * i;
        p.rect(3, y, 16, 16, night1);
        p.rect(4, y + 1, 14, 14, of(skill.ramp, 2));
        p.rect(4, y + 1, 14, 1, of(skill.ramp, 3));
        p.rect(4, y + 1, 1, 14, of(skill.ramp, 3));
        put_sign(p, 7, y + 4, skill.sign, of(skill.ramp, 5));
    }
    return p;
}

Picture draw_name(const Sprite& s) {
    const std::u32string_view name = cards[s.frame % std::size(cards)].name;
    Picture p(s.width, s.height);
    plate(p, 0, 0, s.width, s.height);
    p.rect(16, 2, s.width - 32, 1, gold4);
    p.rect(16, s.height - 3, s.width - 32, 1, gold2);
    write(p, (s.width - width(name, Face::battle)) / 2, 6, name, Face::battle, gold5);
    return p;
}
const Family family("combo cards", {{"spr_tc_diagonal_art", draw_card}, {"spr_tc_text", draw_name}});
}
