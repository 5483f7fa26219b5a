#pragma once
#include <algorithm>
#include <iostream>

#include "core/audio.h"
#include "core/controller.h"
#include "core/flags.h"
#include "driver/laws.h"
#include "overworld/banner.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "overworld/warp.h"
#include "recorded.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "support.h"

// For the recordings of what happens in the rooms (recorded_*_test.cpp).

struct Quiet {  // keeps the log of hundreds of new games off the screen
    Quiet() { std::cerr.setstate(std::ios::failbit); }
    ~Quiet() { std::cerr.clear(); }
};
// A new game in which no scene of the story begins by itself.
struct Visit : Quiet, Playthrough {
    Game fresh;
    Visit() {
        room("rm_6_storage_area", 100, 100);
        fresh = game;
    }
    void enter(RoomName where, double x, double y) {
        room(where.text(), x, y);
        destroy_all("obj_cutscene_control");
    }
    // Everything is as in a new game, at this point of the story.
    void begin(int story) {
        game = fresh;
        game.story = story;
        rng.seed(1);
        forget_sounds();
        music_mode = MusicMode::room;
        begin_laws();
        controller->clock_frames = controller->arrival_frames = 0;
        controller->arriving = false;
        heroine->visible = true;
        turn(Facing::down);
        banner->start();
        banner->phase = Banner::idle;
        heroine->posing = heroine->loose = false;
        stay_here();
        game.viriv_here = game.dereze_here = true;
        send_followers_away();
        call_followers();
        dereze_follower->sprite = "spr_dereze_down";
    }
};
inline std::vector<RoomName> rooms_to_visit() {
    std::vector<RoomName> all;
    for (const RoomName room : RoomName::all())
        if (!map_of(room).placed.empty()) all.push_back(room);
    std::ranges::sort(all, {}, [](RoomName room) { return std::pair{number_of(room), room.text()}; });
    return all;
}
// All quests and ways are open and done, so that no scene of theirs begins.
inline void all_done() {
    using namespace flags;
    constexpr int laser_door = 29;
    for (const int open : {+storage_open, +storage_cleared, +relays_back, laser_door, +first_glass, first_glass + 1,
                           first_glass + 2, +cell_switch, +mine_open, +ruins_open})
        flag(open) = 1;
    flag(tower_mission) = flag(trail_mission) = 2;
    flag(beach) = 5;
    flag(corporation) = 8;
    flag(trail) = 12;
}
// Situations are not named if there are at least so many in which the same happens.
inline void write(RecordedFile& to, const std::string& what, const Outcomes& outcomes, std::size_t most) {
    for (const auto& [how, when] : outcomes.lines)
        to.add(what + (when.size() < most ? " at " + listed(when) : ""), how);
}
// What somebody does several times: a line for each time that differs from the one before.
class Repeated {
  public:
    void add(const std::string& how) {
        if (how == last_) {
            if (!again_) lines_ += "the same again\n";
            again_ = true;
            return;
        }
        lines_ += how + '\n';
        last_ = how;
        again_ = false;
    }
    const std::string& lines() const { return lines_; }

  private:
    std::string lines_, last_;
    bool again_ = false;
};
// What these things paint now.
inline std::string painted(const std::vector<Handle>& them) {
    const std::string with = Sketch::in_room();
    std::vector<bool> visible;
    for (const Handle it : them) visible.push_back(std::exchange(it->visible, false));
    const std::string without = Sketch::in_room();
    for (std::size_t i = 0; i < them.size(); ++i) them[i]->visible = visible[i];
    return in_one_line(Sketch::news(without, with));
}
