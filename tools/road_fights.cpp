// Plays the story's fights in their order, with the real battle: how long they last, and how often they are lost.
//     build/play/road_fights [PLAYER [DIFFICULTY [LIVES]]]      careless, average, good; 0 to 2; 20
// What she has learned and carries by then stands in the table; her level is what the fights before have paid.
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

#include "battle/enemies/encounters.h"
#include "battle/engine/battle.h"
#include "battle/engine/enemy.h"
#include "battle/start.h"
#include "core/state.h"
#include "items/items.h"
#include "run/driver.h"
#include "run/player.h"

namespace {
enum { laser_barrage = 5, flame_grenade = 7, mirror_blade = 9 };
struct Fight {
    int story;
    const char* name;
    BattlePlan plan;
    void (*before)() = nullptr;  // what has been bought, found and trained since the last one
    bool boss = false;
};
void learn(int skill) {
    game.skill_level[her][static_cast<std::size_t>(skill)] =
        std::max(1, game.skill_level[her][static_cast<std::size_t>(skill)]);
}
void train(Who who, int skill) { ++game.skill_level[who][static_cast<std::size_t>(skill)]; }
void more_hp(Who who, int boosters) { game.party[who].hp_max += 20 * boosters; }
void shield(Who who) { ++game.party[who].shield_boosters; }
void support(int level) {
    for (SupportSkill& one : game.support) one.level = level;
}
// clang-format off
const Fight road[] = {
    {1, "hyperbee", {.enemies = {1}}},
    {5, "three grimrocks", {.enemies = {4, 4, 4}}},
    {12, "moleculoid", {.enemies = {7}}},
    {24, "in the phantom realm", {.enemies = {4, 1, 7}}, [] { train(her, 0); }},
    {26, "chronos", {.enemies = {70}, .boss = 1}, [] { more_hp(her, 1); }, true},
    {36, "the General's test", {.enemies = {73}, .boss = 2, .plot_armour = true, .until_combo = true},
     [] { learn(laser_barrage); }, true},
    {48, "murk slayer", {.enemies = {76}, .boss = 3},
     [] { train(her, 0); train(her, 4); more_hp(her, 1); shield(her); }, true},
    {55, "three bandits", {.enemies = {46, 43, 43}, .turns = 10}, [] { support(2); }},
    {55, "two avirells, moleculoid", {.enemies = {16, 16, 7}}},
    {55, "kaprosaur", {.enemies = {19}}},
    {61, "two guards", {.enemies = {49, 49}}},
    {75, "the machine", {.enemies = {52}}, [] { game.dereze_here = true; learn(flame_grenade); learn(mirror_blade); }},
    {77, "rozir on the road", {.enemies = {79}, .boss = 4}, {}, true},
    {86, "replia", {.enemies = {25}}, [] { shield(her); train(her, 5); train(him, 0); }},
    {99, "vavor, revaze, zivu", {.enemies = {82, 85, 88}, .boss = 5},
     [] { train(her, 7); train(him, 3); more_hp(her, 2); }, true},
    {101, "lumiknight", {.enemies = {58}}, [] { support(3); }},
    {105, "three lumiknights", {.enemies = {58, 58, 58}}},
    {107, "lumiknight", {.enemies = {58}}},
    {110, "guardia, two knights", {.enemies = {91, 58, 58}, .boss = 6},
     [] { shield(her); train(her, 5); train(him, 1); }, true},
    {116, "three pyrowyrms", {.enemies = {29, 28, 28}}},
    {116, "kerberos", {.enemies = {34}, .boss = 10}, [] { train(her, 9); train(him, 1); train(him, 4); }, true},
    {120, "hall, below", {.enemies = {2, 5, 8}}},
    {120, "hall, above", {.enemies = {14, 17, 17}}},
    {128, "laboratory, first", {.enemies = {26, 20, 20}}, [] { train(her, 1); train(him, 4); }},
    {130, "laboratory, second", {.enemies = {23, 8, 8}}},
    {132, "rozir", {.enemies = {80}, .boss = 7}, {}, true},
    {141, "chaos saros", {.enemies = {74}, .boss = 8}, [] { more_hp(her, 2); }, true},
    {142, "chaos", {.enemies = {94}, .boss = 9}, {}, true},
    {144, "the match on the beach", {.enemies = {83, 86, 89}, .boss = 5}, {}, true},
};
// clang-format on
struct Hurt {
    int times = 0;
    double hp = 0;
};
struct Count {
    int tries = 0, lost = 0, won = 0, rounds = 0, level = 0, his_level = 0;
    double left = 0;  // of her HP
    std::map<std::string, Hurt> hurts;
};

void rest(bool boss) {
    for (Member& one : game.party) {
        one.hp = one.hp_max;
        one.sp = one.sp_max;
    }
    game.give_shields(her);
    game.give_shields(him);
    const int food = boss ? 5 : 3, grade = std::min(3, game.story / 35);
    for (int cell = 0; cell < 5; ++cell) stock(cell) = cell == grade ? food : 0;
}
Fought play(const Fight& one, const Player& player, std::map<std::string, Hurt>& hurts) {
    BattlePlan plan = one.plan;
    for (int& id : plan.enemies) id = harder(id, difficulty_tier());
    start_battle(plan);
    const Attack* attack = nullptr;
    Hurt* by = nullptr;
    double hp = 0;
    return fight([&] {
        const double now = game.party[her].hp + (game.dereze_here ? game.party[him].hp : 0);
        if (battle.turn.attack && battle.turn.attack != attack) ++(by = &hurts[battle.turn.attack->name])->times;
        attack = battle.turn.attack;
        if (by && now < hp) by->hp += hp - now;
        hp = now;
        return player();
    });
}
}

int main(int count, char** words) {
    const std::string who = count > 1 ? words[1] : "average";
    const int difficulty = count > 2 ? std::atoi(words[2]) : 0, lives = count > 3 ? std::atoi(words[3]) : 20;
    prepare_game(game_folder());
    std::array<Count, std::size(road)> all{};
    for (int life = 0; life < lives; ++life) {
        Game kept = Game::fresh();
        for (std::size_t i = 0; i < std::size(road); ++i) {
            constexpr int patience = 8;
            for (int attempt = 0; attempt < patience; ++attempt) {
                const auto seed = static_cast<std::uint64_t>(1 + life * 1000 + attempt * 100 + static_cast<int>(i));
                Driver run(seed);
                run.room("rm_10_phantom_realm_1", 400, 300);
                if (i > 0 || attempt > 0) {
                    game.party = kept.party;
                    game.skill_level = kept.skill_level;
                    game.support = kept.support;
                    game.dereze_here = kept.dereze_here;
                    game.combo_meter = kept.combo_meter;
                }
                if (attempt == 0 && road[i].before) road[i].before();
                flag(flags::first_fight) = 4;
                flag(flags::realm_talk) = 1;
                flag(flags::beach) = 5;  // nobody stops her for a talk there, or calls
                flag(flags::difficulty) = difficulty;
                game.story = road[i].story;
                rest(road[i].boss);
                const Game before = game;
                Count& sum = all[i];
                const Fought how = play(road[i], player(thumbs(who), seed), sum.hurts);
                ++sum.tries;
                sum.lost += how.lost;
                kept = how.won ? game : before;
                if (!how.won && !how.lost) {
                    std::printf("%s never ends (seed %d): state %d\n", road[i].name, static_cast<int>(seed),
                                static_cast<int>(battle.state));
                    return 1;
                }
                if (!how.won) continue;
                ++sum.won;
                sum.rounds += how.rounds;
                sum.level += before.party[her].level;
                sum.his_level += before.party[him].level;
                sum.left += game.party[her].hp / game.party[her].hp_max;
                break;
            }
        }
    }
    std::printf("%s, difficulty %d, %d lives\nstory  fight                      level       rounds  HP left  lost\n",
                who.c_str(), difficulty, lives);
    for (std::size_t i = 0; i < std::size(road); ++i) {
        const Count& sum = all[i];
        const double won = std::max(1, sum.won);
        std::printf("%5d  %-25s %5.1f %5.1f %7.1f %6.0f %% %4.0f %% %s\n", road[i].story, road[i].name, sum.level / won,
                    sum.his_level / won, sum.rounds / won, 100 * sum.left / won,
                    100.0 * sum.lost / std::max(1, sum.tries), sum.won < lives ? "stuck" : "");
        if (count > 4)
            for (const auto& [name, hurt] : sum.hurts)
                if (hurt.times)
                    std::printf("%10d x %-25s %6.0f HP each\n", hurt.times, name.c_str(), hurt.hp / hurt.times);
    }
}
