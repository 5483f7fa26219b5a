#pragma once

// The second half of a warp: what happens once the new room begins.
void stay_here();     // when a game begins: forgets a warp or teleport that was under way
void come_out();      // before the instances of the new room exist: puts the heroine at her place there
void stand_free();    // once the walls exist: if a door has led the heroine into a wall, moves her out and logs it
void hold_at_spot();  // every frame: keeps the heroine in place for half a second after a teleport()
// Every frame: the door behind the heroine works again once the player releases the direction keys or turns her.
void walk_on();
