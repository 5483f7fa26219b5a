#include "shops/talks.h"

// What the traders in Copernicus sell.
namespace {
using namespace gift;
using namespace items;
// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it. Support skills and ship parts are also
// sold only once, but need no such flag.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_merchant_copernicus", .rests = 0, .talks = merchant},
     .town = Heart::purple,
     .wares = {{{item(energ), 150}, {item(hyper_energ), 1200}, {item(shield_booster), 2800, 248},
                {.gives = item(battle_mint), .price = 650, .sound = "snd_quenby_level_up"}}}},
    {.who = {.kind = "obj_neural_link_trader_copernicus", .rests = 0, .talks = skill_trader},
     .town = Heart::purple, .panel = &skill_cards,
     .wares = {{{support_skill(cards::experience_boost), 3200}, {support_skill(cards::pyro_gate), 3800},
                {item(skill_booster), 4200, 256, "snd_quenby_item_obtained"},
                {.gives = skill(hers::drain_claw), .price = 5500, .once = 257, .level = 15}}}},
    {.who = {.kind = "obj_astrotech_trader_copernicus", .rests = 0, .talks = part_trader},
     .town = Heart::purple, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(345), 80}, {ship_part(355), 80}, {ship_part(365), 60}, {item(hp_booster), 120, 247}}}},
};
// clang-format on
const Shops here(shops);
}
