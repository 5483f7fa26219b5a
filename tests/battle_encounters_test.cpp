#include <array>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <tuple>

#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/settings.h"
#include "runtime/files.h"

// The list of enemies, and the encounters: which enemies wait at a place of the map.
TEST(Bestiary, IsComplete) {
    prepare_game(game_folder());
    std::set<std::string> names;
    std::map<int, Ability> abilities;  // by the flag that says whether the codex shows this species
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

TEST(Encounters, FollowTableDifficultyAndVariants) {
    using namespace foes;
    prepare_game(game_folder());
    struct Case {
        int number, difficulty;
        std::array<int, 3> variants, enemies;
        Boss boss = Boss::none;
        int rounds = 0;
        bool plot_armour = false;
    };
    const Case cases[] = {
        {2, 0, {3, 1, 2}, {moleculoid, hyperbee, grimrock}},
        {4, 1, {1, 2, 3}, {ex(specter), ex(grimrock), ex(specter)}},
        {14, 0, {1, 1, 1}, {chaos, 0, 0}},
        {14, 1, {1, 1, 1}, {zx(chaos), 0, 0}},
        {19, 0, {2, 3, 1}, {ex(replia), ex(replia), ex(kaprosaur)}},
        {21, 2, {1, 1, 1}, {zx(pyrowyrm), zx(pyrowyrm), zx(pyrowyrm)}},
        {25, 1, {1, 1, 1}, {zx(murk_slayer), 0, 0}, Boss::murk_slayer},
        {27, 0, {1, 1, 1}, {ex(bandit_leader), ex(bandit), ex(bandit)}, Boss::none, 3},
        {29, 0, {1, 1, 1}, {ex(chaos), 0, 0}, Boss::chaos},
        {29, 2, {1, 1, 1}, {zx(chaos), 0, 0}, Boss::chaos_again},
        {31, 0, {1, 1, 1}, {ex(necromia), ex(corruptoid), ex(corruptoid)}, Boss::necromia_again, 0, true},
        {33, 0, {1, 1, 1}, {corruptoid, ex(corruptoid), ex(corruptoid)}},
        {33, 2, {1, 1, 1}, {zx(corruptoid), zx(corruptoid), zx(corruptoid)}},
        {34, 1, {1, 1, 1}, {ex(slinky), ex(slinky), ex(slinky)}},
        {35, 2, {1, 1, 1}, {zx(xenotaur), 0, 0}},
        {99, 0, {9, 1, 1}, {moleculoid, 0, 0}},  // there is no encounter 99: it counts as the first one
    };
    for (const Case& one : cases) {
        flag(flags::difficulty) = one.difficulty;
        const BattlePlan plan = encounter(one.number, one.variants);
        EXPECT_EQ(plan.enemies, one.enemies) << one.number << " at " << one.difficulty;
        EXPECT_EQ(plan.boss, one.boss) << one.number;
        EXPECT_EQ(plan.rounds, one.rounds) << one.number;
        EXPECT_EQ(plan.plot_armour, one.plot_armour) << one.number;
    }
}

TEST(Encounters, TeachTheCodexAndRememberWhatWasOpened) {
    Battlefield field;
    const auto seen = [](int enemy) -> double& { return flag(species(enemy).seen); };  // the highest tier met, 1 to 3
    seen(foes::hyperbee) = 3;
    seen(foes::moleculoid) = 0;
    encounter(2, {3, 1, 2});
    EXPECT_EQ(seen(foes::hyperbee), 3) << "once seen, never forgotten";
    EXPECT_EQ(seen(foes::moleculoid), 1);
    encounter(33, {1, 1, 1});
    EXPECT_EQ(seen(foes::corruptoid), 2);
    encounter(15, {1, 1, 1});
    EXPECT_EQ(flag(flags::keystone), 1);
    flag(flags::keystone) = 2;
    encounter(15, {1, 1, 1});
    EXPECT_EQ(flag(flags::keystone), 2);
    flag(flags::miners_mission) = 2;
    EXPECT_EQ(encounter(21, {1, 1, 1}).enemies[0], ex(foes::kerberos));
    EXPECT_EQ(encounter(21, {1, 1, 1}).boss, Boss::side_boss);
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
                                          foes::vavor,      foes::revaze, foes::zivu};
    for (const foes::Id one : met_elsewhere) note_enemy(zx(one));
    for (const Species& one : bestiary())
        EXPECT_EQ(flag(one.seen), 3) << name_of(one.id) << " waits on no map: without him the star cannot be had";
}
