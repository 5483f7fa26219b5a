#pragma once
#include "battle/engine/battle.h"
#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "overworld/camera.h"

inline double whole(double value) { return std::floor(value + 0.5); }  // rounds damage
// How much nearer than a fighter things are drawn, in depth: effects on him, then blows that strike him, then signs
// such as "shield lost", then what covers all of these.
constexpr double over_him = 666, blow_over_him = 999, sign_over_him = 2222, far_over_him = 9999;
using depths::over_everybody;

// Damage that is shown first and subtracted from the enemy's HP later.
struct Blow {
    double sum = 0;     // the damage that is shown
    double splash = 0;  // the other enemies lose a share of this damage, see Round::splash
};
// How a skill uses the extra damage OfFight::bonus. once: one hit uses it up. each_hit: every hit gets it, and it is
// kept. never: the skill does not use it.
enum class Bonus { once, each_hit, never };

// The acting party member. The scripts of skills, combos and follow-ups use this struct to hit enemies.
struct Ally {
    Who who = her;
    int slot = 0;  // slot of the target; if that enemy falls, the next one becomes the target
    int skill = 0, level = 1;
    double power = 0;
    Bonus bonus = Bonus::once;
    bool flashes = true;  // a struck enemy blinks
    int staged = 0;       // slot of the enemy who stepped to the middle

    BattleActor& actor() const { return battle.party[who].body(); }
    Foe& foe() const { return battle.foes[slot]; }
    Instance& target() const { return *foe().it; }
    int level_of(int which) const;

    void hit(double power);                   // shows the damage and subtracts it from the enemy's HP at once
    void show(Blow& blow, double power);      // only shows the damage; take() subtracts it from the enemy's HP later
    void add(Blow& blow, double power);       // like show(), but the other enemies also lose a share of OfFight::bonus
    void take(Blow& blow);                    // subtracts all damage shown so far from the enemy's HP
    void show_all(Blow& blow, double power);  // like show(), for the full damage to every standing enemy
    void take_all(Blow& blow);
    void show_shared(Blow& blow, double power);  // like show(), for damage that is divided among the standing enemies
    void take_shared(Blow& blow);
    void share(double amount) const;     // the target loses nothing, the other enemies `amount` * Round::splash HP
    void fell();                         // defeats the enemy: shows and subtracts all the HP that he has left
    void wound(double amount);           // for follow-ups: costs the enemy exactly this much HP, without any bonus
    bool spared() const;                 // the enemy has plot armour, so no hit hurts him
    void gain() const;                   // fills the combo meter as much as one hit does
    void meet(double aside = 16) const;  // puts the party member beside the target at once, `aside` px to the left
    void go_home() const;                // puts the party member back at the home place at once
};
void note_hit(double amount);  // gives the player a title if a hit takes 1000 HP or more, see flags::great_hit

// Shows a hit: the panel with the damage opens, the struck enemies recoil and, with `flashes`, blink. `struck` has a
// bit for each slot. Unless `silent`, one hears it, too.
void show_total(double amount, unsigned struck, bool flashes = true, bool silent = false);
// In an enemy's turn: the party member strikes back, but leaves the enemy at least 1 HP. No other enemy loses anything.
// A `prick` is not heard, and nobody blinks.
void strike_back(int slot, double damage, bool prick = false);
void tell_power(double power, double damage);  // writes both numbers to the log
void flare(int slot);                          // shows flames over the enemy in this slot once
