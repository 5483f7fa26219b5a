#pragma once
#include "scenes/answers.h"

// A machine with a screen: it greets, shows a list, carries out the chosen row and returns to the list until the player
// presses B.
struct ListTerminal : Answerer {
    int row = 1, page = 1;  // the chosen row and page, from 1; kept from one visit to the next
    bool open = false;      // the list is shown

    virtual Pages greeting() const = 0;
    virtual bool has_list() const { return true; }  // false: the machine only greets
    virtual int rows() const = 0;
    // The player turns the pages with left and right. If there are 3 or more, the first follows the last.
    virtual int pages() const { return 1; }
    virtual void browse() {}  // called on every frame while the list is open, for more buttons
    virtual void choose() = 0;
    virtual void back_to_list() {}
    virtual void draw_list(Painter&) const = 0;

    // All lists have the same layout. `below`: px from the first row down to this row, `line`: y of this row's text.
    static double below(int row) { return 13 * (row - 1); }
    static double line(int row) { return 25 + below(row); }
    static void page_number(Painter&, int page, int pages);

    void start() override;
    void answer() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        if (open && scene.running() && has_list()) draw_list(paint);
    }
};
