#include "core/chapters.h"
#include "items/things.h"

// Things that the heroine can look at and that have a type of their own, such as a tombstone.
namespace {
constexpr Thing seen(Kind kind, Talks talks) { return {.kind = kind, .lies = Thing::flat, .talks = talks}; }
// clang-format off
constexpr Thing things_to_see[] = {
    seen("obj_interact_fallen_soldiers", "3326"),
    seen("obj_interact_fallen_soldiers2", "3320, 3321 zorar_yell"),
    seen("obj_interact_fallen_soldiers3", "3322, 3323 viriv_hmph, 3324-3325 spr_dot"),
    seen("obj_interact_prison_soldiers", {
        {{.story = from(story::laboratory_open)},
         "8559 viriv_shook, 8560 viriv_goof, 8561 zorar_curious, 8562 viriv_goof"},
        {{.story = above(story::cell_found)}, "4304"}}),
    seen("obj_interact_Phantom_dustpiles", "1367-1368"),
    seen("obj_interact_Phantom_tombstone", "1369"),
    seen("obj_interact_Phantom_monolith", "1370-1371"),
    seen("obj_interact_Phantom_markings", "1029"),
    seen("obj_interact_magnesia_event", "3546"),
    seen("obj_interact_starlight_point", "1135"),
    seen("obj_interact_cargohold_control_panel", "927"),
};
// clang-format on
const Things here(things_to_see);
}
