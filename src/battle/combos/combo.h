#pragma once
#include "battle/combos/list.h"
#include "battle/engine/meeting.h"

struct ComboInput {  // what a combo's damage can depend on; the codex uses the best possible values
    double level = 1, hp = 0, sp = 0, shields = 0, target_hp = 0;
    double combo_ring = 0;                             // 1 if the heroine wears the combo ring, else 0
    std::array<double, skills_each> skill{}, power{};  // level and power of each skill of the heroine
    double factor = 1;                                 // set by combos in which the player can raise the damage
    bool critical = false;
    double times(double luck) const { return critical ? luck : 1; }
};
ComboInput combo_input(const Foe& target);

struct ComboHit {  // what each hit of a combo shows and does besides its damage
    bool to_all = false;
    enum Odds { no_critical, even, three_in_five } critical = no_critical;
    SoundName sound = {};
    int sound_of = 0;  // the number of the hit that has the sound, from 1; 0: every hit
    bool stuns = false;
    int burns = 0;    // for how many rounds the enemies burn
    int shields = 0;  // how many shields the heroine gains
};

struct Combo;

// Adds up the damage of a combo's hits. The enemy loses it all at once, when the combo's script calls deal() or has
// ended. Support skills and the plot armour of an enemy do not change the damage of combos.
struct ComboBlow {
    Ally& ally;
    const Combo& combo;
    ComboInput input;
    int hits = 0;
    double sum = 0;
    bool dealt = false;

    ComboBlow(Ally& who, const Combo& what);
    void hit();   // adds the damage of the next hit, shakes the view, plays the sound and calls show()
    void show();  // shows the sum so far on the damage panel
    void deal();  // takes the sum from the HP of the target, or of all enemies
};

// Fades in a sky that hides the room behind the enemy. It fades out after fade() or when the heroine's turn is over.
Handle sky_behind(Instance& enemy, Kind sky, const Instance& at);
void fade(Handle sky);

// Everything about a combo: the skills that make it, its damage, its texts in the codex and its script. A combo is a
// row of this type and a script, in a file of its own.
struct Combo {
    int number = 0;                           // its place in the codex; a new combo gets the next free number
    int name = 0;                             // number of a text
    int uses = 0;                             // number of the flag whose value combo_uses() returns
    Few<std::array<int, 3>, 4> recipes = {};  // the skills that make it; the codex shows the first recipe
    int third = 0;           // number of a text that the codex shows in place of the recipe's last skill; 0: none
    Few<int, 2> words = {};  // numbers of the texts in the codex
    int hits = 0;            // hits that the codex adds up to show the combo's power; a fight can have more
    double (*damage)(const ComboInput&, int hit) = nullptr;  // of the hit with the number `hit`, from 1
    double best_factor = 1;                                  // the highest ComboInput::factor, for the codex
    ComboHit look = {};

    Aim aim = Aim::chosen;
    Staging stage = {};
    SoundName voice = {};                                     // the heroine shouts the name of the combo
    Sprite pose = {};                                         // the heroine's pose while she speaks; none: no change
    enum Opening { anchor, clink, silent } opening = anchor;  // the sound before the combo
    double meter = 0;                                         // what the combo leaves in the combo meter
    bool counts = true;                                       // the combo adds 1 to Fight::combos_used
    Weapon weapon = Weapon::other;
    Script<> (*play)(Ally&, ComboBlow&) = nullptr;
};
struct Combos {
    Combos(std::initializer_list<Combo> rows);
};
const Combo& combo_row(int number);
