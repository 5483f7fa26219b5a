#pragma once
#include "battle/engine/enemy.h"
#include "runtime/world.h"

// What several attacks use.

struct Passer : Instance {  // flies past and is gone
    void step() override {
        if (x < view.x - 60 || x > view.x + view.width + 400) destroy(*this);
    }
};

// Somebody else acts in his place; he is back however the attack ends.
class Hidden {
  public:
    explicit Hidden(Instance& who) : who_(who) { who.visible = false; }
    ~Hidden() { who_->visible = true; }
    Hidden(const Hidden&) = delete;

  private:
    Handle who_;
};
// Stands there as long as the script that holds it.
struct Guest {
    Handle it;
    ~Guest() { destroy(it); }
};
// He runs under the floor: only his shape stays where he stood, and one sees it heave along the row above him.
struct Under {
    Hidden himself;
    Guest shape, wake;
    Under(const Attacker& t, Sprite shape, Sprite wake);
};

// Only as far as there are panels.
void on_the_grid(Painter& paint, const Instance& it);

// For things that know only themselves: of whoever has the turn.
inline std::size_t tier_now() {
    return battle.enemy() < 0 ? 0 : static_cast<std::size_t>(battle.foes[battle.enemy()].tier());
}
inline Attacker attacker_now() { return {std::max(0, battle.enemy()), static_cast<int>(tier_now())}; }
// Hurts nobody, but tells where something will. The players who measure how hard a fight is look at what strikes.
inline Handle sign(const Attacker& t, Handle it, unsigned panels) {
    return t.danger(*it, {.strikes = panels, .live = above(999)});
}
// The member stands ready again, and in this turn no shield goes up any more.
void too_late(const Attacker& t);
// A panel glows, quicker at a higher rate, then it bursts.
void plant(Attacker& t, int panel, double rate = 1);
// How long a thing is seen before it strikes.
inline int notice(const Attacker& t) { return t.by(std::array{45, 35, 25}); }
// The rate at which the pictures before the first that strikes take so many frames.
inline double rate_until(const Instance& it, double strikes, double time, double after = 1) {
    return it.frame < strikes ? strikes / info(it.sprite).speed / time : after;
}
// It strikes with this picture, and goes on at another rate.
template <int strikes, int after = 1>
struct Announced : Once {
    double time = notice(attacker_now());
    void step() override { rate = rate_until(*this, strikes, time, after); }
};
// The same, with marks that lie on the floor.
template <int strikes, int after = 1>
struct Marked : Announced<strikes, after> {
    void step() override {
        Announced<strikes, after>::step();
        this->depth = this->frame < strikes ? battle.victim().tile->depth - 1 : -this->y;
    }
};

// Fights against the clock: when no turn is left, nobody is.
Script<> out_of_time(Attacker& t);

// Beams hold over all lanes but the safe one while the panels blink, 30 frames; then they run up to a picture.
Script<> burn_lanes(Attacker& t, Kind beam, int safe, Range live, double until_picture);
// Blocks of 2 x 2 panels: 1 and 2 below, 3 and 4 above, from the left. A thing over one stands on its lower row.
unsigned block(int number);
Handle over_block(const Attacker& t, Kind what, int number);
// A blast over a block is over with its animation; one that hurts once shows a clash.
Script<> blast(Attacker& t, Kind what, int block, Range live, bool once = false);
