#include "core/audio.h"
#include "core/flags.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/portraits.h"
#include "menus/objectives.h"
#include "recorded_keys.h"
#include "runtime/random.h"
#include "scenes/list_terminal.h"
#include "support.h"

// How words, faces and buttons are shown, in files of tests/recorded that begin with "words".
namespace {
constexpr const char* languages[] = {"English", "Spanish", "Portuguese", "Japanese"};
constexpr const char* families[] = {"keyboard", "pad with shapes", "pad with letters"};

std::string read_out(const std::vector<Page>& pages) {
    std::string all;
    for (const Page& page : pages) {
        all += (all.empty() ? "" : ", ") + (page.text ? std::to_string(page.text) : std::string(page.words));
        for (int i = 0; i < page.choices; ++i)
            all += '|' + std::to_string(page.options[i].text) + '>' + std::to_string(page.options[i].target);
        if (page.after != Page::next) all += '>' + std::to_string(page.after);
        all += ' ' + page.portrait.text();
    }
    return all;
}
std::string read_out(const Range& range) {
    return brief(range.low) + (range.open ? " < " : " to ") + brief(range.high);
}
std::string read_out(const Condition& when) {
    std::string all;
    if (!when.story.any()) all += ", story " + read_out(when.story);
    for (const RoomName there : when.rooms) all += ", " + there.text();
    for (const FlagIs& one : when.flags) all += ", flag " + std::to_string(one.number) + ' ' + read_out(one.value);
    return all;
}
}

TEST(Recorded, WordsButtons) {
    RecordedFile all("words_buttons");
    Playthrough run;
    run.room("rm_13_vss_east_dock", 392, 252);
    for (settings.controls_guide = 0; settings.controls_guide < 3; ++settings.controls_guide) {
        const std::string family = families[settings.controls_guide];
        for (int i = 0; i < 8; ++i) {
            const auto button = static_cast<Button>(i);
            const std::string small = Sketch::of([&](Painter& paint) { glyph(paint, button, 9, 9); });
            all.add(family + ", button " + std::to_string(i),
                    large_picture(button).text() + (small.empty() ? "" : '\n' + small));
        }
    }
    settings.controls_guide = 0;
    for (settings.language = english; settings.language <= japanese; ++settings.language) {
        const std::string language = languages[settings.language];
        const auto add = [&](const char* what, const std::function<void(Painter&)>& paint) {
            all.add(language + ", " + what, Sketch::of(paint));
        };
        add("prompts", [](Painter& paint) {
            prompt(paint, 2, Button::a, 9745, 20, 30);
            prompt(paint, 3, Button::b, 12305, 290, 30, ink::gold);
            large_button(paint, Button::y, 50, 50, 0.5, ink::in_time);
        });
        add("foot", [](Painter& paint) { foot_prompt(paint, 0.5, Button::x, 9735, ink::lime); });
        add("page title", [](Painter& paint) { page_title(paint, 7801, ink::red); });
        add("row", [](Painter& paint) {
            menu_row(paint, 7794, 0, 1, 10);
            menu_row(paint, 7796, 1, 1, 10);
        });
        add("paragraphs", [](Painter& paint) {
            paragraph(paint, text(12307), 10, 20, 90);
            paragraph(paint, text(12307), 110, 90, 120, Side::centre, 11);
            outlined(paint, text(7801), 160, 150, small(ink::gold, Side::centre));
            paint.text(text(7801), 160, 160, sized(0.75, 1));
            paint.text(text(7801), 160, in_row(170), loud());
        });
        for (const int card : {int{friendship_card}, int{combos_card}, int{phase_rage_card}, 5})
            add(("lesson card " + std::to_string(card)).c_str(),
                [&](Painter& paint) { lesson_card(paint, card, 78, 0.5); });
    }
    settings.language = english;
}

TEST(Recorded, WordsHints) {
    RecordedFile all("words_hints");
    Playthrough run;
    run.room("rm_13_vss_east_dock", 392, 252);
    run.frames(300);  // the banner with the room's name has left
    const auto without_menu = [] {
        const auto menus = std::exchange(later.draw_menus, [](Painter&) {});
        const std::string all = Sketch::screen();
        later.draw_menus = menus;
        return all;
    };
    const std::string plain = without_menu();
    Keys keys(run, all);
    pause_menu.page = &pages::list;
    game.mode = Mode::frozen;
    run.frames(60);
    hint.show(Hint::not_now);
    keys.begin("a hint comes", screen());
    const auto slides = [&](int frames) {
        run.frames(frames);
        keys.show(", " + std::to_string(frames) + " frames later");
    };
    for (const int frames : {1, 3, 6}) slides(frames);
    keys.press("A");
    slides(3);
    pause_menu.page = nullptr;
    run.frames(60);
    Witness witness;
    for (const auto& [page, id] : hint_texts) {
        const std::string what = "hint " + std::to_string(page) + ", text " + std::to_string(hint_text(page));
        hint = {};
        hint.show(page);
        hint.y = 90;
        for (settings.language = english; settings.language <= japanese; ++settings.language)
            if (settings.language == english || page == Hint::raise_shield || page == Hint::choose_skill)
                all.add(what + ", " + languages[settings.language], Sketch::news(plain, without_menu()));
        settings.language = english;
        flag(flags::first_fight) = first_lessons::skills;
        stop("snd_viriv");
        witness.told();
        pause_menu.page = &pages::list;
        game.mode = Mode::frozen;
        std::string then;
        for (int i = 0; i < 3 && hint.shown; ++i) {
            run.frames(2);
            run.press(i % 2 ? "B" : "A", 1);
            then += hint.shown ? ", then hint " + std::to_string(hint.page) : ", then none";
        }
        all.add(what + ", closed", witness.told() + then);
    }
    for (settings.controls_guide = 0; settings.controls_guide < 3; ++settings.controls_guide) {
        hint = {};
        hint.show(Hint::step_aside);
        run.frames(2);
        run.press("A", 1);
        all.add(std::string("after the third lesson on a ") + families[settings.controls_guide],
                "hint " + std::to_string(hint.page));
    }
    settings.controls_guide = 0;
    hint = {};
}

TEST(Recorded, WordsFaces) {
    RecordedFile all("words_faces");
    std::map<std::string, std::set<std::string>> faces;
    for (const Sprite one : Sprite::all()) {
        const Portrait its = about(one);
        if (!its.name && !its.voice && its.plate == no_plate && its.figure.empty()) continue;
        std::string who = (its.name ? text(its.name) : "nobody") + ", voice " + brief(its.voice);
        if (its.plate != short_plate) who += ", plate " + std::to_string(its.plate);
        if (its.group) who += ", group " + std::to_string(its.group);
        if (!its.figure.empty()) who += ", figure " + std::string(its.figure);
        if (its.base) who += ", over " + its.base.text();
        faces[who].insert(one.text());
    }
    for (const auto& [who, which] : faces) {
        std::string list;
        for (const std::string& one : which) list += (list.empty() ? "" : " ") + one;
        all.add(who, list);
    }
}

TEST(Recorded, WordsVoices) {
    RecordedFile all("words_voices");
    Stage run;
    for (voice_cast = 0; voice_cast < 2; ++voice_cast)
        for (int line = 0; line < 132; ++line) {
            silence();
            voice(line);
            run.frames(1);
            for (const SoundName sound : sounds_begun())
                all.add((voice_cast ? "other cast, " : "") + std::to_string(line), sound.text());
        }
    voice_cast = 0;
}

TEST(Recorded, WordsTextBox) {
    RecordedFile all("words_text_box");
    {
        Stage run;
        Keys keys(run, all);
        game.mode = Mode::frozen;
        talk(
            "652 viriv_mug, 653 zorar_mug, 654 zorar_happy, 12306 dereze_mug, 658>#6 | 654>#5 | 633>#7, "
            "'a flash@F and @Pa pause'>#3 mug_npc_10, 'one two three four five six seven eight nine ten eleven twelve "
            "thirteen fourteen fifteen sixteen seventeen eighteen nineteen twenty twenty-one twenty-two' spr_dot, "
            "655 viriv_shook, 652, 658 | 633",
            true);
        keys.begin("talk");
        for (int i = 1; i <= 8; ++i) run.frames(4), keys.show(", frame " + std::to_string(4 * i));
        keys.press("A A A A A A A A UP DOWN DOWN DOWN UP UP DOWN A A A A A DOWN DOWN UP UP A A A A A A A A A A");
        all.add("talk, then", game.mode == Mode::free ? "free" : "still there");
    }
    Stage run;
    Keys keys(run, all);
    game.mode = Mode::frozen;
    talk(
        "652 viriv_mug, 653 zorar_mug, 654, 655 mug_unknown, 652 dereze_phase_noname, 653 mug_guardia, 654 spr_dot, "
        "655 zorar_happy_beach, 658 | 632");
    run.hold("B");
    keys.begin("B held");
    for (int i = 1; i <= 24; ++i) run.frames(3), keys.show(", frame " + std::to_string(3 * i));
    run.release("B");
    keys.press("B A");
}

// The key that closes a text box opens and asks nothing else.
TEST(Recorded, WordsCloseWithOneKey) {
    RecordedFile all("words_close");
    for (const char* key : {"A", "B"}) {
        Playthrough run;
        run.room("rm_13_vss_east_dock", 392, 244);
        run.frames(70);
        game.mode = Mode::frozen;
        talk("652 viriv_mug", true);
        run.press("A");
        run.hold(key);
        for (int i = 0; i < 20 && talking(); ++i) run.frames(1);
        run.frames(6);
        run.release(key);
        all.add(key, std::string(talking() ? "talks" : "silent") + ", page " + run.get("page") + ", mode " +
                         run.get("mode"));
    }
}

TEST(Recorded, WordsLessons) {
    RecordedFile all("words_lessons");
    Stage run;
    Keys keys(run, all);
    create("obj_char_player", 100, 112);
    auto& terminal = static_cast<ListTerminal&>(*create("obj_mondralpedia", 100, 100));
    run.frames(2);
    game.mode = Mode::free;
    run.press("A");
    run.frames(4);
    run.talk();
    run.frames(8);
    keys.begin("list");
    keys.press("UP DOWN DOWN UP");
    for (settings.controls_guide = 0; settings.controls_guide < 3; ++settings.controls_guide)
        for (terminal.row = 1; terminal.row <= terminal.rows(); ++terminal.row) {
            if (settings.controls_guide && terminal.row != 2) continue;
            const std::string before = screen();
            run.press("A");
            run.frames(3);
            all.add("lesson " + std::to_string(terminal.row) + " with a " + families[settings.controls_guide],
                    talking() ? read_out(text_box->pages) : "nothing");
            hush();
            run.frames(5);
            all.add("its picture", Sketch::news(before, screen()));
            run.frames(30);
        }
    settings.controls_guide = 0;
}

TEST(Recorded, WordsAdvice) {
    RecordedFile all("words_advice");
    Playthrough run;
    run.room("rm_13_vss_east_dock", 392, 252);
    run.set("party", "3");
    run.frames(70);
    for (const int story : {60, 144}) {
        game.story = story;
        for (const Advice& one : all_advice())
            all.add("objective " + std::to_string(one.objective) + read_out(one.when) + (one.also ? ", and more" : ""),
                    read_out(one.pages.read()));
    }
    if (const The<> scenes = "obj_cutscene_control"; scenes) destroy(*scenes);  // so that no scene begins
    game.story = 60;
    game.objective = 9;
    Witness witness;
    for (const char* time : {"first", "second", "third"}) {
        run.press("Y");
        run.frames(4);
        run.talk();
        run.frames(30);
        all.add(std::string("about Dizo, ") + time + " time", witness.told());
    }
    Keys keys(run, all);
    keys.begin("idle");
    int now = 0;
    for (const int frame : {277, 281, 289, 300, 505, 511, 519, 530, 1480, 1500}) {
        run.frames(frame - now);
        now = frame;
        keys.show(", frame " + std::to_string(frame));
    }
}
