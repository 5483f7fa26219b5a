#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/hints.h"
#include "driver/driver.h"
#include "driver/player.h"
#include "painting/frame.h"
#include "painting/glow.h"
#include "painting/paint.h"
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

struct Swings {  // of a value
    // Returns how often the value has risen or fallen by `change` or more within the last second.
    std::size_t look(double now, double change) {
        constexpr std::uint64_t second = 60;
        high_ = std::max(high_, now);
        low_ = std::min(low_, now);
        if (rises_ ? now <= high_ - change : now >= low_ + change) {
            rises_ = !rises_;
            high_ = low_ = now;
            when_.push_back(frames_run());
        }
        std::erase_if(when_, [](std::uint64_t frame) { return frame + second <= frames_run(); });
        return when_.size();
    }

  private:
    std::vector<std::uint64_t> when_;
    double high_ = 0, low_ = 0;
    bool rises_ = false;
};
// Watches the light of fire and flashes in the middle of the view. A flash makes it brighter by a fifth or more, then
// darker again. More than three flashes a second can make players ill.
struct Flicker {
    static constexpr std::size_t most = 6;  // changes within a second: three flashes

    std::size_t changes = 0;  // the most within a second so far
    void look() {
        if (frames_run() % 2) return;  // to save time
        changes = std::max(changes, swings_.look(light(), 0.2));
    }

  private:
    std::unique_ptr<GlowMap> glow_ = std::make_unique<GlowMap>();
    Swings swings_;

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
// Watches the whole picture in the same way, in squares of 8 x 8 px of the game. A flash changes a square by a tenth of
// the brightest white. Players can fall ill if a quarter of the picture flashes more than three times a second.
struct FlashingPicture {
    double share = 0;  // of the picture, from 0 to 1: the most that has flashed so often
    void look() {
        draw_frame(painter_);
        int flashes = 0;
        for (int i = 0; i < columns * rows; ++i)
            flashes += squares_[std::size_t(i)].look(light(i % columns, i / columns), 0.1) > Flicker::most;
        share = std::max(share, double(flashes) / (columns * rows));
    }

  private:
    static constexpr int size = 8 * Painter::zoom, columns = Painter::width / size, rows = Painter::height / size;
    Painter painter_;
    std::vector<Swings> squares_{std::size_t(columns * rows)};

    double light(int column, int row) const {  // from 0 to 1, as a screen gives it
        constexpr int step = Painter::zoom * 2;
        double all = 0;
        for (int y = step / 2; y < size; y += step)
            for (int x = step / 2; x < size; x += step) {
                const std::uint32_t px = painter_.pixels()[(row * size + y) * Painter::width + column * size + x];
                for (const auto& [shift, weight] : {std::pair{16, 0.2126}, {8, 0.7152}, {0, 0.0722}})
                    all += weight * std::pow((px >> shift & 0xff) / 255.0, 2.2);
            }
        return all / ((size / step) * (size / step));
    }
};
