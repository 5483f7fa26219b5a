#pragma once
#include <coroutine>
#include <string>
#include <type_traits>
#include <utility>

#include "runtime/instance.h"
#include "runtime/sound.h"

// A script is a coroutine that plays a skill, a combo, an enemy attack or a scene over many frames:
//     co_await until([&] { drone->y += 2.5; return drone->y >= 80; });   runs in each frame, from the next one on
//     co_await at_once([&] { ... });                                     runs in each frame, from this one on
//     Clock c; co_await c.at(15); ... co_await c.at(120);                waits until frame 15, then 120, from here
//     co_await next;                                                     waits one frame
// An answer goes into a variable before a condition asks for it: g++ 12 makes a program that may crash otherwise.
//     const int answer = co_await ask(...); if (answer == 1) ...
// A script in a battle never changes battle.state. The engine does that when the script has ended.

template <class T = void>
class Script;

namespace scripts {
struct Wait {  // what a running script waits for
    std::coroutine_handle<> who;
    bool (*over)(void*) = nullptr;
    void* it = nullptr;
    const char* file = "";
    int line = 0, frames = 0;
};
struct Promise {
    // What the script waits for. If another script awaits this one, `wait` points to `own` of the outermost script,
    // because Performance::step() looks only there.
    Wait own, *wait = &own;
    std::coroutine_handle<> caller;

    struct Return {
        bool await_ready() noexcept { return false; }
        template <class P>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<P> done) noexcept {
            const auto caller = done.promise().caller;
            return caller ? caller : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };
    std::suspend_always initial_suspend() noexcept { return {}; }
    Return final_suspend() noexcept { return {}; }
    [[noreturn]] void unhandled_exception() { throw; }
};
template <class T>
struct Result : Promise {
    T value{};
    Script<T> get_return_object();
    void return_value(T result) { value = result; }
};
template <>
struct Result<void> : Promise {
    Script<void> get_return_object();
    void return_void() {}
};
template <class T>
struct Call {
    std::coroutine_handle<Result<T>> it;
    bool await_ready() { return !it; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> caller) {
        it.promise().caller = caller;
        it.promise().wait = caller.promise().wait;
        return it;
    }
    T await_resume() {
        if constexpr (!std::is_void_v<T>) return it.promise().value;
    }
};
// Whether a script may take a T as a parameter. g++ 12 destroys parameters of a coroutine twice if they have a
// destructor.
template <class T>
constexpr bool safe = std::is_reference_v<T> || std::is_trivially_destructible_v<T>;
}

template <class T, class... Arguments>
struct std::coroutine_traits<Script<T>, Arguments...> {
    static_assert((scripts::safe<Arguments> && ...), "a script takes references and plain values only");
    using promise_type = scripts::Result<T>;
};

template <class T>
class [[nodiscard]] Script {
  public:
    Script() = default;
    explicit Script(std::coroutine_handle<scripts::Result<T>> it) : it_(it) {}
    Script(Script&& other) noexcept : it_(std::exchange(other.it_, {})) {}
    Script& operator=(Script&& other) noexcept {
        Script old(std::exchange(it_, std::exchange(other.it_, {})));
        return *this;
    }
    ~Script() {
        if (it_) it_.destroy();
    }
    explicit operator bool() const { return bool(it_); }

    // Lets another script await this one, which then begins at once and gives its result.
    scripts::Call<T> operator co_await() && { return {it_}; }

  private:
    friend class Performance;
    std::coroutine_handle<scripts::Result<T>> it_;
};
template <class T>
Script<T> scripts::Result<T>::get_return_object() {
    return Script<T>(std::coroutine_handle<Result>::from_promise(*this));
}
inline Script<void> scripts::Result<void>::get_return_object() {
    return Script<void>(std::coroutine_handle<Result>::from_promise(*this));
}

std::string line_of_code(const std::string& file, int line);  // for the log, such as "tycho.cpp:60"

// A script that is being played, one step a frame.
class Performance {
  public:
    static constexpr int patience = 1800, longest = 4 * patience;
    Performance() = default;
    explicit Performance(Script<> script) : script_(std::move(script)) {}
    Performance(Performance&& other) noexcept = default;
    Performance& operator=(Performance&& other) noexcept = default;

    // Plays one frame; true when the script is over. A script that waits more than `patience` frames for one thing, or
    // `longest` frames in all, is ended with a line in the log. Frames with `for_player` = true do not count.
    bool step(bool for_player = false);
    explicit operator bool() const { return bool(script_); }
    std::string place() const;  // the line of code at which the script waits

  private:
    Script<> script_;
    int frames_ = 0;
};
// How many scripts waited too long, plus how many changes of battle.state were not allowed. Tests expect 0.
extern int battle_faults;

template <class F>
class [[nodiscard]] Until {
    static_assert(std::is_trivially_destructible_v<F>, "capture by reference, or plain values");

  public:
    Until(F test, bool now, const char* file, int line) : test_(test), now_(now), file_(file), line_(line) {}
    bool await_ready() { return now_ && test_(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> who) {
        *who.promise().wait = {
            who, [](void* it) -> bool { return static_cast<Until*>(it)->test_(); }, this, file_, line_, 0};
    }
    void await_resume() {}

  private:
    F test_;
    bool now_;
    const char* file_;
    int line_;
};
// Waits until `test` is true. `test` runs once a frame, from the next frame on.
template <class F>
Until<F> until(F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {test, false, file, line};
}
// Waits until `test` is true. `test` runs once a frame, from this frame on.
template <class F>
Until<F> at_once(F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {test, true, file, line};
}
// Waits until `test` is true for the instance `who`, or until that instance has been destroyed.
template <class F>
auto until(Handle who, F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until(
        [who, test] {
            Instance* it = who.get();
            return !it || test(*it);
        },
        file, line);
}
inline auto frames(int count, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until([count]() mutable { return --count <= 0; }, file, line);
}
constexpr struct Next {
    bool await_ready() const { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> who) const {
        *who.promise().wait = {who, [](void*) { return true; }, nullptr, "next", 0, 0};
    }
    void await_resume() const {}
} next;

// Counts the frames in which a script waits with at(). Frame 1 is the next frame, or this one with Clock{1}.
struct Clock {
    int now = 0;
    auto at(int time, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
        const bool there = now >= time;
        return Until([this, time, there] { return there || ++now >= time; }, there, file, line);
    }
};

// Waits until the animation of `who` has reached the frame `picture`. The wait also ends if the animation starts again,
// stands still or is replaced by another, or if the instance is gone.
inline auto reaches(Handle who, double picture, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until(
        [who, picture, look = who->sprite, before = who->frame]() mutable {
            const Instance* it = who.get();
            if (!it || it->sprite != look || it->frame >= picture || it->frame < before || it->rate == 0 ||
                info(look).speed == 0)
                return true;
            before = it->frame;
            return false;
        },
        file, line);
}
// Waits until the animation of `who` has played to its end once.
inline auto played(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return reaches(who, info(who->sprite).frames, file, line);
}
inline auto gone(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until([who] { return !who; }, file, line);
}
// Waits until a sound has ended, but at most 300 frames (5 seconds).
inline auto silent(SoundName what, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until([what, left = 300]() mutable { return !playing(what) || --left <= 0; }, file, line);
}
