#pragma once
#include <array>

#include "battle/engine/battle.h"
#include "runtime/instance.h"

// All prompts: short tasks for the player. Each comment tells what the player must do, and what `result` then is. Times
// are in frames. The headings name the files in which the prompts are implemented.

// ---- ring.cpp

// The player must press the shown arrow in time. Result: 1 if so, else 0.
struct SecondHit final : Prompt {
    static constexpr int opens = 30, closes = opens + 95;
    // If the player presses two arrows in the same frame, single_press ignores both, first_press counts one of them.
    enum Rule { single_press, first_press };
    Rule rule;
    Button asked;
    explicit SecondHit(Rule rule = single_press);
    bool step() override;
    unsigned wants() const override { return frame + 1 < opens ? 0 : bit(asked); }
    void draw(Painter&) const override;
};
// Rays close in on a ring. Result: 1 if the player holds A down while the rays meet the ring, else 0.
struct ClosingRing final : Prompt {
    // The button A counts while the rays have `inner` to `outer` % of their first size. `rest`: frames that the prompt
    // still shows the result.
    static constexpr int outer = 35, inner = 25, rest = 60;
    int size = 100, rested = 0;
    bool decided = false;
    bool step() override;
    unsigned wants() const override { return !decided && size <= outer + 1 ? bit(Button::a) : 0; }
    void draw(Painter&) const override;
};
// The player must hold a direction and a button down together in time. Result: 1 if so, else 0.
struct HoldPair final : Prompt {
    static constexpr int closes = 192;
    Button way, button;
    HoldPair();
    bool step() override;
    unsigned wants() const override { return bit(way) | bit(button); }
    void draw(Painter&) const override;
};

// ---- quick.cpp

// One of eight buttons appears. Result: 1 if the player presses it in time, 0 if not or if he presses another button
// first.
struct QuickButton final : Prompt {
    static constexpr int opens = 20, closes = opens + 72, rest = 24;
    Button asked;
    int decided = 0;  // the frame in which the result became final; 0: it is still open
    QuickButton();
    bool step() override;
    unsigned wants() const override { return frame + 1 > opens && !decided ? bit(asked) : 0; }
    void draw(Painter&) const override;
};

// ---- arrows.cpp

// The player must press four arrows in their order. Result: how many were pressed in time.
struct ArrowRow final : Prompt {
    static constexpr int closes = 104;
    std::array<Button, 4> row;
    ArrowRow();
    bool step() override;
    unsigned wants() const override { return result < 4 ? bit(row[result]) : 0; }
    void draw(Painter&) const override;
};
// Three arrows are shown, then the player must repeat them from memory. Result: how many were right.
struct ArrowMemory final : Prompt {
    std::array<Button, 3> shown, pressed{};
    int stage = 0;  // 0 to 2: the arrows appear one by one; 3: all are shown; 4: the player repeats them
    int entered = 0, clock = 0;
    bool late = false;
    ArrowMemory();
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;

  private:
    void enter(Button way);
};

// ---- mash.cpp

// The player must press A as often as possible: each press fills a gauge, which drains by itself. Result: how full the
// gauge is at the end, from 0 to `full`.
struct Mash final : Prompt {
    static constexpr int full = 2000, lasts = 150;
    Sprite panel;
    int lead;  // frames until the panel fades in (it fades out at the end); 0: it appears and disappears at once
    double alpha;
    explicit Mash(Sprite look, int lead_in = 0) : panel(look), lead(lead_in), alpha(lead_in == 0) {}
    bool step() override;
    unsigned wants() const override { return bit(Button::a); }
    void draw(Painter&) const override;

  private:
    int waited_ = 0;
};
// The player must press one button as often as possible. `hit` is true in the frame of each press. There is no result:
// the script that uses this prompt counts the presses.
struct Flurry final : Prompt {
    static constexpr int length = 192;
    Button button;
    int grace;        // frames before the time begins to run
    bool with_words;  // "Press fast!" is shown
    explicit Flurry(Button which, int grace_frames = 1, bool words = true)
        : button(which), grace(grace_frames), with_words(words) {}
    bool step() override;
    unsigned wants() const override { return bit(button); }
    void draw(Painter&) const override;
};

// The player can press left, right, left, right and so on, but the screen does not ask for it. Result: how many presses
// were in this order. `hit` is true in the frame of each.
struct ByTurns final : Prompt {
    static constexpr int length = 300;
    bool step() override;
    Button next() const { return result % 2 == 0 ? Button::left : Button::right; }
    unsigned wants() const override { return bit(next()); }
};

// ---- slider.cpp

// A knob moves over a row of seven numbers. Result: the number under the knob when the player presses A.
struct NumberSlider final : Prompt {
    static constexpr int sweep = 70;
    using Deal = void (*)(NumberSlider&);  // sets new numbers; called at the beginning and after each sweep
    Deal deal;
    int sweeps = 0;
    static constexpr int of_a_skill = -1;
    int lowest;  // the command "charge" deals numbers from `lowest` to `lowest` + 25; of_a_skill: a skill deals its own
    std::array<int, 7> values{};
    explicit NumberSlider(Deal numbers, int lowest_number = of_a_skill);
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;
};

// ---- spin.cpp

// The heroine spins over an enemy. The player can press the right arrow five times, and each press while her head
// points down at the enemy is a hit. Result: the number of hits. `hit` is true in the frame of each.
struct Spin final : Prompt {
    static constexpr int lasts = 342, presses = 5;
    Handle enemy;
    int presses_left = presses;
    int angle = -90;  // degrees, 0: the heroine's head points down
    bool green = false;
    explicit Spin(Handle target) : enemy(target) {}
    bool step() override;
    unsigned wants() const override { return green && presses_left > 0 ? bit(Button::right) : 0; }
    void draw(Painter&) const override;

  private:
    int word_ = 0, word_frames_ = 0, half_turns_ = 0;
};

// ---- claw.cpp

// A claw moves away from the heroine's hand and back, until the player presses A while the claw is above the target.
// `reach`: px from the hand.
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

// The player chooses how many shields to spend on a skill, up to `most`. Each of these shields adds `each` to the
// skill's `power`. Result: the number of shields.
struct ShieldCounter final : Prompt {
    int most;
    double power, each;
    ShieldCounter(int shields, double from, double more) : most(shields), power(from), each(more) {}
    bool step() override;
    unsigned wants() const override { return bit(result < most ? Button::right : Button::a); }
    void draw(Painter&) const override;
};

// ---- passing.cpp

// Three buttons fly over the screen, one after another. The player must press A when a button is in the marked place.
// Result: how many times this succeeded.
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
// Nine lights pass through a gauge. The player must press A when a light is in the middle. Result: how many times this
// succeeded.
struct PassingLights final : Prompt {
    static constexpr int count = 9;
    std::array<int, count> starts;
    std::array<int, count> caught{};  // for each light: frames since it was caught; 0: not caught
    int flash = 0;
    PassingLights();
    double place(std::size_t light) const { return -32 + 2.5 * std::max(0, frame - starts[light] + 1); }
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;
};

// ---- choices.cpp

// The player plays rock, paper, scissors against the enemy, again after a draw. Result: 1 if the player wins, else 0.
struct Hands final : Prompt {
    enum Result { won, lost, draw_again };
    static constexpr int deaf = 10, shown_for = 90;
    int theirs = -1;  // the enemy's hand, 0 to 2; -1: the player is still choosing
    Result outcome() const;
    bool step() override;
    unsigned wants() const override { return theirs < 0 && frame + 1 >= deaf ? bit(Button::a) : 0; }
    void draw(Painter&) const override;

  private:
    void choose();
    bool compare();
};
// The player must pull a switch with the down arrow. There is no time limit and no result.
struct Switch final : Prompt {
    static constexpr int falls = 60;
    bool step() override;
    unsigned wants() const override { return frame == 0 ? bit(Button::down) : 0; }
    void draw(Painter&) const override;
};
// Four presents appear one after another, then the player takes one with an arrow button. Result: the number of its
// content, from 0 to 9.
struct Presents final : Prompt {
    static constexpr int apart = 20, shown_for = 60;
    std::array<int, 4> inside;
    int taken = -1;  // which of the four presents the player has taken; -1: none yet
    Presents();
    bool step() override;
    unsigned wants() const override;
    void draw(Painter&) const override;

  private:
    int taken_frames_ = 0;
};

// ---- target.cpp

// The player chooses one of the enemies who still stand. The choice is then in Ally::slot.
struct Ally;
Script<> choose_target(Ally& ally);
