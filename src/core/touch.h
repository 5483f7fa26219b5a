#pragma once

// True while the on-screen controls exist: the game's only test for a touch device.
bool touch_screen();
