#pragma once
#include "runtime/names.h"

class Painter;

void draw_tracks(Painter& paint, int page, int row);  // a page of all music, from 1, and rows, too
void play_track(int page, int row);
SoundName chosen_track();  // that plays; none: the music is the room's or a scene's
