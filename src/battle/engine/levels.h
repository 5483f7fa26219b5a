#pragma once

// A member's need of EXP follows from the level, also after loading and after a level that was given away.
void fit_exp_to_levels();
void gain_exp();  // one frame of the pay-out after a battle
