#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <exception>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "core/audio.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "driver/driver.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/room_light.h"
#include "painting/text.h"
#include "run/game.h"
#include "runtime/room.h"
#include "runtime/sound.h"
#include "runtime/world.h"

inline std::vector<std::string> lines_of(const std::string& text) {
    std::vector<std::string> all;
    std::istringstream in(text);
    for (std::string line; std::getline(in, line);) all.push_back(line);
    return all;
}
// "A, B, C"; `between` stands for the commas.
inline std::string listed(const std::vector<std::string>& all, const std::string& between = ", ") {
    std::string text;
    for (const std::string& one : all) text += (&one == all.data() ? "" : between) + one;
    return text;
}
inline std::string in_one_line(const std::string& text) {
    return text.empty() ? "nothing" : listed(lines_of(text), " / ");
}

// The rows of a list that many files fill, by the names of their types. The list itself has them in the order in which
// the linker came upon those files.
template <class List>
auto by_name(const List& rows) {
    std::vector all(rows.begin(), rows.end());
    std::ranges::stable_sort(all, {}, [](const auto* row) {
        if constexpr (requires { row->who; })
            return row->who.kind.text();
        else
            return row->kind.text();
    });
    return all;
}

inline std::string hex(std::uint32_t bgr) {  // "rrggbb"
    char digits[8];
    std::snprintf(digits, sizeof digits, "%06x", (bgr & 255) << 16 | (bgr & 0xff00) | (bgr >> 16 & 255));
    return digits;
}

// What the game does in very many small situations: a line for each, in tests/recorded/NAME.txt. A test plays them all
// again, adds the lines, and fails if one of them is another than it was. Whoever changed the game on purpose writes
// the file anew, as the failure says, and reads its diff, in which each line should be meant.
class RecordedFile {
  public:
    explicit RecordedFile(const std::string& name) : file_(game_folder() / "tests/recorded" / (name + ".txt")) {
        prepare_game(game_folder());  // before that, names are empty
        settings.language = english;
        music_mode = MusicMode::room;
    }
    RecordedFile(const RecordedFile&) = delete;
    RecordedFile& operator=(const RecordedFile&) = delete;
    ~RecordedFile() {
        if (std::uncaught_exceptions()) return;  // the lines are not complete
        EXPECT_FALSE(lines_.empty()) << file_.string();
        const std::vector<std::string> before = read();
        if (before == lines_) return;
        std::getenv("RECORD") && !testing::Test::HasFailure() ? write() : tell_changes(before);
    }
    // What happens in one situation: "what: how", or `how` below `what` if it has several lines.
    void add(const std::string& what, const std::string& how) {
        if (how.find('\n') == how.npos) return lines_.push_back(what + ": " + how);
        lines_.push_back(what + ':');
        for (const std::string& line : lines_of(how)) lines_.push_back("    " + line);
    }

  private:
    std::filesystem::path file_;
    std::vector<std::string> lines_;

    void write() const {
        std::filesystem::create_directories(file_.parent_path());
        std::ofstream out(file_);
        for (const std::string& line : lines_) out << line << '\n';
        EXPECT_TRUE(out.flush()) << file_.string() << " cannot be written";
        std::cout << "written anew, because RECORD is set: " << file_.string() << std::endl;
    }
    std::vector<std::string> read() const {
        std::vector<std::string> all;
        std::ifstream in(file_);
        for (std::string line; std::getline(in, line);) {
            if (line.ends_with('\r')) line.pop_back();
            all.push_back(line);
        }
        return all;
    }
    // The same lines, each of which names its situation.
    static std::vector<std::string> whole(const std::vector<std::string>& lines) {
        std::vector<std::string> all;
        std::string what;
        for (const std::string& line : lines)
            if (line.starts_with("    "))
                all.push_back(what + line.substr(3));
            else if (line.starts_with("  "))  // a part of a situation that has a line of its own
                all.push_back(what.substr(0, what.find(':') + 1) + line.substr(1));
            else
                all.push_back(what = line);
        return all;
    }
    void tell_changes(const std::vector<std::string>& before) const {
        const std::vector<std::string> old = whole(before), now = whole(lines_);
        std::map<std::string, int> more;  // how many times more often a line is there now than in the file
        for (const std::string& line : now) ++more[line];
        for (const std::string& line : old) --more[line];
        const auto others = [&](char sign, const std::vector<std::string>& all) {
            constexpr int most = 20;
            std::string other;
            int count = 0;
            for (const std::string& line : all)
                if (more[line] * (sign == '+' ? 1 : -1) > 0 && ++count <= most) other += sign + (' ' + line) + '\n';
            return other + (count > most ? "... and " + std::to_string(count - most) + " more\n" : "");
        };
        const std::string other = others('-', old) + others('+', now);
        ADD_FAILURE() << "not as in " << file_.string() << ":\n"
                      << (other.empty() ? "the same lines in another order\n" : other)
                      << "If you meant all of that: RECORD=1 build/play/tests --gtest_filter=Recorded."
                      << testing::UnitTest::GetInstance()->current_test_info()->name()
                      << "; git diff --word-diff tests/recorded";
    }
};

// 3, 3.5 or -0.25: whole hundredths, without zeros at the end.
inline std::string brief(double value) {
    const double rounded = std::round(value * 100) / 100;
    std::string digits = std::to_string(rounded);
    digits.resize(digits.find_last_not_of('0') + 1);
    if (digits.back() == '.') digits.pop_back();
    return digits == "-0" ? "0" : digits;
}

// What happens in several situations. Those in which the same happens share a line.
struct Outcomes {
    struct Line {
        std::string how;
        std::vector<std::string> when;
    };
    std::vector<Line> lines;

    bool add(const std::string& when, const std::string& how) {  // true: this has not happened before
        auto at = std::ranges::find(lines, how, &Line::how);
        const bool news = at == lines.end();
        if (news) at = lines.insert(at, {how, {}});
        at->when.push_back(when);
        return news;
    }
    void write(RecordedFile& to, const std::string& what) const {  // `what` stands before the situations
        for (const auto& [how, when] : lines) to.add(what + listed(when), how);
    }
};

// A value of the game. Its name is put together only when it has changed, since there are thousands in each frame.
struct Value {
    const char *whose, *what;
    int index;  // -1: none
    double value;
    std::string name() const { return whose + std::string(what) + (index < 0 ? "" : std::to_string(index)); }
};
struct Values : std::vector<Value> {
    const char* whose = "";  // stands before the names of those that are added next
    void add(const char* what, double value, int index = -1) { push_back({whose, what, index, value}); }
    void add_all(const char* what, const auto& values) {
        int index = 0;
        for (const auto& value : values) add(what, double(value), index++);
    }
};
// Compares values with what they were at the last call. `all` reads them, always in the same order.
class Changes {
  public:
    explicit Changes(std::function<Values()> all) : all_(std::move(all)), before_(all_()) {}
    std::vector<Value> now() {  // since the last call
        std::vector<Value> changed;
        const Values before = std::exchange(before_, all_());
        for (std::size_t i = 0; i < before.size(); ++i)
            if (before_[i].value != before[i].value) changed.push_back(before_[i]);
        return changed;
    }
    std::string text() {  // "flag.33 1, bytes 20"
        std::vector<std::string> all;
        for (const Value& one : now()) all.push_back(one.name() + ' ' + brief(one.value));
        return listed(all);
    }

  private:
    std::function<Values()> all_;
    Values before_;
};
// All that a player notices sooner or later or a saved game keeps, except the clocks.
inline Values values_of_game() {
    Values all;
    all.add("story", game.story);
    all.add("objective", game.objective);
    all.add("bytes", game.bytes);
    all.add("skill points", game.skill_points);
    all.add("astrotech", game.astrotech);
    auto flags = game.flag;
    constexpr int dive_clock = 650;
    for (const int other : {+flags::his_meter, +flags::play_minutes, +flags::play_hours, dive_clock, dive_clock + 1,
                            dive_clock + 2, dive_clock + 3})
        flags[other] = 0;
    all.add_all("flag.", flags);
    all.add_all("pickup.", game.pickup);
    all.add_all("item.", game.items);
    all.add_all("post.", game.posts_read);
    for (const Who who : {her, him}) {
        const Member& one = game.party[who];
        all.whose = who == her ? "her " : "his ";
        all.add_all("skill.", game.skill_level[who]);
        all.add("level", one.level);
        all.add("exp", one.exp);
        all.add("most hp", one.hp_max);
        all.add("hp", one.hp);
        all.add("most sp", one.sp_max);
        all.add("sp", one.sp);
        all.add("shield boosters", one.shield_boosters);
        all.add("most shields", one.shields_max);
        all.add("shields", one.shields);
        all.add("meter", who == her ? game.combo_meter : flag(flags::his_meter));
    }
    for (int i = 0; i < support_skills; ++i) {
        const SupportSkill& one = game.support[i];
        all.whose = "";
        all.add("card.", one.owned, i);
        all.whose = "held ";
        all.add("card.", one.equipped, i);
        all.whose = "level of ";
        all.add("card.", one.level, i);
    }
    all.whose = "";
    all.add("Viriv", game.viriv_here);
    all.add("Dereze", game.dereze_here);
    all.add("suit", game.suit_owned);
    all.add("moon panels", game.moon_panels);
    return all;
}

// Tells what happens while it lives, as far as a player notices it or a saved game keeps it: pages of talks with the
// portraits of those who say them, sounds, rooms, and the values of the game that change. If several live at the same
// time, only the youngest one sees talks, sounds and rooms.
class Witness {
  public:
    Witness() {
        after_each_frame = [this] { look(); };
    }
    ~Witness() { after_each_frame = nullptr; }
    Witness(const Witness&) = delete;
    Witness& operator=(const Witness&) = delete;

    // All since the last call, such as "dizo_mug: 453-455, snd_quenby_item_obtained; flag.33 1, bytes 20".
    std::string told() {
        std::string all = std::exchange(notes_, "");
        const std::string changed = changes_.text();
        all += all.empty() || changed.empty() ? changed : "; " + changed;
        portrait_ = {};
        last_text_ = 0;
        last_note_ = {};
        return all.empty() ? "nothing" : all;
    }

  private:
    std::string notes_;
    Changes changes_{values_of_game};
    RoomName room_ = room();
    Sprite portrait_;
    std::string last_note_;
    int last_text_ = 0;

    void note(const std::string& what) {
        if (what == last_note_) return;
        notes_ += (notes_.empty() ? "" : ", ") + what;
        last_note_ = what;
    }
    void page(const Page& now) {
        const std::string who = now.portrait == portrait_ ? "" : ' ' + now.portrait.text();
        portrait_ = now.portrait;
        if (now.text && now.text == last_text_ + 1 && who.empty() && last_note_ == "page") {
            if (const auto from = notes_.rfind('-');
                from != notes_.npos && notes_.find_first_of(" ,", from) == notes_.npos)
                notes_.resize(from);
            notes_ += '-' + std::to_string(now.text);
        } else {
            std::string says = now.text      ? std::to_string(now.text)
                               : now.choices ? ""
                                             : '\'' + std::string(now.words) + '\'';
            for (int i = 0; i < now.choices; ++i) says += (i ? "|" : "") + std::to_string(now.options[i].text);
            note(who.empty() ? says : who.substr(1) + ": " + says);
            last_note_ = "page";
        }
        last_text_ = now.text;
    }
    void look() {
        if (room() != room_) note((room_ = room()).text());
        if (text_box && text_box->turned()) page(text_box->pages[text_box->page]);
        for (const SoundName sound : sounds_begun())
            if (info(sound).group != SoundGroup::voice && sound != "snd_alt_cursor" && sound != "snd_alt_select")
                note(sound.text());
    }
};

inline std::string text_of(const Light& light) {
    std::string all = "light " + hex(light.colour) + " lamps " + brief(light.lamps);
    if (light.least > 0) all += " from " + brief(light.least);
    if (light.shadows > 0) all += " shadows " + brief(light.shadows);
    if (light.rim > 0) all += " rim " + brief(light.rim);
    if (!light.shadowless.empty()) all += " shadowless";
    for (const Light::Veil& one : light.veils)
        all += " | " + brief(one.depth) + ' ' + brief(one.strength) + (one.brightens ? " glow" : "") +
               (one.shades > 0 ? " shades " + brief(one.shades) : "");
    return all;
}

// Writes down what the game paints, without painting it: "spr_item_hud_selections 2 at 160 90" or "'Yes' at 44 36", a
// line for each, with what differs from a plain picture. It takes no longer than a step of the game.
class Sketch : Painter {
  public:
    // All that lies over the room: panels, prompts, menus, words; from back to front.
    static std::string screen() { return draw(draw_frame).over_; }
    // All sprites in the view except the ground, at their places on the screen.
    static std::string in_room() { return draw(draw_frame).below_; }
    // The same with the layers of the ground, and of the light that lies over them.
    static std::string in_room_with_layers() { return draw(draw_frame, layers_too).below_; }
    // What a single function paints on the screen, also the dark edges of letters.
    static std::string of(const std::function<void(Painter&)>& paint) { return draw(paint, one_function).over_; }
    // The lines of `now` that `before` lacks.
    static std::string news(const std::string& before, const std::string& now) {
        const std::vector<std::string> old = lines_of(before);
        std::multiset<std::string> known(old.begin(), old.end());
        std::string all;
        for (const std::string& line : lines_of(now))
            if (const auto at = known.find(line); at != known.end())
                known.erase(at);
            else
                all += line + '\n';
        return all;
    }

    // The same; then `before` becomes `now`.
    static std::string update(std::string& before, const std::string& now) {
        return news(std::exchange(before, now), now);
    }

  private:
    static constexpr std::uint32_t edge = 0x0f0607;  // the dark edges of letters
    std::string below_, over_;
    std::string* now_ = &below_;
    View view_;
    enum { things, layers_too, one_function } shows_ = things;

    static Sketch& draw(const std::function<void(Painter&)>& paint, decltype(shows_) shows = things) {
        static Sketch it;
        it.below_ = it.over_ = "";
        it.now_ = &it.below_;
        it.view_ = view;
        it.shows_ = shows;
        if (shows == one_function) it.begin_screen();
        const double sways = controller ? std::exchange(controller->sway, 0) : 0;
        paint(it);
        if (controller) controller->sway = sways;
        return it;
    }
    // `size`: of the picture; `origin`: the point of it that lies at x, y.
    void add(const std::string& what, double x, double y, Vec size, Vec origin, const Look& how,
             const std::string& more = "") {
        x -= view_.x;
        y -= view_.y;
        const double reach = std::max(std::abs(how.xscale), std::abs(how.yscale)) *
                             std::max({origin.x, origin.y, size.x - origin.x, size.y - origin.y});
        if (how.alpha <= 0 || how.xscale == 0 || how.yscale == 0 || x + reach <= 0 || y + reach <= 0 ||
            x - reach >= view_.width || y - reach >= view_.height)
            return;
        std::string& all = *now_;
        all += what + " at " + brief(x) + ' ' + brief(y);
        if (how.xscale != 1 || how.yscale != 1) all += " x" + brief(how.xscale) + ' ' + brief(how.yscale);
        if (how.angle != 0) all += " turned " + brief(how.angle);
        if (how.alpha < 1) all += " alpha " + brief(how.alpha);
        if (how.tint != Look{}.tint && how.tint != ink::white) all += " colour " + hex(how.tint);
        if (how.add) all += " light";
        if (how.flat) all += " flat";
        all += more + '\n';
    }

    void begin(const View&) override {}
    void begin_screen() override {
        now_ = &over_;
        view_ = {};
    }
    void sprite(Sprite look, double frame, double x, double y, const Look& how) override {
        if (!look || !std::isfinite(frame)) return;
        const SpriteInfo& its = info(look);
        add(look.text() + ' ' + brief(std::floor(frame)), x, y, {double(its.width), double(its.height)}, {its.x, its.y},
            how);
    }
    void part(Sprite look, double frame, Box part, double x, double y, const Look& how) override {
        if (look)
            add(look.text() + ' ' + brief(std::floor(frame)), x, y, {part.right - part.left, part.bottom - part.top},
                {}, how, " from " + brief(part.left) + ' ' + brief(part.top));
    }
    void rectangle(double x, double y, double width, double height, std::uint32_t ink, double alpha) override {
        add("box " + brief(width) + ' ' + brief(height), x, y, {width, height}, {}, {.alpha = alpha, .tint = ink});
    }
    void text(std::string_view words, double x, double y, const TextLook& look) override {
        static constexpr const char* sides[] = {"", " centred", " to the right"};
        if (!words.empty() && look.font && (shows_ == one_function || look.colour != edge))
            add('\'' + std::string(words) + '\'', x, y, {look.font->width(words), 12}, {},
                {.xscale = look.xscale, .yscale = look.yscale, .alpha = look.alpha, .tint = look.colour},
                sides[static_cast<int>(look.across)]);
    }
    void within(const Box&, const std::function<void()>& what) override { what(); }
    Box behind(const Map&, const std::vector<int>&, double, double) override { return {-1e6, -1e6, 1e6, 1e6}; }
    void layer(const std::string& what) {
        if (shows_ == layers_too) *now_ += "layer " + what + '\n';
    }
    void tiles(const Map& map, const std::vector<int>& layers, double x, double y, double light) override {
        for (const int one : layers)
            layer(map.layers[one].name + (x == 0 && y == 0 ? "" : " at " + brief(x) + ' ' + brief(y)) +
                  (light > 0 ? " lit " + brief(light) : ""));
    }
    void light_room(const Light& light, const Map&, const std::vector<const Instance*>&) override {
        layer("of lamps " + brief(light.lamps) + " rim " + brief(light.rim));
    }
    void light(double strength, bool brightens, double shades) override {
        layer((brightens ? "of fire " : "of light ") + brief(strength) +
              (shades > 0 ? " shades " + brief(shades) : ""));
    }
};
// The lines of a sketch that name this picture, or with "layer" those of the layers.
inline std::string only(const std::string& sketch, const std::string& picture) {
    std::vector<std::string> all;
    for (const std::string& line : lines_of(sketch))
        if (line.starts_with(picture + ' ')) all.push_back(line.substr(picture.size() + 1));
    return all.empty() ? "unseen" : listed(all);
}
