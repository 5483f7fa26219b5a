#include "quests/records.h"

#include "battle/combos/list.h"
#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/watch.h"
#include "items/reward.h"
#include "quests/quests.h"

Records records;

namespace {
struct Run {  // flags of ship parts, by their numbers
    int first, last;
};
constexpr Run parts[] = {{342, 369}, {382, 383}};
}

void recount() {
    records.sidequests = quests_done();
    records.lucky_events = 0;
    for (const int event : lucky_events) records.lucky_events += flag(event) >= 1;
    records.combos = 0;
    for (int combo = 0; combo < combo_count(); ++combo) records.combos += combo_uses(combo) > 1;
    records.species = records.ex_enemies = records.zx_enemies = 0;
    for (const int seen : sightings()) {
        ++records.species;
        records.ex_enemies += flag(seen) > 1;
        records.zx_enemies += flag(seen) > 2;
    }
    records.ship_parts = 0;
    for (const Run& run : parts)
        for (int number = run.first; number <= run.last; ++number) records.ship_parts += flag(number) == 1;
    flag(flags::ship_parts) = records.ship_parts;
    if (records.ship_parts > 0) show_ship_album();
}

static Watch counted(const char* name, int Records::*of) {
    return {name, [of](const std::string&) {
                recount();
                return std::to_string(records.*of);
            }};
}
static std::string open_quests(const std::string&) {  // the flags of all quests that are not done
    std::string all;
    for (const Quest& one : quests())
        if (!is_done(one)) all += (all.empty() ? "" : " ") + std::to_string(one.flag);
    return all.empty() ? "none" : all;
}
static const Watches here{{{"open_quests", open_quests},
                           counted("combos_mastered", &Records::combos),
                           counted("zx_enemies", &Records::zx_enemies)}};
