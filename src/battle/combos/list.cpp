#include "battle/combos/list.h"

#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/table.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/texts.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"

static std::vector<Combo>& all_combos() {
    static std::vector<Combo> all;
    return all;
}
Combos::Combos(std::initializer_list<Combo> rows) {
    std::vector<Combo>& all = all_combos();
    for (const Combo& one : rows) {
        const auto at = std::ranges::lower_bound(all, one.number, {}, &Combo::number);
        if (at != all.end() && at->number == one.number)
            mistake([number = one.number] { return "two combos have number " + std::to_string(number); });
        all.insert(at, one);
    }
}
const Combo& combo_row(int number) { return all_combos()[std::clamp(number, 0, combo_count() - 1)]; }
int combo_count() { return static_cast<int>(all_combos().size()); }

static int match(std::array<int, 3> picks) {
    std::ranges::sort(picks);
    for (int combo = 0; combo < combo_count(); ++combo)
        for (std::array<int, 3> recipe : combo_row(combo).recipes) {
            std::ranges::sort(recipe);
            if (recipe == picks) return combo;
        }
    using enum combos::Number;
    return game.story < story::guardian_beaten
               ? tavi_force
               : rng.one_of({tavi_overdrive, tavi_overdrive, tavi_overdrive, tavi_force});
}
int combo_of(std::array<int, 3> picks) {
    const int combo = match(picks);
    log_for_owner(decimal(combo));
    return combo;
}
std::array<int, 3> combo_skills(int combo) {
    // A combo without a recipe is made by any three skills that make no other combo. These three are an example.
    constexpr std::array<int, 3> any_three{hers::gunsaber, hers::echo_slash, hers::photon_cannon};
    const auto& recipes = combo_row(combo).recipes;
    return recipes.empty() ? any_three : *recipes.begin();
}
std::string combo_name(int combo) { return text(combo_row(combo).name); }
std::string combo_text(int combo) {
    std::string all;
    for (const int words : combo_row(combo).words) all += (all.empty() ? "" : " ") + text(words);
    return all;
}
std::vector<std::string> combo_recipe(int combo) {
    std::vector<std::string> lines;
    if (combo_row(combo).recipes.empty()) return lines;
    for (const int skill : combo_skills(combo)) lines.push_back(skill_name(her, skill));
    if (const int any = combo_row(combo).third) lines.back() = text(any);
    return lines;
}
double combo_power(int combo) {
    const Combo& how = combo_row(combo);
    if (!how.damage) return 0;
    const Member& me = game.heroine();
    ComboInput best = combo_input({.hp = 4000});  // the target's HP: from 4000 on, Starlight Slash is strongest
    best.hp = me.hp_max;
    best.sp = 100;
    best.shields = me.shields_max;
    best.critical = true;
    best.factor = how.best_factor;
    double sum = 0;
    for (int hit = 1; hit <= how.hits; ++hit) sum += how.damage(best, hit);
    return std::floor(sum + 0.5);
}
int combo_uses(int combo) { return static_cast<int>(flag(combo_row(combo).uses)); }
void learn_combo(int combo) {
    if (combo_uses(combo) == 0) flag(combo_row(combo).uses) = 1;
}
void count_combo(int combo) {
    constexpr int enough = 7;
    ++flag(combo_row(combo).uses);
    ++flag(flags::combos_used);
    if (flag(flags::combo_quest) == flags::quest_open && flag(flags::combos_shown) < enough)
        ++flag(flags::combos_shown);
}
