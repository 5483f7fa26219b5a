#pragma once
#include <array>
#include <vector>

#include "battle/engine/bearing.h"
#include "battle/engine/prompt.h"
#include "battle/engine/script.h"
#include "battle/start.h"
#include "core/condition.h"
#include "core/state.h"
#include "runtime/maths.h"

// The state of a battle, by how long it lasts: a fighter's turn, a round, the fight.
// What must outlive a reset stands in the longer struct; that is its whole documentation.

// Ten times the numbers that run files see (battle_state 10.5 is `follow`). _2 is Dereze's.
enum class State {
    none = -10,
    intro = 0,
    command = 10,
    codex = 15,
    skills = 20,
    items = 30,
    use = 35,
    support = 40,
    command_2 = 50,
    codex_2 = 25,
    skills_2 = 55,
    items_2 = 60,
    use_2 = 65,
    support_2 = 70,
    act = 90,
    follow = 105,
    act_2 = 100,
    follow_2 = 106,
    enemy_0 = 110,
    enemy_1 = 120,
    enemy_2 = 130,
    round_end = 140,
    over = 150,
};
using States = Few<State, 8>;
constexpr bool among(State state, const States& list) {
    for (const State one : list)
        if (one == state) return true;
    return false;
}

// ---- who fights

struct Role {  // all that tells the two apart
    int side;  // where they stand: left -1, right 1
    Sprite pounce, ready, stance, guard, step, shield, bubble, recoil, hurt, dying, cheer, charge;
    double shield_from, shield_held;  // the raised shield stops at a picture
    int charge_voice;
    std::array<int, 7> hurt_voices;  // 0: none
};
struct BattleActor : Instance {  // a member on the battlefield, or anybody who just poses
    int who = -1;
    Vec place;          // where the opening leads
    bool hurt = false;  // from a hit until the attack gives the next one a chance
    int shielding = 0;  // 0 idle, above 0 the shield is up, below 0 it cools down
    double damage = 0;  // the number over a hurt member

    void step() override;
    void draw(Painter&) const override;
    void draw_end(Painter&) const override;
};
struct Fighter {
    Who who = her;
    Handle actor = {}, tile = {};  // the tile's first place is home

    const Role& role() const;
    Member& stats() const { return game.party[who]; }
    bool here() const { return who == her || game.dereze_here; }
    bool up() const { return here() && stats().hp > 0; }
    BattleActor& body() const;       // somebody harmless when there is none
    const Instance& figure() const;  // whom one sees: Dereze's phase form stands in his place
    double meter() const;
    void charge(double much) const;  // of the combo meter, her own or Dereze's
    void stand() const { body().pose(role().stance, 0, 0.25); }
    Bearing& bearing() const;
};
constexpr int tier_of(int id) { return id > 0 ? (id - 1) % 3 : 0; }  // 0 base, 1 EX, 2 ZX
struct Foe {
    int id = 0;  // 0: nobody
    double hp = 0;
    Handle it = {}, tile = {};
    Vec home = {};
    int burning = 0, drenched = 0;  // turns left
    Bearing bearing = {};
    bool up() const { return id != 0 && hp > 0; }
    int tier() const { return tier_of(id); }
};

// ---- how long things last

enum class Field { none, lanes, grid = 3 };
// The shield during an attack. When it cannot be raised the HUD says so (useless, down), keeps its prompt (off) or is
// silent (hidden).
enum class Guard { free, off, hidden, useless, down };

struct Attack;
struct Attacker;
enum class Met { nobody, member, shield };  // what a hazard has met so far
constexpr int long_ago = -1000;             // frames
struct Hazard {                             // conditions that must all hold; one left out always holds
    unsigned strikes = 0x1ff;               // panels, see row(), column(), block()
    double reach = 0;                       // how near it must be in x
    bool touch = false;                     // the bodies overlap
    Range live = {};                        // pictures of its animation
    enum Pays { each_wave, each_hazard, nothing } pays = each_wave;  // what a block is worth
    bool guard_first = false;  // a raised shield stops it before anybody can evade
    double damage = -1;        // its own; below 0: the power of the attack, 0: it does not hurt
    bool clash = false;        // whoever it hurts shows a clash in place of sparks
    bool once = false;         // it hurts one time, however long it lasts
    bool patient = false;      // a shield only puts off the meeting
    // The first time it meets somebody: it drains, seals, heals its master, breaks with destroy(it).
    void (*meets)(Attacker& by, Instance& it, Met whom) = nullptr;

    Handle it = {};  // these are the engine's
    bool paid = false;
    Met met = Met::nobody;
    int struck = long_ago;  // the frame in which it last hurt
};
struct Flash {  // the struck enemy blinks red three times
    int frames = 0;
    unsigned slots = 0;
};

struct Words {  // large over the field; scripts set them
    bool critical = false, stun = false, burn = false, drench = false;
    int hits = 0;    // of a combo or a flurry
    int factor = 0;  // what the photon cannon multiplies with
};
struct ComboArt {   // two panels frame the opening of a combo
    double in = 0;  // how far they have come, 160: all the way
    bool named = false;
};

using Told = double (*)();  // with TRACE=1 the log has it in every frame
struct Turn {               // of one fighter, party or enemy
    Performance script;
    Prompt* prompt = nullptr;
    int wait = 0;
    Weapon weapon = Weapon::other;  // that strikes them
    Flash flash;
    Words words;
    ComboArt art;
    int follow_up = 0;  // the one that plays
    int aimed = -1;     // the enemy under the member's cursor
    int meets = -1;     // the one with whom the member stands in the middle
    // an enemy's
    const Attack* attack = nullptr;
    bool dodging = false;  // the member may step
    bool swings = false;   // whoever acts or is struck in the middle shows it
    int pose = 1;          // which of his acting pictures, see Species::acting; 0: as at home
    Field field = Field::none;
    unsigned danger = 0;  // panels that are marked
    Guard guard = Guard::free;
    std::vector<Hazard> hazards;
    bool blocked = false;  // this wave has paid
    int hurt_frames = 0;
    int waves = 0;          // that have begun after the first
    int struck = long_ago;  // the frame of the last blow in this one
    enum Step { still, upwards, downwards, left, right } step = still;
    // for testers
    Told told = nullptr;
    double count = 0;  // of slashes, or of what else the script tells
};

struct Commands {
    enum Row { skills, charge, items, codex };
};
struct OfRound {
    int row = Commands::skills;                                  // of the command menu
    double power = 0;                                            // of the chosen skill; support skills raise it
    double bonus = 0;                                            // that a card of this round gave, see OfFight
    int wild_card = 0;                                           // drawn, to be played before the action
    bool untouchable = false, revived = false, doubled = false;  // doubled: the next follow-up
};
struct FoeOfRound {
    double power = 0;                                       // of one hit; a support skill may begin it below 0
    bool stunned = false, burned = false, sparked = false;  // burned, sparked: already in this round
};
constexpr int no_combo = -1;
struct Round {
    int combo = no_combo;  // she does this instead of a skill
    std::array<OfRound, 2> of;
    std::array<FoeOfRound, 3> foe;
    bool begun = false;  // the round opening was played
    bool shield_grown = false, aura_played = false;
    bool item_used = false, no_support = false, counted = false, bomb_ticked = false;
    bool enemies_act = false;             // the HUD shows whose phase it is
    bool evades = false, missed = false;  // the party steps aside from everything; and has done so
    bool reflex = false, told = false;    // the card for it was played; the log knows how it went
    double splash = 0;                    // share of each hit that the other enemies take
};

enum class Barrier { ready, holding, spent };
struct OfFight {
    int skill = 0;  // under the cursor
    double bonus = 0;
    Barrier barrier = Barrier::ready;
    int lock_on = 0;                             // turns in which enemies must choose this member
    std::array<int, follow_ups::count> armed{};  // charges
    std::array<int, 3> sealed{-1, -1, -1};
    Bearing bearing;
};
struct Total {  // the panel with the damage of a hit
    static constexpr int shown_for = 60;
    double amount = 0;
    int frames = shown_for;  // since it opened
    bool shown() const { return frames < shown_for; }
};
enum class Item { grid, target, confirm };
struct Menus {                           // cursors that stay where they were
    int item = 0, answer = 0, wait = 0;  // answer: 0 no, 1 yes
    Item step = Item::grid;
    Who receiver = her;
    bool abilities = false;      // the panel about special enemies is open
    int card = 0, revealed = 0;  // of the support pick; 3: none
    int held = -1;               // the first of two cards
    bool locking = false;        // the chooser for lock-on is open
    Who locked = her;
    int lock_turns = 0;   // set by the card; the chooser opens
    bool reload = false;  // set by the card; new ones are dealt
    bool picking_combo = false;
    std::array<int, 3> picks{-1, -1, -1};  // skills of the combo
    int combo_frames = 0;                  // since the third of them
    double sparkle = 0;
    int codex = 0;  // row
};
struct Sunk {  // what lies and stands about, as it was before the fight
    Handle it;
    double depth, lies, alpha, rate;
    bool scenery;     // the others change as they like
    bool in_the_way;  // it stands where the fighters stand
};
struct Fight {
    BattlePlan plan;
    std::array<OfFight, 2> of;
    Vec centre;
    std::vector<Sunk> sunk;
    Total total;
    int hits_taken = 0, exp = 0;
    int echo = 0, vortex = 0;                  // how often in a row
    int excalibur = 0;                         // how often; most other skills forget it
    int regrowth = 0, crimson = 0, vital = 0;  // rounds of shields, SP, HP to come
    int heal_frames = 0;
    Menus menu;
    std::array<std::array<int, 3>, skills_each> cards{};  // offered, by the heroine's skill; -1: an empty card
    // the end
    int frames_lost = 0, frames_won = 0, combos_used = 0;
    int rank = 0;
    double won_bytes = 0, won_skill_points = 0, won_astrotech = 0;
    std::array<Handle, 3> covers;
    struct Boost {
        double amount = 0;
        int count = 0;
    } bytes, exp_boost, astrotech;
};

// ---- panels of the HUD

enum class HudPanel { phase, enemy_phase, enemies, stats, items, codex, skills, support, victory };
constexpr std::size_t panels = 9;

struct Battle {
    State state = State::none;
    Turn turn;
    Round round;
    Fight fight;
    std::array<Fighter, 2> party{Fighter{her}, Fighter{him}};
    std::array<Foe, 3> foes;  // slot 0 in the middle, 1 left, 2 right
    std::array<double, panels> panel;
    Who target = her;  // whom an enemy attacks
    // How the party leaves the field: it folds up and the figures of the room unfold, or it walks, if nobody has won.
    enum class WayBack { none, folds, unfolds, walks } way_back = WayBack::none;
    int walked = 0;      // frames
    int hand = 0;        // her last one of rock, paper, scissors
    int echo_limit = 3;  // as last reckoned, in whatever fight
    struct {             // run files and tests say what comes, until they say otherwise
        const Attack* attack = nullptr;
        int target = -1;
    } asked;

    Battle();
    void go(State next);  // the only way to change the state
    double place(HudPanel which) const { return panel[static_cast<std::size_t>(which)]; }
    bool arrived(HudPanel which) const;  // within a pixel of where it is shown
    int enemy() const;                   // the slot whose turn it is, -1: none
    bool lost() const;                   // the whole party is down
    bool hers() const;                   // whose state it is
    Fighter& actor() { return party[hers() ? her : him]; }
    Fighter& victim() { return party[target]; }
};
extern Battle battle;
