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

// The state of a battle. Turn is reset whenever State changes, Round after each round, Fight after each fight. The
// other members of Battle are kept.

// Each value is ten times the number that run files see: there, battle_state 10.5 is `follow`. Dereze's states are
// `command_2` to `support_2`, `act_2` and `follow_2`.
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

// Side, pictures and voices of a party member in a battle.
struct Role {
    int side;  // where the member stands: -1 on the left, 1 on the right
    Sprite pounce, ready, stance, guard, step, shield, bubble, recoil, hurt, dying, cheer, charge;
    double shield_from, shield_held;  // from frame `shield_from` on, the shield animation is held at `shield_held`
    int charge_voice;
    std::array<int, 7> hurt_voices;  // voice numbers; 0: unused
};
// A party member on the battlefield, or with `who` -1 any figure that only poses.
struct BattleActor : Instance {
    int who = -1;
    Vec home;           // the place to which the member comes when the battle opens
    bool hurt = false;  // set by a hit; no other hit counts until the attack resets it
    int shielding = 0;  // frames; above 0 the shield is up, below 0 it cools down, 0: it can be raised
    double damage = 0;  // HP lost by the last hit; shown over the member while `hurt` is set

    void step() override;
    void draw(Painter&) const override;
    void draw_end(Painter&) const override;
};
struct Fighter {
    Who who = her;
    Handle actor = {}, tile = {};  // tile: the floor panel under the member, created at the home place

    const Role& role() const;
    Member& stats() const { return game.party[who]; }
    bool here() const { return who == her || game.dereze_here; }
    bool up() const { return here() && stats().hp > 0; }
    BattleActor& body() const;       // a dummy if the member has no actor
    const Instance& figure() const;  // the visible figure: the actor, or Dereze's phase form
    double meter() const;
    void charge(double much) const;  // adds to the member's combo meter; below 0: drains it
    void stand() const { body().pose(role().stance, 0, 0.25); }
    Bearing& bearing() const;
};
constexpr int tier_of(int id) { return id > 0 ? (id - 1) % 3 : 0; }  // tier of an enemy id: 0 base, 1 EX, 2 ZX
struct Foe {
    int id = 0;  // 0: the slot is empty
    double hp = 0;
    Handle it = {}, tile = {};
    Vec home = {};
    int burning = 0, drenched = 0;  // for how many more rounds
    Bearing bearing = {};
    bool up() const { return id != 0 && hp > 0; }
    int tier() const { return tier_of(id); }
};

// ---- attacks, turns, rounds and the fight

enum class Field { none, lanes, grid };
// Whether the attacked member can raise the shield: only with `free`. Otherwise the HUD shows "Can't block it!"
// (useless), "Face them!" (down), the usual shield prompt (off) or nothing (hidden).
enum class Guard { free, off, hidden, useless, down };

struct Attack;
struct Attacker;
enum class Met { nobody, member, shield };  // whom a hazard has touched so far
constexpr int long_ago = -1000;             // a frame number so early that the next hit counts at once
// Something that hits the attacked member by itself as soon as all its conditions hold. A condition that is not set
// always holds.
struct Hazard {
    unsigned strikes = 0x1ff;  // the panels that it hits, as bits: see row(), column(), block()
    double reach = 0;          // greatest distance in x to the member, px; 0: any
    bool touch = false;        // it must overlap the member
    Range live = {};           // the frames of its animation in which it hits
    enum Pays { each_wave, each_hazard, nothing } pays = each_wave;  // how often a block of it fills the combo meter
    bool guard_first = false;  // the shield is tested before the evasion that the reflex card may give
    double damage = -1;        // HP; below 0: the power of the attack, 0: it does not hurt
    bool clash = false;        // a hit shows the clash effect in place of sparks
    bool once = false;         // it hurts only once, however long it lasts
    bool patient = false;      // while a shield blocks it, `meets` is not called yet
    // Called once, when it first touches the member or the shield. For further effects: it drains SP, seals skills,
    // heals the enemy, or breaks with destroy(it).
    void (*meets)(Attacker& by, Instance& it, Met whom) = nullptr;

    // The members from here on are set by the engine, not by the script of the attack.
    Handle it = {};
    bool paid = false;
    Met met = Met::nobody;
    int struck = long_ago;  // the frame in which it last hurt the member
};
// After a hit the struck enemies blink red three times.
struct Flash {
    int frames = 0;
    unsigned slots = 0;
};

// Large words and numbers over the battlefield. The scripts of skills and combos set them.
struct Words {
    bool critical = false, stun = false, burn = false, drench = false;
    int hits = 0;    // how many hits a combo or a flurry has; 0: not shown
    int factor = 0;  // damage factor of the photon cannon; 0: not shown
};
// The two pictures that slide in from the sides at the opening of a combo.
struct ComboArt {
    double in = 0;       // px that they have slid in, up to 160
    bool named = false;  // the name of the combo is shown
};

// Gives a value that is logged in every frame when TRACE=1 is set.
using Traced = double (*)();
// The turn of one fighter, a party member or an enemy.
struct Turn {
    Performance script;
    Prompt* prompt = nullptr;
    int wait = 0;                   // frames that this state has waited so far
    Weapon weapon = Weapon::other;  // weapon of the acting member; it selects the sparks
    Flash flash;
    Words words;
    ComboArt art;
    int follow_up = 0;  // number of the follow-up that is playing; 0: none
    int target_slot = -1;  // slot of the enemy under the member's cursor; -1: none
    int meets = -1;     // slot of the enemy who meets the member in the middle; -1: none
    // for the turns of enemies
    const Attack* attack = nullptr;
    bool dodging = false;  // the attacked member can step between panels
    bool swings = false;   // the enemy in the middle shows his acting or struck picture, not the idle one
    int pose = 1;          // which picture of Species::acting the enemy shows, from 1; 0: the idle one
    Field field = Field::none;
    unsigned danger = 0;  // panels that are marked red as a warning, as bits
    Guard guard = Guard::free;
    std::vector<Hazard> hazards;
    bool blocked = false;  // a block in this wave has already filled the combo meter
    int hurt_frames = 0;
    int waves = 0;          // how many waves of the attack have begun after the first one
    int struck = long_ago;  // the frame of the last hit in this wave
    enum Step { still, upwards, downwards, left, right } step = still;
    // for the log, when TRACE=1 is set
    Traced traced = nullptr;
    double count = 0;  // a number that the script keeps for `traced`, such as its slashes
};

struct Commands {
    enum Row { skills, charge, items, codex };
};
struct OfRound {
    int row = Commands::skills;  // the chosen row of the command menu
    double power = 0;            // power of the chosen skill; support skills raise it
    double bonus = 0;            // OfFight::bonus when a card raised it in this round; for the Cheesecake Bomb
    int wild_card = 0;           // what the wild card has drawn, played before the action; 0: none
    // untouchable: no hit counts. revived: by a combo, so the member does not act in this round. doubled: the next
    // follow-up is twice as strong.
    bool untouchable = false, revived = false, doubled = false;
};
struct FoeOfRound {
    double power = 0;  // power of one hit; starts below 0 if a support skill has weakened the enemy
    // burned: has already lost HP to the fire in this round. sparked: the sparks of being stunned were already shown.
    bool stunned = false, burned = false, sparked = false;
};
constexpr int no_combo = -1;
struct Round {
    int combo = no_combo;  // number of the combo that the heroine plays in place of a skill
    std::array<OfRound, 2> of;
    std::array<FoeOfRound, 3> foe;
    bool begun = false;  // the opening of the round has been played
    bool shield_grown = false, aura_played = false;
    bool item_used = false, no_support = false;  // no_support: a member took no support card
    bool counted = false, bomb_ticked = false;   // counted: flags::turns_left has been lowered for this round
    bool enemies_act = false;                    // the HUD shows the phase of the enemies, not of the party
    bool evades = false, missed = false;         // evades: every attack misses the party. missed: one has missed
    bool reflex = false, reflex_logged = false;  // reflex: the reflex card was played
    double splash = 0;                           // share of each hit's damage that the other enemies take, 0 to 1
};

enum class Barrier { ready, holding, spent };
struct OfFight {
    int skill = 0;  // number of the skill under the cursor
    double bonus = 0;
    Barrier barrier = Barrier::ready;
    int lock_on = 0;                             // for how many more rounds all enemies attack this member
    std::array<int, follow_ups::count> armed{};  // charges of each follow-up; 0: not armed
    std::array<int, 3> sealed{-1, -1, -1};       // numbers of the skills that are sealed; -1: none
    Bearing bearing;
};
// The panel that shows the damage of a hit.
struct Total {
    static constexpr int shown_for = 60;
    double amount = 0;
    int frames = shown_for;  // frames since the panel opened
    bool shown() const { return frames < shown_for; }
};
enum class ItemStep { grid, target, confirm };
// The menus of the battle. Their cursors stay where they were until the fight ends.
struct Menus {
    int item = 0, answer = 0, wait = 0;  // answer: 0 no, 1 yes
    ItemStep step = ItemStep::grid;
    Who receiver = her;
    bool abilities = false;      // the panel about special enemies is open
    int card = 0, revealed = 0;  // card: under the cursor, 3: take none. revealed: frames since the cards were dealt
    int held = -1;               // place of the first card, if the member may take two; -1: none taken yet
    bool locking = false;        // the player chooses the member for the support skill lock-on
    Who locked = her;
    int lock_turns = 0;   // rounds that the lock-on card gives; above 0 `locking` begins
    bool reload = false;  // the reload card was taken, so new cards are dealt
    bool picking_combo = false;
    std::array<int, 3> picks{-1, -1, -1};  // skills picked for the combo; -1: not picked yet
    int combo_frames = 0;                  // frames since the third skill was picked
    double sparkle = 0;
    int codex = 0;  // row in the codex
};
// An instance of the room that lies under the battlefield during the fight, with its values from before the fight.
struct Sunk {
    Handle it;
    double depth, lies, alpha, rate;  // lies: its depth during the fight
    // A prop gets alpha, rate and tint back after the fight. People do not: scenes may have changed their look
    // meanwhile.
    bool scenery;
    bool in_the_way;  // it stands where the fighters stand, so it fades out
};
struct Fight {
    BattlePlan plan;
    std::array<OfFight, 2> of;
    Vec centre;
    std::vector<Sunk> sunk;
    Total total;
    int hits_taken = 0, exp = 0;
    int echo = 0, vortex = 0;  // how often in a row the skill was used
    int excalibur = 0;         // how often the skill was used; most other skills of Dereze reset it to 0
    int regrowth = 0, crimson = 0, vital = 0;  // for how many more rounds the party regains shields, SP, HP
    int heal_frames = 0;
    Menus menu;
    // The three support cards on offer for each skill of the heroine; -1: an empty card. Dereze's cards, too, are found
    // by her skill.
    std::array<std::array<int, 3>, skills_each> cards{};
    // for the end of the fight and the rewards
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
    Who target = her;  // the member whom the enemy attacks
    // How the party leaves the battlefield. folds: the fighters fold up, then unfolds: the figures of the room unfold
    // in their place. walks: the party walks back to the heroine after a fight that nobody won.
    enum class WayBack { none, folds, unfolds, walks } way_back = WayBack::none;
    int walked = 0;      // frames since `walks` began
    int hand = 0;        // the heroine's last choice in rock, paper, scissors
    int echo_limit = 3;  // the highest Fight::echo, as computed at the last Echo Slash of any fight
    // Set by run files and tests: the attack and the target of every enemy's turn, until they are set anew. nullptr,
    // -1: by chance.
    struct {
        const Attack* attack = nullptr;
        int target = -1;
    } asked;

    Battle();
    void go(State next);  // changes the state and resets `turn`
    double place(HudPanel which) const { return panel[static_cast<std::size_t>(which)]; }
    bool arrived(HudPanel which) const;  // the panel is within 1 px of its shown place
    int enemy() const;                   // slot of the enemy whose turn it is; -1: none
    bool lost() const;                   // the whole party is down
    bool hers() const;                   // the state is the heroine's, not Dereze's
    Fighter& actor() { return party[hers() ? her : him]; }
    Fighter& victim() { return party[target]; }
};
extern Battle battle;
