// Pictures that fill the whole screen in great scenes of the story.
#include <algorithm>
#include <cmath>
#include <tuple>

#include "panels.h"
#include "stages.h"
#include "strikes.h"

namespace {
// ---- Zorar's dreams ----
// The street of which a voice tells her: all have gone in to eat. She kneels before the moon, and her scarf leads to an
// open door. In the second dream it is late, the lamps burn, and the scarf leads to a barred window below the ground.
constexpr int street = 80, middle = 160;  // y of the street's far end; x of the moon and of Zorar

struct House {
    int x, foot, wide, walls, roof;
};
constexpr House houses[] = {{98, 81, 25, 15, 10},  {199, 81, 27, 17, 9},  {56, 87, 45, 25, 17},
                            {220, 87, 47, 24, 19}, {-14, 97, 74, 41, 27}, {262, 97, 76, 43, 25}};
constexpr int door = 39;  // x of the door, or of the barred window, in the house on the left

void night_window(Picture& p, int x, int y, int size, bool lit, int guests) {
    p.rect(x - 1, y - 1, size + 2, size + 2, night2);
    p.rect(x, y, size, size, lit ? gold4 : blue1);
    p.rect(x, y, size, size / 5, lit ? gold3 : night2);
    const int head = std::max(2, size / 4);
    for (int i = 0; lit && i < guests; ++i) {  // heads and shoulders of those who sit at the table
        const int at = x + 1 + i * (size - head - 2);
        p.rect(at, y + size - 2 * head, head, head, earth2);
        p.rect(at - 1, y + size - head, head + 2, head, earth2);
    }
    p.rect(x + size / 2, y, 1, size, night2);
    p.rect(x - 1, y + size + 1, size + 2, 1, violet3);
}
void house_at_night(Picture& p, const House& h, bool late) {
    const bool left = h.x < middle;  // the moon shines on the side that looks to the middle
    const int eaves = h.foot - h.walls, chimney = h.x + h.wide * (left ? 2 : 3) / 5, thick = h.wide / 12 + 2;
    for (int i = 0; h.wide > 30 && i < 34; ++i) {  // smoke
        const double sway = 2.5 * maths::sin(i * 0.3 + h.x);
        const int x = chimney + (late ? i : int(sway)), y = eaves - h.roof - 7 - (late ? int(i * 0.2 + sway * 0.6) : i);
        if (i < 20 || i % 3)
            p.rect(x, y, std::max(1, thick - i / 9), late ? std::max(1, thick - 1 - i / 9) : 1, violet2);
    }
    p.rect(chimney, eaves - h.roof - 5, thick, 12, violet1);
    p.rect(chimney - 1, eaves - h.roof - 6, thick + 2, 2, violet2);
    for (int row = 0; row < h.roof; ++row) {
        const int inset = (h.roof - row) * 2 / 5, from = h.x - 2 + inset, wide = h.wide + 4 - 2 * inset;
        p.rect(from, eaves - h.roof + row, wide, 1, row == 0 ? violet4 : row % 5 == 4 ? violet1 : violet2);
        p.rect(left ? from + wide - 2 : from, eaves - h.roof + row, 2, 1, violet4);
    }
    p.rect(h.x, eaves, h.wide, h.walls, violet1);
    p.rect(left ? h.x + h.wide - 1 : h.x, eaves, 1, h.walls, violet3);
    p.rect(h.x - 2, eaves, h.wide + 4, 1, violet3);
    p.rect(h.x - 2, eaves + 1, h.wide + 4, 1, night2);
    p.rect(h.x, h.foot - 1, h.wide, 1, night2);
    const int size = h.wide / 6 + 1, step = h.wide / 3;
    for (int i = 0; i < (h.x < 0 ? 2 : 3); ++i)
        night_window(p, h.x + step / 2 - size / 2 + i * step, eaves + h.walls / 4, size, !late || i == h.wide % 3,
                     1 + i % 2);
}
// Warm light on all that is painted there already.
void warm(Picture& p, Point at, double wide, double high) {
    for (int y = int(at.y - high); y <= at.y + high; ++y)
        for (int x = int(at.x - wide); x <= at.x + wide; ++x) {
            const double out = std::hypot((x - at.x) / wide, (y - at.y) / high);
            const Colour c = p.at(x, y);
            if (out >= 1 || c == clear || ramp(c) == Ramp::gold) continue;
            p.dot(x, y, out < 0.7 ? of(Ramp::skin, tone(c) + (out < 0.42)) : of(Ramp::violet, tone(c) + 1));
        }
}
void street_lamp(Picture& p, int x, int foot, bool burns) {
    if (burns) {
        warm(p, {double(x), foot - 34.0}, 17, 15);
        warm(p, {double(x), double(foot)}, 30, 7);
    }
    p.rect(x - 1, foot - 30, 2, 30, night1);
    p.rect(x - 3, foot - 2, 6, 2, night1);
    p.rect(x - 4, foot - 39, 8, 10, night1);
    p.rect(x - 2, foot - 37, 4, 6, burns ? gold5 : blue1);
}
void scarf(Picture& p, Point from, Point to, double waves) {
    constexpr int steps = 70;
    for (int i = 0; i <= steps; ++i) {
        const double way = double(i) / steps, far = maths::sin(way * pi);
        const int x = int(from.x + (to.x - from.x) * way),
                  y = int(from.y + (to.y - from.y) * way + 5 * far * maths::sin(way * waves * 2 * pi));
        p.rect(x, y + 2, 2, 2, red1);
        p.rect(x, y, 2, 3, i % 9 < 2 ? red2 : red3);
        p.rect(x, y, 2, 1, i % 9 < 2 ? red3 : red4);
    }
}
Picture dream_street(const Sprite& s, bool late, int lamps_burn) {
    const int feet = late ? 106 : 90;  // where Zorar kneels
    Picture p(s.width, s.height, night1);
    for (int x = 0; x < s.width; ++x)
        for (const auto& [from, colour] : {std::pair(18, night2), std::pair(40, blue1), std::pair(62, violet1)})
            p.rect(x, from + int(3 * maths::sin(x * 0.027 + from) + 2 * maths::sin(x * 0.061)), 1, s.height, colour);
    Dice dice("dream");
    for (int i = 0; i < 80; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(62);
        if (i % 9 == 0) glint(p, x, y, 1, violet3);
        p.dot(x, y, i % 3 ? violet3 : violet5);
    }
    Drawing moon(s.width, s.height, {double(middle), 47});
    moon.part(edgeless(violet1), ellipse(0, 0, 54, 54));
    moon.part(edgeless(violet2), ellipse(0, 0, 42, 42));
    moon.part(edgeless(violet4), ellipse(0, 0, 33, 33));
    moon.part(edgeless(violet5), ellipse(-1.5, -1.5, 31, 31));
    for (const auto& [x, y, r] : {std::tuple(-13, -12, 6), {9, -19, 4}, {18, -5, 5}, {-20, 4, 4}, {2, -6, 3}})
        moon.part(edgeless(violet4), ellipse(x, y, r, r * 0.8));
    p.paste(moon.picture, 0, 0);
    for (int row = 0, y = street; y < s.height; ++row) {  // cobbles, larger near the viewer; a lane of them shines
        const int high = 2 + row / 5, wide = 5 + row / 2;
        for (int x = -lot(row, 3, wide); x < s.width; x += wide) {
            const double out = (std::fabs(x + wide / 2.0 - middle) + lot(row, x, 25) - 12) / (15 + 0.55 * (y - street));
            constexpr Colour stones[] = {violet3, violet2, violet1, blue1, night2};
            const int dark = out < 1 ? 0 : out < 1.9 ? 1 : out < 3 ? 2 : 3;
            p.rect(x, y, wide, high, stones[dark + 1]);
            p.rect(x, y, wide - 1, high - 1, stones[dark]);
            if (out < 0.8 && lot(x, row, 3) == 0) p.rect(x, y, wide - 1, 1, violet4);
        }
        y += high;
    }
    for (const House& one : houses) house_at_night(p, one, late);
    const int foot = houses[4].foot;
    if (late) {  // the window of a cellar, with bars and a light behind them
        p.rect(door - 3, foot - 9, 19, 9, night1);
        p.rect(door - 1, foot - 7, 15, 6, teal3);
        p.rect(door - 1, foot - 4, 15, 3, teal4);
        for (int bar = 0; bar < 15; bar += 4) p.rect(door + bar, foot - 8, 1, 8, night1);
    } else {
        p.rect(door - 2, foot - 26, 15, 26, night1);
        p.rect(door, foot - 24, 11, 24, gold4);
        p.rect(door, foot - 24, 11, 3, gold3);
        p.rect(door + 2, foot - 18, 3, 18, gold5);
        for (int y = 0; y < 8; ++y) p.rect(door - y, foot + y, 11 + 3 * y, 1, y < 4 ? gold2 : earth2);
    }
    for (const int lamp : {0, 1}) street_lamp(p, 108 + 104 * lamp, 97, lamp < lamps_burn);
    Drawing shadow(s.width, s.height, {double(middle), double(feet)});
    shadow.part(edgeless(violet1), ellipse(-1, 4, 13, 7) + ellipse(1, 15, 8, 7) + ellipse(-9, 14, 4, 8, 20));
    p.paste(shadow.picture, 0, 0);
    scarf(p, {middle - 8.0, feet - 4.0}, {door + 6.0, foot + 1.0}, late ? 2.5 : 2);
    return p;
}
Picture dream(const Sprite& s) {
    const bool late = s.name.back() == '2';
    return dream_street(s, late, late ? 2 : 0);
}
// One of the lamps of the first dream, and its light on the street, to be laid over the dark street.
Picture dream_lamp(const Sprite& s) {
    const Picture dark = dream_street(s, false, s.frame), lit = dream_street(s, false, s.frame + 1);
    return painted(s, [&](int x, int y) { return lit.at(x, y) == dark.at(x, y) ? clear : lit.at(x, y); });
}

// ---- The station falls towards the moon ----

// The moon, so near that it fills the lower part of the view.
void near_moon(Picture& p) {
    constexpr double r = 760, cx = 400, top = 200;
    const auto edge = [](double x) { return top + r - std::sqrt(r * r - (x - cx) * (x - cx)); };
    for (int x = 0; x < p.width; ++x) {
        const int from = int(edge(x));
        const double fire = 1 - std::abs(x - 190) / 170.0;  // it shines on the ground below
        for (int y = from; y < p.height; ++y) {
            const int deep = y - from + int(3 * maths::sin(x * 0.05) + 2 * maths::sin(x * 0.017 + y * 0.1));
            p.dot(x, y,
                  y < from + 2           ? (fire > 0 ? red5 : steel5)
                  : y < from + 9 * fire  ? red4
                  : y < from + 20 * fire ? earth3
                  : deep < 8             ? steel3
                  : deep < 24            ? steel1
                  : deep < 60            ? night5
                                         : night4);
        }
    }
    Dice dice("craters");
    for (int i = 0; i < 30; ++i) {  // flatter and closer together towards the horizon
        const double way = (i + 6) / 36.0, wide = 6 + 46 * way * dice.between(0.4, 1), x = dice.between(0, p.width),
                     y = edge(x) + 14 + 140 * way * way;
        constexpr Colour tones[] = {night3, night4, night5, steel1, steel3};
        const auto ground = std::ranges::find(tones, p.at(int(x), int(y)));
        if (ground == std::begin(tones) || ground >= std::end(tones) - 1) continue;
        Drawing d(p.width, p.height, {x, y});
        d.part(edgeless(ground[1]), ellipse(0, 1.4, wide, wide * 0.2 + 1));
        d.part(edgeless(ground[-1]), ellipse(0, 0, wide, wide * 0.2 + 0.6));
        p.paste(d.picture, 0, 0);
    }
}
void town_by_candlelight(Picture& p, double x, double y) {  // the domes of Copernicus
    Drawing d(p.width, p.height, {x, y});
    for (const auto& [at, r] : {std::pair(-72.0, 10.0), {75.0, 12.0}, {-44.0, 18.0}, {46.0, 19.0}, {0.0, 31.0}}) {
        const Shape dome = ellipse(at, 4, r, r) - box(-99, 4, 99, 50);
        d.part(violet2, dome);
        d.part(inside(flat(violet4)), dome - ellipse(at + 1, 5.4, r - 1.4, r - 1.4));
        for (int row = 0; row < r / 9; ++row)
            for (double light = 6 * row + 4 - r; light < r - 3 - 6 * row; light += 5) {
                d.bar(at + light, -7 * row, 2, 3, gold4);
                d.bar(at + light, -7 * row - 1, 1, 1, gold5);
            }
    }
    p.paste(d.finish(), 0, 0);
}
// The air burns before a saucer with these radii that falls to the lower left, and flames stream back over its rim.
void burning_air(Picture& p, Point at, double rx, double ry, double degrees) {
    const double a = degrees * pi / 180;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const double dx = x - at.x, dy = y - at.y;
            const double u = dx * maths::cos(a) + dy * maths::sin(a), v = dy * maths::cos(a) - dx * maths::sin(a);
            const double out = std::hypot(u / rx, v / ry);
            const double away = (out - 1) * out / std::hypot(u / (rx * rx), v / (ry * ry));  // px from the rim
            const double flicker = std::fabs(maths::sin((u - 2.4 * v) * 0.1)) + 0.4 * maths::sin((u - 2 * v) * 0.33);
            const double high =
                std::max(0.0, (0.4 + std::min(v / ry, 1.0) - std::clamp(u / rx, -1.0, 1.0) * 0.36) * (9 + 9 * flicker));
            const double hot = away / std::max(high, 0.1);
            if (out < 1 || hot > 1) continue;
            p.dot(x, y, hot < 0.2 ? gold5 : hot < 0.42 ? gold4 : hot < 0.64 ? red4 : hot < 0.85 ? red3 : red2);
        }
}
Picture falling_station(const Sprite& s) {
    constexpr Point middle{262, 108};
    constexpr double tilt = -17;
    Picture p = sprite_art("spr_stars_beyond", s.width, s.height, 0, 0, 0, 1);
    near_moon(p);
    town_by_candlelight(p, 462, 200);

    Dice dice("falling");
    Drawing smoke(s.width, s.height, middle);
    for (int i = 40; i >= 0; --i) {
        const double far = i / 40.0, r = 12 + 34 * far, x = 70 + 330 * far + dice.between(-12, 12),
                     y = -36 - 92 * far + dice.between(-10, 10) * (1 + far);
        smoke.part(edgeless(i < 12 ? red2 : i < 20 ? red1 : night2), ellipse(x, y + 4, r, r * 0.62));
        smoke.part(edgeless(i < 12 ? night4 : night3), ellipse(x + 2, y - 1, r, r * 0.6));
    }
    p.paste(smoke.picture, 0, 0);
    Drawing flames(s.width, s.height, middle);
    for (int i = 0; i < 34; ++i) {  // they stream back over the hull
        const double a = dice.between(-150, 8) * pi / 180, x = 160 * maths::cos(a), y = 24 * maths::sin(a),
                     long_way = dice.between(24, 74);
        const Shape flame =
            limb({{x, y, 5}, {x + long_way * 0.5, y - 3, 3.4}, {x + long_way, y - 8, 0.4}}).turned(tilt);
        flames.part(edgeless(i % 3 ? red3 : red2), flame);
        flames.part(edgeless(i % 3 ? red4 : red3), flame.moved(-5, 1.5));
    }
    p.paste(flames.picture, 0, 0);
    burning_air(p, middle, 168, 28, tilt);

    Drawing d(s.width, s.height, middle);
    const auto at = [](const Shape& shape) { return shape.turned(tilt); };
    d.part(steel1, at(box(-1.6, -94, 1.6, -60)));
    d.part(steel1, at(polygon({{-13, -66}, {13, -66}, {24, -32}, {-24, -32}})));
    d.part(night5, at(ellipse(0, -17, 100, 25)));
    d.part(inside(flat(steel2)), at(ellipse(0, -17, 100, 25) - ellipse(0, -15, 100, 25)));
    d.part(steel1, at(ellipse(0, 0, 168, 28)));
    d.part(inside(flat(steel4)), at(ellipse(0, 0, 168, 28) - ellipse(0, 2, 168, 28)));
    d.part(inside(flat(night4)), at(ellipse(0, 3, 150, 21) - ellipse(0, -1, 150, 21)));
    d.part(inside(flat(red4)), at(ellipse(0, 0, 168, 28) - ellipse(2, -3, 168, 28)));  // the fire shines on its rim
    for (int x = -126; x <= 126; x += 14) {  // windows; candles burn behind some
        const double turn = tilt * pi / 180, y = 15 * std::sqrt(1 - x * x / 20000.0);
        const Point here{x * maths::cos(turn) - y * maths::sin(turn), x * maths::sin(turn) + y * maths::cos(turn)};
        d.bar(here.x - 4, here.y - 3, 8, 6, night1);
        d.bar(here.x - 3, here.y - 2, 6, 4, dice.pick(3) ? night3 : gold4);
    }
    for (int x = -120; x <= 120; x += 30) {  // seams between its plates
        const Shape seam = limb({{x * 0.72, -9.0 - 10 * std::sqrt(1 - x * x / 20000.0), 0.7}, {double(x), 6, 0.7}});
        d.part(inside(flat(night5)), at(seam));
    }
    p.paste(d.finish(), 0, 0);
    for (int i = 0; i < 60; ++i) {  // sparks
        const double far = dice.between(0, 1);
        const int x = int(middle.x + 40 + 320 * far), y = int(middle.y - 20 - 110 * far + dice.between(-36, 36));
        p.rect(x, y, 1 + i % 3, 1 + i % 2, i % 3 ? red4 : gold4);
    }
    return p;
}

// ---- Skies over Vivizavaru, the red town ----

// By day the planet is as pale as a moon: one sees most of its lit side.
Picture planet_by_day(const Sprite& s) {
    Picture p(s.width, s.height);
    ringed_planet(p, s.x, s.y, 40);
    for (Colour& c : p.pixels)
        if (c) c = c == night1 ? thin(blue4, 0.24) : thin(steel5, 0.14 * tone(c));
    return p;
}

// The evening sky above the pier, at the end of the first day: the first stars at its top, and at its foot the room's own
// sky shines through more and more.
Picture evening(const Sprite& s) {
    constexpr Colour bands[] = {violet1, violet2, violet3, violet4, red5};
    constexpr int ends[] = {34, 68, 104, 140, 1000};
    const int fades = s.height * 2 / 5;
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const double wave = 4 * maths::sin(x * 0.017) + 2 * maths::sin(x * 0.043 + 1);
        for (int y = 0; y < s.height; ++y) {
            int band = 0;
            while (y > ends[band] + int(wave + maths::sin(x * 0.06 + band * 1.9))) ++band;
            const int step = std::max(0, (y - fades + int(wave)) / 10);
            p.dot(x, y, thin(bands[band], 1 - step * 10.0 / (s.height - fades)));
        }
    }
    Dice dice("evening");
    for (int i = 0; i < 70; ++i) {  // the first stars
        const int x = dice.pick(s.width), y = dice.pick(70) * dice.pick(70) / 70;
        if (i % 12 == 0) glint(p, x, y, 1, violet4);
        p.dot(x, y, i % 3 ? violet4 : steel5);
    }
    ringed_planet(p, s.width / 2.0 + 108, 44, 20);
    constexpr struct {
        double x, foot, size;
    } clouds[] = {{252, 300, 34}, {96, 272, 46},  {322, 236, 44}, {58, 196, 48},
                  {228, 190, 26}, {330, 152, 30}, {78, 118, 15}};
    for (const auto& [x, foot, size] : clouds) {  // the low sun shines on their left side
        const Shape puffs = ellipse(-size, -size * 0.2, size * 0.5, size * 0.34) +
                            ellipse(-size * 0.4, -size * 0.5, size * 0.56, size * 0.5) +
                            ellipse(size * 0.3, -size * 0.36, size * 0.54, size * 0.42) +
                            ellipse(size * 0.9, -size * 0.16, size * 0.5, size * 0.26);
        const Shape below = box(-3 * size, 0, 3 * size, size);
        const Colour body = foot < 160 ? violet3 : violet4, light = foot < 130 ? violet4 : foot < 160 ? red5 : gold5;
        Drawing d(s.width, s.height, {x, foot});
        d.part(edgeless(light), puffs - below);
        d.part(edgeless(body), puffs.moved(2, 2) - below);
        d.part(edgeless(light), box(-size * 1.7, -1, size * 1.1, 0) + box(-size, 2, size * 1.8, 3));
        p.paste(d.picture, 0, 0);
    }
    return p;
}

// The night sky after the story's end. The view rises from its foot to its top, where the credits roll between the planet
// and the signs of the stars.
struct StarSign {
    Point at;
    std::vector<Point> stars;
    std::vector<std::pair<int, int>> lines;  // which stars they join
};
void star_signs(Picture& p) {
    const StarSign signs[] = {
        {{170, 29},  // Viriv: two ears and a head
         {{2, 0}, {9, 18}, {21, 18}, {32, 2}, {33, 30}, {23, 42}, {8, 42}, {-1, 30}},
         {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {5, 6}, {6, 7}, {7, 0}}},
        {{424, 104},  // a chair that is sixty percent finished
         {{0, 0}, {3, 26}, {29, 28}, {30, 50}, {4, 50}},
         {{0, 1}, {1, 2}, {2, 3}, {1, 4}}},
        {{226, 226},  // a piece of cake
         {{0, 16}, {34, 0}, {46, 15}, {0, 30}, {46, 31}, {28, -9}},
         {{0, 1}, {1, 2}, {2, 0}, {0, 3}, {2, 4}, {3, 4}}},
    };
    for (const StarSign& sign : signs) {
        for (const auto& [one, other] : sign.lines) {
            const Point from = sign.stars[std::size_t(one)], to = sign.stars[std::size_t(other)];
            const double far = std::hypot(to.x - from.x, to.y - from.y);
            for (double way = 4; way < far - 3; way += 3)
                p.dot(int(sign.at.x + from.x + (to.x - from.x) * way / far),
                      int(sign.at.y + from.y + (to.y - from.y) * way / far), blue3);
        }
        for (const Point star : sign.stars) {
            const int x = int(sign.at.x + star.x), y = int(sign.at.y + star.y);
            glint(p, x, y, 1, blue4);
            p.dot(x, y, steel5);
        }
    }
}
Picture night(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    constexpr std::pair<int, Colour> bands[] = {{70, night2}, {190, blue1}, {300, violet1}, {372, violet2}};
    for (int x = 0; x < s.width; ++x)
        for (const auto& [from, colour] : bands) {
            const int top = from + int(7 * maths::sin(x * 0.02 + from) + 3 * maths::sin(x * 0.047));
            p.rect(x, top, 1, s.height - top, colour);
        }
    // The Milky Way: clouds of light along a slanted line, a dark lane in them, and many faint stars.
    const auto line = [&](double x) { return s.height * 0.42 - x * 0.26 + 12 * maths::sin(x * 0.013); };
    const auto edge = [](double x, int side) {
        return 6 * maths::sin(x * 0.043 + side) + 4 * maths::sin(x * 0.117 - 2 * side) +
               2 * maths::sin(x * 0.31 + side);
    };
    constexpr std::pair<double, Colour> clouds[] = {{36, blue1}, {25, violet1}, {12, shady(violet2)}, {2, violet1}};
    for (int x = 0; x < s.width; ++x)
        for (int side = 0; const auto& [half, colour] : clouds) {
            const double top = line(x) - half - edge(x, side++), foot = line(x) + half + edge(x, side++);
            p.rect(x, int(top), 1, std::max(0, int(foot - top)), colour);
        }
    Dice dice("night");
    for (int i = 0; i < s.width * 2; ++i) {
        const int x = dice.pick(s.width), off = dice.pick(34) + dice.pick(34) + dice.pick(34) - 50;
        p.dot(x, int(line(x)) + off, std::abs(off) < 14 && i % 9 == 0 ? violet5 : i % 3 ? violet2 : violet3);
    }
    for (int i = 0; i < s.width * s.height / 420; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(24);
        if (size == 0) glint(p, x, y, 1, steel3);
        p.dot(x, y, size < 4 ? steel5 : size < 12 ? steel3 : night5);
    }
    star_signs(p);
    ringed_planet(p, 456, 48, 23);  // beside the longest line of the credits
    return p;
}

// The letter to Dizi, at night on a desk, under a lamp: one more line with each frame. Beside it stand hot coffee and
// the red core.
Picture letter(const Sprite& s) {
    constexpr int left = 74, top = 6, wide = 108, high = 104, first_line = 16, apart = 7;
    Picture p(s.width, s.height);
    const Point core{214, 66};
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dark = std::hypot((x - s.x) / 118.0, (y - s.y) / 62.0),
                         warm = std::hypot(x - core.x, y - core.y);
            const bool joint = (y + 3) % 23 == 0 || (x + (y + 3) / 23 % 2 * 60) % 120 == 0;
            p.dot(x, y,
                  dark > 1.15   ? clear
                  : dark > 1    ? earth1
                  : joint       ? earth1
                  : warm < 16   ? red3
                  : warm < 24   ? red2
                  : dark > 0.75 ? shady(earth2)
                  : dark > 0.45 ? earth2
                                : sunny(earth2));
        }
    p.rect(left + 3, top + 4, wide, high, earth1);
    p.rect(left, top, wide, high, skin5);
    p.rect(left, top, wide - 2, high - 2, steel5);
    Dice dice("letter");
    int end = 0, line = top + first_line;
    for (int row = 0; row < s.frame; ++row) {  // her writing slants and runs on
        line = top + first_line + apart * row;
        const int until = left + wide - (row == 0 ? 58 : 10 + dice.pick(row % 4 == 3 ? 50 : 14));
        for (int x = left + 10; x < until;) {
            const int word = std::min(4 + dice.pick(11), until - x);
            const bool name = row == 0 && x > left + 30;
            for (int i = 0; i < word; ++i) {
                const int up = dice.pick(4) == 0 ? 2 : dice.pick(2);
                p.rect(x + i, line - up, 1, 1 + up / 2, name ? red4 : blue2);
            }
            x += word + 3;
            end = x - 2;
        }
    }
    Drawing d(s.width, s.height, {s.frame ? double(end) : left + 12.0, s.frame ? double(line) : top + 16.0});
    d.part(gold4, limb({{3, -3, 1.6}, {17, -17, 1.6}}));  // the pencil
    d.part(skin4, polygon({{0, 0}, {1, -5}, {5, -1}}));
    d.part(red4, ellipse(18, -18, 2.2, 2.2));
    d.bar(0, -1, 1, 1, night1);
    p.paste(d.finish(), 0, 0);
    Drawing cup(s.width, s.height, {46, 44});
    cup.part(edgeless(earth1), ellipse(2, 2, 15, 11));
    cup.part(steel5, ellipse(13, 0, 5, 4) - ellipse(13, 0, 2.6, 2));
    cup.part(steel5, ellipse(0, 0, 12, 9));
    cup.part(flat(earth2), ellipse(0, 0, 9, 6.4));
    p.paste(cup.finish(), 0, 0);
    for (const int x : {42, 49})
        for (int i = 0; i < 20; ++i)
            p.rect(x + int(2 * maths::sin(i * 0.45 + x + s.frame)), 40 - i, i < 12 ? 2 : 1, 1, earth4);
    p.paste(sprite_art("spr_anticore_red", s.width, s.height, int(core.x), int(core.y) + 14, s.frame % 4, 4), 0, 0);
    return p;
}

const Family screens({{"spr_vision_bg*", dream},
                      {"spr_vision_lamps", dream_lamp},
                      {"astro_scene", falling_station},
                      {"spr_planet_by_day", planet_by_day},
                      {"spr_evening_sky", evening},
                      {"spr_letter_to_dizi", letter},
                      {"bg_vivizavaru_night", night}});
}
