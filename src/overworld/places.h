#pragma once
#include "core/towns.h"

class Painter;

// What is known of every room of the game.
struct Place {
    RoomName room;
    int number = 0;             // in saved games; 0: nobody can be saved there
    const char* told = "";      // to the log
    int banner = -1;            // the picture of the banner that slides in; -1: the last one
    int area = -1;              // what a banner must have shown lately, or it comes again
    int header = -1, name = 0;  // in the pause menu: picture and text; -1: none
    Heart heart = Heart::none;
    bool indoor = false;  // no flying
};
const Place& place_of(RoomName room);

// Where a saved game goes on: its room, or the first town when nobody can begin there.
struct Spot {
    RoomName room;
    double x = 0, y = 0;
};
Spot saved_spot(double number, double x, double y);

void draw_place(Painter& paint, double top);              // over the pause menu
void draw_site(Painter& paint, int picture, double top);  // over the map of the moon
