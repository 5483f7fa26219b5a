// What drifts in the air of a place: content/tiles/air.tsv says where and how.
#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>
#include <vector>

#include "registry.h"
#include "runtime/maths.h"

namespace {
Ramp named(const Sprite& s) {
    constexpr std::pair<std::string_view, Ramp> names[] = {
        {"gold", Ramp::gold},   {"teal", Ramp::teal}, {"violet", Ramp::violet}, {"steel", Ramp::steel},
        {"earth", Ramp::earth}, {"red", Ramp::red},   {"skin", Ramp::skin},     {"blue", Ramp::blue}};
    for (const auto& [name, ramp] : names)
        if (s.says(name)) return ramp;
    return Ramp::green;
}

// A leaf that turns over as it flies: seen from above, from the side, from below.
Picture leaf(const Sprite& s) {
    static constexpr std::string_view turns[] = {" bb \nabbb\n aa ", "  b \n bb \naa  ", "    \nabbb\n    ",
                                                 "a   \n cc \n  cc", " cc \ncccc\n ca ", " a  \n cc \n c  "};
    const Ramp r = named(s);
    Picture p(s.width, s.height);
    p.rows(0, 0, turns[s.frame % 6], {{'a', of(r, 2)}, {'b', of(r, 4)}, {'c', of(r, 3)}});
    return p;
}

// Cools down as it rises.
Picture ember(const Sprite& s) {
    Picture p(s.width, s.height);
    const double age = s.phase();
    p.dot(0, 0, age < 0.3 ? gold5 : age < 0.55 ? gold4 : age < 0.8 ? red5 : red3);
    if (age < 0.4) p.dot(0, 1, age < 0.2 ? gold4 : red4);
    return p;
}

// A grain in a faint glow. A picture of one pixel is the grain alone.
Picture mote(const Sprite& s) {
    Picture p(s.width, s.height);
    const Colour c = of(named(s), 5);
    const int middle = s.width / 2;
    p.rect(0, middle, s.width, 1, thin(of(named(s), 4), 0.4));
    p.rect(middle, 0, 1, s.height, thin(of(named(s), 4), 0.4));
    p.dot(middle, middle, c);
    return p;
}
// It lights up three times.
Picture firefly(const Sprite& s) { return s.frame % 8 < 5 ? mote(s) : Picture(s.width, s.height); }

// A drop that falls from the roof, and the ring it makes.
Picture drip(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.width / 2, ground = s.height - 3, falls = s.frames * 5 / 8;
    if (s.frame < falls) {
        const int y = (ground - 3) * s.frame * s.frame / (falls * falls);
        p.rect(middle, y, 1, 1 + 3 * s.frame / falls, blue5);
        return p;
    }
    const int wide = 1 + s.frame - falls;
    const Colour c = s.frame < s.frames - 2 ? glass(blue5) : veil(blue5);
    for (const int side : {-1, 1}) p.rect(middle + side * std::min(wide, middle), ground, 1, 1, c);
    if (wide > 1) {
        p.rect(middle - wide + 2, ground - 1, 2 * wide - 3, 1, c);
        p.rect(middle - wide + 2, ground + 1, 2 * wide - 3, 1, c);
    } else {
        p.dot(middle - 1, ground - 2, blue5);
        p.dot(middle + 1, ground - 2, blue5);
    }
    return p;
}

// A flat wisp, denser in the middle.
Picture mist(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int layer = 0; layer < 3; ++layer)
        for (int y = 0; y < s.height; ++y) {
            const double up = 2.0 * (y + 0.5) / s.height - 1, left = 1 - up * up - 0.28 * layer;
            if (left <= 0) continue;
            const int wide = static_cast<int>(s.width * 0.85 * std::sqrt(left) * (1 - 0.2 * layer)),
                      aside = static_cast<int>(s.width * 0.07 * maths::sin(y * 1.3 + layer));
            p.rect((s.width - wide) / 2 + aside, y, wide, 1, thin(of(named(s), 5), 0.07 + 0.06 * layer));
        }
    return p;
}

Picture bubble(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto key = std::vector<Picture::Key>{{'a', glass(of(named(s), 4))}, {'b', of(named(s), 5)}};
    if (s.frame == s.frames - 1)
        p.rows(0, 0, "a  a\n    \n    \na  a", key);
    else if (s.frame > s.frames / 3)
        p.rows(0, 0, " aa \nab a\na  a\n aa ", key);
    else
        p.rows(1, 1, "ba\naa", key);
    return p;
}

// Blades that a gust lays over, light side up.
Picture blades(const Sprite& s) {
    const double bent = maths::sin(pi * (s.phase() + 0.5 / s.frames));
    const Ramp r = named(s);
    Picture p(s.width, s.height);
    for (int i = 0; i < 4; ++i) {
        const int x = 1 + i * 4 + i % 2, y = s.height - 1 - (i * 5 % 3), tip = int(bent * 2 + 0.5);
        p.dot(x, y, of(r, 3));
        p.dot(x + tip / 2, y - 1, of(r, 4));
        p.dot(x + tip, y - 2, of(r, 5));
    }
    return p;
}
// Dust that the wind drives along the ground.
Picture streak(const Sprite& s) {
    Picture p(s.width, s.height);
    const Ramp r = named(s);
    const int moved = s.frame % 2 * 3;
    p.rect(4 + moved, 0, s.width / 3, 1, thin(of(r, 5), 0.3));
    p.rect(moved, 1, s.width - 6, 1, thin(of(r, 5), 0.5));
    p.rect(9 - moved, 2, s.width / 4, 1, thin(of(r, 5), 0.3));
    return p;
}

// The light back of a wave, seen from above.
Picture wave(const Sprite& s) {
    Picture p(s.width, s.height);
    const Ramp r = named(s);
    const int bent = s.frame % 2;
    p.rect(s.width / 4 + bent, 0, s.width / 2, 1, thin(of(r, 5), 0.5));
    p.rect(0, 1, s.width, 1, thin(of(r, 5), 0.7));
    p.rect(s.width / 3 - 2 * bent, 2, s.width / 3, 1, thin(of(r, 5), 0.5));
    return p;
}

// The shadow of a cloud that passes.
Picture cloud(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    constexpr int puffs = 14;
    for (int puff = 0; puff < puffs; ++puff) {
        const double along = double(puff) / (puffs - 1), bulge = maths::sin(pi * along);
        const double high = s.height * (0.1 + 0.14 * bulge), wide = 1.5 * high;
        const double x = wide + (s.width - 2 * wide) * along;
        const double y = s.height * (0.5 + dice.between(-0.26, 0.26) * bulge);
        for (int row = std::max(0, int(y - high)); row < std::min<double>(s.height, y + high); ++row) {
            const double up = (row - y) / high, half = wide * std::sqrt(std::max(0.0, 1 - up * up));
            for (int i = std::max(0, int(x - half)); i < std::min<double>(s.width, x + half); ++i)
                p.dot(i, row, thin(night1, 0.14));
        }
    }
    return p;
}

const Family air({{"spr_air_leaf_*", leaf},
                  {"spr_air_ember", ember},
                  {"spr_air_mote_*", mote},
                  {"spr_air_grain_*", mote},
                  {"spr_air_firefly_*", firefly},
                  {"spr_air_drip", drip},
                  {"spr_air_mist_*", mist},
                  {"spr_air_bubble_*", bubble},
                  {"spr_air_blades_*", blades},
                  {"spr_air_streak_*", streak},
                  {"spr_air_wave_*", wave},
                  {"spr_air_cloud", cloud}});
}
