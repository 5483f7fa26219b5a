#include "battle/skills/table.h"

#include <algorithm>
#include <stdexcept>

#include "battle/engine/ally.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "core/watch.h"

namespace {
struct SkillRow {
    int name;
    std::array<int, 4> text;  // numbers of the texts, by level; 0: the same text as for level 1
    int sp;
    std::array<double, 4> power;
    std::array<const char*, 4> before{};  // by level: a value such as "+2", shown before the text
};
constexpr std::array<std::array<SkillRow, skills_each>, 2> table{{
    {{
        {7647, {7648}, 10, {10, 15, 30, 50}},                             // gunsaber
        {7649, {7650}, 30, {30, 40, 50, 60}},                             // echo slash
        {7651, {7652}, 20, {0, 0, 0, 0}, {"+2", "+3", "+4", "+5"}},       // holo shield
        {7653, {7654}, 15, {10, 15, 20, 30}},                             // photon cannon
        {7655, {7656}, 20, {20, 30, 60, 90}, {"30", "40", "50", "50"}},   // stun grenade
        {7657, {7658}, 35, {40, 50, 60, 80}},                             // laser barrage
        {7659, {7660}, 45, {10, 15, 20, 25}},                             // moonlight dive
        {7661, {7662}, 25, {25, 35, 55, 110}, {"40", "45", "50", "55"}},  // flame grenade
        {7663, {7664}, 30, {50, 60, 80, 100}},                            // drain claw
        {7665, {7666}, 25, {20, 30, 40, 60}},                             // mirror blade
        {7667, {7668}, 40, {50, 60, 70, 80}},                             // boomerang
        {7669, {7670}, 35, {70, 80, 90, 100}, {"50", "60", "70", "70"}},  // gravity knuckle
        {7671, {7672}, 25, {45, 55, 75, 120}, {"40", "50", "60", "70"}},  // aqua grenade
        {7673, {7674}, 30, {60, 70, 80, 110}},                            // blade gauntlets
        {7675, {7676}, 40, {80, 90, 100, 130}},                           // plasma cage
        {7677, {7678}, 50, {50, 60, 70, 100}},                            // levistone piercer
        {7679, {7680}, 60, {15, 30, 45, 60}},                             // soul gun
        {7681, {7682}, 40, {40, 50, 60, 80}},                             // astro kick
        {7683, {7684}, 50, {100, 140, 180, 220}},                         // cheesecake bomb
        {7685, {7686}, 55, {80, 100, 120, 160}},                          // relic sword
    }},
    {{
        {7687, {7688}, 20, {20, 25, 40, 80}},                        // phase punch
        {7689, {7690}, 50, {75, 85, 95, 105}},                       // vortex
        {7691, {7652}, 20, {0, 0, 0, 0}, {"+2", "+3", "+4", "+5"}},  // energy shield
        {7692, {7693}, 30, {40, 50, 60, 80}},                        // bolt blast
        {7694, {7695}, 50, {120, 135, 150, 165}},                    // geyser
        {7696, {7697}, 20, {4, 8, 12, 16}},                          // ki barrage
        {7698, {7699}, 30, {45, 55, 65, 75}},                        // photon field
        {7700, {7701}, 25, {50, 65, 80, 95}},                        // antisaber
        {7702, {7703}, 35, {20, 25, 30, 40}},                        // shuriken
        {7704, {7705}, 15, {15, 25, 35, 45}},                        // phantom strike
        {7706, {7707}, 50, {15, 30, 45, 60}},                        // nebula grenade
        {7708, {7709}, 35, {30, 40, 50, 80}},                        // cosmic rift
        {7710, {7711}, 60, {130, 140, 150, 160}},                    // spirit axe
        {7712, {7713, 10192, 10193, 12377}, 70, {0, 0, 0, 0}},       // astral aura
        {7714, {7715}, 40, {70, 80, 90, 100}},                       // nightingale
        {7716, {7717, 10194, 10195, 12378}, 70, {0, 0, 0, 0}},       // judgement
        {7718, {7719}, 25, {40, 50, 60, 80}},                        // monster essence
        {7720, {7721}, 35, {20, 30, 40, 50}},                        // berserker
        {7722, {7723}, 45, {85, 95, 105, 125}},                      // atomic blaster
        {7724, {7725}, 70, {150, 160, 170, 180}},                    // excalibur
    }},
}};

const SkillRow* find(Who who, int number) {
    return number >= 0 && number < skills_each ? &table[who][number] : nullptr;
}
int level_of(Who who, int number) { return std::clamp(game.skill_level[who][number], 0, 4); }
int& trained(const std::string& name) {
    const bool his = name.starts_with("him.");
    if (!his && !name.starts_with("her.")) throw std::invalid_argument(name + " is no skill, her.7 or him.1 is");
    const auto number = static_cast<std::size_t>(given_number(name.substr(4)));
    return game.skill_level[his ? him : her].at(number);
}
template <class List>
auto by_level(const List& list, int level) {
    const auto own = list[std::clamp(level, 1, static_cast<int>(list.size())) - 1];
    return own ? own : list[0];
}

struct Card {
    int name;
    std::array<int, 5> text;
    std::array<const char*, 5> words{};  // by level: a value such as "+10", shown before or behind the text
    // in_front_unless_japanese: the Japanese texts, one for each level, already contain the number.
    enum { in_front, behind, in_front_unless_japanese } place = in_front;
};
constexpr std::array<Card, support_skills> card_table{{
    {7726,
     {7727, 10497, 10498, 10499, 10500},
     {"+10", "+20", "+30", "+40", "+50"},
     Card::in_front_unless_japanese},                     // healing
    {7728, {7729}, {"+10", "+20", "+30", "+40", "+50"}},  // SP
    {7730, {7731}, {"+5", "+10", "+15", "+20", "+25"}},   // power up
    {7732, {7652}, {"+1", "+2", "+3", "+4", "+5"}},       // shields
    {7733,
     {7734, 10493, 10494, 10495, 10496},
     {"-5", "-10", "-15", "-20", "-25"},
     Card::in_front_unless_japanese},                                            // weaken
    {7735, {7736, 7737, 10319, 10320, 10321}},                                   // shields to power
    {7738, {7739, 10322, 10323, 10324, 10325}},                                  // multiplier
    {7740, {7741, 7742, 10331, 10332, 10333}},                                   // force blast
    {7743, {7744}},                                                              // saber plus
    {7745, {7746}, {" +5%", " +10%", " +15%", " +20%", " +25%"}, Card::behind},  // meter
    {7747, {7748}, {"10", "20", "33", "40", "50"}},                              // reflex
    {7749, {7750, 10334, 10335, 10336, 10337}},                                  // bytes
    {7751, {7752, 10338, 10339, 10340, 10341}},                                  // astrotech
    {7753, {7754, 10342, 10343, 10344, 10345}},                                  // experience
    {7755, {7756, 10346, 10347, 10348, 10349}},                                  // sacrifice
    {7757, {7758, 10350, 10351, 10352, 10353}},                                  // crossfire
    {7759, {7760, 10354, 10355, 10356, 10357}},                                  // buster plus
    {7761, {7762}},                                                              // wild card
    {7763, {7764, 10358, 10359, 10360, 10361}},                                  // lock-on
    {7765, {7766}, {"20", "25", "30", "35", "40"}},                              // jackpot
    {7767, {7768}},                                                              // Viriv burst
    {7769, {7770}},                                                              // invisibility
    {7771, {7772}},                                                              // voltage gate
    {7773, {7774}},                                                              // SP refund
    {7775, {7776}},                                                              // crimson aura
    {7777, {7778}},                                                              // vital aura
    {7779, {7780}},                                                              // pyro gate
    {7781, {7782}},                                                              // reload
    {7783, {7784}},                                                              // dragon's call
    {7785, {7786}},                                                              // ancient venom
}};
const Card* find(int card, int level) {
    const bool known = card >= 0 && card < support_skills && (card >= first_red || (level >= 1 && level <= 5));
    return known ? &card_table[card] : nullptr;
}
}

int support_level(int card) { return game.support[card].level; }
std::string skill_name(Who who, int number) {
    const SkillRow* row = find(who, number);
    return row ? text(row->name) : "Default Skill";
}
std::string skill_text(Who who, int number, int level) {
    const SkillRow* row = find(who, number);
    if (!row) return "Default Description";
    if (level == 0) level = level_of(who, number);
    const char* before = by_level(row->before, level);
    return (before ? before : "") + text(by_level(row->text, level));
}
double power_of(Who who, int number) {
    const SkillRow* row = find(who, number);
    const int level = row ? level_of(who, number) : 0;
    if (level == 0) return 0;
    double power = row->power[level - 1];
    if (who == her && number == hers::echo_slash) power += 10 * battle.fight.echo;
    if (who == her && number == hers::astro_kick) power += game.heroine().level;
    if (who == him && number == his::shuriken && in_battle()) power += 5 * game.dereze().shields;
    if (who == him && number == his::nebula_grenade) power += battle.party[him].meter();
    return power;
}
SkillBasics basics_of(Who who, int number) {
    const SkillRow* row = find(who, number);
    return row ? SkillBasics{row->power[0], row->sp} : SkillBasics{};
}
double& gumdrops_of(Who who, int number) {
    constexpr int of_first_skill[] = {400, 420};  // numbers of flags
    return flag(of_first_skill[who] + number);
}
int cost_of(Who who, int number) {
    const SkillRow* row = find(who, number);
    if (!row) return 0;
    const double savers = std::clamp(flag(flags::thrift_worn) + gumdrops_of(who, number), 0.0, 1000.0);
    const int cost = row->sp - 5 * static_cast<int>(savers);
    if (who == him && number == his::vortex) return std::max(5, cost - 10 * battle.fight.vortex);
    return who == him && number == his::excalibur && battle.fight.excalibur > 0 ? cost + 20 : cost;
}

// Run files read and set the level of a skill as "skill.her.7" (the heroine's) or "skill.him.1" (Dereze's).
static const Watches here{{
    {"skill.", [](const std::string& rest) { return std::to_string(trained(rest)); },
     [](const std::string& rest, const std::string& level) { trained(rest) = static_cast<int>(given_number(level)); }},
}};

std::string support_name(int card) {
    const Card* one = find(card, 1);
    return one ? text(one->name) : "Default Support Skill";
}
std::string support_text(int card, int level) {
    const Card* one = find(card, level);
    if (!one) return "";
    const char* words = by_level(one->words, level);
    if (one->place == Card::in_front_unless_japanese && settings.language != japanese)
        return words + text(one->text[0]);
    const std::string& said = text(by_level(one->text, level));
    if (!words || one->place == Card::in_front_unless_japanese) return said;
    return one->place == Card::behind ? said + words : words + said;
}
int support_price(int card, int level) {
    constexpr int prices[] = {25, 75, 150, 250};
    return card < first_red && level >= 1 && level <= 4 ? prices[level - 1] : 0;
}
