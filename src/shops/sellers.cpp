#include <algorithm>

#include "core/differ.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "shops/shop.h"

// Sellers who have a single thing and sell it once: they ask a question, and the heroine buys it if she says yes.
namespace {
using namespace gift;
using namespace items;

struct Seller {
    Talker who;
    Gift goods, price;
    Pages owned, offer, bought, poor;
    Few<Gift, 1> thanks = {};  // points of friendship with the town, which the heroine gets for buying
};
// clang-format off
constexpr Seller sellers[] = {
    {.who = {.kind = "obj_npc_vivizavaru_26_saber_plus", .rests = as_he_is},
     .goods = support_skill(cards::saber_plus), .price = bytes(1500), .owned = "751-752",
     .offer = "753-755, 756>759 | 757>764 | 758>771 spr_dot, 759-763>#3 own, 764-765, 766>768 | 767>771, 768-769 end, "
              "771 end",
     .bought = "210000, 210009", .poor = "770"},
    {.who = {.kind = "obj_npc_link_buster_plus", .rests = as_he_is},
     .goods = support_skill(cards::buster_plus), .price = bytes(5000), .owned = "4361",
     .offer = "4353-4359, 3767>4360 | 3768>3769, 4360 end, 3769 end", .bought = "4362", .poor = "770"},
    {.who = {.kind = "obj_npc_shady_merchant_copernicus", .rests = as_he_is},
     .goods = item(barrier_ring), .price = skill_points(40), .owned = "3252",
     .offer = "3253-3255, 3256>3258 | 3257>3263 | 758>3267, 3258-3262>#3, 3263-3264, 766>3265 | 767>3267, "
              "3265-3266 end, 3267 end",
     .bought = "3268", .poor = "3269", .thanks = {hearts(Heart::purple, 10)}},
    {.who = {.kind = "obj_npc_shady_merchant_magnesia", .rests = as_he_is},
     .goods = item(life_ring), .price = skill_points(80), .owned = "3252",
     .offer = "3253, 3547, 3255, 3256>3548 | 3257>3263 | 758>3267, 3548-3549>#3, 3263, 3550, 766>3265 | 767>3267, "
              "3265, 3551 end, 3267 end",
     .bought = "3552", .poor = "3553", .thanks = {hearts(Heart::brown, 10)}},
    {.who = {.kind = "obj_npc_shady_merchant_tycho", .rests = as_he_is},
     .goods = item(spirit_ring), .price = skill_points(160), .owned = "3252",
     .offer = "3253, 3554, 3255, 3256>3555 | 3257>3263 | 758>3267, 3555-3556>#3, 3263, 3557, 766>3265 | 767>3267, "
              "3265, 3558 end, 3267 end",
     .bought = "3559", .poor = "3560", .thanks = {hearts(Heart::green, 10)}},
};
// clang-format on

struct OneThing : Townsperson {
    const Seller* it = nullptr;

    void start() override {
        it = std::ranges::find_if(sellers, [&](const Seller& one) { return one.who.kind == acts_as(); });
        Townsperson::start();
    }
    bool listens() const override { return visible; }
    Sequence course() const override;
    void draw_screen(Painter& paint) const override {
        if (!scene.running() || has(it->goods)) return;
        const auto row = [&](int caption, int amount, double y, std::uint32_t colour) {
            TextLook words = small(colour);
            words.xscale = std::min(words.xscale, 52 / words.font->width(text(caption)));
            paint.text(text(caption), 229, y + layout().drop, words);
            label(paint, std::to_string(amount), 315, y, 0xffffff, Side::right);
        };
        paint.sprite("spr_currency", 0, 320, 0);
        constexpr int bytes = 9698, skill_points = 10196, astrotech = 9699;
        row(bytes, game.bytes, 6, ink::gold);
        row(skill_points, game.skill_points, 17, ink::red);
        row(astrotech, game.astrotech, 28, ink::blue);
    }
};
Script<> sale(Scene& s) {
    const Seller& it = *static_cast<OneThing&>(*s.owner).it;
    const bool sold = has(it.goods);
    const int answer = co_await s.say(3, sold ? it.owned : it.offer, 4);
    if (sold || answer != 1) {
        co_await beat(2);
    } else if (!has(it.price)) {
        co_await s.say(5, it.poor, 10);
    } else {
        co_await beat(3);
        chime({.sound = "snd_quenby_item_obtained"});
        take(it.price);
        grant({.gifts = {it.goods}});
        for (const Gift& one : it.thanks) grant({.gifts = {one}});
        co_await beat();
        talk(it.bought);
        co_await heard();
    }
}
Sequence OneThing::course() const { return sale; }
const bool here = [] {
    for (const Seller& one : sellers) {
        Talkers({&one.who, 1}, row<OneThing>({}));
        OtherRewards({{.gifts = {one.goods}}});
    }
    return true;
}();

// ---- the tailor of the jet suits, who gives the heroine one suit in each town

struct Style {
    RoomName room;
    int look, words;  // words: the text about the suit
};
constexpr Style styles[] = {{"rm_16_vss_floor_2", suit_looks::tide, 3220},
                            {"rm_24_copernicus", suit_looks::frost, 3222},
                            {"rm_32_tycho", suit_looks::lagoon, 3223},
                            {"rm_44_silica", suit_looks::gold, 3226}};
static_assert(all_differ(styles, &Style::room, &Style::look, &Style::words));
const Style* to_give() {
    const auto at = std::ranges::find(styles, room(), &Style::room);
    return at == std::end(styles) || has(suit(at->look)) ? nullptr : at;
}
Script<> tailor(Scene& s) {
    const Style* style = to_give();
    co_await s.say(3, style ? Pages("1938 mug_npc_30, 3219") : Pages("3221 mug_npc_30"), 4);
    if (style) {
        const Reward reward{.gifts = {suit(style->look)}};
        chime(reward);
        grant(reward);
        co_await beat(3);
        tell(style->words, false);
        co_await heard();
    } else {
        co_await beat(3);
    }
    s.owner->frame = 0;
}
// clang-format off
constexpr Talker tailors[] = {
    {.kind = "obj_npc_veltrix_16_jetsuit_merchant", .script = tailor}};
// clang-format on
const Talkers more(tailors);
const bool listed = [] {
    for (const Style& one : styles) OtherRewards({{.gifts = {suit(one.look)}}});
    return true;
}();
}
