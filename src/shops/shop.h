#pragma once
#include "items/reward.h"
#include "npcs/shopkeeper.h"

// A trader who talks and then shows a panel with four kinds of goods. If his talk contains a question, only its first
// answer opens the panel. `talks` has numbers of texts: "658>1921 | 632>1923" offers the answers 658 and 632, which
// lead to the texts 1921 and 1923.
//   constexpr Shop shops[] = {
//       {.who = {.kind = "obj_merchant_tycho", .rests = 0,
//                .talks = "3213, 1920, 658>1921 | 632>1923 | 633>1922, 1923, 1924 end, 1921 end, 1922 end"},
//        .town = Heart::green,
//        .wares = {{{gift::item(super_energ), 400},
//                   {.gives = gift::item(shield_booster), .price = 3800, .once = 284}}}}};
//   const Shops here(shops);
// The heroine wins up to five hearts in a town. Each heart after the first lowers the prices there by a tenth.
struct Ware {
    Gift gives;
    int price = 0;         // in the currency Shop::pays; a multiple of ten
    int once = 0;          // the flag that is set when the goods are sold, if they can be bought only once; 0: none
    SoundName sound = {};  // none: the usual sound for such goods
    int level = 0;         // the level that the party member needs to learn this skill; 0: none
    void (*also)() = nullptr;

    bool sold() const;
    int price_at(Heart town) const;
};
struct Panel;
extern const Panel goods, skill_cards, part_showcase, parts_by_hand, goods_and_parts, boosters;
struct Shop {
    Talker who;  // the trader; without a script of his own he plays `trades`
    Heart town = Heart::none;
    Gift::What pays = Gift::bytes;
    const Panel* panel = &goods;
    std::array<Ware, 4> wares = {};
};
struct Shops {
    Shops(std::span<const Shop> list);  // `list` must live as long as the program
};
std::span<const Shop* const> shops();
Script<> trades(Scene& s);  // a visit to a trader

struct Trader : Shopkeeper {
    const Shop* shop = nullptr;

    void start() override;
    Sequence course() const override;
    void draw_screen(Painter&) const override;
    void buy() override;
};
