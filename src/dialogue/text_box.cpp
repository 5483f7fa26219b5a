#include "dialogue/text_box.h"

#include <algorithm>
#include <cmath>

#include "core/audio.h"
#include "core/effects.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/step_order.h"
#include "core/watch.h"
#include "dialogue/portraits.h"
#include "runtime/maths.h"
#include "runtime/world.h"

const The<TextBox> text_box = "obj_textbox";

namespace {
const Types types{row<TextBox>("obj_textbox", step_order::early, in_all_rooms)};
constexpr double box_x = 84, box_y = 132, portrait_x = 42, off_screen = -40, indent = 9;
constexpr int letter_frames = 2, pause_frames = 15, hurry_frames = 8;

// Whether a code begins at this letter: @P pauses, @F flashes the screen, @Y, @N and @S do nothing.
bool code(const std::u32string& letters, std::size_t at) {
    return letters[at] == U'@' && at + 1 < letters.size() &&
           std::u32string_view(U"PFYNS").find(letters[at + 1]) != std::u32string_view::npos;
}
std::string without_codes(std::string words) {
    for (std::size_t at = 0; (at = words.find('@', at)) != words.npos;)
        if (at + 1 < words.size() && std::string_view("PFYNS").find(words[at + 1]) != std::string_view::npos)
            words.erase(at, 2);
        else
            ++at;
    return words;
}
const std::string& words_of(const Page& page) {
    static std::string own;
    if (page.words.empty()) return text(page.text);
    return own = page.words;
}
void draw_plate(Painter& paint, const Portrait& speaker) {
    if (speaker.plate == no_plate) return;
    paint.sprite("textbox_character_names", speaker.plate, box_x, box_y);
    if (speaker.name) label(paint, speaker.name, box_x + 5, box_y - 9 + below_rim(), 0x1ba3f9);
}
// With every third letter the speaker murmurs a vowel, whose pitch and colour depend on the letter. Blanks and
// punctuation are silent.
void murmur(Sprite speaker, std::size_t at, const std::u32string& letters) {
    constexpr std::u32string_view silent = U" \n.,!?()…。、！？「」（）";
    constexpr double contour[] = {1, 1.06, 0.94, 1.12, 0.89};
    constexpr SoundName high[] = {"snd_murmur_ah", "snd_murmur_eh", "snd_murmur_ee", "snd_murmur_oh", "snd_murmur_oo"},
                        low[] = {"snd_murmur_low_ah", "snd_murmur_low_eh", "snd_murmur_low_ee", "snd_murmur_low_oh",
                                 "snd_murmur_low_oo"};
    const double pitch = about(speaker).voice;
    if (pitch <= 0 || at % 3 != 0 || silent.find(letters[at]) != silent.npos) return;
    const bool man = pitch < 0.9;
    const std::size_t letter = letters[at];
    // Heads differ less in size than voices in pitch.
    const double size = (man ? 1.15 : 0.9) * std::pow(pitch, 0.75);
    play("snd_alt_cursor", {.gain = settings.sfx_volume,
                            .pitch = pitch,
                            .higher = size / pitch * contour[letter % std::size(contour)],
                            .heard = (man ? low : high)[letter / 5 % std::size(high)]});
}
}

void talk(const std::vector<Page>& pages, bool frees) {
    if (text_box || pages.empty()) return;
    static_cast<TextBox&>(*create("obj_textbox", 0, 0)).begin(pages, frees);
}
void tell(int text, bool frees) {
    Page page;
    page.text = text;
    talk(std::vector{page}, frees);
}
bool talking() { return exists("obj_textbox"); }
void hush() { destroy_all("obj_textbox"); }

void TextBox::begin(const std::vector<Page>& what, bool frees_player) {
    pages = what;
    frees = frees_player;
    depth = -5000;
    show(0);
    page_age_ = -1;  // so that also those who step after the text box see the first page open
}

std::string TextBox::says() const {
    const Page& now = pages[page];
    std::string all = now.choices ? "" : without_codes(words_of(now));
    for (int i = 0; i < now.choices; ++i)
        all += (i ? "  " : "") + std::to_string(i + 1) + ": " + text(now.options[i].text);
    return all;
}
std::vector<std::string> TextBox::lines(const std::string& words) {
    return font(Letters::running).wrap(without_codes(words), text_width);
}

// `line` begins at index `at` of `letters`. Returns the index at which the next line begins, after a blank or line
// break.
static std::size_t start_of_next(const std::string& line, std::size_t at, std::u32string_view letters) {
    at += letters_of(line).size();
    return at + (at < letters.size() && (letters[at] == U' ' || letters[at] == U'\n'));
}
void TextBox::fill() {
    typed_ = 0;
    pause_ = 0;
    room_ = letters_.size();
    if (lines_.size() > most_lines) {
        const std::u32string clean = letters_of(without_codes(utf8(letters_)));
        room_ = 0;
        for (std::size_t i = 0; i < most_lines; ++i) room_ = start_of_next(lines_[i], room_, clean);
    }
    if (input.held(Button::b)) complete_page();
}

// When a question is shown again, the cursor starts on the first option that the player has not chosen yet.
static int first_new(const Page& question) {
    for (int i = 0; i < question.choices; ++i)
        if (!question.options[i].chosen) return i;
    return 0;
}
void TextBox::show(int next) {
    const bool follows = next == page + 1;
    page = next;
    option = first_new(pages[page]);
    page_age_ = 0;
    const Page& now = pages[page];
    letters_ = letters_of(now.choices ? "" : words_of(now));
    if (!now.choices)
        lines_ = lines(words_of(now));
    else if (!follows || parted_ || static_cast<int>(lines_.size()) + now.choices > most_lines)
        lines_.clear();  // in all other cases the question stays visible above its options
    parted_ = false;
    gone_ = 0;
    fill();
    if (now.portrait != speaker_) {
        const int group = about(now.portrait).group;
        if (group == 0 || group != about(speaker_).group) {
            before_ = speaker_;
            before_x_ = speaker_x_;
            speaker_x_ = off_screen;
        }
        speaker_ = now.portrait;
    }
    if (!input.held(Button::b)) return;
    speaker_x_ = portrait_x;  // while B is held, portraits do not slide in
    before_x_ = off_screen;
}
bool TextBox::asks() const { return pages[page].choices > 0; }
bool TextBox::complete() const { return typed_ >= std::min(room_, letters_.size()); }

void TextBox::flash() {
    if (flashed_ > 0 && age_ - flashed_ < between_flashes) return;
    flashed_ = age_;
    create("obj_fade_in", 0, 0)->tint = 0xffffff;
}
void TextBox::type() {
    if (complete()) return;
    if (pause_ > 0 && --pause_ > 0) return;
    while (typed_ < letters_.size() && code(letters_, typed_)) {
        const char32_t what = letters_[typed_ + 1];
        letters_.erase(typed_, 2);
        if (what == U'F') flash();
        if (what != U'P') continue;
        pause_ = pause_frames;
        return;
    }
    if (typed_ < letters_.size()) murmur(speaker_, typed_++, letters_);
    pause_ = letter_frames;
}
void TextBox::complete_page() {
    bool flashes = false;
    while (!complete())
        if (code(letters_, typed_)) {
            flashes |= letters_[typed_ + 1] == U'F';
            letters_.erase(typed_, 2);
        } else
            ++typed_;
    if (flashes) flash();
}

void TextBox::step() {
    if (pages.empty()) return destroy(*this);  // a map has placed this text box, which has nothing to say
    ++age_;
    ++page_age_;
    speaker_x_ = glide(speaker_x_, portrait_x, 0.25);
    before_x_ = glide(before_x_, -60, 0.25);
    type();
    if (asks()) {
        const int choices = pages[page].choices;
        const int way = input.down();
        if (way != 0) {
            option = (option + way + choices) % choices;
            sound("snd_cursor");
        }
        if (!input.pressed(Button::a)) return;
        input.use_up(Button::a);
        sound("snd_select");
        return turn();
    }
    held_ = input.held(Button::b) ? held_ + 1 : 0;
    if (held_ > 0 && !complete()) complete_page();
    if (!input.pressed(Button::a) && (held_ == 0 || held_ % hurry_frames != 0)) return;
    input.use_up(Button::a);
    if (!complete()) return complete_page();
    play("snd_alt_select", {.gain = 0.63 * settings.sfx_volume});  // quiet, as every page makes this sound
    turn();
}

void TextBox::turn() {
    if (typed_ < letters_.size()) {
        gone_ += static_cast<int>(typed_);
        letters_.erase(0, typed_);
        lines_.erase(lines_.begin(), lines_.begin() + most_lines);
        parted_ = true;
        return fill();
    }
    Page& now = pages[page];
    int target = now.after;
    if (now.choices) {
        game.choice = option + 1;
        Page::Option& choice = now.options[option];
        choice.chosen = true;
        target = choice.target;
    }
    if (target == Page::next) target = page + 1;
    if (target < 0 || target >= static_cast<int>(pages.size()))
        close();
    else
        show(target);
}
void TextBox::close() {
    // The press that closes the text box must not start anything else in the same frame.
    input.use_up(Button::a);
    input.use_up(Button::b);
    if (frees) game.mode = Mode::free;
    destroy(*this);
}

std::vector<std::string> TextBox::seen() const {
    std::vector<std::string> all;
    for (std::size_t i = 0, at = 0; i < lines_.size() && at < typed_; ++i) {
        all.push_back(utf8(letters_of(lines_[i]).substr(0, typed_ - at)));
        at = start_of_next(lines_[i], at, letters_);
    }
    return all;
}
void TextBox::draw_screen(Painter& paint) const {
    const Page& now = pages[page];
    const auto face = [&](Sprite which, double x) {
        if (!which || which == "spr_dot") return;
        const Portrait its = about(which);
        if (its.base && info(which).own) paint.sprite(its.base, 0, x, 180, {0.25, 0.25});
        paint.sprite(which, 0, x, 180, {0.25, 0.25});
    };
    if (before_x_ > -38) face(before_, before_x_);
    face(speaker_, speaker_x_);
    paint.sprite("spr_textbox", 0, box_x, box_y);
    draw_plate(paint, about(speaker_));

    const Font& letters = font(Letters::running);
    TextLook look{.font = &letters, .colour = ink::white};
    const double x = box_x + 9, y = box_y + 6;
    if (now.choices) {
        double line = y;
        for (const std::string& one : lines_) {
            paint.text(one, x, line, look);
            line += letters.line();
        }
        for (int i = 0; i < now.choices; ++i, line += 11) {
            const Page::Option& one = now.options[i];
            look.colour = i == option ? ink::pale_gold : one.chosen ? ink::grey : ink::white;
            if (i == option) paint.sprite("spr_textbox_arrow", 0, x + 1 + (age_ / 15 % 2), line);
            look.xscale = std::min(1.0, (text_width - indent) / letters.width(text(one.text)));  // narrows a long text
            paint.text(text(one.text), x + indent, line, look);
        }
        return;
    }
    double line = y;
    for (const std::string& one : seen()) {
        paint.text(one, x, line, look);
        line += letters.line();
    }
    if (complete()) paint.sprite("spr_textbox_next", 0, box_x + 221, box_y + 37 + (age_ / 20 % 2));
}

static const Watches here{{
    {"text",
     [](const std::string&) {
         if (!text_box) return std::string();
         const Page& now = text_box->pages[text_box->page];
         return std::to_string(now.choices ? now.options[0].text : now.text);
     }},
    {"words", [](const std::string&) { return text_box ? text_box->says() : ""; }},
    {"option", [](const std::string&) { return std::to_string(text_box ? text_box->option + 1 : 0); }},
}};
