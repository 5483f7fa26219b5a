#include "core/flags.h"
#include "core/state.h"
#include "shops/shop.h"

// What the traders in Vivizavaru sell.
namespace {
using namespace gift;
using namespace items;
constexpr SoundName proudly = "snd_quenby_skill_obtained";

// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_npc_vivizavaru_29_merchant", .rests = as_he_is,
             .talks = "652-653, 658>654 | 632>655 | 633>657, 655-656 end, 654 end, 657 end"},
     .town = Heart::red,
     .wares = {{{item(energ), 250}, {item(super_energ), 500}, {item(shield_booster), 1500, 11},
                {skill_points(100), 1500, 12}}}},
    {.who = {.kind = "obj_npc_vivizavaru_28_astrotech_trader", .leaves = true, .rests = as_he_is,
             .talks = "629-630, 631>650 | 632>634 | 633>647, 634-635, 636 viriv_mug, 637 viriv_happy, 638-640 own, "
                      "641 viriv_wink, 642 zorar_mug, 643-646 own end, 647 end, 650 end"},
     .town = Heart::red, .pays = Gift::astrotech, .panel = &parts_by_hand,
     .wares = {{{.gives = item(jet_suit), .price = 20, .once = flags::suit_bought, .sound = proudly,
                 .also = [] { game.suit_owned = true; }},
                {.gives = item(lens), .price = 30, .once = flags::lens_bought, .sound = proudly, .also = [] {
                    const double quest = flag(flags::lens_quest);
                    if (quest <= flags::quest_open) flag(flags::asked_for_the_lens) = quest;
                }},
                {item(coil), 40, flags::coil_bought, proudly}, {item(hp_booster), 120, 10, proudly}}}},
};
// clang-format on
const Shops here(shops);
}
