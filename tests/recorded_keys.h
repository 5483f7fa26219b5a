#pragma once
#include <algorithm>
#include <functional>

#include "core/hints.h"
#include "core/later.h"
#include "menus/codex.h"
#include "menus/pause.h"
#include "recorded.h"

namespace {  // other tests have functions with these names
// White is the usual colour of words, so it isn't named.
inline std::string without_white(std::string all) {
    constexpr std::string_view white = " colour f8f9f4";
    for (std::size_t at = 0; (at = all.find(white, at)) != all.npos;) all.erase(at, white.size());
    return all;
}
// What lies over the room now. Pictures that move by themselves are shown as they begin, and letters without their dark
// edges.
inline std::string screen() {
    if (controller) controller->cursor_picture = controller->cursor_frames = 0;
    codex.frames = 0;
    std::istringstream in(without_white(Sketch::screen()));
    std::string all;
    for (std::string line; std::getline(in, line);) {
        constexpr std::string_view cursor = "spr_savefiles_cursor";
        if (line.starts_with(cursor)) line.erase(cursor.size(), line.find(" at") - cursor.size());
        if (!line.starts_with('\'') || line.find("colour 07060f") == line.npos) all += line + '\n';
    }
    return all;
}
// What `paint` paints. There must be a controller, which paints the menus.
inline std::string painted(const std::function<void(Painter&)>& paint) {
    static const std::function<void(Painter&)>* now;
    now = &paint;
    const auto menus = std::exchange(later.draw_menus, [](Painter& painter) { (*now)(painter); });
    const std::string all = Sketch::screen();
    later.draw_menus = menus;
    return without_white(all);
}

// Writes down what each key does: what happens, and what the screen shows that it did not show before.
class Keys {
  public:
    int waits = 0;  // frames after each key

    Keys(Driver& driver, Recording& all) : driver_(driver), all_(all) {}
    void begin(const std::string& what, const std::string& before = "") {
        what_ = what;
        before_ = before;
        pressed_ = 0;
        witness_.told();
        show("");
    }
    void show(const std::string& now) {
        const std::string picture = screen(), news = Sketch::news(before_, picture);
        std::string told = witness_.told();
        if (const auto less = std::ranges::count(before_, '\n') - std::ranges::count(picture, '\n'); less > 0)
            told += ", " + std::to_string(less) + " less on the screen";
        before_ = picture;
        all_.add(what_ + now, news.empty() ? told : told == "nothing" ? news : told + '\n' + news);
    }
    void press(const std::string& list) {
        std::istringstream in(list);
        for (std::string key; in >> key;) {
            const auto open = [] { return std::make_tuple(pause_menu.page, hint.shown, battle.fight.menu.step); };
            const auto before = open();
            driver_.press(key);
            driver_.frames(before != open() ? 50 : waits);  // panels slide to their places
            show(", " + std::to_string(++pressed_) + ' ' + key);
        }
    }

  private:
    Driver& driver_;
    Recording& all_;
    Witness witness_;
    std::string what_, before_;
    int pressed_ = 0;
};
}
