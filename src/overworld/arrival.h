#pragma once

// The other half of a warp, for those who carry it out.
void stay_here();     // a game begins: nobody is on the way
void come_out();      // as the new room begins, before anything stands in it
void stand_free();    // once the walls stand: out of the one into which a map has led her, and the log says so
void hold_at_spot();  // every frame: a teleport puts her at its spot and keeps her there
void walk_on();       // every frame: does she still walk as she came in?
