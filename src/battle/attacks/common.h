#pragma once
#include "battle/engine/enemy.h"
#include "runtime/world.h"

// Parts that several attacks of the enemies share.

struct Passer : Instance {  // flies past the party member and is destroyed outside the view
    void step() override {
        if (x < view.x - 60 || x > view.x + view.width + 400) destroy(*this);
    }
};

// Hides an instance while another one acts in its place. The destructor shows it again, however the attack ends.
class Hidden {
  public:
    explicit Hidden(Instance& who) : who_(who) { who.visible = false; }
    ~Hidden() { who_->visible = true; }
    Hidden(const Hidden&) = delete;

  private:
    Handle who_;
};
// Holds an instance of a script and destroys it when the script ends.
struct Guest {
    Handle it;
    ~Guest() { destroy(it); }
};
// The enemy runs under the floor and is hidden. `shape`, a faint image of him, stays where he stood. `wake`, a fin or a
// heap of earth, moves along above him.
struct Under {
    Hidden himself;
    Guest shape, wake;
    Under(const Attacker& t, Sprite shape, Sprite wake);
};

// Paints only the part of an instance that lies over the panels of the grid.
void on_the_grid(Painter& paint, const Instance& it);

// The enemy works magic that flies nowhere, such as a seal. His body goes with it as with a throw.
inline void conjure() { battle.turn.throws_in = -1; }

// The tier and the Attacker of the enemy whose turn it is, for code that has no Attacker at hand.
inline std::size_t tier_now() {
    return battle.enemy() < 0 ? 0 : static_cast<std::size_t>(battle.foes[battle.enemy()].tier());
}
inline Attacker attacker_now() { return {std::max(0, battle.enemy()), static_cast<int>(tier_now())}; }
// Marks `it` as an effect that warns of a strike on these floor panels, but hurts nobody itself. The automatic players
// of the tests (driver/player.h) notice the warning only through this call.
inline Handle sign(const Attacker& t, Handle it, unsigned panels) {
    return t.danger(*it, {.strikes = panels, .live = above(999)});
}
// From now on the attacked party member cannot raise the shield in this turn. If not fallen, the member takes the guard
// pose.
void too_late(const Attacker& t);
// Hits the party member, who can evade neither this hit nor any later one of this round.
void strike_surely(const Attacker& t);
// Makes a panel (1 to 9) glow for 50 frames and then burst. `rate` is a factor on the speed.
void plant(Attacker& t, int panel, double rate = 1);
// How many frames a hazard is seen before it strikes.
inline int notice(const Attacker& t) { return t.by(std::array{45, 35, 25}); }
// Returns the `rate` for an instance whose animation must reach its frame `strikes` after `time` frames of the game.
// From then on it returns `after`.
inline double rate_until(const Instance& it, double strikes, double time, double after = 1) {
    return it.frame < strikes ? strikes / info(it.sprite).speed / time : after;
}
// A hazard whose animation reaches its frame `strikes` notice() frames after the start and then runs at rate `after`.
template <int strikes, int after = 1>
struct Announced : Once {
    double time = notice(attacker_now());
    void step() override { rate = rate_until(*this, strikes, time, after); }
    void shine(GlowMap& glow) const override {  // a warning throws no light
        if (frame >= strikes) Once::shine(glow);
    }
};
// An Announced hazard that is a mark on the floor, behind the fighters, until its animation reaches frame `strikes`.
template <int strikes, int after = 1>
struct Marked : Announced<strikes, after> {
    void step() override {
        Announced<strikes, after>::step();
        this->depth = this->frame < strikes ? battle.victim().tile->depth - 1 : -this->y;
    }
};

// Attacks in a fight with a turn limit begin with this script. If no turn is left, the whole party falls.
Script<> out_of_time(Attacker& t);

// Beams appear over all lanes but the lane `safe` (-1: no lane is safe) and stand still for 30 frames while the panels
// blink. Then they burn until their animation reaches `last_frame`.
Script<> burn_lanes(Attacker& t, Kind beam, int safe, Range live, double last_frame);
// A block is a square of 2 x 2 floor panels. Its number: 1 lower left, 2 lower right, 3 upper left, 4 upper right.
// over_block() creates an instance on the lower row of a block.
unsigned block(int number);
Handle over_block(const Attacker& t, Kind what, int number);
// Creates a blast over a block and waits until its animation has ended. `once`: one hit only, with a clash effect.
Script<> blast(Attacker& t, Kind what, int block, Range live, bool once = false);
