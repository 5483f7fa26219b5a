#pragma once
#include <array>
#include <span>

#include "dialogue/pages.h"
#include "runtime/instance.h"

class Scene;

// A step of a scene: a short lambda, with the scene if it needs it.
template <class Result>
struct Step {
    Result (*plain)() = nullptr;
    Result (*with)(Scene&) = nullptr;
    constexpr Step() = default;
    template <class F>
    constexpr Step(F step) {
        if constexpr (std::is_convertible_v<F, Result (*)()>)
            plain = step;
        else
            with = step;
    }
    constexpr explicit operator bool() const { return plain || with; }
    Result operator()(Scene& scene) const { return plain ? plain() : with ? with(scene) : Result(); }
};
using Act = Step<void>;
using Test = Step<bool>;

// How a scene leaves the game.
struct Ending {
    int story = -1, objective = -1;
    int flag = 0;
    double value = 1;
    bool frozen = false;  // somebody else gives the heroine back
};

// One line of a scene's script, at a time of its clock.
struct Row {
    enum What : unsigned char { says, acts, beats, holds, passes, ends } what = acts;
    int time = 0;
    int frames = 0;  // of a beat
    Pages pages = {};
    Act act = {};
    Test until = {};
    double cover = -1, pace = 0;  // a fade
    Kind whom = {};               // releases the scene; without him it goes on by itself
    Ending ending = {};
    bool unseen = false;  // whoever speaks
};
// A talk; the act comes with it, in the same frame.
constexpr Row say(int time, Pages pages, Act with = {}) {
    return {.what = Row::says, .time = time, .pages = pages, .act = with};
}
// The same, while the scene shows something else than those who speak.
constexpr Row say_unseen(int time, Pages pages, Act with = {}) {
    Row talk = say(time, pages, with);
    talk.unseen = true;
    return talk;
}
constexpr Row once(int time, Act act) { return {.time = time, .act = act}; }
// In place of what the common course does then; elsewhere a stop that frame counts rest on.
constexpr Row nothing(int time) { return {.time = time}; }
constexpr Row ends(int time, Ending how = {}) { return {.what = Row::ends, .time = time, .ending = how}; }
// Somebody does something, and nobody speaks for so many frames.
constexpr Row beat(int time, int frames, Act act = {}) {
    return {.what = Row::beats, .time = time, .frames = frames, .act = act};
}
// Every frame until it is so; then the second one, once.
constexpr Row hold(int time, Test until, Act then = {}) {
    return {.what = Row::holds, .time = time, .act = then, .until = until};
}
// Until he calls go_on(), at the end of what he does.
constexpr Row await(int time, Kind whom, Act then = {}) {
    return {.what = Row::holds, .time = time, .act = then, .whom = whom};
}
// The black cover steps to this much, then the act.
constexpr Row fade(int time, double cover, double pace, Act then = {}) {
    return {.what = Row::holds, .time = time, .act = then, .cover = cover, .pace = pace};
}
// Acts while the clock runs on by itself.
constexpr Row passing(int time, Act act) { return {.what = Row::passes, .time = time, .act = act}; }

// While they talk, somebody turns or starts as a page opens: {2250, [] { smile(*viruzo); }}
struct Gesture {
    int text;
    Act act;
};
using Gestures = std::span<const Gesture>;

// Rows in order of time. A row replaces the base's row of the same time.
struct Sequence {
    std::span<const Row> rows;
    const Sequence* base = nullptr;
    constexpr Sequence() = default;
    template <std::size_t count>
    constexpr Sequence(const Row (&list)[count], const Sequence* common = nullptr) : rows(list), base(common) {}
    const Row* at(int time) const;
    constexpr explicit operator bool() const { return !rows.empty() || base; }
};

// The clock that plays a sequence: it counts unless a text box, a fade or a hold stops it, then acts on the
// value it has in that same frame.
class Scene {
  public:
    const Sequence* script = nullptr;
    int clock = 0;
    int wait = 0;  // counts inside one hold
    Handle owner;
    Sprite speaker = {};            // talks first unless the pages say otherwise
    bool frees = false;             // its text boxes give the player back
    std::array<Handle, 12> made{};  // whom the scene brought along: s[viriv]->x += 1

    Handle& operator[](int whom) { return made[whom]; }
    bool running() const { return script != nullptr; }
    bool awaits(Kind whom) const;  // stands still until he calls go_on()
    void play(const Sequence& sequence, int from = 0);
    void step(Gestures while_they_talk = {});
    void stop();

    void release();                                               // by whoever the scene waits for, once
    void jump(int time);                                          // acts there in the next frame, or counts on
    void cut(int time) { clock = time, moved_ = again_ = true; }  // acts there in this frame
    bool waited(int frames);                                      // true once that many frames have passed in this hold
    void end(Ending how = {});

  private:
    const Row* row() const;
    void step_on();
    bool moved_ = false, again_ = false, released_ = false;
};
bool clocks_stand();  // a text box or a fade-in is open

// How often a scene waited for somebody who was not there, and went on.
extern int scenes_alone;
