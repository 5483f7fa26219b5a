#pragma once
#include "battle/attacks/common.h"

// He reaches out from where he stands, and after a second and a half something is gone. Nothing helps.
Script<> drain(Attacker& t, Sprite glow, void (*take)(Attacker&));
