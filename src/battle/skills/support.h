#pragma once
#include "battle/engine/ally.h"

void use_support(Who, int card);              // applies the effect of a support skill
Script<> open_wild_card(Ally&, int outcome);  // shows and applies what the support skill "wild card" has drawn
