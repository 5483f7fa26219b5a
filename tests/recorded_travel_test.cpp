#include <algorithm>
#include <map>
#include <set>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "driver/player.h"
#include "driver/rides.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "quests/quests.h"
#include "recorded_journal.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "support.h"
#include "travel/waves.h"
#include "travel/world_map.h"

namespace {
// ---- where the story leads, and where one may land

constexpr int quests_over_the_moon[] = {
    flags::bandits_mission, flags::lost_crates,    flags::ranch_hunt,      flags::crates_wanted,  flags::mountain_quest,
    flags::keystone_quest,  flags::first_keystone, flags::second_keystone, flags::miners_mission, flags::beach,
    flags::trail_mission,   flags::tower_mission,  flags::dragon_hunt};
std::vector<RoomName> landings() {  // the rooms from which a pod takes off
    std::vector<RoomName> all;
    for (const char* room : {"rm_13_vss_east_dock",    "rm_vivizavaru_main",     "rm_22_oceanus",
                             "rm_24_copernicus",       "rm_31_kepler_ranch",     "rm_32_tycho",
                             "rm_33_magnesia",         "rm_34_wasteland_zone_1", "rm_44_silica",
                             "rm_62_mt_piton",         "rm_28_bandit_ship_1",    "rm_27_loot_area_1",
                             "rm_29_loot_area_2",      "rm_30_loot_area_3",      "rm_72_loot_area_4",
                             "rm_73_loot_area_5",      "rm_74_loot_area_6",      "rm_75_loot_area_7",
                             "rm_83_bandit_ship_2",    "rm_85_summers_cove",     "rm_89_forsaken_trail_3",
                             "rm_21_vss_floor_3_rooms"})
        all.push_back(RoomName::find(room));
    return all;
}
std::string goals() {
    std::string all;
    for (const NextStop& one : next_stops())
        all += (all.empty() ? "" : ", ") + one.room.text() + ' ' + std::to_string(one.place) + " at " + brief(one.x) +
               ' ' + brief(one.y);
    return all.empty() ? "nowhere" : all;
}
std::string open_sites(const std::string& but = "") {
    std::string all;
    for (const RoomName one : landings())
        if (const Kind site = site_of(one); site && but.find(site.text().substr(4)) == std::string::npos)
            all += (all.empty() ? "" : ", ") + site.text().substr(4);
    return all.empty() ? "none" : all;
}
// Tells what `now` says for each value from `first` to `last`, but only where it changes.
void tell_changes(RecordedFile& told, const std::string& what, int first, int last, const auto& set, const auto& now) {
    std::string before;
    for (int value = first; value <= last; ++value) {
        set(value);
        const std::string how = now();
        if (how != before || value == first) told.add(what + std::to_string(value), how);
        before = how;
    }
}

TEST(Recorded, MoonLeadsOn) {
    RecordedFile told("moon_goals");
    Playthrough game;
    game.room("rm_6_storage_area", 700, 900);
    for (const RoomName one : landings()) {
        const Vec there = landing_in(one), site = site_place(one);
        told.add(one.text(), "one lands at " + brief(there.x) + ' ' + brief(there.y) + ", site at " + brief(site.x) +
                                 ' ' + brief(site.y));
    }
    const auto story = [](int value) { ::game.story = value; };
    const auto sites = [] { return open_sites(); };
    tell_changes(told, "goals from story ", 0, 144, story, goals);
    tell_changes(told, "sites from story ", 0, 144, story, sites);
    for (const int number : quests_over_the_moon) flag(number) = number == flags::trail_mission ? 2 : 1;
    tell_changes(told, "sites with all quests from story ", 0, 144, story, sites);
    for (const int number : quests_over_the_moon) flag(number) = 0;
    for (const int at : {55, 144})
        for (const int number : quests_over_the_moon) {
            story(at);
            const std::string what =
                "at story " + std::to_string(at) + " with flag " + std::to_string(number) + " from ";
            const std::string always = open_sites();
            const auto set = [&](int value) { flag(number) = value; };
            tell_changes(told, "goals " + what, 0, 7, set, goals);
            tell_changes(told, "more sites " + what, 0, 3, set, [&] { return open_sites(always); });
            flag(number) = 0;
        }
    // each of these quests goes on in several steps
    const struct {
        int quest;
        std::vector<int> steps;
    } quests[] = {{flags::lost_crates, {flags::crates_wanted}},
                  {flags::miners_mission, {flags::mine_key}},
                  {flags::mountain_quest, {flags::greeting_left}},
                  {flags::keystone_quest, {flags::first_keystone, flags::second_keystone, flags::sword_found}},
                  {flags::trail_mission, {flags::trail}}};
    const std::string always = open_sites();
    for (const auto& [quest, steps] : quests) {
        Outcomes outcomes;
        for (unsigned done = 0; done < 1u << steps.size(); ++done)
            for (const int value : {1, 2}) {
                std::string what;
                flag(quest) = 1;
                for (std::size_t i = 0; i < steps.size(); ++i)
                    if (done >> i & 1) what += '+' + std::to_string(steps[i]) + '=' + brief(flag(steps[i]) = value);
                if (done || value == 1) outcomes.add(what, goals() + "; more sites: " + open_sites(always));
                for (const int step : steps) flag(step) = 0;
                flag(quest) = 0;
            }
        outcomes.write(told, "goals with flag " + std::to_string(quest) + ' ');
    }
    flag(flags::lost_crates) = flag(flags::crates_wanted) = 1;
    for (int found = 0; found < 8; ++found) {
        for (int i = 0; i < 3; ++i) ::game.pickup[first_crate + i] = found >> i & 1;
        told.add("goals with crates " + std::to_string(found), goals());
    }
}

// ---- the moon from above

// Stacks are painted past the painter's functions, so this one paints nothing else, and tells what that looks like.
class Stacks : Painter {
  public:
    static std::string seen() {
        static Stacks it;
        draw_frame(it);
        int left = width, top = height, right = 0, bottom = 0, count = 0;
        double red = 0, green = 0, blue = 0;
        for (int y = 0; y < height; y += 4)
            for (int x = 0; x < width; x += 4) {
                const std::uint32_t colour = it.pixels()[y * width + x] & 0xffffff;
                if (colour == 0x07060f) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
                red += colour >> 16, green += colour >> 8 & 255, blue += colour & 255;
                ++count;
            }
        if (count == 0) return "nothing";
        return brief(left / 4) + "-" + brief(right / 4) + ' ' + brief(top / 4) + '-' + brief(bottom / 4) + ", colour " +
               brief(std::round(red / count)) + ' ' + brief(std::round(green / count)) + ' ' +
               brief(std::round(blue / count));
    }

  private:
    void begin_screen() override {}
    void sprite(Sprite, double, double, double, const Look&) override {}
    void part(Sprite, double, Box, double, double, const Look&) override {}
    void rectangle(double, double, double, double, std::uint32_t, double) override {}
    void text(std::string_view, double, double, const TextLook&) override {}
    void within(const Box&, const std::function<void()>& what) override { what(); }
    Box behind(const Map&, const std::vector<int>&, double, double) override { return {-1e6, -1e6, 1e6, 1e6}; }
    void tiles(const Map&, const std::vector<int>&, double, double, double) override {}
    void light_room(const Light&, const Map&, const std::vector<const Instance*>&) override {}
    void light(double, bool, double) override {}
};

struct Moon : Playthrough {
    explicit Moon(int story, int quests, double x = 400, double y = 560) {
        room("rm_6_storage_area", 100, 100);
        game.story = story;
        for (const int number : quests_over_the_moon) flag(number) = quests;
        set("party", "2");
        room("rm_world_map", x, y);
        frames(145);
    }
};

TEST(Recorded, MoonIsSeenFromAbove) {
    RecordedFile told("moon_seen");
    std::set<std::string> kinds;
    for (const Placed& one : map_of("rm_world_map").placed)
        if (has_code(one.kind) || acts_as(one.kind)) kinds.insert(one.kind.text());
    for (const auto& [story, quests] : {std::pair{30, 0}, {44, 0}, {144, 2}})
        for (const std::string& name : kinds) {
            const Kind kind = Kind::find(name);
            const std::string what = name + " at story " + std::to_string(story);
            Moon game(story, quests);
            if (!exists(kind)) continue;
            const Handle it = *first(kind);
            told.add(what, way_of(game, it, 40, 39));
            if (!it || !it->sprite) continue;
            // from where it is the only one
            pod->x = it->x;
            pod->y = it->y;
            for (const Handle other : everything())
                if (other != it && !other->persistent && !other->is("obj_camera2") && !other->is("obj_player") &&
                    !other->is("obj_init_world_map") && it)
                    other->visible = false;
            game.frames(1);
            if (const std::string seen = Stacks::seen(); seen != "nothing")
                told.add(what + " is seen", seen + "; " + std::to_string(pod->banner));
        }
}

TEST(Recorded, MoonIsFlownOver) {
    RecordedFile told("moon_flight");
    for (const auto& [across, down] :
         {std::pair{60, 30}, {-60, 30}, {190, 0}, {-190, 0}, {0, 130}, {0, -150}, {250, 0}, {0, -250}})
        for (const double turned : {0, 30}) {
            Moon game(60, 0);
            for (const Handle other : everything())
                if (!other->persistent && other->sprite && !other->is("obj_3d_vivizavaru")) other->visible = false;
            pod->x += across;
            pod->y += down;
            game.frames(1);
            view.angle = turned;
            told.add(
                "Vivizavaru from " + std::to_string(across) + ' ' + std::to_string(down) + " turned " + brief(turned),
                Stacks::seen());
        }
    for (const double x : {478, 480, 482}) {
        Moon game(60, 0, x);
        told.add("banner at " + brief(x), std::to_string(pod->banner));
    }
    for (const auto& [x, y] : {std::pair{0, 300}, {300, 0}, {1280, 300}, {300, 1280}, {1279, 1279}}) {
        Moon game(60, 0, x, y);
        std::string how = brief(pod->x) + ' ' + brief(pod->y);
        for (const Kind one : {Kind("obj_char_player"), Kind("obj_viriv_follow")})
            if (first(one)->visible) how += ", " + one.text() + " is seen";
        told.add("who comes from " + std::to_string(x) + ' ' + std::to_string(y), how);
    }
    {
        Moon game(55, 0);
        flag(flags::lost_crates) = flag(flags::crates_wanted) = 1;
        std::string goals;
        for (int i = 0; i < 16; ++i, game.frames(15)) goals += ' ' + std::to_string(pod->blinks() ? -2 : pod->place);
        told.add("goals blink", goals);
        const std::string before = Sketch::screen();
        talk("606 spr_dot");
        game.frames(1);
        told.add("the map while somebody talks", Sketch::news(before, Sketch::screen()));
    }
    for (const char* key : {"LT", "RT"}) {
        Moon game(60, 0);
        game.hold(key);
        std::string turns;
        for (int i = 0; i < 9; ++i, game.frames(100)) turns += ' ' + brief(view.angle);
        told.add(key + std::string(" for long"), turns);
    }
    {
        Moon game(60, 0);
        std::string before = Sketch::screen();
        game.press("A");
        for (int i = 0; i < 3; ++i) {
            game.frames(40);
            told.add("landing after " + std::to_string(40 * i + 40), Sketch::update(before, Sketch::screen()));
        }
    }
    {
        Playthrough game;
        game.room("rm_6_storage_area", 100, 100);
        ::game.story = 60;
        game.set("party", "2");
        Journal journal;
        game.room("rm_world_map", 400, 560);
        std::string before;
        for (int i = 0; i < 16; ++i) {
            game.frames(10);
            told.add("the screen after " + std::to_string(10 * i + 10), Sketch::update(before, Sketch::screen()));
        }
        told.add("it begins", journal.told());
        for (settings.language = spanish; settings.language <= japanese; ++settings.language)
            told.add("in language " + std::to_string(settings.language), Sketch::news(before, Sketch::screen()));
        settings.language = english;
        for (settings.controls_guide = 1; settings.controls_guide < 3; ++settings.controls_guide)
            told.add("with buttons " + std::to_string(settings.controls_guide), Sketch::news(before, Sketch::screen()));
        settings.controls_guide = 0;
        create("obj_touch_controls", 0, 0);
        told.add("on a touch screen", Sketch::news(before, Sketch::screen()));
    }
    for (const char* keys : {"RIGHT", "LEFT", "UP", "DOWN", "LT", "RT"}) {
        Moon game(60, 0);
        const std::string before = Sketch::screen();
        game.hold(keys);
        std::string way = way_of(game, *pod, 60, 20);
        game.release(keys);
        way += "; released " + way_of(game, *pod, 60, 20);
        told.add(keys, way + ", view " + brief(view.x) + ' ' + brief(view.y) + ' ' + brief(view.angle));
        told.add(keys + std::string(" on the screen"), Sketch::news(before, Sketch::screen()));
        if (view.angle != 0) {
            game.hold("RIGHT");
            told.add(keys + std::string(", then RIGHT"), way_of(game, *pod, 40, 39));
        }
    }
    for (const auto& [x, y] : {std::pair{-500, 640}, {2000, 640}, {640, -500}, {640, 2000}, {0, 0}}) {
        Moon game(60, 0);
        pod->x = x;
        pod->y = y;
        game.frames(1);
        told.add("beyond the edge at " + std::to_string(x) + ' ' + std::to_string(y),
                 brief(pod->x) + ' ' + brief(pod->y));
    }
}

TEST(Recorded, MoonIsLandedOn) {
    RecordedFile told("moon_landings");
    for (const auto& [story, quests] : {std::pair{54, 0}, {115, 1}, {100, 1}, {144, 2}})
        for (const Placed& one : map_of("rm_world_map").placed) {
            if (!one.kind.text().starts_with("obj_3d_") && !one.kind.text().starts_with("obj_bs_")) continue;
            if (one.kind == "obj_3d_vss" || one.kind == "obj_3d_phantom_matter_1") continue;
            Moon game(story, quests, one.x, one.y);
            music_mode = MusicMode::nobody;
            ::game.walk_layer = walk_layers::upper;
            Witness witness;
            for (int times = 0; times < 3; ++times) game.press("A");
            const std::string banner = "; banner " + std::to_string(pod->banner);
            for (int i = 0; i < 120 && room() == "rm_world_map"; ++i) game.frames(1);
            std::string how = witness.told();
            if (room() != "rm_world_map") {
                game.frames(1);
                how += "; she: " + changes(plain_pose, pose_of(*heroine)) + ", on layer " +
                       std::to_string(::game.walk_layer) + ", music " + std::to_string(static_cast<int>(music_mode)) +
                       ", Viriv " +
                       (exists("obj_viriv_follow") ? changes(plain_pose, pose_of(*first("obj_viriv_follow"))) : "gone");
                game.frames(20);
                how += ", " + only(Sketch::screen(), "spr_location_banner_overworld");
            }
            told.add(one.kind.text() + " at story " + std::to_string(story), how + banner);
        }
}

TEST(Recorded, AsteroidsPassTheBarrier) {
    RecordedFile told("asteroids");
    for (const double y : {300, 549, 551}) {
        Playthrough game;
        game.room("rm_4_barrier_facility", 624, 460);
        for (const int frames : {20, 40}) {
            for (int i = 0; i < frames; ++i) {
                heroine->y = y;
                game.frames(1);
            }
            std::string some;
            const auto them = all("obj_asteroid");
            for (std::size_t i = 0; i < them.size(); i += 12) some += "; " + changes(plain_pose, pose_of(*them[i]));
            told.add("she at " + brief(y) + " after " + std::to_string(frames), std::to_string(them.size()) + some);
        }
        for (const Handle one : all("obj_asteroid")) one->x = 1459.95;
        game.frames(3);
        if (exists("obj_asteroid")) told.add("beyond the edge", brief(first("obj_asteroid")->x));
    }
}

// ---- take-off

TEST(Recorded, PodsTakeOff) {
    RecordedFile told("take_off");
    for (const RoomName town : landings()) {
        Outcomes outcomes;
        for (const int story : {30, 37, 38, 78, 79, 92, 93, 114, 115, 144}) {
            if (story != 144 && town != "rm_44_silica" && town != "rm_vivizavaru_main") continue;
            Playthrough game;
            game.room("rm_6_storage_area", 100, 100);
            ::game.story = story;
            ::game.walk_layer = walk_layers::ground;
            flag(flags::beach) = beach_steps::over;
            game.set("party", "2");
            game.room(town.text(), 20, 20);
            const Instance* way = first("world_map_exit");
            if (!way) continue;
            const Vec at{way->x, way->y};
            std::string how;
            const auto look = [&] {
                for (const Kind kind : {Kind("prop_pod"), Kind("obj_minipod_cutscene_2")})
                    how += kind.text() + (exists(kind) ? first(kind)->visible ? " seen, " : " unseen, " : " gone, ");
            };
            look();
            Witness witness;
            for (const char* answer : {"2", "2", "1"}) {
                heroine->x = at.x;
                heroine->y = at.y;
                for (int i = 0; i < 30 && !text_box; ++i) game.frames(1);
                game.talk(answer);
                for (int i = 0; i < 200 && room() == town; ++i) game.frames(1);
                how += "\nanswer " + std::string(answer) + ": " + witness.told() + "; she at " + brief(heroine->x) +
                       ' ' + brief(heroine->y);
            }
            outcomes.add(std::to_string(story), how + '\n');
        }
        outcomes.write(told, town.text() + " at story ");
    }
    // the pod that lay there is replaced as soon as it is repaired
    Playthrough game;
    game.room("rm_44_silica", 865, 985);
    ::game.story = 92;
    game.room("rm_44_silica", 865, 985);
    Journal journal;
    game.frames(5);
    ::game.story = story::pod_repaired;
    game.frames(5);
    told.add("the pod is repaired", journal.told());
}

TEST(Recorded, TerminalsShowTheMoon) {
    RecordedFile told("map_terminals");
    for (const char* place : {"rm_20_vss_floor_3_corridors", "rm_24_copernicus", "rm_31_kepler_ranch", "rm_32_tycho"}) {
        Playthrough game;
        game.room(place, 20, 20);
        ::game.story = 60;
        const Instance& terminal = *first("obj_mondra_map_ow");
        game.room(place, terminal.x, terminal.y + 20);
        std::string before = Sketch::screen();
        Witness witness;
        for (const char* time : {"", " again"}) {
            game.go("obj_mondra_map_ow");
            game.press("A");
            for (const int frames : {4, 10, 20, 30}) {
                game.frames(frames);
                told.add(place + std::string(time) + ", then " + std::to_string(frames),
                         Sketch::update(before, Sketch::screen()));
            }
            game.talk();
            game.frames(30);
            told.add(place + std::string(time), witness.told());
            told.add(place + std::string(time) + " at last", Sketch::news("", Sketch::screen()));
        }
    }
}

// ---- the sky battles

TEST(Recorded, SkyBattlesAreFlown) {
    RecordedFile told("sky_battles");
    for (const int story : {79, 93})
        for (const bool dodges : {true, false}) {
            Playthrough game;
            game.room("rm_6_storage_area", 100, 100);
            ::game.story = story;
            game.set("party", "2");
            game.room("rm_45_sky_battle", 160, 90);
            const std::string what = "at story " + std::to_string(story) + (dodges ? ", dodging" : ", standing still");
            Journal journal;
            std::string before;
            int frames = 0;
            std::string way, last;
            const auto look = after_each_frame;
            after_each_frame = [&] {
                look();
                if (const Instance* pod = first("obj_minipod"); pod && frames % 40 == 0) {
                    const std::string now = brief(pod->x) + ' ' + brief(pod->y) + ' ' + brief(pod->angle);
                    way += now == last ? "." : ", " + now;
                    last = now;
                }
                if (++frames % 600 != 400 && frames != 30) return;
                std::string now;
                for (const std::string& line : lines_of(Sketch::in_room() + Sketch::screen()))
                    if (!line.starts_with("prop_sky_battle") || (frames == 400 && dodges)) now += line + '\n';
                told.add(what + " after " + std::to_string(frames), Sketch::news(before, now));
                before = now;
            };
            if (dodges)
                fly(0.3);
            else
                for (int i = 0; i < 6000 && room() == "rm_45_sky_battle"; ++i) step(tap(bit(Button::a)));
            hold(0);
            after_each_frame = look;
            game.frames(2);
            told.add(what, journal.told());
            told.add(what + ", the way", way);
            told.add(what + ", she", changes(plain_pose, pose_of(*heroine)));
        }
}

// ---- the ride on the waves

Values state_of_ride() {
    Values all;
    all.add("hp", floatie->hp);
    all.add("score", floatie->score);
    all.add("hurt", floatie->blink > 0);
    all.add("jumping", floatie->jumping);
    all.add("riding", floatie->riding);
    return all;
}
struct Ride : Playthrough {
    Ride() {
        room("rm_85_summers_cove", 200, 300);
        ::game.story = 144;
        flag(flags::beach) = beach_steps::over;
        begin();
    }
    void begin() { room("rm_86_wavy_waters", 260, 140); }
    void start() {  // until the player steers
        for (int i = 0; i < 1000 && !floatie->riding; ++i) frames(1);
        frames(10);
        rng.seed(1);
    }
};

TEST(Recorded, WavesCarryHer) {
    RecordedFile told("waves");
    {
        Ride game;
        Journal journal(state_of_ride);
        std::string before;
        for (const int score : {500, 400, 500, 501}) {
            const std::string what = "a ride to " + std::to_string(score);
            for (int i = 0; i < 7; ++i) {
                game.frames(60);
                const std::string news = Sketch::update(before, Sketch::screen());
                if (score == 500 || i == 6) told.add(what + " after " + std::to_string(60 * i + 60), news);
            }
            told.add(what + " begins", journal.told());
            floatie->score = score;
            floatie->hp = 0;
            for (int i = 0; i < 2000 && room() == "rm_86_wavy_waters"; ++i) step(i % 30 ? 0 : bit(Button::a));
            hold(0);
            told.add(what + " ends", journal.told());
            game.begin();
            journal.told();
        }
    }
    constexpr Kind things[] = {"obj_rock",           "obj_log",        "obj_riptide",    "obj_cheesecake",
                               "obj_sky_cheesecake", "obj_echo_viriv", "obj_water_heart"};
    for (const Kind thing : things) {
        Outcomes outcomes;
        for (const double height : {0, 23, 24, 25})
            for (const int hp : {5, 1}) {
                Ride game;
                game.start();
                floatie->hp = hp;
                floatie->height = height;
                Journal journal(state_of_ride);
                std::string how;
                for (int time = 0; time < 3; ++time) {
                    if (time == 2) floatie->blink = 0;
                    create(thing, floatie->x, floatie->y);
                    game.frames(4);
                    how += journal.told() + '\n';
                    if (time == 0 && height == 0)
                        for (const char* picture : {"spr_zorar_floatie_shadow", info(thing).sprite.text().c_str()})
                            how += picture + (' ' + only(Sketch::in_room(), picture)) + '\n';
                }
                outcomes.add(brief(height) + '/' + std::to_string(hp), how);
            }
        outcomes.write(told, thing.text() + " at height/hp ");
    }
    {
        Ride game;
        game.start();
        std::string seen;
        for (int i = 0; i < 130; ++i) {
            if (i == 0) floatie->hit();
            game.frames(1);
            seen += floatie->alpha < 1 ? '.' : '#';
        }
        told.add("hurt, she blinks", seen);
        for (int i = 0; i < 3; ++i) {
            floatie->height = 30;
            create("obj_sky_cheesecake", floatie->x, floatie->y);
            game.frames(6);
        }
        told.add("three points in the air", only(Sketch::in_room(), "spr_wavy_bonus"));
        game.frames(30);
        told.add("they rise", only(Sketch::in_room(), "spr_wavy_bonus"));
        for (const double drift : {0.0, 0.99, 1.0, 3.98, 3.99, 4.0}) {
            floatie->drift = drift;
            floatie->hp = 5;
            game.frames(61);
            told.add("drifting by " + brief(drift),
                     "then " + brief(floatie->drift) + ", picture " + only(Sketch::screen(), "spr_wave_spd"));
        }
        floatie->score = 999998;
        floatie->collect(10);
        told.add("the most points", std::to_string(floatie->score));
        settings.language = spanish;
        told.add("hp in Spanish", only(Sketch::screen(), "spr_minipod_hp_es_bp"));
    }
    {
        Ride game;
        game.frames(290);
        told.add("the sea before", only(Sketch::in_room_with_layers(), "layer"));
        game.start();
        told.add("the sea at the start", only(Sketch::in_room_with_layers(), "layer"));
        game.frames(200);
        told.add("the sea later", only(Sketch::in_room_with_layers(), "layer"));
    }
    for (const Kind thing : things) {
        Ride game;
        game.start();
        const Handle it = create(thing, 30, 250);
        floatie->drift = 1;
        told.add(thing.text() + " drifts", way_of(game, it, 200, 40));
    }
}

TEST(Recorded, WavesSendThings) {
    RecordedFile told("waves_sent");
    Ride game;
    struct Group {
        int times = 0;
        double highest = 1e9, lowest = 0;
    };
    for (const bool cakes : {false, true}) {
        std::map<std::string, Group> groups;
        for (std::uint64_t seed = 1; seed <= 300; ++seed) {
            rng.seed(seed);
            floatie->scene.clock = 1;  // the ride never begins, so nothing else comes
            cakes ? send_cakes() : send_rocks();
            game.frames(1);
            std::string what;
            double y = 0;
            for (const SoundName sound : sounds_begun()) what += sound.text() + ", ";
            for (const Handle one : everything())
                if (one->start_x < 0 && !one->persistent) {
                    const bool random = one->start_y != std::floor(one->start_y);
                    what += one->kind().text() + ' ' + brief(one->start_x) + ' ' +
                            (!random  ? brief(one->start_y)
                             : y == 0 ? "somewhere"
                                      : "further by " + brief(one->start_y - y)) +
                            ", ";
                    y = one->start_y;
                    destroy(one);
                }
            forget_sounds();
            game.frames(1);
            Group& group = groups[what];
            ++group.times;
            group.highest = std::min(group.highest, y);
            group.lowest = std::max(group.lowest, y);
        }
        for (const auto& [what, group] : groups)
            told.add(std::to_string(group.times) + " times",
                     what + "the last at " + brief(group.highest) + " to " + brief(group.lowest));
    }
}

TEST(Recorded, WavesAreJumpedOver) {
    RecordedFile told("waves_jumps");
    Ride game;
    game.start();
    for (const char* time : {"a jump", "another jump", "a third"}) {
        game.hold("A");
        std::string way;
        for (int i = 0; i < 90; ++i) {
            if (i == 2) game.release("A");
            if (i % 6 == 0) way += brief(floatie->height) + ' ' + brief(floatie->angle) + ' ' + brief(view.y) + ", ";
            game.frames(1);
        }
        told.add(time, way);
    }
    for (const char* key : {"UP", "DOWN", "LEFT", "RIGHT"})
        for (const bool jumps : {false, true}) {
            Ride again;
            again.start();
            floatie->hp = 100;
            if (jumps) again.press("A");
            again.hold(key);
            told.add(key + std::string(jumps ? " in a jump" : ""), way_of(again, *floatie, 180, 30));
        }
}
}
