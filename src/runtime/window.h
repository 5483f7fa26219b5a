#pragma once
#include <memory>
#include <string>

class Painter;
struct SDL_Keysym;

// The window, the keyboard, the first gamepad and the touch screen.
class Window {
  public:
    static std::unique_ptr<Window> open(const std::string& caption,
                                        std::string& problem);  // none: the problem says why
    ~Window();
    bool events();      // false once the player closes the window
    bool seen() const;  // neither minimised nor hidden
    void show(const Painter& painter);
    void full_screen(bool on);

  private:
    Window() = default;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
// Of the letter that a key writes, as the prompts name it. Where it writes none of ours, say in Russian, of its place.
int code_of(const SDL_Keysym& key);
std::string language_of_system();  // two letters, such as "es"
