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
void turn(Instance& who, Facing way);  // sets the picture that faces `way`, or one of 4 frames: down, left, up, right
void turn(std::initializer_list<Kind> whom, Facing way);
void turn_to(Instance& who, const Instance& other);
void stand(Instance& who, Facing way = Facing::as_before);  // stops the animation on its first frame

// ---- moves that a scene waits for: true if the goal is already reached, otherwise one step towards it

// Walks along one axis to the line at x or y and stops there. A figure that is already past the line stays where it is.
bool walk_right(Instance& who, double x, double speed = 1);
bool walk_left(Instance& who, double x, double speed = 1);
bool walk_up(Instance& who, double y, double speed = 1);
bool walk_down(Instance& who, double y, double speed = 1);
// Walks to a point, around obstacles and other figures. It is reached at a distance of speed + 1 px. A flying heroine
// lands first.
bool walk_to(Instance& who, double x, double y, Facing then = Facing::as_before, double speed = 1);
// Adds `step` to a coordinate on every frame until it reaches `place`; the last step may go a little past it.
bool slid_to(double& now, double place, double step);
// Several moves at the same time, until all have reached their goals: together({walk_to(...), walk_to(...)})
bool together(std::initializer_list<bool> there);

// The heroine and her followers, as in hide(us). `party` calls `act` for each of them; true if `act` was true for all.
inline constexpr std::initializer_list<Kind> us = {"obj_char_player", "obj_viriv_follow", "obj_dereze_follow"};
template <class F>
bool party(F act) {
    bool all_there = true;
    each(us, [&](Instance& it) { all_there &= act(it); });
    return all_there;
}

bool faded(double cover, double pace);     // moves the opacity of the black cover to `cover` by `pace` per frame
bool whitened(double cover, double pace);  // the same for the white cover

// A chapter changes rooms behind a black curtain, which stays down until the next scene lifts it:
//   passing(5, lift_curtain), ... once(520, drop_curtain), hold(525, curtain_down, [](Scene& s) {
//       s.end({.story = 30, .frozen = true}), next_room({.room = "rm_13_vss_east_dock", .x = 494, .y = 154}); }),
void lift_curtain();
void drop_curtain();
bool curtain_down();
void elsewhere(RoomName room, double x, double y);  // changes the room and hides the heroine and her followers
void next_room(Warp to);                            // changes the room; the heroine is visible there unless `to.hidden`

bool mission_told();  // the banner "mission complete" has slid in, with its jingle
bool mission_gone();  // the banner has slid out again, after the jingle

// Camera moves. The camera follows the runner, which slides from the heroine to another figure and back.
void mark_view();                    // the camera follows the runner, which starts at the heroine
void view_from_her(Scene& placed);   // the same as mark_view() for a placed scene: the camera follows its instance
void view_from(double x, double y);  // the camera follows the runner, which starts at this point
// True when the camera has reached `to`: if `across`, only its x counts, otherwise only its y.
bool view_slid(const Instance& to, bool across = false);
bool view_back(bool across = false);
bool view_moved(double x, double y, double speed = 0.5);

void goes_home(double x, double y);  // shows a wisp of light that rises from here: a lost soul is set free

// ---- bubbles with a sign, over a figure's head

constexpr Vec over_head{2, -36};
void bubble(const Instance& who, Kind kind, Vec at);  // at: offset in px from the feet of `who`
void exclaim(const Instance& who);
void exclaim_straight(const Instance& who);  // centred over the head, not 2 px to the right
void exclaim_high(const Instance& who);
void ponder(const Instance& who);
void smile(const Instance& who);
