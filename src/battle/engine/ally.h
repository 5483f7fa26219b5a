#pragma once
#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "overworld/camera.h"

inline double whole(double value) { return std::floor(value + 0.5); }  // rounds damage
constexpr double over_him = 666;  // effects are drawn in front of their target by this much depth
using depths::over_everybody;

// Damage that is shown first and taken from the HP of the enemy later.
struct Blow {
    double sum = 0;     // the damage that is shown
    double splash = 0;  // the damage of which the other enemies take a share, see Round::splash
};
// How a skill uses OfFight::bonus. once: added to one hit, then used up. each_hit: added to every hit and kept. never:
// left for another skill.
enum class Bonus { once, each_hit, never };

// The acting party member, as the scripts of skills, combos and follow-ups use it.
struct Ally {
    Who who = her;
    int slot = 0;  // slot of the enemy under the cursor; if he falls, the cursor moves to the next one
    int skill = 0, level = 1;
    double power = 0;
    Bonus bonus = Bonus::once;
    bool flashes = true;  // a struck enemy blinks
    int staged = 0;       // slot of the enemy who stepped to the middle

    BattleActor& actor() const { return battle.party[who].body(); }
    Foe& foe() const { return battle.foes[slot]; }
    Instance& target() const { return *foe().it; }
    int level_of(int which) const { return game.skill_level[who][which]; }

    void hit(double power);                   // shows the damage and takes it from the enemy in the same frame
    void show(Blow& blow, double power);      // shows the damage, but take() takes it from the enemy
    void add(Blow& blow, double power);       // like show(), but the other enemies' share includes the bonus
    void take(Blow& blow);                    // takes all the damage shown so far from the enemy
    void show_all(Blow& blow, double power);  // like show(), for the full damage to every standing enemy
    void take_all(Blow& blow);
    void show_shared(Blow& blow, double power);  // like show(), for damage that is divided among the standing enemies
    void take_shared(Blow& blow);
    void share(double amount) const;     // takes only the share of the other enemies
    void fell();                         // takes all HP that the enemy has left
    void wound(double amount);           // for follow-ups: takes exactly this much, without bonus or combo meter
    bool spared() const;                 // the enemy has plot armour, so no hit hurts him
    void gain() const;                   // fills the combo meter as much as one hit does
    void meet(double aside = 16) const;  // puts the member beside the target at once, `aside` px to the left
    void go_home() const;                // puts the member back at the home place at once
};
void note_hit(double amount);  // sets a flag when a hit takes 1000 HP or more

enum class Aim {
    none,    // no target
    chosen,  // the player picks an enemy, the member acts from home
    staged,  // the player picks an enemy, then member and enemy step to the middle
};
// How a member and the chosen enemy step to the middle of the view.
struct Staging {
    Sprite pose = {};          // picture of the member meanwhile
    bool still = false;        // `pose` stays at its first frame
    double column = 320 / 4.;  // where the member stands, px from the left edge of the view
    bool turns = true;         // the enemy turns to the member
};
// How a skill plays. Each skill has a file of its own with this row and its script. Its cost and power are in
// skills/table.cpp.
struct Skill {
    Who who = her;
    int number = 0;
    Aim aim = Aim::chosen;
    Staging stage = {};
    int voice = 0, recovery = 60;
    Weapon weapon = Weapon::other;
    Script<> (*play)(Ally&) = nullptr;
    Bonus bonus = Bonus::once;
    bool flashes = true;
    Told told = nullptr;
};
struct Skills {
    Skills(std::initializer_list<Skill> rows);
};
const Skill& skill(Who who, int number);

// An extra action that a support skill or an item has armed. It plays after the member's own action, see
// OfFight::armed.
struct FollowUp {
    int number = 0;  // 1 to 8; the lowest armed number plays first
    Aim aim = Aim::chosen;
    Script<> (*play)(Ally&) = nullptr;
    bool lasts = false, lasts_for_him = false;  // stays armed when the round ends, for both members or only for Dereze
};
struct FollowUps {
    FollowUps(std::initializer_list<FollowUp> rows);
};
const FollowUp* follow_up(int number);

// Plays a whole skill: the choice of the target, the steps to the middle, the skill's own script, the way back. Combos
// and follow-ups use the functions below directly.
Script<> skill_turn(Ally& ally, const Skill& how);
Script<> choose_target(Ally& ally);
// The member and the chosen enemy step to the middle of the view, face to face, and later back.
class Meeting {
  public:
    Meeting(Ally& ally, const Staging& stage) : ally_(ally), stage_(stage) {}
    Script<> forward();  // ends one frame after both have arrived
    Script<> back();

  private:
    bool gather();
    Ally& ally_;
    Staging stage_;
};
Script<> charge_turn(Ally& ally);

// Shows a hit: the panel with the damage opens, the struck enemies recoil and, with `flashes`, blink. `struck` has a
// bit for each slot.
void show_total(double amount, unsigned struck, bool flashes = true);
void tell_power(double power, double damage);  // writes both numbers to the log
void flare(int slot);                          // shows flames over the enemy in this slot once

// The Cheesecake Bomb. Only one can stand on the battlefield. It moves and explodes by itself, but the engine counts it
// down, before the first action of a round.
struct Bomb : Instance {
    int countdown = 4;
    double rest = 0;     // y of the bomb while it is counted down
    bool spent = false;  // it has exploded, and all its damage is done
};
extern const The<Bomb> bomb;
