#pragma once
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "core/state.h"
#include "dialogue/text_box.h"
#include "driver/driver.h"
#include "recorded.h"
#include "runtime/sound.h"
#include "runtime/world.h"

// Tells frame by frame what a witness tells, what comes and goes, and which of `more` values change:
// "3: snd_hit, spr_network_effect_1 at 90 40, lives 2; 15: spr_network_effect_1 gone".
class Journal {
  public:
    explicit Journal(std::function<Values()> more = [] { return Values(); }) : more_(std::move(more)) {
        look();
        told();
        after_each_frame = [this, witness = after_each_frame] {
            ++frame_;
            witness();
            look();
        };
    }

    // All since the last call; the frames are counted anew from then on.
    std::string told() {
        frame_ = noted_ = 0;
        std::string all = std::exchange(notes_, "");
        return all.empty() ? "nothing" : all;
    }

  private:
    Witness witness_;
    Changes more_;
    std::string notes_;
    int frame_ = 0, noted_ = 0;
    Mode mode_ = game.mode;
    RoomName room_;
    std::map<std::uint32_t, std::pair<Handle, std::string>> there_;  // by slot

    void note(const std::string& what) {
        if (!notes_.empty()) notes_ += frame_ == noted_ ? ", " : "; ";
        if (notes_.empty() || frame_ != noted_) notes_ += std::to_string(frame_) + ": ";
        noted_ = frame_;
        notes_ += what;
    }
    static std::string name(const Instance& it) { return it.sprite ? it.sprite.text() : it.kind().text(); }
    static std::string appears(const Instance& it) {
        return name(it) + " at " + brief(it.x) + " " + brief(it.y) +
               (it.depth == -it.y ? "" : " depth " + brief(it.depth));
    }
    void look() {
        if (const std::string told = witness_.told(); told != "nothing") note(told);
        const bool elsewhere = std::exchange(room_, room()) != room();
        if (elsewhere) there_.clear();
        std::map<std::string, int> gone;
        std::erase_if(there_, [&](const auto& one) {
            const auto& [handle, name] = one.second;
            if (!handle) ++gone[name];
            return !handle;
        });
        for (const auto& [name, times] : gone) note((times > 1 ? std::to_string(times) + ' ' : "") + name + " gone");
        std::string last;
        for (const Handle one : everything()) {
            if (!there_.try_emplace(one.slot, one, name(*one)).second || elsewhere || one->persistent) continue;
            const std::string newcomer = appears(*one);
            note(newcomer == last ? "another" : newcomer);
            if (one->hspeed != 0 || one->vspeed != 0)
                notes_ += " goes " + brief(one->hspeed) + " " + brief(one->vspeed);
            last = newcomer;
        }
        if (game.mode != mode_) note("mode " + std::to_string(static_cast<int>(mode_ = game.mode)));
        if (const std::string changed = more_.text(); !changed.empty()) note(changed);
    }
};

// How something looks, and where it is: "spr_hazard", "picture 2", "at 60 40", "x0.8 0.8"...
inline std::vector<std::string> pose_of(const Instance& it) {
    return {it.sprite ? it.sprite.text() : "no picture",
            "picture " + brief(std::floor(it.frame)),
            "at " + brief(it.x) + ' ' + brief(it.y),
            it.depth == -it.y ? "" : "depth " + brief(it.depth),
            "rate " + brief(it.rate),
            "x" + brief(it.xscale) + ' ' + brief(it.yscale),
            "turned " + brief(it.angle),
            "alpha " + brief(it.alpha),
            it.visible ? "" : "unseen"};
}
inline const std::vector<std::string> plain_pose{"", "picture 0", "", "", "rate 1", "x1 1", "turned 0", "alpha 1", ""};
// What is other in `now` than in `before`.
inline std::string changes(const std::vector<std::string>& before, const std::vector<std::string>& now) {
    std::string all;
    for (std::size_t i = 0; i < now.size(); ++i)
        if (now[i] != before[i]) all += (all.empty() ? "" : " ") + (now[i].empty() ? "as usual" : now[i]);
    return all;
}
// The way of something through `frames` frames, told every few frames. Which picture an animation shows is left out.
inline std::string way_of(Driver& game, Handle it, int frames, int every) {
    std::string all;
    std::vector<std::string> before = plain_pose;
    for (int i = 0; it && i < frames; ++i) {
        if (i % every == 0) {
            std::vector<std::string> now = pose_of(*it);
            if (it->sprite && info(it->sprite).speed != 0 && it->rate != 0) now[1] = before[1];
            const std::string other = changes(before, now);
            if (!other.empty()) all += (i ? "; " + std::to_string(i) + ": " : "") + other;
            before = now;
        }
        game.frames(1);
    }
    return all + (it ? "" : "; gone");
}
