// Large floor drawings: the rifts, and Silica with its mines.
#include <algorithm>

#include "stages.h"

namespace {
// ---- The rifts ----

// The last summit: a rock with sky on three sides, mountains far below.
Picture summit(const Sprite& s) {
    // Where the rock lies in the picture; below y = `sea` there are clouds.
    constexpr int left = 560, right = 976, top = 108, sea = 84;
    constexpr Colour bands[] = {night2, blue1, violet1, violet2, red2, red3, red4, gold4};
    constexpr int ends[] = {12, 26, 40, 52, 62, 70, 77, 400};
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        for (int y = 0; y < s.height; ++y) {
            int band = 0;
            while (y > ends[band] + int(1.6 * maths::sin(x * 0.05 + band * 1.9))) ++band;
            p.dot(x, y, bands[band]);
        }
        const int far = int(9 + 7 * maths::sin(x * 0.021) + 4 * maths::sin(x * 0.083 + 1) + 2 * maths::sin(x * 0.31));
        if (far > 0) p.rect(x, sea - far, 1, far, violet1);
        const int near = int(3 + 11 * maths::sin(x * 0.034 + 2) + 4 * maths::sin(x * 0.12));
        if (near > 0) p.rect(x, sea - near, 1, near, earth1);
        for (int y = sea; y < s.height; ++y) {  // clouds, lit at their upper side
            const double swell = maths::sin(x * 0.06 + y * 0.5) + maths::sin(x * 0.023 - y * 0.21);
            const int deep = (y - sea) / 34;
            p.dot(x, y,
                  swell > 1.25  ? (deep < 1   ? red4
                                   : deep < 2 ? red3
                                   : deep < 4 ? violet3
                                              : violet1)
                  : swell > 0.2 ? (deep < 2   ? violet2
                                   : deep < 4 ? violet1
                                              : night2)
                  : deep < 3    ? violet1
                  : deep < 4    ? night2
                                : night1);
        }
    }
    Dice dice(s.name);
    for (int i = 0; i < 170; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(34);
        p.dot(x, y, dice.pick(3) ? steel2 : steel5);
    }
    // The rock reaches some pixels beyond the place where one walks. Its edge is lit from behind.
    const auto beyond = [](int along, double turn) {
        return 14 + 8 * maths::sin(along * 0.04 + turn) + 4 * maths::sin(along * 0.11 + 2 * turn) +
               1.5 * maths::sin(along * 0.37);
    };
    for (int x = 0; x < s.width; ++x)
        for (int y = 0; y < s.height; ++y) {
            const double across = std::min(x - left + beyond(y, 1), right - x + beyond(y, 4)),
                         down = y - top + beyond(x, 2) / 3 + 2, corner = 0.7 * (across + down) - 5;
            const double in = std::min({across, down, corner});
            if (in >= 0) p.dot(x, y, in < 1 ? night1 : in < 2.5 ? earth5 : in < 4 ? earth4 : clear);
        }
    return p;
}

// Cogs and screws, half buried in the ground.
Picture screw_field(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto cog = [&](int left, int top, int size, int teeth) {
        for (int j = -size; j <= size; ++j)
            for (int i = -size * 2; i <= size * 2; ++i) {
                const double out = std::hypot(i / 1.55, j) / size, turn = maths::atan2(j, i / 1.55) / (2 * pi) + 1;
                const double rim = std::fmod(turn * teeth, 1) < 0.5 ? 1 : 0.84;
                const bool spoke = std::fabs(std::fmod(turn * 5, 1) - 0.5) < 0.11 / out;
                if (out > rim || (out > 0.3 && out < 0.64 && !spoke) || out < 0.12) continue;
                if (gone(left + i, top + j, 1.6)) continue;
                p.dot(left + i, top + j,
                      out > rim - 0.05                      ? night3
                      : out > 0.76 || (out > 0.24 && spoke) ? (i + 2 * j < 0 ? steel3 : steel2)
                                                            : steel1);
            }
    };
    cog(48, 34, 30, 14);
    cog(124, 52, 22, 11);
    cog(s.width - 23, 16, 14, 9);
    Dice dice(s.name);
    for (int i = 0; i < 56; ++i) {
        const int x = dice.pick(s.width - 10), y = dice.pick(s.height - 4), kind = dice.pick(4);
        if (p.at(x, y) != clear || p.at(x + 8, y + 2) != clear) continue;
        if (kind) {
            p.rect(x, y, 2, 3, steel3);
            p.rect(x + 2, y + 1, 5 + kind, 1, steel2);
            p.rect(x + 2, y + 2, 5 + kind, 1, earth1);
        } else {
            p.rect(x, y, 5, 3, steel2);
            p.rect(x + 2, y + 1, 1, 1, earth1);
            p.rect(x, y + 3, 5, 1, earth1);
        }
    }
    return p;
}

// A ring of kerbs between seven standing stones. A light goes from one stone to the next.
Picture seven_round(const Sprite& s) {
    Picture p(s.width, s.height);
    oval(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        const int part = int(turn * 7) % 7, ago = (s.frame - part + 7) % 7;
        const double in = std::fmod(turn * 7, 1);
        const auto kerb = [&](double size, double wide, int stones) {
            const double off = (size - out) / wide;
            if (off < 0 || off > 1) return;
            const double stone = std::fmod(turn * stones, 1);
            const bool groove = std::fabs(off - 0.5) < 0.15 && in > 0.06 && in < 0.94;
            if (stone < 0.08 || gone(x, y, 2.4)) return;
            p.dot(x, y,
                  groove       ? (ago == 0   ? teal5
                                  : ago == 1 ? teal4
                                             : teal2)
                  : off < 0.12 ? night2
                  : off > 0.9  ? night3
                  : off < 0.5  ? steel3
                               : steel2);
        };
        kerb(0.99, 0.12, 42);
        kerb(0.6, 0.13, 21);
    });
    return p;
}

// A spiral of old writing on the summit. Its signs light up one after the other, towards the middle.
Picture calling(const Sprite& s) {
    constexpr double apart = 17, sign = 13;
    Picture p(s.width, s.height);
    const double x0 = s.width / 2.0, y0 = s.height / 2.0, squeeze = double(s.width) / s.height;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = x + 0.5 - x0, v = (y + 0.5 - y0) * squeeze, far = std::hypot(u, v) / squeeze;
            const double turn = maths::atan2(v, u) / (2 * pi) + 0.5, wound = far / apart - turn;
            if (wound < 0.3 || far > y0 - 2) continue;
            const int whorl = int(wound);
            const double in = wound - whorl, along = (whorl + turn) * (whorl + turn) * pi * apart * squeeze * 0.72;
            if (in < 0.1) {
                p.dot(x, y, gone(x, y, 2.2) ? clear : earth1);
                continue;
            }
            const int word = int(along / sign), i = int(std::fmod(along, sign) / 2), j = int((in - 0.24) / 0.13);
            if (in < 0.24 || j > 4 || i > 4) continue;  // a sign is 5 x 5 dots
            if (!stroke(word, i, j) || lot(word, 9, 7) == 0) continue;
            const int ago = (word + s.frame * 3) % (3 * s.frames) / 3;
            p.dot(x, y, ago == 0 ? skin5 : ago == 1 ? skin4 : ago == 2 ? skin3 : earth1);
        }
    return p;
}

// Three lines of old writing, cut into the ground.
Picture old_lines(const Sprite& s) {
    constexpr int sign = 7, line = 9;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int row = y / line, word = 20 * (row + 3 * s.sibling) + x / sign, i = x % sign, j = y % line;
            if (i > 4 || j > 4 || lot(word, 9, 6) == 0 || !stroke(word, i, j)) continue;
            p.dot(x, y, skin4);
            p.dot(x, y + 1, earth1);
        }
    return p;
}

// A spiral of pebbles with five turns: everybody who has crossed the rift adds one.
Picture stone_spiral(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0 - 4, ry = s.height / 2.0 - 3;
    for (double turn = 1.2, far = 0; turn < 10 * pi; turn += 7 / std::max(8.0, far)) {
        far = rx * turn / (10 * pi);
        const int number = int(turn * 40), wide = 3 + lot(number, 1, 3);
        const int x = int(s.width / 2.0 + far * maths::cos(turn)),
                  y = int(s.height / 2.0 + far * ry / rx * maths::sin(turn));
        const Colour c = lot(number, 2, 9) == 0 ? gold3 : lot(number, 3, 3) ? steel3 : steel4;
        p.rect(x, y + 1, wide + 1, 2, earth1);
        p.rect(x, y, wide, 2, lighter(c, -1));
        p.rect(x, y, wide - 1, 1, c);
    }
    return p;
}

// ---- Silica and its mines ----

// A turntable, where all rails of the mine meet.
Picture turntable(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.width / 2.0, y0 = s.y;
    const auto rails = [&](const Way& way, bool on_disc) {
        way.on(p, 11, [&](int x, int y, double off, double along) {
            const double far = std::hypot((x + 0.5 - x0) / 62, (y + 0.5 - y0) / 40),
                         rail = std::fabs(std::fabs(off) - 6);
            if ((far < 1) != on_disc) return;
            if (rail < 1.2)
                p.dot(x, y, rail < 0.6 ? steel3 : steel1);
            else if (!on_disc && std::fmod(along, 9) < 4)
                p.dot(x, y, earth1);
        });
    };
    const Way across({{0, y0}, {double(s.width), y0}}), north({{x0, 0}, {x0, y0}});
    rails(across, false);
    rails(north, false);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double out = std::hypot((x + 0.5 - x0) / 62, (y + 0.5 - y0) / 40);
            if (out > 1) continue;
            const int plank = (x + 2 * y) / 14;
            p.dot(x, y,
                  out > 0.97              ? night1
                  : out > 0.9             ? (lot(x / 7, y / 7, 4) ? steel1 : steel3)
                  : out > 0.87            ? night1
                  : (x + 2 * y) % 14 == 0 ? earth2
                  : lot(plank, 1, 3)      ? earth3
                                          : earth4);
        }
    rails(across, true);
    return p;
}

// Glowing roots that grow out of the red core. Light beats in them.
void roots(Picture& p, const std::vector<std::vector<Point>>& all, double thick, double beat) {
    const auto vein = [&](double wide, auto colour) {
        for (const auto& turns : all) {
            double length = 0;
            for (std::size_t i = 1; i < turns.size(); ++i)
                length += std::hypot(turns[i].x - turns[i - 1].x, turns[i].y - turns[i - 1].y);
            const double from = std::min(thick, 2 + length / 60) / thick;  // short roots are thin from their beginning
            Way(turns).on(p, 6, [&](int x, int y, double off, double along) {
                const double half = wide * from * (1 - 0.8 * along / length) + 0.5 * maths::sin(along * 0.3);
                if (std::fabs(off) < half) p.dot(x, y, colour(along));
            });
        }
    };
    vein(thick, [](double) { return earth1; });
    vein(thick * 0.52, [](double) { return gold1; });
    vein(thick * 0.24, [&](double along) { return std::fmod(along / 90 - beat + 4, 1) < 0.25 ? gold4 : gold2; });
}
Picture core_roots(const Sprite& s) {
    Picture p(s.width, s.height);
    roots(p,
          {{{190, 0}, {176, 60}, {204, 110}, {180, 170}, {196, 250}, {190, 330}},
           {{180, 30}, {110, 50}, {90, 100}, {24, 124}},
           {{190, 20}, {270, 40}, {300, 90}, {376, 100}},
           {{196, 104}, {140, 130}, {110, 176}},
           {{200, 112}, {260, 130}, {290, 180}},
           {{120, 48}, {70, 40}, {20, 60}},
           {{280, 50}, {330, 40}, {384, 44}}},
          5, s.phase());
    return p;
}

// Rugs in front of the market's stalls.
Picture market_rugs(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr Colour cloths[][2] = {{teal2, teal3}, {earth4, teal2}, {violet1, gold2}};
    constexpr int apart = 60, wide = 50;
    for (int i = 0; i * apart + wide <= s.width; ++i) {
        const auto& [cloth, pattern] = cloths[i % 3];
        const int left = i * apart;
        p.rect(left, 0, wide, s.height, night2);
        p.rect(left + 1, 1, wide - 2, s.height - 2, cloth);
        p.frame(left + 3, 3, wide - 6, s.height - 6, pattern);
        for (int x = 8; x < wide - 7; ++x)
            for (int y = 5; y < s.height - 5; ++y)
                if (const int off = std::abs((x - 8) % 11 - 5) + std::abs(y - s.height / 2); off == 4 || off == 1)
                    p.dot(left + x, y, pattern);
        for (int y = 1; y < s.height; y += 2) {
            p.dot(left - 1, y, pattern);
            p.dot(left + wide, y, pattern);
        }
    }
    return p;
}

// ---- Things that move ----

// Sparks that rise in warm air.
Picture embers(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 9; ++i) {
        const int x = 8 + dice.pick(s.width - 16), late = dice.pick(s.frames), speed = 3 + dice.pick(3);
        const int age = (s.frame + late) % s.frames, y = s.height - 3 - age * speed;
        if (y < 0) continue;
        const int sway = int(3 * maths::sin(age * 0.6 + i));
        const Colour c = age < s.frames / 3 ? gold5 : age < s.frames * 2 / 3 ? gold4 : red5;
        p.rect(x + sway, y, age < s.frames / 2 ? 2 : 1, 1, c);
    }
    return p;
}

// Clothes on a washing line, in the wind.
Picture washing(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr Colour cloths[] = {steel5, teal3, gold4, steel4, violet3, earth5, teal4, steel5};
    for (int x = 0; x < s.width; ++x) {
        const double u = 2.0 * x / s.width - 1;
        p.dot(x, 1 + int(5 * (1 - u * u)), earth5);
    }
    for (int i = 0; i * 14 + 16 < s.width; ++i) {
        const int left = 5 + i * 14, kind = lot(i, int(s.name.size()) + s.sibling, 3), wide = kind ? 9 : 7;
        const double u = 2.0 * (left + 4) / s.width - 1;
        const int top = 2 + int(5 * (1 - u * u)), length = kind == 1 ? 12 : 9;
        const Colour c = cloths[(i + 3 * s.sibling) % 8];
        for (int y = 0; y < length; ++y) {
            const int lean = int(std::lround(y * 0.22 * s.wave(i * 0.7)));
            const int from = left + lean, gap = kind == 2 && y > 3 ? 2 : 0;  // a gap between the legs of trousers
            p.rect(from - 1, top + y, wide + 2, 1, night1);
            p.rect(from, top + y, wide, 1, c);
            p.rect(from + wide - 1, top + y, 1, 1, lighter(c, -1));
            if (gap) p.rect(from + wide / 2, top + y, 1, 1, night1);
            if (kind == 1 && y < 3) {
                p.rect(from - 3, top + y + 1, 2, 2, c);
                p.rect(from + wide + 1, top + y + 1, 2, 2, c);
            }
        }
    }
    return p;
}

const Family depths({{"prop_floor_turntable", turntable},
                     {"prop_floor_summit_sky", summit},
                     {"prop_floor_screw_field", screw_field},
                     {"prop_floor_seven_round", faded(seven_round)},
                     {"prop_floor_calling", faded(calling)},
                     {"prop_floor_old_lines", old_lines},
                     {"prop_floor_red_roots", faded(core_roots)},
                     {"prop_floor_market_rugs", market_rugs},
                     {"prop_floor_stone_spiral", stone_spiral},
                     {"prop_over_embers", embers},
                     {"prop_washing_line", washing}});
}
