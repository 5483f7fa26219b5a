#pragma once

// For things that float up and down: a number that goes from 0 to 20 and back in 40 frames. Callers turn it into px.
int bob(int frames);
// Starts each prop's animation at another frame, so that no two flames move alike. Called once the instances exist.
void stagger_props();
// The power fails: lamps and other things with a picture for it (its name ends with _off) show that picture.
void power_fails();
