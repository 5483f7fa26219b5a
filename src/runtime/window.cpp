#include "runtime/window.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <string_view>
#include <utility>

#include "runtime/device.h"
#include "runtime/gamepad.h"
#include "runtime/screen.h"

struct Window::Parts {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* texture = nullptr;
    Gamepad pad;
    SDL_MouseMotionEvent pointer{};  // the last movement of the mouse
    SDL_Rect before{};               // where the window was, if the game itself made it fill the screen
    SDL_Point moved{};               // where it came to last; SDL itself does not tell while it fills the screen
    Uint64 pressed = 0;              // ms: when a key or button went down last
};

namespace {
// True if OpenGL runs without a graphics card. It then takes ten times as long as copying the picture to the window.
bool calculated() {
    const auto ask = reinterpret_cast<const GLubyte*(APIENTRY*)(GLenum)>(SDL_GL_GetProcAddress("glGetString"));
    const GLubyte* answer = ask ? ask(GL_RENDERER) : nullptr;
    const std::string_view name = answer ? reinterpret_cast<const char*>(answer) : "";
    return name.starts_with("llvmpipe") || name.starts_with("softpipe");
}
// The largest size of a window that fits the screen, but not larger than the picture.
SDL_Point fitting_size() {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {Screen::width, Screen::height};
    constexpr int title_bar = 40;
    const double scale = std::min({1.0, double(room.w) / Screen::width, double(room.h - title_bar) / Screen::height});
    return {static_cast<int>(Screen::width * scale), static_cast<int>(Screen::height * scale)};
}
// In some window sizes the pixels of the game cannot all be equally large. Soft edges then make them look equal.
SDL_ScaleMode even_pixels(SDL_Renderer* renderer) {
    int wide = 0, high = 0;
    SDL_GetRendererOutputSize(renderer, &wide, &high);
    const double pixel = Screen::zoom * std::min(double(wide) / Screen::width, double(high) / Screen::height);
    return pixel == std::floor(pixel) ? SDL_ScaleModeNearest : SDL_ScaleModeLinear;
}
}

int code_of(const SDL_Keysym& key) {
    const SDL_Keycode k = key.sym;
    if (k >= 'a' && k <= 'z') return k - 32;
    if (k >= '0' && k <= '9') return k;
    if (k >= SDLK_F1 && k <= SDLK_F12) return device::f1 + k - SDLK_F1;
    switch (k) {
        case SDLK_BACKSPACE: return device::backspace;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return device::enter;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return device::shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return device::control;
        case SDLK_LALT:
        case SDLK_RALT: return device::alt;
        case SDLK_ESCAPE: return device::escape;
        case SDLK_SPACE: return device::space;
        case SDLK_LEFT:
        case SDLK_KP_4: return device::arrow_left;
        case SDLK_UP:
        case SDLK_KP_8: return device::arrow_up;
        case SDLK_RIGHT:
        case SDLK_KP_6: return device::arrow_right;
        case SDLK_DOWN:
        case SDLK_KP_2: return device::arrow_down;
        case SDLK_INSERT: return device::insert;
        default: break;
    }
    const SDL_Scancode place = key.scancode;
    return place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z ? 'A' + place - SDL_SCANCODE_A : 0;
}

std::unique_ptr<Window> Window::open(const std::string& caption, std::string& problem) {
    // Wayland needs the folder that XDG_RUNTIME_DIR names. Without this variable Wayland is not tried, because its
    // library would write error messages.
    if (!std::getenv("XDG_RUNTIME_DIR")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,kmsdrm");
    // SDL must know which buttons are down even while another window has the keyboard: Gamepad asks for them when the
    // player comes back to the game.
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS,
                "0");  // button A is always the lower one, whatever is written on it
    // Otherwise KDE has no shadows and effects for any window while the game is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_APP_NAME, caption.c_str());  // the desktop tells who keeps the screen on
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) != 0) {
        problem = "no display";
        return nullptr;
    }
    SDL_StopTextInput();  // otherwise an input method, such as for Japanese, takes the keys
    const std::string_view driver = SDL_GetCurrentVideoDriver() ? SDL_GetCurrentVideoDriver() : "";
    if (driver == "dummy" || driver == "offscreen" || driver.empty()) {
        problem = "no display";
        SDL_Quit();
        return nullptr;
    }
    std::unique_ptr<Window> window(new Window);
    window->parts_ = std::make_unique<Parts>();
    Parts& it = *window->parts_;
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "nearest");
    const SDL_Point size = fitting_size();
    it.window = SDL_CreateWindow(caption.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                 SDL_WINDOW_RESIZABLE);
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    const auto create = [&](Uint32 how) { return it.window ? SDL_CreateRenderer(it.window, -1, how) : nullptr; };
    it.renderer = create(SDL_RENDERER_PRESENTVSYNC);
    if (it.renderer && calculated()) SDL_DestroyRenderer(std::exchange(it.renderer, nullptr));
    if (!it.renderer) it.renderer = create(SDL_RENDERER_SOFTWARE);
    if (!it.renderer) it.renderer = create(SDL_RENDERER_PRESENTVSYNC);  // on Wayland the software renderer may fail
    if (it.renderer)
        it.texture = SDL_CreateTexture(it.renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING,
                                       Screen::width, Screen::height);
    if (!it.texture) {
        problem = SDL_GetError();
        return nullptr;
    }
    SDL_RenderSetLogicalSize(it.renderer, Screen::width, Screen::height);
    return window;
}
Window::~Window() {
    if (!parts_) return;
    if (parts_->texture) SDL_DestroyTexture(parts_->texture);
    if (parts_->renderer) SDL_DestroyRenderer(parts_->renderer);
    if (parts_->window) SDL_DestroyWindow(parts_->window);
    SDL_Quit();
}
bool Window::events() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_KEYDOWN || event.type == SDL_CONTROLLERBUTTONDOWN || event.type == SDL_FINGERDOWN)
            parts_->pressed = SDL_GetTicks64();
        switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.key.repeat == 0) device::key(code_of(event.key.keysym), event.type == SDL_KEYDOWN);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) device::let_go();
                if (event.window.event == SDL_WINDOWEVENT_MOVED)
                    parts_->moved = {event.window.data1, event.window.data2};
                parts_->pad.event(event);
                break;
            case SDL_MOUSEMOTION: parts_->pointer = event.motion; break;
            case SDL_MOUSEWHEEL: device::wheel(event.wheel.y, parts_->pointer.x / 4.0, parts_->pointer.y / 4.0); break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
                device::touch(static_cast<int>(event.tfinger.fingerId), event.tfinger.x * 320.0,
                              event.tfinger.y * 180.0);
                break;
            case SDL_FINGERUP: device::untouch(static_cast<int>(event.tfinger.fingerId)); break;
            default: parts_->pad.event(event);
        }
    }
    SDL_ShowCursor(SDL_GetKeyboardFocus() ? SDL_DISABLE : SDL_ENABLE);  // seen by who works in another window
    // A gamepad does not keep the screen on, so the game does. But ten minutes after the last press nobody plays.
    constexpr Uint64 patience = 600'000;
    const bool plays = seen() && SDL_GetTicks64() - parts_->pressed < patience;
    plays ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    return true;
}
void Window::show(const std::uint32_t* picture) {
    SDL_UpdateTexture(parts_->texture, nullptr, picture, Screen::width * 4);
    SDL_SetTextureScaleMode(parts_->texture, even_pixels(parts_->renderer));
    SDL_RenderClear(parts_->renderer);
    SDL_RenderCopy(parts_->renderer, parts_->texture, nullptr, nullptr);
    SDL_RenderPresent(parts_->renderer);
}
bool Window::seen() const {
    return (SDL_GetWindowFlags(parts_->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) == 0;
}
void Window::full_screen(bool on) {
    SDL_Window* const it = parts_->window;
    const auto put = [it](const SDL_Rect& where) {
        SDL_SetWindowPosition(it, where.x, where.y);
        SDL_SetWindowSize(it, where.w, where.h);
        int x = 0, y = 0;
        SDL_GetWindowPosition(it, &x, &y);
        if (x != where.x || y != where.y)
            // the window has a frame after all: moves it by the size of the frame
            SDL_SetWindowPosition(it, 2 * where.x - x, 2 * where.y - y);
    };
    const auto place = [it] {
        SDL_Rect now;
        SDL_GetWindowPosition(it, &now.x, &now.y);
        SDL_GetWindowSize(it, &now.w, &now.h);
        return now;
    };
    int edge = 0, title = 0;
    SDL_Rect screen;
    // A window manager that gives windows no frame may not support full screen either. The game then moves and resizes
    // the window itself.
    if (on && SDL_GetWindowBordersSize(it, &title, &edge, nullptr, nullptr) == 0 && title + edge == 0 &&
        SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(it), &screen) == 0) {
        parts_->before = place();
        put(screen);
    }
    const SDL_Rect filled{parts_->moved.x, parts_->moved.y, place().w, place().h};
    SDL_SetWindowFullscreen(it, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!on && parts_->before.w > 0) put(std::exchange(parts_->before, {}));
    // The window goes back to where it was, even if that screen has been taken away. It then comes to the one that it
    // filled.
    if (const SDL_Rect now = place(); !on && !SDL_HasIntersection(&filled, &now))
        SDL_SetWindowPosition(it, filled.x + (filled.w - now.w) / 2, filled.y + (filled.h - now.h) / 2);
}

std::string language_of_system() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    const std::string language = locales && locales->language ? std::string(locales->language).substr(0, 2) : "en";
    SDL_free(locales);
    return language;
}
