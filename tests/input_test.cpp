#include "core/input.h"
#include "battle/enemies/names.h"

#include <SDL_keyboard.h>

#include "battle_player.h"
#include "core/settings.h"
#include "core/state.h"
#include "runtime/device.h"
#include "runtime/window.h"
#include "support.h"

using device::key;

TEST(Input, EveryKeyAndPadButtonReachesItsButton) {
    Stage stage;
    struct Case {
        Button button;
        std::vector<int> keys;
        std::vector<Pad> pads;
    };
    const Case cases[] = {
        {Button::right, {device::arrow_right, 'D'}, {Pad::right}},
        {Button::left, {device::arrow_left, 'A'}, {Pad::left}},
        {Button::down, {device::arrow_down, 'S'}, {Pad::down}},
        {Button::up, {device::arrow_up, 'W'}, {Pad::up}},
        {Button::a, {'Z', device::space, device::enter}, {Pad::south}},
        {Button::b, {'X', device::backspace, device::escape}, {Pad::east, Pad::start}},
        {Button::x, {'V'}, {Pad::west}},
        {Button::y, {'C'}, {Pad::north}},
        {Button::lt, {'Q'}, {Pad::left_shoulder, Pad::left_trigger}},
        {Button::rt, {'E'}, {Pad::right_shoulder, Pad::right_trigger}},
    };
    const auto only = [&](const Case& c, const std::function<void(bool)>& set, const std::string& what) {
        for (const bool down : {true, false}) {
            set(down);
            run_frame();
            for (int i = 0; i < 10; ++i) {
                const Button other = static_cast<Button>(i);
                const bool mine = other == c.button;
                EXPECT_EQ(input.held(other), mine && down) << what;
                EXPECT_EQ(input.pressed(other), mine && down) << what;
                EXPECT_EQ(input.released(other), mine && !down && i < 4)
                    << what << ": only directions tell when they are let go";
            }
            run_frame();
            EXPECT_FALSE(input.pressed(c.button)) << what << " is pressed for one frame";
        }
    };
    for (const Case& c : cases) {
        for (const int code : c.keys)
            only(
                c, [&](bool down) { key(code, down); }, "key " + std::to_string(code));
        for (const Pad pad : c.pads)
            only(
                c, [&](bool down) { device::pad(pad, down); }, "pad " + std::to_string(static_cast<int>(pad)));
    }
}

TEST(Input, KeysGoByTheirLetterElseByTheirPlace) {
    const struct {
        const char* what;
        SDL_Scancode place;
        SDL_Keycode writes;
        int code;
    } cases[] = {{"German Z, where others have Y", SDL_SCANCODE_Y, SDLK_z, 'Z'},
                 {"Russian, where others have X", SDL_SCANCODE_X, 0x447, 'X'},
                 {"Greek, where others have Q", SDL_SCANCODE_Q, SDLK_SEMICOLON, 'Q'},
                 {"an arrow", SDL_SCANCODE_LEFT, SDLK_LEFT, device::arrow_left},
                 {"one of the keypad", SDL_SCANCODE_KP_2, SDLK_KP_2, device::arrow_down},
                 {"a key that the game does not know", SDL_SCANCODE_TAB, SDLK_TAB, 0}};
    for (const auto& c : cases) EXPECT_EQ(code_of({c.place, c.writes, 0, 0}), c.code) << c.what;
}

TEST(Input, EachSourceCountsForItself) {
    Stage stage;
    key('Z', true);
    run_frame();
    key(device::space, true);
    run_frame();
    EXPECT_TRUE(input.pressed(Button::a)) << "a second key presses again";
    key('Z', false);
    run_frame();
    EXPECT_TRUE(input.held(Button::a));

    key(device::arrow_right, true);
    key('D', true);
    run_frame();
    key('D', false);
    run_frame();
    EXPECT_TRUE(input.released(Button::right) && input.held(Button::right));
    key('X', true);
    key('X', false);
    run_frame();
    EXPECT_TRUE(input.pressed(Button::b) && input.held(Button::b)) << "a tap between two frames is not lost";
    run_frame();
    EXPECT_FALSE(input.held(Button::b));
}

TEST(Input, AltAndEnterFillTheScreenAndChooseNothing) {
    Stage stage;
    key(device::alt, true);
    key(device::enter, true);
    run_frame();
    EXPECT_TRUE(full_screen_wanted());
    EXPECT_FALSE(input.pressed(Button::a));
    toggle_full_screen();
}

TEST(Input, AStickPushedAllTheWayHoldsArrowsAsKeysDo) {
    Stage stage;
    const struct {
        const char* what;
        double x, y;
        std::vector<Button> held, pressed;
    } cases[] = {{"nearly all the way", 0.9, 0, {}, {}},
                 {"all the way", 1, 0, {Button::right}, {Button::right}},
                 {"12 degrees off its axis", 0.208, -0.978, {Button::up}, {Button::up}},
                 {"between two arrows", -0.7, -0.714, {Button::left, Button::up}, {Button::up}},
                 {"into a corner", -1, 1, {Button::left, Button::down}, {Button::left}}};
    constexpr Button arrows[] = {Button::right, Button::left, Button::down, Button::up};
    const auto lean = [](double x, double y) {
        device::axis(Axis::left_x, x);
        device::axis(Axis::left_y, y);
        run_frame();
    };
    for (const auto& c : cases) {
        for (const bool first : {true, false}) {
            lean(c.x, c.y);
            for (const Button one : arrows) {
                EXPECT_EQ(input.held(one), std::ranges::count(c.held, one) == 1) << c.what;
                EXPECT_EQ(input.pressed(one), first && std::ranges::count(c.pressed, one) == 1) << c.what;
            }
        }
        lean(0.6 * c.x, 0.6 * c.y);
        EXPECT_EQ(input.held(arrows[0]) || input.held(arrows[1]) || input.held(arrows[2]) || input.held(arrows[3]),
                  !c.held.empty())
            << c.what << ", half back: it still leans";
        lean(0, 0);
        for (const Button one : arrows) {
            EXPECT_FALSE(input.held(one)) << c.what;
            EXPECT_EQ(input.released(one), std::ranges::count(c.held, one) == 1) << c.what;
        }
    }
}

TEST(Input, AStickThatIsHeldPressesAgainOnlyWhereItWasPushed) {
    Stage stage;
    int asks_from = 0, frame = 0;
    const auto pushed_for = [&](
                                int frames, std::function<void()> at_frame_9 = [] {}) {
        int count = 0;
        device::axis(Axis::left_y, 1);
        for (frame = 0; frame < frames; ++frame) {
            run_frame();
            if (frame == 9) at_frame_9();
            if (frame >= asks_from) count += input.pressed(Button::down);
        }
        device::axis(Axis::left_y, 0);
        run_frame();
        return count;
    };
    EXPECT_EQ(pushed_for(25), 1) << "a calm push is one press";
    EXPECT_EQ(pushed_for(100), 7) << "held for longer it repeats";
    EXPECT_EQ(pushed_for(100, [] { input.rest_stick(); }), 1) << "a question came";
    EXPECT_EQ(pushed_for(100, [] { key('Z', true); }), 1) << "A opened something";
    key('Z', false);
    asks_from = 5;
    EXPECT_EQ(pushed_for(100), 0) << "she walked when the menu opened";
    asks_from = 0;
    device::axis(Axis::left_y, 0.9);
    run_frame();
    EXPECT_EQ(pushed_for(100), 0) << "she strolled, and the thumb slipped further";
    device::axis(Axis::left_y, 1);
    run_frame();
    device::axis(Axis::left_y, -1);
    run_frame();
    EXPECT_TRUE(input.pressed(Button::up)) << "over to the other side at one blow";
}

namespace {
void tap(double x, double y) {
    device::touch(3, x, y);
    run_frame();
    device::untouch(3);
    run_frame();
}
}
TEST(Touch, WhatWasUsedLastRules) {
    Stage stage;
    constexpr Vec on_a{283, 139}, on_right{55, 133};
    settings.controls_guide = 1;
    device::touch(3, on_a.x, on_a.y);
    run_frame();
    EXPECT_TRUE(touch_screen());
    EXPECT_EQ(button_family(), 2);
    device::touch(3, on_a.x + 1, on_a.y);
    run_frame();
    EXPECT_FALSE(input.held(Button::a)) << "the touch that brings the buttons presses none";
    device::untouch(3);
    save_settings();
    load_settings();
    EXPECT_EQ(settings.controls_guide, 1) << "what a finger chose is not saved";
    device::touch(3, on_a.x, on_a.y);
    run_frame();
    EXPECT_TRUE(input.pressed(Button::a));
    device::untouch(3);

    const struct {
        const char* what;
        std::function<void(bool)> press;
        bool puts_away;
    } cases[] = {
        {"a key", [](bool down) { key(device::arrow_up, down); }, true},
        {"a pad's button", [](bool down) { device::pad(Pad::up, down); }, true},
        {"its stick", [](bool down) { device::axis(Axis::left_y, down ? -1 : 0); }, true},
        {"a stick at rest, but not quite", [](bool down) { device::axis(Axis::left_y, down ? 0.2 : 0); }, false},
        {"a key that the game does not know", [](bool down) { key(0, down); }, false}};
    for (const auto& c : cases) {
        tap(160, 90);
        device::touch(3, on_right.x, on_right.y);
        run_frame();
        EXPECT_TRUE(input.held(Button::right)) << c.what;
        c.press(true);
        device::touch(3, on_right.x + 1, on_right.y);  // the finger still lies on the arrow
        run_frame();
        EXPECT_EQ(touch_screen(), !c.puts_away) << c.what;
        EXPECT_EQ(button_family(), c.puts_away ? 1 : 2) << c.what;
        run_frame();
        if (c.puts_away) {
            EXPECT_TRUE(input.held(Button::up)) << c.what << " does what it always does";
            EXPECT_FALSE(input.held(Button::right)) << c.what;
        }
        c.press(false);
        device::untouch(3);
        run_frame();
    }
    tap(160, 90);
    key(device::f4, true);
    run_frame();
    EXPECT_TRUE(full_screen_wanted()) << "at once";
    toggle_full_screen();
}

TEST(Touch, ButtonsOnTheScreenHoldKeys) {
    Stage stage;
    tap(160, 90);
    EXPECT_TRUE(touch_screen());
    struct Case {
        const char* what;
        double x, y;
        std::vector<Button> held;
    };
    const Case cases[] = {
        // the cross of arrows on the touch screen starts at 0, 94 and is 74 x 78 px large
        {"its upper left corner", 2, 96, {Button::left, Button::up}},
        {"its middle", 35, 133, {}},
        {"its lower edge", 37, 165, {Button::down}},
        {"the lowest of the four buttons", 289, 139, {Button::a}},
        {"the right one", 309, 119, {Button::b}},
        {"the left one", 269, 119, {Button::x}},
        {"the upper one", 289, 99, {Button::y}},
        {"nothing", 160, 90, {}},
    };
    for (const Case& c : cases) {
        device::touch(3, c.x, c.y);
        run_frame();
        for (int i = 0; i < 10; ++i) {
            const Button button = static_cast<Button>(i);
            EXPECT_EQ(input.held(button), std::ranges::count(c.held, button) == 1) << c.what << ", button " << i;
        }
        device::untouch(3);
        run_frame();
    }
    toggle_full_screen();
    EXPECT_FALSE(full_screen_wanted()) << "there is no window to change";
}

TEST(Touch, APanelHelpsWhoeverTriesSomethingOut) {
    Battlefield field;
    tap(160, 90);
    start_battle({.enemies = {foes::hyperbee, foes::hyperbee, foes::hyperbee}});
    while (battle.state != State::command) run_frame();
    const auto touch = [](double x) { tap(x, 12); };
    constexpr double on = 306, riches = 170, meters = 198;
    touch(on);
    touch(riches);
    EXPECT_EQ(game.bytes, 0) << "players have none";
    touch(on);
    field.set("touch_panel", "1");
    run_frame();
    touch(riches);
    touch(meters);
    EXPECT_EQ(game.bytes, 0) << "not yet switched on";
    touch(on);
    touch(riches);
    touch(meters);
    key('3', true);  // the digit 3 on a keyboard does the same as the last touch
    run_frame();
    EXPECT_TRUE(touch_screen());
    EXPECT_EQ(game.bytes, 100000);
    EXPECT_EQ(game.combo_meter, 100);
    for (const Foe& foe : battle.foes) EXPECT_EQ(foe.hp, 10);
}
