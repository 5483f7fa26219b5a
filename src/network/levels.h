#pragma once
#include <span>
#include <string>

#include "core/condition.h"

// The seven networks. What only differs by its number carries it in its name and is found by it.
struct Lines : Few<int, 3> {  // a page of texts, one to a line
    constexpr Lines() = default;
    constexpr Lines(int first, int second = 0, int third = 0) {
        for (const int text : {first, second, third})
            if (text) add(text);
    }
};
struct Level {
    int number;
    RoomName room;
    Kind shot;
    std::span<const Lines> opening;
    std::span<const int> cleared;  // pages
    int failed;
    int done = 0;  // the flag that a first clear sets
};
const Level& level_here();  // elsewhere: the first one

struct LevelLook {
    Sprite backdrop, panel, panel_without_words, buttons, lock, text_box, intro, diver, beam, effect;
    explicit LevelLook(const Level& of);
};

// How long the best run took, kept in flags.
struct BestTime {
    double &frames, &minutes, &seconds, &rest;
    explicit BestTime(int network);
};
std::string two_digits(double number);
int tenths(double frames);  // 57 to 59 frames are shown as 0, and the second stays
