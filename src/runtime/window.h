#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct SDL_Keysym;

// The window, the keyboard, the first gamepad and the touch screen.
class Window {
  public:
    // None if there can be no window; `problem` then says why.
    static std::unique_ptr<Window> open(const std::string& caption, std::string& problem);
    ~Window();
    bool events();                            // false once the player closes the window
    bool seen() const;                        // neither minimised nor hidden
    void show(const std::uint32_t* picture);  // pixels as in screen.h
    void full_screen(bool on);

  private:
    Window() = default;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
// The code of a key: the Latin letter that it writes, as the prompts on the screen name it. On a keyboard with other
// letters, such as a Russian one, the letter that a US keyboard has in this place.
int code_of(const SDL_Keysym& key);
std::string language_of_system();  // two letters, such as "es"
