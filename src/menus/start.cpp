#include "menus/start.h"

#include "battle/engine/levels.h"
#include "core/audio.h"
#include "core/boot.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/later.h"
#include "core/people.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/towns.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "quests/records.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "save/slots.h"
#include "travel/world_map.h"

namespace {
// ---- corrections after a game is loaded

// Works out from story and flags which key items the heroine has, and ignores how many were saved. Only for games that
// were saved early in the story.
void give_key_items_back() {
    using namespace items;
    for (int cell = rangers_pass; cell <= network_pass; ++cell) stock(cell) = 0;
    stock(barrier_ring) = 0;
    stock(rangers_pass) = 1;
    stock(anticore) = game.story >= story::up_and_about;
    stock(storage_key) = game.story >= story::storage_key_given;
    stock(moon_panel) = flag(flags::panels_given) == 1 ? 1 : game.moon_panels;
    stock(jet_suit) = flag(flags::suit_bought) == 1;
    stock(lens) = flag(flags::lens_bought) == 1;
    stock(badge) = flag(flags::badge_quest) == flags::quest_done ? 1 : flag(flags::badge_found) == 1 ? 2 : 0;
    stock(coil) = flag(flags::coil_bought) == 1;
    stock(ship_album) = flag(flags::ship_part_shown) == 1;
    stock(mine_key) = flag(flags::mine_key) != 0;
    constexpr int box_with_letter = 408;
    stock(love_letter) = game.pickup[box_with_letter] == 1;
}

void settle() {
    // Corrects flags that contradict each other or the story, as they can in a damaged file.
    if (flag(flags::bandits_beaten) == 1) flag(flags::bandits_mission) = flags::quest_done;
    if (flag(flags::lost_crates) == flags::quest_done) flag(flags::crates_wanted) = 1;
    if (game.story >= story::relays_up) flag(flags::relays_back) = 1;
    if (game.story < story::the_end) flag(flags::beach) = 0;
    // By now the party is beyond the gate, which cannot be opened from inside.
    if (game.story >= story::truth_told) flag(flags::ruins_open) = 1;
    const Person& mett = person("obj_mett");
    // The scene that sets panels_given also gives the heroine hearts from Mett. Adds them if the saved game lacks them.
    if (flag(flags::panels_given) == 1 && flag(mett.flag) == 0) {
        flag(hearts_flag(mett.town)) += mett.points;
        flag(mett.flag) = 1;
    }
    if (game.story <= story::chronos_beaten) give_key_items_back();
    game.rest();
    for (const Who who : {her, him}) {
        game.party[who].exp_max = Member{}.exp_max;
        game.give_shields(who);
    }
    fit_exp_to_levels();
    recount();
    if (flag(flags::pass_paid) == 1) stock(items::network_pass) = 1;
    voice_cast = 0;
    music_mode = MusicMode::room;
}
}

bool load_game(int slot) {
    if (!read_game(slot)) return false;
    settle();
    return true;
}

// Creates the heroine, the camera and the other persistent instances. They live until the next reset.
void start_game(int slot) {
    load_settings();
    game = Game::fresh();
    if (slot > 0) {
        if (!load_game(slot)) return reset_to_title();  // the file was whole when the player chose it
        game.slot = slot;
        game.taken_up = true;
    }
    for (const Kind kind : {Kind("obj_char_player"), Kind("obj_camera"), Kind("obj_cutscene_control"),
                            Kind("obj_location_banner"), Kind("obj_chapter_banner"), Kind("obj_control")})
        if (!exists(kind)) create(kind, 0, 0)->persistent = true;

    Spot there = saved_spot(game.room_number, game.x, game.y);
    // A game cannot begin in some rooms. If it was saved there, it begins in the room where the story goes on.
    if (!later.can_begin(game.room_number) && game.story > story::chronos_beaten)
        if (const std::vector<NextStop> stops = next_stops(); !stops.empty())
            there = {stops.front().room, stops.front().x, stops.front().y};
    go_to(there.room);
    game.camera_speed = 1;
    heroine->visible = true;
    heroine->x = camera->x = there.x;
    heroine->y = camera->y = there.y;
    heroine->stop();
    heroine->gather_trail();
    if (slot == 0) return;
    send_followers_away();
    call_followers();
    for (const double number : {double(game.room_number), double(game.room_number), there.x, there.y})
        log_for_owner(decimal(number));
}
