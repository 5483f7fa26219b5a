#pragma once

// For the tables of types, as in row<Heroine>("obj_char_player", step_order::heroine, in_all_rooms). In each frame the
// types with lower numbers step first. All types without a number have 100.
namespace step_order {
enum {
    scenes = 1,         // the scenes of the runner, and the text box
    placed_scenes = 2,  // before the heroine, so that she cannot move once a scene is due
    heroine = 3,
    viriv = 4,
    dereze = 5,
    shadow = 6,
    camera = 7,
    covers = 50,  // fades over the view, and banners
};
}
constexpr bool in_all_rooms = true;  // for TypeRow::persistent: the instance stays when the room changes
