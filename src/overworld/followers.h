#pragma once
#include "runtime/instance.h"

// Viriv and Dereze walk along the trail that the heroine leaves, 18 and 36 of her steps behind.
struct Follower : Instance {
    int steps_behind = 18;
    double distance = 12, pace = 0.1;  // when they keep behind her instead, see Heroine::loose
    double shadow_frame = 0;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;

  private:
    bool dereze() const;
    void keep_behind();
};
extern const The<Follower> viriv_follower, dereze_follower;

void call_followers();  // whoever is in the party appears where she stands
void send_followers_away();
void regroup();  // both

// Their pictures for one of hers; none where there is no such picture.
Sprite as_viriv(Sprite heroine_like);
Sprite as_dereze(Sprite heroine_like);
