#pragma once
#include "core/towns.h"
#include "overworld/banner_names.h"

class Painter;

// What the player sees as one place, such as a town with all its houses.
struct Area {
    int banner = -1;  // picture on the banner that slides in; -1: the same as in the last room
    int header = -1;  // picture at the top of the pause menu; -1: none
    Heart heart = Heart::none;
    int name = banner < 0 ? 0 : banner_names[banner];  // a text
};
// The data of one room.
struct Place : Area {
    RoomName room;
    int number = 0;             // the room's number in saved games; 0: the game cannot be saved there
    const char* log_name = "";  // the room's name in the log
    bool indoor = false;        // the heroine cannot fly here
    int area_banner = banner;   // show_if_elsewhere() does not show this picture twice; -1: picture 0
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
// The name of the area with this header, if one can land there. It is drawn above the map of the moon.
void draw_site(Painter& paint, int header, double top);
