#include <algorithm>
#include <array>

#include "core/chapters.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/world.h"

// While the party is split up, the player steers the heroine, Viriv or Dereze and can move the camera round the room.
// The Heroine instance then shows the one who is steered; the other two stand in the room as figures.
namespace {
using flags::looking_round;
constexpr std::array<Kind, 3> figures{"obj_team_zorar", "obj_team_viriv", "obj_team_dereze"};  // by Steered

bool only(Button one) {
    for (const Button other : {Button::a, Button::b, Button::x, Button::y, Button::lt, Button::rt})
        if (input.pressed(other) != (other == one)) return false;
    return true;
}

struct TeamCamera : Instance {
    int wait = 0;

    void step() override {
        if (flag(looking_round) == 1 && game.mode == Mode::locked) {
            move(*this, direction(wished_way()), Heroine::walking * length(wished_way()));
            const Vec size = room_size();
            x = std::clamp(x, std::min(160.0, size.x / 2), std::max(size.x - 160, size.x / 2));
            y = std::clamp(y, std::min(90.0, size.y / 2), std::max(size.y - 90, size.y / 2));
        }
        if (!exists("obj_team_viriv") || requested_room()) return;
        if (wait > 0) {
            --wait;
        } else if (only(Button::x) && (game.mode == Mode::free || game.mode == Mode::locked)) {
            look_round(flag(looking_round) != 1);
        } else if (game.mode == Mode::free && !controller->arriving) {
            const int now = std::clamp(shown_member(), 0, 2);
            if (only(Button::lt))
                steer(now, (now + 2) % 3);
            else if (only(Button::rt))
                steer(now, (now + 1) % 3);
        }
    }
    void end_step() override {
        // While the player looks round with the camera, the game is in Mode::locked. The end of a conveyor belt sets
        // Mode::free, which ends looking round, too.
        if (flag(looking_round) == 1 && game.mode == Mode::free) look_round(false);
    }
    void look_round(bool on) {
        flag(looking_round) = on;
        log_for_owner("global.event_complete_579");
        log_for_owner(on ? "1" : "0");
        wait = 30;
        input.use_up(Button::x);
        camera->follow(on ? kind() : Kind("obj_char_player"));
        game.mode = on ? Mode::locked : Mode::free;
        if (!on) return;
        x = camera->x;
        y = camera->y;
        heroine->velocity = {};
        if (shown_member() != steers_viriv) heroine->stop();
    }
    void steer(int from, int to) {
        Instance *leaves = first(figures[from]), *comes = first(figures[to]);
        if (!leaves || !comes) return;
        leaves->x = heroine->x;
        leaves->y = heroine->y;
        leaves->pose(heroine->sprite, 0, 0);
        leaves->visible = true;
        comes->visible = false;
        heroine->x = comes->x;
        heroine->y = comes->y;
        camera->cut();
        heroine->stop();
        heroine->sprite = comes->sprite;
        flag(flags::steered) = to;
        wait = 30;
    }

    void draw_screen(Painter& paint) const override {
        if (flag(looking_round) == 1 && game.mode == Mode::locked)
            paint.sprite("spr_team_camera_ui", controller->sway / 2, 0, 0);
        if (game.story < story::parted || game.mode != Mode::free) return;
        // px: width of the part of the picture that names the buttons for changing person; not drawn on a touch screen.
        constexpr double changing = 67;
        constexpr int swap = 9675, look_about = 9770;
        if (touch_screen()) {
            paint.part("spr_team_prompt", button_family(), {changing, 0, 132, 14}, changing, 166);
        } else {
            paint.sprite("spr_team_prompt", button_family(), 0, 180);
            paint.text(text(swap), 30, 171 + layout().drop, small());
        }
        paint.text(text(look_about), 84, 171 + layout().drop, small());
    }
};
struct TeamFigure : Instance {
    void start() override {
        rate = 0;
        visible = !is(figures[std::clamp(shown_member(), 0, 2)]);
    }
    void step() override { depth = -y; }
};
const Types types{row<TeamCamera>("team_camera"), row<TeamFigure>("obj_team_zorar"), row<TeamFigure>("obj_team_viriv"),
                  row<TeamFigure>("obj_team_dereze")};
}
