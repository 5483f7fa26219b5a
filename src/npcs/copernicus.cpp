#include "core/chapters.h"
#include "core/flags.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"

// People of Copernicus, the purple town: while monsters attack it, just after that, and when it is rebuilt.
namespace {
using namespace flags;

// A couple at a table. On the heroine's first visit, the man makes the marriage proposal that the war has interrupted.
Script<> at_the_table(Scene& s) {
    if (flag(table_visited) == 0) {
        co_await s.say(6, "3415 mug_npc_48, 3416-3418 mug_npc_49, 3419 mug_npc_48", 4);
        chime({.sound = "snd_quenby_item_obtained"});
        co_await s.say("3420-3421 spr_dot, 3422 zorar_happy, 3423 mug_npc_48");
        flag(table_visited) = 1;
    } else {
        co_await s.say(6, "3424 mug_npc_49, 3425 mug_npc_48, 3426-3427 viriv_heh", 6);
    }
}
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_copernicus_1", .idle = animated, .turns = false,
     .talks = "3428-3429, 3430 zorar_curious"},
    {.kind = "obj_npc_copernicus_2", .rests = 2,
     .talks = "3374-3378, 3379 viriv_goof, 3380 own, 3381 viriv_goof"},
    {.kind = "obj_npc_copernicus_3", .idle = looks_around,
     .talks = "3467-3469, 12359-12360, 3471 zorar_mug, 3472 own"},
    {.kind = "obj_npc_copernicus_4", .rests = as_he_is, .talks = "3479-3480"},
    {.kind = "obj_npc_copernicus_5", .rests = as_he_is, .talks = "3476-3478"},
    {.kind = "obj_npc_copernicus_6", .leaves = true,
     .rests = as_he_is, .talks = {{{.story = from(story::copernicus_safe)}, "3462-3466"}, {{},
     "3369 spr_dot, 3370 zorar_mug"}}},
    {.kind = "obj_npc_copernicus_7", .leaves = true, .rests = as_he_is, .talks = "3362-3363"},
    {.kind = "obj_npc_copernicus_8", .leaves = true, .rests = as_he_is, .talks = "3369, 3370 zorar_mug"},
    {.kind = "obj_npc_copernicus_9", .leaves = true, .rests = as_he_is, .talks = "3358-3361"},
    {.kind = "obj_npc_copernicus_10", .leaves = true, .rests = as_he_is,
     .talks = "3366, 3367 zorar_curious, 3368 own"},
    {.kind = "obj_npc_copernicus_11", .leaves = true, .rests = as_he_is, .talks = "3364-3365"},
    {.kind = "obj_npc_copernicus_12", .leaves = true,
     .rests = as_he_is, .talks = {{{.story = from(story::copernicus_safe)}, "3453-3455"}, {{},
     "3369 spr_dot, 3370 zorar_mug"}}},
    {.kind = "obj_npc_copernicus_13", .leaves = true,
     .rests = as_he_is, .talks = {{{.story = from(story::copernicus_safe)},
     "3456-3458, 3459 viriv_hmph, 3460-3461 own"}, {{}, "3371"}}},
    {.kind = "obj_npc_copernicus_14", .idle = animated, .turns = false, .talks = "3403-3404"},
    {.kind = "obj_npc_copernicus_15", .idle = looks_around, .talks = "3483-3486"},
    {.kind = "obj_npc_copernicus_16", .idle = looks_around, .talks = "3473-3474, 3475 viriv_heh"},
    {.kind = "obj_npc_copernicus_17", .rests = 3, .talks = "3487-3489"},
    {.kind = "obj_npc_copernicus_18", .rests = as_he_is, .talks = "3481-3482"},
    {.kind = "obj_npc_copernicus_19", .idle = animated, .script = at_the_table, .solid = false,
     .turns = false, .shadow = false},
    {.kind = "obj_npc_50_no_move", .rests = as_he_is, .turns = false, .talks = "2796"},
    {.kind = "obj_npc_51", .idle = looks_around, .talks = "2801 zorar_curious, 2802-2803 own"},
    {.kind = "obj_npc_52_no_move", .rests = as_he_is, .turns = false, .talks = "2797-2798"},
    {.kind = "obj_npc_53_no_move", .rests = as_he_is, .turns = false, .talks = "2800"},
    {.kind = "obj_npc_54_no_move", .rests = as_he_is, .turns = false, .talks = "2799"},
    {.kind = "obj_npc_55_no_move", .rests = as_he_is, .turns = false, .talks = "2804-2805"},
    {.kind = "obj_npc_72", .idle = looks_around, .talks = "2073-2075"},
    {.kind = "obj_npc_74", .idle = looks_around, .talks = "796-797"},
    {.kind = "obj_npc_76", .idle = looks_around, .talks = "2160-2169"},
    {.kind = "obj_npc_77", .idle = looks_around, .talks = "2176-2179"},
    {.kind = "obj_npc_melody_copernicus_mission", .idle = looks_around,
     .talks = "3137 zorar_happy, 3138 own, 3139 melody_mad"},
    {.kind = "obj_npc_vavor_copernicus_mission", .idle = looks_around,
     .talks = "3140 own, 3141 zorar_pout, 3142 vavor_mad, 3143 zorar_yell, 3144 vavor_mad"},
};
// clang-format on
const Talkers here(people);
}
