// Dogs, ducks, robots, and Viriv carrying Dereze through the air.
#include <cmath>

#include "people.h"
#include "registry.h"

namespace {
int sway(const Sprite& s) {
    constexpr int ways[] = {0, 1, 0, -1};
    return s.frames > 1 ? ways[s.frame * 4 / s.frames % 4] : 0;
}

// A dog from the side, looking right. `tail`: -1, 0 or 1, as it wags; `low`: it ducks its
// head because somebody pets it.
void dog_side(Drawing& d, double tail, bool low) {
    const double y = low ? 1 : 0;
    d.part(gold3, limb({{-9, -11, 1.6}, {-13, -15 - tail, 1.5}, {-14 + tail, -19 - tail, 1.2}}));
    d.part(gold2, limb({{-6, -8, 2}, {-7, -2, 1.5}, {-6, -1, 1.5}}));
    d.part(gold2, limb({{6, -8, 2}, {6, -1, 1.5}}));
    d.part(gold3, smooth({{-10, -9 + y}, {-7, -14 + y}, {2, -14 + y}, {8, -15 + y}, {10, -9}, {5, -5}, {-6, -6}}));
    d.part(inside(steel5), ellipse(6, -7, 3.4, 3));
    d.part(gold3, limb({{-8, -8, 2.6}, {-9, -4, 1.7}, {-8, -1, 1.7}}));
    d.part(gold3, limb({{4, -8, 2.2}, {3.5, -1, 1.7}}));
    d.part(gold3, ellipse(10, -18 + y, 6, 5.4));
    d.part(steel5, ellipse(15, -15.6 + y, 2.6, 2));
    d.part(gold1, smooth({{4, -22 + y}, {7, -22 + y}, {8, -16 + y}, {6, -12 + y}, {3, -15 + y}}));
    d.band(red4, polygon({{4, -14 + y}, {11, -12 + y}, {11, -10 + y}, {4, -12 + y}}));
    d.bar(16, -18 + y, 2, 2, night1);
    if (low)
        d.bar(10, -18 + y, 3, 1, night1);
    else {
        d.bar(11, -20 + y, 1, 3, night1);
        d.dot(12, -20 + y, steel5);
    }
}

void dog_front(Drawing& d, double tail) {
    d.part(gold3, limb({{3, -9, 1.5}, {8, -12, 1.4}, {10 + tail, -16, 1.2}}));
    d.pair(gold3, limb({{5.5, -7, 2.6}, {6, -1.5, 2.2}}));
    d.part(gold3, ellipse(0, -8, 6.4, 6.6));
    d.part(inside(steel5), ellipse(0, -6, 3.4, 5));
    d.pair(gold3, limb({{2.4, -5, 1.6}, {2.4, -1, 1.7}}));
    d.part(gold3, ellipse(0, -17, 6.8, 5.8));
    d.pair(gold1, smooth({{4, -22}, {7, -21}, {8.5, -16}, {7, -12}, {5, -16}}));
    d.part(inside(steel5), ellipse(0, -14, 3.6, 2.8));
    d.band(red4, polygon({{-5, -11.5}, {5, -11.5}, {4, -10}, {-4, -10}}));
    d.dot(0, -11, gold5);
    d.bar(-3, -18, 1, 2, night1);
    d.bar(2, -18, 1, 2, night1);
    d.bar(-1, -15, 2, 1, night1);
}

void dog_rear(Drawing& d, double tail) {
    d.part(gold3, ellipse(0, -18, 6.4, 5));
    d.pair(gold1, smooth({{4, -22}, {7, -21}, {9, -16}, {7.4, -12}, {5, -16}}));
    d.part(inside(flat(red4)), box(-6, -15, 6, -13));
    d.part(gold3, ellipse(0, -7.6, 7, 6));
    d.pair(gold3, limb({{4.4, -5, 2.8}, {4.6, -1.6, 2.2}}));
    d.part(gold4, limb({{0, -7, 1.6}, {tail * 2.5, -11, 1.6}, {tail * 5, -15, 1.2}}));
}

Picture dog(const Sprite& s) {
    Drawing d = s.drawing();
    const int tail = sway(s);
    if (s.says("left") || s.says("right")) {
        const bool petted = s.says("pet");
        dog_side(d, tail, petted);
        if (petted)
            d.rows(-7, -22 - s.frame % 2, ".rr.rr.\nrwrrrrr\nrrrrrrr\n.rrrrr.\n..rrr..\n...r...",
                   {{'r', red4}, {'w', steel5}});
        // The heroine stands on the side that the name says, and the dog looks at her.
        return s.says("left") ? mirrored(d.finish()) : d.finish();
    }
    s.says("up") ? dog_rear(d, tail) : dog_front(d, tail);
    return d.finish();
}

Picture duck(const Sprite& s) {
    Drawing d = s.drawing();
    const bool water = s.says("water"), brown = s.says("2");
    const Colour c = brown ? gold3 : steel5;
    const int bob = s.frame % 4 == 1 ? 1 : 0;
    const double y = water ? 1 + bob : 0;
    if (water) {  // rings on the water
        d.part(edgeless(blue5), ellipse(0, -1, 7 + bob, 2));
        d.part(edgeless(blue3), ellipse(0, -1, 5.6 + bob, 1));
    } else {
        for (int x : {-2, 2}) {
            d.bar(x, -3, 1, 3, red4);
            d.bar(x, -1, 2, 1, red4);
        }
    }
    d.part(c, smooth({{-8, -9 + y}, {-5, -7.5 + y}, {1, -8 + y}, {5, -8 + y}, {5, -4 + y}, {1, -2 + y}, {-4, -3 + y}}));
    d.part(c, ellipse(4, -11 + y + (water ? 0 : bob), 3.2, 3.1));
    d.part(inside(lighter(c, -1)), ellipse(-1, -5.4 + y, 3, 1.5));
    const double beak = -11 + y + (water ? 0 : bob);
    d.part(red4, polygon({{6.5, beak - 1}, {10, beak}, {6.5, beak + 1.4}}));
    d.dot(4, beak - 1, night1);
    return d.finish();
}

// The helper robot: a white egg with a face on its screen, fins as hands and a red light on top.
Picture helper(const Sprite& s) {
    Drawing d = s.drawing();
    const bool left = s.says("left"), right = s.says("right"), rear = s.says("up");
    const double y = -1 - (s.frame % 4 == 1 || s.frame % 4 == 2), turn = left ? -3 : right ? 3 : 0;
    d.part(flat(teal4), ellipse(0, -1, 4 - (s.frame % 2), 1));
    d.part(steel3, limb({{0, y - 18, 0.8}, {0, y - 22, 0.8}}));
    d.part(red4, ellipse(0, y - 23, 1.8, 1.8));
    if (!left) d.part(steel4, limb({{6.5, y - 11, 1.6}, {8.5 - turn / 3, y - 6, 1.2}}));
    if (!right) d.part(steel4, limb({{-6.5, y - 11, 1.6}, {-8.5 - turn / 3, y - 6, 1.2}}));
    d.part(steel5, smooth({{0, y - 19},
                           {6, y - 15},
                           {7.6, y - 8},
                           {4, y - 2},
                           {0, y - 1},
                           {-4, y - 2},
                           {-7.6, y - 8},
                           {-6, y - 15}}));
    d.part(inside(teal3), box(-8, y - 4.5, 8, y - 3));
    if (rear) {
        d.part(inside(steel3), box(-3, y - 13, 3, y - 7));
        d.bar(-2, y - 12, 4, 1, steel1);
        d.bar(-2, y - 10, 4, 1, steel1);
        return d.finish();
    }
    d.part(inside(flat(night2)),
           smooth({{-5 + turn, y - 14}, {5 + turn, y - 14}, {5.5 + turn, y - 8}, {-5.5 + turn, y - 8}}));
    const double eye = std::floor(y) - 13;
    const int a = left ? -5 : right ? 1 : -3, b = left ? -1 : right ? 5 : 2;
    const int open = s.frame == 3 ? 1 : 3;
    d.bar(a, eye + 3 - open, 2 - (left || right), open, teal5);
    d.bar(b, eye + 3 - open, 2 - (left || right), open, teal5);
    return d.finish();
}

Picture helper_close(const Sprite&) {  // the same robot's portrait
    Drawing d(64, 64, {32, 64});
    d.part(steel3, limb({{0, -48, 1.4}, {0, -56, 1.4}}));
    d.part(red4, ellipse(0, -58, 4, 4));
    d.pair(steel4, limb({{20, -24, 4}, {27, -8, 3.4}}));
    d.part(steel5, smooth({{0, -52}, {17, -43}, {23, -22}, {18, 4}, {-18, 4}, {-23, -22}, {-17, -43}}));
    d.part(inside(teal3), box(-24, -9, 24, -5));
    d.part(inside(flat(night2)), smooth({{-14, -41}, {14, -41}, {18, -17}, {-18, -17}}));
    for (const int x : {-9, 4}) {
        d.bar(x, -35, 5, 9, teal5);
        d.bar(x, -35, 2, 3, steel5);
    }
    d.bar(-3, -22, 6, 1, teal4);
    return d.finish();
}

Picture cargo_robot(const Sprite& s) {  // moves up and down as it hums
    Drawing d = s.drawing();
    const double hum = s.frame % 4 == 1 || s.frame % 4 == 2 ? 1 : 0;
    d.part(night4, limb({{-10, -4, 4}, {10, -4, 4}}));
    for (double x = -10; x < 12; x += 5) d.part(flat(night2), ellipse(x, -4, 1.6, 1.6));
    d.pair(steel2, limb({{13, -22 + hum, 3}, {18, -16 + hum, 3}, {16, -9 + hum, 3.4}}));
    d.part(gold3, smooth({{-12, -8}, {-13, -20 + hum}, {-9, -26 + hum}, {9, -26 + hum}, {13, -20 + hum}, {12, -8}}));
    d.part(inside(flat(night3)), box(-8, -19 + hum, 8, -16 + hum));
    d.bar(-7, -13, 4, 3, red4);
    d.part(steel3, box(-6, -35 + hum, 6, -26 + hum));
    d.part(inside(flat(night2)), ellipse(1, -30.5 + hum, 4, 3));
    d.bar(s.frame % 4 == 3 ? -1 : 1, -32 + hum, 2, 2, teal5);
    return d.finish();
}

// While the heroine flies in her jet suit, Viriv carries Dereze, who holds on with both hands.
Picture carried(const Sprite& s) {
    Picture p(s.width, s.height);
    Stance hang;
    hang.facing = Facing::down_left;
    hang.pose = Pose::hang;
    hang.step = s.frame % 4;
    const Person dereze = person("dereze");
    constexpr int above_ground = 8, higher = 28, bob[] = {0, 1, 2, 1};
    const int feet = -above_ground - bob[s.frame % 4];
    p.paste(figure(person("viriv"), {Facing::down_left, double(s.frame % 4)}), s.x - 24,
            s.y - 34 - above_ground - higher);
    Drawing arms(s.width, s.height, {s.x + 0.0, s.y + feet + 0.0});
    for (const int side : {-1, 1}) {
        arms.part(dereze.main, limb({{side * 6.0, -12, 1.6}, {side * 8.0, -20, 1.5}, {side * 3.0 - 1, -28, 1.3}}));
        arms.part(dereze.skin, ellipse(side * 2.0 - 1, -29, 1.7, 1.7));
    }
    p.paste(arms.finish(), 0, 0);
    p.paste(figure(dereze, hang), s.x - 20, s.y - 34 + feet);
    return p;
}

const Family animals({{"spr_doggy*", dog},
                      {"spr_duck_*", duck},
                      {"spr_digit_*", helper},
                      {"mug_npc_3", helper_close},
                      {"spr_npc_veltrix_1", cargo_robot},
                      {"spr_nt_downleft", carried}});
}
