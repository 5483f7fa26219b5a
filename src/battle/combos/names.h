#pragma once

// clang-format off
// What three of her skills make together, in the order of their cards. A new one stands last.
namespace combos {
enum Combo {
    infinity_slash, echo_barrage, x_armor, hyper_buster, electro_slash,
    holo_hurricane, tavi_force, drone_fiesta, electralight_rush, molten_meteor,
    holo_drain, fluxwave, electric_boomerang, flame_boomerang, hydro_blaster,
    propulsion_punch, radiant_chain, vavor_squad_deluxe, elemental_frenzy, starlight_slash,
    steam_grenade, cosmic_impact, solar_flare, gun_del_mondra, double_team_cannon,
    close_combat, revival_rush, snack_time, guardian_slash, tavi_overdrive,
    count
};
}
// clang-format on
