#pragma once

// Shows the on-screen controls after a touch and removes them after a press on keyboard or gamepad.
void follow_hands();
