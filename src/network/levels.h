#pragma once
#include <span>
#include <string>

#include "core/condition.h"
#include "core/labels.h"
#include "doors/dive.h"
#include "runtime/maths.h"

struct Lines : Few<int, 3> {  // one page in the text box: the text number of each line
    constexpr Lines() = default;
    constexpr Lines(int first, int second = 0, int third = 0) {
        for (const int text : {first, second, third})
            if (text) add(text);
    }
};
// One of the seven networks.
struct Level {
    network::Number number;
    RoomName room;
    Kind shot;
    std::span<const Lines> opening;
    std::span<const int> cleared;  // text numbers, one for each page
    int failed;
    int done = 0;    // the flag that is set when the network is first cleared; 0: none
    Vec start = {};  // where Viriv lands; {}: at her place in the map
};
// What the network shows while it says the page that begins with this text.
std::span<const Sprite> shown_with(network::Number network, int text);
const Level& level_here();  // the network of this room; in any other room the first network
Vec start_here();           // where Viriv lands; in network 2 it depends on the relay from which she dived

// The sprites of a network, which are found by the network's number in their names.
struct LevelLook {
    Lettered panel;
    Sprite backdrop, buttons, lock, text_box, intro, diver, beam, effect;
    std::uint32_t light;  // the colour in which the network speaks
    explicit LevelLook(const Level& of);
};
const LevelLook& look_of(int network);

// The duration of a dive, stored in flags. `frames`: all frames of the dive; `rest`: frames since the last full second.
struct RunTime {
    double &frames, &minutes, &seconds, &rest;
};
RunTime time_now();  // the time of the current dive
RunTime best_time(int network);
// The digit for tenths of a second, 0 to 9, for 0 to 59 frames. For 57 to 59 frames it is 0 again, since they round to
// 10 tenths.
int tenths(double frames);
