#pragma once
#include "battle/engine/skill.h"

// Moves that several skills and combos share.

// The heroine throws something at the place `aim`, where it vanishes. She then stays in the last pose of the throw.
//     co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
Script<> toss(Ally& ally, Kind what, Vec aim, double depth);
bool chance(double percent);  // true if a random number from 1 to 100 is not above `percent`
// Shows an effect at the instance `on`, or `up` px above. `nearer`: how far in front of `on` it is drawn, in depth.
Handle burst(Sprite look, const Instance& on, double nearer = far_over_him, double up = 0);

// As long as a Gathering exists, streaks of light fly to its position from all sides, more and more of them.
class Gathering {
  public:
    Gathering(Vec at, double depth, std::uint32_t colour);
    ~Gathering();
    Gathering(const Gathering&) = delete;

  private:
    Handle it_;
};

// The heroine charges a ball of light for `charges` frames, or with `while_heard` until the sound of charging ends.
// Then the ball flies at the enemy and bursts. The heroine and the enemy must already stand in the middle of the view,
// see Aim::staged.
constexpr int while_heard = 0;
Script<> shoot(Ally& ally, Sprite ball, std::uint32_t tint = 0xffffff, int charges = 156);

// Three parts of the gunsaber's attack: the heroine dashes at the enemy until her blade hits, leaps back to her place,
// and gets ready for another slash.
Script<> dash(Ally& ally);
Script<> leap_back(Ally& ally);
Script<> ready_again(Ally& ally);

// The heroine flies up and spins over the enemy while the prompt Spin is open. In each frame of the prompt `spins` is
// called, with `hit` set if the player has just pressed at the right moment. `sum`: data of the caller for `spins`.
Script<> dive(Ally& ally, Sprite spinning, void (*spins)(Ally&, void* sum, bool hit), void* sum, double rate = 1);

// The heroine raises an arm and stays in that pose.
Script<> raise_arm(Ally& ally);

// Shows a party member in a pose with a drawn blade, in a cloud of dust.
void draw_blade(BattleActor& who, Sprite pose);

// Leaves an afterimage of a party member behind in every fifth frame. The script calls step() in each frame.
struct Trail {
    const Ally& of;
    Kind image;
    int frames = 0;
    void step();
};
// The party member dashes straight to the right, `speed` px a frame, and stops `short_of` px in front of the enemy's
// tile.
Script<> dash_along(Ally& ally, double short_of, double speed, Trail& trail);

// Waits for `frames` frames. If the animation of `who` reaches the frame `picture` meanwhile, it stops there.
Script<> rest_at(Instance& who, double picture, int frames);

// An instance that belongs to a script. It is destroyed with the script, even if the battle is won before its end.
class Prop {
  public:
    Prop(Kind kind, double x, double y, double depth);
    ~Prop();
    Prop(const Prop&) = delete;
    operator Handle() const { return it_; }
    Instance* operator->() const { return &*it_; }

  private:
    Handle it_;
};

// Draws a cheesecake bomb with its countdown. `burning`: for how many frames it has burned; above 0 it glows.
void draw_cake(Painter& paint, const Instance& cake, int countdown, int burning);
void scatter_cake(const Instance& cake);  // pieces of the bomb fly off in all directions

// bring_to_front() draws the acting party member in front of all others until the action is over. InFront does the same
// as long as it exists.
Handle bring_to_front(const Ally& ally);
class InFront {
  public:
    explicit InFront(const Ally& ally);
    ~InFront();
    double depth() const { return copy_->depth; }
    InFront(const InFront&) = delete;

  private:
    Handle copy_;
};
