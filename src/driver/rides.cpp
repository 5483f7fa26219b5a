#include "driver/rides.h"

#include <array>
#include <vector>

#include "battle/engine/prompt.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "driver/late_sight.h"
#include "driver/player.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "travel/waves.h"

// The Rider is a simulated player. It sees everything late, after its reaction time, and works out from the speed of
// things where they are now. In each frame it computes where every direction would lead, and takes the best.
namespace {
constexpr std::array<Vec, 9> ways{{{0, 0}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}}};

struct Worth {
    Kind kind;
    double low, high;  // points for touching it on the water; points for touching it in a jump; below 0: it hurts
};
struct Trip {
    Kind self;
    double pace, pace_in_air;  // px a frame; pace_in_air 0: no jumps
    Box room;                  // where the craft can go
    Vec home;
    int ahead;  // frames that the rider looks ahead
    std::vector<Worth> things;
};

class Rider {
  public:
    Rider(const Trip& trip, double reaction, std::uint64_t seed) : trip_(trip), sight_(reaction) { dice_.seed(seed); }
    unsigned play() {
        look();
        if (air_ > 0) --air_;
        double best = -1e9;
        Vec way;
        bool jumps = false;
        for (const bool jump : {false, true}) {
            if (jump && (air_ > 0 || trip_.pace_in_air == 0)) continue;
            for (const Vec one : ways)
                if (const double value = value_of(one, jump) + (one == last_ ? 0.5 : 0); value > best) {
                    best = value;
                    way = one;
                    jumps = jump;
                }
        }
        last_ = way;
        if (jumps) air_ = in_air;
        return arrows(way) | (jumps ? bit(Button::a) : 0);
    }

  private:
    static constexpr int in_air = 72;
    struct Seen : Sighting {
        const Worth* worth;
    };

    void look() {
        std::vector<Seen> now;
        for (const Worth& one : trip_.things)
            each(one.kind, [&](Instance& it) { now.push_back({Sighting(it), &one}); });
        sight_.note(std::move(now), dice_);
    }
    double value_of(Vec way, bool jump) const {
        constexpr int committed = 16, every = 2;
        const Instance& self = *first(trip_.self);
        const Sighting craft(self);
        const Vec own = craft.half, off = craft.at - Vec{self.x, self.y};
        Vec at{self.x, self.y};
        int air = jump ? in_air : air_;
        double value = jump ? -6 : 0;
        std::array<bool, 64> met{};
        for (int t = 1; t <= trip_.ahead; ++t, air = std::max(0, air - 1)) {
            const double pace = air > 0 ? trip_.pace_in_air : trip_.pace;
            if (t <= committed) {
                const Vec step = with_length(way, way == Vec{} ? 0 : pace);
                at.x = std::clamp(at.x + step.x, trip_.room.left, trip_.room.right);
                at.y = std::clamp(at.y + step.y, trip_.room.top, trip_.room.bottom);
            }
            if (t % every) continue;
            // True in those frames of a jump in which the heroine is too high to touch things on the water.
            const bool high = air > 13 && air < 62;
            for (std::size_t i = 0; i < std::min(met.size(), sight_.known().size()); ++i) {
                const Seen& it = sight_.known()[i];
                const double good = high ? it.worth->high : it.worth->low;
                if (good == 0 || met[i]) continue;
                const Vec gap = sight_.expected(it, t) - at - off;
                const double apart =
                    std::max(std::fabs(gap.x) - own.x - it.half.x, std::fabs(gap.y) - own.y - it.half.y);
                if (apart < (good < 0 ? 3 : -2)) {
                    met[i] = true;
                    value += good * 60 / (t + 30);
                } else if (good < 0 && apart < 10)
                    value += good * (10 - apart) / 1000;
            }
        }
        // things further ahead that give points pull the rider to their y
        double pull = 0.02 * length(at - trip_.home);
        for (const Seen& it : sight_.known())
            if (const double good = std::max(it.worth->low, it.worth->high);
                good > 0 && it.at.x < self.x && self.x - it.at.x < 260)
                pull += 0.002 * good * std::fabs(it.at.y - at.y - off.y);
        return value - pull;
    }

    const Trip& trip_;
    LateSight<Seen> sight_;
    Random dice_;
    int air_ = 0;
    Vec last_;
};

template <class Result>
void play(const Trip& trip, double reaction, std::uint64_t seed, auto at_play, Result result) {
    constexpr int half_an_hour = 108000;
    Rider rider(trip, reaction, seed);
    const RoomName where = room();
    for (int frames = 0; frames < half_an_hour && room() == where; ++frames) {
        step(at_play() ? rider.play() : tap(bit(Button::a)));
        if (room() == where) result();
    }
    hold(0);
}
}

int fly(double reaction, std::uint64_t seed) {
    if (!exists("obj_minipod")) return -1;
    const Trip trip{.self = "obj_minipod",
                    .pace = 4.375,
                    .pace_in_air = 0,
                    .room = {20, 20, 300, 150},
                    .home = {262, 85},
                    .ahead = 60,
                    .things = {{"obj_skybattle_effect_2", -100, 0}, {"obj_skybattle_effect_3", -100, 0}}};
    const int hp_left = game.story >= story::pod_repaired ? flags::second_flight : flags::first_flight;
    play(
        trip, reaction, seed, [] { return story::in_sky_battle(game.story); }, [] {});
    return static_cast<int>(flag(hp_left));
}
int ride(double reaction, std::uint64_t seed, int enough) {
    if (!floatie) return -1;
    const Trip trip{.self = "obj_floatie",
                    .pace = 1.5,
                    .pace_in_air = 0.5,
                    .room = {20, 130, 300, 275},
                    .home = {240, 205},
                    .ahead = 75,
                    .things = {{"obj_rock", -100, 0},
                               {"obj_log", -100, 0},
                               {"obj_riptide", -100, 0},
                               {"obj_cheesecake", 10, 0},
                               {"obj_sky_cheesecake", 0, 60},
                               {"obj_echo_viriv", 0, 60},
                               {"obj_water_heart", 0, 80}}};
    int score = 0;
    play(
        trip, reaction, seed, [&] { return floatie->riding && floatie->hp > 0 && floatie->score < enough; },
        [&] { score = floatie->score; });
    return score;
}
