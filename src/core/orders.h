#pragma once

// In which order instances step in a frame: lower numbers first, equal ones in order of creation. Types without a
// number have 100. The heroine, her followers and the camera have 3 to 7.
namespace orders {
enum {
    controller = 0,
    early = 1,
    music = 2,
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
