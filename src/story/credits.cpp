#include "story/credits.h"

#include "core/audio.h"
#include "core/fonts.h"
#include "painting/paint.h"
#include "runtime/files.h"
#include "runtime/world.h"
#include "scenes/actors.h"

// The credits, which the player sees at the end of the story and can open from the options. Their text is in
// content/credits.txt, where headings stand between asterisks.
namespace {
struct Line {
    std::string words;
    double below = 0;  // px below the first line
    bool heading = false;
};
const std::vector<Line>& lines() {
    static const std::vector<Line> all = [] {
        std::vector<Line> read;
        double below = -20;
        for (const std::string& words : files::lines(files::content() / "credits.txt")) {
            const bool heading = words.starts_with('*');
            read.push_back({words, below += heading ? 20 : 10, heading});
        }
        if (read.empty()) read.emplace_back();  // without the file the credits are empty, and the story can still end
        return read;
    }();
    return all;
}
}
double credits_height() { return lines().back().below; }
void draw_credits(Painter& paint, double y) {
    constexpr double height = 20, half = 0.5;
    for (const Line& one : lines()) {
        const double top = y + one.below;
        if (top < -height || top > 180) continue;
        paint.text(one.words, 160, top,
                   {.font = &font(one.heading ? Letters::battle_yellow : Letters::heading),
                    .across = Side::centre,
                    .colour = one.heading ? 0xffffffu : 0xc0c0c0u,
                    .xscale = half,
                    .yscale = half});
    }
}

namespace {
// Shows the logo, then rolls the credits until the music is over.
struct Roll : Instance {
    static constexpr int fades = 100, logo_gone = 374, rolls = 393, rest = 300;
    int frames = 0, silent = 0;
    double top = 170;

    void start() override {
        pose("spr_logo_full", 0, 0);
        xscale = yscale = 0.5;
        alpha = 0;
    }
    void step() override {
        ++frames;
        if (frames <= fades) alpha = step_to(alpha, 1, 0.01);
        if (frames > logo_gone - fades) alpha = step_to(alpha, 0, 0.01);
        if (frames <= rolls) return;
        constexpr double middle = 90;
        const double last_line = lines().back().below, before = top + last_line;
        top -= 0.255;
        if (before > middle && top + last_line <= middle) voice(spoken::thanks_for_playing);
        if (playing("mus_credits") || ++silent <= rest) return;
        go_on();
        destroy(*this);
    }
    void draw_screen(Painter& paint) const override {
        if (frames > rolls) draw_credits(paint, top);
    }
};
const Types types{row<Roll>("obj_credits_final")};
}
