#pragma once
#include "picture.h"
#include "runtime/gestures.h"
#include "runtime/maths.h"
#include "runtime/work.h"

// What busy people hold, and how they move it. All places are px in the grid of figure.cpp, as seen from the front.
struct Stroke {
    Vec hand;                    // where the hand with the tool is
    int bows = 0;                // px by which the head is lower
    const char* tool = nullptr;  // a pattern for Canvas::patch(); none: the same as at rest
    int x = 0, y = 0;            // where the tool is, from that hand
};
struct Trade {
    Colour tool = clear;
    Stroke strokes[1 + gait::strokes];  // at rest, and then at work
    Colour thing = clear;
    const char* held = "";  // what the other hand holds before the body
    int x = 0, y = 0;
};

// clang-format off
constexpr Trade trades[] = {  // in the order of Work
    {},
    {.strokes = {{}, {{}, 1}}},  // a broom or a mop is a part of the person
    {steel4, {{{12, 14}, 0, ".=\noooo\noooo", -1, 2}, {{14, 9}, 0, "oooo\noooo\n.=", -1, -3}, {{14, 11}, 0, "oooo\noooo\n.=", -1, -3},
              {{11, 12}, 1, "oo.\noo=\noo.", -3, 0}, {{13, 10}, 0, "oooo\noooo\n.=", -1, -3}},
     steel5, "ooooo\n=====", 4, 14},
    {gold5, {{{10, 14}}, {{9, 13}, 1}, {{13, 11}}, {{16, 8}}, {{13, 10}}},
     steel5, "oooooo\n-o--o-\noooooo", 3, 14},
    {gold3, {{{11, 15}, 0, "o\no", 1, -2}, {{6, 14}, 1}, {{8, 14}, 1}, {{10, 14}, 1}, {{7, 15}, 1}},
     steel5, "oooooo\nooo-oo\noooooo\no--ooo", 3, 13},
    {steel5, {{{11, 14}}, {{11, 14}, 1}, {{10, 13}, 1, "oo\noo\noo", -3, -2}, {{7, 13}, 1, "oo\noo\noo", 0, -2}, {{11, 14}, 1}},
     steel5, "oooo=oooo\no--o=o--o\noooo=oooo", 3, 13},
    {steel5, {{{11, 14}, 0, "ooo", -3, 0}, {{10, 13}, 1}, {{12, 11}}, {{12, 9}}, {{11, 14}}},
     steel5, "==----\noooooo\n.oooo", 3, 14},
    {steel5, {{{11, 14}, 0, "oooo\noooo\n.oo", -4, -1}, {{11, 14}}, {{11, 11}}, {{10, 9}}, {{11, 11}}}},
    {steel5, {{{10, 12}, 0, "o\no\no", 0, 2}, {{9, 11}, 1}, {{7, 12}, 1}, {{5, 11}, 1}, {{7, 10}, 1}},
     gold3, "==------\noooooooo\n.oooooo\n..oooo", 3, 14},
    {teal4, {{{13, 14}, 0, "ooo..oo\no.o..o\noooooo\noooo\noooo", -1, 2}, {{14, 9}}, {{14, 10}}, {{14, 9}}, {{14, 10}}}},
    {steel5, {{{10, 15}, 0, "oo\noo", -1, 1}, {{7, 13}, 1}, {{9, 14}, 1}, {{7, 15}, 1}, {{5, 14}, 1}},
     gold4, ".oooo\noo*ooo\noooooo\n.-oo-", 3, 13},
    {gold5, {{{11, 14}}, {{8, 13}, 1}, {{14, 12}}, {{16, 13}}, {{12, 14}}},
     earth4, "======\noooooo\noooooo\n.oooo", 3, 13},
};
// clang-format on
static_assert(std::size(trades) == std::size_t(Work::count));
