#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "core/texts.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The largest numbers that the menus and the HUD have to show beside their words.
constexpr Member largest_member{
    .level = 100, .hp_max = 9999, .hp = 9999, .sp_max = 999, .sp = 999, .shields_max = 99, .shields = 99};

// True if a line or the edge of a panel runs behind the letters of this colour in the box. Most often such a line
// touches an accent above a letter.
inline bool crossed(const Painter& painter, Box box, std::uint32_t colour) {
    const auto at = [&](int x, int y) {
        x = std::clamp(x, 0, Painter::width - 1);
        y = std::clamp(y, 0, Painter::height - 1);
        return painter.pixels()[y * Painter::width + x] & 0xffffff;
    };
    const int left = int(box.left), right = int(box.right);
    const int top = std::max(0, int(box.top)), bottom = int(std::min<double>(box.bottom, Painter::height));
    std::map<std::uint32_t, int> grounds;
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            if (at(x, y) != colour) ++grounds[at(x, y)];
    if (grounds.empty()) return false;
    const auto light = [](std::uint32_t c) { return (c >> 16) + (c >> 8 & 255) + (c & 255); };
    const auto ground = std::ranges::max_element(grounds, {}, [](const auto& one) { return one.second; })->first;
    constexpr unsigned glass = 60, least = 10;  // behind a line of text the light on a panel varies by `glass`
    const auto is_line = [&](int x, int y) {
        const auto darker = [&](int beside) {
            return at(x, beside) != colour && light(at(x, y)) > light(at(x, beside)) + least;
        };
        return darker(y - Painter::zoom) && darker(y + Painter::zoom);
    };
    for (int y = top; y < bottom; ++y)
        for (int x = left, from = x; x <= right; ++x) {
            if (x < right && at(x, y) == colour) continue;
            const std::uint32_t before = at(from - 1, y), after = at(x, y);
            if (x > from && before == after && before != colour &&
                (light(before) > light(ground) + glass || is_line(from - 1, y)))
                return true;
            from = x + 1;
        }
    return false;
}
// All words that the game shows now, line by line.
inline std::string page_written() {
    static Painter painter;
    std::vector<std::pair<Box, std::string>> all;
    painter.wrote = [&](std::string_view words, Box box, std::uint32_t) { all.emplace_back(box, words); };
    draw_frame(painter);
    painter.wrote = nullptr;
    std::ranges::stable_sort(all, {}, [](const auto& one) { return one.first.left; });
    std::string page;
    while (!all.empty()) {
        const Box line = std::ranges::min(all, {}, [](const auto& one) { return one.first.top; }).first;
        std::erase_if(all, [&](const auto& one) {
            const double middle = (one.first.top + one.first.bottom) / 2;
            if (middle > line.bottom) return false;
            page += one.second + ' ';
            return true;
        });
        page += '\n';
    }
    return page;
}
// Fails unless each of these texts (by its number) is shown now, followed by these words.
inline void expect_written(std::initializer_list<std::pair<int, const char*>> list) {
    const std::string page = page_written();
    for (const auto& [word, numbers] : list)
        EXPECT_TRUE(page.find(text(word) + ' ' + numbers + ' ') != page.npos)
            << text(word) << ' ' << numbers << " is not written:\n"
            << page;
}
// The words that are now cut by the edge of the picture, partly covered by something, crossed by a line, or touched by
// the letters of other words. Words that are covered as a whole do not count, because a page may hide those behind it.
inline std::string cut_words() {
    struct Line {
        std::string words;
        Box box;
        std::uint32_t colour;
        std::vector<int> ink;
        bool over(
            const Line& other) const {  // true if this line hides `other`, its own shadow or a line of an older list
            return std::abs(box.left - other.box.left) <= 8 && box.top < other.box.bottom && other.box.top < box.bottom;
        }
    };
    static Painter painter;
    std::vector<Line> lines;
    painter.wrote = [&](std::string_view words, Box box, std::uint32_t colour) {
        Line line{std::string(words), box, colour, {}};
        for (int y = std::max(0, int(box.top)); y < std::min<double>(box.bottom, Painter::height); ++y)
            for (int x = std::max(0, int(box.left)); x < std::min<double>(box.right, Painter::width); ++x)
                if (const int at = y * Painter::width + x; (painter.pixels()[at] & 0xffffff) == colour)
                    line.ink.push_back(at);
        lines.push_back(std::move(line));
    };
    draw_frame(painter);
    painter.wrote = nullptr;
    std::string cut;
    std::vector<const Line*> whose(std::size_t(Painter::width * (Painter::height + 2)));  // with a row above and below
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Line& one = lines[i];
        if (one.ink.empty() || std::any_of(lines.begin() + i + 1, lines.end(), [&](auto& it) { return it.over(one); }))
            continue;
        const auto lost =
            std::ranges::count_if(one.ink, [&](int at) { return (painter.pixels()[at] & 0xffffff) != one.colour; });
        const bool shaded =
            std::any_of(lines.begin(), lines.begin() + i, [&](auto& it) { return it.words == one.words; });
        const bool leaves =
            one.box.left < 0 || one.box.top < 0 || one.box.right > Painter::width || one.box.bottom > Painter::height;
        bool touched = false;
        for (const int at : one.ink) {
            if (lost > 0) break;
            const int here = at + Painter::width;
            for (const int near : {here, here - 1, here + 1, here - Painter::width, here + Painter::width})
                touched |= whose[near] && whose[near] != &one;
            whose[here] = &one;
        }
        if (leaves || touched || (lost > 0 && lost < 0.6 * double(one.ink.size())) ||
            (lost == 0 && !shaded && crossed(painter, one.box, one.colour)))
            cut += "\"" + one.words + "\" ";
    }
    return cut;
}
