#pragma once
#include <span>
#include <string>

#include "core/condition.h"
#include "core/labels.h"
#include "runtime/maths.h"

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
    int done = 0;    // the flag that a first clear sets
    Vec start = {};  // where Viriv lands; none: where the map has her
};
const Level& level_here();  // elsewhere: the first one
Vec start_here();           // in Copernicus by the spot from which she dived

struct LevelLook {
    Lettered panel;
    Sprite backdrop, buttons, lock, text_box, intro, diver, beam, effect;
    explicit LevelLook(const Level& of);
};

// How long a run takes; kept in flags.
struct RunTime {
    double &frames, &minutes, &seconds, &rest;
};
RunTime time_now();  // of the run that goes on
RunTime best_time(int network);
int tenths(double frames);  // 57 to 59 frames are shown as 0, and the second stays
