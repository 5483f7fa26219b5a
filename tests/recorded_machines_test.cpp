#include <cmath>

#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/dive.h"
#include "overworld/movement.h"
#include "overworld/suit.h"
#include "overworld/walls.h"
#include "puzzles/beams.h"
#include "puzzles/conveyors.h"
#include "recorded_visit.h"
#include "scenes/answers.h"

// What the machines of the rooms do when the heroine uses them once, and once more: the laser puzzle, switches, glass
// walls, gems, belts, beams, suit pads and dive rings.
namespace {
// Plays until she is free: reads, chooses, and presses one of the keys whenever nothing else moves on.
std::string until_free(Visit& run, Witness& witness, std::string choices = "", std::vector<std::string> keys = {},
                       bool shows_prompts = false) {
    std::string seen;
    int idle = 0;
    for (int i = 0; i < 900 && (i < 3 || game.mode != Mode::free); ++i) {
        if (text_box) {
            choices = run.talk(choices);
            idle = 0;
        } else if (++idle > 20 && !keys.empty()) {
            if (shows_prompts && seen.empty()) seen = "; " + in_one_line(Sketch::screen());
            run.press(keys.front());
            keys.erase(keys.begin());
        }
        run.frames(1);
    }
    return witness.told() + seen + (game.mode == Mode::free ? "" : "; never free");
}
std::string use(Visit& run, Witness& witness, Kind kind, const std::string& choices = "",
                const std::vector<std::string>& keys = {}) {
    auto* it = static_cast<Answerer*>(first(kind));
    if (!it) return "gone";
    if (!it->listens()) return "silent";
    witness.told();
    it->answer();
    const std::string first_page = text_box ? std::to_string(text_box->pages[0].text) + ", " : "";
    const std::string how = first_page + until_free(run, witness, choices, keys, kind == "obj_laser_main");
    return how + (first(kind) ? "; frame " + brief(std::floor(it->frame)) + " at " + brief(it->y) : "; gone");
}
// The corners of its flight, and the bursts on its way.
std::string path_of(Visit& run, Kind bolt) {
    std::string all;
    Vec last, before;
    std::vector<Handle> bursts;
    for (int i = 0; i < 900 && game.mode != Mode::free; ++i) {
        if (text_box) run.talk();
        run.frames(1);
        for (const Handle one : ::all("obj_particle"))
            if (std::ranges::count(bursts, one) == 0) {
                bursts.push_back(one);
                all += ' ' + one->sprite.text() + " at";
                all += ' ' + brief(one->x) + ' ' + brief(one->y);
            }
        const Instance* it = first(bolt);
        if (!it || !it->visible) continue;
        const Vec now{it->x, it->y}, way = now - last;
        if (way != before) all += " " + brief(last.x) + ' ' + brief(last.y);
        before = way;
        last = now;
    }
    return all;
}
}

TEST(Recorded, Laser) {
    RecordedFile all("laser");
    Visit run;
    Witness witness;
    const auto enter = [&] {
        run.begin(144);
        run.enter("rm_6_storage_area", 400, 450);
        run.frames(3);
    };
    enter();
    std::vector<Kind> pieces;
    for (const Handle it : everything())
        if (const std::string& name = it->kind().text(); it.as<Answerer>() && name.find("_laser_") != name.npos)
            pieces.push_back(it->kind());
    pieces.insert(pieces.end(), {"obj_crane_interact", "obj_crane_interact_2"});
    std::ranges::sort(pieces, {}, [](Kind one) { return one.text(); });
    for (const Kind piece : pieces) {
        enter();
        Repeated uses;
        for (const char* key : {"UP", "DOWN", "LEFT", "RIGHT"})
            uses.add(use(run, witness, piece, "1", {key, "B", "A"}));
        for (const char* choice : {"2", "3"}) uses.add(choice + (": " + use(run, witness, piece, choice, {"A"})));
        all.add(piece.text(), uses.lines());
    }
    enter();
    settings.language = portuguese;
    all.add("in Portuguese", use(run, witness, "obj_laser_main", "1", {"UP", "A"}));
    settings.language = english;
    constexpr int solved[] = {531, 3, 533, 1, 535, 3, 534, 0, 538, 3, 532, 0, 539, 1, 540, 3};
    Random dice;
    dice.seed(1);
    for (int set = 0; set < 24; ++set) {
        run.begin(144);
        flag(547) = 475;
        flag(548) = 535;
        flag(544) = flag(545) = 22;
        for (std::size_t i = 0; i < std::size(solved); i += 2) flag(solved[i]) = solved[i + 1];
        flag(536) = flag(537) = flag(541) = flag(542) = flag(543) = set % 4;
        if (set > 3) flag(solved[2 * dice.whole(0, 7)]) = dice.whole(0, 3);
        if (set > 12) flag(531) = set % 4;
        run.enter("rm_6_storage_area", 400, 450);
        run.frames(3);
        for (int shot = 1; shot <= 2; ++shot) {
            witness.told();
            static_cast<Answerer*>(first("obj_laser_main"))->answer();
            run.frames(8);
            run.talk("2");
            const std::string path = path_of(run, "obj_laser_bullet");
            all.add("set " + std::to_string(set) + ", shot " + std::to_string(shot), witness.told() + "; flies" + path);
        }
        if (set > 3) continue;
        flag(31) = 1;  // the lines on the floor
        all.add("set " + std::to_string(set) + " shows", painted(::all("obj_laser_guideline")));
    }
}

TEST(Recorded, Machines) {
    RecordedFile all("machines");
    Visit run;
    Witness witness;
    // ---- switches, glass walls, gems, gates
    const struct {
        Kind kind;
        RoomName room;
        std::vector<int> stories = {144};
        std::vector<int> awake = {};  // how many gems shine already
    } answerers[] = {{"obj_veltrixhq_arrow_switch", "rm_35_veltrix_hq_1"},
                     {"obj_veltrixhq_laser_switch", "rm_35_veltrix_hq_1"},
                     {"obj_veltrixhq_dereze_cell_switch", "rm_37_veltrix_hq_3"},
                     {"obj_glass_wall_wall1", "rm_38_sewer", {56, 57, 144}},
                     {"obj_glass_wall_wall2", "rm_34_wasteland_zone_1", {56, 57}},
                     {"obj_glass_wall_wall3", "rm_38_sewer", {56, 57}},
                     {"obj_cargo_safe", "rm_9_cargohold"},
                     {"obj_tavi_ruins_yellow_gem_571", "rm_57_tavi_ruins_4", {109}, {0, 1, 2, 3}},
                     {"obj_tavi_ruins_blue_gem_572", "rm_59_tavi_ruins_6", {109}, {0, 1, 2, 3}},
                     {"obj_tavi_ruins_red_gem_573", "rm_60_tavi_ruins_7", {109}, {0, 1, 2, 3}},
                     {"obj_tavi_ruins_white_gem_574", "rm_61_tavi_ruins_8", {109}, {0, 1, 2, 3}},
                     {"obj_tavi_ruins_gemgate", "rm_54_tavi_ruins_1", {109}, {0, 1, 3, 4}}};
    for (const auto& one : answerers)
        for (const int story : one.stories)
            for (const int awake : one.awake.empty() ? std::vector{0} : one.awake) {
                run.begin(story);
                const int own = std::max(one.kind.text().back() - '1', 0);
                for (int i = 0; i < awake; ++i) flag(flags::first_gem + (awake == 4 ? i : (own + 1 + i) % 4)) = 1;
                run.enter(one.room, 20, 20);
                run.frames(3);
                Repeated uses;
                for (int time = 0; time < 3; ++time) uses.add(use(run, witness, one.kind));
                run.enter(one.room, 20, 20);
                run.frames(3);
                uses.add("later " + use(run, witness, one.kind));
                all.add(one.kind.text() + " at " + std::to_string(story) +
                            (one.awake.empty() ? "" : " gems " + std::to_string(awake)),
                        uses.lines());
            }
    // ---- belts: where each of them carries her
    for (const RoomName where :
         {RoomName("rm_6_storage_area"), RoomName("rm_35_veltrix_hq_1"), RoomName("rm_91_energ_corp_2")})
        for (const bool reversed : {false, true}) {
            std::string how;
            const auto enter = [&] {
                run.begin(144);
                game.tiles_reversed = reversed;
                flag(309) = reversed;
                run.enter(where, 20, 20);
                run.frames(3);
            };
            enter();
            std::vector<Vec> belts;
            for (const Handle it : everything())
                if (const auto* belt = it.as<Conveyor>()) belts.push_back({belt->x, belt->y});
            for (const Vec belt : belts) {
                enter();
                heroine->x = heroine->previous_x = belt.x;
                heroine->y = heroine->previous_y = belt.y;
                look_anew();
                int frames = 0;
                do run.frames(1);
                while (++frames < 400 && game.mode == Mode::locked);
                how += brief(belt.x) + ' ' + brief(belt.y) + " to " + brief(heroine->x) + ' ' + brief(heroine->y) +
                       " in " + std::to_string(frames) + '\n';
            }
            all.add("belts of " + where.text() + (reversed ? " reversed" : ""), how);
        }
    // ---- beams
    run.begin(64);
    run.enter("rm_35_veltrix_hq_1", 20, 20);
    run.frames(3);
    std::vector<Handle> beams;
    for (const Handle it : everything())
        if (it.as<Beam>()) beams.push_back(it);
    for (const Handle beam : beams)
        for (int time = 0; time < 2; ++time) {
            heroine->x = heroine->previous_x = beam->x;
            heroine->y = heroine->previous_y = beam->y;
            look_anew();
            witness.told();
            int frames = 0;
            while (game.mode == Mode::free && frames < 200) run.frames(1), ++frames;
            const std::string after = std::to_string(frames) + ", lies " + brief(std::floor(beam->frame));
            const std::string how = until_free(run, witness, "", {});
            all.add(beam->kind().text() + ' ' + brief(beam->x) + ' ' + brief(beam->y),
                    "after " + after + ": " + how + "; at " + brief(heroine->x) + ' ' + brief(heroine->y));
        }
}

TEST(Recorded, Ways) {
    RecordedFile all("ways");
    Visit run;
    Witness witness;
    // ---- the portals and ramps of the trail, from the ground, from a bridge and in flight
    for (const RoomName where :
         {RoomName("rm_87_forsaken_trail_1"), RoomName("rm_88_forsaken_trail_2"), RoomName("rm_89_forsaken_trail_3")})
        for (const int way : {0, 1, 2}) {
            static constexpr const char* names[] = {" on the ground", " on a bridge", " in flight"};
            const auto enter = [&] {
                run.begin(144);
                all_done();
                game.suit_owned = true;
                game.suit_on = way == 2;
                run.enter(where, 20, 20);
                walk_on_bridges(way == 1);
                run.frames(2);
            };
            enter();
            std::vector<std::pair<Kind, Vec>> spots;
            for (const Handle it : everything())
                for (const Kind kind :
                     {Kind("obj_forsaken_trail_warp"), Kind("obj_magnesia_bridge_on"), Kind("obj_magnesia_bridge_off")})
                    if (it->is(kind)) spots.emplace_back(kind, Vec{it->x, it->y});
            std::string lines;
            for (const auto& [kind, at] : spots) {
                enter();
                heroine->x = heroine->previous_x = at.x;
                heroine->y = heroine->previous_y = at.y;
                look_anew();
                witness.told();
                int frames = 0;
                do run.frames(1);
                while (++frames < 200 && game.mode != Mode::free);
                lines += kind.text() + ' ' + brief(at.x) + ' ' + brief(at.y) + ": " + witness.told() + "; at " +
                         brief(heroine->x) + ' ' + brief(heroine->y) + (on_bridges() ? " on a bridge" : "") +
                         " level " + std::to_string(game.walk_layer) + " after " + std::to_string(frames) + '\n';
            }
            all.add(where.text() + names[way], lines);
        }
    // ---- what happens where she walks over it
    for (const auto& [kind, where] : {std::pair{Kind("obj_dust_particle"), RoomName("rm_49_phantom_realm_3")},
                                      {Kind("obj_drone_flying"), RoomName("rm_34_wasteland_zone_1")},
                                      {Kind("obj_music_control_reset_vss"), RoomName("rm_15_vss_floor_1")}}) {
        run.begin(144);
        run.enter(where, 20, 20);
        run.frames(3);
        music_mode = MusicMode::scene;
        witness.told();
        std::string how;
        for (int time = 0; time < 3; ++time) {
            heroine->x = heroine->previous_x = first(kind)->x;
            heroine->y = heroine->previous_y = first(kind)->y;
            heroine->rate = 1;
            look_anew();
            begin_laws();
            run.press("A", 1);
            how += witness.told() + ", " + painted(::all("obj_particle")) + ", music by " +
                   std::to_string(static_cast<int>(music_mode)) + "; ";
        }
        all.add(kind.text(), how);
    }
    // ---- how long her steps are
    for (const char* where : {"rm_vivizavaru_main", "rm_86_wavy_waters"})
        for (const int story : {79, 80, 81, 95, 96}) {
            run.begin(story);
            run.enter(RoomName::find(where), 100, 100);
            std::string steps;
            for (int mode = 0; mode < modes; ++mode) {
                game.mode = Mode(mode);
                steps += ' ' + brief(stride());
            }
            game.mode = Mode::free;
            all.add(where + (" at " + std::to_string(story)), "steps" + steps);
        }
    // ---- the ship at the barrier
    for (const int story : {16, 17, 18})
        for (const int panels : {0, 1}) {
            run.begin(story);
            flag(flags::panels_given) = panels;
            run.enter("rm_4_barrier_facility", 20, 20);
            all.add("the ship at " + std::to_string(story) + (panels ? " with panels" : ""),
                    layer_shown("Ship") ? "is here" : "has left");
        }
    // ---- where a game goes on that was saved in a wall or outside of the room
    for (const char* where : {"rm_vivizavaru_main", "rm_6_storage_area", "rm_5_vivizavaru_indoor", "rm_24_copernicus",
                              "rm_34_wasteland_zone_1", "rm_39_prison", "rm_44_silica", "rm_84_the_hollow"}) {
        std::string places;
        for (const int way : {0, 1, 2})  // on the upper level, on the ground, in flight
            for (const Vec part : {Vec{0, 0}, Vec{0.3, 0.3}, Vec{0.5, 0.6}, Vec{0.8, 0.4}, Vec{1.1, 0.9}}) {
                run.begin(144);
                all_done();
                game.taken_up = true;
                game.walk_layer = way;
                game.suit_on = way == 2;
                const Map& map = map_of(RoomName::find(where));
                run.enter(RoomName::find(where), std::floor(map.width * part.x), std::floor(map.height * part.y));
                const Vec from{heroine->x, heroine->y};
                run.frames(2);
                places +=
                    brief(from.x) + ' ' + brief(from.y) + " to " + brief(heroine->x) + ' ' + brief(heroine->y) + " | ";
            }
        all.add(where, places);
    }
    // ---- where she stands after a flight that a scene ends
    for (const Vec from : {Vec{507, 436}, Vec{400, 300}, Vec{900, 700}, Vec{1000, 1200}}) {
        run.begin(144);
        game.suit_owned = game.suit_on = true;
        run.enter("rm_vivizavaru_main", from.x, from.y);
        run.frames(2);
        viriv_follower->x += 10;
        land();
        all.add("lands from " + brief(from.x) + ' ' + brief(from.y),
                brief(heroine->x) + ' ' + brief(heroine->y) + "; " + brief(viriv_follower->x) + ' ' +
                    brief(viriv_follower->y) + "; " + brief(dereze_follower->x) + ' ' + brief(dereze_follower->y));
    }
}

TEST(Recorded, Pads) {
    RecordedFile all("pads");
    Visit run;
    Witness witness;
    // ---- suit pads and dive rings: what they say at the bottom of the screen, and what A does there
    const struct {
        Kind kind;
        RoomName room;
        std::vector<int> stories;
        std::vector<int> flags = {};
    } pads[] = {{"obj_Jetpad", "rm_vivizavaru_main", {13, 14, 18, 19}},
                {"obj_Jetpad", "rm_44_silica", {144}},
                {"obj_Jetpad_Copernicus", "rm_24_copernicus", {45, 60}, {144}},
                {"obj_Jetpad_piton", "rm_62_mt_piton", {144}, {575}},
                {"divewarp_storage", "rm_6_storage_area", {14, 144}, {4}},
                {"obj_divewarp_copernicus_1", "rm_24_copernicus", {42, 43, 47, 48}, {147}},
                {"obj_divewarp_copernicus_2", "rm_24_copernicus", {45}, {147, 148}},
                {"obj_divewarp_copernicus_3", "rm_24_copernicus", {45}, {149}},
                {"obj_divewarp_copernicus_4", "rm_24_copernicus", {45}, {150}},
                {"obj_divewarp_halvek", "rm_38_sewer", {60}, {307}},
                {"obj_divewarp_halvek", "rm_44_silica", {144}, {468}},
                {"obj_divewarp_halvek", "rm_84_the_hollow", {144}, {468}}};
    for (const auto& one : pads) {
        std::vector<int> flags = one.flags;
        flags.insert(flags.begin(), 0);
        for (const int story : one.stories)
            for (const int number : flags)
                for (const int party : {1, 3})
                    for (const bool owned : {false, true}) {
                        const bool dives = one.kind.text().find("dive") != std::string::npos;
                        if ((!owned || dives) && party == 3) continue;
                        if (!owned && dives) continue;
                        run.begin(story);
                        if (number) flag(number) = 1;
                        game.suit_owned = owned;
                        game.viriv_here = game.dereze_here = party == 3;
                        run.enter(one.room, 20, 20);
                        send_followers_away();
                        call_followers();
                        const Handle pad = first(one.kind) ? Handle(*first(one.kind)) : Handle();
                        Repeated uses;
                        run.frames(4);
                        const std::string plain = Sketch::screen();
                        if (pad) {
                            heroine->x = heroine->previous_x = pad->x;
                            heroine->y = heroine->previous_y = pad->y;
                            heroine->gather_trail();
                            look_anew();
                        }
                        const Vec pad_at{pad->x, pad->y};
                        witness.told();
                        for (int time = 0; time < 4 && pad && room() == one.room; ++time) {
                            run.frames(25);
                            std::string foot = Sketch::news(plain, Sketch::screen());
                            std::ranges::replace(foot, '\n', '/');
                            run.press("A");
                            const std::string burst = painted(::all("obj_particle_on_player"));
                            const std::string used = until_free(run, witness);
                            uses.add(foot + ' ' + used + (burst == "nothing" ? "" : "; " + burst) + "; level " +
                                     std::to_string(game.walk_layer) + ' ' + heroine->sprite.text());
                            if (room() == one.room) continue;
                            surface();
                            run.frames(70);
                            uses.add("back: " + witness.told() + "; " + (heroine->visible ? "seen at " : "hidden at ") +
                                     brief(heroine->x - pad_at.x) + ' ' + brief(heroine->y - pad_at.y));
                        }
                        all.add(one.kind.text() + " in " + one.room.text() + " at " + std::to_string(story) +
                                    (number ? " flag " + std::to_string(number) : "") + " party " +
                                    std::to_string(party) + (owned ? "" : " without suit"),
                                uses.lines().empty() ? "gone" : uses.lines());
                    }
    }
}
