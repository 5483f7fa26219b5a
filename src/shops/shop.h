#pragma once
#include "items/reward.h"
#include "npcs/shopkeeper.h"

// A trader with four rows of goods. He talks first; the answer that comes first opens the panel.
//   constexpr Shop shops[] = {
//       {.who = {.kind = "obj_merchant_tycho", .rests = 0,
//                .talks = "3213, 1920, 658>1921 | 632>1923 | 633>1922, 1923, 1924 end, 1921 end, 1922 end"},
//        .town = Heart::green,
//        .wares = {{gift::item(super_energ), 400},
//                   {.gives = gift::item(shield_booster), .price = 3800, .once = 284}}}};
//   const Shops here(shops);
// The better the town likes her, the less a price is: a tenth for each heart after the first.
struct Ware {
    Gift gives;
    int price = 0;         // a multiple of ten
    int once = 0;          // a flag: this row sells it once
    SoundName sound = {};  // none: as such goods sound
    int level = 0;         // that its member needs for an active skill
    void (*also)() = nullptr;

    bool sold() const;
    int price_at(Heart town) const;
};
struct Panel;
extern const Panel goods, skill_cards, part_showcase, parts_by_hand, goods_and_parts, boosters;
struct Shop {
    Talker who;  // a script of his own: {rows, &shop_course}
    Heart town = Heart::none;
    Gift::What pays = Gift::bytes;
    const Panel* panel = &goods;
    std::array<Ware, 4> wares = {};
};
struct Shops {
    Shops(std::span<const Shop> list);  // which must live as long as the program
};
std::span<const Shop* const> shops();
constexpr int shop_words = 3, shop_answer = 10, shop_panel = 15, shop_end = 20;  // times of this course:
extern const Sequence shop_course;

struct Trader : Shopkeeper {
    const Shop* shop = nullptr;

    void start() override;
    const Sequence& course() const override;
    void draw_screen(Painter&) const override;
    void buy() override;
};
