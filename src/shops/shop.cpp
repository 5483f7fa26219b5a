#include "shops/shop.h"

#include <algorithm>

#include "battle/skills/table.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/towns.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "shops/parts.h"

// The look of a shop's panel: its picture, its top and the x of its columns, in px.
struct Panel {
    Sprite look;
    int frame;
    double top;
    int selector;
    double price, price_heading, purse_heading;
    // counts: also shows how many of the goods the heroine owns; repeats: shows the currency beside each price.
    enum { plain, counts, repeats } also = plain;
};
// clang-format off
const Panel goods{"spr_shop_menu", 0, 24, 0, 252, 239, 217, Panel::counts},
    skill_cards{"spr_shop_menu", 2, 24, 4, 286, 272, 217},
    part_showcase{"spr_shop_menu_with_part_display", 1, 16, 1, 232, 220, 215, Panel::repeats},
    parts_by_hand{"spr_shop_menu", 1, 24, 1, 232, 220, 215, Panel::repeats},
    goods_and_parts{"spr_shop_menu_with_part_display", 0, 16, 0, 252, 239, 217, Panel::counts},
    boosters{"spr_shop_menu", 3, 16, 4, 285, 272, 217};

namespace {
constexpr int sold_out = 651, most = 999;

// Short names for the rows of a shop. Goods that are not in this list have their usual name there.
constexpr struct { Gift what; int name; } names[] = {
    {gift::item(items::energ), 9558}, {gift::item(items::super_energ), 9563}, {gift::item(items::hyper_energ), 9559},
    {gift::item(items::soul_saver), 9564}, {gift::item(items::battle_mint), 9565},
    {gift::item(items::sour_candy), 9571}, {gift::item(items::revival_fluid), 9570},
    {gift::item(items::elixir), 9576}, {gift::item(items::skill_booster), 9562},
    {gift::item(items::hp_booster), 9561}, {gift::item(items::shield_booster), 9560},
    {gift::item(items::jet_suit), 9567}, {gift::item(items::lens), 9568}, {gift::item(items::coil), 9569},
    {gift::skill_points(0), 9566}, {gift::skill(hers::drain_claw), 10279},
    {gift::support_skill(cards::experience_boost), 10277}, {gift::support_skill(cards::pyro_gate), 10278},
    {gift::support_skill(cards::reflex), 10282}, {gift::support_skill(cards::byte_boost), 10283},
    {gift::support_skill(cards::sacrifice), 10285}, {gift::support_skill(cards::reload), 10286},
    {gift::support_skill(cards::jackpot), 10289},
    {gift::skill(hers::laser_barrage), 10284}, {gift::skill(hers::mirror_blade), 10287},
    {gift::skill(hers::gravity_knuckle), 10288}, {gift::skill(hers::astro_kick), 10290},
    {gift::skill(his::spirit_axe), 10291}, {gift::skill(his::astral_aura), 10292},
};
// clang-format on
std::string name_of(const Gift& one) {
    if (one.what == Gift::ship_part) return ship_part(one.which)->name();
    for (const auto& row : names)
        if (same_kind(row.what, one)) return text(row.name);
    if (one.what == Gift::skill) return skill_name(one.whose(), one.number());
    return one.what == Gift::support_skill ? support_name(one.which) : text(item_name(one.which));
}
int icon_of(const Gift& one) {
    constexpr int skill = 43, points = 46;
    if (one.what == Gift::ship_part) return ship_part(one.which)->icon();
    return one.what == Gift::item ? item_picture(one.which) : one.what == Gift::skill_points ? points : skill;
}
// Frame of a skill's icon. The icons for Dereze's skills come after those for the heroine's.
int skill_icon(const Gift& one) { return one.number() + (one.whose() == him ? 80 : 0); }
bool is_skill(const Gift& one) { return one.what == Gift::skill || one.what == Gift::support_skill; }
}

bool Ware::sold() const {
    if (once) return flag(once) == 1;
    return gives.what == Gift::support_skill || gives.what == Gift::ship_part ? owned(gives) > 0 : false;
}
int Ware::price_at(Heart town) const { return price - price / 10 * (hearts_of(town) - 1); }

Script<> trades(Scene& s) {
    const int answer = co_await says(s, 3, 7);
    if (answer <= 1) {  // 0: he has asked nothing
        co_await beat();
        co_await browses(s);
        co_await beat();
    } else {
        co_await beat(2);
    }
    leaves_off(s);
}

static std::vector<const Shop*>& all_shops() {
    static std::vector<const Shop*> all;
    return all;
}
std::span<const Shop* const> shops() { return all_shops(); }
Shops::Shops(std::span<const Shop> list) {
    for (const Shop& one : list) {
        all_shops().push_back(&one);
        Talkers({&one.who, 1}, ::row<Trader>({}));
    }
}

void Trader::start() {
    shop = *std::ranges::find_if(all_shops(), [&](const Shop* one) { return one->who.kind == acts_as(); });
    Townsperson::start();
}
Sequence Trader::course() const { return rules->script ? rules->script : trades; }

void Trader::buy() {
    const Ware& ware = shop->wares[row];
    const Gift price{shop->pays, 0, ware.price_at(shop->town)};
    const bool full = ware.gives.what == Gift::item && !ware.once && owned(ware.gives) >= most;
    const bool able = !ware.level || game.party[ware.gives.whose()].level >= ware.level;
    if (ware.sold() || full || !able || !has(price)) return sound("snd_buzzer");
    const bool learns = is_skill(ware.gives) || ware.gives.what == Gift::ship_part;
    const SoundName usual = learns      ? SoundName("snd_quenby_skill_obtained")
                            : ware.once ? SoundName("snd_quenby_level_up")
                                        : SoundName("snd_bytes");
    const Reward reward{.gifts = {ware.gives}, .sound = ware.sound ? ware.sound : usual};
    // The sound starts again from its beginning if it is still playing.
    if (reward.sound == "snd_quenby_level_up") stop(reward.sound);
    chime(reward);
    take(price);
    grant(reward);
    if (ware.once) flag(ware.once) = 1;
    if (ware.also) ware.also();
}

// ---- the panel that shows the goods

static constexpr std::uint32_t orange = 0x1ba3f9, white = 0xffffff;
static int currency(const Shop& shop) { return shop.pays == Gift::astrotech ? 9699 : 9698; }
static void middle(Painter& paint, const std::string& words, double x, double y) {
    paint.text(words, x, in_row(y), small_or_number(words, white, Side::centre, Side::centre));
}
static void describe(Painter& paint, std::string words, double x, double y) {
    // The line breaks in this text are made for the cards in battle. This panel breaks the lines itself.
    const auto both_break = [](char a, char b) { return a == '\n' && b == '\n'; };
    words.erase(std::unique(words.begin(), words.end(), both_break), words.end());
    std::ranges::replace(words, '\n', ' ');
    TextLook look = small();
    look.width = (201 - x) / look.xscale;
    look.separation = line_height() / look.yscale;
    paint.text(words, x, y + layout().drop, look);
}
static void explain(Painter& paint, const Ware& ware) {
    const Gift& it = ware.gives;
    const int number = it.number();
    const bool active = it.what == Gift::skill;
    paint.sprite("spr_shop_skill_display", active, 1, 24);
    paint.sprite(active ? Sprite("spr_battle_hud_skills_active") : Sprite("spr_battle_hud_skills_support_lv1"),
                 skill_icon(it), 14, 121);
    describe(paint, active ? skill_text(it.whose(), number, 1) : support_text(number, 1), 74, 122);
    if (!active) return;
    constexpr int power = 10280, cost = 10281, least_level = 10189;
    label(paint, power, 74, 150, 0x29f1c4);
    label(paint, cost, 117, 150, 0x4400ff);
    const double under_picture = settings.language == english ? 160 : 161 + below_rim();
    label(paint, least_level, 4, under_picture, orange);
    label(paint, std::to_string(ware.level), 67, under_picture, white);
    const SkillBasics first = basics_of(it.whose(), number);
    label(paint, digits(first.power), 96, 150, white);
    label(paint, std::to_string(first.cost), 156, 150, white);
}
static void show_part(Painter& paint, const ShipPart& part) {
    paint.sprite(part.looks, part.frame, 76, part.y);
    if (part.below) paint.sprite(part.below, part.frame, 76, part.y);
}
static void draw_ware(Painter& paint, const Shop& shop, const Ware& ware, double y) {
    const Panel& it = *shop.panel;
    const Gift& gives = ware.gives;
    middle(paint, std::to_string(ware.price_at(shop.town)), it.price, y);
    if (it.also == Panel::repeats) label(paint, currency(shop), 254, y - 3 + kana_drop(), orange);
    paint.sprite("spr_items", icon_of(gives), 7, y - 8);
    if (gives.what == Gift::skill) paint.sprite("spr_battle_hud_skills_icons_active", skill_icon(gives), 10, y - 6);
    if (gives.what == Gift::support_skill)
        paint.sprite("spr_battle_hud_skills_icons_support_lv1", gives.which, 10, y - 6);
    if (it.also == Panel::counts && gives.what == Gift::item)
        middle(paint, digits(owned(gives)), 288, y);
    else if (it.also == Panel::counts)
        paint.sprite("q_exempt", 0, 271, y - 8);
    paint.text(ware.sold() ? text(sold_out) : name_of(gives), 26, in_row(y), small(white, Side::left, Side::centre));
}
void Trader::draw_screen(Painter& paint) const {
    constexpr int heart = 7806, price = 9772, owned_so_far = 9773, discount = 9703;
    if (!sells) return;
    const Panel& it = *shop->panel;
    const int hearts = hearts_of(shop->town);
    const auto line = [&](int at) { return it.top + 34 + 16 * at; };

    paint.sprite(it.look, it.frame, 1, it.top);
    paint.sprite("spr_shop_selector", it.selector, 1, line(row) - 8);
    paint.sprite("spr_discount", hearts, 320, 138);
    paint.sprite(town_of(shop->town).badge, hearts, 312, 149);
    // A long word moves to the left, so that it ends at 289 px.
    middle(paint, text(heart), std::min(281.0, 289 - label_width(heart) / 2), 164);
    label(paint, currency(*shop), it.purse_heading, it.top + 97 + kana_drop(), orange);
    label(paint, price, it.price_heading, it.top + 19, orange);
    if (it.also == Panel::counts) label(paint, owned_so_far, 275, it.top + 19, orange);
    label(paint, discount, 234, 140, orange);
    if (hearts > 1) label(paint, " -" + std::to_string(10 * (hearts - 1)) + "%", 274, 140, orange);
    middle(paint, digits(owned({shop->pays})), 292, it.top + 100);
    for (int i = 0; i < 4; ++i) draw_ware(paint, *shop, shop->wares[i], line(i));
    const Ware& chosen = shop->wares[row];
    if (is_skill(chosen.gives)) explain(paint, chosen);
    if (chosen.gives.what == Gift::ship_part) show_part(paint, *ship_part(chosen.gives.which));
}
