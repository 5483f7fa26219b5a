// Plays the story as its run files tell it, LIVES times, and prints for each fight how long it lasts, what it costs,
// and how often it is lost. After a defeat the player goes on from the last saved game and buys more food. After eight
// defeats in one fight a good player takes over, at normal difficulty, until the next save station.
//     build/play/road_fights [PLAYER [DIFFICULTY [LIVES [why] [FILE...]]]]
// PLAYER is one of blind, stubborn, careless, average, good. DIFFICULTY is 0 to 2. Without FILE the tool plays the
// whole story, and at save stations also the fights that a player can avoid. Each file goes on from the saved game that
// the file before has left in build/.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/battle.h"
#include "battle/engine/enemy.h"
#include "battle/start.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "driver/driver.h"
#include "driver/persistent.h"
#include "driver/player.h"
#include "driver/run_file.h"
#include "items/items.h"
#include "run/game.h"
#include "runtime/random.h"
#include "runtime/storage.h"

namespace fs = std::filesystem;

namespace {
using namespace foes;

// A fight that a player can avoid. The tool plays it at the first save station after this point of the story.
struct Detour {
    int story;
    const char* name;
    std::array<int, 3> enemies;
};
constexpr Detour detours[] = {
    {story::rift_open, "hyperbee, in a cavern", {hyperbee}},
    {story::rift_open, "in the phantom realm", {grimrock, hyperbee, moleculoid}},
    {40, "riptide, by the sea", {riptide}},
    {story::relays_up, "specters, in the dark", {specter, grimrock, specter}},
    {86, "pyrowyrm, in the realm", {pyrowyrm}},
    {98, "hydravine, by the stair", {hydravine}},
    {story::core_switched_off, "psychozoa, in a crater", {psychozoa}},
    {story::core_switched_off, "slinkies, in the sewer", {slinky, slinky, slinky}},
    {story::core_switched_off, "moleculoids, in the mine", {ex(moleculoid), ex(avirell), ex(avirell)}},
    {story::core_switched_off, "vessel, in the prison", {ex(vessel), ex(battle_bot), ex(battle_bot)}},
    {story::core_switched_off, "three pyrowyrms", {ex(pyrowyrm), pyrowyrm, pyrowyrm}},
    {story::core_switched_off, "kerberos", {kerberos}},
    {story::core_switched_off, "xenotaur, in the ruins", {xenotaur}},
    {story::core_switched_off, "riptides, in the ruins", {ex(riptide), ex(riptide), psychozoa}},
    {story::core_switched_off, "psychozoas, in the ruins", {ex(riptide), psychozoa, psychozoa}},
    {story::the_end, "vessels, in the prison", {ex(vessel), ex(heavy_vessel), ex(heavy_vessel)}},
};

struct Hurt {  // how often one kind of attack hurt the party, and how many HP it took
    int times = 0;
    double hp = 0;
};
// All tries of one fight. Rounds, levels, food and bytes are sums over the won fights.
struct Count {
    int tries = 0, lost = 0, won = 0, rounds = 0, level = 0, his_level = 0, eaten = 0, bytes = 0;
    int in_need = 0;        // won fights in which the player ate, or after which the heroine was weak
    double left = 0;        // sum over the won fights: which share of her HP the heroine had left, 0 to 1
    bool given_up = false;  // at least once a good player took over, after eight defeats
    std::string name;
    std::map<std::string, Hurt> hurts;

    double each(double sum) const { return sum / std::max(1, won); }
};
using Fights = std::map<std::pair<std::size_t, std::size_t>, Count>;  // key: number of the run file, line
struct Counts {
    Fights road;
    std::array<Count, std::size(detours)> aside;
};

double share(Who who) { return game.party[who].hp / game.party[who].hp_max; }
int food() {
    int all = 0;
    for (int cell = items::energ; cell <= items::legend_energ; ++cell) all += static_cast<int>(stock(cell));
    return all;
}
void buy_food(int enough) {  // buys the best food that is sold at this point of the story
    struct Ware {
        int story, cell, price;  // `story`: from which point on it is sold
    };
    constexpr int put_by = 700;  // bytes that are kept, since the story may ask for money
    constexpr Ware wares[] = {{91, items::hyper_energ, 1200}, {31, items::super_energ, 450}, {14, items::energ, 250}};
    for (const Ware& one : wares)
        for (; game.story >= one.story && food() < enough && game.bytes >= one.price + put_by; game.bytes -= one.price)
            ++stock(one.cell);
}

// One player on the way through the whole story.
class Life : public Persistent {
  public:
    Life(std::string who, int difficulty, int number, Counts& all, bool strays)
        : who_(std::move(who)), difficulty_(difficulty), number_(number), strays_(strays), all_(all) {}
    bool play(const std::vector<fs::path>& story);

    void obeyed(Driver& run, const std::string& command, std::size_t line) override;
    std::size_t fight(Driver& run, std::size_t line, const std::string& as) override;
    std::optional<std::size_t> failed(Driver& run, const std::string& command, std::size_t line) override;

  private:
    // Seeds the random numbers. They differ for each Life, run file and try, but are the same whenever the tool runs.
    void roll(int tries) const { rng.seed((static_cast<std::uint64_t>(number_) * 100 + file_) * 100 + tries); }
    Fought fight_on(Count& sum);
    void go_astray(Driver& run);

    const std::string who_;
    const int difficulty_, number_;
    const bool strays_;
    Counts& all_;
    std::size_t file_ = 0, detour_ = 0;
    bool begun_ = false, helped_ = false;
};
void Life::obeyed(Driver& run, const std::string& command, std::size_t line) {
    if (!std::exchange(begun_, true)) roll(0);
    if (command == "rest" || command == "resume") helped_ = false;
    flag(flags::difficulty) = helped_ ? 0 : difficulty_;  // 0 is normal
    Persistent::obeyed(run, command, line);
    // Saves once before the first save station, so that the player can go on from there after a defeat.
    if (save_.empty() && game.story > 0 && run.is_free()) save(run, line);
    if (command == "rest" && strays_) go_astray(run);
}
Fought Life::fight_on(Count& sum) {
    const Member she = game.heroine();
    const int his_level = game.dereze().level, carried = food(), bytes = game.bytes;
    const bool blind = who_ == "blind";
    const Player hands = helped_ ? player(thumbs("good"), rng.bits())
                         : blind ? Player(only_a)
                                 : player(thumbs(who_), rng.bits());
    const Attack* attack = nullptr;
    Hurt* by = nullptr;
    double hp = 0;
    const Fought how = ::fight([&] {
        const double left = game.party[her].hp + (game.dereze_here ? game.party[him].hp : 0);
        if (battle.turn.attack && battle.turn.attack != attack) ++(by = &sum.hurts[battle.turn.attack->name])->times;
        attack = battle.turn.attack;
        if (by && left < hp) by->hp += hp - left;
        hp = left;
        return hands();
    });
    if (helped_) return how;
    ++sum.tries;
    sum.lost += !how.won;
    if (!how.won) return how;
    constexpr double weak = 0.4;  // of the heroine's highest HP
    ++sum.won;
    sum.rounds += how.rounds;
    sum.level += she.level;
    sum.his_level += his_level;
    sum.left += share(her);
    sum.eaten += carried - food();
    sum.in_need += carried > food() || share(her) < weak;
    sum.bytes += bytes;
    return how;
}
std::size_t Life::fight(Driver& run, std::size_t line, const std::string&) {
    constexpr int courage = 8;  // defeats until a good player takes over
    run.await_fight();
    if (tries_[line] > 0) buy_food(4 + 2 * tries_[line]);
    Count& sum = all_.road[{file_, line}];
    if (sum.name.empty()) {
        sum.name = std::to_string(game.story);
        for (const int id : battle.fight.plan.enemies)
            if (id) sum.name += ' ' + name_of(id);
    }
    if (fight_on(sum).won) return line;
    helped_ |= tries_[line] + 1 >= courage;
    sum.given_up |= tries_[line] + 1 >= courage;
    const std::size_t on = lost(run, line);
    roll(tries_[line]);
    return on;
}
std::optional<std::size_t> Life::failed(Driver&, const std::string& command, std::size_t line) {
    const bool does_without = command == "buy" || command == "use" || command == "train";
    return does_without ? std::optional(line) : std::nullopt;
}
void Life::go_astray(Driver& run) {
    for (; detour_ < std::size(detours) && detours[detour_].story <= game.story; ++detour_) {
        BattlePlan plan{.enemies = detours[detour_].enemies};
        for (int& id : plan.enemies) id = harder(id, difficulty_tier());
        start_battle(plan);
        fight_on(all_.aside[detour_]);
        come_back(run, rng.bits());
    }
}
bool Life::play(const std::vector<fs::path>& story) {
    for (file_ = 0; file_ < story.size(); ++file_) {
        begun_ = false;
        tries_.clear();
        save_.clear();
        if (const std::string problem = play_run_file(story[file_].string(), *this); !problem.empty()) {
            std::printf("life %d ends: %s\n", number_, problem.c_str());
            return false;
        }
    }
    return true;
}

void print(const std::string& name, const Count& sum, bool why) {
    std::printf("%-40s %5.1f %5.1f %7.1f %6.0f %% %6.1f %6.0f %% %7.0f %4d of %3d = %.0f %% %s\n", name.c_str(),
                sum.each(sum.level), sum.each(sum.his_level), sum.each(sum.rounds), 100 * sum.each(sum.left),
                sum.each(sum.eaten), 100 * sum.each(sum.in_need), sum.each(sum.bytes), sum.lost, sum.tries,
                100.0 * sum.lost / std::max(1, sum.tries), sum.given_up ? "stuck" : "");
    if (!why) return;
    for (const auto& [attack, hurt] : sum.hurts)
        if (hurt.times) std::printf("%10d x %-25s %6.0f HP each\n", hurt.times, attack.c_str(), hurt.hp / hurt.times);
}
}

int main(int count, char** words) {
    const std::string who = count > 1 ? words[1] : "average";
    const int difficulty = count > 2 ? std::atoi(words[2]) : 0, lives = count > 3 ? std::atoi(words[3]) : 20;
    prepare_game(game_folder());
    bool why = false;
    std::vector<fs::path> story;
    for (int i = 4; i < count; ++i)
        if (words[i] == std::string("why"))
            why = true;
        else
            story.push_back(fs::absolute(words[i]));
    const bool all_of_it = story.empty();
    if (all_of_it)
        for (const auto& one : fs::directory_iterator("tests/runs"))
            if (one.path().filename().string().starts_with("chapter_")) story.push_back(fs::absolute(one.path()));
    std::ranges::sort(story);
    std::cout.setstate(std::ios::failbit);  // hides what the run files print
    Counts all;
    const fs::path own = fs::temp_directory_path() / ("road-" + std::to_string(::getpid()));
    fs::create_directories(own / "build");  // the run files keep their saved games there
    for (const auto& one : fs::directory_iterator("build"))
        if (one.is_regular_file()) fs::copy_file(one, own / "build" / one.path().filename());
    fs::current_path(own);
    for (int life = 0; life < lives; ++life) Life(who, difficulty, life, all, all_of_it).play(story);
    fs::remove_all(own);

    std::printf("%s, difficulty %d, %d lives\n", who.c_str(), difficulty, lives);
    std::printf("%-40s %5s       %7s %8s %6s %8s %7s %6s\n", "story, fight", "level", "rounds", "HP left", "eaten",
                "in need", "bytes", "lost");
    double in_need = 0;
    for (const auto& [line, sum] : all.road) {
        print(sum.name, sum, why);
        in_need += 100 * sum.each(sum.in_need);
    }
    std::printf("She eats, or is left in need, in %.0f %% of the fights.\n",
                in_need / std::max<std::size_t>(1, all.road.size()));
    for (std::size_t i = 0; i < std::size(detours) && all_of_it; ++i)
        print(std::to_string(detours[i].story) + "* " + detours[i].name, all.aside[i], why);
}
