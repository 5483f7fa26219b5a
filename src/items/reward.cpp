#include "items/reward.h"

#include <algorithm>

#include "core/audio.h"
#include "core/state.h"
#include "overworld/affinity.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

bool lucky() {
    constexpr int events[] = {27, 325, 326, 327, 328};
    const auto waiting = std::ranges::find_if(events, [](int number) { return flag(number) == 1; });
    flag(flags::lucky_day) = waiting != std::end(events);
    if (flag(flags::lucky_day) == 0) return false;
    flag(*waiting) = 2;
    sound("snd_link");
    create("obj_lucky_event_prompt", heroine->x, heroine->y - 36, -6666);
    return true;
}

namespace {
// What is said about a find; `amount` as it was paid, 0: any.
struct Told {
    Gift::What what;
    int which, amount, text;
};
// clang-format off
constexpr Told told[] = {
    {Gift::bytes, 0, 75, 200001}, {Gift::bytes, 0, 100, 200002}, {Gift::bytes, 0, 150, 200003},
    {Gift::bytes, 0, 200, 200004}, {Gift::bytes, 0, 250, 200005}, {Gift::bytes, 0, 300, 200006},
    {Gift::bytes, 0, 350, 200007}, {Gift::bytes, 0, 400, 200008}, {Gift::bytes, 0, 500, 200009},
    {Gift::bytes, 0, 600, 200051}, {Gift::bytes, 0, 700, 200052}, {Gift::bytes, 0, 800, 200053},
    {Gift::bytes, 0, 1000, 200010}, {Gift::bytes, 0, 2000, 200011}, {Gift::bytes, 0, 4000, 200012},
    {Gift::bytes, 0, 6000, 200013}, {Gift::bytes, 0, 8000, 200014}, {Gift::bytes, 0, 10000, 200015},
    {Gift::astrotech, 0, 5, 200016}, {Gift::astrotech, 0, 10, 200017}, {Gift::astrotech, 0, 15, 200018},
    {Gift::astrotech, 0, 20, 200019}, {Gift::astrotech, 0, 25, 200020}, {Gift::astrotech, 0, 30, 200021},
    {Gift::astrotech, 0, 35, 200022}, {Gift::astrotech, 0, 40, 200023}, {Gift::astrotech, 0, 45, 200024},
    {Gift::astrotech, 0, 50, 200025}, {Gift::astrotech, 0, 60, 200026}, {Gift::astrotech, 0, 70, 200027},
    {Gift::astrotech, 0, 80, 200028}, {Gift::astrotech, 0, 90, 200029}, {Gift::astrotech, 0, 100, 200030},
    {Gift::astrotech, 0, 200, 200058},
    {Gift::skill_points, 0, 10, 200032}, {Gift::skill_points, 0, 20, 200033},
    {Gift::skill_points, 0, 25, 200034}, {Gift::skill_points, 0, 50, 200035},
    {Gift::item, 0, 0, 200047}, {Gift::item, 1, 0, 200048}, {Gift::item, 2, 0, 200049}, {Gift::item, 3, 0, 1925},
    {Gift::item, 4, 0, 1926}, {Gift::item, 5, 0, 1927}, {Gift::item, 6, 0, 1928}, {Gift::item, 7, 0, 4329},
    {Gift::item, 8, 0, 4101}, {Gift::item, 9, 0, 3231}, {Gift::item, 10, 0, 3495}, {Gift::item, 11, 0, 3490},
    {Gift::item, 12, 0, 4559}, {Gift::item, 13, 0, 4801}, {Gift::item, 13, 0, 4802},
    {Gift::item, 14, 1, 200036}, {Gift::item, 14, 2, 200055}, {Gift::item, 15, 1, 200031}, {Gift::item, 15, 2, 200054},
    {Gift::item, 16, 0, 12086}, {Gift::item, 17, 0, 12087}, {Gift::item, 18, 0, 12088}, {Gift::item, 20, 0, 12084},
    {Gift::item, 21, 0, 12085},
    {Gift::skill, 6, 0, 2489}, {Gift::skill, 7, 0, 2553}, {Gift::skill, 12, 0, 3693}, {Gift::skill, 16, 0, 4563},
    {Gift::skill, 108, 0, 5169}, {Gift::skill, 109, 0, 5170}, {Gift::skill, 110, 0, 4564}, {Gift::skill, 111, 0, 4565},
    {Gift::skill, 114, 0, 5173}, {Gift::skill, 115, 0, 5174}, {Gift::skill, 116, 0, 7215}, {Gift::skill, 117, 0, 7216},
    {Gift::skill, 118, 0, 7217},
    {Gift::support_skill, 7, 0, 210003}, {Gift::support_skill, 8, 0, 210009}, {Gift::support_skill, 9, 0, 210010},
    {Gift::support_skill, 12, 0, 2488}, {Gift::support_skill, 15, 0, 3626}, {Gift::support_skill, 18, 0, 4560},
    {Gift::support_skill, 24, 0, 210011}, {Gift::support_skill, 25, 0, 2550}, {Gift::support_skill, 29, 0, 5583},
};
// clang-format on
constexpr int new_skill = 210000, equip_it = 210004, use_booster = 4802;

bool knows_boosters() {  // she has used one, or kept one for later
    const auto raised = [](const auto& skills) {
        return std::ranges::any_of(skills, [](int level) { return level > 1; });
    };
    return stock(items::skill_booster) > 1 || std::ranges::any_of(game.skill_level, raised);
}

int paid(const Gift& one, const Reward& reward) {
    return one.amount * (reward.doubles && flag(flags::lucky_day) == 1 ? 2 : 1);
}
int& level_of(const Gift& one) { return game.skill_level[one.which / 100][one.which % 100]; }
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
        } break;
        case Gift::suit: {
            flag(flags::suits_owned + one.which) = 1;
            ++flag(flags::suits_owned);
        } break;
        case Gift::flag: flag(one.which) = amount; break;
        case Gift::count: flag(one.which) += amount; break;
        case Gift::find: game.pickup[one.which] = 1; break;
        case Gift::hearts: win_over(static_cast<Heart>(one.which), amount, 36); break;
    }
}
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
    if (reward.doubles) lucky();
    for (const Gift& one : reward.gifts) {
        const int amount = paid(one, reward);
        if (one.what <= Gift::astrotech) flag(flags::last_amount) = amount;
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
        for (const Told& row : told)
            if (row.what == one.what && row.which == one.which && (!row.amount || row.amount == paid(one, reward)) &&
                (row.text != use_booster || !knows_boosters()))
                say(row.text);
        if (one.what == Gift::support_skill) say(equip_it);
    }
    return pages;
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
    if (one.what <= Gift::item || one.what == Gift::count) add(one, -one.amount);
}
