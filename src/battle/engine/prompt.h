#pragma once
#include "battle/engine/script.h"
#include "core/input.h"

class Painter;

// A small timed game of the keys. It is stepped by the script that asks, so its frames are exact; the HUD draws
// whatever prompt is open. All of them stand in battle/prompts.
//     const int right = co_await ask(ArrowRow{});
struct Prompt {
    int result = 0, frame = 0;
    bool hit = false;                             // a press that counts came in this frame
    virtual bool step() = 0;                      // true when it is over
    virtual unsigned wants() const { return 0; }  // buttons that would be right now: a test plays with them
    virtual unsigned holds() const { return 0; }  // those that must stay down now
    virtual void draw(Painter&) const {}          // on the 320 x 180 layer

  protected:
    ~Prompt() = default;  // make yours final
};
constexpr unsigned bit(Button button) { return 1u << static_cast<unsigned>(button); }

class OpenPrompt {
  public:
    explicit OpenPrompt(Prompt& prompt);
    ~OpenPrompt();
    OpenPrompt(const OpenPrompt&) = delete;

  private:
    Prompt& prompt_;
};
// Opens now, takes its first step in the next frame.
template <class P>
Script<int> ask(P prompt) {
    const OpenPrompt open(prompt);
    co_await until([&] { return prompt.step(); });
    co_return prompt.result;
}
// Of a prompt that the script keeps open for longer: until it is over, with a look at it after each of its frames.
template <class P, class F>
auto answered(P& prompt, F look) {
    return until([&prompt, look] {
        prompt.hit = false;
        const bool over = prompt.step();
        look(prompt);
        return over;
    });
}
// The script looks at it after each of its frames: some pay for every press, some move a figure.
//     co_await ask(Flurry{Button::a}, [&](const Flurry& now) { if (now.hit) fire(); });
template <class P, class F>
Script<int> ask(P prompt, F look) {
    const OpenPrompt open(prompt);
    co_await answered(prompt, look);
    co_return prompt.result;
}
// The same, but its first step belongs to this frame.
template <class P>
Script<int> ask_at_once(P prompt) {
    const OpenPrompt open(prompt);
    co_await at_once([&] { return prompt.step(); });
    co_return prompt.result;
}
