#pragma once
#include "runtime/instance.h"

// Secret titles: what the heroine did without being asked to.
void award_titles();           // those that she has just earned
void award_title(int number);  // 1 to 12; it is hers, and shows over her head
bool has_title(int number);
int title_text(int number);
int pace_title();  // 7 to 10, by the hours that the story took
