#pragma once
#include "battle/engine/ally.h"

constexpr double lane_height = 24, column_width = 43;
// Panels of the dodging member: 1 to 3 are the lanes, 1 to 9 the grid, column by column from the left.
constexpr unsigned everywhere = 0x1ff, nowhere = 0;
constexpr unsigned panel_bit(int number) { return number >= 1 && number <= 9 ? 1u << (number - 1) : 0; }
constexpr unsigned row(int r) { return 0b001001001u << r; }
constexpr unsigned column(int c) { return 0b111u << 3 * c; }
constexpr unsigned block(int c, int r) { return (column(c) | column(c + 1)) & (row(r) | row(r + 1)); }  // 2 x 2
constexpr unsigned panels_of(std::initializer_list<int> numbers) {
    unsigned set = 0;
    for (const int one : numbers) set |= panel_bit(one);
    return set;
}

struct Enemy;
// The enemy whose turn it is, as the scripts of attacks see it.
struct Attacker {
    int slot = 0, tier = 0;

    Foe& foe() const { return battle.foes[static_cast<std::size_t>(slot)]; }
    Enemy& self() const;
    Fighter& victim() const { return battle.victim(); }
    BattleActor& target() const { return victim().body(); }
    Instance& tile() const { return *victim().tile; }   // the grid's middle panel on the left
    Instance& own_tile() const { return *foe().tile; }  // at home until the wind-down is over, once staged
    double lane(int r) const { return tile().y + lane_height * (r - 1); }
    double column(int c) const { return tile().x + column_width * c; }
    int panel() const;  // where the target stands, 0: between panels

    double& power() const { return battle.round.foe[static_cast<std::size_t>(slot)].power; }
    template <class T>
    const T& by(const std::array<T, 3>& tiers) const {
        return tiers[static_cast<std::size_t>(tier)];
    }

    void warn(unsigned panels) const { battle.turn.danger = panels; }
    Handle danger(Instance& body, Hazard rule) const;  // a thing, or the attacker himself, that strikes by itself
    Handle flyer(Kind kind, double x, double y, Hazard rule, double hspeed = 0) const;
    void cue() const;                         // now a shield would help
    void calm() const;                        // nothing strikes any more
    bool strike() const;                      // a hit by the rule, right now
    void block(const Instance& where) const;  // the shield holds: shake, clink, meter
    void new_wave() const;                    // the next hit and the next block count again
};

// An attack is a row and a script; enemies name it.
struct Attack {
    const char* name = "";
    std::array<double, 3> power{};  // added when he arrives: base, EX, ZX
    Field field = Field::none;
    Guard guard = Guard::free;
    int recovery = 0;         // frames until a hit member can be hit again; 0: the next wave
    bool staged = true;       // false: he acts from his place
    bool dodge = true;        // with a field: the member steps while the script runs
    bool hits_first = false;  // hits come before the member's step
    bool flows = false;       // his phases follow one another within a frame
    bool drop_in = false;     // he left the stage and comes back from above
    Script<> (*play)(Attacker&) = nullptr;
};
struct Attacks {
    Attacks(std::initializer_list<Attack> rows);
};
const Attack* attack(std::string_view name);

// A species: three ids, three types, one row.
struct Species {
    int id = 0;  // of the base tier; EX is the next, ZX the one after
    std::array<const char*, 3> name{};
    std::array<Kind, 3> type{};
    std::array<double, 3> hp{};
    std::array<int, 3> exp{};
    double size = 4;                                     // how far below him a member stands beside him
    const char* attacks = "";                            // "tackle, tackle, hyperdash": twice is twice as likely
    std::array<Sprite, 3> idle{}, targeted{}, acting{};  // none: the picture that his attack set
};
struct Bestiary {
    Bestiary(std::initializer_list<Species> rows);
};
const Species& species(int id);  // an empty row for 0 and for unknown ids

struct Enemy : Instance {
    int slot = 0;
    bool targeted = false;  // a party action is staged against him
    Attacker turn;

    void step() override;
    void draw(Painter& paint) const override;
    Sprite shown() const;
};
Script<> enemy_turn(Attacker& attacker, const Attack& how);

struct Loss {  // how a hit takes HP from a member
    double damage = 0;
    bool shield = true, meter = true, counts = true;  // does a shield stop it, does it cost meter and rank?
};
bool hurt(Fighter& member, Loss loss);  // false: nothing landed
