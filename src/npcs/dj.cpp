#include <algorithm>

#include "core/differ.h"
#include "core/flags.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"

// The disc jockey appears in one town after the other. In each town he gives the heroine new music.
namespace {
struct Pack {
    Kind kind;
    int flag;
    Pages gift;
};
using namespace flags;
// clang-format off
constexpr Pack packs[] = {
    {"obj_npc_richie_cafe_copernicus", second_music, "3282 spr_dot"},
    {"obj_npc_richie_CH3_tracks", third_music, "8453 spr_dot, 8456 zorar_mug, 8457 mug_npc_37"},
    {"obj_npc_richie_CH4_tracks", fourth_music, "8454 spr_dot, 8456 zorar_mug, 8458-8461 mug_npc_37"},
    {"obj_npc_richie_CH5_tracks", fifth_music, "8455 spr_dot"},
};
static_assert(all_differ(packs, &Pack::flag));
const Pack& pack(Scene& s) { return *std::ranges::find(packs, s.owner->acts_as(), &Pack::kind); }
// clang-format on
Script<> gives(Scene& s) {
    const Pack& it = pack(s);
    co_await says(s, 3, 4);
    if (flag(it.flag) == 0) {
        chime({.sound = "snd_quenby_item_obtained"});
        co_await s.say(8, it.gift);
    } else {
        co_await beat(3);
    }
    flag(it.flag) = 1;
}
// clang-format off
constexpr Talker everywhere[] = {
    {.kind = "obj_npc_richie", .idle = animated, .spoken_flag = first_music, .turns = false, .talks = {
        {{.flags = {{first_music, 0}}}, "1862, 1863 zorar_mug, 1864-1866 own, 1867 zorar_mug, 1868-1869 own, "
                                        "1870 zorar_happy, 1871-1873 own"},
        {{}, "1871-1873"}}},
    {.kind = "obj_npc_richie_cafe_copernicus",
     .idle = animated, .script = gives, .turns = false, .talks = {
        {{.flags = {{second_music, 0}}}, "1874, 3270 zorar_happy"},
        {{}, "3271, 3272 zorar_curious, 3273-3274 own, 3275 zorar_sad, 3276 own, 3277 viriv_heh, 3278 zorar_pout, "
             "3279-3281 own"}}},
    {.kind = "obj_npc_richie_CH3_tracks",
     .idle = animated, .script = gives, .turns = false, .talks = {
        {{.flags = {{third_music, 0}}}, "1874, 3270 zorar_happy"}, {{}, "8456 zorar_mug, 8457 own"}}},
    {.kind = "obj_npc_richie_CH4_tracks",
     .idle = animated, .script = gives, .turns = false, .talks = {
        {{.flags = {{fourth_music, 0}}}, "1874, 3270 zorar_happy"}, {{}, "8456 zorar_mug, 8458-8461 own"}}},
    {.kind = "obj_npc_richie_CH5_tracks",
     .idle = animated, .script = gives, .turns = false, .talks = {
        {{.flags = {{fifth_music, 0}}}, "8462-8467"}, {{}, "8463-8465"}}},
};
// clang-format on
const Talkers here(everywhere);
}
