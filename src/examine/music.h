#pragma once
#include "runtime/names.h"

class Painter;

void draw_tracks(Painter& paint, int page, int row);  // pages and rows count from 1
void play_track(int page, int row);
SoundName chosen_track();  // the track that the player has chosen, while it plays; none: other music plays
