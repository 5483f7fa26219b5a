#pragma once
#include "battle/combos/list.h"
#include "battle/engine/ally.h"

struct ComboInput {  // the codex asks with the best of everything
    double level = 1, hp = 0, sp = 0, shields = 0, target_hp = 0;
    double combo_ring = 0;                             // 1: she wears it
    std::array<double, skills_each> skill{}, power{};  // levels and powers of the heroine's
    double factor = 1;                                 // of the combo's own small game
    bool critical = false;
    double times(double luck) const { return critical ? luck : 1; }
};
ComboInput combo_input(const Foe& target);

struct ComboHit {  // how a hit is shown
    bool to_all = false;
    enum Odds { no_critical, even, three_in_five } critical = no_critical;
    SoundName sound = {};
    int sound_of = 0;  // which hit; 0: each
    bool stuns = false;
    int burns = 0;    // turns
    int shields = 0;  // for her
};

struct Combo;

// The hits of a running combo: each adds to the number on the panel, and the enemy loses the sum once, when the script
// is over or when it says so. Plot armour, support bonuses and shares for others do not touch it.
struct ComboBlow {
    Ally& ally;
    const Combo& combo;
    ComboInput input;
    int hits = 0;
    double sum = 0;
    bool dealt = false;

    ComboBlow(Ally& who, const Combo& what);
    void hit();   // shakes, shows it, critical or not, and sounds
    void show();  // what it has come to, once more
    void deal();  // to the target, or to all
};

// A sky in front of the room and behind the enemy. It fades in, and out when it is told to or her turn is over.
Handle sky_behind(const Instance& enemy, Kind sky, const Instance& at);
void fade(Handle sky);

// All that a combo is: what makes it, what it deals, what the codex says, how it plays. A row and a script, in a file
// of their own.
struct Combo {
    int number = 0;                           // its place in the codex; a new one comes last
    int name = 0, uses = 0;                   // a text; a flag: 1 it is known, then how often it was used
    Few<std::array<int, 3>, 4> recipes = {};  // the first is the one that the codex tells
    int third = 0;                            // or a text in place of its last skill
    Few<int, 2> words = {};                   // texts of the codex
    int hits = 0;                             // at most
    double (*damage)(const ComboInput&, int hit) = nullptr;  // hits count from 1; all beyond the last are like it
    double best_factor = 1;                                  // of its own small game
    ComboHit look = {};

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
const Combo& combo_row(int number);
