#pragma once

// True while the on-screen controls exist. Nothing else tells the game that it runs on a touch device.
bool touch_screen();
// Shows the on-screen controls after a touch and removes them after a press on keyboard or gamepad.
void follow_hands();
