#pragma once
#include "battle/engine/ally.h"

// What several skills use.

// She throws something from where she stands; it is gone when it gets there, and she holds still.
//     co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
Script<> toss(Ally& ally, Kind what, Vec aim, double depth);
bool chance(double percent);  // a roll from 1 to 100
// An effect in the middle of somebody's body, in front of him.
Handle burst(Sprite look, const Instance& on, double nearer = 9999);

// A ring runs out; the right arrow in time gives her another slash.
struct SecondHit final : Prompt {
    static constexpr int opens = 30, closes = opens + 95;
    enum Rule { single_press, first_press };  // of two arrows in the same frame: neither counts, or one
    Rule rule;
    Button asked;
    explicit SecondHit(Rule rule = single_press);
    bool step() override;
    unsigned wants() const override { return frame + 1 < opens ? 0 : bit(asked); }
    void draw(Painter& paint) const override;
};
