#pragma once

// What floats goes down and up within forty frames: by up to 20 steps.
int bob(int frames);
// Once all that the map places is there: floors behind the figures, what hangs over them in front, and no two flames in
// step.
void lay_out_props();
// Whatever has a picture of itself without power shows that one, and no light lies under the lamps.
void power_fails();
