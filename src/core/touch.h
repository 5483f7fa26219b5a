#pragma once

// True while the on-screen controls exist: the game's only test for a touch device.
bool touch_screen();
// Shows the on-screen controls after a touch and removes them after a press on keyboard or gamepad.
void follow_hands();
