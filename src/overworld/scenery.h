#pragma once

// What floats goes down and up within forty frames: by up to 20 steps.
int bob(int frames);
// Once all that the map places is there: no two flames burn in step.
void stagger_props();
// Whatever has a picture of itself without power shows that one, and no light lies under the lamps.
void power_fails();
