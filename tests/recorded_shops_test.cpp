#include "battle/skills/table.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "npcs/talker.h"
#include "overworld/hearts.h"
#include "recorded_keys.h"
#include "runtime/random.h"
#include "shops/parts.h"
#include "shops/shop.h"
#include "support.h"

// What traders say, show, take and give, in files of tests/recorded that begin with "shops".
namespace {
// The heroine stands below somebody, in an empty room.
struct Counter : Stage {
    Instance& it;
    Witness witness;
    explicit Counter(Kind who, double below = 16)
        : it((create("obj_char_player", 100, 100 + below), *create(who, 100, 100))) {
        frames(2);
    }
    // A new game, in which she has this much of each currency.
    void begin(int money, int story = 60) {
        game = Game::fresh();
        game.mode = Mode::frozen;
        game.story = story;
        game.bytes = game.skill_points = game.astrotech = money;
        rng.seed(1);
        witness.told();
    }
    // All that happens when she asks him and answers questions like this.
    std::string visit(const std::string& answers) {
        game.mode = Mode::free;
        frames(Answerer::rest + 1);
        press("A");
        std::string left = answers;
        for (int quiet = 0; quiet < 80 && game.mode != Mode::free; ++quiet) {
            frames(1);
            if (!talking()) continue;
            left = talk(left);
            quiet = 0;
        }
        return witness.told();
    }
};
int hearts(const Shop& shop, int count) {
    return flag(hearts_flag(shop.town)) = (count - 1) * town_of(shop.town).plenty / 5 + (count > 1);
}
}

TEST(Recorded, ShopsTalks) {
    RecordedFile all("shops_talks");
    for (const Shop* shop : by_name(shops())) {
        const std::string who = shop->who.kind.text();
        for (const char* answer : {"1", "2", "3"}) {
            Outcomes outcomes;
            for (const int story : {20, 60, int{story::pod_to_repair}, 144}) {
                Counter run(shop->who.kind);
                run.begin(1000, story);
                run.it.frame = static_cast<Townsperson&>(run.it).placed_frame = 3;
                std::string told = run.visit(answer);
                told += "; then frame " + brief(run.it.frame);
                if (game.mode == Mode::free) told += "; again: " + run.visit(answer);
                outcomes.add(std::to_string(story), told);
            }
            outcomes.write(all, who + ", answer " + answer + ", story ");
        }
    }
}

TEST(Recorded, ShopsWares) {
    RecordedFile all("shops_wares");
    for (const Shop* shop : by_name(shops())) {
        Counter run(shop->who.kind);
        Trader& trader = static_cast<Trader&>(run.it);
        run.begin(0);
        run.visit("1");
        ASSERT_TRUE(trader.sells);
        const auto buy = [&](int money) {
            game.bytes = game.astrotech = game.skill_points = money;
            run.witness.told();
            run.press("A");
            return run.witness.told();
        };
        for (int row = 0; row < 4; ++row) {
            const Ware& ware = shop->wares[static_cast<std::size_t>(row)];
            const std::string what = shop->who.kind.text() + ' ' + std::to_string(row + 1);
            trader.row = row;
            const auto able = [&](int level) {
                run.begin(0);
                game.party[her].level = game.party[him].level = level;
            };
            able(40);
            const int price = ware.price_at(shop->town);
            all.add(what + " a byte short", buy(price - 1));
            all.add(what + " just enough", buy(price));
            all.add(what + " once more", buy(50000));
            if (ware.level) {
                able(ware.level - 1);
                all.add(what + " a level too low", buy(50000));
                able(ware.level);
                all.add(what + " at level " + std::to_string(ware.level), buy(50000));
            }
            std::string prices;
            for (int count = 1; count <= 5; ++count) {
                able(40);
                hearts(*shop, count);
                buy(50000);
                prices += ' ' + std::to_string(50000 - (shop->pays == Gift::astrotech ? game.astrotech : game.bytes));
            }
            all.add(what + " with 1 to 5 hearts", prices.substr(1));
        }
        run.press("UP");
        all.add(shop->who.kind.text() + " up from row 4", std::to_string(trader.row + 1) + ", " + run.witness.told());
        run.press("DOWN");
        run.press("DOWN");
        all.add(shop->who.kind.text() + " two down", std::to_string(trader.row + 1) + ", " + run.witness.told());
        run.press("B");
        run.frames(10);
        all.add(shop->who.kind.text() + " B", run.witness.told() + (game.mode == Mode::free ? ", free" : ""));
    }
}

TEST(Recorded, ShopsPanels) {
    RecordedFile all("shops_panels");
    std::set<const Panel*> translated;
    for (const Shop* shop : by_name(shops())) {
        Counter run(shop->who.kind);
        Trader& trader = static_cast<Trader&>(run.it);
        run.begin(1234);
        run.visit("1");
        std::string before;
        const auto show = [&](const std::string& what) {
            all.add(shop->who.kind.text() + ' ' + what, Sketch::update(before, screen()));
        };
        for (int row = 0; row < 4; ++row) {
            trader.row = row;
            show("row " + std::to_string(row + 1));
        }
        hearts(*shop, 4);
        show("4 hearts");
        game.party[her].level = game.party[him].level = 40;
        game.bytes = game.astrotech = 50000;
        for (trader.row = 0; trader.row < 4; ++trader.row) trader.buy();
        trader.row = 3;
        show("all bought");
        if (!translated.insert(shop->panel).second) continue;
        run.begin(1234);
        for (const int language : {spanish, japanese}) {
            settings.language = language;
            before = screen();
            show(language == spanish ? "in Spanish" : "in Japanese");
        }
        settings.language = english;
    }
}

TEST(Recorded, ShopsSellers) {
    RecordedFile all("shops_sellers");
    for (const Kind who : {Kind("obj_npc_vivizavaru_26_saber_plus"), Kind("obj_npc_link_buster_plus"),
                           Kind("obj_npc_shady_merchant_copernicus"), Kind("obj_npc_shady_merchant_magnesia"),
                           Kind("obj_npc_shady_merchant_tycho")}) {
        for (const char* answers : {"1 2 1", "2 1", "2 2", "3"}) {
            Counter run(who);
            run.begin(9000);
            const std::string what = who.text() + ", answers " + answers, told = run.visit(answers);
            all.add(what, told);
            if (*answers != '1') continue;
            all.add(what + ", again", run.visit(answers));
            const int price = 9000 - std::min(game.bytes, game.skill_points);
            for (const int money : {price - 1, price}) {
                Counter other(who);
                other.begin(money);
                all.add(what + ", with " + std::to_string(money), other.visit(answers));
            }
        }
        Counter run(who);
        run.begin(1234);
        game.skill_points = 2345;
        game.astrotech = 3456;
        game.mode = Mode::free;
        run.frames(Answerer::rest + 1);
        run.press("A");
        run.frames(4);
        const std::string with_purse = screen();
        hush();
        all.add(who.text() + " shows", with_purse);
    }
}

TEST(Recorded, ShopsSuits) {
    RecordedFile all("shops_suits");
    constexpr Kind tailor = "obj_npc_veltrix_16_jetsuit_merchant";
    for (const char* there : {"rm_16_vss_floor_2", "rm_24_copernicus", "rm_32_tycho", "rm_44_silica"}) {
        Playthrough run;
        run.room("rm_splash", 0, 0);
        game.story = 60;
        run.room(there, 0, 0);
        const Instance& it = *first(tailor);
        run.room(there, it.x, it.y + 16);
        run.frames(70);
        Witness witness;
        for (const char* time : {"", ", again"}) {
            run.press("A");
            for (int i = 0; i < 30; ++i) {
                run.frames(1);
                if (talking()) run.talk();
            }
            all.add(there + std::string(time), witness.told());
        }
    }
}

TEST(Recorded, ShopsNumbers) {
    RecordedFile all("shops_numbers");
    Counter run("obj_interact_number_trader", 12);
    const auto dial = [&](const std::string& number, const char* then = "") {
        game.mode = Mode::free;
        run.frames(Answerer::rest + 1);
        run.press("A");
        run.frames(10);
        if (talking()) run.talk();
        run.frames(6);
        int digit = 0;
        for (const char& one : number) {
            if (&one - number.data() == 5) run.witness.told();  // five digits sound the same
            for (; digit != one - '0'; digit = (digit + 1) % 10) run.press("RIGHT", 1);
            run.press("A", 1);
            run.frames(3);
        }
        for (const char* key = then; *key; ++key) run.press(std::string(1, *key)), run.frames(4);
        for (int i = 0; i < 40 && game.mode != Mode::free; ++i) {
            run.frames(1);
            if (talking()) run.talk();
        }
        return run.witness.told() + (game.mode == Mode::free ? "" : "; still there");
    };
    for (const char* number :
         {"586029", "061775", "058817", "271806", "614390", "957046", "384720", "679435", "246053", "530762", "076481",
          "418957", "860174", "325649", "222222", "097302", "000000", "586028"}) {
        run.begin(0);
        game.dereze_here = *number == '3';
        all.add(number, dial(number));
        all.add(number + std::string(" again"), dial(number));
    }
    run.begin(0);
    const std::string before = screen();
    all.add("12, B, B, B", dial("12", "BBB"));
    all.add("12345", dial("12345"));
    all.add("12345 on the screen", Sketch::news(before, screen()));
    run.press("LEFT");
    all.add("left", screen());
}
