#include "run/game.h"

#include <algorithm>
#include <csignal>
#include <iterator>

#include "battle/engine/enemy.h"
#include "core/condition.h"
#include "core/input.h"
#include "core/people.h"
#include "core/settings.h"
#include "core/state.h"
#include "overworld/hours.h"
#include "overworld/places.h"
#include "overworld/scenery.h"
#include "overworld/warp.h"
#include "painting/frame.h"
#include "painting/life.h"
#include "painting/pictures.h"
#include "run/touch_controls.h"
#include "runtime/catalogue.h"
#include "runtime/device.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "save/slots.h"
#include "scenes/light.h"

std::filesystem::path game_folder() {
    namespace fs = std::filesystem;
    std::error_code none;
    for (fs::path folder : {fs::current_path(none), fs::read_symlink("/proc/self/exe", none)})
        for (; folder.has_relative_path(); folder = folder.parent_path())
            if (fs::exists(folder / "content/types.tsv", none)) return folder;
    complain("Orbivane cannot find its folder content, neither here nor beside the program.");
    std::exit(1);
}
void prepare_game(const std::filesystem::path& source) {
    static bool done = false;
    if (done) return;
    done = true;
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may end before the game
    std::signal(SIGXFSZ, SIG_IGN);  // a limit on file sizes makes a save fail, but does not end the game
    files::look_in(source / "content", source / "made");
    load_catalogues("obj_wall_base");
    people();  // reads people.tsv now, so that its mistakes are logged at the start
    stop_for_mistakes();
    const auto tell = [](const std::string& lack) { lack.empty() ? void() : complain(lack); };
    for (const Person& one : people()) tell(lacks(one));
    for (const Species& one : bestiary()) tell(lacks(one));
    hooks.visitor = "obj_char_player";
    hooks.holds = condition_holds;
    painting_hooks.light = room_light;
    painting_hooks.light_behind = light_behind;
    painting_hooks.is_scenery = is_scenery;
    painting_hooks.air_moves = air_moves;
    hooks.sample_input = [] {
        device::sample();
        follow_hands();
        input.sample();
        const bool enter = device::held(device::alt) && device::pressed(device::enter);
        if (enter) input.use_up(Button::a);
        // The player can switch to full screen even while a scene plays.
        if ((enter || device::pressed(device::f4)) && !touch_screen()) toggle_full_screen();
    };
    hooks.people_live = people_live;
    hooks.room_wanted = read_ahead;
    hooks.room_left = forget_frights;
    hooks.room_begins = come_out;
    hooks.room_entered = [] {
        forget_pictures();
        enter_room();
    };
    hooks.world_ends = stop_reading;
}
void begin_game() {
    clear_world();
    game = {};
    settings = start_settings();
    load_settings();
    device::forget();
    input = {};
    enter_now("rm_start_transition");
}
std::vector<Sprite> first_pictures() {
    std::vector<Sprite> all = pictures_of(map_of("titlescreen"));
    for (int slot = 0; slot <= save_slots; ++slot) {  // slot 0 stands for a new game
        const int room = slot == 0 ? 0 : look_at(slot).room;
        std::ranges::copy(pictures_of(map_of(saved_spot(room, 0, 0).room)), std::back_inserter(all));
    }
    return all;
}
