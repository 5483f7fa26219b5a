#pragma once
#include "core/towns.h"

class Painter;

// The data of one room.
struct Place {
    RoomName room;
    int number = 0;             // the room's number in saved games; 0: the game cannot be saved there
    const char* log_name = "";  // the room's name in the log
    int banner = -1;            // number of the picture on the banner that slides in; -1: the same as in the last room
    int area_banner = -1;       // the area's banner picture; show_if_elsewhere() does not show it twice; -1: picture 0
    int header = -1, name = 0;  // picture and text at the top of the pause menu; header -1: none
    Heart heart = Heart::none;
    bool indoor = false;  // the heroine cannot fly here
};
const Place& place_of(RoomName room);
int number_of(RoomName room);  // Place::number; rooms that somebody has added to the game have a number, too

// Where a saved game continues: in its own room, or in Vivizavaru if it cannot continue there.
struct Spot {
    RoomName room;
    double x = 0, y = 0;
};
Spot saved_spot(double number, double x, double y);

void draw_place(Painter& paint, double top);  // the current room, at the top of the pause menu
// The name of a place that is chosen on the map of the moon, drawn above that map.
void draw_site(Painter& paint, int picture, double top);
