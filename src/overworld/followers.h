#pragma once
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"

// Viriv and Dereze walk along the trail that the heroine leaves, 18 and 36 of her steps behind.
struct Follower : Instance {
    int steps_behind = 18;
    // Used only while Heroine::loose is true. distance: px behind the person who walks ahead; pace: the part of the
    // remaining way to that place, 0 to 1, that the follower walks in each frame.
    double distance = 12, pace = 0.1;
    double shadow_frame = 0;
    // True: a talk, a scene or a flight has taken the follower off the heroine's trail. The follower goes back to the
    // trail once the heroine is far enough away.
    bool off_trail = false;
    bool looks_at_her = false;  // until the talk ends; otherwise the follower looks the same way as the heroine

    bool on_foot() const;  // Dereze, and Viriv in disguise
    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    Vec drawn_aside() const override;
    Vec goes_to() const { return aside_ == Vec{} ? Vec{x, y} : aside_; }  // where the follower walks to during a talk

  private:
    Vec aside_;      // place during a talk, where the follower hides nobody; {}: none chosen
    Vec next_;       // where the follower walks first on the way there
    Vec seen_from_;  // where the heroine stood when aside_ was chosen
    Sprite looks_;   // a picture of the heroine who looks as the follower shall look there
    int waits_ = 0;  // frames that the follower has waited for the heroine to walk past; 0: walks after her

    bool dereze() const;
    bool behind_her() const;  // in the same place, so that one sees only her
    void appear();            // in the right depth, and as wide as the others
    void stand_as_posed();    // while a scene moves the followers
    void come_into_view();    // in a talk
    void choose_place();
    void keep_behind();  // while Heroine::loose is true
    void come_after();   // back to the trail
    void walk_on_trail();
    void make_way();
    void hang_beside();  // in flight

    void wear(Sprite hers);  // the follower's own picture that matches this one of the heroine
    void walk_as_she_does();
    void stand();
    void amble();                   // plays the walking animation, even while the heroine stands still
    bool go(Vec to, double speed);  // one step towards `to`; true: the follower is there
};
extern const The<Follower> viriv_follower, dereze_follower;

void call_followers();  // creates, where the heroine stands, those followers who are in the party
void send_followers_away();
// After a scene: followers whom the player sees stay where they are until the heroine walks. All others are created
// again where she stands.
void regroup();
void back_on_trail();  // the followers walk along the heroine's trail again, at once
void keep_places();    // the followers stay where they are until the heroine walks
// Where a follower stands during a talk, so that the player sees everybody (talk_places.cpp).
Vec place_in_talk(const Follower& who);
// Where somebody of the party walks next who is on the way to `to`: round the others, not through them.
Vec walks_round(Vec here, Vec to, const std::vector<Vec>& others);
// For a talk that begins in this frame and is among the three: the heroine turns to Dereze, and both followers to her.
void face_each_other();

// Changes Viriv's width by `step` towards `to`: 0 is invisible, 1 normal. True: the width is reached, or Viriv is away.
bool viriv_narrows(double to, double step = 0.1);
