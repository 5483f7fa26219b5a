#pragma once
#include "battle/engine/ally.h"

// What several skills and combos do.

// She throws something from where she stands; it is gone when it gets there, and she holds still.
//     co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
Script<> toss(Ally& ally, Kind what, Vec aim, double depth);
bool chance(double percent);  // a roll from 1 to 100
// An effect in front of somebody, where he stands or so many pixels up.
Handle burst(Sprite look, const Instance& on, double nearer = 9999, double up = 0);

// As long as it lives, light is drawn in from all around, ever more of it.
class Gathering {
  public:
    Gathering(Vec at, double depth, std::uint32_t colour);
    ~Gathering();
    Gathering(const Gathering&) = delete;

  private:
    Handle it_;
};

// In the middle: she charges a ball, it flies at the enemy and bursts on him.
Script<> shoot(Ally& ally, Sprite ball, std::uint32_t tint = 0xffffff);

// She dashes at the enemy from where she stands, up to the moment in which her blade lands; then she leaps home,
// and may get ready for another slash.
Script<> dash(Ally& ally);
Script<> leap_back(Ally& ally);
Script<> ready_again(Ally& ally);

// Up, and down on the enemy in a spin, see Spin: `spins` comes in each of its frames, `hit` with a press in time.
Script<> dive(Ally& ally, Sprite spinning, void (*spins)(Ally&, void* sum, bool hit), void* sum, double rate = 1);

// With an arm raised she holds still.
Script<> raise_arm(Ally& ally);

// Out of a cloud of dust, with the blade ready.
void draw_blade(BattleActor& who, Sprite pose);

// Every fifth frame leaves an afterimage.
struct Trail {
    const Ally& of;
    Kind image;
    int frames = 0;
    void step();
};
// Level with the floor, up to so far in front of the staged enemy.
Script<> dash_along(Ally& ally, double short_of, double speed, Trail& trail);

// So many frames, in which an animation stops at this picture.
Script<> rest_at(Instance& who, double picture, int frames);

// Something that a script brings along: gone when the script is over, also when the battle is won in the middle of it.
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

// A cheesecake bomb with its countdown, under a glow that grows as long as it burns; and its pieces.
void draw_cake(Painter& paint, const Instance& cake, int countdown, int burning);
void scatter_cake(const Instance& cake);

// The member is drawn in front of all others until the turn is over, or as long as InFront lives.
Handle bring_to_front(const Ally& ally);
class InFront {
  public:
    explicit InFront(const Ally& ally);
    ~InFront() { destroy_copy(); }
    double depth() const { return copy_->depth; }
    InFront(const InFront&) = delete;

  private:
    void destroy_copy() const;
    Handle copy_;
};
