#include "overworld/hearts.h"

#include <string>

#include "core/audio.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/people.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

static_assert(all_differ(towns, &Town::heart, &Town::line, &Town::badge, &Town::hearts));

namespace {
const Types types{row<Once>("obj_red_2"),      row<Once>("obj_red_10"),    row<Once>("obj_red_100"),
                  row<Once>("obj_blue_2"),     row<Once>("obj_blue_10"),   row<Once>("obj_blue_100"),
                  row<Once>("obj_purple_2"),   row<Once>("obj_purple_10"), row<Once>("obj_yellow_10"),
                  row<Once>("obj_yellow_100"), row<Once>("obj_green_10"),  row<Once>("obj_green_100"),
                  row<Once>("obj_brown_2"),    row<Once>("obj_brown_10")};
}

void first_talk(const Instance& with) {
    const Person& one = person(with.kind());
    if (one.town == Heart::none || flag(one.flag) != 0) return;
    flag(one.flag) = 1;
    win_over(one.town, one.points);
}
void win_over(Heart town, int points, double up, bool heard) {
    flag(hearts_flag(town)) += points;
    const Kind number = Kind::find(std::string("obj_") + town_of(town).colour + '_' + std::to_string(points));
    create(number, heroine->x, heroine->y - up, depths::rising_words);
    if (heard) sound("snd_link");
}
