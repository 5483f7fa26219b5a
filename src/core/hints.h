#pragma once
#include <string>

#include "runtime/names.h"

class Painter;

// Viriv's card: a page slides in over everything and waits for A or B.
struct Hint {
    int page = 0;
    bool shown = false, sounded = false;
    double y = 180 + 128;
    int read = 0;  // skills wait until their description was read

    void show(int new_page);
    void hide();
    void step(double share);  // sounds, slides and looks for the closing press
    void rest(double share);  // slides out of sight
    void draw(Painter& paint) const;

  private:
    void dismiss();
};
extern Hint hint;

int hint_text(int page);  // 0: a page without words
