#pragma once
#include "runtime/instance.h"

// Secret titles, which the heroine gets for things that nobody asked her to do.
void award_titles();           // every frame: awards all titles that the heroine has just earned
void award_title(int number);  // gives the heroine a title, 1 to 12, and shows it over her head
bool has_title(int number);
int title_text(int number);
int pace_title();  // number of the title for the hours of play, from 7 for a fast player to 10
