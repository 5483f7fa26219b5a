#pragma once

class Painter;

// What other folders show in the menus; each fills in its own when the program starts.
struct MenuParts {
    void (*credits)(Painter&, double y) = nullptr;          // the whole roll, its first line at y
    void (*networks)(Painter&, int row) = nullptr;          // the list on the terminal; rows from 1
    void (*tracks)(Painter&, int page, int row) = nullptr;  // the music on the terminal
    void (*play_track)(int page, int row) = nullptr;
    bool (*star)() = nullptr;  // the scene of the star trophy begins, and gives the heroine back
};
extern MenuParts menu_parts;
