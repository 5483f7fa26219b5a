#include "core/differ.h"
#include "core/labels.h"
#include "core/settings.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// The terminal on the station where the player can read all tutorials again.
namespace {
struct Lesson {
    int name, picture;  // a text number; a frame for lesson_card()
    Pages pages;
};
constexpr int jet_suit = 2, enemy_attacks = 7;  // rows of the list, from 1
// clang-format off
constexpr Lesson lessons[] = {
    {10111, friendship_card, "5331-5332 spr_dot, 10183, 5335"},
    {10101, 5, "10116-10117 spr_dot, 3216"},
    {10107, 6, "10118 spr_dot, 10120-10124"},
    {10106, 7, "10126-10127 spr_dot, 10125"},
    {10108, 8, "10131 spr_dot, 10130, 1933, 10129"},
    {10109, 4, "10140 spr_dot, 10141>10132 | 10142>10145 | 10143>10138, 10132, 10134-10136 end, 10145, 10137 end, "
               "10138-10139 end"},
    {10104, 9, "10146-10148 spr_dot, 10150-10157"},
    {10103, combos_card, "10140 spr_dot, 10173>9555 | 10174>10163 | 10175>10162, 9555-9557, 10167, 10164-10165 end, "
               "10163, 10168, 10166 end, 10162 end"},
    {10110, 10, "10140 spr_dot, 10170>10169 | 10171>10179 | 10172>10182, 10169, 10176 end, 10179-10181 end, 10182 end"},
    {9497, 11, "9498-9500 spr_dot, 12359-12360, 9502-9503"},
    {10185, 4, "10186-10187 spr_dot"},
};
// clang-format on
static_assert(all_differ(lessons, &Lesson::name));
// The lesson about the jet suit for each value of button_family().
constexpr Pages suit_lesson[] = {"10116-10117 spr_dot, 3216", "10116-10117 spr_dot, 3217", "10116-10117 spr_dot, 3218"};

struct LessonTerminal : ListTerminal {
    const Lesson* read = lessons;  // the lesson that was chosen last
    bool shown = false;
    double cover = 0;  // opacity of the lesson's picture over the list

    void step() override {
        cover = step_to(cover, shown, 0.05);
        ListTerminal::step();
    }
    Pages greeting() const override { return "10128 spr_dot"; }
    int rows() const override { return static_cast<int>(std::size(lessons)); }
    void choose() override {
        read = &lessons[row - 1];
        shown = true;
        talk(row == jet_suit ? suit_lesson[button_family()] : read->pages);
    }
    void back_to_list() override { shown = false; }
    void draw_list(Painter& paint) const override;
};

void LessonTerminal::draw_list(Painter& paint) const {
    constexpr int title = 10114;
    constexpr std::uint32_t colour = 0x1ddcd5;
    paint.sprite("spr_mondralpedia_bg", 0, 0, 0);
    paint.sprite("spr_mondralpedia_selector", 0, 0, below(row));
    page_title(paint, title, colour);
    for (int i = 0; i < rows(); ++i) label(paint, lessons[i].name, 160, line(i + 1), ink::white, Side::centre);
    if (cover <= 0) return;
    paint.sprite("spr_mondralpedia_fade", 0, 0, 0, {.alpha = cover});
    if (read == &lessons[enemy_attacks - 1])  // not `row`: the cursor may move while this fades out
        paint.sprite("spr_tutorial_enemy_attacks", 0, 160, 78, {.xscale = 0.5, .yscale = 0.5, .alpha = cover});
    else
        lesson_card(paint, read->picture, 78, cover);
}
const Types types{row<LessonTerminal>("obj_mondralpedia")};
}
