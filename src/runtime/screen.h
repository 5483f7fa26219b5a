#pragma once

// The picture that the player sees, in pixels. One pixel of the game is `zoom` x `zoom` of them.
struct Screen {
    static constexpr int width = 1280, height = 720, zoom = 4;
};
