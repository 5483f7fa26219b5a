#include "npcs/talker.h"

// People of Tycho, the green town.
namespace {
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_tycho_1", .idle = looks_around, .talks = "935000"},
    {.kind = "obj_npc_tycho_2", .talks = "935001"},
    {.kind = "obj_npc_tycho_3", .idle = looks_around, .talks = "935002"},
    {.kind = "obj_npc_tycho_4", .talks = "935003"},
    {.kind = "obj_npc_tycho_5", .idle = looks_around, .talks = "935004"},
    {.kind = "obj_npc_tycho_6", .talks = "935005"},
    {.kind = "obj_npc_tycho_7", .idle = looks_around, .talks = "935006"},
    {.kind = "obj_npc_tycho_8", .talks = "935007-935009"},
};
// clang-format on
const Talkers here(people);
}
