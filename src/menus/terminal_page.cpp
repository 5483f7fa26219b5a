#include "core/audio.h"
#include "core/labels.h"
#include "core/settings.h"
#include "doors/dive.h"
#include "examine/music_player.h"
#include "menus/pause.h"
#include "network/cabinet.h"
#include "painting/paint.h"

// The page of the pause menu that opens when the player uses the network pass: a list of networks and a music player.

static void step() {
    auto& at = pause_menu.terminal;
    const int down = input.down(), across = input.across();
    if (input.pressed(Button::b)) {
        at.row = 1;
        open_page(pages::items, "snd_back");
    }
    if (input.pressed(Button::y)) {
        sound("snd_cursor_2");
        at.music = !at.music;
        at.row = 1;
    }
    const int rows = at.music ? tracks_a_page : network::in_menu;
    if (!at.music && input.pressed(Button::a) && choose_network(at.row)) pause_menu.page = nullptr;
    at.row = (at.row - 1 + down + rows) % rows + 1;
    if (!at.music) return;
    if (across != 0) {
        sound("snd_cursor");
        at.page = (at.page - 1 + across + pages_of_tracks) % pages_of_tracks + 1;
    }
    if (input.pressed(Button::a)) play_track(at.page, at.row);
    if (input.pressed(Button::x) && music_mode == MusicMode::scene) {
        silence();
        music_mode = MusicMode::room;
    }
}

static void draw(Painter& paint) {
    constexpr int music = 9673, networks = 9674, stop = 10429;
    const auto& at = pause_menu.terminal;
    paint.sprite("spr_nexus_bg", at.music, 0, 0);
    if (at.music) {
        draw_tracks(paint, at.page, at.row);
        glyph(paint, Button::x, 220, 122);
        label(paint, stop, 234, 123);
    } else {
        draw_networks(paint, at.row);
    }
    paint.sprite(at.music ? Sprite("nexus_prompt_network_dive") : Sprite("nexus_prompt_music_bot"), button_family(), 10,
                 120);
    label(paint, at.music ? networks : music, 23, 123);
}

constexpr MenuPage pages::terminal{"terminal", step, draw};
