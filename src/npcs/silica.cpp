#include "core/flags.h"
#include "npcs/talker.h"

// People of Silica, the brown town.
namespace {
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_silica_1", .talks = {
        {{.flags = {{flags::lens_quest, flags::quest_done}}}, "4924-4927, 4928 zorar_curious, 4929-4936 own"},
        {{}, "718 mug_unknown, 726"}}},
    {.kind = "obj_npc_silica_10", .talks = "4955-4956"},
    {.kind = "obj_npc_silica_11", .talks = "4908-4909, 4910 zorar_curious"},
    {.kind = "obj_npc_silica_12", .idle = looks_around,
     .talks = "5665-5666, 5667 zorar_curious, 5668-5672 own"},
    {.kind = "obj_npc_silica_14", .rests = 2,
     .talks = "8596, 8597 viriv_wink, 8598-8600 viriv_mug, 8601 own, 8602 viriv_heh"},
    {.kind = "obj_npc_silica_15", .rests = 0, .talks = "8593-8595"},
    {.kind = "obj_npc_silica_16", .idle = looks_around,
     .talks = "8836, 8837-8838 zorar_curious, 8839 own, 8840 zorar_curious, 8841-8842 own"},
    {.kind = "obj_npc_silica_2", .talks = "936000"},
    {.kind = "obj_npc_silica_3", .idle = looks_around, .talks = "936001"},
    {.kind = "obj_npc_silica_4", .talks = "936002"},
    {.kind = "obj_npc_silica_5", .idle = looks_around, .talks = "936003, 13070-13071"},
    {.kind = "obj_npc_silica_6", .talks = "936004"},
    {.kind = "obj_npc_silica_7", .idle = looks_around, .talks = "936005"},
    {.kind = "obj_npc_silica_8", .talks = "936006"},
    {.kind = "obj_npc_silica_9", .idle = looks_around, .talks = "936007"},
    {.kind = "obj_npc_silica_17", .talks = "936008"},
    {.kind = "obj_npc_silica_18_merchant", .idle = looks_around, .talks = "936009"},
    {.kind = "obj_npc_silica_19", .talks = "936010"},
    {.kind = "obj_npc_silica_20", .idle = looks_around, .talks = "936011"},
    {.kind = "obj_npc_silica_21", .talks = "936012"},
};
// clang-format on
const Talkers here(people);
}
