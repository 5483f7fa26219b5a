#pragma once
#include <initializer_list>

#include "overworld/warp.h"
#include "runtime/world.h"

class Scene;

// What the people of a scene do. Whoever is not there does nothing.

// ---- looks

void show(std::initializer_list<Kind> whom);
void hide(std::initializer_list<Kind> whom);
Sprite turned(Sprite picture, Facing way);  // the same figure, facing another way; itself without such a picture
void turn(Instance& who, Facing way);       // by its pictures, or by frame: down, left, up, right
void turn(std::initializer_list<Kind> whom, Facing way);
void turn_to(Instance& who, const Instance& other);
void stand(Instance& who, Facing way = Facing::as_before);  // still, on the first picture

// ---- what scenes wait for: each asks "there already?" first and moves otherwise, as the frame counts expect

// To a line, in their walking picture; there they stand still. Whoever is past it already stays.
bool walk_right(Instance& who, double x, double speed = 1);
bool walk_left(Instance& who, double x, double speed = 1);
bool walk_up(Instance& who, double y, double speed = 1);
bool walk_down(Instance& who, double y, double speed = 1);
// To a point, which is near enough within speed + 1 pixels: straight, or round whatever and whoever stands there.
// The heroine lands first.
bool walk_to(Instance& who, double x, double y, Facing then = Facing::as_before, double speed = 1);
// Several at once, until the last one is there: together({walk_to(...), walk_to(...)})
bool together(std::initializer_list<bool> there);

// The heroine and whoever follows her: hide(us). With `party`, true when it is true of each.
inline constexpr std::initializer_list<Kind> us = {"obj_char_player", "obj_viriv_follow", "obj_dereze_follow"};
template <class F>
bool party(F act) {
    bool all_there = true;
    each(us, [&](Instance& it) { all_there &= act(it); });
    return all_there;
}

bool faded(double cover, double pace);     // the black cover
bool whitened(double cover, double pace);  // the white one

// A chapter goes from room to room in the dark, which lasts until the next scene lifts it:
//   passing(5, lift_curtain), ... once(520, drop_curtain), hold(525, curtain_down, [](Scene& s) {
//       s.end({.story = 30, .frozen = true}), next_room({.room = "rm_13_vss_east_dock", .x = 494, .y = 154}); }),
void lift_curtain();
void drop_curtain();
bool curtain_down();
void elsewhere(RoomName room, double x, double y);  // nobody is seen there but its own people
void next_room(Warp to);                            // the view is there as ever, and the heroine unless hidden

bool mission_told();  // "mission complete" slides in with its jingle
bool mission_gone();  // and out when that is over

// The runner is the mark that the view follows: from the heroine to somebody and back to her.
void mark_view();
void view_from_her(Scene& placed);                        // the same for a scene with a mark of its own
void view_from(double x, double y);                       // without her
bool view_slid(const Instance& to, bool across = false);  // across: the way to the side tells when it is there
bool view_back(bool across = false);
bool view_moved(double x, double y, double speed = 0.5);

void goes_home(double x, double y);  // a thread of light rises from here: somebody who was lost

// ---- bubbles, over somebody's head

constexpr Vec over_head{2, -36};
void bubble(const Instance& who, Kind kind, Vec at);  // begins there, from whose it is
void exclaim(const Instance& who);
void exclaim_straight(const Instance& who);  // not a little to the side
void exclaim_high(const Instance& who);
void ponder(const Instance& who);
void smile(const Instance& who);
