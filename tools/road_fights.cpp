// Plays the story's fights in their order, with the real battle: how long they last, what they cost, and how often
// they are lost. HP, food and money are carried on from one to the next; who loses starts again at the last station.
//     build/play/road_fights [PLAYER [DIFFICULTY [LIVES [why]]]]      blind, stubborn, careless, average, good; 0 to 2
// What she has learned, found and bought by then stands in the table; her level is what the fights before have paid.
#include <cstdio>
#include <cstdlib>
#include <map>
#include <stdexcept>
#include <string>

#include "battle/enemies/encounters.h"
#include "battle/engine/battle.h"
#include "battle/engine/enemy.h"
#include "battle/items.h"
#include "battle/start.h"
#include "core/flags.h"
#include "core/state.h"
#include "items/items.h"
#include "run/driver.h"
#include "run/player.h"

namespace {
enum { laser_barrage = 5, flame_grenade = 7, mirror_blade = 9 };
enum Way { rests, on, aside };  // there: past a station, or none; or one rests, and can walk round it
struct Leg {
    int story;
    const char* name;
    BattlePlan plan;
    Way way = rests;
    void (*before)() = nullptr;  // what has been found, bought and trained since the last one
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
void find(int bytes, std::initializer_list<int> food = {}) {
    game.bytes += bytes;
    for (const int cell : food) ++stock(cell);
}
bool pay(int price) {
    if (game.bytes < price) return false;
    game.bytes -= price;
    return true;
}
int food() {
    int all = 0;
    for (int cell = items::energ; cell <= items::legend_energ; ++cell) all += static_cast<int>(stock(cell));
    return all;
}
int enough = 4;  // to eat; whoever has lost comes with more
void buy_food(int cell, int price) {
    while (food() < enough && pay(price)) ++stock(cell);
}
void go_shopping() {
    constexpr int first_flight = 31, silica = 91;
    if (game.story < first_flight) return buy_food(items::energ, 250);
    if (game.story < silica) return buy_food(items::super_energ, 450);
    buy_food(items::hyper_energ, 1200);
}
using namespace items;
// clang-format off
const Leg road[] = {
    {1, "hyperbee", {.enemies = {1}}},
    {5, "three grimrocks", {.enemies = {4, 4, 4}}, rests, [] { find(300, {energ}); }},
    {12, "moleculoid", {.enemies = {7}}, rests, [] { buy_food(energ, 250); }},
    {20, "hyperbee, in a cavern", {.enemies = {1}}, aside},
    {24, "in the phantom realm", {.enemies = {4, 1, 7}}, rests,
     [] { find(1500, {super_energ, hyper_energ}); train(her, 0); buy_food(super_energ, 500); }},
    {26, "chronos", {.enemies = {70}, .boss = 1}, rests, [] { find(450, {super_energ}); more_hp(her, 1); }},
    {36, "the General's test", {.enemies = {73}, .boss = 2, .plot_armour = true, .until_combo = true}, rests,
     [] { find(450, {hyper_energ}); if (pay(4500)) learn(laser_barrage); buy_food(super_energ, 450); }},
    {40, "riptide, by the sea", {.enemies = {10}}, aside},
    {48, "specters, in the dark", {.enemies = {13, 4, 13}}, aside},
    {48, "murk slayer", {.enemies = {76}, .boss = 3}, rests,
     [] { find(500, {hyper_energ}); train(her, 0); train(her, 4); more_hp(her, 1); shield(her); }},
    {55, "three bandits", {.enemies = {46, 43, 43}, .turns = 10}, rests, [] { support(2); buy_food(super_energ, 450); }},
    {55, "two avirells, moleculoid", {.enemies = {16, 16, 7}}, rests, [] { find(2000, {energ}); }},
    {55, "avirell", {.enemies = {16}}, rests, [] { find(250); }},
    {55, "kaprosaur", {.enemies = {19}}, rests, [] { find(2000); pay(650); buy_food(super_energ, 500); }},
    {61, "two guards", {.enemies = {49, 49}}, rests, [] { find(300, {super_energ}); }},
    {75, "the machine", {.enemies = {52}}, rests,
     [] { find(3000, {super_energ}); game.dereze_here = true; learn(flame_grenade); learn(mirror_blade); }},
    {77, "rozir on the road", {.enemies = {79}, .boss = 4}},
    {86, "replia", {.enemies = {25}}, rests, [] { find(2400, {hyper_energ}); shield(her); train(her, 5); train(him, 0); }},
    {86, "pyrowyrm, in the realm", {.enemies = {28}}, aside},
    {98, "hydravine, by the stair", {.enemies = {22}}, aside},
    {99, "vavor, revaze, zivu", {.enemies = {82, 85, 88}, .boss = 5}, rests,
     [] { find(1500, {super_energ}); buy_food(hyper_energ, 1200); train(her, 7); train(him, 3); more_hp(her, 2); }},
    {101, "lumiknight", {.enemies = {58}}, rests, [] { support(3); }},
    {105, "three lumiknights", {.enemies = {58, 58, 58}}},
    {107, "lumiknight", {.enemies = {58}}, on, [] { find(1500, {super_energ}); }},
    {110, "guardia, two knights", {.enemies = {91, 58, 58}, .boss = 6}, rests,
     [] { shield(her); train(her, 5); train(him, 1); }},
    {116, "psychozoa, in a crater", {.enemies = {37}}, aside},
    {116, "slinkies, in the sewer", {.enemies = {31, 31, 31}}, aside},
    {116, "moleculoids, in the mine", {.enemies = {8, 17, 17}}, aside},
    {116, "bandits, in the prison", {.enemies = {50, 56, 56}}, aside},
    {116, "xenotaur, in the ruins", {.enemies = {40}}, aside},
    {116, "riptides, in the ruins", {.enemies = {11, 11, 37}}, aside},
    {116, "psychozoas, in the ruins", {.enemies = {11, 37, 37}}, aside},
    {116, "three pyrowyrms", {.enemies = {29, 28, 28}}, rests, [] { buy_food(hyper_energ, 1200); }},
    {116, "kerberos", {.enemies = {34}, .boss = 10}, rests,
     [] { buy_food(hyper_energ, 1200); train(her, 9); train(him, 1); train(him, 4); }},
    {120, "hall, below", {.enemies = {2, 5, 8}}},
    {120, "hall, above", {.enemies = {14, 17, 17}}},
    {128, "laboratory, first", {.enemies = {26, 20, 20}}, rests,
     [] { buy_food(super_energ, 450); train(her, 1); train(him, 4); }},
    {130, "laboratory, second", {.enemies = {23, 8, 8}}, on},
    {132, "rozir", {.enemies = {80}, .boss = 7}, rests, [] { find(3000); }},
    {141, "chaos saros", {.enemies = {74}, .boss = 8}, rests,
     [] { find(0, {hyper_energ, master_energ}); more_hp(her, 2); }},
    {142, "chaos", {.enemies = {94}, .boss = 9}, on},
    {144, "vessels, in the prison", {.enemies = {50, 53, 53}}, aside},
    {144, "the match on the beach", {.enemies = {83, 86, 89}, .boss = 5}, rests, [] { buy_food(hyper_energ, 1200); }},
};
// clang-format on
constexpr std::size_t fights = std::size(road);

struct Hurt {
    int times = 0;
    double hp = 0;
};
struct Count {
    int tries = 0, lost = 0, won = 0, rounds = 0, level = 0, his_level = 0, eaten = 0, bytes = 0, in_need = 0;
    double left = 0;  // of her HP
    bool given_up = false;
    std::map<std::string, Hurt> hurts;

    double each(double sum) const { return sum / std::max(1, won); }
};
using Counts = std::array<Count, fights>;

double share(Who who) { return game.party[who].hp / game.party[who].hp_max; }
void eat_on_the_way() {
    constexpr double enough_to_fight = 0.5;
    for (const Who who : {her, him})
        for (int cell = items::legend_energ; cell >= items::energ; --cell)
            while ((who == her || game.dereze_here) && share(who) < enough_to_fight && stock(cell) > 0)
                use_item(cell, who);
}

// One player on the whole road.
struct Life {
    const std::string who;
    const int difficulty, number;
    Game now = Game::fresh(), saved = now;
    std::size_t next = 0, station = 0;  // fights: the one that comes, the first after the last station
    std::array<int, fights> lost{};
    int tries = 0;

    void play(Counts& all);

  private:
    bool blind() const { return who == "blind"; }
    void arrive();
    Fought fight_on(std::map<std::string, Hurt>& hurts, std::uint64_t seed) const;
    bool go_on(bool won, const Game& after);
};
void Life::arrive() {
    const Leg& one = road[next];
    const Game room = game;
    game = now;
    game.x = room.x;
    game.y = room.y;
    game.room_number = room.room_number;
    game.mode = room.mode;
    flag(flags::first_fight) = 4;
    flag(flags::realm_talk) = 1;
    flag(flags::beach) = 5;  // nobody stops her for a talk there, or calls
    flag(flags::difficulty) = difficulty;
    game.story = one.story;
    enough = 4 + 2 * lost[next];
    if (one.before) one.before();
    if (lost[next] > 0) go_shopping();
    const bool walks_past = who == "stubborn" && lost[next] == 0;
    if (one.way != on && !walks_past) game.rest();
    if (one.way == rests) {
        saved = now;
        station = next;
    }
}
Fought Life::fight_on(std::map<std::string, Hurt>& hurts, std::uint64_t seed) const {
    BattlePlan plan = road[next].plan;
    for (int& id : plan.enemies) id = harder(id, difficulty_tier());
    start_battle(plan);
    const Player hands = blind() ? Player(only_a) : player(thumbs(who), seed);
    const Attack* attack = nullptr;
    Hurt* by = nullptr;
    double hp = 0;
    return fight([&] {
        const double left = game.party[her].hp + (game.dereze_here ? game.party[him].hp : 0);
        if (battle.turn.attack && battle.turn.attack != attack) ++(by = &hurts[battle.turn.attack->name])->times;
        attack = battle.turn.attack;
        if (by && left < hp) by->hp += hp - left;
        hp = left;
        return hands();
    });
}
bool Life::go_on(bool won, const Game& after) {  // false: he has given up
    constexpr int patience = 8;
    const bool gives_up = !won && road[next].way != aside && ++lost[next] >= patience;
    if (road[next].way == aside) {
        ++next;
    } else if (won || gives_up) {
        now = after;
        ++next;
    } else {
        now = saved;
        next = station;
    }
    return !gives_up;
}
void Life::play(Counts& all) {
    while (next < fights) {
        const auto seed = static_cast<std::uint64_t>(1 + number * 1000 + tries++);
        Driver run(seed);
        run.room("rm_10_phantom_realm_1", 400, 300);
        arrive();
        const int carried = food();
        if (road[next].way == on) eat_on_the_way();
        const Game before = game;
        Count& sum = all[next];
        const Fought how = fight_on(sum.hurts, seed);
        if (!how.won && !how.lost && !blind())  // without SP he asks for the same skill for ever
            throw std::runtime_error(std::string(road[next].name) + " never ends, seed " + std::to_string(seed));
        ++sum.tries;
        sum.lost += !how.won;
        if (how.won) {
            constexpr double weak = 0.4;
            ++sum.won;
            sum.rounds += how.rounds;
            sum.level += before.party[her].level;
            sum.his_level += before.party[him].level;
            sum.left += share(her);
            sum.eaten += carried - food();
            sum.in_need += carried > food() || share(her) < weak;
            sum.bytes += before.bytes;
        }
        if (go_on(how.won, how.won ? game : before)) continue;
        sum.given_up = true;
        if (blind()) return;  // it will not get better
    }
}
}

int main(int count, char** words) {
    const std::string who = count > 1 ? words[1] : "average";
    const int difficulty = count > 2 ? std::atoi(words[2]) : 0, lives = count > 3 ? std::atoi(words[3]) : 20;
    prepare_game(game_folder());
    Counts all{};
    for (int life = 0; life < lives; ++life) Life{who, difficulty, life}.play(all);
    std::printf("%s, difficulty %d, %d lives; - no station before it, * can be walked round\n", who.c_str(), difficulty,
                lives);
    std::printf("story  fight                      level       rounds  HP left  eaten  in need   bytes  lost\n");
    double rounds = 0, in_need = 0;
    int on_the_road = 0;
    for (std::size_t i = 0; i < fights; ++i) {
        const Leg& one = road[i];
        const Count& sum = all[i];
        if (sum.tries == 0) break;
        if (one.way != aside) {
            ++on_the_road;
            rounds += sum.each(sum.rounds);
            in_need += 100 * sum.each(sum.in_need);
        }
        std::printf("%5d%c %-25s %5.1f %5.1f %7.1f %6.0f %% %6.1f %6.0f %% %7.0f %4.0f %% %s\n", one.story,
                    " -*"[one.way], one.name, sum.each(sum.level), sum.each(sum.his_level), sum.each(sum.rounds),
                    100 * sum.each(sum.left), sum.each(sum.eaten), 100 * sum.each(sum.in_need), sum.each(sum.bytes),
                    100.0 * sum.lost / std::max(1, sum.tries), sum.given_up ? "stuck" : "");
        if (count > 4)
            for (const auto& [name, hurt] : sum.hurts)
                if (hurt.times)
                    std::printf("%10d x %-25s %6.0f HP each\n", hurt.times, name.c_str(), hurt.hp / hurt.times);
    }
    std::printf("%.0f rounds in all; he eats, or is left in need, in %.0f %% of the fights\n", rounds,
                in_need / on_the_road);
}
