#pragma once
#include "battle/engine/enemy.h"
#include "runtime/world.h"

// What several attacks use.

struct Once : Instance {  // is over with its animation
    void animation_end() override { destroy(*this); }
};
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
// Until his animation has played to its end, once.
inline auto played(Handle who) { return reaches(who, info(who->sprite).frames); }

// For things that know only themselves: of whoever has the turn.
inline std::size_t tier_now() {
    return battle.enemy() < 0 ? 0 : static_cast<std::size_t>(battle.foes[battle.enemy()].tier());
}
inline Attacker attacker_now() { return {battle.enemy(), static_cast<int>(tier_now())}; }
// What still comes marks the panels that it will strike; now, or in every frame up to this time.
void mark_what_comes(const Attacker& t);
Script<> marked_until(Attacker& t, Clock& clock, int time);
// The member stands ready again, and in this turn no shield goes up any more.
void too_late(const Attacker& t);
// A panel glows, quicker at a higher rate, then it bursts.
void plant(Attacker& t, int panel, double rate = 1);
// How long marked panels blink before they are struck.
inline int notice(const Attacker& t) { return t.by(std::array{45, 35, 25}); }

// Fights against the clock: when no turn is left, nobody is.
Script<> out_of_time(Attacker& t);

// Beams hold over all lanes but the safe one while the panels blink, 30 frames; then they run up to a picture.
Script<> burn_lanes(Attacker& t, Kind beam, int safe, Range live, double until_picture);
// A blast over 2 x 2 panels: block 1 and 2 below, 3 and 4 above, from the left. It is over with its animation; one
// that hurts once shows a clash.
Script<> blast(Attacker& t, Kind what, int block, Range live, bool once = false);
