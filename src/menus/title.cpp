#include "core/audio.h"
#include "core/controller.h"
#include "core/depths.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/watch.h"
#include "menus/options.h"
#include "menus/start.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/maths.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "save/slot_screen.h"

namespace {
// Fades the title screen out before a game begins.
struct StartFade : Instance {
    double speed = 0;
    bool covered = false;
    void start() override {
        depth = depths::cover;
        alpha = 0;
        speed = is("obj_gamestart_fade") ? 0.005 : 0.02;
    }
    void step() override {
        if (alpha == 1) covered = true;
        alpha = step_to(alpha, 1, speed);
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override { paint.sprite(sprite, 0, 0, 0, {2400, 2400, 0, alpha}); }
};

// Stars over the hills, in three colours and two sizes, that twinkle at two paces.
struct NightSky {
    std::array<Vec, 48> stars{};
    int frames = 0;
    void scatter() {
        for (Vec& star : stars) {
            star.x = std::floor(rng.real(4, 316));
            const double horizon = star.x < 205 ? 84 : 34;  // px: stars stay above it; on the right a planet rises
            star.y = std::floor(rng.real(4, horizon));
        }
    }
    void draw(Painter& paint) const {
        static constexpr Sprite pictures[] = {"spr_stars_1", "spr_stars_2", "spr_stars_3"};
        for (std::size_t i = 0; i < stars.size(); ++i) {
            const double size = i % 16 < 8 ? 0.25 : 0.5;
            paint.sprite(pictures[i / 16], frames / (i % 8 < 4 ? 18 : 12) % 6, stars[i].x, stars[i].y, {size, size});
        }
    }
};

enum Row { go_on, new_game, options, rows };
constexpr double row_y(int row) { return 120 + 16 * row; }

struct TitleMenu : Instance {
    static constexpr int row_key = 240;  // key code for a touch on the first row; the next rows have the next codes

    int row = new_game;
    int starts = -1;     // the save slot to load once the screen has faded out; 0: a new game; -1: none chosen yet
    bool saved = false;  // there is a saved game
    bool in_options = false;
    SlotScreen slots;
    OptionsPage page{true};
    NightSky sky;
    Handle fade;
    std::array<int, rows> fingers{};

    void start() override {
        sky.scatter();
        for (int slot = 1; slot <= save_slots; ++slot) saved |= look_at(slot).state != Slot::empty;
        if (saved) row = go_on;
        for (int i = 0; i < rows; ++i) fingers[i] = device::add_touch_key(row_key + i, 95, row_y(i) - 8, 130, 16);
    }
    ~TitleMenu() override {
        for (const int finger : fingers) device::remove_touch_key(finger);
    }

    void step() override {
        ++sky.frames;
        if (starts >= 0) {
            const auto* cover = fade.as<StartFade>();
            if (!cover || cover->covered) start_game(starts);
        } else if (in_options) {
            in_options = page.step();
        } else if (slots.shown) {
            if (!slots.step() && slots.chosen > 0) begin(slots.chosen);
        } else {
            choose();
        }
    }
    void choose() {
        const int first = saved ? go_on : new_game, way = input.down();
        if (way != 0) {
            row = (row - first + way + rows - first) % (rows - first) + first;
            sound("snd_cursor");
        }
        bool chosen = input.pressed(Button::a) || device::pressed(Pad::start);
        for (int i = first; i < rows; ++i)
            if (device::pressed(row_key + i)) {
                row = i;
                chosen = true;
            }
        if (!chosen) return;
        sound("snd_select");
        if (row == go_on)
            slots.open(SlotScreen::load);
        else if (row == options) {
            page.open();
            in_options = true;
        } else
            begin(0);
    }
    void begin(int slot) {
        starts = slot;
        sound("snd_confirm");
        fade = create(slot == 0 ? Kind("obj_gamestart_fade") : Kind("obj_gamestart_loadgame"), 0, 0);
    }

    double now(Sprite moving) const { return sky.frames * info(moving).speed; }
    void draw(Painter& paint) const override {
        paint.sprite("spr_title_backdrop", now("spr_title_backdrop"), 0, 0);
        sky.draw(paint);
    }
    void draw_screen(Painter& paint) const override {
        if (in_options) return page.draw(paint);
        if (slots.shown) return slots.draw(paint);
        paint.sprite("spr_title_logo", now("spr_title_logo"), 160, 42);
        constexpr int confirm = 9745;
        constexpr int words[] = {7643, 7644, 7645};  // texts, in the order of Row
        paint.sprite("TitleScreen_Selector", 0, 160, row_y(row), {0.75, 0.75});
        const bool kana = settings.language == japanese;
        TextLook look{.font = &font(kana                           ? Letters::small
                                    : settings.language == english ? Letters::heading
                                                                   : Letters::tall),
                      .across = Side::centre,
                      .down = Side::centre};
        if (kana) look.xscale = look.yscale = layout().xscale;
        // px by which the text is moved up, so that it is in the middle of the bar.
        const double lift = settings.language == english ? 2 : -1;
        for (int i = saved ? go_on : new_game; i < rows; ++i) {
            look.colour = i == row ? ink::pale_gold : ink::white;
            outlined(paint, text(words[i]), 160, row_y(i) - lift, look);
        }
        if (!touch_screen()) prompt(paint, 2, Button::a, confirm, 258, 164);
    }
};
constexpr The<TitleMenu> menu = "obj_title_menu";

const Types types{row<StartFade>("obj_gamestart_fade"), row<StartFade>("obj_gamestart_loadgame"),
                  row<TitleMenu>("obj_title_menu")};
const Watches watches{{{"menu", [](const std::string&) {  // which part of the title menu is open
                            if (!menu) return std::string("none");
                            return std::string(menu->starts >= 0   ? "leaving"
                                               : menu->in_options  ? "options"
                                               : menu->slots.shown ? "slots"
                                                                   : "title");
                        }}}};
}
