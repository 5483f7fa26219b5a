#pragma once
#include <algorithm>
#include <functional>

#include "core/hints.h"
#include "core/later.h"
#include "menus/codex.h"
#include "menus/pause.h"
#include "recorded.h"

// What lies over the room now. Pictures that move by themselves are shown as they begin.
inline std::string screen() {
    if (controller) controller->cursor_picture = controller->cursor_frames = 0;
    codex.frames = 0;
    std::string all = Sketch::screen();
    constexpr std::string_view cursor = "spr_savefiles_cursor ";
    if (const auto at = all.find(cursor); at != all.npos)
        all.erase(at + cursor.size(), all.find(" at", at) - at - cursor.size());
    return all;
}
// What `paint` paints. There must be a controller, which paints the menus.
inline std::string painted(const std::function<void(Painter&)>& paint) {
    static const std::function<void(Painter&)>* now;
    now = &paint;
    const auto menus = std::exchange(later.draw_menus, [](Painter& painter) { (*now)(painter); });
    const std::string all = Sketch::screen();
    later.draw_menus = menus;
    return all;
}

// Writes down what each key does: what happens, and what the screen shows that it did not show before.
class Keys {
  public:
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
            if (before != open()) driver_.frames(50);  // panels slide to their places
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
