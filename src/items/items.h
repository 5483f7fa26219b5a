#pragma once

// All items. The number of an item is its cell in the item menu, which has five rows of ten cells.
// clang-format off
namespace items {
enum {
    energ, super_energ, hyper_energ, master_energ, legend_energ,
    soul_saver, battle_mint, sour_candy, gumdrop, cheesecake_bar,
    revival_fluid, elixir, holo_fluid, skill_booster, hp_booster,
    shield_booster, ez_stun, ez_burn, ez_meter, panacea,
    super_elixir, second_wind, rangers_pass, anticore, storage_key,
    moon_panel, jet_suit, lens, badge, coil,
    ship_album, crate, star_chart, mine_key, love_letter,
    network_pass, energ_cup, beach_cup, rival_cup, star_cup,
    barrier_ring, thrift_ring, tactics_ring, spirit_ring, life_ring,
    thorn_ring, spark_ring, freedom_ring, combo_ring, crimson_ring
};
}
// clang-format on
constexpr int item_cells = 50, first_equipment = items::barrier_ring;

double& stock(int cell);  // how many of this item the heroine has
// The mission flags::lost_crates asks for three crates: this index of game.pickup and the next two.
constexpr int first_crate = 863;
int crates_found();          // how many of the three the heroine has
void cap_stocks();           // the heroine keeps at most 999 of each item
int item_picture(int cell);  // a frame of "spr_items"
int item_name(int cell);     // a text number
int item_description(int cell);
