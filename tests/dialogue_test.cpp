#include <set>
#include <tuple>

#include "core/company.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/people.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "dialogue/portraits.h"
#include "dialogue/speech.h"
#include "dialogue/text_box.h"
#include "items/things.h"
#include "npcs/talker.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "scenes/overlays.h"
#include "support.h"

namespace {
struct Talk : Stage {
    explicit Talk(Pages pages, bool frees = true) {
        game.mode = Mode::frozen;
        ::talk(pages, frees);
    }
    int page() const { return text_box ? text_box->page : -1; }
};
}

TEST(TextBox, TypesALetterEveryTwoFramesAndPauses) {
    Talk it("'ab@Pc'");
    const auto complete = [] { return text_box->complete(); };
    it.frames(4);
    EXPECT_FALSE(complete());
    it.frames(14);
    EXPECT_FALSE(complete()) << "a pause lasts 15 frames";
    it.frames(4);
    EXPECT_TRUE(complete());
    it.frames(1000);
    EXPECT_TRUE(talking()) << "it waits for ever";
    EXPECT_EQ(game.mode, Mode::frozen);
    it.press("A");
    EXPECT_FALSE(talking());
    EXPECT_EQ(game.mode, Mode::free);
}

TEST(TextBox, TheFirstPressCompletesAPageTheSecondTurnsIt) {
    Talk it("'a long first page with@F a flash and@F another', 'second'");
    it.frames(2);
    it.press("A");
    EXPECT_TRUE(text_box->complete());
    EXPECT_EQ(count("obj_fade_in"), 1) << "at most one flash when it is skipped";
    EXPECT_EQ(it.page(), 0);
    it.press("A");
    EXPECT_EQ(it.page(), 1);
}

TEST(TextBox, FlashesThreeTimesASecondAtMost) {
    Talk it("'a@F@Pb@F@Pc@F@Pd@F@Pe@F@Pf@F@Pg@F@Ph'");
    int flashes = 0;
    for (int frame = 0; frame < 60; ++frame) {
        const bool before = exists("obj_fade_in");
        it.frames();
        flashes += !before && exists("obj_fade_in");
    }
    EXPECT_EQ(flashes, 2);
}

TEST(TextBox, BHurriesButNeverAnswers) {
    Talk it("'one', 'two', 'three', 391 | 392");
    it.hold("B");
    it.frames(26);
    EXPECT_EQ(it.page(), 3) << "a page every 8 frames";
    it.frames(100);
    EXPECT_EQ(it.page(), 3);
}

TEST(TextBox, FollowsThePageMap) {
    // the second page asks a question, whose last answer leads back to the question
    constexpr auto pages = "391, 392>394 | 393>end | 395>#0, 394 end, 396";
    for (const auto& [downs, target, answer] : {std::tuple{0, 2, 1}, {1, -1, 2}, {2, 0, 3}, {-1, 0, 3}, {3, 2, 1}}) {
        Talk it(pages);
        it.press("A");
        it.press("A");
        ASSERT_TRUE(text_box && text_box->asks());
        for (int i = 0; i < std::abs(downs); ++i) it.press(downs < 0 ? "UP" : "DOWN");
        it.press("A");
        EXPECT_EQ(it.page(), target);
        EXPECT_EQ(game.choice, answer);
    }
}

TEST(TextBox, AsksAgainFromWhatIsNew) {
    Talk it("391 | 392 | 393, 394>#0");
    for (const int option : {0, 1, 2, 0}) {
        ASSERT_TRUE(text_box->asks());
        EXPECT_EQ(text_box->option, option);
        it.press("A");
        it.press("A");
        it.press("A");
    }
}

TEST(TextBox, GoesOnWithWhatThereWasNoRoomFor) {
    Stage it;
    std::string words;
    for (int i = 100; i < 130; ++i) words += "number " + std::to_string(i) + (i % 3 ? " " : "@P ");
    Page page;
    page.words = words;
    talk(std::vector{page});
    std::vector<std::string> read;
    while (talking()) {
        it.press("A");
        if (!talking() || !text_box->complete()) continue;
        const auto lines = text_box->seen();
        EXPECT_LE(lines.size(), TextBox::most_lines);
        read.insert(read.end(), lines.begin(), lines.end());
    }
    EXPECT_GT(read.size(), 2 * TextBox::most_lines);
    EXPECT_EQ(read, TextBox::lines(words));
}

TEST(TextBox, OpensNothingWhileItIsOpen) {
    Talk it("'first'");
    talk("'second', 'third'");
    EXPECT_EQ(count("obj_textbox"), 1);
    EXPECT_EQ(text_box->pages.size(), 1u);
}

// ---- people

namespace {
// The heroine stands right below this person, and the story is at a point where he is there and talks.
struct Meeting : Playthrough {
    Instance* him = nullptr;
    Meeting(Kind who, RoomName there, double x, double y, const Condition& present, const Condition& when) {
        Driver::room("rm_splash", 0, 0);
        flag(flags::beach) = 99;
        flag(flags::lower_group_beaten) = flag(flags::upper_group_beaten) = 1;  // the enemies in the hall are beaten
        game.story = 2;                                                         // the heroine is awake
        present.make_true();
        if (const auto& seen = conditions(info(who).seen); !seen.empty()) seen[0].make_true();
        when.make_true();
        if (game.story == 50 || game.story == 51) game.story = 52;  // at 50 and 51 scenes begin here
        if (game.story == 117) game.story = 120;
        Driver::room(there.text(), x, y + 6);
        frames(2);
        each(who, [&](Instance& it) {
            if (std::fabs(it.start_x - x) + std::fabs(it.start_y - y) < 1) him = &it;
        });
        if (him) heroine->x = him->x, heroine->y = him->y + 6;
        input = {};
        game.mode = Mode::free;
    }
};
}

TEST(People, SpeakInTheThirdFrameAndLetGoInTheSixth) {
    Meeting it("obj_npc_vivizavaru_3", "rm_vivizavaru_main", 208, 1000, {}, {});
    device::key('Z', true);
    it.frames(3);
    EXPECT_FALSE(talking());
    it.frames(1);
    ASSERT_TRUE(talking());
    EXPECT_EQ(flag(hearts_flag(Heart::red)), 2);
    EXPECT_TRUE(exists("obj_red_2"));
    device::key('Z', false);
    it.talk();
    int frames = 0;  // from the end of the talk until the heroine can walk
    for (; game.mode != Mode::free && frames < 20; ++frames) it.frames(1);
    EXPECT_LE(frames, 6);
    it.frames(15);
    EXPECT_FALSE(talking()) << "the press that ends a talk begins no other";
    it.press("A");
    it.frames(4);
    EXPECT_TRUE(talking());
    EXPECT_EQ(flag(hearts_flag(Heart::red)), 2) << "only the first word counts";
}

TEST(People, LookAtHerWhileTheyTalk) {
    Stage stage;
    create("obj_char_player", 118, 100)->sprite = "spr_zorar_left";
    const Instance& him = *create("obj_npc_vivizavaru_5", 100, 100);
    stage.frames(2);
    game.mode = Mode::free;
    const double before = him.frame;
    stage.press("A");
    stage.frames(4);
    ASSERT_TRUE(talking());
    EXPECT_NE(him.frame, before);
    stage.talk();
    stage.frames(6);
    EXPECT_EQ(him.frame, before);
}

TEST(People, GoOnWithTheirJourneyOnceAVisit) {
    Meeting pike("obj_ks_npc_vennick_1", "rm_16_vss_floor_2", 560, 344, {}, {});
    for (int time = 0; time < 2; ++time) {
        pike.press("A");
        for (int i = 0; i < 90 && !talking(); ++i) pike.frames(1);
        ASSERT_TRUE(talking());
        pike.talk();
        pike.frames(30);
        EXPECT_EQ(flag(flags::vennicks_talks), 1) << "the next sight waits for another day";
    }
}

TEST(People, InBedAnswerOnEachSideOfItAndAreNotTroddenOn) {
    const struct {
        double x, y;
        const char* way;
    } sides[] = {{1400, 290, "UP"}, {1400, 190, "DOWN"}, {1440, 226, "LEFT"}};
    for (const auto& [x, y, way] : sides) {
        Meeting pike("obj_ks_npc_vennick_2", "rm_21_vss_floor_3_rooms", 1400, 236,
                     {.story = 60, .flags = {{flags::vennicks_talks, 1}}}, {});
        heroine->x = x, heroine->y = y;
        pike.press(way, 40);
        EXPECT_FALSE(overlap(*heroine, *pike.him)) << way;
        pike.press("A");
        pike.frames(10);
        EXPECT_EQ(text_box ? text_box->pages[0].text : 0, 9146) << way;
    }
}

TEST(People, HaveNamesOverTheirWords) {
    prepare_game(game_folder());
    for (const Person& one : people())
        if (one.portrait) {
            EXPECT_NE(about(one.portrait).name, 0) << one.portrait.text() << " has no name in content/people.tsv";
        }
    // The names of these two are written on different plates.
    for (const Sprite face : {Sprite("mug_npc_1"), Sprite("spr_mug_veltrix_soldier_red")}) {
        Stage stage;
        Page page;
        page.text = 388;
        page.portrait = face;
        talk(std::vector{page});
        Painter paint;
        bool named = false;
        paint.wrote = [&](std::string_view line, Box, std::uint32_t) { named |= line == text(about(face).name); };
        draw_frame(paint);
        EXPECT_TRUE(named) << face.text();
    }
}

TEST(Speech, TellsBodiesHowEachSentenceEndsAndWhoMustKeepStill) {
    Talk it("'Why? No! Well... Yes.' zorar_mug");
    Instance& speaker = *create("camera_target_1", 100, 100);
    std::vector<Tone> tones;
    for (const auto& [figure, lies] : {std::pair{Sprite("spr_zorar_down"), false}, {Sprite("spr_zorar_dying"), true}}) {
        speaker.sprite = figure;
        for (int frame = 0; frame < 30; ++frame) {
            it.frames(1);
            const Spoken now = what_is_said();
            if (!now.who) continue;
            EXPECT_EQ(now.lies, lies);
            if (tones.empty() || tones.back() != now.tone) tones.push_back(now.tone);
        }
    }
    EXPECT_EQ(tones, (std::vector{Tone::asks, Tone::exclaims, Tone::trails_off, Tone::tells}));
}

TEST(Portraits, AreOfWhomTheirNameSays) {
    prepare_game(game_folder());
    for (const Sprite face : Sprite::all())
        if (const Portrait of = about(face); of.group) {
            EXPECT_TRUE(face.text().starts_with(of.figure)) << face.text() << " speaks as " << text(of.name);
            EXPECT_TRUE(!of.base || of.base.text().starts_with(of.figure)) << face.text();
        }
}

TEST(People, AreInTheirTable) {
    prepare_game(game_folder());
    constexpr Kind have_no_face[] = {
        "obj_base", "obj_vss_tree", "obj_npc_kit", "obj_npc_72", "obj_npc_74", "obj_npc_76", "obj_npc_77",
        "obj_dummy_soldier", "obj_ks_npc_rozir_soldier", "obj_npc_sidequest_9_Part2",
        // animals and murks
        "obj_npc_kepler_duck", "obj_npc_kepler_duck_2", "obj_npc_kepler_duck_3", "obj_npc_kepler_duck_4",
        "obj_npc_kepler_duck_5", "obj_npc_kepler_duck_6", "obj_avirell_npc", "obj_avirell_ex_npc",
        "obj_grimrock_ex_npc", "obj_moleculoid_ex_npc"};
    for (const Talker* one : talkers())
        EXPECT_NE(std::ranges::count(have_no_face, one->kind) > 0, bool(person(one->kind).type))
            << one->kind.text() << " has no row in content/people.tsv";
}

// A person says the first row whose condition holds. So a row is never heard if a row above it holds at all the same
// points of the story.
TEST(People, SayEachRowOfTheirWordsSomeDay) {
    prepare_game(game_folder());
    Random days;
    const auto expect_all = [&](const Talks& talks, Kind who) {
        for (const Speech& row : talks) {
            for (int day = 0; day < 200 && talks.now() != &row; ++day) {
                game.story = days.whole(0, 144);
                for (const Speech& other : talks)
                    for (const FlagIs& one : other.when.flags) flag(one.number) = days.whole(0, 9);
                row.when.make_true();
            }
            EXPECT_EQ(talks.now(), &row) << who.text() << " never says row " << &row - talks.begin() + 1;
        }
    };
    for (const Talker* one : talkers()) expect_all(one->talks, one->kind);
    for (const Thing* one : things()) expect_all(one->talks, one->kind);
}

TEST(People, AllSpeakAndGiveControlBack) {
    prepare_game(game_folder());
    int spoken = 0;
    for (const Talker* one : talkers())
        for (const RoomName there : RoomName::all()) {
            for (const Placed& it : map_of(there).placed) {
                if (it.kind != one->kind || conditions(it.when).empty()) continue;
                for (const Speech& talk : one->talks) {
                    Meeting here(one->kind, there, it.x, it.y, conditions(it.when).front(), talk.when);
                    const std::string who = one->kind.text() + " in " + there.text();
                    here.press("A");
                    for (int i = 0; i < 90 && !talking(); ++i) here.frames(1);  // the room may still fade in
                    EXPECT_TRUE(talking()) << who << " says nothing";
                    here.talk("2");  // the second answer declines a fight
                    for (int i = 0; i < 400 && game.mode != Mode::free; ++i) {
                        here.frames(1);
                        if (talking())
                            here.talk();
                        else
                            here.press(i < 40 ? "B" : "A");  // B leaves a shop; a lock with numbers needs A
                    }
                    EXPECT_EQ(game.mode, Mode::free) << who;
                    ++spoken;
                }
            }
        }
    EXPECT_GT(spoken, 20);
}

TEST(People, AtHomeWinHeartsOnceToo) {
    struct Home {
        const char* room;
        double x, y;
        Heart town;
    };
    for (const Home& one :
         {Home{"rm_77_tycho_indoor", 320, 498, Heart::green}, Home{"rm_79_silica_indoor", 80, 88, Heart::brown}}) {
        Playthrough it;
        it.room(one.room, one.x, one.y);
        it.frames(30);
        for (int visit = 0; visit < 2; ++visit) {
            it.press("A");
            it.frames(2);
            EXPECT_TRUE(talking()) << one.room;
            EXPECT_EQ(flag(hearts_flag(one.town)), 10) << one.room;
            it.talk();
            it.frames(20);
        }
    }
}

// ---- words

TEST(Texts, FitTheirBox) {
    Stage stage;
    std::string wide;
    std::set<int> cards;  // the texts of Viriv's cards, which are not shown in a text box
    for (int page = 0; page < 40; ++page) cards.insert(hint_text(page));
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        for (const auto& [id, words] : texts_of(language)) {
            if (cards.contains(id)) continue;
            const auto lines = TextBox::lines(words);
            bool fits = lines.size() <= TextBox::most_lines;
            constexpr int gap = 1;  // px after each letter, also after the last one of a line
            for (const std::string& line : lines)
                fits &= font(Letters::running).width(line) <= TextBox::text_width + gap;
            if (!fits) wide += "\n" + std::to_string(language) + " " + std::to_string(id) + " " + words;
        }
    }
    EXPECT_EQ(wide, "");
}

TEST(Texts, AreSeenToTheirLastLetter) {
    Stage stage;
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        for (const auto& [id, words] : texts_of(language)) {
            hush();
            tell(id);
            stage.press("B", 1);
            ASSERT_TRUE(text_box && text_box->complete());
            EXPECT_EQ(text_box->seen(), TextBox::lines(words)) << id << " in language " << language;
        }
    }
}

TEST(Texts, EverybodyHasANameThatFitsInEveryLanguage) {
    Stage stage;
    constexpr double painted[] = {60, 76};  // px, the widths of the two plates for names
    for (const Sprite face : Sprite::all())
        for (const int language : {english, spanish, portuguese, japanese}) {
            const Portrait one = about(face);
            if (!one.name) continue;
            settings.language = language;
            EXPECT_TRUE(texts_of(language).contains(one.name)) << face.text() << " in language " << language;
            EXPECT_LE(label_width(one.name) + 8, painted[one.plate]) << face.text() << " in language " << language;
        }
}

// ---- fades and flashes, which cover the view

TEST(Covers, ComeAndGoInTheirTime) {
    struct Case {
        Kind kind;
        int in;              // frames until the cover is at its darkest
        double full;         // how dark it is then, from 0 to 1
        int out;             // frames that the cover then takes to disappear
        bool waits = false;  // true: it stays dark until a scene lets it go
    };
    constexpr Case cases[] = {
        {"obj_fade_in", 0, 1, 15},       {"obj_cutscene_fade", 100, 1, 100}, {"obj_dot", 50, 0.5, 50, true},
        {"obj_dot2", 80, 0.8, 80, true}, {"obj_dot4", 20, 1, 100},           {"obj_dot5", 1, 1, 20},
        {"obj_dot7", 100, 1, 100, true}, {"obj_dot10", 32, 0.8, 32},         {"obj_slowfade", 100, 1, 100, true}};
    for (const Case& one : cases) {
        Stage stage;
        Cover& cover = create_as<Cover>(one.kind, 0, 0);
        const Handle it = cover;
        int in = 0, out = 0;
        for (; cover.alpha < one.full - 1e-9 && in < 500; ++in) run_frame();
        EXPECT_EQ(in, one.in) << one.kind.text();
        if (one.waits) {
            stage.frames(300);
            EXPECT_NEAR(cover.alpha, one.full, 1e-9) << one.kind.text() << " does not wait";
            cover.leaving = true;
        }
        for (int i = 0; it && i < 500; ++i) {
            run_frame();
            if (!it || cover.alpha < one.full - 1e-9) ++out;
        }
        EXPECT_NEAR(out, one.out, 1) << one.kind.text();
        EXPECT_FALSE(it) << one.kind.text();
    }
}

TEST(Covers, ReachTheEdgeWhileAHitSwingsTheView) {
    Stage stage;
    create("obj_fade_in", 0, 0)->tint = 0xffffff;
    Painter paint;
    for (const double aside : {-5.0, 5.0}) {
        view.aside = aside;
        draw_frame(paint);
        for (const int x : {0, Painter::width - 1}) EXPECT_EQ(paint.pixels()[x] & 0xffffff, 0xffffffu) << aside;
    }
}

TEST(Speech, IsActedByWhoSpeaks) {
    constexpr struct {
        Kind who;
        Sprite looks;
        Pages says;
    } cases[] = {{"obj_npc_dereze_cutscene", "spr_dereze_down", "5724 dereze_mug"},
                 {"obj_npc_viruzo_cutscene2", "Viruzo_Coffee", "2231 viruzo_yell"},
                 {"obj_npc_zorar_cutscene_sunset", "spr_zorar_plasma", "6940 zorar_yell"},
                 {"obj_marshmallow_scene", "spr_marshmallow_roast", "12142 vavor_mug_beach"},
                 {"obj_marshmallow_scene", "spr_marshmallow_roast", "12157 melody_zivu_mug_beach"}};
    for (const auto& [who, looks, says] : cases) {
        Stage stage;
        heroine->visible = false;
        // lights and shots that are named after the speakers, and nearer to the heroine
        for (const Sprite light : std::initializer_list<Sprite>{"spr_light_dereze", "spr_chargeball_zorar"})
            create("obj_particle", heroine->x, heroine->y)->pose(light, 0, 0);
        const Handle body = create(who, heroine->x + 60, heroine->y);
        body->visible = true;
        body->pose(looks, 0, 0);
        ::talk(says);
        stage.frames(5);
        EXPECT_EQ(latest_speech().who, body.get()) << looks.text();
        if (company(looks.text())) {
            EXPECT_NE(says_page(round_the_fire[1]), says_page(round_the_fire[3])) << "not everybody there speaks";
        }
    }
}
TEST(Speech, AnswersNobodyFromTheTalkBefore) {
    Stage stage;
    const Handle he = create("obj_npc_dereze_cutscene", heroine->x + 60, heroine->y),
                 other = create("obj_npc_viruzo_cutscene2", heroine->x + 90, heroine->y);
    he->pose("spr_dereze_up", 0, 0);
    other->pose("spr_viruzo_down", 0, 0);
    he->visible = other->visible = true;
    ::talk("2231 viruzo_yell, 5724 dereze_mug");
    while (text_box->page == 0) stage.press("A");
    stage.frames(5);
    EXPECT_EQ(latest_speech().to, other.get());
    while (text_box) stage.press("A");
    ::talk("5724-5725 dereze_mug");
    stage.frames(5);
    EXPECT_EQ(latest_speech().who, he.get());
    EXPECT_EQ(latest_speech().to, nullptr) << "he would turn round";
}
TEST(Speech, KnowsWhichSentenceIsSaidOnPagesLongerThanTheBox) {
    std::string words;
    for (int i = 0; i < 12; ++i) words += i == 10 ? "Is this the eleventh sentence? " : "This is one sentence. ";
    Stage stage;
    Page page;
    page.words = words;
    page.portrait = "dereze_mug";
    const Handle he = create("obj_npc_dereze_cutscene", heroine->x + 60, heroine->y);
    he->visible = true;
    he->pose("spr_dereze_down", 0, 0);
    ::talk(std::vector{page});
    for (int parts = 0; text_box && parts < 10; ++parts) {
        stage.frames(600);
        const Spoken& now = latest_speech();
        const int seen = text_box->said(), last = static_cast<int>(words.size()) - 1;
        const auto before = std::string_view(words).substr(0, seen);
        EXPECT_EQ(now.sentences, std::ranges::count_if(before, [](char c) { return c == '.' || c == '?'; }));
        EXPECT_EQ(now.tone == Tone::asks, now.sentences == 10) << before;
        EXPECT_LE(seen, last + 1);
        stage.press("A");
    }
}
TEST(Speech, ClosesTheLightInOnWhatHurts) {
    Talk it("'a' zorar_sad, 'b' zorar_sad, 'c' dereze_sad, 'd' zorar_mug, 'e' zorar_yell");
    constexpr double expected[] = {0, 0.5, 1, 0.75, 0};
    for (const double near : expected) {
        it.frames(200);
        EXPECT_DOUBLE_EQ(confesses(), near) << "page " << it.page();
        it.press("A");
    }
}
TEST(Speech, EverybodyInAPictureOfSeveralPeopleIsASpriteOfHisOwn) {
    const Stage stage;
    for (const Company& all : companies) {
        const Sprite picture = Sprite::find(all.picture);
        EXPECT_EQ(info(picture).gait, Gait::company) << all.picture;
        EXPECT_TRUE(has_picture(picture, info(picture).frames - 1)) << all.picture << " has one without its people";
        for (const Seat& one : all.seats) EXPECT_NE(info(Sprite::find(one.sprite)).gait, Gait::none) << one.sprite;
    }
}

TEST(Night, FallsAgainBeforeItIsOver) {
    Stage stage;
    night_falls(0x101010);
    stage.frames(60);
    night_ends();
    stage.frames(10);
    night_falls(0x101010);
    stage.frames(60);
    EXPECT_EQ(nightfall->alpha, 1);
}
TEST(Lamps, LightTheirRoundAndNothingElse) {
    Stage stage;
    // The place of the lamp. The middle of its light is 8 px above it, in the middle of the view.
    const double x = view.x + 160, y = view.y + 98;
    light_up("spr_light_core", x, y, 1);
    stage.frames(120);
    const auto left_of_white = [&](double across, double down) {
        Painter paint;
        paint.begin(view);
        paint.rectangle(view.x, view.y, view.width, view.height, 0xffffff);
        first("obj_lamp_dark")->draw(paint);
        return paint.pixels()[int((90 + down) * 4 + 1) * Painter::width + int((160 + across) * 4 + 1)] & 0xff;
    };
    EXPECT_EQ(left_of_white(0, 0), 0xffu);
    for (const Vec far : {Vec{-159, 0}, {158, 0}, {0, -89}, {0, 88}, {-159, -89}, {158, 88}})
        EXPECT_LT(left_of_white(far.x, far.y), 0x20u) << far.x << ' ' << far.y;
    light_grows(4);
    stage.frames(120);
    EXPECT_EQ(left_of_white(-159, 0), 0xffu) << "up to the walls";
    lights_out();
    stage.frames(120);
    EXPECT_FALSE(exists("obj_lamp_dark") || exists("obj_lamp_shine"));
}

TEST(Bubbles, ASurpriseIsSeen) {
    Stage stage;
    create("obj_exclamation", 100, 100);
    stage.frames(35);
    EXPECT_TRUE(exists("obj_exclamation"));
    stage.frames(10);
    EXPECT_FALSE(exists("obj_exclamation"));
}

TEST(Covers, TheTitleOfAChapterStaysSixSeconds) {
    Stage stage;
    auto& card = create_as<ChapterBanner>("obj_chapter_banner", 0, 0);
    for (const auto& [chapter, frames] : {std::pair{1, 400}, {3, 220}}) {
        card.chapter = chapter;
        int shown = 0;
        for (; card.chapter && shown < 1000; ++shown) run_frame();
        EXPECT_NEAR(shown, frames, 2);
    }
}
