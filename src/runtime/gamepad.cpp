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
void stick(int which, double value) {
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
void Gamepad::event(const SDL_Event& event) {
    switch (event.type) {
        case SDL_CONTROLLERDEVICEADDED:
            if (!it_) take(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (!it_ || SDL_GameControllerFromInstanceID(event.cdevice.which) != it_) break;
            SDL_GameControllerClose(it_);
            it_ = nullptr;
            device::let_go();
            for (int i = 0; i < SDL_NumJoysticks() && !it_; ++i)
                if (SDL_IsGameController(i)) take(i);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (const Pad button = pad_of(event.cbutton.button); button != Pad::count)
                device::pad(button, event.type == SDL_CONTROLLERBUTTONDOWN);
            break;
        case SDL_CONTROLLERAXISMOTION: stick(event.caxis.axis, event.caxis.value / 32767.0); break;
        default: break;
    }
}
