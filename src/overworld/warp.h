#pragma once
#include "runtime/instance.h"

enum class Facing { as_before, up, right, down, left };  // numbered as in the maps
double degrees(Facing way);

// Every way between rooms is one of these: doors, pads, lifts, dives, the warps of scenes.
//   warp({.room = "rm_48_oceanus_2", .x = 342, .y = 220, .facing = Facing::down, .suit_off = true});
// The rest of the frame still runs in the old room; she stands in the new one before its first frame, and the
// controller gathers her followers there for a second before the player gets her back.
struct Warp {
    enum Banner { none, if_elsewhere, again };  // if_elsewhere: unless it last showed the area that she leaves

    RoomName room;  // the current one enters it anew
    double x = 0, y = 0;
    Facing facing = Facing::as_before;
    int walk_layer = -1;  // -1: unchanged
    bool suit_off = false;
    bool room_music = false;  // after a scene that had a music of its own
    Banner banner = none;
    bool regroup = false;       // her followers are called anew
    bool shown = false;         // she and they come into sight again
    bool hidden = false;        // nobody is seen there: dives, scenes
    bool replaces = false;      // a scene may take the place of a warp that was asked for earlier in this frame
    bool curtain_ends = false;  // the slow fade to black is gone with the old room
};
// False, and nothing happens, when somebody else already leaves the room in this frame.
bool warp(const Warp& to);
// Where a warp of the map leads: its targetRoom, targetX, targetY, directionface and value.
Warp warp_of(const Instance& door);
void give_width(Instance& door);  // that of a doorway, where the map has a bare point
// To where she came from, by the very step that brought her in: such a door is a wall until she lets go or turns.
bool takes_back(const Instance& door);

// Another spot of the same room, behind a fade to black. Ask on every frame of contact; she is held there for
// half a second and then free.
struct Teleport {
    double x = 0, y = 0;
    int walk_layer = -1;
    void (*there)() = nullptr;  // on every frame in which she is held
    bool slow = false;
};
void teleport(const Teleport& to);

// Turns her on foot; flying she keeps her drift. An indoor room that takes the suit off turns her the same way.
void turn(Facing way);
