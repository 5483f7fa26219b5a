#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Viriv and Dereze walk along the trail that the heroine leaves, 18 and 36 of her steps behind.
struct Follower : Instance {
    int steps_behind = 18;
    double distance = 12, pace = 0.1;  // when they keep behind her instead, see Heroine::loose
    double shadow_frame = 0;
    bool off_trail = false;  // stands where a talk or a scene left him, and comes after her once she is ahead

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    Vec goes_to() const { return aside_ == Vec{} ? Vec{x, y} : aside_; }  // during a talk

  private:
    Vec aside_;      // during a talk: where nobody hides anybody,
    Vec seen_from_;  // as long as the heroine stands here
    Sprite looks_;   // as she does then
    int waits_ = 0;  // until she has passed, for so many frames; 0: he comes after her

    bool dereze() const;
    void wear(Sprite hers);
    void walk_as_she_does();
    void stand();
    void amble();                   // while she stands
    bool go(Vec to, double speed);  // looks where he goes; true once he is there
    void keep_behind();
    void come_into_view();
    void come_after();
    void make_way();
    void hang_beside();
    Vec free_place(Vec her) const;
};
extern const The<Follower> viriv_follower, dereze_follower;

void call_followers();  // whoever is in the party appears where she stands
void send_followers_away();
void regroup();        // both stand where she stands
void back_on_trail();  // at once, whatever kept them away from it
void keep_places();    // they stay where they are until she walks

// Viriv gets narrower, to 0, or wider again, to 1. True when it is done, or nobody is there.
bool viriv_narrows(double to, double step = 0.1);

// Their pictures for one of hers; none where there is no such picture.
Sprite as_viriv(Sprite heroine_like);
Sprite as_dereze(Sprite heroine_like);
