#include <map>
#include <set>
#include <string>
#include <vector>

#include "../studio/art/combo_cards.h"
#include "battle/combos/combo.h"
#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/support.h"
#include "battle/skills/table.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"

// Tests of skills: what they cost, how much damage they do, which cards change them, and how they play in a battle.

namespace {
void learn(Who who, int number, int level) { game.skill_level[who][static_cast<std::size_t>(number)] = level; }

// Tests of the rules without a battle on the screen: the enemies are only HP in battle.foes.
struct Numbers : ::testing::Test {
    Battlefield field;
    Ally she{.who = her}, he{.who = him};
    Numbers() {
        battle.fight = {};
        battle.round = {};
        battle.foes = {};
    }
    ~Numbers() override {
        battle.fight = {};
        battle.round = {};
        battle.foes = {};
    }
    static void enemies(std::array<double, 3> hp, int id = 4) {
        for (std::size_t i = 0; i < 3; ++i) {
            battle.foes[i] = {};
            battle.foes[i].id = hp[i] > 0 ? id : 0;
            battle.foes[i].hp = hp[i];
        }
    }
    static std::array<double, 3> left() { return {battle.foes[0].hp, battle.foes[1].hp, battle.foes[2].hp}; }
    static double shown() { return battle.fight.total.amount; }
    static void hit_all(Ally& who, double much) {
        Blow blow;
        who.show_all(blow, much);
        who.take_all(blow);
    }
    static void card(Who who, int number, int level) {
        game.support[static_cast<std::size_t>(number)].level = level;
        use_support(who, number);
    }
};
using Three = std::array<double, 3>;
}

// ---- costs, prices and words of skills

TEST_F(Numbers, CostsFollowDiscountsAndHabits) {
    EXPECT_EQ(cost_of(her, hers::gunsaber), 10);
    flag(flags::thrift_worn) = 1;
    EXPECT_EQ(cost_of(her, hers::gunsaber), 5);
    gumdrops_of(her, hers::echo_slash) = 4;
    EXPECT_EQ(cost_of(her, hers::echo_slash), 5);
    gumdrops_of(him, his::vortex) = 3;
    battle.fight.vortex = 3;
    EXPECT_EQ(cost_of(him, his::vortex), 5) << "the vortex is never free";
    flag(flags::thrift_worn) = 0;
    EXPECT_EQ(cost_of(him, his::excalibur), 70);
    battle.fight.excalibur = 1;
    EXPECT_EQ(cost_of(him, his::excalibur), 90);
    EXPECT_EQ(cost_of(her, 99), 0);
}
TEST_F(Numbers, PowersGrowWithWhatTheyFeedOn) {
    learn(her, hers::echo_slash, 2);
    learn(her, hers::astro_kick, 4);
    learn(him, his::shuriken, 2);
    learn(him, his::nebula_grenade, 3);
    battle.fight.echo = 2;
    EXPECT_EQ(power_of(her, hers::echo_slash), 60);
    game.heroine().level = 23;
    EXPECT_EQ(power_of(her, hers::astro_kick), 103);
    game.dereze().shields = 3;
    EXPECT_EQ(power_of(him, his::shuriken), 25);
    game.mode = Mode::battle;
    EXPECT_EQ(power_of(him, his::shuriken), 40);
    game.mode = Mode::free;
    battle.party[him].charge(100);
    EXPECT_EQ(power_of(him, his::nebula_grenade), 145);
    EXPECT_EQ(power_of(her, hers::laser_barrage), 0) << "not learned";
}
TEST_F(Numbers, WordsForEveryLevelInEveryLanguageFitTheirPanels) {
    constexpr double skill_room = 314, card_room = 178;
    EXPECT_EQ(info(Sprite("spr_tc_diagonal_art")).frames, info(Sprite("spr_tc_text")).frames) << "a card has a name";
    for (int language = 0; language < 4; ++language) {
        settings.language = language;
        const auto width = [](const std::string& words) { return font(Letters::small).width(words) * layout().xscale; };
        for (const Who who : {her, him})
            for (int number = 0; number < skills_each; ++number)
                for (int level = 1; level <= 4; ++level) {
                    const std::string words = skill_name(who, number) + ": " + skill_text(who, number, level);
                    EXPECT_LE(width(words), skill_room) << language << ": " << words;
                    EXPECT_EQ(words.find('('), words.npos) << words;
                }
        for (int combo = 0; combo < combo_count(); ++combo) {
            EXPECT_LE(paragraph_height(combo_text(combo), 160), 36) << language << ": " << combo_text(combo);
            for (const std::string& line : combo_recipe(combo)) EXPECT_LE(width(line), 128) << line;
        }
        for (int card = 0; card < support_skills; ++card)
            for (int level = 1; level <= 5; ++level) {
                const std::string words = support_text(card, level);
                EXPECT_FALSE(words.empty());
                EXPECT_LE(width(words), card_room) << language << ": " << words;
                EXPECT_LE(width(support_name(card)), card_room);
            }
    }
    settings.language = japanese;
    EXPECT_EQ(support_text(cards::healing, 2), text(10497)) << "no number in front";
    settings.language = english;
    EXPECT_EQ(support_text(cards::healing, 2), "+20" + text(7727));
    EXPECT_EQ(support_text(cards::meter_charge, 5), text(7746) + " +25%");
    EXPECT_EQ(skill_text(her, hers::stun_grenade, 4), "50" + text(7656));
    EXPECT_EQ(support_price(cards::shield_up, 4), 250);
    EXPECT_EQ(support_price(cards::shield_up, 5) + support_price(cards::vital_aura, 1), 0);
}

// ---- the damage that the party deals

TEST_F(Numbers, AHitTakesWhatItShowsAndUsesUpTheBonus) {
    enemies({500, 30, 100});
    battle.round.splash = 0.2;
    battle.fight.of[her].bonus = 50;
    she.slot = 0;
    she.hit(250);
    EXPECT_EQ(left(), (Three{200, 0, 50})) << "the others take a fifth, without the bonus";
    EXPECT_EQ(shown(), 300);
    EXPECT_EQ(battle.fight.of[her].bonus, 0);
    EXPECT_EQ(game.combo_meter, 10);
    battle.foes[0].drenched = battle.foes[2].drenched = 1;
    she.hit(1);
    EXPECT_EQ(game.combo_meter, 30);
}
TEST_F(Numbers, PlotArmourHoldsButNotForLongForms) {
    battle.fight.plan.plot_armour = true;
    enemies({100, 0, 0});
    battle.fight.of[her].bonus = 100;
    she.hit(120);
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(left()[0], 100);
    EXPECT_EQ(battle.fight.of[her].bonus, 100) << "kept for a hit that lands";
    hit_all(she, 50);
    he.hit(200);
    EXPECT_EQ(left()[0], 100);
    create("obj_phase_dummy", 0, 0);
    he.hit(60);
    EXPECT_EQ(left()[0], 40);
    destroy_all("obj_phase_dummy");
    enemies({100, 100, 0});
    battle.round.splash = 0.5;
    she.slot = 1;
    she.hit(60);
    EXPECT_EQ(left()[0], 70) << "what splashes over ignores it";
}
TEST_F(Numbers, OldMastersShrugOffHerWeakHits) {
    enemies({300, 0, 0}, zx(foes::murk_slayer));
    game.story = 144;
    she.hit(99);
    EXPECT_EQ(left()[0], 300);
    EXPECT_EQ(shown(), 0);
    she.hit(100);
    EXPECT_EQ(left()[0], 200);
    he.hit(50);
    EXPECT_EQ(left()[0], 150);
    Blow blow;
    for (int i = 0; i < 3; ++i) she.add(blow, 60);
    she.take(blow);
    EXPECT_EQ(left()[0], 150) << "three weak ones are still weak";
    battle.fight.plan.plot_armour = true;
    enemies({0, 0, 270}, zx(foes::murk_slayer));
    hit_all(she, 99);
    EXPECT_EQ(left()[2], 270);
    EXPECT_EQ(shown(), 0) << "the last of three";
}
TEST_F(Numbers, SeveralSlashesAreTakenOnce) {
    enemies({500, 0, 0});
    battle.fight.of[her].bonus = 50;
    Blow blow;
    std::vector<double> numbers;
    for (int i = 0; i < 3; ++i) {
        she.add(blow, 40);
        numbers.push_back(shown());
    }
    EXPECT_EQ(numbers, (std::vector<double>{90, 130, 170}));
    EXPECT_EQ(left()[0], 500);
    she.take(blow);
    EXPECT_EQ(left()[0], 330);
}
TEST_F(Numbers, HitsForEverybody) {
    enemies({2000, 900, 1500});
    battle.round.splash = 0.5;
    hit_all(she, 700);
    EXPECT_EQ(left(), (Three{950, 0, 450}));
    EXPECT_EQ(flag(flags::great_hit), 1) << "a hit of a thousand";
    battle.round.splash = 0;
    enemies({400, 400, 400});
    battle.fight.of[him].bonus = 50;
    Blow blow;
    he.show_shared(blow, 300);
    he.take_shared(blow);
    EXPECT_EQ(left(), (Three{250, 250, 250}));
    EXPECT_EQ(shown(), 350);
    he.bonus = Bonus::each_hit;
    battle.fight.of[him].bonus = 100;
    he.hit(80);
    he.slot = 1;
    he.hit(80);
    EXPECT_EQ(left(), (Three{70, 70, 250}));
    he.fell();
    EXPECT_EQ(left()[1], 0);
    EXPECT_EQ(shown(), 70);
}

struct ComboCase {
    int combo, hits;
    double sum;
};
TEST_F(Numbers, Combos) {
    enemies({3000, 30, 3000});
    Member& me = game.heroine();
    me = {.level = 20, .hp_max = 300, .hp = 300, .sp_max = 100, .sp = 100, .shields_max = 8, .shields = 3};
    for (int i = 0; i < 20; ++i) learn(her, i, 1);
    const double three =
        power_of(her, hers::photon_cannon) + power_of(her, hers::stun_grenade) + power_of(her, hers::moonlight_dive);
    const ComboCase cases[] = {{0, 4, 100 + 40 + 3 * 10},
                               {1, 3, 180 + 20},
                               {8, 6, 6 * three + 20},
                               {9, 4, 280},
                               {10, 3, 195},
                               {11, 3, 360},
                               {14, 1, 270},
                               {17, 3, 3 * 235},
                               {18, 3, 330},
                               {19, 1, 750},
                               {21, 1, 370},
                               {22, 4, 165},
                               {23, 3, 260},
                               {24, 1, 220},
                               {28, 1, 180},
                               {2, 1, 0}};
    for (const ComboCase& one : cases) {
        enemies({3000, 30, 3000});
        battle.fight.plan.plot_armour = true;
        ComboBlow blow(she, combo_row(one.combo));
        for (int i = 0; i < one.hits; ++i) blow.hit();
        EXPECT_EQ(shown(), one.sum) << combo_name(one.combo);
        blow.deal();
        EXPECT_EQ(left()[0], 3000 - one.sum) << "armour is no help";
        EXPECT_GE(left()[1], 0);
    }
    EXPECT_EQ(me.shields, 7);
    enemies({500, 0, 500});
    ComboBlow sparks(she, combo_row(12)), fire(she, combo_row(13));
    sparks.hit();
    sparks.deal();
    fire.hit();
    fire.deal();
    EXPECT_TRUE(battle.round.foe[0].stunned && battle.round.foe[2].stunned && !battle.round.foe[1].stunned);
    EXPECT_EQ(battle.foes[2].burning, 2);
    EXPECT_EQ(combo_row(combos::tavi_force).damage({.level = 10, .critical = true}, 1), 255);
}

TEST_F(Numbers, ThreeSkillsMakeACombo) {
    struct Case {
        std::array<int, 3> picks;
        int combo;
    };
    game.story = 110;
    for (const Case& one :
         {Case{{5, 5, 5}, 7}, Case{{2, 2, 2}, 2}, Case{{9, 2, 2}, 5}, Case{{2, 2, 3}, 6}, Case{{3, 2, 3}, 24},
          Case{{2, 2, 16}, 6}, Case{{16, 2, 16}, 22}, Case{{7, 12, 12}, 20}, Case{{12, 7, 7}, 20}, Case{{9, 0, 1}, 19}})
        EXPECT_EQ(combo_of(one.picks), one.combo);
    for (int combo = 0; combo < combo_count(); ++combo)
        EXPECT_TRUE(combo_recipe(combo).empty() || combo_of(combo_skills(combo)) == combo) << combo_name(combo);
    game.story = 111;
    int strong = 0;
    for (int i = 0; i < 400; ++i) strong += combo_of({2, 2, 3}) == 29;
    EXPECT_NEAR(strong, 300, 40);
}
TEST_F(Numbers, ACombosRowHasAllThatItsPageShows) {
    const auto written = [](int id) { return texts_of(english).contains(id); };
    for (int combo = 0; combo < combo_count(); ++combo) {
        const Combo& row = combo_row(combo);
        const bool for_all_else = combo == combos::tavi_force || combo == combos::tavi_overdrive;
        EXPECT_EQ(row.number, combo) << "a number is left out";
        EXPECT_TRUE(row.play) << "combo " << combo;
        EXPECT_EQ(row.recipes.empty(), for_all_else) << "combo " << combo;
        EXPECT_EQ(row.hits > 0, row.damage != nullptr) << "combo " << combo;
        EXPECT_TRUE(written(row.name)) << "combo " << combo;
        EXPECT_TRUE(!row.words.empty() && std::ranges::all_of(row.words, written)) << "combo " << combo;
    }
}
TEST_F(Numbers, TheCardOfAComboTeachesItsRecipe) {
    ASSERT_EQ(combo_count(), static_cast<int>(combo_cards.size()));
    for (int combo = 0; combo < combo_count(); ++combo) {
        const auto& [name, card] = combo_cards[combo];
        EXPECT_EQ(combo_row(combo).name, name);
        if (card == no_recipe) continue;
        EXPECT_EQ(combo_of({card[0], card[1], card[2]}), combo) << combo_name(combo);
    }
}
TEST_F(Numbers, TheCodexPromisesWhatACombosBestDeals) {
    game.heroine() = {.level = 21, .hp_max = 301, .hp = 1, .shields_max = 8, .shields = 0};
    for (int i = 0; i < 20; ++i) learn(her, i, 2);
    const auto P = [](int skill) { return power_of(her, skill); };
    flag(flags::combo_worn) = 1;
    const double told[] = {100 + 10 * P(0) + 42 + 150,
                           360 + 121,
                           0,
                           25 * P(3) + 121,
                           80 + 160 + 42 + 100,
                           4 * 76.,
                           438,
                           3 * 162.,
                           6 * (P(3) + P(4) + P(6)) + 121,
                           4 * 96.,
                           3 * (21 + 120 + 40),
                           3 * 161.,
                           2 * 221.,
                           2 * 221.,
                           621,
                           587,
                           646,
                           570 + 150 + 63 + 120,
                           180 + 360 + 63 + 120,
                           1100,
                           721,
                           472,
                           200 + 21 + 120 + 100,
                           480 + 21 + 120,
                           521,
                           3 * P(11) + 6 * P(0) + 3 * P(17) + 182,
                           521,
                           661,
                           462,
                           12 * 46.};
    for (int combo = 0; combo < int(std::size(told)); ++combo)
        EXPECT_NEAR(combo_power(combo), told[combo], 1) << combo_name(combo);
}

// ---- cards

TEST_F(Numbers, Cards) {
    Member& me = game.heroine();
    double& power = battle.round.of[her].power;
    for (const Who who : {her, him}) {
        for (Member& one : game.party) one.hp = 95;
        card(who, cards::healing, 5);
        EXPECT_GT(game.party[who].hp, 95);
        EXPECT_EQ(game.party[1 - who].hp, 95);
    }
    EXPECT_EQ(me.hp, 95);
    card(her, cards::healing, 5);
    EXPECT_EQ(me.hp, 100);
    power = 40;
    card(her, cards::multiplier, 1);
    EXPECT_EQ(power, 60);
    me.shields = 2;
    card(her, cards::shield_force, 4);
    EXPECT_EQ(power, 80);
    EXPECT_EQ(me.shields, 0);
    me.hp = 24;
    card(her, cards::sacrifice, 1);
    EXPECT_EQ(battle.fight.of[her].bonus, 0) << "she cannot pay";
    me.hp = 25;
    card(her, cards::sacrifice, 1);
    EXPECT_EQ(me.hp, 1);
    EXPECT_EQ(battle.fight.of[her].bonus, 50);
    battle.round.of[her].bonus = 0;
    card(her, cards::sacrifice, 1);
    EXPECT_EQ(battle.round.of[her].bonus, 50) << "a cake gets what she has left";
    card(him, cards::weaken, 3);
    EXPECT_EQ(battle.round.foe[2].power, -15);
    for (int i = 0; i < 5; ++i) {
        card(her, cards::byte_boost, 2);
        card(her, cards::experience_boost, 5);
    }
    EXPECT_EQ(battle.fight.bytes.amount * battle.fight.bytes.count, 400);
    EXPECT_EQ(battle.fight.exp_boost.amount * battle.fight.exp_boost.count, 30);
    for (const int only_hers : {cards::veltrix_force, cards::saber_plus, cards::buster_plus}) card(him, only_hers, 3);
    for (const int armed : battle.fight.of[him].armed) EXPECT_EQ(armed, 0);
    card(her, cards::veltrix_force, 2);
    card(her, cards::veltrix_force, 3);
    EXPECT_EQ(battle.fight.of[her].armed[follow_ups::force_blast], 3);
    EXPECT_TRUE(battle.round.of[her].doubled);
    rng.script({0});
    card(her, cards::reflex, 1);
    EXPECT_TRUE(battle.round.evades);
    rng.script({3});
    card(him, cards::reflex, 1);
    EXPECT_FALSE(battle.round.evades) << "the later card counts";
    me.sp = 50;
    battle.fight.of[her].skill = hers::stun_grenade;
    card(her, cards::sp_refund, 1);
    EXPECT_EQ(me.sp, 70);
}

TEST_F(Numbers, EachCardDoesSomethingOfItsOwn) {
    std::map<std::vector<double>, int> known;
    for (int number = -1; number < support_skills; ++number) {  // -1: without a card
        battle.fight = {};
        battle.round = {};
        battle.fight.of[her].skill = 4;
        battle.round.of[her].power = 40;
        game.combo_meter = 0;
        Member& me = game.heroine();
        me.hp = me.sp = 50;
        me.shields = 2;
        rng.script({0});
        if (number >= 0) card(her, number, 1);
        const Round& round = battle.round;
        const Fight& fight = battle.fight;
        const OfRound& hers = round.of[her];
        std::vector<double> now(fight.of[her].armed.begin(), fight.of[her].armed.end());
        for (const double one :
             {me.hp, me.sp, double(me.shields), double(game.combo_meter), hers.power, hers.bonus,
              double(hers.wild_card), double(hers.untouchable), round.foe[0].power, double(round.reflex), round.splash,
              double(fight.crimson), double(fight.vital), double(fight.menu.lock_rounds), double(fight.menu.reload),
              fight.bytes.amount, fight.exp_boost.amount, fight.astrotech.amount})
            now.push_back(one);
        const auto [same, fresh] = known.try_emplace(now, number);
        EXPECT_TRUE(fresh) << support_name(number) << " does no more than "
                           << (same->second < 0 ? "nothing" : support_name(same->second));
    }
}

TEST_F(Numbers, OffersComeFromWhatIsEquipped) {
    const auto offered = [] {
        std::map<int, int> all;
        for (const auto& row : battle.fight.cards)
            for (const int card : row) ++all[card];
        return all;
    };
    for (SupportSkill& one : game.support) one.equipped = false;
    deal_cards(her);
    EXPECT_EQ(offered(), (std::map<int, int>{{-1, 60}})) << "empty cards, and no endless search";
    for (const int card :
         {cards::healing, cards::veltrix_force, cards::saber_plus, cards::buster_plus, cards::invisibility})
        game.support[static_cast<std::size_t>(card)].equipped = true;
    std::map<int, int> hers, his;
    for (int i = 0; i < 50; ++i) {
        deal_cards(her);
        for (const auto& [card, count] : offered()) hers[card] += count;
        deal_cards(him);
        for (const auto& [card, count] : offered()) his[card] += count;
    }
    EXPECT_EQ(hers.size(), 5u);
    EXPECT_EQ(his.size(), 2u) << "nothing that only she can use";
    EXPECT_LT(hers[cards::invisibility], hers[cards::healing]) << "red ones are rarer";
    const auto before = battle.fight.cards;
    deal_cards(her, 1);
    for (std::size_t i = 0; i < 20; ++i) EXPECT_EQ(battle.fight.cards[i][1], before[i][1]) << "the held one stays";
}

// ---- skills in a real battle

namespace {
struct Rounds : ::testing::Test {
    Battlefield field;
    Census before;

    template <class F>
    static int play_until(F done, const Player& player, int most = 8000) {
        int frames = 0;
        for (; !done() && frames < most; ++frames) step(player());
        EXPECT_LT(frames, most) << "state " << static_cast<int>(battle.state);
        return frames;
    }
    static void strong() {
        for (Member& one : game.party) {
            one.hp = one.hp_max = one.sp = one.sp_max = 9999;
            one.shields = one.shields_max = 9;
        }
        for (Foe& foe : battle.foes)
            if (foe.id) foe.hp = 99999;
    }
    void begin(int id, int count = 3) {
        game.dereze_here = true;
        for (auto& list : game.skill_level) list.fill(1);
        for (SupportSkill& one : game.support) one.equipped = false;
        strong();
        start_battle({.enemies = {id, count > 1 ? id : 0, count > 2 ? id : 0}});
        play_until([] { return battle.state == State::command; }, [] { return 0u; });
        strong();
        step(0);
        before = census();
    }
    static void both_raise_shields() {  // skills that hurt no enemy
        battle.fight.of[her].skill = hers::holo_shield;
        battle.fight.of[him].skill = his::energy_shield;
    }
    // One member uses a skill or combo, and look() is called in each frame of it.
    static void act(
        Who who, int skill, int combo = no_combo, const std::function<void()>& look = [] {}) {
        const State acts = who == her ? State::act : State::act_2;
        battle.fight.of[her].skill = hers::holo_shield;
        battle.fight.of[who].skill = skill;
        play_until([&] { return battle.state == acts; }, commands);
        battle.round.combo = combo;
        step(0);
        play_until([&] { return look(), battle.state != acts; }, commands);
    }
    static void next_round() {  // skips the enemies' turns
        battle.state = State::round_end;
        battle.turn = {};
        play_until([] { return battle.state == State::command; }, [] { return 0u; });
    }
    // Fails if a fighter does not stand at his place or is hidden, or if a skill has left something in the room.
    void everybody_home(const std::string& after) {
        for (const Fighter& one : battle.party) {
            EXPECT_EQ((Vec{one.body().x, one.body().y}), one.body().home) << after;
            EXPECT_EQ(one.body().xscale, -one.role().side) << after;
            EXPECT_TRUE(one.body().visible) << after;
        }
        for (const Foe& foe : battle.foes) {
            if (!foe.it) continue;
            EXPECT_EQ((Vec{foe.it->x, foe.it->y}), foe.home) << after;
            EXPECT_TRUE(foe.it->visible) << after;
        }
        for (const char* fades : {"obj_particle", "obj_battle_screenshake", "obj_stat", "obj_bg_starlight",
                                  "obj_bg_moonlight", "obj_bg_tavi_overdrive", "obj_particle_stars", "obj_felled"})
            before[fades] = 99;
        EXPECT_EQ(newcomers(before), "") << after;
    }
    // Reads the messages after a victory. Fails if something of the battle is left in the room.
    void read_victory(const Census& room, const std::string& after) {
        play_until([] { return !in_battle(); }, [] { return tap(bit(Button::a)); });
        for (int i = 0; i < 200; ++i) step(0);
        before = room;
        for (const char* stays : {"obj_particle", "obj_npc_collision", "obj_shadow"}) before[stays] = 99;
        EXPECT_EQ(newcomers(before), "") << after;
    }
};
bool choosing_a_target() {
    return battle.turn.prompt && battle.turn.prompt->frame == 0 && battle.turn.prompt->wants() == bit(Button::a);
}
// A player who misses every prompt: he waits for 60 frames and then presses just anything, so that the skill goes on.
unsigned clumsy() {
    if (hint.shown) return tap(bit(Button::a));
    const Prompt* prompt = battle.turn.prompt;
    return prompt && prompt->frame > 60   ? tap(bit(Button::a) | bit(Button::down))
           : prompt && prompt->frame == 0 ? commands()
                                          : 0;
}
}

namespace {
struct LetGo final : Prompt {  // asks the player to hold A for 20 frames and then to let go
    bool step() override {
        const bool down = input.held(Button::a);
        frame += down;
        result = frame == 20;
        return frame > 0 && !down;
    }
    unsigned holds() const override { return frame < 20 ? bit(Button::a) : 0; }
};
}
TEST(Prompts, MayWantAButtonHeldAndLetGo) {
    for (const Player& player : {Player(commands), Player(wanted)}) {
        Battlefield here;
        LetGo prompt;
        const OpenPrompt open(prompt);
        for (int i = 0; i < 60 && !prompt.step(); ++i) step(player());
        EXPECT_TRUE(prompt.result) << "held for " << prompt.frame;
    }
}

TEST(Prompts, WhoPressesAsAButtonPassesHearsBoth) {
    Battlefield here;
    FlyingButtons prompt;
    const OpenPrompt open(prompt);
    while (prompt.flyers[0].y < 198) step(0), prompt.step();
    step(bit(Button::a));
    prompt.step();
    EXPECT_EQ(prompt.flyers[0].state, FlyingButtons::lost);
    EXPECT_TRUE(playing("snd_timer") && playing("snd_negative"));
}

// ---- every skill, and what it deals

struct Dealt {
    Who who;
    int number;
    std::array<double, 2> perfect;  // damage at levels 1 and 4 if all prompts are answered right
    std::array<double, 2> nothing;  // the same if no button is pressed
};
constexpr std::array<double, 2> waits{-1, -1};  // value of `nothing` for skills that wait until a button is pressed
TEST_F(Rounds, SkillsDealWhatTheyShould) {
    constexpr Dealt cases[] = {
        {her, hers::gunsaber, {20, 100}, {10, 50}},      {her, hers::echo_slash, {30, 60}, {30, 60}},
        {her, hers::photon_cannon, {30, 90}, waits},     {her, hers::laser_barrage, {80, 120}, {40, 80}},
        {her, hers::moonlight_dive, {50, 125}, {0, 0}},  {her, hers::drain_claw, {50, 100}, waits},
        {her, hers::mirror_blade, {60, 180}, {20, 60}},  {her, hers::boomerang, {50, 80}, {50, 80}},
        {her, hers::aqua_grenade, {45, 120}, {45, 120}}, {her, hers::blade_gauntlets, {105, 193}, {60, 110}},
        {her, hers::plasma_cage, {80, 130}, {80, 130}},  {her, hers::soul_gun, {105, 150}, {15, 60}},
        {her, hers::astro_kick, {41, 81}, {41, 81}},     {her, hers::cheesecake_bomb, {0, 0}, {0, 0}},
        {her, hers::relic_sword, {100, 200}, {80, 160}}, {him, his::phase_punch, {40, 160}, {20, 80}},
        {him, his::vortex, {75, 105}, {75, 105}},        {him, his::bolt_blast, {80, 160}, {40, 80}},
        {him, his::geyser, {40, 55}, {40, 55}},          {him, his::ki_barrage, {48, 192}, {0, 0}},
        {him, his::antisaber, {50, 95}, {25, 48}},       {him, his::shuriken, {65, 85}, {65, 85}},
        {him, his::phantom_strike, {60, 180}, {15, 45}}, {him, his::nebula_grenade, {15, 60}, {15, 60}},
        {him, his::cosmic_rift, {30, 80}, {30, 80}},     {him, his::spirit_axe, {130, 160}, {65, 80}},
        {him, his::nightingale, {70, 100}, {35, 50}},    {him, his::monster_essence, {100, 140}, {55, 95}},
        {him, his::berserker, {80, 200}, {0, 0}},        {him, his::atomic_blaster, {85, 125}, {43, 63}},
        {him, his::excalibur, {150, 180}, {150, 180}}};
    begin(foes::hyperbee);
    for (const Dealt& one : cases)
        for (const std::size_t strong_one : {0, 1})
            for (const bool good : {true, false}) {
                const double expected = (good ? one.perfect : one.nothing)[strong_one];
                if (!good && one.nothing == waits) continue;
                strong();
                game.heroine().level = 1;
                game.combo_meter = 0;
                flag(flags::his_meter) = 0;
                battle.fight.echo = 0;
                learn(one.who, one.number, strong_one ? 4 : 1);
                const State acts = one.who == her ? State::act : State::act_2;
                both_raise_shields();
                battle.fight.of[one.who].skill = one.number;
                play_until([&] { return battle.state == acts; }, commands);
                if (one.who == her) game.combo_meter = 0;
                const double hp = battle.foes[0].hp;
                play_until([&] { return battle.state != acts; },
                           [&] { return good || !battle.turn.prompt || choosing_a_target() ? commands() : 0u; });
                EXPECT_EQ(hp - battle.foes[0].hp, expected)
                    << skill_name(one.who, one.number) << (good ? ", perfect" : ", nothing") << ", at level "
                    << game.skill_level[one.who][static_cast<std::size_t>(one.number)]
                    << "; if you changed its power, change the row above, too";
                destroy_all("obj_cbomb");
                next_round();
            }
}

struct Situation {
    const char* name;
    int level, foes;       // level: of the skill; foes: number of enemies
    bool falls, with_him;  // falls: the first hit fells the target; with_him: Dereze fights, too
    unsigned (*player)();
};
TEST_F(Rounds, EverySkillGivesTheTurnBack) {
    constexpr Situation all[] = {
        {"nothing is pressed", 1, 1, false, true, clumsy},  {"any key", 2, 3, false, true, random_keys},
        {"perfect", 3, 3, false, true, commands},           {"the target falls", 4, 3, true, true, commands},
        {"the last one falls", 4, 1, true, true, commands}, {"he is down", 1, 3, true, false, clumsy}};
    battle_faults = 0;
    for (const Situation& one : all)
        for (const Who who : {her, him})
            for (int number = 0; number < skills_each && (who == her || one.with_him); ++number) {
                const std::string name = std::string(one.name) + ", skill " + std::to_string(number) + " of " +
                                         (who == her ? "hers" : "his");
                Battlefield again(static_cast<std::uint64_t>(number + 1));
                const Census room = census();
                begin(foes::xenotaur, one.foes);  // the tile under the heroine lies lower in fights against this enemy
                learn(who, number, one.level);
                if (!one.with_him) game.dereze().hp = 0;
                const State acts = who == her ? State::act : State::act_2;
                both_raise_shields();
                battle.fight.of[who].skill = number;
                play_until([&] { return battle.state == acts; }, commands);
                if (one.falls) battle.foes[0].hp = 1;
                ++battle.round.of[who].power;
                play_until([&] { return battle.state != acts; }, one.player, 3000);
                for (const Member& member : game.party) {
                    EXPECT_TRUE(member.hp >= 0 && member.hp <= member.hp_max && member.sp >= 0 &&
                                member.sp <= member.sp_max)
                        << name;
                    EXPECT_EQ(member.sp, std::floor(member.sp)) << name;
                }
                if (battle.state != State::over) {
                    destroy_all("obj_cbomb");
                    next_round();
                    if (one.with_him) everybody_home(name);
                    continue;
                }
                read_victory(room, name);
            }
    EXPECT_EQ(battle_faults, 0);
}

TEST_F(Rounds, OnlyHisShieldsLeaveTheBonusForHisNextHit) {
    begin(foes::hyperbee);
    struct Case {
        Who who;
        int skill;
        double left;
    };
    for (const auto& [who, skill, left] :
         {Case{her, hers::holo_shield, 0}, {him, his::energy_shield, 50}, {him, his::berserker, 0}}) {
        const State acts = who == her ? State::act : State::act_2;
        double& bonus = battle.fight.of[who].bonus;
        battle.fight.of[her].skill = battle.fight.of[him].skill = skill;
        play_until([&] { return battle.state == acts || (bonus = 50, false); }, commands);
        play_until([&] { return battle.state != acts; }, clumsy);
        EXPECT_EQ(bonus, left) << who << ' ' << skill;
        next_round();
    }
}

TEST_F(Rounds, ARaisedArmStaysUp) {
    begin(foes::hyperbee);
    for (const auto& [who, skill] :
         {std::pair<Who, int>{her, hers::holo_shield}, {him, his::energy_shield}, {him, his::geyser}}) {
        const Sprite raised = who == her ? Sprite("spr_zorar_item_shield") : Sprite("spr_dereze_item_shield");
        const BattleActor& me = battle.party[who].body();
        double highest = 0;
        act(who, skill, no_combo, [&] {
            if (me.sprite != raised) return;
            EXPECT_GE(me.frame, highest) << raised.text();
            highest = me.frame;
        });
        EXPECT_EQ(highest, 8);
        next_round();
    }
}
TEST_F(Rounds, WhoIsArmouredFeelsNoPhantomsAndNoJudgement) {
    begin(foes::hyperbee, 2);
    battle.fight.plan.plot_armour = true;
    battle.foes[0].hp = 100;
    battle.foes[1].hp = 1;  // the first phantom fells this enemy, the others strike the one that cannot fall
    for (const auto& [skill, meter] : {std::pair(his::phantom_strike, 0), {his::judgement, 10}}) {
        flag(flags::his_meter) = 0;
        act(him, skill);
        EXPECT_FALSE(battle.foes[1].up());
        EXPECT_EQ(battle.foes[0].hp, 100);
        EXPECT_TRUE(battle.foes[0].it->visible);
        EXPECT_EQ(battle.fight.total.amount, 0);
        EXPECT_EQ(flag(flags::his_meter), meter);
        next_round();
    }
}
TEST_F(Rounds, ABerserkerTakesHisPanelAlong) {
    begin(foes::hyperbee);
    const Instance& panel = *battle.party[him].tile;
    act(him, his::berserker, no_combo, [&] {
        if (battle.turn.prompt) { EXPECT_EQ(panel.x, battle.party[him].body().x); }
    });
    EXPECT_EQ(panel.x, panel.start_x);
}

// How a party member is painted now.
static BattleActor painted(Who who) {
    BattleActor seen = battle.party[who].body();
    battle.party[who].bearing().bend(seen);
    return seen;
}
TEST_F(Rounds, WhoDashesToTheEnemyAndBackIsSeenOnTheWay) {
    begin(foes::hyperbee, 1);
    double leap = 0, before = painted(her).x;
    act(her, hers::gunsaber, no_combo, [&] {
        const double now = painted(her).x;
        leap = std::max(leap, std::fabs(now - std::exchange(before, now)));
    });
    EXPECT_LT(leap, 45);
}
TEST_F(Rounds, TheLastBlowOfAFightIsSeenToItsEnd) {
    begin(foes::hyperbee, 1);
    battle.foes[0].hp = 1;
    battle.fight.of[her].skill = hers::echo_slash;
    play_until([] { return battle.state == State::over; }, commands);
    const Sprite cheer = battle.party[her].role().cheer;
    EXPECT_EQ(battle.party[her].body().sprite, cheer);
    EXPECT_EQ(painted(her).sprite, Sprite("Zorar_EchoSlash_Blue"));
    for (int i = 0; i < 30; ++i) step(0);
    EXPECT_EQ(painted(her).sprite, cheer);
}

TEST_F(Rounds, ACakeExplodesInTheThirdRound) {
    begin(foes::hyperbee);
    game.dereze_here = false;
    battle.fight.of[her].bonus = 50;  // a bonus for her next hit, which the explosion must not use up
    std::vector<double> taken;
    for (int round = 0; round < 5; ++round) {
        if (round == 4) { EXPECT_FALSE(exists("obj_cbomb")); }
        game.heroine().hp = 500;
        battle.fight.of[her].skill = round == 0 ? hers::cheesecake_bomb : hers::holo_shield;
        play_until([] { return battle.state == State::act; }, commands);
        const double hp = battle.foes[2].hp;
        play_until([] { return battle.state != State::act; }, commands);
        taken.push_back(hp - battle.foes[2].hp);
        EXPECT_EQ(game.heroine().hp, round == 3 ? 600 : 500);
        next_round();
    }
    EXPECT_EQ(taken, (std::vector<double>{0, 0, 0, 100, 0}));
    everybody_home("the cake");
}

struct ComboDealt {
    int combo;
    double least, most;  // least: damage if no button is pressed; most: if all prompts are answered right
    // lucky: the highest damage also needs luck. waits: the combo waits until a button is
    // pressed. to_all: all enemies are hit.
    enum How { plain, lucky, waits, to_all } how;
};
TEST_F(Rounds, CombosDealWhatTheyShould) {
    using enum ComboDealt::How;
    constexpr ComboDealt cases[] = {
        {0, 102, 382, plain},   {1, 181, 181, plain},   {2, 0, 0, plain},       {3, 0, 251, waits},
        {4, 162, 162, plain},   {5, 184, 184, plain},   {6, 125, 188, lucky},   {7, 216, 216, plain},
        {8, 41, 241, plain},    {9, 204, 204, to_all},  {10, 0, 183, waits},    {11, 153, 153, plain},
        {12, 252, 252, to_all}, {13, 252, 252, to_all}, {14, 251, 251, plain},  {15, 271, 407, lucky},
        {16, 81, 162, plain},   {17, 648, 648, plain},  {18, 273, 273, plain},  {19, 1000, 1000, plain},
        {20, 301, 301, plain},  {21, 251, 251, plain},  {22, 161, 161, to_all}, {23, 241, 241, plain},
        {24, 201, 201, plain},  {25, 263, 395, lucky},  {26, 201, 201, plain},  {27, 361, 361, to_all},
        {28, 161, 161, plain},  {29, 12, 12, plain}};
    begin(foes::hyperbee);
    for (const ComboDealt& one : cases)
        for (const bool good : {true, false}) {
            if (!good && one.how == waits) continue;
            strong();
            Member& me = game.heroine();
            me.level = 1;
            me.hp = 100;
            for (Foe& foe : battle.foes) foe.drenched = foe.burning = 0;
            both_raise_shields();
            play_until([&] { return battle.state == State::act; }, commands);
            me.sp = 50;
            me.shields = 4;
            battle.round.combo = one.combo;
            const double hp[] = {battle.foes[0].hp, battle.foes[1].hp};
            play_until([&] { return battle.state != State::act; },
                       [&] { return good || !battle.turn.prompt || choosing_a_target() ? commands() : 0u; });
            const std::string name = combo_name(one.combo) + (good ? ", perfect" : ", nothing");
            const double dealt = hp[0] - battle.foes[0].hp;
            EXPECT_GE(dealt, good && one.how != lucky ? one.most : one.least) << name;
            EXPECT_LE(dealt, good || one.how == lucky ? one.most : one.least) << name;
            EXPECT_EQ(hp[1] - battle.foes[1].hp, one.how == to_all ? dealt : 0) << name;
            next_round();
        }
}
TEST_F(Rounds, SolarFlaresFourFlashesAreAlike) {
    begin(foes::hyperbee);
    Member& me = game.heroine();
    me.level = 10;
    me.shields = 3;
    play_until([&] { return battle.state == State::act; }, commands);
    battle.round.combo = 22;
    const double hp = battle.foes[1].hp;
    std::set<double> shown;
    play_until([] { return battle.state != State::act; },
               [&] { return shown.insert(battle.fight.total.amount), commands(); });
    shown.erase(0);
    EXPECT_EQ(shown, (std::set<double>{39, 78, 117, 156}));
    EXPECT_EQ(hp - battle.foes[1].hp, 155) << "they lose all of it at once";
}
TEST_F(Rounds, NoSkillOrComboFlashesMoreThanThreeTimesASecond) {
    begin(foes::hyperbee);
    for (int number = 0; number < 2 * skills_each + combo_count(); ++number) {
        const Who who = number / skills_each == 1 ? him : her;
        const int combo = number < 2 * skills_each ? no_combo : number - 2 * skills_each;
        both_raise_shields();
        Flicker flicker;
        act(who, combo == no_combo ? number % skills_each : int(hers::holo_shield), combo, [&] { flicker.look(); });
        EXPECT_LE(flicker.changes, Flicker::most) << "skill " << number << ", combo " << combo;
        next_round();
    }
}
TEST_F(Rounds, CombosThatFillThePictureDoNotFlickerAllOverIt) {
    constexpr int infinity_slash = 0;  // the shakes of its quick blows add up
    begin(foes::hyperbee);
    for (const int combo : {infinity_slash, int(combos::snack_time)}) {
        both_raise_shields();
        FlashingPicture picture;
        act(her, hers::holo_shield, combo, [&] {
            if (battle.fight.total.amount > 0 || exists("obj_cbomb_cheesecake")) picture.look();
        });
        EXPECT_GT(picture.share, 0) << combo_name(combo);
        EXPECT_LT(picture.share, 0.25) << combo_name(combo);
        next_round();
    }
}
TEST_F(Rounds, QuickBlowsTurnAnEnemyDeepRedThreeTimesASecondAtMost) {
    constexpr int infinity_slash = 0;
    constexpr std::uint32_t white = 0xffffff, deep = 0x0000ff;
    begin(foes::hyperbee);
    both_raise_shields();
    std::vector<std::uint64_t> reds, changes;
    std::uint32_t before = white;
    std::size_t last_white = 0, blows = 0;
    double sum = 0;
    act(her, hers::holo_shield, infinity_slash, [&] {
        const std::uint32_t now = battle.foes[std::max(0, battle.turn.target_slot)].it->tint;
        if (std::exchange(sum, battle.fight.total.amount) < battle.fight.total.amount) ++blows;
        if (now != before) changes.push_back(frames_run());
        if (now != before && now == deep) reds.push_back(frames_run());
        if (now == white && blows < 5) last_white = reds.size();
        EXPECT_FALSE(now == white && blows >= 5 && battle.turn.prompt) << "he stays pale red between the others";
        before = now;
    });
    ASSERT_GT(reds.size(), 4u);
    EXPECT_EQ(last_white, 3u) << "the first three are the blinks of the first blow";
    for (std::size_t i = 3; i < reds.size(); ++i) EXPECT_GT(reds[i] - reds[i - 3], 60u);
    for (std::size_t i = 7; i < changes.size(); ++i) EXPECT_GE(changes[i] - changes[i - 7], 60u);
}
TEST_F(Rounds, AShotShakesTheViewOnce) {
    begin(foes::hyperbee);
    for (const int combo : {no_combo, 3, 8}) {
        int before = 0, most = 0;
        act(her, hers::photon_cannon, combo, [&] {
            const int now = count("obj_battle_screenshake");
            most = std::max(most, now - std::exchange(before, now));
        });
        EXPECT_EQ(most, 1) << combo;
        next_round();
    }
}
TEST_F(Rounds, TwoCombosLeaveTheNextEchoSlashAllTheEchoesKnown) {
    constexpr int barrage = 1, wave = 11;
    for (const auto& [combo, echoes] : {std::pair(wave, 3), {barrage, 6}, {wave, 6}}) {  // each in a new fight
        begin(foes::hyperbee);
        learn(her, hers::echo_slash, 4);
        act(her, hers::echo_slash, combo);
        EXPECT_EQ(power_of(her, hers::echo_slash), 60 + 10 * echoes) << combo;
    }
}
TEST_F(Rounds, EveryComboGivesTheTurnBack) {
    constexpr Situation all[] = {{"nothing is pressed", 1, 1, false, true, clumsy},
                                 {"any key", 2, 3, false, true, random_keys},
                                 {"the target falls", 4, 3, true, true, commands},
                                 {"the last one falls", 4, 1, true, true, commands},
                                 {"he is down", 3, 3, false, false, commands}};
    battle_faults = 0;
    for (const Situation& one : all)
        for (int combo = 0; combo < combo_count(); ++combo) {
            const std::string name = std::string(one.name) + ", " + combo_name(combo);
            Battlefield again(static_cast<std::uint64_t>(combo + 1));
            const Census room = census();
            begin(foes::xenotaur, one.foes);
            game.skill_level[her].fill(one.level);
            if (!one.with_him) game.dereze().hp = 0;
            both_raise_shields();
            play_until([&] { return battle.state == State::act; }, commands);
            battle.round.combo = combo;
            game.combo_meter = 100;
            if (one.falls) {
                battle.foes[0].hp = 1;
                // She wears a ring that adds damage to combos. Without it, combos that take a quarter of the enemy's HP
                // would take 0 here.
                flag(flags::combo_worn) = 1;
            }
            const int uses = combo_uses(combo);
            play_until([&] { return battle.state != State::act; }, one.player, 4000);
            EXPECT_EQ(combo_uses(combo), uses + 1) << name;
            constexpr int armour = 2;
            EXPECT_EQ(battle.state == State::over, one.falls && one.foes == 1 && combo != armour) << name;
            if (battle.state == State::over) {
                read_victory(room, name);
                continue;
            }
            EXPECT_EQ(battle.state, one.with_him ? State::act_2 : State::enemy_0) << name << ": nothing follows";
            EXPECT_EQ(game.combo_meter, combo == combos::guardian_slash ? 30 : 0) << name;
            EXPECT_EQ(battle.fight.combos_used, combo == armour ? 0 : 1) << name;
            next_round();
            if (one.with_him) everybody_home(name);
        }
    EXPECT_EQ(battle_faults, 0);
}

// The whole menu as a player uses it: he chooses three skills and then holds A.
TEST_F(Rounds, AComboIsPickedFromThreeSkills) {
    begin(foes::hyperbee, 1);
    game.dereze_here = false;
    game.combo_meter = 100;
    const auto press = [](Button button) {
        step(bit(button));
        step(0);
    };
    press(Button::a);
    play_until([] { return battle.arrived(HudPanel::skills); }, [] { return 0u; });
    press(Button::x);
    press(Button::a);
    press(Button::a);
    press(Button::b);
    EXPECT_EQ(battle.fight.menu.picks, (std::array<int, 3>{0, -1, -1}));
    press(Button::right);
    press(Button::a);
    press(Button::a);
    EXPECT_EQ(battle.fight.menu.picks, (std::array<int, 3>{0, 1, 1}));
    EXPECT_EQ(play_until([] { return battle.state == State::act; }, [] { return 0u; }), 89);
    EXPECT_EQ(battle.round.combo, 6) << "whatever makes nothing else";
    EXPECT_EQ(game.combo_meter, 100);
    EXPECT_EQ(game.heroine().sp, 9999);
}

TEST_F(Rounds, EveryFollowUpGivesTheTurnBack) {
    battle_faults = 0;
    begin(foes::hyperbee);
    for (const Who who : {her, him})
        for (int number = 1; number < follow_ups::count; ++number) {
            const bool only_hers = number == follow_ups::force_blast || number == follow_ups::saber_plus ||
                                   number == follow_ups::buster_plus;
            if (who == him && only_hers) continue;
            for (const Player& player : {Player(commands), Player(clumsy)}) {
                strong();
                both_raise_shields();
                play_until([&] { return battle.state == (who == her ? State::act : State::act_2); }, commands);
                battle.fight.of[who].armed = {};
                battle.fight.of[who].armed[static_cast<std::size_t>(number)] = 1;
                const State follows = who == her ? State::follow : State::follow_2;
                play_until([&] { return battle.state == follows; }, commands);
                play_until([&] { return battle.turn.follow_up == number; }, player);
                play_until([&] { return battle.state != follows; }, player);
                EXPECT_EQ(battle.fight.of[who].armed[static_cast<std::size_t>(number)], 0);
                next_round();
                everybody_home("follow-up " + std::to_string(number) + " of " + std::to_string(who));
            }
        }
    EXPECT_EQ(battle_faults, 0);
}

TEST_F(Rounds, VirivBurstsHarderOnceHerQuestIsDone) {
    begin(foes::hyperbee);
    std::vector<double> dealt;
    for (const int quest : {flags::quest_open, flags::quest_done}) {
        strong();
        both_raise_shields();
        flag(flags::viriv_quest) = quest;
        play_until([] { return battle.state == State::act; }, commands);
        battle.fight.of[her].armed = {};
        battle.fight.of[her].armed[follow_ups::viriv_burst] = 1;
        const double hp = battle.foes[0].hp;
        play_until([] { return battle.state == State::follow; }, commands);
        play_until([] { return battle.state != State::follow; }, commands);
        dealt.push_back(hp - battle.foes[0].hp);
        next_round();
    }
    EXPECT_EQ(dealt, (std::vector<double>{50, 200}));
}

TEST_F(Rounds, EveryAttackGivesTheTurnBack) {
    struct Case {
        const char* name;
        int id;
        bool avoidable;  // a player who answers well is not hit
    };
    constexpr Case cases[] = {{"tackle", foes::hyperbee, true},       {"tackle", foes::xenotaur, true},
                              {"hyperdash", foes::hyperbee, true},    {"rocket strike", foes::bandit_leader, true},
                              {"lockdown shot", foes::vessel, true},  {"relic sword", foes::guardia, true},
                              {"serpents tail", foes::replia, false}, {"bullet punch", foes::vavor, false}};
    battle_faults = 0;
    for (const Case& one : cases)
        for (int tier = 0; tier < 3; ++tier)
            for (const bool answered : {true, false}) {
                Battlefield again(static_cast<std::uint64_t>(tier + 1));
                begin(one.id + tier, 1);
                game.dereze_here = false;
                battle.state = State::enemy_0;
                battle.turn = {};
                battle.turn.attack = attack(one.name);
                battle.round.enemies_act = true;
                battle.target = her;
                const std::string name =
                    std::string(one.name) + " of tier " + std::to_string(tier) + (answered ? ", answered" : "");
                play_until([] { return battle.state != State::enemy_0; },
                           answered ? Player(answers) : Player([] { return 0u; }));
                const bool hit = battle.fight.hits_taken > 0;
                EXPECT_TRUE(answered || hit) << name;
                EXPECT_FALSE(answered && hit && one.avoidable && tier == 0) << name;
                everybody_home(name);
            }
    EXPECT_EQ(battle_faults, 0);
}

TEST_F(Rounds, EchoSlashesInARowGrowUntilSomethingElseComesBetween) {
    begin(foes::hyperbee, 1);
    game.dereze_here = false;
    std::vector<double> taken;
    constexpr int echo = hers::echo_slash, other = hers::holo_shield;
    for (const int number : {echo, echo, echo, echo, echo, echo, other, echo}) {
        strong();
        battle.fight.of[her].skill = number;
        const double hp = battle.foes[0].hp;
        play_until([] { return battle.state == State::act; }, commands);
        play_until([] { return battle.state != State::act; }, commands);
        if (number == echo) taken.push_back(hp - battle.foes[0].hp);
        battle.state = State::round_end;
        battle.turn = {};
        play_until([] { return battle.state == State::command; }, [] { return 0u; });
    }
    EXPECT_EQ(taken, (std::vector<double>{30, 40, 50, 60, 70, 70, 30}));
}

TEST_F(Rounds, TheSecondSlashMustBeEarned) {
    begin(foes::hyperbee, 1);
    game.dereze_here = false;
    struct Case {
        int pressed;  // the frame of the prompt in which an arrow is pressed
        bool right;
        int frames, hits;
    };
    for (const Case& one : {Case{10, false, 125, 1}, Case{30, true, 30, 2}, Case{124, true, 124, 2},
                            Case{60, false, 60, 1}, Case{999, true, 125, 1}}) {
        strong();
        battle.fight.of[her].skill = hers::gunsaber;
        play_until([] { return battle.state == State::act; }, commands);
        const double hp = battle.foes[0].hp;
        step(0);
        step(bit(Button::a));
        play_until([] { return battle.turn.prompt && battle.turn.prompt->wants() != bit(Button::a); },
                   [] { return 0u; });
        int frame = 0;
        unsigned asked = 0;
        for (; battle.turn.prompt && frame < 200; ++frame) {
            if (const unsigned wants = battle.turn.prompt->wants()) asked = wants;
            const unsigned other = asked == bit(Button::up) ? bit(Button::down) : bit(Button::up);
            step(frame + 1 == one.pressed ? (one.right ? asked : other) : 0);
        }
        EXPECT_EQ(frame, one.frames) << one.pressed;
        play_until([] { return battle.state != State::act; }, [] { return 0u; });
        EXPECT_EQ(hp - battle.foes[0].hp, power_of(her, hers::gunsaber) * one.hits) << one.pressed;
        next_round();
    }
}

TEST_F(Rounds, AWildCardOpensBeforeTheAction) {
    begin(foes::hyperbee, 1);
    game.dereze_here = false;
    battle.fight.of[her].skill = hers::echo_slash;
    play_until([] { return battle.state == State::act; }, commands);
    game.heroine().hp = 100;
    battle.round.of[her].wild_card = 22;  // the outcome that gives HP, SP, shields and power at once
    const double hp = battle.foes[0].hp;
    play_until([] { return battle.state != State::act; }, commands);
    EXPECT_EQ(game.heroine().hp, 200);
    EXPECT_EQ(hp - battle.foes[0].hp, 30 + 75);
}
