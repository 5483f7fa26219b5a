#pragma once
#include "scenes/answers.h"

// Something with a screen: it greets, shows a list, does what is chosen and comes back to the list, until B.
struct ListTerminal : Answerer {
    int row = 1, page = 1;  // stay from one visit to the next

    virtual Pages greeting() const = 0;
    virtual bool has_list() const { return true; }  // or it only greets
    virtual int rows() const = 0;
    virtual int pages() const { return 1; }  // left and right turn them; past the last of many comes the first
    virtual void browse() {}                 // left, right and other buttons, while the list is open
    virtual void choose() = 0;
    virtual void back_to_list() {}
    virtual void draw_list(Painter&) const = 0;

    // All lists share their places: the bar that marks a row is moved by `below`, its letters begin at `line`.
    static double below(int row) { return 13 * (row - 1); }
    static double line(int row) { return 25 + below(row); }
    static void page_number(Painter&, int page, int pages);

    void start() override;
    void answer() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        if (scene.running() && scene.clock > 3 && has_list()) draw_list(paint);
    }
};
