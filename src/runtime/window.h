#pragma once
#include <memory>
#include <string>

class Painter;

// The window, the keyboard, the first gamepad and the touch screen.
class Window {
  public:
    static std::unique_ptr<Window> open(const std::string& caption,
                                        std::string& problem);  // none: the problem says why
    ~Window();
    bool events();  // false once the player closes the window
    void show(const Painter& painter);
    void full_screen(bool on);

  private:
    Window() = default;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
std::string language_of_system();  // two letters, such as "es"
