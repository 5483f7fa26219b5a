#include "network/cabinet.h"

#include "core/controller.h"
#include "core/labels.h"
#include "doors/dive.h"
#include "network/levels.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// The list of networks that can be played again, with the best times. The arcade cabinet and the terminal that the
// heroine carries both show it.

// Below the list one looks into the chosen network: a tunnel in its colour, and the enemies who wait there.
static void draw_way_in(Painter& paint, int number) {
    constexpr Sprite enemies[][4] = {{"spr_virus", "spr_virus", "spr_virus", "spr_virus"},
                                     {"spr_virus2", "spr_virus2", "spr_virus2", "spr_virus2"},
                                     {"spr_virus3_1", "spr_virus3_2", "spr_virus3_3", "spr_virus3_4"},
                                     {"spr_virus4_1", "spr_virus4_2", "spr_virus4_3", "spr_virus4_4"},
                                     {"spr_virus5_1", "spr_virus5_2", "spr_virus5_3", "spr_virus5_4"}};
    const LevelLook& look = look_of(number);
    constexpr Vec middle{160, 147}, places[] = {{52, 155}, {101, 148}, {219, 148}, {268, 155}};
    paint.within({7, 118, 313, 175}, [&] {
        paint.sprite(look.intro, 0, middle.x, middle.y);
        for (std::size_t i = 0; i < std::size(places); ++i)  // they look at Viriv
            paint.sprite(enemies[number - 1][i], controller->cursor_picture, places[i].x, places[i].y,
                         {.xscale = places[i].x < middle.x ? 1.0 : -1.0});
        paint.sprite(look.diver, 0, middle.x, middle.y);
    });
}

void draw_networks(Painter& paint, int row) {
    constexpr int names[] = {1960, 5336, 5337, 5338, 5339}, not_yet = 1959, best_times = 9679;
    constexpr std::uint32_t orange = 0x40a0ff;
    constexpr Lettered page{"spr_arcade_machine_menu", "spr_arcade_machine_menu_blank"};
    const bool written = draw_lettered(paint, page, 0, 0, 0);
    const bool ours = !info(written ? page.blank : page.english).own;
    const double left = written ? 50 : 92;
    if (ours && network_open(row)) draw_way_in(paint, row);
    paint.sprite("spr_arcade_selector", 0, 0, ListTerminal::below(row));
    label(paint, best_times, 260, 7, orange);
    for (int i = 1; i <= network::in_menu; ++i) {
        const double y = ListTerminal::line(i);
        label(paint, network_open(i) ? names[i - 1] : not_yet, left, y, 0xffffff);
        if (ours && network_open(i)) paint.sprite("spr_network_signs", i - 1, left - 16, y - 2);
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
