#include "runtime/gamepad.h"

#include "runtime/device.h"

namespace {
Pad pad_of(int button) {
    switch (button) {
        case SDL_CONTROLLER_BUTTON_DPAD_UP: return Pad::up;
        case SDL_CONTROLLER_BUTTON_DPAD_DOWN: return Pad::down;
        case SDL_CONTROLLER_BUTTON_DPAD_LEFT: return Pad::left;
        case SDL_CONTROLLER_BUTTON_DPAD_RIGHT: return Pad::right;
        case SDL_CONTROLLER_BUTTON_A: return Pad::south;
        case SDL_CONTROLLER_BUTTON_B: return Pad::east;
        case SDL_CONTROLLER_BUTTON_X: return Pad::west;
        case SDL_CONTROLLER_BUTTON_Y: return Pad::north;
        case SDL_CONTROLLER_BUTTON_START: return Pad::start;
        case SDL_CONTROLLER_BUTTON_LEFTSHOULDER: return Pad::left_shoulder;
        case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER: return Pad::right_shoulder;
        default: return Pad::count;
    }
}
void press(int which, bool down) {
    if (const Pad button = pad_of(which); button != Pad::count) device::pad(button, down);
}
void lean(int which, int place) {
    const double value = place / 32767.0;
    switch (which) {
        case SDL_CONTROLLER_AXIS_LEFTX: return device::axis(Axis::left_x, value);
        case SDL_CONTROLLER_AXIS_LEFTY: return device::axis(Axis::left_y, value);
        case SDL_CONTROLLER_AXIS_RIGHTX: return device::axis(Axis::right_x, value);
        case SDL_CONTROLLER_AXIS_RIGHTY: return device::axis(Axis::right_y, value);
        case SDL_CONTROLLER_AXIS_TRIGGERLEFT: return device::pad(Pad::left_trigger, value > 0.5);
        case SDL_CONTROLLER_AXIS_TRIGGERRIGHT: return device::pad(Pad::right_trigger, value > 0.5);
        default: return;
    }
}
}

void Gamepad::take(int device) { it_ = SDL_GameControllerOpen(device); }
void Gamepad::read() const {  // without a gamepad SDL reports all buttons as released
    for (int i = 0; i < SDL_CONTROLLER_BUTTON_MAX; ++i)
        press(i, SDL_GameControllerGetButton(it_, static_cast<SDL_GameControllerButton>(i)) != 0);
    for (int i = 0; i < SDL_CONTROLLER_AXIS_MAX; ++i)
        lean(i, SDL_GameControllerGetAxis(it_, static_cast<SDL_GameControllerAxis>(i)));
}
void Gamepad::event(const SDL_Event& event) {
    switch (event.type) {
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) away_ = true;
            if (event.window.event != SDL_WINDOWEVENT_FOCUS_GAINED) break;
            away_ = false;
            read();
            break;
        case SDL_CONTROLLERDEVICEADDED:
            if (!it_) take(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (!it_ || SDL_GameControllerFromInstanceID(event.cdevice.which) != it_) break;
            SDL_GameControllerClose(it_);
            it_ = nullptr;
            for (int i = 0; i < SDL_NumJoysticks() && !it_; ++i)
                if (SDL_IsGameController(i)) take(i);
            if (!away_) read();
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (!away_) press(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
            break;
        case SDL_CONTROLLERAXISMOTION:
            if (!away_) lean(event.caxis.axis, event.caxis.value);
            break;
        default: break;
    }
}
