#include <algorithm>
#include <set>
#include <tuple>

#include "core/audio.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "diving.h"
#include "network/levels.h"
#include "network/shots.h"
#include "network/viruses.h"
#include "overworld/heroine.h"
#include "recorded_journal.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "runtime/room.h"

namespace {
Values state_of_dive() {
    const NetworkRun& now = *run;
    Values all;
    all.add("grip", static_cast<double>(now.grip));
    all.add("ending", static_cast<double>(now.ending));
    all.add("lives", now.lives);
    all.add("power", now.power);
    all.add("ammunition", now.ammunition);
    all.add("fallen", now.fallen);
    all.add("here", viriv->here);
    all.add("hurt", viriv->hurt);
    all.add("gone", viriv->gone);
    all.add("shots", viriv->shots);
    all.add("faces", avatar->frame);
    all.add_all("arena ", now.arenas);
    all.add_all("switch ", now.switches);
    return all;
}
std::string name(int number) { return "network " + std::to_string(number); }

// All that has rules of its own in this network, one of each type.
std::vector<Kind> things_of(int number) {
    std::set<std::string> names;
    for (const Placed& one : map_of(RoomName::find(networks[number])).placed)
        if (has_code(one.kind) && one.kind != "obj_wall_base" && info(one.kind).sprite) names.insert(one.kind.text());
    std::vector<Kind> all;
    for (const std::string& name : names) all.push_back(Kind::find(name));
    return all;
}

// ---- how a dive begins

TEST(Recorded, NetworksBegin) {
    RecordedFile told("networks_begin");
    for (const auto& [number, replay, known] : {std::tuple{1, true, false},
                                                {2, true, false},
                                                {2, false, false},
                                                {2, false, true},
                                                {3, true, false},
                                                {4, true, false},
                                                {5, true, false},
                                                {6, true, false},
                                                {7, true, false}}) {
        Playthrough game;
        game.room("rm_6_storage_area", 700, 900);
        flag(flags::relays_back) = replay;
        flag(flags::warp_found) = known;
        game.frames(2);
        const std::string what = name(number) + (replay ? "" : known ? ", the second time" : ", for the first relay");
        std::string before, seen;
        Journal journal(state_of_dive);
        dive({.room = RoomName::find(networks[number]), .x = -100, .y = -100});
        const auto look = [&] { seen += Sketch::update(before, Sketch::screen()); };
        for (int i = 1; i < 2000 && !(run && run->playing()); ++i) {
            for (const char* picture : {"spr_network_dive_intro_bg", "spr_network_dive_intro", "spr_dot5"})
                if (i == 30 || i == 230) seen += picture + (' ' + only(Sketch::in_room(), picture)) + '\n';
            step(i % 20 ? 0 : bit(i % 40 ? Button::b : Button::a));
            if (i % 20 == 19) look();
        }
        hold(0);
        game.frames(1);
        look();
        told.add(what, journal.told());
        told.add(what + " shows", seen);
        if (!replay) continue;
        for (settings.controls_guide = 1; settings.controls_guide < 3; ++settings.controls_guide)
            told.add(what + " with buttons " + std::to_string(settings.controls_guide),
                     Sketch::news(before, Sketch::screen()));
        settings.controls_guide = 0;
        for (settings.language = spanish; settings.language <= japanese; ++settings.language)
            if (number <= network::digit)
                told.add(what + " in language " + std::to_string(settings.language),
                         Sketch::news(before, Sketch::screen()));
        settings.language = english;
        create("obj_touch_controls", 0, 0);
        const std::string touched = Sketch::news(before, Sketch::screen());
        told.add(what + " on a touch screen", touched.substr(0, touched.find("spr_game_buttons")));
    }
    for (int entry = 0; entry < 5; ++entry) {
        Playthrough game;
        game.room("rm_6_storage_area", 700, 900);
        flag(flags::relays_back) = 1;
        flag(flags::entry_point) = entry;
        dive({.room = "rm_25_network_2", .x = -100, .y = -100});
        for (int i = 0; i < 3000 && !(run && run->playing()); ++i) step(tap(bit(Button::a)));
        hold(0);
        std::string switched;
        for (int relay = 1; relay < 5; ++relay) switched += run->switched(relay) ? '1' : '0';
        told.add("network 2 from relay " + std::to_string(entry),
                 switched + ", marks " + only(Sketch::screen(), "spr_network_2_switch_check") + ", she at " +
                     brief(avatar->x) + ' ' + brief(avatar->y));
    }
}

// ---- all that is in the networks

std::string hp_of(const Instance& enemy) { return std::to_string(static_cast<const Virus&>(enemy).hp); }

// Another dive into this network, in which all its things are there.
struct Anew : Diving {
    explicit Anew(int number) : Diving(number, 1, number != network::relays) { rng.seed(1); }
};

TEST(Recorded, NetworksHoldThings) {
    RecordedFile told("networks_things");
    for (int number = 1; number <= 7; ++number)
        for (const Kind kind : things_of(number)) {
            const std::string what = name(number) + ": " + kind.text();
            {
                Anew game(number);
                std::map<std::string, int> poses;
                for (const Handle one : all(kind)) {
                    auto pose = pose_of(*one);
                    pose[2].clear();
                    ++poses[changes(plain_pose, pose)];
                }
                for (const auto& [pose, times] : poses) told.add(what + " x" + std::to_string(times), pose);
                const Handle it = *first(kind);
                run->lives = 100;
                game.put(it->x + 60, it->y + 30);
                game.frames(12);
                told.add(what + " is seen", only(Sketch::in_room(), it->sprite.text()));
                if (is_a(kind, "network_enemy")) continue;
                Journal journal;
                told.add(what + " by itself", way_of(game, it, 240, 30));
                if (kind == "obj_hazard_portal") told.add(what + " sends", journal.told());
            }
            Anew game(number);
            destroy_all("network_enemy");
            const Handle it = *first(kind);
            const Vec place{avatar->x, avatar->y}, there{it->x, it->y};
            game.frames(2);
            Journal journal(state_of_dive);
            for (const char* time : {" touched", " touched again"}) {
                game.put(there.x, there.y);
                game.frames(kind == "obj_network_warp4" ? 260 : 70);
                game.put(place.x, place.y);
                game.frames(70);
                told.add(what + time, journal.told());
            }
        }
    for (int number = 1; number <= 7; ++number) {
        Anew game(number);
        std::map<std::string, int> enemies;
        each("network_enemy", [&](Instance& it) { ++enemies[it.kind().text() + ' ' + hp_of(it)]; });
        for (const auto& [enemy, times] : enemies) told.add(name(number) + ": hp of " + enemy, std::to_string(times));
        std::map<std::string, std::string> pictures;
        for (const Kind kind : things_of(number)) pictures[kind.text()] = first(kind)->sprite.text();
        settings.language = spanish;
        game.room(room().text(), 0, 0);
        for (const Kind kind : things_of(number))
            if (const std::string now = first(kind)->sprite.text(); now != pictures[kind.text()])
                told.add(name(number) + ": " + kind.text() + " in Spanish", now);
    }
    // relays that are on already can be switched in a dive for pleasure
    for (const Kind relay :
         {Kind("obj_n2_switch1"), Kind("obj_n2_switch2"), Kind("obj_n2_switch3"), Kind("obj_n2_switch4")}) {
        Diving game(network::relays);
        Journal journal(state_of_dive);
        for (const char* time : {"", " again"}) {
            game.put(first(relay)->x, first(relay)->y);
            game.frames(5);
            told.add("network 2 anew: " + relay.text() + time, journal.told());
        }
    }
    for (int way = 0; way < 4; ++way) {
        Anew game(network::relays);
        create("obj_movetile_network", avatar->x, avatar->y)->frame = way;
        told.add("conveyor " + std::to_string(way), way_of(game, *avatar, 9, 2));
    }
}

// Some hazards harm only while they show certain pictures, or are large enough.
TEST(Recorded, NetworksHurtHer) {
    RecordedFile told("networks_hazards");
    constexpr struct {
        int number;
        Kind kind;
    } hazards[] = {{1, "obj_hazard"},
                   {2, "obj_hazard2"},
                   {3, "obj_network_enemy_projectile"},
                   {4, "obj_network4_hazard_1"},
                   {4, "obj_network4_boss_hazard"},
                   {5, "obj_network5_hazard_1"},
                   {5, "obj_network5_enemy_projectile"}};
    for (const auto& [number, kind] : hazards) {
        const std::string what = name(number) + ": " + kind.text();
        std::string harms;
        Anew game(number);
        destroy_all("network_enemy");
        clear_hazards();
        for (int i = 0; i < 20; ++i) {
            run->lives = 100;
            viriv->hurt = false;
            Instance& it = *create(kind, avatar->x, avatar->y);
            if (kind == "obj_hazard")
                it.xscale = it.yscale = 0.05 * i;
            else
                it.pose(it.sprite, i % std::max(1, info(it.sprite).frames), 0);
            game.frames(1);
            harms += viriv->hurt ? '1' : '0';
            clear_hazards();
        }
        told.add(what + " harms in its pictures", harms);
        rng.seed(1);
        Journal journal;
        const std::string way = way_of(game, create(kind, avatar->x + 50, avatar->y), 200, 25);
        told.add(what + " beside her", way + '\n' + journal.told());
    }
    Anew game(network::vault);
    destroy_all("network_enemy");
    clear_hazards();
    Outcomes ways, places;
    constexpr Kind spark = "obj_network5_enemy_projectile";
    for (int i = 0; i < 40; ++i) {
        Instance& it = *create(spark, 800, 600);
        ways.add(std::to_string(i), brief(it.hspeed) + ' ' + brief(it.vspeed));
        destroy(it);
    }
    ways.write(told, "sparks drift ");
    for (const auto& [x, y] :
         {std::pair{274, 600}, {276, 600}, {1274, 600}, {1276, 600}, {800, 384}, {800, 386}, {800, 914}, {800, 916}}) {
        const Handle it = create(spark, x, y);
        it->hspeed = it->vspeed = 0;
        game.frames(3);
        places.add(std::to_string(x) + '/' + std::to_string(y), it->xscale < 1 ? "shrinks" : "stays");
        destroy(it);
    }
    places.write(told, "a spark at ");
    std::map<double, int> sizes;
    for (int i = 0; i < 100; ++i) create("obj_ammo2", 100, 100)->rate = 1;
    game.frames(60);
    each("obj_ammo", [&](Instance& it) { ++sizes[it.frame]; });
    for (const auto& [size, times] : sizes) told.add("ammunition of size " + brief(size), std::to_string(times));
}

TEST(Recorded, NetworksAnswerShots) {
    RecordedFile told("networks_shots");
    constexpr struct {
        int number;
        Kind kind;
    } targets[] = {{1, "obj_network_door"}, {3, "obj_firewall1"}, {3, "obj_firewall2"},
                   {3, "obj_firewall3"},    {3, "obj_ammo2"},     {6, "obj_item_box"}};
    for (const auto& [number, kind] : targets) {
        for (std::size_t which = 0; which < 5; ++which) {
            Outcomes outcomes;
            for (int amount = 0; amount < 5; ++amount) {
                Anew game(number);
                if (which >= all(kind).size() || (which > 0 && number == 3) || (amount > 0 && number == 6)) continue;
                const Handle it = all(kind)[which];
                run->power = run->ammunition = amount;
                Journal journal(state_of_dive);
                for (int shot = 0; it && shot < 5; ++shot) {
                    ++viriv->shots;
                    create(run->level->shot, it->x, it->y);
                    game.frames(30);
                }
                outcomes.add(std::to_string(amount), journal.told());
            }
            outcomes.write(told, name(number) + ": " + kind.text() + ' ' + std::to_string(which + 1) +
                                     " shot with power and ammunition ");
        }
    }
    for (int number = 1; number <= 7; ++number)
        for (int way = 0; way < 8; ++way) {
            if (way > 0 && number > 1) continue;
            Anew game(number);
            destroy_all("network_enemy");
            avatar->frame = way;
            game.press("A", 1);
            const Handle shot = *first("network_shot");
            std::string seen;
            for (int i = 0; shot && i < 60; ++i, game.frames(1))
                if (i % 8 == 6) seen += (seen.empty() ? "" : "; ") + only(Sketch::in_room(), shot->sprite.text());
            told.add(name(number) + ": a shot to side " + std::to_string(way), seen);
        }
}

// ---- the enemies

// Leaves nothing but this enemy, whose arena is closed.
void alone(Instance& it) {
    for (const Handle other : all("network_enemy"))
        if (other.get() != &it) destroy(other);
    clear_hazards();
    run->arenas.fill(Arena::closed);
    play_frame();
}

TEST(Recorded, NetworksAreGuarded) {
    RecordedFile told("networks_guards");
    for (int number = 1; number <= 7; ++number)
        for (const Kind kind : things_of(number)) {
            if (!is_a(kind, "network_enemy")) continue;
            const std::string what = name(number) + ": " + kind.text();
            const int full = (Anew(number), static_cast<Virus*>(first(kind))->hp);
            {  // the strongest of them may live in another way
                Anew game(number);
                const std::vector<Handle> them = all(kind);
                const Handle it =
                    *std::ranges::max_element(them, {}, [](Handle one) { return static_cast<Virus&>(*one).hp; });
                run->lives = 100;
                alone(*it);
                game.put(it->x + 70, it->y + 50);
                if (static_cast<Virus&>(*it).hp != full) told.add(what + ", the strongest", way_of(game, it, 400, 40));
            }
            Outcomes outcomes;
            for (const bool near : {true, false})
                for (const int hp : {full, full * 2 / 3, full / 2, full / 2 - 1, full / 3}) {
                    if (!near && hp != full) continue;
                    Anew game(number);
                    run->lives = 100;
                    const Handle it = *first(kind);
                    static_cast<Virus&>(*it).hp = hp;
                    alone(*it);
                    if (near) game.put(it->x + 70, it->y + 50);
                    Journal journal(state_of_dive);
                    const std::string way = way_of(game, it, 400, 40);
                    outcomes.add((near ? "near, hp " : "far, hp ") + std::to_string(hp), way + '\n' + journal.told());
                }
            outcomes.write(told, what + ' ');
            Anew game(number);
            const Handle it = *first(kind);
            std::string left;
            const auto strike = [&] {
                static_cast<Virus&>(*it).struck();
                if (it) left += ' ' + std::to_string(static_cast<Virus&>(*it).hp);
            };
            strike();
            alone(*it);
            game.put(it->x + 60, it->y + 60);
            for (const int frames : {1, 7}) {
                strike();
                for (int i = 0; i < frames; ++i) {
                    game.frames(1);
                    const std::string seen = only(Sketch::in_room(), it->sprite.text());
                    left += i == 0 ? ' ' + seen + ' ' : seen.find(" flat") == seen.npos ? "." : "#";
                }
                if (number == network::vault) left += " bar " + only(Sketch::in_room(), "spr_hp_bar_small") + ',';
            }
            Journal journal(state_of_dive);
            for (run->power = 7; it;) strike();
            game.frames(70);
            told.add(what + " struck", "hp" + left);
            told.add(what + " falls", journal.told());
        }
}

TEST(Recorded, NetworksNoticeWhoFell) {
    RecordedFile told("networks_fallen");
    for (const int number : {2, 5}) {
        Anew game(number);
        run->lives = run->power = 100;
        Journal journal(state_of_dive);
        for (const Handle one : all("network_enemy")) {
            std::string paces;
            each("network_enemy", [&](Instance& it) { paces += ' ' + brief(static_cast<Virus&>(it).pace); });
            const std::string who = one->kind().text();
            static_cast<Virus&>(*one).struck();
            game.frames(2);
            told.add(name(number) + ": " + who, journal.told() + "; paces were" + paces);
        }
    }
}

TEST(Recorded, NetworksShutHerIn) {
    RecordedFile told("networks_arenas");
    for (const auto& [number, traps] : {std::pair{3, 4}, {4, 1}})
        for (int which = 0; which < traps; ++which) {
            const Kind trap = Kind::find("obj_network_interact_" + std::to_string(number == 4 ? 5 : which + 1));
            const std::string what = name(number) + ": " + trap.text();
            Anew game(number);
            run->lives = run->power = 100;
            const Vec there{first(trap)->x, first(trap)->y};
            const auto shut = [&] {
                std::string all;
                each("network_enemy", [&](Instance& it) { all += static_cast<Virus&>(it).sleeps() ? 's' : 'w'; });
                for (const char* barrier : {"obj_firewall_x1", "obj_firewall_x2", "obj_firewall_x3", "obj_firewall_x4"})
                    each(Kind::find(barrier), [&](Instance& it) {
                        if (it.visible) all += ' ' + changes(plain_pose, pose_of(it)) + ',';
                    });
                return all;
            };
            told.add(what + " before", shut());
            Journal journal(state_of_dive);
            game.put(there.x, there.y);
            for (const int frames : {10, 30}) {
                game.frames(frames);
                told.add(what + " after " + std::to_string(frames), shut());
            }
            told.add(what, journal.told());
            clear_hazards();
            for (const Handle one : all("network_enemy"))
                if (one && !static_cast<Virus&>(*one).sleeps()) static_cast<Virus&>(*one).struck();
            for (const int frames : {10, 30}) {
                game.frames(frames);
                told.add(what + ", won, after " + std::to_string(frames), shut());
            }
            game.put(there.x, there.y);
            game.frames(20);
            told.add(what + ", won", journal.told());
        }
}

// ---- how a dive ends

TEST(Recorded, NetworksEnd) {
    RecordedFile told("networks_end");
    for (int number = 1; number <= 7; ++number)
        for (const Outcome how : {Outcome::cleared, Outcome::failed, Outcome::left}) {
            if (how == Outcome::left && number != network::relays) continue;
            const std::string what = name(number) + (how == Outcome::cleared  ? " cleared"
                                                     : how == Outcome::failed ? " failed"
                                                                              : " left");
            Diving game(number);
            Journal journal(state_of_dive);
            Outcomes outcomes;
            for (const double best : {5000, 5001, 4900, 4900}) {
                const RunTime now = time_now();
                now.frames = best;
                now.minutes = std::floor(best / 3600);
                now.seconds = std::fmod(std::floor(best / 60), 60);
                now.rest = std::fmod(best, 60);
                run->end(how);
                std::string before = Sketch::screen(), seen;
                for (int i = 1; i < 600 && (i < 20 || room() != "rm_6_storage_area" || !game.is_free()); ++i) {
                    step(i % 20 ? 0 : bit(i % 40 ? Button::b : Button::a));
                    const std::string screen = i % 20 == 19 && run ? Sketch::screen() : before;
                    seen += Sketch::news(before, screen);
                    before = screen;
                }
                hold(0);
                game.frames(70);
                outcomes.add(brief(best), seen + journal.told() + "; she: " + changes(plain_pose, pose_of(*heroine)));
                dive({.room = RoomName::find(networks[number]), .x = -100, .y = -100});
                for (int i = 0; i < 3000 && !(run && run->playing()); ++i) step(tap(bit(Button::a)));
                hold(0);
                game.frames(1);
                journal.told();
            }
            outcomes.write(told, what + " after frames ");
        }
}

TEST(Recorded, NetworksWakeCopernicus) {
    RecordedFile told("networks_relays");
    for (const int story : {43, 44, 47, 48})
        for (const unsigned relays : {0u, 7u, 14u, 15u}) {
            Diving game(network::relays, 1, false);
            ::game.story = story;
            for (int i = 0; i < 4; ++i) flag(flags::first_relay + i) = relays >> i & 1;
            Witness witness;
            run->end(Outcome::left);
            game.read_out(300);
            told.add("story " + std::to_string(story) + " with relays " + std::to_string(relays), witness.told());
        }
    for (int number = 1; number <= 7; ++number) {  // what the button for starting anew does
        Diving game(number);
        run->lives = 1;
        Witness witness;
        game.press("Y");
        game.frames(30);
        told.add(name(number) + ", then Y", witness.told() + "; lives " + std::to_string(run->lives));
    }
    Playthrough game;
    game.room("rm_6_storage_area", 700, 900);
    play("mus_dive_in");
    music_mode = MusicMode::nobody;
    game.frames(5);
    Journal journal;
    dive({.room = "rm_12_network_1", .x = -100, .y = -100});
    game.frames(400);
    told.add("a dive whose jingle has begun", journal.told());
}

TEST(Recorded, NetworksArePlayed) {
    RecordedFile told("networks_played");
    for (int number = 1; number <= 7; ++number) {
        Diving game(number);
        const Dived how = ::dive(0.25);
        told.add(name(number), (how.won ? "won" : "lost") + std::string(" after ") + std::to_string(how.frames) +
                                   " frames, lives " + std::to_string(how.lives));
    }
}

// ---- Viriv

TEST(Recorded, VirivMovesInNetworks) {
    RecordedFile told("networks_viriv");
    constexpr const char* ways[] = {"UP", "RIGHT", "DOWN", "LEFT"};
    for (int way = 0; way < 8; ++way)
        for (const bool aims : {false, true}) {
            Anew game(6);
            destroy_all("network_enemy");
            for (const char* key : {ways[way / 2], ways[(way + 1) / 2 % 4]}) game.hold(key);
            if (aims) game.hold("RT");
            told.add("to side " + std::to_string(way) + (aims ? ", aiming" : ""), way_of(game, *avatar, 40, 13));
        }
    for (const int notches : {1, -1, 30, -30}) {
        Anew game(6);
        destroy_all("network_enemy");
        device::wheel(notches, 160, 90);
        game.frames(1);
        device::wheel(notches, 0, 0);
        game.hold("RIGHT");
        told.add("wheel " + std::to_string(notches), way_of(game, *avatar, 30, 29));
    }
    Anew game(1);
    destroy_all("network_enemy");
    run->lives = 10;
    std::string seen;
    for (int i = 0; i < 200; ++i) {
        if (i % 10 == 0) hurt(*avatar, i < 100 ? Sprite{} : Sprite("spr_network_effect2_1"));
        game.frames(1);
        seen += only(Sketch::in_room(), "spr_network_viriv") == "unseen" ? '.' : '#';
    }
    told.add("hurt every 10 frames, lives " + std::to_string(run->lives), seen);
    seen = "";
    for (int rest = 0; rest < 60; ++rest) seen += std::to_string(tenths(rest));
    told.add("tenths", seen);
    for (const double minutes : {0, 9, 98, 998, 999}) {
        const RunTime now = time_now();
        now.minutes = minutes;
        now.seconds = now.rest = 59;
        std::string before = Sketch::screen(), seen;
        for (const int frames : {1, 59, 61}) {
            game.frames(frames);
            seen += brief(now.minutes) + ':' + brief(now.seconds) + '.' + brief(now.rest) + ' ';
        }
        told.add("after " + brief(minutes) + ":59.59", seen + '\n' + Sketch::news(before, Sketch::screen()));
    }
}

// ---- who leads into the networks

TEST(Recorded, NetworksAreListed) {
    RecordedFile told("networks_list");
    for (const int open : {0, 1, 5}) {
        Playthrough game;
        game.room("rm_16_vss_floor_2", 976, 270);
        flag(flags::storage_cleared) = open > 0;
        if (open > 1) {
            for (const int number : {flags::sewer_dry, flags::robots_network, flags::pass_paid}) flag(number) = 1;
            for (int relay = 0; relay < 4; ++relay) flag(flags::first_relay + relay) = 1;
        }
        for (int i = 1; i <= open; ++i) {
            const RunTime best = best_time(i);
            best.frames = i == 3 ? 0 : 4000 * i;
            best.minutes = i * 11;
            best.seconds = i * 7;
            best.rest = i * 10;
        }
        game.frames(90);
        Witness witness;
        game.go("obj_arcade_machine");
        game.press("UP");
        game.press("A");
        for (int i = 0; i < 200 && Sketch::screen().find("spr_arcade_selector") == std::string::npos; ++i)
            game.press("A", i % 2 + 1);
        game.frames(20);
        const std::string what = std::to_string(open) + " open";
        std::string before;
        for (const char* key : {"", "DOWN", "DOWN", "UP", "UP", "UP"}) {
            if (*key) game.press(key);
            game.frames(15);
            told.add(what + (*key ? ", " : "") + key, Sketch::update(before, Sketch::screen()));
        }
        settings.language = spanish;
        if (open > 1) told.add("in Spanish", Sketch::news(before, Sketch::screen()));
        settings.language = english;
        game.press("A");
        game.frames(60);
        told.add(what + ", chosen", witness.told());
        game.press("B");
        game.frames(60);
        told.add(what + ", then B", witness.told());
    }
}

TEST(Recorded, NetworksAreOffered) {
    RecordedFile told("networks_offers");
    for (const auto& one : offers)
        for (const int state : {0, 1, 2}) {
            Playthrough game;
            game.room(one.room, one.x, one.y);
            ::game.story = 144;
            flag(flags::robot_left) = 1;
            flag(flags::beach) = beach_steps::match_won;
            flag(one.flag) = state;
            game.room(one.room, one.x, one.y);
            Witness witness;
            for (const char* answer : {"2", "1", "1"}) {
                game.go(one.who);
                game.listen(answer);
                game.frames(20);
                told.add(one.who.text() + " at " + std::to_string(state) + ", answer " + answer,
                         witness.told() + (::game.dive.granted ? "; she may dive" : ""));
            }
        }
    Playthrough game;
    game.room("rm_84_the_hollow", 160, 164);
    for (const double x : {145, 146, 160, 172, 173}) {
        heroine->x = x;
        game.frames(1);
        told.add("Dunmore's eye, she at " + brief(x), exists("obj_eye") ? brief(first("obj_eye")->x) : "gone");
    }
    flag(flags::dunmores_network) = offer_steps::told;
    game.frames(2);
    told.add("Dunmore's eye after all", exists("obj_eye") ? "there" : "gone");
}
}
