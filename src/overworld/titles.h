#pragma once
#include "runtime/instance.h"

// Secret titles: what the heroine did without being asked to.
void award_titles();           // every frame: awards all titles that the heroine has just earned
void award_title(int number);  // gives the heroine a title, 1 to 12, and shows it over her head
bool has_title(int number);
int title_text(int number);
int pace_title();  // the title for the hours of play: 7 (fast) to 10
