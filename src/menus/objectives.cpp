#include "menus/objectives.h"

#include <algorithm>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "menus/pause.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "puzzles/ruins.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

namespace {
bool one_in_two() { return rng.whole(1, 2) == 1; }
bool one_in_three() { return rng.whole(1, 3) == 1; }
bool panels_missing() { return game.moon_panels < 10; }
constexpr Condition behind_the_pipe{.rooms = {"rm_38_sewer", "rm_39_prison", "rm_80_secret_sewer"}};

// clang-format off
// Each row begins with the value of game.objective for which it is the advice.
constexpr Advice on_the_way[] = {
    {0, "110000-110001 viriv_mug"},
    {1, "110003 viriv_happy", {.rooms = {"rm_5_vivizavaru_indoor"}}},
    {1, "110004 viriv_mug, 110000-110001"},
    {2, "110007 viriv_happy"},
    {objectives::find_the_pier, "110003 viriv_mug", {}, one_in_three},
    {objectives::find_the_pier, "110008 zorar_yum, 110009 viriv_mug, 110010 viriv_wink"},
    {objectives::up_the_pier, "110012 viriv_mug"},
    {5, "110012 viriv_mug", {.story = 4}},  // only in old saved games
    {5, "110013-110014 viriv_shook"},
    {6, "110015 viriv_sad, 110016 zorar_sad, '...' viriv_hmph", {}, one_in_two},
    {6, "110017-110018 viriv_mug"},
    {7, "110019 viriv_mad"},
    {8, "110020-110022 viriv_sad"},
    {10, "110040-110046 viriv_mug", {}, panels_missing},
    {10, "110068-110071 viriv_mug", {.flags = {{flags::coil_bought, 0}}}},
    {10, "110066-110067 viriv_mug"},
    {11, "110047 viriv_happy"},
    {12, "1550 zorar_mug, 110012 viriv_happy, 110009 viriv_mug",
     {.story = story::chronos_beaten, .rooms = {"rm_7_caverns1", "rm_8_caverns2"}}},
    {12, "110012 viriv_happy, 110009 viriv_mug", {.story = story::chronos_beaten}},
    {12, "110048 viriv_happy"},
    {objectives::lost_in_the_realm, "110049 spr_dot"},
    {14, "1021-1023 viriv_shook, 1380"},
    {15, "110050-110052 viriv_mug"},
    {16, "2482 viriv_mug"},
    {17, "2543 viriv_yell"},
    {18, "110053-110054 viriv_yell"},
    {objectives::into_the_dark_town, "110055 viriv_yell"},
    {20, "2709 viriv_yell"},
    {objectives::to_the_observatory, "2978-2979 viriv_mad"},
    {22, "3206-3207 viriv_sad"},
    {23, "3854 viriv_mug"},
    {24, "3855-3856 viriv_mug"},
    {25, "3857-3860 viriv_mug"},
    {26, "4201-4202 viriv_mug"},
    {27, "4203-4204 viriv_mug"},
    {28, "4236 viriv_cry, 4237 zorar_cry"},
    {29, "4248 viriv_mug", behind_the_pipe},
    {29, "4236 viriv_cry, 4237 zorar_cry, 4248 viriv_mug"},
    {objectives::to_the_cell, "4293 spr_mug_veltrix_soldier_red",
     {.story = story::disguised, .flags = {{flags::cell_switch, 0}}}},
    {objectives::to_the_cell, "4307 spr_mug_veltrix_soldier_red", {.story = story::disguised}},
    {objectives::to_the_cell, "4293 viriv_mug", behind_the_pipe},
    {objectives::to_the_cell, "4236 viriv_cry, 4237 zorar_cry, 4293 viriv_mug"},
    {31, "4291-4292 spr_mug_veltrix_soldier_red"},
    {32, "4512 viriv_yell"},
    {33, "4518 viriv_yell"},
    {34, "110056 viriv_yell"},
    {35, "970002 viriv_happy", {.story = from(story::replia_core_taken)}},
    {35, "110057 dereze_mug, 110058 viriv_hmph"},
    {36, "110059 viriv_mug"},
    {37, "110060-110061 zorar_cry, 110062 dereze_mug, 110063 viriv_wink, 110064 zorar_cry, 110065 zorar_pout"},
    {38, "110072-110073 viriv_shook"},
    {39, "5486 viriv_mug, 5487 zorar_mug"},
    {40, "110074 viriv_happy", {.rooms = {"rm_54_tavi_ruins_1"}, .flags = gems_awake}},
    {40, "110074-110075 viriv_happy", {.flags = gems_awake}},
    {40, "5501 viriv_mug, 5502-5503 viriv_heh, 5504 viriv_mug, 5505 zorar_curious, 5506 viriv_goof, "
         "5507 zorar_curious, 5508 zorar_mug, 5509 viriv_happy"},
    {41, "6001 viriv_happy, 6002 viriv_heh"},
    {42, "970003 viriv_mad", {.story = from(story::out_of_the_ruins)}},
    {42, "5779 viriv_mad, 6003"},
    {43, "6209 dereze_happy, 6210 zorar_curious, 6211 dereze_happy, 6212-6213 zorar_heh, 6214-6216 dereze_shy, "
         "6217 zorar_pout, 6218-6219 dereze_happy, 6220 zorar_curious, 6221-6222 zorar_happy, 6223 zorar_heh, "
         "6224 dereze_shy, 6225 viriv_hmph, 6226-6228 dereze_mug"},
    {44, "7126 viriv_yell, 7127 viriv_mad"},
    {45, "7192 viriv_wink"},
    {46, "7193-7194 viriv_mug"},
    {47, "7245 viriv_shook, 7246 dereze_mug"},
    {48, "7389-7390 viriv_mad"},
    {objectives::sanctuary_ahead, "7391 viriv_mad, 7392-7393 dereze_mug"},
    {objectives::on_the_bridges, "7438 spr_dot"},
};
constexpr int last = objectives::sanctuary_ahead;  // game.objective keeps this value after the main story
constexpr Advice afterwards[] = {
    {last, "12337-12338 viriv_mug", {.flags = {{flags::beach, beach_steps::invited}}}},
    {last, "12319 viriv_happy_beach", {.rooms = {"rm_85_summers_cove"}}},
    {last, "12361-12362 viriv_mad, 12363 viriv_wink",
     {.rooms = {"rm_90_energ_corp_1", "rm_91_energ_corp_2", "rm_92_energ_corp_3"},
      .flags = {{flags::tower_mission, below(flags::quest_done)}}}},
    {last, "10794 zorar_yell, 10795 viriv_mad", {.flags = {{flags::trail, trail_steps::call_heard}}}},
    {last, "12311-12312 viriv_mad", {.flags = {{flags::trail, trail_steps::gate_open}}}},
    {last, "12344 viriv_mad", {.flags = {{flags::trail, trail_steps::ghosts_seen}}}},
    {last, "12365 viriv_sad, 12366 viriv_cry, 12367 viriv_mad", {.flags = {{flags::trail, trail_steps::first_over}}}},
    {last, "12314-12315 viriv_sad, 12316 viriv_mad",
     {.flags = {{flags::trail, {trail_steps::dereze_gone, trail_steps::second_over}}}}},
    {last, "12317 viriv_shook, 12318 viriv_heh",
     {.rooms = {"rm_87_forsaken_trail_1", "rm_88_forsaken_trail_2", "rm_89_forsaken_trail_3"},
      .flags = {{flags::trail_mission, flags::quest_done}}}},
    {last, "7552 viriv_mug, 7553 viriv_happy, 7554-7556 dereze_happy, 7557 zorar_heh, 7558-7559 zorar_yum"},
};
// clang-format on

struct {
    RoomName room;
    // The instance of Viriv that has told all about Dizo. She tells it again only after the room has changed.
    Handle told_all = {};
    Scene about_dizo = {};
    Vec spot = {};  // where the heroine was in the last frame
    int idle = 0;   // for how many frames she has stood still
    int risen = 0;  // how far the buttons for a hint and the menu have come up, in px
} here;

constexpr Pages all_about_dizo =
    "110023 zorar_curious, 110024 viriv_happy, 110025 zorar_yell, 110026 zorar_curious, 110027 viriv_hmph, "
    "110028 viriv_happy, 110029 zorar_curious, 110030 zorar_mug, 110031-110034 viriv_mug, 110035 viriv_wink, "
    "110036 zorar_heh, 110037 zorar_curious, 110038 viriv_heh";
// clang-format off
constexpr Row course[] = {
    passing(3, [] {
        const bool knows = here.told_all && here.told_all == *viriv_follower;
        talk(knows ? Pages("110039 viriv_mug") : all_about_dizo);
    }),
    once(10, [](Scene& s) { here.told_all = *viriv_follower; s.end(); }),
};
// clang-format on

bool only_y() {
    return input.pressed(Button::y) && !input.pressed(Button::a) && !input.pressed(Button::b) &&
           !input.pressed(Button::x);
}
bool she_can_be_asked() {
    return viriv_follower && game.mode == Mode::free && room() != "rm_world_map" && room() != "rm_68_sanctuary_2" &&
           !talking();
}
}

std::span<const Advice> all_advice() {
    return game.story == story::the_end ? std::span<const Advice>(afterwards) : on_the_way;
}
const Advice* advice() {
    for (const Advice& one : all_advice())
        if (one.objective == game.objective && one.when.holds() && (!one.also || one.also())) return &one;
    return nullptr;
}

void draw_offer(Painter& paint) {
    constexpr int hint = 9747, menu = 910005, below = 182;
    if (here.risen == 0 || !she_can_be_asked() || touch_screen()) return;
    prompt(paint, 2, Button::y, hint, 18, below - here.risen);
    prompt(paint, 3, Button::b, menu, 82, below - here.risen);
}
// The buttons hide again after a while, as they cover part of the room.
static void move_offer() {
    constexpr int patience = 301, stays = 227, comes_again = 1200, pace = 2, up = 26;
    // Not her previous_x, which is still the same here: she takes her step only later in the frame.
    const Vec spot{heroine->x, heroine->y};
    here.idle = spot == here.spot && game.mode == Mode::free ? here.idle + 1 : 0;
    here.spot = spot;
    const bool offered = here.idle >= patience && (here.idle - patience) % comes_again < stays;
    here.risen = std::clamp(here.risen + (offered ? pace : -pace), 0, up);
}

void fresh_talks() { here = {}; }
void ask_viriv() {
    if (here.room != room()) here = {.room = room()};
    here.about_dizo.step();
    move_offer();
    if (!she_can_be_asked() || !only_y()) return;
    if (game.objective == objectives::to_dizo && game.story != story::the_end) {
        here.about_dizo.play(course);
    } else if (const Advice* said = advice()) {
        talk(said->pages, true);
        text_box->unseen = exists("obj_team_viriv");  // while the party is split up, Viriv may be far away
    } else {
        return;  // Viriv has no advice, so the heroine need not stop
    }
    heroine->stop();
    game.mode = Mode::frozen;
}
