#pragma once

class Painter;

void draw_tracks(Painter& paint, int page, int row);  // a page of all music, from 1, and rows, too
void play_track(int page, int row);
