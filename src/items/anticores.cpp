#include <algorithm>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/state.h"
#include "items/items.h"
#include "items/things.h"
#include "scenes/moves.h"

// Anticores are glowing stones that monsters carry inside. Those in this list lie on the ground, for the heroine to
// find.
namespace {
// clang-format off
constexpr Thing cores[] = {
    {.kind = "obj_anticore_replia", .also = [] {
         sound("snd_quenby_phantom_sound");
         ++stock(items::anticore);
         game.story = std::max<int>(game.story, story::replia_core_taken);
         each("obj_anticore_replia", [](Instance& core) { static_cast<Answerer&>(core).leave(); });
     }, .talks = "65"},
    {.kind = "obj_anticore_ruins", .lies = Thing::standing, .talks = "200050"},
    {.kind = "obj_anticore_story_45", .lies = Thing::flat, .talks = "200050"},
    {.kind = "obj_anticore_ruins4", .lies = Thing::standing, .talks = "200050"},
};
// clang-format on
const Things here(cores);
}
