#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "items/items.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/runner.h"

// Doors that open with the story, and entrances that ask before they let the heroine in.
namespace {
using flags::corporation, flags::trail;

// ---- doors that are locked at first

constexpr Row cafe[] = {say(6, "3319"), back_off(21)};
constexpr Row storage_unit[] = {say(6, "521-522"), back_off(21)};
constexpr Row storage_room[] = {say(6, "518 zorar_curious, 519 zorar_mug, 520 viriv_mug"), back_off(21)};
// clang-format off
constexpr Row cell[] = {
    // Without a disguise the heroine turns to her companions.
    passing(1, [] { turn(disguised() ? Facing::up : Facing::down); }),
    passing(6, [] {
        static constexpr Pages plain = "4254-4255 viriv_mug, 4256 zorar_mug";
        static constexpr Pages as_soldiers =
            "4254-4255 spr_mug_veltrix_soldier_red, 4256 spr_mug_veltrix_soldier_green";
        talk(disguised() ? as_soldiers : plain);
    }),
    back_off(21),
};
// clang-format on

// Takes the heroine to another spot of the room behind a fade to black. Call it in each frame until she is there.
void through_the_dark(Instance& door) {
    const Warp way = warp_of(door);
    teleport({.x = way.x, .y = way.y});
}
struct DarkDoor : Gate {
    void contact(Instance& she) override {
        if (exists("obj_fade") && !rules->shut(*this))
            rules->pass(*this);
        else
            Gate::contact(she);
    }
};

// ---- entrances

// Fades the view to black and stops the music. `frames` frames later it returns true, and the heroine may enter.
bool let_in(Scene& scene, int frames) {
    if (!covered(scene, 1)) return false;
    if (++scene.wait == 5) fall_silent();
    return scene.wait > frames;
}
Warp on_foot(Scene& scene) {
    Warp way = warp_of(*scene.owner);
    way.facing = Facing::down;
    way.suit_off = true;
    return way;
}
void enter(Scene& scene) {
    // At this point of the story the entrance leads to a scene in the room of Saros.
    const bool vision = game.story == story::ruins_found && scene.owner->is("obj_tavi_ruins_entrance");
    if (!let_in(scene, vision ? 120 : 65)) return;
    Warp way = on_foot(scene);
    way.room_music = true;
    way.banner = vision ? Warp::again : Warp::if_elsewhere;
    if (vision) {
        way.room = "rm_63_saros_room";
        way.x = 265;
        way.y = 172;
        way.hidden = true;
    }
    warp(way);
}
Script<> enters_or_not(Scene& s, int answer) {
    if (answer == 1) co_await hold([&] { return enter(s), false; });  // until the room changes
    co_await backs_off(s);
}
Script<> ruins(Scene& s) {
    const int answer = co_await s.say(6, "5484, 100001 | 100002", 4);
    co_await enters_or_not(s, answer);
}
constexpr Row gate_of_stone[] = {say(6, "948002"), back_off(21)};
Script<> ruins_exit(Scene& s) {
    const int answer = co_await s.say(6, "5485, 100001 | 100002", 4);
    if (answer == 1 && game.story == story::truth_told && room() == "rm_54_tavi_ruins_1") {
        // A drone has noticed the party: story/triggers.cpp begins the drone's scene once the y of this exit is 0.
        mark_view();
        show({"obj_npc_drone_cutscene"});
        s.owner->y = 0;
        co_return s.end({.frozen = true});
    }
    co_await enters_or_not(s, answer);
}
Script<> pit(Scene& s) {
    const int answer = co_await s.say(6, "5541, 100001 | 100002", 4);
    if (answer == 1)
        co_await hold([&] {
            if (covered(s, 1)) warp(on_foot(s));
            return false;
        });
    co_await backs_off(s);
}
Script<> sanctuary(Scene& s) {
    const bool first = game.story == story::sanctuary_open;
    if (first) {
        co_await s.say(
            "6568-6569 zorar_yell, 6570 viriv_mad, 6571-6572 zorar_yell, 6573 viriv_yell, 6574 zorar_yell, "
            "6575 viriv_confident, 6576 dereze_happy, 6577 zorar_happy");
        game.story = story::sanctuary_reached;
    }
    const int answer = co_await s.say(first ? 1 : 10, "7388, 100001 | 100002");
    co_await enters_or_not(s, answer);
}
Script<> mine(Scene& s) {
    const int answer = co_await s.say(6, "4830, 8006, 100001 | 100002", 4);
    if (answer == 1)
        co_await hold([&] {
            Warp way = warp_of(*s.owner);
            way.walk_layer = -1;
            if (way.facing == Facing::down) way.facing = Facing::up;
            if (warp(way)) banner->restart();
            return false;
        });
    co_await backs_off(s);
}

// The gate of the forsaken trail. When it is open, the party talks before it enters for the first time.
Script<> trail_gate(Scene& s) {
    const bool shut = flag(trail) < trail_steps::gate_open;
    const bool first = flag(trail) == trail_steps::gate_open;  // a scene follows
    co_await beat(6);
    if (shut) talk("3523");
    if (first) {
        talk(
            "10701-10705 zorar_yell, 10706 | 10707>#12, 10708 viriv_mad, 10709 dereze_mug, "
            "10710 zorar_curious, 10711 dereze_mug, 10712 zorar_curious, 10713 dereze_mug end, 10709");
        co_await hold([] { return !text_box || text_box->opens(10703); });
        turn_to(*heroine, *dereze_follower);
    }
    const int answer = co_await heard(4);
    if (!shut && answer <= 1)  // 0: nobody has asked
        co_await hold([&] {
            const bool inside = let_in(s, 65);
            if (first && s.wait == 5) runner->black = 1;
            if (!inside) return false;
            Warp way = first ? on_foot(s) : warp_of(*s.owner);
            if (!first) way.facing = Facing::as_before;
            way.room_music = true;
            way.banner = Warp::if_elsewhere;
            way.hidden = first;
            banner->frame = 0;
            warp(way);
            return false;
        });
    co_await backs_off(s);
}

// The door of the corporation's tower. It asks first whether to begin the fight for the tower. If the player says no,
// it asks whether to leave for Tycho.
Script<> tower(Scene& s) {
    const int answer = co_await s.say("12342-12343, 100001 | 100002");
    if (answer == 1) {
        co_await hold([&] { return covered(s, 1); });
        show({"obj_ravager_1", "obj_ravager_2", "obj_ravager_3"});
        flag(flags::rounds_left) = corporation_steps::rounds;
        flag(corporation) = corporation_steps::clerk_met;
        co_await next;
        co_await hold([&] { return walked_back(s); });
        heroine->stop();
        camera->follow("obj_char_player");
        co_await next;
        co_await hold([&] { return covered(s, 0); });
        co_return set_free(s);
    }
    const int leaves = co_await s.say("12369, 100001 | 100002");
    if (leaves == 1)
        co_await hold([] { return warp({.room = "rm_32_tycho", .x = 148, .y = 672, .room_music = true}), false; });
    co_await backs_off(s);
}

void open_mine(Instance& door) {
    constexpr int locked = 8914, unlocked = 8915;
    game.mode = Mode::frozen;
    heroine->stop();
    if (stock(items::mine_key) != 1) return tell(locked);
    sound("snd_elevator");
    flag(flags::mine_open) = 1;
    destroy_all("obj_obstacle_3");
    destroy(door);
    tell(unlocked);
}
void into_storage_unit(Instance& door) {
    if (flag(flags::storage_open) == 1) warp(warp_of(door));
}
void into_storage_room(Instance& door) {
    if (flag(flags::storage_cleared) == 1) through_the_dark(door);
}
void nothing(Instance&) {}

constexpr GateRow gates[] = {
    {.kind = "obj_lockedwarp_copernicus_cafe",
     .scene = cafe,
     .shut = [](const Instance&) { return game.story < story::copernicus_safe; },
     .facing = Facing::up},
    {.kind = "obj_lockedwarp_storage_unit",
     .scene = storage_unit,
     .shut = [](const Instance&) { return flag(flags::storage_open) == 0; },
     .pass = into_storage_unit,
     .facing = Facing::up},
    {.kind = "obj_lockedwarp_storage_room",
     .scene = storage_room,
     .shut = [](const Instance&) { return flag(flags::storage_cleared) == 0; },
     .pass = into_storage_room,
     .facing = Facing::up,
     .type = row<DarkDoor>({})},
    {.kind = "obj_lockedwarp_dereze_cell",
     .scene = cell,
     .shut = [](const Instance&) { return flag(flags::cell_switch) <= 0; },
     .pass = through_the_dark,
     .facing = Facing::up,
     .type = row<DarkDoor>({})},
    {.kind = "obj_lockedwarp_forsaken_trail", .scene = trail_gate, .type = row<Entrance>({})},
    {.kind = "obj_lockedwarp_energ_corp", .scene = tower, .type = row<Entrance>({})},
    {.kind = "obj_tavi_ruins_entrance",
     .scene = gate_of_stone,
     .shut = [](const Instance&) { return game.story < story::ruins_found; },
     .pass = [](Instance& gate) { static_cast<Gate&>(gate).begin(ruins); },
     .type = row<Entrance>({})},
    {.kind = "obj_tavi_ruins_entrance2", .scene = ruins_exit, .type = row<Entrance>({})},
    {.kind = "obj_tavi_ruins_floor_pit",
     .scene = pit,
     .shut = [](const Instance&) { return game.story >= story::pit_reached; },
     .pass = nothing,
     .type = row<Entrance>({})},
    {.kind = "obj_alpha_celestia_warp", .scene = sanctuary, .type = row<Entrance>({})},
    {.kind = "obj_minewarp", .scene = mine, .press = true},
    {.kind = "obj_mine_door", .scene = {}, .shut = never_shut, .pass = open_mine, .press = true},
};
const Gates here(gates);
}
