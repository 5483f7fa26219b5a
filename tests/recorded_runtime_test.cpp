// How people move their heads and feet, how animations go on, what touches what, and other rules of the runtime, in
// tables.
#include <SDL_keyboard.h>

#include <algorithm>
#include <cmath>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "core/fonts.h"
#include "core/settings.h"
#include "core/texts.h"
#include "painting/life.h"
#include "recorded.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "runtime/window.h"
#include "support.h"

namespace {
// Types without code of their own: their instances do nothing by themselves.
constexpr Kind thing = "prop_crate", passer_by = "prop_cairn", wall = "obj_wall";

// Waits for the end of its animation.
struct Ender : Instance {
    int ends = 0;
    void animation_end() override { ++ends; }
};
constexpr Kind ender = "camera_target_1";
const Types types{row<Ender>(ender)};

// "3 3 3 4" as "3x3 4".
class Steps {
  public:
    void add(const std::string& one) {
        if (one != last_) end();
        last_ = one;
        ++count_;
    }
    std::string all() {
        end();
        return std::exchange(all_, "");
    }

  private:
    std::string all_, last_;
    int count_ = 0;

    void end() {
        if (count_) all_ += (all_.empty() ? "" : " ") + last_ + (count_ > 1 ? 'x' + std::to_string(count_) : "");
        count_ = 0;
    }
};
std::string pictures(const Instance& it, int frames, const auto& each) {
    Steps steps;
    for (int i = 0; i < frames; ++i) {
        each(i);
        run_frame();
        steps.add(std::to_string(finer_picture(it)));
    }
    return steps.all();
}
std::string box_text(const Box& box) {
    return brief(box.left) + ' ' + brief(box.top) + ' ' + brief(box.right) + ' ' + brief(box.bottom);
}
}

TEST(Recorded, Life) {
    Stage stage;
    RecordedFile recording("life");
    const Kind visitor = std::exchange(hooks.visitor, passer_by);
    constexpr Sprite stands = "spr_ch3_npc_1", walks = "spr_zorar_right", floats = "spr_viriv_right";
    const auto somebody = [](Sprite look, double rate = 0, int frame = 0, double x = 200, double y = 100) -> Instance& {
        clear_world();
        Instance& it = *create(thing, x, y);
        it.pose(look, frame, rate);
        return it;
    };

    const auto comes_by = [&](double x, double y) -> Instance& {
        Instance& passer = *create(passer_by, x, y);
        passer.pose(walks, 0, 1);
        return passer;
    };

    static Spoken said;
    const auto nobody_speaks = std::exchange(what_is_said, [] { return said; });
    // Where the head looks when somebody has passed or spoken for a while, by her direction in steps of 15 degrees.
    const auto heads = [&](Sprite look, int frame, double away, bool speaks = false) {
        std::string all;
        for (int angle = 0; angle < 360; angle += 15) {
            Instance& it = somebody(look, 0, frame);
            const Vec to = along(away, angle);
            Instance& passer = comes_by(it.x + to.x, it.y + to.y);
            if (speaks) said.who = &passer;
            pictures(it, speaks ? 150 : 40, [&](int i) { passer.vspeed = i % 2 ? 0.25 : -0.25; });
            said = {};
            const int frames = info(look).frames, now = finer_picture(it);
            const bool plain = now < gait::pictures(info(look).gait, frames);
            const int head = (plain ? now : gait::silent(info(look).gait, frames, now)) % gait::heads;
            all += head == gait::clockwise ? '>' : head == gait::other_way ? '<' : '.';
        }
        return all;
    };
    for (const double away : {30.0, 95.0, 97.0})
        for (int frame = 0; frame < 4; ++frame)
            recording.add("heads at " + brief(away) + " px, facing " + std::to_string(frame),
                          heads(stands, frame, away));
    for (const Sprite look : {Sprite("spr_zorar_left"), Sprite("spr_zorar_up"), Sprite("spr_zorar_right"),
                              Sprite("spr_zorar_down"), Sprite("spr_zorar_upleft"), Sprite("spr_zorar_downright")})
        recording.add("heads of " + look.text(), heads(look, 0, 50));
    for (const Sprite look : {Sprite("spr_zorar_left"), Sprite("spr_zorar_right")}) {
        recording.add("listens as " + look.text(), heads(look, 0, 50, true));
        hooks.visitor = thing;
        recording.add("the heroine listens as " + look.text(), heads(look, 0, 50, true));
        hooks.visitor = passer_by;
    }
    what_is_said = nobody_speaks;

    for (const double x : {200.0, 203.0, 207.0}) {
        Instance& it = somebody(stands, 0, 0, x);
        recording.add("blinks at " + brief(x), pictures(it, 900, [](int) {}));
    }
    {
        Instance& it = somebody(stands);
        Instance& passer = comes_by(260, 120);
        recording.add("follows her, until she has stood for long",
                      pictures(it, 300, [&](int i) { passer.hspeed = i < 100 ? -1 : 0; }));
        passer.visible = false;
        recording.add("does not see who is invisible",
                      pictures(it, 100, [&](int i) { passer.hspeed = i % 2 ? 1 : -1; }));
    }
    for (int from = 0; from < 4; ++from)
        for (int to = 0; to < 4; ++to) {
            if (from == to) continue;
            Instance& it = somebody(stands, 0, from);
            recording.add("turns from " + std::to_string(from) + " to " + std::to_string(to),
                          pictures(it, 30, [&](int i) { it.frame = i < 3 ? from : to; }));
        }
    for (const Sprite look : {walks, floats})
        for (const double pace : {0.0, 0.5, 1.0, 1.15, 1.25, 1.75, 11.9, 12.0}) {
            Instance& it = somebody(look, 1);
            recording.add(look.text() + " at a pace of " + brief(pace) + ", then stops",
                          pictures(it, 60, [&](int i) { it.hspeed = i < 40 ? pace : 0; }));
        }
    for (const int pause : {2, 3, 4, 5}) {
        Instance& it = somebody(walks, 1);
        recording.add("pauses for " + std::to_string(pause) + " frames",
                      pictures(it, 40, [&](int i) { it.hspeed = i % (pause + 6) < 6 ? 1 : 0; }));
        recording.add("is carried, with an animation every " + std::to_string(pause) + " frames",
                      pictures(it, 40, [&](int i) { it.hspeed = 1, it.rate = i % pause == 0; }));
    }
    {
        Instance& it = somebody(walks, 1);
        recording.add("slows down from running", pictures(it, 60, [&](int i) { it.hspeed = 1.75 - i * 0.02; }));
    }
    hooks.visitor = visitor;
}

TEST(Recorded, Animations) {
    Stage stage;
    RecordedFile recording("animations");
    for (const Sprite look : {Sprite("spr_zorar_down"), Sprite("explosion_12"), Sprite("spr_dot")})
        for (const double rate : {1.0, 0.5, 3.0, 25.0, -1.0, -30.0, 0.0}) {
            Instance& it = *create(thing, 0, 0);
            it.pose(look, 1, rate);
            std::string all;
            for (int i = 0; i < 16; ++i) {
                run_frame();
                all += brief(it.frame);
                for (const int picture : {0, 1, 2})
                    if (it.passed(picture)) all += '*' + std::to_string(picture);
                all += ' ';
            }
            recording.add(look.text() + " at " + brief(rate), all);
        }
    for (const Sprite look : {Sprite("spr_ch3_npc_1"), Sprite("explosion_12")})
        for (const double rate : {1.0, -2.0}) {
            Ender& waits = create_as<Ender>(ender, 0, 0);
            waits.pose(look, 0, rate);
            std::string all;
            for (int i = 0; i < 20; ++i) {
                run_frame();
                all += brief(waits.frame) + (std::exchange(waits.ends, 0) ? " end " : " ");
            }
            recording.add("somebody waits for the end of " + look.text() + " at " + brief(rate), all);
        }
    Instance& it = *create(thing, 10, 20);
    for (const double direction : {0.0, 45.0, 90.0, 200.0, 270.0, 359.0}) {
        it.head_for(direction, 2);
        run_frame();
        recording.add("heads for " + brief(direction), brief(it.x) + ' ' + brief(it.y));
    }
}

TEST(Recorded, Touch) {
    Stage stage;
    RecordedFile recording("touch");
    Instance& it = *create(thing, 100, 50);
    it.zone_width = 20;
    it.zone_height = 8;
    const auto boxes = [&](const char* what) {
        for (const auto& [xscale, yscale] : {std::pair{1.0, 1.0}, {-1.0, 1.0}, {2.0, -0.5}, {0.0, 1.0}})
            for (const double angle : {0.0, 30.0, 90.0, 180.0, -45.0}) {
                it.xscale = xscale;
                it.yscale = yscale;
                it.angle = angle;
                recording.add(
                    std::string(what) + " x" + brief(xscale) + ' ' + brief(yscale) + ", turned " + brief(angle),
                    box_text(box_of(it)));
            }
    };
    boxes("a zone");
    it.zone_width = 0;
    it.sprite = "spr_zorar_down";
    boxes("a picture");
}

// However many there are, whoever moved, and whichever way one asks: the answers are those of trying each by itself.
TEST(Touch, IsTheSameInEachWayOfAsking) {
    for (const int count : {5, 12, 13, 40}) {
        Stage stage;
        Random dice;
        dice.seed(7);
        const auto scatter = [&](Instance& one) {
            one.x = dice.real(-40, 340);
            one.y = dice.real(-40, 220);
            one.zone_width = dice.real(4, 60);
            one.zone_height = dice.real(4, 60);
            one.angle = dice.whole(0, 2) ? 0 : dice.whole(0, 359);
            one.xscale = dice.whole(0, 3) ? 1 : -2;
        };
        std::vector<Handle> walls;
        for (int i = 0; i < count; ++i) scatter(*walls.emplace_back(create(wall, 0, 0)));
        Instance& probe = *create(thing, 0, 0);
        int met = 0;
        for (int round = 0; round < 12; ++round) {
            scatter(probe);
            const Around around(probe, 30, wall);
            for (int i = 0; i < 40; ++i) {
                const double x = probe.x + dice.real(-30, 30), y = probe.y + dice.real(-30, 30);
                Instance moved = probe;
                moved.x = x;
                moved.y = y;
                const Instance* oldest = nullptr;
                for (const Layered& one : all_on_layers(wall))
                    if (one.it->active() && !oldest && overlap(moved, *one.it)) oldest = one.it;
                met += oldest != nullptr;
                ASSERT_EQ(blocked(probe, x, y, wall), oldest != nullptr) << count << " walls, round " << round;
                ASSERT_EQ(around.blocked(x, y), oldest != nullptr) << count << " walls, round " << round;
                ASSERT_EQ(touched(probe, x, y, wall), oldest) << count << " walls, round " << round;
            }
            if (round % 3 == 1) run_frame();
            scatter(*walls[round % count]);
            if (round == 5) walls[3]->hspeed = 2;
            if (round == 7) destroy(walls[4]);
            if (round == 7) walls[4] = create(wall, 100, 100);
        }
        EXPECT_GT(met, 40);
        EXPECT_LT(met, 480);
    }
}

TEST(Rooms, LoseWhatGoesTogetherWithTheLastOfAType) {
    Stage stage;
    std::set<std::pair<Kind, Kind>> known;
    for (const RoomName name : RoomName::all())
        for (const Placed& one : map_of(name).placed) {
            if (!one.removed_with || !known.insert({one.kind, one.removed_with}).second) continue;
            clear_world();
            enter_now(name);
            for (const Handle other : everything())
                if (!other->is(one.kind) && !other->is(one.removed_with)) destroy(other);
            if (!exists(one.kind) || !exists(one.removed_with)) continue;
            run_frame();
            const int before = count(one.kind);
            EXPECT_GT(before, 0) << name.text() << ", " << one.kind.text();
            destroy_all(one.removed_with);
            run_frame();
            EXPECT_LT(count(one.kind), before) << name.text() << ", " << one.kind.text();
        }
    EXPECT_GT(known.size(), 3u);
}

// What a map says of things, and what they are when its room begins: the first of each type that says anything special.
TEST(Recorded, Placed) {
    Stage stage;
    RecordedFile recording("placed");
    std::set<std::string> known;
    for (const RoomName name : RoomName::all()) {
        clear_world();
        rng.seed(1);
        enter_now(name);
        int seen = 0;
        for (const Handle one : everything()) {
            const Instance& it = *one;
            seen += it.visible;
            std::string how, ways;
            const auto value = [&](const char* what, double is, double usual) {
                if (is == usual) return;
                how += (how.empty() ? "" : ", ") + std::string(what) + ' ' + brief(is);
                ways += what;
            };
            value("frame", it.frame, 0);
            value("xscale", it.xscale, 1);
            value("yscale", it.yscale, 1);
            value("angle", it.angle, 0);
            value("tint", it.tint, 0xffffff);
            value("wide", it.zone_width, 0);
            value("high", it.zone_height, 0);
            value("visible", it.visible, 1);
            value("alpha", it.alpha, 1);
            value("active", it.active(), 1);
            if (it.sprite != info(it.kind()).sprite) how += " shows " + it.sprite.text(), ways += "sprite";
            if (it.depth != -it.y) value("depth", it.depth, 0);
            if (how.empty() || !known.insert(ways).second) continue;
            recording.add(name.text() + ", " + it.kind().text(), brief(it.x) + ' ' + brief(it.y) + ": " + how);
        }
        recording.add(name.text(), std::to_string(seen) + " things are seen");
    }
}

// Some rows of the catalogues, as the game takes them: the first with each set of unusual columns.
TEST(Recorded, Catalogues) {
    Stage stage;
    RecordedFile recording("catalogues");
    std::set<std::string> known;
    for (const Sprite sprite : Sprite::all()) {
        const SpriteInfo& it = info(sprite);
        const std::string kind = brief(std::min(it.frames, 5)) + ' ' + brief(it.frames - it.painted) + ' ' +
                                 brief(it.speed) + ' ' + brief(int(it.gait)) + ' ' + brief(it.sways) +
                                 (it.stands ? " stands" : "") + (it.reach > 0 ? " shines" : "");
        if (!known.insert(kind).second) continue;
        recording.add(sprite.text(),
                      brief(it.frames) + " frames of " + brief(it.painted) + ", " + brief(it.width) + " x " +
                          brief(it.height) + " at " + brief(it.x) + ' ' + brief(it.y) + ", speed " + brief(it.speed) +
                          ", box " + box_text(it.box) + (it.stands ? ", stands" : "") + ", reach " + brief(it.reach) +
                          " light " + brief(it.light) + ", gait " + brief(int(it.gait)) + ", sways " + brief(it.sways));
    }
    for (const Kind kind : Kind::all()) {
        const TypeInfo& it = info(kind);
        const std::string ways = it.parent.text() + (it.solid ? " solid" : "") + (it.depth ? " depth" : "") +
                                 (it.when.empty() ? "" : " when") + (it.seen.empty() ? "" : " seen") +
                                 (it.sprite ? " sprite" : "");
        if (!known.insert(ways).second) continue;
        std::string settings;
        for (const auto& [name, value] : it.settings) settings += ", " + name + '=' + value;
        recording.add(kind.text(), ways + ' ' + it.sprite.text() + (it.depth ? ' ' + brief(*it.depth) : "") + ' ' +
                                       it.when + ' ' + it.seen + settings);
    }
    known.clear();
    for (const SoundName sound : SoundName::all()) {
        const SoundInfo& it = info(sound);
        const std::string ways =
            brief(int(it.group)) + (it.varies ? " varies" : "") + (it.loop_end > 0 ? " loops" : "");
        if (!known.insert(ways).second) continue;
        recording.add(sound.text(), ways + ", " + brief(it.seconds) + " seconds, " + brief(it.loop_start) + " to " +
                                        brief(it.loop_end));
    }
}

TEST(Recorded, Lines) {
    Stage stage;
    RecordedFile recording("lines");
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        int number = 0;
        for (const auto& [id, words] : texts_of(language)) {
            if (++number % 400 != 0 || words.size() < 30) continue;
            for (const double width : {60.0, 140.0, 214.0}) {
                std::string all;
                for (const std::string& line : font(Letters::running).wrap(words, width)) all += line + " | ";
                recording.add("language " + std::to_string(language) + ", text " + std::to_string(id) + ", " +
                                  brief(width) + " px",
                              all);
            }
        }
    }
}

TEST(Recorded, Sounds) {
    Stage stage;
    RecordedFile recording("sounds");
    constexpr SoundName effect = "snd_explosion", track = "mus_tycho";
    for (const int frames : {0, 1, 14, 15}) {
        std::string left;
        for (const SoundName sound : {effect, track})
            for (const bool loop : {false, true}) {
                forget_sounds();
                play(sound, {.loop = loop});
                stage.frames(frames);
                left += std::to_string(sounds_begun().size()) + " begun, " + std::to_string(tunes_playing().size()) +
                        " tunes, ";
                silence();
                left += playing(sound) ? "rings out; " : "stops; ";
            }
        recording.add("silence after " + std::to_string(frames), left);
    }
    for (const double pitch : {0.0, 0.5, 1.0, 2.0}) {
        forget_sounds();
        play(effect, {.pitch = pitch, .higher = 3});
        int frames = 0;
        for (; playing(effect); ++frames) stage.frames(1);
        recording.add("frames at a pitch of " + brief(pitch), std::to_string(frames));
    }
    std::string loads;
    for (int i = 0; i < 4; ++i) {
        loads += loaded(SoundGroup::voice) ? "loaded " : "no ";
        if (i != 2) load(SoundGroup::voice);
        stage.frames(1);
        if (i == 2) unload(SoundGroup::voice);
    }
    recording.add("voices from frame to frame", loads);
}

TEST(Recorded, Keys) {
    Stage stage;
    RecordedFile recording("keys");
    std::string codes;
    for (int place = 0; place < SDL_NUM_SCANCODES; ++place)  // as on a keyboard with other letters
        if (const int code = code_of({SDL_Scancode(place), SDL_SCANCODE_TO_KEYCODE(place), 0, 0}))
            codes += std::to_string(place) + ": " + std::to_string(code) + ", ";
    recording.add("keys by their place", codes);
    codes.clear();
    for (int letter = 0; letter < 256; ++letter)
        if (const int code = code_of({SDL_SCANCODE_UNKNOWN, letter, 0, 0}))
            codes += std::to_string(letter) + ": " + std::to_string(code) + ", ";
    recording.add("keys by what they write", codes);
    for (const char* name :
         {"backspace", "Enter", "shift", "control", "alt", "escape", "space", "left", "up", "right", "down",
          "insert",    "a",     "Z",     "0",       "9",   "f1",     "F12",   "f13",  "f0", "",      "ab"})
        recording.add(std::string("named ") + name, std::to_string(device::key_named(name)));
    for (const auto& [x, y] :
         {std::pair{0.04, 0.06}, {0.5, 0.5}, {0.94, 0.0}, {0.95, 0.0}, {0.7, -0.7}, {-0.9, 0.4}, {2.0, -2.0}}) {
        device::axis(Axis::left_x, x);
        device::axis(Axis::left_y, y);
        device::axis(Axis::right_x, y);
        device::axis(Axis::right_y, x);
        device::sample();
        std::string all;
        for (const Axis axis : {Axis::left_x, Axis::left_y, Axis::right_x, Axis::right_y})
            all += brief(device::axis(axis)) + ' ';
        recording.add("a stick at " + brief(x) + ' ' + brief(y), all);
    }
    device::forget();
    // what happens to a key from frame to frame: d down, u up, f finger on it, g finger away, l all let go
    constexpr int code = device::space;
    device::add_touch_key(code, 10, 10, 20, 20);
    for (const char* what :
         {"d  u  ", "du  ", "d ud  u ", "f  g ", "fd u g ", "df u g ", "f d l  ", "d l d ", "fg d"}) {
        std::string all;
        for (const char* one = what; *one; ++one) {
            if (*one == 'd' || *one == 'u') device::key(code, *one == 'd');
            if (*one == 'f') device::touch(1, 10, 29);
            if (*one == 'g') device::untouch(1);
            if (*one == 'l') device::let_go();
            if (*one != ' ' && one[1] != ' ' && one[1]) continue;  // all in one frame
            device::sample();
            all += std::string(device::pressed(code) ? "pressed " : "") + (device::held(code) ? "held " : "") +
                   (device::released(code) ? "released " : "") + (device::by_finger() ? "by finger | " : "| ");
        }
        recording.add(std::string("keys ") + what, all);
        device::let_go();
        device::sample();
        device::sample();
    }
    for (const auto& [x, y] : {std::pair{9.9, 15.0}, {10.0, 10.0}, {29.9, 29.9}, {30.0, 15.0}, {15.0, 30.0}}) {
        device::touch(1, x, y);
        device::sample();
        recording.add("a finger at " + brief(x) + ' ' + brief(y), device::held(code) ? "held" : "nothing");
        device::untouch(1);
        device::sample();
    }
    device::forget();
    rng.seed(1);
    std::string chance;
    for (int i = 0; i < 20; ++i) chance += std::to_string(rng.whole(-3, 12)) + ' ';
    for (int i = 0; i < 5; ++i) chance += brief(rng.real(2, 5)) + ' ';
    recording.add("chance", chance);
}
