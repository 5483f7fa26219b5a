#pragma once
#include <pixman.h>

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/catalogue.h"

// Letters from a sprite, one frame each, as wide as their ink; what the sprite lacks comes from a font file.
class Font {
  public:
    struct Glyph {
        pixman_image_t* image = nullptr;
        int width = 0, height = 0;  // of the picture
        double left = 0, top = 0, advance = 0;
        double pixel = 1;  // how large one of the picture's is
    };
    struct Source {
        Sprite sprite = {};
        std::u32string letters;  // frame by frame
        Sprite spare = {};       // has what the first one lacks; kana stand there as in the file
        std::u32string spare_letters;
        std::string file;                          // for all other letters
        int size = 8, drop = 0;                    // pixels; how far the letters are moved down
        double sprite_pixel = 1, spare_pixel = 1;  // of their letters, if one of the file is 1
        double unit = 1;                           // so large is that one before the text is scaled
        double gap = 1, space = 3, line = 8;
        bool coloured = false;  // letters with light and outline of their own
    };
    explicit Font(Source source);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    const Glyph& glyph(char32_t letter) const;
    bool has(char32_t letter) const;
    double line() const { return source_.line * source_.unit; }
    double unit() const { return source_.unit; }
    bool coloured() const { return source_.coloured; }
    double width(std::string_view text) const;  // of its longest line
    std::vector<std::string> wrap(std::string_view text, double width) const;

  private:
    std::pair<Sprite, int> frame_of(char32_t letter) const;
    Glyph from_file(char32_t letter) const;
    Source source_;
    void* file_ = nullptr;
    mutable std::map<char32_t, Glyph> glyphs_;
};
std::u32string letters_of(std::string_view utf8);
std::string utf8(std::u32string_view letters);
