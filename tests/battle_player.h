#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/hints.h"
#include "driver/driver.h"
#include "driver/player.h"
#include "painting/glow.h"
#include "run/game.h"
#include "runtime/device.h"
#include "runtime/world.h"

// How many instances of each type there are. newcomers() names the types of which there are more than before.
using Census = std::map<std::string, int>;
inline Census census() {
    Census all;
    for (const Handle one : everything()) ++all[one->kind().text()];
    return all;
}
inline std::string newcomers(const Census& before) {
    std::string names;
    for (const auto& [name, count] : census())
        if (const auto at = before.find(name); at == before.end() || at->second < count) names += name + ' ';
    return names;
}

inline std::vector<int> all_enemies() {  // the ids of all enemies in all three tiers
    std::vector<int> all;
    for (const Species& one : bestiary())
        for (const int tier : {0, 1, 2}) all.push_back(one.id + tier);
    std::ranges::sort(all);
    return all;
}

// A new game in a room of the phantom realm, ready for start_battle() or play().
struct Battlefield : Driver {
    explicit Battlefield(std::uint64_t seed = 1) : Driver((prepare_game(game_folder()), seed)) {
        Driver::room("rm_10_phantom_realm_1", 400, 300);
        flag(flags::first_fight) = first_lessons::over;
        flag(flags::realm_talk) = 1;  // the party has already talked about the phantom realm
    }
    Fought play(const BattlePlan& plan, const Player& player, int most = 40000) {
        start_battle(plan);
        return fight(player, most);
    }
};

// Watches the light of fire and flashes in the middle of the view. A flash makes it brighter by a fifth or more, then
// darker again. More than three flashes a second can make players ill.
struct Flicker {
    static constexpr std::size_t most = 6;  // changes within a second: three flashes

    std::size_t changes = 0;  // the most within a second so far
    void look() {
        constexpr double change = 0.2;
        constexpr std::uint64_t second = 60;
        if (frames_run() % 2) return;  // to save time
        const double now = light();
        high_ = std::max(high_, now);
        low_ = std::min(low_, now);
        if (rises_ ? now > high_ - change : now < low_ + change) return;
        rises_ = !rises_;
        high_ = low_ = now;
        when_.push_back(frames_run());
        std::erase_if(when_, [](std::uint64_t frame) { return frame + second <= frames_run(); });
        changes = std::max(changes, when_.size());
    }

  private:
    std::unique_ptr<GlowMap> glow_ = std::make_unique<GlowMap>();
    std::vector<std::uint64_t> when_;
    double high_ = 0, low_ = 0;
    bool rises_ = false;

    double light() {
        glow_->begin(view.x, view.y);
        for (const Handle one : everything())
            if (one->visible) one->shine(*glow_);
        glow_->finish();
        double all = 0;
        int points = 0;
        for (int y = 50; y < 140; y += 16)
            for (int x = 80; x < 240; x += 16, ++points)
                if (const std::int16_t* px = glow_->row(y))
                    all += std::max({px[4 * x], px[4 * x + 1], px[4 * x + 2]}) / 128.0 - 1;
        return all / points;
    }
};
