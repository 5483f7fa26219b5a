#pragma once
#include <algorithm>
#include <functional>

#include "core/hints.h"
#include "menus/codex.h"
#include "menus/pause.h"
#include "recorded.h"

namespace {  // other tests have functions with these names
// What lies over the room now. Pictures that move by themselves are shown as they begin.
inline std::string screen() {
    if (controller) controller->cursor_picture = controller->cursor_frames = 0;
    codex.frames = 0;
    std::string all;
    for (std::string line : lines_of(Sketch::screen())) {
        constexpr std::string_view cursor = "spr_savefiles_cursor";
        if (line.starts_with(cursor)) line.erase(cursor.size(), line.find(" at") - cursor.size());
        all += line + '\n';
    }
    return all;
}

// Writes down what each key does: what happens, and what the screen shows that it did not show before.
class Keys {
  public:
    int waits = 0;  // frames after each key

    Keys(Driver& driver, RecordedFile& all) : driver_(driver), all_(all) {}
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
    RecordedFile& all_;
    Witness witness_;
    std::string what_, before_;
    int pressed_ = 0;
};
}
