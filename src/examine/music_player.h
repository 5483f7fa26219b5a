#pragma once
#include "runtime/names.h"

class Painter;

constexpr int tracks_a_page = 7, pages_of_tracks = 7;
void draw_tracks(Painter& paint, int page, int row);  // draws the list of tracks; `page` and `row` count from 1
void play_track(int page, int row);
SoundName chosen_track();  // the track that the player has chosen from the list; none if it does not play now
