#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/gait.h"
#include "shapes.h"

enum Tier { base, ex, zx };  // the three versions of each enemy
constexpr Ramp ramp(gait::Fire colour) {
    constexpr Ramp ramps[] = {Ramp::red,    Ramp::gold,  Ramp::green, Ramp::blue,
                              Ramp::violet, Ramp::earth, Ramp::steel, Ramp::teal};
    return ramps[colour];
}

// One frame of a sprite that is to be drawn: its number `frame` of `frames`, its size and its origin in pixels.
struct Sprite {
    std::string name;
    int frames = 1, width = 0, height = 0, x = 0, y = 0;
    int frame = 0;
    Gait gait = Gait::none;  // the pictures that follow the frames
    int sibling = 0;         // 1 to 3: another thing of this kind, which looks a little different (Gait::siblings)
    gait::Fire fire = gait::orange;  // the colour of what bursts (Gait::bursts)

    double phase() const { return double(frame) / frames; }  // 0 in the first frame, up to 1 (never reached)
    double wave(double ahead = 0) const;     // a sine from -1 to 1, one period over all frames; `ahead`: radians
    bool says(std::string_view word) const;  // says("zx"): does the name, cut at each _, have this word?
    Tier tier() const;                       // of an enemy, by its name
    int number() const;                      // the last number in the name, 0 if it has none
    Sprite picture(int which) const;         // to draw this picture of its strip
    // An empty drawing with this sprite's size and origin. `high`, `wide`: the size in which the caller draws; the
    // drawing is then scaled to fit the sprite. 0: not scaled.
    Drawing drawing(double high = 0, double wide = 0) const;
};

// Tells which function draws which sprites. Each file that draws has one of these, outside all functions:
//     const Family slimes({{"spr_slime_*", draw_slime}, {"spr_slime_king", draw_king}});
// `*` stands for any letters. Of several patterns that fit a name, the one with the most letters of its own wins. If
// its function returns an empty picture, the next pattern's function is asked.
struct Family {
    struct Row {
        std::string pattern;
        std::function<Picture(const Sprite&)> draw;
        Row(const char* pattern, Picture (*draw)(const Sprite&));
        Row(std::string pattern, std::function<Picture(const Sprite&)> draw);
        Row(const Row&);
        ~Row();
    };
    Family(std::initializer_list<Row> rows, const char* file = __builtin_FILE());
    Family(const std::vector<Row>& rows, const char* file = __builtin_FILE());
};

struct Drawn {
    Picture picture;
    std::string file;  // whose family has drawn it, such as "props_small"
};
Drawn draw(const Sprite&);
Picture unclaimed(const Sprite&);  // for a sprite that no family draws
// A sprite with its size and origin from content/sprites/catalogue.tsv: found by its name, or read from one row.
Sprite catalogued(std::string_view name, int frame = 0);
Sprite catalogued(const std::vector<std::string>& row);
// Paints the first frame of another sprite, with its origin at (x, y).
void seat(Picture& onto, std::string_view sprite, int x, int y);
bool fits(std::string_view name, std::string_view pattern);
std::vector<std::string> patterns();  // the patterns of all families, such as "spr_slime_*"

// Dice that always roll the same for the same words, so that a picture never changes.
class Dice {
  public:
    explicit Dice(std::string_view words);
    int pick(int sides);  // from 0 up to sides - 1
    double between(double low, double high);

  private:
    std::uint64_t state;
};
