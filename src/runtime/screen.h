#pragma once

// The picture that the player sees, in pixels. One pixel of the game is `zoom` x `zoom` of them.
struct Screen {
    static constexpr int width = 1280, height = 720, zoom = 4;
    // How many pixels of the game one can see: one more than fit, since the view may begin between two of them.
    static constexpr int columns = width / zoom + 1, rows = height / zoom + 1;
};
