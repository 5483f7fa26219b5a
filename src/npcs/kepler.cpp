#include "dialogue/text_box.h"
#include "npcs/talker.h"
#include "runtime/random.h"

// People of the yellow town, which is a ranch.
namespace {
// clang-format off
constexpr Row another_word[] = {  // the same greeting each time, then one of five sentences at random
    passing(10, [] {
        const Pages words[] = {"3816, 3822", "3816, 3823", "3816, 3824", "3816, 3825", "3816, 3826"};
        talk(words[rng.whole(0, 4)], false, "mug_npc_65");
    }),
    once(17, [](Scene& s) { s.owner->frame = 1; }),
    ends(20),
};
constexpr Talker people[] = {
    {.kind = "obj_npc_kepler_1", .rests = 2,
     .talks = "3800-3802, 3803 viriv_goof, 3804-3805 own"},
    {.kind = "obj_npc_kepler_2", .idle = looks_around, .talks = "3813-3815"},
    {.kind = "obj_npc_kepler_3", .rests = 1, .talks = "3811-3812"},
    {.kind = "obj_npc_kepler_5", .rests = 3,
     .talks = "3817, 3818 viriv_mug, 3819 own, 3820 viriv_goof, 3821 viriv_cry"},
    {.kind = "obj_npc_kepler_6", .rests = 0, .talks = "3827-3833"},
    {.kind = "obj_npc_kepler_4", .rests = 1, .script = another_word},
};
// clang-format on
const Talkers here(people);
}
