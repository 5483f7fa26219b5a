#include "scenes/list_terminal.h"

#include <utility>

#include "core/audio.h"
#include "core/input.h"
#include "core/labels.h"
#include "dialogue/text_box.h"

// Handles one frame of input; true once the player has chosen a row or leaves.
static bool browsed(ListTerminal& it) {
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
    if (input.pressed(Button::a)) sound("snd_select");
    if (input.pressed(Button::b)) sound("snd_back");
    return input.pressed(Button::a) || input.pressed(Button::b);
}
static Script<> visit(Scene& s) {
    ListTerminal& it = static_cast<ListTerminal&>(*s.owner);
    co_await s.say(3, it.greeting(), 1);
    it.open = true;
    co_await beat(4);
    while (it.has_list()) {
        co_await hold([&] { return browsed(it); });
        if (input.pressed(Button::b)) {
            // If A and B are pressed at once, only B counts. The list then closes one frame sooner than with B alone.
            co_await beat(input.pressed(Button::a) ? 3 : 4);
            co_return;
        }
        co_await beat(3);
        it.choose();
        co_await heard(2);
        it.back_to_list();
        co_await beat(4);
    }
    co_await beat(3);
}

void ListTerminal::page_number(Painter& paint, int page, int pages) {
    label(paint, std::to_string(page), page == 1 ? 275 : 274, 116, ink::white, Side::centre);
    label(paint, std::to_string(pages), 293, 116, ink::white, Side::centre);
}
void ListTerminal::start() { rate = 0; }
void ListTerminal::answer() {
    open = false;
    play(visit);
}
