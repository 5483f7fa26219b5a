#pragma once
#include "battle/combos/table.h"
#include "battle/engine/ally.h"

// The hits of a running combo: each adds to the number on the panel, and the enemy loses the sum once, when the script
// is over or when it says so. Plot armour, support bonuses and shares for others do not touch it.
struct ComboBlow {
    Ally& ally;
    int combo;
    ComboInput input;
    int hits = 0;
    double sum = 0;
    bool dealt = false;

    ComboBlow(Ally& who, int number);
    void hit();   // shakes, shows it, critical or not, and sounds
    void deal();  // to the target, or to all
};

// A sky that covers the room behind the fighters. It fades in, and out when it is told to or the script is over.
class Backdrop {
  public:
    explicit Backdrop(Kind sky);
    ~Backdrop() { fade(); }
    void fade() const;
    Backdrop(const Backdrop&) = delete;

  private:
    Handle it_;
};

// How a combo plays: a row and a script, in a file of their own. What makes it and what it deals stands in table.cpp.
struct Combo {
    int number = 0;
    Aim aim = Aim::chosen;
    Staging stage = {};
    int voice = 0;
    Sprite pose = {};                                         // that she takes when she speaks
    enum Opening { anchor, clink, silent } opening = anchor;  // what sounds before it
    double meter = 0;                                         // that is left
    bool counts = true;                                       // in the battle's count of combos
    Weapon weapon = Weapon::other;
    Script<> (*play)(Ally&, ComboBlow&) = nullptr;
};
struct Combos {
    Combos(std::initializer_list<Combo> rows);
};
