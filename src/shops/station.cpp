#include "core/chapters.h"
#include "shops/talks.h"

// What the traders on the station sell.
namespace {
using namespace gift;
using namespace items;
// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it. Support skills and ship parts are also
// sold only once, but need no such flag.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_npc_veltrix_13_merchant", .rests = 0,
             .talks = "1919-1920, 658>1921 | 632>1923 | 633>1922, 1923-1924 end, 1921 end, 1922 end"},
     .town = Heart::blue,
     .wares = {{{item(energ), 200}, {item(super_energ), 450}, {item(shield_booster), 2000, 43},
                {item(soul_saver), 2500, 44}}}},
    {.who = {.kind = "obj_npc_veltrix_15_neural_trader", .rests = 0, .talks = skill_trader},
     .town = Heart::blue, .panel = &skill_cards,
     .wares = {{{support_skill(cards::reflex), 1500}, {support_skill(cards::byte_boost), 1500},
                {item(skill_booster), 3000, 49, "snd_quenby_skill_obtained"},
                {.gives = skill(hers::laser_barrage), .price = 4500, .once = 50, .level = 10}}}},
    {.who = {.kind = "obj_npc_veltrix_14_astrotech_trader", .rests = 0, .talks = {
        {{.story = below(story::copernicus_safe)},
         "1929-1930, 631>1934 | 632>1931 | 633>1922, 1931-1932 end, 1922 end, 1934 end"},
        {{}, "1929-1930, 631>1934 | 632>3208 | 633>1922, 3208-3209 end, 1922 end, 1934 end"}}},
     .town = Heart::blue, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(342), 100}, {ship_part(352), 100}, {ship_part(362), 50}, {item(hp_booster), 200, 48}}}},
    {.who = {.kind = "obj_npc_veltrix_45_astrotech_trader", .rests = 0, .talks = "8132-8133"},
     .town = Heart::blue, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(343), 180}, {ship_part(353), 200}, {ship_part(363), 160}, {item(skill_booster), 220, 594}}}},
    {.who = {.kind = "obj_npc_veltrix_46_astrotech_trader", .rests = 2, .talks = "8132, 8134"},
     .town = Heart::blue, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(349), 250}, {ship_part(359), 300}, {ship_part(369), 200}, {item(skill_booster), 200, 595}}}},
    {.who = {.kind = "skill_booster_seller", .rests = 0,
             .talks = "13055-13056, 658>13058 | 632>13057 | 633>13059, 13057 end, 13058 end, 13059 end"},
     .town = Heart::blue, .panel = &boosters,
     .wares = {{{item(skill_booster), 6000}, {item(skill_booster), 6000}, {item(skill_booster), 6000},
                {item(skill_booster), 6000}}}},
};
// clang-format on
const Shops here(shops);
}
