#include "battle/engine/frame.h"
#include "core/audio.h"
#include "core/boot.h"
#include "core/controller.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/step_order.h"
#include "menus/pause.h"
#include "overworld/warp.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "story/scenes.h"

// Counts the hours of play, runs battles and menus, stops the heroine for a moment in a new room, and draws the black
// bars of scenes and Viriv's hints.
namespace {
struct Conductor : Controller {
    void start() override;
    void step() override;
    void draw(Painter&) const override;
    void draw_screen(Painter&) const override;

  private:
    void run_clock();
    void free_frame();
    void arrive();
    void frozen_frame();
};
const Types types{row<Conductor>("obj_control", step_order::controller, in_all_rooms)};

void Conductor::start() {
    x = y = 0;
    depth = depths::bars;
    hint = {};
    fresh_menus();
}

void Conductor::step() {
    reset_frames = device::held(device::insert) ? reset_frames + 1 : 0;
    if (reset_frames == 60) {
        save_settings();
        reset_to_title();
    }
    run_clock();
    if (++cursor_frames == 16) {
        ++cursor_picture;
        cursor_frames = 0;
    }

    if (quit == 0) {
        switch (game.mode) {
            case Mode::free: free_frame(); break;
            case Mode::battle:
                if (hint.shown) {
                    hint.step(0.4);
                    slide_panels();
                } else {
                    battle_frame();
                    hint.rest(0.2);
                }
                break;
            case Mode::frozen: frozen_frame(); break;
            default: break;
        }
        if (game.mode != Mode::frozen && bars > 0) bars = glide(bars, 0, 0.15);
        menu_panels();
    }
    if (exists("obj_warning")) quit = 0;
}

void Conductor::run_clock() {
    if (++clock_frames >= 3600) {
        clock_frames = 0;
        ++flag(flags::play_minutes);
    }
    if (flag(flags::play_minutes) < 60) return;
    if (flag(flags::play_hours) >= 999)
        flag(flags::play_minutes) = 59;
    else {
        ++flag(flags::play_hours);
        flag(flags::play_minutes) = 0;
    }
}

void Conductor::free_frame() {
    constexpr int menu_closed = 228;
    if (arriving) {
        game.mode = Mode::frozen;
    } else if (room() != "rm_world_map" && input.pressed(Button::b) && !input.pressed(Button::a) &&
               flag(menu_closed) == 0 && !later.scene_due()) {
        open_pause();
    }
}

void Conductor::frozen_frame() {
    if (arriving) arrive();
    pause_frame();
    if (bars < 24) bars = glide(bars, 24, 0.15);
}

// The heroine stands still for a moment in a new room while her followers gather round her.
void Conductor::arrive() {
    gather_party();
    if (++arrival_frames < wait_frames) return;
    arrival_frames = 0;
    arriving = false;
    if (!later.scene_due()) game.mode = Mode::free;
}

void Conductor::draw(Painter& paint) const {
    if (bars < 0.1 || open_view() || bars_hidden()) return;
    const Look top{.xscale = view.width + 4, .yscale = bars, .angle = 5, .tint = 0};
    const Look bottom{.xscale = -(view.width + 4), .yscale = -bars, .angle = 5, .tint = 0};
    paint.sprite("spr_dot", 0, view.x - 4, view.y, top);
    paint.sprite("spr_dot", 0, view.x + view.width + 4, view.y + view.height, bottom);
}

void Conductor::draw_screen(Painter& paint) const {
    if (game.mode == Mode::battle && !game.over) later.draw_battle(paint);
    later.draw_menus(paint);
    hint.draw(paint);
    if (quit > 0) {
        paint.rectangle(0, 0, 320, 180, 0, 0.9);
        paint.sprite("spr_quit", quit, 160, 76);
    }
}
}
