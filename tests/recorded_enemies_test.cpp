#include <algorithm>
#include <array>

#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "core/flags.h"
#include "core/state.h"
#include "recorded_battle.h"

namespace {
// The words without the suffix that all pictures of this tier have in their names.
std::string plain(std::string words, int tier) {
    const std::string suffix = tier == tiers::ex ? "_ex" : "_zx";
    for (std::size_t at = 0; tier && (at = words.find(suffix, at)) != words.npos; ++at)
        if (!std::isalpha(words[at + suffix.size()])) words.erase(at, suffix.size());
    return words;
}
std::vector<Species> by_id() {
    std::vector<Species> all(bestiary().begin(), bestiary().end());
    std::ranges::sort(all, {}, &Species::id);
    return all;
}
std::set<std::string_view> all_attacks_of(const Species& kin) {
    std::set<std::string_view> names;
    for (const int id : {kin.id, kin.id + 1})
        for (const std::string_view name : attacks_of(id)) names.insert(name);
    return names;
}
Spectator::Rows watch(const Player& player, bool sees) {
    Spectator spectator(sees);
    while (battle.enemy() == 0 && spectator.frames() < 4000) {
        step(player());
        spectator.look();
    }
    Spectator::Rows told = spectator.told();
    told.insert(told.begin(), {"frames", std::to_string(spectator.frames())});
    return told;
}
}

// What one sees and hears of each attack of all enemies, base | EX | ZX, when the heroine stands still; then what is
// different when the enemy attacks Dereze.
TEST(Recorded, Attacks) {
    RecordedFile recording("attacks");
    Fights fights;
    for (const Species& kin : by_id())
        for (const std::string_view name : all_attacks_of(kin)) {
            std::vector<std::string> order;
            std::map<std::string, std::array<std::string, 3>> all;
            const auto still = [] { return 0u; };
            for (int tier = 0; tier < 3; ++tier) {
                fights.attack(kin.id + tier, name, her, 1 + tier);
                for (const auto& [what, how] : watch(still, true)) {
                    if (what == "frames") continue;  // as many as she stands there
                    const auto [at, is_new] = all.try_emplace(plain(what, tier));
                    if (is_new) order.push_back(at->first);
                    at->second[tier] = plain(how, tier);
                }
            }
            std::string text;
            for (const std::string& what : order) {
                const auto& [base, ex, zx] = all[what];
                text += what + ": " + base + (ex == base && zx == base ? "" : " | " + ex + " | " + zx) + '\n';
            }
            fights.attack(kin.id, name, him, 1);
            for (const auto& [what, how] : watch(still, true))
                if (const auto at = all.find(what);
                    !what.ends_with("stands") && what != "frames" && (at == all.end() || at->second[0] != how))
                    text += "against Dereze: " + what + ": " + how + '\n';
            recording.add(std::string(name) + " of " + name_of(kin.id), text);
        }
}

// What each attack takes from somebody who does something about it.
TEST(Recorded, AnsweredAttacks) {
    RecordedFile recording("answered_attacks");
    Fights fights;
    int frame = 0;
    const auto shields = [&] {
        int& shielding = battle.victim().body().shielding;
        shielding = std::min(shielding, 10);
        battle.victim().stats().shields = 2;
        return ++frame % 2 ? bit(Button::b) : 0;
    };
    const auto steps = [&] {
        static constexpr Button keys[] = {Button::up,   Button::right, Button::b,
                                          Button::down, Button::down,  Button::left};
        return ++frame % 2 ? bit(keys[frame / 12 % 6]) : 0;
    };
    const auto evades = [&] { return battle.round.evades = true, ++frame % 2 ? bit(Button::a) : 0; };
    const struct {
        const char* name;
        Player player;
        int tier;
        Who who;
        void (*set)();
    } answers[] = {{"shield", shields, 1, her, [] { game.combo_meter = 60; }},
                   {"steps", steps, 2, him, [] { stock(items::energ) = 0, flag(flags::his_meter) = 60; }},
                   {"evades and presses A", evades, 0, her, [] {
                        for (double& one : game.items) one = 0;
                        for (auto& list : game.skill_level) list.fill(0);
                        game.heroine().shields = 0;
                    }}};
    for (const Species& kin : by_id())
        for (const std::string_view name : all_attacks_of(kin))
            for (const auto& [what, player, tier, who, set] : answers) {
                frame = 0;
                fights.attack(kin.id + tier, name, who, 10);
                well_equipped();
                set();
                std::string text;
                const std::string how = changes(
                    [&, &player = player] {
                        for (const auto& [what, how] : watch(player, false))
                            if (what == "frames" || what.ends_with("loses")) text += what + ' ' + how + ", ";
                    },
                    false);
                recording.add(std::string(name) + " of " + name_of(kin.id + tier) + ", " + what, text + how);
            }
}

// The figures of all enemies, and how they look at home, struck by a party member, and in each pose while they attack.
TEST(Recorded, Enemies) {
    RecordedFile recording("enemies");
    Fights fights;
    for (const Species& kin : by_id())
        for (int tier = 0; tier < 3; ++tier) {
            const int id = kin.id + tier;
            fights.reset();
            game.dereze_here = true;
            note_enemy(id);
            Fights::begin({.enemies = {id}}, State::command);
            step(0);
            Foe& foe = battle.foes[0];
            Enemy& it = *foe.it.as<Enemy>();
            std::string how = "HP " + brief(foe.hp) + ", EXP " + std::to_string(kin.exp[tier]) + ", flag " +
                              std::to_string(kin.seen) + ' ' + brief(flag(kin.seen)) + ", tile " +
                              brief(foe.tile->y - foe.home.y) + ", size " + brief(kin.size) + ", ghost " +
                              ghost_of(id).text() + '\n';
            std::map<std::string_view, int> weights;
            for (const std::string_view name : attacks_of(id)) ++weights[name];
            for (const auto& [name, weight] : weights) how += std::to_string(weight) + ' ' + std::string(name) + ", ";
            static constexpr const char* abilities[] = {"none", "sabotage", "regrowth", "undying", "iron will"};
            for (const int story : {0, 143, 144}) {
                game.story = story;
                how += abilities[static_cast<int>(ability_of(id))] + std::string(story < 144 ? ", " : "\n");
            }
            it.visible = false;
            const std::string without = Sketch::in_room();
            it.visible = true;
            const std::string later = "after the story:\n";
            std::map<std::string, std::string> looks;
            const auto look = [&](const std::string& when) {
                std::string now = Sketch::news(without, Sketch::in_room());
                std::ranges::replace(now, '\n', ' ');
                const std::string usual = " 0 at 160 90 ";
                if (now.ends_with(usual)) now.resize(now.size() - usual.size());
                std::string& before = looks[when];
                if (now != before && now != looks["at home"]) how += when + ": " + now + '\n';
                before = now;
            };
            for (const int story : {0, 144}) {
                game.story = story;
                if (story) how += later;
                battle.turn = {};
                it.targeted = false;
                battle.state = State::command;
                look("at home");
                battle.turn.shows_pose = it.targeted = true;
                battle.state = State::act;
                look("struck by her");
                battle.state = State::act_2;
                look("struck by him");
                it.targeted = false;
                look("while he strikes another");
                battle.state = State::enemy_0;
                for (const int pose : {0, 1, 2, 3, 4}) {
                    battle.turn.acting_pose = pose;
                    look("pose " + std::to_string(pose));
                }
            }
            if (how.ends_with(later)) how.resize(how.size() - later.size());
            recording.add(name_of(id), how);
        }
}

// Who waits behind each number of the maps, in each of the three variants.
TEST(Recorded, Encounters) {
    RecordedFile recording("encounters");
    Fights fights;
    const auto behind = [&](int number, int variant) {
        Witness witness;
        const BattlePlan plan = encounter(number, {variant, variant, variant});
        std::string now;
        for (const int id : plan.enemies) now += (now.empty() ? "" : ", ") + (id ? name_of(id) : "nobody");
        if (plan.boss != Boss::none) now += ", boss " + std::to_string(static_cast<int>(plan.boss));
        if (plan.rounds) now += ", rounds " + std::to_string(plan.rounds);
        if (plan.plot_armour) now += ", plot armour";
        return now + "; " + witness.told();
    };
    for (int number = 1; number <= encounters; ++number)
        for (int level = 0; level < 3; ++level) {
            std::string all, last;
            const auto add = [&](const std::string& now) {
                if (now != last) all += (all.empty() ? "" : " | ") + now;
                last = now;
            };
            for (int variant = 1; variant <= 3; ++variant) {
                fights.reset();
                flag(flags::difficulty) = level;
                add(behind(number, variant));
            }
            fights.reset();
            flag(flags::difficulty) = level;
            flag(flags::miners_mission) = flags::quest_done;
            flag(flags::keystone) = 1;
            add(behind(number, 3));
            recording.add(std::to_string(number) + " at difficulty " + std::to_string(level), all);
        }
}
