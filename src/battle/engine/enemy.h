#pragma once
#include <algorithm>
#include <set>
#include <span>
#include <string>

#include "battle/engine/ally.h"
#include "core/tiers.h"

constexpr double lane_height = 24, column_width = 43;
// The damage in HP of the attack that comes when the party has no rounds left. It also strikes fallen members.
constexpr double out_of_rounds = 9999;
// The attacked party member steps from panel to panel of the floor: there are 3 with Field::lanes, 9 with Field::grid.
// Panel 1 is at the upper left. The numbers go on column by column, each from top to bottom.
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

// What one hit of an enemy does to a party member.
struct Loss {
    double damage = 0;  // HP
    // shield: a raised shield stops the hit. meter: the hit drains the combo meter. counts: it lowers the party's rank.
    bool shield = true, meter = true, counts = true;
};
struct Enemy;
// The enemy whose turn it is. The scripts of attacks use this struct to throw things at the party and to hit it.
struct Attacker {
    int slot = 0, tier = 0;

    Foe& foe() const { return battle.foes[slot]; }
    Enemy& self() const;
    Fighter& victim() const { return battle.victim(); }
    BattleActor& target() const { return victim().body(); }
    Instance& tile() const { return *victim().tile; }   // the floor panel in the middle of the left column
    Instance& own_tile() const { return *foe().tile; }  // the panel under the enemy; it moves with him
    double lane(int r) const { return tile().y + lane_height * (r - 1); }
    double column(int c) const { return tile().x + column_width * c; }
    Vec middle_of(int panel) const { return {column(column_of(panel)), lane(row_of(panel))}; }
    int panel() const;  // number of the panel on which the target stands; 0: between two panels
    int target_lane() const { return std::max(0, row_of(panel())); }  // lane where the target stands, from 0

    double& power() const { return battle.round.foe[slot].power; }
    template <class T>
    const T& by(const std::array<T, 3>& tiers) const {
        return tiers[tier];
    }

    void warn(unsigned panels) const;  // lets these panels (bits) blink red, as a warning
    // From now on `body`, a thing or the enemy himself, hurts the party member whenever `rule` allows it. calm() ends
    // this.
    Handle danger(Instance& body, Hazard rule) const;
    Handle flyer(Kind kind, double x, double y, Hazard rule, double hspeed = 0) const;
    void cue(double above = 48) const;  // asks the player to raise the shield; shown `above` px over the party member
    void calm() const;                  // removes all hazards
    // Hits the party member right now. True if the member loses HP. `damage` and `clash` are explained at Hazard.
    bool strike(double damage = -1, bool clash = false) const;
    bool strike(const Loss& loss, bool clash = false) const;
    void miss() const;             // shows "miss" over the member
    Met met(Handle hazard) const;  // whether this hazard has touched the party member or the shield so far
    void block() const;            // shows that the shield has stopped a hit, and fills the combo meter
    void new_wave() const;         // begins the next wave of the attack, in which a hit and a block count again
    void release() const;          // lets the next hit count at once, and hides the damage shown over the party member
};

// Both wait like frames() and Clock::at(), before the enemy throws something: he gathers himself in the last frames.
Pause windup(int count, const char* file = __builtin_FILE(), int line = __builtin_LINE());
Pause windup(Clock& clock, int time, const char* file = __builtin_FILE(), int line = __builtin_LINE());

// Tiles, such as poison, that an attack lays on the floor panels. Each panel gets one with a chance of `chances` in 3,
// except the panel on which the party member starts.
struct Tiling {
    Kind tile = {};
    int chances = 0;
    unsigned always = nowhere;  // panels (bits) that get a tile in any case
};
// An attack of enemies: its properties and its script. Species::attacks refers to it by its name.
struct Attack {
    const char* name = "";
    std::array<double, 3> power{};  // HP that one hit costs, if the enemy is of tier base, EX, ZX
    Field field = Field::none;
    Guard guard = Guard::free;
    int recovery = 0;      // frames until a hit party member can be hit again; 0: only in the next wave
    bool staged = true;    // false: the enemy attacks from his home place
    bool one_hit = false;  // after a hit the party member can raise no shield until the attack is over
    bool flows = false;    // the fighters go home in the frame in which the script ends, not in the next one
    bool doubles = false;  // has twice the power with a chance of 1 in 2
    int rest = 30;         // frames of pause after everybody is home again
    int acting_pose = 1;   // which sprite of Species::acting the enemy shows, see Turn::acting_pose
    Tiling floor{};        // tiles that lie on the floor panels during the attack
    bool drop_in = false;  // at the end the enemy is out of view, and drops to his home place from above
    // At the end the enemy slides home from the place where he struck. If false, he first jumps back to the place where
    // he stood before the attack.
    bool from_there = false;
    gait::Fire fire = gait::orange;  // the colour of what bursts
    // The enemy's sprite while he steps to the middle. Only for species whose Species::acting is `as_set`.
    Tiers<Sprite> side{};
    Script<> (*play)(Attacker&) = nullptr;
    Traced traced = nullptr;
};
struct Attacks {
    Attacks(std::initializer_list<Attack> rows);
};
const Attack* attack(std::string_view name);
// The names of an enemy's attacks. An attack that is in the list twice is chosen twice as often.
std::vector<std::string_view> attacks_of(int id);

// The sprite that an enemy shows while he attacks or is struck. Without `look` he shows Species::idle.
struct Pose {
    Tiers<Sprite> look{};
    bool given = false;  // the enemy keeps the sprite that the script of his attack has set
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

// Abilities of enemies that work all the time, not only in the enemy's turn.
enum class Ability { none, sabotage, regrowth, undying, iron_will };

// A species of enemies. Its three tiers, base, EX and ZX, have an id and an instance type each.
struct Species {
    int id = 0;             // id of the base tier; EX has the next one, ZX the one after that
    int name = 0;           // number of the text with the name; name_of() adds "-EX" or "-ZX"
    const char* mark = "";  // added to the name, to tell apart two species with the same name
    Tiers<Kind> type{};
    std::array<double, 3> hp{};
    std::array<int, 3> exp{};
    int seen = 0;                          // number of the flag with the highest tier that the party has met, 1 to 3
    SoundName dies = {};                   // one hears it when the enemy explodes; none: only the explosion
    double size = 4;                       // px; a party member who steps beside the enemy stands this much lower
    double weight = 1;                     // how heavily the enemy moves when he throws, see Effort
    const char* attacks = "";              // "tackle, tackle, hyperdash": tackle is chosen twice as often
    const char* higher_attacks = nullptr;  // attacks of EX and ZX; nullptr: the same as those of the base tier
    Tiers<Sprite> idle{};                  // none: the enemy always shows the sprite of his instance
    Pose targeted{};                       // shown while the enemy stands in the middle and a party member strikes him
    std::array<Pose, 4> acting{};          // shown while the enemy attacks in the middle; Turn::acting_pose selects one
    Ability ability = Ability::none;
    // `ability` works from this tier and from this value of game.story on.
    int able_from = 0, able_since = 0;
    Tiers<Sprite> ghost{};                            // shown in the room just before the battle begins; none: `idle`
    void (*paint)(const Enemy&, Painter&) = nullptr;  // draws the enemy; nullptr: he is drawn with the sprites above
};
struct Bestiary {
    Bestiary(std::initializer_list<Species> rows);
};
std::span<const Species> bestiary();
std::string lacks(const Species& kin);
const Species& species(int id);  // an empty row for 0 and for unknown ids
std::string name_of(int id);     // such as "Grimrock-EX"; empty for an unknown id
std::set<int> sightings();       // the numbers Species::seen of all species
void note_enemy(int id);         // records that the enemy was met, so that the codex shows him
Ability ability_of(int id);

struct Enemy : Instance {
    int slot = 0;
    bool targeted = false;  // the enemy stands in the middle, and a party member strikes him
    int acted = 0;          // frames that all turns of this enemy have lasted so far
    Attacker turn;

    void step() override;
    void draw(Painter& paint) const override;
    void draw_end(Painter& paint) const override;
    void shine(GlowMap& glow) const override;
    Vec drawn_aside() const override { return battle.foes[slot].bearing.aside(); }
    void draw_as(Painter& paint, Sprite look) const;  // draws the enemy with this sprite, bent by `angle`
    Sprite shown() const;
    int id() const { return battle.foes[slot].id; }
    std::size_t tier() const { return static_cast<std::size_t>(tier_of(id())); }
    // True while the enemy attacks in the middle and shows a sprite of Species::acting.
    bool acts() const { return battle.turn.shows_pose && battle.turn.acting_pose > 0 && battle.enemy() == slot; }
};
Script<> enemy_turn(Attacker& t, const Attack& how);

bool hurt(Fighter& member, Loss loss);  // lowers the party member's HP; false: something prevents it, such as a shield
