#include "battle/engine/battle.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/dive.h"
#include "overworld/camera.h"
#include "overworld/hearts.h"
#include "overworld/suit.h"
#include "overworld/titles.h"
#include "painting/room_light.h"
#include "recorded_visit.h"
#include "scenes/light.h"
#include "scenes/overlays.h"

// What appears over the heroine's head and over the room: titles, hearts, banners, places; the party that stands apart,
// the light of fights and nights, the looks of the jet suit, and the music.
namespace {
void pass(Visit& run, int frames) {  // while a scene's light stays
    for (int i = 0; i < frames; ++i) {
        if (i % 50 == 0) begin_laws();
        run.frames(1);
    }
    begin_laws();
}
std::string tunes() {
    std::string all;
    for (const SoundName tune : tunes_playing()) all += (all.empty() ? "" : " and ") + tune.text();
    return all.empty() ? "silence" : all;
}
}

TEST(Recorded, Honours) {
    RecordedFile all("honours");
    Visit run;
    Witness witness;
    const auto begin = [&] {
        run.begin(144);
        run.enter("rm_vivizavaru_main", 507, 436);
        run.frames(2);
        witness.told();
    };
    for (int title = 1; title <= 12; ++title) {
        begin();
        award_title(title);
        award_title(title % 12 + 1);
        run.frames(30);
        all.add("title " + std::to_string(title) + (has_title(title) ? " is hers" : ""),
                witness.told() + "; " + painted(::all("obj_secret")));
    }
    // Titles that she has just earned, with one too few first.
    const struct {
        const char* what;
        std::vector<std::pair<int, double>> flags;
        int rock = 0, trash = 0, dog = 0;
    } deeds[] = {{"59 rocks", {}, 59},
                 {"60 rocks", {}, 60},
                 {"6 cans", {}, 0, 6},
                 {"7 cans", {}, 0, 7},
                 {"13 dogs", {}, 0, 0, 13},
                 {"14 dogs", {}, 0, 0, 14},
                 {"15 dogs", {}, 0, 0, 15},
                 {"gifts but one", {{596, 1}, {661, 1}, {662, 1}, {663, 1}, {664, 1}, {255, 1}}},
                 {"gifts but another", {{596, 1}, {661, 1}, {662, 1}, {663, 1}, {255, 1}, {665, 1}}},
                 {"all gifts", {{596, 1}, {661, 1}, {662, 1}, {663, 1}, {664, 1}, {255, 1}, {665, 1}}},
                 {"quests without gumdrops", {{191, 2}, {193, 2}, {196, 2}}},
                 {"a great hit", {{472, 1}}},
                 {"4999 points", {{674, 4999}}},
                 {"5000 points", {{674, 5000}}},
                 {"0 hours", {{774, 1}, {775, 0}}},
                 {"1 hour", {{774, 1}, {775, 1}}},
                 {"3 hours", {{774, 1}, {775, 3}}},
                 {"4 hours", {{774, 1}, {775, 4}}},
                 {"8 hours", {{774, 1}, {775, 8}}},
                 {"9 hours", {{774, 1}, {775, 9}}}};
    for (const auto& one : deeds)
        for (const bool gumdrops : {false, true}) {
            if (gumdrops && one.flags.size() != 3) continue;
            begin();
            for (const auto& [number, value] : one.flags) flag(number) = value;
            if (gumdrops) game.pickup[957] = game.pickup[958] = game.pickup[965] = 1;
            game.rock_talks = one.rock;
            game.trash_talks = one.trash;
            game.dog_talks = one.dog;
            run.frames(20);
            const std::string first = witness.told() + "; " + painted(::all("obj_secret"));
            run.frames(250);
            all.add(one.what + std::string(gumdrops ? " and gumdrops" : ""), first + "; later " + witness.told());
        }
    begin();
    for (int time = 0; time < 2; ++time) {
        first_talk(*create("obj_npc_vivizavaru_10", 20, 20));
        run.frames(1);
        all.add("a talk with somebody", witness.told());
    }
    for (const Town& town : towns) {
        if (town.heart == Heart::none) continue;
        for (const int points : {2, 10, 100}) {
            const Kind number = Kind::find(std::string("obj_") + town.colour + '_' + std::to_string(points));
            if (!number) continue;
            begin();
            win_over(town.heart, points);
            win_over(town.heart, points, above_her_head, false);
            run.frames(10);
            all.add(std::string(town.colour) + ' ' + std::to_string(points),
                    witness.told() + "; " + painted(::all(number)));
        }
        std::string steps;
        int hearts = 0;
        for (int points = 0; points < 1400; ++points) {
            flag(hearts_flag(town.heart)) = points;
            if (const int now = hearts_of(town.heart); now != hearts)
                steps += " " + std::to_string(hearts = now) + " from " + std::to_string(points);
        }
        all.add(std::string(town.colour) + " hearts", steps.substr(1));
    }
}

TEST(Recorded, Places) {
    RecordedFile all("places");
    Visit run;
    Witness witness;
    std::set<int> banners, headers;
    for (const RoomName where : rooms_to_visit()) {
        const Place& place = place_of(where);
        const bool news = place.banner >= 0 && banners.insert(place.banner).second;
        if (!news && (place.header < 0 || !headers.insert(place.header * 10 + static_cast<int>(place.heart)).second))
            continue;
        run.begin(144);
        for (const Town& town : towns) flag(hearts_flag(town.heart)) = 200;
        run.enter(where, 160, 100);
        run.frames(2);
        const std::string before = Sketch::screen();
        banner->restart();
        run.frames(12);
        std::string how = in_one_line(Sketch::news(before, Sketch::screen()));
        settings.language = spanish;
        run.frames(60);
        how += "\nin Spanish " + in_one_line(Sketch::news(before, Sketch::screen()));
        settings.language = english;
        how += "\nin the menu " + in_one_line(Sketch::of([](Painter& paint) { draw_place(paint, 10); }));
        all.add(where.text(), how);
    }
    std::string way;
    banner->restart();
    for (int i = 0; i < 300; ++i) {
        run.frames(1);
        if (i % 20 == 0) way += ' ' + brief(banner->x);
    }
    all.add("a banner passes", way.substr(1));
    way = "";
    banner->restart();
    for (int i = 0; i < 100; ++i) {
        run.frames(1);
        if (i == 40) banner->leave();
        if (i % 10 == 0) way += ' ' + brief(banner->x);
    }
    all.add("a banner is sent away", way.substr(1));
    std::string again;
    for (const int shown : {0, 3, 4}) {
        run.enter("rm_22_oceanus", 100, 100);
        banner->start();
        banner->phase = Banner::idle;
        banner->frame = shown;
        banner->show_if_elsewhere();
        again += std::to_string(shown) + (banner->phase == Banner::idle ? " stays away " : " comes ");
    }
    all.add("the banner of Oceanus after", again);
    for (int picture = 0; picture < 22; ++picture) {
        const std::string site = Sketch::of([&](Painter& paint) { draw_site(paint, picture, 10); });
        all.add("site " + std::to_string(picture), in_one_line(site));
    }
    std::string rooms;
    for (int number = 0; number < 100; ++number) {
        const Spot spot = saved_spot(number, 50, 1e5);
        rooms += std::to_string(number) + ' ' + spot.room.text() + ' ' + brief(spot.x) + ' ' + brief(spot.y) + '\n';
    }
    all.add("saved games go on in", rooms);
    for (int row = 0; row <= 6; ++row) {
        run.begin(144);
        std::string opens;
        for (const int number : {4, 147, 148, 149, 150, 307, 331, 604}) {
            const bool before = network_open(row);
            flag(number) = 1;
            if (network_open(row) != before) opens += " with flag " + std::to_string(number);
        }
        run.enter("rm_vivizavaru_main", 507, 436);
        run.frames(2);
        witness.told();
        const bool goes = choose_network(row);
        run.frames(3);
        all.add("network " + std::to_string(row) + opens, (goes ? "goes: " : "stays: ") + witness.told());
    }
}

TEST(Recorded, Apart) {
    RecordedFile all("apart");
    Visit run;
    Witness witness;
    const struct {
        RoomName room;
        double x, y;
        int story;
    } cases[] = {{"rm_68_sanctuary_2", 1136, 700, 137},
                 {"rm_68_sanctuary_2", 1136, 700, 138},
                 {"rm_91_energ_corp_2", 822, 82, 144},
                 {"rm_91_energ_corp_2", 176, 84, 127}};
    for (const auto& one : cases) {
        run.begin(one.story);
        run.enter(one.room, one.x, one.y);
        run.frames(40);
        const std::string plain = Sketch::screen();
        witness.told();
        std::string lines = "on the screen " + in_one_line(plain) + '\n';
        for (const char* key : {"RT", "DOWN", "RT", "LEFT", "LT", "UP", "X", "LEFT", "RT", "X", "RIGHT", "LT", "LT"}) {
            begin_laws();
            run.press(key, 20);
            run.frames(35);
            const std::string told = witness.told();
            lines += key + std::string(": ") + told + "; ";
            for (const Kind who : {Kind("obj_char_player"), Kind("obj_team_zorar"), Kind("obj_team_viriv"),
                                   Kind("obj_team_dereze"), Kind("team_camera")})
                if (const Instance* it = first(who))
                    lines += brief(it->x) + ' ' + brief(it->y) + ' ' + it->sprite.text() +
                             (it->visible ? "" : " hidden") + " | ";
            lines += brief(view.x) + ' ' + brief(view.y);
            if (*key == 'X') lines += " | " + in_one_line(Sketch::news(plain, Sketch::screen()));
            lines += '\n';
        }
        all.add(one.room.text() + " at " + std::to_string(one.story), lines);
        // On her return the party is together again.
        run.enter("rm_vivizavaru_main", 507, 436);
        run.frames(5);
        all.add("then", witness.told() + "; " + heroine->sprite.text() + (viriv_follower->visible ? "" : " alone"));
    }
}

TEST(Recorded, Moods) {
    RecordedFile all("moods");
    Visit run;
    Witness witness;
    // ---- light
    for (const char* where :
         {"rm_vivizavaru_main", "rm_17_vss_floor_3_main", "rm_22_oceanus", "rm_27_loot_area_1", "rm_12_network_1"}) {
        const auto add = [&](const char* what) {
            all.add(where + std::string(what), text_of(room_light()) + "; air " + brief(air_moves()));
        };
        run.begin(144);
        run.enter(RoomName::find(where), 160, 100);
        run.frames(2);
        for (const double fight : {0.0, 0.5, 1.0}) {
            camera->fight = fight;
            add(fight == 0 ? " in peace" : fight == 1 ? " in a fight" : " before a fight");
        }
        camera->fight = 0;
        game.suit_on = true;
        add(" in flight");
        game.suit_on = false;
        dusk_falls();
        pass(run, 30);
        add(" in dusk");
        pass(run, 200);
        add(" in full dusk");
        camera->fight = 0.5;
        add(" in dusk before a fight");
        dusk_ends();
        pass(run, 300);
        camera->fight = 0;
        night_falls(0x604020);
        pass(run, 30);
        add(" as night falls");
        pass(run, 300);
        add(" at night");
        camera->fight = 0.5;
        add(" at night before a fight");
        night_ends();
    }
    // ---- shakes
    run.begin(144);
    run.enter("rm_vivizavaru_main", 507, 700);
    run.frames(5);
    for (const int kind : {0, 1, 2}) {
        kind == 0 ? shake() : kind == 1 ? shake_vertically() : jolt(8);
        std::string how;
        for (int i = 0; i < 45; ++i) {
            run.frames(1);
            if (i % 3 == 1) how += " | " + brief(view.x) + ' ' + brief(view.y) + ' ' + brief(view.aside);
        }
        all.add(kind == 0 ? "shake" : kind == 1 ? "vertical shake" : "jolt", how.substr(3));
    }
    std::string slide;
    const auto slides = [&] {
        for (int i = 0; i < 24; ++i) {
            begin_laws();
            run.frames(1);
            if (i % 4 == 0) slide += " | " + brief(view.x) + ' ' + brief(view.y);
        }
    };
    viriv_follower->off_trail = true;
    viriv_follower->x += 60;
    camera->follow("obj_viriv_follow");
    slides();
    camera->back_to_her();
    slides();
    camera->cut_to("obj_viriv_follow");
    slides();
    camera->follow(Handle(*heroine));
    slides();
    camera->held = true;
    camera->x += 10;
    slides();
    camera->held = false;
    camera->follow("obj_char_player");
    all.add("the view slides", slide.substr(3));
    namespace d = depths;
    std::string order;
    for (const double depth :
         {d::on_floor,      d::battlefield, d::lying,        d::behind_people,  d::over_fighters,
          d::in_the_air,    d::glow,        d::rising_words, d::over_everybody, d::bubbles,
          d::under_effects, d::effects,     d::overhead,     d::light,          d::dusk,
          d::bars,          d::signs,       d::over_effects, d::cover,          d::foremost_effects,
          d::curtain})
        order += ' ' + brief(depth);
    all.add("depths", order.substr(1));
    // ---- the looks of the suit
    for (const int owned : {0, 1, 0x2a, 0x7f}) {
        run.begin(144);
        game.suit_owned = game.suit_on = true;
        for (int i = 0; i < 7; ++i) flag(217 + i) = owned >> i & 1;
        std::string worn;
        for (int i = 0; i < 10; ++i) {
            next_suit_style();
            worn += ' ' + heroine->sprite.text();
        }
        all.add("looks " + std::to_string(owned) + (has_more_styles() ? " and more" : ""), worn.substr(1));
    }
    for (const SuitStyle& style : suit_styles())
        all.add("look",
                std::to_string(style.flag) + ' ' + std::to_string(style.name) + ' ' + std::to_string(style.colour));
    // ---- music: what plays in each of its modes, on foot and in flight, and after them
    for (const char* where :
         {"rm_vivizavaru_main", "rm_44_silica", "rm_10_phantom_realm_1", "rm_12_network_1", "rm_47_network_4",
          "rm_45_sky_battle", "rm_40_wasteland_zone_2", "rm_9_cargohold", "rm_32_tycho"})
        for (const SoundName before : {SoundName(), SoundName("mus_dive_in"), SoundName("mus_battle_astral_duel"),
                                       SoundName("mus_the_journey_begins"), SoundName("mus_warriors_triumph")}) {
            std::string how;
            for (const MusicMode mode :
                 {MusicMode::room, MusicMode::battle, MusicMode::scene, MusicMode::assault, MusicMode::nobody}) {
                run.begin(144);
                run.enter(RoomName::find(where), 160, 100);
                run.frames(2);
                silence();
                if (before) add_music(before);
                music_mode = mode;
                run.frames(3);
                how += std::to_string(static_cast<int>(mode)) + ": " + tunes();
                if (mode == MusicMode::room) {
                    game.suit_on = true;
                    run.frames(3);
                    how += ", then in flight " + tunes();
                    game.suit_on = false;
                    run.frames(3);
                    how += ", then " + tunes();
                }
                how += "; ";
            }
            all.add(where + (before ? " after " + before.text() : ""), how);
        }
    run.begin(144);
    run.enter("titlescreen", 0, 0);
    for (const int frames : {10, 2}) {
        run.frames(frames);
        all.add("the title after " + std::to_string(frames) + " frames more", tunes());
    }
    // ---- music in a fight
    for (const char* where : {"rm_vivizavaru_main", "rm_32_tycho"})
        for (const int story : {73, 74})
            for (const bool against_boss : {false, true})
                for (const MusicMode mode : {MusicMode::room, MusicMode::battle}) {
                    run.begin(story);
                    run.enter(RoomName::find(where), 160, 100);
                    run.frames(2);
                    battle.fight.plan.boss = against_boss ? Boss::rozir : Boss::none;
                    std::string how;
                    for (const State now : {State::none, State::command, State::act, State::none}) {
                        battle.state = now;
                        music_mode = mode;
                        game.mode = Mode::battle;
                        first("obj_music_controller")->step();
                        how += (how.empty() ? "" : ", then ") + tunes();
                    }
                    jingle("mus_warriors_triumph");
                    battle.state = State::command;
                    first("obj_music_controller")->step();
                    how += ", after the fanfare " + tunes();
                    game.mode = Mode::free;
                    all.add(where + (" at " + std::to_string(story)) + (against_boss ? " boss" : "") +
                                (mode == MusicMode::room ? "" : " in battle mode"),
                            how);
                }
    battle = {};
}
