#include "shops/shop.h"

// What Corwick sells on the ranch.
namespace {
using namespace gift;
using namespace items;
// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it. A ship part needs no such flag.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_npc_corwick_kepler", .rests = as_he_is,
             .talks = "3806, 3809, 658>654 | 632>3807 | 633>657, 3807-3808 end, 654 end, 657 end"},
     .town = Heart::yellow, .panel = &goods_and_parts,
     .wares = {{{.gives = ship_part(348), .price = 2400, .sound = "snd_quenby_item_obtained"}, {item(super_energ), 500},
                {item(shield_booster), 5400, 292}, {skill_points(100), 3000, 293}}}},
};
// clang-format on
const Shops here(shops);
}
