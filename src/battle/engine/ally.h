#pragma once
#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "overworld/camera.h"

inline double whole(double value) { return std::floor(value + 0.5); }  // how all damage is rounded
constexpr double over_him = 666;  // so much nearer than whoever something happens to
using depths::over_everybody;

// Damage whose number shows before the enemy loses it.
struct Blow {
    double sum = 0;     // the number
    double splash = 0;  // what the others take their share of
};
// A support bonus adds to one hit and is gone, adds to each hit of the battle, or waits for another skill.
enum class Bonus { once, each_hit, never };

// The member who acts, as the scripts of skills, combos and follow-ups see it.
struct Ally {
    Who who = her;
    int slot = 0;  // the enemy under the cursor; it moves on when he falls
    int skill = 0, level = 1;
    double power = 0;
    Bonus bonus = Bonus::once;
    bool flashes = true;  // whom he strikes blinks
    int struck = 0;       // who was staged

    BattleActor& actor() const { return battle.party[who].body(); }
    Foe& foe() const { return battle.foes[slot]; }
    Instance& target() const { return *foe().it; }
    int level_of(int which) const { return game.skill_level[who][which]; }

    void hit(double power);                   // number, flash and loss in one frame
    void show(Blow& blow, double power);      // the number alone; the loss comes with take()
    void add(Blow& blow, double power);       // one of several numbers
    void take(Blow& blow);                    // their one loss
    void show_all(Blow& blow, double power);  // every enemy that stands
    void take_all(Blow& blow);
    void show_shared(Blow& blow, double power);  // every enemy takes his part of it
    void take_shared(Blow& blow);
    void share(double amount) const;     // what the others take of a hit on one
    void fell();                         // all that he has left
    void wound(double amount);           // this much and nothing around it: follow-ups
    bool spared() const;                 // plot armour: nothing hurts him now
    void gain() const;                   // the combo meter rises as with a hit
    void meet(double aside = 16) const;  // the next slash: she stands beside the target at once
    void go_home() const;                // and at her own place again
};
void note_hit(double amount);  // the first great one is remembered

enum class Aim {
    none,    // no target
    chosen,  // the player picks an enemy, the member acts from home
    staged,  // and both step to the middle
};
// How the two step to the middle.
struct Staging {
    Sprite pose = {};          // the member's
    bool still = false;        // its first picture only
    double column = 320 / 4.;  // where the member stands, from the left edge of the view
    bool turns = true;         // the enemy turns to the member
};
// How a skill plays: a row and a script, in a file of their own. What it costs and deals stands in skills/table.cpp.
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
double power_of(Who who, int number);  // see skills/table.cpp
int cost_of(Who who, int number);

// What a support skill or an item has armed: it runs after the member's own action, see Fight::of[who].armed.
struct FollowUp {
    int number = 0;  // 1 to 8, the first come first
    Aim aim = Aim::chosen;
    Script<> (*play)(Ally&) = nullptr;
    bool lasts = false, lasts_for_him = false;  // stays armed when the round ends
};
struct FollowUps {
    FollowUps(std::initializer_list<FollowUp> rows);
};
const FollowUp* follow_up(int number);

// The whole of an action, with all that skills share. Combos and follow-ups put theirs together from the same.
Script<> skill_turn(Ally& ally, const Skill& how);
Script<> choose_target(Ally& ally);
class Meeting {  // both step to the middle of the view, face to face, and back
  public:
    Meeting(Ally& ally, const Staging& stage) : ally_(ally), stage_(stage) {}
    Script<> forward();  // what comes next runs in the frame after the arrival
    Script<> back();

  private:
    bool gather();
    Ally& ally_;
    Staging stage_;
};
Script<> charge_turn(Ally& ally);

// A hit is seen: the panel with the damage opens, these enemies (bits) recoil and blink.
void show_total(double amount, unsigned struck, bool flashes = true);
void tell_power(double power, double damage);  // to the log
void flare(int slot);                          // flames lick over him once

// The one bomb that may stand on the field. It is dropped, moves and explodes by itself; the engine lets it tick
// before the first action of a round.
struct Bomb : Instance {
    int countdown = 4;
    double rest = 0;     // its y while it ticks
    bool spent = false;  // it has exploded, and all its damage is done
};
extern const The<Bomb> bomb;
