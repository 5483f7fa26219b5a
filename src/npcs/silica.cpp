#include "npcs/talker.h"

// The brown town, loud and hospitable.
namespace {
constexpr int lens_quest = 19;
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_silica_1", .face = "mug_npc_87", .talks = {
        {{.flags = {{lens_quest, 2}}}, "4924-4927, 4928 zorar_curious, 4929-4936 own"}, {{}, "718 mug_unknown, 726"}}},
    {.kind = "obj_npc_silica_10", .face = "mug_npc_89", .talks = "4955-4956"},
    {.kind = "obj_npc_silica_11", .face = "mug_npc_88", .talks = "4908-4909, 4910 zorar_curious"},
    {.kind = "obj_npc_silica_12", .face = "mug_npc_95", .idle = looks_around,
     .talks = "5665-5666, 5667 zorar_curious, 5668-5672 own"},
    {.kind = "obj_npc_silica_14", .face = "mug_npc_111", .rests = 2,
     .talks = "8596, 8597 viriv_wink, 8598-8600 viriv_mug, 8601 own, 8602 viriv_heh"},
    {.kind = "obj_npc_silica_15", .face = "mug_npc_110", .rests = 0, .talks = "8593-8595"},
    {.kind = "obj_npc_silica_16", .face = "mug_npc_94", .idle = looks_around,
     .talks = "8836, 8837-8838 zorar_curious, 8839 own, 8840 zorar_curious, 8841-8842 own"},
};
// clang-format on
const Talkers here(people);
}
