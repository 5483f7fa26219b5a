#include "scenes/list_terminal.h"

#include <utility>

#include "core/audio.h"
#include "core/input.h"
#include "core/labels.h"
#include "dialogue/text_box.h"

static ListTerminal& me(Scene& scene) { return static_cast<ListTerminal&>(*scene.owner); }

static bool list(Scene& scene) {
    constexpr int closing = 17;
    ListTerminal& it = me(scene);
    if (!it.has_list()) {
        scene.cut(closing + 1);
        return false;
    }
    if (input.pressed(Button::up)) sound("snd_cursor");
    if (input.pressed(Button::down)) sound("snd_cursor");
    it.row = (it.row - 1 + input.down() + it.rows()) % it.rows() + 1;
    for (const auto& [way, step] : {std::pair(Button::right, 1), {Button::left, -1}}) {
        const int next = it.page + step, last = it.pages();
        if (!input.pressed(way) || last < 2 || (last == 2 && (next < 1 || next > last))) continue;
        sound("snd_cursor");
        it.page = (next - 1 + last) % last + 1;
    }
    it.browse();
    const bool chosen = input.pressed(Button::a);
    if (chosen) sound("snd_select");
    if (input.pressed(Button::b)) {
        sound("snd_back");
        // If A and B are pressed at once, only B counts. The list then closes one frame sooner than with B alone.
        scene.cut(closing + chosen);
    }
    return chosen;
}
// clang-format off
static constexpr Row course[] = {
    passing(3, [](Scene& s) { talk(me(s).greeting()); }),
    hold(7, list),
    passing(10, [](Scene& s) { me(s).choose(); }),
    once(12, [](Scene& s) { me(s).back_to_list(); s.cut(4); }),
    ends(20),
};
// clang-format on
static constexpr Sequence visit{course};

void ListTerminal::page_number(Painter& paint, int page, int pages) {
    label(paint, std::to_string(page), page == 1 ? 275 : 274, 116, ink::white, Side::centre);
    label(paint, std::to_string(pages), 293, 116, ink::white, Side::centre);
}
void ListTerminal::start() { rate = 0; }
void ListTerminal::answer() { play(visit); }
