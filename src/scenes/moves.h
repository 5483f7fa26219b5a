#pragma once
#include <initializer_list>

#include "overworld/warp.h"
#include "runtime/world.h"

class Scene;

// Moves for the figures of a scene. A figure that is not in the room is skipped.

// ---- looks

void show(std::initializer_list<Kind> whom);
void hide(std::initializer_list<Kind> whom);
// The picture of the same figure that faces `way`; `picture` itself if there is none.
Sprite turned(Sprite picture, Facing way);
// Shows the picture of `who` that faces `way`. If one picture has all directions, its frames are down, left, up, right.
void turn(Instance& who, Facing way);
void turn(std::initializer_list<Kind> whom, Facing way);
void turn_to(Instance& who, const Instance& other);
void turn_away(Instance& who, Facing way);  // he does not look at who speaks either, until he is turned again
// Both are seen as one picture, at the feet of `one`, until the scene gives one of them another picture. An enemy whom
// somebody touches is seen as always, and so is everybody of whom the game's owner has a picture.
void touch(Instance& one, Instance& other, Sprite as_one);
void touch_softly(Instance& one, Instance& other, Sprite as_one);  // ghosts do: the picture comes slowly
void lets_go(Instance& one, Instance& other);                      // both are seen as they stand
void stand(Instance& who, Facing way = Facing::as_before);         // stops the animation on its first frame

// ---- moves that a scene calls on every frame: each call is one step; true once the goal is reached

// Walks along one axis to the line at x or y and stops there. A figure that is already past the line stays where it is.
bool walk_right(Instance& who, double x, double speed = 1);
bool walk_left(Instance& who, double x, double speed = 1);
bool walk_up(Instance& who, double y, double speed = 1);
bool walk_down(Instance& who, double y, double speed = 1);
// Walks to a point, around obstacles and other figures. The walk ends when the point is at most speed + 1 px away. If
// the heroine flies, she lands first.
bool walk_to(Instance& who, double x, double y, Facing then = Facing::as_before, double speed = 1);
// Adds `step` to a coordinate on every frame until it reaches `place`; the last step may go a little past it.
bool slid_to(double& now, double place, double step);
// Makes several moves at the same time. True once all have reached their goals: together({walk_to(...), walk_to(...)})
bool together(std::initializer_list<bool> there);

// `us` is the heroine and her followers, for example in hide(us). `party` calls `act` for each of them; true if `act`
// was true for all.
inline constexpr std::initializer_list<Kind> us = {"obj_char_player", "obj_viriv_follow", "obj_dereze_follow"};
template <class F>
bool party(F act) {
    bool all_there = true;
    each(us, [&](Instance& it) { all_there &= act(it); });
    return all_there;
}

// A chapter changes rooms behind a black curtain, which stays down until the next scene lifts it:
//   passing(5, lift_curtain), ... once(520, drop_curtain), hold(525, curtain_down, [](Scene& s) {
//       s.end({.story = 30, .frozen = true}), next_room({.room = "rm_13_vss_east_dock", .x = 494, .y = 154}); }),
void lift_curtain();
void drop_curtain();
bool curtain_down();
void elsewhere(RoomName room, double x, double y);  // changes the room and hides the heroine and her followers
void next_room(Warp to);                            // changes the room; the heroine is visible there unless `to.hidden`

bool mission_told();  // slides the banner "mission complete" in and plays its jingle; true: the banner has arrived
bool mission_gone();  // slides the banner out after the jingle; true: the banner is gone

// Camera moves. The camera follows the Runner, an invisible instance, and these functions move that instance.
void mark_view();                    // puts the runner where the heroine is; the camera follows the runner
void view_from_her(Scene& placed);   // the same, but with the instance of a placed scene instead of the runner
void view_from(double x, double y);  // puts the runner at this point; the camera follows the runner
// Slides the runner towards `to`. True once the runner's y, or its x if `across` is true, is less than 1 px away.
bool view_slid(const Instance& to, bool across = false);
bool view_back(bool across = false);
bool view_moved(double x, double y, double speed = 0.5);

void goes_home(double x, double y);  // a wisp of light rises from this point, as a sign that a lost soul is free

// ---- bubbles with a sign such as "!" or "...", over a figure's head

constexpr Vec over_head{2, -36};
void bubble(const Instance& who, Kind kind, Vec at);  // at: offset in px from the feet of `who`
void exclaim(const Instance& who);
void exclaim_straight(const Instance& who);  // centred over the head, not 2 px to the right
void exclaim_high(const Instance& who);
void exclaim_low(const Instance& who);  // for who stands before somebody tall, whose face stays free
void ponder(const Instance& who);
void ponder_low(const Instance& who);
void smile(const Instance& who);
