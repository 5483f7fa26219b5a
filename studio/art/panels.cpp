#include "panels.h"

#include <algorithm>

#include "fighters.h"
#include "people.h"

Colour face(Ramp ramp, int x, int y, int height) {
    constexpr int reach = 60;
    const double light = 1 - double(y) / std::min(height, reach);
    const bool stripe = (x + y) / 10 % 2;  // those of head_band() go on, faintly
    const Colour lit = ramp == Ramp::steel || ramp == Ramp::night ? night3 : of(ramp, 1);
    return dim(lit, (ramp == Ramp::gold ? 0.5 : 1) * (stripe ? 1 : 0.86) * light);
}
void sheet(Picture& p, int x, int y, int w, int h, Ramp ramp) {
    for (int j = 0; j < h; ++j)
        for (int i = 0; i < w; ++i) p.dot(x + i, y + j, face(ramp, x + i, j, h));
}
static void edge(Picture& p, int x, int y, int w, int h, Ramp rim) {
    p.rect(x + 2, y, w - 4, h, night1);
    p.rect(x + 1, y + 1, w - 2, h - 2, night1);
    p.rect(x, y + 2, w, h - 4, night1);
    p.rect(x + 2, y + h - 2, w - 4, 1, of(rim, 2));
    p.rect(x + w - 2, y + 2, 1, h - 4, of(rim, 2));
    p.rect(x + 2, y + 1, w - 4, 1, of(rim, 4));
    p.rect(x + 1, y + 2, 1, h - 4, of(rim, 4));
    p.rect(x + 2, y + 1, std::min(3, w - 4), 1, of(rim, 5));
    p.rect(x + 1, y + 2, 1, std::min(2, h - 4), of(rim, 5));
}
void panel(Picture& p, int x, int y, int w, int h, Ramp rim, Ramp ground) {
    edge(p, x, y, w, h, rim);
    sheet(p, x + 2, y + 2, w - 4, h - 4, ground);
}
void panel(Picture& p, int x, int y, int w, int h, Ramp rim) { panel(p, x, y, w, h, rim, rim); }
void panel(Picture& p, int x, int y, int w, int h, Ramp rim, Colour fill) {
    edge(p, x, y, w, h, rim);
    p.rect(x + 2, y + 2, w - 4, h - 4, fill);
}
void prompt_plate(Picture& p, int x, int y, int w, Colour line) {  // 9 px high, because Japanese letters need 7
    p.rect(x, y, w, 9, night1);
    p.rect(x, y + 9, w, 1, line);
}
void chosen(Picture& p, int x, int y, int w, int h) {
    panel(p, x, y, w, h, Ramp::gold, gold1);
    p.rect(x + 2, y + 2, w - 4, h / 2 - 2, sunny(gold1));
}

void stripes(Picture& p, int x, int y, int w, int h, Ramp ramp) {
    for (int j = y; j < y + h; ++j)
        for (int i = x; i < x + w; ++i)
            p.dot(i, j, of(ramp, ramp == Ramp::night ? 2 + (i + j) / 10 % 2 : 1 + (i + j) / 10 % 2));
}
void head_band(Picture& p, int x, int y, int w, int h, Ramp ramp) {
    stripes(p, x, y, w, h - 2, ramp);
    p.rect(x, y + h - 2, w, 1, of(ramp, 3));
    p.rect(x, y + h - 1, w, 1, night1);
}
void plate(Picture& p, int x, int y, int w, int h, Colour fill) {
    for (int j = 0; j < h; ++j) {
        const int far = std::abs(2 * j - (h - 1)) / 2, in = std::max(0, far - h / 2 + 4);
        p.rect(x + in, y + j, w - 2 * in, 1, night1);
        if (j > 0 && j < h - 1) p.rect(x + in + 1, y + j, w - 2 * in - 2, 1, fill);
    }
}
void tray(Picture& p, int x, int y, int w, int h) {
    p.rect(x, y, w, h, night1);
    p.rect(x, y + h, w + 1, 1, night3);
    p.rect(x + w, y, 1, h, night3);
}
void cells(Picture& p, int x, int y, int columns, int rows, int step_x, int step_y, int size) {
    for (int j = 0; j < rows; ++j)
        for (int i = 0; i < columns; ++i) {
            p.rect(x + i * step_x, y + j * step_y, size, size, night2);
            p.rect(x + i * step_x, y + j * step_y + size - 1, size, 1, night3);
        }
}
void rule(Picture& p, int x, int y, int w, Colour c) { p.rect(x, y, w, 1, c); }
void faint(Picture& onto, const Picture& what, int x, int y, double light) {
    for (int j = 0; j < what.height; ++j)
        for (int i = 0; i < what.width; ++i)
            if (const int c = what.at(i, j))
                onto.dot(
                    x + i, y + j,
                    dim(Colour(c),
                        light * (c > before_dim ? (c - before_dim - 1) / solid_colours + 1 : dim_steps) / dim_steps));
}
void headed_sheet(Picture& p, int height, Ramp ramp) {
    constexpr int head = 25;
    sheet(p, 0, 0, p.width, head, ramp);
    sheet(p, 0, head, p.width, height - head, ramp);
}
Picture hanging_page(int width, int height, Ramp ramp) {
    constexpr int purse = 223, purse_top = 144;
    Picture p(width, height);
    headed_sheet(p, purse_top, ramp);
    p.rect(0, purse_top, purse, height - purse_top, night2);
    p.rect(purse, purse_top - 2, width - purse, 1, of(ramp, 2));
    p.rect(purse, purse_top - 1, width - purse, 1, night1);
    p.rect(purse, purse_top, 2, 1, night1);
    p.dot(purse, purse_top + 1, night1);  // is seen through the cut corner of the money's panel
    return p;
}
void bar_slot(Picture& p, int x, int y, int w) {
    p.rect(x - 1, y - 1, w + 2, 5, night1);
    p.rect(x, y, w, 3, night3);
    for (int i = 10; i < w; i += 10) p.rect(x + i - 1, y, 1, 3, night1);
}
void bar(Picture& p, int x, int y, int w, Ramp ramp, int notch) {
    p.rect(x, y, w, 1, of(ramp, 5));
    p.rect(x, y + 1, w, 1, of(ramp, 4));
    p.rect(x, y + 2, w, 1, of(ramp, ramp == Ramp::gold ? 4 : 3));
    for (int i = notch; notch && i < w; i += notch) {
        p.rect(x + i - 1, y, 1, 3, of(ramp, 3));
        p.dot(x + i - 1, y + 2, of(ramp, 2));
    }
}
void arrow(Picture& p, int x, int y, int wide, bool right, Ramp ramp) {
    const int high = 2 * wide - 1;
    for (int j = 0; j < high; ++j) {
        const int length = std::min(j, high - 1 - j) + 1;
        for (int i = 0; i < length; ++i)
            p.dot(x + (right ? i : wide - 1 - i), y + j,
                  of(ramp, j < wide - 1 && (right ? i < 2 : i > 0) ? 5
                           : j < wide                              ? 4
                                                                   : 3));
    }
}
void chevrons(Picture& p, int x, int y, int count, bool right, Ramp ramp) {
    for (int k = 0; k < count; ++k) {
        const int tone = right ? k : count - 1 - k;  // each is brighter than the one before it
        for (int j = 0; j < 7; ++j) {
            const int bend = 3 - std::abs(j - 3);
            p.rect(x + 6 * k + (right ? bend : 3 - bend), y + j, 1, 1, of(ramp, 2 + tone * 3 / (count - 1)));
        }
    }
}

namespace {
constexpr std::string_view round_cap =
    "...ooooo...\n"
    ".oolllloo..\n"
    ".ollmmmmmo.\n"
    "ollmmmmmmmo\n"
    "olmmmmmmmmo\n"
    "olmmmmmmmmo\n"
    "olmmmmmmmdo\n"
    "ommmmmmmddo\n"
    ".ommmmmddo.\n"
    "..oodddoo..\n"
    "...ooooo...";
// '+', 'o', '^' and '#' are a pad's cross, circle, triangle and square.
constexpr std::pair<char, std::string_view> signs[] = {
    {'+', "#...#\n.#.#.\n..#..\n.#.#.\n#...#"}, {'o', ".###.\n#...#\n#...#\n#...#\n.###."},
    {'^', "..#..\n..#..\n.#.#.\n.#.#.\n#####"}, {'#', "#####\n#...#\n#...#\n#...#\n#####"},
    {'A', "..#..\n.#.#.\n.###.\n.#.#.\n.#.#."}, {'B', ".##..\n.#.#.\n.##..\n.#.#.\n.##.."},
    {'X', ".#.#.\n.#.#.\n..#..\n.#.#.\n.#.#."}, {'Y', ".#.#.\n.#.#.\n..#..\n..#..\n..#.."}};
}
Picture disc(char letter, Ramp ramp) {
    Picture p(11, 11);
    p.rows(0, 0, round_cap, {{'o', night1}, {'l', of(ramp, 4)}, {'m', of(ramp, 3)}, {'d', of(ramp, 2)}});
    const Colour ink = ramp == Ramp::gold ? night1 : steel5;
    for (const auto& [name, rows] : signs)
        if (name == letter) p.rows(3, 3, rows, {{'#', ink}});
    return p;
}
Picture key_cap(std::string_view letters) {
    Picture none(1, 1);
    const int wide = none.write(0, 0, letters, steel5);
    const int w = std::max(11, wide + 6);
    Picture p(w, 11);
    p.rect(1, 0, w - 2, 11, night1);
    p.rect(0, 1, w, 9, night1);
    p.rect(1, 1, w - 2, 9, steel4);
    p.rect(1, 1, w - 2, 1, steel5);
    p.rect(1, 8, w - 2, 2, steel2);
    p.write((w - wide) / 2, 2, letters, night1);
    return p;
}
static Picture arrow_cap(std::string_view arrow) {
    Picture p = key_cap(" ");
    p.rows(3, 2, arrow, {{'#', night1}});
    return p;
}
Picture button(int frame) {
    switch (frame) {
        case key_z: return key_cap("Z");
        case key_x: return key_cap("X");
        case key_c: return key_cap("C");
        case key_v: return key_cap("V");
        case key_up: return arrow_cap("..#..\n.###.\n#####\n..#..\n..#..");
        case key_down: return arrow_cap("..#..\n..#..\n#####\n.###.\n..#..");
        case key_left: return arrow_cap("..#..\n.##..\n#####\n.##..\n..#..");
        case key_right: return arrow_cap("..#..\n..##.\n#####\n..##.\n..#..");
        case right_trigger: return key_cap("RT");
        case pad_cross: return disc('+', Ramp::blue);
        case pad_circle: return disc('o', Ramp::red);
        case pad_square: return disc('#', Ramp::violet);
        case pad_triangle: return disc('^', Ramp::green);
        case pad_x: return disc('X', Ramp::blue);
        case pad_y: return disc('Y', Ramp::gold);
        case pad_a: return disc('A', Ramp::green);
        default: return disc('B', Ramp::red);
    }
}
Picture shoulder(int family, bool right) {
    constexpr std::string_view letters[][2] = {{"Q", "E"}, {"L1", "R1"}, {"LT", "RT"}};
    return key_cap(letters[family % 3][right]);
}

Picture cut(const Picture& p, int x, int y, int w, int h) {
    Picture result(w, h);
    for (int j = 0; j < h; ++j)
        for (int i = 0; i < w; ++i) result.dot(i, j, p.at(x + i, y + j));
    return result;
}

Picture head(bool dereze, bool right) {
    constexpr int middle = 30, ground = 42;
    Puppet d(60, 44, {middle, ground});
    d.who.dereze = dereze;
    constexpr Stand upright{{0, 9}, 0, {-3, -8}, {3, -8}, {-3, 0}, {3, 0}, 0, 0};
    d.draw(upright);
    // `behind`: px of hair that are shown behind the face; the heroine's tail is longer.
    const int crown = dereze ? 39 : 32, chin = dereze ? 20 : 18, behind = dereze ? 10 : 12;
    Picture p(behind + 9, crown - chin + 2);
    p.paste(cut(d.finish(clear), middle - behind + 1, ground - crown, p.width - 2, crown - chin), 1, 1);
    outline(p);
    return right ? p : mirrored(p);
}
Picture sprite_art(std::string_view name, int frame) { return draw(catalogued(name, frame)).picture; }
Picture sprite_art(std::string_view name, int width, int height, int x, int y, int frame, int frames) {
    Sprite s;
    s.name = name;
    s.width = width;
    s.height = height;
    s.x = x;
    s.y = y;
    s.frame = frame;
    s.frames = frames;
    return draw(s).picture;
}

Picture lettering(std::u32string_view text, Face face, Colour top, Colour middle, Colour bottom, int times) {
    const int room = 4;
    Picture plain(width(text, face) + 2 * room, 20);
    write(plain, room, room, text, face, steel5);
    for (int i = 1; i < times; i *= 2) plain = doubled(plain);
    const int first = room * times, high = (face == Face::small ? 6 : 7) * times;
    for (int y = 0; y < plain.height; ++y)
        for (int x = 0; x < plain.width; ++x)
            if (plain.at(x, y))
                plain.dot(x, y, y - first < high * 2 / 5 ? top : y - first < high * 7 / 10 ? middle : bottom);
    return plain;
}
int centred(Picture& p, int x, int y, std::u32string_view text, Face face, Colour c) {
    return write(p, x - width(text, face) / 2, y, text, face, c);
}
