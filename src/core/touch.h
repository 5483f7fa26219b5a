#pragma once

// True while the on-screen controls exist: the game's only test for a touch device.
bool touch_screen();
// They come with a finger and go with a key or a pad, whatever was used last.
void follow_hands();
