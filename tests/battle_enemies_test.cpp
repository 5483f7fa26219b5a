#include <malloc.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>
#include <tuple>

#include "battle/attacks/dodge_box.h"
#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/texts.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "scenes/runner.h"
#include "support.h"

// Every enemy there is, and every way of running into one.
namespace {
// Who of the fighters is not where he belongs while the menu is open.
std::string astray() {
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
    double used = 0;  // bytes, once all has been read
    // Alone, with another, with two others; EVERY_FIGHT: each of these at every difficulty.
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
            std::string lost_way;
            bool eased = false;
            start_battle(plan);
            const Fought how = ::fight(
                [&] {
                    const bool menu = battle.state == State::command || battle.state == State::command_2;
                    if (menu && lost_way.empty()) lost_way = astray();
                    if (menu && !eased) {  // short fights: some rounds each
                        for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 60.0);
                        eased = true;
                    }
                    return players[player]();
                },
                80000);  // two who heal can take their time
            const std::string where = "enemies " + std::to_string(plan.enemies[0]) + ' ' +
                                      std::to_string(plan.enemies[1]) + ' ' + std::to_string(plan.enemies[2]) +
                                      ", player " + std::to_string(player);
            ASSERT_TRUE(how.won || how.lost) << where << " in state " << field->get("battle_state");
            ASSERT_EQ(lost_way, "") << where;
            ASSERT_EQ(battle_faults, 0) << where << ": " << last_log();
            if (how.won) { ASSERT_EQ(newcomers(before), "") << where; }
        }
        if (id == ex(foes::kaprosaur)) used = static_cast<double>(mallinfo2().uordblks);
    }
    EXPECT_LT(static_cast<double>(mallinfo2().uordblks) - used, 500000);
}

namespace {
unsigned always_shields() { return battle.enemy() < 0 ? commands() : tap(bit(Button::b)); }
unsigned holds_the_shield() {  // it never comes down
    int& shielding = battle.party[her].body().shielding;
    shielding = std::min(shielding, 10);
    return tap(bit(Button::b));
}
unsigned always_moves() {
    static constexpr Button ways[] = {Button::up, Button::right, Button::down, Button::left};
    return battle.enemy() < 0 ? commands() : bit(ways[frames_run() / 12 % 4]);
}
// True once in each of his turns: enemies leave this counter at 0.
bool turn_begins() { return std::exchange(battle.turn.wait, 1) == 0; }
struct Answered {
    bool over = false;
    double lost = 0;            // HP
    int frames = 0, first = 0;  // until the turn is over; from his arrival to the first hit
};
// One enemy's turn with this attack against her or Dereze, who bear everything.
Answered endure(Battlefield& field, int id, const std::string& attack, Who target, const Player& player) {
    field.set("attack", attack);
    battle.asked.target = target;
    game.dereze_here = target == him;
    for (Member& one : game.party) {
        one.hp = one.hp_max = 1e6;
        one.shields = 4;
        one.sp = 0;  // they charge
    }
    start_battle({.enemies = {id}});
    while (!battle.turn.attack) step(commands());
    const double hp = game.party[target].hp;
    Answered how;
    constexpr int staging = 19;  // from the middle of a centred view
    for (; battle.enemy() == 0 && how.frames < 4000; ++how.frames) {
        step(player());
        if (how.first == 0 && game.party[target].hp < hp) how.first = how.frames - staging;
    }
    how.over = battle.enemy() != 0;
    how.lost = hp - game.party[target].hp;
    return how;
}
}

// EVERY_FIGHT: each attack at each tier, against both, with all players.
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
            for (int way = every ? 0 : ++turn % 8, last = every ? 7 : way; way <= last; ++way) {
                const Who target = way / 4 ? him : her;
                const std::string where =
                    std::string(name) + " of " + std::to_string(id) + ", way " + std::to_string(way);
                field->frames(1);
                const Census before = census();
                const Answered how = endure(*field, id, std::string(name), target, players[way % 4]);
                ASSERT_TRUE(how.over) << where;
                while (battle.state != State::command && battle.state != State::command_2) step(0);
                ASSERT_EQ(astray(), "") << where;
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
    for (const double x : {400.0, 1520.0, 1540.0}) {  // in a room 1600 wide
        Battlefield field;
        field.room("rm_10_phantom_realm_1", x, 400);
        double leap = 0, away = -1;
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
                if (turn_begins()) rng.script({0});  // he throws it
                return 0u;
            });
        };
        EXPECT_EQ(turn(1400).frames, turn(400).frames) << "tier " << tier;
    }
    rng.script({});
    battle.asked = {};
}

// The number of the last blow goes with the next, also over whoever fell by it.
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

// What each costs whoever stands still, stands behind a shield that holds, or steps aside from everything.
TEST(Attacks, CostWhatTheirRowsSay) {
    struct Case {
        int id;
        const char* attack;
        std::vector<int> chance;  // see rng.script
        double hit, blocked = 0, evaded = 0;
        int first = 0;  // frames from his arrival to the first hit, where the moment matters
    };
    const std::vector<int> zeros(60, 0);
    const std::vector<int> letters{0, 0, 0, 0, 0, 0, 0, 0, /* no poison */ 0, 0, 2, 5, 2, 0, 0, 5};
    const std::vector<int> columns{0, 0, 0, 0, 0, 0, 0, 0, /* no poison */ 0, 0, /* a cry */ 0, 1, 2, 1};
    const Case cases[] = {
        {foes::psychozoa, "drench field", {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}, 150},    // two waves that cover her panel
        {ex(foes::psychozoa), "drench field", {0, 0, 0, 0, 0, 0, 0, 0, 0, 4, 4}, 0},  // and two that leave it dry
        {foes::psychozoa, "psycho bubble", zeros, 1900, 1900},  // all but the first come from behind
        {foes::riptide, "shark field", {0, 0, 1}, 70},
        {foes::avirell, "talon flurry", {}, 15, 15},  // however many feathers hit
        {zx(foes::avirell), "talon flurry", {}, 180, 180},
        {foes::murk_slayer, "murk buster", {}, 75, 75},
        {foes::moleculoid, "firestrike", {1}, 10, 0, 0, 75},
        {ex(foes::moleculoid), "firestrike", {1}, 65, 0, 0, 55},
        {zx(foes::moleculoid), "firestrike", {1}, 110, 0, 0, 35},
        {ex(foes::moleculoid), "firestrike", {0}, 0},  // one without power
        {foes::moleculoid, "vortex burst", {}, 25, 0, 0, 113},
        {zx(foes::moleculoid), "vortex burst", {}, 125, 0, 0, 104},
        {foes::vessel, "mecha madness", {}, 65, 65},
        {ex(foes::heavy_vessel), "heavy mecha madness", {}, 140, 140},
        {zx(foes::saros), "chemical flurry", {}, 200, 200},
        {foes::riptide, "aqua jet", {0, 0}, 60, 0, 60, 46},
        {foes::riptide, "aqua jet", {1, 0}, 60, 0, 60, 121},
        {zx(foes::riptide), "aqua jet", {0, 0}, 240, 0, 240, 24},
        {foes::pyrowyrm, "flamethrower", {3}, 100, 0, 0, 64},
        {foes::pyrowyrm, "flamethrower", {0}, 0},  // the flame comes too late
        {zx(foes::pyrowyrm), "flamethrower", {0}, 300, 0, 0, 64},
        {foes::pyrowyrm, "sandworm", zeros, 180, 180, 0, 106},  // all of them fall on the first column
        {ex(foes::pyrowyrm), "sandworm", {1, 1, 1, 1, 1, 1, 1, 1, 1}, 0},
        {ex(foes::zivu), "rumble blast", {}, 180, 0, 0, 39},
        {zx(foes::zivu), "rumble blast", {}, 270, 0, 0, 29},
        {zx(foes::saros), "phantom spear", {}, 0},  // it stabs another panel
        {foes::ravager, "micro bomb", zeros, 300, 0, 0, 85},
        {foes::ravager, "micro bomb", {1, 0, 0, 0, 0, 0, 0}, 600},  // with twice the power
        {zx(foes::ravager), "photon blade", {0, 0}, 4 * 230, 0, 0, 30},
        {zx(foes::ravager_leader), "raid wing", {0, 0, 0, 0}, 4 * 280, 0, 0, 36},
        {zx(foes::ravager_leader), "raid wing", {1, 2, 1, 1}, 6 * 560},
        {foes::corruptoid, "sentry slash", zeros, 3 * 175, 0, 0, 90},
        {foes::necromia, "necro blast", letters, 3 * 300, 0, 0, 118},
        {foes::necromia, "mind crush", {}, 5 * 190, 5 * 190, 0, 247},
        {foes::grimrock, "rock blast", {0, 0}, 10, 0, 0, 89},  // the upper lane is safe
        {foes::grimrock, "rock blast", {0, 1}, 0},             // hers is
        {ex(foes::grimrock), "rock blast", zeros, 80, 0, 0, 82},
        {zx(foes::grimrock), "rock blast", zeros, 240, 0, 0, 78},
        {foes::grimrock, "meteor shower", {0, 0}, 30, 0, 15, 76},  // nobody steps aside from the second strike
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
        {ex(foes::xenotaur), "mythos spear", zeros, 750, 0, 0, 93},  // what falls while she is hurt breaks on her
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
        {foes::heavy_vessel, "shield thrust", zeros, 180, 0, 0, 96},  // the middle lane, every other time
        {ex(foes::heavy_vessel), "shield thrust", zeros, 300, 0, 0, 92},
        {zx(foes::heavy_vessel), "shield thrust", zeros, 420, 0, 0, 86},
        {foes::saros, "spear of justice", zeros, 150, 0, 0, 77},
        {foes::melody, "plasma cage", zeros, 120, 0, 0, 107},
        {ex(foes::melody), "plasma cage", zeros, 220, 0, 0, 96},
        {zx(foes::melody), "plasma cage", zeros, 320, 0, 0, 86},
        {foes::kaprosaur, "poison field", zeros, 180, 0, 0, 107},
        {ex(foes::kaprosaur), "poison field", zeros, 360, 0, 0, 96},
        {zx(foes::kaprosaur), "poison field", zeros, 540, 0, 0, 86},
        {foes::slinky, "rat stampede", zeros, 200, 0, 0, 109},  // one bite a file
        {ex(foes::slinky), "rat stampede", zeros, 400, 0, 0, 86},
        {zx(foes::slinky), "rat stampede", zeros, 1200, 0, 0, 58},
        {foes::melody, "spinring", zeros, 120, 0, 0, 92},
        {ex(foes::melody), "spinring", zeros, 200, 0, 0, 71},
        {zx(foes::melody), "spinring", zeros, 320, 0, 0, 51},
        {foes::guardia, "cosmic rift", zeros, 90, 0, 0, 67},
        {ex(foes::guardia), "cosmic rift", zeros, 140, 0, 0, 67},
        {zx(foes::guardia), "cosmic rift", zeros, 280, 0, 0, 67},
        {foes::lumiknight, "cutting edge", zeros, 110, 0, 0, 147},  // two of six blades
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
        const auto costs = [&](const Player& answer, bool evades) {
            Battlefield field;
            const Answered how = endure(field, one.id, one.attack, her, [&] {
                if (turn_begins()) {
                    rng.script(one.chance);
                    battle.round.evades = evades;
                }
                game.heroine().shields = 4;
                return answer();
            });
            rng.script({});
            return how;
        };
        const auto nothing = [] { return 0u; };
        const Answered still = costs(nothing, false);
        EXPECT_EQ(still.lost, one.hit) << one.attack << " of " << one.id;
        EXPECT_TRUE(one.first <= 0 || still.first == one.first)
            << one.attack << " of " << one.id << " at " << still.first;
        EXPECT_EQ(costs(holds_the_shield, false).lost, one.blocked) << one.attack << " of " << one.id << ", blocked";
        EXPECT_EQ(costs(nothing, true).lost, one.evaded) << one.attack << " of " << one.id << ", evaded";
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

// Time to see it, half a second on the lowest tier and a third on the highest, and to leave the panel.
TEST(Attacks, ShowWhereTheyStrikeInTime) {
    const std::pair<int, const char*> cases[] = {
        {foes::psychozoa, "drench field"}, {foes::riptide, "shark field"},     {foes::pyrowyrm, "sandworm"},
        {foes::kaprosaur, "poison field"}, {foes::kaprosaur, "draining bite"}, {foes::hydravine, "vine slash"},
        {foes::melody, "plasma cage"},     {foes::melody, "spinring"},         {foes::rozir, "star beam"},
        {foes::ravager, "photon blade"},   {foes::murk_slayer, "phase punch"}, {foes::murk_slayer, "photon field"},
        {foes::necromia, "necro blast"},   {foes::bandit, "thousand dagger"},  {foes::saros, "spear of justice"}};
    constexpr int in_time[] = {33, 29, 25};
    for (const auto& [first, name] : cases)
        for (int tier = 0; tier < 3; ++tier) {
            Battlefield field;
            double hp = 1e6;
            int shown = 0, least = 1000;
            endure(field, first + tier, name, her, [&] {
                const unsigned here = panel_bit(Attacker{0, tier}.panel());
                const bool hit = game.heroine().hp < hp - 10;  // not by poison
                if (hit) least = std::min(least, shown);
                hp = game.heroine().hp;
                const bool marked =
                    (battle.turn.danger & here) || std::ranges::any_of(battle.turn.hazards, [&](const Hazard& one) {
                        return one.it && one.it->alpha > 0 && one.strikes != everywhere && (one.strikes & here);
                    });
                shown = marked ? shown + 1 : 0;
                return 0u;
            });
            EXPECT_GE(least, in_time[tier]) << name << " of " << first + tier;
            EXPECT_LT(least, 1000) << name << " of " << first + tier << " never hit";
        }
    battle.asked = {};
}

// No panel is red but for these; whatever else comes shows itself.
TEST(Attacks, MarkPanelsForBeamsRocksFistsAndBlocksOnly) {
    const std::set<std::string> marking{"lockdown shot", "bit wave",        "phase punch",  "spear of justice",
                                        "rock blast",    "crystal anguish", "meteor shower"};
    std::set<std::string> tried;
    for (const int id : all_enemies())
        for (const std::string_view name : attacks_of(id)) {
            if (!tried.insert(std::string(name)).second) continue;
            Battlefield field;
            bool red = false;
            endure(field, id, std::string(name), her, [&] {
                red |= battle.turn.danger != nowhere;
                return 0u;
            });
            EXPECT_EQ(red, marking.contains(std::string(name))) << name;
        }
    battle.asked = {};
}

TEST(Attacks, FeedNobodyBeyondHisStrength) {
    Battlefield field;
    field.set("attack", "draining bite");
    game.heroine().hp = game.heroine().hp_max = 1e6;
    start_battle({.enemies = {foes::kaprosaur}});
    while (battle.enemy() < 0) step(commands());
    Foe& beast = battle.foes[0];
    const double most = species(foes::kaprosaur).hp[0], hungry = most - 40;
    beast.hp = hungry;
    for (int i = 0; i < 2000 && battle.enemy() >= 0; ++i) step(0);
    EXPECT_EQ(beast.hp, most) << "from " << hungry;
    battle.asked = {};
}

TEST(Attacks, OfRaidersDefeatEverybodyWhenTheMissionIsOutOfTime) {
    struct Case {
        const char* attack;
        int turns, mission;  // turns: before the first of theirs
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
        flag(flags::tower) = one.mission;
        field.set("attack", one.attack);
        for (Member& member : game.party) {
            member.hp = member.hp_max = 1e6;
            member.sp = 0;
        }
        start_battle({.enemies = {foes::ravager_leader}, .turns = one.turns});
        while (battle.enemy() < 0) step(commands());
        battle.round.evades = true;  // that does not help, either
        for (int i = 0; i < 2000 && battle.enemy() >= 0 && !game.over; ++i) step(0);
        EXPECT_EQ(game.heroine().hp == 0, one.lost) << one.attack << ", " << one.turns << " turns left";
        EXPECT_EQ(game.over, one.lost);
    }
    battle.asked = {};
}

TEST(Attacks, PayForAShieldOnceOrOnceAWave) {
    const struct {
        int id;
        const char* attack;
        std::vector<int> chance;
        int meter;
    } cases[] = {{foes::vavor, "bullet punch", {}, 5},
                 {foes::vessel, "lockdown shot", {0}, 5},  // the upper lane is safe
                 {foes::riptide, "shark field", {0, 0, 1}, 10},
                 {foes::grimrock, "meteor shower", {0, 0}, 10},
                 {foes::specter, "reflect orb", {}, 10},  // it strikes him who sent it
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
            battle.round.of[her].untouchable = true;  // nothing but a block moves the meter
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

TEST(Bestiary, IsComplete) {
    prepare_game(game_folder());
    std::set<std::string> names;
    std::map<int, Ability> abilities;  // by page of the codex
    const std::string codex = files::read(game_folder() / "src/menus/codex_pages.cpp");
    for (const int id : all_enemies()) {
        const Species& kin = species(id);
        EXPECT_EQ(abilities.try_emplace(kin.seen, kin.ability).first->second, kin.ability) << id;
        for (settings.language = 0; settings.language < 4; ++settings.language) {
            const std::string name = name_of(id);
            EXPECT_NE(name[0], '(') << id << " has no name in language " << settings.language;
            EXPECT_TRUE(names.insert(std::to_string(settings.language) + name).second) << "two are called " << name;
        }
        settings.language = english;
        for (const std::string_view name : attacks_of(id))
            EXPECT_NE(codex.find('"' + std::string(name) + '"'), std::string::npos)
                << "the codex does not tell of " << name << " of " << id;
    }
    EXPECT_EQ(name_of(0), "");
    EXPECT_EQ(name_of(zx(foes::saros)), "Saros-ZX");
}

TEST(Bestiary, ChoosesAttacksAsOftenAsTheyStandInTheList) {
    prepare_game(game_folder());
    const auto share = [](int id, std::string_view name) {
        int count = 0;
        for (int i = 0; i < 6000; ++i) count += choose_attack(id).name == name;
        return count / 6000.0;
    };
    EXPECT_NEAR(share(foes::hyperbee, "hyperdash"), 1 / 2.0, 0.03);
    EXPECT_NEAR(share(ex(foes::hyperbee), "hyperdash"), 3 / 5.0, 0.03);
    EXPECT_NEAR(share(foes::specter, "item eater"), 1 / 11.0, 0.03);
    EXPECT_NEAR(share(foes::chaos, "ultimate chaos"), 2 / 6.0, 0.03);
    EXPECT_NEAR(share(foes::saros, "armor up"), 1 / 2.0, 0.03);
    EXPECT_EQ(share(ex(foes::saros), "armor up"), 0);
}

// ---- what stands behind a number

TEST(Encounters, FollowTableDifficultyAndVariants) {
    using namespace foes;
    prepare_game(game_folder());
    struct Case {
        int number, difficulty;
        std::array<int, 3> variants, enemies;
        int boss = 0, turns = 0;
        bool plot_armour = false;
    };
    const Case cases[] = {
        {2, 0, {3, 1, 2}, {moleculoid, hyperbee, grimrock}},
        {4, 1, {1, 2, 3}, {ex(specter), ex(grimrock), ex(specter)}},
        {14, 0, {1, 1, 1}, {chaos, 0, 0}},
        {14, 1, {1, 1, 1}, {zx(chaos), 0, 0}},
        {19, 0, {2, 3, 1}, {ex(replia), ex(replia), ex(kaprosaur)}},
        {21, 2, {1, 1, 1}, {zx(pyrowyrm), zx(pyrowyrm), zx(pyrowyrm)}},
        {25, 1, {1, 1, 1}, {zx(murk_slayer), 0, 0}, 3},
        {27, 0, {1, 1, 1}, {ex(bandit_leader), ex(bandit), ex(bandit)}, 0, 3},
        {29, 0, {1, 1, 1}, {ex(chaos), 0, 0}, 9},
        {29, 2, {1, 1, 1}, {zx(chaos), 0, 0}, 15},
        {31, 0, {1, 1, 1}, {ex(necromia), ex(corruptoid), ex(corruptoid)}, 14, 0, true},
        {33, 0, {1, 1, 1}, {corruptoid, ex(corruptoid), ex(corruptoid)}},
        {33, 2, {1, 1, 1}, {zx(corruptoid), zx(corruptoid), zx(corruptoid)}},
        {34, 1, {1, 1, 1}, {ex(slinky), ex(slinky), ex(slinky)}},
        {35, 2, {1, 1, 1}, {zx(xenotaur), 0, 0}},
        {99, 0, {9, 1, 1}, {moleculoid, 0, 0}},  // nobody wrote that; something comes all the same
    };
    for (const Case& one : cases) {
        flag(flags::difficulty) = one.difficulty;
        const BattlePlan plan = encounter(one.number, one.variants);
        EXPECT_EQ(plan.enemies, one.enemies) << one.number << " at " << one.difficulty;
        EXPECT_EQ(plan.boss, one.boss) << one.number;
        EXPECT_EQ(plan.turns, one.turns) << one.number;
        EXPECT_EQ(plan.plot_armour, one.plot_armour) << one.number;
    }
}

TEST(Encounters, TeachTheCodexAndRememberWhatWasOpened) {
    Battlefield field;
    flag(151) = 3;
    flag(153) = 0;
    encounter(2, {3, 1, 2});
    EXPECT_EQ(flag(151), 3) << "once seen, never forgotten";
    EXPECT_EQ(flag(153), 1);
    encounter(33, {1, 1, 1});
    EXPECT_EQ(flag(180), 2);
    encounter(15, {1, 1, 1});
    EXPECT_EQ(flag(flags::keystone), 1);
    flag(flags::keystone) = 2;
    encounter(15, {1, 1, 1});
    EXPECT_EQ(flag(flags::keystone), 2);
    flag(flags::miners) = 2;
    EXPECT_EQ(encounter(21, {1, 1, 1}).enemies[0], ex(foes::kerberos));
    EXPECT_EQ(encounter(21, {1, 1, 1}).boss, 10);
}

TEST(Encounters, OfTheStoryAreAsStrongAsTheDifficultyUnlessTheyStopAtATier) {
    for (const auto& [difficulty, hardest, id] :
         {std::tuple{2, 2, zx(foes::rozir)}, {2, 1, ex(foes::rozir)}, {0, 1, +foes::rozir}}) {
        Battlefield field;
        flag(flags::difficulty) = difficulty;
        challenge({.enemies = {foes::rozir}}, hardest);
        EXPECT_EQ(battle.fight.plan.enemies[0], id);
    }
}

TEST(Encounters, OfTheMapsShowEverySpeciesInItsHighestForm) {
    Battlefield field;
    flag(flags::difficulty) = 2;
    const std::regex setting("encounter_value\"[^/]* value=\"([0-9/]+)\"");
    for (const auto& map : std::filesystem::directory_iterator(game_folder() / "content/rooms")) {
        std::ifstream in(map.path());
        for (std::string line; std::getline(in, line);) {
            std::smatch found;
            if (!std::regex_search(line, found, setting)) continue;
            std::istringstream numbers(found[1]);
            for (std::string one; std::getline(numbers, one, '/');) {
                const int number = std::stoi(one);
                EXPECT_LE(number, encounters) << map.path();
                for (const int variant : {1, 2, 3}) encounter(number, {variant, variant, variant});
            }
        }
    }
    constexpr foes::Id met_elsewhere[] = {foes::battle_bot, foes::saros,  foes::murk_slayer, foes::rozir,
                                          foes::vavor,      foes::melody, foes::zivu};
    for (const foes::Id one : met_elsewhere) note_enemy(zx(one));
    for (const Species& one : bestiary())
        EXPECT_EQ(flag(one.seen), 3) << name_of(one.id) << " waits on no map: without him the star cannot be had";
}

// ---- ways into a battle

namespace {
struct Walk : Battlefield {
    static void win() {
        game.heroine().hp = game.heroine().hp_max = 9999;
        const Fought how = fight([] {
            for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 1.0);
            return commands();
        });
        ASSERT_TRUE(how.won);
    }
    std::string astray() const {  // what is not as it was before the fight
        std::string all;
        if (game.mode != Mode::free) all += "no control ";
        if (music_mode != MusicMode::room) all += "music ";
        if (camera->target != "obj_char_player" || camera->one) all += "camera ";
        if (!layer_shown("Overlay") || layer_shown("Overlay_Battle")) all += "layers ";
        if (heroine->posing || !heroine->visible) all += "heroine ";
        if (!viriv_follower || viriv_follower->xscale != 1 || !viriv_follower->visible) all += "viriv ";
        for (const Kind kind : {Kind("obj_murk"), Kind("obj_warning"), Kind("obj_wormhole"), Kind("obj_enemy_portal")})
            if (exists(kind)) all += kind.text() + ' ';
        return all;
    }
};
}

TEST(Spots, LeadIntoAFightAndBackOnceAVisit) {
    for (const char* kind : {"obj_murk_spot", "obj_non_murk_spot"}) {
        Walk walk;
        walk.set("party", "2");
        create(Kind::find(kind), heroine->x, heroine->y);
        const Vec stood{heroine->x, heroine->y};
        int frames = 0;
        for (; !in_battle() && frames < 1000; ++frames) walk.frames();
        EXPECT_NEAR(frames, 390, 10) << "from the touch to the fight";
        EXPECT_EQ(heroine->y, stood.y + 48);
        walk.frames(2);
        ASSERT_TRUE(battle.foes[0].it);
        EXPECT_EQ((Vec{battle.foes[0].it->x, battle.foes[0].it->y}), stood) << "where she touched it";
        walk.win();
        walk.frames(30);
        EXPECT_EQ(walk.astray(), "");
        heroine->x = stood.x;
        heroine->y = stood.y;
        walk.frames(60);
        EXPECT_EQ(game.mode, Mode::free) << "one fight is enough";
    }
}

TEST(Spots, LeaveWhatWasHiddenThereOnce) {
    for (int visit = 0; visit < 2; ++visit) {
        static Walk walk;
        if (visit == 0) {
            walk.room("rm_27_loot_area_1", 300, 300);
            flag(flags::first_fight) = 4;
        }
        create("obj_murk_spot", heroine->x, heroine->y);
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        walk.win();
        walk.frames(30);
        EXPECT_EQ(count("obj_863_cargo") + game.pickup[863], 1);  // it can be taken at once
        destroy_all("obj_murk_spot");
    }
    game.pickup[863] = 0;
    enter_now("rm_27_loot_area_1");
    EXPECT_EQ(count("obj_863_cargo"), 1) << "until she takes it";
    game.pickup[863] = 1;
    enter_now("rm_27_loot_area_1");
    EXPECT_FALSE(exists("obj_863_cargo"));
}

TEST(Spots, NeverPushHerIntoAWall) {
    Walk walk;
    box("obj_wall", heroine->x - 50, heroine->y + 20, 100, 16);
    create("obj_murk_spot", heroine->x, heroine->y);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    walk.frames(2);
    EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"));
    EXPECT_EQ(heroine->y - battle.foes[0].home.y, 48) << "the enemies come further up instead";
}

TEST(Spots, NearTheEdgeOfARoomLetEverybodyBeSeen) {
    for (const Vec at : {Vec{8, 200}, {-8, 200}, {400, 12}, {400, -4}}) {  // below 0: from the other edge
        Walk walk;
        walk.set("party", "3");
        destroy_all("obj_wall");
        heroine->x = at.x < 0 ? room_size().x + at.x : at.x;
        heroine->y = at.y < 0 ? room_size().y + at.y : at.y;
        create("obj_murk_spot", heroine->x, heroine->y);
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        walk.frames(60);
        for (const Handle one : {battle.party[her].actor, battle.party[him].actor, battle.foes[0].it}) {
            EXPECT_LT(std::fabs(one->x - view.x - 160), 100) << at.x << ' ' << at.y;
            EXPECT_LT(std::fabs(one->y - view.y - 110), 50) << at.x << ' ' << at.y;
        }
    }
}

TEST(Spots, InTheRiftsWaitForTheStory) {
    Walk walk;
    const auto enter = [&](int story) -> Instance& {
        runner->finish();  // up there they talk, too
        hush();
        game.mode = Mode::free;
        game.story = story;
        heroine->x = heroine->y = 16;
        enter_now("rm_41_silica_rifts");
        walk.frames(1);
        Instance& spot = *first("obj_murk_spot_silica");
        heroine->x = spot.x;
        heroine->y = spot.y;
        return spot;
    };
    EXPECT_FALSE(enter(84).visible);
    walk.frames(100);
    EXPECT_EQ(game.story, 84);
    EXPECT_FALSE(in_battle());
    EXPECT_TRUE(enter(85).visible);
    EXPECT_EQ(game.story, 86);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    walk.win();
    EXPECT_EQ(game.story, 87);
    EXPECT_TRUE(exists("obj_anticore_replia"));
    enter(87);
    EXPECT_TRUE(exists("obj_anticore_replia")) << "the story waits for it";
    enter(88);
    EXPECT_FALSE(exists("obj_anticore_replia"));
}

TEST(TrainingDummy, AsksFightsPaysAndIsGone) {
    Walk walk;
    walk.set("party", "2");
    flag(flags::difficulty) = 1;
    walk.frames(2);
    const int others = count("obj_npc_collision");
    Instance& dummy = *create("obj_dummy_soldier", heroine->x + 14, heroine->y);
    walk.frames(2);
    EXPECT_EQ(dummy.sprite, Sprite("spr_dummy_strip4_ex"));
    const auto ask = [&](const char* answers) {
        walk.press("A");
        ASSERT_TRUE(walk.until("text", "2213", 30));
        walk.talk(answers);
        walk.frames(30);
    };
    ask("3");
    EXPECT_EQ(walk.astray(), "") << "she leaves it alone";
    ask("2 1");  // reads the plate first
    EXPECT_EQ(game.mode, Mode::frozen);
    for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
    EXPECT_EQ((Vec{heroine->x, heroine->y}), (Vec{dummy.x, dummy.y}));
    EXPECT_EQ(battle.foes[0].id, ex(foes::battle_bot));
    EXPECT_EQ(flag(161), 2);
    const int bytes = game.bytes;
    walk.win();
    walk.frames(30);
    EXPECT_GE(game.bytes, bytes + 1000);
    EXPECT_EQ(walk.astray(), "");
    EXPECT_FALSE(exists("obj_dummy_soldier"));
    EXPECT_EQ(count("obj_npc_collision"), others) << "nothing is in the way";
}

TEST(HologramMachine, ShowsTheGeneralWhenTheStoryIsOver) {
    Walk walk;
    walk.room("rm_15_vss_floor_1", 320, 230);
    walk.set("party", "2");
    const auto ask_for_it = [&] {
        walk.hold("UP");
        ASSERT_TRUE(walk.until("text", "9535", 200));
        walk.release("UP");
        walk.talk();
        walk.frames(10);
        walk.press("A");
    };
    game.story = 143;
    ask_for_it();
    ASSERT_TRUE(walk.until("text", "12207", 60)) << "not yet";
    walk.talk();
    ASSERT_TRUE(walk.until("mode", "0", 200));
    game.story = 144;
    flag(flags::beach) = 99;  // after the holidays
    ask_for_it();
    for (int i = 0; i < 900 && !in_battle(); ++i) {
        walk.talk();
        walk.frames();
    }
    ASSERT_TRUE(in_battle());
    EXPECT_EQ(battle.fight.plan.enemies, (std::array{zx(foes::saros), zx(foes::rozir), zx(foes::rozir)}));
    EXPECT_EQ(battle.fight.plan.boss, 11);
    walk.win();
    walk.frames(30);
    EXPECT_EQ(walk.astray(), "");
}

TEST(TestSpawner, FightsAsOftenAsOneLikes) {
    Walk walk;
    walk.set("party", "2");
    game.story = 144;
    flag(flags::beach) = 99;  // after the holidays
    for (int round = 0; round < 2; ++round) {
        create("obj_murk_spot_qa_test", heroine->x, heroine->y);
        walk.frames(20);
        walk.talk();
        for (int i = 0; i < 9; ++i) walk.press("DOWN");
        walk.press("A");
        for (int i = 0; i < 600 && !in_battle(); ++i) walk.frames();
        ASSERT_TRUE(in_battle());
        EXPECT_EQ(battle.fight.plan.enemies, (std::array{zx(foes::chaos), zx(foes::guardia), zx(foes::chronos)}));
        EXPECT_EQ(battle.fight.plan.boss, 15);
        walk.win();
        walk.frames(30);
        EXPECT_EQ(walk.astray(), "");
        destroy_all("obj_murk_spot_qa_test");
    }
    create("obj_murk_spot_qa_test", heroine->x, heroine->y);
    walk.frames(20);
    walk.talk();
    walk.frames(10);
    walk.press("B");
    for (int i = 0; i < 900 && game.mode != Mode::free; ++i) walk.frames();
    EXPECT_GE(heroine->y, 885) << "she walks away from it";
    EXPECT_EQ(walk.astray(), "");
    for (game.story = 143; game.story <= 144; ++game.story) {
        enter_now("rm_vivizavaru_main");
        EXPECT_EQ(exists("obj_murk_spot_qa_test"), game.story == 144) << "it comes after the story";
    }
}
