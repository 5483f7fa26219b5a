#include "save/slot_screen.h"

#include <algorithm>
#include <string>
#include <tuple>
#include <utility>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/world.h"

// After saving, the card of the slot lights up. Without this light nothing would change when one saves twice.
static struct {
    int slot = 0;
    std::uint64_t frame = 0;
} written;

void SlotScreen::open(Purpose why) {
    written = {};
    purpose = why;
    shown = true;
    saved = chosen = deaf_ = 0;
    told_ = nothing;
    for (int slot = 1; slot <= save_slots; ++slot) slots_[slot - 1] = look_at(slot);
    if (purpose == save && game.slot == 0) game.slot = cheapest();
    cursor = std::clamp(game.slot, 1, save_slots);
    const auto barred = [](const Slot& one) { return one.state == Slot::barred; };
    if (purpose == load && std::ranges::all_of(slots_, barred)) told_ = locked;
    const auto used = [&](int slot) { return slots_[slot - 1].state == Slot::used; };
    for (int slot = 1; purpose == load && !used(cursor) && slot <= save_slots; ++slot)
        if (used(slot)) cursor = slot;
}

// The slot that is offered to somebody who saves for the first time: an empty one, else a damaged one, else the saved
// game that was played for the shortest time.
int SlotScreen::cheapest() const {
    const auto price = [](const Slot& one) {
        constexpr int order[] = {0, 3, 1, 2};  // empty, barred, damaged, used
        return std::tuple(order[one.state], one.hours, one.minutes);
    };
    return static_cast<int>(std::ranges::min_element(slots_, {}, price) - slots_.begin()) + 1;
}

bool SlotScreen::step() {
    if (deaf_ > 0) return --deaf_, shown;
    const bool right = input.pressed(Button::right), left = input.pressed(Button::left);
    if (right || left) {
        sound("snd_cursor");
        cursor = std::clamp(cursor + right - left, 1, save_slots);
        if (purpose == save) game.slot = cursor;
        told_ = nothing;
    }
    // Start confirms here, as on "Continue" in the title menu
    const bool start = purpose == load && device::pressed(Pad::start);
    if (input.pressed(Button::b) && !start) {
        sound("snd_back");
        if (asks())
            told_ = nothing;
        else
            shown = false;
    } else if ((input.pressed(Button::a) || start) && !right && !left) {
        choose();
    }
    return shown;
}
void SlotScreen::choose() {
    Slot& slot = slots_[cursor - 1];
    const Slot shown_before = std::exchange(slot, look_at(cursor));  // another running game may have saved here
    const Slot::State state = slot.state;
    if (purpose == load) {
        if (state != Slot::used) return sound("snd_buzzer");
        chosen = cursor;
        shown = false;
    } else if (state == Slot::barred) {
        told_ = failed;
        sound("snd_buzzer");
    } else if ((!asks() || slot != shown_before) && (state == Slot::damaged || (state == Slot::used && !slot.own))) {
        told_ = overwrite;
        deaf_ = 30;
        sound("snd_buzzer");
    } else {
        write();
    }
}
static void draw_light(Painter& paint) {
    constexpr double lasts = 30, card = 75, high = 146;
    const double share = static_cast<double>(frames_run() - written.frame) / lasts;
    if (written.slot && share < 1)
        paint.rectangle(34 + 88 * (written.slot - 1), 30, card, high, ink::teal, 0.6 * (1 - share));
}
void SlotScreen::write() {
    const bool good = save_game(cursor);
    if (good) written = {cursor, frames_run()};
    save_settings();
    told_ = good ? done : failed;
    saved += good;
    sound(good ? SoundName("snd_alt_menu_1") : SoundName("snd_buzzer"));
    slots_[cursor - 1] = look_at(cursor);
}

namespace {
int chapter_name(int now) {      // now: a value of game.story
    constexpr int names = 1839;  // number of the text with the name of the first chapter; the others follow
    constexpr int second = story::chronos_beaten + 1, third = story::second_morning, fourth = story::fled,
                  fifth = story::invasion;
    return names + (now >= second) + (now >= third) + (now >= fourth) + (now >= fifth);
}
constexpr int empty_slot = 7793, heading_line = 7641, zorar = 9885, dereze = 9887;
constexpr int locked_slot = 910007, damaged_slot = 910001, overwrite_it = 910002, not_saved = 910003,
              other_game = 910006, not_opened = 910008, game_saved = 970001;

void draw_slot(Painter& paint, const Slot& slot, double x) {
    if (slot.state == Slot::empty) return label(paint, empty_slot, x, 82);
    if (slot.state == Slot::barred) return label(paint, locked_slot, x, 82, ink::pale_red);
    if (slot.state == Slot::damaged) {
        paint.sprite("spr_savefiles_broken", 0, x + 16, 144);
        return label(paint, damaged_slot, x, 82, ink::pale_red);
    }
    label(paint, chapter_name(slot.story), x, 82);
    label(paint, two_digits(slot.hours) + ":" + two_digits(slot.minutes), x, 94);
    label(paint, zorar, x, 106);
    // From this value of game.story on the slots show Dereze, although he joins the party only at story::dereze_free.
    constexpr int with_dereze = 67;
    if (slot.story >= with_dereze) label(paint, dereze, x, 118);
    const int party = slot.story < story::chronos_beaten ? 0
                      : slot.story < with_dereze         ? 4
                      : slot.story < story::ruins_found  ? 1
                      : slot.story < story::the_end      ? 2
                                                         : 3;
    paint.sprite("spr_savefile_sticker", party, x + 16, 132);
    static constexpr Sprite badges[][4] = {{"spr_savefiles_hard_mode_en", "spr_savefiles_hard_mode_es",
                                            "spr_savefiles_hard_mode_br", "spr_savefiles_hard_mode_jp"},
                                           {"spr_savefiles_legend_mode_en", "spr_savefiles_legend_mode_es",
                                            "spr_savefiles_legend_mode_br", "spr_savefiles_legend_mode_jp"}};
    if (slot.difficulty > 0) paint.sprite(in_language(badges[slot.difficulty - 1]), 0, x + 18, 168);
}
}

void SlotScreen::draw(Painter& paint) const {
    const bool lettered = draw_lettered(paint, {"spr_savefiles_bg", "spr_savefiles_bg_blank"}, 0, 0, 0);
    draw_lettered(paint, {"spr_savefiles_selector", "spr_savefiles_selector_blank"}, cursor - 1, 0, 0);
    if (lettered && told_ == nothing) paint.text(text(heading_line), 160, 15, sized(0.75, 1, 0x61e7fe));
    std::array<Slot, save_slots> slots = slots_;
    for (int slot = 1; slot <= save_slots; ++slot)  // files may be deleted while the screen is open
        if (Slot& one = slots[slot - 1]; one.state != Slot::empty && !has_file(slot)) one = {};
    const bool broken = slots[cursor - 1].state == Slot::damaged;
    if (!broken) paint.sprite("spr_savefiles_cursor", frames_run() / 8, 70 + 88 * (cursor - 1), 62);
    for (int slot = 0; slot < save_slots; ++slot) draw_slot(paint, slots[slot], 54 + 88 * slot);
    draw_light(paint);
    if (told_ == nothing) return;
    constexpr int top = 2, bottom = 29;  // px; the message does not cover what is written about the slots
    paint.rectangle(34, top, 252, bottom - top, 0x0f0607);
    for (const int edge : {top, bottom - 1}) paint.rectangle(34, edge, 252, 1, told_ == done ? ink::teal : ink::red);
    if (told_ == done) {
        constexpr int back = 9735;
        label(paint, game_saved, 160, 12, ink::white, Side::centre);
        return prompt(paint, 3, Button::b, back, 244, 10);
    }
    const std::string words = text(told_ == locked ? not_opened
                                   : !asks()       ? not_saved
                                   : broken        ? overwrite_it
                                                   : other_game);
    const auto end = words.find('\n');
    const double middle = asks() ? 136 : 160;
    label(paint, words.substr(0, end), middle, 7, ink::white, Side::centre);
    if (end != words.npos) label(paint, words.substr(end + 1), middle, 18, ink::white, Side::centre);
    if (!asks() || deaf_ > 0) return;
    constexpr int yes = 100001, no = 100002;
    prompt(paint, 12, Button::a, yes, 250, 4, ink::lime);
    prompt(paint, 12, Button::b, no, 250, 15, ink::red);
}
