#pragma once
#include <coroutine>
#include <type_traits>
#include <utility>

#include "runtime/instance.h"
#include "runtime/sound.h"

// What a skill, a combo or an enemy attack does, frame after frame, written in one go:
//     co_await until([&] { drone->y += 2.5; return drone->y >= 80; });   every frame from the next on
//     co_await at_once([&] { ... });                                     the same, already in this frame
//     Clock c; co_await c.at(15); ... co_await c.at(120);                frames counted from here
//     co_await next;                                                     one frame
// A script never changes the state of the battle. It ends, and the battle goes on.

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
    Wait own, *wait = &own;  // scripts called by others share the first one's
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
// g++ 12 frees such things twice when they live in a coroutine's parameters or in what it waits for.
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

    // Awaited by another script: begins at once and gives its result.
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

// A script that is being played, one step a frame.
class Performance {
  public:
    static constexpr int patience = 1800, longest = 4 * patience;
    Performance() = default;
    explicit Performance(Script<> script) : script_(std::move(script)) {}
    Performance(Performance&& other) noexcept = default;
    Performance& operator=(Performance&& other) noexcept = default;

    // True when it is over. Waiting for the player costs no patience; whoever waits for something else for too
    // long is dropped, with a line in the log.
    bool step(bool for_player = false);
    explicit operator bool() const { return bool(script_); }

  private:
    Script<> script_;
    int frames_ = 0;
};
extern int battle_faults;  // scripts that waited for ever, states that cannot follow: tests expect none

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
// Every frame from the next one on, until it is so.
template <class F>
Until<F> until(F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {test, false, file, line};
}
// The same, but already in this frame.
template <class F>
Until<F> at_once(F test, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {test, true, file, line};
}
// The same with a thing that may vanish: then the wait is over, too.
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

// Counts frames; reads 1 in the frame after it was made, or now with Clock{1}.
struct Clock {
    int now = 0;
    auto at(int time, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
        const bool there = now >= time;
        return Until([this, time, there] { return there || ++now >= time; }, there, file, line);
    }
};

// Until the animation is at this picture or past it, or can never be: ended, held, changed or gone.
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
// Until it has played to its end, once.
inline auto played(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return reaches(who, info(who->sprite).frames, file, line);
}
inline auto gone(Handle who, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until([who] { return !who; }, file, line);
}
// No turn waits longer for a sound than five seconds.
inline auto silent(SoundName what, const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return until([what, left = 300]() mutable { return !playing(what) || --left <= 0; }, file, line);
}
