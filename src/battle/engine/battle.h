#pragma once
#include <array>
#include <vector>

#include "battle/engine/bearing.h"
#include "battle/engine/prompt.h"
#include "battle/start.h"
#include "core/condition.h"
#include "core/party.h"
#include "core/script.h"
#include "core/skills.h"
#include "runtime/maths.h"

// All data of a battle are in the struct Battle at the end of this file. Its `turn` is reset whenever its `state`
// changes, its `round` after each round, and its `fight` after each battle.

// What happens now in the battle. The states with _2 belong to Dereze's turn, the same names without _2 to the
// heroine's. Run files (tests/runs) read the state as `battle_state`, a tenth of the number here: 10.5 means `follow`.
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

// Side, sprites and voices of a party member in a battle.
struct Role {
    int side;  // where the party member stands: -1 on the left, 1 on the right
    Sprite pounce, ready, stance, guard, step, shield, bubble, recoil, hurt, dying, cheer, charge;
    double shield_from, shield_held;  // the animation `shield` runs to frame `shield_from`, then stops at `shield_held`
    double charge_held;               // the frame at which the animation `charge` stops
    SoundName charge_voice;
    std::array<int, 7> hurt_voices;  // voice numbers; 0: unused
};
// A party member on the battlefield. Scenes also use this type for figures that only show a sprite.
struct BattleActor : Instance {
    int who = -1;       // her or him; -1: a figure of a scene
    Vec home;           // the party member's usual place on the battlefield
    bool hurt = false;  // the party member was just hit; no other hit counts until the attack resets this
    int shielding = 0;  // above 0: frames since the shield was raised; below 0: frames until it can be raised again
    double damage = 0;  // HP lost by the last hit; shown over the party member while `hurt` is set

    void step() override;
    void draw(Painter&) const override;
    void draw_end(Painter&) const override;
    void shine(GlowMap&) const override;
    Vec drawn_aside() const override;
};
struct Fighter {
    Who who = her;
    Handle actor = {}, tile = {};  // tile: the floor panel under the party member, created at the home place

    const Role& role() const;
    Member& stats() const;
    bool here() const;
    bool up() const { return here() && stats().hp > 0; }
    BattleActor& body() const;       // a dummy if the party member has no actor
    const Instance& figure() const;  // the visible figure: the actor, or Dereze's phase form
    double meter() const;
    void charge(double much) const;  // adds `much` to the party member's combo meter, or drains it if `much` is below 0
    void stand() const { body().pose(role().stance, 0, 0.25); }
    Bearing& bearing() const;
};
constexpr int tier_of(int id) { return id > 0 ? (id - 1) % 3 : 0; }  // tier of an enemy id: 0 base, 1 EX, 2 ZX
struct Foe {
    int id = 0;  // 0: the slot is empty
    double hp = 0;
    Handle it = {}, tile = {};
    Vec home = {};
    int burning = 0, drenched = 0;  // how many more rounds the enemy burns or is drenched
    Bearing bearing = {};
    bool up() const { return id != 0 && hp > 0; }
    int tier() const { return tier_of(id); }
};

// ---- attacks, turns, rounds and the fight

enum class Field { none, lanes, grid };
// The attacked party member can raise the shield only with `free`. What the HUD shows: with `free` and `off` the button
// for the shield, with `useless` "Can't block it!", with `down` "Face them!", with `hidden` nothing.
enum class Guard { free, off, hidden, useless, down };

struct Attack;
struct Attacker;
enum class Met { nobody, member, shield };  // what a hazard has touched so far
constexpr int long_ago = -1000;             // used as the frame of the last hit if there was no hit yet
// Something that can hurt the attacked party member, such as a falling rock. It hits as soon as `strikes`, `reach`,
// `touch` and `live` all allow it; by default they always do.
struct Hazard {
    unsigned strikes = 0x1ff;  // the floor panels on which it hits, as bits: see row(), column(), block()
    double reach = 0;          // greatest distance in x at which it hits the party member, px; 0: any
    bool touch = false;        // it hits only if it overlaps the party member
    Range live = {};           // the frames of its animation in which it hits
    // How often a block with the shield fills the combo meter: once in each wave of the attack, once for each hazard,
    // or never.
    enum Pays { each_wave, each_hazard, nothing } pays = each_wave;
    bool guard_first = false;  // with the reflex card: no "miss" is shown if a raised shield stops the hazard
    double damage = -1;        // HP that a hit costs; below 0: the power of the attack; 0: it does not hurt
    bool clash = false;        // a hit shows the clash effect in place of sparks
    bool once = false;         // it hurts only once, however long it lasts
    bool patient = false;      // `meets` is not called while the shield blocks the hazard
    // Called once, when the hazard first touches the party member or the shield. It can add an effect: drain SP, seal
    // skills, heal the enemy, or break the hazard with destroy(it).
    void (*meets)(Attacker& by, Instance& it, Met whom) = nullptr;

    // The engine sets the fields from here on; the scripts of attacks do not.
    Handle it = {};
    bool paid = false;
    Met met = Met::nobody;
    int struck = long_ago;  // the frame in which it last hurt the party member
};
// After a hit the struck enemies blink red three times.
struct Flash {
    int frames = 0;
    unsigned slots = 0;
};

// Large words and numbers over the battlefield. The scripts of skills and combos set them.
struct Words {
    bool critical = false, stun = false, burn = false, drench = false;
    int hits = 0;    // number of hits that a combo has made so far; 0: not shown
    int factor = 0;  // factor on the damage of a skill or combo; 0: not shown
};
// The two pictures that slide in from the sides at the opening of a combo.
struct ComboArt {
    double in = 0;       // px that they have slid in, up to 160
    bool named = false;  // the name of the combo is shown
};

// A function whose result is logged in every frame if the environment variable TRACE is set.
using Traced = double (*)();
// The turn of one fighter, a party member or an enemy.
struct Turn {
    Performance script;
    Prompt* prompt = nullptr;
    int wait = 0;                    // frames that the battle has waited so far in its current State
    Weapon weapon = Weapon::other;   // weapon of the acting party member; it selects the sparks that a hit shows
    gait::Fire fire = gait::orange;  // the colour of the skill's card, see bursts()
    Flash flash;
    Words words;
    ComboArt art;
    int follow_up = 0;     // number of the FollowUp that plays after the party member's own action; 0: none
    int target_slot = -1;  // slot of the enemy at whom the party member aims; -1: none
    int meets = -1;        // slot of the enemy who stands in the middle, face to face with the party member; -1: none
    // The fields from here to `step` are used while an enemy attacks.
    const Attack* attack = nullptr;
    bool dodging = false;     // the attacked party member can step from one floor panel to another
    bool shows_pose = false;  // the enemy in the middle shows Species::acting or Species::targeted, not Species::idle
    int acting_pose = 1;      // which sprite of Species::acting the enemy shows, from 1; 0: Species::idle
    Field field = Field::none;
    unsigned danger = 0;  // floor panels that blink red as a warning, as bits
    Guard guard = Guard::free;
    std::vector<Hazard> hazards;
    std::vector<Held> held;
    // Frames until the enemy throws something, if the script of his attack has said so in this frame, see windup().
    // Only the picture depends on it.
    static constexpr int unknown = 1000;
    int throws_in = unknown;
    bool blocked = false;  // the shield has blocked in this wave, so the next block does not fill the combo meter
    int hurt_frames = 0;
    int waves = 0;          // how many waves of the attack have begun after the first one
    int struck = long_ago;  // the frame of the last hit in this wave
    enum Step { still, upwards, downwards, left, right } step = still;
    Traced traced = nullptr;
    double count = 0;  // a number that the script keeps for the log (see Traced), such as how many slashes it plays

    gait::Fire bursts() const;  // the colour of what bursts now
};

struct Commands {
    enum Row { skills, charge, items, codex };
};
struct OfRound {
    int row = Commands::skills;  // the chosen row of the command menu
    double power = 0;            // power of the chosen skill; support skills raise it
    double bonus = 0;            // extra damage of the Cheesecake Bomb, from the support card "sacrifice"
    int wild_card = 0;           // number of the effect that the support card "wild card" has drawn; 0: none
    // untouchable: enemies' hits do not count. revived: the party member was revived in this round and does not act
    // before the next one. doubled: the next follow-up is twice as strong.
    bool untouchable = false, revived = false, doubled = false;
};
struct FoeOfRound {
    // HP that one hit of the enemy costs. Until his attack begins, this is 0, or below 0 if a support skill has
    // weakened him. Then the power of the attack is added.
    double power = 0;
    // burned: the enemy has already lost HP to fire in this round. sparked: the sparks of a stunned enemy were shown.
    bool stunned = false, burned = false, sparked = false;
};
constexpr int no_combo = -1;
struct Round {
    int combo = no_combo;  // number of the combo that the heroine plays in place of a skill
    std::array<OfRound, 2> of;
    std::array<FoeOfRound, 3> foe;
    bool begun = false;  // the sound that opens the round has been played
    bool shield_grown = false, aura_played = false;
    bool item_used = false, no_support = false;  // no_support: a party member has chosen to take no support card
    bool counted = false, bomb_ticked = false;   // counted: flags::rounds_left has been lowered for this round
    bool enemies_act = false;                    // the HUD shows the phase of the enemies, not of the party
    bool evades = false, missed = false;         // evades: all attacks miss the party. missed: "miss" is shown
    bool reflex = false, reflex_logged = false;  // reflex: a member took the support card "reflex"
    double splash = 0;  // share of a hit's damage that the enemies beside the target lose, too, 0 to 1
};

enum class Barrier { ready, holding, spent };
struct OfFight {
    int skill = 0;     // number of the skill under the cursor
    double bonus = 0;  // damage that the support card "sacrifice" adds to hits, see the enum Bonus
    Barrier barrier = Barrier::ready;
    int lock_on = 0;                             // for how many more rounds all enemies attack this party member
    std::array<int, follow_ups::count> armed{};  // charges of each FollowUp; 0: it does not play
    std::array<int, 3> sealed{-1, -1, -1};       // numbers of the skills that are sealed; -1: none
    Bearing bearing;
};
// The panel that shows the damage of a hit.
struct Total {
    static constexpr int shown_for = 60;
    double amount = 0;
    int frames = shown_for;  // frames since the hit
    int before = 0;          // for how many frames the panel was open already
    bool shown() const { return frames < shown_for; }
};
enum class ItemStep { grid, target, confirm };
// The menus of the battle. Each cursor keeps its place until the battle ends.
struct Menus {
    enum Answer { no, yes };
    int item = 0, answer = no, wait = 0;  // answer: the marked answer to the question whether to use the item
    ItemStep step = ItemStep::grid;
    Who receiver = her;
    bool abilities = false;      // the panel about special enemies is open
    int card = 0, revealed = 0;  // card: place of the cursor, 3: take none. revealed: frames since the cards were dealt
    int held = -1;               // place of the first card taken, while the member may take a second one; -1: none
    bool locking = false;        // the player chooses the party member for the support skill lock-on
    Who locked = her;
    int lock_rounds = 0;  // for how many rounds lock-on will work; 0 again once the party member is chosen
    bool reload = false;  // the player took the support card "reload", so new cards are dealt
    bool picking_combo = false;
    std::array<int, 3> picks{-1, -1, -1};  // skills picked for the combo; -1: not picked yet
    int combo_frames = 0;                  // frames since the player picked the third skill of a combo
    double sparkle = 0;
    int codex = 0;  // row of the cursor in the codex
};
// An instance of the room that is drawn behind the battlefield during the fight, and its values from before the fight.
struct Sunk {
    Handle it;
    double depth, lies, alpha, rate;  // lies: its depth during the fight
    // True for a prop, false for people. Only props get alpha, rate and tint back after the fight, because scenes may
    // have changed the look of people meanwhile.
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
    int echo = 0, vortex = 0;  // how often in a row the skills Echo Slash and Vortex were used
    int excalibur = 0;         // how often the skill Excalibur was used; most other skills of Dereze reset it to 0
    int regrowth = 0, crimson = 0, vital = 0;  // for how many more rounds the party regains shields, SP and HP
    int heal_frames = 0;
    Menus menu;
    // The support cards on offer: three for each skill of the heroine; -1: no card. The skill under the heroine's
    // cursor decides which three are shown, also when Dereze chooses.
    std::array<std::array<int, 3>, skills_each> cards{};
    // The fields from here on are for the end of the fight and the rewards.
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
    Who target = her;  // the party member whom the enemy attacks
    // How the party leaves the battlefield. After a victory, `folds`: the fighters shrink to width 0; then `unfolds`:
    // the figures of the room grow from width 0. After a battle that nobody won, `walks`: the party walks back.
    enum class WayBack { none, folds, unfolds, walks } way_back = WayBack::none;
    int walked = 0;      // frames since `walks` began
    int hand = 0;        // the heroine's last choice in rock, paper, scissors, 0 to 2
    int echo_limit = 3;  // upper limit of Fight::echo; it grows with the level of the skill Echo Slash
    // Run files and tests can set the attack that all enemies use, and the party member whom they attack. With nullptr
    // and -1 both are chosen by chance.
    struct {
        const Attack* attack = nullptr;
        int target = -1;
    } asked;

    Battle();
    void go(State next);  // changes the state and resets `turn`
    double place(HudPanel which) const { return panel[static_cast<std::size_t>(which)]; }
    bool arrived(HudPanel which) const;  // true once the panel has slid into view
    int enemy() const;                   // slot of the enemy whose turn it is; -1: none
    bool lost() const;                   // the whole party is down
    bool hers() const;                   // false in Dereze's menus and turn, true in all other states
    Fighter& actor() { return party[hers() ? her : him]; }
    Fighter& victim() { return party[target]; }
};
extern Battle battle;
