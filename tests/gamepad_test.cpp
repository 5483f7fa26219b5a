#include "core/state.h"
#include "runtime/gamepad.h"

#include <SDL.h>

#include "core/input.h"
#include "runtime/device.h"
#include "support.h"

namespace {
// A simulated gamepad that SDL takes for a real one.
struct Plugged {
    int device = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                           SDL_CONTROLLER_BUTTON_MAX, 0);
    SDL_Joystick* it = SDL_JoystickOpen(device);
    SDL_JoystickID id = SDL_JoystickInstanceID(it);

    void push(int button, bool down) const { SDL_JoystickSetVirtualButton(it, button, down); }
    void lean(int axis, double to) const { SDL_JoystickSetVirtualAxis(it, axis, static_cast<Sint16>(to * 32767)); }
    void out() const {
        for (int i = 0; i < SDL_NumJoysticks(); ++i)
            if (SDL_JoystickGetDeviceInstanceID(i) == id) SDL_JoystickDetachVirtual(i);
        SDL_JoystickClose(it);
    }
};
struct Pads : ::testing::Test {
    Pads() { SDL_Init(SDL_INIT_GAMECONTROLLER); }
    ~Pads() override { SDL_Quit(); }
    Playthrough game;
    Gamepad pad;
    void frames(int count) {
        for (int i = 0; i < count; ++i) {
            for (SDL_Event event; SDL_PollEvent(&event);) pad.event(event);
            game.frames(1);
        }
    }
};
}

TEST_F(Pads, EachButtonDoesWhatTheReadmeSays) {
    const Plugged one;
    ASSERT_TRUE(one.it) << SDL_GetError();
    game.room("rm_vivizavaru_main", 507, 436);
    frames(2);
    const std::pair<int, Button> buttons[] = {{SDL_CONTROLLER_BUTTON_DPAD_UP, Button::up},
                                              {SDL_CONTROLLER_BUTTON_DPAD_DOWN, Button::down},
                                              {SDL_CONTROLLER_BUTTON_DPAD_LEFT, Button::left},
                                              {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, Button::right},
                                              {SDL_CONTROLLER_BUTTON_A, Button::a},
                                              {SDL_CONTROLLER_BUTTON_B, Button::b},
                                              {SDL_CONTROLLER_BUTTON_X, Button::x},
                                              {SDL_CONTROLLER_BUTTON_Y, Button::y},
                                              {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, Button::lt},
                                              {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, Button::rt}};
    const auto only = [&](int which, Button button) {
        for (int i = 0; i < 10; ++i)
            EXPECT_EQ(input.held(static_cast<Button>(i)), static_cast<Button>(i) == button)
                << "pad " << which << ", button " << i;
    };
    for (const auto& [which, button] : buttons) {
        one.push(which, true);
        frames(1);
        only(which, button);
        one.push(which, false);
        frames(1);
        EXPECT_FALSE(input.held(button));
    }
    for (const auto& [trigger, button] : {std::pair(SDL_CONTROLLER_AXIS_TRIGGERLEFT, Button::lt),
                                          std::pair(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, Button::rt)}) {
        one.lean(trigger, 1);
        frames(1);
        only(trigger, button);
        one.lean(trigger, -1);
        frames(1);
        EXPECT_FALSE(input.held(button));
    }
    one.out();
}

TEST_F(Pads, AnotherWindowInBetween) {
    const Plugged one;
    game.room("rm_vivizavaru_main", 507, 436);
    frames(2);
    const auto window = [&](Uint8 what) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = what;
        if (what == SDL_WINDOWEVENT_FOCUS_LOST) device::let_go();
        pad.event(event);
        frames(1);
    };
    one.push(SDL_CONTROLLER_BUTTON_DPAD_LEFT, true);
    frames(1);
    window(SDL_WINDOWEVENT_FOCUS_LOST);
    one.push(SDL_CONTROLLER_BUTTON_DPAD_UP, true);
    frames(1);
    EXPECT_FALSE(input.held(Button::left) || input.held(Button::up)) << "it is meant for the other window";
    window(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(input.held(Button::left) && input.held(Button::up)) << "nobody let go of them";
    one.out();
}

TEST_F(Pads, PluggedOutWhileSheWalks) {
    Plugged one;
    game.room("rm_vivizavaru_main", 507, 436);
    const auto walked = [&] {
        const double from = game.number("x");
        frames(10);
        return game.number("x") - from;
    };
    frames(2);
    one.lean(SDL_CONTROLLER_AXIS_LEFTX, 1);
    frames(2);
    EXPECT_GT(walked(), 10);
    game.hold("DOWN");
    one.out();
    frames(1);
    EXPECT_EQ(walked(), 0);
    EXPECT_TRUE(input.held(Button::down)) << "the keys go on";
    game.release("DOWN");

    one = Plugged();
    const Plugged other;
    frames(2);
    one.push(SDL_CONTROLLER_BUTTON_DPAD_LEFT, true);
    frames(2);
    EXPECT_LT(walked(), -10) << "plugged in again";
    one.out();
    frames(2);
    other.lean(SDL_CONTROLLER_AXIS_LEFTX, 1);
    frames(2);
    EXPECT_GT(walked(), 10) << "the other one takes over";
    other.out();
}
