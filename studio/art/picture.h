#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

// The palette of all pictures: ten ramps (rows of one colour) with five tones each, from 1, dark, to 5, light.
// clang-format off
enum Colour : std::uint16_t {
    clear,
    night1, night2, night3, night4, night5,
    steel1, steel2, steel3, steel4, steel5,
    red1, red2, red3, red4, red5,
    gold1, gold2, gold3, gold4, gold5,
    green1, green2, green3, green4, green5,
    blue1, blue2, blue3, blue4, blue5,
    violet1, violet2, violet3, violet4, violet5,
    earth1, earth2, earth3, earth4, earth5,
    skin1, skin2, skin3, skin4, skin5,
    teal1, teal2, teal3, teal4, teal5,
};
enum class Ramp { night, steel, red, gold, green, blue, violet, earth, skin, teal };
// clang-format on

// Numbers above teal5 mean these 50 colours again, 50 for each variant: glass, veil, sunny, shady, alight and others
// below.
constexpr int solid_colours = teal5;
constexpr Colour of(Ramp ramp, int tone) { return Colour(int(ramp) * 5 + (tone < 1 ? 1 : tone > 5 ? 5 : tone)); }
constexpr int opaque(int c) { return c == clear ? 0 : (c - 1) % solid_colours + 1; }
constexpr Ramp ramp(Colour c) { return Ramp((opaque(c) - 1) / 5); }
constexpr int tone(Colour c) { return (opaque(c) - 1) % 5 + 1; }
// The same colour, `steps` tones lighter; below 0 darker. Skin darker than its tone 1 becomes earth.
Colour lighter(Colour c, int steps = 1);
// See-through colours for shadows and beams: `glass` hides two thirds of what is behind it, `veil` one third.
constexpr Colour glass(Colour c) { return Colour(c + solid_colours); }
constexpr Colour veil(Colour c) { return Colour(c + 2 * solid_colours); }
// The same colour, a little lighter (`sunny`) or darker (`shady`), by less than one tone. For large areas such as
// floors, where a whole tone would be too much.
constexpr Colour sunny(Colour c) { return Colour(opaque(c) + 3 * solid_colours); }
constexpr Colour shady(Colour c) { return Colour(opaque(c) + 4 * solid_colours); }
// The same colour, which no night makes darker: a lit window, a lantern.
constexpr Colour alight(Colour c) { return Colour(opaque(c) + 5 * solid_colours); }
// thin() rounds `cover` to a multiple of 1 / cover_steps. Its colours have the numbers above before_thin.
constexpr int before_thin = 6 * solid_colours, cover_steps = 32;
// A see-through colour that hides so much of what is behind it: `cover` from 0, nothing, to 1, all.
constexpr Colour thin(Colour c, double cover) {
    const int level = int((cover < 0 ? 0 : cover > 1 ? 1 : cover) * cover_steps + 0.5);
    return level == 0 ? clear
                      : Colour(opaque(c) + (level == cover_steps ? 0 : before_thin + solid_colours * (level - 1)));
}
// dim() rounds `light` to a multiple of 1 / dim_steps. Its colours have the numbers above before_dim.
constexpr int before_dim = before_thin + solid_colours * (cover_steps - 1), dim_steps = 32;
constexpr int all_colours = before_dim + solid_colours * dim_steps;
// A colour between night2 (`light` 0) and this one (1), for the ground of panels and for what lies in little light.
constexpr Colour dim(Colour c, double light) {
    const int level = int((light < 0 ? 0 : light > 1 ? 1 : light) * dim_steps + 0.5);
    return level == 0 ? night2 : Colour(opaque(c) + before_dim + solid_colours * (level - 1));
}

struct Rgba {
    std::uint8_t red, green, blue, alpha;
};
Rgba rgba(Colour c);

// For a test that looks for untranslated words: if set, this string collects all words that are written into pictures.
inline thread_local std::string* words_painted = nullptr;

struct Picture {
    int width = 0, height = 0;
    std::vector<Colour> pixels;

    // Like those of Shape, Drawing and Family, the bodies of these stand in one file. Otherwise the compiler would make
    // them anew for each file that draws. For the same reason functions take lists in braces as they are.
    Picture();
    Picture(int width, int height, Colour fill = clear);
    Picture(const Picture&);
    Picture(Picture&&) noexcept;
    Picture& operator=(const Picture&);
    Picture& operator=(Picture&&) noexcept;
    ~Picture();

    bool has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    Colour at(int x, int y) const;
    void dot(int x, int y, Colour c);
    void rect(int x, int y, int w, int h, Colour c);
    void frame(int x, int y, int w, int h, Colour c);
    void line(int x0, int y0, int x1, int y1, Colour c);
    // Draws rows of text, a letter for each pixel. `key` has the colours of the letters; other letters draw nothing:
    // rows(4, 2, "  aa  \n abba \n  aa", {{'a', red3}, {'b', red5}})
    struct Key {
        char letter;
        Colour colour;
    };
    void rows(int x, int y, std::string_view text, const std::vector<Key>& key);
    void rows(int x, int y, std::string_view text, std::initializer_list<Key> key);
    void paste(const Picture& other, int x, int y);
    // Writes in the letters of menus, Face::small in letters.h. Returns the width in pixels.
    int write(int x, int y, std::string_view text, Colour c);
};

// Calls paint(x, y, colour) for each pixel of a picture that is made of letters, see Picture::rows().
void each_pixel(std::string_view rows, const std::vector<Picture::Key>& key,
                const std::function<void(int x, int y, Colour)>& paint);

Picture mirrored(const Picture&);
Picture fallen(const Picture&);  // turned to the left by 90 degrees: a standing person now lies, the head on the left
Picture enlarged(const Picture&, int times);
// Draws a line, one pixel wide, round everything in the picture. A second call adds a ring round the first.
void outline(Picture&, Colour = night1);
void recolour(Picture&, Ramp from, Ramp to);

// The picture as the bytes of a PNG file.
std::string png(const Picture&);
