#pragma once

// In which order instances step in a frame: lower numbers first, equal ones in order of creation. Types without a
// number have 100.
//   row<Heroine>("obj_char_player", step_order::heroine, in_all_rooms)
namespace step_order {
enum {
    controller = 0,
    early = 1,  // scene runner, text box, touch controls, return to the title: before everybody who moves
    music = 2,
    placed_scenes = 2,  // before the heroine, so that she cannot move once a scene is due
    heroine = 3,
    viriv = 4,
    dereze = 5,
    shadow = 6,
    camera = 7,
    covers = 50,  // fades over the view, and banners
    // In a network. All but the avatar step after the doors, hazards and the like.
    avatar = 6,
    diver = 101,
    network_run = 102,
    shot = 103,
    virus = 104,
    end_of_dive = 110,
    // On the world map.
    asteroids = 19,
    pod = 20,
    turning_camera = 21,
    world_map = 22,
    last = 200,
};
}
constexpr bool in_all_rooms = true;  // for TypeRow::persistent: the instance stays when the room changes
