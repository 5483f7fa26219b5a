#include <algorithm>
#include <array>
#include <numeric>
#include <string>
#include <vector>

#include "battle/combos/list.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "battle/hud/hud.h"
#include "battle/skills/table.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/towns.h"
#include "core/watch.h"
#include "items/reward.h"
#include "menus/codex.h"
#include "menus/pause.h"
#include "overworld/titles.h"
#include "painting/paint.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "runtime/log.h"

// The four sections of the codex: enemies, combos, records and quests.
namespace {
using namespace foes;
// ---- enemies: which forms of each the heroine has met, and their attacks

struct Strike {
    int name;  // a text number
    const char* attack;
    std::array<double, 3> shown_power{};  // power to show for base, EX and ZX; 0: the attack's real power
};
constexpr double better_armour = -1;
constexpr int enemies_title = 7801;
struct Entry {
    int id, with = 0;                          // with: a second enemy, shown beside the first and counted with it
    Few<Strike, 4> strikes = {}, higher = {};  // higher: attacks of the EX and ZX forms, if different
    double x = 257, y = 152, pace = 2.0 / 15;
    Tiers<Sprite> look = {};  // the enemy's sprite, if it is not the one from battle
};
// clang-format off
constexpr Entry entries[] = {
    {.id = hyperbee, .strikes = {{9577, "tackle"}, {9578, "hyperdash"}}, .pace = 0.2},
    {.id = grimrock, .strikes = {{9579, "rock blast"}, {9580, "meteor shower"}}, .pace = 0.1},
    {.id = moleculoid, .strikes = {{9581, "firestrike"}, {9582, "vortex burst"}, {9583, "heat barrage"}}, .pace = 0.2},
    {.id = riptide, .strikes = {{9584, "shark field"}, {9585, "aqua jet"}}},
    {.id = specter, .strikes = {{9586, "reflect orb"}, {9587, "field orb"}, {9588, "item eater"}}},
    {.id = avirell, .strikes = {{9589, "talon flurry"}}, .pace = 0.2},
    {.id = kaprosaur, .strikes = {{9590, "draining bite"}, {9591, "poison field"}}, .pace = 0.2},
    {.id = hydravine, .strikes = {{9592, "vine slash"}, {9593, "thorn storm"}}, .x = 261, .y = 162},
    {.id = replia, .strikes = {{9594, "serpents tail"}}, .y = 162},
    {.id = pyrowyrm, .strikes = {{9598, "flamethrower"}, {9599, "sandworm"}}, .y = 166},
    {.id = slinky, .strikes = {{9601, "rat stampede"}, {9602, "bouncy mouse"}}, .pace = 0.1},
    {.id = kerberos, .strikes = {{9603, "eternal flame"}, {9604, "molten meteor"}, {9605, "lava field"}}, .y = 166},
    {.id = psychozoa, .strikes = {{9607, "drench field"}, {9608, "psycho bubble"}}, .x = 258, .y = 158},
    {.id = xenotaur, .strikes = {{9609, "mythos spear"}, {9611, "skill seal"}}, .y = 180},
    {.id = battle_bot, .strikes = {{9612, "bit wave", {50, 100, 150}}}},
    {.id = bandit, .with = bandit_leader, .strikes = {{9613, "thousand dagger"}, {9614, "rocket strike"}}, .x = 275},
    {.id = vessel, .strikes = {{9615, "lockdown shot"}, {9617, "mecha madness"}}, .y = 166},
    {.id = heavy_vessel, .strikes = {{9618, "shield thrust"}, {9620, "cross katana"}, {9617, "heavy mecha madness"}},
     .y = 166},
    {.id = lumiknight, .strikes = {{9621, "soul eater"}, {9622, "cutting edge"}}},
    {.id = saros, .strikes = {{9623, "armor up", {better_armour}}, {9624, "spear of justice"}},
     .higher = {{9646, "chemical flurry"}, {9647, "phantom spear"}, {9611, "seal of Saros"}}},
    {.id = ravager, .with = ravager_leader,
     .strikes = {{12132, "photon blade"}, {12135, "micro bomb"}, {12133, "raid wing"}}, .x = 281,
     .pace = 0.1},
    {.id = corruptoid, .strikes = {{12129, "sentry slash"}}},
    {.id = chronos, .strikes = {{9625, "feint dash"}, {9626, "lightning"}, {9627, "crystal anguish"},
                              {9628, "laser beam"}}, .x = 259, .y = 160},
    {.id = murk_slayer, .strikes = {{9629, "phase punch"}, {9630, "samurai ki"}, {9631, "photon field"},
                                  {9632, "murk buster"}}},
    {.id = rozir, .strikes = {{9633, "star beam"}, {9634, "buzzsaw boomerang"}, {9635, "holo flurry"}}},
    {.id = vavor, .strikes = {{9636, "bullet punch"}, {9637, "drone flurry"}}, .look = "spr_vavor_idle"},
    {.id = revaze, .strikes = {{9638, "spinring"}, {9639, "plasma cage"}}, .look = "spr_melody_idle"},
    {.id = zivu, .strikes = {{9619, "shield eater"}, {9641, "levistone piercer"}, {9640, "rumble blast"}},
     .look = "spr_zivu_idle"},
    {.id = guardia, .strikes = {{9642, "relic sword"}, {9643, "telekinesis"}, {9644, "cosmic rift"}}, .y = 160},
    {.id = chaos, .strikes = {{9648, "quantum flurry"}, {9649, "resonance wave"}, {9650, "ultimate chaos"},
                            {9611, "seal of Chaos"}}, .y = 180},
    {.id = necromia, .strikes = {{12131, "mind crush"}, {12126, "necro blast"}}, .y = 174},
};
// clang-format on
static_assert(all_differ(entries, &Entry::id));
const Entry& entry_of(int number) { return entries[std::clamp(number, 0, static_cast<int>(std::size(entries)) - 1)]; }
int seen(const Entry& one) { return static_cast<int>(std::clamp(flag(species(one.id).seen), 0.0, 3.0)); }

Sprite look_of(const Entry& entry, int id, std::size_t tier) {
    if (id == murk_slayer && game.story < story::the_end) tier = 0;  // no EX or ZX form before the end
    if (entry.look[tier]) return entry.look[tier];
    const Species& kin = species(id);
    return kin.idle[tier] ? kin.idle[tier] : info(kin.type[tier]).sprite;
}
void draw_enemy(Painter& paint, const Entry& entry, std::size_t tier, double picture) {
    constexpr Tiers<Sprite> star = "spr_holostar";
    if (entry.id == rozir)
        for (const double x : {237, 277}) paint.sprite(star[tier], picture, x, 124);
    paint.sprite(look_of(entry, entry.id, tier), picture, entry.x, entry.y);
    if (entry.with) paint.sprite(look_of(entry, entry.with, tier), picture, 514 - entry.x, entry.y);
}
void draw_ability(Painter& paint, Ability what) {
    if (what == Ability::none) return;
    paint.sprite("spr_database_abilities", look_of(what).name_plate, 25, 156);
    label(paint, look_of(what).name, 37, 158);
}
double power_in(const Strike& one, std::size_t form) {
    const Attack* how = attack(one.attack);
    return one.shown_power[form] != 0 ? one.shown_power[form] : how ? how->power[form] : 0;
}
void draw_deeds(Painter& paint, const Entry& entry, int tier) {
    const int id = entry.id + tier;
    const auto form = static_cast<std::size_t>(tier);
    if (tier > 0) paint.sprite("spr_exzx", 3 + tier, 290, 159);
    label(paint, name_of(id), 26, 108);
    double y = 118;
    for (const Strike& one : tier > 0 && !entry.higher.empty() ? entry.higher : entry.strikes) {
        label(paint, one.name, 37, y);
        const double power = power_in(one, form);
        if (power != 0) label(paint, power == better_armour ? "DEF+" : digits(power), 176, y);
        y += 10;
    }
    const Species& kin = species(id);
    label(paint, digits(kin.hp[form]), 170, 108);
    label(paint, std::to_string(kin.exp[form]), 176, 158);
    if (kin.able_from > 0 && tier >= kin.able_from) draw_ability(paint, kin.ability);
}
Vec cell(int number, int columns, double left, double step) {
    return {left + step * (number % columns), 32.0 + 21 * (number / columns)};
}
void draw_cursor(Painter& paint, Vec at) {
    paint.sprite("spr_main_cursor", controller->cursor_picture, at.x + 2.5, at.y + 2);
}

void draw_enemies(Painter& paint, const Codex& at) {
    constexpr int hp = 10197, power = 10280, exp = 10200, next_form = 9702, kinds[] = {9700, 10293, 9701};
    constexpr std::uint32_t pink = 0x8b52ee, inks[] = {pink, 0xdb8b9c, 0x41d5ff};
    const auto place = [](int number) { return cell(number, 11, 89, 20); };
    const int count = static_cast<int>(std::size(entries)), number = std::clamp(at.entry(), 0, count - 1);
    const Entry& entry = entry_of(number);
    const bool met = seen(entry) > at.form;
    paint.sprite("spr_database_stats", 0, 0, 0);
    if (met) draw_enemy(paint, entry, static_cast<std::size_t>(at.form), at.frames * entry.pace);
    paint.sprite("spr_database", 0, 0, 0);
    for (int i = 0; i < count; ++i)
        if (seen(entries[i]) > 0) paint.sprite("spr_enemy_icons", i, place(i).x, place(i).y);
    draw_cursor(paint, place(number));
    if (met) draw_deeds(paint, entry, at.form);
    if (species(entry.id).able_from == 0) draw_ability(paint, species(entry.id).ability);
    label(paint, hp, 154, 108, ink::red);
    for (int i = 0; i < 4; ++i) label(paint, power, 154, 118 + 10 * i, ink::red);
    label(paint, exp, 154, 158, ink::red);
    for (int i = 0; i < 3; ++i) label(paint, kinds[i], 26, 44 + 21 * i, inks[i]);
    page_title(paint, enemies_title, pink);
    paint.sprite("spr_database_form_toggle", button_family(), 0, 180);
    label(paint, next_form, 39, 171, ink::red);
    for (int i = 0; i < count; ++i) paint.sprite("spr_exzx", seen(entries[i]), place(i).x + 1, place(i).y + 1);
}

// ---- combos

void draw_combo(Painter& paint, int number) {  // draws nothing if the combo was never used
    if (combo_uses(number) == 0) return;
    double y = 141 + below_rim();
    paragraph(paint, combo_text(number), 12, y, 155, Side::left, 10);
    for (const std::string& line : combo_recipe(number)) {
        label(paint, line, 181, y);
        y += 9;
    }
    const double power = combo_power(number);
    if (combo_uses(number) > 1 && power > 0) label(paint, digits(power), 302, 123, ink::white, Side::right);
}
void draw_combos(Painter& paint, const Codex& at) {
    constexpr int title = 9695, what = 9696, recipe = 10296, power = 10294, combo = 10295, unknown = 1959;
    constexpr std::uint32_t lime = 0x43db9c, orange = 0x1ba3f9;
    constexpr Sprite ground = "spr_combos_bg", card = "spr_tc_diagonal_art";
    paint.sprite(ground, 0, 0, 0);
    // Behind the list lies the card with which the chosen combo begins, mirrored. An owner's card is left out, because
    // words on it would be mirrored, too; so is ours on an owner's page.
    if (const int chosen = Codex::combo_rows * (at.page - 1) + at.combo - 1;
        chosen < combo_count() && combo_uses(chosen) > 0 && !info(ground).own && !info(card).own)
        paint.within({160, 20, 320, 113}, [&] { paint.sprite(card, chosen, 320, 24, {.xscale = -1, .alpha = 0.5}); });
    paint.sprite("spr_codex_selector", 0, 0, 13 * (at.combo - 1));
    page_title(paint, title, lime);
    label(paint, std::to_string(at.page), 275, 10, ink::white, Side::centre);
    label(paint, std::to_string(Codex::combo_pages()), 293, 10, ink::white, Side::centre);
    label(paint, what, 12, 132, ink::green);
    label(paint, recipe, 181, 132, ink::green);
    label(paint, power, 230, 123, orange);
    for (int row = 0; row < Codex::combo_rows; ++row) {
        const int number = Codex::combo_rows * (at.page - 1) + row;
        const double y = 25 + 13 * row;
        label(paint, combo, 37, y, ink::green);
        if (number >= combo_count()) continue;
        if (combo_uses(number) > 1) paint.sprite("spr_combo_star", 0, 21, y - 4);
        label(paint, combo_uses(number) > 0 ? combo_name(number) : text(unknown), 92, y);
        if (row == at.combo - 1) draw_combo(paint, number);
    }
}

// ---- records: a star marks each complete record

struct Record {
    int label;                 // a text number; 0: shown as unknown
    std::string value, after;  // for example "3" and " / 27"
    bool complete;
    Heart heart = Heart::none;  // the town whose hearts are shown in place of a value
};
Record share(int label, double part, double whole) {
    const int hundredths = static_cast<int>(part / whole * 10000 + 0.5), rest = hundredths % 100;
    const std::string point = iberian() ? "," : ".";
    const std::string fraction = rest == 0 ? "" : point + (rest < 10 ? "0" : "") + std::to_string(rest);
    return {label, std::to_string(hundredths / 100) + fraction, "%", part == whole};
}
Record out_of(int label, int count, int all) {
    return {label, std::to_string(count), " / " + std::to_string(all), count == all};
}
Record often(int label, double times) { return {label, digits(times), {}, times >= 100}; }

std::vector<Record> deeds() {
    constexpr int gifts[] = {26, 207, 208, 209, 210};  // flags: the heroine has got Deru's gift in these places
    constexpr int first_parts = 3, first_suit = 1;     // ship parts and suits that the heroine has from the start
    constexpr int all_parts = 33;
    int given = 0;
    for (const int gift : gifts) given += flag(gift) == 1;
    return {share(10070, game.story, story::the_end),
            out_of(10071, records.sidequests, static_cast<int>(::quests().size())),
            out_of(10072, records.lucky_events, std::size(lucky_events)),
            out_of(10073, given, std::size(gifts)),
            often(10074, flag(flags::unhurt_wins)),
            often(10075, flag(flags::combos_used)),
            out_of(10076, records.combos, combo_count()),
            out_of(enemies_title, records.zx_enemies, records.species),
            out_of(10079, records.ship_parts + first_parts, all_parts),
            out_of(10366, static_cast<int>(flag(flags::suits_owned)) + first_suit, jet_suits)};
}
std::vector<Record> growth() {
    constexpr int no_name = 0, all_trained = 5 * first_red + (support_skills - first_red);  // red skills have one level
    const double most = skills_each * (flag(flags::fourth_level) == 1 ? 4 : 3);
    int owned = 0, trained = 0;
    for (const SupportSkill& one : game.support) {
        owned += one.owned;
        trained += one.level;
    }
    const auto skills = [](Who who) {
        return static_cast<double>(std::accumulate(game.skill_level[who].begin(), game.skill_level[who].end(), 0));
    };
    std::vector<Record> rows{share(10080, skills(her), most), share(10081, skills(him), most),
                             out_of(10082, owned, support_skills), share(10365, trained, all_trained)};
    if (!game.dereze_here) {
        rows[1].label = no_name;
        rows[1].value = rows[1].after = {};
    }
    for (const Town& town : towns)
        if (town.heart != Heart::none) rows.push_back({town.line, {}, {}, hearts_of(town.heart) == 5, town.heart});
    return rows;
}
std::vector<Record> titles() {
    std::vector<Record> rows;
    for (const int title : {1, 2, 3, 4, 5, 6, pace_title(), 11, 12}) {
        const bool has = has_title(title);
        rows.push_back({has ? title_text(title) : 0, {}, {}, has});
    }
    return rows;
}
enum { page_of_deeds = 1, page_of_growth, page_of_titles };
std::vector<Record> page_of_records(int page) {
    return page == page_of_deeds ? deeds() : page == page_of_growth ? growth() : titles();
}
std::string starless(const std::string&) {  // lists the records that are not complete yet
    constexpr int hidden = 10083;
    recount();
    std::string all;
    for (const int page : {page_of_deeds, page_of_growth, page_of_titles})
        for (const Record& row : page_of_records(page)) {
            if (row.complete) continue;
            all += (all.empty() ? "" : ", ") + text(row.label ? row.label : hidden);
            if (!row.value.empty()) all += ' ' + row.value + row.after;
        }
    return all;
}
const Watches watches{{{"starless", starless}}};
void draw_records(Painter& paint, const Codex& at) {
    constexpr int title = 7802, its_title = 10083;
    paint.sprite("spr_records_bg", 0, 0, 0);
    page_title(paint, title);
    label(paint, std::to_string(at.page), 268, 158);
    label(paint, std::to_string(Codex::record_pages), 287, 158);
    const std::vector<Record> rows = page_of_records(at.page);
    if (rows.size() > 10) complain_once("records: the eleventh row lies over the number of the page");
    double y = 25;
    for (const Record& row : rows) {
        if (row.complete) paint.sprite("spr_records_star", 0, 36, y - 4);
        if (row.label == 0)
            paint.sprite("questions", 0, 56, y);
        else
            label(paint, (at.page == page_of_titles ? text(its_title) : std::string()) + text(row.label), 56, y);
        const auto value = [&](const std::string& words, double x) {
            label(paint, words, x, y, ink::teal, Side::right);
        };
        value(row.value, row.after.empty() ? 296 : row.after == "%" ? 290 : 275);
        value(row.after, 296);
        if (row.label == enemies_title) {  // this row also counts the EX and ZX forms
            paint.sprite("spr_exzx", 4, 192, y - 8);
            paint.sprite("spr_exzx", 5, 248, y - 8);
            value(std::to_string(records.ex_enemies), 219);
            value(row.after, 240);
        }
        if (row.heart != Heart::none) paint.sprite(town_of(row.heart).hearts, hearts_of(row.heart), 241, y - 2);
        y += 13;
    }
}

// ---- quests

void draw_details(Painter& paint, const Quest& it) {
    constexpr int done = 8605, open = 9652, nobody = 9817, nothing = 9819, first_of_two = 9661;
    const bool over = is_done(it), hidden = it.secret && !over;
    paint.sprite(it.who, 0, it.at.x, it.at.y);
    label(paint, hidden ? nobody : it.name, 33, 98);
    label(paint, over ? done : open, 65, 108);
    label(paint, text(it.place) + (it.place == first_of_two ? " 1" : ""), 72, 118);
    paragraph(paint, text(it.about), 26, 138, 155, Side::left, 10);
    double y = 108;
    for (const Quest::Goal& goal : it.goals) {
        label(paint, goal.line.words(), 193, y);
        if (it.flag == flags::zivus_quest) label(paint, std::to_string(records.combos), 280, y);
        if (it.met(goal)) paint.sprite("spr_item_checklist", 0, 300, y);
        y += 10;
    }
    y = 148;
    for (const Quest::Line& line : it.pays) {
        label(paint, hidden ? text(nothing) : line.words(), 193, y);
        y += 10;
    }
}
bool has_begun(const Quest& it) { return flag(it.flag) >= 1; }
void draw_quests(Painter& paint, const Codex& at) {
    constexpr int title = 9761;
    constexpr std::uint32_t light_blue = 0xe99500;
    constexpr struct {
        int words;
        double x, y;
    } captions[] = {{9763, 26, 108}, {9764, 26, 118}, {9765, 26, 128}, {9766, 193, 98}, {9767, 193, 138}};
    const auto place = [](int number) { return cell(number, 10, 93, 22); };
    const auto all = ::quests();
    const int count = static_cast<int>(all.size());
    paint.sprite("spr_quests", 0, 0, 0);
    for (const auto& one : captions) label(paint, one.words, one.x, one.y, light_blue);
    page_title(paint, title);
    for (int i = 0; i < count; ++i)
        if (has_begun(all[i])) paint.sprite("spr_sidequest_icons", i, place(i).x, place(i).y);
    draw_cursor(paint, place(std::clamp(at.entry(), 0, count - 1)));
    for (int i = 0; i < count; ++i)
        if (is_done(all[i])) paint.sprite("spr_quest_complete", 0, place(i).x + 1, place(i).y + 1);
    const Quest& chosen = all[std::clamp(at.entry(), 0, count - 1)];
    if (has_begun(chosen)) draw_details(paint, chosen);
}
}

void Codex::draw(Painter& paint) const {
    switch (open) {
        case list: return;
        case combos: return draw_combos(paint, *this);
        case enemies: return draw_enemies(paint, *this);
        case records: return draw_records(paint, *this);
        case quests: return draw_quests(paint, *this);
    }
}
int Codex::cells() const { return static_cast<int>(open == enemies ? std::size(entries) : ::quests().size()); }
void Codex::next_form() {
    const int met = seen(entry_of(entry())), before = form;
    form = form == 0 ? met > 1 : form == 1 && met > 2 ? 2 : 0;
    if (form != before) sound("snd_cursor_2");
}
