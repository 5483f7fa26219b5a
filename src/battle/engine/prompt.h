#pragma once
#include "core/input.h"
#include "core/script.h"

class Painter;

// A prompt is a short task for the player, such as pressing the arrow that is shown in time. A script starts it with
// ask() and waits for its result; the HUD draws it meanwhile. All prompts are in battle/prompts.
//     const int right = co_await ask(ArrowRow{});
struct Prompt {
    int result = 0, frame = 0;
    bool hit = false;                             // in this frame the player made a press that counts
    virtual bool step() = 0;                      // called once a frame; true when the prompt is over
    virtual unsigned wants() const { return 0; }  // the buttons that are right to press now, for tests and run files
    virtual unsigned holds() const { return 0; }  // the buttons that must be held down now
    virtual void draw(Painter&) const {}          // in px of the 320 x 180 view

  protected:
    ~Prompt() = default;  // not virtual, so each prompt must be a final class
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
// Shows a prompt and waits until it is over; gives its result. The first step of the prompt is in the next frame.
template <class P>
Script<int> ask(P prompt) {
    const OpenPrompt open(prompt);
    co_await until([&] { return prompt.step(); });
    co_return prompt.result;
}
// Waits until `prompt` is over, and calls `look` after each of its frames. The script must have opened the prompt with
// OpenPrompt before.
template <class P, class F>
auto answered(P& prompt, F look) {
    return until([&prompt, look] {
        prompt.hit = false;
        const bool over = prompt.step();
        look(prompt);
        return over;
    });
}
// Like ask(prompt), but calls `look` after each frame of the prompt, so that the script can react to each press:
//     co_await ask(Flurry{Button::a}, [&](const Flurry& now) { if (now.hit) fire(); });
template <class P, class F>
Script<int> ask(P prompt, F look) {
    const OpenPrompt open(prompt);
    co_await answered(prompt, look);
    co_return prompt.result;
}
// Like ask(prompt), but the first step of the prompt is in this frame, not in the next one.
template <class P>
Script<int> ask_at_once(P prompt) {
    const OpenPrompt open(prompt);
    co_await at_once([&] { return prompt.step(); });
    co_return prompt.result;
}
