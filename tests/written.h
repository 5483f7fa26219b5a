#pragma once
#include <cstdlib>
#include <string>
#include <vector>

#include "runtime/paint.h"
#include "runtime/world.h"

// The words in the picture of this moment that run out of it or under something else. A page may hide whole words.
inline std::string cut_words() {
    struct Line {
        std::string words;
        Box box;
        std::uint32_t colour;
        std::vector<int> ink;
        bool over(const Line& other) const {  // an edge, a shadow, or the row of a list under another list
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
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Line& one = lines[i];
        if (one.ink.empty() || std::any_of(lines.begin() + i + 1, lines.end(), [&](auto& it) { return it.over(one); }))
            continue;
        const auto lost =
            std::ranges::count_if(one.ink, [&](int at) { return (painter.pixels()[at] & 0xffffff) != one.colour; });
        const bool leaves = one.box.left < 0 || one.box.right > Painter::width || one.box.bottom > Painter::height;
        if (leaves || (lost > 0 && lost < 0.6 * double(one.ink.size()))) cut += "\"" + one.words + "\" ";
    }
    return cut;
}
