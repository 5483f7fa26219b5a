#pragma once
#include "overworld/looks.h"
#include "runtime/instance.h"

// A change to another room, by a door, pad, lift or dive, or in a scene.
//   warp({.room = "rm_48_oceanus_2", .x = 342, .y = 220, .facing = Facing::down, .suit_off = true});
// The rest of the frame still runs in the old room. In the new room the heroine stands still for a second, while
// run/conductor.cpp puts her followers beside her.
struct Warp {
    // again: the banner slides in. if_elsewhere: the banner slides in, unless it last showed the area of the room that
    // the heroine leaves (Place::area_banner).
    enum Banner { none, if_elsewhere, again };

    RoomName room;  // the current room is possible, too: it starts again
    double x = 0, y = 0;
    Facing facing = Facing::as_before;
    int walk_layer = -1;  // one of walk_layers (core/state.h); -1: unchanged
    bool suit_off = false;
    bool room_music = false;  // the room chooses the music again, for example after a scene
    Banner banner = none;
    bool regroup = false;       // the followers are created again beside the heroine
    bool shown = false;         // the heroine and her followers become visible again
    bool hidden = false;        // the heroine and her followers are invisible there
    bool replaces = false;      // replaces another warp() of the same frame
    bool curtain_ends = false;  // a scene's slow fade to black ends when the new room begins
};
// False: nothing happens, because another change of room was already asked for in this frame.
bool warp(const Warp& to);
// Where a warp of the map leads: its targetRoom, targetX, targetY, directionface and value.
Warp warp_of(const Instance& door);
void give_width(Instance& door);  // makes a door as large as a doorway if the map gives it no size
// Whether a door leads back to the room from which the heroine has just come. Such a door stays shut until the player
// releases the direction keys or presses another direction, else she would walk straight back.
bool takes_back(const Instance& door);

// A move to another place in the same room, behind a fade to black. The heroine is held there for half a second. Call
// teleport() in every frame in which she touches the portal.
struct Teleport {
    double x = 0, y = 0;
    int walk_layer = -1;
    void (*there)() = nullptr;  // called in every frame in which the heroine is held
    bool slow = false;
};
void teleport(const Teleport& to);

// ---- the second half of a warp

void stay_here();     // when a game begins: forgets a warp or teleport that was under way
void come_out();      // before the instances of the new room exist: puts the heroine at her place there
void hold_at_spot();  // every frame: keeps the heroine in place for half a second after a teleport()
void gather_party();  // every frame while the heroine arrives in a room: puts her followers beside her
// Every frame: the door behind the heroine works again once the player releases the direction keys or turns her.
void walk_on();
