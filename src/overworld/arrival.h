#pragma once

// The second half of a warp: what happens once the new room begins.
void stay_here();     // when a game begins: forgets a warp or teleport that was under way
void come_out();      // before the instances of the new room exist: puts the heroine at her place there
void stand_free();    // once the walls exist: if a door has led the heroine into a wall, moves her out and logs it
void hold_at_spot();  // every frame: after a teleport(), keeps the heroine at the new spot for half a second
void walk_on();       // every frame: once the player lets go or turns, the door behind the heroine works again
