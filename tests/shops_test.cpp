#include <set>

#include "core/flags.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "examine/sights.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "quests/giver.h"
#include "quests/quests.h"
#include "shops/shop.h"
#include "support.h"
#include "written.h"

// Traders, people who teach skills, and people who pay for a quest.
namespace {
struct Counter : Stage {
    Trader* trader;
    explicit Counter(const Shop& shop) {
        create("obj_char_player", 100, 116);
        trader = &create_as<Trader>(shop.who.kind, 100, 100);
        frames(2);
        game.mode = Mode::free;
    }
    void enter() {
        frames(Answerer::rest);
        press("A");
        for (int i = 0; i < 4 && !talking(); ++i) frames(1);
        ASSERT_TRUE(talking());
        talk("1");
        for (int i = 0; i < 20 && !trader->sells; ++i) frames(1);
    }
};
std::array<int, 3> purse() { return {game.bytes, game.astrotech, game.skill_points}; }
}

TEST(Shops, TakeTheirPriceAndGiveWhatTheyShow) {
    ASSERT_GT(shops().size(), 15u);
    for (const Shop* shop : shops()) {
        const std::string who = shop->who.kind.text();
        Counter run(*shop);
        game.party[her].level = game.party[him].level = 40;
        flag(hearts_flag(shop->town)) = 10000;  // so many hearts of the town that she pays only 60 % of the price
        int& money = shop->pays == Gift::astrotech ? game.astrotech : game.bytes;
        for (int i = 0; i < 4; ++i) {
            const Ware& ware = shop->wares[static_cast<std::size_t>(i)];
            ASSERT_GT(ware.price, 0) << who;
            EXPECT_EQ(ware.price % 10, 0) << who;
            const int price = ware.price * 6 / 10;
            run.enter();
            ASSERT_TRUE(run.trader->sells) << who << " opens no panel";
            for (int up = 0; up < 3; ++up) {
                run.press("UP");
                run.frames(1);
            }
            for (int down = 0; down < i; ++down) {
                run.press("DOWN");
                run.frames(1);
            }
            const double before = owned(ware.gives);
            money = price - 1;
            run.press("A");
            EXPECT_EQ(money, price - 1) << who << " sells for less";
            EXPECT_EQ(owned(ware.gives), before) << who;
            money = 2 * price;
            run.frames(1);
            run.press("A");
            EXPECT_EQ(money, price) << who << ", row " << i + 1;
            EXPECT_EQ(owned(ware.gives), before + ware.gives.amount) << who << ", row " << i + 1;
            const double had = owned(ware.gives);
            const bool sold = ware.sold();
            run.frames(1);
            run.press("A");
            EXPECT_EQ(money, sold ? price : 0) << who << " sells twice what is sold once, or takes money for nothing";
            EXPECT_EQ(owned(ware.gives) > had, !sold) << who;
            run.press("B");
            run.frames(8);
            EXPECT_EQ(game.mode, Mode::free) << who;
        }
    }
}
TEST(Shops, ExplainASkillInFourLanguages) {
    constexpr int row = 3;
    const Shop& shop =
        **std::ranges::find_if(shops(), [](const Shop* one) { return one->wares[row].gives.what == Gift::skill; });
    for (int language = english; language <= japanese; ++language) {
        Counter run(shop);
        settings.language = language;
        run.enter();
        for (int i = 0; i < row; ++i) run.press("DOWN", 2);
        ASSERT_EQ(run.trader->row, row);
        EXPECT_EQ(cut_words(), "") << "language " << language;
    }
}
TEST(Shops, SellAndCloseWithOnePress) {
    const auto kind = [](const Shop* one) { return one->who.kind; };
    Counter run(**std::ranges::find(shops(), Kind("obj_merchant_tycho"), kind));
    game.bytes = 1000;
    run.enter();
    run.hold("A");
    run.hold("B");
    run.frames(1);
    EXPECT_EQ(game.bytes, 600);
    run.frames(3);
    EXPECT_EQ(game.mode, Mode::frozen);
    run.frames(1);
    EXPECT_EQ(game.mode, Mode::free);
}
// If two goods shared the flag that remembers the sale, buying one would sell out the other.
TEST(Shops, RememberEachSaleByItself) {
    std::set<int> sales;
    for (const Shop* shop : shops())
        for (const Ware& ware : shop->wares)
            EXPECT_TRUE(!ware.once || sales.insert(ware.once).second) << shop->who.kind.text() << ", " << ware.once;
}
TEST(Shops, FillTheBagAndTakeNothingForMore) {
    const auto kind = [](const Shop* one) { return one->who.kind; };
    Counter run(**std::ranges::find(shops(), Kind("obj_merchant_tycho"), kind));
    game.bytes = 1000;
    stock(items::super_energ) = 998;
    for (int press = 0; press < 2; ++press) run.trader->buy();
    cap_stocks();
    EXPECT_EQ(stock(items::super_energ), 999);
    EXPECT_EQ(game.bytes, 600);
}
TEST(Shops, NeedTheLevelOfASkill) {
    for (const Shop* shop : shops())
        for (int i = 0; i < 4; ++i) {
            const Ware& ware = shop->wares[static_cast<std::size_t>(i)];
            if (!ware.level) continue;
            Counter run(*shop);
            game.party[ware.gives.which < 100 ? him : her].level = 100;  // the member who does not learn this skill
            run.trader->row = i;
            game.bytes = 100000;
            run.trader->buy();
            EXPECT_EQ(game.bytes, 100000) << shop->who.kind.text();
        }
}
TEST(Shops, SellAPlushieOnce) {
    Stage run;
    create("obj_char_player", 100, 116);
    auto& revaze = static_cast<Shopkeeper&>(*create("obj_npc_sidequest_195", 100, 100));
    game.bytes = 10000;
    for (int press = 0; press < 2; ++press) revaze.buy();
    EXPECT_EQ(game.bytes, 7500);
}
TEST(Sellers, SellOnceAfterAYes) {
    const struct {
        Kind kind;
        Heart town;
    } sellers[] = {{"obj_npc_vivizavaru_26_saber_plus", Heart::red},
                   {"obj_npc_link_buster_plus", Heart::blue},
                   {"obj_npc_shady_merchant_copernicus", Heart::purple},
                   {"obj_npc_shady_merchant_magnesia", Heart::brown},
                   {"obj_npc_shady_merchant_tycho", Heart::green}};
    for (const auto& one : sellers) {
        Stage run;
        create("obj_char_player", 100, 116);
        game.story = 60;
        create(one.kind, 100, 100);
        run.frames(2);
        const auto ask = [&](const char* answers) {
            game.mode = Mode::free;
            run.frames(Answerer::rest + 1);
            run.press("A");
            run.frames(4);
            ASSERT_TRUE(talking()) << one.kind.text();
            run.talk(answers);
            for (int i = 0; i < 60; ++i) {
                run.frames(1);
                if (talking()) run.talk();
            }
            EXPECT_EQ(game.mode, Mode::free) << one.kind.text();
        };
        const bool asks_once = one.kind == "obj_npc_link_buster_plus";
        const char* yes = asks_once ? "1" : "1 2 1";  // the answers "What is it?", "I take it", "Yes"
        ask(yes);
        EXPECT_EQ(game.bytes + game.skill_points, 0) << "a debt";
        game.bytes = game.skill_points = 5000;
        ask(asks_once ? "2" : "3");
        EXPECT_EQ(purse(), (std::array{5000, game.astrotech, 5000}));
        ask(yes);
        const int left = game.bytes + game.skill_points;
        EXPECT_LT(left, 10000) << one.kind.text();
        EXPECT_EQ(flag(hearts_flag(one.town)), 10) << one.kind.text();
        ask("1");
        EXPECT_EQ(game.bytes + game.skill_points, left) << "it is hers already";
    }
}

// ---- quests

TEST(Quests, AreTakenFirstAndPaidOnce) {
    for (const Giver* one : givers()) {
        const std::string who = one->who.kind.text();
        Stage run;
        create("obj_char_player", 100, 116);
        one->met.make_true();
        for (int combo = 111; combo <= 140; ++combo) flag(combo) = 2;
        // True: finding something or winning a fight begins the quest.
        const bool taken_elsewhere = !one->offer || flag(one->stage) > 0;
        // Only missions have a `stage`. The heroine has already taken them on at the mission board.
        flag(one->quest) = taken_elsewhere || one->stage;
        for (const Gift& gift : one->wants) grant({.gifts = {gift}});
        create(one->who.kind, 100, 100);
        run.frames(2);
        game.mode = Mode::free;
        const auto meet = [&](const char* answer = "1") {
            run.frames(Answerer::rest + 1);
            run.press("A");
            run.frames(7);
            EXPECT_TRUE(talking()) << who;
            run.talk(answer);
            for (int i = 0; i < 60 || (i < 900 && game.mode != Mode::free); ++i) {
                run.frames(1);
                if (talking()) run.talk(answer);
            }
            EXPECT_EQ(game.mode, Mode::free) << who;
        };
        const Quest& quest = *std::ranges::find(quests(), one->quest, &Quest::flag);
        if (one->gives.gifts.empty()) continue;  // somebody else pays for this quest later
        const Gift& first = *one->gives.gifts.begin();
        const double before = owned(first);
        if (!taken_elsewhere) {
            meet();
            EXPECT_EQ(flag(one->stage ? one->stage : one->quest), 1) << who;
            // Hearts come with the first talk, not with the quest.
            const bool paid_at_once = first.what == Gift::hearts;
            EXPECT_TRUE(paid_at_once || owned(first) == before) << who << " pays before it is done";
        }
        first_talk(*::first(one->who.kind));  // gives hearts, so it comes before the count of what she has
        std::vector<double> had;
        std::ranges::transform(one->gives.gifts, std::back_inserter(had), owned);
        for (const char* answer : {"1", "2", "3"})  // some ask a question first
            if (!is_done(quest)) meet(answer);
        EXPECT_TRUE(is_done(quest)) << who;
        for (std::size_t i = 0; const Gift& gift : one->gives.gifts)
            EXPECT_EQ(owned(gift), had[i++] + gift.amount) << who << ", " << int(gift.what) << ' ' << gift.which;
        for (const Gift& gift : one->wants)
            EXPECT_TRUE(!one->takes || gift.what != Gift::item || owned(gift) == 0) << who << " leaves her the goods";
        const double paid = owned(first);
        meet();
        EXPECT_EQ(owned(first), paid) << who << " pays twice";
    }
}

TEST(Quests, PayForTheDrinkThatWasChosen) {
    constexpr std::pair<int, int> drinks[] = {
        {items::super_energ, 1000}, {items::hyper_energ, 2500}, {items::master_energ, 5000}};
    for (int choice = 1; choice <= 3; ++choice) {
        Stage run;
        create("obj_char_player", 100, 116);
        create("obj_npc_sidequest_186", 100, 100);
        flag(flags::thirst_quest) = flags::quest_open;
        for (const auto& [cell, price] : drinks) stock(cell) = 1;
        run.frames(2);
        game.mode = Mode::free;
        run.press("A");
        for (const int answer : {choice, 1, 1}) {
            for (int i = 0; i < 60 && !talking(); ++i) run.frames();
            run.talk(std::to_string(answer));
        }
        run.frames(60);
        for (const auto& [cell, price] : drinks) EXPECT_EQ(stock(cell), cell != drinks[choice - 1].first) << choice;
        EXPECT_EQ(game.bytes, drinks[choice - 1].second) << choice;
    }
}

TEST(Lunch, IsWhatSheIsToldThatItIs) {
    for (const int choice : {1, 2, 3}) {
        Stage run;
        create("obj_char_player", 100, 116);
        create("obj_npc_veltrix_34", 100, 100);
        run.frames(2);
        game.mode = Mode::free;
        run.press("A");
        run.frames(7);
        const auto before = game.items;
        run.talk(std::to_string(choice));
        std::string told;
        for (int i = 0; i < 60; ++i) {
            run.frames(1);
            if (!talking()) continue;
            told += text_box->says();
            run.talk();
        }
        int dishes = 0;
        for (std::size_t cell = 0; cell < before.size(); ++cell) {
            if (game.items[cell] == before[cell]) continue;
            ++dishes;
            EXPECT_NE(told.find(text(item_name(static_cast<int>(cell)))), told.npos) << told;
        }
        EXPECT_EQ(dishes, 1) << choice;
    }
}

TEST(Traders, LeaveANoteWhileTheyAreAway) {
    Playthrough run;
    run.room("rm_vivizavaru_main", 592, 1056);
    for (const int story : {12, 13, 14}) {
        game.story = story;  // at 14 the trader comes, but only when she enters the room again
        EXPECT_TRUE(sight("obj_interact", 237)) << story;
    }
    run.room("rm_vivizavaru_main", 592, 1056);
    EXPECT_FALSE(sight("obj_interact", 237));
}

TEST(Codes, OfTheBoardsArePaidOnce) {
    Stage run;
    create("obj_char_player", 100, 112);
    create("obj_interact_number_trader", 100, 100);
    flag(40) = 1;
    run.frames(2);
    const auto dial = [&](const std::string& code) {
        game.mode = Mode::free;
        run.frames(Answerer::rest + 1);
        run.press("A");
        run.frames(10);
        int digit = 0;
        for (const char one : code) {
            for (; digit != one - '0'; digit = (digit + 1) % 10) run.press("RIGHT");
            run.press("A");
            run.frames(6);
        }
        for (int i = 0; i < 60; ++i) {
            run.frames(1);
            if (talking()) run.talk();
        }
        EXPECT_EQ(game.mode, Mode::free) << code;
    };
    dial("586028");
    EXPECT_EQ(game.skill_points, 0);
    dial("061775");
    EXPECT_EQ(game.skill_points, 100);
    dial("061775");
    EXPECT_EQ(game.skill_points, 100);
    game.dereze_here = true;
    const auto before = game.party;
    dial("384720");
    for (const Who who : {her, him}) EXPECT_EQ(game.party[who].hp_max, before[who].hp_max + 10);
}
