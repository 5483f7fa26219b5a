#pragma once
#include <array>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "core/state.h"
#include "dialogue/text_box.h"
#include "recorded.h"
#include "run/driver.h"
#include "runtime/sound.h"
#include "runtime/world.h"

// Tells frame by frame what comes and goes, what one hears and reads, and which values change:
// "3: snd_hit, spr_network_effect_1 at 90 40, lives 2; 15: spr_network_effect_1 gone".
class Journal {
  public:
    using Values = std::vector<std::pair<std::string, double>>;
    explicit Journal(std::function<Values()> more = nullptr) : more_(std::move(more)) {
        look();
        told();
        after_each_frame = [this] { ++frame_, look(); };
    }
    ~Journal() { after_each_frame = nullptr; }
    Journal(const Journal&) = delete;
    Journal& operator=(const Journal&) = delete;

    // All since the last call; the frames are counted anew from then on.
    std::string told() {
        frame_ = noted_ = 0;
        std::string all = std::exchange(notes_, "");
        return all.empty() ? "nothing" : all;
    }

  private:
    std::function<Values()> more_;
    std::string notes_;
    int frame_ = 0, noted_ = 0;
    RoomName room_;
    std::map<std::uint32_t, std::pair<Handle, std::string>> there_;  // by slot
    std::vector<std::pair<std::string, double>> values_;
    std::array<double, last_flag + 1> flags_ = game.flag, pickups_ = game.pickup;
    std::array<double, 40> items_ = game.items;
    std::string page_;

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
        const bool elsewhere = room() != room_;
        if (elsewhere) {
            note((room_ = room()).text());
            there_.clear();
        }
        for (const SoundName sound : sounds_begun())
            if (info(sound).group != SoundGroup::voice) note(sound.text());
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
        read();
        count();
    }
    void read() {
        std::string now;
        if (text_box && text_box->opened(0)) {
            const Page& page = text_box->pages[text_box->page];
            now = page.portrait.text() + ' ' + (page.choices ? "?" : std::to_string(page.text));
        }
        if (now != page_ && !now.empty()) note(now);
        page_ = now;
    }
    void count() {
        Values now = {{"mode", static_cast<double>(game.mode)},
                      {"story", game.story},
                      {"objective", game.objective},
                      {"bytes", game.bytes},
                      {"skill points", game.skill_points}};
        if (more_)
            for (auto& one : more_()) now.push_back(std::move(one));
        for (std::size_t i = 0; i < now.size(); ++i)
            if (i >= values_.size() || values_[i].second != now[i].second)
                note(now[i].first + ' ' + brief(now[i].second));
        values_ = std::move(now);
        const auto list = [&](const std::string& name, auto& before, const auto& now) {
            if (before == now) return;
            for (std::size_t i = 0; i < now.size(); ++i)
                if (before[i] != now[i] && !(name == "flag." && i >= 650 && i <= 653))  // the time of a dive
                    note(name + std::to_string(i) + ' ' + brief(now[i]));
            before = now;
        };
        list("flag.", flags_, game.flag);
        list("pickup.", pickups_, game.pickup);
        list("item.", items_, game.items);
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
// The lines of a sketch that name this picture.
inline std::string only(const std::string& sketch, const std::string& picture) {
    std::istringstream lines(sketch);
    std::string all;
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(picture + ' ')) all += (all.empty() ? "" : ", ") + line.substr(picture.size() + 1);
    return all.empty() ? "unseen" : all;
}
