#pragma once
#include <array>
#include <cstddef>
#include <string_view>
#include <vector>

#include "runtime/names.h"

// The pages of a talk, written in a short notation that the compiler checks:
//   "4104-4109 zorar_mug, 4110 viriv_goof"   text numbers with the speaker's portrait, which stays until the next one
//   "8958, 8979 viriv_mug, 8960 own"         own: the portrait of the person whom the heroine talks to
//   "4110 viriv_goof, 4111>4113, 4112 end"   after text 4111 comes the page with text 4113; after 4112 the talk ends
//   "100001>4113 | 100002>end"               a question: its options and the page after each; without >: the next page
//   "4111>#12"                               after text 4111 comes page 12, counted from 0 (if two pages share a text)
//   "'@P.@P.@P.' zorar_dot"                  words in quotes in place of a text number
struct Page {
    static constexpr int next = -1, end = -2;
    int text = 0;                 // text number; 0: a question, or a page with `words`
    std::string_view words = {};  // shown in place of `text` unless empty
    Sprite portrait;
    int after = next;
    struct Option {
        int text = 0, target = next;
        bool chosen = false;  // the player has chosen this option before in this talk
    };
    std::array<Option, 3> options{};
    int choices = 0;
};

class Pages {
  public:
    static constexpr std::size_t most = 64;
    constexpr Pages() = default;
    consteval Pages(const char* notation) : notation_(notation) { Reader(notation_).read(); }
    // `speaker`: the portrait for the word "own" in the notation, and for all pages before the first portrait there.
    std::vector<Page> read(Sprite speaker = {}) const;
    operator std::vector<Page>() const { return read(); }
    static std::vector<Page> parse(const char* notation);  // for tools; no pages if the notation is wrong
    constexpr explicit operator bool() const { return notation_ != nullptr; }

  private:
    const char* notation_ = nullptr;

    struct Reader {
        const char* at;
        std::array<Page, most> pages{};
        std::size_t count = 0;
        Sprite portrait{}, own{};
        constexpr explicit Reader(const char* notation, Sprite speaker = {})
            : at(notation), portrait(speaker), own(speaker) {}

        constexpr void fail(const char* why) {
            if (why) throw why;  // makes the compiler report the line of the notation
        }
        constexpr void skip() {
            while (*at == ' ') ++at;
        }
        constexpr int number() {
            if (*at < '0' || *at > '9') fail("a number was expected");
            int value = 0;
            while (*at >= '0' && *at <= '9') value = value * 10 + (*at++ - '0');
            return value;
        }
        constexpr std::string_view word() {
            const char* from = at;
            while ((*at >= 'a' && *at <= 'z') || (*at >= 'A' && *at <= 'Z') || (*at >= '0' && *at <= '9') || *at == '_')
                ++at;
            return {from, static_cast<std::size_t>(at - from)};
        }
        // Reads where a page leads. A text number is kept as -1000 - text until resolve() finds its page.
        constexpr int target() {
            if (*at == '#') return ++at, number();
            if (*at == 'e') return word() == "end" ? Page::end : (fail("a target is a text, #page or end"), 0);
            return -1000 - number();
        }
        constexpr Page& add(Page page) {
            if (count == most) fail("too many pages");
            return pages[count++] = page;
        }
        constexpr void options(int first) {
            Page page;
            page.portrait = portrait;
            for (int text = first;;) {
                if (page.choices == 3) fail("at most three options");
                auto& option = page.options[page.choices++];
                option.text = text;
                if (*at == '>') ++at, option.target = target();
                skip();
                if (*at != '|') break;
                ++at;
                skip();
                text = number();
            }
            add(page);
        }
        constexpr bool is_question() const {  // there is a '|' before the next comma
            for (const char* c = at; *c && *c != ','; ++c)
                if (*c == '|') return true;
            return false;
        }
        constexpr void read() {
            for (;;) {
                skip();
                Page page;
                std::size_t from = count;
                if (*at == '\'') {
                    const char* start = ++at;
                    while (*at && *at != '\'') ++at;
                    page.words = {start, static_cast<std::size_t>(at - start)};
                    if (*at++ != '\'') fail("words without an end");
                    add(page);
                } else {
                    const int first = number();
                    if (is_question()) {
                        options(first);
                    } else {
                        int last = first;
                        if (*at == '-') ++at, last = number();
                        if (last < first) fail("a range counts upwards");
                        for (page.text = first; page.text <= last; ++page.text) add(page);
                    }
                }
                if (*at == '>') ++at, pages[count - 1].after = target();
                skip();
                while (*at && *at != ',') {
                    const std::string_view name = word();
                    if (name == "end")
                        pages[count - 1].after = Page::end;
                    else if (name == "own")
                        portrait = own;
                    else if (name.empty())
                        fail("a comma was expected");
                    else if (portrait = Sprite::known(name); !portrait)
                        fail("no such portrait");
                    skip();
                }
                for (; from < count; ++from) pages[from].portrait = portrait;
                if (!*at) break;
                ++at;
            }
            for (std::size_t i = 0; i < count; ++i) {
                resolve(pages[i].after);
                for (auto& option : pages[i].options) resolve(option.target);
            }
        }
        constexpr void resolve(int& target) {
            if (target >= static_cast<int>(count)) fail("no such page");
            if (target > -1000) return;
            const int text = -1000 - target;
            target = -3;
            for (std::size_t i = 0; i < count; ++i) {
                if (pages[i].text != text || pages[i].choices) continue;
                if (target != -3) fail("two pages have this text: name the page");
                target = static_cast<int>(i);
            }
            if (target == -3) fail("no page has this text");
        }
    };
};
