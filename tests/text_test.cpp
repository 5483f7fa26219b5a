#include "runtime/text.h"

#include <set>

#include "core/fonts.h"
#include "core/settings.h"
#include "core/texts.h"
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
    EXPECT_EQ(kana.wrap("ああああああ", four), (Lines{"ああああ", "ああ"}));
    EXPECT_EQ(kana.wrap("ああああ。ああ", four), (Lines{"あああ", "あ。ああ"})) << "no line starts with a full stop";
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
