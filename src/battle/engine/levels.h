#pragma once

// Sets the EXP that each party member needs for the next level. Call it whenever a level has changed, also after
// loading.
void fit_exp_to_levels();
void gain_exp();  // moves 1 or 2 EXP of a won battle to each party member; called in every frame until none are left
