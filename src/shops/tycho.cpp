#include "shops/talks.h"

// What the traders in Tycho sell.
namespace {
using namespace gift;
using namespace items;
// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it. Support skills and ship parts are also
// sold only once, but need no such flag.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_merchant_tycho", .rests = 0, .talks = merchant},
     .town = Heart::green,
     .wares = {{{item(super_energ), 400}, {item(elixir), 1450}, {item(shield_booster), 3800, 284},
                {item(soul_saver), 2500, 285}}}},
    {.who = {.kind = "obj_neural_link_trader_tycho", .rests = 0, .talks = skill_trader},
     .town = Heart::green, .panel = &skill_cards,
     .wares = {{{support_skill(cards::sacrifice), 5500}, {support_skill(cards::reload), 5500},
                {.gives = skill(hers::mirror_blade), .price = 6000, .once = 286, .level = 20},
                {.gives = skill(hers::gravity_knuckle), .price = 7000, .once = 287, .level = 25}}}},
    {.who = {.kind = "obj_astrotech_trader_tycho", .rests = 0, .talks = part_trader},
     .town = Heart::green, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(346), 360}, {ship_part(356), 360}, {ship_part(366), 180}, {ship_part(368), 240}}}},
};
// clang-format on
const Shops here(shops);
}
