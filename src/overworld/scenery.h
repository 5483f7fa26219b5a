#pragma once

// The height of a floating thing: a number that goes from 0 to 20 and back within 40 frames.
int bob(int frames);
// Starts each animated prop at another frame, so that no two flames move alike. Called once the map's instances exist.
void stagger_props();
// Shows everything without power that has a picture for it (name_off), such as lamps and the light below them.
void power_fails();
