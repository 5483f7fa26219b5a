#include "network/cabinet.h"

#include "core/labels.h"
#include "doors/dive.h"
#include "network/levels.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// The list of networks that can be played again, with the best times. The arcade cabinet and the terminal that the
// heroine carries both show it.

void draw_networks(Painter& paint, int row) {
    constexpr int names[] = {1960, 5336, 5337, 5338, 5339}, not_yet = 1959, best_times = 9679;
    constexpr std::uint32_t orange = 0x40a0ff;
    const bool written = draw_lettered(paint, {"spr_arcade_machine_menu", "spr_arcade_machine_menu_blank"}, 0, 0, 0);
    paint.sprite("spr_arcade_selector", 0, 0, ListTerminal::below(row));
    label(paint, best_times, 260, 7, orange);
    for (int i = 1; i <= network::in_menu; ++i) {
        const double y = ListTerminal::line(i);
        label(paint, network_open(i) ? names[i - 1] : not_yet, written ? 50 : 92, y, 0xffffff);
        const RunTime best = best_time(i);
        if (!network_open(i) || best.frames <= 0) continue;
        label(paint, two_digits(best.minutes), 260, y, 0xffffff);
        label(paint, ":", 271, y, 0xffffff);
        label(paint, two_digits(best.seconds), 275, y, 0xffffff);
        label(paint, ".", 286, y, 0xffffff);
        label(paint, std::to_string(tenths(best.rest)), 289, y, 0xffffff);
    }
}

namespace {
struct Cabinet : ListTerminal {
    Pages greeting() const override { return "1961 viriv_mug"; }
    int rows() const override { return network::in_menu; }
    void choose() override {
        if (choose_network(row)) scene.end({.frozen = true});
    }
    void draw_list(Painter& paint) const override { draw_networks(paint, row); }
};
const Types types{row<Cabinet>("obj_arcade_machine")};
}
