#include <string>

#include "battle/combos/combo.h"
#include "battle/engine/form.h"
#include "battle/skills/support.h"
#include "battle/skills/table.h"
#include "core/flags.h"
#include "core/state.h"
#include "recorded_battle.h"

// What each skill, combo, support skill and follow-up does, as one hears and sees it.

namespace {
std::string next_round() {  // skips the enemies' turns
    battle.state = State::round_end;
    battle.turn = {};
    Timetable times;
    for (int i = 0; i < 200 && battle.state != State::command; ++i) {
        step(0);
        times.note();
    }
    return times.told();
}

// A skill, or one of her combos, answered well and badly and in other states of the fight.
void record(RecordedFile& all, const std::string& name, Who who, int number, int combo = no_combo) {
    const auto begin = [&] {
        battle.fight.of[who].skill = number;
        battle.round.of[who].power = power_of(who, number);
        battle.round.combo = combo;
        Training::turn(who, acts(who));
    };
    Chapter chapter{all, name};
    Film first;
    {
        Training fight(1);
        begin();
        first = fight.plain;
        chapter.add("", Training::play(commands, &first));
        next_round();
        begin();
        chapter.add(", again", Training::play(commands));
    }
    {
        Training fight(2);
        begin();
        Film film = first.without_what_it_saw();
        chapter.add(" 2, late", Training::play(late, &film));
    }
    {
        Training fight(3);
        begin();
        int frame = 0;
        const Player at_another = [&] { return ++frame == 2 ? bit(Button::right) : frame < 2 ? 0 : commands(); };
        battle.fight.of[who].bonus = 50;
        battle.round.splash = 0.1;
        battle.round.no_support = true;
        battle.foes[1].drenched = 1;
        flag(flags::combo_worn) = 1;
        chapter.add(" 3, with a bonus", Training::play(at_another));
    }
    {
        Training fight(4);
        begin();
        battle.foes[0].hp = 1;
        game.party[who].hp = game.party[who].sp = game.party[who].shields = 1;
        if (combo != no_combo) game.party[him].hp = 0;
        chapter.add(" 4, both weak", Training::play(commands));
    }
    if (who == him) {
        Training fight(4, 1);
        begin();
        battle.fight.plan.plot_armour = true;
        flag(form_turns) = 1;
        chapter.add(" 4, in vain", Training::play(commands));
    }
}
}

TEST(Recorded, Skills) {
    RecordedFile all("skills");
    for (const Who who : {her, him})
        for (int number = 0; number < skills_each; ++number) record(all, skill_name(who, number), who, number);

    for (const bool stronger : {false, true}) {
        Chapter chapter{all, stronger ? "his stronger form" : "his form"};
        Training fight;
        flag(flags::his_meter) = 100;
        flag(form_variant) = stronger;
        flag(form_menu) = form_menu_open;
        battle.state = State::skills_2;
        panels_arrive();
        step(bit(Button::a));
        Film film = fight.plain;
        chapter.add(" comes", Training::play([] { return 0u; }, &film, 150));
        for (const int skill : {his::phase_punch, his::energy_shield, his::vortex}) {
            flag(form_turns) = skill != his::vortex;
            battle.fight.of[him].skill = skill;
            battle.round.of[him].power = 50;
            Training::turn(him, State::act_2);
            film = fight.plain;
            chapter.add(", " + skill_name(him, skill), Training::play(commands, &film));
            chapter.add(" after it", next_round());
        }
        film = fight.plain;
        chapter.add(" has gone", Training::play([] { return 0u; }, &film, 30));
    }
    Chapter chapter{all, "a cake"};
    for (const bool armour : {false, true}) {
        Training fight(2, armour ? 1 : 3);
        battle.fight.plan.plot_armour = armour;
        battle.fight.of[her].bonus = 50;
        battle.round.of[her].bonus = 30;
        for (int round = 1; round <= 5; ++round) {
            battle.fight.of[her].skill = round == 1 ? hers::cheesecake_bomb : hers::holo_shield;
            battle.round.of[her].power = power_of(her, battle.fight.of[her].skill);
            Training::turn(her, State::act);
            Film film = fight.plain;
            chapter.add((armour ? " before somebody who cannot fall, round " : ", round ") + std::to_string(round),
                        Training::play(commands, &film));
            next_round();
        }
    }
}
TEST(Recorded, Combos) {
    RecordedFile all("combos");
    for (int combo = 0; combo < combo_count(); ++combo) record(all, combo_name(combo), her, hers::holo_shield, combo);
}

namespace {
// What happens in a state after both have chosen a shield and `prepare` has changed something.
template <class F>
std::string with(Who who, State state, F prepare, const Player& player = commands, bool filmed = true,
                 int most = 3000) {
    Training fight;
    battle.fight.of[her].skill = hers::holo_shield;
    battle.fight.of[him].skill = his::energy_shield;
    prepare();
    Training::turn(who, state);
    Film film = fight.plain;
    return Training::play(player, filmed ? &film : nullptr, most);
}
// What a support skill changes at once.
std::string picked(Who who, int card, int level) {
    game.support[static_cast<std::size_t>(card)].level = level;
    Timetable times;
    use_support(who, card);
    times.note();
    return times.in_short();
}
}

TEST(Recorded, SupportSkills) {
    RecordedFile all("support_skills");
    {
        Training fight;
        forget_sounds();
        const Game before = game;
        const auto again = [&] {
            game = before;
            battle.round = {};
            battle.fight.of = {};
            battle.fight.crimson = battle.fight.vital = 0;
            battle.fight.bytes = battle.fight.exp_boost = battle.fight.astrotech = {};
            battle.fight.menu = {};
            for (const Who who : {her, him}) {
                battle.round.of[who].power = 60 + 10 * who;
                battle.fight.of[who].skill = 1;
            }
            rng.seed(1);
        };
        for (int card = 0; card < support_skills; ++card)
            for (int level = 1; level <= (card < first_red ? 5 : 1); ++level) {
                std::string how;
                for (const Who who : {her, him}) {
                    again();
                    how += (who == her ? "" : "; his: ") + picked(who, card, level);
                    if (level == 1 || level == 5) how += "; again: " + picked(who, card, level);
                    if (level == 2) {
                        again();
                        game.party[who].hp = game.party[who].sp = 10;
                        game.party[who].shields = 1;
                        battle.fight.menu.held = 0;
                        how += "; weak, as the second card: " + picked(who, card, level);
                    }
                }
                all.add(support_name(card) + ' ' + std::to_string(level), how);
            }
        for (const int card : {cards::reflex, cards::wild_card, cards::jackpot, cards::ancient_venom})
            for (int level = 1; level <= (card < first_red ? 5 : 1); ++level) {
                std::map<std::string, int> draws;
                again();
                for (int i = 0; i < 400; ++i) {
                    const std::uint64_t chance = rng.bits();
                    again();
                    rng.seed(chance);
                    ++draws[picked(him, card, level)];
                }
                std::string how;
                for (const auto& [what, times] : draws) how += std::to_string(times) + " times " + what + '\n';
                all.add("400 draws of " + support_name(card) + ' ' + std::to_string(level), how);
            }
    }
    Chapter wild{all, "wild card "};
    for (int prize = 1; prize <= 28; ++prize)
        for (const Who who : {her, him}) {
            if (who == him && prize >= 6) continue;
            const auto drawn = [&] {
                battle.fight.of[her].skill = hers::gunsaber;
                battle.fight.of[him].skill = his::phase_punch;
                battle.round.of[who].wild_card = prize;
            };
            wild.add(std::to_string(prize) + (who == her ? "" : ", his"),
                     with(who, acts(who), drawn, commands, prize < 3, 130));
        }
    for (const Who who : {her, him})
        for (int number = 1; number < follow_ups::count; ++number) {
            Chapter chapter{all, std::string(who == her ? "her" : "his") + " follow-up " + std::to_string(number)};
            for (const int charges : {1, 2, 5}) {
                const bool only_hers = number == follow_ups::force_blast || number == follow_ups::saber_plus ||
                                       number == follow_ups::buster_plus;
                if (who == him && only_hers) continue;
                chapter.add(" with " + std::to_string(charges),
                            with(
                                who, who == her ? State::follow : State::follow_2,
                                [&] {
                                    battle.fight.of[who].armed[static_cast<std::size_t>(number)] = charges;
                                    battle.round.of[who].doubled = charges == 2;
                                    flag(flags::viriv_quest) = charges == 5 ? flags::quest_done : 0;
                                },
                                charges == 2 ? late : commands, charges != 2));
            }
        }
    for (const Who who : {her, him})
        all.add(who == her ? "she charges" : "he charges",
                with(who, acts(who), [&] { battle.round.of[who].row = Commands::charge; }));
}
