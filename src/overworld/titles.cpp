#include "overworld/titles.h"

#include <algorithm>

#include "core/audio.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/state.h"
#include "core/texts.h"
#include "core/watch.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"

namespace {
using namespace flags;
bool all_are(std::initializer_list<int> list, double value) {
    for (const int number : list)
        if (flag(number) != value) return false;
    return true;
}
struct Title {
    int number, flag;
    bool (*earned)() = nullptr;  // none: another file awards this title
};
constexpr Title titles[] = {
    {1, 512, [] { return game.rock_talks == 60; }},
    {2, 201, [] { return game.trash_talks == 7; }},
    {3, 203, [] { return game.dog_talks >= 14; }},
    {4, 202,
     [] {
         return all_are({knights_gift, first_plushie, first_plushie + 1, first_plushie + 2, first_plushie + 3,
                         table_visited, lisk_paid},
                        1);
     }},
    {5, 204,
     [] {
         constexpr int gumdrops[] = {957, 958, 965};  // numbers of the three that lie in rooms
         return all_are({mountain_quest, flower_quest, duck_quest}, 2) &&
                std::ranges::all_of(gumdrops, [](int number) { return game.pickup[number] == 1; });
     }},
    {6, 205},
    {11, 206, [] { return flag(great_hit) == 1; }},
    {12, 513, [] { return flag(best_ride) >= 5000; }},
};
static_assert(all_differ(titles, &Title::number, &Title::flag));

struct TitleCard : Instance {
    static constexpr int shown_frames = 180;
    int number = 1, frames = 0;
    void start() override { alpha = 0; }
    void step() override {
        ++frames;
        if (frames <= 20) y -= 0.5;
        alpha = step_to(alpha, frames < shown_frames, 0.1);
        if (frames >= shown_frames && alpha == 0) destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.sprite("spr_secret", number - 1, x, y, {.alpha = alpha});
        TextLook look = small(0xffffff, Side::centre, Side::centre);
        look.alpha = alpha;
        outlined(paint, text(title_text(number)), x, y + 9 + layout().drop, look);
    }
};
const Types types{row<TitleCard>("obj_secret")};
const Watches talks{
    {watch("rock_talks", game.rock_talks), watch("trash_talks", game.trash_talks), watch("dog_talks", game.dog_talks)}};
}

int pace_title() {
    const double hours = flag(hours_told);
    return hours == 0 ? 7 : hours <= 3 ? 8 : hours <= 8 ? 9 : 10;
}
// The names of the titles 1 to 11 are the texts 10084 to 10094.
int title_text(int number) { return number == 12 ? 12380 : 10083 + number; }

bool has_title(int number) {
    if (number >= 7 && number <= 10) return number == pace_title() && flag(pace_told) == 2;
    return flag(std::ranges::find(titles, number, &Title::number)->flag) == 1;
}
void award_title(int number) {
    if (const Title* one = std::ranges::find(titles, number, &Title::number); one != std::end(titles))
        flag(one->flag) = 1;
    sound("snd_synth1");
    constexpr int height = 32;  // px; several titles stand one above the other
    const int others = count("obj_secret");
    create_as<TitleCard>("obj_secret", heroine->x, heroine->y - 36 - height * others, depths::rising_words).number =
        number;
}
void award_titles() {
    for (const Title& title : titles) {
        // Titles 7 to 10 are for the hours of play and have no rows. The one that is earned is awarded before title 11.
        if (title.number == 11 && flag(pace_told) == 1) {
            flag(pace_told) = 2;
            award_title(pace_title());
        }
        if (flag(title.flag) != 0 || !title.earned || !title.earned()) continue;
        award_title(title.number);
    }
}
