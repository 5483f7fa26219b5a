#pragma once
#include <algorithm>
#include <set>
#include <span>
#include <string>

#include "battle/engine/ally.h"
#include "core/tiers.h"

constexpr double lane_height = 24, column_width = 43;
// Numbers of the panels between which the attacked member steps: 1 to 3 with Field::lanes, 1 to 9 with Field::grid.
// They count downwards in each column, from the left column on.
constexpr unsigned everywhere = 0x1ff, nowhere = 0;
constexpr int panel_at(int c, int r) { return 1 + 3 * c + r; }
constexpr int column_of(int panel) { return (panel - 1) / 3; }
constexpr int row_of(int panel) { return (panel - 1) % 3; }
constexpr unsigned panel_bit(int number) { return number >= 1 && number <= 9 ? 1u << (number - 1) : 0; }
constexpr unsigned row(int r) { return 0b001001001u << r; }
constexpr unsigned column(int c) { return 0b111u << 3 * c; }
constexpr unsigned block(int c, int r) { return (column(c) | column(c + 1)) & (row(r) | row(r + 1)); }  // 2 x 2 panels
constexpr unsigned panels_of(std::initializer_list<int> numbers) {
    unsigned set = 0;
    for (const int one : numbers) set |= panel_bit(one);
    return set;
}

// How a hit takes HP from a member.
struct Loss {
    double damage = 0;
    // shield: a shield stops it. meter: it also drains the combo meter. counts: it lowers the rank of the fight.
    bool shield = true, meter = true, counts = true;
};
struct Enemy;
// The enemy whose turn it is, as the scripts of attacks use it.
struct Attacker {
    int slot = 0, tier = 0;

    Foe& foe() const { return battle.foes[slot]; }
    Enemy& self() const;
    Fighter& victim() const { return battle.victim(); }
    BattleActor& target() const { return victim().body(); }
    Instance& tile() const { return *victim().tile; }   // the middle panel of the grid's left column
    Instance& own_tile() const { return *foe().tile; }  // the enemy's own panel; it moves to the middle with him
    double lane(int r) const { return tile().y + lane_height * (r - 1); }
    double column(int c) const { return tile().x + column_width * c; }
    Vec middle_of(int panel) const { return {column(column_of(panel)), lane(row_of(panel))}; }
    int panel() const;  // number of the panel where the target stands; 0: between panels
    int target_lane() const { return std::max(0, row_of(panel())); }  // lane where the target stands, from 0

    double& power() const { return battle.round.foe[slot].power; }
    template <class T>
    const T& by(const std::array<T, 3>& tiers) const {
        return tiers[tier];
    }

    void warn(unsigned panels) const;  // marks these panels (bits) as dangerous, in blinking red
    // Makes `body`, a thing or the enemy himself, hit the member by this rule until calm() is called.
    Handle danger(Instance& body, Hazard rule) const;
    Handle flyer(Kind kind, double x, double y, Hazard rule, double hspeed = 0) const;
    void cue(double above = 48) const;  // shows the prompt to raise the shield, `above` px over the member
    void calm() const;                  // removes all hazards
    // Hits the member right now. True if the hit counts. `damage` and `clash` are explained at Hazard.
    bool strike(double damage = -1, bool clash = false) const;
    bool strike(const Loss& loss, bool clash = false) const;
    void miss() const;             // shows "miss" over the member
    Met met(Handle hazard) const;  // whom this hazard has touched so far
    void block() const;            // shows that the shield has stopped a hit, and fills the combo meter
    void new_wave() const;         // begins the next wave of the attack, in which a hit and a block count again
    void release() const;          // lets the next hit count, and removes the damage shown over the member
};

// Tiles that an attack lays on the grid. Each panel gets one with a chance of `chances` in 3, except the panel where
// the member starts.
struct Tiling {
    Kind tile = {};
    int chances = 0;
    unsigned always = nowhere;  // panels (bits) that get a tile in any case
};
// An attack of enemies: its properties and its script. Species::attacks refers to it by its name.
struct Attack {
    const char* name = "";
    std::array<double, 3> power{};  // added to the enemy's power as the attack begins; for base, EX, ZX
    Field field = Field::none;
    Guard guard = Guard::free;
    int recovery = 0;      // frames until a hit member can be hit again; 0: only in the next wave
    bool staged = true;    // false: the enemy attacks from his home place
    bool one_hit = false;  // after a hit the member can raise no shield until the attack is over
    bool flows = false;    // the enemy starts home in the frame in which the script ends, not in the next one
    bool doubles = false;  // has twice the power with a chance of 1 in 2
    int rest = 30;         // frames of pause after everybody is home again
    int pose = 1;          // the enemy's acting picture, see Turn::pose
    Tiling floor{};        // tiles that lie on the grid during the attack
    bool drop_in = false;  // the enemy has left the view and drops to his home place from above
    // The enemy goes home from where he struck, not from where he stood before. The pause begins as soon as the member
    // is home.
    bool from_there = false;
    // The enemy's picture as he steps to the middle, for species whose acting picture is `as_set`.
    Tiers<Sprite> side{};
    Script<> (*play)(Attacker&) = nullptr;
    Traced traced = nullptr;
};
struct Attacks {
    Attacks(std::initializer_list<Attack> rows);
};
const Attack* attack(std::string_view name);
// The names of an enemy's attacks; one that stands there twice is chosen twice as often.
std::vector<std::string_view> attacks_of(int id);

// A picture that an enemy shows on some occasion. Without `look` he shows his idle picture.
struct Pose {
    Tiers<Sprite> look{};
    bool given = false;  // he shows the picture that his attack has set
    constexpr Pose() = default;
    constexpr Pose(Tiers<Sprite> pictures) : look(pictures) {}
    consteval Pose(const char* base) : look(base) {}
    constexpr Pose(Sprite base, Sprite ex, Sprite zx) : look(base, ex, zx) {}
};
constexpr Pose as_set = [] {
    Pose pose;
    pose.given = true;
    return pose;
}();

// Abilities that work all the time, not only in the enemy's turn. The panel about special enemies explains them.
enum class Ability { none, sabotage, regrowth, undying, iron_will };

// A species of enemies. Its three tiers, base, EX and ZX, have an id and an instance type each.
struct Species {
    int id = 0;             // id of the base tier; EX has the next one, ZX the one after that
    int name = 0;           // number of the text with the name; name_of() adds "-EX" or "-ZX"
    const char* mark = "";  // added to the name if two species have the same one
    Tiers<Kind> type{};
    std::array<double, 3> hp{};
    std::array<int, 3> exp{};
    int seen = 0;                          // number of the flag that keeps the highest tier met so far, from 1
    double size = 4;                       // px; a member who steps beside the enemy stands this much lower
    const char* attacks = "";              // "tackle, tackle, hyperdash": tackle is chosen twice as often
    const char* higher_attacks = nullptr;  // attacks of EX and ZX; nullptr: the same as those of the base tier
    Tiers<Sprite> idle{};                  // none: always the picture that the instance has
    Pose targeted{};                       // shown while a member strikes him in the middle
    std::array<Pose, 4> acting{};          // shown while he attacks in the middle; Turn::pose selects one, from 1
    Ability ability = Ability::none;
    int able_from = 0, able_since = 0;                // lowest tier and first value of game.story with the ability
    Tiers<Sprite> ghost{};                            // the ghost that announces him before the battle; none: `idle`
    void (*paint)(const Enemy&, Painter&) = nullptr;  // draws the enemy in place of the pictures above
};
struct Bestiary {
    Bestiary(std::initializer_list<Species> rows);
};
std::span<const Species> bestiary();
std::string lacks(const Species& kin);
const Species& species(int id);  // an empty row for 0 and for unknown ids
std::string name_of(int id);     // such as "Grimrock-EX"; empty for an unknown id
std::set<int> sightings();       // the flags of all species, see Species::seen
void note_enemy(int id);         // records that the enemy was met, so that the codex shows him
Ability ability_of(int id);

struct Enemy : Instance {
    int slot = 0;
    bool targeted = false;  // a member strikes him in the middle
    int acted = 0;          // frames that all his turns have lasted so far
    Attacker turn;

    void step() override;
    void draw(Painter& paint) const override;
    void draw_end(Painter& paint) const override;
    void draw_as(Painter& paint, Sprite look) const;  // draws him with this picture, tilted after a hit
    Sprite shown() const;
    int id() const { return battle.foes[slot].id; }
    std::size_t tier() const { return static_cast<std::size_t>(tier_of(id())); }
    // He attacks in the middle and shows an acting picture.
    bool acts() const { return battle.turn.swings && battle.turn.pose > 0 && battle.enemy() == slot; }
};
Script<> enemy_turn(Attacker& t, const Attack& how);

bool hurt(Fighter& member, Loss loss);  // takes HP from the member; false: the hit does not count
