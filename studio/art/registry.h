#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "shapes.h"

// One picture of the catalogue, to be drawn: frame `frame` of `frames`, its size and its origin.
struct Sprite {
    std::string name;
    int frames = 1, width = 0, height = 0, x = 0, y = 0;
    int frame = 0;

    double phase() const { return double(frame) / frames; }  // 0 in the first frame, up to 1 (never reached)
    double wave(double ahead = 0) const;  // swings between -1 and 1, once in all frames; `ahead` in radians
    bool says(std::string_view word) const;                  // "zx": is it one of the name's words, between _ ?
    int number() const;                                      // the last number in the name, else 0
    // An empty drawing with this size and origin. With a height, places are scaled so that a drawing
    // that high (and, if given, that wide) just fits.
    Drawing drawing(double high = 0, double wide = 0) const;
};

// Who draws what. One of these in each file of a family, outside all functions:
//     const Family slimes("slimes", {{"spr_slime_*", draw_slime}, {"spr_slime_king", draw_king}});
// `*` stands for anything. Of several that fit, the one with the most letters of its own draws; if it
// hands back an empty picture, the next one is asked.
struct Family {
    struct Row {
        std::string pattern;
        std::function<Picture(const Sprite&)> draw;
    };
    Family(std::string name, std::vector<Row> rows);
};

struct Drawn {
    Picture picture;
    std::string family;
};
Drawn draw(const Sprite&);
bool fits(std::string_view name, std::string_view pattern);
std::vector<std::string> patterns();  // of all families

// Variety that is always the same for the same words.
class Dice {
  public:
    explicit Dice(std::string_view words);
    int pick(int sides);  // 0 up to sides - 1
    double between(double low, double high);

  private:
    std::uint64_t state;
};
