#pragma once
#include <pixman.h>

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/catalogue.h"

// A font. Its letters are the frames of a sprite, as wide as what is drawn there; letters that the sprite lacks come
// from a font file.
class Font {
  public:
    struct Glyph {
        pixman_image_t* image = nullptr;
        int width = 0, height = 0;  // of `image`, in its own pixels
        double left = 0, top = 0, advance = 0;
        double pixel = 1;  // how large a pixel of `image` is drawn, compared with a pixel of the font file
    };
    struct Source {
        Sprite sprite = {};
        std::u32string letters;  // of the sprite, in the order of its frames
        // A second sprite, with letters that the first one lacks. Its Japanese letters are placed and spaced like those
        // of the font file.
        Sprite spare = {};
        std::u32string spare_letters;
        std::string file;        // the font file, for all other letters
        int size = 8, drop = 0;  // px: size of the font file's letters; how far all letters are moved down
        // how large a pixel of each sprite is drawn, compared with a pixel of the font file
        double sprite_pixel = 1, spare_pixel = 1;
        double unit = 1;  // size of the file's pixels on the screen, before the text is scaled
        double gap = 1, space = 3, line = 8;
        bool coloured = false;  // the sprite's letters keep their own colours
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
    double width(std::string_view text) const;  // of the longest line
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
