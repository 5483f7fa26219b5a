#include <malloc.h>
#include <map>

#include <string>

#include "battle/enemies/names.h"
#include "battle/engine/bent.h"
#include "battle/engine/form.h"
#include "battle/engine/levels.h"
#include "battle_player.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/endings.h"

namespace {
// Plays frames until test() is true, without any keys if no player is given. Returns how many frames it took.
template <class F>
int frames_until(F test, int most = 2000, const Player& player = nullptr) {
    int frames = 0;
    for (; !test() && frames < most; ++frames) player ? step(player()) : run_frame();
    return frames;
}
}

// ---- a whole fight

TEST(Battle, LeavesEverybodyWhereItBegan) {
    Battlefield field;
    field.frames(5);
    const Census before = census();
    const Vec stood{heroine->x, heroine->y};
    const int exp = game.heroine().exp + 20 * game.heroine().level;
    const Fought how = field.play({.enemies = {foes::hyperbee}}, answers);
    ASSERT_TRUE(how.won) << "state " << field.get("battle_state") << " after " << how.frames << " frames";
    EXPECT_EQ(game.mode, Mode::free);
    EXPECT_EQ((Vec{heroine->x, heroine->y}), stood);
    EXPECT_TRUE(heroine->visible);
    EXPECT_EQ(heroine->xscale, 1);
    EXPECT_EQ(game.heroine().sp, game.heroine().sp_max);
    EXPECT_EQ(game.heroine().exp + 20 * game.heroine().level - exp, species(foes::hyperbee).exp[0]);
    EXPECT_GE(game.bytes, 100);
    EXPECT_TRUE(layer_shown("Overlay"));
    EXPECT_FALSE(layer_shown("Overlay_Battle"));
    EXPECT_EQ(newcomers(before), "");
    EXPECT_EQ(field.play({.enemies = {foes::hyperbee}}, answers).won, true) << "and once more";
}

TEST(Battle, TheRoomGoesBackBehindItAndComesForwardAgain) {
    Battlefield field;
    field.frames(5);
    struct Was {
        double depth, alpha, rate;
        std::uint32_t tint;
        bool operator==(const Was&) const = default;
    };
    const auto props = [] {
        std::vector<std::pair<Handle, Was>> all;
        for (const Handle it : everything())
            if (it->kind().text().starts_with("prop_")) all.push_back({it, {it->depth, it->alpha, it->rate, it->tint}});
        return all;
    };
    const Handle barrel = create("prop_barrel", heroine->x + 64, heroine->y + 48);
    const auto before = props();
    start_battle({.enemies = {foes::hyperbee}});
    frames_until([] { return battle.state == State::command; });
    for (const auto& [it, now] : props()) {
        EXPECT_TRUE(now.depth > depths::battlefield || now.depth < -1000) << it->kind().text() << " hides a fighter";
        if (it->kind().text().starts_with("prop_floor_")) { EXPECT_EQ(now.rate, 0) << it->kind().text(); }
    }
    EXPECT_EQ(barrel->alpha, 0) << "it stands where he does";
    ASSERT_TRUE(fight(answers, 40000).won);
    EXPECT_EQ(props(), before);
}

TEST(Battle, ABlowHoldsThenThrowsBackThenSettles) {
    Battlefield field;
    Instance &striker = *create("obj_actor", 100, 100), &struck = *create("obj_actor", 130, 100);
    striker.pose("spr_zorar_stance", 2, 0);
    Bearing gives, takes;
    gives.give(striker);
    takes.take(striker, struck);
    striker.x = 120;
    striker.frame = 3;  // the striker is elsewhere by now, but is still drawn where his blow landed
    const auto seen = [](const Bearing& bearing, const Instance& it) {
        Instance bent = it;
        bearing.bend(bent);
        return std::pair(bent.x, bent.frame);
    };
    EXPECT_EQ(seen(gives, striker), std::pair(100.0, 2.0));
    for (int i = 0; i < Bearing::holds + 1; ++i) {
        gives.advance(0, false);
        takes.advance(50, false);
    }
    EXPECT_GT(seen(takes, struck).first, 130);
    for (int i = 0; i < Bearing::home; ++i) {
        gives.advance(0, false);
        takes.advance(20, false);
    }
    EXPECT_EQ(seen(gives, striker), std::pair(120.0, 3.0));
    EXPECT_EQ(seen(takes, struck).first, 130);
    EXPECT_TRUE(takes.hp.falls());
    for (int i = 0; i < 30; ++i) takes.advance(20, false);
    EXPECT_EQ(takes.hp.shown, 20);
}

TEST(Battle, TheHarderABlowTheFartherAndLongerItBendsHim) {
    Battlefield field;
    start_battle({.enemies = {foes::hyperbee}});
    frames_until([] { return battle.state == State::command; });
    Foe& foe = battle.foes[0];
    foe.hp = 500;
    struct Felt {
        double least = 1, most = 1;  // his height, as a factor
        int flat = 0;                // frames
    };
    const auto blow = [&](double sum) {
        Felt felt;
        show_total(sum, 1);
        for (int i = 0; i < 60; ++i) {
            field.frames(1);
            Instance seen = *foe.it;
            foe.bearing.bend(seen);
            felt.least = std::min(felt.least, seen.yscale);
            felt.most = std::max(felt.most, seen.yscale);
            felt.flat += seen.yscale < 0.97;
        }
        return felt;
    };
    const Felt hard = blow(100), tap = blow(110), last = blow(500);  // the panel adds up what is not yet subtracted
    EXPECT_LT(hard.least, tap.least - 0.05);
    EXPECT_LT(last.least, hard.least - 0.05);
    EXPECT_GT(hard.flat, tap.flat);
    EXPECT_GT(last.flat, hard.flat);
    EXPECT_GT(hard.most, 1.05) << "he springs back past his resting height";
}

TEST(Battle, WhatCostsMoreLooksGreaterWhateverStrikes) {
    const auto size = [](double loss, Weapon weapon) {
        struct Widest : Painter {
            double px = 0;
            void sprite(Sprite look, double, double, double, const Look& how) override {
                px = std::max(px, info(look).width * how.xscale);
            }
        } seen;
        Battlefield field;
        const Instance &from = *create("obj_actor", 100, 100), &to = *create("obj_actor", 130, 100);
        Bearing struck;
        struck.take(from, to, loss, loss / 5000, weapon);
        struck.draw_over(seen, {130, 70});
        return seen.px;
    };
    EXPECT_LT(size(20, Weapon::saber), size(200, Weapon::other));
    EXPECT_LT(size(200, Weapon::great_sword), size(1000, Weapon::other));
}

TEST(Battle, OfQuickGreatBlowsOnlyTheFirstFlashes) {
    struct Flashes : Painter {
        int seen = 0;
        void sprite(Sprite, double picture, double, double, const Look& how) override {
            seen += picture == 0 && !how.add;
        }
    } painter;
    Battlefield field;
    const Instance &from = *create("obj_actor", 100, 100), &to = *create("obj_actor", 130, 100);
    Bearing struck;
    for (const int pause : {14, 14, between_flashes, 0}) {
        struck.take(from, to, 1000, 0.2);
        struck.draw_over(painter, {130, 70});
        for (int i = 0; i < pause; ++i) struck.advance(0, false);
    }
    EXPECT_EQ(painter.seen, 2);
}

TEST(Battle, ABossBurnsWithoutFlickering) {
    Battlefield field;
    start_battle({.enemies = {foes::murk_slayer}, .boss = Boss::murk_slayer});
    while (battle.state != State::command) step(0);
    battle.foes[0].hp = 0;
    Flicker flicker;
    for (int i = 0; i < 120; ++i) {
        step(0);
        flicker.look();
    }
    EXPECT_LE(flicker.changes, Flicker::most);
    EXPECT_FALSE(exists("obj_blaze"));
}

TEST(Battle, ABentDrawingKeepsItsPixelsAndItsOutline) {
    struct Rows : Painter {
        std::vector<double> aside;
        void part(Sprite, double, Box, double x, double, const Look& how) override {
            aside.push_back(x);
            EXPECT_EQ(how.xscale, 1);
            EXPECT_EQ(how.yscale, 1);
        }
    };
    Battlefield field;
    Instance& it = *create("obj_actor", 100, 100);
    for (const Sprite look : {Sprite("spr_murk_hyperbee_idle"), Sprite("spr_plant_idle"), Sprite("spr_riptide_idle")})
        for (const double leans : {-40, -8, 8, 40}) {
            it.angle = leans;
            it.yscale = leans < 0 ? 0.85 : 1.1;
            Rows rows;
            draw_bent(rows, it, look, -1);
            ASSERT_GT(rows.aside.size(), 4u);
            for (std::size_t i = 1; i < rows.aside.size(); ++i) {
                const double step = std::fabs(rows.aside[i] - rows.aside[i - 1]);
                EXPECT_TRUE(step == 0 || step == 1) << look.text() << " at " << leans << ": " << step;
            }
        }
}

TEST(Battle, NothingShowsThroughAnEnemyWhoStandsBack) {
    Battlefield field;
    Painter paint;
    Instance& it = *create("obj_actor", 160, 100.1);
    it.angle = 8;
    constexpr std::uint32_t behind = 0xff00ff;
    const auto empty = [&](int row) {
        const std::uint32_t* from = paint.pixels() + row * Painter::width;
        return std::all_of(from, from + Painter::width, [](std::uint32_t px) { return (px & 0xffffff) == behind; });
    };
    for (double size = 0.6; size < 1; size += 0.05) {
        it.xscale = it.yscale = size;
        paint.begin({});
        paint.rectangle(0, 0, 320, 180, behind);
        draw_bent(paint, it, "spr_murk_hyperbee_idle", -1);
        int changes = 0;
        for (int row = 1; row < Painter::height; ++row) changes += empty(row) != empty(row - 1);
        EXPECT_EQ(changes, 2) << "at size " << size;
    }
}

TEST(Battle, AfterItTheFightersFoldAwayAtTheirFullHeight) {
    struct Seen : Painter {
        double wide = 0, high = 0;
        void sprite(Sprite, double, double, double, const Look& how) override {
            wide = how.xscale;
            high = how.yscale;
        }
    } paint;
    Battlefield field;
    start_battle({.enemies = {foes::hyperbee}});
    frames_until([] { return battle.state == State::command; });
    BattleActor& body = battle.party[her].body();
    body.xscale = 0.5;
    body.draw(paint);
    EXPECT_EQ(paint.wide, 0.5);
    EXPECT_NEAR(paint.high, 1, 0.05);
}

TEST(Battle, AnEnemyGathersHimselfAndGoesWithHisThrow) {
    Battlefield field;
    battle.asked.attack = attack("draining bite");
    start_battle({.enemies = {foes::kaprosaur}});
    frames_until([] { return battle.turn.dodging; }, 4000, answers);
    battle.asked.attack = nullptr;
    ASSERT_TRUE(battle.turn.dodging);
    const Foe& foe = battle.foes[0];
    const double stood = foe.it->x;
    const auto leans = [&] {  // px to the right, away from the party
        Instance seen = *foe.it;
        foe.bearing.bend(seen);
        return seen.x - foe.it->x;
    };
    constexpr The<> jaws = "obj_draining_bite";
    constexpr double bite = 10;
    frames_until([&] { return bool(jaws); });
    EXPECT_GT(leans(), 0) << "he gathers himself before the jaws are there";
    frames_until([&] { return jaws->frame > bite; });
    EXPECT_GT(leans(), 1) << "until they close";
    field.frames(4);
    EXPECT_LT(leans(), -1);
    EXPECT_EQ(foe.it->x, stood) << "only the picture moves";
    frames_until([] { return battle.enemy() < 0; }, 4000);
    field.frames(60);
    EXPECT_EQ(leans(), 0);
}

TEST(Battle, AnEnemyDoesNotSwingOverToTheNextVictim) {
    Effort effort;
    const auto leans = [&] {
        Instance seen;
        effort.bend(seen);
        return seen.x;
    };
    for (int i = 0; i < 12; ++i) effort.advance(true, false, 1, -1);
    const double before = leans();
    effort.advance(false, false, 1, 1);
    EXPECT_GT(before, 1);
    EXPECT_NEAR(leans(), before, 0.5);
}

TEST(Battle, OnlookersMakeRoom) {
    Battlefield field;
    game.dereze_here = true;
    game.skill_level[her][hers::plasma_cage] = game.skill_level[him][his::phase_punch] = 1;
    start_battle({.enemies = {foes::hyperbee, foes::grimrock, foes::riptide}});
    frames_until([] { return battle.state == State::command; });
    const auto seen = [](const Bearing& bearing, const Instance& it) {
        Instance bent = it;
        bearing.bend(bent);
        return Vec{bent.x - view.x, bent.y - view.y};
    };
    const auto press = [&](std::initializer_list<const char*> keys) {
        for (const char* const key : keys) {
            field.press(key, 1);
            field.frames(40);
        }
    };
    press({"A"});
    battle.fight.of[her].skill = hers::plasma_cage;
    press({"A", "LEFT", "A", "A", "A", "LEFT", "A", "A"});
    ASSERT_EQ(battle.turn.meets, 0);
    const double struck = battle.foes[0].it->x - view.x;
    for (const std::size_t slot : {1, 2})
        EXPECT_LT(seen(battle.foes[slot].bearing, *battle.foes[slot].it).x, struck - 60);
    EXPECT_GT(seen(battle.party[him].bearing(), battle.party[him].body()).x, struck + 45);
    battle.foes[0].hp = 0;
    field.frames(30);
    ASSERT_EQ(battle.turn.meets, 0);
    for (const std::size_t slot : {1, 2})
        EXPECT_NEAR(battle.foes[slot].bearing.aside().x, 0, 1) << "who may be the next to be struck";
}

TEST(Battle, TheSameKeysGiveTheSameFight) {
    std::uint64_t hashes[2];
    for (std::uint64_t& hash : hashes) {
        Battlefield field(7);
        game.dereze_here = true;
        field.play({.enemies = {foes::hyperbee, foes::grimrock, foes::riptide}}, answers, 3000);
        hash = field.hash();
    }
    EXPECT_EQ(hashes[0], hashes[1]) << "something outlives a fight";
}

TEST(Battle, AHundredFightsNeedNoMoreMemoryThanTen) {
    Battlefield field;
    const auto fights = [&](int count) {
        for (int i = 0; i < count; ++i) {
            game.heroine().hp = game.heroine().hp_max = 1000;
            field.play({.enemies = {foes::hyperbee, 0, 0}}, answers);
        }
        return static_cast<double>(mallinfo2().uordblks);
    };
    const double ten = fights(10);
    EXPECT_LT(fights(90) - ten, 20000);
}

TEST(Battle, APartyThatFallsIsLeftAloneAndTheGameStartsOver) {
    Battlefield field;
    game.heroine().hp = 1;
    const Fought how = field.play({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}}, commands);
    ASSERT_TRUE(how.lost);
    EXPECT_EQ(battle.fight.hits_taken, 1) << "nobody strikes who is down";
    field.frames(2);
    EXPECT_EQ(field.get("room"), "rm_game_over");
    field.frames(590);
    EXPECT_EQ(field.get("room"), "rm_game_over");
    field.frames(20);
    EXPECT_NE(field.get("room"), "rm_game_over");
    EXPECT_TRUE(field.until("room", "titlescreen", 2000));
}

TEST(Battle, TheFirstEnemyWaitsUntilVirivHasExplainedDefence) {
    for (int family = 0; family < 3; ++family) {
        Battlefield field;
        settings.controls_guide = family;
        flag(flags::first_fight) = 0;
        std::vector<int> pages;
        const auto reads = [&] {
            if (hint.shown && (pages.empty() || pages.back() != hint.page)) pages.push_back(hint.page);
            EXPECT_TRUE(!hint.shown || !battle.turn.attack);
            return answers();
        };
        for (int fights = 0; fights < 2; ++fights) EXPECT_TRUE(field.play({.enemies = {foes::hyperbee}}, reads).won);
        EXPECT_EQ(pages, (std::vector<int>{Hint::choose_skill, Hint::pick_card, Hint::step_aside,
                                           Hint::by_buttons[family], Hint::save_shields}));
        EXPECT_EQ(flag(flags::first_fight), first_lessons::over);
    }
}

TEST(Battle, ANewcomerWinsTheFirstOneWithWhatTheScreenShows) {
    for (std::uint64_t seed = 1; seed <= 20; ++seed) {
        Battlefield field(seed);
        flag(flags::first_fight) = 0;
        unsigned wish = 0;
        int since = 0, hits = 0;
        const Fought how = field.play({.enemies = {foes::hyperbee}}, [&] {
            if (std::exchange(hits, battle.fight.hits_taken) < battle.fight.hits_taken) {
                EXPECT_EQ(game.heroine().shields, 0) << "seed " << seed << ": there was no time to answer";
            }
            const Turn& turn = battle.turn;
            if (hint.shown || (battle.enemy() < 0 && !turn.prompt)) return commands();
            const unsigned now = turn.prompt                   ? turn.prompt->wants()
                                 : turn.dodging                ? answers()
                                 : exists("obj_shield_prompt") ? bit(Button::b)
                                                               : 0;
            if (now != wish) {
                wish = now;
                since = 0;
            }
            constexpr int third_of_a_second = 20;
            return ++since > third_of_a_second ? tap(wish) : 0;
        });
        EXPECT_TRUE(how.won) << "seed " << seed;
    }
}

TEST(Battle, WhoeverStandsFightsOnAlone) {
    for (const Who down : {her, him}) {
        Battlefield field;
        game.dereze_here = true;
        for (Member& one : game.party) one.hp = one.hp_max = 1000;
        game.party[down].hp = 0;
        const Fought how = field.play({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}}, answers);
        EXPECT_TRUE(how.won) << down;
        EXPECT_GE(game.party[down].hp, 1) << "and the other comes round";
    }
}

// HP, SP, shields and the combo meter stay between 0 and their highest value, whatever skills, items, cards and
// equipment a player uses who presses random buttons.
TEST(Battle, NobodyLeavesHisBounds) {
    Random own;
    battle_faults = 0;
    for (std::uint64_t seed = 1; seed <= 40; ++seed) {
        Battlefield field(seed);
        game.story = 130;
        game.dereze_here = seed % 4;
        for (auto& list : game.skill_level)
            for (int& level : list) level = own.whole(1, 4);
        for (SupportSkill& one : game.support) one = {.owned = true, .equipped = true, .level = own.whole(1, 5)};
        for (const int equipment : {flags::barrier_worn, flags::thrift_worn, flags::tactics_worn, flags::thorn_worn,
                                    flags::spark_worn, flags::combo_worn})
            flag(equipment) = own.whole(0, 1);
        for (int cell = 0; cell < first_equipment; ++cell) stock(cell) = 5;
        for (Member& one : game.party) {
            one.hp = one.hp_max = 1000;
            one.sp = one.sp_max = 400;
        }
        const Player player = [&] {
            for (const Fighter& one : battle.party) {
                const Member& now = one.stats();
                const bool within = now.hp >= 0 && now.hp <= now.hp_max && now.sp >= 0 && now.sp <= now.sp_max &&
                                    now.shields >= 0 && now.shields <= now.shields_max && one.meter() >= 0 &&
                                    one.meter() <= 100;
                EXPECT_TRUE(within) << "seed " << seed << ", state " << static_cast<int>(battle.state);
            }
            if (battle.turn.prompt && own.whole(0, 1)) return tap(battle.turn.prompt->wants());
            constexpr Button liked[] = {Button::a,    Button::a,     Button::a, Button::up, Button::down,
                                        Button::left, Button::right, Button::x, Button::b};
            return tap(bit(liked[own.whole(0, 8)]));
        };
        const Fought how = field.play({.enemies = {own.whole(1, 99), own.whole(0, 99), 0}}, player, 100000);
        ASSERT_TRUE(how.won || how.lost) << "seed " << seed << ", state " << static_cast<int>(battle.state);
    }
    EXPECT_EQ(battle_faults, 0) << last_log();
}

// ---- the duel

struct Duelling : ::testing::Test {
    Battlefield field;
    static void fight_until(const std::function<bool()>& there) {  // no enemy falls meanwhile, whatever HP he has
        while (!there()) {
            step(commands());
            for (Foe& foe : battle.foes)
                if (foe.id) foe.hp = 9999;
        }
    }
    void begin(const BattlePlan& plan, const char* name) {  // plays until the first enemy begins this attack
        game.support = {};                                  // a card would soften a blow by chance, or void it
        start_battle(plan);
        fight_until([] { return battle.turn.attack; });
        Turn& turn = battle.turn;
        turn.attack = attack(name);
        turn.guard = turn.attack->guard;
        turn.script = Performance(enemy_turn(battle.foes[0].it.as<Enemy>()->turn, *turn.attack));
        step(0);
    }
    static bool facing_each_other() {
        const BattleActor& body = battle.victim().body();
        return body.x == view.x + view.width / 4 &&
               same(battle.foes[static_cast<std::size_t>(battle.enemy())].tile->x, view.x + view.width * 3 / 4);
    }
};

TEST_F(Duelling, EveryoneArrivesFromHisPlace) {
    const int frames[] = {20, 22, 16};  // until the enemy arrives: in the middle, on the left, on the right
    start_battle({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}});
    game.heroine().hp = game.heroine().hp_max = 1e6;
    game.heroine().sp = 0;  // without SP she only charges; a blow would shake the view
    for (int slot = 0; slot < 3; ++slot) {
        while (battle.enemy() != slot || !battle.turn.script) step(commands());
        Turn& turn = battle.turn;
        turn.attack = attack("hyperdash");
        turn.script =
            Performance(enemy_turn(battle.foes[static_cast<std::size_t>(slot)].it.as<Enemy>()->turn, *turn.attack));
        EXPECT_EQ(frames_until([] { return battle.turn.dodging; }), frames[slot]) << slot;
    }
}

TEST_F(Duelling, OneStepForEachPanelAndNoFurther) {
    begin({.enemies = {foes::hyperbee}}, "hyperdash");
    frames_until([] { return battle.turn.dodging; });
    const double middle = battle.victim().tile->y;
    const auto lane = [&] { return (battle.victim().body().y - middle) / lane_height; };
    step(bit(Button::up));
    EXPECT_EQ(lane(), 0) << "she gathers first";
    int frames = 1;
    while (lane() == 0 && frames < 30) {
        step(0);
        ++frames;
    }
    EXPECT_EQ(lane(), -1);
    EXPECT_EQ(frames, 3);
    for (int i = 0; i < 40; ++i) step(bit(Button::up));
    EXPECT_EQ(lane(), -1) << "there are three lanes";
    for (int i = 0; i < 8; ++i) step(bit(Button::left));
    EXPECT_EQ(battle.victim().body().x, battle.victim().tile->x) << "and no columns";
}

TEST_F(Duelling, TheStickStepsToo) {
    begin({.enemies = {foes::hyperbee}}, "hyperdash");
    frames_until([] { return battle.turn.dodging; });
    device::axis(Axis::left_y, 1);
    frames_until([] { return battle.victim().body().y > battle.victim().tile->y; }, 30);
    device::axis(Axis::left_y, 0);
    EXPECT_EQ(battle.victim().body().y, battle.victim().tile->y + lane_height);
    field.frames(3);
    EXPECT_FALSE(input.held(Button::down));
}

TEST_F(Duelling, AShieldHoldsForAMomentAndCostsACharge) {
    begin({.enemies = {foes::hyperbee}}, "tackle");
    frames_until(facing_each_other);
    run_frame();
    game.heroine().shields = 2;
    step(bit(Button::b));
    EXPECT_EQ(game.heroine().shields, 1);
    EXPECT_TRUE(exists("obj_particle_shield"));
    EXPECT_FALSE(hurt(battle.party[her], {.damage = 5})) << "it protects at once";
    int up = 1, next = 1;
    while (exists("obj_particle_shield")) {
        step(0);
        ++up;
    }
    EXPECT_NEAR(up, 39, 1);
    for (next = up; game.heroine().shields == 1 && next < 100; ++next) step(next % 2 ? bit(Button::b) : 0);
    EXPECT_NEAR(next, 69, 2) << "then it cools down";
}

TEST_F(Duelling, AShieldIsHisWhoRaisedItAndGoesInTime) {
    game.dereze_here = true;
    battle.asked.target = her;
    begin({.enemies = {foes::hyperbee, foes::hyperbee}}, "tackle");
    frames_until(facing_each_other);
    battle.asked.target = him;
    frames_until([] { return battle.party[her].body().sprite == battle.party[her].role().stance; });
    step(bit(Button::b));  // raises the shield when the first enemy is back at his place
    while (battle.enemy() == 0) step(0);
    battle.asked = {};
    ASSERT_TRUE(exists("obj_particle_shield"));
    const int meter = game.combo_meter;
    frames_until([] { return !exists("obj_particle_shield"); }, 40);
    EXPECT_FALSE(exists("obj_particle_shield"));
    EXPECT_EQ(game.combo_meter, meter);
}

TEST_F(Duelling, AHitLandsOnceAWaveAndAnEvasionVoidsAll) {
    begin({.enemies = {foes::hyperbee}}, "tackle");
    const Attacker by{0, 0};
    by.power() = 10;
    game.combo_meter = 3;
    EXPECT_TRUE(by.strike());
    EXPECT_FALSE(by.strike());
    EXPECT_EQ(game.heroine().hp, game.heroine().hp_max - 10);
    EXPECT_EQ(game.combo_meter, 0);
    by.release();
    EXPECT_FALSE(by.strike()) << "what comes together is one blow";
    by.new_wave();
    EXPECT_TRUE(by.strike());
    by.new_wave();
    battle.round.evades = true;
    EXPECT_FALSE(by.strike());
    EXPECT_TRUE(battle.round.missed);
    battle.round.evades = false;
    EXPECT_TRUE(by.strike()) << "it lands, with nothing behind it";
    EXPECT_EQ(game.heroine().hp, game.heroine().hp_max - 20);
    EXPECT_EQ(battle.fight.hits_taken, 3);
}

TEST_F(Duelling, AGiantFistHitsBothItsLanesAndBreaksOnAShield) {
    for (const bool shield : {false, true}) {
        Battlefield again;
        game.heroine().hp = game.heroine().hp_max = 1e6;
        begin({.enemies = {foes::vavor}}, "bullet punch");
        frames_until([] { return exists("obj_giant_fist"); }, 1000, answers);
        BattleActor& body = battle.party[her].body();
        body.hurt = false;
        body.shielding = 0;
        game.heroine().shields = 1;
        body.pose(battle.party[her].role().guard);
        body.y = battle.party[her].tile->y;  // in the middle lane, which the fist always hits
        const double hp = game.heroine().hp;
        const int meter = game.combo_meter;
        frames_until([] { return !exists("obj_giant_fist"); }, 200,
                     [&] {
                         const bool near = first("obj_giant_fist")->x - body.x < 100;
                         return shield && near ? tap(bit(Button::b)) : 0u;
                     });
        EXPECT_EQ(game.heroine().hp, shield ? hp : hp - 80);
        EXPECT_EQ(game.combo_meter, shield ? meter + 5 : std::max(0, meter - 5));
    }
}

TEST_F(Duelling, TheBarrierTakesOneWholeAttack) {
    flag(flags::barrier_worn) = 1;
    begin({.enemies = {foes::hyperbee}}, "tackle");
    Fighter& member = battle.party[her];
    EXPECT_FALSE(hurt(member, {.damage = 10}));
    EXPECT_FALSE(hurt(member, {.damage = 10}));
    fight([] { return battle.enemy() == 0 ? 0u : commands(); }, 400);
    EXPECT_EQ(battle.fight.of[her].barrier, Barrier::spent);
    member.body().hurt = false;
    EXPECT_TRUE(hurt(member, {.damage = 10}));
}
TEST_F(Duelling, InHisLongFormHeFeelsOnlyWhatIsStrong) {
    game.dereze_here = true;
    begin({.enemies = {foes::battle_bot}}, "bit wave");  // this attack has no power, so only `damage` counts
    create("obj_phase_dummy", 0, 0);
    EXPECT_FALSE(hurt(battle.party[him], {.damage = 50}));
    EXPECT_TRUE(hurt(battle.party[him], {.damage = 100}));
}

TEST_F(Duelling, ALabelDoesWhatItSaysUnlessSheEvadesOrIsShielded) {
    enum Answer { none, evades, shielded, shielded_at_first };
    constexpr foes::Id bot = foes::battle_bot;
    const struct {
        int id;
        Answer answer;
        int meter = 0, shields = 0;
        double sp = 0;
    } cases[] = {{bot, none, 10},        {bot, evades},          {bot, shielded, 15},
                 {ex(bot), none, 0, -3}, {ex(bot), evades},      {zx(bot), none, 0, 0, -10},
                 {zx(bot), evades},      {zx(bot), shielded, 5}, {zx(bot), shielded_at_first, 5, 0, -10}};
    for (const auto& one : cases) {
        Battlefield again;
        begin({.enemies = {one.id}}, "bit wave");
        battle.round.evades = one.answer == evades;
        Member& she = game.heroine();
        BattleActor& body = battle.party[her].body();
        game.combo_meter_max = 100;
        game.combo_meter = 50;
        she.sp = she.sp_max = 50;
        she.shields = she.shields_max = 4;
        rng.script({1});  // the bot's attack comes along the middle lane, where she stands
        const auto shields = [&] {
            if (one.answer < shielded || !exists("obj_bot_damage")) return 0u;
            const bool ends = one.answer == shielded_at_first && battle.turn.blocked;
            if (body.shielding > 0) body.shielding = ends ? 39 : 10;
            return she.shields == 4 ? tap(bit(Button::b)) : 0u;
        };
        frames_until([] { return battle.enemy() != 0; }, 2000, shields);
        const int charges = one.answer >= shielded ? 1 : 0;
        EXPECT_EQ(game.combo_meter - 50, one.meter) << one.id << ' ' << one.answer;
        EXPECT_EQ(she.shields + charges - 4, one.shields) << one.id << ' ' << one.answer;
        EXPECT_EQ(she.sp - 50, one.sp) << one.id << ' ' << one.answer;
        EXPECT_EQ(battle.round.missed, one.answer == evades) << one.id;
    }
    rng.script({});
}

TEST_F(Duelling, WhoEvadesIsMissedUnlessAShieldIsUp) {
    for (const int shielding : {0, -10, 10}) {  // no shield, a shield that cools down, a raised shield
        Battlefield again;
        begin({.enemies = {foes::psychozoa}}, "drench field");
        battle.round.evades = true;
        rng.script(std::vector<int>(11, 0));
        const double hp = game.heroine().hp;
        frames_until([] { return battle.enemy() != 0; }, 2000,
                     [&] {
                         battle.party[her].body().shielding = shielding;
                         return 0u;
                     });
        EXPECT_EQ(battle.round.missed, shielding <= 0) << shielding;
        EXPECT_EQ(game.heroine().hp, hp) << shielding;
    }
    rng.script({});
}

TEST_F(Duelling, WhoStepsIntoLavaLosesHpAndNothingElse) {
    begin({.enemies = {foes::kerberos}}, "lava field");
    game.combo_meter = 50;
    const double hp = game.heroine().hp;
    frames_until([] { return battle.turn.dodging; });
    for (int frame = 0; frame < 30; ++frame) step(bit(Button::up));
    EXPECT_EQ(game.heroine().hp, hp - 50);
    EXPECT_EQ(game.combo_meter, 50);
    EXPECT_EQ(battle.fight.hits_taken, 0);
}

TEST_F(Duelling, WhoDrawsTheEnemiesIsAttacked) {
    for (const Who who : {her, him}) {
        Battlefield again;
        game.dereze_here = true;
        start_battle({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}});
        for (Member& one : game.party) one.hp = one.hp_max = 1e6;
        fight_until([] { return battle.state == State::enemy_0; });
        battle.fight.of[who].lock_on = 1;
        for (int slot = 0; slot < 3; ++slot) {
            fight_until([&] { return battle.enemy() == slot && battle.turn.attack; });
            EXPECT_EQ(battle.target, who) << slot;
        }
    }
}

// ---- the menu of commands

struct Choosing : ::testing::Test {
    Battlefield field;
    void begin(const BattlePlan& plan = {.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}},
               State at = State::command) {
        start_battle(plan);
        while (battle.state != at) step(commands());
        step(0);
    }
    void tap(std::initializer_list<Button> together) {
        unsigned all = 0;
        for (const Button one : together) all |= bit(one);
        step(all);
        step(0);
    }
};

TEST_F(Choosing, TheCursorJumpsBetweenThoseWhoStand) {
    begin({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}}, State::act);
    const auto target = [] { return battle.turn.target_slot; };
    EXPECT_EQ(target(), 0);
    const std::pair<Button, int> walk[] = {{Button::left, 1},  {Button::left, 2},  {Button::left, 0},
                                           {Button::right, 2}, {Button::right, 1}, {Button::right, 0}};
    for (const auto& [key, slot] : walk) {
        tap({key});
        EXPECT_EQ(target(), slot);
    }
    tap({Button::left, Button::right});
    EXPECT_EQ(target(), 2) << "right has the last word";
    tap({Button::b});
    EXPECT_EQ(battle.state, State::act) << "there is no way back";
}

TEST_F(Choosing, ATimedChargeGivesWhatTheMarkerPoints) {
    game.heroine().sp_max = 1000;
    begin({.enemies = {foes::hyperbee}});
    game.heroine().sp = 10;
    rng.script({8, 0, 1, 2, 3, 4, 5, 0});  // the marker points at 75 80 85 90 95 100 75 SP, one after the other
    tap({Button::down});
    tap({Button::a});
    for (int i = 0; i < 23; ++i) step(0);  // until the marker points at the third number
    step(bit(Button::a));
    EXPECT_EQ(game.heroine().sp, 10 + 85);
    EXPECT_TRUE(battle.turn.prompt) << "one sees what one has hit";
    EXPECT_EQ(frames_until([] { return battle.state != State::act; }), 58);
    EXPECT_EQ(battle.state, State::enemy_0) << "no follow-ups after a charge";
}

TEST_F(Choosing, HeIsOfferedCardsOfHisOwnUnlessSheCharges) {
    game.dereze_here = true;
    for (SupportSkill& one : game.support) one.equipped = false;
    for (const std::size_t card : {cards::healing, cards::veltrix_force, cards::saber_plus, cards::buster_plus})
        game.support[card].equipped = true;  // Dereze can use only the first of these cards
    begin({.enemies = {foes::hyperbee}});
    const auto dealt = battle.fight.cards;
    game.heroine().sp = 10;
    tap({Button::down});
    tap({Button::a});  // the command to charge
    EXPECT_EQ(battle.state, State::command_2);
    EXPECT_EQ(battle.fight.cards, dealt);
    battle.go(State::command);
    game.heroine().sp = 100;
    for (int i = 0; i < 400 && battle.state != State::command_2; ++i) step(commands());
    ASSERT_EQ(battle.state, State::command_2);
    for (const auto& row : battle.fight.cards) EXPECT_EQ(row, (std::array{0, 0, 0}));
}

TEST_F(Choosing, FullSpIsRefusedAndBLeadsBack) {
    begin({.enemies = {foes::hyperbee}});
    tap({Button::down});
    tap({Button::a});
    EXPECT_TRUE(hint.shown);
    EXPECT_EQ(hint.page, Hint::sp_is_full);
    tap({Button::b});
    tap({Button::up});
    tap({Button::a});
    EXPECT_EQ(battle.state, State::skills);
    frames_until([] { return battle.arrived(HudPanel::skills); });
    const double sp = game.heroine().sp;
    tap({Button::a, Button::b});
    EXPECT_EQ(battle.state, State::command) << "back wins over a choice";
    EXPECT_EQ(game.heroine().sp, sp);
}

TEST_F(Choosing, AurasHoldTheMenuAndCountDown) {
    begin({.enemies = {foes::hyperbee}});
    battle.fight.crimson = 1;
    battle.fight.vital = 2;
    battle.fight.regrowth = 1;
    game.heroine().hp = 40;
    game.heroine().sp = 50;
    const int shields = game.heroine().shields;
    battle.round = {};
    int frames = 0;
    while (!battle.round.aura_played) {
        step(0);
        ++frames;
    }
    EXPECT_EQ(frames, 45);
    EXPECT_EQ(game.heroine().hp, 60);
    EXPECT_EQ(game.heroine().sp, 70);
    EXPECT_EQ(game.heroine().shields, shields + 1);
    EXPECT_EQ(battle.fight.crimson, 0);
    EXPECT_EQ(battle.fight.vital, 1);
}

// ---- effects that last for several rounds

struct Lasting : Choosing {
    void to(State state, const Player& player = commands) {
        for (int i = 0; i < 5000 && battle.state != state; ++i) step(player());
        ASSERT_EQ(battle.state, state);
    }
    void round() {
        to(State::round_end);
        to(State::command);
    }
};

TEST_F(Lasting, FlamesStunAndRoundsAreCounted) {
    begin({.enemies = {foes::chaos, foes::hyperbee, zx(foes::corruptoid)}, .rounds = 2});  // Corruptoid heals itself
    game.heroine().hp = game.heroine().hp_max = 1e6;
    Foe &great = battle.foes[0], &bee = battle.foes[1], &blob = battle.foes[2];
    const double most = species(foes::corruptoid).hp[2];
    great.burning = 2;
    bee.burning = 1;
    blob.drenched = 1;
    bee.hp = 1;
    bee.drenched = 3;
    to(State::enemy_0);
    const double great_before = great.hp;
    battle.round.foe[0].stunned = true;
    int frames = 0;
    while (battle.state == State::enemy_0) {
        step(0);
        ++frames;
    }
    EXPECT_EQ(frames, 30) << "he stands there and sees stars";
    EXPECT_EQ(great.hp, great_before - 100) << "a tenth, and never more than 100";
    EXPECT_EQ(flag(flags::rounds_left), 1);
    while (battle.state == State::enemy_1) step(0);
    EXPECT_FALSE(bee.it) << "the flames took its last HP";
    EXPECT_EQ(bee.drenched, 3) << "but not the puddle, which still feeds her meter";
    to(State::command);
    EXPECT_EQ(blob.drenched, 0);
    EXPECT_FALSE(battle.round.foe[0].stunned);
    round();
    round();
    EXPECT_EQ(great.burning, 0);
    EXPECT_EQ(flag(flags::rounds_left), 0) << "and not below";
    blob.hp = most - 50;
    field.frames(49 * 60);
    EXPECT_EQ(blob.hp, most - 1);
    field.frames(200);
    EXPECT_EQ(blob.hp, most) << "it heals itself, and not beyond its strength";
}

TEST_F(Lasting, TwoFollowUpsARoundTheFirstOnesInTheirOrder) {
    game.support = {};  // her cards would arm others
    begin({.enemies = {foes::chaos}});
    game.heroine().hp = game.heroine().hp_max = 1e6;
    auto& armed = battle.fight.of[her].armed;
    armed[follow_ups::dragons_call] = armed[follow_ups::pyro_gate] = armed[follow_ups::voltage_gate] = 1;
    std::string order;
    const Player watch = [&] {
        if (battle.state == State::follow && battle.turn.follow_up &&
            !order.ends_with(std::to_string(battle.turn.follow_up)))
            order += std::to_string(battle.turn.follow_up);
        return commands();
    };
    to(State::enemy_0, watch);
    EXPECT_EQ(order, "67") << "the voltage gate, then the pyro gate";
    to(State::command);
    EXPECT_EQ(armed[follow_ups::dragons_call], 1) << "the dragon can wait";
    to(State::enemy_0, watch);
    EXPECT_EQ(order, "678");
}

TEST_F(Lasting, ThePhaseFormStaysForItsTurns) {
    game.story = 130;
    game.dereze_here = true;
    begin({.enemies = {foes::chaos}});
    for (Member& one : game.party) one.hp = one.hp_max = 1e6;
    flag(flags::his_meter) = 100;
    to(State::skills_2);
    frames_until([] { return battle.arrived(HudPanel::skills); });
    tap({Button::x});
    tap({Button::right});
    tap({Button::a});
    EXPECT_EQ(flag(form_turns), 2);
    EXPECT_TRUE(exists("obj_phase_dummy"));
    frames_until([] { return flag(form_menu) == 0; });
    EXPECT_EQ(battle.state, State::skills_2) << "then he chooses";
    const double hp = game.dereze().hp, sp = game.dereze().sp;
    tap({Button::a});
    EXPECT_EQ(game.dereze().hp, hp / 2);
    EXPECT_EQ(game.dereze().sp, sp);
    const auto seen = [] { return battle.party[him].body().alpha == 1 && !first("obj_phase_dummy")->visible; };
    EXPECT_FALSE(seen());
    const double left = std::exchange(game.dereze().hp, 0);
    run_frame();
    EXPECT_TRUE(seen()) << "whoever lies on the floor does not dance";
    game.dereze().hp = left;
    round();
    EXPECT_TRUE(exists("obj_phase_dummy"));
    round();
    EXPECT_FALSE(exists("obj_phase_dummy"));
    EXPECT_EQ(battle.party[him].body().alpha, 1);
}

TEST_F(Lasting, ACardCanBeTakenWhenAllAreTurned) {
    begin({.enemies = {foes::hyperbee}}, State::support);
    int frames = 1;  // begin() has already played one frame of this state
    while (battle.state == State::support && frames < 100) step(++frames % 2 ? bit(Button::a) : 0);
    EXPECT_GE(frames, 36);
    EXPECT_LE(frames, 37);
}

// ---- EXP, levels and prizes

TEST(Levels, AGainIsCountedTickByTick) {
    const struct {
        int level, exp, ticks, new_level, new_exp;
    } cases[] = {{9, 19, 1, 10, 20},    {9, 19, 16, 11, 0},   {12, 34, 1, 13, 0}, {69, 199, 1, 70, 200},
                 {70, 200, 1, 70, 202}, {99, 498, 1, 100, 0}, {100, 0, 5, 100, 0}};
    Battlefield field;
    game.dereze_here = true;
    for (const auto& c : cases) {
        const Member before{.level = c.level, .exp = 0, .hp_max = 300, .hp = 0};
        game.party[her] = game.party[him] = before;
        fit_exp_to_levels();
        for (Member& one : game.party) one.exp = c.exp;
        battle.fight.exp = 100;
        for (int i = 0; i < c.ticks; ++i) gain_exp();
        // In each tick the party gains 1 EXP, or 2 from level 70 on. At level 100 all remaining EXP is lost.
        const int taken = c.new_level == 100 ? 100 : c.ticks * (c.new_level < 70 ? 1 : 2);
        EXPECT_EQ(100 - battle.fight.exp, taken) << c.level;
        for (const Member& one : game.party) {
            EXPECT_EQ(one.level, c.new_level) << c.level;
            EXPECT_EQ(one.exp, c.new_exp) << c.level;
            EXPECT_EQ(one.hp, 10 * (c.new_level - c.level));
        }
    }
}

TEST(Rewards, DependOnHitsTakenAndOnTheBoss) {
    const struct {
        BattlePlan plan;
        int hits;
        double difficulty, least_bytes, most_bytes, skill_points, astrotech;
    } cases[] = {{{.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}}, 2, 0, 625, 725, 12, 6},
                 {{.enemies = {foes::hyperbee}}, 7, 0, 100, 100, 2, 3},
                 {{.enemies = {foes::hyperbee}, .practice = true}, 0, 0, 1000, 1000, 10, 11},
                 {{.enemies = {foes::hyperbee}, .boss = Boss::chaos}, 0, 1, 18000, 18000, 300, 300},
                 {{.enemies = {foes::hyperbee}, .boss = Boss::chaos_again}, 0, 2, 18000, 18000, 275, 275}};
    for (const auto& c : cases) {
        Battlefield field;
        flag(flags::difficulty) = c.difficulty;
        start_battle(c.plan);
        while (battle.state != State::command) run_frame();
        battle.fight.hits_taken = c.hits;
        for (Foe& foe : battle.foes) foe.hp = 0;
        run_frame();
        EXPECT_EQ(battle.state, State::over) << "in the frame of the defeat";
        EXPECT_GE(battle.fight.won_bytes, c.least_bytes);
        EXPECT_LE(battle.fight.won_bytes, c.most_bytes);
        EXPECT_EQ(battle.fight.won_skill_points, c.skill_points);
        EXPECT_EQ(battle.fight.won_astrotech, c.astrotech);
        EXPECT_EQ(game.bytes, static_cast<int>(battle.fight.won_bytes)) << "paid at once";
        EXPECT_EQ(game.skill_points, c.skill_points);
        EXPECT_EQ(game.astrotech, c.astrotech);
        EXPECT_EQ(flag(flags::unhurt_wins), c.hits == 0);
    }
}

TEST(Rewards, AHigherTierGivesMoreExp) {
    double before = 0;
    for (const int id : {int{foes::hyperbee}, ex(foes::hyperbee), zx(foes::hyperbee)}) {
        Battlefield field;
        start_battle({.enemies = {id}});
        while (battle.state != State::command) run_frame();
        battle.foes[0].hp = 0;
        run_frame();
        EXPECT_GT(battle.fight.exp, before) << id;
        before = battle.fight.exp;
    }
}

// ---- endings

TEST(Endings, HerFirstComboEndsAFightThatNobodyWins) {
    Battlefield field;
    start_battle({.enemies = {foes::saros}, .in_place = true, .plot_armour = true, .until_combo = true});
    while (battle.state != State::act) step(commands());
    const int exp = game.heroine().exp;
    battle.fight.combos_used = 1;
    EXPECT_EQ(frames_until([] { return game.mode == Mode::free; }), 24);
    EXPECT_EQ(battle.state, State::none);
    EXPECT_EQ(game.heroine().exp, exp);
    EXPECT_FALSE(exists("obj_actor") || exists("obj_bm_parent") || exists("obj_battle_tile"));
    EXPECT_TRUE(heroine->visible);
}

TEST(Endings, WhoFallsBeforeHerComboHasLost) {
    Battlefield field;
    game.support = {};  // no card saves her
    start_battle({.enemies = {foes::saros}, .in_place = true, .plot_armour = true, .until_combo = true});
    while (battle.state != State::command) step(commands());
    game.heroine().hp = 0;
    EXPECT_TRUE(fight(commands).lost);
}

TEST(Endings, WhoFallsWithTheLastEnemyHasWon) {
    Battlefield field;
    start_battle({.enemies = {foes::hyperbee}});
    while (battle.state != State::command) step(commands());
    game.heroine().hp = 0;
    field.frames(100);
    EXPECT_TRUE(exists("obj_gameover_text"));
    battle.foes[0].hp = 0;
    const Fought how = fight(commands);
    EXPECT_TRUE(how.won);
    EXPECT_GE(game.heroine().hp, 1);
    EXPECT_FALSE(exists("obj_gameover_text"));
}

TEST(Endings, ASceneGoesOnWithItsFiguresAndNobodyWaitsForMissingOnes) {
    for (const bool there : {false, true}) {
        Battlefield field;
        if (there)
            for (const Kind kind : endings::soldiers.figures) create(kind, 300, 300);
        const Fought how =
            field.play({.enemies = {foes::hyperbee}, .in_place = true, .after = &endings::soldiers}, answers);
        EXPECT_TRUE(how.won);
        EXPECT_EQ(game.mode, Mode::frozen);
        EXPECT_EQ(heroine->visible, !there);
        EXPECT_EQ(count("obj_cutscene_actor"), 1) << "one soldier flies off";
    }
}

TEST(Endings, WhoFallsIsThrownBackUnlessAFigureOfHimStays) {
    const Aftermath bursts{.falls = [](int, Vec) { return false; }}, stays{.falls = [](int, Vec) { return true; }};
    for (const Aftermath* after : {&bursts, &stays}) {
        Battlefield field;
        start_battle({.enemies = {foes::hyperbee}, .after = after});
        while (battle.state != State::act) step(commands());
        battle.foes[0].hp = 0;
        run_frame();
        EXPECT_EQ(exists("obj_felled"), after == &bursts);
    }
}

TEST(Endings, FallenBossesShowThemselvesInTheScene) {
    Battlefield field;
    const Handle vavor = create("obj_npc_vavor_cutscene_boss", 400, 214),
                 revaze = create("obj_npc_melody_cutscene_boss", 400, 198);
    vavor->visible = false;
    start_battle({.enemies = {foes::vavor, zx(foes::revaze), 0}, .after = &endings::squad});
    while (battle.state != State::command) step(commands());
    battle.foes[0].hp = 0;
    run_frame();
    EXPECT_TRUE(vavor->visible);
    EXPECT_EQ(vavor->sprite, Sprite("spr_vavor_defeated"));
    EXPECT_GT(vavor->depth, depths::battlefield) << "behind those who still fight";
    EXPECT_LT(vavor->depth, revaze->depth) << "in the light, not on the dark ground";
    battle.foes[1].hp = 0;
    run_frame();
    EXPECT_EQ(revaze->sprite, Sprite("spr_melody_defeated_zx"));
}

// ---- scripts

namespace {
std::string told;
int number = 0;
struct Leaver {
    ~Leaver() { told += "left "; }
};
Script<int> inner(int count) {
    co_await frames(count);
    told += std::to_string(number) + " ";
    co_return number;
}
Script<> outer(int& rounds) {
    const Leaver leaver;
    co_await at_once([] { return number == 1; });
    told += std::to_string(number) + " ";
    Clock clock;
    co_await clock.at(3);
    told += std::to_string(number) + " ";
    co_await clock.at(2);
    const int at = co_await inner(2);
    EXPECT_EQ(at, number);
    co_await next;
    told += std::to_string(number) + " ";
    rounds = number;
    co_await until([] { return false; });
}
}
TEST(Scripts, CountFramesAsWritten) {
    told.clear();
    number = 0;
    int rounds = 0;
    Performance play(outer(rounds));
    for (number = 1; number <= 7; ++number) EXPECT_FALSE(play.step());
    EXPECT_EQ(told, "1 4 6 7 ");
    EXPECT_EQ(rounds, 7);
    Performance moved = std::move(play);
    const int dropped = battle_faults;
    int waited = 0;
    while (!moved.step(true) && waited < 5000) ++waited;
    EXPECT_EQ(waited, 5000) << "the player may take all the time";
    while (!moved.step()) ++waited;
    EXPECT_EQ(waited, 5000 + Performance::patience);
    EXPECT_EQ(battle_faults, dropped + 1);
    EXPECT_NE(last_log().find("battle_engine_test.cpp"), std::string::npos) << last_log();
    EXPECT_EQ(told, "1 4 6 7 left ");
    battle_faults = dropped;
}
