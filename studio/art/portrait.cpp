// Portraits of 64 x 64 pixels, drawn from the same Person as the walking figure. Places are counted from the middle of
// the lower edge, x to the right, y UP, in units of 0.8 pixels. Only in `line` and `limb` y goes down.
#include "portrait.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "registry.h"

using namespace worn;

namespace {
constexpr double unit = 0.8;        // px: the length of one unit in this file
constexpr int eye_row = 34;         // the picture's row of the eyes; brows and glasses move with it
constexpr int lenses[] = {19, 34};  // the picture's column in which each lens of somebody's glasses begins

std::vector<Point> up(std::vector<Point> points) {
    for (Point& p : points) p.y = -p.y;
    return points;
}
Shape plate(std::vector<Point> points) { return polygon(up(std::move(points))); }
Shape round(std::vector<Point> points) { return smooth(up(std::move(points))); }
Shape disc(double x, double h, double rx, double ry, double turn = 0) { return ellipse(x, -h, rx, ry, turn); }

// Points of a smooth curve through the given ones.
std::vector<Point> curve(const std::vector<Point>& points) {
    std::vector<Point> result;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const Point a = points[i ? i - 1 : 0], b = points[i], c = points[i + 1],
                    d = points[std::min(i + 2, points.size() - 1)];
        for (int k = 0; k < 5; ++k) {
            const double t = k / 5.0, t2 = t * t, t3 = t2 * t;
            const auto mix = [&](double p, double q, double r, double s) {
                return 0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t2 + (3 * q - p - 3 * r + s) * t3);
            };
            result.push_back({mix(a.x, b.x, c.x, d.x), mix(a.y, b.y, c.y, d.y)});
        }
    }
    result.push_back(points.back());
    return result;
}

// The lower edges of fringes, from the right temple to the left one.
const std::vector<Point> swept{{17, 40}, {15, 49}, {9, 45}, {5, 50}, {-3, 44}, {-6, 50}, {-13, 43}, {-16, 38}};
const std::vector<Point> even{{17, 41}, {15, 50}, {11, 45},  {8, 50},   {4, 45},  {0, 50},
                              {-4, 45}, {-8, 50}, {-12, 45}, {-15, 50}, {-17, 41}};
const std::vector<Point> parted{{17, 36}, {15, 46}, {9, 55}, {2, 60}, {-7, 54}, {-14, 46}, {-17, 36}};
const std::vector<Point> spiked{{17, 40}, {15, 51}, {10, 42},  {6, 51},  {1, 43},
                                {-4, 51}, {-9, 42}, {-13, 51}, {-17, 40}};
const std::vector<Point> open{{17, 42}, {16, 52}, {8, 57}, {-4, 58}, {-16, 50}, {-17, 42}};

struct Cut {
    const std::vector<Point>* fringe;
    double locks;  // height at which the hair beside the face ends
    double back;   // height at which the hair behind the shoulders ends; 0: none
    double wide;   // half the width of the hair behind the shoulders
};
Cut cut(Hair hair) {
    switch (hair) {
        case Hair::cropped: return {&even, 40, 0, 0};
        case Hair::parted: return {&parted, 38, 0, 0};
        case Hair::swept: return {&swept, 38, 0, 0};
        case Hair::spikes: return {&open, 38, 0, 0};
        case Hair::bob: return {&even, 19, 20, 25};
        case Hair::long_parted: return {&parted, 12, -6, 25};
        case Hair::bun: return {&open, 38, 0, 0};
        case Hair::round: return {&open, 36, 0, 0};
        case Hair::ponytail: return {&swept, 36, 0, 0};
        case Hair::shoulder: return {&swept, 23, 8, 26};
        case Hair::long_swept: return {&swept, 15, -4, 26};
        case Hair::side_tail: return {&swept, 33, 0, 0};
        case Hair::wild: return {&spiked, 34, 0, 0};
        case Hair::twin_tails: return {&parted, 33, 0, 0};
        case Hair::mane: return {&parted, 10, -6, 24};
        default: return {&open, 40, 0, 0};
    }
}

// How Viriv's ears, the heroine's and Revaze's tails of hair and the points of Saros's collar stand.
enum class Tips { usual, up, hanging, bristling, folded };
// The eyebrows, and what head and shoulders do with them.
struct Posture {
    Brows brows;
    int inner, outer;   // px by which the ends of each eyebrow are lower
    double nod, shrug;  // px by which the head is lower and the shoulders are higher
    double nearer;      // by how much the head is larger, because it leans towards us
    Tips tips;
};
constexpr Posture postures[] = {
    {Brows::calm, 0, 0, 0, 0, 0, Tips::usual},
    {Brows::lifted, -2, -1, -1, 0, 0, Tips::up},
    {Brows::proud, 1, -2, -2, -1, 0, Tips::folded},
    {Brows::asking, -3, -1, -1, 1, 0.02, Tips::up},
    {Brows::worried, -3, 1, 3, 2, 0, Tips::hanging},
    {Brows::angry, 3, -1, 2, 2, 0.02, Tips::bristling},
    {Brows::raging, 3, -1, 2, 2, 0.02, Tips::usual},  // a raised collar would hide the horns of Saros
    {Brows::shouting, 3, -2, 1, 3, 0.08, Tips::bristling},
    {Brows::shocked, -4, -3, -2, 4, -0.03, Tips::up},
    {Brows::shy, -2, 0, 3, 3, 0, Tips::hanging},
    {Brows::doubting, -3, -4, 0, 1, 0, Tips::folded},
};
struct Form {
    Head head;
    double wide, high, jaw;  // by how much the head is wider and higher, and its jaw wider
    int nose_x, nose_y;
    const char* nose;
};
constexpr Form forms[] = {
    {Head::usual, 0, 0, 0, 31, 41, "ss\n.s"},
    {Head::full, 0.06, -0.05, 0.08, 30, 41, "s..s\n.ss."},
    {Head::narrow, -0.07, 0.06, -0.03, 31, 39, "s.\ns.\ns.\n.m\nss"},
    {Head::square, 0, -0.01, 0.16, 30, 40, ".s..\n.s..\nm..m\n.ss."},
    {Head::pointed, 0.02, 0.02, -0.2, 31, 40, "s..\n.s.\n..m\nss."},
};

struct Painter {
    const Person& who;
    const Mood& mood;
    const Posture& posture = *std::ranges::find(postures, mood.brows, &Posture::brows);
    const Form& form = *std::ranges::find(forms, mood.head, &Form::head);
    int drop;  // px by which the head is lower, to leave room for tall hair and hats
    Drawing d;
    Colour skin, shade, dark;

    Painter(const Person& p, const Mood& m, int lower)
        : who(p),
          mood(m),
          drop(lower + (tall(p) ? 3 : 0) + (p.age == Age::child ? 4 : 0)),
          d(64, 64, {32, 66.0 + drop}, unit),
          skin(p.skin) {
        shade = lighter(skin, -1);
        dark = lighter(skin, -2);
        d.bend = [this](Point place) { return shaped(place); };
    }
    // Where a point goes by the form and the posture of the head and the shoulders.
    Point shaped(Point p) const {
        const double high = -p.y, up = std::clamp((high - 13) / 9, 0.0, 1.0), child = who.age == Age::child ? 0.08 : 0;
        const double jaw = form.jaw * std::clamp(1 - std::fabs(high - 24) / 16, 0.0, 1.0), lean = mood.tilt / 40.0 * up;
        const double x = p.x * (1 + (form.wide + jaw + child + posture.nearer) * up);
        const double y = (high - 18) * (1 + (form.high + child + posture.nearer) * up);
        const double shoulder = std::clamp((std::fabs(p.x) - 8) / 12, 0.0, 1.0) * (1 - up);
        const double lower = posture.nod * up - (posture.shrug + 2 * who.wider) * shoulder;
        return {x + lean * y, lean * x - y - 18 + lower / unit};
    }
    // By how many pixels shaped() moves this pixel of a face. Eyes and mouth are not bent but moved as a whole, so that
    // they stay sharp.
    Point moved(double x, double y) const {
        const Point from{(x - 32) / unit, (y - 66) / unit}, to = shaped(from);
        return {std::floor((to.x - from.x) * unit + 0.5), std::floor((to.y - from.y) * unit + 0.5)};
    }
    static bool tall(const Person& p) {
        return p.wears(peaked_cap | wide_hat | hood | horned_mask) || p.hair == Hair::spikes || p.hair == Hair::bun ||
               p.hair == Hair::wild || p.hair == Hair::round;
    }
    void rows(int x, int y, std::string_view text, Colour iris = night3) {
        const Point by = moved(x + 3.5, y < 39 ? eye_row : y);
        d.picture.rows(x + int(by.x), y + drop + int(by.y), text,
                       {{'b', night1},
                        {'w', steel5},
                        {'g', steel3},
                        {'a', of(ramp(iris), 1)},
                        {'c', of(ramp(iris), 3)},
                        {'d', of(ramp(iris), 4)},
                        {'m', lighter(who.skin, -2)},
                        {'s', shade},
                        {'r', red4},
                        {'R', red1},
                        {'t', blue4},
                        {'T', blue5},
                        {'k', skin},
                        {'o', tone(skin) > 2 ? night4 : steel2},
                        {'p', tone(skin) == 5 ? earth4 : steel5},
                        {'x', tone(skin) > 2 ? red3 : skin4}});
    }

    Shape raised(std::vector<Point>) const;
    void luggage();
    void behind();
    void shoulders();
    void head();
    void beard_shape();
    void gleam();
    void eyes();
    void mouth();
    void marks();
    void hands();
    void hair();
    void brows();
    void hats();
    void collar();
    Picture paint();
};

// A part of a cape's collar, whose points rise or sink with the wearer's mood.
Shape Painter::raised(std::vector<Point> points) const {
    // By how many units the points are further out and higher, for each kind of Tips.
    constexpr Point tips[] = {{0, 0}, {0, 0}, {0, 0}, {-5, 13}, {3, -12}};
    const Point tip = tips[int(posture.tips)];
    for (Point& p : points) {
        const double share = std::max(0.0, (p.y - 12) / 36);
        p = {p.x + share * tip.x, p.y + share * tip.y};
    }
    return plate(std::move(points));
}

// What stands behind somebody and does not move with the head.
void Painter::luggage() {
    const Colour c = who.worn_colour;
    if (who.wears(cape)) d.pair(lighter(c, -1), raised({{16, 0}, {12, 14}, {27, 38}, {36, 46}, {35, 20}, {34, -6}}));
    if (who.wears(ring)) { d.part(gold4, disc(8, 36, 30, 30) - disc(8, 36, 23.5, 23.5)); }
    if (who.wears(pack))
        d.part(who.wears(goggles) ? steel4 : lighter(c, -1), plate({{-33, -4}, {-31, 17}, {31, 17}, {33, -4}}));
    if (who.wears(goggles) && who.wears(pack)) {
        d.part(steel3, plate({{34, 0}, {34, 66}, {36, 66}, {36, 0}}));
        d.part(red4, disc(35, 69, 3, 3));
    }
    if (who.wears(jets))
        for (int side : {-1, 1}) {
            d.part(steel4, plate({{side * 25.0, -6},
                                  {side * 25.0, 42},
                                  {side * 29.0, 46},
                                  {side * 33.0, 46},
                                  {side * 37.0, 42},
                                  {side * 37.0, -6}}));
            d.band(red4, plate({{side * 24.0, 28}, {side * 24.0, 33}, {side * 38.0, 33}, {side * 38.0, 28}}));
            d.part(night4, plate({{side * 26.0, 45}, {side * 28.0, 50}, {side * 34.0, 50}, {side * 36.0, 45}}));
        }
    if (who.wears(staff)) {
        d.part(earth3, plate({{33, -6}, {33, 58}, {36, 58}, {36, -6}}));
        d.part(teal4, plate({{34.5, 76}, {39, 67}, {34.5, 57}, {30, 67}}));
    }
}

// The heroine's tail of hair, for each kind of Tips but the last, with two lines of light and two of shadow.
const struct {
    Shape shape;
    std::vector<Point> light, shadow;
} side_tails[] = {
    {round({{15, 62}, {18, 72}, {27, 76}, {36, 70}, {39, 56}, {37, 42}, {31, 32}, {31, 44}, {27, 54}, {21, 58}}),
     {{30, 70}, {35, 58}, {34, 44}},
     {{26, 62}, {31, 54}, {33, 42}}},
    {round({{14, 61}, {16, 71}, {22, 77}, {30, 78}, {37, 82}, {40, 74}, {38, 64}, {31, 57}, {22, 55}}),
     {{19, 70}, {27, 73}, {35, 76}},
     {{20, 61}, {29, 64}, {36, 70}}},
    {round({{15, 62}, {19, 70}, {26, 70}, {31, 61}, {32, 44}, {30, 27}, {25, 16}, {25, 30}, {25, 46}, {20, 57}}),
     {{26, 66}, {29, 54}, {29, 38}},
     {{22, 60}, {26, 48}, {27, 30}}},
    {plate({{15, 62},
            {17, 71},
            {21, 73},
            {23, 77},
            {27, 74},
            {32, 74},
            {31, 68},
            {36, 66},
            {32, 61},
            {36, 54},
            {32, 52},
            {34, 42},
            {30, 46},
            {29, 35},
            {27, 48},
            {24, 55},
            {20, 58}}),
     {{22, 70}, {29, 69}, {32, 58}},
     {{22, 63}, {27, 61}, {30, 50}}},
};

// The right one of Revaze's tails of hair, for each kind of Tips, with a dark strand.
const struct {
    Shape shape;
    std::vector<Point> strand;
} twin_tails[] = {
    {round({{17, 60}, {26, 66}, {35, 58}, {38, 34}, {36, 10}, {31, -4}, {27, 8}, {27, 34}, {22, 50}}),
     {{29, 58}, {33, 36}, {32, 12}}},
    {round({{17, 60}, {25, 69}, {36, 66}, {39, 46}, {37, 24}, {32, 10}, {28, 22}, {28, 42}, {22, 52}}),
     {{29, 62}, {34, 44}, {33, 24}}},
    {round({{16, 60}, {23, 62}, {28, 52}, {29, 30}, {29, 8}, {26, -6}, {20, 6}, {21, 30}, {20, 48}}),
     {{24, 54}, {25, 32}, {25, 8}}},
    {plate({{16, 60},
            {18, 70},
            {22, 69},
            {25, 76},
            {28, 70},
            {34, 74},
            {32, 65},
            {37, 62},
            {33, 54},
            {37, 45},
            {33, 40},
            {36, 27},
            {32, 30},
            {30, 16},
            {27, 30},
            {26, 43},
            {22, 52}}),
     {{24, 64}, {30, 56}, {31, 36}}},
    {round({{17, 60},
            {24, 68},
            {32, 62},
            {34, 44},
            {31, 26},
            {33, 17},
            {37, 18},
            {35, 9},
            {28, 9},
            {25, 24},
            {27, 42},
            {22, 52}}),
     {{27, 60}, {30, 42}, {28, 22}}},
};

void Painter::behind() {
    const Cut shape = cut(who.hair);
    const Colour back = lighter(who.hair_colour, -1);
    if (who.hair == Hair::side_tail) {
        const auto& tail = side_tails[posture.tips == Tips::folded ? 0 : int(posture.tips)];
        d.part(who.hair_colour, tail.shape);
        for (int i : {0, 1}) {
            d.line({tail.light[i].x, -tail.light[i].y}, {tail.light[i + 1].x, -tail.light[i + 1].y},
                   lighter(who.hair_colour, 1));
            d.line({tail.shadow[i].x, -tail.shadow[i].y}, {tail.shadow[i + 1].x, -tail.shadow[i + 1].y}, back);
        }
    }
    if (who.hair == Hair::twin_tails) {
        const auto& tail = twin_tails[int(posture.tips)];
        d.pair(who.hair_colour, tail.shape);
        for (const int side : {-1, 1})
            for (std::size_t i = 0; i + 1 < tail.strand.size(); ++i)
                d.line({side * tail.strand[i].x, -tail.strand[i].y},
                       {side * tail.strand[i + 1].x, -tail.strand[i + 1].y}, back);
    }
    if (who.hair == Hair::ponytail)
        d.part(back, round({{10, 62}, {22, 66}, {30, 54}, {31, 36}, {28, 22}, {24, 30}, {21, 44}}));
    if (who.hair == Hair::round) d.part(who.hair_colour, disc(0, 52, 29, 24));
    if (shape.back != 0 && !who.wears(hood | helmet | horned_mask))
        d.part(back, round({{0, 62},
                            {18, 58},
                            {shape.wide - 1, 40},
                            {shape.wide, shape.back + 10},
                            {shape.wide - 3, shape.back},
                            {0, shape.back - 2},
                            {3 - shape.wide, shape.back},
                            {-shape.wide, shape.back + 10},
                            {1 - shape.wide, 40},
                            {-18, 58}}));
}

void Painter::shoulders() {
    const bool beach = who.garment == Garment::trunks || who.garment == Garment::swimsuit;
    constexpr int builds[] = {0, 5, 6, -4};
    const double w = who.wider * 3.0 + (who.age == Age::child ? -4 : builds[int(who.build)]);
    const Colour main = beach ? skin : who.main, second = who.second;
    const Shape body = plate({{-28 - w, -6},
                              {-26 - w, 8},
                              {-17 - w / 2, 15},
                              {-6, 18},
                              {6, 18},
                              {17 + w / 2, 15},
                              {26 + w, 8},
                              {28 + w, -6}});
    Paint cloth = main;
    if (beach) {
        cloth.lightest = 1;
        cloth.light = 0.7;
    }
    d.part(cloth, body);
    // A dark line parts each sleeve from the body.
    if (!beach)
        d.pair(inside(flat(lighter(main, -1))), plate({{18 + w, -6}, {17.5 + w, 6}, {19 + w, 6}, {19.5 + w, -6}}));
    switch (who.garment) {
        case Garment::tunic: d.part(second, round({{-9, 17}, {-6, 11}, {0, 9}, {6, 11}, {9, 17}, {0, 15}})); break;
        case Garment::coat:
            d.part(inside(second), plate({{-6, 18}, {6, 18}, {3, -6}, {-3, -6}}));
            d.pair(lighter(main, 1), plate({{5, 19}, {13, 17}, {12, 7}, {5, 1}, {3, 8}}));
            break;
        case Garment::dress:
            d.part(inside(second), round({{-14, 18}, {-10, 7}, {0, 3}, {10, 7}, {14, 18}}));
            d.part(inside(skin), round({{-11, 18}, {-8, 10}, {0, 7}, {8, 10}, {11, 18}}));
            break;
        case Garment::vest:
            d.part(inside(second), plate({{-8, 18}, {8, 18}, {6, -6}, {-6, -6}}));
            d.pair(inside(skin), plate({{21 + w, -6}, {20 + w, 12}, {30 + w, 12}, {30 + w, -6}}));
            break;
        case Garment::apron:
            d.part(inside(second), plate({{-12, 3}, {12, 3}, {13, -6}, {-13, -6}}));
            d.pair(second, plate({{9, 17}, {13, 16}, {12, 1}, {8, 1}}));
            d.pair(flat(gold4), disc(10, 2, 1.3, 1.3));
            break;
        case Garment::robe:
            d.part(second, plate({{-11, 18}, {-6, 18}, {5, -1}, {5, -6}, {-2, -6}}));
            d.part(second, plate({{11, 18}, {6, 18}, {-6, -6}, {0, -6}}));
            break;
        case Garment::trunks: break;
        case Garment::swimsuit:
            d.part(inside(who.main), round({{-20, 8}, {-10, 9}, {0, 6}, {10, 9}, {20, 8}, {21, -10}, {-21, -10}}));
            d.pair(flat(who.main), plate({{11, 17}, {14, 16}, {14, 4}, {11, 4}}));
            break;
    }
    if (who.wears(epaulettes)) d.pair(gold4, disc(25 + w, 8, 9, 6));
    if (who.wears(armour)) {
        for (int side : {-1, 1}) {
            d.part(gold4, disc(side * 26, 1, 12, 9));
            d.part(lighter(main), disc(side * 26, 4, 12, 8.5));
        }
        d.part(gold4, round({{-13, 21}, {0, 15}, {13, 21}, {14, 14}, {0, 7}, {-14, 14}}));
        d.part(gold4, plate({{0, 15}, {6, 8}, {0, 0}, {-6, 8}}));
        d.part(bright(teal4), plate({{0, 12}, {3.6, 8}, {0, 3}, {-3.6, 8}}));
    }
    if (who.wears(shoulder_plate)) {
        d.part(gold4, disc(25, 7, 13, 9, 10));
        d.part(inside(flat(gold5)), disc(20, 11, 4, 1.6, 10));
    }
    if (who.wears(pack))
        d.pair(who.wears(goggles) ? earth3 : who.worn_colour, plate({{14, 16}, {18, 15}, {17, -6}, {13, -6}}));
}

void Painter::head() {
    Paint neck = shade;
    neck.lightest = 0;
    d.part(neck, plate({{-6.5, 30}, {6.5, 30}, {7, 15}, {0, 11}, {-7, 15}}));
    if (mood.shows(seen::ears))
        d.pair(skin, disc(22, 38, 5.6, 7));
    else if (!who.wears(helmet | horned_mask))
        d.pair(skin, disc(18.5, 38, 3.4, 5));
    Paint face = skin;
    face.lightest = 1;
    face.darkest = -1;
    face.light = 0.42;  // only a soft shadow along the jaw, so that eyes and mouth stay clear
    const double full = who.age == Age::child ? 1.5 : 0;
    d.part(face, round({{0, 62},
                        {12, 58},
                        {17.5, 49},
                        {17.5 + full, 38},
                        {14 + full, 28},
                        {5 + full, 21.3},
                        {0, 20},
                        {-5 - full, 21.3},
                        {-14 - full, 28},
                        {-17.5 - full, 38},
                        {-17.5, 49},
                        {-12, 58}}));
}

void Painter::beard_shape() {
    if (!who.wears(beard)) return;
    const Colour c = who.hair_colour == steel3 ? steel5 : who.hair_colour;
    const double low = who.wears(peaked_cap) ? 3 : 14;
    d.part(c, round({{-18.5, 38},
                     {-15, 31},
                     {-8, 30},
                     {0, 31.5},
                     {8, 30},
                     {15, 31},
                     {18.5, 38},
                     {17, 24},
                     {10, low + 6},
                     {0, low},
                     {-10, low + 6},
                     {-17, 24}}));
    d.line({-6, -24}, {-4, -14}, lighter(c, -1));
    d.line({6, -25}, {5, -16}, lighter(c, -1));
}

// The light on somebody's glasses. The eyes are drawn over it.
void Painter::gleam() {
    for (int x : lenses) {
        const Point by = moved(x + 5.5, eye_row);
        for (int row = 1; row < 10; ++row)
            for (int i = 1; i < 11; ++i)
                if (i + row > 15 || i + row < 4) d.picture.dot(x + int(by.x) + i, 30 + row + drop + int(by.y), teal5);
    }
}

void Painter::eyes() {
    constexpr Colour irises[] = {teal3, blue3, green3, earth3, violet3, gold3};
    const Colour iris =
        who.iris ? who.iris : irises[(int(who.hair_colour) * 7 + int(who.skin) * 3 + int(who.main)) % 6];
    const int y = 31;
    struct Look {
        const char *left, *right;
        int lower;
    };
    const auto both = [&](const Look& look) {
        rows(21, y + look.lower, look.left, iris);
        rows(36, y + look.lower, look.right, iris);
    };
    // The cheek's shadow reaches the right eye, so that one has no white at its outer side.
    const Look look_open{".bbbbbb.\nbbbbbbbb\nbwwaaaw.\n.waaaaw.\n.waaaaw.\n.wccccw.\n..dddd..",
                         ".bbbbbb.\nbbbbbbbb\n.wwaaawb\n.waaaa..\n.waaaa..\n.wcccc..\n..dddd..", 0};
    const Look look_half{"bbbbbbbb\nbwaaaaw.\n.wccccw.\n..dddd..", "bbbbbbbb\n.waaaawb\n.wcccc..\n..dddd..", 3};
    const Look look_joy{"...bbb..\n..bbbbb.\n.bb...bb\nbb.....b", "..bbb...\n.bbbbb..\nbb...bb.\nb.....bb", 2};
    const Look look_closed{"b......b\nbb....bb\n.bbbbbb.\n..b.b...", "b......b\nbb....bb\n.bbbbbb.\n...b.b..", 3};
    const bool tired = who.age == Age::old && mood.eyes == Eyes::open;
    switch (tired ? Eyes::half : mood.eyes) {
        case Eyes::open: both(look_open); break;
        case Eyes::tall:
            both({".bbbbbb.\nbbbbbbbb\nbwwaaaw.\n.wwwaaw.\n.waaaaw.\n.waaaaw.\n.wccccw.\n.wccccw.\n..dddd..",
                  ".bbbbbb.\nbbbbbbbb\n.wwaaawb\n.wwwaa..\n.waaaa..\n.waaaa..\n.wcccc..\n.wcccc..\n..dddd..", -1});
            break;
        case Eyes::half: both(look_half); break;
        case Eyes::joy: both(look_joy); break;
        case Eyes::closed: both(look_closed); break;
        case Eyes::tears:
            both(look_closed);
            rows(23, y + 7, "Tt..\nTt..\nTtt.\nTtt.\n.t..");
            rows(39, y + 7, ".Tt.\n.Tt.\nTtt.\nTtt.\n.t..");
            break;
        case Eyes::sharp:
            both({"bb......\nbbbbb...\nbwbbbbbb\n.waaabbb\n.waaaaw.\n.wccccw.\n..dddd..",
                  "......bb\n...bbbbb\nbbbbbbwb\nbbbaaa..\n.waaaa..\n.wcccc..\n..dddd..", 1});
            break;
        case Eyes::dots:
            both({"..bbbb..\n.bwwwwb.\nbwwwwwwb\nbwwbbwwb\nbwwbbwwb\nbwwwwwwb\n.bwwwwb.\n..bbbb..",
                  "..bbbb..\n.bwwwwb.\nbwwwwwwb\nbwwbbwwb\nbwwbbwwb\nbwwwwwwb\n.bwwwwb.\n..bbbb..", 0});
            break;
        case Eyes::wink:
            rows(21, y, look_open.left, iris);
            rows(36, y + 3, "bb......\n.bbbb...\n...bbbb.\n.bbb....\nbb......");
            break;
        case Eyes::aside:
            both({".bbbbbb.\nbbbbbbbb\nbwwaaaa.\n.wwaaaa.\n.wwaaaa.\n.wwcccc.\n..wddd..",
                  ".bbbbbb.\nbbbbbbbb\n.wwaaaab\n.wwaaaa.\n.wwaaaa.\n.wwcccc.\n..wddd..", 0});
            break;
        case Eyes::away:
            both({".bbbbbb.\nbbbbbbbb\nbaaaaww.\n.aaaaww.\n.aaaaww.\n.ccccww.\n..dddw..",
                  ".bbbbbb.\nbbbbbbbb\n.aaaawwb\n.aaaaww.\n.aaaaww.\n.ccccww.\n..dddw..", 0});
            break;
        case Eyes::up:
            both({".bbbbbb.\nbbaaaabb\nb.aaaaw.\n.wccccw.\n.wwwwww.\n..wwww..",
                  ".bbbbbb.\nbbaaaabb\n.waaaa.b\n.wccccw.\n.wwwwww.\n..wwww..", 0});
            break;
        case Eyes::squint: both({"bbbbbbbb\n.waaaaw.\n..bbbb..", "bbbbbbbb\n.waaaaw.\n..bbbb..", 3}); break;
        case Eyes::beads:
            both({"..bbbb..\n..bwbb..\n..bbbb..\n...bb...", "..bbbb..\n..bwbb..\n..bbbb..\n...bb...", 2});
            break;
    }
    if (mood.shows(seen::blush) || who.hair == Hair::side_tail) {  // the heroine always blushes
        const Colour c = tone(skin) >= 4 || who.viriv ? red5 : tone(skin) == 3 ? red4 : lighter(skin, 1);
        for (int x : {18, 41}) {
            const Point by = moved(x + 2, eye_row);
            const int left = x + int(by.x), top = y + 9 + drop + int(by.y);
            d.picture.rect(left, top, 5, 1, c);
            d.picture.rect(left + 1, top + 1, 3, 1, c);
        }
    }
}

void Painter::mouth() {
    if (!who.viriv) rows(form.nose_x, form.nose_y, form.nose);
    const int y = 45;
    const bool lips = who.age != Age::old && !who.wears(beard) && !who.viriv && tone(skin) >= 3 && !who.wider;
    switch (mood.mouth) {
        case Mouth::smile: rows(28, y - 1, lips ? "m......m\n.mmmmmm.\n...rr..." : "m......m\n.mmmmmm."); break;
        case Mouth::laugh: rows(27, y - 2, "bbbbbbbbbb\nbwwwwwwwwb\n.bwwwwwwb.\n.bRrrrrRb.\n..bbbbbb.."); break;
        case Mouth::smirk: rows(27, y - 2, "........bb\n.....bbbb.\nbbbbbb...."); break;
        case Mouth::round: rows(30, y - 2, ".bbb.\nbRRRb\nbRRRb\nbrrrb\n.bbb."); break;
        case Mouth::sad: rows(28, y - 1, "..bbbb..\n.b....b.\nb......b"); break;
        case Mouth::wave: rows(27, y - 1, "bb..bb..b\n..bb..bb."); break;
        case Mouth::teeth: rows(27, y - 2, ".bbbbbbbb.\nbwwgwwgwwb\nbggggggggb\nbwwgwwgwwb\n.bbbbbbbb."); break;
        case Mouth::shout:
            rows(26, y - 3, ".bbbbbbbbbb.\nbwwwwwwwwwwb\nbRRRRRRRRRRb\nbRRrrrrrrRRb\n.bRrrrrrrRb.\n..bbbbbbbb..");
            break;
        case Mouth::line: rows(29, y, "bbbbbb"); break;
        case Mouth::tongue: rows(27, y - 1, "b........b\n.bbbbbbbb.\n....brrrb.\n....brrrb.\n.....bbb.."); break;
        case Mouth::small: rows(31, y, "bbb"); break;
        case Mouth::grin: rows(27, y - 2, "b........b\nbbbbbbbbbb\nbwwwwwwwwb\n.bbbbbbbb."); break;
        case Mouth::tooth: rows(27, y - 2, "bbbbbbbbbb\nbRRwwRRRRb\n.bRwwRRRb.\n..bbbbbb.."); break;
        case Mouth::pursed: rows(30, y - 1, ".bbb.\nbrrrb\n.bbb."); break;
        case Mouth::talk: rows(28, y - 2, "......bb\nbbbbbbb.\n.bRRRRb.\n..bbbb.."); break;
        case Mouth::sing:
            rows(27, y - 3, "..bbbbbb..\n.bRRRRRRb.\nbRRRRRRRRb\nbRRRRRRRRb\nbRrrrrrrRb\n.bbbbbbbb.");
            break;
        case Mouth::beam: rows(27, y - 1, "b........b\nbb......bb\n.bbbbbbbb."); break;
    }
}

void Painter::marks() {
    constexpr struct {
        unsigned mark;
        int x, y;
        const char* text;
    } signs[] = {
        {seen::lines, 24, 41, "..m\n.m.\nm..\nm.."},
        {seen::lines, 37, 41, "m..\n.m.\n..m\n..m"},
        {seen::bags, 22, 39, "m....m\n.mmmm."},
        {seen::bags, 37, 39, "m....m\n.mmmm."},
        {seen::freckles, 22, 39, "m..m\n..m.\nm..."},
        {seen::freckles, 37, 39, "..m..m\n...m..\n.....m"},
        {seen::tear, 24, 39, ".T.\n.Tt\nTtt\n.t."},
        {seen::scar, 39, 39, "....m\n...m.\n..m..\n.m...\nm...."},
        {seen::plaster, 38, 39, "....pp.\n..pppkp\n.pgggp.\npkppp..\n.pp...."},
        {seen::soot, 22, 42, "oo\n.o"},
        {seen::soot, 38, 40, ".ooo.\nooooo\n.oo.."},
        {seen::flour, 22, 42, "ww\n.w"},
        {seen::flour, 38, 40, ".www.\nwwwww\n.ww.."},
        {seen::big_nose, 28, 38, "..mkkm..\n.mkkkkm.\nmkkkkkkm\nmkkkkkkm\n.mmmmmm."},
        {seen::red_nose, 29, 39, ".rrrr.\nrrwrrr\nrrrrrr\n.RRRR."},
        {seen::heart, 52, 6, ".rr..rr.\nrwrrrrrr\nrrrrrrrr\n.rrrrrr.\n..rrrr..\n...rr..."},
        {seen::note, 52, 6, "..wwwwww\n..wwwwww\n..w....w\n..w....w\n.ww...ww\nwww..www\n.w....w."},
        {seen::asleep, 52, 3, "TTTTTT\n....TT\n..TT..\nTT....\nTTTTTT"},
        {seen::asleep, 47, 9, "TTTT\n..T.\n.T..\nTTTT"},
    };
    const unsigned all = mood.marks | (who.age == Age::old && !who.wears(beard) ? seen::lines : 0u);
    for (const auto& sign : signs)
        if (all & sign.mark) rows(sign.x, sign.y, sign.text);
    if (who.wears(moustache))
        d.pair(who.hair_colour, round({{-1, 31}, {6, 31.5}, {13, 28}, {15, 24}, {7, 26}, {-1, 27.5}}));
}

// Hands and small things in front of hair and hats.
void Painter::hands() {
    if (mood.shows(seen::sweat)) rows(47, 19, "...b\n..bTb\n.bTtb\nbTttb\nbTttb\n.bbb");
    if (mood.shows(seen::pencil)) {
        d.part(gold4, limb({{20, -45, 1.7}, {33, -55, 1.7}}));
        d.part(red4, disc(34, 56, 2, 2));
    }
    if (mood.shows(seen::straw)) {
        d.part(gold4, limb({{6, -25, 0.9}, {22, -28, 0.9}}));
        d.part(gold4, limb({{23, -29, 1.6}, {29, -31, 1}}));
    }
    if (mood.shows(seen::hush)) {
        d.part(skin, limb({{7, -4, 7}, {8, -9, 6}}));
        d.part(skin, limb({{4, -12, 2.6}, {0, -28, 2.2}}));
        d.line({6, -10}, {12, -10}, dark);
        d.line({6, -6}, {13, -6}, dark);
    }
    if (mood.shows(seen::chin)) {
        d.part(lighter(who.main), limb({{9, 6, 9}, {5, -6, 8}}));
        d.part(who.second, limb({{-2, -10.6, 2.2}, {12.4, -12.6, 2.2}}));
        d.part(skin, limb({{10, -17, 2.3}, {13, -32, 1.9}}));
        d.part(skin, limb({{0.4, -16.8, 3.7}, {8.4, -17.2, 3.8}}));
        for (const double x : {1.0, 4.4, 7.8}) d.line({x, -20}, {x + 0.4, -17}, dark);
    }
    if (mood.shows(seen::cupped)) {
        d.part(who.main, limb({{28, 2, 6}, {28, -12, 5}}));
        d.part(skin, limb({{29, -20, 4}, {28, -32, 5}, {26, -44, 4}}));
        d.line({24, -33}, {28, -46}, dark);
    }
}

void Painter::hair() {
    if (who.hair == Hair::none || who.wears(hood | helmet | horned_mask)) return;
    const Colour c = who.hair_colour, low = lighter(c, -1);
    Paint paint = c;
    if (ramp(c) == Ramp::red) paint.lightest = std::min(2, 4 - tone(c));
    if (who.hair == Hair::bald) {
        d.pair(paint, round({{17, 50}, {21, 49}, {22, 40}, {19, 35}, {17, 40}}));
        d.part(inside(flat(lighter(skin, 1))), disc(-7, 56, 4, 1.7, -20));
        return;
    }
    if (who.hair == Hair::crest) {
        d.pair(inside(flat(dark)), round({{6, 60}, {14, 56}, {18, 47}, {18, 40}, {14.5, 49}, {8, 55}}));  // shaved
        d.part(paint, plate({{-5, 49},
                             {-8, 58},
                             {-13, 67},
                             {-9, 67},
                             {-11, 74},
                             {-6, 73},
                             {-5, 79},
                             {0, 75},
                             {5, 79},
                             {6, 73},
                             {11, 74},
                             {9, 67},
                             {13, 67},
                             {8, 58},
                             {5, 49},
                             {0, 52}}));
        for (int side : {-1, 0, 1}) d.line({side * 2.0, -55}, {side * 6.0, -70}, low);
        return;
    }
    const Cut shape = cut(who.hair);
    std::vector<Point> line;
    if (who.hair == Hair::spikes)
        line = {{-22, 42}, {-24, 51}, {-32, 60}, {-23, 60}, {-28, 73}, {-16, 66}, {-14, 80}, {-4, 69},
                {3, 83},   {9, 68},   {19, 79},  {19, 63},  {32, 67},  {24, 53},  {22, 43}};
    else if (who.hair == Hair::wild)
        line = {{-22, 38}, {-31, 46}, {-26, 53}, {-33, 64}, {-24, 64}, {-24, 74}, {-14, 69}, {-8, 79}, {0, 71},
                {9, 78},   {13, 69},  {24, 74},  {23, 64},  {33, 63},  {26, 53},  {31, 45},  {22, 38}};
    else if (who.hair == Hair::round)
        line = curve({{-22, 44}, {-27, 56}, {-20, 70}, {0, 75}, {20, 70}, {27, 56}, {22, 44}});
    else
        line = curve({{-22, 44}, {-20, 58}, {-9, 67}, {5, 68}, {17, 61}, {21.5, 48}, {22, 43}});
    // The outline goes on: down beside the face, along the fringe, and down at the left.
    const double end = shape.locks;
    line.push_back({22.5, (44 + end) / 2});
    line.push_back({21, end});
    line.push_back({18, end + 3});
    line.insert(line.end(), shape.fringe->begin(), shape.fringe->end());
    line.push_back({-18, end + 3});
    line.push_back({-21, end});
    line.push_back({-22.5, (44 + end) / 2});
    if (who.hair == Hair::bun) d.part(paint, disc(0, 74, 9, 8));
    d.part(paint, plate(line));
    // Strands of hair, and light on the top of the head.
    if (shape.fringe == &parted) d.line({2, -60}, {4, -66}, lighter(c, -2));
    d.line({8, -53}, {14, -60}, low);
    d.line({-4, -52}, {1, -61}, low);
    d.line({-13, -51}, {-10, -58}, low);
    if (who.hair != Hair::spikes) {
        const Colour light = ramp(c) == Ramp::red ? red4 : lighter(c, 2);
        d.line({-15, -58}, {-8, -63}, light);
        d.line({-15, -57}, {-11, -60}, light);
    }
    if (who.hair == Hair::side_tail) { d.part(red4, disc(15, 63, 4, 5.2, -30)); }
    if (who.hair == Hair::twin_tails) d.pair(blue4, disc(20, 60, 3.6, 3.6));
}

void Painter::brows() {
    if (who.wears(goggles) && posture.inner < -1) return;  // the goggles hide raised eyebrows
    Colour c = who.hair == Hair::none      ? lighter(skin, -2)
               : tone(who.hair_colour) > 2 ? lighter(who.hair_colour, -1)
                                           : who.hair_colour;
    if (c == skin || c == shade) c = lighter(c, -1);
    const bool bushy = who.wears(peaked_cap) && who.wears(beard);  // Viruzo's eyebrows, which hang out below his cap
    if (bushy) c = steel5;
    const int y = 28 + drop - (mood.eyes == Eyes::tall) + (!bushy ? 0 : posture.inner < -1 ? 4 : 1);
    const Point left = moved(24.5, eye_row), right = moved(39.5, eye_row);
    for (int i = 0; i < 8; ++i) {
        const double part = i / 7.0;  // 0 at the nose, 1 at the outer end
        const int row = y + int(std::floor(posture.inner + (posture.outer - posture.inner) * part + 0.5));
        const int thick = i < 6 ? 2 + (mood.head == Head::square) : 1, other = mood.brows == Brows::doubting ? y : row;
        d.picture.rect(28 - i + int(left.x), other + int(left.y), 1, thick, c);
        d.picture.rect(36 + i + int(right.x), row + int(right.y), 1, thick, c);
    }
}

void Painter::hats() {
    const Colour c = who.worn_colour;
    if (who.wears(glasses)) {
        for (int x : lenses) {
            const Point by = moved(x + 5.5, eye_row);
            d.picture.frame(x + int(by.x), 30 + drop + int(by.y), 12, 11, night2);
        }
        const Point by = moved(32, eye_row);
        d.picture.rect(31 + int(by.x), 34 + drop + int(by.y), 3, 1, night2);
    }
    if (who.wears(visor)) {
        const Picture behind = d.picture;
        const Ramp glass = mood.eyes == Eyes::sharp ? Ramp::red : Ramp::teal;  // red: the General speaks through Rozir
        d.part(steel3, plate({{-20, 47}, {20, 47}, {20, 29}, {-20, 29}}));
        d.part(bright(of(glass, 4)),
               round({{-19, 46}, {0, 47}, {19, 46}, {18, 32}, {7, 30}, {0, 33}, {-7, 30}, {-18, 32}}));
        d.part(inside(flat(of(glass, 5))), plate({{-17, 44}, {-4, 45}, {-9, 38}, {-17, 36}}));
        for (const int left : {21, 36}) {  // her eyes are seen through it
            const Point by = moved(left + 3.5, eye_row);
            for (int x = left + int(by.x); x < left + 8 + int(by.x); ++x)
                for (int y = 31 + drop + int(by.y); y < 39 + drop + int(by.y); ++y)
                    if (const Colour c = behind.at(x, y); c == night1 || ramp(c) == ramp(who.iris))
                        d.picture.dot(x, y, of(glass, c == night1 ? 1 : 2));
                    else if (c == steel5)
                        d.picture.dot(x, y, c);
        }
    }
    if (who.wears(band)) { d.part(c, round({{-22, 55}, {0, 60}, {22, 55}, {22, 50}, {0, 55}, {-22, 50}})); }
    if (who.wears(muffs)) {
        d.part(c, round({{-22, 46},
                         {-20, 64},
                         {0, 75},
                         {20, 64},
                         {22, 46},
                         {25, 46},
                         {23, 66},
                         {0, 79},
                         {-23, 66},
                         {-25, 46}}));
        d.pair(lighter(c), disc(23, 40, 6, 9));
    }
    if (who.wears(ribbon)) {
        d.part(c, plate({{12, 64}, {22, 73}, {25, 62}}));
        d.part(c, plate({{12, 64}, {2, 74}, {1, 63}}));
        d.part(lighter(c), disc(12, 65, 3, 3));
    }
    if (who.wears(cap)) {
        d.part(c, round({{-22, 50}, {-21, 62}, {-12, 71}, {0, 73}, {12, 71}, {21, 62}, {22, 50}, {0, 55}}));
        d.part(lighter(c, -1), round({{-23, 52}, {0, 57}, {23, 52}, {24, 47}, {0, 51}, {-24, 47}}));
        d.line({0, -58}, {0, -71}, lighter(c, -1));
        d.part(flat(gold4), disc(0, 63, 3.5, 3.5));
    }
    if (who.wears(goggles)) {
        d.part(earth2, round({{-23, 55}, {0, 60}, {23, 55}, {23, 50}, {0, 55}, {-23, 50}}));
        for (int side : {-1, 1}) {
            d.part(steel4, disc(side * 9.5, 57, 8.5, 8));
            d.part(flat(teal4), disc(side * 9.5, 57, 5.6, 5.2));
            d.part(inside(flat(teal5)), disc(side * 9.5 - 2, 59.5, 2, 1.6));
        }
    }
    if (who.wears(peaked_cap)) {
        d.part(c, round({{-28, 66}, {-20, 75}, {0, 79}, {20, 75}, {28, 66}, {20, 60}, {0, 58}, {-20, 60}}));
        d.part(gold4, plate({{-21, 61}, {21, 61}, {21, 54}, {-21, 54}}));
        d.part(night3, round({{-22, 55}, {0, 56}, {22, 55}, {20, 48}, {0, 46}, {-20, 48}}));
        d.part(gold4, plate({{0, 76}, {4.5, 69}, {0, 62}, {-4.5, 69}}));
    }
    if (who.wears(wide_hat)) {
        d.part(c, round({{-16, 58}, {-15, 74}, {-6, 80}, {6, 80}, {15, 74}, {16, 58}}));
        d.band(teal3, plate({{-18, 64}, {18, 64}, {18, 59}, {-18, 59}}));
        d.part(c, round({{-37, 55}, {-20, 61}, {0, 62}, {20, 61}, {37, 55}, {22, 51}, {0, 50}, {-22, 51}}));
    }
    if (who.wears(hood)) {
        const Shape cloth = round({{-28, -6},
                                   {-30, 20},
                                   {-27, 48},
                                   {-16, 66},
                                   {0, 74},
                                   {16, 82},
                                   {22, 78},
                                   {17, 70},
                                   {25, 54},
                                   {29, 30},
                                   {30, 10},
                                   {28, -6}});
        d.part(c, cloth - round({{0, 60},
                                 {13, 55},
                                 {18, 42},
                                 {16, 28},
                                 {9, 17},
                                 {0, 13},
                                 {-9, 17},
                                 {-16, 28},
                                 {-18, 42},
                                 {-13, 55}}));
        d.line({-22, -52}, {-12, -64}, lighter(c, 1));
        d.line({20, -50}, {22, -30}, lighter(c, -1));
    }
    if (who.wears(helmet)) {
        d.part(c, round({{0, 72},
                         {14, 68},
                         {22, 56},
                         {23, 40},
                         {19, 24},
                         {9, 15},
                         {0, 13},
                         {-9, 15},
                         {-19, 24},
                         {-23, 40},
                         {-22, 56},
                         {-14, 68}}));
        d.part(lighter(c), plate({{-3, 77}, {3, 77}, {4, 60}, {0, 57}, {-4, 60}}));
        d.part(flat(night1), round({{-20, 48}, {0, 51}, {20, 48}, {19, 34}, {0, 31}, {-19, 34}}));
        const Colour light = ramp(c) == Ramp::blue ? teal4 : gold4;
        d.part(bright(light), round({{-17, 46}, {0, 48}, {17, 46}, {16, 37}, {0, 35}, {-16, 37}}));
        d.part(inside(flat(lighter(light))), plate({{-15, 45}, {-3, 47}, {-7, 40}, {-15, 40}}));
        d.pair(inside(flat(lighter(c, -2))), plate({{5, 27}, {12, 28}, {12, 25.5}, {5, 24.5}}));
        d.pair(steel3, disc(22.5, 40, 2.8, 5.6));
    }
    if (who.wears(horned_mask)) {
        d.part(night4, round({{0, 68},
                              {14, 64},
                              {21, 52},
                              {21, 36},
                              {14, 22},
                              {0, 11},
                              {-14, 22},
                              {-21, 36},
                              {-21, 52},
                              {-14, 64}}));
        d.pair(steel5, round({{8, 60}, {18, 64}, {26, 74}, {28, 86}, {32, 70}, {27, 57}, {17, 52}}));
        d.pair(flat(red4), plate({{4, 39}, {16, 46}, {15, 39}, {7, 36}}));
        d.pair(inside(flat(gold5)), plate({{7, 39.5}, {12, 42}, {11, 39}}));
        d.part(inside(flat(night2)), plate({{-1, 60}, {1, 60}, {1, 14}, {-1, 14}}));
        d.pair(inside(flat(night2)), plate({{4, 27}, {11, 30}, {11, 28}, {4, 24.5}}));
    }
}

void Painter::collar() {
    const Colour c = who.worn_colour;
    if (who.wears(scarf)) {
        d.part(lighter(c, -1), round({{-19, 18}, {0, 12}, {19, 18}, {21, 11}, {13, 6}, {0, 5}, {-13, 6}, {-21, 11}}));
        d.part(c, round({{-19, 22},
                         {-10, 19},
                         {0, 17},
                         {10, 19},
                         {19, 22},
                         {20, 15},
                         {12, 11},
                         {0, 10},
                         {-12, 11},
                         {-20, 15}}));
        d.part(c, round({{-18, 16}, {-27, 17}, {-36, 12}, {-38, 4}, {-30, 5}, {-24, 7}, {-17, 9}}));
    }
    if (who.wears(cape)) {
        d.pair(c, raised({{7, 16}, {12, 22}, {24, 40}, {32, 48}, {30, 24}, {22, -6}, {10, -6}}));
        d.pair(inside(flat(lighter(c))), raised({{9, 17}, {12, 22}, {24, 40}, {32, 48}, {23, 37}, {13, 20}}));
    }
}

// Viriv's right ear, for each kind of Tips, from the root to the tip.
constexpr Joint ears[][5] = {{{11, 50, 4}, {17, 58, 5.4}, {24, 66, 6.2}, {30, 72, 5.6}, {33, 75, 3.4}},
                             {{10, 50, 4}, {14, 58, 5.2}, {18, 66, 6}, {21, 73, 5.2}, {22, 77, 3}},
                             {{13, 50, 4}, {20, 57, 5}, {27, 53, 5.4}, {30, 42, 5.4}, {30, 32, 3.4}},
                             {{13, 49, 4}, {19, 56, 5}, {25, 59, 5}, {30, 59, 3.6}, {33, 58, 1.4}},
                             {{10, 50, 4}, {15, 60, 5.2}, {20, 66, 5.6}, {26, 62, 5}, {29, 54, 3.2}}};

Picture Painter::paint() {
    if (who.viriv) {
        drop -= 3;
        d = Drawing(64, 64, {32, 66.0 + drop}, unit);
        d.bend = [this](Point place) { return shaped(place); };
        for (int side : {-1, 1}) {
            const auto& ear = ears[int(side < 0 && posture.tips == Tips::folded ? Tips::up : posture.tips)];
            std::vector<Joint> joints;
            for (const Joint& one : ear) joints.push_back({side * one.x, -one.y, one.radius});
            d.part(who.second, limb(joints));
            for (int i : {1, 2})
                d.line({joints[i].x, joints[i].y}, {joints[i + 1].x, joints[i + 1].y}, lighter(who.second, -1));
        }
        const double floor = -drop / unit - 4;  // her lower end stays where it is while the head goes down
        if (who.garment == Garment::tunic)
            d.part(
                who.main,
                round({{-16, 20}, {16, 20}, {16, 9}, {20, 3}, {28, 2}, {35, 6}, {29, -4}, {16, -7}, {3, -2}, {-8, 9}})
                    .moved(0, floor));
        else {  // at the beach: a swim ring hides the tail
            d.part(red4, disc(0, 2, 32, 11).moved(0, floor));
            for (double x : {-24.0, -4.0, 16.0})
                d.band(steel5, plate({{x, 14}, {x + 8, 14}, {x + 8, -12}, {x, -12}}).moved(0, floor));
        }
        Paint ball = who.main;
        ball.edge = false;
        d.part(ball, disc(0, 34, 26, 24));
        d.part(inside(flat(gold5)), disc(-13, 50, 5, 2, -30));
        eyes();
        brows();
        mouth();
        hands();
        return d.finish();
    }
    const auto bend = std::exchange(d.bend, {});
    luggage();
    d.bend = bend;
    behind();
    shoulders();
    head();
    beard_shape();
    if (!who.wears(helmet | horned_mask)) {
        if (who.wears(glasses)) gleam();
        eyes();
        mouth();
        marks();
    }
    hair();
    if (!who.wears(helmet | horned_mask | visor)) brows();
    hats();
    d.bend = {};
    collar();
    d.bend = bend;
    hands();
    return d.finish();
}
}

Picture portrait(const Person& who, const Mood& mood) {
    for (int lower = 0;; ++lower) {  // lower and lower, until hair and hat fit into the picture
        const Picture p = Painter(who, mood, lower).paint();
        if (std::all_of(p.pixels.begin(), p.pixels.begin() + p.width, [](Colour c) { return !c || c == night1; }))
            return p;
    }
}

namespace {
Picture bust(const Sprite& s) {
    if (s.width != s.height) return {};  // a sprite that is not square is a pose, not a portrait
    Picture p = portrait(person(s.name), mood(s.name));
    if (s.name == "zorar_gun") {  // holds the gunsaber beside her cheek
        Drawing d(64, 64, {32, 66}, unit);
        d.part(teal4, plate({{-34, 27}, {-34, 49}, {-29, 61}, {-24, 49}, {-24, 27}}));
        d.part(inside(flat(steel5)), plate({{-31, 28}, {-31, 49}, {-29, 55}, {-28, 49}, {-28, 28}}));
        d.part(gold4, plate({{-38, 22}, {-38, 27}, {-20, 27}, {-20, 22}}));
        d.part(skin4, round({{-37, 22}, {-30, 25}, {-22, 22}, {-21, 13}, {-29, 9}, {-36, 13}}));
        d.line({-36, -18}, {-27, -19}, skin3);
        d.line({-36, -14}, {-27, -15}, skin3);
        d.part(steel5, plate({{-37, 9}, {-22, 11}, {-19, -6}, {-40, -6}}));
        p.paste(d.finish(), 0, 0);
    }
    return p;
}

Picture nobody(const Sprite&) { return Picture(64, 64); }

// Somebody unknown: a hood in which nothing is seen but a question mark, whose light falls on the cloth.
Picture stranger(const Sprite&) {
    Drawing d(64, 64, {32, 66}, unit);
    const Shape dark =
        round({{0, 62}, {11, 56}, {16, 43}, {14, 30}, {6, 15}, {0, 8}, {-6, 15}, {-14, 30}, {-16, 43}, {-11, 56}});
    d.part(night3, round({{-32, -8},
                          {-31, 12},
                          {-24, 30},
                          {-24, 50},
                          {-15, 66},
                          {-1, 75},
                          {8, 73},
                          {18, 62},
                          {24, 48},
                          {24, 30},
                          {31, 12},
                          {32, -8}}));
    d.part(night3, dark.scaled(1.26, 1.1, {0, -36}));  // the hood's hem
    d.part(inside(flat(violet2)), dark.scaled(1.08, 1.04, {0, -36}));
    d.part(flat(night1), dark.moved(0.6, -0.8));
    d.part(edgeless(violet1), disc(0, 40, 9, 14));
    for (const int side : {-1, 1}) d.part(inside(flat(night2)), limb({{side * 9.0, -9, 0.7}, {side * 15.0, 6, 0.9}}));
    const auto sign = [&](Colour colour, double thick) {
        d.part(edgeless(colour), limb({{-5.4, -47, thick},
                                       {-3.4, -51, thick},
                                       {0.4, -52, thick},
                                       {4.4, -49.6, thick},
                                       {4.6, -45.6, thick},
                                       {1.6, -42, thick},
                                       {0, -39, thick},
                                       {0, -36, thick}}) +
                                     ellipse(0, -29, thick + 0.3, thick + 0.3));
    };
    sign(violet3, 2.5);
    sign(violet5, 1.3);
    return d.finish();
}

// Two people who speak at once, side by side.
Picture two(const Sprite& s) {
    const bool viriv = s.name.find("viriv") != std::string::npos;
    const std::string first = viriv ? "viriv_cry" : "zivu_mug_beach", second = viriv ? "zorar_cry" : "melody_mug_beach";
    Picture p(84, 64);
    if (viriv) {
        p.paste(portrait(person(first), mood(first)), 0, 2);
        p.paste(portrait(person(second), mood(second)), 20, 0);
    } else {
        Person his = person(first);
        his.wider = 0;
        p.paste(portrait(person(second), mood(second)), -1, 4);
        p.paste(portrait(his, mood(first)), 29, 0);
    }
    return p;
}

// Vavor, Revaze (called melody in the names of sprites) and Zivu shout together, each in a slanting strip.
Picture team(const Sprite&) {
    constexpr int high = 21;
    constexpr struct {
        const char* who;
        Colour ground;
        int from, aside;  // the portrait's first row in the strip, and by how many px it is further to the right
    } strips[] = {{"melody", blue3, 28, 9}, {"vavor", red3, 31, -9}, {"zivu", green3, 29, 9}};
    constexpr int rays[] = {0, 0, 0, 1, 0, 0, 0, 0, 1, 1, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0};
    Picture p(64, 64);
    int top = -3;
    for (const auto& [name, ground, from, aside] : strips) {
        Person who = person(name);
        who.worn = 0;
        const Picture face = portrait(who, {Brows::shouting, Eyes::sharp, Mouth::shout});
        for (int x = 0; x < 64; ++x)
            for (int y = 0; y < high + 4; ++y) {  // the next strip hides the last rows
                const Colour c = face.at(x - aside, from + y);
                p.dot(x, top + y + x / 13, !y ? night1 : c ? c : lighter(ground, rays[y % high]));
            }
        top += high;
    }
    p.frame(0, 0, 64, 64, night1);
    p.frame(1, 1, 62, 62, gold4);
    return p;
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all{{"mug_npc_*", bust},
                                 {"mug_*", bust},
                                 {"spr_mug_*", bust},
                                 {"mug_unknown", stranger},
                                 {"zorar_dot", nobody},
                                 {"zorar_cry_viriv_cry", two},
                                 {"melody_zivu_mug_beach", two},
                                 {"nt_warriors", team}};
    for (const char* who : {"zorar", "viriv", "dereze", "viruzo", "dizo", "dizi", "ravodo", "vavor", "melody", "zivu",
                            "saros", "rozir", "murkslayer", "chronos"})
        all.push_back({std::string(who) + "_*", bust});
    return all;
}
const Family portraits(rows());
}
