#include "story/star_trophy.h"
#include "story/scenes.h"

#include "core/audio.h"
#include "core/flags.h"
#include "items/items.h"
#include "scenes/runner.h"

// The star trophy, for a player who has met every species of enemy in its strongest form.
namespace {
// clang-format off
constexpr Row star[] = {
    once(5, [] { sound("snd_banner"); }),
    say(10, "12081-12082 spr_dot"),
    once(15, [] { sound("snd_quenby_item_obtained"); }),
    say(20, "12083 spr_dot"),
    once(25, [](Scene& s) { stock(items::star_cup) = 1; s.end({.flag = flags::star_awarded}); }),
};
// clang-format on
const Scenes here{{scenes::star, star}};
}
void award_star() { runner->play(scenes::star); }
