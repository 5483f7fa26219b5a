#pragma once
#include <algorithm>
#include <set>
#include <span>
#include <string>

#include "battle/engine/ally.h"
#include "core/tiers.h"

constexpr double lane_height = 24, column_width = 43;
// Panels of the dodging member: 1 to 3 are the lanes, 1 to 9 the grid, column by column from the left.
constexpr unsigned everywhere = 0x1ff, nowhere = 0;
constexpr int panel_at(int c, int r) { return 1 + 3 * c + r; }
constexpr int column_of(int panel) { return (panel - 1) / 3; }
constexpr int row_of(int panel) { return (panel - 1) % 3; }
constexpr unsigned panel_bit(int number) { return number >= 1 && number <= 9 ? 1u << (number - 1) : 0; }
constexpr unsigned row(int r) { return 0b001001001u << r; }
constexpr unsigned column(int c) { return 0b111u << 3 * c; }
constexpr unsigned block(int c, int r) { return (column(c) | column(c + 1)) & (row(r) | row(r + 1)); }  // 2 x 2
constexpr unsigned panels_of(std::initializer_list<int> numbers) {
    unsigned set = 0;
    for (const int one : numbers) set |= panel_bit(one);
    return set;
}

struct Loss {  // how a hit takes HP from a member
    double damage = 0;
    bool shield = true, meter = true, counts = true;  // does a shield stop it, does it cost meter and rank?
};
struct Enemy;
// The enemy whose turn it is, as the scripts of attacks see it.
struct Attacker {
    int slot = 0, tier = 0;

    Foe& foe() const { return battle.foes[slot]; }
    Enemy& self() const;
    Fighter& victim() const { return battle.victim(); }
    BattleActor& target() const { return victim().body(); }
    Instance& tile() const { return *victim().tile; }   // the grid's middle panel on the left
    Instance& own_tile() const { return *foe().tile; }  // at home until the wind-down is over, once staged
    double lane(int r) const { return tile().y + lane_height * (r - 1); }
    double column(int c) const { return tile().x + column_width * c; }
    Vec middle_of(int panel) const { return {column(column_of(panel)), lane(row_of(panel))}; }
    int panel() const;                                          // where the target stands, 0: between panels
    int aimed() const { return std::max(0, row_of(panel())); }  // the lane where the target stands

    double& power() const { return battle.round.foe[slot].power; }
    template <class T>
    const T& by(const std::array<T, 3>& tiers) const {
        return tiers[tier];
    }

    void warn(unsigned panels) const;                  // red from this frame on, then blinking
    Handle danger(Instance& body, Hazard rule) const;  // a thing, or the attacker himself, that strikes by itself
    Handle flyer(Kind kind, double x, double y, Hazard rule, double hspeed = 0) const;
    void cue(double above = 48) const;                          // now a shield would help
    void calm() const;                                          // nothing strikes any more
    bool strike(double damage = -1, bool clash = false) const;  // a hit by the rule, right now; see Hazard
    bool strike(const Loss& loss, bool clash = false) const;
    void miss() const;             // it goes past him, and one sees it
    Met met(Handle hazard) const;  // has it struck, was it blocked?
    void block() const;            // the shield holds: shake, clink, meter
    void new_wave() const;         // the next hit and the next block count again
    void release() const;          // the next hit does; the number goes, over the fallen, too
};

// Tiles on the grid: each panel but the middle left one has so many chances in three.
struct Tiling {
    Kind tile = {};
    int chances = 0;
    unsigned always = nowhere;
};
// An attack is a row and a script; enemies name it.
struct Attack {
    const char* name = "";
    std::array<double, 3> power{};  // added when he arrives: base, EX, ZX
    Field field = Field::none;
    Guard guard = Guard::free;
    int recovery = 0;         // frames until a hit member can be hit again; 0: the next wave
    bool staged = true;       // false: he acts from his place
    bool one_hit = false;     // who is hurt raises no shield any more
    bool flows = false;       // his phases follow one another within a frame
    bool doubles = false;     // every other time with twice the power
    int rest = 30;            // frames, when everybody is home again
    int pose = 1;             // which of his acting pictures he shows, see Turn::pose
    Tiling floor{};           // tiles that lie on the grid meanwhile
    bool drop_in = false;     // he left the stage and comes back from above
    bool from_there = false;  // he goes home from where he struck, and rests as soon as the member is back
    Tiers<Sprite> side{};     // what he shows as he steps forward, if his kind leaves it to the attack
    Script<> (*play)(Attacker&) = nullptr;
    Told told = nullptr;
};
struct Attacks {
    Attacks(std::initializer_list<Attack> rows);
};
const Attack* attack(std::string_view name);
std::vector<std::string_view> attacks_of(int id);  // as often as he chooses them

// What an enemy shows; without a picture it is his idle one.
struct Pose {
    Tiers<Sprite> look{};
    bool any = false;  // the picture that his attack gave him
    constexpr Pose() = default;
    constexpr Pose(Tiers<Sprite> pictures) : look(pictures) {}
    consteval Pose(const char* base) : look(base) {}
    constexpr Pose(Sprite base, Sprite ex, Sprite zx) : look(base, ex, zx) {}
};
constexpr Pose as_set = [] {
    Pose pose;
    pose.any = true;
    return pose;
}();

// What keeps working without a turn of his, and on the panel of special enemies.
enum class Ability { none, sabotage, regrowth, undying, iron_will };

// A species: three ids, three types, one row.
struct Species {
    int id = 0;             // of the base tier; EX is the next, ZX the one after
    int name = 0;           // a text; EX and ZX add theirs, see name_of
    const char* mark = "";  // after it, where two share one
    Tiers<Kind> type{};
    std::array<double, 3> hp{};
    std::array<int, 3> exp{};
    int seen = 0;                          // flag: the highest tier that was met, from 1
    double size = 4;                       // how far below him a member stands beside him
    const char* attacks = "";              // "tackle, tackle, hyperdash": twice is twice as likely
    const char* higher_attacks = nullptr;  // of EX and ZX, where they know others
    Tiers<Sprite> idle{};                  // none: whatever picture he has
    Pose targeted{};                       // while a member strikes him
    std::array<Pose, 4> acting{};          // on stage, by Turn::pose from 1
    Ability ability = Ability::none;
    int able_from = 0, able_since = 0;                // from this tier on, and this point of the story
    Tiers<Sprite> ghost{};                            // announces him before the battle; none: his idle one
    void (*paint)(const Enemy&, Painter&) = nullptr;  // in place of all that
};
struct Bestiary {
    Bestiary(std::initializer_list<Species> rows);
};
std::span<const Species> bestiary();
std::string lacks(const Species& kin);
const Species& species(int id);  // an empty row for 0 and for unknown ids
std::string name_of(int id);     // "Grimrock-EX"; of nobody: no name
std::set<int> sightings();       // the flag of each kind, see Species::seen
void note_enemy(int id);         // the codex knows him from now on
Ability ability_of(int id);

struct Enemy : Instance {
    int slot = 0;
    bool targeted = false;  // a party action is staged against him
    int acted = 0;          // frames of all his turns
    Attacker turn;

    void step() override;
    void draw(Painter& paint) const override;
    void draw_end(Painter& paint) const override;
    void draw_as(Painter& paint, Sprite look) const;  // opaque; only a blow makes him lean
    Sprite shown() const;
    int id() const { return battle.foes[slot].id; }
    std::size_t tier() const { return static_cast<std::size_t>(tier_of(id())); }
    bool acts() const { return battle.turn.swings && battle.turn.pose > 0 && battle.enemy() == slot; }  // on stage
};
Script<> enemy_turn(Attacker& attacker, const Attack& how);

bool hurt(Fighter& member, Loss loss);  // false: nothing landed
