#include "npcs/talker.h"

// People who came from far away for a short talk.
namespace {
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_ks_npc_faelan", .face = "mug_npc_118", .idle = looks_around, .talks = {
        {{}, "8901, 8902>8905 | 8903>8906 | 8904>8911, 8905 end, 8906-8910 end, 8911-8912"}}},
    {.kind = "obj_ks_npc_pryce", .face = "mug_npc_119", .idle = animated, .turns = false, .talks = "8913"},
    {.kind = "obj_ks_npc_tamsin", .face = "mug_npc_128", .idle = looks_around, .talks = {
        {{.flags = {{502, 2}}}, "8969, 8977-8978, 8970-8976"},
        {{}, "8958-8959, 8966 zorar_curious, 8979 viriv_mug, 8960 own, 8961 viriv_shook, 8962-8963 own, "
             "8964 viriv_goof, 8965 own, 8967-8968"}}},
};
// clang-format on
const Talkers here(people);
}
