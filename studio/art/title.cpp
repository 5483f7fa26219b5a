// The first and the last pictures of the game: logo, title, chapters, game over.
#include <tuple>

#include "icons.h"
#include "panels.h"
#include "people.h"
#include "runtime/maths.h"

namespace {
// The picture at three times its size. Slanted edges get no steps.
Picture tripled(const Picture& p) {
    Picture result(p.width * 3, p.height * 3);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const Colour a = p.at(x - 1, y - 1), b = p.at(x, y - 1), c = p.at(x + 1, y - 1), d = p.at(x - 1, y),
                         e = p.at(x, y), f = p.at(x + 1, y), g = p.at(x - 1, y + 1), h = p.at(x, y + 1),
                         i = p.at(x + 1, y + 1);
            Colour out[9] = {e, e, e, e, e, e, e, e, e};
            if (b != h && d != f) {
                if (d == b) out[0] = d;
                if ((d == b && e != c) || (b == f && e != a)) out[1] = b;
                if (b == f) out[2] = f;
                if ((d == b && e != g) || (d == h && e != a)) out[3] = d;
                if ((b == f && e != i) || (h == f && e != c)) out[5] = f;
                if (d == h) out[6] = d;
                if ((d == h && e != i) || (h == f && e != g)) out[7] = h;
                if (h == f) out[8] = f;
            }
            for (int k = 0; k < 9; ++k) result.dot(3 * x + k % 3, 3 * y + k / 3, out[k]);
        }
    return result;
}

struct Metal {
    Colour tones[4];  // from top to bottom
    Colour edge;
};
constexpr Metal golden{{steel5, gold5, gold4, gold3}, red2}, burning{{red5, red4, red3, red3}, red1};

// Gives a word the look of metal: light at the top, with a dark edge below.
Picture cast_in(const Metal& metal, Picture large, int top, int high, int edge) {
    for (int y = 0; y < large.height; ++y)
        for (int x = 0; x < large.width; ++x)
            if (large.at(x, y)) large.dot(x, y, metal.tones[std::clamp((y - top) * 4 / high, 0, 3)]);
    Picture result(large.width + 4, large.height + 4);
    for (int y = large.height - 1; y >= 0; --y)
        for (int x = 0; x < large.width; ++x)
            if (large.at(x, y))
                for (int k = 1; k <= edge; ++k)
                    if (!large.at(x, y + k)) result.dot(x + 2, y + 2 + k, metal.edge);
    result.paste(large, 2, 2);
    return result;
}
Picture big_letters(std::u32string_view text, const Metal& metal, int times = 3) {
    Picture small(width(text, Face::heading) + 2, 12);
    write(small, 1, 3, text, Face::heading, steel5);
    return cast_in(metal, times == 3 ? tripled(small) : doubled(small), 3 * times, 7 * times, std::max(1, times / 2));
}
// The game's name in letters of its own, which are 25 pixels high at size 1.
Picture big_name(double size) {
    const Shape stem = box(0, 0, 5.5, 25);
    const struct {
        Shape shape;
        double width;
    } letters[] = {
        // The letters O R B I V A N E.
        {ellipse(8.5, 12.5, 8.5, 12.5) + box(1, 7, 16, 18) - ellipse(8.5, 12.5, 3.2, 7.6), 17},
        {(ellipse(8.5, 7.5, 8, 7.5) + box(0, 0, 9, 15)) - box(5.5, 5, 9, 10) - ellipse(8.8, 7.5, 2.6, 2.5) + stem +
             polygon({{6, 13}, {11.5, 13}, {17.5, 25}, {11.3, 25}}),
         17},
        {(ellipse(8.5, 7, 7.5, 7) + ellipse(8.5, 18, 8, 7) + box(0, 0, 8.5, 25)) - box(5.5, 4.6, 8.5, 9.8) -
             ellipse(8.4, 7.2, 2.3, 2.6) - box(5.5, 14.8, 8.5, 20.4) - ellipse(8.6, 17.6, 2.6, 2.8) + stem,
         16.5},
        {box(0, 0, 5.8, 25), 5.8},
        {polygon({{0, 0}, {6, 0}, {9.2, 15.5}, {12.4, 0}, {18.4, 0}, {12, 25}, {6.4, 25}}), 15.4},
        {polygon({{6.2, 0}, {12.2, 0}, {18.4, 25}, {12.6, 25}, {11.6, 20.4}, {6.8, 20.4}, {5.8, 25}, {0, 25}}) -
             polygon({{9.2, 6.5}, {10.8, 15.6}, {7.6, 15.6}}),
         18.4},
        {polygon({{0, 0},
                  {5.6, 0},
                  {11.8, 13},
                  {11.8, 0},
                  {17.2, 0},
                  {17.2, 25},
                  {11.8, 25},
                  {5.4, 11.6},
                  {5.4, 25},
                  {0, 25}}),
         17.2},
        {stem + box(0, 0, 15, 5) + box(0, 10, 13, 15) + box(0, 20, 15, 25), 15},
    };
    constexpr double gap = 4, whole = 150;
    Drawing d(int(whole * size) + 2, int(25 * size) + 2, {1, 1}, size);
    double x = 0;
    for (const auto& one : letters) {
        d.part(flat(steel5), one.shape.moved(x, 0));
        x += one.width + gap;
    }
    return cast_in(golden, d.finish(clear), 1, int(25 * size), std::max(1, int(1.5 * size)));
}

// The game's name, with an orbit round its first letter.
Picture logo(int times, double turn = 0) {
    const double size = times / 3.0;
    Picture word = big_name(size);
    const int room = 12 * times / 3;
    Picture p(word.width + 2 * room, word.height + room);
    const Point middle{room + 8.5 * size + 3, word.height / 2.0 + 7 * size};
    Drawing d(p.width, p.height, middle);
    const auto orbit = [&](bool before) {
        for (int i = 0; i < 72; ++i) {
            const double angle = (i + 0.5) * pi / 36;
            if ((maths::sin(angle) > 0) != before) continue;
            const auto at = [&](double a) { return Point{19 * size * maths::cos(a), 6 * size * maths::sin(a)}; };
            const auto lean = [](Point q) { return Point{q.x * 0.94 + q.y * 0.34, q.y * 0.94 - q.x * 0.34}; };
            const Point one = lean(at(angle - 0.05)), two = lean(at(angle + 0.05));
            // This part of the orbit is behind the letter.
            if (!before && one.x > -8 * size && one.x < 13 * size) continue;
            d.part(edgeless(before ? (i % 36 < 9 ? teal5 : teal4) : teal2),
                   limb({{one.x, one.y, 0.9 * size}, {two.x, two.y, 0.9 * size}}));
        }
    };
    orbit(false);
    p.paste(d.finish(), 0, 0);
    outline(word);
    outline(word);
    p.paste(word, room, room / 2);
    d = Drawing(p.width, p.height, middle);
    orbit(true);
    const double a = turn * 2 * pi + 0.6;  // a point of light that runs along the orbit
    const Point at{19 * size * maths::cos(a), 6 * size * maths::sin(a)};
    if (maths::sin(a) > 0)
        d.part(flat(steel5), ellipse(at.x * 0.94 + at.y * 0.34, at.y * 0.94 - at.x * 0.34, 1.6 * size, 1.2 * size));
    p.paste(d.finish(), 0, 0);
    return p;
}

void sky(Picture& p) {
    Dice dice("night sky");
    const int w = p.width, h = p.height;
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const double wave = 5 * maths::sin(x * 0.021 + 1) + 3 * maths::sin(x * 0.047);
            const int lower = y > h * 0.52 + wave * 1.3, middle = y > h * 0.23 + wave;
            p.dot(x, y, lower ? blue1 : middle ? night2 : night1);
        }
    for (int i = 0; i < w * h / 1500; ++i) {
        constexpr Colour colours[] = {steel5, gold5, blue5, steel4};
        const int across = dice.pick(w);
        const int down = dice.pick(h * 3 / 4);
        const int which = dice.pick(4);
        p.dot(across, down, colours[which]);
    }
}
void sparkle(Picture& p, int x, int y, Colour c) {
    p.dot(x, y, steel5);
    for (int k : {-1, 1}) {
        p.dot(x + k, y, c);
        p.dot(x, y + k, c);
    }
}
}
void ringed_planet(Picture& p, double x, double y, double r) {
    Drawing back(p.width, p.height, {x, y});
    const Shape ring = ellipse(0, 0, r * 1.95, r * 0.42, -18) - ellipse(0, 0, r * 1.3, r * 0.2, -18);
    back.part(flat(gold3), ring);
    back.part(inside(flat(earth3)), ellipse(0, 0, r * 1.72, r * 0.34, -18) - ellipse(0, 0, r * 1.58, r * 0.29, -18));
    p.paste(back.finish(), 0, 0);
    Drawing ball(p.width, p.height, {x, y});
    Paint body(violet3);
    body.light = 0.7;
    ball.part(body, ellipse(0, 0, r, r));
    for (int i = 0; i < 4; ++i) {
        const double at = -r * 0.55 + i * r * 0.36;
        ball.band(i % 2 ? violet4 : violet2, limb({{-r, at + r * 0.25, r * 0.035},
                                                   {-r * 0.3, at + r * 0.04, r * 0.05},
                                                   {r * 0.2, at, r * 0.05},
                                                   {r, at - r * 0.3, r * 0.035}}));
    }
    p.paste(ball.finish(), 0, 0);
    Drawing front(p.width, p.height, {x, y});
    const Shape half = polygon({{-r * 2.2, r * 0.75}, {r * 2.2, -r * 0.68}, {r * 2.2, r * 2}, {-r * 2.2, r * 2}});
    front.part(flat(gold4), ring);
    front.part(inside(flat(gold5)), ellipse(0, 0, r * 1.95, r * 0.42, -18) - ellipse(0, 0, r * 1.86, r * 0.38, -18));
    front.part(inside(flat(earth4)), ellipse(0, 0, r * 1.72, r * 0.34, -18) - ellipse(0, 0, r * 1.58, r * 0.29, -18));
    const Picture whole = front.finish();
    Drawing mask(p.width, p.height, {x, y});
    mask.part(flat(steel5), half);
    for (int j = 0; j < p.height; ++j)
        for (int i = 0; i < p.width; ++i)
            if (mask.picture.at(i, j) && whole.at(i, j)) p.dot(i, j, whole.at(i, j));
}

namespace {
void hills(Picture& p) {
    const int w = p.width, h = p.height;
    for (int x = 0; x < w; ++x) {
        const double far = h * 0.74 - 11 * maths::sin(x * 0.030 + 0.9) - 3 * maths::sin(x * 0.11);
        p.rect(x, int(far), 1, h, blue1);
        p.rect(x, int(far), 1, 2, violet2);
        p.rect(x, int(far) + 2, 1, 4 + x % 3, violet1);
    }
    Dice dice("far town");
    for (int k = 0; k < 11; ++k) {
        const int x = (k < 5 ? 20 : 228) + k * 8, high = 10 + dice.pick(16), base = int(h * 0.74) + 5;
        p.rect(x, base - high, 7, high + 3, violet1);
        p.rect(x, base - high, 7, 1, violet3);
        p.rect(x, base - high, 1, high, violet2);
        for (int j = base - high + 3; j < base - 1; j += 3)
            for (int i = x + 2; i < x + 6; i += 2)
                if (dice.pick(2)) p.dot(i, j, gold4);
    }
    for (int x = 0; x < w; ++x) {
        const double near = h * 0.80 - 9 * maths::sin(x * 0.024 + 0.45) + 4 * maths::sin(x * 0.05 + 2);
        const int top = int(near);
        p.rect(x, top, 1, h - top, night3);
        p.rect(x, top, 1, 1, steel1);
        p.rect(x, top + 1, 1, 2 + (x * 7 % 5 == 0), night5);
        p.rect(x, top + 3 + (x * 5 % 3), 1, 3, night4);
    }
    // Craters; y is a share of the picture's height.
    for (const Point at : {Point{24, 0.93}, {96, 0.915}, {216, 0.945}, {280, 0.9}}) {
        Drawing d(w, h, {at.x, at.y * h});
        d.part(flat(night2), ellipse(0, 0, 13, 3.2));
        d.part(inside(flat(night4)), ellipse(1.5, 1, 10, 2));
        p.paste(d.finish(clear), 0, 0);
    }
}
void travellers(Picture& p, int x, int y, const Sprite& s) {
    const Sprite zorar = catalogued("spr_zorar_battle_stance", int(4 * s.phase()));
    const int lift = int(std::lround(2 * s.wave()));
    p.paste(draw(zorar).picture, x - zorar.x, y - zorar.y);
    p.paste(sprite_art("spr_viriv_right", 40, 32, 20, 28, 1, 4), x - 52, y - 42 + lift);
}
Picture night(const Sprite& s, double planet) {  // planet: its x
    Picture p(s.width, s.height);
    sky(p);
    Dice dice("near stars");
    for (int i = 0; i < 22; ++i) {
        constexpr Colour colours[] = {blue3, gold3, blue4, steel1};
        const int across = dice.pick(308);
        const int down = dice.pick(92);
        const int which = dice.pick(4);
        sparkle(p, 6 + across, 4 + down, colours[which]);
    }
    ringed_planet(p, planet, 82, 34);
    hills(p);
    return p;
}
Picture draw_night(const Sprite& s) { return night(s, 290); }  // beside the saved games
Picture draw_backdrop(const Sprite& s) {
    Picture p = night(s, 268);
    travellers(p, 52, 131, s);
    return p;
}
Picture centred_logo(const Sprite& s, int times) {
    Picture p(s.width, s.height);
    const Picture word = logo(times, s.phase());
    p.paste(word, (s.width - word.width) / 2, (s.height - word.height) / 2);
    return p;
}
Picture draw_title_logo(const Sprite& s) { return centred_logo(s, 3); }
Picture draw_full_logo(const Sprite& s) { return centred_logo(s, 6); }

Picture draw_poster(const Sprite& s) {
    Picture p = draw_backdrop(s);
    const Picture word = logo(3, 0.1);
    p.paste(word, (s.width - word.width) / 2 - 8, 18);
    return p;
}
Picture draw_splash(const Sprite& s) { return centred_logo(s, s.width < 200 ? 2 : 3); }

// The studio's logo: two reeds at night, a light that rises between them, and then the name.
Picture draw_studio(const Sprite& s) {
    Picture p(s.width, s.height);
    const double time = s.frame / 29.0, rise = std::min(1.0, time * 1.6);
    Drawing d(s.width, s.height, {s.width / 2.0, 58});
    const double glow = 15 * rise;
    if (glow > 1) {
        d.part(flat(teal1), ellipse(0, -12 - 12 * rise, glow + 6, glow + 6));
        d.part(flat(teal2), ellipse(0, -12 - 12 * rise, glow + 2.5, glow + 2.5));
        d.part(gold4, ellipse(0, -12 - 12 * rise, glow * 0.72, glow * 0.72));
    }
    const double sway = 3 * maths::sin(time * 5);
    for (int i = 0; i < 7; ++i) {
        const double x = -33 + 11 * i, high = 20 + (i * 7 % 4) * 6 - 2 * std::abs(i - 3), bend = sway * high / 30;
        d.part(i % 2 ? green3 : green2,
               limb({{x, 0, 1.4}, {x + bend * 0.3, -high * 0.5, 1.2}, {x + bend, -high, 0.8}}));
        if (i % 3 == 0) d.part(earth3, limb({{x + bend, -high, 2}, {x + bend * 1.1, -high - 6, 2}}));
    }
    p = d.finish();
    for (int i = 0; i < 3; ++i) p.rect(s.width / 2 - 38 + 5 * i, 58 + 2 * i, 76 - 10 * i, 1, i ? teal2 : teal4);
    const std::u32string_view name = U"Brightfen Games";
    const int shown = std::clamp(int((time - 0.35) * 26), 0, int(name.size()));
    write(p, s.width / 2 - width(name, Face::heading) / 2, 70, name.substr(0, std::size_t(shown)), Face::heading,
          steel5);
    return p;
}

Picture draw_selector(const Sprite& s) {
    Picture p(s.width, s.height);
    chosen(p, 0, 0, s.width, s.height);
    Picture sides(s.width, s.height);
    arrow(sides, 7, s.height / 2 - 5, 6);
    arrow(sides, s.width - 13, s.height / 2 - 5, 6, false);
    outline(sides);
    p.paste(sides, 0, 0);
    return p;
}
// A star that twinkles in six frames. The room shows it at a quarter or at half of its size.
Picture draw_twinkle(const Sprite& s) {
    constexpr Ramp ramps[] = {Ramp::steel, Ramp::blue, Ramp::gold};
    const Ramp ramp = ramps[(s.number() + 2) % 3];
    const int x = s.width / 2 - 2, y = s.height / 2 - 2, light = std::min(s.frame % 6, 6 - s.frame % 6);  // from 0 to 3
    Picture p(s.width, s.height);
    if (light > 1)
        for (const int k : {-2, 2}) {
            p.rect(x + k, y, 2, 2, of(ramp, light + 1));
            p.rect(x, y + k, 2, 2, of(ramp, light + 1));
        }
    p.rect(x, y, 2, 2, light ? steel5 : of(ramp, 4));
    return p;
}

Picture game_over_word(const Sprite& s) {
    if (!s.says("jp"))
        return big_letters(s.says("es")   ? U"FIN DEL VIAJE"
                           : s.says("bp") ? U"FIM DE JOGO"
                                          : U"GAME OVER",
                           burning, s.says("es") ? 2 : 3);
    Picture small(60, 14);
    write(small, 2, 4, U"ゲームオーバー", Face::small, steel5);
    Picture large = tripled(small);
    for (int y = 0; y < large.height; ++y)
        for (int x = 0; x < large.width; ++x)
            if (large.at(x, y)) large.dot(x, y, burning.tones[std::clamp((y - 6) / 6, 0, 3)]);
    return large;
}
// Game over: Zorar lies on the ground, and Viriv floats beside her.
Picture draw_game_over(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    Drawing floor(s.width, s.height, {160, 141});
    for (const auto& [colour, wide, high, x, y] :
         {std::tuple{night2, 112.0, 25.0, 0.0, 0.0}, {night3, 82.0, 16.0, 0.0, -1.0}}) {
        floor.part(edgeless(colour), ellipse(x, y, wide, high));
    }
    floor.part(edgeless(night1), ellipse(-4, 0, 21, 2.6) + limb({{22, 8, 1.2}, {48, 6.5, 0.8}}));
    p.paste(floor.finish(clear), 0, 0);
    Drawing blade(60, 20, {4, 14});  // her sword, which she has dropped
    blade.part(gold4, limb({{0, 0, 1.6}, {2, -0.2, 1.6}}));
    blade.part(bright(teal4), polygon({{4, -1.8}, {30, -5}, {33, -4}, {30, -2.4}, {4, 1}}));
    blade.part(inside(flat(steel5)), limb({{5, -0.8, 0.6}, {28, -3.8, 0.5}}));
    p.paste(blade.finish(), 176, 133);
    p.paste(sprite_art("spr_zorar_getup", 74, 67, 38, 51, 0, 22), 108, 88);
    const int lift = int(std::lround(2 * s.wave()));
    p.paste(sprite_art("spr_viriv_left"), 190, 96 + lift);
    const Picture word = game_over_word(s);
    p.paste(word, (s.width - word.width) / 2, 61 - word.height / 2);
    return p;
}

// The land of a chapter in its colour: a far range and a near one, with what rises there.
void chapter_land(Picture& p, int top, int high, int chapter, Ramp ramp) {
    enum { mountains, moon, woods, spires, crystals };
    Dice dice("chapter " + std::to_string(chapter));
    for (int y = 0; y < high; ++y) p.rect(0, top + y, p.width, 1, of(ramp, 1 + (y > 16) + (y > 38)));
    for (int i = 0; i < 70; ++i) {
        const int x = dice.pick(p.width), y = dice.pick(high - 26);
        if (chapter == moon || chapter == crystals) p.dot(x, top + y, of(ramp, i % 4 ? 3 : 5));
        if (chapter == mountains || chapter == woods) p.rect(x, top + 6 + y, 6 + i % 17, 1, of(ramp, 2 + y / 16));
    }
    for (int range = 0; range < 2; ++range) {
        std::vector<double> up(std::size_t(p.width), 0);
        const int step = chapter == woods ? 15 : chapter == mountains ? 47 : 29, foot = range ? 5 : 13;
        for (int at = range * step / 2 - step; at < p.width + step; at += step) {
            const double middle = at + dice.pick(step / 2), most = (range ? 13 : 24) + dice.pick(10);
            for (int x = 0; x < p.width; ++x) {
                const double away = std::fabs(x - middle), round = 1 - away * away / 90;
                const double here = chapter == mountains  ? most - away * 0.8
                                    : chapter == woods    ? std::sqrt(std::max(0.0, round)) * most * 0.5
                                    : chapter == spires   ? most - away * 2.6
                                    : chapter == crystals ? (away < 4 ? most - away * 3 : 0)
                                                          : 0;
                up[std::size_t(x)] = std::max(up[std::size_t(x)], here);
            }
        }
        for (int x = 0, before = 0; x < p.width; ++x) {
            const double arch = chapter == moon ? 22 * std::sqrt(1 - (x - 190) * (x - 190) / 48000.0) : 0;
            const int all =
                int(foot + (range ? arch * 0.4 : arch) + up[std::size_t(x)] + 2.5 * maths::sin(x * 0.045 + range));
            p.rect(x, top + high - all, 1, all, range ? night1 : night2);
            const int rim = std::clamp(x ? all - before : 1, 1, 3);  // the light comes from the left
            p.rect(x, top + high - all, 1, rim, of(ramp, range ? 3 : 4));
            before = all;
        }
    }
}
Picture draw_chapter(const Sprite& s) {
    constexpr std::u32string_view english[] = {U"CHAPTER 1", U"CHAPTER 2", U"CHAPTER 3", U"CHAPTER 4", U"CHAPTER 5"};
    constexpr std::u32string_view latin[] = {U"CAPÍTULO 1", U"CAPÍTULO 2", U"CAPÍTULO 3", U"CAPÍTULO 4", U"CAPÍTULO 5"};
    constexpr Ramp ramps[] = {Ramp::red, Ramp::blue, Ramp::green, Ramp::earth, Ramp::violet};
    constexpr Sign signs[] = {Sign::sword, Sign::star, Sign::shield, Sign::key, Sign::moon};
    const Ramp ramp = ramps[s.frame % 5];
    Picture p(s.width, s.height);  // a band across the middle: above and below it one sees the room
    p.rect(0, 55, s.width, 70, night1);
    chapter_land(p, 58, 64, s.frame % 5, ramp);
    p.rect(0, 57, s.width, 1, of(ramp, 4));
    p.rect(0, 122, s.width, 1, of(ramp, 3));
    Drawing d(60, 60, {30, 30});
    d.part(of(ramp, 1), ellipse(0, 0, 26, 26));
    d.part(flat(night2), ellipse(0, 0, 22, 22));
    draw_thing(d, 0, 0, signs[s.frame % 5], of(ramp, 4), 1.05);
    p.paste(d.finish(), 36, 60);
    Picture word;
    if (s.says("jp")) {
        Picture small(40, 14);
        std::u32string text = U"だい0しょう";
        text[2] = char32_t(U'1' + s.frame);
        write(small, 2, 4, text, Face::small, steel5);
        word = cast_in(golden, tripled(small), 12, 24, 1);
    } else {
        word = big_letters(s.says("es") ? latin[s.frame % 5] : english[s.frame % 5], golden);
    }
    outline(word);
    p.paste(word, 112, 90 - word.height / 2);
    seat(p, "spr_zorar_right", 19, 117);
    return p;
}
Picture draw_quit(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::red);
    const Picture who = head(false);
    p.paste(who, s.width / 2 - who.width / 2, 8);
    if (s.frame) bar(p, 20, s.height - 14, (s.width - 40) * s.frame / std::max(1, s.frames - 1), Ramp::red);
    return p;
}

const Family title_family({
    {"spr_title_sky", draw_night},
    {"spr_title_backdrop", draw_backdrop},
    {"spr_title_logo", draw_title_logo},
    {"spr_logo_full", draw_full_logo},
    {"spr_poster_1", draw_poster},
    {"spr_splash", draw_splash},
    {"spr_brightfen_games", draw_studio},
    {"TitleScreen_Selector", draw_selector},
    {"spr_stars_*", draw_twinkle},
    {"spr_gameover*", draw_game_over},
    {"spr_chapter", draw_chapter},
    {"spr_chapter_es_bp", draw_chapter},
    {"spr_chapter_jp", draw_chapter},
    {"spr_quit", draw_quit},
});
}
