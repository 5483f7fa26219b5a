// Walking figures of about 16 x 24 pixels. Their parts are drawn as rows of letters in a
// grid. The feet are at column 8 and row 23.
#include <algorithm>
#include <cmath>

#include "people.h"
#include "runtime/gait.h"
#include "runtime/maths.h"
#include "shapes.h"
#include "trades.h"

using namespace worn;

namespace {
constexpr int left = 12, top = 11;  // where the grid's (0, 0) is in the picture of 40 x 40 pixels

struct Canvas {
    Picture picture{40, 40};
    int aside = 0;   // px by which all is drawn further to the right
    int fuller = 0;  // 1: the column beside each eye is drawn twice, for a broad head; -1: it is left out

    // Draws a pattern in colour `c`, a pixel for each character. `#`: lighter at upper and left edges, darker at lower
    // and right ones. `o`: just `c`; `+` and `*`: one and two tones lighter; `-` and `=`: one and two darker; a point
    // or a space: nothing.
    void patch(int x, int y, std::string_view rows, Colour c, int lowest = -2, int highest = 2) {
        std::vector<std::string_view> lines;
        for (std::size_t from = 0, to = 0; to != rows.npos; from = to + 1) {
            to = rows.find('\n', from);
            lines.push_back(rows.substr(from, to - from));
        }
        const auto cell = [&](int i, int j) {
            if (i < 0 || j < 0 || std::size_t(j) >= lines.size() || std::size_t(i) >= lines[j].size()) return false;
            return lines[j][i] != ' ' && lines[j][i] != '.';
        };
        int i = 0, j = 0;
        for (char letter : rows) {
            if (letter == '\n') {
                i = 0;
                ++j;
                continue;
            }
            int step = 0;
            if (letter == '#') {
                const bool narrow = !cell(i - 1, j) && !cell(i + 2, j);
                if (!cell(i, j + 1) || !cell(i + 1, j))
                    step = -1;
                else if (!cell(i, j - 1) || !cell(i - 1, j))
                    step = 1;
                else if (!cell(i + 2, j) && cell(i - 2, j))
                    step = -1;
                if (narrow && cell(i + 1, j)) step = 0;
            }
            if (letter == '+') step = 1;
            if (letter == '*') step = 2;
            if (letter == '-') step = -1;
            if (letter == '=') step = -2;
            if (letter != ' ' && letter != '.') dot(x + i, y + j, lighter(c, std::clamp(step, lowest, highest)));
            ++i;
        }
    }
    void dot(int x, int y, Colour c) {
        const int out = x <= 4 ? -1 : x >= 11 ? 1 : 0;
        const bool beside = x == 4 || x == 11;
        if (fuller >= 0 || !beside) picture.dot(left + aside + x + out * fuller, top + y, c);
        if (fuller > 0 && beside) picture.dot(left + aside + x, top + y, c);
    }
    void bar(int x, int y, int w, int h, Colour c) {
        for (int i = 0; i < w; ++i)
            for (int j = 0; j < h; ++j) dot(x + i, y + j, c);
    }
    Colour at(int x, int y) const { return picture.at(left + aside + x, top + y); }
};

enum View { front, side, back };

// By how many px each Build is wider than the usual one, from the shoulders down to the belt: on both sides, and, seen
// from the side, at the back and at the belly.
constexpr int builds[][3][6] = {{},
                                {{0, 1, 2, 2, 2, 1}, {0, 1, 1, 1, 1, 1}, {0, 1, 2, 2, 2, 1}},
                                {{1, 2, 2, 2, 1, 1}, {0, 1, 1, 1, 0, 0}, {1, 1, 1, 1, 0, 0}},
                                {{-1, -1, -1, -1, -1, -1}, {}, {-1, -1, -1, -1, -1, -1}}};

// Where a foot is on its way, in px: how far before the hip, and how high above the ground. `phase` 0 to 1: it comes
// down before the body, stays on the ground until it is behind, and swings forward again.
struct Foot {
    double phase, ahead, up;
};
// While a foot is on the ground, the body passes over it as fast as it goes.
constexpr double reach_walking = 4.4, reach_running = 5.5, stands_walking = 2 * reach_walking / gait::walking,
                 stands_running = 2 * reach_running / gait::running;
constexpr Foot walking[] = {{0, reach_walking, 0}, {stands_walking, -reach_walking, 0},
                            {0.55, -4.6, 1.2},     {0.72, -1, 2},
                            {0.88, 3.4, 1.4},      {1, reach_walking, 0}};
constexpr Foot running[] = {{0, reach_running, 0}, {stands_running, -reach_running, 0},
                            {0.36, -6.5, 2.5},     {0.5, -5, 4.5},
                            {0.64, -1, 4.5},       {0.78, 3.5, 3},
                            {0.9, 6, 1.5},         {1, reach_running, 0}};
Foot foot(double phase, bool runs) {
    phase -= std::floor(phase);
    const Foot* to = runs ? running + 1 : walking + 1;
    while (phase > to->phase) ++to;
    const Foot& from = to[-1];
    const double share = (phase - from.phase) / (to->phase - from.phase);
    return {phase, from.ahead + (to->ahead - from.ahead) * share, from.up + (to->up - from.up) * share};
}
int whole(double pixels) { return static_cast<int>(std::floor(pixels + 0.5)); }

// Where elbow and hand of an arm are, in px from the shoulder: away from the body, or before it if seen from the side.
struct Hold {
    Vec elbow, hand;
    bool operator==(const Hold&) const = default;
};
constexpr Hold hangs{{0, 2}, {0, 4}};
constexpr Hold holds[][2] = {
    {{{0, 2}, {-1, 5}}, {{0.5, 2.5}, {2, 5}}},  // as gait::Gesture, from the front and the side
    {{{1, 2}, {4, -0.5}}, {{1, 2}, {5, 0}}},    {{{1, 2}, {4, -0.5}}, {{3.5, 2}, {6, 0}}},
    {{{0.5, 1.5}, {4, 2}}, {{1, 2}, {5, 2}}},   {{{1.5, 2.5}, {-4, -1}}, {{1.5, 3}, {3, -1}}},
    {{{2, 2}, {-1, 4}}, {{-2.5, 2}, {0.5, 4}}}, {{{1.5, 2}, {2, -2.5}}, {{1.5, 2.5}, {4.5, -2}}}};
// The same for each Rest: the right arm and the other one from the front, and the near one from the side.
constexpr Hold resting[][3] = {{hangs, hangs, hangs},
                               {hangs, hangs, hangs},
                               {{{2, 2}, {-1, 4}}, hangs, {{-2.5, 2}, {0.5, 4}}},
                               {{{0, 2}, {-5, 2}}, {{0, 2}, {-5, 3}}, {{0, 2.5}, {3, 2}}},
                               {{{1, 2}, {-4, 4}}, {{1, 2}, {-4, 4}}, {{-2, 2}, {-3, 4}}},
                               {{{0, 2.5}, {-3.5, 4}}, {{0, 2.5}, {-3.5, 4}}, {{0.5, 2.5}, {3, 3.5}}},
                               {{{0, 2.5}, {-6, 3}}, hangs, {{0, 2.5}, {2.5, 3}}}};
Hold between(const Hold& from, const Hold& to, double share) {
    const auto mixed = [&](Vec a, Vec b) { return Vec{a.x + share * (b.x - a.x), a.y + share * (b.y - a.y)}; };
    return {mixed(from.elbow, to.elbow), mixed(from.hand, to.hand)};
}

// A haircut from the front and from the side (looking right), each with the place of its upper left corner.
struct Cut {
    int x, y;
    const char* front;
    int side_x, side_y;
    const char* side;
    int nape;  // the row down to which the hair reaches, seen from behind
};

// clang-format off
const Cut cuts[] = {
    // cropped
    {2, 1, "...######\n"
           ".##########\n"
           "############\n"
           "############\n"
           "############\n"
           "##o##o##o###\n"
           "#..o..o..o.#",
     2, 1, "...######\n"
           ".#########\n"
           "###########\n"
           "###########\n"
           "############\n"
           "########o##\n"
           "#####...o\n"
           ".####\n"
           "..##", 9},
    // parted
    {2, 1, "...######\n"
           ".##########\n"
           "############\n"
           "#######-####\n"
           "######-.-###\n"
           "####-....-##\n"
           "##........##\n"
           "#..........#",
     2, 1, "...######\n"
           ".#########\n"
           "###########\n"
           "###########\n"
           "##########\n"
           "#########\n"
           "######\n"
           ".#####\n"
           "..###", 9},
    // swept
    {2, 0, "....#####\n"
           "..##########\n"
           ".###########\n"
           "#############\n"
           "############\n"
           "############\n"
           "##--########\n"
           "#....--#####\n"
           "#........-##",
     2, 0, "...######\n"
           ".##########\n"
           "############\n"
           "#############\n"
           "#############\n"
           "###########.#\n"
           "########-\n"
           "#####\n"
           ".####\n"
           "..##", 9},
    // spikes
    {1, -2, "....#...##\n"
            ".#..##.###..#\n"
            ".##########.##\n"
            "..############\n"
            ".############\n"
            "##############\n"
            ".############\n"
            ".##-##-##-###\n"
            ".##........##\n"
            "..#........#",
     0, -2, "...#...#..#\n"
            "...##.##.##\n"
            "#..#########.#\n"
            "##############\n"
            ".############\n"
            "##############\n"
            ".#############\n"
            "..###########\n"
            ".########-#.-\n"
            "..#####\n"
            "...###", 8},
    // bob
    {1, 1, "....######\n"
           "..##########\n"
           ".############\n"
           ".############\n"
           ".############\n"
           ".############\n"
           ".###-####-###\n"
           ".##........##\n"
           ".##........##\n"
           "###........###\n"
           "###........###\n"
           ".#..........#",
     1, 1, "....######\n"
           "..#########\n"
           ".###########\n"
           ".############\n"
           ".############\n"
           ".############\n"
           ".########-##\n"
           ".#######\n"
           "#######\n"
           "#######\n"
           "#######\n"
           ".#####", 11},
    // long_parted
    {1, 1, "....######\n"
           "..##########\n"
           ".############\n"
           ".######-#####\n"
           ".#####-.-####\n"
           ".###-....-###\n"
           ".##........##\n"
           ".##........##\n"
           ".##........##\n"
           ".##........##\n"
           ".###......###\n"
           ".###......###\n"
           ".##........##\n"
           ".##........##\n"
           "..#........#",
     1, 1, "....######\n"
           "..#########\n"
           ".###########\n"
           ".############\n"
           ".###########\n"
           ".##########\n"
           ".#######\n"
           ".######\n"
           ".######\n"
           ".######\n"
           ".######\n"
           ".#####\n"
           ".#####\n"
           ".#####\n"
           "..####\n"
           "..###", 16},
    // bun
    {2, -4, "....####\n"
            "...######\n"
            "...######\n"
            "....####\n"
            "...-====-\n"
            "...######\n"
            ".##########\n"
            "############\n"
            "############\n"
            "#####--#####\n"
            "##--....--##\n"
            "#..........#",
     1, -4, "..####\n"
            ".######\n"
            ".######\n"
            "..#####\n"
            "...-==##\n"
            "....######\n"
            "..##########\n"
            ".############\n"
            ".############\n"
            ".##########-#\n"
            ".########-\n"
            "..#####\n"
            "...###", 8},
    // round
    {0, -2, "....########\n"
            "..############\n"
            ".##############\n"
            "################\n"
            "################\n"
            "################\n"
            "################\n"
            "################\n"
            "####-######-####\n"
            ".###........###\n"
            "..#..........#",
     -1, -2, "....########\n"
            "..############\n"
            ".##############\n"
            "################\n"
            "################\n"
            "################\n"
            "################\n"
            "###############\n"
            "###########--\n"
            ".########\n"
            "..######\n"
            "...###", 9},
    // ponytail
    {2, 0, "....####\n"
           "..########\n"
           ".##########\n"
           "############\n"
           "############\n"
           "############\n"
           "###-####-###\n"
           "#..........#\n"
           "#..........#",
     -2, 0, ".......######\n"
           ".....##########\n"
           "..#=###########\n"
           ".##=############\n"
           "###=############\n"
           "###.###########\n"
           "###.######-.##\n"
           "###..####\n"
           "###...##\n"
           ".###\n"
           ".###\n"
           "..#", 8},
    // bald
    {2, 6, "#..........#\n"
           "##........##\n"
           "#..........#",
     4, 5, ".##\n"
           "####\n"
           "####\n"
           "####\n"
           ".###", 9},
    // shoulder
    {1, 1, "....######\n"
           "..##########\n"
           ".############\n"
           ".############\n"
           ".############\n"
           ".####-##-####\n"
           ".##-.....-###\n"
           ".##........##\n"
           ".##........##\n"
           ".###......###\n"
           "####......####\n"
           "###........###\n"
           ".#..........#",
     1, 1, "....######\n"
           "..#########\n"
           ".###########\n"
           ".############\n"
           ".############\n"
           ".#########-#\n"
           ".#######\n"
           ".#######\n"
           ".######\n"
           ".######\n"
           "#######\n"
           "######\n"
           ".###", 12},
    // long_swept
    {1, 0, ".....#####\n"
           "...#########\n"
           "..###########\n"
           ".#############\n"
           ".############\n"
           ".############\n"
           ".###--#######\n"
           ".##....--####\n"
           ".##........##\n"
           ".##........##\n"
           ".##........###\n"
           ".#.........###\n"
           "...........###\n"
           "...........###\n"
           "...........##",
     1, 0, "....######\n"
           "..##########\n"
           ".############\n"
           ".#############\n"
           ".#############\n"
           ".###########.#\n"
           ".########-\n"
           ".#######\n"
           ".######\n"
           ".######\n"
           "######\n"
           "######\n"
           ".#####\n"
           ".####\n"
           "..##", 14},
    // side_tail; on_the_back() and on_the_head() draw the tail itself
    {2, 0, "...######\n"
           ".##########\n"
           "############\n"
           "############\n"
           "############\n"
           "############\n"
           "##-###-##-##\n"
           "#..-...-..-#\n"
           "#..........#",
     2, 0, "...######\n"
           ".#########\n"
           "###########\n"
           "############\n"
           "############\n"
           "############\n"
           "########-#-\n"
           "######...-\n"
           ".####\n"
           "..##", 9},
    // crest
    {6, -2, ".##\n"
            "####\n"
            "####\n"
            "####\n"
            "####\n"
            ".##",
     1, -2, "....##..#.#\n"
            ".#.########\n"
            ".############\n"
            "############\n"
            "######...##\n"
            ".###\n"
            "###\n"
            ".##\n"
            ".#", 6},
    // wild
    {0, -3, "...#..#...#\n"
            "...##.##.##..#\n"
            "#..###########\n"
            "##.###########.#\n"
            ".###############\n"
            "..#############\n"
            "################\n"
            ".##############\n"
            "..##-##-##-####\n"
            ".###.-..-..-##.#\n"
            "..#..........#",
     -1, -3, "....#...#..#\n"
            ".#..##.##.##\n"
            ".##############\n"
            "..##############\n"
            "################\n"
            ".##############\n"
            "################\n"
            "..#############\n"
            "###########-##-\n"
            "..#######..-\n"
            ".########\n"
            "...###", 9},
    // twin_tails
    {2, 0, "...######\n"
           ".##########\n"
           "#####--#####\n"
           "############\n"
           "############\n"
           "############\n"
           "####-..-####\n"
           "##........##\n"
           "#..........#",
     2, 0, "...######\n"
           ".#########\n"
           "###########\n"
           "############\n"
           "############\n"
           "############\n"
           "########-##\n"
           "######...#\n"
           ".####\n"
           "..##", 8},
    // mane
    {1, 0, "....######\n"
           "..##########\n"
           ".############\n"
           ".#####-######\n"
           ".####-.-#####\n"
           ".###-...-####\n"
           ".##.......###\n"
           ".##........##\n"
           ".##........##\n"
           ".##........##\n"
           ".##........##\n"
           "###........###\n"
           "###........###\n"
           ".##........##",
     1, 0, "....######\n"
           "..#########\n"
           ".###########\n"
           ".############\n"
           ".############\n"
           ".###########\n"
           ".########-\n"
           ".#######\n"
           ".######\n"
           ".######\n"
           "#######\n"
           "#######\n"
           "######\n"
           ".####", 15},
    // none
    {0, 0, "", 0, 0, "", 0},
};
// clang-format on

std::vector<std::string> split(const char* rows) {
    std::vector<std::string> result(1);
    for (const char* c = rows; *c; ++c)
        if (*c == '\n')
            result.emplace_back();
        else
            result.back() += *c;
    return result;
}

// The haircut from behind: its front shape without the hole for the face.
std::string closed(const Cut& cut) {
    std::string result;
    int y = cut.y, first = 0, last = 0;
    const auto rows = split(cut.front);
    for (std::size_t i = 0; y <= cut.nape; ++i, ++y) {
        if (i < rows.size() && y < 1) {  // rows above the head, e.g. spikes, stay as they are
            result += rows[i] + '\n';
            continue;
        }
        if (i < rows.size() && !rows[i].empty()) {
            const int a = int(rows[i].find_first_not_of(".")), b = int(rows[i].size());
            if (y < 6 || b - a >= last - first - 3) {
                first = a;
                last = b;
            }
        }
        const int in = y == cut.nape ? 2 : y == cut.nape - 1 ? 1 : 0;
        result += std::string(std::size_t(first + in), '.') +
                  std::string(std::size_t(std::max(0, last - first - 2 * in)), '#') + '\n';
    }
    return result;
}

// How somebody is seen who looks that way.
struct Way {
    View view;
    int turn = 0;  // the face is turned halfway: -1 to the left, 1 to the right, 0 not at all
    bool mirror = false;
};
constexpr Way ways[] = {{front},     {side, 0, true}, {back},    {side},  // in the order of Facing
                        {front, -1}, {back, -1},      {back, 1}, {front, 1}};
Way way(Facing to) { return ways[static_cast<int>(to)]; }
// The next of the ways that `from` belongs to, the four straight ones or the slanting ones.
Facing turned(Facing from, int clockwise) {
    using enum Facing;
    constexpr Facing round[] = {down, down_left, left, up_left, up, up_right, right, down_right};
    const auto at = std::ranges::find(round, from) - round;
    return round[(at + clockwise * (at % 2 ? 1 : 2) + 8) % 8];
}

struct Painter : Way {
    Person who;
    Stance stance;
    Way head;
    Canvas canvas;
    const bool moves, runs;
    const double phase;    // 0 to 1 for two steps. At 0 the left foot is below the body, the right one swings
    int sink, short_legs;  // px by which head and torso are lower: in a step, and because of short legs

    Painter(const Person& p, const Stance& s)
        : Way(way(s.facing)),
          who(p),
          stance(s),
          head(way(turned(s.facing, s.glance))),
          moves(!s.flying && s.step != 0 && s.step != 2),
          runs(moves && s.runs),
          phase(s.step / 4) {
        // A runner is lowest when a foot is below the body, a walker when both are apart.
        sink = moves ? whole((runs ? 1.3 : -0.6) * wave(0.25, 2) + (runs ? 0 : 0.5)) : 0;
        short_legs = who.age == Age::child ? 4 : -who.taller;
        if (s.pose == Pose::kneel) short_legs = 4;
    }
    int lowered() const { return sink + short_legs; }
    // By how many px the body is wider at the left or right of the picture. Row 0: the shoulders; 5: the belt.
    int wider(int row, bool right) const {
        if (who.age == Age::child) return -1;
        return who.wider + builds[int(who.build)][view != side ? 0 : 1 + right][std::clamp(row, 0, 5)] +
               (bent() && view == side && row < 3);
    }
    // By how many px the body is longer and one sees less of the legs.
    int longer() const { return who.build == Build::round || (who.build != Build::usual && who.taller > 0); }
    // Old people stoop.
    bool bent() const { return who.age == Age::old && stance.rests > 0; }
    // A sine from -1 to 1 with so many periods in two steps; 0 for whoever stands.
    double wave(double ahead = 0, int periods = 1) const {
        return moves ? maths::sin(2 * pi * (phase * periods + ahead)) : 0;
    }
    void blow(double x, double y, int length, double thick, Colour c);
    void dangle(int x, int y, std::string_view rows, Colour c);
    void step(double at, int x, int darker);
    void running_arm(double swing, int darker);
    void stroke(Vec from, Vec to, Colour c, bool on_body = false);
    // Whether this hand has the tool of somebody busy. The other one may hold something before the body.
    bool works(bool right) const { return right == (view == side); }
    const Trade& trade() const { return trades[int(stance.work)]; }
    Hold fitted(Hold) const;
    Hold busy_hand(bool right) const;
    int broom_at(int row) const;
    void carry(int x, int y, std::string_view rows, Colour c);
    void busy();
    void scatter();
    Vec tool_hand;  // where the hand with the tool is
    bool carries(bool right) const;
    bool speaks_with(bool right) const;
    Hold hold(bool right) const;
    void bent_arm(bool right, int x, int outwards, int darker, bool whole_arm);
    void bent_arms(bool whole_arm);
    // One leg carries him, the other is set aside, and the head leans over the first.
    bool at_ease() const { return stance.rests > 0 && (who.rest == Rest::easy || who.rest == Rest::hip); }
    bool sad() const { return stance.gesture == gait::bows && stance.shown == 1; }
    bool at_the_beach() const { return who.garment == Garment::trunks || who.garment == Garment::swimsuit; }
    void lean();
    void flames(Picture&) const;

    void legs();
    void torso();
    void arms();
    void face();
    void hair();
    void tails();
    void on_the_back();
    void round_the_neck();
    void on_the_head();
    void on_the_neck(void (Painter::*draw)());
    Picture paint();
};

// A lock of hair or the end of a scarf that blows backwards (to the left) from this point, in waves.
void Painter::blow(double x, double y, int length, double thick, Colour c) {
    for (int i = 0; i <= length; ++i) {
        const double share = i / double(length),
                     half = thick * std::min({1.0, 0.5 + share * 1.4, 2.2 * (1.05 - share)}),
                     middle = y + 1.3 * share * wave(0.55 - share * 0.6, 2) + share;
        const int from = whole(middle - half), to = std::max(from, whole(middle + half) - 1);
        for (int row = from; row <= to; ++row)
            canvas.dot(whole(x) - i, row, lighter(c, row == from && half > 1 ? 1 : row == to ? -1 : 0));
    }
}
// A patch that hangs from its first row and swings to the sides while its owner runs.
void Painter::dangle(int x, int y, std::string_view rows, Colour c) {
    Canvas still;
    still.patch(x, y, rows, c);
    const int bounce = runs ? whole(wave(0.1, 2)) : 0;
    for (int row = 0; row < still.picture.height; ++row) {
        const double away = std::clamp((row - top - y) / 8.0, 0.0, 1.0);
        // Always towards the head: on the other side the picture may end.
        const int aside =
            whole(away * (runs ? 0.6 - 0.7 * wave(0.2 - away / 4) : 0.3 - 0.5 * wave(0.2))) * (x < 6 ? 1 : -1);
        for (int column = 0; column < still.picture.width; ++column)
            if (const Colour one = still.picture.at(column, row)) canvas.picture.dot(column + aside, row + bounce, one);
    }
}

// A leg on its way. `at`: the phase of its foot. `x`: where it stands below the body, seen from the front.
void Painter::step(double at, int x, int darker) {
    const Colour trousers = lighter(at_the_beach() ? who.skin : who.legs, -darker),
                 shoe = lighter(at_the_beach() ? who.skin : who.shoes, -darker);
    const double size = std::max(0.5, (6.0 - short_legs) / 6);
    const Foot f = foot(at, runs);
    const int hip = 16 + lowered(), sole = 22;
    if (view == side) {
        const double from = 7.5 + canvas.aside, to = 7.5 + f.ahead * size, ankle = sole - 1 - f.up * size,
                     knee = f.up > 1 ? 2 : 0.5;
        constexpr int steps = 12;
        for (int i = 0; i <= steps; ++i) {
            const double share = i / double(steps);
            const int px = whole(from + (to - from) * share + knee * 4 * share * (1 - share) - 1.5) - canvas.aside,
                      py = whole(hip + (ankle - 1 - hip) * share);
            canvas.bar(px, py, 3, 1, trousers);
            canvas.dot(px + 2, py, lighter(trousers, -1));
        }
        const int px = whole(to - 1.5) - canvas.aside, py = whole(ankle);
        if (runs && f.up > 0.8 && f.ahead < 0) {  // the heel is up, one sees the sole
            canvas.bar(px - 1, py - 1, 2, 3, shoe);
            canvas.bar(px + 1, py - 1, 1, 2, lighter(shoe, -1));
        } else {
            canvas.bar(px, py, 4, 2, shoe);
            canvas.bar(px, py + 1, 4, 1, lighter(shoe, -1));
        }
        return;
    }
    // What is nearer to us stands lower in the picture.
    const double nearer = (view == front ? 0.4 : -0.4) * f.ahead, aside = turn * f.ahead * 0.55 * size;
    const bool folded = runs && f.up > 1 && f.ahead < 1;  // the foot is behind the knee: one sees it only from behind
    const int knee = hip + std::max(1, 3 - short_legs), lowest = std::max(knee, f.up > 0 ? sole - 1 + sink : sole),
              ankle = folded ? knee : std::clamp(whole(sole - 1 + (nearer - f.up * 0.9) * size), knee, lowest);
    for (int row = hip; row < ankle; ++row) {
        const int px = x + whole(aside * (row - hip) / std::max(1, ankle - hip));
        canvas.bar(px, row, 3, 1, trousers);
        canvas.dot(px + 2, row, lighter(trousers, -1));
    }
    if (folded && view == front) return canvas.bar(x + whole(aside), ankle, 3, 1, lighter(trousers, -1));
    canvas.bar(x + whole(aside), ankle, 3, 2, shoe);
    canvas.bar(x + whole(aside), ankle + (folded ? 2 : 1), 3, 1, lighter(shoe, -1));
}

// An arm or its edge, 2 px thick. `on_body`: only where something is painted already.
void Painter::stroke(Vec from, Vec to, Colour c, bool on_body) {
    const Picture before = canvas.picture;
    for (int i = 0; i <= 6; ++i)
        canvas.bar(whole(from.x + (to.x - from.x) * i / 6), whole(from.y + (to.y - from.y) * i / 6), 2, 2, c);
    if (!on_body) return;
    for (int y = 0; y < before.height; ++y)
        for (int x = 0; x < before.width; ++x)
            if (!before.at(x, y)) canvas.picture.dot(x, y, clear);
}
// One arm of a runner, seen from the side. `swing`: -1 behind the body to 1 before it.
void Painter::running_arm(double swing, int darker) {
    const Colour sleeve = lighter(at_the_beach() || who.garment == Garment::vest ? who.skin : who.main, -darker);
    const double bent = (swing + 1) / 2, y = 12 + lowered();
    const Vec elbow{6.5 + 2.6 * swing, y + 2.6}, hand{elbow.x + 1 + 1.6 * bent, elbow.y + 2 - 3.4 * bent};
    if (!darker) {  // its edge against the body
        stroke({7.5, y}, elbow + Vec{1, 0}, lighter(sleeve, -2));
        stroke(elbow + Vec{1, 0}, hand + Vec{0, 1}, lighter(sleeve, -2));
    }
    stroke({6.5, y}, elbow, sleeve);
    stroke(elbow, hand, sleeve);
    canvas.bar(whole(hand.x + 1), whole(hand.y), 2, 2, lighter(who.skin, -darker));
}

// The column in which the stick of a broom or mop is. It swings about the upper hand.
int Painter::broom_at(int row) const {
    constexpr int swings[] = {0, -6, -2, 2, -1}, grip = 13;
    const double swing = stance.work == Work::sweeps ? swings[stance.stroke] * (row - grip) / 7.0 : 0;
    return view == back ? whole(-swing) : view == side ? 13 + whole(swing) : 15 + whole(swing);
}
// Hands reach as far round a broad body as round any other, and its elbows don't stick out.
Hold Painter::fitted(Hold it) const {
    const int w = wider(1, true);
    if (view == side && it.hand.x > 1) it.hand.x += std::max(0, wider(2, true));
    if (view != side && it.hand.x < 0) it.hand.x *= 1 + w / 5.0;
    if (view != side && w > 0) it.elbow.x = std::max(std::min(it.elbow.x, 0.0), it.elbow.x - w / 2.0);
    return it;
}
// An arm of somebody busy. From the side a hand is nearer to the body, and before it.
Hold Painter::busy_hand(bool right) const {
    const Trade& it = trade();
    if (!works(right) && !*it.held) return hangs;
    const Vec hand = works(right) ? it.strokes[stance.stroke].hand : Vec{it.x - 1.0, it.y + 2.0};
    const int w = wider(1, true);
    const Vec there{view == side ? 5 + (hand.x - 8) * 0.4 : (right ? 2 - hand.x : hand.x - 12) - w, hand.y - 12};
    return {{std::max(there.x, 0.0) / 3, 2}, there};
}
bool Painter::carries(bool right) const {
    if (stance.work != Work::none && stance.work != Work::sweeps) return !works(right) && *trade().held;
    return who.wears(right ? cane | boxes : staff | mop | broom | bread_roll);
}
// Whether this hand takes part in what he does while he speaks. A hand that carries something doesn't.
bool Painter::speaks_with(bool right) const {
    using namespace gait;
    const Gesture now = stance.gesture;
    if (now == thinks && stance.work != Work::none) return false;        // he would hold his tool to his chin
    if (view == side && now == thinks) return right && !carries(false);  // one wouldn't see the other hand
    if (carries(right)) return false;
    return now == both_hands || now == hips || sad() || now == (right ? one_hand : other_hand) ||
           now == (right ? fist : thinks);
}
Hold Painter::hold(bool right) const {
    constexpr Hold grips[] = {{{1, 2}, {2, 0.5}}, {{1, 2.5}, {5, 2}}}, leans{{1, 2.5}, {4, 2}};
    const bool near = view == side && right, stick = who.wears(staff | mop | broom);
    Hold own = view == side && !right ? hangs : fitted(resting[int(who.rest)][near ? 2 : !right]);
    if (stick && (near || !right)) own = grips[near];
    if (carries(right)) own = near && who.wears(cane) ? leans : stick ? own : hangs;
    if (stance.work > Work::sweeps) own = busy_hand(right);
    if (stance.work == Work::sweeps && stance.stroke && view != side && right)
        own = {{0, 3}, {view == back ? broom_at(16) - 12.0 : 3.0 - broom_at(16), 4}};
    const Hold calm = between(hangs, own, stance.rests);
    return speaks_with(right) ? between(calm, fitted(holds[stance.gesture][view == side]), stance.shown) : calm;
}
void Painter::bent_arm(bool right, int x, int outwards, int darker, bool whole_arm) {
    const Colour sleeve = lighter(at_the_beach() || who.garment == Garment::vest ? who.skin : who.main, -darker);
    const Hold now = hold(right);
    const Vec shoulder{double(x), 12.0 + lowered() + sad()};
    const Vec elbow = shoulder + Vec{outwards * now.elbow.x, now.elbow.y},
              hand = shoulder + Vec{outwards * now.hand.x, now.hand.y};
    if (works(right)) tool_hand = hand;
    const bool on_the_back = who.rest == Rest::behind && stance.work == Work::none && !speaks_with(right);
    const bool hidden = now.hand.x < -1.2 && view == (on_the_back ? front : back);  // the forearm
    if (whole_arm) {
        for (const Vec edge : {Vec{0, 1}, {-1, 0}, {1, 0}}) {
            stroke(shoulder + edge, elbow + edge, lighter(sleeve, -2), true);
            if (!hidden) stroke(elbow + edge, hand + edge, lighter(sleeve, -2), true);
        }
        stroke(shoulder, elbow, sleeve);
    }
    if (hidden) return;
    stroke(elbow, hand, sleeve);
    canvas.bar(whole(hand.x), whole(hand.y), 2, 2, lighter(who.skin, -darker));
}
// Without `whole_arm` only forearms and hands, which are before the scarf.
void Painter::bent_arms(bool whole_arm) {
    const int w = wider(1, true);
    const bool right = hold(true) != hangs, other = hold(false) != hangs;
    if (view == side) {
        if (right) bent_arm(true, 7, 1, 0, whole_arm);
        return;
    }
    if (view == back ? other : right) bent_arm(view != back, 2 - w, -1, 0, whole_arm);
    if (view == back ? right : other) bent_arm(view == back, 12 + w, 1, 1, whole_arm);
}

void Painter::legs() {
    const bool thick = who.build == Build::round, apart = who.build == Build::sturdy;
    if (moves) {  // the far leg first
        const double below = (runs ? stands_running : stands_walking) / 2;
        step(phase + below + 0.5, 8 + (thick || apart), 1);
        return step(phase + below, 5 - (thick || apart), 0);
    }
    const int up = short_legs;
    const int length = stance.flying && view == front ? 3 : 6 - up;
    const Colour trousers = at_the_beach() ? who.skin : who.legs;
    const Colour shoe = at_the_beach() ? who.skin : who.shoes;
    if (stance.pose == Pose::kneel && view == side) {  // kneeling: one knee on the ground
        canvas.patch(1, 20, "...######\n#########\n######..##", trousers);
        canvas.bar(1, 21, 2, 2, shoe);
        return;
    }
    const auto leg = [&](int x, int width, int darker) {
        for (int y = 0; y < length; ++y) {
            const int row = 17 + up + y;
            const bool is_shoe = y >= length - 2;
            const Colour c = lighter(is_shoe ? shoe : trousers, -darker);
            for (int i = 0; i < width; ++i) {
                const int light = is_shoe          ? (y == length - 2 && i == 0 && !darker ? 1 : 0)
                                  : i == width - 1 ? (view == side || darker ? -1 : -2)
                                                   : 0;
                const bool darkest = light == -2 && tone(c) == 1;  // one would see a single leg
                canvas.dot(x + i, row, darkest ? night3 : lighter(c, light));
            }
        }
    };
    if (view == side) {
        if (at_ease()) leg(8, 3, 1);
        leg(6, 4, 0);
        canvas.bar(6 + 4 + at_ease(), 22, 1, 1, lighter(shoe, -1));
    } else {
        leg(5 - thick - apart - (at_ease() && view == back), 3 + thick, 0);
        leg(8 + apart + (at_ease() && view == front), 3 + thick, 1);
    }
}

void Painter::torso() {
    const int y = 11 + lowered(), w = who.wider;
    const Colour main = at_the_beach() ? who.skin : who.main, second = who.second;
    const auto row = [&](int from, int to, char c = '#') {
        return std::string(std::size_t(std::max(0, to - from + 1)), c) + '\n';
    };
    const bool skirt = who.garment == Garment::dress || who.garment == Garment::robe,
               coat = who.garment == Garment::coat;
    const int hem = who.garment == Garment::robe    ? 21 - short_legs
                    : who.garment == Garment::dress ? 19
                                                    : (coat ? 18 : 16) + longer();
    // All garments share this body; skirts get wider towards the hem.
    const int first = view == side ? 5 : 4, last = view == side ? 10 : 11;
    std::string body;
    constexpr int x0 = -4;  // leaves room for the widest skirt
    const auto from = [&](int r) { return first - wider(r, false); };
    const auto to = [&](int r) { return last + wider(r, true); };
    const auto belt = [&](int r, Colour c) { canvas.bar(from(r), y + r, to(r) - from(r) + 1, 1, c); };
    const auto before = [&](int r, int end, int wide) {  // a strip along the belly
        for (; r < end; ++r) canvas.bar(to(r) - wide + 1, y + r, wide, 1, second);
    };
    for (int r = 11; r <= hem; ++r) {
        const int flare = r <= 16 ? 0 : skirt ? std::min(2, (r - 15) / 2) : 0;
        const int a = from(r - 11) - flare, b = to(r - 11) + flare;
        body += std::string(std::size_t(a - x0), '.') + row(a, b);
    }
    canvas.patch(x0, y, body, main);

    if (view == front) {
        switch (who.garment) {
            case Garment::tunic:
                belt(4, second);
                canvas.dot(to(4), y + 4, lighter(second, -1));
                canvas.bar(7, y, 2, 1, lighter(who.skin, -1));
                break;
            case Garment::coat:
                canvas.bar(7, y, 2, 8, second);
                canvas.bar(8, y, 1, 8, lighter(second, -1));
                canvas.dot(6, y, lighter(main, 1));
                canvas.dot(9, y, lighter(main, 1));
                canvas.dot(6, y + 1, lighter(main, 1));
                canvas.dot(9, y + 1, lighter(main, 1));
                break;
            case Garment::dress:
                belt(4, second);
                canvas.bar(6, y, 4, 1, second);
                break;
            case Garment::vest:
                canvas.bar(6, y, 4, 6, second);
                canvas.bar(9, y, 1, 6, lighter(second, -1));
                break;
            case Garment::apron:
                canvas.bar(5, y + 2, 6, 4, second);
                canvas.bar(5, y + 2, 6, 1, lighter(second, 1));
                canvas.dot(5, y, second);
                canvas.dot(10, y, second);
                canvas.dot(5, y + 1, second);
                canvas.dot(10, y + 1, second);
                break;
            case Garment::robe:
                canvas.bar(7, y + 1, 2, hem - 11, second);
                canvas.bar(8, y + 1, 1, hem - 11, lighter(second, -1));
                canvas.bar(6, y, 4, 1, second);
                break;
            case Garment::trunks:
            case Garment::swimsuit: break;
        }
    } else if (view == back) {
        if (who.garment == Garment::tunic || who.garment == Garment::dress) belt(4, lighter(second, -1));
        if (who.garment == Garment::apron) {
            belt(3, second);
            canvas.bar(7, y + 4, 2, 2, second);
        }
        if (coat) canvas.bar(8, y + 5, 1, 3, lighter(main, -2));
    } else {
        if (who.garment == Garment::tunic || who.garment == Garment::dress) belt(4, second);
        if (who.garment == Garment::vest) before(0, 6, 2);
        if (coat || who.garment == Garment::robe) before(1, hem - 10, 1);
        if (who.garment == Garment::apron) before(2, 6, 2);
    }
    if (at_the_beach()) {
        const int x = view == side ? 5 - w : 4 - w, width = (view == side ? 6 : 8) + 2 * w;
        const Colour c = who.main;
        const auto cloth = [&](int row, int high) {
            canvas.bar(x, y + row, width, high, c);
            canvas.bar(x, y + row, width - 2, 1, lighter(c));
            canvas.bar(x + width - 1, y + row, 1, high, lighter(c, -1));
        };
        const bool suit = who.garment == Garment::swimsuit;
        cloth(suit ? 1 : 5, suit ? 6 : 2);
        // The legs of shorts, and what is white: a belt, or a cord and stripes.
        if (view == side)
            canvas.bar(6, y + 7, 4, 1, c);
        else
            for (const int leg : {5, 8}) canvas.bar(leg, y + 7, 3, 1, lighter(c, leg > 5 ? -1 : 0));
        if (suit) {
            canvas.bar(x, y + 4, width, 1, steel5);
            canvas.dot(x + width - 1, y + 4, steel4);
            if (view != side)
                for (const int strap : {5, 10}) canvas.dot(strap, y, c);
        } else {
            if (view == front) canvas.bar(7, y + 5, 2, 1, steel5);
            if (view == side) canvas.bar(8, y + 5, 1, 3, steel5);
        }
    }
}

void Painter::arms() {
    if (stance.pose == Pose::hang) return;
    const int y = 12 + lowered(), w = wider(1, true);
    const int more = who.wider ? 1 : longer();
    const Colour sleeve = at_the_beach() || who.garment == Garment::vest ? who.skin : who.main;
    // How far the left arm of the picture, or the near one, is before the body (1) or behind it (-1): it swings against
    // the leg on its side.
    const double swing = wave(0.96) * (runs ? 1 : 0.6);
    const auto arm = [&](int x, double before, int darker) {
        if (view == back) before = -before;
        const int inwards = darker ? -1 : 1;
        if (runs) {  // bent: a fist before the chest or an elbow behind the back
            const int out = before < -0.3 ? -inwards : 0;
            canvas.bar(x + out, y, 2, 3 + more, lighter(sleeve, darker ? -1 : 0));
            canvas.dot(x + out + (darker ? 1 : 0), y + 3 + more, lighter(sleeve, -2));
            if (before < -0.3) return;
            const int hand = x + inwards * whole(1 + 1.6 * before), up = whole(1.6 * before);
            canvas.bar(std::min(x, hand), y + 3 + more - up, std::abs(hand - x) + 2, 2, lighter(sleeve, -darker));
            canvas.bar(hand, y + 3 + more - up, 2, 2, lighter(who.skin, -darker));
            canvas.bar(std::min(x, hand), y + 5 + more - up, std::abs(hand - x) + 2, 1, lighter(sleeve, -2));
            return;
        }
        const int length = whole(4 + more - 1.4 * std::fabs(before));
        int bent = 0;
        for (int r = 0; r <= length; ++r) {
            const int fist = before > 0.5 ? 2 : before > -0.4 ? 1 : 0;
            const Colour c = r > length - fist ? who.skin : sleeve;
            if (before > 0 && r > 1) bent = whole(before * (r - 1)) * inwards;
            const int aside = std::min(1, wider(r + 1, true) - w);  // the belly pushes the arm outwards
            canvas.bar(x + bent - inwards * aside, y + r, 2, 1, lighter(c, (r == 0 && !darker ? 1 : 0) - darker));
        }
        if (bent) canvas.bar(x + bent, y + length + 1, 2, 1, lighter(sleeve, -2));
    };
    const bool raised = stance.pose == Pose::arm_up, out = stance.pose == Pose::reach, held = stance.pose == Pose::hold;
    // A straight arm, 2 px wide, with the hand at its end.
    const auto straight = [&](int x, int from, int dx, int dy, int length) {
        for (int i = 0; i < length; ++i)
            for (int k = 0; k < 2; ++k) {
                const Colour c = lighter(i == length - 1 ? who.skin : sleeve, k ? -1 : 0);
                canvas.dot(x + dx * i + (dx ? 0 : k), from + dy * i + (dx ? k : 0), c);
            }
    };
    if (view == side && (raised || out || held)) {
        if (raised)
            straight(9, y + 1, 0, -1, 9);
        else
            straight(7, y + 1, 1, 0, held ? 5 : 8);
        return;
    }
    const bool right = hold(true) != hangs, other = hold(false) != hangs;
    if (view == side) {
        if (runs) return running_arm(swing, 0);
        if (other && stance.gesture != gait::hips) bent_arm(false, 7, 1, 1, true);
        if (right) return bent_arms(true);
        for (int r = 0; r < 5 + more; ++r) {
            const int slide = whole(swing * r);
            const Colour c = r == 4 + more ? who.skin : sleeve;
            canvas.dot(6 + slide, y + r, lighter(c, r == 4 + more ? 0 : 1));
            canvas.dot(7 + slide, y + r, lighter(c, 0));
            canvas.dot(8 + slide, y + r, lighter(c, -2));
        }
        return;
    }
    bent_arms(true);
    if (!(view == back ? other : right)) arm(2 - w, swing, 0);
    if (raised)
        straight(12 + w, y, 0, -1, 8);
    else if (!(view == back ? right : other))
        arm(12 + w, -swing, 1);
    if (out) {
        straight(13 + w, y, 1, 0, 4);
        straight(2 - w, y, -1, 0, 4);
    }
    if (held) {
        canvas.bar(5, y + 2, 1, 2, who.skin);
        canvas.bar(10, y + 2, 1, 2, lighter(who.skin, -1));
    }
    if (w > 0)  // broad shoulders slope
        for (int x : {2 - w, 13 + w})
            if (!canvas.at(x, y - 1)) canvas.dot(x, y, clear);
    // A darker line between the arms and the body.
    for (int r = 1; r < 5; ++r)
        for (int x : {4 - wider(r + 1, false), 11 + wider(r + 1, true)})
            if (const Colour c = canvas.at(x, y + r)) canvas.dot(x, y + r, lighter(c, -1));
}

void Painter::face() {
    const int y = lowered();
    if (view == back) {
        canvas.patch(3, 3 + y,
                     ".########\n##########\n##########\n##########\n##########\n##########\n##########\n.########",
                     who.skin);
        return;
    }
    if (view == side) {
        canvas.patch(4, 3 + y, ".#######\n#########\n#########\n#########\n#########\n#########\n#########\n.#######",
                     who.skin, -1, 1);
        if (!stance.eyes_closed)
            canvas.bar(10, 7 + y, 1, 2, who.eyes);
        else
            canvas.bar(10, 8 + y, 2, 1, lighter(who.skin, -2));
        return;
    }
    canvas.patch(3, 3 + y,
                 ".########\n##########\n##########\n##########\n##########\n##########\n##########\n.########",
                 who.skin, -1, 1);
    const int a = 5 + turn, b = 10 + turn;
    if (stance.eyes_closed) {
        canvas.bar(a - 1, 8 + y, 2, 1, lighter(who.skin, -2));
        canvas.bar(b, 8 + y, 2, 1, lighter(who.skin, -2));
    } else {
        canvas.bar(a, 7 + y, 1, 2, who.eyes);
        canvas.bar(b, 7 + y, 1, 2, who.eyes);
    }
}

void Painter::hair() {
    const Cut& cut = cuts[int(who.hair)];
    const int y = lowered();
    if (who.wears(beard)) {
        const Colour c = who.hair_colour == steel3 ? steel5 : who.hair_colour;
        if (view == front) {
            canvas.patch(4, 9 + y, "########\n########\n.######\n..####", c);
            canvas.bar(7, 9 + y, 2, 1, lighter(who.skin, -1));
        }
        if (view == side) canvas.patch(7, 9 + y, ".#####\n######\n.#####\n...##", c);
    }
    if (who.wears(moustache)) {
        if (view == front) canvas.patch(5 + turn, 9 + y, ".####.\n##..##", who.hair_colour);
        if (view == side) canvas.patch(9, 9 + y, ".##\n##", who.hair_colour);
    }
    if (who.wears(hood | helmet | horned_mask)) return;
    const bool turned = turn && !who.wears(beard) && who.hair != Hair::none && who.hair != Hair::crest;
    if (view == front) {  // the rows of the eyes are restored, so that hair never hides them
        const Picture before = canvas.picture;
        canvas.patch(cut.x, cut.y + y, cut.front, who.hair_colour);
        for (int row = 7 + y; row <= 10 + y; ++row)
            for (int x = 4 - canvas.fuller; x <= 11 + canvas.fuller; ++x)
                canvas.picture.dot(left + canvas.aside + x, top + row, before.at(left + canvas.aside + x, top + row));
    }
    if (view == side) canvas.patch(cut.side_x, cut.side_y + y, cut.side, who.hair_colour);
    if (view == back && who.hair == Hair::bald)
        canvas.patch(3, 6 + y, "##########\n##########\n##########\n.########", who.hair_colour);
    else if (view == back)
        canvas.patch(cut.x, cut.y + y, closed(cut), who.hair_colour);
    if (turned && view == front) {  // half turned: more hair on one side of the face
        const int x = turn > 0 ? 3 : 12;
        canvas.bar(x, 6 + y, 1, 4, lighter(who.hair_colour, -1));
    }
    if (turned && view == back) {  // half turned away: one still sees a cheek
        const int x = turn > 0 ? 12 : 2;
        canvas.bar(x, 6 + y, 2, 4, turn > 0 ? lighter(who.skin, -1) : who.skin);
    }
    if (who.hair != Hair::bald && who.hair != Hair::none && who.hair != Hair::crest) {  // light on the hair
        canvas.bar(view == side ? 5 : 4, 3 + y, 3, 1, lighter(who.hair_colour, 2));
        canvas.dot(view == side ? 4 : 3, 4 + y, lighter(who.hair_colour, 2));
    }
}

// Hair that hangs beside the head. Drawn before the body, and in the back view after it.
void Painter::tails() {
    const int y = lowered();
    if (who.hair == Hair::side_tail) {
        const char* tail = ".####\n######\n.######\n...####\n...#####\n...#####\n...#####\n...####\n...###\n....#";
        if (view == side) {
            const char* back_tail = "...####\n.######\n######\n#####\n####\n####\n.###\n.##\n..#";
            if (runs)
                blow(3, 2.5 + y, 8, 2.5, who.hair_colour);
            else
                canvas.patch(-3, 0 + y, back_tail, who.hair_colour);
            canvas.bar(3, 1 + y, 1, 3, red4);
        } else if (view == front) {
            canvas.bar(14, 3 + y, 2, 5, lighter(who.hair_colour, -2));
            dangle(12, 0 + y, tail, who.hair_colour);
        }
    }
    if (who.hair == Hair::twin_tails && view != side) {
        dangle(-4, 2 + y, "...####\n..#####\n.#####\n.####\n####\n####\n####\n####\n.###\n.###\n..#", who.hair_colour);
        dangle(13, 2 + y, "####\n#####\n.#####\n..####\n...####\n...####\n...####\n...####\n...###\n...###\n....#",
               who.hair_colour);
    }
}

// What hangs on the back: capes, packs, jets. Drawn before the body, and in the back view after it.
void Painter::on_the_back() {
    const int y = lowered();
    if (who.wears(cape)) {
        const char* cloak = view == side ? "....####\n"
                                           "...#####\n"
                                           "..######\n"
                                           "..######\n"
                                           ".#######\n"
                                           ".#######\n"
                                           ".#######\n"
                                           "########\n"
                                           "########\n"
                                           "########\n"
                                           "########\n"
                                           "########"
                                         : "....########\n"
                                           "..############\n"
                                           ".##############\n"
                                           ".##############\n"
                                           ".##############\n"
                                           "################\n"
                                           "################\n"
                                           "################\n"
                                           "################\n"
                                           "################\n"
                                           "################\n"
                                           "################";
        canvas.patch(view == side ? 1 : 0, 11 + y, cloak, who.worn_colour);
        if (view == back)
            for (int x : {4, 8, 11}) canvas.bar(x, 15 + y, 1, 8 - y, lighter(who.worn_colour, -1));
    }
    if (who.wears(ring)) {
        const char* circle =
            "...#####\n"
            "..##...##\n"
            ".##.....##\n"
            ".#.......#\n"
            "##.......##\n"
            "##.......##\n"
            "##.......##\n"
            ".#.......#\n"
            ".##.....##\n"
            "..##...##\n"
            "...#####";
        const char* edge = "..##\n.##\n##\n##\n##\n##\n##\n##\n##\n.##\n..##";
        if (view == side)
            canvas.patch(0, 7 + y, edge, gold4);
        else
            canvas.patch(view == front ? 8 : -3, 5 + y, circle, gold4);
    }
    if (who.wears(jets)) {
        const char* tube = ".##\n####\n####\n####\n####\n####\n####\n####\n####\n####";
        const auto jet = [&](int x) {
            canvas.patch(x, 5 + y, tube, who.worn_colour);
            canvas.bar(x, 8 + y, 4, 1, red4);
            canvas.dot(x + 3, 8 + y, red3);
            canvas.bar(x + 1, 15 + y, 2, 1, gold4);
        };
        if (view == side)
            jet(1);
        else {
            jet(-2);
            jet(14);
        }
    }
    if (who.wears(pack)) {
        const Colour c = who.worn_colour;
        if (view == side) canvas.patch(2, 11 + y, ".###\n####\n####\n####\n####\n.###", c);
        if (view == back) {
            canvas.patch(4, 11 + y, ".######\n########\n########\n########\n########\n.######", c);
            canvas.bar(5, 13 + y, 6, 1, lighter(c, -2));
            canvas.bar(7, 14 + y, 2, 1, gold4);
        }
        if (view == front) canvas.bar(3, 11 + y, 10, 2, lighter(c, -1));
    }
    if (who.wears(scarf) && view == side) {  // the scarf's end blows behind
        if (runs)
            blow(5, 11 + y, 9, 1.5, who.worn_colour);
        else
            canvas.patch(0, 10 + y, "..####\n######\n####\n.#", who.worn_colour);
    }
    if (who.wears(boxes) && view == back) {
        canvas.patch(11, 11 + y, "#########\n#########\n#########\n#########\n#########\n#########", earth4);
        canvas.patch(12, 6 + y, "#######\n#######\n#######\n#######\n#######", earth3);
    }
    if (who.wears(goggles) && who.wears(pack)) {  // the antenna of Dizo, the engineer
        const int x = view == front ? 13 : 2;
        canvas.bar(x, -3 + y, 1, 15, steel3);
        canvas.bar(x, -5 + y, 1, 2, red4);
    }
}

// Scarves, straps and things in the hands: drawn over the body, but under the hair.
void Painter::round_the_neck() {
    const int y = lowered(), w = wider(5, true);
    if (who.wears(scarf)) {
        const Colour c = who.worn_colour;
        if (view == side)
            canvas.patch(4, 10 + y, "#######.\n.#######", c);
        else {
            canvas.patch(3, 10 + y, "##......##\n##########\n..######", c);
            if (runs && view == front && turn >= 0)  // against the way she runs
                blow(5, 11.5 + y, 7, 1.4, c);
            else if (view == front)
                canvas.patch(-1, 11 + y, "..####\n#####\n.##", c);
            else
                dangle(9, 11 + y, ".###\n.###\n..##\n..##", c);
        }
    }
    if (who.wears(epaulettes)) {
        if (view == side)
            canvas.patch(5, 11 + y, ".###\n####", gold4);
        else {
            canvas.patch(2 - wider(1, false), 11 + y, "###\n###", gold4);
            canvas.patch(11 + wider(1, true), 11 + y, "###\n###", gold4);
        }
        if (view == front) {
            canvas.dot(9, 13 + y, gold5);
            canvas.dot(10, 13 + y, red4);
        }
    }
    if (who.wears(armour)) {
        const Colour plate = lighter(who.main, 2);
        const auto shoulder = [&](int x) {
            canvas.patch(x, 10 + y, ".##\n####\n----", plate);
            canvas.bar(x, 13 + y, 4, 1, gold4);
        };
        if (view == side)
            shoulder(6);
        else
            shoulder(1 - wider(1, false)), shoulder(11 + wider(1, true));
        if (view == front) canvas.bar(7, 12 + y, 2, 2, teal4);
    }
    if (who.wears(shoulder_plate)) {
        if (view == front) canvas.patch(10, 10 + y, ".####\n######\n######\n..###", gold4);
        if (view == back) canvas.patch(0, 10 + y, ".####\n######\n######\n.###", gold4);
        if (view == side) canvas.patch(5, 10 + y, ".####\n######\n######\n.####", gold4);
    }
    if (who.wears(pack) && view == front) {
        canvas.bar(5, 11 + y, 1, 4, lighter(who.worn_colour, -1));
        canvas.bar(10, 11 + y, 1, 4, lighter(who.worn_colour, -1));
    }
    if (who.wears(boxes)) {
        if (view == front) {
            // Mett carries three boxes on one arm.
            canvas.patch(-4, 11 + y, "#########\n#########\n#########\n#########\n#########\n#########", earth4);
            canvas.bar(-1, 11 + y, 2, 6, gold5);
            canvas.patch(-3, 6 + y, "#######\n#######\n#######\n#######\n#######", earth3);
            canvas.bar(0, 6 + y, 1, 5, gold5);
            canvas.patch(-2, 3 + y, "####\n####\n####", earth4);
            canvas.bar(3, 15 + y, 2, 1, who.skin);
        }
        if (view == side) {
            canvas.patch(9, 11 + y, "#######\n#######\n#######\n#######\n#######", earth4);
            canvas.bar(12, 11 + y, 1, 5, gold5);
            canvas.patch(10, 8 + y, "#####\n#####\n#####", earth3);
            canvas.bar(12, 8 + y, 1, 3, gold5);
        }
    }
    const int hand = 16 + y;
    if (who.wears(cane)) {
        const int x = view == side ? 12 : view == front ? 1 - w : 14 + w;
        canvas.bar(x, hand - 1, 1, 24 - hand, earth2);
        canvas.bar(view == side ? x - 2 : x, hand - 2, 2, 1, earth3);
    }
    if (who.wears(staff)) {
        const int x = view == side ? 13 : view == front ? 15 : 0;
        canvas.bar(x, 1 + y, 1, 22 - y, earth4);
        canvas.bar(x - 1, -1 + y, 3, 1, teal4);
        canvas.bar(x, -2 + y, 1, 3, teal5);
    }
    if (who.wears(mop | broom)) {
        for (int row = 8 + y; row < 21; ++row) canvas.dot(broom_at(row), row, earth2);
        canvas.patch(broom_at(20) - 2, 20, ".ooo\nooooo\no-o-o", who.wears(mop) ? steel5 : gold4);
    }
    if (who.wears(bread_roll) && view == front) canvas.patch(12 + w, hand - 2, ".##\n####\n####", gold4);
    if (stance.aiming) {
        if (view == front) {
            canvas.patch(6, 13 + y, "####\n.##\n.##\n.##", steel3);
            canvas.bar(5, 14 + y, 1, 1, who.skin);
            canvas.bar(10, 14 + y, 1, 1, who.skin);
        }
        if (view == side) {
            canvas.patch(9, 13 + y, "########\n###", steel3);
            canvas.bar(10, 14 + y, 2, 1, who.skin);
        }
        if (view == back) {  // the gun looks out beside the head
            canvas.patch(14, -2 + y, "#\n#\n#\n#\n#\n#\n##\n##\n##\n##\n##\n##\n##", steel3);
            canvas.bar(14, 11 + y, 2, 2, who.skin);
        }
    }
}

// Something in the hands. If it is more than a stick, it has a dark edge where it is before the body.
void Painter::carry(int x, int y, std::string_view rows, Colour c) {
    const Picture before = canvas.picture;
    if (rows.size() > 5)
        for (const auto& [aside, down] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
            canvas.patch(x + aside, y + down, rows, night2, 0, 0);
    for (int row = 0; row < before.height; ++row)
        for (int column = 0; column < before.width; ++column)
            if (!before.at(column, row)) canvas.picture.dot(column, row, clear);
    canvas.patch(x, y, rows, c);
}
// What busy people hold.
void Painter::busy() {
    const Trade& it = trade();
    if (view == back || stance.work <= Work::sweeps) return;
    const Stroke& now = it.strokes[stance.stroke];
    const int x = it.x + (view == side ? 6 : 0), y = it.y + lowered();
    std::string thing;  // from the side one sees less of it
    for (const std::string& line : split(it.held)) thing += line.substr(0, view == side ? 5 : line.size()) + '\n';
    carry(x, y, thing, it.thing);
    bent_arms(false);
    const int hand = whole(tool_hand.x), high = whole(tool_hand.y);
    if (const Stroke& tool = now.tool ? now : it.strokes[0]; tool.tool)
        carry(hand + tool.x, high + tool.y, tool.tool, it.tool);
    if (stance.work == Work::sews)  // a thread
        for (int i = 0; i <= 8; ++i)
            canvas.dot(whole(x + 4 + (hand - x - 4) * i / 8.0), whole(y + (high - y) * i / 8.0), it.tool);
}
// What flies from the hands: sparks, water, grain.
void Painter::scatter() {
    if (view == back || !stance.stroke) return;
    const int x = whole(tool_hand.x), y = whole(tool_hand.y);
    if (stance.work == Work::hammers && stance.stroke == 3)
        for (const auto& [aside, down] : {std::pair{-4, -1}, {-3, -3}, {0, -3}}) canvas.dot(x + aside, y + down, gold5);
    for (int i = 0; i < 4; ++i) {
        if (stance.work == Work::waters)
            canvas.dot(x + 5 + i % 2, 14 + lowered() + (2 * stance.stroke + 2 * i) % 8, i % 2 ? teal5 : blue5);
        if (stance.work == Work::feeds && stance.stroke > 2)
            canvas.dot(16 + i * 2 % 5, 12 + i % 3 + 4 * (stance.stroke - 2), i % 2 ? gold4 : gold5);
    }
}

// What people wear on their heads, from back to front. Each piece is a pattern for Canvas::patch().
enum Seen : unsigned {
    from_front = 1 << front,
    from_side = 1 << side,
    from_back = 1 << back,
    not_from_side = from_front | from_back,
    always = not_from_side | from_side
};
struct Piece {
    unsigned garment, seen;
    int x, y;
    const char* rows;
    Colour colour = clear;  // clear: the colour of what the person wears
    int tone = 0;           // tones by which it is lighter
    bool turns = false;     // it moves with the face
};
// clang-format off
constexpr Piece headwear[] = {
    {cape, from_side, -1, 8, "##\n###\n####\n.#####\n..#####\n....####"},  // its collar, with two high points
    {cape, not_from_side, -2, 8, "##\n###\n.###\n.####\n..####\n....###"},
    {cape, not_from_side, 11, 8, ".....##\n....###\n...###\n..####\n.####\n###"},
    {band, from_side, 2, 4, "oooooooo+++"},
    {band, not_from_side, 2, 4, "o+++oooooo--"},
    {muffs, from_side, 7, 0, "oo\noo\noo\noo\noo\noo"},
    {muffs, from_side, 5, 5, ".###\n#####\n#####\n.###", clear, 1},
    {muffs, not_from_side, 3, 0, ".########\n#........#"},
    {muffs, not_from_side, 0, 5, ".##\n###\n###\n.##", clear, 1},
    {muffs, not_from_side, 13, 5, "##\n###\n###\n##", clear, 1},
    {glasses, from_front, 3, 7, "o........o", night2},
    {glasses, from_front, 7, 7, "oo", night2, 0, true},
    {glasses, from_front, 4, 7, "*o-..*o-\no-=..o-=", teal3, 0, true},
    {glasses, from_side, 6, 7, "ooo", night2},
    {glasses, from_side, 9, 7, "*o-\no-=", teal3},
    {cap, from_side, 2, 0, "...######\n.#########\n###########\n###########\n###########"},
    {cap, from_side, 9, 5, "#######", clear, -1},
    {cap, not_from_side, 2, 0, "...######\n.##########\n############\n############\n############"},
    {cap, from_front, 2, 5, "------------"},
    {cap, from_front, 7, 2, "oo\noo", gold4},
    {cap, from_back, 6, 4, "===="},
    {goggles, not_from_side, 2, 4, "oooooooooooo", earth2},
    {goggles, from_front, 3, 3, "oooo..oooo\no..o..o..o\noooo..oooo", steel4},
    {goggles, from_front, 4, 4, "+o....+o", teal4},
    {goggles, from_side, 2, 4, "oooooooo", earth2},
    {goggles, from_side, 9, 3, "oooo\noooo\noooo", steel4},
    {goggles, from_side, 10, 4, "ooo", teal4},
    {peaked_cap, from_side, 1, -1, "...########\n.############\n#############\n..##########"},
    {peaked_cap, not_from_side, 1, -1, "...########\n.############\n##############\n..##########"},
    {peaked_cap, always, 3, 3, "oooooooooo", gold4},
    {peaked_cap, from_side, 9, 4, "######\n..####", night2},
    {peaked_cap, from_front, 3, 4, "oooooooooo", night2},
    {peaked_cap, from_front, 7, 0, "oo\no=", gold5},
    {wide_hat, always, 4, -2, "..####\n.######\n########\n########"},
    {wide_hat, always, 4, 2, "oooooooo", teal3},
    {wide_hat, always, -2, 3, "..################\n####################\n..################"},
    {wide_hat, always, 2, 5, "============"},
    {hood, from_front, 1, -3, "........####\n"
                              ".....#######.#\n"
                              "...#########\n"
                              "..###########\n"
                              ".############\n"
                              ".#####--#####\n"
                              ".###=....=###\n"
                              ".##=......=##\n"
                              ".##........##\n"
                              ".##........##\n"
                              ".##........##\n"
                              ".##........##\n"
                              ".###......###\n"
                              "..####..####\n"
                              "...########"},
    {hood, from_side, -1, -3, "####\n"
                              ".#########\n"
                              "...#########\n"
                              "...##########\n"
                              "...###########\n"
                              "...###########\n"
                              "...########=..\n"
                              "...#######=\n"
                              "...#######\n"
                              "...#######\n"
                              "...#######\n"
                              "...########\n"
                              "...#########\n"
                              "....########\n"
                              ".....######"},
    {hood, from_back, 1, -3, "..####\n"
                             "#.#######\n"
                             "...#########\n"
                             "..###########\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             ".############\n"
                             "..##########\n"
                             "...########"},
    {helmet, always, 2, 0, "....####\n"
                           "..########\n"
                           ".##########\n"
                           "############\n"
                           "############\n"
                           "############\n"
                           "############\n"
                           "############\n"
                           "############\n"
                           ".##########\n"
                           "..########"},
    {helmet, always, 7, -1, "++\n++"},
    {helmet, from_side, 4, 2, "***\n*"},
    {helmet, not_from_side, 3, 2, "***\n*"},
    {helmet, from_front, 3, 5, "=========="},
    {helmet, from_side, 8, 5, "======"},
    {visor, from_front, 3, 7, "o+++++oooo\noooooooooo", teal4},
    {visor, from_side, 7, 7, "oo++++\noooooo", teal4},
    {horned_mask, always, 3, 1, "..######\n"
                                ".########\n"
                                "##########\n"
                                "##########\n"
                                "##########\n"
                                "##########\n"
                                "##########\n"
                                "##########\n"
                                ".########\n"
                                "..######", night4},
    {horned_mask, from_front, 4, 6, "ooo..ooo\n.--..--", red4},
    {horned_mask, from_side, 9, 6, "oooo\n---", red4},
    {horned_mask, from_side, 3, -3, "#\n##\n###\n.###\n.####\n..##", steel5},
    {horned_mask, from_side, 8, -3, ".....#\n....##\n...###\n..###\n.####\n..##", steel5},
    {horned_mask, not_from_side, 0, -3, "#\n##\n###\n.###\n.####\n..##", steel5},
    {horned_mask, not_from_side, 10, -3, ".....#\n....##\n...###\n..###\n.####\n..##", steel5},
    {ribbon, from_side, 1, 2, "##.##\n.###\n##.##"},
    {ribbon, from_front, 10, 0, "##.##\n.###\n##.##"},
    {ribbon, from_back, 1, 0, "##.##\n.###\n##.##"},
};
// clang-format on

// Hats, glasses, masks and ribbons: drawn over the hair.
void Painter::on_the_head() {
    const int y = lowered();
    // Dereze's hair stands higher than anybody else's spikes.
    if (who.hair == Hair::spikes && who.wears(shoulder_plate) && !who.wears(horned_mask))
        canvas.patch(view == side ? 2 : 4, -4 + y, "...#\n.#.#..#\n.####.#\n.######\n########", who.hair_colour);
    if (who.hair == Hair::side_tail) {
        if (runs && view == side) canvas.bar(2, 1 + y, 1, 3, red4);
        if (view == front) {
            canvas.bar(12, 1 + y, 1, 3, red4);
            canvas.dot(13, 2 + y, red3);
        }
        if (view == back) {
            const char* tail = "...####\n..######\n.######\n.####\n#####\n#####\n#####\n.####\n..###\n...#";
            dangle(-3, 0 + y, tail, who.hair_colour);
            canvas.bar(3, 1 + y, 1, 3, red4);
            canvas.dot(2, 2 + y, red3);
        }
    }
    if (who.hair == Hair::twin_tails) {
        if (runs && view == side) {
            blow(3, 5 + y, 8, 2.6, who.hair_colour);
            canvas.bar(3, 3 + y, 1, 3, blue4);
        } else if (view == side) {
            canvas.patch(-3, 2 + y,
                         "...####\n..######\n.######\n.#####\n#####\n#####\n####\n####\n####\n.###\n.###\n..##\n..#",
                         who.hair_colour);
            canvas.bar(4, 2 + y, 1, 2, blue4);
        } else {
            canvas.bar(1, 3 + y, 1, 2, blue4);
            canvas.bar(14, 3 + y, 1, 2, blue4);
        }
    }
    for (const Piece& one : headwear)
        if (who.wears(one.garment) && (one.seen & 1u << view))
            canvas.patch(one.x + (one.turns ? turn : 0), one.y + y, one.rows,
                         lighter(one.colour ? one.colour : who.worn_colour, one.tone));
    if (who.wears(helmet) && view != back) {  // the light in its window
        const Colour light = ramp(who.worn_colour) == Ramp::blue ? teal5 : gold5;
        if (view == front)
            canvas.patch(4, 6 + y, "oooooooo\nooooo---", light);
        else
            canvas.patch(9, 6 + y, "ooooo\noo---", light);
    }
}

// Flying in the jet suit: the body slants back, the head stays upright, and there are wings and a pack on the back.
void Painter::lean() {
    const double slope = view == side ? 0.5 : turn ? 0.3 : 0;
    const Picture body = canvas.picture;
    canvas.picture = Picture(body.width, body.height);
    const int y = lowered();
    const Colour wing = who.worn_colour;
    if (view == front)
        canvas.patch(-2, 11 + y,
                     "..######.....######\n.#######.....#######\n#######.......#######\n..####.........####", wing);
    for (int row = 0; row < body.height; ++row) {
        const int shift = row < top + 11 ? 0 : int(slope * (row - top - 11));
        for (int x = 0; x < body.width; ++x)
            if (const Colour c = body.at(x, row)) canvas.picture.dot(x - shift, row, c);
    }
    if (view == back) {
        canvas.patch(-2, 12 + y, "..####.........####\n.######......######\n#######......#######\n..####........####",
                     wing);
        canvas.patch(5, 11 + y, "######\n######\n######\n######\n.####", steel3);
    }
    if (view == side) canvas.patch(-2, 11 + y, "...#####\n.######\n######\n.###", wing);
}

void Painter::flames(Picture& p) const {
    constexpr Colour fire[] = {steel5, gold5, gold5, gold4, gold4, red4};
    const int length = stance.step > 0 ? 12 : 9;
    const auto flame = [&](double x, double y, double dx, double dy) {
        for (int i = 0; i < length; ++i) {
            // With + 100, int() rounds down below 0, too.
            const int px = left + int(x + dx * i + 100) - 100, py = top + int(y + dy * i);
            const Colour c = fire[i * 6 / length];
            for (int wide = 0; wide < (i < length * 2 / 3 ? 2 : 1); ++wide)
                if (!opaque(p.at(px + wide, py)) || p.at(px + wide, py) == night1) p.dot(px + wide, py, c);
        }
    };
    if (view == side) flame(1, 22, -0.7, 0.8);
    if (view == back) {
        flame(5 - turn * 2, 21, turn * -0.4, 0.9);
        flame(9 - turn * 2, 21, turn * -0.4, 0.9);
    }
    if (view == front) {
        flame(1, 10, turn * -0.4 - 0.1, -0.9);
        flame(13, 10, turn * -0.4 + 0.1, -0.9);
    }
}

Picture Painter::paint() {
    canvas.aside = runs && view == side;  // a runner leans forward
    if (head.view != back) on_the_neck(&Painter::tails);
    if (view != back) on_the_back();
    legs();
    if (runs && view == side) running_arm(wave(0.46), 1);  // the far arm
    torso();
    arms();
    if (stance.flying) lean();
    on_the_neck(&Painter::face);
    round_the_neck();
    bent_arms(false);
    on_the_neck(&Painter::hair);
    if (view == back) on_the_back();
    if (head.view == back) on_the_neck(&Painter::tails);
    on_the_neck(&Painter::on_the_head);
    busy();
    outline(canvas.picture);
    scatter();
    if (stance.flying) flames(canvas.picture);
    return mirror ? mirrored(canvas.picture) : canvas.picture;
}

// Draws a part of the head, which may look another way than the body.
void Painter::on_the_neck(void (Painter::*draw)()) {
    const Way body = *this;
    const auto turn_over = [&] {
        if (head.mirror != body.mirror) canvas.picture = mirrored(canvas.picture);
    };
    const int leans = at_ease() ? (body.view == back ? 1 : -1) : 0;
    const int forward = head.view == side ? sad() + 2 * bent() : leans;
    int bows = (stance.gesture == gait::bows) + sad() + bent() + trade().strokes[stance.stroke].bows;
    if (sad() && head.view == back) ++bows;  // from behind one sees nothing else of it
    turn_over();
    static_cast<Way&>(*this) = head;
    sink += bows;
    canvas.aside += forward;
    canvas.fuller = who.build == Build::round ? 1 : who.build == Build::slim ? -1 : 0;
    (this->*draw)();
    canvas.fuller = 0;
    canvas.aside -= forward;
    sink -= bows;
    static_cast<Way&>(*this) = body;
    turn_over();
}

// Draws Viriv, a golden ball with two leaves as ears. She floats up and down instead of walking.
Picture viriv(const Person& who, const Stance& stance) {
    const auto [view, turn, mirror] = way(stance.facing);
    const double turned = stance.step / 4 * 2 * pi, y = -4 + maths::cos(turned), swing = maths::sin(turned);
    Drawing d(40, 40, {20, 34});
    const auto leaf = [&](double x, double tip, double high) {
        return smooth({{x - 1.6, y - 13},
                       {(x + tip) / 2 - 2.2, y - 17},
                       {tip, y - high},
                       {(x + tip) / 2 + 2.2, y - 16},
                       {x + 1.6, y - 13}});
    };
    const Colour ear = who.second;
    const double blown = stance.runs ? 2.5 : 0;
    const double up = stance.ears < 0 ? -4.5 : 0, apart = stance.ears > 0 ? -3 : -up / 3;  // of the ears' ends
    if (view == side) {
        d.part(ear, leaf(-2, -8 - swing / 2 - blown - apart, 20 - blown + up));
        d.part(lighter(who.main, -1), limb({{-2, y - 5, 2.6},
                                            {-5 - blown / 2, y - 2.5 - blown / 2, 1.7},
                                            {-8 - swing - blown / 2, y - 0.5 - blown, 0.9}}));
    } else {
        const double behind = -3.0 * turn;  // when she is half turned, ears and tail shift to the other side
        d.part(ear, leaf(-3, -7.5 - swing / 2 + behind - apart, 22 + up));
        d.part(ear, leaf(3, 7.5 + swing / 2 + behind + apart, 22 + up));
        d.part(lighter(who.main, -1),
               limb({{0, y - 4, 2.4}, {0.5 + behind, y - 1, 1.7}, {-1 - swing + 2 * behind, y + 1.5, 0.9}}));
    }
    Paint ball = who.main;
    ball.edge = false;
    d.part(ball, ellipse(0, y - 9, 6.6, 6.2));
    if (who.garment != Garment::tunic) {  // at the beach: a swim ring
        d.part(red4, ellipse(0, y - 3, 6.5, 2.2));
        for (double x : {-5.0, 0.0, 4.0}) d.bar(x, y - 4.5, 2, 3, steel5);
    }
    const double eye = std::floor(y) - 10;
    if (view == front)
        for (int x : {-4 + 2 * turn, 2 + 2 * turn}) {
            const int from = std::max(x, -5), wide = std::min(x + 2, 5) - from;
            d.bar(from, stance.eyes_closed ? eye + 2 : eye, wide, stance.eyes_closed ? 1 : 3, night1);
            if (!stance.eyes_closed) d.dot(from, eye, steel5);
        }
    if (view == side) {
        d.bar(2, stance.eyes_closed ? eye + 2 : eye, 2, stance.eyes_closed ? 1 : 3, night1);
        if (!stance.eyes_closed) d.dot(2, eye, steel5);
    }
    if (view == side) d.part(ear, leaf(0, -5 - swing - blown - apart, 22 - blown + up));
    Picture p = d.finish();
    return mirror ? mirrored(p) : p;
}
}

void lives(Stance& it, const gait::Shown& shown) {
    it.stroke = shown.stroke;
    if (shown.step >= 0) it.step = (shown.step + 0.5) * 4 / gait::steps;
    it.runs = shown.runs;
    it.glance = shown.head == gait::clockwise ? 1 : shown.head == gait::other_way ? -1 : 0;
    it.ears = shown.ears;
    if (shown.rests) it.rests = shown.rests / 2.0;
    if (shown.far) {
        it.rests = 1;
        it.gesture = gait::Gesture(shown.gesture);
        it.shown = shown.far / 2.0;
    }
    it.eyes_closed = shown.head == gait::eyes_closed || (shown.gesture == gait::bows && shown.far == 2);
}
Picture figure(const Person& who, const Stance& stance) {
    return who.viriv ? viriv(who, stance) : Painter(who, stance).paint();
}

Picture figure(const Person& who, const Stance& stance, int width, int height, int x, int y) {
    Picture result(width, height);
    result.paste(figure(who, stance), x - 20, y - 34);
    return result;
}

Picture leaning(const Picture& p, int feet, int forward) {
    Picture result(p.width, p.height);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (const Colour c = p.at(x, y))
                result.dot(x + std::clamp((feet - y) * forward / 24, std::min(0, forward), std::max(0, forward)), y, c);
    return result;
}
