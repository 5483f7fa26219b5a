#include "core/audio.h"
#include "core/controller.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/state.h"
#include "core/texts.h"
#include "runtime/maths.h"
#include "runtime/paint.h"
#include "runtime/world.h"
#include "save/start.h"

namespace {
// Covers the screen on the way into a game.
struct StartFade : Instance {
    double speed = 0;
    bool covered = false;
    void start() override {
        depth = -9999;
        alpha = 0;
        speed = is("obj_gamestart_fade") ? 0.005 : 0.02;
    }
    void step() override {
        if (alpha == 1) covered = true;
        alpha = step_to(alpha, 1, speed);
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override { paint.rectangle(0, 0, 320, 180, 0x0f0607, alpha); }
};

struct TitleMenu : Instance {
    int row = 0, slot = -1;  // slot: the game that starts once the screen is covered
    Handle fade;
    double sway = 0;

    void step() override {
        sway += 0.1;
        if (slot >= 0) {
            const auto* cover = fade.as<StartFade>();
            if (!cover || cover->covered) start_game(slot);
            return;
        }
        if (!input.pressed(Button::a)) return;
        slot = 0;
        sound("snd_confirm");
        fade = create("obj_gamestart_loadgame", 0, 0);
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        paint.sprite(sprite, 0, 160, 90);
        TextLook look = small(0xf4f9f8, Side::centre);
        paint.text(text(13001), 160, 140, look);
    }
};
const Types types{row<StartFade>("obj_gamestart_fade"), row<StartFade>("obj_gamestart_loadgame"), row<TitleMenu>("obj_title_menu")};
}
