#pragma once
#include "battle/engine/enemy.h"

// What several attacks use.

// Somebody else acts in his place; he is back however the attack ends.
class Hidden {
  public:
    explicit Hidden(Instance& who) : who_(who) { who.visible = false; }
    ~Hidden() { who_->visible = true; }
    Hidden(const Hidden&) = delete;

  private:
    Handle who_;
};
// Until his animation has played to its end, once.
inline auto played(Handle who) { return reaches(who, info(who->sprite).frames); }

// For things that know only themselves: of whoever has the turn.
inline std::size_t tier_now() {
    return battle.enemy() < 0 ? 0 : static_cast<std::size_t>(battle.foes[static_cast<std::size_t>(battle.enemy())].tier());
}
// How long marked panels blink before they are struck.
inline int notice(const Attacker& t) { return t.by(std::array{45, 35, 25}); }

// Fights against the clock: when no turn is left, nobody is.
Script<> out_of_time(Attacker& t);
