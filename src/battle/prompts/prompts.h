#pragma once
#include <array>

#include "battle/engine/battle.h"
#include "runtime/instance.h"

// The small games of the keys, each once: what they ask, and what `result` says. How they look and count stands in
// the file of their family.

// ---- ring.cpp

// A ring runs out; the right arrow in time: 1.
struct SecondHit final : Prompt {
    static constexpr int opens = 30, closes = opens + 95;
    enum Rule { single_press, first_press };  // of two arrows in the same frame: neither counts, or one
    Rule rule;
    Button asked;
    explicit SecondHit(Rule rule = single_press);
    bool step() override;
    unsigned wants() const override { return frame + 1 < opens ? 0 : bit(asked); }
    void draw(Painter&) const override;
};
// Rays close in on a ring; A held down as they meet it: 1.
struct ClosingRing final : Prompt {
    static constexpr int outer = 35, inner = 25, rest = 60;  // in hundredths of the first size
    int size = 100, rested = 0;
    bool decided = false;
    bool step() override;
    unsigned wants() const override { return !decided && size <= outer + 1 ? bit(Button::a) : 0; }
    void draw(Painter&) const override;
};
// A direction and a button, held down together before the ring has run out: 1.
struct HoldPair final : Prompt {
    static constexpr int closes = 192;
    Button way, button;
    HoldPair();
    bool step() override;
    unsigned wants() const override { return bit(way) | bit(button); }
    void draw(Painter&) const override;
};

// ---- quick.cpp

// One of eight buttons lights up; to press it at once: 1.
struct QuickButton final : Prompt {
    static constexpr int opens = 20, closes = opens + 72, rest = 24;
    Button asked;
    int decided = 0;  // the frame of the press
    QuickButton();
    bool step() override;
    unsigned wants() const override { return frame + 1 > opens && !decided ? bit(asked) : 0; }
    void draw(Painter&) const override;
};

// ---- arrows.cpp

// Four arrows, to be pressed in their order: how many were.
struct ArrowRow final : Prompt {
    static constexpr int closes = 104;
    std::array<Button, 4> row;
    ArrowRow();
    bool step() override;
    unsigned wants() const override { return result < 4 ? bit(row[result]) : 0; }
    void draw(Painter&) const override;
};
// Three arrows are shown and must be repeated from memory: how many were right.
struct ArrowMemory final : Prompt {
    std::array<Button, 3> shown, pressed{};
    int stage = 0, entered = 0, clock = 0;  // stage 4: the player repeats them
    bool late = false;
    ArrowMemory();
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;

  private:
    void enter(Button way);
};

// ---- mash.cpp

// Each press of A fills a gauge that drains by itself while time runs out: how full it is at the end, of `full`.
struct Mash final : Prompt {
    static constexpr int full = 2000, lasts = 150;
    Sprite panel;
    int lead;  // it fades in after so many frames, and out at the end; 0: it is there at once
    double alpha;
    explicit Mash(Sprite look, int lead_in = 0) : panel(look), lead(lead_in), alpha(lead_in == 0) {}
    bool step() override;
    unsigned wants() const override { return bit(Button::a); }
    void draw(Painter&) const override;

  private:
    int waited_ = 0;
};
// Press as often as time allows. `hit` tells of each press; the script knows which of them count.
struct Flurry final : Prompt {
    static constexpr int length = 192;
    Button button;
    int grace;  // frames until time begins to run out
    bool told;  // that one has to be fast
    explicit Flurry(Button which, int grace_frames = 1, bool in_words = true)
        : button(which), grace(grace_frames), told(in_words) {}
    bool step() override;
    unsigned wants() const override { return bit(button); }
    void draw(Painter&) const override;
};

// Left and right by turns, the left one first, and nothing shows it: how many came in their turn. `hit` tells of each.
struct ByTurns final : Prompt {
    static constexpr int length = 300;
    bool step() override;
    Button next() const { return result % 2 == 0 ? Button::left : Button::right; }
    unsigned wants() const override { return bit(next()); }
};

// ---- slider.cpp

// A knob sweeps over seven numbers; A takes the one under it.
struct NumberSlider final : Prompt {
    static constexpr int sweep = 70;
    using Deal = void (*)(NumberSlider&);  // new numbers, at first and after each sweep
    Deal deal;
    int sweeps = 0, bracket = 0;
    std::array<int, 7> values{};
    explicit NumberSlider(Deal numbers, int first_bracket = 0);
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;
};

// ---- spin.cpp

// She spins over an enemy; right while she points down at him is a hit, five presses there are. `hit` tells of each,
// the result counts them.
struct Spin final : Prompt {
    static constexpr int lasts = 342, presses = 5;
    Handle over;
    int left = presses, angle = -90;  // 0: head down
    bool green = false;
    explicit Spin(Handle target) : over(target) {}
    bool step() override;
    unsigned wants() const override { return green && left > 0 ? bit(Button::right) : 0; }
    void draw(Painter&) const override;

  private:
    int word_ = 0, word_frames_ = 0, half_turns_ = 0;
};

// ---- claw.cpp

// A claw runs out and back until A catches the target with it. `reach` is how far it is out.
struct Claw final : Prompt {
    static constexpr int longest = 200, speed = 4, grip = 16;
    double from;
    Handle target;
    int reach = 0, way = 1;
    Claw(double x, Handle whom) : from(x), target(whom) {}
    bool above() const;
    bool step() override;
    unsigned wants() const override { return above() ? bit(Button::a) : 0; }
    void draw(Painter&) const override;
};

// ---- counter.cpp

// How many shields to spend, up to `most`; each is worth `each` on top of `power`.
struct ShieldCounter final : Prompt {
    int most;
    double power, each;
    ShieldCounter(int shields, double from, double more) : most(shields), power(from), each(more) {}
    bool step() override;
    unsigned wants() const override { return bit(result < most ? Button::right : Button::a); }
    void draw(Painter&) const override;
};

// ---- passing.cpp

// Three buttons fly through a mark, one after another; A as each crosses it: how many were caught.
struct FlyingButtons final : Prompt {
    enum State { waits, flies, caught, lost, passed };
    struct Flyer {
        int x, y, dx, dy;
        State state = waits;
    };
    std::array<Flyer, 3> flyers{{{159, 30, 0, 2}, {83, 145, 2, -1}, {235, 145, -2, -1}}};
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;

  private:
    int next_ = 0, wait_ = 0;
    bool on_the_mark(const Flyer& one) const;
    void settle(State how);
};
// Nine lights pass through a gauge; A while one is in its middle: how many were hit.
struct PassingLights final : Prompt {
    static constexpr int count = 9;
    std::array<int, count> starts;
    std::array<int, count> caught{};  // for how many frames
    int flash = 0;
    PassingLights();
    double place(std::size_t light) const { return -32 + 2.5 * std::max(0, frame - starts[light] + 1); }
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;
};

// ---- choices.cpp

// Rock, paper, scissors, until somebody wins. Won: 1.
struct Hands final : Prompt {
    enum Result { won, lost, draw_again };
    static constexpr int deaf = 10, shown_for = 90;
    int theirs = -1;  // -1: still choosing
    Result outcome() const;
    bool step() override;
    unsigned wants() const override { return theirs < 0 && frame + 1 >= deaf ? bit(Button::a) : 0; }
    void draw(Painter&) const override;

  private:
    void choose();
    bool compare();
};
// A switch, to be pulled down.
struct Switch final : Prompt {
    static constexpr int falls = 60;
    bool step() override;
    unsigned wants() const override { return frame == 0 ? bit(Button::down) : 0; }
    void draw(Painter&) const override;
};
// Four presents open one after another, and an arrow takes one: which, from 0 to 9.
struct Presents final : Prompt {
    static constexpr int apart = 20, shown_for = 60;
    std::array<int, 4> inside;
    int taken = -1;
    Presents();
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;

  private:
    int taken_frames_ = 0;
};
