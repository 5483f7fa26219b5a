#include <malloc.h>

#include <cstdlib>
#include <set>
#include <tuple>

#include "battle/attacks/dodge_box.h"
#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/state.h"
#include "runtime/log.h"

// Whole fights against every enemy, and every attack by itself.
namespace {
// Lists the fighters who do not stand at their own places, and hazards that are left. While the battle menu is open,
// the list must be empty.
std::string misplaced() {
    std::string names;
    for (const Fighter& one : battle.party)
        if (one.here() &&
            (one.body().x != one.tile->start_x || one.body().y != one.tile->start_y || !one.body().visible))
            names += one.who == her ? "heroine " : "dereze ";
    for (const Foe& one : battle.foes)
        if (one.up() && (one.it->x != one.home.x || one.it->y != one.home.y || !one.it->visible))
            names += name_of(one.id) + ' ';
    if (!battle.turn.hazards.empty()) names += "hazards ";
    return names;
}
}

struct Enemies : ::testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Of, Enemies, ::testing::Range(0, 3));
TEST_P(Enemies, EndTheirFightsAndStandAtHomeMeanwhile) {
    const Player players[] = {answers, commands, random_keys};
    const int player = GetParam();
    const std::vector<int> all = all_enemies();
    auto field = std::make_unique<Battlefield>();
    battle_faults = 0;
    double used = 0;  // bytes in use after the first fights, in which the game loads its files
    // Each enemy fights alone, beside one other enemy, and beside two. If the environment variable EVERY_FIGHT is set,
    // each of these three fights takes place at every difficulty.
    const int fights = std::getenv("EVERY_FIGHT") ? 9 : 3;
    for (const int id : all) {
        for (int fight = 0; fight < fights; ++fight) {
            const int group = fight % 3, difficulty = (group + player + id + fight / 3) % 3;
            if (game.over) {
                field.reset();
                field = std::make_unique<Battlefield>(id);
            }
            game.story = 30;
            flag(flags::difficulty) = difficulty;
            game.dereze_here = (id + group) % 2;
            for (Member& one : game.party) {
                one.hp = one.hp_max = 600;
                one.level = 30;
                one.exp = 0;
            }
            const int other = all[static_cast<std::size_t>(id * 7 + 39 * fight + 13 * player) % all.size()];
            const BattlePlan plan{.enemies = {id, group > 0 ? other : 0, group > 1 ? id : 0}};
            field->frames(1);
            const Census before = census();
            std::string not_at_home;
            bool shortened = false;
            start_battle(plan);
            const Fought how = ::fight(
                [&] {
                    const bool menu = battle.state == State::command || battle.state == State::command_2;
                    if (menu && not_at_home.empty()) not_at_home = misplaced();
                    if (menu && !shortened) {  // with so few HP the fight lasts only some rounds
                        for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 60.0);
                        shortened = true;
                    }
                    return players[player]();
                },
                80000);  // frames; two enemies that heal themselves last long
            const std::string where = "enemies " + std::to_string(plan.enemies[0]) + ' ' +
                                      std::to_string(plan.enemies[1]) + ' ' + std::to_string(plan.enemies[2]) +
                                      ", player " + std::to_string(player);
            ASSERT_TRUE(how.won || how.lost) << where << " in state " << field->get("battle_state");
            ASSERT_EQ(not_at_home, "") << where;
            ASSERT_EQ(battle_faults, 0) << where << ": " << last_log();
            if (how.won) { ASSERT_EQ(newcomers(before), "") << where; }
        }
        if (id == ex(foes::kaprosaur)) used = static_cast<double>(mallinfo2().uordblks);
    }
    EXPECT_LT(static_cast<double>(mallinfo2().uordblks) - used, 500000);
}

namespace {
unsigned always_shields() { return battle.enemy() < 0 ? commands() : tap(bit(Button::b)); }
unsigned holds_the_shield() {  // the heroine's shield is up all the time
    int& shielding = battle.party[her].body().shielding;
    shielding = std::min(shielding, 10);
    return tap(bit(Button::b));
}
unsigned always_moves() {
    static constexpr Button arrows[] = {Button::up, Button::right, Button::down, Button::left};
    return battle.enemy() < 0 ? commands() : bit(arrows[frames_run() / 12 % 4]);
}
// True only in the first frame of an enemy's turn: `wait` is 0 when a turn begins, and this function then sets it to 1.
bool turn_begins() { return std::exchange(battle.turn.wait, 1) == 0; }
struct Endured {
    bool over = false;  // the enemy's turn came to an end
    double lost = 0;    // HP that the attack has cost
    int frames = 0;     // length of the enemy's turn
    int first = 0;      // frames from the enemy's arrival at his panel to the first hit; 0: no hit
};
// Plays one turn of an enemy who uses this attack on the heroine (`her`) or on Dereze (`him`). Both have a
// million HP, so that nobody falls.
Endured endure(Battlefield& field, int id, const std::string& attack, Who target, const Player& player) {
    field.set("attack", attack);
    battle.asked.target = target;
    game.dereze_here = target == him;
    for (Member& one : game.party) {
        one.hp = one.hp_max = 1e6;
        one.shields = 4;
        one.sp = 0;  // without SP the party can only charge, so the enemy survives until his turn
    }
    start_battle({.enemies = {id}});
    while (!battle.turn.attack) step(commands());
    const double hp = game.party[target].hp;
    Endured how;
    constexpr int arrival = 19;  // frames from the start of the turn until the enemy has reached his panel
    for (; battle.enemy() == 0 && how.frames < 4000; ++how.frames) {
        step(player());
        if (how.first == 0 && game.party[target].hp < hp) how.first = how.frames - arrival;
    }
    how.over = battle.enemy() != 0;
    how.lost = hp - game.party[target].hp;
    return how;
}
}

// Each attack is tried against the heroine or Dereze, with one of these four simulated players. If the environment
// variable EVERY_FIGHT is set, it is tried against both of them, with all four players.
TEST(Attacks, EndWhateverOneDoesAndLeaveNothing) {
    const Player players[] = {[] { return battle.enemy() < 0 ? commands() : 0u; }, answers, always_shields,
                              always_moves};
    const bool every = std::getenv("EVERY_FIGHT") != nullptr;
    auto field = std::make_unique<Battlefield>();
    battle_faults = 0;
    int turn = 0;
    for (const int id : all_enemies()) {
        std::set<std::string_view> names;
        for (const std::string_view name : attacks_of(id)) names.insert(name);
        for (const std::string_view name : names) {
            ASSERT_TRUE(attack(name)) << name;
            for (int test = every ? 0 : ++turn % 8, last = every ? 7 : test; test <= last; ++test) {
                const Who target = test / 4 ? him : her;
                const std::string where = std::string(name) + " of " + std::to_string(id) + " against " +
                                          (target == her ? "her" : "him") + ", player " + std::to_string(test % 4);
                field->frames(1);
                const Census before = census();
                Flicker flicker;
                const Endured how = endure(*field, id, std::string(name), target, [&] {
                    flicker.look();
                    return players[test % 4]();
                });
                EXPECT_LE(flicker.changes, Flicker::most) << where;
                ASSERT_TRUE(how.over) << where;
                while (battle.state != State::command && battle.state != State::command_2) step(0);
                ASSERT_EQ(misplaced(), "") << where;
                const double hp = game.party[target].hp;
                field->frames(30);
                ASSERT_EQ(game.party[target].hp, hp) << where;
                battle.foes[0].hp = 0;
                ASSERT_TRUE(fight(commands).won) << where;
                ASSERT_EQ(newcomers(before), "") << where;
                ASSERT_EQ(battle_faults, 0) << where << ": " << last_log();
            }
        }
    }
    battle.asked = {};
}

TEST(Attacks, ABoxClosesSoonAfterAHitUnlessItsMachineLasts) {
    for (const auto& [id, name, closes] :
         {std::tuple{foes::avirell, "talon flurry", true}, {foes::vessel, "mecha madness", false}}) {
        Battlefield field;
        int after_the_hit = 0;
        endure(field, id, name, her, [&] {
            after_the_hit += dodge_box && dodge_box->open && dodge_box->hits > 0;
            return 0u;
        });
        EXPECT_GT(after_the_hit, 40) << name;
        EXPECT_EQ(after_the_hit < 50, closes) << name << ": " << after_the_hit;
    }
}

TEST(Attacks, BeginAndEndWhenBothHaveReachedTheirPanels) {
    for (const double x : {400.0, 1520.0, 1540.0}) {  // the last two are at the right edge of the room, 1600 px wide
        Battlefield field;
        field.room("rm_10_phantom_realm_1", x, 400);
        double leap = 0;   // the most that the heroine moves in one frame, in px
        double away = -1;  // distance between the enemy and his panel when the attack begins, in px
        endure(field, foes::psychozoa, "bit wave", her, [&] {
            const BattleActor& body = battle.party[her].body();
            const Foe& foe = battle.foes[0];
            leap = std::max(leap, std::fabs(body.x - body.previous_x));
            if (battle.turn.dodging && away < 0) away = std::fabs(foe.it->x - foe.tile->x);
            return 0u;
        });
        EXPECT_LT(leap, 40) << x;
        EXPECT_NEAR(away, 0.5, 0.5) << x;
    }
    battle.asked = {};
}

TEST(Attacks, WithAThrownBladeAreOverWhenOneNoLongerSeesIt) {
    for (int tier = 0; tier < 3; ++tier) {
        const auto turn = [&](double x) {
            Battlefield field;
            field.room("rm_10_phantom_realm_1", x, 400);
            return endure(field, foes::guardia + tier, "relic sword", her, [] {
                if (turn_begins()) rng.script({0});  // Guardia throws the sword
                return 0u;
            });
        };
        EXPECT_EQ(turn(1400).frames, turn(400).frames) << "tier " << tier;
    }
    rng.script({});
    battle.asked = {};
}

// When somebody is hit, a number over his head shows the damage until the next blow. It must also disappear if he has
// fallen and the next blow hits nobody.
TEST(Attacks, OfManyBlowsLeaveNoNumberOverTheFallen) {
    for (const auto& [id, name] : {std::pair{ex(foes::vavor), "bullet punch"},
                                   {foes::murk_slayer, "phase punch"},
                                   {foes::bandit, "thousand dagger"},
                                   {foes::hydravine, "vine slash"}}) {
        Battlefield field;
        int shown = 0;
        const std::vector<int> zeros(60, 0);
        endure(field, id, name, him, [&] {
            if (turn_begins()) rng.script(zeros);
            const Fighter& member = battle.party[him];
            if (member.up()) member.stats().hp = 1;
            shown += !member.up() && member.body().hurt;
            return 0u;
        });
        EXPECT_GT(shown, 5) << name;
        EXPECT_LT(shown, 60) << name;
    }
    rng.script({});
    battle.asked = {};
}

// What an attack, a shield or a dodge leaves behind would change the next one.
TEST(Attacks, AreTheSameASecondTime) {
    Battlefield field;
    for (const int id : all_enemies())
        for (const std::string_view name : attacks_of(id)) {
            Endured turns[2];
            for (Endured& how : turns) {
                rng.seed(1);
                int frame = 0;
                how = endure(field, id, std::string(name), her, [&] {
                    static constexpr Button keys[] = {Button::up, Button::right, Button::b, Button::down, Button::left};
                    return tap(bit(keys[frame++ / 12 % 5]));
                });
                battle.foes[0].hp = 0;
                fight(commands);
            }
            EXPECT_EQ(turns[0].frames, turns[1].frames) << name << " of " << id;
            EXPECT_EQ(turns[0].lost, turns[1].lost) << name << " of " << id;
            EXPECT_EQ(turns[0].first, turns[1].first) << name << " of " << id;
        }
    battle.asked = {};
}

// How many HP each attack costs the heroine if she stands still (hit), if her shield is up all the time (blocked), and
// if she evades everything that can be evaded (evaded).
TEST(Attacks, CostWhatTheirRowsSay) {
    struct Case {
        int id;
        const char* attack;
        std::vector<int> chance;              // what the enemy's random choices are, see Random::script; then 0
        double hit, blocked = 0, evaded = 0;  // HP
        int first = 0;                        // frames from the enemy's arrival to the first hit; 0: not tested
    };
    const std::vector<int> zeros(60, 0);
    // The first eight choices lay no poison on the panels. The later ones choose the waves of the attack and, after
    // a hit, which cry of the heroine is heard.
    std::vector<int> letters(10, 0);
    for (int wave = 0; wave < 16; ++wave) letters.insert(letters.end(), {2, 5, 0});
    const std::vector<int> columns{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 1};
    const Case cases[] = {
        {foes::psychozoa, "drench field", {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}, 150},    // both waves reach her panel
        {ex(foes::psychozoa), "drench field", {0, 0, 0, 0, 0, 0, 0, 0, 0, 4, 4}, 0},  // neither wave reaches her panel
        {foes::psychozoa, "psycho bubble", zeros, 1900, 1900},  // 19 bubbles come from behind her, past her shield
        {foes::riptide, "shark field", {0, 0, 1}, 70},
        {foes::avirell, "talon flurry", {}, 15, 15},  // the HP of one hit, although many feathers hit her
        {zx(foes::avirell), "talon flurry", {}, 180, 180},
        {foes::murk_slayer, "murk buster", {}, 75, 75},
        {foes::moleculoid, "firestrike", {1}, 10, 0, 0, 75},
        {ex(foes::moleculoid), "firestrike", {1}, 65, 0, 0, 55},
        {zx(foes::moleculoid), "firestrike", {1}, 110, 0, 0, 35},
        {ex(foes::moleculoid), "firestrike", {0}, 0},  // by chance, one cut in ten does no damage
        {foes::moleculoid, "vortex burst", {}, 25, 0, 0, 113},
        {zx(foes::moleculoid), "vortex burst", {}, 125, 0, 0, 104},
        {foes::vessel, "mecha madness", {}, 65, 65},
        {ex(foes::heavy_vessel), "heavy mecha madness", {}, 140, 140},
        {zx(foes::saros), "chemical flurry", {}, 200, 200},
        {foes::riptide, "aqua jet", {0, 0}, 60, 0, 60, 46},
        {foes::riptide, "aqua jet", {1, 0}, 60, 0, 60, 121},
        {zx(foes::riptide), "aqua jet", {0, 0}, 240, 0, 240, 24},
        {foes::pyrowyrm, "flamethrower", {3}, 100, 0, 0, 64},
        {foes::pyrowyrm, "flamethrower", {0}, 0},  // the turn is over before the flame reaches her
        {zx(foes::pyrowyrm), "flamethrower", {0}, 300, 0, 0, 64},
        {foes::pyrowyrm, "sandworm", zeros, 180, 180, 0, 106},  // all worms fall on the left column, where she stands
        {ex(foes::pyrowyrm), "sandworm", {1, 1, 1, 1, 1, 1, 1, 1, 1}, 0},
        {ex(foes::zivu), "rumble blast", {}, 180, 0, 0, 42},
        {zx(foes::zivu), "rumble blast", {}, 270, 0, 0, 31},
        {zx(foes::saros), "phantom spear", {}, 0},  // the spear hits another panel
        {foes::ravager, "micro bomb", zeros, 300, 0, 0, 85},
        {foes::ravager, "micro bomb", {1, 0, 0, 0, 0, 0, 0}, 600},  // this time the attack has double power
        {zx(foes::ravager), "photon blade", {0, 0}, 4 * 230, 0, 0, 30},
        {zx(foes::ravager_leader), "raid wing", {0, 0, 0, 0}, 4 * 280, 0, 0, 36},
        {zx(foes::ravager_leader), "raid wing", {1, 2, 1, 1}, 6 * 560},
        {foes::corruptoid, "sentry slash", zeros, 3 * 175, 0, 0, 90},
        {foes::necromia, "necro blast", letters, 3 * 300, 0, 0, 118},
        {foes::necromia, "mind crush", {}, 5 * 190, 5 * 190, 0, 247},
        {foes::grimrock, "rock blast", {0, 0}, 10, 0, 0, 89},  // the upper lane is safe, and she stands in the middle
        {foes::grimrock, "rock blast", {0, 1}, 0},             // the middle lane is safe
        {ex(foes::grimrock), "rock blast", zeros, 80, 0, 0, 82},
        {zx(foes::grimrock), "rock blast", zeros, 240, 0, 0, 78},
        {foes::grimrock, "meteor shower", {0, 0}, 30, 0, 15, 76},  // the second strike cannot be evaded
        {ex(foes::grimrock), "meteor shower", {2, 0}, 75, 0, 75, 200},
        {zx(foes::grimrock), "meteor shower", {2, 1}, 150, 0, 150, 155},
        {foes::specter, "field orb", {}, 25, 25, 0, 80},
        {ex(foes::specter), "field orb", {0}, 75, 75, 0, 64},
        {zx(foes::specter), "field orb", {1}, 125, 125, 0, 49},
        {foes::specter, "reflect orb", {}, 40, 0, 0, 39},
        {ex(foes::specter), "reflect orb", {}, 120, 0, 0, 30},
        {zx(foes::specter), "reflect orb", {}, 160, 0, 0, 24},
        {ex(foes::specter), "item eater", {}, 0},
        {foes::kaprosaur, "draining bite", zeros, 120, 0, 0, 77},
        {ex(foes::kaprosaur), "draining bite", zeros, 4 * 120, 0, 0, 60},
        {zx(foes::kaprosaur), "draining bite", zeros, 4 * 190, 0, 0, 45},
        {foes::kerberos, "molten meteor", {0}, 85, 0, 0, 86},
        {ex(foes::kerberos), "molten meteor", {3}, 115, 0, 0, 140},
        {zx(foes::kerberos), "molten meteor", {0}, 155, 0, 0, 36},
        {foes::kerberos, "lava field", zeros, 240, 0, 0, 134},
        {ex(foes::kerberos), "lava field", zeros, 480, 0, 0, 134},
        {zx(foes::kerberos), "lava field", zeros, 720, 0, 0, 134},
        {foes::xenotaur, "mythos spear", zeros, 900, 0, 0, 119},
        {ex(foes::xenotaur), "mythos spear", zeros, 750, 0, 0, 93},  // some spears come while she is hurt: no damage
        {zx(foes::xenotaur), "mythos spear", zeros, 2100, 0, 0, 70},
        {ex(foes::xenotaur), "skill seal", {}, 0},
        {foes::heavy_vessel, "cross katana", {}, 90, 0, 0, 54},
        {ex(foes::heavy_vessel), "cross katana", {}, 180, 0, 0, 49},
        {zx(foes::heavy_vessel), "cross katana", {}, 270, 0, 0, 46},
        {foes::chronos, "crystal anguish", zeros, 25, 0, 0, 82},
        {ex(foes::chronos), "crystal anguish", zeros, 100, 0, 0, 78},
        {zx(foes::chronos), "crystal anguish", zeros, 300, 0, 0, 76},
        {foes::chronos, "lightning", {0}, 35, 0, 0, 88},
        {ex(foes::chronos), "lightning", {3}, 70, 0, 0, 188},
        {zx(foes::chronos), "lightning", {0}, 140, 0, 0, 48},
        {foes::chronos, "feint dash", {0}, 30, 0, 0, 117},
        {ex(foes::chronos), "feint dash", {2}, 60, 0, 0, 139},
        {zx(foes::chronos), "feint dash", {0}, 120, 0, 0, 101},
        {foes::chronos, "laser beam", {}, 50, 0, 0, 172},
        {zx(foes::chronos), "laser beam", {}, 200, 0, 0, 172},
        {foes::rozir, "buzzsaw boomerang", zeros, 60, 0, 0, 233},
        {ex(foes::rozir), "buzzsaw boomerang", zeros, 120, 0, 0, 201},
        {zx(foes::rozir), "buzzsaw boomerang", zeros, 240, 0, 0, 169},
        {foes::rozir, "star beam", zeros, 150, 0, 0, 105},
        {ex(foes::rozir), "star beam", zeros, 300, 0, 0, 85},
        {zx(foes::rozir), "star beam", zeros, 690, 0, 0, 65},
        {foes::chaos, "resonance wave", {0}, 250, 0, 0, 92},
        {ex(foes::chaos), "resonance wave", {1}, 450, 0, 0, 123},
        {zx(foes::chaos), "resonance wave", {2}, 600, 0, 0, 136},
        {foes::chaos, "ultimate chaos", columns, 300, 0, 0, 53},
        {ex(foes::chaos), "ultimate chaos", columns, 450, 0, 0, 46},
        {zx(foes::chaos), "ultimate chaos", columns, 900, 0, 0, 37},
        {ex(foes::chaos), "seal of Chaos", {}, 0},
        {foes::kerberos, "eternal flame", {}, 80, 80},
        {foes::rozir, "holo flurry", {}, 40, 40},
        {foes::vavor, "drone flurry", {}, 75, 75},
        {foes::guardia, "telekinesis", {}, 40, 40},
        {foes::chaos, "quantum flurry", {}, 100, 100},
        {foes::battle_bot, "bit wave", zeros, 20, 0, 0, 121},
        {ex(foes::battle_bot), "bit wave", zeros, 50, 0, 0, 109},
        {zx(foes::battle_bot), "bit wave", zeros, 100, 0, 0, 100},
        {foes::murk_slayer, "phase punch", zeros, 120, 0, 0, 80},
        {ex(foes::murk_slayer), "phase punch", zeros, 540, 0, 0, 75},
        {zx(foes::murk_slayer), "phase punch", zeros, 690, 0, 0, 73},
        {foes::murk_slayer, "photon field", zeros, 90, 90, 0, 106},
        {ex(foes::murk_slayer), "photon field", zeros, 380, 380, 0, 95},
        {zx(foes::murk_slayer), "photon field", zeros, 480, 480, 0, 85},
        {foes::murk_slayer, "samurai ki", zeros, 570, 570, 0, 83},
        {ex(foes::murk_slayer), "samurai ki", zeros, 3040, 3040, 0, 76},
        {zx(foes::murk_slayer), "samurai ki", zeros, 3990, 3990, 0, 72},
        {foes::bandit, "thousand dagger", zeros, 160, 0, 0, 57},
        {ex(foes::bandit), "thousand dagger", zeros, 320, 0, 0, 53},
        {zx(foes::bandit), "thousand dagger", zeros, 640, 0, 0, 46},
        {foes::hydravine, "vine slash", zeros, 120, 0, 0, 180},
        {ex(foes::hydravine), "vine slash", zeros, 240, 0, 0, 150},
        {zx(foes::hydravine), "vine slash", zeros, 360, 0, 0, 110},
        {foes::heavy_vessel, "shield thrust", zeros, 180, 0, 0, 96},  // every second thrust hits her lane
        {ex(foes::heavy_vessel), "shield thrust", zeros, 300, 0, 0, 92},
        {zx(foes::heavy_vessel), "shield thrust", zeros, 420, 0, 0, 86},
        {foes::saros, "spear of justice", zeros, 150, 0, 0, 77},
        {foes::revaze, "plasma cage", zeros, 120, 0, 0, 107},
        {ex(foes::revaze), "plasma cage", zeros, 220, 0, 0, 96},
        {zx(foes::revaze), "plasma cage", zeros, 320, 0, 0, 86},
        {foes::kaprosaur, "poison field", zeros, 180, 0, 0, 107},
        {ex(foes::kaprosaur), "poison field", zeros, 360, 0, 0, 96},
        {zx(foes::kaprosaur), "poison field", zeros, 540, 0, 0, 86},
        {foes::slinky, "rat stampede", zeros, 200, 0, 0, 109},  // each group of rats bites once
        {ex(foes::slinky), "rat stampede", zeros, 400, 0, 0, 86},
        {zx(foes::slinky), "rat stampede", zeros, 1200, 0, 0, 58},
        {foes::revaze, "spinring", zeros, 120, 0, 0, 92},
        {ex(foes::revaze), "spinring", zeros, 200, 0, 0, 71},
        {zx(foes::revaze), "spinring", zeros, 320, 0, 0, 51},
        {foes::guardia, "cosmic rift", zeros, 90, 0, 0, 67},
        {ex(foes::guardia), "cosmic rift", zeros, 140, 0, 0, 67},
        {zx(foes::guardia), "cosmic rift", zeros, 280, 0, 0, 67},
        {foes::lumiknight, "cutting edge", zeros, 110, 0, 0, 147},  // two of the six blades hit her
        {ex(foes::lumiknight), "cutting edge", zeros, 220, 0, 0, 139},
        {zx(foes::lumiknight), "cutting edge", zeros, 330, 0, 0, 137},
        {foes::zivu, "levistone piercer", zeros, 950, 950, 0, 86},
        {ex(foes::zivu), "levistone piercer", zeros, 1900, 1900, 0, 79},
        {zx(foes::zivu), "levistone piercer", zeros, 3800, 3800, 0, 75},
        {foes::slinky, "bouncy mouse", zeros, 80, 0, 0, 50},
        {ex(foes::slinky), "bouncy mouse", zeros, 160, 0, 0, 44},
        {zx(foes::slinky), "bouncy mouse", zeros, 320, 0, 0, 39},
    };
    for (const Case& one : cases) {
        const auto costs = [&](const Player& answer, bool evades, double expected) {
            Endured how;
            for (std::uint64_t seed = 1; seed == 1 || (seed < 20 && how.lost == 0 && expected > 0); ++seed) {
                Battlefield field(seed);  // in a box, what flies may miss her by chance
                game.support = {};        // a card may soften a blow, or void it
                how = endure(field, one.id, one.attack, her, [&] {
                    if (turn_begins()) {
                        std::vector<int> chance = one.chance;
                        chance.resize(zeros.size());
                        rng.script(chance);
                        battle.round.evades = evades;
                    }
                    game.heroine().shields = 4;
                    return answer();
                });
                rng.script({});
            }
            return how;
        };
        const auto nothing = [] { return 0u; };
        const Endured still = costs(nothing, false, one.hit);
        EXPECT_EQ(still.lost, one.hit) << one.attack << " of " << one.id;
        EXPECT_TRUE(one.first <= 0 || still.first == one.first)
            << one.attack << " of " << one.id << " at " << still.first;
        EXPECT_EQ(costs(holds_the_shield, false, one.blocked).lost, one.blocked)
            << one.attack << " of " << one.id << ", blocked";
        EXPECT_EQ(costs(nothing, true, one.evaded).lost, one.evaded) << one.attack << " of " << one.id << ", evaded";
    }
    battle.asked = {};
}

TEST(Attacks, SpareWhoeverStepsAsideInTime) {
    const struct {
        int id;
        const char* attack;
    } cases[] = {{zx(foes::heavy_vessel), "shield thrust"}, {zx(foes::slinky), "rat stampede"},
                 {zx(foes::lumiknight), "cutting edge"},    {zx(foes::corruptoid), "sentry slash"},
                 {zx(foes::bandit), "thousand dagger"},     {foes::saros, "spear of justice"},
                 {ex(foes::avirell), "talon flurry"},       {ex(foes::heavy_vessel), "heavy mecha madness"}};
    for (const auto& one : cases) {
        Battlefield field;
        const auto steps = [] { return answers() & ~bit(Button::b); };
        EXPECT_EQ(endure(field, one.id, one.attack, her, steps).lost, 0) << one.attack << " of " << one.id;
    }
    battle.asked = {};
}

// Before an attack hits, the heroine's panel is marked, or a hazard that will hit it is visible. The player needs time
// to see that (half a second on the lowest tier, a third on the highest) and to leave the panel.
TEST(Attacks, ShowWhereTheyStrikeInTime) {
    const std::pair<int, const char*> cases[] = {
        {foes::psychozoa, "drench field"}, {foes::riptide, "shark field"},     {foes::pyrowyrm, "sandworm"},
        {foes::kaprosaur, "poison field"}, {foes::kaprosaur, "draining bite"}, {foes::hydravine, "vine slash"},
        {foes::revaze, "plasma cage"},     {foes::revaze, "spinring"},         {foes::rozir, "star beam"},
        {foes::ravager, "photon blade"},   {foes::murk_slayer, "phase punch"}, {foes::murk_slayer, "photon field"},
        {foes::necromia, "necro blast"},   {foes::bandit, "thousand dagger"},  {foes::saros, "spear of justice"}};
    constexpr int in_time[] = {33, 29, 25};  // frames for which the danger must be visible before a hit, by tier
    for (const auto& [first, name] : cases)
        for (int tier = 0; tier < 3; ++tier) {
            int least = 1000;  // for how many frames the mark or hazard on her panel was visible before a hit, at least
            for (std::uint64_t seed = 1; least == 1000 && seed <= 40; ++seed) {  // until one hits her
                Battlefield field(seed);
                double hp = 1e6;
                int shown = 0;
                endure(field, first + tier, name, her, [&] {
                    const unsigned here = panel_bit(Attacker{0, tier}.panel());
                    const bool hit = game.heroine().hp < hp - 10;  // poison takes less than 10 HP and does not count
                    if (hit) least = std::min(least, shown);
                    hp = game.heroine().hp;
                    const bool marked =
                        (battle.turn.danger & here) || std::ranges::any_of(battle.turn.hazards, [&](const Hazard& one) {
                            return one.it && one.it->alpha > 0 && one.strikes != everywhere && (one.strikes & here);
                        });
                    shown = marked ? shown + 1 : 0;
                    return 0u;
                });
            }
            EXPECT_GE(least, in_time[tier]) << name << " of " << first + tier;
            EXPECT_LT(least, 1000) << name << " of " << first + tier << " never hit";
        }
    battle.asked = {};
}

// Only these attacks turn panels red before they hit, and then hit nobody beside them. All others throw something that
// one sees coming.
TEST(Attacks, MarkPanelsForBeamsRocksFistsAndBlocksOnly) {
    const std::set<std::string> marking{"lockdown shot", "bit wave",        "phase punch",  "spear of justice",
                                        "rock blast",    "crystal anguish", "meteor shower"};
    std::set<std::string> tried;
    for (const int id : all_enemies())
        for (const std::string_view name : attacks_of(id)) {
            if (!tried.insert(std::string(name)).second) continue;
            Battlefield field;
            bool marks = false;
            unsigned red = nowhere;  // the panels that are marked, or were half a second ago
            int since = 0;
            double hp = 1e6;
            endure(field, id, std::string(name), her, [&] {
                if (battle.turn.danger != nowhere)
                    red = battle.turn.danger, marks = true, since = 0;
                else if (++since > 30)
                    red = nowhere;
                const bool hit = game.heroine().hp < std::exchange(hp, game.heroine().hp);
                EXPECT_TRUE(!hit || red == nowhere || (red & panel_bit(Attacker{0}.panel()))) << name;
                return 0u;
            });
            EXPECT_EQ(marks, marking.contains(std::string(name))) << name;
        }
    battle.asked = {};
}

// The last pulse of a resonance wave may be a feint: only there he gathers himself, and nothing strikes.
TEST(Attacks, LetTheEnemyGatherHimselfOnlyForAThrow) {
    std::set<std::string> tried{"resonance wave"};
    for (const int id : all_enemies())
        for (const std::string_view name : attacks_of(id)) {
            if (!tried.insert(std::string(name)).second) continue;
            Battlefield field;
            bool gathers = false;
            const Foe& foe = battle.foes[0];
            endure(field, id, std::string(name), her, [&] {
                Instance seen;
                foe.bearing.effort.bend(seen);
                constexpr double little = 0.03;
                if (seen.yscale < 1 - little) gathers = true;
                if (seen.yscale > 1 || !foe.it->visible) gathers = false;
                return 0u;
            });
            EXPECT_FALSE(gathers) << name;
        }
    battle.asked = {};
}

TEST(Attacks, FeedNobodyBeyondHisStrength) {
    Battlefield field;
    field.set("attack", "draining bite");
    game.heroine().hp = game.heroine().hp_max = 1e6;
    game.support = {};
    start_battle({.enemies = {foes::kaprosaur}});
    while (battle.enemy() < 0) step(commands());
    rng.script(std::vector<int>(60, 0));  // he bites where she stands
    Foe& beast = battle.foes[0];
    const double most = species(foes::kaprosaur).hp[0], hungry = most - 40;
    beast.hp = hungry;
    for (int i = 0; i < 2000 && battle.enemy() >= 0; ++i) step(0);
    EXPECT_EQ(beast.hp, most) << "from " << hungry;
    rng.script({});
    battle.asked = {};
}

TEST(Attacks, OfRaidersDefeatEverybodyWhenTheMissionIsOutOfTime) {
    struct Case {
        const char* attack;
        int rounds, mission;  // rounds: how many the party has left; mission: value of flags::tower_mission
        bool lost;
    };
    constexpr Case cases[] = {{"photon blade", 1, 1, true},
                              {"micro bomb", 1, 1, true},
                              {"raid wing", 1, 1, true},
                              {"photon blade", 2, 1, false},
                              {"photon blade", 1, 2, false}};
    for (const Case& one : cases) {
        Battlefield field;
        field.room("rm_90_energ_corp_1", 515, 545);
        flag(flags::tower_mission) = one.mission;
        field.set("attack", one.attack);
        for (Member& member : game.party) {
            member.hp = member.hp_max = 1e6;
            member.sp = 0;
        }
        start_battle({.enemies = {foes::ravager_leader}, .rounds = one.rounds});
        while (battle.enemy() < 0) step(commands());
        battle.round.evades = true;  // the party evades every attack, but the last one can defeat it all the same
        for (int i = 0; i < 2000 && battle.enemy() >= 0 && !game.over; ++i) step(0);
        EXPECT_EQ(game.heroine().hp == 0, one.lost) << one.attack << ", " << one.rounds << " rounds left";
        EXPECT_EQ(game.over, one.lost);
    }
    battle.asked = {};
}

TEST(Attacks, PayForAShieldOnceOrOnceAWave) {
    const struct {
        int id;
        const char* attack;
        std::vector<int> chance;  // what the next random choices are (Random::script)
        int meter;                // points that the combo meter gains from the blocked blows
    } cases[] = {{foes::vavor, "bullet punch", {}, 5},
                 {foes::vessel, "lockdown shot", {0}, 5},  // the upper lane is safe
                 {foes::riptide, "shark field", {0, 0, 1}, 10},
                 {foes::grimrock, "meteor shower", {0, 0}, 10},
                 {foes::specter, "reflect orb", {}, 10},  // the orb flies back and hits the specter
                 {ex(foes::kerberos), "molten meteor", {3}, 5},
                 {zx(foes::xenotaur), "mythos spear", std::vector<int>(60, 0), 30},
                 {zx(foes::heavy_vessel), "cross katana", {}, 5},
                 {zx(foes::chronos), "laser beam", {}, 5},
                 {ex(foes::rozir), "buzzsaw boomerang", std::vector<int>(60, 0), 5},
                 {foes::chaos, "resonance wave", {1}, 15}};
    for (const auto& one : cases) {
        Battlefield field;
        game.combo_meter_max = 100;
        int blocked = 0, meter = 0;
        const auto shielded = [&] {
            if (turn_begins()) rng.script(one.chance);
            game.heroine().shields = 4;
            battle.round.of[her].untouchable = true;  // so that only blocks change the meter, not hits
            blocked += game.combo_meter - std::exchange(meter, game.combo_meter);
            return holds_the_shield();
        };
        endure(field, one.id, one.attack, her, shielded);
        EXPECT_EQ(blocked, one.meter) << one.attack;
    }
    battle.asked = {};
}

TEST(Attacks, LetNobodyPayForAShieldThatComesTooLate) {
    const struct {
        int id;
        const char* attack;
    } cases[] = {{foes::moleculoid, "vortex burst"},
                 {foes::specter, "reflect orb"},
                 {foes::slinky, "bouncy mouse"},
                 {foes::heavy_vessel, "cross katana"},
                 {foes::zivu, "rumble blast"}};
    for (const auto& one : cases) {
        Battlefield field;
        bool hit = false;
        endure(field, one.id, one.attack, her, [&] {
            hit |= battle.party[her].body().hurt;
            return hit ? always_shields() : 0u;
        });
        EXPECT_TRUE(hit) << one.attack;
        EXPECT_EQ(game.heroine().shields, 1) << one.attack;
    }
    battle.asked = {};
}
