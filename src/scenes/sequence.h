#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>

#include "core/script.h"
#include "dialogue/pages.h"
#include "runtime/instance.h"

class Scene;

// A function that a scene calls: a lambda without parameters, or with the Scene as its parameter.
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

// What the end of a scene changes in the game: game.story, game.objective and a flag. A story or objective of -1 and
// flag 0 change nothing.
struct Ending {
    int story = -1, objective = -1;
    int flag = 0;
    double value = 1;
    bool frozen = false;  // the player cannot move the heroine yet; another scene or a warp allows it later
};

// One row of a scene's script. It acts when the scene's clock reaches `time`.
struct Row {
    enum What : unsigned char { says, acts, beats, holds, passes, ends } what = acts;
    int time = 0;
    int frames = 0;  // only for `beats`, which is a pause: how long it lasts
    Pages pages = {};
    Act act = {};
    Test until = {};
    // For a fade to or from black: `cover` is the opacity to reach (-1: no fade), `pace` the change per frame.
    double cover = -1, pace = 0;
    // The scene waits until this figure calls go_on(). If the figure is not in the room, the scene does not wait.
    Kind whom = {};
    Ending ending = {};
    bool unseen = false;  // true: the speakers may be outside the view
};
// Opens a text box and calls `with` in the same frame.
constexpr Row say(int time, Pages pages, Act with = {}) {
    return {.what = Row::says, .time = time, .pages = pages, .act = with};
}
// The same as `say`, for speakers who are outside the view.
constexpr Row say_unseen(int time, Pages pages, Act with = {}) {
    Row talk = say(time, pages, with);
    talk.unseen = true;
    return talk;
}
constexpr Row once(int time, Act act) { return {.time = time, .act = act}; }
constexpr Row ends(int time, Ending how = {}) { return {.what = Row::ends, .time = time, .ending = how}; }
// A pause: calls `act`, then waits for `frames` frames.
constexpr Row beat(int time, int frames, Act act = {}) {
    return {.what = Row::beats, .time = time, .frames = frames, .act = act};
}
// Calls `until` on every frame until it returns true, then calls `then` once.
constexpr Row hold(int time, Test until, Act then = {}) {
    return {.what = Row::holds, .time = time, .act = then, .until = until};
}
constexpr Row await(int time, Kind whom) { return {.what = Row::holds, .time = time, .whom = whom}; }
// Moves the opacity of the black cover to `cover` by `pace` per frame, then calls `then` once.
constexpr Row fade(int time, double cover, double pace, Act then = {}) {
    return {.what = Row::holds, .time = time, .act = then, .cover = cover, .pace = pace};
}
// Calls `act` without stopping the clock.
constexpr Row passing(int time, Act act) { return {.what = Row::passes, .time = time, .act = act}; }

// `act` is called when the page with text number `text` opens during a talk: {2250, [] { smile(*viruzo); }}
struct Cue {
    int text;
    Act act;
};
using Cues = std::span<const Cue>;

// ---- what a script waits for: co_await beat();

// Called if a scene has looked for a figure that is not in the room. The scene goes on without it. Always true.
bool somebody_missing(const std::string& place);

// A short pause: goes on in the fifth frame, counted from this one. Frames in which somebody speaks do not count.
Pause beat(int frames = 5, const char* file = __builtin_FILE(), int line = __builtin_LINE());
// Waits until the player has read what is said, and a beat longer. Gives the last answer in this scene, from 1:
//   const int drink = co_await heard();
Script<int> heard(int frames = 5, const char* file = __builtin_FILE(), int line = __builtin_LINE());
// Calls `test` on every frame, from this one on, until it returns true.
template <std::invocable F>
Until<F> hold(F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {test, true, file, line, somebody_missing};
}
bool faded(double cover, double pace);     // moves the opacity of the black cover to `cover` by `pace` per frame
bool whitened(double cover, double pace);  // the same with the white one
Pause fade(double cover, double pace, const char* file = __builtin_FILE(), int line = __builtin_LINE());

// What a scene plays: rows in the order of their times, or a script.
struct Sequence {
    std::span<const Row> rows;
    Script<> (*script)(Scene&) = nullptr;
    constexpr Sequence() = default;
    template <std::size_t count>
    consteval Sequence(const Row (&list)[count]) : rows(list) {
        for (std::size_t row = 1; row < count; ++row)
            if (list[row].time <= list[row - 1].time) throw "rows of a scene stand in the order of their times";
    }
    constexpr Sequence(Script<> (*coroutine)(Scene&)) : script(coroutine) {}
    const Row* at(int time) const;
    constexpr explicit operator bool() const { return !rows.empty() || script; }
};

// Plays a sequence. The clock counts up by 1 per frame, unless a text box, a fade-in or a waiting row stops it. A row
// acts in the frame in which the clock reaches its time; a script begins when the clock reaches 1.
class Scene {
  public:
    Sequence script;
    int clock = 0;
    int wait = 0;  // frames that the current row has waited
    Handle owner;
    Sprite speaker = {};  // the portrait that the first page of a talk shows, unless that page names another
    // Figures that the scene has created. Each scene numbers them with an enum of its own: s[viriv]->x += 1
    std::array<Handle, 12> made{};

    Handle& operator[](int whom) { return made[whom]; }
    // For scripts: beat(before), a text box with `pages`, heard(after).
    Script<int> say(int before, Pages pages, int after = 5, const char* file = __builtin_FILE(),
                    int line = __builtin_LINE());
    Script<int> say(Pages pages, int after = 5, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
        return say(5, pages, after, file, line);
    }
    bool running() const { return bool(script); }
    std::string place() const;     // where the scene stands, for the log: the time of a row, or a script's line of code
    bool awaits(Kind whom) const;  // the clock waits until `whom` calls go_on()
    void play(Sequence sequence);  // from its beginning; a row or script that calls this is over
    void step(Cues while_they_talk = {});
    void stop();

    void end_wait();          // ends the wait for a figure; go_on() calls this
    bool waited(int frames);  // true once the current row has waited for that many frames
    void end(Ending how = {});

  private:
    const Row* row() const;
    void step_on();
    void step_script();
    int changes_ = 0;  // how often this scene has begun to play something, or stopped
    bool moved_ = false, called_early_ = false;
    Performance performance_;
};
// How often a scene waited for a figure that was not in the room, and went on without it. Tests check this number.
extern int missing_figures;
