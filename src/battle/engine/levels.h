#pragma once

// Sets the EXP that each member needs for the next level. To be called whenever a level has changed, also after
// loading.
void fit_exp_to_levels();
void gain_exp();  // called in every frame while the EXP of a won battle are paid out
