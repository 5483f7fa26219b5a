#include "quests/quests.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <vector>

#include "core/chapters.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/texts.h"
#include "quests/giver.h"
#include "quests/records.h"
#include "runtime/catalogue.h"

namespace {
using namespace flags;
template <int number, int value = 1>
bool at_least() {
    return flag(number) >= value;
}
template <int cell>
bool carries() {
    return has(gift::item(cell));
}
constexpr int vivizavaru = 9654, station = 9655, copernicus = 9657, kepler = 9658, tycho = 9659, magnesia = 9660,
              wasteland = 9661, headquarters = 9662, silica = 9664, barrier = 9805, bandit_ship = 9849;
constexpr Quest::Line line_of(Heart town) { return {town_of(town).line}; }
constexpr Quest::Line red = line_of(Heart::red), blue = line_of(Heart::blue), green = line_of(Heart::green),
                      brown = line_of(Heart::brown), yellow = line_of(Heart::yellow), purple = line_of(Heart::purple),
                      a_combo{9812}, a_skill{9821}, support{9836}, three_parts{9853};
constexpr Condition first{.story = from(story::missions_hang)}, later{.story = from(story::home_again)};

// clang-format off
// The values of each row: flag, name, about, place, who, goals, pays, at, done, secret. Numbers in name, about and the
// lines of goals and pays are texts.
constexpr Quest rows[] = {
    {badge_quest, 9892, 9804, barrier, "spr_soldier_red_down",
     {{{7863}, at_least<badge_found>}}, {red, {9806}}, {53, 70}},
    {lens_quest, 9901, 9807, vivizavaru, "spr_npc_06", {{{7861}, at_least<lens_bought>}}, {red, {9699, 60}}},
    {mountain_quest, 9990, 9809, vivizavaru, {}, {{{9808}}}},
    {combo_quest, 1176, 9810, station, {}, {{{9811}}}, {blue, a_combo}},
    {nurse_quest, 9991, 9813, station},
    {flower_quest, 9992, 9814, station, {}, {{{10362}}, {{10363}}, {{10364}}}},
    {more_combos_quest, 1176, 9815, copernicus, {}, {{{10415}}}, {purple, a_combo}},
    {bet_quest, 9943, 9816, copernicus, {}, {{{1187, 10}}}, {purple, {7845}}},
    {cake_quest, 9993, 9818, copernicus, "spr_items_cheesecake_bar",
     {{{4340}, at_least<cakes_found, 4>}}, {a_skill}, {54, 60}, 2, true},
    {plushie_quest, 9881, 9820, copernicus, "spr_melody_down", {}, {purple, a_skill}, {55, 70}},
    {duck_quest, 9996, 9822, kepler, {}, {{{9823, 0, 1}}, {{9823, 0, 2}}, {{9823, 0, 3}}}},
    {zivus_quest, 9882, 9830, kepler, {},
     {{{10219}, [] { return records.combos >= 20; }}}, {yellow, a_combo, a_skill}, {55, 69}},
    {viriv_quest, 9972, 9831, tycho, "spr_ks_npc_yarrow", {{{9832}, at_least<engineer_asked>}}, {green, {9833}}},
    {thirst_quest, 9966, 9834, tycho, "spr_ch3_npc_15",
     {{{3736}, carries<items::super_energ>},
      {{3737}, carries<items::hyper_energ>},
      {{3738}, carries<items::master_energ>}},
     {green, {9806}}},
    {teacher_quest, 9967, 9835, tycho, {}, {{{1187, 20}}}},
    {quiz_quest, 9968, 9837, tycho, "spr_famous", {}, {green, support}},
    {vavors_match, 9880, 9838, tycho, "spr_vavor_down", {}, {a_skill}, {55, 70}},
    {coach_quest, 9952, 9839, headquarters, {}, {{{9840}}, {{9841}, at_least<coach_quest, 2>}}, {{9842}}, {54, 70}, 3},
    {handshake_quest, 9975, 9843, silica, "spr_ch4_npc_1", {}, {brown, {3745}, {7843}}},
    {keystone_quest, 9975, 9845, silica, {},
     {{{9846, 0, 1}, at_least<first_keystone>}, {{9846, 0, 2}, at_least<second_keystone>}, {{9847}}},
     {brown, a_skill, {9698, 10000}}},
    {.flag = bandits_mission, .name = 9848, .about = 9850, .place = bandit_ship, .who = "spr_bandit_p", .pays = {blue},
     .post = {8606, "3891-3893", first}},
    {.flag = lost_crates, .name = 9965, .about = 9852, .place = wasteland, .who = "spr_npc_engineer_f2",
     .goals = {{{7869, 0, 1}}, {{7869, 0, 2}}, {{7869, 0, 3}}}, .pays = {blue, three_parts},
     .post = {8607, "3894-3896", first}},
    {.flag = ranch_hunt, .name = 9958, .about = 9854, .place = kepler, .who = "spr_ch3_npc_1",
     .post = {8608, "3897-3899", first}},
    {.flag = dragon_hunt, .name = 10004, .about = 9855, .place = wasteland, .who = "spr_npc_12",
     .post = {8609, "8611-8615", later}},
    {.flag = miners_mission, .name = 9856, .about = 9857, .place = bandit_ship, .who = "spr_bandit_p_ex",
     .pays = {blue}, .post = {8610, "8616-8621", later}},
    {.flag = tower_mission, .name = 12112, .about = 12113, .place = tycho, .who = "spr_ravager_idle", .pays = {green},
     .at = {55, 70}, .post = {11077, "11078-11084", after_the_end, true}},
    {.flag = trail_mission, .name = 12114, .about = 12115, .place = magnesia, .who = "spr_mystery_enemy",
     .pays = {blue}, .at = {54, 73}, .post = {10619, "10620-10626", after_the_end, true}},
    // New quests must be added here, at the end: the position in this list decides the icon in the quest log.
};
// clang-format on
static_assert(all_differ(rows, &Quest::flag, &Quest::about));

// What the row of a quest leaves out follows from its giver.
void fill_in(Quest& quest, const Giver& giver) {
    if (!quest.who) quest.who = info(giver.who.kind).sprite;
    std::vector<Gift> asked(giver.wants.begin(), giver.wants.end());
    for (const FlagIs& one : giver.met.flags) asked.push_back(gift::sets(one.number, static_cast<int>(one.value.low)));
    if (quest.goals.empty())
        for (const Gift& one : giver.wants) quest.goals.add({line_for(one)});
    auto next = asked.begin();
    for (std::size_t i = 0; i < quest.goals.count; ++i)
        if (Quest::Goal& goal = quest.goals.items[i]; !goal.own) {
            if (next == asked.end())
                throw std::logic_error("quest " + std::to_string(quest.flag) + " has more goals than its giver");
            goal.what = *next++;
        }
    if (!quest.pays.empty()) return;
    std::vector<Gift> paid(giver.gives.gifts.begin(), giver.gives.gifts.end());
    std::stable_partition(paid.begin(), paid.end(), [](const Gift& one) { return one.what == Gift::hearts; });
    for (const Gift& one : paid) {
        if (quest.pays.count == quest.pays.items.size())
            throw std::logic_error("quest " + std::to_string(quest.flag) +
                                   " pays more than the log has lines for: give it `pays` of its own");
        quest.pays.add(line_for(one));
    }
}
}
std::string Quest::Line::words() const {
    return (amount ? std::to_string(amount) + ' ' : "") + ::text(text) + (number ? ' ' + std::to_string(number) : "");
}
Quest::Line line_for(const Gift& one) {
    switch (one.what) {
        case Gift::bytes: return {9698, one.amount};
        case Gift::astrotech: return {9699, one.amount};
        case Gift::item: return {item_name(one.which)};
        case Gift::skill: return a_skill;
        case Gift::support_skill: return support;
        case Gift::ship_part: return three_parts;
        case Gift::hearts: return line_of(static_cast<Heart>(one.which));
        default: return {};
    }
}
std::span<const Quest> quests() {
    static const std::vector<Quest> all = [] {
        std::vector<Quest> log(std::begin(rows), std::end(rows));
        for (const Giver* giver : givers())
            if (const auto quest = std::ranges::find(log, giver->quest, &Quest::flag); quest != log.end())
                fill_in(*quest, *giver);
        return log;
    }();
    return all;
}
std::span<const Quest> missions() {
    static const std::vector<Quest> all = [] {
        std::vector<Quest> hung;
        std::ranges::copy_if(quests(), std::back_inserter(hung), [](const Quest& one) { return one.post.title > 0; });
        return hung;
    }();
    return all;
}
bool Quest::met(const Goal& goal) const { return goal.own ? goal.own() : has(goal.what) || is_done(*this); }
bool is_done(const Quest& quest) { return flag(quest.flag) == quest.done; }
int quests_done() { return static_cast<int>(std::ranges::count_if(quests(), is_done)); }
