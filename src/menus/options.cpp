#include "menus/options.h"

#include <algorithm>
#include <span>
#include <string>

#include "core/audio.h"
#include "core/boot.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/tiers.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/numbers.h"
#include "story/credits.h"

namespace {
enum class Option {
    tracks,
    effects,
    voices,
    language,
    full_screen,
    buttons,
    difficulty,
    controls,
    credits,
    to_title,
    quit
};
using enum Option;
constexpr Option pause_rows[] = {tracks,  effects,    voices,  language, full_screen,
                                 buttons, difficulty, credits, to_title, quit},
                 pause_touch[] = {tracks, effects, voices, language, difficulty, controls, to_title},
                 title_rows[] = {tracks, effects, voices, language, full_screen, buttons, credits, to_title, quit},
                 title_touch[] = {tracks, effects, voices, language, controls, credits};

std::span<const Option> rows_of(bool on_title, bool touch) {
    if (touch) return on_title ? std::span<const Option>(title_touch) : pause_touch;
    return on_title ? std::span<const Option>(title_rows) : pause_rows;
}
int label_of(Option option) {  // a text number
    const bool foreign = settings.language != english;
    switch (option) {
        case tracks: return 9739;
        case effects: return 9740;
        case voices: return 9741;
        case language: return 10303;
        case full_screen: return 9743;
        case buttons:
        case controls: return foreign ? 9738 : 10305;
        case difficulty: return 12305;
        case credits: return foreign ? 8452 : 10306;
        case to_title: return 9736;
        case quit: return 9737;
    }
    return 0;
}
bool has_value(Option option) { return option < controls; }
double* volume_of(Option option) {
    return option == tracks    ? &settings.music_volume
           : option == effects ? &settings.sfx_volume
           : option == voices  ? &settings.voice_volume
                               : nullptr;
}
std::string value_of(Option option) {
    if (const double* volume = volume_of(option)) return digits(*volume * 100 + 0.5) + "%";
    switch (option) {
        case language: return text(10307 + settings.language);
        case full_screen: return text(settings.fullscreen == 0 ? 9750 : 9749);
        case buttons: return text(10432 + settings.controls_guide);
        case difficulty:
            return text(difficulty_tier() == tiers::base ? 12306 : difficulty_tier() == tiers::ex ? 12308 : 12309);
        default: return {};
    }
}
bool leaves(Option option) { return option == to_title || option == quit; }
constexpr SoundName preview = "bva_lets_gear_up_for_battle";
constexpr double top_of_credits = 14;
double end_of_credits() { return std::min(top_of_credits, 150 - credits_height()); }
}

void OptionsPage::open() {
    row_ = 0;
    touch_ = touch_screen();
    view_ = View::list;
}
// Keeps the cursor on its option when the player changes between touch screen and keys, which have different rows.
void OptionsPage::keep_row() {
    if (touch_ == touch_screen()) return;
    const int words = label_of(rows_of(on_title_, touch_)[row_]);
    touch_ = !touch_;
    const auto rows = rows_of(on_title_, touch_);
    const auto same = std::ranges::find(rows, words, label_of);
    row_ = same == rows.end() ? 0 : static_cast<int>(same - rows.begin());
}

bool OptionsPage::step() {
    keep_row();
    if (change_.frames > 0) {
        change_language();
        return true;
    }
    if (view_ == View::list) {
        if (input.pressed(Button::b)) {
            save_settings();
            sound("snd_back");
            return false;
        }
        move();
    }
    act();
    return true;
}
void OptionsPage::move() {
    const int way = input.down();
    if (input.pressed(Button::down) || input.pressed(Button::up)) sound("snd_cursor");
    row_ = std::clamp(row_ + way, 0, static_cast<int>(rows_of(on_title_, touch_).size()) - 1);
}

void OptionsPage::read() {  // called in each frame while the controls or the credits are shown
    if (input.pressed(Button::a) || input.pressed(Button::b)) {
        view_ = View::list;
        sound("snd_back");
    } else if (view_ == View::credits) {
        const int way = input.held(Button::up) - input.held(Button::down);
        credits_y_ = std::clamp(credits_y_ + 2.0 * way, end_of_credits(), top_of_credits);
        if (tracing()) log(decimal(credits_y_));
    }
}
void OptionsPage::act() {
    if (view_ != View::list) return read();
    const Option option = rows_of(on_title_, touch_)[row_];
    if (input.pressed(Button::a)) press();
    if (double* const volume = volume_of(option)) {
        turn_volume(*volume);
        if (tracing() && volume == &settings.music_volume) log(decimal(*volume));
        return update_music_volume();
    }
    if (option == full_screen && screen_rests_ > 0) return void(--screen_rests_);
    const int way = input.across();
    if (way == 0) return;
    if (option == language) {
        change_.to = std::clamp(settings.language + way, int{english}, int{japanese});
        if (change_.to == settings.language) return;
        change_language();
    } else if (option == full_screen) {
        toggle_full_screen();
        screen_rests_ = 45;
    } else if (option == buttons) {
        settings.controls_guide = (settings.controls_guide + way + 3) % 3;
        save_settings();
    } else if (option == difficulty) {
        flag(flags::difficulty) = std::clamp(difficulty_tier() + way, tiers::base, tiers::zx);
    } else {
        return;
    }
    sound("snd_cursor");
}
void OptionsPage::press() {
    const Option option = rows_of(on_title_, touch_)[row_];
    if (option == buttons || option == controls || option == credits) {
        view_ = option == credits ? View::credits : View::controls;
        sound("snd_select");
    } else if (leaves(option)) {
        save_settings();
        option == quit ? quit_game() : reset_to_title();
    }
}
void OptionsPage::change_language() {
    ++change_.frames;
    if (change_.frames == up + 1) settings.language = change_.to;
    if (change_.frames == up + covered + up) change_.frames = 0;
}
double OptionsPage::cover() const {
    return std::clamp(std::min(change_.frames, up + covered + up - 1 - change_.frames) / double(up), 0.0, 1.0);
}
void OptionsPage::turn_volume(double& volume) {
    const bool speaks = &volume == &settings.voice_volume;
    if (speaks && playing(preview)) return;
    const int way = input.across();
    const double before = volume;
    volume = std::clamp(std::floor(volume * 10 + 0.5 + way) / 10, 0.0, 1.0);
    if (way == 0 || same(before, volume)) return;
    sound("snd_cursor");
    if (speaks) play(preview, {.gain = before});
}

static void draw_controls(Painter& paint) {
    constexpr int title = 9744, on_keys[] = {9748, 9745, 9746, 9747, 10297, 9776},
                  on_screen[] = {9738, 9776, 10297, 9746, 9745, 9747, 9748};
    const bool touch = touch_screen();
    paint.sprite(touch ? Sprite("spr_control_config_mobile") : Sprite("spr_control_config"), 0, 0, 0);
    if (!touch) label(paint, title, 160, 36, ink::white, Side::centre);
    double y = touch ? 12 : 52;  // on a touch screen the rows must end above the arrow buttons
    for (const int words : touch ? std::span<const int>(on_screen) : on_keys) {
        label(paint, words, 278, y, ink::white, Side::right);
        y += touch ? 12 : 16;
    }
}

void OptionsPage::draw(Painter& paint) const {
    const bool harder = !on_title_ && difficulty_tier() > tiers::base;
    // On a touch screen the rows must end above the arrow buttons, so they are closer together.
    const double pitch = touch_ ? 13 : on_title_ ? 17 : 15, top = touch_ ? 14 : on_title_ ? 19 : 18;
    static constexpr Sprite backs[] = {"spr_options_bg", "spr_options_bg_mobile", "spr_options_bg_titlescreen",
                                       "spr_options_bg_mobile_titlescreen"};
    paint.sprite(backs[2 * on_title_ + touch_], harder, 0, 0);
    const bool kana = settings.language == japanese;
    if (harder)
        paragraph(paint, text(difficulty_tier() == tiers::ex ? 12307 : 12310), 165, 126, kana ? 84 : 110, Side::left,
                  kana ? 9.8 : 9);
    const auto rows = rows_of(on_title_, touch_);
    const bool beside = has_value(rows[row_]);
    paint.sprite(on_title_ ? Sprite("spr_options_selector_titlescreen") : Sprite("spr_options_selector"), !beside,
                 beside ? 158 : 40, (touch_ ? 8 : 12) + pitch * row_);
    double y = top;
    for (const Option option : rows) {
        label(paint, label_of(option), 45, y, leaves(option) ? ink::red : ink::gold);
        const int how = difficulty_tier();
        const std::uint32_t colour = option != difficulty || how == tiers::base ? ink::white
                                     : how == tiers::ex                         ? ink::pale_violet
                                                                                : ink::teal;
        // Small letters for all values: bold digits above thin words would not look like one column.
        paint.text(value_of(option), 218, y + layout().drop, small(colour, Side::centre));
        if (option == buttons) {
            static constexpr int glyphs[] = {0, 13, 15};
            paint.sprite("spr_game_buttons", glyphs[settings.controls_guide], 137, on_title_ ? 103 : 92);
        }
        y += pitch;
    }
    if (view_ == View::controls) draw_controls(paint);
    if (view_ == View::credits) {
        paint.sprite("spr_credits_bg", 0, 0, 0, {.xscale = 10, .yscale = 10});
        if (!info(Sprite("spr_credits_bg")).own) paint.sprite("spr_title_sky", 0, 0, 0, {.alpha = 0.5});
        draw_credits(paint, credits_y_);
        const bool rolls = input.held(Button::up) || input.held(Button::down);
        if (!rolls && credits_y_ < -10) paint.sprite("spr_credits_arrow", 0, 0, 0);
        if (!rolls && credits_y_ > end_of_credits() + 30) paint.sprite("spr_credits_arrow", 0, 0, 180, {.yscale = -1});
    }
    paint.sprite("spr_credits_bg", 0, 0, 0, {.xscale = 10, .yscale = 10, .alpha = cover()});
}
