#include "run/touch_controls.h"

#include <algorithm>
#include <array>

#include "battle/engine/frame.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "core/step_order.h"
#include "core/watch.h"
#include "network/run.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
struct Place {
    int key;
    double x, y, width, height;
};
constexpr double action_x = 278, action_y = 88, pad_x = 4, pad_y = 102;
constexpr Place keys[] = {{'Z', action_x + 2, action_y + 42, 18, 18},  {'X', action_x + 22, action_y + 22, 18, 18},
                          {'V', action_x - 18, action_y + 22, 18, 18}, {'C', action_x + 2, action_y + 2, 18, 18},
                          {'W', pad_x - 4, pad_y - 8, 74, 28},         {'S', pad_x - 4, pad_y + 42, 74, 28},
                          {'A', pad_x - 4, pad_y - 8, 24, 78},         {'D', pad_x + 42, pad_y - 8, 24, 78}};
// Cheat buttons for testing. A test shows them by the line `set touch_panel 1`. They work only after a press of 0.
constexpr Place panel_keys[] = {{'1', 158, 4, 24, 24}, {'2', 186, 4, 24, 24}, {'3', 214, 4, 24, 24},
                                {'4', 242, 4, 24, 24}, {'5', 270, 4, 24, 24}, {'0', 298, 4, 18, 18}};

// The buttons on a touch screen: each is a rectangle that acts as a key of the keyboard. While this instance exists,
// the rest of the game assumes a touch screen, see touch_screen().
struct TouchControls : Instance {
    std::array<int, std::size(keys)> handles{};
    std::array<int, std::size(panel_keys)> panel_handles{};
    bool panel = false, panel_works = false;

    void start() override {
        depth = -20000;  // in front of menus and text boxes, which need these buttons
        for (std::size_t i = 0; i < handles.size(); ++i) handles[i] = add(keys[i]);
    }
    ~TouchControls() override {
        for (const int handle : handles) device::remove_touch_key(handle);
        for (const int handle : panel_handles) device::remove_touch_key(handle);
    }
    void step() override {
        if (panel && panel_handles[0] == 0)
            for (std::size_t i = 0; i < panel_handles.size(); ++i) panel_handles[i] = add(panel_keys[i]);
        if (device::pressed('0')) panel_works = !panel_works;
        if (panel && panel_works) help_out();
    }
    void draw_screen(Painter& paint) const override {
        constexpr Sprite letters = "spr_game_buttons",
                         arrows[] = {"spr_bp_up", "spr_bp_down", "spr_bp_left", "spr_bp_right"};
        constexpr int frames[] = {15, 16, 13, 14};  // the same button pictures as in prompts
        const bool words_below = game.mode == Mode::frozen || hint.shown || (run && !run->playing());
        const double at_rest = words_below ? 0.35 : 0.75;
        const auto alpha = [&](int i) {
            const bool on_her_meter = i == 5 && game.mode == Mode::battle;
            return device::held(keys[i].key) ? 1 : on_her_meter ? std::min(at_rest, 0.35) : at_rest;
        };
        // corner: px from the corner of the touch area to the button's picture.
        constexpr double size = 1.5, corner = (18 - 11 * size) / 2 + size;
        for (int i = 0; i < 4; ++i)
            paint.sprite(letters, frames[i], keys[i].x + corner, keys[i].y + corner, {size, size, 0, alpha(i)});
        for (int i = 4; i < 8; ++i) {
            constexpr Vec way[] = {{0, -20}, {0, 20}, {-20, 0}, {20, 0}};
            paint.sprite(arrows[i - 4], device::held(keys[i].key), pad_x + 31 + way[i - 4].x, pad_y + 31 + way[i - 4].y,
                         {0.75, 0.75, 0, alpha(i)});
        }
        if (!panel) return;
        for (const Place& one : panel_keys) {
            paint.rectangle(one.x, one.y, one.width, one.height, 0, panel_works ? 0.6 : 0.3);
            label(paint, std::string(1, static_cast<char>(one.key)), one.x + one.width / 2, one.y + one.height / 2 - 3,
                  ink::white, Side::centre);
        }
    }

  private:
    static int add(const Place& p) { return device::add_touch_key(p.key, p.x, p.y, p.width, p.height); }
    static void help_out() {
        if (device::pressed('1')) {
            game.bytes = 100000;
            game.skill_points = game.astrotech = 10000;
            game.suit_owned = true;
            for (SupportSkill& skill : game.support) skill.owned = true;
            for (auto& member : game.skill_level) member.fill(3);
        }
        if (game.mode == Mode::battle) {
            if (device::pressed('2')) {
                game.combo_meter = 100;
                flag(flags::his_meter) = 100;
            }
            if (device::pressed('3')) weaken_enemies();
            if (device::pressed('4')) deal_cards(battle.hers() ? her : him);
        }
        if (device::pressed('5')) {
            destroy_all("obj_textbox");
            if (game.mode == Mode::frozen) game.mode = Mode::free;
        }
    }
};

struct StickPicture : Instance {
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        if (!exists("obj_player_base")) return;
        const double across = device::axis(Axis::left_x), down = device::axis(Axis::left_y);
        const bool moves = length({across, down}) > 0.1 || input.held(Button::right) || input.held(Button::left) ||
                           input.held(Button::down) || input.held(Button::up);
        paint.sprite(sprite, frame, x, y, {.tint = moves ? 0x00ffffu : 0x808080u});
        paint.sprite("spr_thumb", 0, x + 20 * across, y + 20 * down, {0.5, 0.5});
    }
};
struct KeyPicture : Instance {
    int key = device::arrow_right;
    Pad button = Pad::right;
    double press = 0;
    static constexpr double deepest = 3;

    void start() override {
        xscale = yscale = 0.25;
        key = static_cast<int>(setting("key", key));
        const double last = static_cast<double>(Pad::count) - 1;
        button = static_cast<Pad>(std::clamp(setting("button", static_cast<double>(button)), 0.0, last));
    }
    void step() override {
        const bool down = device::held(key) || device::held(button);
        press = step_to(press, down ? deepest * yscale : 0, yscale);
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        paint.instance(*this, press);
        paint.sprite(sprite, 0, x, y + press, {xscale, yscale, angle, press / deepest / 4, 0x00ffff, false, true});
    }
};
const Types types{row<TouchControls>("obj_touch_controls", step_order::early, in_all_rooms),
                  row<StickPicture>("obj_analog"), row<KeyPicture>("obj_key")};
constexpr The<TouchControls> controls = "obj_touch_controls";
const Watches watches{{{"touch_panel", [](const std::string&) { return std::to_string(controls->panel); },
                        [](const std::string&, const std::string& value) { controls->panel = value != "0"; }}}};
}

void follow_hands() {
    if (device::by_finger() == touch_screen()) return;
    if (!touch_screen()) create("obj_touch_controls", 0, 0);
    // The touch controls stay while their cheat buttons are shown: a player at the keyboard uses these buttons, too.
    else if (!controls->panel)
        destroy_all("obj_touch_controls");
}
