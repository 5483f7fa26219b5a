#include "core/controller.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/world.h"

static constexpr The<> player = "obj_char_player", sight = "obj_camera";

// The party and its keepers come into being here and live until the next reset.
void start_game(int slot) {
    game = Game::fresh();
    load_settings();
    game.slot = slot > 0 ? slot : 1;
    for (const Kind kind : {Kind("obj_char_player"), Kind("obj_camera"), Kind("obj_cutscene_control"), Kind("obj_location_banner"),
                            Kind("obj_chapter_banner"), Kind("obj_control")})
        if (!exists(kind)) create(kind, 0, 0)->persistent = true;
    go_to("rm_vivizavaru_main");
    game.camera_speed = 1;
    player->visible = true;
    player->x = sight->x = 507;
    player->y = sight->y = 436;
    if (later.gather_party) later.gather_party();
}
