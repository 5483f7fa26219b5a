#include "painting/text.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "core/fonts.h"
#include "core/hints.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/texts.h"
#include "dialogue/text_box.h"
#include "support.h"

namespace {
constexpr int languages[] = {english, spanish, portuguese, japanese};

std::string without(std::string words, const std::string& letters) {
    std::erase_if(words, [&](char c) { return letters.find(c) != std::string::npos; });
    return words;
}
}

TEST(Fonts, HaveEveryCharacterOfAllTexts) {
    Stage stage;
    for (const int language : languages) {
        settings.language = language;
        ASSERT_GT(texts_of(language).size(), 100u);
        std::set<char32_t> missing;
        std::string where;
        for (const auto& [id, words] : texts_of(language))
            for (const char32_t letter : letters_of(words))
                for (const Letters which : {Letters::small, Letters::running})
                    if (!font(which).has(letter) && missing.insert(letter).second)
                        where += utf8({&letter, 1}) + " in text " + std::to_string(id) + ", ";
        EXPECT_TRUE(missing.empty()) << "language " << language << ": " << where;
    }
}

TEST(Fonts, ALetterThatNobodyHasTakesNoRoom) {
    Stage stage;
    const Font& letters = font(Letters::small);
    EXPECT_FALSE(letters.has(U'\U0001F680'));
    EXPECT_EQ(letters.width("a\U0001F680b"), letters.width("ab"));
    EXPECT_GT(letters.width("a b"), letters.width("ab"));
    EXPECT_EQ(letters_of("a\xff\xc3").size(), 3u) << "broken UTF-8 is no end of the text";
    EXPECT_EQ(utf8(letters_of("aé、🚀")), "aé、🚀");
}

TEST(Fonts, LargerLettersMayBeDrawnSmaller) {
    Stage stage;
    Font::Source natural;
    natural.sprite = "spr_fnt_battle";
    natural.letters = {U'、', U'。'};
    natural.gap = 0;
    Font::Source half = natural;
    half.sprite_pixel = 0.5;
    const Font whole(natural), small(half);
    EXPECT_GT(whole.width("、。"), 0);
    EXPECT_EQ(small.width("、。"), whole.width("、。") / 2);
    EXPECT_EQ(small.glyph(U'。').top, whole.glyph(U'。').top / 2);
}

TEST(Fonts, ValuesHaveBoldDigitsOfOneWidth) {
    Stage stage;
    for (const int language : languages) {
        settings.language = language;
        const Font& numbers = font(Letters::number);
        for (const char* value : {"630", "+5", "-10%", "65.97%", "65,97%", "07:30", " / 27", "x4"})
            EXPECT_EQ(small_or_number(value).font, &numbers) << value;
        for (const char* words : {"MAX", "DEF+", "3 turns", "???", "バイト"})
            EXPECT_EQ(small_or_number(words).font, &font(Letters::small)) << words;
        for (const char digit : std::string("0123456789"))
            EXPECT_NEAR(numbers.width({&digit, 1}) * layout().xscale, 5, 1e-9)
                << digit << ": a number that counts would tremble";
    }
}

TEST(Wrapping, BreaksWhereOneMay) {
    Stage stage;
    const Font& letters = font(Letters::small);
    using Lines = std::vector<std::string>;
    const double five = letters.width("aaaaa");
    EXPECT_EQ(letters.wrap("aaaaa aaaaa", five), (Lines{"aaaaa", "aaaaa"}));
    EXPECT_EQ(letters.wrap("aa aa a", five), (Lines{"aa aa", "a"}));
    EXPECT_EQ(letters.wrap("a\n\naaaaa a", five), (Lines{"a", "", "aaaaa", "a"}));
    EXPECT_EQ(letters.wrap("aaaaaaa", five), (Lines{"aaaaa", "aa"})) << "a word too long for any line";
    EXPECT_EQ(letters.wrap("aa aa aa", 0), (Lines{"aa aa aa"}));
    EXPECT_EQ(letters.wrap("", five), (Lines{""}));

    settings.language = japanese;
    const Font& kana = font(Letters::small);
    const double four = kana.width("ああああ");
    EXPECT_EQ(kana.wrap("ああああああ", four), (Lines{"ああ", "ああああ"}));
    EXPECT_EQ(kana.wrap("ああああ。ああ", four), (Lines{"あああ", "あ。ああ"})) << "no line starts with a full stop";
}

TEST(Wrapping, BreaksWhereItReadsBest) {
    Stage stage;
    const struct {
        int language;
        const char *text, *first, *last;
        const char* why;
    } cases[] = {
        {japanese, "だれかが、ずっと外で立ってまっていたんだね。", "だれかが、ずっと外で", "立ってまっていたんだね。",
         "a word begins after kana"},
        {japanese, "ケーキをもらった。みんなで食べようと思う。", "ケーキをもらった。", "みんなで食べようと思う。",
         "after the full stop"},
        {japanese, "そこに立ってるのは、だれなのかな？", "そこに立ってるのは、", "だれなのかな？", "after a comma"},
        {japanese, "よし、いこう。でも、あとでね。", "よし、いこう。", "でも、あとでね。", "rather after a sentence"},
        {japanese, "はい。みんなでいっしょに歩いて帰ろうよ", "はい。みんなでいっしょに", "歩いて帰ろうよ",
         "not at one far from it"},
        {japanese, "ああああああああああああああ", "ああああああああああ", "ああああ", "two kana stay with others"},
        {japanese, "きのうは てきを みるだけで たおす", "きのうは てきを", "みるだけで たおす", "only between words"},
        {english, "We all went home in the dark, didn't we?", "We all went home in the dark,", "didn't we?",
         "a short word has company"},
        {english, "We all went home in the dark, didn't forget.", "We all went home in the dark,", "didn't forget.",
         "with a full stop, too"},
        {english, "We all went home in the dark, didn't everybody?", "We all went home in the dark, didn't",
         "everybody?", "a long one may stand alone"},
        {english, "We all went home in the dark. I did, too.", "We all went home in the dark.", "I did, too.",
         "the first short word of a sentence stays with it"},
    };
    for (const auto& one : cases) {
        settings.language = one.language;
        const Font& letters = font(Letters::running);
        const double width = letters.width(one.language == japanese ? "ああああああああああああ"
                                                                    : "We all went home in the dark, didn't");
        const auto lines = letters.wrap(one.text, width);
        ASSERT_EQ(lines.size(), 2u) << one.text;
        EXPECT_EQ(lines[0], one.first) << one.why;
        EXPECT_EQ(lines[1], one.last) << one.why;
    }
}

TEST(Wrapping, LeavesNoKanaAloneInATalk) {
    Stage stage;
    settings.language = japanese;
    const Font& letters = font(Letters::running);
    for (const auto& [id, words] : texts_of(japanese)) {
        std::istringstream parts(words);
        for (std::string part; std::getline(parts, part);) {
            EXPECT_FALSE(part.starts_with("って")) << id << ": " << part;
            const auto lines = letters.wrap(part, TextBox::text_width);
            EXPECT_TRUE(lines.size() < 2 || letters_of(lines.back()).size() > 3) << id << ": " << lines.back();
        }
    }
}

TEST(Wrapping, LosesNothingAndKeepsToItsWidth) {
    Stage stage;
    for (const int language : languages) {
        settings.language = language;
        for (const Letters which : {Letters::small, Letters::running}) {
            const Font& letters = font(which);
            for (const double width : {40.0, 97.0, 230.0})
                for (const auto& [id, words] : texts_of(language)) {
                    std::string all;
                    for (const std::string& line : letters.wrap(words, width)) {
                        all += line;
                        const bool one_letter = letters_of(line).size() < 2;
                        ASSERT_TRUE(one_letter || letters.width(line) <= width + 2 * letters.unit())
                            << id << ": " << line;
                    }
                    ASSERT_EQ(without(all, " \n"), without(words, " \n"));
                }
        }
    }
}

TEST(Texts, AreWrittenOnlyWhereThePictureHasNone) {
    Painter paint;
    paint.begin_screen();
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        EXPECT_EQ(draw_lettered(paint, {"spr_tavi_hud", "spr_tavi_hud_blank"}, 0, 0, 0), language != english)
            << language;
        EXPECT_EQ(draw_lettered(paint, {"spr_gswitch", "spr_gswitch_blank", true}, 0, 0, 0), iberian()) << language;
    }
    settings.language = english;
}

TEST(Texts, ANewCardOfVirivsHasNoWordsOfAnother) {
    Stage stage;
    const auto shown = [](const auto& draw) {
        Painter paint;
        paint.begin_screen();
        draw(paint);
        return std::vector(paint.pixels(), paint.pixels() + Painter::width * Painter::height);
    };
    Hint card;
    card.y = 90;
    card.page = 999;
    const auto blank = shown([](Painter& paint) { paint.sprite("spr_viriv_says_blank", 0, 160, 90); });
    EXPECT_EQ(shown([&](Painter& paint) { card.draw(paint); }), blank);
    card.page = Hint::sp_is_full;
    EXPECT_NE(shown([&](Painter& paint) { card.draw(paint); }), blank);
}

// Each text has its number in one file only, and in the same file in each language. The code
// uses no number without a text.
TEST(Texts, AreWhereTheyAreAskedFor) {
    namespace fs = std::filesystem;
    const fs::path texts = game_folder() / "content/texts";
    std::map<int, std::string> known;
    for (const char* language : {"en", "es", "pt", "ja"}) {
        std::map<int, std::string> home;
        for (const auto& file : fs::directory_iterator(texts / language)) {
            std::ifstream in(file.path());
            const std::string name = file.path().filename().string();
            for (std::string line; std::getline(in, line);) {
                if (!std::isdigit(static_cast<unsigned char>(line[0]))) {
                    EXPECT_TRUE(line.empty() || line[0] == '#') << language << ", " << name << ": " << line;
                    continue;
                }
                const auto [at, fresh] = home.emplace(std::atoi(line.c_str()), name);
                EXPECT_TRUE(fresh) << language << ": " << at->first << " stands in " << at->second << " and in "
                                   << name;
            }
        }
        if (known.empty()) known = home;
        std::vector<std::pair<int, std::string>> apart;
        std::ranges::set_symmetric_difference(home, known, std::back_inserter(apart));
        for (const auto& [id, file] : apart) {
            const auto there = home.find(id);
            const bool lacks = there == home.end() || there->second != file;
            ADD_FAILURE() << "content/texts/" << (lacks ? language : "en") << '/' << file << " lacks " << id;
        }
    }
    const std::regex pages(R"re("(\d{2,6}(-\d+)?([ ,>|][^"]*)?)")re"), aside(R"re('[^']*'|>#?\d+|[a-z]\w*)re"),
        range(R"re((\d+)(-(\d+))?)re");
    int said = 0;
    for (const auto& file : fs::recursive_directory_iterator(game_folder() / "src")) {
        if (!file.is_regular_file() || file.path().extension() == ".md") continue;
        std::ifstream in(file.path());
        for (std::string line; std::getline(in, line);) {
            line.resize(std::min(line.find("//"), line.size()));  // numbers in comments do not count
            for (std::sregex_iterator talk(line.begin(), line.end(), pages), end; talk != end; ++talk) {
                const std::string ids = std::regex_replace((*talk)[1].str(), aside, "");
                for (std::sregex_iterator id(ids.begin(), ids.end(), range); id != end; ++id, ++said) {
                    const int first = std::stoi((*id)[1]), last = (*id)[3].matched ? std::stoi((*id)[3]) : first;
                    for (int one = first; one <= last; ++one)
                        EXPECT_TRUE(known.contains(one)) << file.path().filename().string() << " says " << one;
                }
            }
        }
    }
    EXPECT_GT(said, 1000);
}

// Names of people are the same in English, Spanish and Portuguese. Only titles, such as "General", are translated.
TEST(Texts, RenameNobody) {
    const std::set titles{1854, 9892, 9952, 10005, 12332, 12333, 12368};
    std::ifstream names(game_folder() / "content/texts/en/names.txt");
    int known = 0;
    for (std::string line; std::getline(names, line); ++known) {
        const int id = std::atoi(line.c_str());
        if (id != 0 && !titles.contains(id))
            for (const int language : {spanish, portuguese}) {
                EXPECT_EQ(texts_of(language).at(id), texts_of(english).at(id))
                    << id << " has another name in language " << language << "; a title belongs into the list above";
            }
    }
    EXPECT_GT(known, 100);
}

TEST(Code, HasNoLineOfMoreThan120Letters) {
    for (const char* folder : {"src", "tests"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(game_folder() / folder)) {
            if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
            std::ifstream in(file.path());
            int number = 1;
            for (std::string line; std::getline(in, line); ++number)
                EXPECT_LE(letters_of(line).size(), 120u) << file.path().string() << ':' << number;
        }
}

// A text counts as not translated if it has a common English word, or if it is the same as in English and has a word
// that begins with a small letter. Names and signs begin with capitals, such as "Super EnerG" and "AIM ONLY".
TEST(Texts, AreTranslated) {
    const std::regex common(
        R"((^|[^\w\x80-\xff])(the|and|you|your|of|is|are|it|with|this|what|not|we)(?![\w\x80-\xff]))"),
        word(R"((^|[\s"(])[a-z]{3})");
    for (const int language : {spanish, portuguese, japanese})
        for (const auto& [id, words] : texts_of(language)) {
            const bool same = words == texts_of(english).at(id);
            EXPECT_FALSE(std::regex_search(words, common) || (same && std::regex_search(words, word)))
                << "language " << language << ", " << id << ": " << words;
        }
}
