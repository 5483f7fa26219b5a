#include <array>

#include "battle/enemies/names.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "scenes/runner.h"
#include "support.h"

// The places and machines that start a battle when the heroine touches them.
namespace {
struct Walk : Battlefield {
    static void win() {
        game.heroine().hp = game.heroine().hp_max = 9999;
        const Fought how = fight([] {
            for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 1.0);
            return commands();
        });
        ASSERT_TRUE(how.won);
    }
    std::string still_changed() const {  // names what is not as it was before the fight
        std::string all;
        if (game.mode != Mode::free) all += "no control ";
        if (music_mode != MusicMode::room) all += "music ";
        if (camera->target != "obj_char_player" || camera->one) all += "camera ";
        if (!layer_shown("Overlay") || layer_shown("Overlay_Battle")) all += "layers ";
        if (heroine->posing || !heroine->visible) all += "heroine ";
        if (!viriv_follower || viriv_follower->xscale != 1 || !viriv_follower->visible) all += "viriv ";
        for (const Kind kind : {Kind("obj_murk"), Kind("obj_warning"), Kind("obj_wormhole"), Kind("obj_enemy_portal")})
            if (exists(kind)) all += kind.text() + ' ';
        return all;
    }
};
}

TEST(Spots, LeadIntoAFightAndBackOnceAVisit) {
    for (const char* kind : {"obj_murk_spot", "obj_non_murk_spot"}) {
        Walk walk;
        walk.set("party", "2");
        create(Kind::find(kind), heroine->x, heroine->y);
        const Vec stood{heroine->x, heroine->y};
        int frames = 0;
        for (; !in_battle() && frames < 1000; ++frames) walk.frames();
        EXPECT_NEAR(frames, 390, 10) << "from the touch to the fight";
        EXPECT_EQ(heroine->y, stood.y + 48);
        walk.frames(2);
        ASSERT_TRUE(battle.foes[0].it);
        EXPECT_EQ((Vec{battle.foes[0].it->x, battle.foes[0].it->y}), stood) << "where she touched it";
        walk.win();
        walk.frames(30);
        EXPECT_EQ(walk.still_changed(), "");
        heroine->x = stood.x;
        heroine->y = stood.y;
        walk.frames(60);
        EXPECT_EQ(game.mode, Mode::free) << "one fight is enough";
    }
}

TEST(Spots, LeaveWhatWasHiddenThereOnce) {
    for (int visit = 0; visit < 2; ++visit) {
        static Walk walk;
        if (visit == 0) {
            walk.room("rm_27_loot_area_1", 300, 300);
            flag(flags::first_fight) = first_lessons::over;
        }
        create("obj_murk_spot", heroine->x, heroine->y);
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        walk.win();
        walk.frames(30);
        EXPECT_EQ(count("obj_863_cargo") + game.pickup[863], 1);  // the cargo lies there or has been picked up
        destroy_all("obj_murk_spot");
    }
    game.pickup[863] = 0;
    enter_now("rm_27_loot_area_1");
    EXPECT_EQ(count("obj_863_cargo"), 1) << "until she takes it";
    game.pickup[863] = 1;
    enter_now("rm_27_loot_area_1");
    EXPECT_FALSE(exists("obj_863_cargo"));
}

TEST(Spots, NeverPushHerIntoAWall) {
    Walk walk;
    box("obj_wall", heroine->x - 50, heroine->y + 20, 100, 16);
    create("obj_murk_spot", heroine->x, heroine->y);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    walk.frames(2);
    EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"));
    EXPECT_EQ(heroine->y - battle.foes[0].home.y, 48) << "the enemies come further up instead";
}

TEST(Spots, NearTheEdgeOfARoomLetEverybodyBeSeen) {
    for (const Vec at : {Vec{8, 200}, {-8, 200}, {400, 12}, {400, -4}}) {  // below 0: px from the right or lower edge
        Walk walk;
        walk.set("party", "3");
        destroy_all("obj_wall");
        heroine->x = at.x < 0 ? room_size().x + at.x : at.x;
        heroine->y = at.y < 0 ? room_size().y + at.y : at.y;
        create("obj_murk_spot", heroine->x, heroine->y);
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        walk.frames(60);
        for (const Handle one : {battle.party[her].actor, battle.party[him].actor, battle.foes[0].it}) {
            EXPECT_LT(std::fabs(one->x - view.x - 160), 100) << at.x << ' ' << at.y;
            EXPECT_LT(std::fabs(one->y - view.y - 110), 50) << at.x << ' ' << at.y;
        }
    }
}

TEST(Spots, InTheRiftsWaitForTheStory) {
    Walk walk;
    const auto enter = [&](int story) -> Instance& {
        runner->finish();  // ends the talk that begins in this room
        hush();
        game.mode = Mode::free;
        game.story = story;
        heroine->x = heroine->y = 16;
        enter_now("rm_41_silica_rifts");
        walk.frames(1);
        Instance& spot = *first("obj_murk_spot_silica");
        heroine->x = spot.x;
        heroine->y = spot.y;
        return spot;
    };
    EXPECT_FALSE(enter(84).visible);
    walk.frames(100);
    EXPECT_EQ(game.story, 84);
    EXPECT_FALSE(in_battle());
    EXPECT_TRUE(enter(85).visible);
    EXPECT_EQ(game.story, 86);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    walk.win();
    EXPECT_EQ(game.story, 87);
    EXPECT_TRUE(exists("obj_anticore_replia"));
    enter(87);
    EXPECT_TRUE(exists("obj_anticore_replia")) << "the story waits for it";
    enter(88);
    EXPECT_FALSE(exists("obj_anticore_replia"));
}

TEST(TrainingDummy, AsksFightsPaysAndIsGone) {
    Walk walk;
    walk.set("party", "2");
    flag(flags::difficulty) = 1;
    walk.frames(2);
    const int others = count("obj_npc_collision");
    Instance& dummy = *create("obj_dummy_soldier", heroine->x + 14, heroine->y);
    walk.frames(2);
    EXPECT_EQ(dummy.sprite, Sprite("spr_dummy_strip4_ex"));
    const auto ask = [&](const char* answers) {
        walk.press("A");
        ASSERT_TRUE(walk.until("text", "2213", 30));
        walk.talk(answers);
        walk.frames(30);
    };
    ask("3");
    EXPECT_EQ(walk.still_changed(), "") << "she leaves it alone";
    ask("2 1");  // the second answer reads the dummy's plate, then the first one starts the fight
    EXPECT_EQ(game.mode, Mode::frozen);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    EXPECT_EQ((Vec{heroine->x, heroine->y}), (Vec{dummy.x, dummy.y}));
    EXPECT_EQ(battle.foes[0].id, ex(foes::battle_bot));
    EXPECT_EQ(flag(species(foes::battle_bot).seen), 2) << "the codex shows the EX tier";
    const int bytes = game.bytes;
    walk.win();
    walk.frames(30);
    EXPECT_GE(game.bytes, bytes + 1000);
    EXPECT_EQ(walk.still_changed(), "");
    EXPECT_FALSE(exists("obj_dummy_soldier"));
    EXPECT_EQ(count("obj_npc_collision"), others) << "nothing is in the way";
}

TEST(HologramMachine, ShowsTheGeneralWhenTheStoryIsOver) {
    Walk walk;
    walk.room("rm_15_vss_floor_1", 320, 230);
    walk.set("party", "2");
    const auto ask_for_it = [&] {
        walk.hold("UP");
        ASSERT_TRUE(walk.until("text", "9535", 200));
        walk.release("UP");
        walk.talk();
        walk.frames(10);
        walk.press("A");
    };
    game.story = 143;
    ask_for_it();
    ASSERT_TRUE(walk.until("text", "12207", 60)) << "not yet";
    walk.talk();
    ASSERT_TRUE(walk.until("mode", "0", 200));
    game.story = 144;
    flag(flags::beach) = 99;  // the holidays on the beach are over
    ask_for_it();
    for (int i = 0; i < 900 && !in_battle(); ++i) {
        walk.talk();
        walk.frames();
    }
    ASSERT_TRUE(in_battle());
    EXPECT_EQ(battle.fight.plan.enemies, (std::array{zx(foes::saros), zx(foes::rozir), zx(foes::rozir)}));
    EXPECT_EQ(battle.fight.plan.boss, Boss::holograms);
    walk.win();
    walk.frames(30);
    EXPECT_EQ(walk.still_changed(), "");
}

TEST(TestSpawner, FightsAsOftenAsOneLikes) {
    Walk walk;
    walk.set("party", "2");
    game.story = 144;
    flag(flags::beach) = 99;  // the holidays on the beach are over
    for (int round = 0; round < 2; ++round) {
        create("obj_murk_spot_qa_test", heroine->x, heroine->y);
        walk.frames(20);
        walk.talk();
        for (int i = 0; i < 9; ++i) walk.press("DOWN");
        walk.press("A");
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        ASSERT_TRUE(in_battle());
        EXPECT_EQ(battle.fight.plan.enemies, (std::array{zx(foes::chaos), zx(foes::guardia), zx(foes::chronos)}));
        EXPECT_EQ(battle.fight.plan.boss, Boss::chaos_again);
        walk.win();
        walk.frames(30);
        EXPECT_EQ(walk.still_changed(), "");
        destroy_all("obj_murk_spot_qa_test");
    }
    create("obj_murk_spot_qa_test", heroine->x, heroine->y);
    walk.frames(20);
    walk.talk();
    walk.frames(10);
    walk.press("B");
    for (int i = 0; i < 900 && game.mode != Mode::free; ++i) walk.frames();
    EXPECT_GE(heroine->y, 885) << "she walks away from it";
    EXPECT_EQ(walk.still_changed(), "");
    for (game.story = 143; game.story <= 144; ++game.story) {
        enter_now("rm_vivizavaru_main");
        EXPECT_EQ(exists("obj_murk_spot_qa_test"), game.story == 144) << "it comes after the story";
    }
}
