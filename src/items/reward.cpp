#include "items/reward.h"

#include <algorithm>

#include "core/audio.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

void spend_lucky_event() {
    const auto waiting = std::ranges::find_if(lucky_events, [](int number) { return flag(number) == 1; });
    flag(flags::lucky_day) = waiting != std::end(lucky_events);
    if (flag(flags::lucky_day) == 0) return;
    flag(*waiting) = 2;
    for (const int number : lucky_events) log_for_owner(decimal(flag(number)));
    sound("snd_link");
    create("obj_lucky_event_prompt", heroine->x, heroine->y - 36, depths::rising_words);
}

namespace {
// The text that is shown for each gift. Nothing is said about a gift that has no row here.
struct GiftText {
    Gift what;
    int text;
};
using namespace gift;
using namespace items;
constexpr int any = 0;
// clang-format off
constexpr GiftText gift_texts[] = {
    {bytes(75), 200001}, {bytes(100), 200002}, {bytes(150), 200003}, {bytes(200), 200004}, {bytes(250), 200005},
    {bytes(300), 200006}, {bytes(350), 200007}, {bytes(400), 200008}, {bytes(500), 200009}, {bytes(600), 200051},
    {bytes(700), 200052}, {bytes(800), 200053}, {bytes(1000), 200010}, {bytes(2000), 200011}, {bytes(4000), 200012},
    {bytes(6000), 200013}, {bytes(8000), 200014}, {bytes(10000), 200015},
    {astrotech(5), 200016}, {astrotech(10), 200017}, {astrotech(15), 200018}, {astrotech(20), 200019},
    {astrotech(25), 200020}, {astrotech(30), 200021}, {astrotech(35), 200022}, {astrotech(40), 200023},
    {astrotech(45), 200024}, {astrotech(50), 200025}, {astrotech(60), 200026}, {astrotech(70), 200027},
    {astrotech(80), 200028}, {astrotech(90), 200029}, {astrotech(100), 200030}, {astrotech(200), 200058},
    {skill_points(10), 200032}, {skill_points(20), 200033}, {skill_points(25), 200034}, {skill_points(50), 200035},
    {item(energ, any), 200047}, {item(super_energ, any), 200048}, {item(hyper_energ, any), 200049},
    {item(master_energ, any), 1925}, {item(legend_energ, any), 1926}, {item(soul_saver, any), 1927},
    {item(battle_mint, any), 1928}, {item(sour_candy, any), 4329}, {item(gumdrop, any), 4101},
    {item(cheesecake_bar, any), 3231}, {item(revival_fluid, any), 3495}, {item(elixir, any), 3490},
    {item(holo_fluid, any), 4559}, {item(skill_booster, any), 4801}, {item(skill_booster, any), 4802},
    {item(hp_booster, 1), 200036}, {item(hp_booster, 2), 200055}, {item(shield_booster, 1), 200031},
    {item(shield_booster, 2), 200054}, {item(ez_stun, any), 12086}, {item(ez_burn, any), 12087},
    {item(ez_meter, any), 12088}, {item(super_elixir, any), 12084}, {item(second_wind, any), 12085},
    {skill(hers::moonlight_dive), 2489}, {skill(hers::flame_grenade), 2553}, {skill(hers::aqua_grenade), 3693},
    {skill(hers::soul_gun), 4563}, {skill(his::shuriken), 5169}, {skill(his::phantom_strike), 5170},
    {skill(his::nebula_grenade), 4564}, {skill(his::cosmic_rift), 4565}, {skill(his::nightingale), 5173},
    {skill(his::judgement), 5174}, {skill(his::monster_essence), 7215}, {skill(his::berserker), 7216},
    {skill(his::atomic_blaster), 7217},
    {support_skill(cards::veltrix_force), 210003}, {support_skill(cards::saber_plus), 210009},
    {support_skill(cards::meter_charge), 210010}, {support_skill(cards::astrotech_boost), 2488},
    {support_skill(cards::crossfire), 3626}, {support_skill(cards::lock_on), 4560},
    {support_skill(cards::crimson_aura), 210011}, {support_skill(cards::vital_aura), 2550},
    {support_skill(cards::ancient_venom), 5583},
};
// clang-format on
constexpr int new_skill = 210000, equip_it = 210004;

int paid(const Gift& one, const Reward& reward) {
    return one.amount * (reward.doubles && flag(flags::lucky_day) == 1 ? 2 : 1);
}
bool is_currency(const Gift& one) {
    return one.what == Gift::bytes || one.what == Gift::skill_points || one.what == Gift::astrotech;
}
int& level_of(const Gift& one) { return game.skill_level[one.whose()][one.number()]; }
void add(const Gift& one, int amount) {
    switch (one.what) {
        case Gift::bytes: game.bytes += amount; break;
        case Gift::skill_points: game.skill_points += amount; break;
        case Gift::astrotech: game.astrotech += amount; break;
        case Gift::item: stock(one.which) += amount; break;
        case Gift::skill: level_of(one) = std::max(level_of(one), 1); break;
        case Gift::support_skill: game.support[one.which].owned = true; break;
        case Gift::ship_part: {
            flag(one.which) = 1;
            ++flag(flags::ship_parts);
            show_ship_album();
        } break;
        case Gift::suit: {
            flag(flags::suits_owned + one.which) = 1;
            ++flag(flags::suits_owned);
        } break;
        case Gift::flag: flag(one.which) = amount; break;
        case Gift::count: flag(one.which) += amount; break;
        case Gift::find: game.pickup[one.which] = 1; break;
        case Gift::hearts: win_over(static_cast<Heart>(one.which), amount, one.up); break;
    }
}
}

void show_ship_album() {
    if (flag(flags::ship_part_shown) == 0) stock(items::ship_album) = flag(flags::ship_part_shown) = 1;
}

static std::vector<Reward>& others() {
    static std::vector<Reward> all;
    return all;
}
OtherRewards::OtherRewards(std::initializer_list<Reward> list) { others().insert(others().end(), list); }
std::span<const Reward> other_rewards() { return others(); }

void chime(const Reward& reward) {
    if (reward.strange) {
        sound("snd_quenby_phantom_sound");
        sound("snd_link");
    } else if (reward.sound) {
        sound(reward.sound);
    } else if (!reward.gifts.empty()) {
        const Gift& first = *reward.gifts.begin();
        const bool learns = first.what == Gift::skill || first.what == Gift::support_skill ||
                            (first.what == Gift::item && first.which == items::skill_booster);
        sound(first.what == Gift::bytes ? SoundName("snd_bytes")
              : learns                  ? SoundName("snd_quenby_skill_obtained")
                                        : SoundName("snd_quenby_item_obtained"));
    }
}
void grant(const Reward& reward) {
    if (reward.doubles) spend_lucky_event();
    for (const Gift& one : reward.gifts) {
        const int amount = paid(one, reward);
        if (is_currency(one) && !reward.words) flag(flags::last_amount) = amount;
        add(one, amount);
    }
}
std::vector<Page> words_of(const Reward& reward) {
    if (reward.words) return reward.words.read();
    std::vector<Page> pages;
    const auto say = [&](int text) { pages.emplace_back().text = text; };
    for (const Gift& one : reward.gifts) {
        const bool skill = one.what == Gift::skill || one.what == Gift::support_skill;
        if (skill) say(new_skill);
        for (const GiftText& row : gift_texts)
            if (same_kind(row.what, one) && (row.what.amount == any || row.what.amount == paid(one, reward)))
                say(row.text);
        if (one.what == Gift::support_skill) say(equip_it);
    }
    return pages;
}
Script<> told_of(const Reward& reward, const char* file, int line) {
    co_await beat(5, file, line);
    talk(words_of(reward));
    co_await heard(5, file, line);
}

double owned(const Gift& one) {
    switch (one.what) {
        case Gift::bytes: return game.bytes;
        case Gift::skill_points: return game.skill_points;
        case Gift::astrotech: return game.astrotech;
        case Gift::item: return stock(one.which);
        case Gift::skill: return level_of(one);
        case Gift::support_skill: return game.support[one.which].owned;
        case Gift::suit: return flag(flags::suits_owned + one.which);
        case Gift::ship_part:
        case Gift::flag:
        case Gift::count: return flag(one.which);
        case Gift::find: return game.pickup[one.which];
        case Gift::hearts: return flag(hearts_flag(static_cast<Heart>(one.which)));
    }
    return 0;
}
bool has(const Gift& one) { return owned(one) >= one.amount; }
void take(const Gift& one) {
    if (is_currency(one) || one.what == Gift::item || one.what == Gift::count) add(one, -one.amount);
}
