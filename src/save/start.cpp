#include "save/start.h"

#include "core/controller.h"
#include "core/settings.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "runtime/device.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/world.h"
#include "save/slots.h"

// The party and its keepers come into being here and live until the next reset.
void start_game(int slot) {
    game = Game::fresh();
    heart_level = {};
    const int buttons = settings.controls_guide;
    load_settings();
    if (device::pad_taken) settings.controls_guide = buttons;  // since the title the prompts show the pad's
    if (slot > 0) load_game(slot), game.slot = slot;
    for (const Kind kind : {Kind("obj_char_player"), Kind("obj_camera"), Kind("obj_cutscene_control"),
                            Kind("obj_location_banner"), Kind("obj_chapter_banner"), Kind("obj_control")})
        if (!exists(kind)) create(kind, 0, 0)->persistent = true;

    const Spot there = saved_spot(game.room_number, game.x, game.y);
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
        log(files::text(number));
}
