#pragma once
#include <coroutine>
#include <cstddef>
#include <new>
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
class Waiting;
struct Wait {  // what a running script waits for
    std::coroutine_handle<> who;
    Waiting* what = nullptr;  // none: only for the next frame
    int frames = 0;
};
// Of the script that plays now. If it awaits another script, this one waits for both.
extern Wait* waits;

// What all waits have in common. Few lines are templates, because each lambda that a script waits for needs its own.
class Waiting {
  public:
    bool over();  // asked once a frame
    std::string place() const;

    Waiting(const Waiting&) = delete;  // `waits` keeps its address
    bool await_ready() { return now_ && over(); }
    void await_suspend(std::coroutine_handle<> who) { *waits = {who, this}; }
    void await_resume() {}

  protected:
    using Test = bool (*)(Waiting&);
    // What to do if the test looked for an instance that does not exist; true: the script goes on.
    using Missed = bool (*)(const std::string& place);
    Waiting(Test test, bool now, const char* file, int line, Missed missed = nullptr)
        : test_(test), missed_(missed), file_(file), line_(line), now_(now) {}

  private:
    Test test_;
    Missed missed_;
    const char* file_;
    int line_;
    bool now_;
};
struct Promise {
    Wait own;  // for the outermost script
    std::coroutine_handle<> caller;

    struct Return {
        std::coroutine_handle<> caller;
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept {
            return caller ? caller : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };
    std::suspend_always initial_suspend() noexcept { return {}; }
    Return final_suspend() noexcept { return {caller}; }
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
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller) {
        it.promise().caller = caller;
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
class [[nodiscard]] Until : public scripts::Waiting {
    static_assert(std::is_trivially_destructible_v<F>, "capture by reference, or plain values");

  public:
    Until(F test, bool now, const char* file, int line, Missed missed = nullptr)
        : Waiting(asked, now, file, line, missed), test_(test) {}

  private:
    static bool asked(scripts::Waiting& it) { return static_cast<Until&>(it).test_(); }
    F test_;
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

// An Until for functions that many files call: their lambdas are compiled once, in the file of the function.
class [[nodiscard]] Pause : public scripts::Waiting {
  public:
    template <class F>
    Pause(F test, bool now, const char* file, int line, Missed missed = nullptr)
        : Waiting(
              [](scripts::Waiting& it) {
                  Pause& own = static_cast<Pause&>(it);
                  return (*std::launder(reinterpret_cast<F*>(own.test_)))();
              },
              now, file, line, missed) {
        static_assert(sizeof test <= sizeof test_ && alignof(F) <= alignof(void*));
        static_assert(std::is_trivially_destructible_v<F>);
        new (test_) F(test);
    }

  private:
    alignas(void*) std::byte test_[48];
};
Pause frames(int count, const char* file = __builtin_FILE(), int line = __builtin_LINE());
constexpr struct Next {
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> who) const { *scripts::waits = {who}; }
    void await_resume() const {}
} next;

// Counts the frames in which a script waits with at(). Frame 1 is the next frame, or this one with Clock{1}.
struct Clock {
    int now = 0;
    Pause at(int time, const char* file = __builtin_FILE(), int line = __builtin_LINE());
};

// Waits until the animation of `who` has reached the frame `picture`. The wait also ends if the animation starts again,
// stands still or is replaced by another, or if the instance is gone.
Pause reaches(Handle who, double picture, const char* file = __builtin_FILE(), int line = __builtin_LINE());
// Waits until the animation of `who` has played to its end once.
Pause played(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE());
Pause gone(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE());
// Waits until a sound has ended, but at most 300 frames (5 seconds).
Pause silent(SoundName what, const char* file = __builtin_FILE(), int line = __builtin_LINE());
